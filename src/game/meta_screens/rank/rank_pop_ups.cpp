/*
 * Runs two pop-ups, one that announces a gained level with its rewards and one that previews the
 * next level. Both begin with Open, which keeps the model and starts the rank view on the model's
 * record, and then let FillRewards switch on the places that match a level's row. Accepting, the
 * back button and a forced close all end in closePopupAction, where the announcement lowers the
 * profile's count of levels still to announce. The preview overrides that step, so looking at the
 * next level leaves the count alone.
 */
#include "game/meta_screens/rank/rank_pop_ups.h"

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/loading_screen_logic.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/localization/localization_text_with_label.h"
#include "game/content_data/rows/player_level_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/adverts/billboard_ui_config.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/rank/player_rank_view.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/economy/reputation_handler.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

namespace {

constexpr int kOverviewLevel = 2;
constexpr int kAmbulanceLevel = 5;

}  // namespace

void RankPopUpController::RankReward::Describe(Fields& fields) {
  FIELDS(fields, RewardObject, RewardText, RewardType, RewardTrainingType);
}

void RankPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _staffRefillRankReward, _possibleRankReward, _rankView);
  OPTIONAL_FIELDS(fields, _entryAnimation);
}

void RankPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  Open(model);
  _titleText->SetTerm(Localization::Constants().LevelUpCongratulationsKey);
  _entryAnimation->SetTrigger(_popUpModel->FromTallyScreen ? "TallyTrigger" : "TopBarTrigger");
  if (_popUpModel->HasRankUp) _rankView->ExecuteRankUpIconAnimation();
  FillRewards(_popUpModel->CurrentPlayerRankAndLevel->Level);
}

void RankPopUpController::Open(const std::shared_ptr<PopUpModel>& model) {
  popUpIndex = model->popUpIndex;
  // The model must be a RankPopUpModel: any other type makes this pointer null, and it is
  // dereferenced a few steps further on.
  _popUpModel = std::dynamic_pointer_cast<RankPopUpModel>(model);
  _tutorialStepStartTime = TimeManager::Now();
  // Init takes the profile's record, so ShowRecord has to follow it, or the level being announced
  // would be replaced by the current one. Drawing comes last because it reads that record.
  _rankView->Init();
  _rankView->ShowRecord(_popUpModel->CurrentPlayerRankAndLevel);
  _rankView->ForceRefreshAppareanceFromStartNextRank();
}

void RankPopUpController::FillRewards(int level) {
  // Everything is hidden first, so a place without a matching reward, or a level without a row,
  // shows nothing.
  for (const RankReward& place : _possibleRankReward) place.RewardObject->SetActive(false);
  const auto row = Design().PlayerLevelDataMap.Get(level);
  _staffRefillRankReward->SetActive(row && row->refillstaff);
  if (!row) return;
  // Types and rewards are paired by index up to the shorter list: three types with two rewards
  // place two.
  for (size_t i = 0; i < std::min(row->rewardtypes.size(), row->rewards.size()); ++i) {
    PlaceReward(Constants::ParseEnum<MissionRewardType>(row->rewardtypes[i]), row->rewards[i]);
  }
}

void RankPopUpController::PlaceReward(MissionRewardType type, const std::string& reward) {
  const auto card = type == MissionRewardType::TrainingCardEntry ? Design().TrainingConfigData.Get(reward) : nullptr;
  // Max means that no training type is asked for, so other rewards, and cards without a row, are
  // matched by reward type alone.
  const TrainingItemTypes training = card ? card->trainingitemtypes : TrainingItemTypes::Max;
  for (const RankReward& place : _possibleRankReward) {
    if (place.RewardType != type || (training != TrainingItemTypes::Max && place.RewardTrainingType != training))
      continue;
    place.RewardObject->SetActive(true);
    place.RewardText->SetText(std::to_string(MissionManager::ParseRewardAmount(type, reward)));
    return;
  }
}

void RankPopUpController::OnAcceptButton() {
  // A second press, or the back button after a press, would otherwise request the tutorials and
  // play the sound again.
  if (_inputLock) return;
  _inputLock = true;
  const int level = _popUpModel->CurrentPlayerRankAndLevel->Level;
  if (level == kAmbulanceLevel)
    VodOdoManager::Instance()->RequestVodOdoInHospital(VodOdoID::IntroductionToAmbulanceGarageA);
  if (level == kOverviewLevel) StartHospitalOverview();
  PopUpController::OnAcceptButton();
  PlaySound(AudioEventsType::ButtonAccept_A);
  closePopupAction();
}

void RankPopUpController::StartHospitalOverview() {
  // The time reported is what has passed since Open.
  AnalyticsManager::GeneralTutorialStepVorlu("070", "LevelUp", "060", "HospitalNameSelect",
                                             TimeManager::Now() - _tutorialStepStartTime);
  const auto tutorial = VodOdoManager::Instance();
  // Only the step hides the loading screen again, and a request for one that has no row is accepted too.
  if (tutorial->RequestVodOdoDisplay(VodOdoID::OverviewHospital) &&
      tutorial->CurrentVodOdoID == VodOdoID::OverviewHospital) {
    LoadingScreen()->ActivateLoadingLoop(false);
  }
}

bool RankPopUpController::OnForcedClose() {
  PopUpController::OnForcedClose();
  PlaySound(AudioEventsType::ButtonClaim);
  closePopupAction();
  return false;
}

bool RankPopUpController::HandleBackButton() {
  OnAcceptButton();
  return true;
}

void RankPopUpController::closePopupAction() {
  // A forced close can follow an accepted one. Without this flag a count of 2 would drop to 0 for
  // a single pop-up, and the next level would not be queued in a later run.
  if (_closedPopup) return;
  _closedPopup = true;
  Profile().LevelsToAnnounce = std::max(Profile().LevelsToAnnounce - 1, 0);
  MissionManager::Instance()->checkForQueuedSeasonEndPopUp();
  const auto hospital = ActiveHospital();
  if (hospital && hospital->billboardUiConfig) hospital->billboardUiConfig->RefreshBillboard();
}

void NextRankPopUpController::Describe(Fields& fields) {
  RankPopUpController::Describe(fields);
  FIELDS(fields, _nextLevelText);
  OPTIONAL_FIELDS(fields, _currentReputation, _neededReputation);
}

// Calls Open instead of the base Init, so no title is set and no entry animation is triggered.
void NextRankPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  Open(model);
  if (_currentReputation) _currentReputation->SetText(std::to_string(ReputationHandler::GetReputation()));
  if (_neededReputation) _neededReputation->SetText(std::to_string(ReputationHandler::GetReputationNeededForRankUp()));
  const PlayerRankAndLevel& record = *_popUpModel->CurrentPlayerRankAndLevel;
  // Has to come after Open, which loads the current rank's logo into the same image. At level 4 in
  // rank 1, with rank 2 starting at level 5, the logo of rank 2 is shown.
  if (PlayerRankView::NextLevelRaisesRank(record)) _rankView->SetCurrentPlayerLevelAndRank(1);
  FillRewards(record.Level + 1);
  _nextLevelText->Localize({record.Level + 1});
  _nextLevelText->SetActive(!ReputationHandler::PlayerIsAtMaxLevel());
}

}  // namespace game
