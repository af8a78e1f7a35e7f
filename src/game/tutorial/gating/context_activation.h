#pragma once

// Components that show, hide or enable something according to where the player is.

#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/widgets/panel_switches.h"
#include "game/content_data/rows/item_enums.h"

namespace engine {
class Button;
}

namespace game {

class SceneController;
class StoreTab;

// Base of the components that depend on the active hospital.
class ActivableAtHospitalBehaviour : public Component {
 public:
  void Describe(Fields& fields) override;
  virtual void Display(bool shouldDisplay) = 0;

  Event<bool> OnActivated;

 private:
  void OnStart() override;
  void OnEnable() override { Check(); }
  void Check();

  std::vector<std::string> _acceptedHospitalIds;
};

class ActivateObjectAtHospitalBehaviour : public ActivableAtHospitalBehaviour {
 public:
  void Describe(Fields& fields) override;
  void Display(bool shouldDisplay) override;

 private:
  Ref<Object> _object;
};

class ActivateUIAtHospitalBehaviour : public ActivableAtHospitalBehaviour {
 public:
  void Describe(Fields& fields) override;
  void Display(bool shouldDisplay) override;

 private:
  Ref<Canvas> _canvas;
};

// Base of the components that depend on the screen. They do nothing before its first change.
class ActivableAtSceneBehaviour : public Component {
 public:
  void Describe(Fields& fields) override;
  virtual void Display(bool shouldDisplay) = 0;

  Event<bool> OnActivated;

 protected:
  std::vector<SceneIndexEnum> _acceptedScenes;

 private:
  void OnStart() override;
  void OnSceneChange(Ref<SceneController> controller);
};

class ActivateObjectAtSceneBehaviour : public ActivableAtSceneBehaviour {
 public:
  void Describe(Fields& fields) override;
  void Display(bool shouldDisplay) override;

 private:
  Ref<Object> _object;
};

class ActivateObjectExceptAtThisSceneBehaviour : public ActivateObjectAtSceneBehaviour {
 public:
  void Display(bool shouldDisplay) override { ActivateObjectAtSceneBehaviour::Display(!shouldDisplay); }
};

class ActivateUIAtSceneBehaviour : public ActivableAtSceneBehaviour {
 public:
  void Describe(Fields& fields) override;
  void Display(bool shouldDisplay) override;

 private:
  // By default the one on its own object.
  Ref<Canvas> _canvas;
};

// Shows its object while the store shows one of some tabs, and always in some other screens.
class ActivateObjectAtStoreTabBehaviour : public ActivateObjectAtSceneBehaviour {
 public:
  void Describe(Fields& fields) override;
  // Decides for itself.
  void Display(bool /*shouldDisplay*/) override { ActivateObjectAtSceneBehaviour::Display(ShouldShow()); }

 private:
  void OnEnable() override;
  void OnDisable() override;
  bool ShouldShow() const;

  // Focus ids.
  std::vector<std::string> _storeTabsToActivate;
  std::vector<SceneIndexEnum> _acceptedAlwaysScenes;
  Ref<StoreTab> lastStoreTab;
};

// Makes a button interactable on some of the store's tabs, or on all but those.
class ActivateButtonAtStoreTabBehaviour : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnEnable() override;
  void OnDisable() override;

  std::vector<std::string> _storeTabsToActivate;
  Ref<Button> _button;
  bool _actAsDisabler = false;
};

// Shows its canvas on some of the store's tabs.
class ActivateUIAtStoreTabsBehaviour : public ActivateUIAbleBehaviour {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnEnable() override;
  void OnDisable() override;

  std::vector<std::string> _storeTabsToActivate;
};

// Hides its canvas while the settings menu is open or, without Invert, while it is closed.
class ActivateUIAtInfoCanvasBehaviour : public ActivateUIAbleBehaviour {
 public:
  void Describe(Fields& fields) override;

  bool Invert = true;

 private:
  void OnEnable() override;
  void OnDisable() override;
};

// Shows its object if the player has ever earned a currency.
class ActivateAtEarnedCurrencyInLifetimeBehaviour : public Component {
 public:
  void Describe(Fields& fields) override;
  void Display(bool shouldDisplay);

 private:
  void OnEnable() override;

  CurrencyTypes _currency = CurrencyTypes::Max;
  Ref<Object> _objectToActivate;
};

// Shows its object if the player has taken part in a live event.
class ActivateAtPlayedAnyEventBehaviour : public Component {
 public:
  void Describe(Fields& fields) override;
  void Display(bool shouldDisplay);

 private:
  void OnStart() override;
  void OnEnable() override;

  Ref<Object> _objectToActivate;
};

}  // namespace game
