// The end of a surgery: its score, its reward and its saved record.

#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/meta_screens/rank/player_rank_view.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/services/platform/social_manager.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/economy/reputation_handler.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/operation_main_view_model.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/flow/surgery_score.h"
#include "game/surgery/hud/operation_hud_logic.h"
#include "game/surgery/screens/score_screen_logic.h"
#include "game/surgery/screens/unlock_reward_screen_logic.h"

namespace game {
namespace {

// A missing row is logged and counts as 0, so the score is still worked out, with that multiplier
// at zero.
float Multiplier(GeneralDataEntriesId id, std::string_view of) {
  const auto row = Design().GeneralDataMap.Get(id);
  if (!row) GameLog::LogErrorFormat("Couldn't load {0} base score multiplier", of);
  return row ? row->floatvalue : 0;
}

}  // namespace

// Builds one record of the surgery, lets SurgeryScore fill in the results, and hands the same
// shared record to the profile and the score screen. The inputs must all be set before Fill, and
// everything that reads reputationFinal, speed, accuracy or efficiency comes after it.
void BriefSceneController::ShowScoreScreen(bool win) {
  VFXManager::Instance()->StopAllActiveVFX();
  _scoreScreen->GetPlayerRankView()->Init(_loader);
  _scoreScreen->GetPlayerRankView()->RefreshAppareance(0, 0);
  OperationWon = win;

  const auto record = std::make_shared<ProfileSurgeryData>();
  record->missionId = _model->operationEntryId;
  record->type = _model->operationType;
  record->difficulty = _model->difficulty;
  record->failed = !win;
  record->fromGrinding = !_requiresSpecificOperations;
  record->timeLeft = HudLogic->getRemainingTime();
  // The countdown's whole length less what is left of it: 300 seconds with 120 left gives 180. It
  // needs timeLeft from the line above.
  record->time = operationTime - record->timeLeft;
  record->finishLifePoints = HudLogic->GetRemainingLifePoints();
  record->errors = HudLogic->getErrors();

  SurgeryScore score;
  score.operationTime = operationTime;
  score.parTime = parTime;
  score.difficultyLevel = DifficultyData->difficultylevel;
  // Actions are summed over the parts, while the efficiencies stay separate, one entry for each
  // part in the order of the brief.
  for (const auto& part : _surgeryControlers) {
    score.surgeryActions += part->surgeryActions;
    score.partEfficiencies.push_back(part->getToolsEfficiency());
  }
  score.reputationMultiplier = Multiplier(GeneralDataEntriesId::PointsToReputationMultiplier, "Reputation");
  score.lifeMultiplier = Multiplier(GeneralDataEntriesId::LifePointsMultiplier, "Life");
  score.timeMultiplier = Multiplier(GeneralDataEntriesId::TimePointsMultiplier, "Time");
  score.mistakeMultiplier = Multiplier(GeneralDataEntriesId::MistakePointsMultiplier, "Mistakes");
  if (_campaignActive) score.campaignFactor = ConsumableManager::Instance()->GetCampaignEffectAmount();
  score.Fill(*record);

  // The flag is false when the surgery earned no reputation.
  ReputationHandler::UpdateReputation(record->reputationFinal, record->reputationFinal != 0, "Collection",
                                      _model->operationEntryId, Constants::ZELT_SURGERY);
  Profile().addSurgeryData(record);
  _scoreScreen->ShowScoreScreen(record, win && _unlockRewardScreen->HasUnlockedContent(), _model->isGrindingSurgery,
                                _insuranceActive, _campaignActive, _ragequit);
  _scoreScreen->GetPlayerRankView()->GainLevelIfEarned();
  // Reports the summed difficulty of the parts, not the level used for scoring: parts of 2 and 3
  // are reported as 5.
  AnalyticsManager::GameSurgeryEnd(_model->operationEntryId, EnumName(_model->operationType), _surgeryDifficulty, win,
                                   record->speed, record->accuracy, record->efficiency, _model->missionTypeIdentifier);
  // Cleared only now, because the campaign factor and the score screen above still needed them.
  _insuranceActive = _campaignActive = false;
  // Comes after the reputation and the record have been handed over, so that the save can include
  // both.
  SaveProfile();
  if (!win) SocialManager::Instance()->OnAchievement("Ach_Wooden");
}

}  // namespace game
