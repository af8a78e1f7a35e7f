/*
 * Lets the player pick a number of stars, plays them lighting up, then opens the store page or a
 * feedback mail. The first selection starts the routine and later ones are ignored. Either way the
 * profile is marked as rated and saved, which stops RateUsManager from asking again.
 */
#include "game/services/rate_us/rate_us_pop_up.h"

#include "engine/base/device.h"
#include "engine/base/format.h"
#include "engine/ui/text.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/profile/profile_manager.h"

namespace game {

namespace {

constexpr const char* kLit = "RateUsStar_Active";
constexpr const char* kDark = "RateUsStar_Inactive";

}  // namespace

void RateUsPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _timeBetweenStarsAnimations, _starRequiredToStoreRate, _starsActiveAtStart, _animators,
         _secondaryTitleLabel, _feedbackAddress, _storePageUrl);
  METHODS(fields, OnStarSelected);
}

void RateUsPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  // The model must be a RateUsPopUpModel, as the cast to a reference throws for another type.
  const auto& prompt = dynamic_cast<const RateUsPopUpModel&>(*model);
  PopUps().SetPopUpSortOrder(prompt.isError);
  model->onAcceptAction = model->onDeclineAction = PopUpManager::CloseCurrentAction();
  _secondaryTitleLabel->SetTerm(prompt.secondaryTitleKey);
  _secondaryTitleLabel->SetActive(!prompt.secondaryTitleKey.empty());
  if (_starsActiveAtStart) {
    for (const auto& star : _animators) star->PlayAt(kLit, 1);
  }
  PopUpController::Init(model);
}

void RateUsPopUpController::OnStarSelected(int starsAmount) {
  if (_executed) return;
  _executed = true;
  StartRoutine(LightStarsAndRate(starsAmount));
}

Routine RateUsPopUpController::LightStarsAndRate(int starsAmount) {
  // Stars that start lit are darkened first, so that the chosen ones can be seen lighting up.
  if (_starsActiveAtStart) {
    for (const auto& star : _animators) star->PlayAt(kDark, 0);
    co_await WaitSeconds(_timeBetweenStarsAnimations);
  }
  // Stops at the number of animators if the amount is larger. Three stars 0.1 seconds apart take
  // 0.3 seconds, and the pause below then makes it 1.3.
  for (int i = 0; i < starsAmount && i < std::ssize(_animators); ++i) {
    _animators[i]->Play(kLit);
    if (_timeBetweenStarsAnimations > 0) co_await WaitSeconds(_timeBetweenStarsAnimations);
  }
  co_await WaitSeconds(1);
  Rate(starsAmount);
}

void RateUsPopUpController::Rate(int starsAmount) {
  const std::string subject = Format("I rate Curavale with {0} stars, because", starsAmount);
  // With a requirement of 5, four stars open the mail and five the store. The subject is escaped
  // because its spaces and comma do not belong raw in a link.
  Slot<Device>().OpenUrl(starsAmount < _starRequiredToStoreRate
                             ? "mailto:" + _feedbackAddress + "?subject=" + EscapeUrl(subject)
                             : _storePageUrl);
  Profile().SetRated();
  SaveProfile();
  CloseSelf();
}

}  // namespace game
