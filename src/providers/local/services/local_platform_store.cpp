/*
 * Sells products through a dialog and keeps each payment in storage until the game confirms it. An
 * accepted purchase goes from InitiatePurchase to Pay, which records it as pending, and on to
 * Report, which posts it to the game. Initialize reports again whatever is still pending, so a
 * purchase survives a run that ends before ConfirmPendingPurchase.
 */
#include "providers/local/services/local_platform_store.h"

#include "engine/base/content.h"
#include "engine/base/json.h"
#include "engine/base/slot.h"
#include "engine/base/text.h"
#include "engine/scene/object.h"

namespace providers {

using namespace engine;

namespace {

constexpr const char* kDialog = "PlatformStorePurchase";
constexpr const char* kPendingKey = "pending";
constexpr const char* kCountKey = "transactions";

Json Listing() { return Slot<Content>().ReadJson("services/platform_store.json"); }

}  // namespace

void LocalPlatformStore::Initialize(std::vector<StoreProduct> products) {
  if (IsSilent()) return;
  if (Fails()) return Post([this] { onInitializeFailed(InitializationFailureReason::PurchasingUnavailable); });

  const Json listing = Listing();
  for (StoreProduct& product : products) {
    product.storeSpecificId = product.id;
    product.localizedPrice = listing["products"][product.id]["price"].AsString();
    // A product without a listed price stays in the list but cannot be bought.
    product.availableToPurchase = !product.localizedPrice.empty();
    product.localizedPriceString = PriceTag(product.id);
    product.isoCurrencyCode = listing["currency"].AsString();
  }
  // The products must be in place before the pending purchases are reported, as Report looks them
  // up by id. The game hears onInitialized first, since it is posted first.
  _products = std::move(products);
  Post([this] { onInitialized(); });
  const Json pending = PendingPurchases();
  for (const auto& [transactionId, productId] : pending.Members()) Report(productId.AsString(), transactionId);
}

std::string LocalPlatformStore::PriceTag(const std::string& productId) {
  const Json listing = Listing();
  const std::string price = listing["products"][productId]["price"].AsString();
  // A symbol "$" and a price "1.99" give "$1.99"; without a price the symbol is left out too.
  return price.empty() ? "" : listing["symbol"].AsString() + price;
}

void LocalPlatformStore::InitiatePurchase(const std::string& productId) {
  const StoreProduct product = ProductOf(productId);
  if (Fails()) return Refuse(product, failureReason);
  if (!product.availableToPurchase) return Refuse(product, PurchaseFailureReason::ProductUnavailable);
  const Json pending = PendingPurchases();
  const auto isThisProduct = [&](const Json::Member& purchase) { return purchase.value.Text() == productId; };
  // One dialog at a time, and no second purchase of a product whose last one is unconfirmed.
  if (IsShowing(kDialog) || std::ranges::any_of(pending.Members(), isThisProduct)) {
    return Refuse(product, PurchaseFailureReason::ExistingPurchasePending);
  }

  OpenDialog(kDialog);
  // The back key counts as cancelling, not as a declined payment.
  DismissWith("PurchaseCancel");
  SetText(Find("ProductTitle"), Listing()["products"][productId]["title"].AsString());
  SetText(Find("ProductPrice"), product.localizedPriceString);
  OnTap("PurchaseAccept", [this, product] {
    CloseDialog();
    Pay(product);
  });
  for (const auto& [button, reason] : {std::pair("PurchaseCancel", PurchaseFailureReason::UserCancelled),
                                       std::pair("PurchaseDecline", PurchaseFailureReason::PaymentDeclined)}) {
    OnTap(button, [this, product, reason] {
      CloseDialog();
      Refuse(product, reason);
    });
  }
}

bool LocalPlatformStore::IsPurchaseVisible() const { return IsShowing(kDialog); }

void LocalPlatformStore::ConfirmPendingPurchase(const std::string& transactionId) {
  Json pending = PendingPurchases();
  // An unknown or already confirmed transaction changes nothing, so nothing is written.
  if (pending.Remove(transactionId)) Remember(kPendingKey, pending.Dump());
}

void LocalPlatformStore::Pay(const StoreProduct& product) {
  // The count outlives confirmed purchases, so their ids are not used again: after 7 transactions
  // comes LOCAL-000008. A missing or unreadable count starts at 1.
  const int number = ParseInt(Recall(kCountKey)).value_or(0) + 1;
  const std::string transactionId = fmt::format("LOCAL-{:06}", number);
  Remember(kCountKey, std::to_string(number));
  // Recorded before it is reported, so a payment taken while silent waits here for a later
  // Initialize.
  Remember(kPendingKey, PendingPurchases().Set(transactionId, product.id).Dump());
  if (!IsSilent()) Report(product.id, transactionId);
}

void LocalPlatformStore::Refuse(const StoreProduct& product, PurchaseFailureReason reason) {
  Post([this, product, reason] { onPurchaseFailed(product, reason); });
}

void LocalPlatformStore::Report(const std::string& productId, const std::string& transactionId) {
  StoreProduct product = ProductOf(productId);
  product.transactionId = transactionId;
  // Made from the transaction id, so a repeated report carries the same token.
  product.receiptToken = "receipt-" + transactionId;
  Post([this, product] { onPurchased(product); });
}

StoreProduct LocalPlatformStore::ProductOf(const std::string& productId) const {
  const auto found = std::ranges::find(_products, productId, &StoreProduct::id);
  // An id that Initialize was not given still yields a product that names it, so a refusal can say
  // what was asked for.
  return found != _products.end() ? *found : StoreProduct{.id = productId, .storeSpecificId = productId};
}

Json LocalPlatformStore::PendingPurchases() const {
  // Text that is missing, unreadable or not an object counts as no purchases, so callers can rely
  // on an object.
  const std::optional<Json> stored = Json::TryParse(Recall(kPendingKey));
  return stored && stored->IsObject() ? *stored : Json::Object();
}

}  // namespace providers
