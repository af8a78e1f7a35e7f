/*
 * Gathers small helpers for the store's screens: they read prices and contents out of offers, turn
 * amounts and times into text, and fade panels in. They keep no state of their own and can be
 * called in any order. ResumeMissionChecks is the exception in reaching outside the store, as it
 * sets a flag on the active hospital.
 */
#include "game/store/store_support.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/scene/store_scene_model.h"

namespace game::store {

Price PriceOf(const GameBundle& bundle, GamePerks perk) {
  Price price;
  // The amount and currency are filled in through the arguments, so the result starts as a default
  // Price.
  GameBundleExtensions::BundlePrice(bundle, price.amount, price.currency, perk);
  return price;
}

// Null means either that the offer has no entry or that its entry is not a bundle, so a caller can
// use this as the test of the kind as well.
std::shared_ptr<GameBundle> BundleOf(const StoreOffer& offer) {
  const auto entry = offer.Entry();
  return entry && ExtendedEntryExtensions::IsBundle(*entry) ? EntryExtensions::GetBundleFromEntry(*entry) : nullptr;
}

// The counterpart of BundleOf for packages, with the same two reasons for null.
std::shared_ptr<const Package> PackageOf(const StoreOffer& offer) {
  const auto entry = offer.Entry();
  return entry && ExtendedEntryExtensions::IsPackage(*entry) ? EntryExtensions::GetPackageFromEntry(*entry) : nullptr;
}

std::shared_ptr<GameItem> FirstPrizeOf(const PlayerDataUpdatedData& update) {
  for (const PlayerItem& line : update.items) {
    // Gacha lines and lines that take items away or change nothing are passed over. With deltas of
    // -5, 0 and 2 on ordinary items, the third line is the prize.
    if (!line.isGacha && line.delta > 0) return GameData::Items()->Item(line.id);
  }
  return nullptr;
}

std::optional<DateTime> DayChangeOn(const std::string& date) {
  // The hour at which a day changes comes from the design data, and is joined to the date by a
  // space before parsing. The result is optional, so callers must be ready for none.
  const auto& time = Design().GeneralValue(GeneralDataEntriesId::ChangeDayTime).stringvalue;
  return DateTime::Parse(Format("{0} {1}", date, time));
}

ElementIds ElementIdsOf(const StoreOffer& offer) {
  // The event flag goes before the type, so an event's offer gets these ids whatever its OfferType
  // says. Types that the switch doesn't list get an empty list.
  if (offer.IsEventStoreOffer) return {"STEV_001", "STEV_002", "STEV_003"};
  switch (offer.OfferType) {
    case StoreOfferType::Departments: return {"STDP_001", "STDP_002"};
    case StoreOfferType::Consumables: return {"STCN_001", "STCN_002", "STCN_003"};
    case StoreOfferType::Recruitment: return {"STRC_001", "STRC_002"};
    case StoreOfferType::Currencies: return {"STCR_001", "STCR_002", "STCR_003"};
    case StoreOfferType::Staff: return {"STST_001", "STST_002", "STST_003"};
    default: return {};
  }
}

void WriteTerm(const Ref<Text>& label, const std::string& term) {
  // A missing label is ignored. An empty term is never looked up, but still clears the text that
  // the label had.
  if (label) label->SetText(term.empty() ? "" : Translate(term));
}

void ResumeMissionChecks() {
  const auto hospital = ActiveHospital();
  // The flag is raised just while the hospital's own scene is current; from another scene the call
  // does nothing.
  if (hospital && Scenes().CurrentSceneController.As<HospitalPresenter>()) hospital->checkMissionsFlag = true;
}

// The panel is taken by value because the routine outlives the call, and is tested on each pass
// because it may be gone after a wait.
Routine FadeIn(Ref<CanvasGroup> panel) {
  for (float progress = 0; panel && progress < 1;) {
    // Time is counted as a share of the whole fade: four frames of a quarter each give 0.25, 0.5,
    // 0.75 and 1. A long last frame can overshoot, which the clamp takes off.
    progress += Time().delta / kPanelFadeSeconds;
    panel->alpha = Clamp01(progress);
    co_await NextFrame();
  }
}

// The size tag closes before the amount, so it affects the "x" alone, and the label has to support
// rich text.
std::string Quantity(int amount) { return "<size=20>x</size>" + Constants::GetCultureLocalizedAmount(amount); }

std::string MinutesText(int minutes, bool showSeconds) {
  return Constants::formatTime(TimeSpan::FromMinutes(minutes), showSeconds);
}

}  // namespace game::store
