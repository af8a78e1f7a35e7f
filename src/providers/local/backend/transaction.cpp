/*
 * Collects changes to a user's balances on working copies and writes them back in one step. Give
 * and Take work on the copy that ChangeOf makes for each good, Refuse keeps the first error, and
 * Apply writes the copies to the user and describes them for the reply. The functions at the end
 * list a user's balances.
 */
#include "providers/local/backend/transaction.h"

#include "engine/base/numbers.h"

namespace providers {

using namespace engine;

Transaction::Change& Transaction::ChangeOf(const Good& good) {
  // Only the first use of a good may copy the user's balance. Later ones rely on Add leaving an
  // existing entry alone, or earlier steps would be lost.
  _changes.Add(&good, {.balance = _user.BalanceOf(good)});
  return _changes.At(&good);
}

void Transaction::Give(const Good& good, int amount) {
  if (amount <= 0) return;
  Change& change = ChangeOf(good);
  // With a limit of 100 and a balance of 90, giving 25 adds 10 and counts 15 as overflow. A
  // balance already above the limit has no room but is not cut.
  const int room = std::max(SaturatingSubtract(good.limit > 0 ? good.limit : kMaxInt, change.balance), 0);
  const int given = std::min(amount, room);
  change.balance += given;
  change.overflow = SaturatingAdd(change.overflow, amount - given);
}

void Transaction::Give(const Amounts& amounts) {
  for (const auto& [good, amount] : amounts) Give(*good, amount);
}

void Transaction::Take(const Good& good, int amount) {
  if (amount <= 0) return;
  Change& change = ChangeOf(good);
  // Compares with the working balance, so what this transaction gave before counts too.
  if (change.balance < amount)
    return Refuse(good.IsCurrency() ? SdkError::NotEnoughCurrency : SdkError::ItemAmountToLow);
  change.balance -= amount;
}

void Transaction::Refuse(SdkError error) {
  if (!_refusal) _refusal = error;
}

// Does not look at the refusal itself; the caller must check that first, as Settle does.
Json Transaction::Apply() {
  Json touched = Json::Object({{"currencies", Json::Array()}, {"items", Json::Array()}});
  for (const auto& [good, change] : _changes) {
    Json line = good->record;
    line.Set(good->IsCurrency() ? "currentBalance" : "amount", change.balance);
    // Must come before the user's balance is set below, since the delta is measured against the
    // old one.
    line.Set("delta", change.balance - _user.BalanceOf(*good)).Set("overflow", change.overflow);
    touched.Find(good->IsCurrency() ? "currencies" : "items")->Push(std::move(line));
    _user.balances.Set(good->name, change.balance);
  }
  return touched;
}

Json WalletOf(const User& user, const BackendContent& content) {
  Json currencies = Json::Array();
  for (const auto& [id, currency] : content.currenciesById) {
    currencies.Push(
        Json::Object({{"id", id}, {"name", currency->name}, {"currentBalance", user.BalanceOf(*currency)}}));
  }
  return Json::Object().Set("currencies", std::move(currencies));
}

Json InventoryOf(const User& user, const BackendContent& content) {
  Json items = Json::Array();
  for (const auto& [id, item] : content.itemsById) {
    const int amount = user.BalanceOf(*item);
    if (amount <= 0) continue;
    items.Push(Json::Object(
        {{"id", id}, {"name", item->name}, {"isGacha", item->kind == Good::Kind::Gacha}, {"amount", amount}}));
  }
  return Json::Object().Set("items", std::move(items));
}

}  // namespace providers
