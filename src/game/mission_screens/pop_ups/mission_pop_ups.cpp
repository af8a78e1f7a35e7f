/*
 * Runs the pop-ups for rushing a passive mission, for the end of a season and for a weekly
 * challenge reward, plus the animated reward box of that challenge. In the rush pop-up, a cost
 * calculator drives the price and the countdown through callbacks, and accepting charges the last
 * price before handing the mission to the manager that owns it. The season pop-up loads its
 * banners in a routine and starts its animation after them. Each controller casts the general
 * model to its own type, so it must be opened with the matching model.
 */
#include "game/mission_screens/pop_ups/mission_pop_ups.h"

#include "engine/animation/tween.h"
#include "engine/assets/localization.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/proportional_cost_logic.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/time/web_request_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/live_events/staff_training/staff_training_event_mission_manager.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/store/scene/store_scene_model.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"

namespace game {

std::shared_ptr<RushPassiveMissionPopUpModel> RushPassiveMissionPopUpModel::For(
    std::shared_ptr<ProfileProcessingPassiveMissionData> mission, TimeSpan timePassed, TimeSpan timeTotal) {
  const auto bundle = GameData::Bundles()->Item("RushPassiveMissionPerHour");
  // Under two seconds left means no offer: with 3600 in total, 3599 passed gives null and 3598
  // still gives a model. A mission already past its end has a negative rest and gives null too.
  if (!bundle || (timeTotal - timePassed).TotalSeconds() < 2) return nullptr;
  const auto model = std::make_shared<RushPassiveMissionPopUpModel>();
  // Both model fields are filled through references. The event flags and the scene controller keep
  // their defaults here, so the caller sets them where they apply.
  bundle->BundlePrice(model->ValueForRushingPerHour, model->ValueForRushingType);
  model->ProcessTotalTime = static_cast<float>(timeTotal.TotalSeconds());
  model->ProcessRemainingTime = timeTotal - timePassed;
  model->passiveMission = std::move(mission);
  return model;
}

void RushPassiveMissionPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _notEnoughCurrencyButton, _rushTutorialArrow, _countDownTimer, _rushProcessCostLabel,
         _rushProcessCostLabelOnButton, _rushProcessCostCalculator, _rushProcessConfirmationAcceptText,
         _closePopUpButtonKey, _costImage, _currencySprite, _disabledButtonsForRushTutorial);
}

void RushPassiveMissionPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  _popUpModel = std::static_pointer_cast<RushPassiveMissionPopUpModel>(model);
  // The action and the button text go into the model before the base Init receives it.
  model->onAcceptAction = {this, &RushPassiveMissionPopUpController::OnDoRush};
  model->buttonAcceptTextKey = _rushProcessConfirmationAcceptText;
  PopUpController::Init(model);
  SetButtonLabel(1, Translate(_closePopUpButtonKey));
  // One mission, named in the design data, is rushed for free. This must be known before the
  // calculator starts, because UpdateRushCost reads the flag.
  _isFreeRush = Design().GeneralValue(GeneralDataEntriesId::FreeRushPassiveMissionId).stringvalue ==
                _popUpModel->passiveMission->id;

  // The callbacks are attached before the calculator's Init, so even an update made from within it
  // reaches the labels.
  _rushProcessCostCalculator->UpdateCostAction = {this, &RushPassiveMissionPopUpController::UpdateRushCost};
  _rushProcessCostCalculator->UpdateSecondsAction = {this, &RushPassiveMissionPopUpController::UpdateProcessCountdown};
  _rushProcessCostCalculator->EndAction = {this, [this] { PopUps().ClosePopup(this); }};
  _rushProcessCostCalculator->Init(_popUpModel->ProcessTotalTime, _popUpModel->ProcessRemainingTime,
                                   _popUpModel->ValueForRushingPerHour, _popUpModel->ValueForRushingType);
  // Shows the remaining time right away instead of waiting for the calculator's next update.
  UpdateProcessCountdown(_popUpModel->ProcessRemainingTime);
  ApplyStoryGating(*this);
  // Not on the pop-up, which may close first and would leave the overlay up.
  PopUps().StartRoutine(CheckNetworkConnectionRoutine());
}

void RushPassiveMissionPopUpController::SetForceRushForTutorial(bool enabled) {
  _rushTutorialArrow->SetActive(enabled);
  // Enabling the tutorial locks these buttons, and disabling it makes them all usable again,
  // whatever their state was before.
  for (const Ref<Button>& button : _disabledButtonsForRushTutorial) button->interactable = !enabled;
}

// Keeps the price that OnDoRush will charge, so label and charge agree. For a free rush the
// calculated cost is dropped and a translated text replaces the number.
void RushPassiveMissionPopUpController::UpdateRushCost(int newCost, CurrencyTypes costType) {
  _rushProcessCost = _isFreeRush ? 0 : newCost;
  _rushProcessCostType = costType;
  const std::string price = _isFreeRush ? Translate(c_freeRushKey) : Constants::GetCultureLocalizedAmount(newCost);
  _rushProcessCostLabel->SetText(price);
  _rushProcessCostLabelOnButton->SetText(price);
  for (const Ref<Image>& image : _costImage) image->SetPicture(CurrencyPicture(_currencySprite, costType));
  // Exactly one of the two buttons shows. With a price of 40 and a balance of 30, the accept
  // button gives way to the one for too little currency; at a balance of 40 it comes back.
  _buttonObjects.at(0)->SetActive(CanAfford());
  _notEnoughCurrencyButton->SetActive(!CanAfford());
}

void RushPassiveMissionPopUpController::UpdateProcessCountdown(TimeSpan timeRemaining) {
  _countDownTimer->SetText(Constants::formatTime(timeRemaining, true));
}

bool RushPassiveMissionPopUpController::CanAfford() const {
  return BalanceOf(_rushProcessCostType) >= _rushProcessCost;
}

Routine RushPassiveMissionPopUpController::CheckNetworkConnectionRoutine() {
  InitializationManager::Instance()->ShowServerLoadingOverlay();
  co_await WebRequestManager::Instance()->connectionTest();
  // The overlay comes down before the test for a closed pop-up, since returning first would leave
  // it covering the game.
  InitializationManager::Instance()->HideServerLoadingOverlay();
  // The pop-up may have closed during the wait, so its life is checked before anything else is
  // done with it.
  if (!IsAlive() || !WebRequestManager::Instance()->ServerIsOffline) co_return;
  const auto model = std::make_shared<InternetNotConnectedPopUpModel>();
  model->onDeclineAction = PopUpManager::CloseCurrentAction();
  // Declining closes the connection message and, through this added step, the rush pop-up beneath
  // it as well.
  model->onDeclineAction.Add(this, [this] { PopUps().ClosePopup(this); });
  PopUps().ShowPopUp(model);
}

void RushPassiveMissionPopUpController::OnDoRush() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  const DateTime end = _popUpModel->passiveMission->startTime.AddSeconds(_popUpModel->ProcessTotalTime);
  // A mission that has run its full time costs nothing more. If it started at 10:00 and takes 3600
  // seconds, a tap from 11:00 on is ignored.
  if (TimeManager::Now() >= end) return;
  if (!CanAfford()) {
    // The balance is tested again at the moment of the tap. If it is too low, the store opens for
    // the missing currency and nothing is charged.
    OpenStoreFor(_rushProcessCostType, _popUpModel->sceneController);
    return;
  }
  // Stops the calculator first, so that the price cannot change between the charge and rushAction,
  // which passes the same amount on.
  _rushProcessCostCalculator->StopUpdating();
  // The amount is negated because Balance takes a change: a price of 40 is booked as -40, and a
  // free rush as 0.
  GameData::Currencies()
      ->Item(_rushProcessCostType)
      ->Balance(-_rushProcessCost, PlayerDataUpdateReasons::Rush, _popUpModel->passiveMission->id, "Passive Mission");
  rushAction();
}

// Expects the charge to have been made already. The event flag is tested first and wins if both
// flags are set. Only the ordinary manager is told the price and currency. The save at the end
// covers the charge and the rush together, on all three paths.
void RushPassiveMissionPopUpController::rushAction() {
  if (_popUpModel->isEventMission) {
    MissionEventMissionManager::Instance()->rushPassiveMission(_popUpModel->passiveMission);
  } else if (_popUpModel->isTrainingEventMission) {
    StaffTrainingEventMissionManager::Instance()->rushPassiveMission(_popUpModel->passiveMission);
  } else {
    PassiveMissionManager::Instance()->rushPassiveMission(_popUpModel->passiveMission, _rushProcessCost,
                                                          _rushProcessCostType);
  }
  SaveProfile();
}

void MissionSeasonEndController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _animator, _titleSeasonNew, _bannerSeasonNew, _bannedSeasonFinished, _debugSeasonFinishedName,
         _debugSeasonNewName);
}

void MissionSeasonEndController::Init(std::shared_ptr<PopUpModel> model) {
  model->titleTextKey = Localization::Constants().SeasonPopUpTitleCompleted;
  model->buttonAcceptTextKey = Localization::Constants().NextKey;
  // Accepting and declining do the same thing here, as there is nothing to choose.
  model->onAcceptAction = model->onDeclineAction = {this, &MissionSeasonEndController::onClosePopUpButton};
  PopUpController::Init(model);
  // The model must be stored before the routine starts, because the routine reads it from this
  // member.
  _seasonEndModel = std::static_pointer_cast<MissionSeasonEndPopUpModel>(model);
  StartRoutine(ConfigureSeasons());
}

void MissionSeasonEndController::checkForDebugConfigurationOverride() {
  if (!_seasonEndModel->EnabledFromDebugMenu) return;
  const auto& seasons = Design().MissionSeasonsDataMap;
  _seasonEndModel->FinishedSeason = seasons.Get(_debugSeasonFinishedName);
  if (!_debugSeasonNewName.empty()) _seasonEndModel->NewSeason = seasons.Get(_debugSeasonNewName);
}

void MissionSeasonEndController::onClosePopUpButton() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  PopUps().ClosePopup(this);
}

Routine MissionSeasonEndController::ConfigureSeasons() {
  using Loader = AssetLoaderAsyncOperation;
  // The local copy shares ownership of the model, which keeps it alive while the loads below are
  // awaited.
  const auto model = _seasonEndModel;
  if (const auto finished = model->FinishedSeason) {
    // The label's current text is the pattern, and the season's title is put into it. The result
    // replaces the pattern, so this works once per opening.
    _titleText->SetText(Format(_titleText->GetText(), Translate(finished->title)));
    co_await Loader::LoadAssetOntoImage(_bannedSeasonFinished, finished->imgpathseasoncompletebanner,
                                        Loader::NULL_AB_NAME);
  }
  if (const auto next = model->NewSeason) {
    _titleSeasonNew->SetText(Translate(next->title));
    co_await Loader::LoadAssetOntoImage(_bannerSeasonNew, next->imgpathseasoncompletebanner, Loader::NULL_AB_NAME);
  }
  // The trigger waits for both loads, so the animation does not start before they are done.
  // Without a following season it takes the other branch, and the new season's widgets are left as
  // they were.
  _animator->SetTrigger(model->NewSeason ? "HasNewSeason" : "NoMoreSeasons");
}

void WeeklyChallengeRewardPopupController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _cashValueText, _goldenheartsTextValue);
}

void WeeklyChallengeRewardPopupController::Init(std::shared_ptr<PopUpModel> model) {
  // The cast is unchecked, so the model has to be a WeeklyChallengeRewardPopUpModel.
  const auto& reward = static_cast<const WeeklyChallengeRewardPopUpModel&>(*model);
  _cashValueText->SetText(std::to_string(reward.CashValue));
  _goldenheartsTextValue->SetText(std::to_string(reward.GoldenHeartsValue));
}

void WeeklyChallengeRewardItem::Show(bool isOpen, bool isWaiting) {
  // Running tweens are stopped before the state is set, otherwise they would go on changing the
  // objects.
  Tween::CancelAll(_sunburst);
  Tween::CancelAll(_rewardBoxClosed);
  // The pulse can be stopped halfway, for instance at 1.1, so the box is put back to its normal
  // size.
  _rewardBoxClosed->scale = Vec3(1);
  _rewardBoxClosed->SetActive(!isOpen);
  _rewardBoxOpened->SetActive(isOpen);
  _sunburst->SetActive(isWaiting);
}

void WeeklyChallengeRewardItem::SetWaitingState() {
  // This has to come first, because Show cancels the tweens on both objects and would end the ones
  // started below.
  Show(false, true);
  // A full turn ends where it began and the speed is even, so the loop shows no jump.
  Tween::RotateBy(_sunburst, {0, 0, -360}, 10).SetEase(Ease::Linear).SetLoop(LoopType::Loop);
  // The box swells from 1 to 1.2 in width and height and shrinks back the same way, without end
  // until Show cancels it.
  Tween::Scale(_rewardBoxClosed, {1.2f, 1.2f, 1}, 0.5f).SetLoop(LoopType::PingPong);
}

}  // namespace game
