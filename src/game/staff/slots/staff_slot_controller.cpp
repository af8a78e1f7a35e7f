/*
 * Runs a staff slot through its states Occupied, Available and Locked, and reports choices to the
 * slot's owner. For a slot in a department layout, initForDepartmentLayout has to come before
 * initForSelection, which reads the edit logic and department while it picks the state and fills
 * the card. A tap on an available slot opens the tray, which answers through selectStaffForSlot;
 * that method and removeStaffFromSlot pass the result on through the setup's onSelected. Most
 * methods read currentStaffData, so it is changed before the state is.
 */
#include "game/staff/slots/staff_slot_controller.h"

#include "engine/assets/localization.h"
#include "engine/base/numbers.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/staffing/department_edit_staff_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/profile/records/staff_records.h"
#include "game/research/screens/boost_indicator_manager.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/staff/collection/staff_collection_scene_model.h"
#include "game/staff/lookup/staff_display_config.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/staff/slots/not_enough_stamina_pop_up_controller.h"
#include "game/staff/staff_support.h"
#include "game/staff/transfers/staff_transfer_helper.h"
#include "game/staff/tray/staff_tray_manager.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"
#include "game/tutorial/highlights/button_highlight_controller.h"
#include "game/tutorial/highlights/highlight_manager.h"

namespace game {

using namespace staff_ui;

namespace {

// The rooms whose slots show whether their member can afford the next cycle.
constexpr DepartmentType kDemandingRooms[] = {DepartmentType::ICU, DepartmentType::EMERGENCY_ROOM,
                                              DepartmentType::CLEAN_ROOM, DepartmentType::PLASTIC_SURGERY_ROOM};

}  // namespace

void StaffSlotRequirementsController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _energyObject, _energyNeccesary, _jobNeccesary, _statNecessaryObject, _statNecessaryImage,
         _statNecessaryLevel, _statIcons);
}

// Shows the demands that are still open. Callers hide a single demand by passing its neutral
// value, as CheckMissionRequirements does for those the member already meets.
void StaffSlotRequirementsController::Initialize(int targetEnergy, StaffCategory targetJob,
                                                 TrainingItemTypes statRequired, int statLevelRequired) {
  _energyNeccesary->SetText(std::to_string(targetEnergy));
  _energyObject->SetActive(targetEnergy > 0);
  _jobNeccesary->SetActive(targetJob != StaffCategory::NONE);
  if (targetJob != StaffCategory::NONE) _jobNeccesary->SetText(CategoryName(targetJob));

  // Max means that no stat is asked for. Returning early below also keeps it from being used as an
  // index into _statIcons.
  const bool needsStat = statLevelRequired != 0 && statRequired != TrainingItemTypes::Max;
  _statNecessaryObject->SetActive(needsStat);
  if (!needsStat) return;
  _statNecessaryImage->SetPicture(_statIcons.at(static_cast<size_t>(statRequired)));
  _statNecessaryLevel->SetText(std::to_string(statLevelRequired));
}

void StaffSlotController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _slotButton, _occupied, _occupiedInfo, _busy, _busyCanvasGroups, _busyAlphaValues, _working,
         _available, _availableNoCollisionContainer, _contextualMenu, _staffImage, _locked, _requirements, _okMarker,
         _availableHighlightController, _occupiedHighlightController, _statObject, _statImage, _statLevel, _statTooLow,
         _statIcons);
  OPTIONAL_FIELDS(fields, _inTransit, _selection);
  METHODS(fields, onClickSlot, hideContextualMenu, removeStaffFromSlot, displayStaffMoreInfoScene);
}

// Can be called again on a slot in use: it replaces the setup and the member and works out the
// state anew. The order matters, because setState reads both the member and the button's
// interactable flag.
void StaffSlotController::initForSelection(StaffSlotSetup setup) {
  _setup = std::move(setup);
  // Takes the member out of the setup, so the slot keeps it in one place and the setup later
  // handed to the tray carries no outdated member.
  currentStaffData = std::exchange(_setup.currentStaffData, nullptr);
  _staffImage->SetPicture(_setup.overridenIcon ? _setup.overridenIcon
                                               : StaffDisplayConfig::Common().GetStaffIcon(_setup.staffCategory));
  // Has to be set before setState, which uses it to choose between the two looks of an available
  // slot.
  _slotButton->interactable = _setup.hasCollision;
  _statObject->SetActive(false);

  removeSelection();
  // Within a department layout, an occupied slot's highlight goes by its member's type and an
  // empty one's by the department. The refresh is requested after both names are set.
  if (_selection && EditLogic) {
    EditLogic->ExecuteLayoutAnimation(true);
    const std::string department = EnumName(_departmentObject->departmentType);
    _availableHighlightController->Initialize(department);
    _occupiedHighlightController->Initialize(currentStaffData ? currentStaffData->StaffTypeID : department);
    HighlightManager::Instance()->RequestHighlightRefresh();
  }

  setState(currentStaffData ? SlotState::Occupied : SlotState::Available);
  // A member without a design row leaves the slot Occupied, but the highlight names and the energy
  // check below are skipped.
  if (!currentStaffData || !FillCard(_setup.useEditModeEnergyHUD)) return;
  if (_setup.clickType != OccupiedSlotClickType::SelectOnTray && !EditLogic) {
    _occupiedHighlightController->Initialize(currentStaffData->StaffTypeID);
  }
  // The prefix gives a tray entry a highlight name different from that of a slot showing the same
  // member.
  if (_setup.forTray)
    _occupiedHighlightController->Initialize(Constants::HIGHLIGHT_TRAY + currentStaffData->StaffTypeID);
  CheckEnergyConsumptionRequirements();
}

// A null editLogic is allowed and clears the department too, which returns the slot to its
// behaviour outside a department layout.
void StaffSlotController::initForDepartmentLayout(Ref<DepartmentEditStaffLogic> editLogic) {
  EditLogic = editLogic;
  _departmentObject = editLogic ? editLogic->departmentObjectLogic : nullptr;
}

// Needs a member in currentStaffData. The row it finds is kept for MemberName.
bool StaffSlotController::FillCard(bool useEditModeEnergyHUD) {
  const auto row = StaffHelper::GetStaffData(currentStaffData->StaffTypeID);
  if (!row) return false;
  _occupiedInfo->SetStaffInfo(currentStaffData->StaffID, row, true, useEditModeEnergyHUD);
  currentStaffConfigData = row;
  return true;
}

// Brings every state-dependent part in line with the new state. It may be called with the current
// state again, since it sets the parts outright instead of toggling them.
void StaffSlotController::setState(SlotState state) {
  State = state;
  // Comes before the containers below, which read interactable. Other states leave the flag as it
  // was at this point.
  if (state == SlotState::Locked) _slotButton->interactable = false;
  _occupied->SetActive(state == SlotState::Occupied);
  // Of the two looks for an available slot, this one is for a slot that takes taps and the next
  // for one that does not.
  _available->SetActive(state == SlotState::Available && _slotButton->interactable);
  _availableNoCollisionContainer->SetActive(state == SlotState::Available && !_slotButton->interactable);
  _locked->SetActive(state == SlotState::Locked);
  // This only clears the busy marker; showStatus is what turns it on.
  if (state != SlotState::Occupied) _busy->SetActive(false);
  hideContextualMenu();

  if (_inTransit) {
    _inTransit->SetActive(IsStaffInTransit());
    // With a member present this overwrites interactable, including a value taken from
    // hasCollision or left by deactiveCollision. A caller that wants taps ignored therefore has to
    // call deactiveCollision after setState.
    if (currentStaffData) _slotButton->interactable = !IsStaffInTransit() && state != SlotState::Locked;
  }
  ApplyStoryGating(*this);
}

void StaffSlotController::updateSlot() {
  if (State != SlotState::Occupied) return;
  _occupiedInfo->SetEnergyInfo();
  CheckEnergyConsumptionRequirements();
}

void StaffSlotController::deactiveCollision() {
  _slotButton->interactable = false;
  hideContextualMenu();
}

// A Locked slot matches neither branch and does nothing beyond the sound. In the other two states
// the slot's own action runs before the highlight is told of the tap.
void StaffSlotController::onClickSlot() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  if (State == SlotState::Available) {
    onClickAvailableSlot();
    _availableHighlightController->RequestHighlightInteraction();
  } else if (State == SlotState::Occupied) {
    onClickOccupiedSlot();
    _occupiedHighlightController->RequestHighlightInteraction();
  }
}

void StaffSlotController::onClickAvailableSlot() {
  // Passes the slot itself so that the tray can answer through selectStaffForSlot. The selection
  // mark stays on until removeSelection is called.
  StaffTrayManager::Instance()->showTray(this, _setup);
  ShowPart(_selection, true);
}

void StaffSlotController::onClickOccupiedSlot() {
  switch (_setup.clickType) {
    case OccupiedSlotClickType::Default: return displayStaffMoreInfoScene();
    case OccupiedSlotClickType::ContextualMenu: return showContextualMenu();
    case OccupiedSlotClickType::SelectOnTray: return selectStaffOnTray();
    case OccupiedSlotClickType::ResearchDetail:
      // Edit mode is left before the indicator's action runs. Slots can be set up without a
      // hospital, hence the null check.
      if (_setup.hospitalController && _setup.hospitalController->isInEditMode)
        _setup.hospitalController->ToggleEditMode();
      return BoostIndicatorManager::Instance()->CallIndicatorAction();
  }
}

void StaffSlotController::selectStaffOnTray() {
  const DepartmentType department = _departmentObject ? _departmentObject->departmentType : DepartmentType::NONE;
  // The member may have grown tired since the tray opened.
  if (_departmentObject) CheckEnergyConsumption(_departmentObject->getEnergyConsumption());
  // Without a department there is no consumption to meet, so the member goes straight to the tray
  // with the department NONE. Otherwise the card decides, using the requirement it was given just
  // above.
  if (!_departmentObject || _occupiedInfo->HasEnoughEnergyToBeAssigned()) {
    return StaffTrayManager::Instance()->onStaffSelected(_setup.slotNumber, currentStaffData, department);
  }
  // The pop-up takes a whole number: a consumption of 12.7 is passed on as 12.
  const auto energy = SaturatingCast<int16_t>(std::floor(_departmentObject->getEnergyConsumption()));
  // With no accept action, accepting only closes.
  PopUps().ShowPopUp(std::make_shared<NotEnoughStaminaPopUpModel>(department, energy));
}

// Puts the member in place before setState, which asks whether that member is in transit. The card
// is filled before the owner hears of the choice, so the owner finds a finished slot.
void StaffSlotController::selectStaffForSlot(std::shared_ptr<ProfileStaffData> staffData) {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  currentStaffData = staffData;
  setState(SlotState::Occupied);
  FillCard(false);
  // A copy, because the owner may set this slot up again from inside the call.
  const auto onSelected = _setup.onSelected;
  onSelected(_setup.slotNumber, staffData);
  // Comes after the owner's call, because the owner may have changed this slot's member or
  // department by then.
  CheckEnergyConsumptionRequirements();
}

void StaffSlotController::removeSelection() { ShowPart(_selection, false); }

// Empties the slot first and then tells the owner with a null member. The member is cleared before
// setState so that its transit check sees an empty slot.
void StaffSlotController::removeStaffFromSlot() {
  currentStaffData = nullptr;
  setState(SlotState::Available);
  const auto onSelected = _setup.onSelected;
  onSelected(_setup.slotNumber, nullptr);
}

// Opening the menu runs the layout animation with false, and hideContextualMenu runs it with true,
// so the two have to stay paired.
void StaffSlotController::showContextualMenu() {
  _contextualMenu->SetActive(true);
  if (EditLogic) EditLogic->ExecuteLayoutAnimation(false);
}

void StaffSlotController::hideContextualMenu() {
  // setState calls this on each change, mostly with the menu already closed. Returning here keeps
  // the layout animation from being started again for nothing.
  if (!_contextualMenu->IsActiveSelf()) return;
  _contextualMenu->SetActive(false);
  if (EditLogic) EditLogic->ExecuteLayoutAnimation(true);
}

void StaffSlotController::displayStaffMoreInfoScene() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  hideContextualMenu();
  // The menu is closed even when there is no member to show.
  if (!currentStaffData) return;
  Scenes().AddSceneAsync(
      std::make_shared<StaffMoreInfoSceneModel>(currentStaffData->StaffID, _setup.hospitalController));
}

// Outside a department layout the requirement is reset to 0. Inside one, the department's
// consumption is applied just for the rooms in kDemandingRooms; for other rooms the card keeps the
// requirement it had. With EditLogic set, _departmentObject must be set as well.
void StaffSlotController::CheckEnergyConsumptionRequirements() {
  if (!EditLogic) return CheckEnergyConsumption(0);
  const auto isThisRoom = [&](DepartmentType type) {
    return DepartmentsHelper::IsLikeType(_departmentObject->departmentType, type);
  };
  if (std::ranges::any_of(kDemandingRooms, isThisRoom))
    CheckEnergyConsumption(_departmentObject->getEnergyConsumption());
}

void StaffSlotController::CheckEnergyConsumption(float energyConsumption) {
  _occupiedInfo->SetStaffEnergyConsumptionRequirement(energyConsumption);
}

// Compares the member with the mission's demands and leaves the unmet ones on show. A demand that
// is met is zeroed, which hides it. Say energy 20 and level 3 are asked, and the member has 25 and
// 2: energyRequired becomes 0, statLevelRequired stays 3, and the slot shows the stat alone, with
// a shortfall text about level 3. An empty slot keeps all its demands, and a finished mission
// counts as met whoever is in the slot.
void StaffSlotController::CheckMissionRequirements(int energyRequired, TrainingItemTypes statRequired,
                                                   int statLevelRequired, StaffCategory targetCategory,
                                                   bool missionInProgress, bool missionFinished) {
  StatLevelNeeded = statLevelRequired;
  // Lets a slot that an earlier mission had blocked take taps again; the next line blocks it anew
  // if this mission is running or finished.
  _slotButton->interactable = true;
  if (missionInProgress || missionFinished) deactiveCollision();
  bool met = missionFinished;
  _shortfall.clear();
  if (!met && currentStaffData) {
    const bool lacksEnergy = currentStaffData->EnergyCurrentFloat < static_cast<float>(energyRequired);
    const bool lacksLevel = statRequired != TrainingItemTypes::Max &&
                            currentStaffData->getCurrentLevelForTrainingStat(statRequired) < statLevelRequired;
    if (!lacksEnergy) energyRequired = 0;
    if (!lacksLevel) statLevelRequired = 0;
    // The category is not compared here. It is a hint for an empty slot, so it is dropped once a
    // member is in place.
    targetCategory = StaffCategory::NONE;
    met = !lacksEnergy && !lacksLevel;
    if (!met && !missionInProgress) {
      // The text names one reason. If both level and energy are lacking, the level is the one
      // given.
      _shortfall = lacksLevel ? Format(Translate("StaffInfo/Lacks_Level"), MemberName(),
                                       Translate("StaffInfo/Stat_" + EnumName(statRequired)), statLevelRequired)
                              : Format(Translate("StaffInfo/Lacks_Energy"), MemberName(), energyRequired);
    }
  }
  _okMarker->SetActive(met);
  // A running mission hides the demands even when they are unmet, since the slot cannot be changed
  // then.
  _requirements->SetActive(!met && !missionInProgress);
  if (!met) _requirements->Initialize(energyRequired, targetCategory, statRequired, statLevelRequired);
}

std::string StaffSlotController::MemberName() const {
  // The row comes from FillCard, so the name is empty until a member's row has been found.
  return currentStaffConfigData ? Translate(currentStaffConfigData->namelocalizedkey) : "";
}

bool StaffSlotController::IsStaffBusy() const { return currentStaffData && StaffHelper::IsBusy(*currentStaffData); }

bool StaffSlotController::IsStaffWorking() const {
  return currentStaffData && StaffHelper::IsWorking(*currentStaffData);
}

bool StaffSlotController::IsStaffInTransit() const {
  return currentStaffData && StaffTransferHelper::IsStaffInTransit(currentStaffData->StaffTypeID);
}

// Being in transit takes precedence over the busy marker, and busy over working. A busy member in
// transit shows no busy marker, but its groups are still dimmed and its button is off.
void StaffSlotController::showStatus() {
  const bool busy = IsStaffBusy();
  _busy->SetActive(busy && !IsStaffInTransit());
  // Index 0 is the free value and 1 the busy one: with the defaults, a busy member's groups are
  // drawn at 0.5.
  for (const Ref<CanvasGroup>& group : _busyCanvasGroups) group->alpha = _busyAlphaValues[busy ? 1 : 0];
  _working->SetActive(!busy && IsStaffWorking());
  ShowPart(_inTransit, IsStaffInTransit());
  _slotButton->interactable = !busy;
  _availableHighlightController->ToggleHighlight(!busy);
  _occupiedHighlightController->ToggleHighlight(!busy);
}

void StaffSlotController::showStat(TrainingItemTypes statType, int levelNeeded) {
  // Max or an empty slot hides the stat, which also guards the icon index and the member access
  // below.
  const bool shown = statType != TrainingItemTypes::Max && currentStaffData;
  _statObject->SetActive(shown);
  if (!shown) return;
  _statImage->SetPicture(_statIcons.at(static_cast<size_t>(statType)));
  const int level = currentStaffData->getCurrentLevelForTrainingStat(statType);
  _statLevel->SetText(std::to_string(level));
  // A level equal to the one needed is enough: with 3 needed, 2 is marked and 3 is not.
  _statTooLow->SetActive(level < levelNeeded);
}

}  // namespace game
