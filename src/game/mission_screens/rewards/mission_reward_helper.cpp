#include "game/mission_screens/rewards/mission_reward_helper.h"

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/constants.h"
#include "game/content_data/vfx/vfx_id.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"

namespace game {

void MissionRewardHelper::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, rewardIcon, rewardText, animator);
  OPTIONAL_FIELDS(fields, boostGradient);
}

void MissionRewardHelper::showReward(PicturePtr rewardIconImage, int value, bool isTimeBasedReward, bool showBoostGradient, const std::string& rawValue, MissionRewardType rewardType) {
  rewardIcon->SetPicture(rewardIconImage);
  if (isTimeBasedReward) {
    rewardText->SetText(Constants::formatTime(TimeSpan::FromMinutes(value)));
  } else {
    rewardText->SetText(rawValue.empty() ? Constants::GetCultureLocalizedAmount(value) : rawValue);
  }
  if (boostGradient) boostGradient->SetEnabled(showBoostGradient);
  _rewardType = rewardType;
  animator->SetTrigger("Restart");
}

void MissionRewardHelper::claimReward() {
  animator->SetTrigger("Claim");
  const auto hospital = HospitalPresenter::GetActiveHospital();
  if (hospital && _rewardType == MissionRewardType::SoftCurrency) hospital->PlayUiVfx(RectOf(rewardIcon), AttractorType::SoftCurrency, false);
}

}  // namespace game
