/*
 * Runs the tutorial steps: it repairs their saved seen flags at start, listens for game events
 * that call for a step, and opens the scene that shows it. Start-up waits for profile, design data
 * and event dispatcher, then fixes the flags, registers the listeners and resumes lessons, in that
 * order. Requests from events, resumed lessons or other callers pass through RequestVodOdoDisplay,
 * which checks them and hands the row to DisplayVodOdo. CurrentVodOdoID and _currentVodOdoData
 * hold the step on show from that moment, before its scene is loaded, until CleanCurrentVodOdoData
 * clears them.
 */
#include "game/tutorial/steps/vod_odo_manager.h"

#include "game/app_core/events/event_dispatcher.h"
#include "game/app_core/events/global_event_dispatcher.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/general_data_entries_id.h"
#include "game/content_data/rows/tutorial_rows.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/mission_screens/panel/mission_description_logic.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/tutorial/steps/button_vod_odo_controller.h"
#include "game/tutorial/steps/scripted_actions.h"
#include "game/tutorial/steps/vod_odo_scene_controller.h"
#include "game/tutorial/tutorial_support.h"

namespace game {
namespace {

using enum VodOdoID;

// Gives the steps of a range that are not yet so the seen flag, or takes it away. Answers whether there were any.
bool SetSeen(VodOdoID first, VodOdoID last, bool seen) {
  bool changed = false;
  for (const VodOdoID step : EnumValues<VodOdoID>()) {
    // Both ends belong to the range, which follows the numeric order of the enum, so reordering
    // its values changes which steps a range covers. If first lies after last, nothing matches and
    // the answer is false.
    if (step < first || step > last || Profile().HasVodOdoBeenSeen(step) == seen) continue;
    if (seen) {
      Profile().SaveVodOdoSeenData(step);
    } else {
      Profile().RemoveVodOdoSeenData(step);
    }
    changed = true;
  }
  return changed;
}

bool HasDesignData() {
  if (DataManager::Instance()) return true;
  GameLog::LogError("Unable to request VodOdoDisplay because DataManager is null");
  return false;
}

bool IsNarrativeOpen() {
  constexpr SceneIndexEnum kNarrative = SceneIndexEnum::MissionNarrativeScene;
  // Checks the loading request as well as the stack, so a conversation that is still on its way in
  // counts as open.
  return Scenes().IsSceneRequestedForLoadingNow(kNarrative) || Scenes().IsSceneIndexOnAdditiveStack(kNarrative);
}

// A listener that requests a step for the mission of an event of this kind.
template <class MissionEventKind>
Utilities::Listener Requesting(VodOdoManager* manager, VodOdoID step) {
  // The cast to a reference throws std::bad_cast on a mismatch, so the template argument must be
  // the type that is sent under the registered event name.
  return {manager, [manager, step](Utilities::Event& event) {
            manager->RequestVodOdoDisplay(step, dynamic_cast<MissionEventKind&>(event).relatedMissionId);
          }};
}

}  // namespace

void VodOdoManager::OnAwake() { _initRoutine = CoroutineUtils::Start(WaitForDependencies()); }

void VodOdoManager::BeforeOnDestroy() {
  // Stopped first, so that a start-up still waiting cannot register listeners for a manager that
  // is going away.
  _initRoutine.Stop();
  _eventRegistry.reset();
}

Routine VodOdoManager::WaitForDependencies() {
  co_await NextFrame();
  co_await WaitUntil([] {
    const auto profiles = ProfileManager::Instance();
    const auto data = DataManager::Instance();
    return profiles && profiles->IsInitialized && data && data->IsDataReady && GlobalEventDispatcher::Instance();
  });
  // The waiting is over and nothing below suspends again, so the handle is dropped here.
  _initRoutine = nullptr;
  ApplyFlowFixes();
  RegisterForEvents();
  ResumeLessons();
}

// Brings the saved flags in line with the player's real progress. Later blocks may overrule
// earlier ones, so their order matters.
void VodOdoManager::ApplyFlowFixes() {
  LocalProfileData& profile = Profile();
  const auto safeLevel = Design().GeneralDataMap.Get(GeneralDataEntriesId::FTUEMigrationSafeLevel);
  // The comparison is strict: with a safe level of 5, a player at level 5 keeps the steps and one
  // at level 6 skips them. Without the data entry nobody skips.
  if (safeLevel && safeLevel->intvalue < PlayerLevel() && !profile.HasVodOdoBeenSeen(BuyWardIntro)) {
    SetVodOdoSeenDataRange(OverviewHospital, AssignStaffMemberToAmbulanceGarageA);
  }
  // Only the last step proves that the lesson was finished. If it is unseen, the flags of the
  // earlier steps go too and the lesson starts again from A.
  if (!profile.HasVodOdoBeenSeen(IntroductionToStaffRecruitmentD)) {
    ResetVodOdoSeenDataRange(IntroductionToStaffRecruitmentA, IntroductionToStaffRecruitmentD);
  }
  if (PlayerLevel() > 1) profile.SaveVodOdoSeenData(OverviewHospital);
  // Owning a ward decides these flags, whatever was seen before, and overrules the level skip
  // above.
  if (profile.GetOwnedRoomAmount(DepartmentType::WARD, Constants::MAIN_HOSPITAL_ID) == 0) {
    ResetVodOdoSeenDataRange(BuyWardIntro, BuyWardPlaceAndBuild, "Player has not ward.");
  } else {
    SetVodOdoSeenDataRange(BuyWardIntro, BuyWardPlaceAndBuild, "Player has already ward.");
  }
  constexpr std::pair<VodOdoID, VodOdoID> kLessons[] = {
      {IntroductionPatientPathIntro, IntroductionPatientPathSummary},
      {AssignStaffToWardClickStaffButton, AssignStaffToWardClickStaffLeaveButton},
      {IntroductionToPrerequisitesA, IntroductionToPrerequisitesE},
      {IntroductionToBreakRoomA, IntroductionToBreakRoomG}};
  for (const auto& [first, last] : kLessons) {
    // With A to C of the break room lesson seen but not G, all three flags are removed. Once G is
    // seen, the range is left alone even if an earlier step is missing.
    if (!profile.HasVodOdoBeenSeen(last)) ResetVodOdoSeenDataRange(first, last);
  }
}

void VodOdoManager::ResumeLessons() {
  for (const VodOdoID step : {AssignStaffToWardClickStaffButton, IntroductionToBreakRoomA}) {
    RequestVodOdoInHospital(step);
  }
}

void VodOdoManager::SetVodOdoSeenDataRange(VodOdoID first, VodOdoID last, std::string_view message) {
  // Warns only if a flag really changed, so a range that is already seen stays out of the log.
  if (SetSeen(first, last, true))
    GameLog::LogWarningFormat("Skipping tutorial {0}-{1}. {2}", first, last, std::string(message));
}

void VodOdoManager::ResetVodOdoSeenDataRange(VodOdoID first, VodOdoID last, std::string_view message) {
  if (SetSeen(first, last, false)) {
    GameLog::LogWarningFormat("Unfinished tutorial {0}-{1}. State reset applied. {2}", first, last,
                              std::string(message));
  }
}

void VodOdoManager::RegisterForEvents() {
  // Emplacing replaces an earlier registry. The registry is also what BeforeOnDestroy resets to
  // end the listening.
  Utilities::EventRegistry& events = _eventRegistry.emplace(GlobalEventDispatcher::Instance()->EventDispatcher);
  events.Register(ButtonAppearEvent::GetEventNameForButton("TaskDescriptionStart"),
                  Requesting<ButtonAppearEvent>(this, IntroductionToTaskBarStartMission));
  events.Register(ButtonAppearEvent::GetEventNameForButton("TaskDescriptionRush"),
                  Requesting<ButtonAppearEvent>(this, IntroductionToPassiveMissionRushA));
  // No step follows these two.
  events.Register(ButtonAppearEvent::GetEventNameForButton("TaskDescriptionClaim"), {this, [] {}});
  events.Register(ButtonClickEvent::GetEventNameForButton("GachaCloseButton"), {this, [] {}});
  events.Register(MissionInfoEvent::MissingRequiredDepartment,
                  Requesting<MissionInfoEvent>(this, IntroductionToMissingDepartment));
  events.Register(MissionInfoEvent::MissingRequiredDepartmentUpgrade,
                  Requesting<MissionInfoEvent>(this, IntroductionToDepartmentUpgrade));
  events.Register(MissionInfoEvent::MissingRequiredStaff,
                  Requesting<MissionInfoEvent>(this, IntroductionToStaffTrainingA));
}

bool VodOdoManager::RequestVodOdoDisplay(VodOdoID id, const std::string& entryMission, Action onCloseAction,
                                         Action onOpenAction, std::any customData, bool checkCompleted) {
  if (!HasDesignData()) return false;
  const auto row = Design().VododoDataMap.Get(id);
  // An id without a row answers true though nothing opens, so true does not prove that a step is
  // on show. Missing design data or a failed check answers false.
  if (!row) return true;
  if (!CanExecuteVodOdo(id, entryMission, row, checkCompleted)) return false;
  // Whoever has staffed the ward unasked goes on with the lesson that follows.
  if (id == AssignStaffToWardClickStaffButton && tutorial::IsStaffSlotInDepartmentOccupied(DepartmentType::WARD, 0)) {
    // The flags are set before the next request. That request takes only the new id, so the
    // caller's mission, actions and custom data are not carried over to it.
    SetVodOdoSeenDataRange(id, AssignStaffToWardClickStaffLeaveButton, "The ward has its staff.");
    return RequestVodOdoDisplay(IntroductionToPrerequisitesA);
  }
  DisplayVodOdo(row, std::move(onCloseAction), std::move(onOpenAction), std::move(customData));
  return true;
}

bool VodOdoManager::RequestVodOdoDisplayUntilShown(VodOdoID id) {
  // An id that already has an entry in the map is refused, so a second call starts no second
  // routine.
  if (!HasDesignData() || _activeVodOdoesRoutines.contains(id)) return false;
  _activeVodOdoesRoutines[id] = StartRoutine(RequestWhenReady(id));
  return true;
}

Routine VodOdoManager::RequestWhenReady(VodOdoID id) {
  // Only this step waits for the hospital view; others are requested at once. The answer of the
  // request is not looked at, so a refusal is not tried again here.
  if (id == IntroductionPatientPathIntro) co_await WaitUntil(tutorial::IsHospitalViewOnScreen);
  RequestVodOdoDisplay(id);
}

void VodOdoManager::RequestVodOdoInHospital(VodOdoID id, Action onCloseAction, const std::string& entryMission) {
  const auto hospital = ActiveHospital();
  if (hospital && hospital->IsInFront() && !HospitalMainViewController::IsAnyPopUpRequestedForLoadingNow()) {
    RequestVodOdoDisplay(id, entryMission, std::move(onCloseAction));
    return;
  }
  // The request may run long after this call returns, so the lambda holds its own copies of the
  // action and the mission id, which came in by reference.
  StartRoutine(tutorial::When(tutorial::IsHospitalViewOnScreen, [this, id, onCloseAction, entryMission] {
    RequestVodOdoDisplay(id, entryMission, onCloseAction);
  }));
}

void VodOdoManager::RequestVodOdoRefresh() {
  if (CurrentVodOdoID != RushDepartmentButton) return;
  // Cleaning comes before closing, so a close action that runs afterwards finds another current id
  // and does not clean a second time.
  CleanCurrentVodOdoData();
  Scenes().CloseAllAditiveScenes();
}

void VodOdoManager::DisplayVodOdo(RowPtr<VodOdoDataEntry> row, Action onCloseAction, Action onOpenAction,
                                  std::any customData, bool doNotSetSeenFlag) {
  // An open step is only logged, not closed; the new one takes its place as the current step.
  if (CurrentVodOdoID != None) GameLog::LogErrorFormat("Other god box is currently opened: {0}", CurrentVodOdoID);
  const VodOdoID id = row->godboxid;
  _currentVodOdoData = row;
  CurrentVodOdoID = id;
  // The flag is saved when the step is displayed, not when it is closed. A lesson broken off
  // midway thus leaves seen steps behind, which ApplyFlowFixes resets at the next start.
  if (!doNotSetSeenFlag) Profile().SaveVodOdoSeenData(id);

  const auto model = std::make_shared<VodOdoSceneModel>();
  model->VodOdoData = row;
  model->CustomData = std::move(customData);
  model->OnOpenAction = std::move(onOpenAction);
  model->OnOpenAction.Add(GetOnOpenAction(*row));
  model->OnCloseAction = std::move(onCloseAction);
  // The caller's action may have cleaned up already, and opened the next step of a chain.
  model->OnCloseAction.Add(this, [this, id] {
    // If step A's caller action has already made B current, the ids differ here and B's data stays
    // untouched.
    if (CurrentVodOdoID == id) CleanCurrentVodOdoData();
  });
  // Added after the cleanup, so a row action that requests another step does not find this one
  // still current.
  model->OnCloseAction.Add(GetOnCloseAction(*row));
  model->BackTransition = GetCustomBackTransitionAction(*row);
  if (id == MissionStructureButton) _tutorialStepStartTime = TimeManager::Now();
  // A step points at the game, so it lets a conversation end first.
  StartRoutine(tutorial::When([] { return !IsNarrativeOpen(); },
                              [model] { Scenes().AddSceneAsync(model, {.queueLoad = true}); }));
}

void VodOdoManager::CleanCurrentVodOdoData() {
  if (CurrentVodOdoID == None) GameLog::LogError("God box is already cleaned up!");
  CurrentVodOdoID = None;
  _currentVodOdoData = nullptr;
}

}  // namespace game
