#pragma once

#include "game/app_core/singleton.h"
#include "game/maker_sdk/data/packages.h"

namespace game {

// Buys real-money packages through the platform store.
class IAPManager : public Singleton<IAPManager> {
 public:
  // Grants the purchases that arrived during the start-up.
  void onGameInitializationReady();
  bool IsInitialized();
  void UpdateCurrentIAPReason(const std::string& reason, const std::string& detail);
  void PurchaseProductByID(const std::string& productId);

  Event<> OnIsInitializedStateChange;
  // The one callback of a completed purchase: the product id and what the package held.
  Event<const std::string&, const std::vector<PackageEntity>&> OnProcessPurchaseSuccess;
};

}  // namespace game
