/*
 * Fills and switches the mission screen's three tabs, season, tasks and daily, from the mission
 * managers. Init notes how long each list is, lets the managers activate and complete missions,
 * opens a tab and then sees to the selection. Opening a tab clears the description, hides the
 * mission rows and refills the pools it needs through Fill, after which SetListMissions redraws
 * badges and order. A repeated check, newListMissionsUpdate, refills the open tab when the
 * managers list something not yet shown. The toggles are the record of which tab is open, and
 * HospitalId works only once Init has stored the model.
 */
#include "game/mission_screens/main/mission_main_canvas_logic.h"

#include "engine/animation/tween.h"
#include "engine/assets/localization.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/mission_screens/buttons/mission_entry_button_logic.h"
#include "game/mission_screens/buttons/side_mission_buttons.h"
#include "game/mission_screens/panel/mission_staff_controller.h"
#include "game/mission_screens/pop_ups/mission_pop_ups.h"
#include "game/missions/daily/daily_mission_manager.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/grind/grind_mission_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/progressive/progressive_mission_manager.h"
#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {
namespace {

using Rows = std::vector<Ref<MissionEntryButtonBase>>;

// Interval of the newListMissionsUpdate check that Init schedules, and so roughly the longest time
// a newly listed mission waits for its row.
constexpr float kRefreshSeconds = 1;

// Counts what a manager lists right now. This may differ from Pool::listed, the count at the last
// fill, and IsListOutOfDate relies on that difference.
template <class Manager>
int ListedBy(const std::string& hospitalId) {
  return static_cast<int>(Manager::Instance()->GetInListMissions(hospitalId).size());
}

// Joins the active rows pool by pool, in the order of the arguments, so a caller sets the
// precedence for SelectFirst by that order. The result follows the latest SetActive calls of Fill
// and ShowTabContent, and is empty if no row is on.
template <class... Pools>
Rows ShownRows(const Pools&... pools) {
  Rows rows;
  (rows.insert(rows.end(), pools.buttons.begin(), pools.buttons.end()), ...);
  std::erase_if(rows, [](const auto& row) { return !row->IsActiveSelf(); });
  return rows;
}

// Selects at most one row, the first that fits. On false nothing was selected, so a caller can try
// again with a wider condition, as SelectAtOpening does.
template <class Predicate>
bool SelectFirst(const Rows& rows, Predicate fits) {
  const auto found = std::ranges::find_if(rows, fits);
  if (found != rows.end()) (*found)->OnSelect();
  return found != rows.end();
}

}  // namespace

// Goes by the hospital id alone, so it can be asked without an open mission screen.
int MissionMainCanvasLogic::getTotalMissionsReadyToClaim(const std::string& hospitalId) {
  return MissionManager::Instance()->missionsReadyToClaim(hospitalId) +
         PassiveMissionManager::Instance()->missionsReadyToClaim(hospitalId) +
         SecondaryMissionManager::Instance()->missionsReadyToClaim(hospitalId) +
         GrindMissionManager::Instance()->missionsReadyToClaim(hospitalId) +
         ProgressiveMissionManager::Instance()->MissionsReadyToClaim(hospitalId) +
         DailyMissionManager::Instance()->MissionsReadyToClaim(hospitalId);
}

int MissionMainCanvasLogic::getCurrentAmountMissionOnSeasonList(const std::string& hospitalId) {
  return ListedBy<MissionManager>(hospitalId) + ListedBy<PassiveMissionManager>(hospitalId) +
         ListedBy<ProgressiveMissionManager>(hospitalId);
}

int MissionMainCanvasLogic::getCurrentAmountMissionsOnTaskList(const std::string& hospitalId) {
  return ListedBy<SecondaryMissionManager>(hospitalId) + ListedBy<GrindMissionManager>(hospitalId);
}

int MissionMainCanvasLogic::getCurrentAmountMissionsOnDailyList(const std::string& hospitalId) {
  return ListedBy<DailyMissionManager>(hospitalId);
}

// Progressive missions are left out here, though the season count includes them: with no story or
// passive mission and 2 progressive ones, the season count is 2 and this is still true.
bool MissionMainCanvasLogic::ShouldShowComingSoonBanner(const std::string& hospitalId) {
  return ListedBy<MissionManager>(hospitalId) + ListedBy<PassiveMissionManager>(hospitalId) == 0;
}

// The description and the row lists are added under explicit names that differ from the members,
// for example _story.buttons as _buttonLogicList, so a member can be renamed without touching its
// string.
void MissionMainCanvasLogic::Describe(Fields& fields) {
  fields.Add("_missionDescriptionLogic", missionDescriptionLogic);
  fields.Add("_buttonLogicList", _story.buttons);
  fields.Add("_buttonPassiveLogicList", _passive.buttons);
  fields.Add("_buttonSecondaryLogicList", _secondary.buttons);
  fields.Add("_buttonGrindLogicList", _grind.buttons);
  fields.Add("_buttonProgressiveLogicList", _progressive.buttons);
  fields.Add("_buttonDailyMissionLogicList", _daily.buttons);
  FIELDS(fields, MissionMainCanvasAnimator, _missionMainCanvasScroll, _loadingOverlay, _seasonDataContainer,
         _progressiveContentContainer, _progressMissionContainer, _comingSoonDataContainer, _episodeCompletedParticles,
         _dailyMissionsBanner, _seasonTabTitle, _seasonTitle, _episodeTitle, _weeklyTimerTextValue, _seasonBanner,
         _seasonBackground, _seasonProgressBar, _weeklyProgressBar, _seasonMissionsNumberContainer,
         _tasksMissionsNumberContainer, _dailyMissionsNumberContainer, _seasonMissionsNumberText,
         _tasksMissionsNumberText, _dailyMissionsNumberText, _seasonToggle, _tasksToggle, _dailyMissionToggle,
         _progressMissionRequirementPresenter, _rewardItems, _rewardStepImages, _rewardStepOpenSprite,
         _rewardStepCloseSprite, _rushPassiveTitle, _rushPassiveDesc, _rushPassiveDecline, _waitTimeForShowingMission,
         _waitTimeForMenuIntro, _seasonProgressBarFillTime);
  METHODS(fields, onToggleTabSeason, onToggleTabTasks, onToggleTabDailyMissions, OnRewardButtonClick);
}

std::string MissionMainCanvasLogic::HospitalId() const { return getHospitalController()->hospitalId; }

bool MissionMainCanvasLogic::IsInDefaultHospital() const { return HospitalId() == Design().getDefaultHospitalId(); }

Rows MissionMainCanvasLogic::SeasonRows() const { return ShownRows(_story, _passive); }

// The order matters: the model is stored before HospitalId is first called, the counts are noted
// before missions are activated, and the tab is filled before a row can be selected.
void MissionMainCanvasLogic::Init(Ref<MissionMainSceneController> controller,
                                  std::shared_ptr<MissionMainSceneModel> missionModel) {
  _missionController = controller;
  _missionModel = std::move(missionModel);
  const std::string hospital = HospitalId();
  // Counted before BringMissionsUpToDate, so that missions it activates fall past the mark: with 3
  // listed now and a fourth added by the update, Fill flags the row at position 3 as new.
  _story.listedAtOpening = ListedBy<MissionManager>(hospital);
  _passive.listedAtOpening = ListedBy<PassiveMissionManager>(hospital);
  _secondary.listedAtOpening = ListedBy<SecondaryMissionManager>(hospital);
  _grind.listedAtOpening = ListedBy<GrindMissionManager>(hospital);
  _progressive.listedAtOpening = ListedBy<ProgressiveMissionManager>(hospital);
  _daily.listedAtOpening = ListedBy<DailyMissionManager>(hospital);
  BringMissionsUpToDate();
  updateSeasonEpisodeConfiguration(true);

  // Decided after the update above, since that can change the lists. An empty season list opens
  // the tasks tab, and so does a model that asks for it.
  const bool opensSeason =
      getCurrentAmountMissionOnSeasonList(hospital) > 0 && !_missionModel->startWithTaskTabSelected;
  (opensSeason ? _seasonToggle : _tasksToggle)->SetIsOnWithoutNotify(true);
  // The toggle was set without notifying, so the handler is called by hand. It has to come after
  // the toggle, because onToggleTabSeason returns early while its toggle is off.
  if (opensSeason) {
    onToggleTabSeason();
  } else {
    onToggleTabTasks();
  }
  MissionMainCanvasAnimator->SetEnabled(true);

  // SelectForTutorial searches the story rows, which have been filled and ordered only if the
  // season tab was opened just now.
  const bool isSelectionForced = opensSeason && SelectForTutorial();
  // Unlike the call above, this one notifies, so a secondary mission waiting to be claimed moves
  // the screen to the tasks tab even if it opened on the season.
  if (SecondaryMissionManager::Instance()->missionsReadyToClaim(hospital) > 0) _tasksToggle->SetIsOn(true);
  if (!isSelectionForced) StartRoutine(SelectOnceOpen());
  CallLater(0, [this] { newListMissionsUpdate(); }, kRefreshSeconds);
}

// For story, secondary and daily missions activation comes before completion, so a mission
// activated here is checked for completion in the same pass.
void MissionMainCanvasLogic::BringMissionsUpToDate() {
  MissionManager::KillActiveHiddenMissionsWhenNoAvailableMissions(HospitalId());
  MissionManager::Instance()->checkListedForActivation(HospitalId(), true);
  MissionManager::Instance()->checkMissionsCompletion(false);
  PassiveMissionManager::Instance()->checkForActivation();
  DisasterManager::Instance()->RefreshDisasterState(HospitalId());
  SecondaryMissionManager::Instance()->checkNewMissionsActivation();
  SecondaryMissionManager::Instance()->checkMissionsCompletion();
  GrindMissionManager::Instance()->checkMissionsCompletion();
  DailyMissionManager::Instance()->checkNewMissionsActivation();
  DailyMissionManager::Instance()->checkMissionsCompletion();
}

// The effect does nothing unless an episode has changed, so it can be scheduled at each opening.
void MissionMainCanvasLogic::onPostLoadingScene() {
  CallLater(_waitTimeForMenuIntro, [this] { showOnEpisodeCompleteEffect(); });
}

// Runs at each focus and not just at opening, so that bonuses and locks are worked out again after
// another screen was in front.
void MissionMainCanvasLogic::OnScreenFocus() {
  missionDescriptionLogic->missionStaffController->setStaffStatsBonuses();
  refreshLockedStateForAllMissions();
}

// True only if a row was selected, which makes Init leave out SelectOnceOpen. The row wanted is a
// story row forced to the end of the list, hence the scroll to 0, the bottom, where
// reorderMissionsAccordingToConfiguration has already put it.
bool MissionMainCanvasLogic::SelectForTutorial() {
  if (VodOdoManager::Instance()->CurrentVodOdoID != VodOdoID::SnippetMissionButton) return false;
  if (!SelectFirst(ShownRows(_story), [](const auto& row) { return row->mustForceToLastPosInList(); })) return false;
  _missionMainCanvasScroll->SetVerticalNormalizedPosition(0);
  return true;
}

// The player can select a row or change tabs during both waits, so SelectAtOpening looks at the
// state afresh when they are over.
Routine MissionMainCanvasLogic::SelectOnceOpen() {
  co_await WaitSeconds(_waitTimeForShowingMission);
  // A mission may ask for a lesson. While this screen closes, that would open over whatever takes its place.
  co_await WaitUntil([] { return Scenes().IsAvailableForTransition(); });
  SelectAtOpening();
}

// Tries the model's story mission, then its passive one, then its grind one, and picks a default
// if none is given. A given mission that has no shown row selects nothing; the default is not used
// in its place.
void MissionMainCanvasLogic::SelectAtOpening() {
  if (!missionDescriptionLogic->getSelectedMissionId().empty()) return;  // The player was quicker.
  std::shared_ptr<ProfileMissionDataBase> named = _missionModel->selectedMission;
  if (!named) named = _missionModel->selectedPassiveMission;
  if (named) {
    // Compares the record and not the id, so the model has to point to the very object that the
    // row holds.
    SelectFirst(SeasonRows(), [&](const auto& row) { return row->MissionData() == named; });
  } else if (const auto grind = _missionModel->selectedGrindMission) {
    SelectFirst(ShownRows(_grind), [&](const auto& row) { return row->MissionData() == grind; });
  } else if (const Rows rows = ShownRows(_passive, _story);
             !SelectFirst(rows, [](const auto& row) { return !row->mustForceToLastPosInList(); })) {
    // Reached when no row is free of the forced last position, so the first one has to do. Passive
    // rows come before story rows here, the reverse of SeasonRows. With no rows at all nothing is
    // selected.
    SelectFirst(rows, [](const auto&) { return true; });
  }
  // The list stays at its top, where the story is, unless the player came for one mission.
  if (!named && !_missionModel->selectedGrindMission) return;
  for (const auto& row : ShownRows(_story, _passive, _grind)) {
    if (row->MissionId() == missionDescriptionLogic->getSelectedMissionId())
      return _missionMainCanvasScroll->ScrollTo(RectOf(row));
  }
}

// Searches the shown season rows, so these must be refilled before the call. An id that has left
// the list selects nothing.
void MissionMainCanvasLogic::selectMissionById(const std::string& id) {
  SelectFirst(SeasonRows(), [&](const auto& row) { return row->MissionId() == id; });
}

// Hands record i to row i and hides the rows left over; it never creates rows. With 8 rows, 5
// records and listedAtOpening 3, rows 0 to 2 are plain, 3 and 4 are flagged as new, and 5 to 7 are
// switched off.
template <class Row, class Records>
void MissionMainCanvasLogic::Fill(Pool<Row>& pool, const Records& records) {
  // The full count is kept even if there are more records than rows. Counting just the shown rows
  // would make IsListOutOfDate true at each check and refill the list again and again.
  pool.listed = static_cast<int>(records.size());
  for (int i = 0; i < std::ssize(pool.buttons); ++i) {
    pool.buttons[i]->SetActive(i < pool.listed);
    // Past the last record there is nothing to read. The hidden row is not cleared, which is why
    // searches go through ShownRows.
    if (i >= pool.listed) continue;
    pool.buttons[i]->Init({missionDescriptionLogic, getHospitalController(), this, i, i >= pool.listedAtOpening},
                          records[i]);
  }
}

// The cleanup comes before the list is read, so that its changes are already in the rows.
void MissionMainCanvasLogic::UpdateStoryList() {
  MissionManager::KillActiveHiddenMissionsWhenNoAvailableMissions(HospitalId());
  Fill(_story, MissionManager::Instance()->GetInListMissions(HospitalId()));
}

void MissionMainCanvasLogic::UpdatePassiveList() {
  MissionManager::KillActiveHiddenMissionsWhenNoAvailableMissions(HospitalId());
  Fill(_passive, PassiveMissionManager::Instance()->GetInListMissions(HospitalId()));
}

void MissionMainCanvasLogic::UpdateSecondaryList() {
  Fill(_secondary, SecondaryMissionManager::Instance()->GetInListMissions(HospitalId()));
}

void MissionMainCanvasLogic::UpdateGrindList() {
  Fill(_grind, GrindMissionManager::Instance()->GetInListMissions(HospitalId()));
}

void MissionMainCanvasLogic::UpdateDailyMissionsList() {
  Fill(_daily, DailyMissionManager::Instance()->GetInListMissions(HospitalId()));
}

// Activation comes before the list is read, so that a new mission gets its row in this same fill.
void MissionMainCanvasLogic::UpdateListProgressiveMissions() {
  ProgressiveMissionManager::Instance()->CheckNewMissionsActivation();
  _progressMissionRequirementPresenter->UpdateRequirement();
  Fill(_progressive, ProgressiveMissionManager::Instance()->GetInListMissions(HospitalId()));
  if (_progressive.listed > 0) _progressMissionContainer->SetActive(true);
}

// Runs before the handlers test their toggles, so the description goes even if the handler then
// returns. On the season tab the progressive content appears outside the default hospital, and
// ShowTabContent shows the season data by the opposite test.
void MissionMainCanvasLogic::BeginTabChange() {
  missionDescriptionLogic->removeDescription();
  _progressiveContentContainer->SetActive(isOnSeasonTab() && !IsInDefaultHospital());
}

// Shows the tab's banners and empties the list.
void MissionMainCanvasLogic::ShowTabContent(const Ref<Toggle>& tab) {
  _seasonDataContainer->SetActive(tab == _seasonToggle && IsInDefaultHospital());
  ShowHideSeasonBackground(tab == _seasonToggle);
  _dailyMissionsBanner->SetActive(tab == _dailyMissionToggle);
  // Must come before the update calls of the tab's handler, which switch the rows of that tab back
  // on.
  for (const auto& row : ShownRows(_story, _passive, _secondary, _grind, _daily)) row->SetActive(false);
  _missionMainCanvasScroll->SetVerticalNormalizedPosition(1);
}

// SetListMissions has to come last, because it sorts the rows that the updates have just switched
// on.
void MissionMainCanvasLogic::onToggleTabSeason() {
  BeginTabChange();
  if (!isOnSeasonTab()) return;
  ShowTabContent(_seasonToggle);
  UpdateStoryList();
  UpdateListProgressiveMissions();
  UpdatePassiveList();
  SetListMissions();
}

// Goes by the other two toggles being off, not by the state of its own.
void MissionMainCanvasLogic::onToggleTabTasks() {
  BeginTabChange();
  if (!isOnSeasonTab() && !isOnDailyMissionsTab()) OpenTasks();
}

void MissionMainCanvasLogic::ForceOpenTabTasks() {
  _tasksToggle->SetIsOnWithoutNotify(true);
  onToggleTabTasks();
}

void MissionMainCanvasLogic::OpenTasks() {
  ShowTabContent(_tasksToggle);
  UpdateSecondaryList();
  UpdateGrindList();
  UpdateListProgressiveMissions();
  SetListMissions();
}

void MissionMainCanvasLogic::onToggleTabDailyMissions() {
  BeginTabChange();
  if (!isOnDailyMissionsTab()) return;
  DailyMissionManager::Instance()->checkNewMissionsActivation();
  ShowTabContent(_dailyMissionToggle);
  UpdateDailyMissionsList();
  SetListMissions();
  // Started before the bar and the timer are drawn, since both read their values from the manager.
  DailyMissionManager::Instance()->StartWeeklyChallenge();
  CheckWeeklyProgressBar();
  SetTimerValue();
}

// Compares the managers' live counts with those of the last fill. On the tasks and daily tabs only
// growth counts. For story missions a swap is caught too: if A leaves and B takes its place, the
// count stays 1, but A's row holds a record that is no longer listed.
bool MissionMainCanvasLogic::IsListOutOfDate() const {
  const std::string hospital = HospitalId();
  if (isOnDailyMissionsTab()) return ListedBy<DailyMissionManager>(hospital) > _daily.listed;
  if (isOnTasksTab()) {
    return ListedBy<SecondaryMissionManager>(hospital) > _secondary.listed ||
           ListedBy<GrindMissionManager>(hospital) > _grind.listed;
  }
  // A mission without a reward leaves the list unclaimed, and its follower may take its place at once.
  const auto story = MissionManager::Instance()->GetInListMissions(hospital);
  const auto hasLeft = [&](const auto& row) { return row->MissionData() && !Holds(story, row->MissionData()); };
  return std::ssize(story) > _story.listed || ListedBy<PassiveMissionManager>(hospital) > _passive.listed ||
         std::ranges::any_of(ShownRows(_story), hasLeft);
}

// Waits while rewards are animated or a flow runs, since a refill would change the rows under
// them. The selected id is read before the description is removed, and looked up again only after
// the rows are filled.
void MissionMainCanvasLogic::newListMissionsUpdate() {
  if (_animatingRewards || _ignoreDescriptionButton || !IsListOutOfDate()) return;
  const std::string selectedId = missionDescriptionLogic->getSelectedMissionId();
  GameLog::Log("Force update mission list, reactive description for this mission: " + selectedId);
  missionDescriptionLogic->removeDescription();
  if (isOnSeasonTab()) {
    UpdateStoryList();
    UpdatePassiveList();
    UpdateListProgressiveMissions();
  } else if (isOnTasksTab()) {
    UpdateSecondaryList();
    UpdateGrindList();
  } else {
    UpdateDailyMissionsList();
  }
  if (!selectedId.empty()) selectMissionById(selectedId);
  SetListMissions();
}

void MissionMainCanvasLogic::SetListMissions() {
  updateMissionsNumberNotification();
  reorderMissionsAccordingToConfiguration();
}

void MissionMainCanvasLogic::updateMissionsNumberNotification() {
  const auto showBadge = [](const Ref<Object>& badge, const Ref<Text>& text, int count, bool mayShow) {
    text->SetText(std::to_string(count));
    badge->SetActive(mayShow && count > 0);
  };
  const std::string hospital = HospitalId();
  const int tasks = getCurrentAmountMissionsOnTaskList(hospital);
  const int dailies = getCurrentAmountMissionsOnDailyList(hospital);
  // The season badge shows only while another tab is open, the other two only while the season tab
  // is open. A count of 0 hides the badge but is still written to its text.
  showBadge(_seasonMissionsNumberContainer, _seasonMissionsNumberText, getCurrentAmountMissionOnSeasonList(hospital),
            !isOnSeasonTab());
  showBadge(_tasksMissionsNumberContainer, _tasksMissionsNumberText, tasks, isOnSeasonTab());
  showBadge(_dailyMissionsNumberContainer, _dailyMissionsNumberText, dailies, isOnSeasonTab());
  // On the tasks and daily tabs the banner stands for an empty list of that tab.
  _comingSoonDataContainer->SetActive(isOnSeasonTab() ? ShouldShowComingSoonBanner(hospital)
                                                      : (isOnTasksTab() ? tasks : dailies) == 0);
}

void MissionMainCanvasLogic::reorderMissionsAccordingToConfiguration() {
  // The rows are used again, so each is put in its place, and not only those that go last.
  Rows rows = SeasonRows();
  // The partition is stable, so both groups keep their inner order: story A, story B forced last
  // and passive P become A, P, B. Sending each row in turn to the end of its siblings then
  // produces just that order.
  std::ranges::stable_partition(rows, [](const auto& row) { return !row->mustForceToLastPosInList(); });
  for (const auto& row : rows) row->object->SetAsLastSibling();
}

// Hidden rows are left out; Fill initializes them anew when they come back.
void MissionMainCanvasLogic::refreshLockedStateForAllMissions() {
  for (const auto& row : ShownRows(_story, _passive, _secondary, _grind)) {
    row->checkForLockedState();
    row->UpdateMissionRequirementStatus(false);
  }
}

void MissionMainCanvasLogic::updateSeasonEpisodeConfiguration(bool isInitialization) {
  const auto missions = MissionManager::Instance();
  _seasonBanner->SetPicture(getHospitalController()->MissionSeasonBanner);
  _seasonBackground->SetPicture(getHospitalController()->MissionSeasonBackground);
  if (const auto season = missions->currentSeasonData) {
    _seasonTabTitle->SetText(Translate(season->title));
    _seasonTitle->SetText(Translate(season->title));
    // The episode is padded to two digits, so a base of "abc" and episode 3 give the key "abc03".
    const std::string episodeKey =
        Format("{0}{1:00}", season->episodetitlelocbase, Profile().GetCurrentMissionContainerEpisode(HospitalId()));
    // Both ends of the range count: episodes 5 to 12 make 8.
    _episodeTitle->SetText(
        Format("{0} / {1}", Translate(episodeKey), season->maximumepisodenumber - season->minimumepisodenumber + 1));
  }
  // If the episode has changed by initialization, the bar gets the old progress, from which the
  // effect starts after loading. A change found later plays the effect at once, and the effect
  // itself moves the bar.
  const bool hasChanged = missions->hasSeasonEpisodeChanged.Get(HospitalId());
  if (hasChanged && !isInitialization) return showOnEpisodeCompleteEffect();
  _seasonProgressBar->SetValue(
      (hasChanged ? missions->lastSeasonEpisodeProgress : missions->currentSeasonEpisodeProgress).Get(HospitalId()));
}

// Clearing the flag makes the effect play once for each change, whether the delayed call after
// loading or a later configuration update gets here first.
void MissionMainCanvasLogic::showOnEpisodeCompleteEffect() {
  bool* hasChanged = MissionManager::Instance()->hasSeasonEpisodeChanged.Find(HospitalId());
  if (!hasChanged || !*hasChanged) return;
  *hasChanged = false;
  _episodeCompletedParticles->SetActive(true);
  // Runs the bar from its present value, say 0.6, up to 1, and on reaching 1 drops it to 0.
  Tween::Value(this, _seasonProgressBar->Value(), 1.0f, _seasonProgressBarFillTime,
               [this](float share) { _seasonProgressBar->SetValue(share < 1 ? share : 0); });
}

void MissionMainCanvasLogic::CheckWeeklyProgressBar() {
  const auto daily = DailyMissionManager::Instance();
  _weeklyProgressBar->SetValue(static_cast<float>(daily->CompletedMissions));
  // Steps count from 0 here but from 1 in the manager, hence step + 1. The picture opens as soon
  // as the threshold is met, while the box stays in its waiting state until the manager reports
  // the step as passed.
  for (int step = 0; step < std::ssize(_rewardItems); ++step) {
    const bool isReached = daily->CompletedMissions >= DailyMissionManager::kWeeklySteps[step].missionsNeeded;
    _rewardStepImages[step]->SetPicture(isReached ? _rewardStepOpenSprite : _rewardStepCloseSprite);
    if (!isReached) {
      _rewardItems[step]->SetLockedState();
    } else if (daily->IsWeeklyChallengeStepPassed(step + 1)) {
      _rewardItems[step]->SetOpenedState();
    } else {
      _rewardItems[step]->SetWaitingState();
    }
  }
}

void MissionMainCanvasLogic::SetTimerValue() {
  const std::string time = Constants::formatTime(DailyMissionManager::Instance()->WeeklyEventRemainingTime(), true);
  // If the text is missing, the time itself serves as the pattern and, having no placeholder,
  // comes out unchanged.
  _weeklyTimerTextValue->SetText(Format(TryTranslate("StaffTraining/EventRemainingTime").value_or(time), time));
}

// The boxes are redrawn because the call can turn one from waiting to opened.
void MissionMainCanvasLogic::OnRewardButtonClick(int id) {
  DailyMissionManager::Instance()->CheckNeedToReceiveWeeklyChallengeReward(id);
  CheckWeeklyProgressBar();
}

}  // namespace game
