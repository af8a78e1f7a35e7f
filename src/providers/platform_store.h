#pragma once

#include "engine/base/enum_names.h"
#include "engine/base/event.h"

namespace providers {

NAMED_ENUM(ProductType, Consumable, NonConsumable, Subscription);
NAMED_ENUM(InitializationFailureReason, PurchasingUnavailable, NoProductsAvailable, AppNotKnown);
NAMED_ENUM(PurchaseFailureReason, PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid,
           UserCancelled, PaymentDeclined, DuplicateTransaction, Unknown);

// Something that the platform sells for real money.
struct StoreProduct {
  std::string id;
  std::string storeSpecificId;
  ProductType type = ProductType::Consumable;
  bool availableToPurchase = false;
  std::string localizedPriceString;
  // A decimal number such as "4.99", as a text so that it stays exact.
  std::string localizedPrice;
  std::string isoCurrencyCode;
  // These two are empty until the product has been paid for.
  std::string transactionId;
  std::string receiptToken;
};

// The platform's in-app purchasing. A purchase stays pending, and is delivered again at every start, until it is
// confirmed.
class PlatformStore {
 public:
  virtual ~PlatformStore() = default;

  // Takes the id and type of each product. Answered by `onInitialized` or `onInitializeFailed`.
  virtual void Initialize(std::vector<StoreProduct> products) = 0;
  virtual const std::vector<StoreProduct>& Products() const = 0;
  // Answered by `onPurchased` or `onPurchaseFailed`.
  virtual void InitiatePurchase(const std::string& productId) = 0;
  // Whether the player is being asked to pay.
  virtual bool IsPurchaseVisible() const = 0;
  virtual void ConfirmPendingPurchase(const std::string& transactionId) = 0;

  engine::Event<> onInitialized;
  engine::Event<InitializationFailureReason> onInitializeFailed;
  engine::Event<const StoreProduct&> onPurchased;
  engine::Event<const StoreProduct&, PurchaseFailureReason> onPurchaseFailed;
};

}  // namespace providers
