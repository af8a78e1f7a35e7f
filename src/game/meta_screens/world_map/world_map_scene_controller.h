#pragma once

#include "game/app_core/scenes/scene_controller.h"

namespace engine {
class CanvasGroup;
class Image;
class ScrollView;
}  // namespace engine

namespace game {

class HospitalBalloonNotificationController;
class HospitalGroupCanvasController;
class LockedConfig;
struct WorldMapSceneModel;

// One hospital on the world map.
class WorldMapHospitalIconController : public Component {
 public:
  void Describe(Fields& fields) override;
  void LoadHospitalDisplay(const std::string& hospitalId);
  void UpdateHospitalLogoDisplay();
  bool IsHospitalLocked() const;
  void ToggleHighlight(bool enable);
  void OnHospitalClicked();
  void DisplaySelectionElements(bool selecting);

  std::string HospitalId;
  Ref<game::LockedConfig> LockedConfig;

 private:
  void OnStart() override;

  Ref<CanvasGroup> _hospitalCanvasGroup;
  Ref<Image> _hospitalLogo;
  Ref<Canvas> _lockedCanvas;
  std::vector<Ref<Object>> _outlinesOnSelect;
  Ref<HospitalBalloonNotificationController> _balloonNotification;
  Ref<Object> _highlight;
  bool _isSelected = false;
};

// The map of all the player's hospitals.
class WorldMapSceneController : public SceneController {
 public:
  static constexpr const char* _vodOdo2ndHospitalId = "BEACH_HOSPITAL";

  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  void OnFocus() override;
  void OnBackTransition() override;
  void OnHospitalSelected(const std::string& hospitalId, Ref<Object> icon);
  Ref<WorldMapHospitalIconController> GetHospitalIconControllerById(const std::string& hospitalId) const;
  // Starts the guided steps that point out the second hospital.
  void HandleVododo();

 private:
  void OnCreate() override;
  void ScrollTo(const Ref<Object>& icon, float duration);
  void SelectSecondHospital();

  Ref<ScrollView> _mapScrollRect;
  Ref<HospitalGroupCanvasController> _hospitalGroupCanvasController;
  std::shared_ptr<WorldMapSceneModel> _worldMapModel;
};

// The map's hiring button, which appears with a story mission and glows until it is first pressed.
class HRButtonBehaviour : public Component {
 public:
  static constexpr const char* c_showHREvent = "HROpen";

  void Describe(Fields& fields) override;

 private:
  void OnStart() override;

  Ref<Canvas> _buttonCanvas;
  Ref<Object> _highlight;
};

}  // namespace game
