#pragma once

#include "game/content_data/vfx/vfx_id.h"
#include "game/store/scene/store_tab_presenters.h"

namespace engine {
class ScrollView;
}  // namespace engine

namespace game {

class StoreController;
class StoreTabsPresenter;
struct StoreSceneModel;

// Builds the store's tab bar, selects its tabs and brings offers into view.
class StoreContentLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  Routine Init(std::shared_ptr<StoreSceneModel> model, Ref<StoreController> controller);

  // Switches the tabs with this focus id on, and all others off.
  void SetStoreTabFromType(const std::string& focusID);
  template <NamedEnum E>
  void SetStoreTabFromType(E value) {
    SetStoreTabFromType(EnumName(value));
  }
  // Switches the tabs with this focus id on.
  void DisplayTabContent(const std::string& focusID);
  // Answers whether the entry is among those shown.
  bool FocusOffer(const StoreEntryInstances& entries, const ExtendedEntry& entry, bool highlight);
  void ToggleLoadingCanvas(bool loading);
  // A colleague on offer may have been hired on a screen that lay over the store.
  void RefreshSoldOut();
  void ToggleTabs(bool interactable);
  // Asks for the guided steps that point at a tab.
  void FireTabsVodOdoes();

  Ref<StoreController> SceneController;
  std::vector<UIVfXAttractor> CurrencyVfxAttractors;

 private:
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;
  void OnStoreTabSelected(Ref<StoreTab> tab);
  void BeforeEntriesDisplay();
  void AfterEntriesDisplay(const StoreEntryInstances& entries);

  Ref<StoreTabsPresenter> _storeTabsPresenter;
  Ref<StoreTabEntriesPresenter> _storeTabEntriesPresenter;
  Ref<Object> _loadingContentObj;
  Ref<ScrollView> _scrollView;
  std::shared_ptr<StoreSceneModel> _currentStoreModel;
  bool _waitingForLoadingContent = false;
  bool _isInitializing = true;
};

// Moves what cannot be bought behind what can, after every display of a tab.
class EntrySortHandler : public Component {
 private:
  void OnEnable() override;
  void OnDisable() override;
  void Sort(const StoreEntryInstances& entries);
};

}  // namespace game
