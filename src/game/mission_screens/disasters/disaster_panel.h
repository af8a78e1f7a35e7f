#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/mission_screens/disasters/disaster_models.h"
#include "game/mission_screens/main/mission_main_canvas_logic.h"
#include "game/mission_screens/rewards/mission_reward_helper.h"

namespace game {

class DisasterInternalCanvasLogic;
class DisasterMainCanvasLogic;
struct DisasterStatus;

NAMED_ENUM(DisasterWindowType, Disaster, Replay);

// The disaster panel.
class DisasterMainSceneController : public MissionScreenController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  Routine OnPostLoading() override;
  void OnFocus() override;
  Routine OnDispose() override;

 private:
  bool MustStayOpen() const override;

  Ref<DisasterMainCanvasLogic> _uiLogic;
};

// One of the panel's two tabs.
class DisasterCanvasToggle : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(Ref<DisasterMainCanvasLogic> canvas) { _controllerCanvasLogic = canvas; }
  void OnToggle(bool on);
  DisasterWindowType ToggleType() const { return type; }

 private:
  Ref<DisasterMainCanvasLogic> _controllerCanvasLogic;
  DisasterWindowType type = DisasterWindowType::Disaster;
};

// The window of a disaster that has not begun: what it waits for, and what it will pay.
class PreDisasterCanvasLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  // An empty id says that no disaster is left.
  void Init(const std::string& disasterID, Ref<DisasterMainCanvasLogic> canvas);

 private:
  void OnUpdate() override;
  void OnDisable() override { _isInitialized = false; }
  void ShowCountdown();

  Ref<DisasterMainCanvasLogic> _canvasLogic;
  RowPtr<DisasterDataEntry> _disasterData;
  Ref<Text> _reputationLabel, _preDisasterDescription, _disasterRemainingTime;
  Ref<Slider> _reputationProgress;
  Ref<Object> _regularContentPanel, _comingSoonPanel, _timerObjParent, _reputationObjParent, _rewardsObjParent,
      _reputationRequirementMetMarker;
  bool _isInitialized = false;
};

// A finished disaster. One that was lost can be played again for hard currency.
class ReplayDisasterButtonLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(const std::string& hospitalId, std::shared_ptr<DisasterStatus> status);
  void ReplayDisaster();

 private:
  bool CanAfford() const;

  std::shared_ptr<DisasterStatus> _disasterStatus;
  RowPtr<DisasterDataEntry> _disasterConfig;
  Ref<Text> _disasterLabelText, _disasterReplayCostText;
  Ref<Object> _completedLabel;
  Ref<Button> _playAgainButton;
  std::string _hospitalId;
};

// The list of finished disasters.
class ReplayDisasterCanvasLogic : public Component {
 public:
  void Describe(Fields& fields) override { FIELDS(fields, _contentParent, _disasterButtonPrefab); }
  void Init(Ref<DisasterMainCanvasLogic> canvas);

 private:
  void OnDisable() override;

  Ref<Object> _contentParent;
  Template _disasterButtonPrefab;
  std::vector<Ref<ReplayDisasterButtonLogic>> _instancedDisasterButtons;
};

// Chooses which of the panel's three windows shows.
class DisasterMainCanvasLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(Ref<DisasterMainSceneController> controller, std::shared_ptr<DisasterSceneModel> model);
  void SwitchDisasterPanel(DisasterWindowType target);
  void Close();

  Ref<HospitalMainViewController> Hospital() const { return _disasterModel->sceneController; }
  const std::string& HospitalId() const;
  Ref<DisasterInternalCanvasLogic> DisasterUI() const { return _disasterUi; }
  bool IsAnimatingRewards() const;

 private:
  // Makes way for a disaster pop-up that waits to be shown, and follows a preparation into its disaster.
  void OnUpdate() override;
  void DisplayActiveDisasterWindow();
  void DisplayPreDisasterWindow(const std::string& disasterId);
  void DisplayReplayWindow();

  Ref<DisasterMainSceneController> _disasterController;
  std::shared_ptr<DisasterSceneModel> _disasterModel;
  Ref<PreDisasterCanvasLogic> _preDisasterUi;
  Ref<DisasterInternalCanvasLogic> _disasterUi;
  Ref<ReplayDisasterCanvasLogic> _replayUi;
  DisasterWindowType _activeDisasterWindowType = DisasterWindowType::Disaster;
};

// Fills a label with "done/total" and a bar with that share; the bar is full when there is nothing to do.
void ShowFraction(Text& label, Slider& bar, int done, int total);

}  // namespace game
