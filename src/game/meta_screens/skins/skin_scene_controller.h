#pragma once

#include "game/app_core/scenes/scene_controller.h"
#include "game/meta_screens/models/meta_screen_models.h"

namespace engine {
class Animator;
class Toggle;
}  // namespace engine

namespace game {

class SkinItemController;
class SkinSceneController;

// One tab of the skins screen.
class SkinStoreScrollViewLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  // Makes the items the first time, and refreshes them after that.
  Routine Init(std::shared_ptr<SkinSceneModel> model, Ref<SkinSceneController> contentLogic);
  void RefreshItems();
  void UnselectAllElements(Ref<SkinItemController> theSelectedItem);
  void OnScrollValueChanged() { UpdateVisibleCanvases(); }
  void UpdateVisibleCanvases() { StartRoutine(UpdateVisibleAtEndOfFrame()); }

 private:
  void CreateItems();
  void Place(const Ref<SkinItemController>& item, const std::string& skinId, bool owned);
  static Routine CheckNetworkConnectionRoutine(Ref<SkinSceneController> screen);
  Routine UpdateVisibleAtEndOfFrame();

  SkinStoreTabsType _viewType = SkinStoreTabsType::Hospital;
  Ref<Object> _offersParentObject;
  Template _offerPrefab;

  Ref<SkinSceneController> _contentLogic;
  std::vector<Ref<SkinItemController>> _instancedOfferObjects;
  bool _isInitialized = false;
};

// The store of hospital and department skins. It steps aside while the hospital shows a preview or a choice of rooms.
class SkinSceneController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  void OnBackTransition() override;
  void OnFocus() override;

  // Without `force`, a tab whose toggle is off is only noted.
  void SetStoreTab(SkinStoreTabsType tabType, bool force);
  void SetStoreTabFromButton(SkinStoreTabsType tabType) { SetStoreTab(tabType, false); }
  Ref<SkinStoreScrollViewLogic> GetCurrentContent() const;
  void UnselectOtherSkins(Ref<SkinItemController> theSelectedItem);

  void ActivatePreviewModeOnHospital();
  void ComeBackFromPreviewMode();
  void ActivateChooseDepartmentSkinMechanicOnHospital();
  void ComeBackFromChooseDepartmentSkinMechanicOnHospital();

  Ref<HospitalMainViewController> HospitalController;

 private:
  void OnCreate() override { StartRoutine(ListenOnceShown()); }
  Routine ListenOnceShown();
  Routine SetContentAsActive(SkinStoreTabsType tabType);
  void ExecuteOnLoadAction();

  Ref<Object> _skinSceneMainCanvas;
  Ref<Animator> _sceneAnimator;
  std::vector<Ref<Toggle>> _storeTabsToggleList;
  std::vector<Ref<SkinStoreScrollViewLogic>> _storeTabsContentList;
  Ref<Object> _loadingContentObj;

  std::shared_ptr<SkinSceneModel> _skinSceneModel;
  std::optional<SkinStoreTabsType> _lastTabType;
  bool _waitingForLoadingContent = false;
};

}  // namespace game
