#pragma once

#include "engine/ui/widgets.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/tutorial/steps/vod_odo_element.h"

namespace game {

class EditorDefinedOfferHandler;
class ExtendedEntry;
class StoreTabsPresenter;

// A copy of the store's tab bar, of which only the tabs that name this step among their focus ids are shown.
class VodOdoSingleStoreTabDisplay : public VodOdoElement {
 public:
  void Describe(Fields& fields) override;
  void Initialize(Ref<VodOdoSceneController> sceneController) override;

 private:
  AvailableStores _availableStores{};
  bool useActiveHospitalStore = false;
  Ref<StoreTabsPresenter> _tabsPresenter;
  bool _toggleHighlight = false;
  bool _toggleArrow = false;
};

// Frames one entry of the store behind the step, or a copy of an offer that it puts first among the entries.
class VodOdoStoreEntryPresenterFinder : public VodOdoElement {
 public:
  void Describe(Fields& fields) override;
  void Initialize(Ref<VodOdoSceneController> sceneController) override;
  void OnInteraction() override;

 private:
  Routine FindEntry();
  bool IsTabReady() const;
  // Without an entry the store is not scrolled.
  Routine CopyPosition(Ref<Object> source, std::shared_ptr<ExtendedEntry> entryToFocus);

  Ref<EditorDefinedOfferHandler> _customHandler;
  bool _injectIntoScrollRect = false;
  bool _setAsFirstInShop = false;
  Ref<Object> _copyInstance;
  Ref<CanvasGroup> _canvasGroup;
};

// Requests the steps that belong to some of the store's tabs, when their entries appear.
class StoreVodOdoListener : public Component {
 private:
  void OnEnable() override;
  void OnDisable() override;
};

// Writes what the extra builder saves into an explanation.
class BuilderConsumableVodOdoController : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnStart() override;

  Ref<Text> explanationText;
  std::string explanationLocKey;
};

}  // namespace game
