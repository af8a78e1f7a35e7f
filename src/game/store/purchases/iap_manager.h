#pragma once

#include "game/app_core/singleton.h"
#include "game/maker_sdk/data/packages.h"
#include "providers/platform_store.h"

namespace game {

struct PlayerCurrency;
struct PlayerDataUpdatedData;
struct PlayerItem;

// One product to register with the platform store; its id is the SKU of a backend package.
struct IAPConfig {
  void Describe(Fields& fields) { FIELDS(fields, Iapid, ProductType); }

  std::string Iapid;
  providers::ProductType ProductType = providers::ProductType::Consumable;
};

// Buys real-money packages through the platform store, and credits them to the backend.
class IAPManager : public Singleton<IAPManager> {
 public:
  using Product = providers::StoreProduct;

  void Describe(Fields& fields) override;

  // Grants the purchases that arrived during the start-up.
  void onGameInitializationReady();
  bool IsInitialized() const { return _isInitialized; }
  // Sets what is recorded with the next purchase.
  void UpdateCurrentIAPReason(const std::string& reason, const std::string& detail);
  void PurchaseProductByID(const std::string& productId);
  std::optional<Product> GetProductInformationByID(const std::string& productId) const;
  void RestorePurchases() const;

  // The whole hundredths in a decimal text: 499 for "4.99".
  static int Hundredths(std::string_view price);

  Event<> OnIsInitializedStateChange;
  // Each of these is cleared when it has been called.
  Event<const PlayerCurrency&> OnCurrencyPurchaseSuccess;
  Event<const PlayerItem&> OnItemPurchaseSuccess;
  Event<const PlayerItem&> OnGachaPurchaseSuccess;
  // Gets the product id and what the package held.
  using SuccessAction = Event<const std::string&, const std::vector<PackageEntity>&>;
  SuccessAction OnProcessPurchaseSuccess;

 private:
  // A paid package on its way to the backend. The platform store keeps the purchase until each credit is answered.
  struct Delivery {
    Product purchase;
    std::shared_ptr<const Package> package;
    SuccessAction onSuccess;
    std::vector<PackageEntity> unanswered;
  };

  void OnAwake() override;
  void OnInitialized();
  void OnInitializeFailed(providers::InitializationFailureReason reason);
  void ProcessPurchase(const Product& purchase);
  void OnPurchaseFailed(const Product& product, providers::PurchaseFailureReason reason);
  // Answers false, and leaves the purchase pending, if the backend has no such package.
  bool GivePurchasedItems(const Product& purchase);
  // Answers whether the backend was asked for anything.
  bool Credit(const PackageEntity& entity, const Product& purchase);
  void OnPlayerDataUpdated(const std::string& reason, const PlayerDataUpdatedData& update);
  void Settle(bool isCurrency, int id, int change);
  void Finish(const Delivery& delivery);
  Routine CoverScreen();
  void UncoverScreen();

  std::vector<IAPConfig> _iapInitializationConfig;
  float _answerTimeLimit = 30;
  std::vector<Product> _queuedValidatedPurchases;
  std::vector<Delivery> _deliveries;
  // What the player is waiting for, under the overlay.
  std::string _requestedProductId;
  RoutineHandle _cover;
  std::string _currentIapReason = "Normal IAP";
  std::string _currentIapDetailedReason;
  bool _isInitialized = false;
};

}  // namespace game
