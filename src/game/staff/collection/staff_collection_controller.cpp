/*
 * Runs the collection screen of a hospital: it builds the staff cards, keeps their energy figures
 * fresh and moves chosen cards to the front. InitSequence settles the hospital, waits for
 * initializeAllStaff and sets IsInitialized last, which is what lets OnUpdate begin its work.
 * Building keeps a fixed order: clear, create, order, filter by tab, wait for pictures. The card
 * map and the display order belong to the base class, whose SortBy calls back into
 * CustomSpecialSorting before it shows a new order.
 */
#include "game/staff/collection/staff_collection_controller.h"

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/hospitals/hospital_navigator_controller.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/profile/records/staff_records.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/staff/collection/staff_collection_scene_model.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/staff/staff_support.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

using namespace staff_ui;

namespace {

Ref<StaffInfoCard> CardOf(const StaffCardPair& pair) { return pair.card->GetComponent<StaffInfoCard>(); }

}  // namespace

void StaffCollectionController::Describe(Fields& fields) {
  StaffCollectionGeneralController::Describe(fields);
  FIELDS(fields, _contentLoading, _staffCardsPrefab, _sortByUnlockedToggle, _hospitalNavigator);
}

Routine StaffCollectionController::InitSequence(std::shared_ptr<SceneModel> model) {
  if (IsInitialized) co_return;
  _contentLoading->SetActive(true);
  sceneModel = model;
  if (const auto own = std::dynamic_pointer_cast<StaffCollectionSceneModel>(model))
    _hospitalController = own->hospitalController;
  // A model of another type, or one that carries no hospital, falls back to the active hospital.
  if (!_hospitalController) _hospitalController = ActiveHospital();
  BeginOpening();
  UpdateIdleEnergy(_hospitalController);
  const std::string hospitalId = _hospitalController->hospitalId;
  co_await initializeAllStaff(hospitalId);

  // The callback only rebuilds the cards for the picked hospital; _hospitalController stays the
  // one that the screen opened with.
  _hospitalNavigator->Init(hospitalId, {this, [this](const std::string& id) { StartRoutine(initializeAllStaff(id)); }});
  Scenes().ToggleLastSceneCamera(this, false);
  PlayerTopBarLogic::Instance()->toggleTrainingCardsInfo(true);
  if (_hospitalController->gridLogic) _hospitalController->gridLogic->ZoomOutInstantly();
  _contentLoading->SetActive(false);
  FinishOpening();
  IsInitialized = true;
}

// The id is taken by value so that the coroutine keeps its own copy, whatever becomes of the
// caller's string. The current tab outlives ClearCards, so the new cards come up under the same
// filter.
Routine StaffCollectionController::initializeAllStaff(std::string hospitalId) {
  ClearCards();
  for (const auto& row : StaffHelper::GetAllStaffFromHospital(hospitalId)) initializeStaffCard(row);
  initializeStaffOrder();
  ShowCardsOfCurrentTab();
  co_await WaitForPictures();
}

void StaffCollectionController::initializeStaffCard(const RowPtr<StaffDataEntry>& staffData) {
  // A type that is listed twice gets one card, from its first row.
  if (_staffCardsCreated.Contains(staffData->stafftypeid)) return;
  const auto owned = StaffHelper::GetProfileStaffData(staffData->stafftypeid);
  const auto card = CreateCard(_staffCardsPrefab, staffData)->GetComponent<StaffInfoCard>();
  // -1 fills the place of the profile id for a type that the player does not own.
  card->SetStaffInfo(owned ? owned->StaffID : -1, staffData, owned != nullptr, false, _mainCanvas, true);
  card->setMoreStaffInfoButton(this, owned != nullptr);
}

void StaffCollectionController::initializeStaffOrder() {
  StaffCollectionGeneralController::initializeStaffOrder();
  // The toggle's handler does the first sort; another hospital's cards keep the order that the player chose.
  if (!RepeatLastSort()) _sortByUnlockedToggle->SetIsOn(true);
}

// Each move goes to the very front, so when both apply the low-energy card ends up first and the
// other second. SortBy passes false, which leaves the decision to the tutorial step alone.
void StaffCollectionController::CustomSpecialSorting(bool forceLowEnergyStaff) {
  const VodOdoID step = VodOdoManager::Instance()->CurrentVodOdoID;
  if (step == VodOdoID::StaffTrainingButton || step == VodOdoID::StaffInfoButton)
    MoveToFront(GetSpecificCreatedCard("Nurse_Barry"));
  if (forceLowEnergyStaff || step == VodOdoID::EnergyOpenStaffCollectionButton || step == VodOdoID::EnergyOpenStaff) {
    MoveToFront(GetStaffWithLessEnergy());
  }
}

// A null card, which the lookups return when nothing fits, matches no entry and leaves the order
// as it is. Only the vector changes here; applySorting has to follow before the move shows on
// screen.
void StaffCollectionController::MoveToFront(const Ref<StaffInfoCard>& card) {
  for (size_t i = 0; i < _staffCardsOrdered.size(); ++i) {
    if (CardOf(_staffCardsOrdered[i]) == card) return MoveItemAtIndexToFront(i);
  }
}

Ref<StaffInfoCard> StaffCollectionController::GetSpecificCreatedCard(const std::string& staffTypeID) const {
  const StaffCardPair* pair = _staffCardsCreated.Find(staffTypeID);
  return pair && pair->card->ProfileData ? CardOf(*pair) : nullptr;
}

// Looks only at owned staff placed in the hospital of _hospitalController, and returns null if
// there are none. The strict comparison keeps the earlier card on a tie: with energies 40, 25 and
// 25 the second card is returned.
Ref<StaffInfoCard> StaffCollectionController::GetStaffWithLessEnergy() const {
  Ref<StaffInfoCard> lowest;
  for (const auto& [id, pair] : _staffCardsCreated) {
    const auto& staff = pair.card->ProfileData;
    if (!staff || staff->InHospitalId != _hospitalController->hospitalId) continue;
    if (!lowest || staff->EnergyCurrentFloat < lowest->ProfileData->EnergyCurrentFloat) lowest = CardOf(pair);
  }
  return lowest;
}

Ref<StaffInfoCard> StaffCollectionController::CardOfStaff(int staffId) const {
  for (const StaffCardPair& pair : _staffCardsOrdered) {
    if (pair.card->ProfileData && pair.card->ProfileData->StaffID == staffId) return CardOf(pair);
  }
  return nullptr;
}

// The place lasts until the next sort, which orders the whole vector again and knows nothing of
// this move. An unknown id leaves the order alone, and the card that was already first is
// returned.
Ref<StaffInfoCard> StaffCollectionController::SetAsFirst(int staffId) {
  MoveToFront(CardOfStaff(staffId));
  applySorting();
  return _staffCardsOrdered.empty() ? nullptr : CardOf(_staffCardsOrdered.front());
}

// Measures the card against the content's own left edge, so the current scroll position cancels
// out. With the content at x 100, the card at 500 and a scaled padding of 20, fromLeft is 400 and
// the content goes to 20 - 400 = -380. The vertical position is kept.
Ref<StaffInfoCard> StaffCollectionController::ZoomOn(int staffId) {
  const auto card = CardOfStaff(staffId);
  if (!card) return nullptr;
  // Brings the card to where the first column rests.
  const float fromLeft = RectOf(card->SlotContainer)->ScreenRect().x - _contentAnchor->ScreenRect().x;
  const float padding = _contentAnchor->GetComponent<Layout>()->padding.left * _contentAnchor->object->scale.x;
  _contentAnchor->SetAnchoredPosition({padding - fromLeft, _contentAnchor->AnchoredPosition().y});
  return card;
}

void StaffCollectionController::displayStaffMoreInfoScene(int staffId) {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  Scenes().AddSceneAsync(std::make_shared<StaffMoreInfoSceneModel>(staffId, _hospitalController));
}

// While another scene is on top the timer stands still, so the wait resumes where it stopped
// unless OnFocus has reset it.
void StaffCollectionController::OnUpdate() {
  if (!IsInitialized || Scenes().GetLastSceneIndexOnScreen() != SceneIndex()) return;
  SceneController::OnUpdate();
  _updateEnergyInfoElapsedTime += Time().delta;
  if (_updateEnergyInfoElapsedTime >= _updateEnergyInfoCycle) checkForEnergyInfoUpdate();
}

// Resetting the timer first means that a call from OnFocus also starts a full new cycle.
void StaffCollectionController::checkForEnergyInfoUpdate() {
  _updateEnergyInfoElapsedTime = 0;
  UpdateIdleEnergy(_hospitalController);
  bool changed = false;
  // The |= operator does not short-circuit, so each card is refreshed even after one has reported
  // a change. The sort waits until the loop is over because it reorders the vector being walked.
  for (const StaffCardPair& pair : _staffCardsOrdered) changed |= CardOf(pair)->SetEnergyInfo();
  if (changed) RepeatLastSort();
}

void StaffCollectionController::OnFocus() {
  checkForEnergyInfoUpdate();
  // The details screen may have trained somebody.
  for (const StaffCardPair& pair : _staffCardsOrdered) CardOf(pair)->UpdateTrainingLevels();
  // A store that was opened over this screen has put the counters away.
  PlayerTopBarLogic::Instance()->toggleTrainingCardsInfo(true);
  SceneController::OnFocus();
}

void StaffCollectionController::OnBackTransition() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  SceneController::OnBackTransition();
  AnalyticsManager::UIElementClicked("SCOL_001");
}

void StaffCollectionController::SendTabChangeAnalytic(StaffCategory selectedCategory) {
  // In the order of StaffCategory.
  static constexpr const char* kElements[] = {"SCOL_004", "SCOL_007", "SCOL_003", "SCOL_006", "SCOL_005", "SCOL_002"};
  // The unsigned cast turns a negative value into a huge one, so the single bound check below
  // sends values on either side of the table to the fallback element.
  const auto index = static_cast<size_t>(selectedCategory);
  AnalyticsManager::UIElementClicked(index < std::size(kElements) ? kElements[index] : "SCOL_000");
}

}  // namespace game
