/*
 * Keeps the research button of the hospital's HUD in step with the research state.
 * UpdateBoostStatus finds the current node and its boost and stores them with isAnyBoostActive;
 * UpdateBoostIndicator draws from these stored values, so a newly started node shows only after
 * UpdateBoostStatus has run again. Run waits for the game to be ready, does both updates once and
 * then repeats only the drawing. UpdateShowResearchButton decides whether the button is visible at
 * all, and a press is passed on to the hospital's top bar.
 */
#include "game/research/screens/boost_indicator_manager.h"

#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/research_rows.h"
#include "game/hospital_sim/boosts/game_boost_status.h"
#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/story/mission_status.h"
#include "game/profile/local_profile_data.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/screens/research_helper.h"
#include "game/research/topics/research_topic_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {
namespace {

// One second between redraws keeps the countdown in _boostTimer current.
constexpr float kRefreshSeconds = 1;

bool IsHospitalOnTop() { return Scenes().GetLastSceneIndexOnScreen() == SceneIndexEnum::HospitalMainView; }

// A mode hides the research button, and the hospital's own menus and pop-ups cover it.
bool CanPointAtButton() {
  // The pointer is tested first, so IsInFront is not called when there is no active hospital.
  return ActiveHospital() && ActiveHospital()->IsInFront() &&
         !HospitalMainViewController::IsAnyPopUpRequestedForLoadingNow();
}

}  // namespace

void BoostIndicatorManager::Describe(Fields& fields) {
  FIELDS(fields, _researchFlowContainer, _boostTimer, _boostIcon, _indicatorIcons, _researchIconContainer,
         _boostIconContainer, _notificationIcon);
}

void BoostIndicatorManager::OnStart() { StartRoutine(Run()); }

Routine BoostIndicatorManager::Run() {
  // UpdateBoostStatus returns at once while the game is not ready, so without this wait the first
  // status would be lost.
  co_await WaitUntil(IsGameReady);
  UpdateBoostStatus();
  UpdateShowResearchButton();
  // A delayed call, unlike a routine, goes on after the HUD has been switched off and on.
  CallLater(0, [this] { UpdateBoostIndicator(); }, kRefreshSeconds);
}

void BoostIndicatorManager::UpdateBoostStatus() {
  if (!IsGameReady()) return;
  const auto nodes = ResearchNodeManager::Instance();
  if (const auto record = nodes->GetFirstRunningOrWaitingForClaimResearchNode()) {
    _nodeStatus = nodes->researchNodeStatus.Get(record->id);
    if (!_nodeStatus) return GameLog::LogErrorFormat("Unable to find node with id {0}", record->id);
    const std::string& boostId = _nodeStatus->researchNodeData->boostid;
    _currentBoost = GameBoostsManager::Instance()->GetGameBoostById(boostId, _nodeStatus->Level());
    if (!_currentBoost || !_currentBoost->boostData)
      return GameLog::LogErrorFormat("Unable to find boost with id {0}", boostId);
    // Guards against showing the picture and time of a boost that belongs to another node.
    if (_currentBoost->boostData->entryid != boostId) {
      return GameLog::LogError("Current active boost doesn't match with current active node, check internal logic");
    }
    // A node that waits for its claim also gets here, but it does not count as an active boost.
    // The redraw then shows the research icon with the notification on it.
    isAnyBoostActive = _nodeStatus->IsResearchRunning() && _currentBoost->IsValid();
  } else {
    // _nodeStatus may still hold an earlier node. The notification icon asks that status for its
    // state at each redraw, so it lights only while the node waits for its claim.
    isAnyBoostActive = false;
  }
  UpdateBoostIndicator();
}

void BoostIndicatorManager::UpdateBoostIndicator() {
  if (!IsGameReady()) return;
  _boostIconContainer->SetActive(isAnyBoostActive);
  _researchIconContainer->SetActive(!isAnyBoostActive);
  _notificationIcon->SetActive(!isAnyBoostActive && _nodeStatus && _nodeStatus->IsWaitingForClaim());
  // The lines below read _currentBoost, which UpdateBoostStatus has found and checked before it
  // sets isAnyBoostActive to true.
  if (!isAnyBoostActive) return;
  _boostIcon->SetPicture(PictureFor(_indicatorIcons, _currentBoost->boostData->gameboosttype));
  Constants::formatTimeAndSetText(_boostTimer, _currentBoost->timeRemaining());

  const auto tutorial = VodOdoManager::Instance();
  if (IsHospitalOnTop() && tutorial->CanExecuteVodOdo(VodOdoID::ResearchRunning) && CanPointAtButton()) {
    tutorial->RequestVodOdoDisplay(VodOdoID::ResearchRunning, "", {this, &BoostIndicatorManager::Press});
  }
}

void BoostIndicatorManager::UpdateShowResearchButton() {
  const auto mission = MissionManager::Instance()->missionStatus.Get("MI068_Research");
  if (!mission) GameLog::LogError("Couldn't find mission MI068_Research status");
  // All four conditions must hold, and a missing mission status counts as not shown. With another
  // scene on top, the button is hidden even if research is open.
  const bool isShown = mission && mission->missionState != MissionStates::Dormant &&
                       Profile().StartedResearchTutorialMission &&
                       ResearchTopicManager::Instance()->IsAnyTopicAvailable() && IsHospitalOnTop();
  _researchFlowContainer->SetActive(isShown);
  if (!isShown) return;
  // The status is looked up again each time the button is shown, as the node may have changed
  // since the last lookup.
  UpdateBoostStatus();
  if (CanPointAtButton()) VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::ResearchTopics);
}

void BoostIndicatorManager::CallIndicatorAction() {
  if (Profile().StartedResearchTutorialMission) Press();
}

void BoostIndicatorManager::Press() { HospitalTopBarLogic::Instance()->OnButtonClick(HospitalTopBarButtons::RESEARCH); }

}  // namespace game
