/*
 * Fills the department information pop-up, in a general form and in a break room form with a row
 * per staff slot. Init casts the model, writes the title, name and picture, then chooses between
 * two paths: a room closed for works gets a countdown, another gets its status and work figures.
 * The break room class joins in through the virtual description methods that this path calls, and
 * from then on its OnUpdate redraws energy. The methods all read the shared _popUpModel, so
 * nothing else may run before Init has set it.
 */
#include "game/hospital_view/pop_ups/department_info_pop_up_controller.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/time/time_label_logic.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/boosts/game_boost_status.h"
#include "game/hospital_sim/boosts/perks_helper.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/rooms/energy_regenerator_room.h"
#include "game/hospital_sim/rooms/research_department_room.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"
#include "game/hospital_view/pop_ups/department_pop_up_models.h"
#include "game/profile/local_profile_data.h"
#include "game/research/screens/boost_indicator_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/staff/slots/staff_boost_hud_handler.h"
#include "game/staff/slots/staff_slot_controller.h"
#include "game/store/scene/store_scene_model.h"

namespace game {

using namespace hospital_ui;

namespace {

// Shown in place of a figure when there is none to give, so that a label doesn't keep its earlier
// text.
constexpr const char* kNoValue = "-";

// A room without staff has no cycle.
void ShowCycle(const Ref<Text>& label, TimeSpan cycle) {
  // Zero and negative times both give the dash, so the formatter sees positive times only.
  if (cycle <= TimeSpan::Zero()) return label->SetText(kNoValue);
  Constants::formatTimeAndSetText(label, cycle);
}

}  // namespace

// The break room's scene has none of the work figures.
void DepartmentInfoPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _roomPicture, _departmentName, _departmentStatus, _activeInfoContainer, _onPendingProcessInfoContainer,
         _onPendingProcessTimerValue, _cycleTimeBoostReward, _departmentPerkContainer, _perkTypeTitle, _perkAmount);
  // Code that also runs for a break room must keep away from these fields. They are used in the
  // general setWorkCycleDescription, which the break room class replaces without calling it, and
  // in the research method.
  OPTIONAL_FIELDS(fields, _extraInfoContainer, _extraInfoCurrentValue, _extraInfoTotalValue, _staffValue,
                  _earningContainer, _earningTitle, _earningValue, _dischargingContainer, _dischargingValue,
                  _attractingContainer, _attractingValue);
  OPTIONAL_FIELDS(fields, _energyConsumptionContainer, _energyConsumptionValue, _boostTypeContainer, _boostTypeText,
                  _boostPercentage, _boostPercentageText, _boostTimeRemaining, _boostTimeRemainingText,
                  _earningsBoostReward);
  METHODS(fields, OnGoToShop, OnUpgradeButton);
}

void DepartmentInfoPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  // The model must be a DepartmentInfoPopUpModel with its config row set. The cast gives null for
  // another type, and the next line already reads through the result.
  _popUpModel = std::dynamic_pointer_cast<DepartmentInfoPopUpModel>(model);
  const DepartmentDataEntry& row = *_popUpModel->CurrentDepartmentConfigData;
  _titleText->SetText(Translate("DepartmentInfo/Info_Menu_Title"));
  _departmentName->SetText(InColourOf(row.departmentlogictype, Translate(row.namelocalizedkey)));
  _roomPicture->SetPicture(hospital_ui::PictureOf(row.departmenttype));
  // Calls virtual methods that read _popUpModel, so it has to come after the cast above.
  setInfoDescriptionForDepartment(row.departmentlogictype);
  setDepartmentPerkInfo(row.departmenttype);

  SetButtonLabel(0, Translate(Localization::Constants().ConfirmKey));
  // A scene may have a single button. The second one is labelled only where it exists, and shown
  // only when the pop-up was opened from the player tab.
  if (_buttonTextLabels.size() >= 2) {
    SetButtonLabel(1, Translate("Upgrade"));
    _buttonObjects[1]->SetActive(_popUpModel->CalledFromPlayerTab);
  }
  _onAcceptAction = {this, &DepartmentInfoPopUpController::OnButtonAccept};
  _onCloseAction = model->onCloseAction;
}

void DepartmentInfoPopUpController::OnButtonAccept() {
  PlaySound(AudioEventsType::ButtonAccept_D);
  PopUps().CloseCurrentPopUp();
}

void DepartmentInfoPopUpController::OnGoToShop() {
  PlaySound(AudioEventsType::ButtonAccept_D);
  OpenStore(StoreModel(ActiveHospital()));
  PopUps().CloseCurrentPopUp();
  ReportClick("BEPU_003");
}

// A room that cannot grow leads to the store, where another is sold.
void DepartmentInfoPopUpController::OnUpgradeButton() {
  const auto room = _popUpModel->CurrentDepartmentObjectLogic;
  // OnGoToShop closes the pop-up itself, so this path returns before CloseSelf.
  if (!room->CanUpgrade()) return OnGoToShop();
  const bool isBusy = room->IsClosedForWorks();
  // The order of the test matters: for a busy room the upgrade pop-up is not even tried. The limit
  // pop-up thus appears when the room is busy or when the attempt answers false.
  if (isBusy || !DepartmentGroupMenuLogic::TryShowUpgradePopUp(room))
    room->getSceneController()->ShowUpgradeLimitPopup();
  CloseSelf();
}

// Writes the status line and picks which of two containers is visible, the work figures or the
// countdown. The calls that answer a status text for pending works also start the countdown, so
// they are needed for more than their text.
void DepartmentInfoPopUpController::setInfoDescriptionForDepartment(DepartmentLogicType kind) {
  const auto room = _popUpModel->CurrentDepartmentObjectLogic;
  const bool isPending = room->IsClosedForWorks();
  std::string status;
  if (isPending) {
    // Works are either an upgrade or, for whatever other state, a construction. The two differ in
    // the start time they count from.
    status = room->state == DepartmentState::Upgrading ? setOnUpgradeDescription() : setOnConstructionDescription();
  } else {
    const RoomDiagnosticWarning warning = room->GetLastDiagnosticWarning();
    // Max means that there is no warning, and then the last diagnostic status is used instead.
    // With Max and a status of StaffEnergy the staff energy text appears; with Max in both, the OK
    // text does.
    status = getDepartmentWorkStatus(warning == RoomDiagnosticWarning::Max ? room->GetLastDiagnosticStatus() : warning,
                                     kind);
    // Skipped during works, so a break room's staff list stays empty then.
    setWorkCycleDescription(kind);
  }
  _departmentStatus->SetText(Format(Translate("DepartmentInfo/Info_Menu_Status_Desc"), InColourOf(kind, status)));
  _activeInfoContainer->SetActive(!isPending);
  _onPendingProcessInfoContainer->SetActive(isPending);
  // Runs last because it switches off the lines of the active container that a laboratory doesn't
  // use, whatever the steps above did to them.
  if (kind == DepartmentLogicType::Research) setInfoForResearchDepartmentType();
}

std::string DepartmentInfoPopUpController::getDepartmentWorkStatus(RoomDiagnosticWarning warning,
                                                                   DepartmentLogicType kind) {
  // A laboratory's state depends on boosts alone, so the warning is ignored for it.
  if (kind == DepartmentLogicType::Research) {
    return Translate(BoostIndicatorManager::Instance()->isAnyBoostActive ? "ResearchDepartment/OnGoingResearch_Status"
                                                                         : "ResearchDepartment/Idle_Status");
  }
  switch (warning) {
    using enum RoomDiagnosticWarning;
    // Being full means something else by kind: a patient generator has its own text, and the other
    // kinds get the one about beds.
    case Capacity:
      return Translate(kind == DepartmentLogicType::PatientGenerator ? "DepartmentInfo/Work_status_Full"
                                                                     : "DepartmentInfo/Work_status_Beds");
    case Function: return Translate("DepartmentInfo/Work_status_Patients");
    case StaffEfficiency:
    case StaffEmpty: return Translate("DepartmentInfo/Work_status_Staff");
    case StaffEnergy: return Translate("DepartmentInfo/Work_status_Staff_Energy");
    case Max: return Translate("DepartmentInfo/Work_status_OK");
    // A warning without a text of its own leaves the status empty inside the formatted line.
    default: return "";
  }
}

// Turns a start stamp and a length into the two ends of the countdown. A start of 10:00:00 with 90
// seconds ends at 10:01:30, however late the pop-up is opened.
void DepartmentInfoPopUpController::StartCountdown(int64_t startFileTime, float seconds) {
  const DateTime start = DateTime::FromFileTimeUtc(startFileTime);
  _onPendingProcessTimerValue->Init(start, start.AddSeconds(seconds));
}

std::string DepartmentInfoPopUpController::setOnConstructionDescription() {
  // The length is the total time, not the time left, because it is added to the start of the
  // works. The upgrade version below follows the same rule.
  StartCountdown(_popUpModel->CurrentDepartmentData->ConstructionStartTime,
                 _popUpModel->CurrentDepartmentObjectLogic->GetCurrentProcessTotalTime());
  return Translate("DepartmentInfo/Construction_status");
}

std::string DepartmentInfoPopUpController::setOnUpgradeDescription() {
  StartCountdown(_popUpModel->CurrentDepartmentData->UpgradeStartTime,
                 _popUpModel->CurrentDepartmentObjectLogic->GetCurrentProcessTotalTime());
  return Translate("DepartmentInfo/Upgrade_status");
}

// Fills the lines that suit the kind of room and switches off the containers of the rest. Cash
// generators show earnings and a pool, a patient generator its attracting time and a pool, a cash
// limiter its discharging time, and a content unlocker its energy use.
void DepartmentInfoPopUpController::setWorkCycleDescription(DepartmentLogicType kind) {
  using enum DepartmentLogicType;
  const auto room = _popUpModel->CurrentDepartmentObjectLogic;
  const bool earns = kind == CashGenerator || kind == SecondaryCashGenerator;
  const bool hasPool = earns || kind == PatientGenerator;
  _staffValue->SetText(std::to_string(_popUpModel->CurrentDepartmentData->StaffData.size()));
  const TimeSpan cycle = TimeSpan::FromSeconds(room->GetWorkingCycleTime());

  if (kind == PatientGenerator) ShowCycle(_attractingValue, cycle);
  if (kind == CashLimiter) ShowCycle(_dischargingValue, cycle);
  // The sign is dropped, so a consumption of -5 is shown as 5.
  if (kind == ContentUnlocker) _energyConsumptionValue->SetText(FormatNumber(std::abs(room->getEnergyConsumption())));
  if (earns) {
    const std::string cash = InColourOf(kind, Constants::GetCultureLocalizedAmount(room->GetCashGenerated()));
    _earningTitle->SetText(Format(Translate("DepartmentInfo/Info_Menu_Desc_Earnings"), cash));
    ShowCycle(_earningValue, cycle);
  }
  if (hasPool) {
    _extraInfoContainer->SetText(
        Translate(earns ? "DepartmentInfo/Info_Menu_Desc_Earning_Pool" : "DepartmentInfo/Info_Menu_Desc_Patients"));
    _extraInfoCurrentValue->SetText(Constants::GetCultureLocalizedAmount(room->GetCurrentResourceGenerated()));
    // The slash belongs to the second label, so that the two read as current/total side by side.
    _extraInfoTotalValue->SetText("/" + Constants::GetCultureLocalizedAmount(room->GetTotalResourceCapacity()));
  }
  _attractingContainer->SetActive(kind == PatientGenerator);
  _earningContainer->SetActive(earns);
  _dischargingContainer->SetActive(kind == CashLimiter);
  _energyConsumptionContainer->SetActive(kind == ContentUnlocker);
  // The field is the caption itself despite its name, so its parent is switched to hide more than
  // the caption.
  _extraInfoContainer->object->Parent()->SetActive(hasPool);

  _earningsBoostReward->set(room->currentStaffSkillBonusFactor);
  ShowCycleBonus(room->currentStaffEmpathyBonusFactor);
}

// Gives each badge the room's total bonus and highlights it when that differs from plainBonus. The
// general pop-up passes the staff empathy factor, so a highlight tells of a bonus from elsewhere;
// the break room passes 0, so there a non-zero bonus is enough.
void DepartmentInfoPopUpController::ShowCycleBonus(float plainBonus) {
  const auto behaviour = _popUpModel->CurrentDepartmentObjectLogic->roomBehaviour;
  // Rounds to a whole percent, with halves going to the even number: 0.125 becomes 12.5, then 12,
  // then 0.12. A bonus of 0.004 becomes 0 and so isn't highlighted against 0. A room without
  // behaviour has no bonus.
  const float bonus =
      behaviour ? static_cast<float>(RoundHalfEvenToInt(behaviour->GetTotalBonusPercent() * 100)) / 100 : 0;
  for (const auto& badge : _cycleTimeBoostReward) {
    badge->set(bonus);
    badge->ShowExtraBoostHighlightContainer(!Approximately(bonus, plainBonus));
  }
}

void DepartmentInfoPopUpController::setInfoForResearchDepartmentType() {
  // Keeps the three boost lines and hides the other children, including ones added to the scene
  // later. A new laboratory line has to be named here to be seen.
  for (const Ref<Object>& line : _activeInfoContainer->Children()) {
    line->SetActive(line == _boostPercentage || line == _boostTimeRemaining || line == _boostTypeContainer);
  }
  const auto laboratory = _popUpModel->CurrentDepartmentObjectLogic->roomBehaviour.As<ResearchDepartmentRoom>();
  if (!laboratory) return;
  // Null stands for no running boost, and each label below then falls back to the dash.
  const auto boost = laboratory->IsAnyBoostActive() ? laboratory->CurrentBoost : nullptr;
  _boostTypeText->SetText(boost ? Translate(boost->boostData->boosttypedesc) : kNoValue);
  _boostPercentageText->SetText(boost ? Format("{0:0%}", boost->localEffectMultiplier()) : kNoValue);
  // The dash is written before the countdown starts on the same object. The other way round, it
  // would overwrite the running time.
  _boostTimeRemainingText->GetComponent<Text>()->SetText(kNoValue);
  if (boost) _boostTimeRemainingText->Init(boost->startTimeDt(), boost->endTime());
}

void DepartmentInfoPopUpController::setDepartmentPerkInfo(DepartmentType type) {
  const auto perk = Design().PerkEntriesDataMap.Get(Design().GetPerkIDforDepartmentType(type));
  const ProfileDepartmentData& record = *_popUpModel->CurrentDepartmentData;
  // The order guards the later reads: the row must exist before its values are counted, and the
  // level must lie from 1 to that count. A perk that gives this hospital no bonus is hidden as
  // well.
  const bool hasPerk = perk && record.PerkLevel > 0 && record.PerkLevel <= std::ssize(perk->perkvalues) &&
                       PerksHelper::GetPerkBonus(perk->departmentperksids, record.HospitalId) > 0;
  _departmentPerkContainer->SetActive(hasPerk);
  if (!hasPerk) return;
  // Levels start at 1 and the values at index 0, so level 3 reads perkvalues[2].
  const float value = perk->perkvalues[record.PerkLevel - 1];
  _perkTypeTitle->SetText(Translate(perk->namelocalizedkey));
  // Values below 1 are fractions: 0.15 is shown as 15%, while 3 is shown as 3. Exactly 1 counts as
  // a plain number and gives 1, not 100%.
  _perkAmount->SetText(value < 1 ? std::to_string(RoundHalfEvenToInt(value * 100)) + "%"
                                 : std::to_string(RoundHalfEvenToInt(value)));
}

void DepartmentInfoRegeneratorPopUpController::Describe(Fields& fields) {
  DepartmentInfoPopUpController::Describe(fields);
  FIELDS(fields, _energyTitle, _timeRemainingTitle, _staffName, _staffEnergy, _staffTimeRemaining,
         _staffTimeRemainingLogic, _staffSlotController);
}

// Called on both works paths, where no staff rows are filled and the column titles would stand
// over nothing.
void DepartmentInfoRegeneratorPopUpController::HideWorkCycleLabels() {
  _energyTitle->SetActive(false);
  _timeRemainingTitle->SetActive(false);
}

std::string DepartmentInfoRegeneratorPopUpController::setOnConstructionDescription() {
  HideWorkCycleLabels();
  return DepartmentInfoPopUpController::setOnConstructionDescription();
}

std::string DepartmentInfoRegeneratorPopUpController::setOnUpgradeDescription() {
  HideWorkCycleLabels();
  return DepartmentInfoPopUpController::setOnUpgradeDescription();
}

// Replaces the general version without calling it, since that one writes to fields this scene
// lacks. Resting staff take the first rows, and the remaining rows become free or locked slots.
void DepartmentInfoRegeneratorPopUpController::setWorkCycleDescription(DepartmentLogicType /*kind*/) {
  _departmentStatus->SetActive(false);
  _timeRemainingTitle->SetActive(true);
  // Staff without a profile or a design row are passed over without leaving a gap, and the list
  // stops at the number of rows in the scene. If the ids are 7, 9 and 12 and 9 has no profile,
  // rows 0 and 1 show 7 and 12. The list is appended to, so this counts on starting with it empty.
  for (const int staffId : _popUpModel->CurrentDepartmentData->StaffData) {
    const auto staff = Profile().GetStaffProfileDataByID(staffId);
    if (staff && staff->DesignRow() && _staffAssignedToDept.size() < _staffName.size())
      _staffAssignedToDept.push_back(staff);
  }
  for (int row = 0; row < std::ssize(_staffName); ++row) {
    if (row < std::ssize(_staffAssignedToDept)) {
      ShowRestingStaff(row);
    } else {
      ShowFreeRow(row);
    }
  }
  _energyTitle->SetActive(!_staffAssignedToDept.empty());
  ShowCycleBonus(0);
}

// A null staff member gives an empty slot with category NONE; the check keeps the design row from
// being read through null.
void DepartmentInfoRegeneratorPopUpController::InitSlot(int row, std::shared_ptr<ProfileStaffData> staff) {
  _staffSlotController[row]->initForSelection(
      {.slotNumber = row,
       .staffCategory = staff ? staff->DesignRow()->staffcategory : StaffCategory::NONE,
       .hasCollision = false,
       .currentStaffData = staff,
       .hospitalController = _popUpModel->HospitalController,
       .filterStaffOnTask = true});
}

// Needs a row below the size of _staffAssignedToDept. The slot is set up before its card is asked
// for, and the card's own energy text is hidden because the row has a label for it.
void DepartmentInfoRegeneratorPopUpController::ShowRestingStaff(int row) {
  const auto staff = _staffAssignedToDept[row];
  _staffName[row]->SetText(Translate(staff->DesignRow()->namelocalizedkey));
  InitSlot(row, staff);
  if (const auto card = _staffSlotController[row]->GetStaffInfoCard()) card->HideEnergyText();
  ShowEnergy(row);
  // ShowEnergy has already paused the countdown and written the ready text. Going on would start
  // the countdown again.
  if (staff->isAtFullEnergy()) return;

  const auto room = _popUpModel->CurrentDepartmentObjectLogic;
  const auto breakRoom = room->roomBehaviour.As<EnergyRegeneratorRoom>();
  // Read once, so that the start and the end of the countdown rest on the same moment.
  const DateTime now = TimeManager::Now();
  const float seconds = staff->getSecondsUntilFullEnergyRegeneration(
      room->GetWorkingCycleTime(), static_cast<float>(room->GetCurrentResourceGenerated()));
  // The slot the break room names as best for the cycle ends with the room's cycle. The others
  // count their own time: 90 seconds from 12:00:00 end at 12:01:30.
  _staffTimeRemainingLogic[row]->Init(now, breakRoom && row == breakRoom->getBestStaffSlotForCycle()
                                               ? breakRoom->getCycleEndTime()
                                               : now.AddSeconds(seconds));
}

void DepartmentInfoRegeneratorPopUpController::ShowFreeRow(int row) {
  // The department's level decides how many slots are open. With four rows, one resting member and
  // two open slots, row 0 shows the member, row 1 is empty, and rows 2 and 3 are locked with the
  // upgrade hint.
  if (row < DepartmentObjectLogic::getStaffSlots(*_popUpModel->CurrentDepartmentConfigData,
                                                 _popUpModel->CurrentDepartmentData->Level)) {
    _staffName[row]->SetActive(false);
    InitSlot(row, nullptr);
  } else {
    _staffName[row]->SetText(Translate("StaffInfo/PopUp_Staffing_UpgradeWarning"));
    _staffSlotController[row]->initLocked();
  }
  _staffEnergy[row]->SetActive(false);
  _staffTimeRemaining[row]->SetText(kNoValue);
}

void DepartmentInfoRegeneratorPopUpController::ShowEnergy(int row) {
  const ProfileStaffData& staff = *_staffAssignedToDept[row];
  // Both numbers are rounded up, so 41.2 of 100 reads 42/100 and a small remainder never reads as
  // 0. Whether staff are ready is asked of isAtFullEnergy, not taken from these rounded numbers.
  _staffEnergy[row]->SetText(
      fmt::format("{}/{}", CeilToInt(staff.EnergyCurrentFloat), CeilToInt(staff.EnergyMaximumFloat)));
  if (!staff.isAtFullEnergy()) return;
  // Paused first, so that the countdown doesn't write over the ready text.
  _staffTimeRemainingLogic[row]->Pause();
  _staffTimeRemaining[row]->SetText(Translate("DepartmentInfo/Info_Menu_Label_Restore_Ready"));
}

// Redraws a row only when its card answers true. During works the staff list is empty and the loop
// does nothing. Rows without a card are skipped.
void DepartmentInfoRegeneratorPopUpController::OnUpdate() {
  for (int row = 0; row < std::ssize(_staffAssignedToDept); ++row) {
    const auto card = _staffSlotController[row]->GetStaffInfoCard();
    if (card && card->SetEnergyInfo(false, false)) ShowEnergy(row);
  }
}

}  // namespace game
