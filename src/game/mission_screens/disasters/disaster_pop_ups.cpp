/*
 * Drives the two disaster pop-ups, one announcing a disaster and one telling that its time ran
 * out. Each Init reads its model and calls the shared Load, which finds the row and the saved
 * status and sets _isInitialized. Accepting runs the pop-up's own Continue, which queues the
 * narrative, and then closes it. When Load fails, Continue is skipped and the button just closes
 * the pop-up.
 */
#include "game/mission_screens/disasters/disaster_pop_ups.h"

#include "engine/assets/localization.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/disaster_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/mission_screens/disasters/disaster_panel.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/profile/local_profile_data.h"

namespace game {

void DisasterPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _descriptionLabel);
}

bool DisasterPopUpController::Load(const std::string& hospitalId, const std::string& disasterId) {
  _hospitalId = hospitalId;
  _disasterConfig = Design().DisasterConfigDataMap.Get(disasterId);
  _disasterStatus = Profile().GetDisasterState(hospitalId, disasterId);
  // Both are needed: the subclasses read the row and the status without further null checks once
  // this flag is set.
  _isInitialized = _disasterConfig && _disasterStatus;
  if (_isInitialized) {
    _titleText->SetText(Translate(_disasterConfig->titlekey));
  } else {
    GameLog::LogErrorFormat("The disaster {0} has no row or no status", disasterId);
  }
  return _isInitialized;
}

void DisasterPopUpController::OnAcceptButton() {
  // The dialogue is on its way before the hospital gets the focus back, at which it may show a pop-up of its own.
  if (std::exchange(_isInitialized, false)) Continue();
  CloseSelf();
}

void DisasterStartPopupSceneController::Describe(Fields& fields) {
  DisasterPopUpController::Describe(fields);
  FIELDS(fields, _disasterNowPanel, _remainingTimePanel, _remainingPrepTimeLabel);
}

void DisasterStartPopupSceneController::Init(std::shared_ptr<PopUpModel> model) {
  // The cast is unchecked, so this pop-up must be opened with a DisasterPopUpModel.
  const auto& disaster = static_cast<const DisasterPopUpModel&>(*model);
  // The panels are set before Load, so exactly one of them is chosen even if the disaster can't be
  // loaded.
  _remainingTimePanel->SetActive(disaster.useRemainingTime);
  _disasterNowPanel->SetActive(!disaster.useRemainingTime);
  if (!Load(disaster.HospitalID, disaster.DisasterID)) return;
  _descriptionLabel->SetText(Translate(_disasterConfig->descriptionkey));
  MissionRewardHelper::ShowPlainRewards(GetComponentsInChildren<MissionRewardHelper>(Search::IncludeInactive),
                                        _disasterConfig->rewardtypes, _disasterConfig->rewardamounts);
}

void DisasterStartPopupSceneController::OnUpdate() {
  if (!_isInitialized) return;
  // Clamped at zero: five seconds after the preparation's end it still shows no time left, not a
  // negative time.
  const TimeSpan left = std::max(_disasterStatus->preparationTimeEnding - TimeManager::Now(), TimeSpan::Zero());
  _remainingPrepTimeLabel->SetText(Constants::formatTime(left, true));
}

void DisasterStartPopupSceneController::Continue() {
  // The status gets its narratives only when the preparation is over.
  std::vector<RowPtr<DisasterNarrativeDataEntry>> narratives;
  for (const std::string& id : _disasterConfig->innarrative) {
    // Ids without a row are skipped, so the list can be shorter than the configured one, or empty.
    if (auto row = Design().DisasterNarrativeDataMap.Get(id)) narratives.push_back(std::move(row));
  }
  DisasterManager::Instance()->DisplayNarrative(_hospitalId, narratives);
}

void DisasterEndFailPopUpSceneController::Describe(Fields& fields) {
  DisasterPopUpController::Describe(fields);
  FIELDS(fields, _progressLabel, _progresSlider);
}

void DisasterEndFailPopUpSceneController::Init(std::shared_ptr<PopUpModel> model) {
  const auto& disaster = static_cast<const DisasterFailPopUpModel&>(*model);
  if (!Load(disaster.HospitalID, disaster.DisasterID)) return;
  _descriptionLabel->SetText(Translate(_disasterConfig->failuredescriptionkey));
  // The total is the number of mission statuses in the saved state, so 3 completed of 5 gives
  // "3/5".
  ShowFraction(*_progressLabel, *_progresSlider, _disasterStatus->GetMissionsCompleted(),
               static_cast<int>(_disasterStatus->currentMissionStatuses.size()));
}

void DisasterEndFailPopUpSceneController::Continue() {
  // The failure narratives are taken from the status before the disaster is finished.
  DisasterManager::Instance()->DisplayNarrative(_hospitalId, _disasterStatus->failureEndNarratives);
  DisasterManager::Instance()->FinishCurrentDisaster(_hospitalId);
}

}  // namespace game
