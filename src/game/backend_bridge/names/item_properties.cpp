/*
 * Names the fields of each record for the JSON reader, through which GameItemExtensions fills the
 * consumable and gacha records from an item's properties. It also decides whether the player has
 * come far enough for a sale.
 */
#include "game/backend_bridge/names/item_properties.h"

#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"

namespace game {

void ConsumableInfo::Describe(Fields& fields) { FIELDS(fields, Duration, EffectAmount, ConsumableType); }

void StoreGachaTooltipItem::Describe(Fields& fields) { FIELDS(fields, GachaItemCollectionID, Percentage, IsGolden); }

void StoreOfferGachaTooltip::Describe(Fields& fields) {
  FIELDS(fields, TooltipTitleKey, TooltipDescKey, GachaTooltipItems);
}

void GachaInfo::Describe(Fields& fields) { FIELDS(fields, GachaRank, GachaTooltip); }

void SpecialOfferInfo::Describe(Fields& fields) { FIELDS(fields, RibbonText, SaleValue); }

void LimitedTimeOffer::Describe(Fields& fields) { FIELDS(fields, IsLimitedTime, ShowLimitedTime, StartDate, EndDate); }

void EventStoreInfo::Describe(Fields& fields) { FIELDS(fields, LimitedTimeOffer); }

void SalePrerequisites::Describe(Fields& fields) { FIELDS(fields, MinimumLevel, MinimumNarrativeThread); }

bool SalePrerequisites::IsValid() const {
  // With a level minimum of 5 and a story minimum of 3, a level 1 player whose active hospital is
  // at thread 3 passes. Without an active hospital the same entry needs level 5.
  if (const auto hospital = ActiveHospital(); hospital && MinimumNarrativeThread > 0) {
    return ProfileManager::Instance()->GetMainNarrativeThread(hospital->hospitalId) >= MinimumNarrativeThread;
  }
  return MinimumLevel > 0 && PlayerLevel() >= MinimumLevel;
}

}  // namespace game
