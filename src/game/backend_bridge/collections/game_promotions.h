#pragma once

#include "game/backend_bridge/collections/game_data_collection_handler.h"
#include "game/maker_sdk/data/packages.h"
#include "game/maker_sdk/data/promotions.h"

namespace game {

// The backend's promotions, and the prices, extras and splash screens that they bring.
class GamePromotions : public GameDataCollectionHandler<const Promotion> {
 public:
  static const PromotionsHelper* Helper();
  static bool IsValid(const std::shared_ptr<const Promotion>& promotion);

  // The price of the bundle's valid promotion, if it has one.
  static std::optional<PriceOverride> GetBundlePriceOverride(int bundleId);
  // -1 without one.
  static int GetBundlePriceOverrideAmount(int bundleId);
  // The amount to grant for one reward line of a package, with a valid promotion's extra.
  static int GetPackageItemPromotionAmount(std::string_view sku, const PackageEntity& packageItem);

  // The promotions with a splash screen are offered in rotation. The next id is 0 when there are none.
  static int GetValidPromotionsCount();
  static int GetNextPromotionId();

  // The promotions that the backend reported as sold out for the current account.
  static std::vector<int>& PromoIdsReachedMaxList();

  void FetchUserData() override;
  void SubscribeToPromotionEvents();
  void OnPromotionAmountBought(int promotionId, int currentAmount, bool maxAmountReached);

 private:
  void OnStart() override { SubscribeToPromotionEvents(); }
};

struct GamePromotionsExtensions {
  static constexpr const char* TEXT = "TEXT";

  // Whether it is there, valid for the SDK, and not reported as sold out.
  static bool IsReallyValid(const std::shared_ptr<const Promotion>& promotion);
  static bool HasSplash(const std::shared_ptr<const Promotion>& promotion);
};

}  // namespace game
