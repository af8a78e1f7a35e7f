#pragma once

#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/util/game_log.h"

namespace engine {
class Canvas;
class CanvasGroup;
class Text;
}  // namespace engine

namespace game {

enum class CurrencyTypes;

// The places of the buttons in a pop-up's lists.
struct PopUpButtonIndexes {
  enum : size_t { ACCEPT, DECLINE, PASS, EXCEPTION, MAX };
};

// Base of every pop-up's controller. All of the scene's objects lie under the controller's, since closing destroys only
// that. Scenes may bind OnAcceptButton, OnDeclineButton, OnPassButton, OnOutsideTap and CloseSelf.
class PopUpController : public Component {
 public:
  void Describe(Fields& fields) override;

  // Shows the model's texts and takes its actions.
  virtual void Init(std::shared_ptr<PopUpModel> model);
  virtual void CloseSelf();
  // Runs the accept action, or failing that the close action, and closes.
  virtual void OnAcceptButton();
  virtual void OnDeclineButton();
  virtual void OnPassButton();
  // Runs the decline action and stays; without one, runs the close action and closes.
  virtual void OnOutsideTap();
  // Runs the force-close action. An override answers true to refuse the close.
  virtual bool OnForcedClose();
  virtual void onNotEnoughCurrencyForOffer(CurrencyTypes /*currency*/) {}
  virtual void OnPopupFocus(bool /*hasFocus*/) {}
  // An override answers true to swallow the back key.
  virtual bool HandleBackButton() { return false; }

  void ToggleInteraction(bool interactable);
  void SetAlpha(float alpha);
  void ToggleActionButtons(bool interactable);
  void SetSortOrder(int order);

  void Log(std::string_view text) const;
  template <class... Arguments>
  void LogFormat(std::string_view format, const Arguments&... arguments) const {
    Log(Format(format, ToLogArgument(arguments)...));
  }

  PopUpSceneIndex popUpIndex = PopUpSceneIndex::Max;
  bool CanCloseFromBackTransition = true;

 protected:
  // Registers with the pop-up manager; an override calls it.
  void OnCreate() override;
  void RegisterWithManager(bool setAsHighPriority);
  // Labels a button and keeps its action; without an action the button is hidden.
  void ConfigureButton(size_t index, const Action& action, const std::string& textKey);
  void SetButtonLabel(size_t index, std::string text);
  void RunAcceptOrCloseAction();

  // Unless the scene names one, the first canvas under the controller's object.
  Ref<Canvas> _mainCanvas;
  Ref<Text> _titleText;
  Ref<Text> _descriptionText;
  std::vector<Ref<Object>> _buttonObjects;
  std::vector<Ref<Text>> _buttonTextLabels;
  Action _onAcceptAction;
  Action _onDeclineAction;
  Action _onPassAction;
  Action _onCloseAction;
  Action _onForceCloseAction;
  Ref<CanvasGroup> _canvasGroup;
};

// A pop-up that only its own actions can close.
class PopUpNotCloseController : public PopUpController {
 public:
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnAcceptButton() override { _onAcceptAction(); }
  void OnOutsideTap() override {}
};

}  // namespace game
