/*
 * Keeps the card list that staff screens build on: it creates, sorts and filters cards and
 * switches off the canvases of those out of view. _staffCardsCreated holds the cards by type id
 * and _staffCardsOrdered holds their display order; initializeStaffOrder copies the first into the
 * second, so it must run after the cards are made and before a sort. Sorting rearranges the
 * vector, lets the subclass adjust it and then writes sibling indices, whereas tabs only switch
 * slots on and off. A new order, tab or scroll position ends in UpdateVisibleCanvases.
 */
#include "game/staff/collection/staff_collection_general_controller.h"

#include "engine/animation/animator.h"
#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "engine/ui/widgets.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/staff/cards/staff_info_shower.h"

namespace game {

void StaffCollectionSortingButtonLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  METHODS(fields, onButtonClick, cancelHighlightedState);
}

// Has to run before the first click, because the other methods use _anim without fetching it.
// BeginOpening sees to that.
void StaffCollectionSortingButtonLogic::init() {
  _anim = GetComponent<Animator>();
  _anim->SetTrigger("Normal");
}

void StaffCollectionSortingButtonLogic::onButtonClick() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  if (_isPressed) return cancelHighlightedState(true);
  _isPressed = true;
  _anim->SetTrigger("Highlighted");
}

// Clears the pressed state whichever trigger is used, so the next click unfolds the menu again.
void StaffCollectionSortingButtonLogic::cancelHighlightedState(bool useTransition) {
  _isPressed = false;
  _anim->SetTrigger(useTransition ? "Normal" : "NormalNoTransition");
}

void StaffCollectionGeneralController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _contentAnchor, _mainCanvas, _staffTabs, _scrollBar, _hideOnNoMoreStaff, _sceneAnimator,
         _sortingButton, _sortArrows);
  OPTIONAL_FIELDS(fields, _noStaffContainer);
  METHODS(fields, onButtonSortByEnergy, onButtonSortByRarity, onButtonSortByStats, onButtonSortByAvailability,
          onSortByCategory, SetStaffTab, OnScrollValueChanged);
}

// Needs a matching FinishOpening, since the scene animator stays disabled until then.
void StaffCollectionGeneralController::BeginOpening() {
  _sceneAnimator->SetEnabled(false);
  _sortingButton->init();
}

void StaffCollectionGeneralController::FinishOpening() {
  _sceneAnimator->SetEnabled(true);
  InitializationManager::Instance()->HideServerLoadingOverlay();
}

// Input that is deactivated here stays so until OnDispose activates it again; the two calls form a
// pair.
Routine StaffCollectionGeneralController::OnPostLoading() {
  InputManager::Instance()->DeactivateInput(true);
  UpdateVisibleCanvases();
  co_await SceneController::OnPostLoading();
}

Routine StaffCollectionGeneralController::OnDispose() {
  InputManager::Instance()->ActivateInput();
  co_await SceneController::OnDispose();
}

// Both containers refer to the destroyed cards, so they are emptied together. _lastSort and
// _currentTab are kept for the cards that come next.
void StaffCollectionGeneralController::ClearCards() {
  _contentAnchor->object->DestroyChildren();
  _staffCardsCreated.Clear();
  _staffCardsOrdered.clear();
}

// The card enters only the map here; it gets a place in the display order when
// initializeStaffOrder next copies the values. The search includes inactive objects so that a card
// on a switched-off child is found too.
Ref<IStaffInfoShower> StaffCollectionGeneralController::CreateCard(const Template& source,
                                                                   const RowPtr<StaffDataEntry>& row) {
  const Ref<Object> holder = Instantiate(source, _contentAnchor->object);
  holder->name = row->stafftypeid;
  holder->SetLayerRecursively(object->layer);
  const auto card = holder->GetComponentInChildren<IStaffInfoShower>(Search::IncludeInactive);
  _staffCardsCreated.Set(row->stafftypeid, {row, card});
  return card;
}

// The wait is bounded by the number of cards, not by the loads: if 30 pictures all keep loading,
// it ends 30 frames after the first end of frame. One stuck load therefore cannot hold up the
// screen.
Routine StaffCollectionGeneralController::WaitForPictures() {
  co_await EndOfFrame();
  for (const StaffCardPair& pair : _staffCardsCreated.Values()) {
    if (pair.card && pair.card->IsPictureLoading()) co_await NextFrame();
  }
}

void StaffCollectionGeneralController::initializeStaffOrder() { _staffCardsOrdered = _staffCardsCreated.Values(); }

// Tapping energy three times gives descending, ascending, descending; tapping rarity after that
// starts at descending again. The category button goes straight to SortBy and leaves this memory
// untouched. If no transition is possible only the sound is dropped, and the sort still runs.
void StaffCollectionGeneralController::OnSortButton(Sorting by) {
  if (Scenes().IsAvailableForTransition()) PlaySound(AudioEventsType::ButtonSelectHospital);
  const bool descending = !_lastButtonSort || _lastButtonSort->by != by || !_lastButtonSort->descending;
  _lastButtonSort = Sort{by, descending};
  SortBy(by, descending);
}

void StaffCollectionGeneralController::SortBy(Sorting by, bool descending) {
  using Comparison = int (*)(const StaffCardPair&, const StaffCardPair&, bool);
  // Indexed by Sorting, so the entries must stay in the order of that enum.
  static constexpr Comparison kComparisons[] = {StaffSorterLogic::energySorting, StaffSorterLogic::raritySorting,
                                                StaffSorterLogic::statsSorting, StaffSorterLogic::availabilitySorting,
                                                StaffSorterLogic::categorySorting};
  const auto index = static_cast<size_t>(by);
  _lastSort = Sort{by, descending};
  // The comparisons are three-way, and a negative result means that x comes first, which is the
  // less-than that the sort expects.
  std::stable_sort(_staffCardsOrdered.begin(), _staffCardsOrdered.end(),
                   [&](const auto& x, const auto& y) { return kComparisons[index](x, y, descending) < 0; });
  // Has to come between the sort and applySorting: earlier, the sort would undo its moves, and
  // later, they would not be shown.
  CustomSpecialSorting(false);
  applySorting();

  // Category has index 4 and the arrows cover 0 to 3, so a category sort hides them all. A scale
  // of -1 flips the arrow for ascending order.
  for (size_t i = 0; i < _sortArrows.size(); ++i) {
    _sortArrows[i]->hidden = i != index;
    _sortArrows[i]->scale.y = descending ? 1 : -1;
  }
}

bool StaffCollectionGeneralController::RepeatLastSort() {
  if (_lastSort) SortBy(_lastSort->by, _lastSort->descending);
  return _lastSort.has_value();
}

// Cards hidden by the tab are numbered as well, so they are already in the right place when their
// tab is opened. The new positions call for another visibility pass.
void StaffCollectionGeneralController::applySorting() {
  for (int i = 0; i < std::ssize(_staffCardsOrdered); ++i)
    _staffCardsOrdered[i].card->SlotContainer->SetSiblingIndex(i);
  UpdateVisibleCanvases();
}

void StaffCollectionGeneralController::MoveItemAtIndexToFront(size_t index) {
  if (index >= _staffCardsOrdered.size()) return GameLog::LogErrorFormat("No staff card at index {0}.", index);
  const auto item = _staffCardsOrdered.begin() + static_cast<int>(index);
  // Rotating keeps the others in their relative order: index 2 of A, B, C, D gives C, A, B, D, and
  // index 0 changes nothing.
  std::rotate(_staffCardsOrdered.begin(), item, item + 1);
}

void StaffCollectionGeneralController::SetStaffTab(StaffCategory tabToShow) {
  const auto index = static_cast<size_t>(tabToShow);
  if (index >= _staffTabs.size() || !_staffTabs[index]->IsOn()) return;
  _scrollBar->SetValue(0);
  PlaySound(AudioEventsType::ButtonSelectHospital);
  _currentTab = tabToShow;
  ShowCardsOfCurrentTab();
  SendTabChangeAnalytic(tabToShow);
}

// Specialists pass the filter on each tab, so the nurse tab shows nurses and specialists. The
// empty-list parts are set only after the loop, because IsAnyCardShown reads the flags that it
// writes.
void StaffCollectionGeneralController::ShowCardsOfCurrentTab() {
  for (const auto& [id, pair] : _staffCardsCreated) {
    const StaffCategory category = pair.row->staffcategory;
    pair.card->SlotContainer->SetActive(_currentTab == StaffCategory::NONE || category == _currentTab ||
                                        category == StaffCategory::SPECIALIST);
  }
  ToggleNoMoreStaff(!IsAnyCardShown());
  UpdateVisibleCanvases();
}

bool StaffCollectionGeneralController::IsAnyCardShown() const {
  return std::ranges::any_of(_staffCardsCreated.Values(),
                             [](const auto& pair) { return pair.card->SlotContainer->IsActiveSelf(); });
}

void StaffCollectionGeneralController::ToggleNoMoreStaff(bool hasNoStaffForCategory) {
  ShowPart(_noStaffContainer, hasNoStaffForCategory);
  for (const Ref<Object>& part : _hideOnNoMoreStaff) ShowPart(part, !hasNoStaffForCategory);
}

// Hides the slot and forgets the card in both containers, but does not destroy the object; that is
// left to ClearCards. The check for an empty list looks at the current tab, as cards of other tabs
// are inactive.
void StaffCollectionGeneralController::RemoveCard(const RowPtr<StaffDataEntry>& cardData) {
  const Ref<IStaffInfoShower> card = _staffCardsCreated.Get(cardData->stafftypeid).card;
  if (!card) return;
  card->SlotContainer->SetActive(false);
  std::erase_if(_staffCardsOrdered, [&](const StaffCardPair& pair) { return pair.card == card; });
  _staffCardsCreated.Remove(cardData->stafftypeid);
  ToggleNoMoreStaff(!IsAnyCardShown());
  UpdateVisibleCanvases();
}

// One running pass serves all the requests made before it ends, so sorting and filtering in the
// same frame cost a single walk over the cards.
void StaffCollectionGeneralController::UpdateVisibleCanvases() {
  if (!_culling.IsRunning()) _culling = StartRoutine(CullAtEndOfFrame());
}

Routine StaffCollectionGeneralController::CullAtEndOfFrame() {
  co_await EndOfFrame();
  // The map is read only after the wait, so cards that were added or removed earlier in the frame
  // are accounted for. Cards without a RenderCanvas are passed over.
  for (const auto& [id, pair] : _staffCardsCreated) {
    if (const Ref<Canvas> canvas = pair.card->RenderCanvas)
      canvas->SetEnabled(Extensions::IsVisibleFrom(RectOf(canvas), nullptr));
  }
}

}  // namespace game
