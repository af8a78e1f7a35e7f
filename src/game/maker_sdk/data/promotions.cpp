/*
 * Holds the received promotions and answers which one affects a bundle or package and whether it
 * still runs. Refresh swaps the whole list, and the lookups walk it in the order received. Their
 * shared pointers stay usable after a later Refresh, though they then show the older data. Package
 * lookups also depend on the package list in Nexaro::Instance().
 */
#include "game/maker_sdk/data/promotions.h"

#include "engine/base/clock.h"
#include "game/app_core/time/time_manager.h"
#include "game/maker_sdk/json_helper.h"
#include "game/maker_sdk/nexaro.h"

namespace game {

namespace {

// The server's, by which it also charges, once it is known.
int64_t NowInMilliseconds() {
  // The device's clock stands in while there is no time manager or it does not know the time yet.
  const auto time = TimeManager::Instance();
  return time && time->IsTimeKnown() ? time->getTimeStamp() : Slot<Clock>().UtcNow().ToUnixMilliseconds();
}

}  // namespace

void AffectedEntity::Describe(Fields& fields) { FIELDS(fields, id, type); }

void ExtraEntity::Describe(Fields& fields) { FIELDS(fields, id, type, amount); }

void GameAsset::Describe(Fields& fields) { FIELDS(fields, name, locale, position, type, value); }

bool Promotion::IsValid() const {
  // The end is exclusive. With maxPurchase 3, two purchases leave the promotion valid and a third
  // ends it; with maxPurchase 0 the count does not matter.
  return NowInMilliseconds() < endDate && (amountPurchased < maxPurchase || maxPurchase == 0);
}

bool Promotion::Affects(GameDataType type, int entityId) const {
  // The type must match too, since an id alone does not tell a bundle from a package.
  return std::ranges::any_of(
      AffectedEntities, [&](const AffectedEntity& entity) { return entity.id == entityId && entity.Type() == type; });
}

void Promotion::Describe(Fields& fields) {
  FIELDS(fields, id, name, amountPurchased, maxPurchase, label, startDate, endDate, hasSplashscreen);
  fields.Add("affectedEntities", AffectedEntities);
  fields.Add("extraEntities", ExtraEntities);
  fields.Add("priceOverride", PriceOverride);
  fields.Add("gameAssets", GameAssets);
}

void PromotionsHelper::Refresh(std::string_view text) {
  // Parsing comes before the assignment, so a failure keeps the old list. An entry such as a bare
  // 7 is logged and dropped without costing the others.
  Promotions = JsonHelper::ReadEach<Promotion>(Json::Parse(text));
}

std::shared_ptr<const Promotion> PromotionsHelper::GetBundlePromotion(int bundleId) const {
  return FirstAffecting(GameDataType::BUNDLE, bundleId);
}

std::shared_ptr<const Promotion> PromotionsHelper::GetPackagePromotion(std::string_view packageId) const {
  // Promotions name packages by number, so the store's product id is translated first. An unknown
  // product id gives null.
  const auto package = Nexaro::Instance()->Packages.GetPackageByPackageId(packageId);
  return package ? FirstAffecting(GameDataType::PACKAGE, package->id) : nullptr;
}

std::shared_ptr<const Promotion> PromotionsHelper::FirstAffecting(GameDataType type, int id) const {
  for (const auto& promotion : Promotions) {
    if (promotion->Affects(type, id)) return promotion;
  }
  return nullptr;
}

}  // namespace game
