/*
 * Collects the SDK's promotions and answers what a valid one changes: a bundle's price, the amount
 * of a package reward, and which splash promotion comes next. The validity test joins the SDK's
 * own answer with the sold-out ids that OnPromotionAmountBought records. The rotation and the
 * sold-out ids live in a PromotionState slot and not in the collection object, which lets the
 * static queries reach them without an instance.
 */
#include "game/backend_bridge/collections/game_promotions.h"

#include "engine/base/numbers.h"
#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

struct PromotionState {
  std::vector<std::shared_ptr<const Promotion>> promotionsToShowList;
  int nextPromotionId = -1;
  std::vector<int> reachedMax;
};

PromotionState& State() { return Slot<PromotionState>(); }

}  // namespace

const PromotionsHelper* GamePromotions::Helper() { return &Nexaro::Instance()->Promotions; }

std::vector<int>& GamePromotions::PromoIdsReachedMaxList() { return State().reachedMax; }

bool GamePromotions::IsValid(const std::shared_ptr<const Promotion>& promotion) {
  return GamePromotionsExtensions::IsReallyValid(promotion);
}

void GamePromotions::FetchUserData() {
  ClearStructures();
  for (const auto& promotion : Helper()->Promotions) {
    // A promotion whose id or name is already taken stays out of the splash rotation too.
    if (!Collect(promotion->id, promotion->name, promotion)) continue;
    if (IsValid(promotion) && GamePromotionsExtensions::HasSplash(promotion))
      State().promotionsToShowList.push_back(promotion);
  }
  FetchReady = true;
  // With -1 the next step of GetNextPromotionId lands on position 0.
  State().nextPromotionId = -1;
}

void GamePromotions::SubscribeToPromotionEvents() {
  Nexaro::Instance()->PromotionsCallbacks.OnPromotionAmountBought.AddUnique(this,
                                                                            &GamePromotions::OnPromotionAmountBought);
}

void GamePromotions::OnPromotionAmountBought(int promotionId, int /*currentAmount*/, bool maxAmountReached) {
  if (maxAmountReached) State().reachedMax.push_back(promotionId);
}

std::optional<PriceOverride> GamePromotions::GetBundlePriceOverride(int bundleId) {
  const auto promotion = Helper()->GetBundlePromotion(bundleId);
  // IsValid also refuses null, so the dereference after it is reached only with a promotion at
  // hand.
  if (!IsValid(promotion) || promotion->PriceOverride.empty()) return std::nullopt;
  return promotion->PriceOverride.front();
}

int GamePromotions::GetBundlePriceOverrideAmount(int bundleId) {
  const auto price = GetBundlePriceOverride(bundleId);
  return price ? price->amount : -1;
}

// Starts from the package's own amount and adds the extras of the same type and id: 100 with an
// extra of 50 gives 150. An extra of another type is skipped silently, one of the same type with
// another id is logged, and neither changes the amount.
int GamePromotions::GetPackageItemPromotionAmount(std::string_view sku, const PackageEntity& packageItem) {
  int amount = packageItem.amount;
  const auto promotion = sku.empty() ? nullptr : Helper()->GetPackagePromotion(sku);
  if (!IsValid(promotion)) return amount;
  for (const ExtraEntity& extra : promotion->ExtraEntities) {
    if (extra.Type() != packageItem.Type()) continue;
    if (extra.id == packageItem.id) {
      amount = SaturatingAdd(amount, extra.amount);
    } else {
      GameLog::LogErrorFormat(
          "Promotion extra entity with id {0} is not supported for this package (id: {1}). Only the same type of "
          "entity (reward) is allowed.",
          extra.id, packageItem.id);
    }
  }
  return amount;
}

int GamePromotions::GetValidPromotionsCount() { return static_cast<int>(State().promotionsToShowList.size()); }

int GamePromotions::GetNextPromotionId() {
  // Answered first, because the remainder by a count of 0 below would be undefined.
  if (GetValidPromotionsCount() == 0) return 0;
  int& next = State().nextPromotionId;
  // Steps and wraps: with three promotions the positions run 0, 1, 2, 0.
  next = (next + 1) % GetValidPromotionsCount();
  return State().promotionsToShowList[next]->id;
}

bool GamePromotionsExtensions::IsReallyValid(const std::shared_ptr<const Promotion>& promotion) {
  // Null is tested first because the other two tests read the promotion.
  return promotion && promotion->IsValid() && !Holds(State().reachedMax, promotion->id);
}

bool GamePromotionsExtensions::HasSplash(const std::shared_ptr<const Promotion>& promotion) {
  return promotion && std::ranges::any_of(promotion->GameAssets, [](const GameAsset& asset) {
           return asset.type == TEXT && asset.name == "hasSplashScreen";
         });
}

}  // namespace game
