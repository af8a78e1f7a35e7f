/*
 * Shows one mission of the event hospital and carries out what its row asks for. InitSequence
 * finds the mission's status, tries to list it if it is dormant, and hands it to the row. The row
 * sends energy, start, rush and reward on to the mission manager or the department grid and asks
 * the controller to close. Both hold the same status object, so the row and the controller see a
 * change of state without being told. The mission manager must be initialized before a status is
 * looked up, and InitSequence waits for that.
 */
#include "game/live_events/missions/event_mission_scene.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/live_events/departments/event_department_logic.h"
#include "game/live_events/event_support.h"
#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

using namespace live;

namespace {

MissionEventMissionManager& Missions() { return *MissionEventMissionManager::Instance(); }

// The first mission of the first department of the first scheduled event.
std::shared_ptr<EventMissionSceneModel> FirstMissionModel() {
  const auto model = std::make_shared<EventMissionSceneModel>("", "", "");
  if (Design().EventScheduleDataMap.empty()) return model;
  model->eventId = Design().EventScheduleDataMap.begin()->second->id;
  const auto departments = Design().EventDepartmentsDataMap.Get(BaseIdOf(model->eventId));
  if (!departments.empty()) model->departmentId = departments.begin()->first;
  for (const auto& [id, row] : Design().EventMissionDataMap.Get(BaseIdOf(model->eventId))) {
    // The empty check makes the first match stick while the loop runs on; with no match the id
    // stays empty.
    if (model->missionId.empty() && row->departmentid == model->departmentId) model->missionId = id;
  }
  return model;
}

Routine TeachOnceClosed(RoutineHandle closing) {
  co_await closing;
  VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::EventFirstMissionComplete);
}

}  // namespace

void EventMissionEntryButtonLogic::Init(std::shared_ptr<MissionEvent::MissionStatus> missionStatus,
                                        CallToActionType type, Ref<MissionDescriptionLogic> missionDescriptionLogic,
                                        Ref<EventMissionSceneController> sceneController) {
  // Set before SetUp, whose refresh may already ask this class for progress and times. The base
  // keeps its own pointer to the same status under the general type.
  _missionStatus = missionStatus;
  _missionSceneController = sceneController;
  const auto hospital =
      Scenes().GetLastSceneControllerOnScreenOfType(SceneIndexEnum::EventHospital).As<HospitalMainViewController>();
  SetUp(missionStatus, ListedMission::From(*missionStatus->missionData, missionStatus->ProfileMissionData()),
        {.panel = missionDescriptionLogic, .hospital = hospital}, type);
  OnSelect();
}

void EventMissionEntryButtonLogic::checkForLockedState() {
  updateLockedState(IsMissionLocked(), 0);
  if (!IsMissionLocked() || !_missionStatus->missionCondition) return;
  const std::string hint = Translate(_missionStatus->missionCondition->conditionhintkey);
  _lockedDescriptionTxt->SetText(hint);
  Panel().missionLockedText->SetText(hint);
}

float EventMissionEntryButtonLogic::Progress() const {
  // A killed mission counts as full, whatever its record holds; one with no record yet counts as
  // empty.
  if (_missionStatus->IsKilled()) return 1;
  return _missionStatus->profileData ? Missions().getProgress(*_missionStatus->profileData) : 0;
}

void EventMissionEntryButtonLogic::ReadTimes(TimeSpan& passed, TimeSpan& total) {
  Missions().updatePassiveMissionData(_missionStatus, passed, total);
}

std::string EventMissionEntryButtonLogic::PerkHospitalId() const {
  return Events().CurrentEvent ? Design().getEventHospitalId(Events().CurrentEvent->status->Id) : "";
}

Routine EventMissionEntryButtonLogic::Claim() {
  // A refused reward ends the claim with no score and no animation. The score is added before the
  // animation, so it does not depend on that wait.
  if (!Missions().giveListMissionReward(_missionStatus)) co_return;
  Events().AddEventScore(*_missionStatus);
  co_await AnimateRewards();
  // The close starts at once, but the manager runs the wait for it, since this row goes away with
  // its screen.
  Missions().StartRoutine(TeachOnceClosed(_missionSceneController->Close()));
}

void EventMissionEntryButtonLogic::Rush(TimeSpan passed, TimeSpan total) {
  if (const auto grid = EventDepartmentGridLogic::Instance()) {
    grid->OpenRushPassiveMission(_missionStatus->PassiveRecord(), passed, total, Missions().HospitalController);
  }
}

bool EventMissionEntryButtonLogic::UseEnergy() {
  AnalyticsManager::UIElementClicked("MISS_002");
  return Missions().IsEventRunning() && Missions().useEnergyForMission(*MissionData());
}

void EventMissionEntryButtonLogic::StartMission(CallToActionType type) {
  Missions().TriggerCallToActionMethod(type, *MissionData(), false, _missionStatus->missionData->objectiveid);
  if (_missionStatus->IsPassiveMission()) _missionSceneController->Close();
}

void EventMissionSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _missionEntryButtonLogic, _missionDescriptionLogic, _departmentName);
}

Routine EventMissionSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  auto request = std::dynamic_pointer_cast<EventMissionSceneModel>(model);
  co_await WaitUntil([] { return Missions().Initialized; });
  // A missing model, or one of another type, opens the first mission instead.
  if (!request) request = FirstMissionModel();
  Missions().checkMissionsCompletion();

  _missionStatus = Missions().StatusOf(request->missionId);
  // A mission of another department counts as not found. The controller then stays without a
  // status, and OnUpdate closes the screen once it is initialized.
  if (_missionStatus && _missionStatus->missionData->departmentid != request->departmentId) _missionStatus = nullptr;
  if (!_missionStatus) {
    GameLog::LogErrorFormat("The event department [{0}] has no mission [{1}]", request->departmentId,
                            request->missionId);
  } else {
    // The periodic check rests in the event world, so a newly listed mission is measured here.
    if (_missionStatus->IsDormant() && Missions().AddOneMissionToList(_missionStatus))
      Missions().checkMissionsCompletion();
    if (_missionStatus->IsDormant()) GameLog::LogFormat("Viewing locked mission: {0}", _missionStatus->id);
    const EventMissionDataEntry& row = *_missionStatus->missionData;
    _missionEntryButtonLogic->Init(_missionStatus, MissionEventMissionManager::getCallToActionType(row),
                                   _missionDescriptionLogic, this);
    EventMissionButtonBase::HandleTopBarIcons(row);
  }
  const auto department = EventDepartmentLogic::GetDepartmentStatus(request->eventId, request->departmentId);
  if (department && department->departmentData())
    _departmentName->SetText(Translate(department->departmentData()->namelocalizedkey));
  co_await SceneController::InitSequence(request);
}

Routine EventMissionSceneController::OnPostLoading() {
  BlockGestures();
  co_await SceneController::OnPostLoading();
}

// With no mission to show, or once the event is over, the screen makes way.
void EventMissionSceneController::OnUpdate() {
  SceneController::OnUpdate();
  if (!IsInitialized || (_missionStatus && Missions().IsEventRunning())) return;
  // A rush pop-up goes first, as its offer belongs to the mission that is leaving. The screen
  // itself waits, tested anew at each update, until the reward animation and any scene transition
  // are over.
  if (const auto rush = PopUps().GetPopupControllerOfType(PopUpSceneIndex::EventRushPassiveMissionPopUp))
    PopUps().ClosePopup(rush);
  if (!_missionEntryButtonLogic->IsAnimationRewards() && Scenes().IsAvailableForTransition()) Close();
}

RoutineHandle EventMissionSceneController::Close() {
  // Claim, StartMission and OnUpdate can all ask for the close, and OnUpdate may ask again at the
  // next update. The first call starts it and later ones get the stored handle, so TeachOnceClosed
  // waits for that same close.
  if (!_closing) _closing = Scenes().CloseAdditiveScene(this);
  return _closing;
}

void EventMissionSceneController::OnBackTransition() {
  // Leaving in the middle of either would cut into a claim or a start that is under way.
  if (_missionEntryButtonLogic->IsAnimationRewards() || _missionDescriptionLogic->IsStarting()) return;
  SceneController::OnBackTransition();
}

void EventMissionSceneController::OnFocus() {
  BlockGestures();
  Scenes().ToggleLastSceneCamera(this, true);
  if (_missionStatus) EventMissionButtonBase::HandleTopBarIcons(*_missionStatus->missionData);
  // Selecting again clears the showing flag and fills the panel anew, as the mission may have
  // moved on under a pop-up. It does nothing before SetUp or for a killed mission.
  _missionEntryButtonLogic->OnSelect();
  SceneController::OnFocus();
}

}  // namespace game
