#pragma once

#include "engine/ui/widgets.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/tutorial/steps/vod_odo_element.h"

namespace engine {
class ScrollView;
class Slider;
}  // namespace engine

namespace game {

class HospitalRequirementsController;
class WorldMapButtonLogic;
struct VodOdoDataEntry;

// Sweeps the camera over the hospital.
class HospitalCameraPan : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnStart() override;

  Action OnPanComplete;
};

// Repeats the figures of the first perk page of the screen below.
class PerkVodOdoElement : public VodOdoElement {
 public:
  void Describe(Fields& fields) override;
  void Initialize(Ref<VodOdoSceneController> sceneController) override;

 private:
  Ref<Text> _previousPercentage, _nextPercentage, _costText, _upgradeDuration, _departmentLevelRequirementText;
  Ref<Image> _previousPercentageIcon, _nextPercentageIcon, _departmentIcon;
  Ref<Slider> _departmentLevelRequirementSlider;
  Ref<Object> _departmentLevelMetIcon;
};

// Shows the layout that suits the number of buttons in the room menu.
class UpgradeMissionVodOdoElement : public VodOdoElement {
 public:
  void Describe(Fields& fields) override;
  void Initialize(Ref<VodOdoSceneController> sceneController) override;

 private:
  Ref<Object> threeButtonsConfig, fourButtonsConfig, fiveButtonsConfig;
};

// Opens the world map when it closes.
class WorldMapButtonVodOdoElement : public VodOdoElement {
 public:
  void Describe(Fields& fields) override;
  void OnInteraction() override;

 private:
  Ref<WorldMapButtonLogic> _worldMapButton;
};

// Points at a hospital of the world map, and may show what it still needs.
class WorldMapSecondHospitalVodOdoElement : public VodOdoElement {
 public:
  void Describe(Fields& fields) override;
  void Initialize(Ref<VodOdoSceneController> sceneController) override;

 private:
  void SnapMapToPivot() const;

  std::string _hospitalId;
  Ref<HospitalRequirementsController> _requirementsController;
  // The map below, and the hospital's icon on it.
  Ref<ScrollView> _mapScrollRect;
  Ref<Object> _pivot;
};

// Points at the tab of the skins screen that holds the player's first room skin.
class VodOdoDepartmentSkinTabController : public VodOdoElement {
 public:
  void Describe(Fields& fields) override;
  void Initialize(Ref<VodOdoSceneController> sceneController) override;
  void OnTabSelected(int storeTab);

 private:
  Ref<Object> patientsArrow, cashGeneratorArrow, cashLimiterArrow;
  Ref<Button> patientsButton, cashGeneratorButton, cashLimiterButton;
};

// Base of the components that show an object according to a step, tested in every frame.
class ShowByVododo : public Component {
 public:
  void Describe(Fields& fields) override;

 protected:
  // `componentName` is for a warning.
  void Bind(std::string_view componentName);
  virtual bool ShouldShow(const VodOdoDataEntry& row) const = 0;

 private:
  void OnUpdate() override;

  Ref<Object> target;
  VodOdoID missionVododoID = VodOdoID::None;
};

// Shows its target once the step has been seen, or from a player level on.
class ShowIfVododoIsSeen : public ShowByVododo {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnEnable() override { Bind("ShowIfgodboxIsSeen"); }
  bool ShouldShow(const VodOdoDataEntry& row) const override;

  // -1 for none.
  int safeUnlockLevel = -1;
};

// Shows its target once all of the step's missions are over.
class ShowIfVododoRequirementFullfilled : public ShowByVododo {
 private:
  void OnEnable() override { Bind("ShowIfVododoRequirementFullfilled"); }
  bool ShouldShow(const VodOdoDataEntry& row) const override;
};

// Repeats the mission panel's line about the room that a mission needs.
class CopyMissionLockReasonText : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnEnable() override { OnUpdate(); }
  void OnUpdate() override;

  Ref<Text> _roomName;
};

}  // namespace game
