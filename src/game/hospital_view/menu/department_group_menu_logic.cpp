/*
 * Drives the context menu of the selected room: which buttons it shows, what ending the room's
 * work cycle early costs, and what a tap does. OnShowDepartmentGroup stores the room, its profile
 * record and its row in members that the other methods read, so it has to run before them, and
 * Init before it. Updates from the room and from the cost calculator both end in the discharge
 * price members, which checkForDischargeFlow later charges. Taps arrive through
 * DepartmentGroupMenuButtonLogic, and OnButtonClick sends each to a pop-up, the active hospital,
 * the themes or the rush.
 */
#include "game/hospital_view/menu/department_group_menu_logic.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/proportional_cost_logic.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/rooms/cash_limiter_room.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/perks/perk_scene_model.h"
#include "game/hospital_view/pop_ups/department_pop_up_models.h"
#include "game/meta_screens/skins/department_skins_group_menu_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/story/mission_status.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/scene/store_scene_model.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"

namespace game {

using namespace hospital_ui;

namespace {

using Buttons = DepartmentGroupMenuButtons;
using RushType = DepartmentGroupMenuLogic::RushType;

// How the work cycle of one kind of room is rushed.
struct Rush {
  // The key that RushOf searches by; the first row with a matching kind wins.
  DepartmentLogicType kind;
  RushType type;
  // Id of the bundle in GameData::Bundles() that holds the hourly price and its currency.
  const char* bundle;
  // A pointer to a member rather than a text, so the table can be constexpr while the key itself
  // is read from Localization::Constants() on each call.
  std::string LocalizationConstants::* label;
};

// A kind of room without a row here cannot be rushed: it gets RushType::None, a price of -1 and
// the label key "missingLoc". A CashLimiter room, for example, finds the last row and so takes its
// price from "RushBedPerHour".
constexpr Rush kRushes[] = {
    {DepartmentLogicType::PatientGenerator, RushType::PatientGeneration, "RushPatientGenerationPerHour",
     &LocalizationConstants::PatientGenerationRush},
    {DepartmentLogicType::CashGenerator, RushType::RushPatientToWard, "RushPatientDischargePerHour",
     &LocalizationConstants::RushPatientRush},
    {DepartmentLogicType::SecondaryCashGenerator, RushType::SecondaryCashRush, "SecondaryRush",
     &LocalizationConstants::RushSecondaryCashRush},
    {DepartmentLogicType::CashLimiter, RushType::RushPatientDischarge, "RushBedPerHour",
     &LocalizationConstants::RushPatientDischarge},
};

// The analytics' names of the buttons, in their order.
constexpr const char* kElementIds[] = {"CONT_004", "CONT_005", "CONT_002", "CONT_003", "CONT_006",
                                       "CONT_007", "CONT_008", "CONT_009", ""};

// The pointer leads into the static table, so it stays valid for the whole run; null means that
// this kind has no rush.
const Rush* RushOf(DepartmentLogicType kind) {
  const Rush* found = std::ranges::find(kRushes, kind, &Rush::kind);
  return found == std::end(kRushes) ? nullptr : found;
}

}  // namespace

void DepartmentGroupMenuButtonLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, buttonType, statesToShowButton);
  METHODS(fields, OnButtonClick);
}

// Needs controller, which DepartmentGroupMenuLogic::Init fills in for the buttons of its list.
void DepartmentGroupMenuButtonLogic::OnButtonClick() {
  // All other buttons, INFO included, get the upgrade sound. A paid DISCHARGE plays the select
  // sound as well, from checkForDischargeFlow.
  const bool isPlain = buttonType == Buttons::CANCEL || buttonType == Buttons::THEMES || buttonType == Buttons::MAX;
  PlaySound(isPlain ? AudioEventsType::ButtonSelectHospital : AudioEventsType::ButtonUpgrade);
  controller->OnButtonClick(buttonType);
}

void DepartmentGroupMenuLogic::DepartmentRushIconConfig::Describe(Fields& fields) {
  FIELDS(fields, _callToActionImageGroup);
}

// The enum value is the index: None reads entry 0 and SecondaryCashRush entry 4. A picture list
// that is too short gives null instead of a read past its end.
PicturePtr DepartmentGroupMenuLogic::DepartmentRushIconConfig::GetSprite(RushType type) const {
  const auto index = static_cast<size_t>(type);
  return index < _callToActionImageGroup.size() ? _callToActionImageGroup[index] : nullptr;
}

void DepartmentGroupMenuLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _menu, DepartmentInformation, buttons, _bedsLabel, _dischargeCostLabel, _dischargeTextLabel,
         _discargeIcon, _costImage, _currencySprite, _dischargeCostCalculator, _buttonsContainer,
         _departmentSkinsGroupMenuLogic, _rushIconConfig);
}

// Has to run before the first tap or show, as it links the buttons to this menu and reads the two
// unlock rules from the design data. The menu starts hidden.
void DepartmentGroupMenuLogic::Init() {
  for (const auto& button : buttons) button->controller = this;
  ToggleDepartmentGroup(false);
  const auto& values = Design().GeneralDataMap;
  // Without this entry the mission id keeps its empty default, which canShowDischarge takes as no
  // condition at all.
  if (const auto mission = values.Get(GeneralDataEntriesId::EnableFinishNowMission))
    _missionToUnlockDischargeRush = mission->stringvalue;
  const auto level = values.Get(GeneralDataEntriesId::LevelToUnlockUpgradeButton);
  // A missing entry gives -1, a limit that any player level from zero up passes.
  _levelToUnlockUpgrade = level ? level->intvalue : -1;
}

// The row must not be null, with or without a room, because the title is built from it. Without a
// room only the title is refreshed, since UpdateDepartmentGroupButtons then returns at once.
void DepartmentGroupMenuLogic::OnShowDepartmentGroup(Ref<DepartmentObjectLogic> department,
                                                     std::shared_ptr<ProfileDepartmentData> record,
                                                     RowPtr<DepartmentDataEntry> row, int level,
                                                     DepartmentState state) {
  // The themes may still be open from the room shown before; this brings the buttons and the input
  // back first.
  CancelDepartmentSkinsSubMenu();
  _selectedDepartmentProfileData = record;
  _selectedDepartmentEntryData = row;
  _selectedDepartmentLogic = department;
  if (department) {
    // Must come before _selectedDepartmentBehaviour is replaced, as it unsubscribes from the room
    // held there. It also keeps a room that is shown twice in a row from calling the menu twice
    // per update.
    UnsubscribeEvents();
    const RushType rush = GetRushTypeForDepartmentLogic(row->departmentlogictype);
    _discargeIcon->SetPicture(_rushIconConfig.GetSprite(rush));
    // Null for a kind that cannot be rushed, which skips the subscription below and keeps the
    // DISCHARGE button hidden.
    _selectedDepartmentBehaviour = rush == RushType::None ? nullptr : department->roomBehaviour;
    if (_selectedDepartmentBehaviour) {
      // Only a ward needs SetBedsInfo, which renews the bed count along with the price.
      // RushPatientToWard and SecondaryCashRush share the last handler.
      const auto refresh = rush == RushType::RushPatientDischarge ? &DepartmentGroupMenuLogic::SetBedsInfo
                           : rush == RushType::PatientGeneration  ? &DepartmentGroupMenuLogic::SetUpcomingPatientsInfo
                                                                  : &DepartmentGroupMenuLogic::SetGenerateCashInfo;
      _selectedDepartmentBehaviour->OnResourceAmountUpdated.Add(this, refresh);
    }
  }
  UpdateDepartmentGroupInfo(level);
  UpdateDepartmentGroupButtons(state);
  ToggleDepartmentGroup(true);
}

// The selection itself stays in the members, so CurrentButtonsList still returns the buttons after
// the menu is hidden. A shown menu whose button container is inactive has its themes open; that
// test reads the menu's active state and so has to precede the toggle.
void DepartmentGroupMenuLogic::OnHideDepartmentGroup() {
  UnsubscribeEvents();
  // The themes had switched the gestures off.
  if (IsShown() && !_buttonsContainer->IsActiveSelf()) CancelDepartmentSkinsSubMenu();
  ToggleDepartmentGroup(false);
}

// Removes whichever of the three refresh handlers was added. The room stays selected, so calling
// this again does no more.
void DepartmentGroupMenuLogic::UnsubscribeEvents() {
  if (_selectedDepartmentBehaviour) _selectedDepartmentBehaviour->OnResourceAmountUpdated.RemoveAll(this);
}

// An expansion floor has no level, so its title is the name alone, followed by the separating
// space.
void DepartmentGroupMenuLogic::UpdateDepartmentGroupInfo(int level) {
  const bool isFloor = _selectedDepartmentEntryData->departmenttype == DepartmentType::EXPANSION_FLOOR;
  DepartmentInformation->SetText(
      Translate(_selectedDepartmentEntryData->namelocalizedkey) + " " +
      (isFloor ? "" : Format(Translate("DepartmentMenus/Menu_DepartmentGroup_Level"), level)));
}

void DepartmentGroupMenuLogic::UpdateDepartmentGroupButtons(DepartmentState state) {
  if (!_selectedDepartmentLogic) return;
  for (const auto& button : buttons) UpdateButton(*button, state);
  // Runs after the loop, so that UpdateButton does not overwrite what the story gating sets.
  ApplyStoryGating(*this);
}

// DISCHARGE and THEMES ignore statesToShowButton and follow the room's own condition; the other
// types need the state to be listed, and UPGRADE and PERKS also need the player level.
void DepartmentGroupMenuLogic::UpdateButton(DepartmentGroupMenuButtonLogic& button, DepartmentState state) {
  const bool byState = Holds(button.statesToShowButton, state);
  const bool mayUpgrade = byState && PlayerLevel() >= _levelToUnlockUpgrade;
  switch (button.buttonType) {
    case Buttons::UPGRADE: return button.SetActive(mayUpgrade && _selectedDepartmentLogic->CanUpgrade());
    case Buttons::BEDS:
      // SetBedsInfo goes on to ResetDischargeCost, so handling the BEDS button can also show or
      // hide DISCHARGE.
      if (CanShowBedButton()) SetBedsInfo();
      return button.SetActive(CanShowBedButton() && byState);
    case Buttons::DISCHARGE:
      // ResetDischargeCost sets the visibility itself, because whether the button appears depends
      // on the price it finds.
      if (CanShowDischargeButton()) return ResetDischargeCost();
      return button.SetActive(false);
    case Buttons::THEMES: return button.SetActive(CanShowThemesButton());
    case Buttons::PERKS:
      return button.SetActive(mayUpgrade && _selectedDepartmentLogic->CanPerkUpgrade() && DoesRoomHavePerkUpgrades() &&
                              HospitalMainViewController::IsActiveHospital(Constants::MAIN_HOSPITAL_ID));
    default: return button.SetActive(byState);
  }
}

bool DepartmentGroupMenuLogic::CanShowDischargeButton() const {
  // The null test comes first and guards the call after it. With no time left in the cycle there
  // is nothing to rush.
  return _selectedDepartmentBehaviour && _selectedDepartmentBehaviour->GetWorkingCycleTimeLeft() != TimeSpan::Zero() &&
         canShowDischarge();
}

// The rush is open to all when no mission is configured. An id that the mission manager does not
// know logs a warning and keeps the rush locked; a Killed mission unlocks it just as a Completed
// one does.
bool DepartmentGroupMenuLogic::canShowDischarge() const {
  if (Extensions::IsNullOrEmptyOrNone(_missionToUnlockDischargeRush)) return true;
  const auto mission = MissionManager::Instance()->missionStatus.Get(_missionToUnlockDischargeRush);
  if (!mission)
    GameLog::LogWarningFormat("The mission {0} that unlocks the rush does not exist", _missionToUnlockDischargeRush);
  return mission &&
         (mission->missionState == MissionStates::Completed || mission->missionState == MissionStates::Killed);
}

bool DepartmentGroupMenuLogic::CanShowThemesButton() const {
  // Taken from the room itself, not from the state that UpdateDepartmentGroupButtons was given.
  const DepartmentState state = _selectedDepartmentLogic->state;
  return state != DepartmentState::OnConstruction && state != DepartmentState::Upgrading &&
         _selectedDepartmentProfileData &&
         ProfileManager::Instance()
                 ->GetAvailableDepartmentSkinIdsForThisDepartment(_selectedDepartmentProfileData)
                 .size() > 1;
}

// The same kind of room that SetBedsInfo and the beds pop-up treat as a CashLimiterRoom.
bool DepartmentGroupMenuLogic::CanShowBedButton() const {
  return _selectedDepartmentEntryData->departmentlogictype == DepartmentLogicType::CashLimiter;
}

bool DepartmentGroupMenuLogic::DoesRoomHavePerkUpgrades() const {
  const DepartmentType type = _selectedDepartmentEntryData->departmenttype;
  return type != DepartmentType::EMERGENCY_ROOM && type != DepartmentType::BEACH_EMERGENCY_ROOM;
}

// If two buttons had the same type, only the first in the list would be found, whereas
// UpdateDepartmentGroupButtons handles both.
Ref<DepartmentGroupMenuButtonLogic> DepartmentGroupMenuLogic::GetDepartmentButtonOfType(Buttons type) const {
  const auto found = std::ranges::find(buttons, type, &DepartmentGroupMenuButtonLogic::buttonType);
  return found == buttons.end() ? nullptr : *found;
}

// The stored row tells whether a room was ever shown, as only OnShowDepartmentGroup sets it. The
// caller gets a copy of the list and can change it without affecting the menu.
std::vector<Ref<DepartmentGroupMenuButtonLogic>> DepartmentGroupMenuLogic::CurrentButtonsList() {
  const auto menu = Instance();
  if (!menu || !menu->_selectedDepartmentEntryData) return {};
  return menu->buttons;
}

RushType DepartmentGroupMenuLogic::GetRushTypeForDepartmentLogic(DepartmentLogicType kind) {
  return RushOf(kind) ? RushOf(kind)->type : RushType::None;
}

std::string DepartmentGroupMenuLogic::GetDischargeLabelKey(DepartmentLogicType kind) {
  return RushOf(kind) ? Localization::Constants().*RushOf(kind)->label : "missingLoc";
}

// The price stays at -1, meaning no offer, both for a kind without a rush and for a bundle that is
// not found; only the first case is logged.
DepartmentGroupMenuLogic::RushCost DepartmentGroupMenuLogic::GetDischargeBundlePrice(DepartmentLogicType kind) {
  RushCost cost;
  if (!RushOf(kind)) {
    GameLog::LogWarningFormat("No price defined for: {0}", kind);
  } else if (const auto bundle = GameData::Bundles()->Item(RushOf(kind)->bundle)) {
    bundle->BundlePrice(cost.price, cost.dischargeCostType);
  }
  return cost;
}

bool DepartmentGroupMenuLogic::HasRoomToShow(std::string_view what) const {
  if (!_selectedDepartmentBehaviour)
    GameLog::LogErrorFormat("Trying to display {0} info but it wasn't assigned previously!", what);
  return bool(_selectedDepartmentBehaviour);
}

// Runs on updates of a ward, when the BEDS button is drawn and when the countdown of the cost
// calculator ends.
void DepartmentGroupMenuLogic::SetBedsInfo() {
  if (!HasRoomToShow("cash limiter")) return;
  const auto ward = _selectedDepartmentBehaviour.As<CashLimiterRoom>();
  // The end action calls this for each kind of rush, so a room that is not a ward stops here with
  // its label and price untouched.
  if (!ward) return;
  // Three patients in eight beds read as "3/8".
  _bedsLabel->SetText(fmt::format("{}/{}", ward->patientsInTreatment, ward->bedsAmount));
  ResetDischargeCost();
}

void DepartmentGroupMenuLogic::SetUpcomingPatientsInfo() {
  if (HasRoomToShow("patient generator")) ResetDischargeCost();
}

void DepartmentGroupMenuLogic::SetGenerateCashInfo() {
  if (HasRoomToShow("cash generator")) ResetDischargeCost();
}

// Finds the current offer and either restarts the countdown of the price or hides the button.
// Callers make sure that _selectedDepartmentBehaviour is set, as it is used here without a test.
void DepartmentGroupMenuLogic::ResetDischargeCost() {
  const Ref<RoomBehaviourBase> room = _selectedDepartmentBehaviour;
  const DepartmentLogicType kind = _selectedDepartmentEntryData->departmentlogictype;
  // The default RushCost has a price of -1, so a room that cannot be rushed, a locked rush and a
  // missing price all lead to the same refusal below.
  const RushCost hourly = room->CanBeRushed() && canShowDischarge() ? GetDischargeBundlePrice(kind) : RushCost();
  // Zero counts as an offer; only a negative price hides the button.
  const bool isOffered = hourly.price >= 0;
  ShowPart(GetDepartmentButtonOfType(Buttons::DISCHARGE), isOffered);
  // Without this the calculator could go on writing a price for an offer that no longer stands.
  if (!isOffered) return _dischargeCostCalculator->StopUpdating();

  // Both actions are set before Init, so they are in place from the first price it reports.
  _dischargeCostCalculator->UpdateCostAction = {this, &DepartmentGroupMenuLogic::UpdateDischargeCost};
  // The countdown may end after the menu has gone or has moved on to another room. The action
  // therefore checks that the menu still exists and still shows the room it was started for.
  _dischargeCostCalculator->EndAction = {room, [self = Ref(this), room] {
                                           if (self && self->_selectedDepartmentBehaviour == room) self->SetBedsInfo();
                                         }};
  // The calculator gets the hourly price with the full and the remaining time of the cycle, and
  // reports the price to show through UpdateDischargeCost.
  _dischargeCostCalculator->Init(room->GetWorkingCycleTime(), room->GetWorkingCycleTimeLeft(), hourly.price,
                                 hourly.dischargeCostType);
  _dischargeTextLabel->SetText(Translate(GetDischargeLabelKey(kind)));
}

// Keeps the amount it displays, so that checkForDischargeFlow charges the same price the player
// saw.
void DepartmentGroupMenuLogic::UpdateDischargeCost(int price, CurrencyTypes currency) {
  _dischargeCost = price;
  _dischargeCostType = currency;
  _dischargeCostLabel->SetText(Constants::GetCultureLocalizedAmount(price));
  ShowCurrency(_costImage, _currencySprite, currency);
}

void DepartmentGroupMenuLogic::checkForDischargeFlow() {
  // The cycle may have ended, or the room stopped, since the button was drawn.
  if (!_selectedDepartmentBehaviour || !_selectedDepartmentBehaviour->CanBeRushed()) {
    return ShowPart(GetDepartmentButtonOfType(Buttons::DISCHARGE), false);
  }
  // A balance equal to the cost is enough: with a cost of 20, a balance of 20 pays and 19 opens
  // the store for that currency. Nothing is charged on the store path and the cycle runs on.
  if (BalanceOf(_dischargeCostType) < _dischargeCost) {
    OpenStore(StoreModel(ActiveHospital(), _dischargeCostType));
    return ReportClick("BEPU_003");
  }
  PlaySound(AudioEventsType::ButtonSelectHospital);
  ReportClick("BEPU_001");
  // Stopped before the payment, so that the countdown does not change the price or reach its own
  // end in the middle of the rush.
  _dischargeCostCalculator->StopUpdating();
  // Paid before the cycle is finished, because an update from the room can run ResetDischargeCost
  // and put another price into these members.
  PayForRush(_dischargeCostType, _dischargeCost, _selectedDepartmentLogic->GetDepartmentAnalyticEventName(),
             Constants::REASON_RUSH_DISCHARGE);
  _selectedDepartmentBehaviour->OnFinishedState(true);
}

void DepartmentGroupMenuLogic::OnButtonClick(Buttons button) {
  switch (button) {
    case Buttons::INFO: ShowDepartmentInfoMenu(); break;
    case Buttons::CANCEL: ActiveHospital()->CancelCurrentDepartmentProcess(); break;
    case Buttons::FINISH: ActiveHospital()->FinishCurrentDepartmentProcess(); break;
    case Buttons::UPGRADE: ShowUpgradeDepartmentMenu(); break;
    case Buttons::BEDS: ShowDepartmentBedsMenu(); break;
    case Buttons::DISCHARGE: checkForDischargeFlow(); break;
    case Buttons::THEMES: ShowDepartmentSkinsSubMenu(); break;
    case Buttons::PERKS: ShowPerkUpgradeDepartmentMenu(); break;
    case Buttons::MAX: break;
  }
  // The enum value picks the id, so DISCHARGE, value 5, reports "CONT_007". A new button type
  // needs an entry at the same position in kElementIds. This report follows the action, so for a
  // rush it comes after the "BEPU" one.
  ReportClick(kElementIds[static_cast<size_t>(button)]);
}

void DepartmentGroupMenuLogic::ShowDepartmentInfoMenu() {
  const auto model = std::make_shared<DepartmentInfoPopUpModel>();
  // An energy regenerator has an info pop-up of its own; the other kinds keep the model's default.
  if (_selectedDepartmentEntryData->departmentlogictype == DepartmentLogicType::EnergyRegenerator) {
    model->popUpIndex = PopUpSceneIndex::RoomInfoRegenerator;
  }
  model->CurrentDepartmentData = _selectedDepartmentProfileData;
  model->CurrentDepartmentConfigData = _selectedDepartmentEntryData;
  model->CurrentDepartmentObjectLogic = _selectedDepartmentLogic;
  model->HospitalController = ActiveHospital();
  // Captures nothing, so it does not depend on the menu still being there when the pop-up closes.
  model->onCloseAction = [] { ReportClick("INPU_001"); };
  PopUps().ShowPopUp(model);
}

bool DepartmentGroupMenuLogic::TryShowUpgradePopUp(Ref<DepartmentObjectLogic> department) {
  const auto hospital = ActiveHospital();
  // Either refusal returns false without showing anything, which leaves the message to the caller;
  // ShowUpgradeDepartmentMenu then opens the limit pop-up. The argument makes floors under
  // construction count too.
  if (!hospital->IsUpgradingAvailable() || !hospital->IsConstructionAvailable(true)) return false;
  const auto model = std::make_shared<UpgradeConfirmationPopUpModel>();
  model->CurrentDepartmentObjectLogic = department;
  // Record, row and container come from the room that was passed in, not from the menu's
  // selection, so this also works for a room the menu does not show.
  model->CurrentDepartmentData = department->profileDepartmentData;
  model->CurrentDepartmentConfigData = department->departmentData;
  model->CurrentDepartmentContainer = department->container;
  model->SceneController = hospital;
  PopUps().ShowPopUp(model);
  return true;
}

void DepartmentGroupMenuLogic::ShowUpgradeDepartmentMenu() {
  if (!TryShowUpgradePopUp(_selectedDepartmentLogic)) ActiveHospital()->ShowUpgradeLimitPopup();
}

void DepartmentGroupMenuLogic::ShowDepartmentBedsMenu() {
  const auto model = std::make_shared<DepartmentBedsPopUpModel>();
  model->CurrentDepartmentObjectLogic = _selectedDepartmentLogic;
  model->CurrentDepartmentConfigData = _selectedDepartmentEntryData;
  model->CurrentDepartmentLimiterLogic = _selectedDepartmentLogic->roomBehaviour.As<CashLimiterRoom>();
  PopUps().ShowPopUp(model);
}

// Swaps the buttons for the themes inside the same menu. CancelDepartmentSkinsSubMenu undoes all
// three steps and is handed over as the callback that leads back.
void DepartmentGroupMenuLogic::ShowDepartmentSkinsSubMenu() {
  InputManager::Instance()->DeactivateInput(true);
  _buttonsContainer->SetActive(false);
  _departmentSkinsGroupMenuLogic->SetActive(true);
  _departmentSkinsGroupMenuLogic->Init(_selectedDepartmentProfileData, _selectedDepartmentEntryData,
                                       {this, &DepartmentGroupMenuLogic::CancelDepartmentSkinsSubMenu});
}

// Also runs each time a room is shown, so ActivateInput is often called without a DeactivateInput
// before it.
void DepartmentGroupMenuLogic::CancelDepartmentSkinsSubMenu() {
  _buttonsContainer->SetActive(true);
  _departmentSkinsGroupMenuLogic->SetActive(false);
  InputManager::Instance()->ActivateInput();
}

// Perks open as a scene of their own instead of a pop-up, and the scene is loaded asynchronously.
void DepartmentGroupMenuLogic::ShowPerkUpgradeDepartmentMenu() {
  const auto model = std::make_shared<PerkSceneModel>();
  model->DepartmentData = _selectedDepartmentProfileData;
  model->DepartmentLogic = _selectedDepartmentLogic;
  Scenes().AddSceneAsync(model);
}

}  // namespace game
