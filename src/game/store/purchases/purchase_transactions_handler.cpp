/*
 * Turns the purchase of a store offer into the backend call that fits its content. PurchaseEntry
 * stores the offer and the callbacks in the one handler, and the base class then picks the Handle
 * method by the type of the bundle's item. Currencies, consumables and staff go through Buy, which
 * fires the trigger when the backend answers; a gacha reports its content through two events of
 * its own, and a department is only selected for placing. Answers read the stored fields when they
 * arrive, so they work with what the latest PurchaseEntry has set.
 */
#include "game/store/purchases/purchase_transactions_handler.h"

#include "engine/scene/world.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/names/parser.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/boosts/perks_helper.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_main_view_model.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/store/economy/top_up_manager.h"
#include "game/store/gacha/recruitment_reward_flow_handler.h"
#include "game/store/gacha/store_recruitment_scene_model.h"
#include "game/store/purchases/reason_details_handler.h"
#include "game/store/store_support.h"

namespace game {

Ref<PurchaseTransactionsHandler> PurchaseTransactionsHandler::Handler() {
  // Looks for a live one first, so that purchases share one handler. Its host outlasts scene
  // loads, which PlaceOnceInHospital needs, as its routine runs here while a scene loads.
  if (const auto found = FindObjectOfType<PurchaseTransactionsHandler>()) return found;
  const Ref<Object> host = Object::Create("PurchaseTransactionsHandler");
  KeepAcrossLoads(host);
  return host->AddComponent<PurchaseTransactionsHandler>();
}

void PurchaseTransactionsHandler::PurchaseEntry(std::shared_ptr<StoreOffer> offer, Action PurchaseTrigger,
                                                GachaAction OnGachaResolve, DuplicateAction OnDuplicateResolve) {
  const auto handler = Handler();
  handler->_offer = offer;
  handler->_TriggerPurchaseEvent = PurchaseTrigger;
  handler->_onGachaResolve = OnGachaResolve;
  handler->_onDuplicateResolve = OnDuplicateResolve;
  // The offer must not be null. A bundle goes before a package, and an offer with neither only
  // reports the click.
  if (const auto bundle = store::BundleOf(*offer)) {
    // When the top-up is shown instead, nothing is bought and no click is reported.
    if (TopUpManager::Instance()->ShowTopUp(*bundle, offer->PerksId)) return;
    handler->HandleBundlePurchase(*bundle);
  } else if (const auto package = store::PackageOf(*offer)) {
    handler->HandlePackagePurchase(*package);
  }
  ReportClick(store::ElementIdsOf(*offer).buy);
}

// beforeTrigger runs first, so that the listeners of the purchase find its effect in place, such
// as the staff member hired. The stored offer must hold a bundle.
void PurchaseTransactionsHandler::Buy(const std::shared_ptr<PerkItem>& perkItem, Action beforeTrigger) {
  const auto onBought = [this, beforeTrigger] {
    beforeTrigger();
    _TriggerPurchaseEvent();
  };
  store::BundleOf(*_offer)->Buy(PlayerDataUpdateReasons::ItemBought, Constants::ZELT_STORE,
                                ReasonDetailsHandler::Fetch(*_offer), {}, perkItem, {this, onBought});
}

std::shared_ptr<PerkItem> PurchaseTransactionsHandler::PerkItemIn(const std::string& hospitalId) const {
  const std::string name = PerksHelper::GetPerkItemNameByPerkId(_offer->PerksId, hospitalId);
  return GameBundleExtensions::GetBundlePerkItem(*store::BundleOf(*_offer), "", _offer->PerksId, name);
}

void PurchaseTransactionsHandler::HandleCurrencyPurchase(const GameCurrency& /*currency*/) { Buy(nullptr); }

void PurchaseTransactionsHandler::HandleConsumablePurchase(const GameItem& /*item*/) {
  // Without an active hospital nothing is bought and the trigger does not fire.
  if (!ActiveHospital()) return;
  // These two perks bring a perk item along; with another one the bundle is bought without it.
  const bool hasPerk =
      _offer->PerksId == GamePerks::AdditionalEnergyOnSupplies || _offer->PerksId == GamePerks::FreePurchase;
  Buy(hasPerk ? PerkItemIn("") : nullptr);
}

void PurchaseTransactionsHandler::HandleStaffPurchase(const GameItem& item) {
  const auto staff = Design().StaffConfigurationDataMap.Get(item.Name());
  // A box may have held them since the offer was drawn.
  if (!staff || StaffHelper::IsStaffOwned(staff->stafftypeid)) return;
  // The hospital is fixed here, so the recruit joins the one that was active at the purchase, even
  // if the player has moved on when the backend answers.
  const auto hire = [staff, hospital = ActiveHospital()] {
    int staffId = -1;
    RecruitmentRewardFlowHandler::UpdateProfileWithStaffReward(staff->stafftypeid, hospital, staffId);
  };
  Buy(nullptr, {this, hire});
}

void PurchaseTransactionsHandler::HandleGachaPurchase(const std::shared_ptr<GameGacha>& gacha) {
  _TriggerPurchaseEvent();
  if (!gacha) return GameTrace::Log("Gacha not found for ", gacha);
  // The callback shares ownership of the gacha, since the answer may come after the caller has let
  // go of it.
  store::BundleOf(*_offer)->BuyAndOpenGacha(
      PlayerDataUpdateReasons::ItemBought, Constants::ZELT_STORE, ReasonDetailsHandler::Fetch(*_offer), {},
      PerkItemIn(Design().getDefaultHospitalId()), {},
      {this, [this, gacha](const PlayerDataUpdatedData& update, const GameGachaContent&) {
         HandleOnGachaResolve(update, *gacha);
       }});
}

void PurchaseTransactionsHandler::HandleOnGachaResolve(const PlayerDataUpdatedData& update, const GameGacha& gacha) {
  const auto model = Parser::ToGachaModel(update);
  const auto prize = store::FirstPrizeOf(update);
  if (!prize) return GameLog::LogError("PlayerItemmData not found within gacha content, bundle: " + gacha.Name());
  // Without a staff row the prize is no staff member, and it goes to _onGachaResolve even if it is
  // marked as a duplicate.
  const auto staff = Design().StaffConfigurationDataMap.Get(prize->Name());
  if (!model->isDuplicatedReward || !staff) return _onGachaResolve(update, gacha);

  // The update is copied into the lambda, as the reference may not last until the compensation is
  // answered. _onDuplicateResolve then gets both updates, first the box's and then the
  // compensation's.
  const auto onCompensated = [this, update](const PlayerDataUpdatedData& duplicateUpdate) {
    ProfileManager::Instance()->AddRecruitmentPurchase();
    _onDuplicateResolve(update, duplicateUpdate);
  };
  RecruitmentRewardFlowHandler::RewardStaffDuplication(
      *staff, PlayerDataUpdateReasons::ItemBought, Constants::ZELT_STORE,
      ReasonDetailsHandler::Fetch(*_offer) + Constants::REASON_STAFF_PURCHASE_DUPLICATE, {this, onCompensated});
}

// Nothing is bought yet: the grid buys the bundle when the player has chosen a place.
void PurchaseTransactionsHandler::HandleDepartmentPurchase(const GameItem& item) {
  std::string hospitalId;
  DepartmentType type{};
  int instance = 0;
  if (!Parser::MatchesDepartmentInfo(item.Name(), hospitalId, type, instance)) {
    return GameLog::LogErrorFormat("Non matching department name for bundle item {0}", item.Id());
  }
  const auto hospital = ActiveHospital();
  if (!hospital) return GameLog::LogError("Trying to build a department where there is no active hospital");
  // The selection below acts on the active hospital, so a department of another one must not get
  // that far.
  if (hospital->hospitalId != hospitalId) {
    return GameLog::LogError("Trying to build a department from another hospital when that hospital isn't active");
  }
  if (!Scenes().IsCurrentSceneIndex(SceneIndexEnum::HospitalMainView)) {
    StartRoutine(PlaceOnceInHospital(type));
    return;
  }
  hospital->SetSelectionState(type);
  _TriggerPurchaseEvent();
}

// The store also opens over the map, where no place can be chosen.
Routine PurchaseTransactionsHandler::PlaceOnceInHospital(DepartmentType type) {
  co_await Scenes().LoadSceneAsync(SceneIndexEnum::HospitalMainView, std::make_shared<HospitalMainViewModel>());
  // Another scene may have taken over during the load, and no place could be chosen there.
  if (!Scenes().IsCurrentSceneIndex(SceneIndexEnum::HospitalMainView)) co_return;
  ActiveHospital()->SetSelectionState(type);
}

// Takes the price straight from the currency instead of buying the bundle: a price of 200 becomes
// a balance change of -200. The unlock follows when the backend answers.
void PurchaseTransactionsHandler::HandleDepartmentUnlockPurchase(const GameItem& item) {
  const auto bundle = store::BundleOf(*_offer);
  const auto currency = bundle->Prices.empty() ? nullptr : bundle->Prices.front().Currency();
  if (!currency) return GameLog::LogError("Currency for department unlock not found, bundle: " + bundle->Name());

  // The lambda holds the name and the bundle itself, since the item passed in may be gone by the
  // time of the answer.
  const auto unlock = [this, bundle, name = item.Name()] {
    std::string hospitalId;
    DepartmentType type{};
    int instance = 0;
    if (!Parser::MatchesDepartmentInfo(name, hospitalId, type, instance)) {
      return GameLog::LogError("Deparment not found, bundle: " + bundle->Name());
    }
    // The listeners know an unlock by its department being locked still.
    _TriggerPurchaseEvent();
    Profile().DepartmentLock(type, false);
  };
  currency->Balance(-store::PriceOf(*bundle).amount, PlayerDataUpdateReasons::ItemBought, Constants::REASON_EVENT_STORE,
                    Constants::ZELT_STORE, {}, {this, unlock});
}

}  // namespace game
