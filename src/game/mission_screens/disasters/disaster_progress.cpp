/*
 * Runs the window of one hospital's disaster and the single mission row inside it. Init loads the
 * disaster's data and fills the window; after that OnUpdate polls the disaster's state and
 * switches the claim button, the missions panel and the countdown. A press on the row travels back
 * to the window, which either finishes the step and refreshes the row or leads the player to the
 * objective. Claiming the whole disaster pays, finishes and saves before anything is animated,
 * then leaves the closing of the screens and the ending story to a routine on DisasterManager,
 * because the window does not outlive that step.
 */
#include "game/mission_screens/disasters/disaster_progress.h"

#include "engine/assets/localization.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/disaster_rows.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/mission_screens/disasters/disaster_panel.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/mission_records.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/pop_ups/store_pop_up_models.h"
#include "game/store/pop_ups/store_reward_pop_up_controller.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "game/tutorial/tutorial_support.h"

namespace game {
namespace {

constexpr float kPauseSeconds = 0.5f;

// Runs on a manager: the panel is gone before the ending starts. A skin's pop-up and the reveals come first, in turn.
Routine CloseAndTellEnding(std::string hospitalId, std::vector<RowPtr<DisasterNarrativeDataEntry>> narratives) {
  // Each screen that closes gives the hospital its focus, at which it would start a lesson or show a pop-up.
  const auto hospital = ActiveHospital();
  // Raised before the first close, because the focus arrives while the screens are closing. With
  // no narratives it is false and the hospital is not held back.
  hospital->isDialogueDue = !narratives.empty();
  co_await Scenes().CloseAllAditiveScenes();
  co_await WaitUntil(tutorial::IsHospitalViewOnScreen);
  // A true answer means a reveal has opened over the hospital, so the routine waits a second time;
  // otherwise the story would start on top of it.
  if (MissionManager::Instance()->checkForQueuedRecruitmentScene(true))
    co_await WaitUntil(tutorial::IsHospitalViewOnScreen);
  // The waits can last long enough for the hospital view to go away, so the reference is tested
  // before the flag is dropped.
  if (hospital) hospital->isDialogueDue = false;
  DisasterManager::Instance()->DisplayNarrative(hospitalId, narratives,
                                                [] { StoreRewardPopUpController::SkinsHamburgerVododo(); });
}

}  // namespace

void DisasterMissionEntryButtonLogic::Init(const MissionRowPlace& place, Ref<DisasterInternalCanvasLogic> window) {
  _place = place;
  _missionStatus = DisasterManager::Instance()->GetCurrentDisasterMission(HospitalId());
  const auto row = _missionStatus ? _missionStatus->GetMissionDataEntriesData() : nullptr;
  // Covers both a hospital with no current mission and a mission whose data row is missing. The
  // state methods below dereference _missionStatus untested, so they rely on Init having got past
  // this line.
  if (!row) return DisableRow();
  _uiCustomController = window;
  // A step waiting for its claim gets CollectReward whatever its objective is; otherwise the
  // action follows from the objective's family, id and amount direction.
  Bind(ListedMission::From(*row, _missionStatus->profileActiveData), place,
       IsWaitingForClaim() ? CallToActionType::CollectReward
                           : MissionManager::getCallToActionType(row->objectivefamily, row->objectiveid,
                                                                 row->objectiveamountdirection));
  const auto& keys = Localization::Constants();
  FinishSetUp(IsOperation() ? Colors().active : Colors().objective, IsOperation() ? keys.ActiveKey : keys.ObjectiveKey);
}

bool DisasterMissionEntryButtonLogic::IsOpen() const { return _missionStatus->missionState == MissionStates::InList; }

bool DisasterMissionEntryButtonLogic::IsWaitingForClaim() const {
  return _missionStatus->missionState == MissionStates::CompletedWaitPrize;
}

// A killed mission counts as finished too, although only CompletedWaitPrize can be claimed.
bool DisasterMissionEntryButtonLogic::GetCurrentMissionFinished() const {
  return IsWaitingForClaim() || _missionStatus->missionState == MissionStates::Killed;
}

void DisasterMissionEntryButtonLogic::ShowProgress() {
  // A claimable step shows a full bar without asking the manager, whose progress figure is used
  // just for the other states.
  SetProgress(IsWaitingForClaim() ? 1 : DisasterManager::Instance()->GetCurrentDisasterMissionProgress(HospitalId()),
              "");
}

void DisasterMissionEntryButtonLogic::DescribeAction() {
  // A false answer ends the description here: no action label, text or donation offer is set.
  if (!ShowDifficulty(IsOperation())) return;
  if (IsWaitingForClaim()) return OfferClaim();
  const bool isBuilding = _mission.objective.objectivefamily == ObjectiveFamily::Departments;
  // For a department the question is whether it is being built: if so the button shows, if not it
  // starts. For other objectives an operation starts and the rest show.
  if (isBuilding ? IsObjectiveUnderConstruction() : !IsOperation()) {
    SetActionLabel(Localization::Constants().ShowKey);
  } else {
    OfferStart();
  }
  ShowDescription(_mission.description);
  OfferDonation();
}

// A step pays nothing by itself.
void DisasterMissionEntryButtonLogic::OfferClaim() const {
  MissionEntryButtonBase::OfferClaim();
  // Comes after the base call so that Confirm is the label that stays.
  SetActionLabel(Localization::Constants().ConfirmKey);
}

void DisasterMissionEntryButtonLogic::onDescriptionClick() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  // The routine belongs to the window, since updateListMissions may hide or set up this row again
  // while it runs.
  _uiCustomController->StartRoutine(_uiCustomController->OnMissionButtonClick(_callToActionType));
  // After a press the button stays usable only for a donation whose step is waiting for its claim;
  // in other cases it is switched off.
  Panel().button->interactable = _mission.objective.objectivefamily == ObjectiveFamily::Donation && IsWaitingForClaim();
}

void DisasterInternalCanvasLogic::Describe(Fields& fields) {
  FIELDS(fields, _titleLabel, _descriptionLabel, _disasterProgressLabel, _disasterRemainingTime,
         _disasterRemainingTimePanel, _disasterCompletedMark, _missionsPanel, _claimButton, _disasterProgress,
         _missionButtonPresenter, _missionDescriptionLogic, _missionRewardsPresenters, rewardAnimWaitTime);
  METHODS(fields, ClaimDisasterReward);
}

// The ids and the canvas are stored before updateListMissions, which reads them. _isInitialized is
// raised last, so OnUpdate stays idle until the window is filled, and stays idle if the disaster
// has no row.
void DisasterInternalCanvasLogic::Init(const std::string& hospitalId, const std::string& disasterID,
                                       Ref<DisasterMainCanvasLogic> canvas) {
  _hospitalId = hospitalId;
  _canvasLogic = canvas;
  _disasterData = Design().DisasterConfigDataMap.Get(disasterID);
  if (!_disasterData) return GameLog::LogErrorFormat("The disaster {0} has no row", disasterID);
  _titleLabel->SetText(Translate(_disasterData->titlekey));
  _descriptionLabel->SetText(Translate(_disasterData->descriptionkey));
  // The steps carry no reward of their own; the disaster's rewards are shown by the window's own
  // presenters.
  _missionDescriptionLogic->shouldShowRewardBox = false;
  updateListMissions();
  MissionRewardHelper::ShowPlainRewards(_missionRewardsPresenters, _disasterData->rewardtypes,
                                        _disasterData->rewardamounts);
  VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::DisasterMissionButton);
  _isInitialized = true;
}

void DisasterInternalCanvasLogic::DisplayDisasterProgress() {
  const auto disaster = DisasterManager::Instance()->currentHospitalDisasters.Get(_hospitalId);
  if (!disaster) return;
  const int completed = disaster->GetMissionsCompleted();
  const int total = static_cast<int>(disaster->currentMissionStatuses.size());
  // With 3 of 5 missions completed the mark is hidden and the fraction reads from 3 and 5; at 5 of
  // 5 the mark appears. An empty list gives 0 >= 0, which also shows it.
  _disasterCompletedMark->SetActive(completed >= total);
  ShowFraction(*_disasterProgressLabel, *_disasterProgress, completed, total);
}

void DisasterInternalCanvasLogic::updateListMissions() {
  DisplayDisasterProgress();
  const auto mission = DisasterManager::Instance()->GetCurrentDisasterMission(_hospitalId);
  // Both the running mission and its data row are needed; without either the row is hidden and not
  // set up again.
  const bool hasMission = mission && Design().DisasterMissionDataMap.Get(mission->missionDataID);
  _missionButtonPresenter->SetActive(hasMission);
  if (hasMission)
    _missionButtonPresenter->Init({.panel = _missionDescriptionLogic, .hospital = _canvasLogic->Hospital()}, this);
}

void DisasterInternalCanvasLogic::OnUpdate() {
  // GiveReward finishes the disaster before its animation, so polling stops meanwhile; otherwise
  // the window would change under the rewards being shown.
  if (!_isInitialized || _givingReward) return;
  if (DisasterManager::IsInInterDisasterColdown(_hospitalId)) {
    return GameLog::Log("This should be handled by the pre disaster canvas logic");
  }
  using enum DisasterState;
  const auto disaster = DisasterManager::Instance()->currentHospitalDisasters.Get(_hospitalId);
  // No disaster counts as Unactive, which keeps the missions panel and hides the claim button and
  // the countdown. It also means that Active implies a non-null disaster, which the countdown
  // below relies on.
  const DisasterState state = disaster ? disaster->status : Unactive;
  const bool isWon = state == WaitingForReward || state == CompletedSuccesfully;
  const bool isLost = state == WaitingForFailureConfirmation || state == CompletedWithFailure;
  _claimButton->SetActive(isWon);
  _missionsPanel->SetActive(!isWon && !isLost);
  _disasterRemainingTimePanel->SetActive(state == Active);
  if (state == Active)
    _disasterRemainingTime->SetText(Constants::formatTime(disaster->disasterTimeEnding - TimeManager::Now(), true));
  if (isLost) _canvasLogic->Close();
}

void DisasterInternalCanvasLogic::OnDisable() {
  // Disabling can cut OnMissionButtonClick off before its last line, so its lock is released here.
  // The window needs a new Init before it polls again.
  _isInitialized = _ignoreDescriptionButton = false;
  if (_missionDescriptionLogic) _missionDescriptionLogic->removeDescription();
}

Routine DisasterInternalCanvasLogic::OnMissionButtonClick(CallToActionType type) {
  const auto disasters = DisasterManager::Instance();
  const auto mission = disasters->GetCurrentDisasterMission(_hospitalId);
  if (!mission || _ignoreDescriptionButton) co_return;
  // Held across the energy animation, so a second press cannot spend energy or trigger the action
  // twice.
  _ignoreDescriptionButton = true;
  if (type == CallToActionType::CollectReward) {
    _missionDescriptionLogic->removeDescription();
    disasters->FinishCurrentDisasterMission(_hospitalId);
    // Moves the row on to the next step, or hides it if none is left, and updates the fraction.
    updateListMissions();
  } else {
    AnalyticsManager::UIElementClicked("MISS_002");
    if (DisasterManager::useEnergyForMission(mission)) co_await _missionDescriptionLogic->ShowSpentEnergy();
    const auto row = mission->GetMissionDataEntriesData();
    MissionManager::Instance()->CheckInListMissionsForCameraFocus();
    // Set before the action is triggered, as the action may lead away from this window.
    Scenes().menuBeforeOperation = MenuBeforeOperationEnum::Disaster;
    MissionManager::Instance()->TriggerCallToActionMethod(type, false, row->objectiveid, row, true);
  }
  _ignoreDescriptionButton = false;
}

void DisasterInternalCanvasLogic::ClaimDisasterReward() {
  const auto disaster = DisasterManager::Instance()->currentHospitalDisasters.Get(_hospitalId);
  // OnUpdate shows the button for CompletedSuccesfully as well, but only WaitingForReward starts
  // the payment.
  if (!_givingReward && disaster && disaster->status == DisasterState::WaitingForReward) StartRoutine(GiveReward());
}

Routine DisasterInternalCanvasLogic::GiveReward() {
  _givingReward = true;
  const auto disasters = DisasterManager::Instance();
  // Copied before FinishCurrentDisaster changes the hospital's disaster. At can be used because
  // ClaimDisasterReward has just found the entry.
  const auto ending = disasters->currentHospitalDisasters.At(_hospitalId)->successEndNarratives;
  MissionManager::Instance()->giveReward(*_disasterData, 0, {});
  // Finished at once, so that quitting during the animation does not let the rewards be claimed twice.
  disasters->FinishCurrentDisaster(_hospitalId);
  // Nothing is awaited between paying, finishing and saving, so the saved profile holds the reward
  // together with the finished state.
  SaveProfile();

  co_await MissionRewardHelper::ClaimAll(_missionRewardsPresenters, rewardAnimWaitTime, kPauseSeconds);
  ShowSkinReward();
  disasters->StartRoutine(CloseAndTellEnding(_hospitalId, ending));
}

void DisasterInternalCanvasLogic::ShowSkinReward() const {
  const auto& types = _disasterData->rewardtypes;
  // A hospital skin goes before a department skin, and the return below ends the search, so at
  // most one pop-up is shown.
  for (const MissionRewardType type : {MissionRewardType::HospitalSkin, MissionRewardType::DepartmentSkin}) {
    const auto index = static_cast<size_t>(std::ranges::find(types, EnumName(type)) - types.begin());
    // A type that is not found gives an index equal to types.size() and is skipped. The shorter
    // list sets the limit: with 3 types and 2 amounts, a skin at index 2 is skipped, while one at
    // index 1 uses the second amount.
    if (index >= std::min(types.size(), _disasterData->rewardamounts.size())) continue;
    const auto model = std::make_shared<StoreRewardPopUpModel>();
    // For a skin the amount column holds the skin's id, not a count, which is why the count below
    // is fixed at 1.
    model->directRewardId = _disasterData->rewardamounts[index];
    model->directRewardType = type;
    model->directRewardAmount = 1;
    return PopUps().ShowPopUp(model);
  }
}

}  // namespace game
