/*
 * Reacts on screen to the events of PurchaseStoreEntry: it gives prizes, shows pop-ups, opens the
 * reveal scene and leads the player to where currency is sold. Every enabled listener hears these
 * events, but IsInCharge lets only the newest one in front act on them. OnEntryPurchase keeps the
 * offer in _offer, and the later steps read it from there instead of being handed it. Trainings,
 * resolved gachas and duplicates go through GoToGachaScene, which applies the rewards to the
 * profile and then queues the reveal, while a staff purchase queues its reveal directly.
 */
#include "game/store/purchases/store_purchase_event_listener.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/names/parser.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/gacha/recruitment_reward_flow_handler.h"
#include "game/store/gacha/store_recruitment_scene_model.h"
#include "game/store/pop_ups/store_pop_up_models.h"
#include "game/store/purchases/purchase_store_entry.h"
#include "game/store/scene/store_content_logic.h"
#include "game/store/scene/store_controller.h"
#include "game/store/scene/store_scene_model.h"
#include "game/store/store_support.h"

namespace game {

namespace {

// Holds the listeners in the order they were enabled, so the newest is at the back. OnEnable and
// OnDisable keep it in step with the event subscriptions.
struct EnabledListeners {
  std::vector<Ref<StorePurchaseEventListener>> oldestFirst;
};

// Builds the reveal of a single prize: the lists of names, kinds and amounts get one element each,
// and all three describe the same item.
std::shared_ptr<StoreRecruitmentSceneModel> RevealOf(std::string rewardId, const GameItem& item, ItemTypeEnum kind,
                                                     int amount) {
  auto model = std::make_shared<StoreRecruitmentSceneModel>();
  model->RewardInstanceEntry = std::make_shared<RewardInstancesEntry>(
      RewardInstancesEntry{std::move(rewardId), {item.Name()}, {EnumName(kind)}, {amount}});
  return model;
}

// The reveal waits its turn, since its prizes have been paid for.
void OpenReveal(std::shared_ptr<StoreRecruitmentSceneModel> model) {
  Scenes().AddSceneAsync(std::move(model), {.queueLoad = true});
}

bool IsTraining(ConsumableType type) {
  return type == ConsumableType::Dedication || type == ConsumableType::Skill || type == ConsumableType::Empathy;
}

}  // namespace

void StorePurchaseEventListener::Describe(Fields& fields) {
  PurchasesTemplate::Describe(fields);
  OPTIONAL_FIELDS(fields, _storeContentLogic);
}

void StorePurchaseEventListener::OnEnable() {
  Slot<EnabledListeners>().oldestFirst.push_back(this);
  PurchaseStoreEntry::OnEntryPurchase().Add(this, &StorePurchaseEventListener::OnEntryPurchase);
  PurchaseStoreEntry::OnGachaResolve().Add(this, &StorePurchaseEventListener::HandleOnGachaResolve);
  PurchaseStoreEntry::OnDuplicateResolve().Add(this, &StorePurchaseEventListener::HandleOnDuplicateResolve);
  PurchaseStoreEntry::OnGetMoreCurrency().Add(this, &StorePurchaseEventListener::HandleGetMoreCurrency);
}

void StorePurchaseEventListener::OnDisable() {
  // A disabled listener left in the list could still be found as the newest in front, and then no
  // enabled one would act.
  std::erase(Slot<EnabledListeners>().oldestFirst, Ref(this));
  PurchaseStoreEntry::OnEntryPurchase().RemoveAll(this);
  PurchaseStoreEntry::OnGachaResolve().RemoveAll(this);
  PurchaseStoreEntry::OnDuplicateResolve().RemoveAll(this);
  PurchaseStoreEntry::OnGetMoreCurrency().RemoveAll(this);
}

// Searches from the newest listener to the oldest and compares the first one in front with this
// one. If a listener without store content was enabled first and the store's second, the store's
// acts while it is in front, and the first one acts as soon as the store is covered. References
// that have become null are skipped.
bool StorePurchaseEventListener::IsInCharge() const {
  const auto& listeners = Slot<EnabledListeners>().oldestFirst;
  const auto newest =
      std::find_if(listeners.rbegin(), listeners.rend(), [](const auto& each) { return each && each->IsInFront(); });
  return newest != listeners.rend() && *newest == this;
}

// A store that lies beneath another shop, such as the hiring screen, leaves that shop's purchases alone.
bool StorePurchaseEventListener::IsInFront() const {
  // Without store content there is no screen that could be covered, so such a listener can step in
  // whenever no newer one is in front.
  if (!_storeContentLogic) return true;
  const SceneIndexEnum top = Scenes().GetLastSceneIndexOnScreen();
  return top == SceneIndexEnum::StoreScene || top == SceneIndexEnum::GachaScene || top == SceneIndexEnum::VodOdoesScene;
}

void StorePurchaseEventListener::OnEntryPurchase(std::shared_ptr<StoreOffer> offer) {
  // Stored before the check, so that a listener that is not in charge now still has the offer if
  // it is in charge when the gacha resolves.
  _offer = offer;
  if (!IsInCharge()) return;
  // A bundle comes before a package, and an offer with neither has no further effect here.
  if (const auto bundle = store::BundleOf(*offer)) return HandleBundlePurchase(*bundle);
  if (const auto package = store::PackageOf(*offer)) HandlePackagePurchase(*package);
}

void StorePurchaseEventListener::UnlockTabs() {
  if (_storeContentLogic) _storeContentLogic->ToggleTabs(true);
}

void StorePurchaseEventListener::HandleCurrencyPurchase(const GameCurrency& /*currency*/) {
  PlaySound(AudioEventsType::ButtonOnPurchase);
  UnlockTabs();
  SaveProfile();
}

void StorePurchaseEventListener::HandleConsumablePurchase(const GameItem& item) {
  if (!ActiveHospital()) return;
  // The amount is that of the bundle's first item, so this step relies on an offer with a bundle
  // that is not empty.
  const int amount = store::BundleOf(*_offer)->Items.front().Amount;
  const auto info = _offer->ConsumableOffer;
  // Trainings reach the profile through GoToGachaScene, so this branch must return before
  // OnConsumableReceived and the pop-up below.
  if (info && IsTraining(info->ConsumableType)) {
    const auto reveal = RevealOf("PopupOffer", item, ItemTypeEnum::DirectTrainingCardItem, amount);
    reveal->isDuplicatedReward = true;
    return GoToGachaScene(reveal);
  }

  PlaySound(AudioEventsType::ButtonOnPurchase);
  const auto prize = StoreOfferExtensions::ToStoreRewardModel(*_offer);
  prize->perkBonusItemAmount = amount;
  prize->hasPerkBonus = false;
  if (info) {
    ConsumableManager::Instance()->OnConsumableReceived(info->ConsumableType, amount, info->EffectAmount,
                                                        info->Duration, true);
    // The effect is added as a percentage, such as 25 for 0.25, and ahead of the duration. The
    // order matters, since the text's parameters are told apart by position; other kinds add the
    // duration alone.
    if (info->ConsumableType == ConsumableType::BuilderConsumable) prize->descParam.push_back(info->EffectAmount * 100);
    prize->descParam.push_back(store::MinutesText(info->Duration));
  }
  PopUps().ShowPopUp(prize);
  UnlockTabs();
  SaveProfile();
}

void StorePurchaseEventListener::HandleOnGachaResolve(const PlayerDataUpdatedData& update, const GameGacha& /*gacha*/) {
  if (IsInCharge()) GoToGachaScene(Parser::ToGachaModel(update));
}

void StorePurchaseEventListener::HandleOnDuplicateResolve(const PlayerDataUpdatedData& update,
                                                          const PlayerDataUpdatedData& duplicateUpdate) {
  // A listener that is not in charge gets a null prize. The single check of staff below therefore
  // covers three cases: not in charge, no prize, and a prize that is not in the staff data.
  const auto prize = IsInCharge() ? store::FirstPrizeOf(update) : nullptr;
  const auto staff = prize ? Design().StaffConfigurationDataMap.Get(prize->Name()) : nullptr;
  if (!staff) return;
  // The rewards come from the duplicate's update, while the staff member shown as duplicated comes
  // from the first update.
  const auto model = Parser::ToGachaModel(duplicateUpdate);
  model->duplicatedStaff = staff;
  model->isDuplicatedReward = true;
  // This rank stands only if the offer has no GachaOffer, because GoToGachaScene otherwise
  // replaces it with the offer's own.
  model->gachaBoxRank = StaffHelper::StaffRankToGachaRank(staff->staffrank);
  GoToGachaScene(model);
}

// Queues the reveal without GoToGachaScene, so this path applies no rewards to the profile and
// does not set the model's offer.
void StorePurchaseEventListener::HandleStaffPurchase(const GameItem& item) {
  const auto model = RevealOf("StaffStoreOffer", item, ItemTypeEnum::StaffCard, 1);
  SetOrigin(*model);
  OpenReveal(model);
}

void StorePurchaseEventListener::HandleDepartmentPurchase(const GameItem& /*item*/) {
  if (_storeContentLogic) _storeContentLogic->SceneController->OnBackTransitionFromOffer();
}

void StorePurchaseEventListener::HandleDepartmentUnlockPurchase(const GameItem& item) {
  std::string hospitalId;
  DepartmentType type{};
  int instance = 0;
  if (!Parser::MatchesDepartmentInfo(item.Name(), hospitalId, type, instance)) return;
  const auto prize = std::make_shared<StoreRewardPopUpModel>();
  prize->directRewardType = MissionRewardType::DepartmentUnlock;
  prize->directRewardAmount = 1;
  // The pop-up is given the department type's name, not the item's, which also carries a hospital
  // and an instance.
  prize->directRewardId = EnumName(type);
  prize->storeOffer = _offer;
  PopUps().ShowPopUp(prize);
}

void StorePurchaseEventListener::HandleIAPOfferSuccess(const Package& package) {
  const auto topBar = HospitalTopBarLogic::Instance();
  // Comes before the early return below, so that a package of currency alone also refreshes the
  // button when its stock runs out.
  if (topBar && _offer->StockOffer && _offer->StockOffer->StockLeft() <= 0) topBar->refreshSpecialOfferButtonState();

  const auto isCurrency = [](const PackageEntity& entity) {
    return PackageItemExtensions::ToItemTypeEnum(entity) == ItemTypeEnum::CurrencyType;
  };
  // A package of nothing but currency ends here, and so does an empty one, since all_of holds for
  // an empty range. One entity of another kind is enough for the whole package to be given and
  // shown, its currency included.
  if (std::ranges::all_of(package.Entities, isCurrency)) return;
  const auto prizes = std::make_shared<PurchaseRewardPopUpModel>(package.packageId, package.Entities);
  // The backend has been credited already; this is the profile's side.
  MissionManager::Instance()->GiveIAPPackageRewards(package.Entities);
  prizes->titleLocKey = _offer->Entry()->Label;
  PopUps().ShowPopUp(prizes);
}

void StorePurchaseEventListener::SetOrigin(StoreRecruitmentSceneModel& model) const {
  model.hospitalController = ActiveHospital();
  if (!_storeContentLogic) return;
  model.storeController = _storeContentLogic->SceneController;
  model.storeSceneModel = model.storeController->StoreModel;
}

void StorePurchaseEventListener::GoToGachaScene(const std::shared_ptr<StoreRecruitmentSceneModel>& model) {
  SetOrigin(*model);
  model->storeOfferLogic = _offer;
  if (_offer && _offer->GachaOffer) model->gachaBoxRank = _offer->GachaOffer->GachaRank;
  // A reveal that starts without store content is marked as coming from the score screen.
  model->FromScoreScreen = !_storeContentLogic;
  // SetOrigin fills storeSceneModel only inside the store, so elsewhere this step is skipped.
  if (const auto& opened = model->storeSceneModel; opened && opened->hospitalController) {
    opened->hospitalController->checkMissionsFlag = false;
  }
  // The rewards are applied before the reveal is queued, so they don't depend on the player
  // watching it. RewardInstanceEntry must be set by then, as it is dereferenced here.
  RecruitmentRewardFlowHandler::UpdateProfileWithRewards(*model->RewardInstanceEntry, model->itemGivenIdx);
  PlaySound(AudioEventsType::ButtonOnPurchase);
  OpenReveal(model);
  SaveProfile();
}

void StorePurchaseEventListener::HandleGetMoreCurrency(CurrencyTypes currency) {
  if (!IsInCharge()) return;
  if (!_storeContentLogic) return OpenStoreFor(currency);
  // Only hard and soft currency have an offer to focus and a tab chosen by their own name. The
  // others lead to the general Currencies tab.
  if (currency != CurrencyTypes::HardCurrency && currency != CurrencyTypes::SoftCurrency) {
    return _storeContentLogic->SetStoreTabFromType(StoreOfferType::Currencies);
  }
  // Set before the tab is switched, because AfterEntriesDisplay reads it when the new tab's
  // entries are shown.
  _storeContentLogic->SceneController->StoreModel->offerToFocus = GameStore::GetCurrencyEntryToFocus(currency);
  _storeContentLogic->SetStoreTabFromType(currency);
}

}  // namespace game
