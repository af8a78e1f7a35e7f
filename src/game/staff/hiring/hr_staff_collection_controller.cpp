/*
 * Runs the hiring screen, which lists staff that the player does not own, with recruitment offers
 * beside it. InitSequence builds the cards first, because the tutorial points at one of them, and
 * opens on the doctors at the end. A member leaves the list through RemoveCard, called here for a
 * win from an offer and by the card itself for a direct hire. The CV counter in the top bar is
 * switched on by InitSequence and OnFocus, and off when the player steps back or the tutorial
 * closes the screen.
 */
#include "game/staff/hiring/hr_staff_collection_controller.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/parser.h"
#include "game/backend_bridge/store/extended_entry.h"
#include "game/backend_bridge/store/extended_tab.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/staff/hiring/hr_staff_info_card.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/store/gacha/store_recruitment_scene_model.h"
#include "game/store/offers/store_offer_display.h"
#include "game/store/purchases/purchase_store_entry.h"
#include "game/tutorial/steps/vod_odo_chained_behaviour.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

void HRGachasController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _gachaPrefab, _contentAnchor);
}

void HRGachasController::Init(Ref<HRStaffCollectionController> collectionController) {
  _collectionController = collectionController;
  // The event is shared by gacha purchases rather than tied to one offer below, so the handler has
  // to work out from the update what was won.
  PurchaseStoreEntry::OnGachaResolve().Add(
      this, [this](const PlayerDataUpdatedData& update, const auto&) { HandleOnGachaResolve(update); });
  for (const auto& tab : GameStore::GetStoreTabs(AvailableStores::HR_STORE)) {
    for (const auto& entry : tab->ExtendedEntries) {
      if (!entry->Offer) continue;
      const Ref<Object> offer = Instantiate(_gachaPrefab, _contentAnchor);
      offer->SetLayerRecursively(object->layer);
      offer->GetComponentInChildren<StoreOfferDisplay>(Search::IncludeInactive)->Initialize(entry->Offer);
    }
  }
}

void HRGachasController::HandleOnGachaResolve(const PlayerDataUpdatedData& update) {
  const auto reveal = Parser::ToGachaModel(update);
  // The update may list the gacha too: of a gacha at -1 and a member at +1, the member is found.
  const auto won =
      std::ranges::find_if(update.items, [](const PlayerItem& item) { return !item.isGacha && item.delta > 0; });
  if (won == update.items.end()) return GameLog::Log("The hiring store's gacha gave no item.");
  // A duplicate was owned before, so the list has no card to take away.
  if (reveal && reveal->isDuplicatedReward) return;
  // A prize that is not a staff type has no row and leaves the list alone.
  if (const auto row = StaffHelper::GetStaffData(won->name)) _collectionController->RemoveCard(row);
}

void HRStaffCollectionController::Describe(Fields& fields) {
  StaffCollectionGeneralController::Describe(fields);
  FIELDS(fields, _staffCardsPrefab, _vodOdoChain, _hrGachasController, _listExcludeIds);
}

Routine HRStaffCollectionController::InitSequence(std::shared_ptr<SceneModel> model) {
  // A further call leaves the finished screen as it is.
  if (IsInitialized) co_return;
  PlayerTopBarLogic::Instance()->ToggleTopBarObject(PlayerTopBarButtons::HR_CVS, true);
  sceneModel = model;
  BeginOpening();
  co_await initializeAllStaff();

  Scenes().ToggleLastSceneCamera(this, false);
  // Without a card there is nothing for the tap step to point at.
  if (!_staffCardsCreated.empty() && VodOdoManager::Instance()->CanExecuteVodOdo(VodOdoID::HRTapStaff)) StartTutorial();
  _hrGachasController->Init(this);
  FinishOpening();
  SetStaffTab(StaffCategory::DOCTOR);
  IsInitialized = true;
}

void HRStaffCollectionController::StartTutorial() {
  // The chain may ask for its data after the screen is gone, so the lambda holds a Ref that it can
  // test instead of a bare pointer.
  const Ref<HRStaffCollectionController> screen = this;
  _vodOdoChain->ShowVododoChain({this, [this] { StartRoutine(CloseAfterTutorial()); }}, {},
                                [screen] { return screen ? screen->TutorialData() : std::any(); });
}

Routine HRStaffCollectionController::CloseAfterTutorial() {
  co_await TransitionsOver();  // The last step is still closing.
  PlayerTopBarLogic::Instance()->ToggleTopBarObject(PlayerTopBarButtons::HR_CVS, false);
  Scenes().CloseAdditiveScene(this);
}

// The step on CVs gets the balance as text, and the tap step the first card in display order.
// Other steps get an empty value, as does the tap step when the list is empty.
std::any HRStaffCollectionController::TutorialData() const {
  const VodOdoID step = _vodOdoChain->CurrentVodOdoId();
  if (step == VodOdoID::HRSeeCV) return std::to_string(BalanceOf(CurrencyTypes::CvCurrency));
  if (step == VodOdoID::HRTapStaff && !_staffCardsOrdered.empty()) return _staffCardsOrdered.front().card->object;
  return {};
}

Routine HRStaffCollectionController::initializeAllStaff() {
  ClearCards();
  for (const auto& row : StaffHelper::GetNotOwnedStaff()) {
    if (!Holds(_listExcludeIds, row->stafftypeid)) initializeStaffCard(row);
  }
  initializeStaffOrder();
  co_await WaitForPictures();
  ToggleNoMoreStaff(_staffCardsCreated.empty());
}

// Makes one card for a type that has a bundle and no card yet; without a bundle there would be
// neither a price nor anything to buy.
void HRStaffCollectionController::initializeStaffCard(const RowPtr<StaffDataEntry>& row) {
  // The bundle's lookup logs one that is missing.
  if (_staffCardsCreated.Contains(row->stafftypeid) || !GameData::Bundles()->Item(row->stafftypeid)) return;
  // The rank's numeric value is the index, so the prefab list needs an entry for each rank in use;
  // at() throws beyond its end.
  const auto card =
      CreateCard(_staffCardsPrefab.at(static_cast<size_t>(row->staffrank)), row)->GetComponent<HRStaffInfoCard>();
  card->SetActive(false);
  card->SetStaffInfo(0, row, false, false, _mainCanvas);
  // Lets the card take its member off this list once the hire is confirmed.
  card->setStaffCollectionController(this);
}

void HRStaffCollectionController::OnBackTransition() {
  // With a pop-up open, the step back closes only that.
  if (!PopUps().IsAnyActivePopUp())
    PlayerTopBarLogic::Instance()->ToggleTopBarObject(PlayerTopBarButtons::HR_CVS, false);
  PlaySound(AudioEventsType::ButtonSelectHospital);
  SceneController::OnBackTransition();
}

void HRStaffCollectionController::OnFocus() {
  PlayerTopBarLogic::Instance()->toggleTrainingCardsInfo(false);
  PlayerTopBarLogic::Instance()->ToggleHospitalInfo(false);
  // A store that was opened over this screen has put the counter away.
  PlayerTopBarLogic::Instance()->ToggleTopBarObject(PlayerTopBarButtons::HR_CVS, true);
  SceneController::OnFocus();
}

}  // namespace game
