// The requests that change a wallet or an inventory. Each gets exactly one reply.

#include "engine/base/random.h"
#include "engine/base/slot.h"
#include "providers/local/backend/local_backend.h"

namespace providers {

using namespace engine;

namespace {

constexpr const char* kServerUpdate = "Server Update";

// A value that is no integer counts as 0, and one too large for an int is held at the int's limit.
// For discounts and additions 0 has no effect, so a malformed line does no harm there.
int NumberOf(const Json& value) { return value.IsInteger() ? SaturatingCast<int>(value.AsInt64()) : 0; }

// The lines of one kind from all perk items of a request.
std::vector<Json> PerkLines(const Json& perks, std::string_view kind) {
  std::vector<Json> lines;
  for (const Json& perk : perks.Items()) std::ranges::copy(perk[kind].Items(), std::back_inserter(lines));
  return lines;
}

// Text that does not parse gives a null value instead of an error. BuyBundle then goes on without
// perks.
Json PerksOf(const std::string& text) { return Json::TryParse(text).value_or(Json()); }

// Each matching line comes off what the lines before it have left. The clamp keeps a negative
// discount from raising the price and a large one from taking it below 0: a price of 100 with
// discounts of 30 and 90 goes to 70, then to 0. The starting price must not be negative, because
// clamp needs its bounds in order.
int Discounted(const Amount& price, const Json& perks) {
  int amount = price.amount;
  for (const Json& line : PerkLines(perks, "priceReductions")) {
    if (NumberOf(line["currencyId"]) == price.good->id)
      amount -= std::clamp(NumberOf(line["discountValue"]), 0, amount);
  }
  return amount;
}

// Walks along the weights until the roll falls within one. With weights 5, 0, 3 the total is 8; a
// roll of 6 leaves 1 after the first, passes the second and stops at position 2. A weight of 0 is
// never drawn. Weights must not be negative, or the unsigned total would be wrong and the walk
// could pass the end.
std::optional<size_t> DrawByWeight(const std::vector<int>& weights) {
  uint64_t total = 0;
  for (const int weight : weights) total += weight;
  // Covers an empty list as well as one of zeros, and keeps the modulo below from dividing by
  // zero.
  if (total == 0) return std::nullopt;
  auto roll = static_cast<int64_t>(Slot<Random>().NextBits() % total);
  size_t drawn = 0;
  for (; roll >= weights[drawn]; ++drawn) roll -= weights[drawn];
  return drawn;
}

}  // namespace

// Ends a transaction on the current user with one message. The transaction must have been built on
// that same user, because that is the one saved here. The result tells the caller whether the
// changes were made.
bool LocalBackend::Settle(Transaction& transaction, Json reply, const Json& callbackId) {
  const std::optional<SdkError> refusal = transaction.Refusal();
  if (refusal) {
    // Replaces whatever the caller prepared, so a refused request is answered without its reason
    // or ids. Only the callback id is added again below.
    reply = Json::Object({{"error", ToPayload(*refusal)}});
  } else {
    // The balances must change before the user is saved and before the user data is read for the
    // reply.
    reply.Merge(transaction.Apply());
    _users.Save(_users.Current());
    reply.Merge(UserData());
  }
  if (callbackId.IsString()) reply.Set("callbackId", callbackId);
  Send(refusal ? "UserDataError" : "PlayerDataUpdated", reply.Dump());
  return !refusal;
}

// Giving never refuses, so this settles as a success even when a limit turns part of the amounts
// into overflow.
void LocalBackend::Credit(const Amounts& amounts, std::string_view reason) {
  Transaction transaction(_users.Current());
  transaction.Give(amounts);
  Settle(transaction, Json::Object({{"reason", reason}}));
}

// Arguments: id, amount, reason, location, details, transaction id, callback id.
void LocalBackend::ChangeBalance(Arguments arguments, Good::Kind kind, int sign) {
  const bool isCurrency = kind == Good::Kind::Currency;
  const Good* good = isCurrency ? Content().FindCurrency(arguments.Int(0)) : Content().FindItem(arguments.Int(0));
  const int amount = arguments.Int(1);
  Transaction transaction(_users.Current());
  if (!good) {
    transaction.Refuse(isCurrency ? SdkError::CurrencyNotFound : SdkError::ItemNotFound);
  } else if (amount < 1) {
    // Give and Take ignore such amounts, so without this check the request would be answered as a
    // success that changed nothing.
    transaction.Refuse(isCurrency ? SdkError::CurrencyOperation : SdkError::ItemOperation);
  } else if (sign > 0) {
    transaction.Give(*good, amount);
  } else {
    transaction.Take(*good, amount);
  }
  Settle(transaction, Json::Object({{"reason", arguments.Text(2)}, {"transactionId", arguments[5]}}), arguments[6]);
}

// Arguments: id, reason, location, details, transaction id, perk items, callback id.
void LocalBackend::BuyBundle(Arguments arguments) {
  const Product* bundle = Content().bundlesById.Get(arguments.Int(0));
  // An unknown id leaves the bundle null. The search for a promotion only compares the pointer, so
  // it may come before the check below.
  const Sale* promotion = RunningPromotion(bundle);
  const Json perks = PerksOf(arguments.Text(5));
  Transaction transaction(_users.Current());
  if (bundle) {
    // A promotion without a price of its own leaves the regular price in force and only adds its
    // extra goods.
    const Amounts& prices = promotion && !promotion->price.empty() ? promotion->price : bundle->price;
    // Only the first price is charged. It is taken before anything is given, so a bundle cannot be
    // paid for with its own contents. If the discounts bring it to 0, Take does nothing and the
    // bundle is free.
    if (!prices.empty()) transaction.Take(*prices.front().good, Discounted(prices.front(), perks));
    transaction.Give(bundle->gives);
    for (const Json& line : PerkLines(perks, "additions")) {
      if (const Good* good = Find(line)) transaction.Give(*good, NumberOf(line["additionValue"]));
    }
    if (promotion) transaction.Give(promotion->extra);
  } else {
    transaction.Refuse(SdkError::BundleNotFound);
  }
  const Json reply = Json::Object({{"reason", arguments.Text(1)},
                                   {"transactionId", arguments[4]},
                                   {"bundleId", arguments.Int(0)},
                                   {"perkItems", perks.IsArray() ? perks : Json::Array()}});
  // Counted only once the purchase has gone through, so a refused one does not use up the
  // promotion's limit.
  if (Settle(transaction, reply, arguments[6])) CountPurchase(promotion);
}

// Arguments: id, reason, location, details, perk items, callback id.
void LocalBackend::OpenGacha(Arguments arguments) {
  const Good* gacha = Content().FindItem(arguments.Int(0));
  Json reply = Json::Object({{"reason", arguments.Text(1)}, {"gachaId", arguments.Int(0)}});
  Transaction transaction(_users.Current());
  if (!gacha || gacha->kind != Good::Kind::Gacha) {
    transaction.Refuse(SdkError::GachaNotFound);
  } else if (_users.Current().BalanceOf(*gacha) < 1) {
    transaction.Refuse(SdkError::NotEnoughGachaBoxes);
  } else {
    const std::vector<Json> replacements = PerkLines(PerksOf(arguments.Text(4)), "gachaWeights");
    std::vector<int> weights;
    for (const Good::Draw& draw : gacha->draws) {
      // The first line that names the drawn good replaces its weight; without one the draw keeps
      // its own. Negative replacements become 0, as DrawByWeight requires.
      const auto replaced = std::ranges::find(replacements, draw.good, [this](const Json& line) { return Find(line); });
      weights.push_back(replaced == replacements.end() ? draw.weight : std::max(NumberOf((*replaced)["weight"]), 0));
    }
    if (const std::optional<size_t> position = DrawByWeight(weights)) {
      // Box and prize share one transaction. A prize beyond its good's limit becomes overflow, and
      // the box is spent all the same.
      transaction.Take(*gacha, 1);
      transaction.Give(*gacha->draws[*position].good, gacha->draws[*position].amount);
      reply.Set("gachaPosition", static_cast<int>(*position));
    } else {
      // No draw has a weight above 0, so the box is kept.
      transaction.Refuse(SdkError::GachaOperation);
    }
  }
  Settle(transaction, std::move(reply), arguments[5]);
}

// Any type other than "CURRENCY" is looked up among the items. The result may be null.
const Good* LocalBackend::Find(const Json& perkLine) {
  const int id = NumberOf(perkLine["id"]);
  return perkLine["type"].Text() == "CURRENCY" ? Content().FindCurrency(id) : Content().FindItem(id);
}

// Crediting nothing still saves the user and sends the full user data, which is all that this
// request needs.
void LocalBackend::UpdatePlayerData(Arguments) { Credit({}, kServerUpdate); }

// Like the SDK, it considers only the first listed promotion of a product, so that both arrive at the same price.
const Sale* LocalBackend::RunningPromotion(const Product* product) {
  for (const Sale& sale : Content().promotions) {
    // A sale that has not started is passed over, but the first one that has started decides: if
    // it is over or sold out, the answer is null even when a later sale of the product would run.
    // A maxPurchase of 0 sets no limit.
    if (sale.product != product || sale.start > Now()) continue;
    const bool soldOut = sale.maxPurchase > 0 && _users.Current().promotionPurchases.Get(sale.name) >= sale.maxPurchase;
    return Now() < sale.end && !soldOut ? &sale : nullptr;
  }
  return nullptr;
}

void LocalBackend::CountPurchase(const Sale* promotion) {
  if (!promotion) return;
  User& user = _users.Current();
  // Counted under the sale's name, where RunningPromotion looks it up. With a maxPurchase of 3,
  // the third purchase reports the maximum as reached and the promotion stops running.
  const int purchases = ++user.promotionPurchases.GetOrAdd(promotion->name);
  _users.Save(user);
  Send("PromotionAmountBought", Json::Object({{"promotionId", promotion->id},
                                              {"amountPurchased", purchases},
                                              {"maxAmountReached", purchases == promotion->maxPurchase}})
                                    .Dump());
}

// Only announces the reward. Nothing is credited or marked as claimed before ClaimToken.
void LocalBackend::OpenDeepLink(const std::string& token) {
  const Json reward = ToLines(Content().rewardTokens.Get(token));
  Send("RewardTokenReceived", Json::Object({{"token", token}, {"reward", reward}, {"rewardType", "DEEPLINK"}}).Dump());
}

void LocalBackend::ClaimToken(Arguments arguments) {
  const std::string& token = arguments.Text(0);
  const Amounts* reward = Content().rewardTokens.Find(token);
  std::vector<std::string>& claimed = _users.Current().claimedTokens;
  Json reply = Json::Object({{"token", token}, {"rewardType", arguments.Text(1)}});
  if (!reward || std::ranges::count(claimed, token) > 0) {
    return Send("RewardTokenClaimFailed", reply.Set("error", ToPayload(SdkError::RewardServerError)).Dump());
  }
  // Marked before the credit, because Credit saves the user: token and reward are then stored
  // together. A second claim fails above.
  claimed.push_back(token);
  Credit(*reward, "Deeplink From Client");
  Send("RewardTokenClaimed", reply.Set("reward", ToLines(*reward)).Dump());
}

void LocalBackend::ReceivePush(std::string_view currency, int amount) {
  const Json data =
      Json::Object({{"currencyName", currency}, {"currencyId", Content().goods.At(currency).id}, {"reward", amount}});
  Send("OnResponseReceived", Json::Object({{"type", "notificationReward"}, {"data", data}}).Dump());
}

int LocalBackend::BalanceOf(std::string_view good) { return _users.Current().BalanceOf(Content().goods.At(good)); }

void LocalBackend::SetBalance(std::string_view good, int amount) {
  Transaction transaction(_users.Current());
  // Emptying the balance first lets Give apply the good's limit to the new amount. Going from 30
  // to 50 reports a delta of 20; with a limit of 40 it ends at 40 with an overflow of 10.
  transaction.Take(Content().goods.At(good), BalanceOf(good));
  transaction.Give(Content().goods.At(good), amount);
  Settle(transaction, Json::Object({{"reason", kServerUpdate}}));
}

}  // namespace providers
