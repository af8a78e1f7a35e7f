/*
 * Drives two confirmation pop-ups: one pays to finish a running construction or upgrade at once,
 * the other starts a room upgrade. In the rush pop-up a cost calculator reports the price and the
 * time left through callbacks, and each new price sets the buttons again. Accepting checks the
 * room and the balance once more, pays, and then runs the model's action. The upgrade pop-up works
 * out its price once in Init, compares the room's figures at this level and the next, and on
 * accepting either upgrades through the container or offers a top-up.
 */
#include "game/hospital_view/pop_ups/confirmation_pop_ups.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/time/proportional_cost_logic.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/pop_ups/department_pop_up_models.h"
#include "game/profile/profile_manager.h"
#include "game/research/topics/research_topic_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/economy/top_up_manager.h"
#include "game/store/scene/store_scene_model.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"

namespace game {

using namespace hospital_ui;

namespace {

// The general value that names the step of the story at which each room's construction is rushed for free.
constexpr std::pair<DepartmentType, GeneralDataEntriesId> kFreeRushSteps[] = {
    {DepartmentType::EXAMINATION_ROOM, GeneralDataEntriesId::ExamRoomFreeConstructionMissionIdx},
    {DepartmentType::OPERATING_ROOM, GeneralDataEntriesId::OpRoomFreeConstructionMissionIdx},
    {DepartmentType::WARD, GeneralDataEntriesId::WardFreeConstructionMissionIdx},
    {DepartmentType::BREAK_ROOM, GeneralDataEntriesId::BreakRoomFreeConstructionMissionIdx},
};

// A figure that does not change loses the colour of a gain.
void ShowChange(const Ref<Text>& current, const Ref<Text>& upgraded, const std::string& before,
                const std::string& after) {
  current->SetText(before);
  upgraded->SetText(after);
  // The texts are compared as they are shown, so a difference that the formatting drops counts as
  // no change.
  if (before == after) upgraded->color = Color{1, 1, 1, 1};
}

}  // namespace

void RushConfirmationPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _notEnoughCurrencyButton, _countDownTimer, _rushProcessCostLabel, _rushProcessCostLabelOnButton,
         _rushProcessCostCalculator, _rushProcessConfirmationAcceptText, _closePopUpButtonKey, _costImage,
         _currencySprite);
}

// The order matters: _isFreeRush is settled before the calculator starts, because UpdateRushCost
// reads it with each price, and the calculator's callbacks are set before its Init.
void RushConfirmationPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  _popUpModel = std::dynamic_pointer_cast<RushConfirmationPopUpModel>(model);
  model->onAcceptAction = {this, &RushConfirmationPopUpController::OnDoRush};
  PopUpController::Init(model);
  SetButtonLabel(0, Translate(_rushProcessConfirmationAcceptText));
  SetButtonLabel(1, Translate(_closePopUpButtonKey));
  _isFreeRush = IsFreeRush();
  // Only a free rush needs the start time, since OnDoRush uses it just for the tutorial report of
  // such a rush.
  if (_isFreeRush) _tutorialStepStartTime = TimeManager::Now();

  ProportionalCostLogic& calculator = *_rushProcessCostCalculator;
  calculator.UpdateCostAction = {this, &RushConfirmationPopUpController::UpdateRushCost};
  calculator.UpdateSecondsAction = {this, &RushConfirmationPopUpController::UpdateProcessCountdown};
  // The pop-up closes itself through the calculator's end action, as there is then nothing left to
  // rush.
  calculator.EndAction = {this, &PopUpController::CloseSelf};
  calculator.Init(_popUpModel->ProcessTotalTime, _popUpModel->ProcessRemainingTime, _popUpModel->ValueForRushingPerHour,
                  _popUpModel->ValueForRushingType);
  OverrideButtonsConfigurationForFTUE();
}

// Only a construction can be free, not an upgrade. The ambulance department is free in the main
// hospital as long as no finished one is owned there. The rooms in kFreeRushSteps are free only at
// exactly their step: if the ward's value were 40, a ward would cost nothing at thread 40 but the
// usual price at 39 or 41.
bool RushConfirmationPopUpController::IsFreeRush() const {
  if (_popUpModel->DepartmentState != DepartmentState::OnConstruction) return false;
  const DepartmentType type = _popUpModel->DepartmentType;
  if (type == DepartmentType::AMBULANCE_DEPT) {
    return HospitalMainViewController::IsActiveHospital(Constants::MAIN_HOSPITAL_ID) &&
           Profile().GetOwnedRoomAmountNotInConstruction(type, Constants::MAIN_HOSPITAL_ID) == 0;
  }
  const int thread = ProfileManager::Instance()->GetMainNarrativeThread();
  for (const auto& [freeType, valueId] : kFreeRushSteps) {
    const auto step = Design().GeneralDataMap.Get(valueId);
    // A step without a general value is skipped, so absent data means that the rush is paid for.
    if (freeType != type || !step || step->intvalue != thread) continue;
    GameLog::LogFormat("This rush is for free! DepartmentType: {0}, MissionIdx: {1}", type, thread);
    return true;
  }
  return false;
}

// A free rush is stored as a price of 0, so the balance checks and Pay need no special case. Only
// the text differs: it names the offer where the amount would be. The buttons come last because
// they depend on the new price and currency.
void RushConfirmationPopUpController::UpdateRushCost(int price, CurrencyTypes currency) {
  _rushProcessCost = _isFreeRush ? 0 : price;
  _rushProcessCostType = currency;
  const std::string text =
      _isFreeRush ? Translate("DepartmentMenus/PopUp_FreeOffer") : Constants::GetCultureLocalizedAmount(price);
  _rushProcessCostLabel->SetText(text);
  _rushProcessCostLabelOnButton->SetText(text);
  ShowCurrency(_costImage, _currencySprite, currency);
  UpdateButtons();
}

void RushConfirmationPopUpController::UpdateProcessCountdown(TimeSpan timeLeft) {
  Constants::formatTimeAndSetText(_countDownTimer, timeLeft, true);
}

void RushConfirmationPopUpController::UpdateButtons() {
  // A balance equal to the price is enough: 5 covers 5, and the button to accept and the one for
  // missing currency are never shown together.
  const bool canPay = BalanceOf(_rushProcessCostType) >= _rushProcessCost;
  _buttonObjects[PopUpButtonIndexes::ACCEPT]->SetActive(canPay);
  _notEnoughCurrencyButton->SetActive(!canPay);
}

void RushConfirmationPopUpController::OverrideButtonsConfigurationForFTUE() { ApplyStoryGating(*this); }

void RushConfirmationPopUpController::OnDoRush() {
  // Nothing is charged if the room is gone, has left the state for which the pop-up was opened, or
  // has no time remaining.
  const auto room = _popUpModel->DepartmentObjectLogic;
  // The builders may have been quicker, even if nobody has noticed yet.
  if (!room || room->state != _popUpModel->State) return;
  if (room->container->GetCurrentProcessRemainingTime() <= TimeSpan::Zero()) return;
  // Checked again at the click, since the price and the balance can both have changed after the
  // buttons were drawn. If the balance is short, the store opens for that currency and the rush
  // does not happen.
  if (BalanceOf(_rushProcessCostType) < _rushProcessCost) {
    OpenStore(StoreModel(_popUpModel->sceneController, _rushProcessCostType));
    return ReportClick("FIPU_002");
  }
  // Stopped before paying, because the price callback would otherwise go on changing
  // _rushProcessCost.
  _rushProcessCostCalculator->StopUpdating();
  ReportClick("FIPU_003");
  // Paid before the rush itself: Pay reports the room's current level plus one as its target,
  // which is only right while the upgrade is still unfinished.
  Pay();
  _popUpModel->OnDoRushAction();
  // Reported only when the free ambulance construction is rushed during that tutorial mission,
  // with the time since the pop-up opened.
  if (AnalyticsManager::isTutorialStepVorluMissionActive() && _isFreeRush &&
      _popUpModel->DepartmentType == DepartmentType::AMBULANCE_DEPT) {
    AnalyticsManager::GeneralTutorialStepVorlu("190", "RushBuilding", "180", "BuildAmbulanceDepartment",
                                               TimeManager::Now() - _tutorialStepStartTime);
  }
  // Saved last, so that the stored profile holds both the payment and the result of the rush.
  SaveProfile();
}

// Builds the two labels that go with the payment: where it was spent and for what reason. A
// construction keeps the plain room name, while an upgrade adds the level that it leads to.
void RushConfirmationPopUpController::Pay() {
  const auto room = _popUpModel->DepartmentObjectLogic;
  std::string location = room->GetDepartmentAnalyticEventName();
  std::string details;
  if (_popUpModel->State == DepartmentState::OnConstruction) {
    details = Constants::REASON_DEPARTMENT_CONSTRUCTION;
  } else if (_popUpModel->State != DepartmentState::Upgrading) {
    // An unexpected state costs only the reason text: it is logged and the payment still goes
    // through.
    GameLog::LogError("Wrong department state for rushing analytics state!!");
  } else if (room->profileDepartmentData->IsUpgradingPerk) {
    // Names the level being reached: a room at perk level 2 adds _PERKLEVEL_3.
    location += "_PERKLEVEL_" + std::to_string(room->currentPerkLevel + 1);
    details = Constants::REASON_DEPARTMENT_UPGRADE_PERK;
  } else {
    location += "_LEVEL_" + std::to_string(room->currentLevel + 1);
    details = Constants::REASON_DEPARTMENT_UPGRADE;
  }
  // For an expansion floor this replaces whichever reason was chosen above; the location stays as
  // built.
  if (_popUpModel->DepartmentType == DepartmentType::EXPANSION_FLOOR) details = Constants::REASON_HOSPITAL_EXPANSION;
  PayForRush(_rushProcessCostType, _rushProcessCost, location, details);
}

void UpgradeConfirmationPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _roomPicture, _statsContainer, _notEnoughCurrencyButton, _upgradeCostLabel, _upgradeCostLabelOnButton,
         _upgradeCostGradient, _upgradeTimeCostLabel, _upgradeCostImage, _currencySprite,
         _upgradeConfirmationAcceptText);
  FIELDS(fields, _currentStaffValue, _upgradedStaffValue, _currentTimeValue, _upgradedTimeValue, _poolCapContainer,
         _poolCapTitle, _currentPoolCap, _upgradedPoolCap, _researchTopicsContainer, _researchTopicsCurrent,
         _researchTopicsUpgraded);
  // May be missing, so ShowPriceAndDuration tests it before use.
  OPTIONAL_FIELDS(fields, _upgradeTimeCostGradient);
  METHODS(fields, OnGoToShop);
}

// Sets the handlers on the model before the base class receives it. After that the texts are
// filled in, and UpdateButtons comes after ShowPriceAndDuration because it needs the price and the
// currency.
void UpgradeConfirmationPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  _popUpModel = std::dynamic_pointer_cast<UpgradeConfirmationPopUpModel>(model);
  // The false means that this pop-up raises the room's level and not its perk.
  model->onAcceptAction = {this, [this] { OnDoUpgrade(false); }};
  model->onDeclineAction = [] { Decline("UPPU_002"); };
  // Closing reports the same event as declining, so the two count alike.
  model->onCloseAction = [] { ReportClick("UPPU_002"); };
  PopUpController::Init(model);

  _titleText->SetText(fmt::format("{} | {} {}", Translate(_popUpModel->CurrentDepartmentConfigData->namelocalizedkey),
                                  Translate("MissionList/Mission_Room_Level"),
                                  _popUpModel->CurrentDepartmentData->Level));
  _roomPicture->SetPicture(hospital_ui::PictureOf(_popUpModel->CurrentDepartmentData->Type));
  UpdateDescriptionText();
  ShowPriceAndDuration();
  SetButtonLabel(0, Translate(_upgradeConfirmationAcceptText));
  SetButtonLabel(1, Translate(Localization::Constants().CancelKey));
  UpdateButtons();
}

// GetUpgradePrice returns its results in _doUpgradeCost and upgradeCurrencyType, which the
// buttons, OnDoUpgrade and OnGoToShop all read afterwards. The false asks for the price of a room
// level, where the perk page passes true.
void UpgradeConfirmationPopUpController::ShowPriceAndDuration() {
  const auto record = _popUpModel->CurrentDepartmentData;
  const std::string& hospitalId = _popUpModel->SceneController->hospitalId;
  DepartmentsHelper::GetUpgradePrice(record->Type, Profile().GetDepartmentInstanceNumber(record), hospitalId,
                                     _popUpModel->CurrentDepartmentObjectLogic->currentLevel, false, _doUpgradeCost,
                                     upgradeCurrencyType);
  _upgradeCostGradient->SetEnabled(DepartmentsHelper::GetCurrentLowerCostPerkValue(upgradeCurrencyType, hospitalId) >
                                   0);
  _upgradeCostLabel->SetText(Constants::GetCultureLocalizedAmount(_doUpgradeCost));
  // Taken from the first label, so that the amount on the button cannot differ from the one above
  // it.
  _upgradeCostLabelOnButton->SetText(_upgradeCostLabel->GetText());
  ShowCurrency(_upgradeCostImage, _currencySprite, upgradeCurrencyType);

  const float seconds =
      DepartmentObjectLogic::getUpgradeDelay(*_popUpModel->CurrentDepartmentConfigData, record->Level, hospitalId);
  Constants::formatTimeAndSetText(_upgradeTimeCostLabel, TimeSpan::FromSeconds(seconds));
  if (_upgradeTimeCostGradient) _upgradeTimeCostGradient->SetEnabled(BuildsFaster(hospitalId));
}

// Each figure is shown for this level and the next, so a room at level 2 compares 2 with 3. The
// logic type picks the lines: research shows topics in place of cycle and pool, an energy
// regenerator shows its cycle but no pool, and other rooms show the cycle and, if they have one,
// the pool.
void UpgradeConfirmationPopUpController::UpdateDescriptionText() {
  const DepartmentDataEntry& row = *_popUpModel->CurrentDepartmentConfigData;
  const int level = _popUpModel->CurrentDepartmentData->Level;
  const auto slotsAt = [&](int at) { return std::to_string(DepartmentObjectLogic::getStaffSlots(row, at)); };
  ShowChange(_currentStaffValue, _upgradedStaffValue, slotsAt(level), slotsAt(level + 1));
  if (row.departmentlogictype == DepartmentLogicType::Research) return initializeResearchDepartmentInfo();

  initializeCycleInfo(level, level + 1);
  if (row.departmentlogictype == DepartmentLogicType::EnergyRegenerator) return _poolCapContainer->SetActive(false);
  initializePoolInfo(level, level + 1);
}

// The room's logic is asked for the ideal cycle at each level, so the next level's time is known
// before the upgrade takes place.
void UpgradeConfirmationPopUpController::initializeCycleInfo(int level, int nextLevel) {
  const auto cycleAt = [&](int at) {
    return Constants::formatTime(
        TimeSpan::FromSeconds(_popUpModel->CurrentDepartmentObjectLogic->GetIdealWorkingCycleTime(at, false)), false,
        true);
  };
  ShowChange(_currentTimeValue, _upgradedTimeValue, cycleAt(level), cycleAt(nextLevel));
}

void UpgradeConfirmationPopUpController::initializePoolInfo(int level, int nextLevel) {
  const DepartmentDataEntry& row = *_popUpModel->CurrentDepartmentConfigData;
  const std::string caption = DepartmentObjectLogic::getPoolCapacityName(row);
  // An empty caption means that this room has no pool to show, so the whole container is hidden.
  if (caption.empty()) return _poolCapContainer->SetActive(false);
  _poolCapTitle->SetText(Translate(caption));
  const auto capacityAt = [&](int at) { return std::to_string(DepartmentObjectLogic::getPoolCapacity(row, at)); };
  ShowChange(_currentPoolCap, _upgradedPoolCap, capacityAt(level), capacityAt(nextLevel));
}

void UpgradeConfirmationPopUpController::initializeResearchDepartmentInfo() {
  // Only the first line of the statistics is kept; the cycle and pool figures are not filled in
  // for research rooms.
  for (const Ref<Object>& line : _statsContainer->Children()) line->SetActive(line->SiblingIndex() == 0);
  // Comes after the loop, so that the loop cannot hide the container again if it is one of those
  // lines.
  _researchTopicsContainer->SetActive(true);
  // Counts the topics that are valid now or would be at the next level. It goes through all topic
  // ids each time, and here it runs once for each of the two figures.
  const auto validTopics = [](bool atNextLevel) {
    return std::to_string(std::ranges::count_if(Design().ResearchTopicDataMap.Keys(), [&](const std::string& id) {
      return ResearchTopicManager::Instance()->IsResearchTopicValid(id, atNextLevel);
    }));
  };
  _researchTopicsCurrent->SetText(validTopics(false));
  _researchTopicsUpgraded->SetText(validTopics(true));
}

// Missing cash can be topped up, so it keeps the accept button.
void UpgradeConfirmationPopUpController::UpdateButtons() {
  // With a price of 100 and a balance of 40, soft currency still lets the player accept, and
  // OnDoUpgrade then offers the top-up. Another currency shows the button for missing currency in
  // place of accept.
  const bool canAccept =
      upgradeCurrencyType == CurrencyTypes::SoftCurrency || BalanceOf(upgradeCurrencyType) >= _doUpgradeCost;
  _buttonObjects[PopUpButtonIndexes::ACCEPT]->SetActive(canAccept);
  _notEnoughCurrencyButton->SetActive(!canAccept);
}

// The flag is passed on to UpgradeRoom, and the accept action set in Init gives false. If the
// balance is short, the top-up is shown and no upgrade is started by this call.
void UpgradeConfirmationPopUpController::OnDoUpgrade(bool isPerkUpgrade) {
  PlaySound(AudioEventsType::ButtonAccept_A);
  if (const int balance = BalanceOf(upgradeCurrencyType); balance < _doUpgradeCost) {
    TopUpManager::Instance()->ShowTopUp(_doUpgradeCost, balance, _popUpModel, false);
  } else {
    _popUpModel->CurrentDepartmentContainer->UpgradeRoom(isPerkUpgrade);
  }
  // The click is reported in both cases, so the event counts acceptances and not upgrades that
  // were started.
  ReportClick("UPPU_001");
}

void UpgradeConfirmationPopUpController::OnGoToShop() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  // The store gets this pop-up's model, the scene controller and the currency of the price. The
  // call comes before CloseSelf, while the pop-up is still open.
  OpenStoreAndReturnTo(_popUpModel, _popUpModel->SceneController, upgradeCurrencyType);
  CloseSelf();
  ReportClick("UPPU_003");
}

}  // namespace game
