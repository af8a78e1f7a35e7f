/*
 * Shows the mission of a staff training event as a row and runs the screen around that row. The
 * screen controller waits for the mission manager, asks it for the requested mission and hands the
 * status to the button logic, which passes starting, rushing and claiming on to the manager and
 * then picks the next scene. A narrative takes the place of this screen, so what must follow it
 * runs on the manager. Without a screen controller the row does nothing on a press but play a
 * sound and report it.
 */
#include "game/live_events/staff_training/staff_training_event_mission_scene.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/audio_events_type.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/live_events/event_support.h"
#include "game/live_events/staff_training/staff_training_event_manager.h"
#include "game/mission_screens/narrative/mission_narrative_scene_model.h"
#include "game/mission_screens/pop_ups/mission_pop_up_models.h"

namespace game {

using namespace live;

namespace {

using Missions = StaffTrainingEventMissionManager;

// The narrative is still closing when it reports its end.
Routine TriggerAfterNarrative(CallToActionType type, Missions::Status status) {
  // Both waits come before the call to action, which may itself change scenes and must not run
  // into the closing narrative.
  co_await NextFrame();
  co_await TransitionsOver();
  Missions::Instance()->TriggerCallToActionMethod(type, status, false);
  if (Scenes().IsAvailableForTransition() && Missions::Instance()->IsEventInfoPopupQueued())
    Scenes().RequestFocusOnLatestScene();
}

}  // namespace

void StaffTrainingEventMissionEntryButtonLogic::Describe(Fields& fields) {
  EventMissionButtonBase::Describe(fields);
  OPTIONAL_FIELDS(fields, _highlight, _onPressed);
}

void StaffTrainingEventMissionEntryButtonLogic::Init(Missions::Status missionStatus,
                                                     Ref<MissionDescriptionLogic> missionDescriptionLogic,
                                                     Ref<StaffTrainingEventMissionSceneController> sceneController,
                                                     Ref<HospitalMainViewController> hospitalMainViewController) {
  // Stored before SetUp, so that overrides such as Progress and PerkHospitalId already have a
  // status should the base class call them.
  _missionStatus = missionStatus;
  _missionSceneController = sceneController;
  SetUp(missionStatus, ListedMission::From(*missionStatus->GetMissionDataEntry(), missionStatus->ProfileMissionData()),
        {.panel = missionDescriptionLogic, .hospital = hospitalMainViewController},
        Missions::GetCallToActionType(*missionStatus->missionData));
  // Only the row on the mission screen selects itself. On the main screen it waits for a press.
  if (sceneController) OnSelect();
}

void StaffTrainingEventMissionEntryButtonLogic::ToggleHighlight(bool toggle) { ShowPart(_highlight, toggle); }

void StaffTrainingEventMissionEntryButtonLogic::OnClick() {
  if (_missionSceneController) return EventMissionButtonBase::OnClick();
  PlaySound(AudioEventsType::ButtonSelectHospital);
  _onPressed();
}

float StaffTrainingEventMissionEntryButtonLogic::Progress() const { return Missions::getProgress(_missionStatus); }

void StaffTrainingEventMissionEntryButtonLogic::ReadTimes(TimeSpan& passed, TimeSpan& total) {
  Missions::Instance()->updatePassiveMissionData(_missionStatus, passed, total);
}

std::string StaffTrainingEventMissionEntryButtonLogic::PerkHospitalId() const {
  return Missions::GetHospitalId(*_missionStatus->missionData);
}

Routine StaffTrainingEventMissionEntryButtonLogic::Claim() {
  // The reward is paid before its animation, so leaving during the animation cannot lose it. The
  // claim also moves the event on, so from here the code relies on its own status and not on the
  // manager's current mission.
  Missions::Instance()->ClaimMissionReward(_missionStatus);
  co_await AnimateRewards();
  if (_missionStatus->endNarratives.empty()) {
    _missionSceneController->ReturnToMainScreen();
  } else {
    ShowNarrative(false, CallToActionType::Manage, {});
  }
}

void StaffTrainingEventMissionEntryButtonLogic::Rush(TimeSpan passed, TimeSpan total) {
  const auto model = RushOffer(_missionStatus->PassiveRecord(), passed, total, _place.hospital);
  // Without an offer there is nothing to show.
  if (!model) return;
  model->isTrainingEventMission = true;
  model->titleTextKey = "MissionList/Mission_Rush_Title";
  model->descriptionTextKey = "MissionList/Mission_Rush_Desc";
  PopUps().ShowPopUp(model);
}

bool StaffTrainingEventMissionEntryButtonLogic::UseEnergy() {
  return Missions::Instance()->UseEnergyForMission(_missionStatus);
}

void StaffTrainingEventMissionEntryButtonLogic::StartMission(CallToActionType type) {
  const auto missions = Missions::Instance();
  // With a start narrative the call to action is put off until the narrative ends. By then this
  // screen has been closed, so the callback belongs to the manager, holds its own copy of the
  // status and never touches this object.
  if (!_missionStatus->startNarratives.empty()) {
    return ShowNarrative(true, type, {missions, [missions, type, status = _missionStatus] {
                                        missions->StartRoutine(TriggerAfterNarrative(type, status));
                                      }});
  }
  missions->TriggerCallToActionMethod(type, _missionStatus, false);
  // A passive mission runs on by itself, so the player goes back to the event's main screen.
  if (_missionStatus->IsPassiveMission()) _missionSceneController->ReturnToMainScreen();
}

void StaffTrainingEventMissionEntryButtonLogic::ShowNarrative(bool isStart, CallToActionType type,
                                                              Action onFinish) const {
  const auto model = std::make_shared<MissionNarrativeSceneModel>();
  model->narrativeDataArray = isStart ? _missionStatus->startNarratives : _missionStatus->endNarratives;
  model->isStartNarrative = isStart;
  model->callToActionType = type;
  model->missionEntryData = _missionStatus->GetMissionDataEntry();
  model->missionId = _missionStatus->id;
  model->OnFinish = std::move(onFinish);
  // Closes the mission screen as the narrative loads, so code that runs after the narrative must
  // not count on this object.
  Scenes().AddSceneAsync(model, {.closeLastAdditiveScene = true, .queueLoad = true});
}

void StaffTrainingEventMissionSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _missionEntryButtonLogic, _missionDescriptionLogic);
}

Routine StaffTrainingEventMissionSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  const auto request = std::dynamic_pointer_cast<StaffTrainingEventMissionSceneModel>(model);
  // The screen can open before the manager has finished its own start, and until then the mission
  // lookup below would have nothing reliable to answer from.
  co_await WaitUntil([] { return Missions::Instance() && Missions::Instance()->IsInitialized; });
  const auto missions = Missions::Instance();
  missions->OnQueuedPopup.Add(this, &StaffTrainingEventMissionSceneController::CloseEventPopups);
  _eventStatus = request ? request->eventStatus : nullptr;

  // The request is read only if it gave an event status, so a model of another type ends in the
  // first error below. An id that is not the current mission also gives null.
  const auto status = _eventStatus ? missions->GetMissionStatus(_eventStatus->EventId(), request->missionId) : nullptr;
  const auto hospital = status ? Missions::GetHospitalViewController(*status->missionData) : nullptr;
  if (!status) {
    GameLog::LogError("[StaffTrainingEvent] Current event mission is different than requested to show.");
  } else if (!hospital) {
    GameLog::LogError("[StaffTrainingEvent] Can't get hospital view controller for current mission.");
  } else {
    // Set only when both the mission and its hospital were found. OnPostLoading takes a null here
    // as the sign to leave.
    _missionStatus = status;
    // Runs before the row is set up, so that a mission whose goal is already met is shown as
    // completed.
    missions->CheckMissionsCompletion();
    _missionEntryButtonLogic->Init(status, _missionDescriptionLogic, this, hospital);
    EventMissionButtonBase::HandleTopBarIcons(*status->GetMissionDataEntry());
  }
  co_await SceneController::InitSequence(model);
}

Routine StaffTrainingEventMissionSceneController::OnPostLoading() {
  // A failed setup leaves here rather than in InitSequence, once this scene has loaded.
  if (_missionStatus) {
    BlockGestures();
  } else {
    ReturnToMainScreen();
  }
  co_await SceneController::OnPostLoading();
}

void StaffTrainingEventMissionSceneController::OnBackTransition() {
  // Back is ignored during loading, a transition, the reward animation or the start of a mission.
  // Otherwise it closes an open pop-up first, and only the next press leaves the screen.
  if (!IsInitialized || !Scenes().IsAvailableForTransition()) return;
  if (_missionEntryButtonLogic->IsAnimationRewards() || _missionDescriptionLogic->IsStarting()) return;
  if (PopUps().IsAnyActivePopUp()) return PopUps().CloseCurrentPopUp(true);
  ReturnToMainScreen();
}

void StaffTrainingEventMissionSceneController::ReturnToMainScreen() {
  // The flag is never cleared, so a claim and a back press together still queue the main screen
  // only once.
  if (_isLeaving) return;
  _isLeaving = true;
  Scenes().AddSceneAsync(std::make_shared<StaffTrainingEventMainSceneModel>(_eventStatus),
                         {.closeLastAdditiveScene = true, .queueLoad = true});
}

void StaffTrainingEventMissionSceneController::OnFocus() {
  BlockGestures();
  Scenes().ToggleLastSceneCamera(this, true);
  if (_missionStatus) EventMissionButtonBase::HandleTopBarIcons(*_missionStatus->GetMissionDataEntry());
  _missionEntryButtonLogic->OnSelect();
  SceneController::OnFocus();
}

// A change of worlds closes the screens by itself.
void StaffTrainingEventMissionSceneController::CloseEventPopups() {
  // Unsubscribes first, so this screen reacts to the notice once.
  Missions::Instance()->OnQueuedPopup.RemoveAll(this);
  if (!Scenes().IsLoading()) Scenes().CloseAllAditiveScenes();
}

}  // namespace game
