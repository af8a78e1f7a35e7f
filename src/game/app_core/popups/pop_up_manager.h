#pragma once

#include "game/app_core/popups/pop_up_controller.h"
#include "game/app_core/singleton.h"

namespace game {

// Loads pop-ups one at a time and keeps the displayed ones on a stack.
class PopUpManager : public Singleton<PopUpManager> {
 public:
  void Describe(Fields& fields) override;

  // The pop-up appears in a later frame.
  void ShowPopUp(std::shared_ptr<PopUpModel> model) { AddPopUpAsync(std::move(model)); }
  void CloseCurrentPopUp() { CloseCurrentPopUp(false); }
  void CloseCurrentPopUp(bool fromBackTransition) { ClosePopup(CurrentPopUpController, fromBackTransition); }
  void ClosePopup(Ref<PopUpController> popUp, bool fromBackTransition = false) {
    ClosePopUpRoutine(popUp, fromBackTransition);
  }
  // The same, for callers that wait. Both start at once and run on the manager.
  RoutineHandle AddPopUpAsync(std::shared_ptr<PopUpModel> model);
  RoutineHandle ClosePopUpRoutine(Ref<PopUpController> popUp, bool fromBackTransition);
  // Closes the pop-up of this model wherever it lies on the stack. One that has yet to appear is closed when it has.
  void ClosePopUpOf(std::shared_ptr<PopUpModel> model);
  // An action that closes the current pop-up, for a model's decline and pass buttons.
  static Action CloseCurrentAction();

  bool IsAnyActivePopUp() const { return !_popUpDisplayedStack.empty(); }
  bool IsPopUpActive(PopUpSceneIndex index) const { return bool(GetPopupControllerOfType(index)); }
  // The newest displayed pop-up of that index.
  Ref<PopUpController> GetPopupControllerOfType(PopUpSceneIndex index) const;
  bool IsAnyPopUpRequestedForLoadingNow() const { return _isLoading; }

  // Called by a pop-up's creation step.
  void SetPopUpController(Ref<PopUpController> controller, bool setAsHighPriority);
  // Draws the current pop-up over the others of its kind.
  void SetPopUpSortOrder(bool isError);

  // The pop-up with the focus.
  Ref<PopUpController> CurrentPopUpController;
  // The index of that pop-up or of the one loading; BasePopUp when there is none.
  PopUpSceneIndex CurrentPopUpScene = PopUpSceneIndex::BasePopUp;

 protected:
  void OnAwake() override;
  void BeforeOnDestroy() override;

 private:
  // The index that it was counted under is kept beside the controller, which a scene change destroys.
  struct Displayed {
    Ref<PopUpController> controller;
    PopUpSceneIndex index;
    std::weak_ptr<PopUpModel> model;
  };

  Routine Show(std::shared_ptr<PopUpModel> model);
  Routine Close(Ref<PopUpController> popUp, bool fromBackTransition);
  Routine CloseOnceShown(std::shared_ptr<PopUpModel> model);
  void SetCurrent(Ref<PopUpController> popUp);
  bool TakeOffStack(const Ref<PopUpController>& popUp);
  void AfterClose();
  void OnActiveSceneChanged();
  int NextSortOrder(bool isError) const;

  bool _isLoading = false;
  PopUpSceneIndex _loadingIndex = PopUpSceneIndex::Max;
  Ref<PopUpController> _registeredDuringLoad;
  // The models of the pop-ups that wait for their turn or are loading.
  std::vector<std::shared_ptr<PopUpModel>> _requested;
  std::vector<Displayed> _popUpDisplayedStack;
  int _popUpSortOrderBase = 20;
  int _errorPopUpSortOrderBase = 45;
};

inline PopUpManager& PopUps() { return *PopUpManager::Instance(); }

}  // namespace game
