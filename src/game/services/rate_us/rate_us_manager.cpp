/*
 * Decides whether the rating prompt may show, and queues it. checkForRateUsPopUp joins the two
 * steps; canShowRateUsPopUp tests the session and the profile first, then the player level and the
 * mission from the design data. Calling showRateUsPopUp directly skips these tests.
 */
#include "game/services/rate_us/rate_us_manager.h"

#include "engine/base/text.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/story/mission_status.h"
#include "game/profile/local_profile_data.h"
#include "game/services/rate_us/rate_us_pop_up.h"

namespace game {

void RateUsManager::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, _locKeyTitle, _locKeySubtitle, _showSubtitle, _locKeyDescription, _locKeyAcceptButton,
         _locKeyLaterButton);
}

// The design data loads after this manager has started, so the requirements are read when they are needed.
void RateUsManager::ReadRequirements() {
  const auto& rows = Design().RateUsConfigDataMap;
  // A missing row leaves the earlier requirement in place, while a level that is no number becomes
  // 0, which sets no bar.
  if (const auto level = rows.Get(RateUsConfigurationId::MinPlayerLevelRequired))
    _requirementPlayerLevel = ParseInt(level->configvalue).value_or(0);
  if (const auto mission = rows.Get(RateUsConfigurationId::MissionCompletedRequired))
    _requirementmissionIdx = mission->configvalue;
}

bool RateUsManager::checkForRateUsPopUp() {
  if (!canShowRateUsPopUp()) return false;
  showRateUsPopUp();
  return true;
}

bool RateUsManager::canShowRateUsPopUp() {
  if (HasShownRateUsPopUpOnThisSession || Profile().Rated) return false;
  ReadRequirements();
  if (PlayerLevel() < _requirementPlayerLevel) return false;
  // An empty id or "NONE" in any case means that the level alone decides.
  if (_requirementmissionIdx.empty() || EqualsIgnoreCase(_requirementmissionIdx, "NONE")) return true;
  const auto mission = MissionManager::Instance()->missionStatus.Get(_requirementmissionIdx);
  // A mission without a status does not hold the prompt back. One that has a status must be
  // completed or killed.
  return !mission || mission->missionState == MissionStates::Completed ||
         mission->missionState == MissionStates::Killed;
}

void RateUsManager::showRateUsPopUp() {
  auto model = std::make_shared<RateUsPopUpModel>();
  model->titleTextKey = _locKeyTitle;
  // An empty key makes the pop-up hide its subtitle label.
  model->secondaryTitleKey = _showSubtitle ? _locKeySubtitle : "";
  model->descriptionTextKey = _locKeyDescription;
  model->buttonAcceptTextKey = _locKeyAcceptButton;
  model->buttonDeniedTextKey = _locKeyLaterButton;
  PopUps().AddPopUpAsync(model);
  // Set once the prompt is queued, whether or not the player answers it. It lives in memory only,
  // unlike the profile's `Rated`.
  HasShownRateUsPopUpOnThisSession = true;
}

}  // namespace game
