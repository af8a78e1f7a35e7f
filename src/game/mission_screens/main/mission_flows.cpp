// What the mission screen does when the panel's action button is pressed.

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/backend_bridge/splash/hospital_splash_screens.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/rooms/daily_grind_room.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/mission_screens/main/mission_main_canvas_logic.h"
#include "game/mission_screens/narrative/mission_narrative_scene_model.h"
#include "game/mission_screens/panel/mission_description_logic.h"
#include "game/mission_screens/pop_ups/mission_pop_up_models.h"
#include "game/missions/daily/daily_mission_manager.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/grind/grind_mission_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/passive/passive_mission_status.h"
#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/story/mission_status.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/gacha/store_recruitment_scene_model.h"

namespace game {
namespace {

// The claims that are steps of the first-run funnel.
constexpr struct {
  // The first column is compared with the claimed mission's id; the other four go to analytics as
  // the step reached and the step before it.
  const char *missionId, *stepIdx, *stepName, *previousIdx, *previousName;
} kTutorialSteps[] = {
    {"MI001", "100", "ClaimRewardSecondSurgery", "90", "SecondSurgery"},
    {"MI006", "170", "PassiveMission", "160", "DownloadAssets"},
    {"MI013", "210", "CashCollector", "200", "BuildExaminationRoom"},
};

// Builds the story scene of a passive mission from its start or end narratives. The scene is
// queued and closes nothing, so the mission screen stays underneath.
void PlayPassiveNarrative(const PassiveMissionStatus& status, bool isStart) {
  const auto model = std::make_shared<MissionNarrativeSceneModel>();
  model->narrativeDataArray = isStart ? status.startNarratives : status.endNarratives;
  model->callToActionType = CallToActionType::Manage;
  model->passiveMissionEntryData = status.passiveMissionData;
  model->missionId = status.passiveMissionData->entryid;
  model->isStartNarrative = isStart;
  // Only the ending carries a snippet id; at the start the model keeps its default.
  if (!isStart) model->episodeSnippetId = status.passiveMissionData->endnarrativesnippetid;
  Scenes().AddSceneAsync(model, {.queueLoad = true});
}

}  // namespace

// Takes the lock that the button flows share, so one press is handled at a time. A caller that
// gets false must leave at once without calling EndFlow, which would release a lock held by
// another flow.
bool MissionMainCanvasLogic::BeginFlow(bool withOverlay) {
  if (_ignoreDescriptionButton) return false;
  _ignoreDescriptionButton = true;
  _loadingOverlay->SetActive(withOverlay);
  return true;
}

// Hides the overlay even for a flow that began without one, so every flow can end in the same way.
void MissionMainCanvasLogic::EndFlow() {
  _ignoreDescriptionButton = false;
  _loadingOverlay->SetActive(false);
}

Routine MissionMainCanvasLogic::AnimateRewardsLogic() {
  // The overlay from BeginFlow would cover the rewards, so it goes before the animation starts.
  _loadingOverlay->SetActive(false);
  _animatingRewards = true;
  // The close button is off while the rewards play, so the player cannot close the panel in the
  // middle of them.
  missionDescriptionLogic->closeButton->interactable = false;
  co_await missionDescriptionLogic->animateRewards();
  missionDescriptionLogic->closeButton->interactable = true;
  _animatingRewards = false;
}

// True when a rank-up or season-end pop-up is queued on the hospital; the claims then close the
// mission screen to let it appear.
bool MissionMainCanvasLogic::ShouldAutoCloseAccordingToScheduledPopups() const {
  return getHospitalController()->IsRankUpPopupQueued() || getHospitalController()->IsSeasonEndPopupQueued();
}

void MissionMainCanvasLogic::ClosePanelAfterClaim() {
  missionDescriptionLogic->removeDescription();
  HospitalTopBarLogic::Instance()->updateReadyToClaimIcons(HospitalId());
}

void MissionMainCanvasLogic::CloseScreen() { Scenes().CloseAdditiveScene(_missionController); }

// Reports a funnel step if the claimed mission is in the table. Claiming MI006, for example, sends
// step 170 with 160 as the one before it, plus the time since tutorialStepStartTime. Other ids
// send nothing.
void MissionMainCanvasLogic::checkForTutorialStepEvent(const std::string& entryId) const {
  if (!AnalyticsManager::canCheckForTutorialStepVorlu()) return;
  for (const auto& step : kTutorialSteps) {
    if (entryId != step.missionId) continue;
    AnalyticsManager::GeneralTutorialStepVorlu(step.stepIdx, step.stepName, step.previousIdx, step.previousName,
                                               TimeManager::Now() - getHospitalController()->tutorialStepStartTime);
  }
}

// The lock is taken here but released in the two routines below, so each of them has to reach
// EndFlow on any path that leaves this screen open.
Routine MissionMainCanvasLogic::OnMissionButtonClick(CallToActionType type, int listIdx,
                                                     std::shared_ptr<ProfileActiveMissionData> missionData) {
  if (!BeginFlow(true)) co_return;
  if (type == CallToActionType::CollectReward) {
    co_await ClaimStoryMission(listIdx, missionData);
  } else {
    co_await StartStoryMission(type, missionData);
  }
}

// Gives the reward of a story mission, plays the animation, then chooses what follows: the end
// narrative, a recruitment reveal, closing the screens, or a refreshed list. The order matters
// because the narrative and the reveal can both be due, and each takes over the display.
Routine MissionMainCanvasLogic::ClaimStoryMission(int listIdx, std::shared_ptr<ProfileActiveMissionData> missionData) {
  const std::string id = missionData->id;
  checkForTutorialStepEvent(id);
  // Lets a frame pass so that the overlay can be drawn before the reward is worked out.
  co_await NextFrame();
  const auto missions = MissionManager::Instance();
  const auto status = missions->missionStatus.Get(id);
  // Noted in the profile before the reward is given, so the story still owed is on record if the
  // flow stops midway.
  if (status && !status->missionEndNarratives.empty()) Profile().UnseenEndNarrative = id;
  // The end narrative replaces this screen and so ends this routine: if it is due at once, it waits for the animation.
  // Otherwise it follows a reveal that has replaced the screen, so the action belongs to the hospital.
  const auto hospital = getHospitalController();
  // Shared between this routine and the callback, which may run after the routine has ended. True
  // means that the narrative was asked for during the animation and still has to be shown.
  const auto isDue = std::make_shared<bool>();
  // Runs when the reward logic is done. While this screen is animating it only sets the flag; if
  // the screen has gone or is no longer animating, it shows the narrative straight away.
  const auto ExecuteAfterReward = [hospital, status, isDue, screen = Ref(this)] {
    if (!status || status->missionEndNarratives.empty()) return;
    *isDue = screen && screen->_animatingRewards;
    if (!*isDue) hospital->DisplayEndNarrative(status);
  };
  // Raised before the reward is given, because the callback may be called inside
  // giveListMissionReward, before AnimateRewardsLogic sets the same flag.
  _animatingRewards = true;
  missions->giveListMissionReward(missionData, {hospital, ExecuteAfterReward});
  co_await AnimateRewardsLogic();

  if (const auto reveal = missions->GetQueuedRecruitmentSceneModel(); reveal && *isDue) {
    *isDue = false;
    // The reveal goes first and the narrative follows when it closes. With the flag cleared, the
    // branch below does not show the narrative as well; by then the animation is over, so the
    // callback shows it directly.
    reveal->onCloseAction.Add(hospital, ExecuteAfterReward);
  }
  const bool opensReveal = missions->checkForQueuedRecruitmentScene(true);
  // Holds back what the hospital would start on regaining focus, but only when a reveal has opened
  // and a narrative is to follow it.
  hospital->isDialogueDue = opensReveal && status && !status->missionEndNarratives.empty();
  if (Design().GeneralValue(GeneralDataEntriesId::MissionToShowDailyBonus).stringvalue == id) {
    HospitalSplashScreens::CallInitialSplashScreens();
  }
  // The first matching case wins: a waiting narrative, then a mission that must close everything,
  // then a queued pop-up. Only when none applies does the screen stay, and only then are its lists
  // worth rebuilding.
  if (*isDue) {
    hospital->DisplayEndNarrative(status);
  } else if (MissionManager::MustCloseAllAfterReward(id)) {
    Scenes().CloseAllAditiveScenes();
  } else if (!opensReveal && ShouldAutoCloseAccordingToScheduledPopups()) {
    CloseScreen();
  } else {
    ClosePanelAfterClaim();
    // The claimed position is noted before the list is updated, so the update can take it into
    // account.
    _story.NoteClaim(listIdx);
    UpdateStoryList();
    refreshLockedStateForAllMissions();
    updateSeasonEpisodeConfiguration(false);
    UpdateListProgressiveMissions();
    SetListMissions();
  }
  EndFlow();
}

Routine MissionMainCanvasLogic::StartStoryMission(CallToActionType type,
                                                  std::shared_ptr<ProfileActiveMissionData> missionData) {
  const auto missions = MissionManager::Instance();
  AnalyticsManager::UIElementClicked("MISS_002");
  // A true answer means energy was spent, and its animation is awaited before the player is taken
  // elsewhere.
  if (missions->useEnergyForMission(missionData)) co_await missionDescriptionLogic->ShowSpentEnergy();

  // Without a status neither a story nor an action is started, and the flow just ends.
  const auto status = missions->missionStatus.Get(missionData->id);
  if (status && !status->missionNarratives.empty()) {
    const auto model = std::make_shared<MissionNarrativeSceneModel>();
    model->narrativeDataArray = status->missionNarratives;
    model->callToActionType = type;
    model->missionEntryData = status->missionData;
    model->missionId = status->missionData->entryid;
    // Tells the scene to carry on with the call to action after the dialogue, which is why the
    // type and the mission's row are handed over too.
    model->isStartNarrative = model->useCallToAction = true;
    missions->countNarrativeShow(missionData);
    // The dialogue leads on to the objective, so it takes this screen's place. Only a donation ends here, in its claim.
    const bool replacesScreen = type != CallToActionType::Donation;
    Scenes().AddSceneAsync(model, {.closeLastAdditiveScene = replacesScreen, .queueLoad = true});
  } else if (status) {
    missions->CheckInListMissionsForCameraFocus();
    // Without a narrative the action starts directly from here.
    missions->TriggerCallToActionMethod(type, false, status->missionData->objectiveid, status->missionData, false);
  }
  EndFlow();
  // A donation leaves this screen open, so its list has to show the new state.
  if (type == CallToActionType::Donation) newListMissionsUpdate();
}

Routine MissionMainCanvasLogic::OnPassiveMissionButtonClick(
    std::shared_ptr<ProfileProcessingPassiveMissionData> missionData, int listIdx) {
  TimeSpan timePassed, timeTotal;
  // Brings the mission up to date and fills in both times before the state is read, so a mission
  // whose time has just run out is claimed and not rushed.
  PassiveMissionManager::Instance()->updatePassiveMissionData(missionData, timePassed, timeTotal);
  const auto status = PassiveMissionManager::Instance()->passiveMissionStatus.Get(missionData->id);
  if (!status || _animatingRewards) co_return;
  // Switched on before the choice, because rushPassiveMission switches it off again while its
  // pop-up is open.
  missionDescriptionLogic->button->interactable = true;
  switch (status->passiveMissionState) {
    case PassiveMissionStates::CompletedWaitPrize: co_await ClaimPassiveMission(missionData, listIdx); break;
    case PassiveMissionStates::Processing: rushPassiveMission(missionData, timePassed, timeTotal); break;
    default: StartPassiveMission(missionData);
  }
}

void MissionMainCanvasLogic::StartPassiveMission(
    const std::shared_ptr<ProfileProcessingPassiveMissionData>& missionData) {
  PassiveMissionManager::Instance()->startPassiveMission(missionData);
  const PassiveMissionStatus& status = *PassiveMissionManager::Instance()->passiveMissionStatus.At(missionData->id);
  // The mission has already started at this point; the narrative only accompanies it. Without one,
  // the camera focus is checked instead.
  if (status.startNarratives.empty()) {
    MissionManager::Instance()->CheckInListMissionsForCameraFocus();
  } else {
    PlayPassiveNarrative(status, true);
  }
}

Routine MissionMainCanvasLogic::ClaimPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> missionData,
                                                    int listIdx) {
  if (!BeginFlow(true)) co_return;
  const auto passives = PassiveMissionManager::Instance();
  const auto status = passives->passiveMissionStatus.At(missionData->id);
  co_await NextFrame();
  checkForTutorialStepEvent(missionData->id);
  // The status pointer is kept by this routine, so the end narratives can still be read after the
  // reward is given.
  if (!status->endNarratives.empty()) Profile().UnseenEndNarrative = missionData->id;
  passives->giveListMissionReward(missionData);
  co_await AnimateRewardsLogic();

  const bool opensReveal = MissionManager::Instance()->checkForQueuedRecruitmentScene(true);
  ClosePanelAfterClaim();
  _passive.NoteClaim(listIdx);
  // Activation and the disaster's state are brought up to date before the lists are rebuilt, so
  // that whatever the claim unlocked shows at once.
  passives->checkForActivation();
  DisasterManager::Instance()->RefreshDisasterState(HospitalId());
  UpdatePassiveList();
  refreshLockedStateForAllMissions();
  updateSeasonEpisodeConfiguration(false);
  SetListMissions();
  // An end narrative takes precedence over closing for a queued pop-up, since it is laid over this
  // screen.
  if (!status->endNarratives.empty()) {
    PlayPassiveNarrative(*status, false);
  } else if (!opensReveal && ShouldAutoCloseAccordingToScheduledPopups()) {
    CloseScreen();
  }
  EndFlow();
}

// Offers to speed up a running passive mission. The times come from the update made at the press,
// so the pop-up starts from current figures.
void MissionMainCanvasLogic::rushPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> missionData,
                                                TimeSpan timePassed, TimeSpan timeTotal) {
  const Ref<Button> button = missionDescriptionLogic->button;
  button->interactable = false;
  const auto model = RushPassiveMissionPopUpModel::For(std::move(missionData), timePassed, timeTotal);
  if (!model) return;
  model->sceneController = getHospitalController();
  model->titleTextKey = _rushPassiveTitle;
  model->descriptionTextKey = _rushPassiveDesc;
  model->buttonDeniedTextKey = _rushPassiveDecline;
  // Declining only closes the pop-up; the close action below is what gives the button back.
  model->onDeclineAction = [] {
    PlaySound(AudioEventsType::ButtonCancel);
    PopUps().CloseCurrentPopUp();
  };
  // However the pop-up goes, the button can be pressed again.
  model->onForceCloseAction = {button, [button] { button->interactable = true; }};
  PopUps().ShowPopUp(model);
}

// The part that side, daily and alert claims share. The screen closes for a queued pop-up only if
// no reveal has opened, as a reveal needs the display first. Callers update their own lists
// afterwards.
Routine MissionMainCanvasLogic::CelebrateSideMission() {
  co_await AnimateRewardsLogic();
  if (!MissionManager::Instance()->checkForQueuedRecruitmentScene(true) && ShouldAutoCloseAccordingToScheduledPopups())
    CloseScreen();
  ClosePanelAfterClaim();
}

Routine MissionMainCanvasLogic::OnSecondaryMissionButtonClick(
    std::string objectiveId, CallToActionType type, int listIdx,
    std::shared_ptr<ProfileActiveSecondaryMissionData> missionData) {
  if (!BeginFlow(true)) co_return;
  const auto tasks = SecondaryMissionManager::Instance();
  if (type == CallToActionType::CollectReward) {
    co_await NextFrame();
    Profile().AddSecondaryMissionCompleted(HospitalId());
    tasks->giveListMissionReward(missionData);
    co_await CelebrateSideMission();
    // Runs after the animation, so the row being celebrated is not replaced while its rewards are
    // still playing.
    _secondary.NoteClaim(listIdx);
    UpdateSecondaryList();
    SetListMissions();
  } else {
    if (tasks->useEnergyForMission(missionData)) co_await missionDescriptionLogic->ShowSpentEnergy();
    tasks->TriggerCallToActionMethod(type, missionData, false, objectiveId);
  }
  EndFlow();
}

Routine MissionMainCanvasLogic::OnDailyMissionButtonClick(std::string objectiveId, CallToActionType type, int listIdx,
                                                          std::shared_ptr<ProfileActiveDailyMissionData> missionData) {
  if (!BeginFlow(true)) co_return;
  const auto dailies = DailyMissionManager::Instance();
  if (type == CallToActionType::CollectReward) {
    co_await NextFrame();
    dailies->giveListMissionReward(missionData);
    co_await CelebrateSideMission();
    _daily.NoteClaim(listIdx);
    UpdateDailyMissionsList();
    // Follows the payment, so the bar counts the mission just claimed.
    CheckWeeklyProgressBar();
    SetListMissions();
  } else {
    if (dailies->useEnergyForMission(missionData)) co_await missionDescriptionLogic->ShowSpentEnergy();
    dailies->TriggerCallToActionMethod(type, missionData, false, objectiveId);
  }
  EndFlow();
}

Routine MissionMainCanvasLogic::OnGrindMissionButtonClick(std::string objectiveId, CallToActionType type, int listIdx,
                                                          std::shared_ptr<ProfileActiveGrindMissionData> missionData) {
  // No overlay here: a dismissal is over at once, and this claim does not wait a frame before
  // paying.
  if (!BeginFlow(false)) co_return;
  const auto alerts = GrindMissionManager::Instance();
  // A failed alert is dismissed without a reward or an animation, then shares the list update at
  // the end with a claim.
  if (type == CallToActionType::CollectFail) {
    ClosePanelAfterClaim();
    alerts->onMissionDismissed(missionData);
  } else if (type == CallToActionType::CollectReward) {
    Profile().AddGrindMissionCompleted(HospitalId());
    // The room is looked up by its number written as text, and there may be none; the reward is
    // given either way.
    if (const auto room = alerts->GetGrindRoom(HospitalId(), std::to_string(missionData->roomNumber)))
      room->StartNewCycle();
    alerts->giveListMissionReward(missionData);
    co_await CelebrateSideMission();
  } else {
    if (alerts->useEnergyForMission(missionData)) co_await missionDescriptionLogic->ShowSpentEnergy();
    alerts->TriggerCallToActionMethod(type, missionData, false, objectiveId);
    // Starting a mission claims nothing, so it leaves before the list update but still has to
    // release the lock.
    co_return EndFlow();
  }
  _grind.NoteClaim(listIdx);
  UpdateGrindList();
  SetListMissions();
  EndFlow();
}

}  // namespace game
