/*
 * Maps the player's records to and from JSON, looks up balances in the copies last received and
 * passes change requests to the SDK. A request does not touch the lists here: Add, Subtract and
 * BuyBundle are const and hand their arguments to Nexaro::Instance(). The lists change when
 * Refresh replaces wallet and inventory together. A callback action is stored before its request
 * goes out, and its id travels as the request's last argument.
 */
#include "game/maker_sdk/data/player_data.h"

#include "game/maker_sdk/json_helper.h"
#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

// Stores the action, if there is one, and answers the id under which the reply will come.
std::optional<std::string> Register(const UserDataCallbackAction* action) {
  // Without an action the request still goes out, but carries no callback id.
  if (!action) return std::nullopt;
  // This runs while the request's arguments are evaluated, so the action is in place before the
  // native side is called, even if the reply comes at once.
  Nexaro::Instance()->UserDataCallbacks.AddCustomCallback(*action);
  return action->CallbackId;
}

}  // namespace

// The base adds its fields to the same set, so they lie beside the balance in one JSON object.
// Without that call the fields by which the lookups search would be left out.
void PlayerCurrency::Describe(Fields& fields) {
  Currency::Describe(fields);
  FIELDS(fields, currentBalance, delta, overflow);
}

void PlayerItem::Describe(Fields& fields) {
  Item::Describe(fields);
  FIELDS(fields, amount, delta, value, overflow);
}

void UniquePlayerItem::Describe(Fields& fields) {
  Item::Describe(fields);
  FIELDS(fields, uniqueId, amount, delta, status, uniqueProperties);
}

void PerkPriceReduction::Describe(Fields& fields) { FIELDS(fields, currencyId, discountValue); }

void PerkAddition::Describe(Fields& fields) { FIELDS(fields, id, type, additionValue); }

void PerkGachaWeight::Describe(Fields& fields) { FIELDS(fields, id, type, weight); }

void PerkItem::Describe(Fields& fields) { FIELDS(fields, name, priceReductions, additions, gachaWeights); }

void PlayerDataUpdatedData::Describe(Fields& fields) {
  FIELDS(fields, reason, bundleId, gachaId, gachaPostion, perkItems, items, uniqueItems, currencies, claimedContainers,
         claimedMissions);
}

// The first entry with the id wins. A listed currency with nothing left gives 0 and an unlisted
// one gives -1, so code that adds up balances must handle -1 first.
int Wallet::GetCurrencyBalance(int currencyId) const {
  const auto found = std::ranges::find(Currencies, currencyId, &PlayerCurrency::id);
  return found == Currencies.end() ? -1 : found->currentBalance;
}

void Wallet::Add(int currencyId, int amount, std::string_view reason, std::string_view location,
                 std::string_view reasonDetails, std::string_view transactionId,
                 const UserDataCallbackAction* action) const {
  // The amount is passed on as it is; the choice of SDK method, not a sign, tells adding from
  // subtracting.
  Nexaro::Instance()->AddCurrencyToWallet(currencyId, amount, reason, location, reasonDetails, transactionId,
                                          Register(action));
}

void Wallet::Subtract(int currencyId, int amount, std::string_view reason, std::string_view location,
                      std::string_view reasonDetails, std::string_view transactionId,
                      const UserDataCallbackAction* action) const {
  Nexaro::Instance()->SubtractCurrencyFromWallet(currencyId, amount, reason, location, reasonDetails, transactionId,
                                                 Register(action));
}

void Wallet::Describe(Fields& fields) {
  // The key is given by hand because it differs in case from the member.
  fields.Add("currencies", Currencies);
  FIELDS(fields, offset, logic);
}

// Searches the plain items and leaves UniqueItems out. InventoryHasItem tests for more than 0, so
// -1 and 0 both count as not having the item.
int Inventory::GetItemAmount(int itemId) const {
  const auto found = std::ranges::find(Items, itemId, &PlayerItem::id);
  return found == Items.end() ? -1 : found->amount;
}

void Inventory::Add(int itemId, int amount, std::string_view reason, std::string_view location,
                    std::string_view reasonDetails, std::string_view transactionId,
                    const UserDataCallbackAction* action) const {
  Nexaro::Instance()->AddItemToInventory(itemId, amount, reason, location, reasonDetails, transactionId,
                                         Register(action));
}

void Inventory::Subtract(int itemId, int amount, std::string_view reason, std::string_view location,
                         std::string_view reasonDetails, std::string_view transactionId,
                         const UserDataCallbackAction* action) const {
  Nexaro::Instance()->SubtractItemFromInventory(itemId, amount, reason, location, reasonDetails, transactionId,
                                                Register(action));
}

void Inventory::Describe(Fields& fields) {
  fields.Add("items", Items);
  fields.Add("uniqueItems", UniqueItems);
  FIELDS(fields, offset, logic);
}

void PlayerDataHelper::Refresh(std::string_view walletText, std::string_view inventoryText) {
  // Both texts are parsed into temporaries before the assignment. If the wallet is readable but
  // the inventory is "[]", ParseObject throws on the second and the old wallet stays as well.
  if (walletText.empty() || inventoryText.empty()) return;
  *this = {JsonHelper::getObjectFromJson<game::Wallet>(walletText),
           JsonHelper::getObjectFromJson<game::Inventory>(inventoryText)};
}

void PlayerDataHelper::BuyBundle(int bundleId, std::string_view reason, std::string_view location,
                                 std::string_view reasonDetails, std::string_view transactionId,
                                 const std::vector<PerkItem>& perkItems, const UserDataCallbackAction* action) const {
  Nexaro::Instance()->BuyBundle(bundleId, reason, location, reasonDetails, transactionId, perkItems, Register(action));
}

void PlayerDataHelper::Describe(Fields& fields) {
  fields.Add("wallet", Wallet);
  fields.Add("inventory", Inventory);
}

}  // namespace game
