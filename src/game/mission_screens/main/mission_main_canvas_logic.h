/*
 * Splits the mission screen into a controller for the life of the scene and a canvas component for
 * its content. MissionScreenController covers the hospital, takes input away on focus, gives both
 * back on disposal and asks MustStayOpen before going back. MissionMainSceneController hands the
 * opening model to MissionMainCanvasLogic::Init and answers MustStayOpen from the state of the
 * canvas. The canvas keeps one Pool of reusable rows for each kind of mission, and two flags make
 * its repeated refill wait while flows or reward animations run.
 */
#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/mission_screens/main/mission_main_scene_model.h"
#include "game/missions/objectives/call_to_action_type.h"

namespace game {

class DailyMissionEntryButtonLogic;
class GrindMissionEntryButtonLogic;
class MissionDescriptionLogic;
class MissionEntryButtonBase;
class MissionEntryButtonLogic;
// Declared ahead because MissionMainSceneController, defined before it, holds a Ref to it.
class MissionMainCanvasLogic;
class PassiveMissionEntryButtonLogic;
class ProgressMissionEntryButtonLogic;
class ProgressMissionRequirementPresenter;
class SecondaryMissionEntryButtonLogic;
class WeeklyChallengeRewardItem;
struct MissionStatus;
struct ProfileActiveDailyMissionData;
struct ProfileActiveSecondaryMissionData;

// What the mission screen and the disaster panel do alike: they lie over a hospital and put its buttons away.
class MissionScreenController : public SceneController {
 public:
  Routine OnDispose() override;
  void OnFocus() override;
  void OnBackTransition() override;

 protected:
  // Stores the hospital for OnFocus, so it belongs in the screen's initialization. Null is
  // accepted.
  void CoverHospital(Ref<HospitalMainViewController> hospital);
  // Whether a start or a claim is being shown, which going back would cut short.
  virtual bool MustStayOpen() const = 0;

  // Null until CoverHospital has run, and possibly after it, so it is tested before use.
  Ref<HospitalMainViewController> _hospital;
};

// The mission screen.
class MissionMainSceneController : public MissionScreenController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  Routine OnPostLoading() override;
  void OnFocus() override;

  // Described under the name _uiLogic. InitSequence has to call its Init before the other calls,
  // since they read the model that Init stores.
  Ref<MissionMainCanvasLogic> UILogic;

 private:
  bool MustStayOpen() const override;
};

// The lists and tabs of the mission screen, and the flows that start, rush and claim their missions.
class MissionMainCanvasLogic : public Component {
 public:
  // These static counts ask the managers directly and need neither an instance nor filled rows.
  static int getTotalMissionsReadyToClaim(const std::string& hospitalId);
  static int getCurrentAmountMissionOnSeasonList(const std::string& hospitalId);
  static int getCurrentAmountMissionsOnTaskList(const std::string& hospitalId);
  static int getCurrentAmountMissionsOnDailyList(const std::string& hospitalId);
  static bool ShouldShowComingSoonBanner(const std::string& hospitalId);

  void Describe(Fields& fields) override;
  void Init(Ref<MissionMainSceneController> controller, std::shared_ptr<MissionMainSceneModel> missionModel);
  void onPostLoadingScene();
  void OnScreenFocus();

  // The handlers go by the state of the toggles, so whoever calls one directly sets the toggle
  // first, as Init and ForceOpenTabTasks do.
  void onToggleTabSeason();
  void onToggleTabTasks();
  void onToggleTabDailyMissions();
  // For the tutorial.
  void ForceOpenTabTasks();
  // The toggles themselves are the state; no separate field for the open tab can fall out of step
  // with them.
  bool isOnSeasonTab() const { return _seasonToggle->IsOn(); }
  bool isOnTasksTab() const { return _tasksToggle->IsOn(); }
  bool isOnDailyMissionsTab() const { return _dailyMissionToggle->IsOn(); }
  void UpdateDailyMissionsList();
  void UpdateListProgressiveMissions();
  void ShowHideSeasonBackground(bool shouldShow) { _seasonBackground->SetActive(shouldShow); }
  // The weekly reward box 1, 2 or 3 was tapped.
  void OnRewardButtonClick(int id);
  // Dereferences the model, so it may be called only after Init.
  Ref<HospitalMainViewController> getHospitalController() const { return _missionModel->sceneController; }
  // While true, the controller refuses to go back and newListMissionsUpdate leaves the lists
  // alone.
  bool IsAnimatingRewards() const { return _animatingRewards; }

  // The flows, in mission_flows.cpp. They run on the screen, so that refilling a list cannot cut one short.
  Routine OnMissionButtonClick(CallToActionType type, int listIdx,
                               std::shared_ptr<ProfileActiveMissionData> missionData);
  Routine OnPassiveMissionButtonClick(std::shared_ptr<ProfileProcessingPassiveMissionData> missionData, int listIdx);
  // Arguments are taken by value because a coroutine keeps its own copies across its waits; a
  // reference could dangle once the caller has returned.
  Routine OnSecondaryMissionButtonClick(std::string objectiveId, CallToActionType type, int listIdx,
                                        std::shared_ptr<ProfileActiveSecondaryMissionData> missionData);
  Routine OnDailyMissionButtonClick(std::string objectiveId, CallToActionType type, int listIdx,
                                    std::shared_ptr<ProfileActiveDailyMissionData> missionData);
  Routine OnGrindMissionButtonClick(std::string objectiveId, CallToActionType type, int listIdx,
                                    std::shared_ptr<ProfileActiveGrindMissionData> missionData);
  Routine AnimateRewardsLogic();

  Ref<MissionDescriptionLogic> missionDescriptionLogic;

 private:
  // The rows of one kind of mission, which are made with the scene and used again.
  template <class Row>
  struct Pool {
    // Fill only switches these on and off, so their number limits how many missions can be shown.
    std::vector<Ref<Row>> buttons;
    int listedAtOpening = 0;  // Rows from this position on are marked as new.
    int listed = 0;           // At the last fill.

    // Keeps both marks right when a claimed mission leaves and the later ones move up. With
    // listedAtOpening 3 and listed 5, claiming position 1 gives 2 and 4, as the first new row
    // moves from 3 to 2; claiming position 4 gives 3 and 4. If a follower then brings the
    // manager's list back to 5, that is more than 4 and IsListOutOfDate sees it.
    void NoteClaim(int listIdx) {
      if (listIdx < listedAtOpening) --listedAtOpening;
      --listed;
    }
  };

  std::string HospitalId() const;
  bool IsInDefaultHospital() const;
  void BringMissionsUpToDate();
  bool SelectForTutorial();
  Routine SelectOnceOpen();
  void SelectAtOpening();
  void selectMissionById(const std::string& id);
  // The shown story rows, then the shown passive ones.
  std::vector<Ref<MissionEntryButtonBase>> SeasonRows() const;

  // Defined in the .cpp file of this class, so other source files cannot instantiate it
  // themselves.
  template <class Row, class Records>
  void Fill(Pool<Row>& pool, const Records& records);
  void UpdateStoryList();
  void UpdatePassiveList();
  void UpdateSecondaryList();
  void UpdateGrindList();
  void BeginTabChange();
  void ShowTabContent(const Ref<Toggle>& tab);
  void OpenTasks();
  bool IsListOutOfDate() const;
  void newListMissionsUpdate();
  void SetListMissions();
  // The tabs' badges and the coming-soon banner.
  void updateMissionsNumberNotification();
  void reorderMissionsAccordingToConfiguration();
  void refreshLockedStateForAllMissions();
  void updateSeasonEpisodeConfiguration(bool isInitialization);
  void showOnEpisodeCompleteEffect();
  void CheckWeeklyProgressBar();
  void SetTimerValue();

  bool BeginFlow(bool withOverlay);
  void EndFlow();
  Routine ClaimStoryMission(int listIdx, std::shared_ptr<ProfileActiveMissionData> missionData);
  Routine StartStoryMission(CallToActionType type, std::shared_ptr<ProfileActiveMissionData> missionData);
  Routine ClaimPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> missionData, int listIdx);
  void StartPassiveMission(const std::shared_ptr<ProfileProcessingPassiveMissionData>& missionData);
  void rushPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> missionData, TimeSpan timePassed,
                          TimeSpan timeTotal);
  Routine CelebrateSideMission();
  bool ShouldAutoCloseAccordingToScheduledPopups() const;
  void ClosePanelAfterClaim();
  void CloseScreen();
  void checkForTutorialStepEvent(const std::string& entryId) const;

  // Story and passive rows share the season tab, secondary and grind rows the tasks tab. Each pool
  // still has its own marks, because positions are counted within one manager's list.
  Pool<MissionEntryButtonLogic> _story;
  Pool<PassiveMissionEntryButtonLogic> _passive;
  Pool<SecondaryMissionEntryButtonLogic> _secondary;
  Pool<GrindMissionEntryButtonLogic> _grind;
  Pool<ProgressMissionEntryButtonLogic> _progressive;
  Pool<DailyMissionEntryButtonLogic> _daily;

  Ref<Animator> MissionMainCanvasAnimator;
  Ref<ScrollView> _missionMainCanvasScroll;
  Ref<Object> _loadingOverlay, _seasonDataContainer, _progressiveContentContainer, _progressMissionContainer,
      _comingSoonDataContainer, _episodeCompletedParticles, _dailyMissionsBanner;
  Ref<Text> _seasonTabTitle, _seasonTitle, _episodeTitle, _weeklyTimerTextValue;
  Ref<Image> _seasonBanner, _seasonBackground;
  Ref<Slider> _seasonProgressBar, _weeklyProgressBar;
  Ref<Object> _seasonMissionsNumberContainer, _tasksMissionsNumberContainer, _dailyMissionsNumberContainer;
  Ref<Text> _seasonMissionsNumberText, _tasksMissionsNumberText, _dailyMissionsNumberText;
  Ref<Toggle> _seasonToggle, _tasksToggle, _dailyMissionToggle;
  Ref<ProgressMissionRequirementPresenter> _progressMissionRequirementPresenter;
  // Index 0 is weekly step 1. This array, the images below and DailyMissionManager::kWeeklySteps
  // are read with the same index.
  std::array<Ref<WeeklyChallengeRewardItem>, 3> _rewardItems;
  std::array<Ref<Image>, 3> _rewardStepImages;
  PicturePtr _rewardStepOpenSprite, _rewardStepCloseSprite;
  std::string _rushPassiveTitle, _rushPassiveDesc, _rushPassiveDecline;
  // Seconds from Init to the first selection; SelectOnceOpen may wait longer, until a scene
  // transition is possible.
  float _waitTimeForShowingMission = 0.5f;
  float _waitTimeForMenuIntro = 0.4f;
  // Seconds the season bar takes to run full in showOnEpisodeCompleteEffect.
  float _seasonProgressBarFillTime = 0.5f;

  // Shared with the controller, which fills in the hospital before Init. HospitalId reads it, so
  // nearly every list update depends on it.
  std::shared_ptr<MissionMainSceneModel> _missionModel;
  Ref<MissionMainSceneController> _missionController;
  bool _animatingRewards = false;
  // Holds off newListMissionsUpdate, but MustStayOpen does not look at it.
  bool _ignoreDescriptionButton = false;  // A flow is running.
};

}  // namespace game
