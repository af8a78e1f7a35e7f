#pragma once

#include "providers/local/services/local_service.h"
#include "providers/platform_store.h"

namespace providers {

// The embedded platform store, which charges nothing. While silent it still takes a payment, but does not report it
// before the next start.
class LocalPlatformStore : public PlatformStore, public LocalService {
 public:
  LocalPlatformStore() : LocalService("store") {}

  void Initialize(std::vector<StoreProduct> products) override;
  const std::vector<StoreProduct>& Products() const override { return _products; }
  void InitiatePurchase(const std::string& productId) override;
  bool IsPurchaseVisible() const override;
  void ConfirmPendingPurchase(const std::string& transactionId) override;

  // With its currency symbol; empty for a product that is not listed.
  static std::string PriceTag(const std::string& productId);

  // What a purchase is answered with while the service fails.
  PurchaseFailureReason failureReason = PurchaseFailureReason::PurchasingUnavailable;

 private:
  void Pay(const StoreProduct& product);
  void Refuse(const StoreProduct& product, PurchaseFailureReason reason);
  void Report(const std::string& productId, const std::string& transactionId);
  StoreProduct ProductOf(const std::string& productId) const;
  // The product id of each unconfirmed transaction.
  engine::Json PendingPurchases() const;

  std::vector<StoreProduct> _products;
};

}  // namespace providers
