/*
 * Gives the mission kinds their common objective arithmetic, progress display and top bar
 * refreshes. Baseline supplies the starting value of an objective, IsMet passes the record's
 * amounts to MissionManager's test, and ObjectiveFraction and ProgressText turn the progress into
 * a bar value and a label. Nothing is stored here: the state stays in the caller's record and in
 * the managers.
 */
#include "game/missions/shared/mission_support.h"

#include "game/app_core/time/time_manager.h"
#include "game/content_data/rows/mission_fields.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/platform/social_manager.h"

namespace game::mission_support {

std::span<const std::string> UpToNone(const std::vector<std::string>& ids) {
  // Without a "NONE" the whole list is returned. The span points into the caller's vector, which
  // must outlive it and stay unchanged meanwhile.
  return {ids.begin(), std::ranges::find(ids, "NONE")};
}

int Baseline(const ObjectiveFields& objective, const std::optional<std::string>& hospitalId) {
  if (objective.objectiveamounttype != ObjectiveAmountType::Local) return 0;
  return MissionManager::getDataValue(objective.objectivefamily, objective.objectiveid, hospitalId);
}

bool IsMet(const std::string& missionId, const std::optional<std::string>& hospitalId, const ObjectiveFields& objective,
           int& initialAmount, int& objectiveProgress, bool& forceSave) {
  return MissionManager::Instance()->checkCompletition(
      missionId, hospitalId, objective.objectivefamily, objective.objectiveid, objective.objectiveamounttype,
      objective.objectiveamountdirection, objective.objectiveamount, initialAmount, objectiveProgress, forceSave);
}

float ObjectiveFraction(int progress, const ObjectiveFields& objective) {
  // Level 3 of a wanted 5 is measured as 2 of 4, so a department at level 1 starts from zero.
  const int first = objective.objectivefamily == ObjectiveFamily::DepartmentsUpgraded ? 1 : 0;
  return Fraction(progress - first, objective.objectiveamount - first);
}

std::string ProgressText(int progress, int amount, bool met) {
  // Progress 7 towards 5 reads "5/5" once met, not "7/5".
  return fmt::format("{}/{}", met ? amount : progress, amount);
}

void ShowMissionCount(const View& view) {
  if (const auto bar = HospitalTopBarLogic::Instance(); bar && view) bar->updateListMissionCount();
}

void ShowReadyToClaim(const View& view) {
  if (const auto bar = HospitalTopBarLogic::Instance(); bar && view) bar->updateReadyToClaimIcons(view->hospitalId);
}

void ReportAchievement(const std::string& missionId) {
  if (const auto social = SocialManager::Instance()) social->OnMissionAchievement(missionId);
}

}  // namespace game::mission_support
