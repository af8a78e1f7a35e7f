#pragma once

#include "engine/base/ordered_map.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/staff/collection/staff_sorter_logic.h"

namespace engine {
class Animator;
class Canvas;
class Image;
class RectTransform;
class Scrollbar;
class Toggle;
}  // namespace engine

namespace game {

// The button that folds the sort menu out and in.
class StaffCollectionSortingButtonLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  void init();
  void onButtonClick();
  void cancelHighlightedState(bool useTransition);

 private:
  Ref<Animator> _anim;
  bool _isPressed = false;
};

// Base of the screens that list a card for each staff type, with category tabs and sort buttons.
class StaffCollectionGeneralController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine OnPostLoading() override;
  Routine OnDispose() override;

  // The first tap on a button sorts descending, the next ascending.
  void onButtonSortByEnergy() { OnSortButton(Sorting::Energy); }
  void onButtonSortByRarity() { OnSortButton(Sorting::Rarity); }
  void onButtonSortByStats() { OnSortButton(Sorting::Stats); }
  void onButtonSortByAvailability() { OnSortButton(Sorting::Availability); }
  void onSortByCategory() { SortBy(Sorting::Category, true); }
  // Shows the cards in the display order.
  void applySorting();
  // Does nothing unless that tab's toggle is on. NONE shows every category.
  void SetStaffTab(StaffCategory tabToShow);
  void OnScrollValueChanged() { UpdateVisibleCanvases(); }
  // At the end of the frame, stops drawing the cards that are out of view.
  void UpdateVisibleCanvases();
  void RemoveCard(const RowPtr<StaffDataEntry>& cardData);

 protected:
  virtual void initializeStaffOrder();
  // Runs after each sort, before the order is shown.
  virtual void CustomSpecialSorting(bool /*forceLowEnergyStaff*/) {}
  virtual void SendTabChangeAnalytic(StaffCategory /*selectedCategory*/) {}
  void ToggleNoMoreStaff(bool hasNoStaffForCategory);

  // The steps with which both screens open: before their cards are built, and after.
  void BeginOpening();
  void FinishOpening();
  void ClearCards();
  Ref<IStaffInfoShower> CreateCard(const Template& source, const RowPtr<StaffDataEntry>& row);
  // Gives each picture that is still loading one frame.
  Routine WaitForPictures();
  // Sorts as last time, in the same direction; false if nothing was sorted yet.
  bool RepeatLastSort();
  void ShowCardsOfCurrentTab();
  void MoveItemAtIndexToFront(size_t index);

  Ref<RectTransform> _contentAnchor;
  Ref<Canvas> _mainCanvas;
  // By staff type id.
  OrderedMap<std::string, StaffCardPair> _staffCardsCreated;
  std::vector<StaffCardPair> _staffCardsOrdered;

 private:
  enum class Sorting { Energy, Rarity, Stats, Availability, Category };
  struct Sort {
    Sorting by;
    bool descending;
  };

  void OnSortButton(Sorting by);
  void SortBy(Sorting by, bool descending);
  bool IsAnyCardShown() const;
  Routine CullAtEndOfFrame();

  // One for each category, in value order.
  std::vector<Ref<Toggle>> _staffTabs;
  Ref<Scrollbar> _scrollBar;
  Ref<Object> _noStaffContainer;
  std::vector<Ref<Object>> _hideOnNoMoreStaff;
  Ref<Animator> _sceneAnimator;
  Ref<StaffCollectionSortingButtonLogic> _sortingButton;
  // The arrows of the sort buttons: energy, rarity, stats, availability.
  std::vector<Ref<Object>> _sortArrows;

  StaffCategory _currentTab = StaffCategory::NONE;
  std::optional<Sort> _lastSort;
  std::optional<Sort> _lastButtonSort;
  RoutineHandle _culling;
};

}  // namespace game
