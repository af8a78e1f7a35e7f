#pragma once

#include "game/app_core/scenes/scene_model.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"

namespace engine {
class Canvas;
}  // namespace engine

namespace game {

// One button of the hospital top bar. Its animator has the triggers "Normal", "NormalNoTransition" and "Highlighted".
class HospitalTopBarButtonLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init();
  void OnButtonClick();
  // Switches between the pressed and the normal look.
  void onSelection();
  void CancelHighlightedState(bool useTransition);

  HospitalTopBarButtons buttonType = HospitalTopBarButtons::MAX;

 private:
  // What the scene adds to the bar's own action.
  Event<> onAction;
  bool _isPressed = false;
};

// The button that opens and closes the bar's container of further buttons.
class HospitalTopBarContainerButtonLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init();
  void OnButtonClick();
  void CancelHighlightedState(bool useTransition);

  bool avoidToCancelOnFocus = false;

 private:
  void OnDisable() override { _isPressed = false; }
  void OnHospitalSelected() { CancelHighlightedState(false); }

  bool _isPressed = false;
};

// Opens the world map, from which going back leads to the hospital.
class WorldMapButtonLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void OnWorldMapButtonPressed() { OpenWorldMap(); }
  // The same, for callers that outlive the button.
  static void OpenWorldMap();
};

// Fits a part of the bars, which outlive the scenes, to the screen that is showing.
class HudSceneFilter : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnLateUpdate() override;

  std::vector<SceneIndexEnum> _mainScenes;
  // On only in those scenes.
  Ref<Canvas> _canvas;
  // Active only in other scenes, or while another screen is stacked over them.
  Ref<Object> _elsewhere;
  // Active the rest of the time.
  std::vector<Ref<Object>> _uncovered;
  // Neither seen nor tapped in other scenes, whoever switches them on.
  std::vector<Ref<Object>> _hiddenElsewhere;
};

}  // namespace game
