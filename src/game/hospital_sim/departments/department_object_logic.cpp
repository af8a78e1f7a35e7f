/*
 * Brings a department to life in its grid slot and answers questions about what it produces. Init
 * reads the slot's profile record, which decides the department type, then loads level, staff and
 * efficiency, starts the room behaviour with those figures and resumes a saved construction,
 * upgrade or working cycle. After that it sets up the staff slots and listens to the hospital's
 * notices. Later steps use what earlier ones set, so the order matters; empty and covered slots
 * leave early. Many of the other methods pass work or queries to the room behaviour and answer
 * zero or null when there is none.
 */
#include "game/hospital_sim/departments/department_object_logic.h"

#include "engine/graphics/mesh_renderer.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/department_rows.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/rooms/cash_generator_room.h"
#include "game/hospital_sim/staffing/department_edit_staff_logic.h"
#include "game/hospital_view/decorations/seasonal_decorations_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/rooms/department_efficiency_logic.h"
#include "game/hospital_view/rooms/department_population_logic.h"
#include "game/hospital_view/rooms/hospital_floor_ui_config.h"
#include "game/hospital_view/skins/skin_loaders.h"
#include "game/hospital_view/skins/skin_notifiers.h"
#include "game/profile/profile_manager.h"
#include "game/store/consumables/consumable_manager.h"

namespace game {

void DepartmentObjectLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  // The public members are described under names with a leading underscore, so here the described
  // name and the member name differ and both must be given.
  fields.Add("_departmentType", departmentType);
  fields.Optional("_roomBehaviour", roomBehaviour);
  fields.Optional("_departmentRoomObj", departmentRoomObj);
  fields.Optional("_departmentImageButton", departmentImageButton);
  fields.Optional("_skinDepartmentLoader", skinDepartmentLoader);
  OPTIONAL_FIELDS(fields, _departmentImageButtonBackground, _uiParent, _uiPrefab, _constructionContainer,
                  _deptConstructionConfirmSelection, _selectionBorder, _selectionObjectsToEnable, _selectionTexture,
                  _meshesToUpdateOnSelection, _skinCompositeLoaders, _populationLogicHandler,
                  _warningStaffEfficiencyTexture, _warningStaffIdleTexture, _warningStaffEnergyTexture,
                  _warningAddStaffTexture);
  FIELDS(fields, _selectionColor, _selectionInitialAlpha, _selectionEndingAlpha, _selectionPulseCycle,
         _selectionBackgroundStartColor, _selectionBackgroundEndColor);
  METHODS(fields, OnSelectionClick, SetRoomAsSelectedForConstruction, TriggerIntroductionToAmbulanceGarageVodOdo);
}

void DepartmentObjectLogic::Init(Ref<DepartmentContainerLogic> slot, bool isNewRoom, bool isOnContruction,
                                 Ref<Object> constructionObject) {
  _isNewRoom = isNewRoom;
  _isOnContruction = isOnContruction;
  _constructionObject = constructionObject;
  // Must be set before the profile lookup below: HospitalId() and RoomNumber() both read the
  // container.
  container = slot;
  if (!roomBehaviour) roomBehaviour = GetComponent<RoomBehaviourBase>();
  profileDepartmentData = ProfileManager::Instance()->GetDepartmentData(HospitalId(), RoomNumber());
  // The record wins over the type already set on the object; without a record that type stays.
  if (profileDepartmentData) departmentType = profileDepartmentData->Type;
  if (departmentType == DepartmentType::EMPTY) {
    // Or the builder counter would take it for a construction.
    state = DepartmentState::EfficiencyIdle;
    return;
  }
  if (DepartmentsHelper::IsLikeType(departmentType, DepartmentType::COVERED)) InitCoveredSlot();

  PrepareVisuals();
  CreateInterface();
  departmentData = DepartmentsHelper::GetDepartmentData(departmentType);
  if (!departmentData) return;
  if (const auto figures = PopulationLogicHandler()) figures->Init(getSceneController());
  HookSkinLoader();

  // These figures have to be ready before the room behaviour's Init, which receives the efficiency
  // and the level. Departments with no logic keep the defaults, level 1 and efficiency 0.
  if (departmentData->departmentlogictype != DepartmentLogicType::None) {
    GetCurrentLevelAndStaffFromProfile();
    CalculateEfficiency();
    SaveEfficiency();
  }
  // A starting state only: ResumeSavedState may replace it, for instance with a construction or,
  // when staff are able to work, with Working.
  state = IsExpansionFloor() && !_isOnContruction ? DepartmentState::WaitingApproval : DepartmentState::EfficiencyIdle;
  if (roomBehaviour) roomBehaviour->Init(this, departmentData, currentStaffEfficiency, currentLevel, uiConfig);
  ResumeSavedState();
  if (roomBehaviour) roomBehaviour->CheckRetuningCondition();
  // A covered slot has no staff and does not listen to the hospital's preview and selection modes,
  // so its setup ends here.
  if (departmentType == DepartmentType::COVERED) return;

  InitStaffInterface();
  InitBoostHighlight();
  SubscribeToHospital();
}

// A missing selection component is logged and the setup goes on. The decoration check is for
// floors above 2, so a slot on floor 3 gets it and one on floor 2 does not.
void DepartmentObjectLogic::InitCoveredSlot() {
  if (_deptConstructionConfirmSelection) {
    _deptConstructionConfirmSelection->Init(container);
  } else {
    GameLog::LogError("A department of type covered has no DepartmentConstructionSelection component attached! ");
  }
  const auto decorations = SeasonalDecorationsManager::Instance();
  if (decorations && container->gridLogic->GetFloorFromGrid(container->gridIndex) > 2) {
    decorations->checkForDepartmentCoverDecoration(object);
  }
}

// Picks up the construction, the upgrade or the work that the record holds.
void DepartmentObjectLogic::ResumeSavedState() {
  // Without a record there is nothing to resume, as in a slot that is not built on.
  if (!profileDepartmentData) return;
  // The cases are tried in order: a construction first, then an upgrade, then normal work. The
  // construction state is entered even when no site object is shown.
  if (_isNewRoom || _isOnContruction) {
    if (_constructionObject) {
      // A site that is the department's own object stays where it is; any other is moved into the
      // construction container.
      if (_constructionContainer && _constructionObject != object)
        _constructionObject->SetParent(_constructionContainer);
      // While a site is shown the room object is hidden, except on an expansion floor, which keeps
      // it visible.
      if (departmentRoomObj) departmentRoomObj->SetActive(IsExpansionFloor());
      getSceneController()->SetTargetRoomIndexOnConstruction(container->gridIndex);
    }
    return SetOnConstructionState();
  }
  if (profileDepartmentData->UpgradeStartTime >= 1) return ResumeUpgrade();

  if (!IsExpansionFloor()) ShowCollectButton(roomBehaviour && roomBehaviour->canDoCollectClick());
  // A start time below 1 means that no construction is recorded, so the room simply goes back to
  // work. Otherwise the record still holds a construction although the caller did not flag one,
  // and it is closed as finished.
  if (profileDepartmentData->ConstructionStartTime < 1) {
    UpdateCurrentEfficiency();
  } else {
    SetRoomConstructionAsFinished();
  }
}

// Fits the saved staff to the slots of the current level, then draws an icon or a free seat for
// each slot. Expansion floors and rooms without a record or an efficiency widget are left out.
void DepartmentObjectLogic::InitStaffInterface() {
  const auto widget = EfficiencyWidget();
  if (!profileDepartmentData || !widget || IsExpansionFloor()) return;
  widget->Init(departmentData->departmentlogictype);
  // The research room's staff belong to the research, which gives them back itself.
  const bool isResearch = departmentData->departmentlogictype == DepartmentLogicType::Research;
  // For research the larger of the two numbers is used, so the surplus below is never positive and
  // nobody is sent away: 4 staff in 2 slots give 4 slots.
  const int slots = isResearch ? std::max(StaffSlots(), CurrentCharacterNumber()) : StaffSlots();
  // A reference, not a copy: the loop below needs back() to give the new last member after each
  // removal.
  const std::vector<int>& staffIds = profileDepartmentData->StaffData;
  // With 5 staff and 3 slots the surplus is 2, so the last two members leave. Each removal also
  // recounts the efficiency.
  for (int surplus = CurrentCharacterNumber() - slots; surplus > 0; --surplus) RemoveStaffToDepartment(staffIds.back());

  for (int slot = 0; slot < slots; ++slot) {
    // Null both for a seat beyond the staff list and for an id whose staff data cannot be found;
    // either is drawn as a free slot.
    const auto staff = slot < std::ssize(staffIds) ? Profile().GetStaffProfileDataByID(staffIds[slot]) : nullptr;
    if (staff) {
      ShowStaffIcon(slot, *staff);
    } else {
      widget->ToggleStaffSlots(true, slot);
    }
  }
  ShowEfficiencyWidget(state != DepartmentState::OnConstruction && state != DepartmentState::Upgrading);
  if (roomBehaviour) roomBehaviour->checkForEnergyNotifications();
  if (uiConfig->editStaffLogic) {
    uiConfig->editStaffLogic->init(GetRequiredStaff(), this, profileDepartmentData, getSceneController());
  }
}

// Preview and selection mode share one handler, which hides the interface while the mode is active
// and shows it again afterwards. Cancelling the choice of a skin shows it too.
void DepartmentObjectLogic::SubscribeToHospital() {
  const auto hospital = getSceneController();
  hospital->OnToggleHospitalPreviewMode.Add(this, &DepartmentObjectLogic::OnPreviewMode);
  hospital->OnToggleSelectionMode.Add(this, &DepartmentObjectLogic::OnPreviewMode);
  SkinDepartmentsNotifier::OnCancelDepartmentSkinChooseMechanic().Add(this, [this] { EnableAllUI(true); });
  ConsumableManager::Instance()->OnEffectConsumableBought.Add(this, &DepartmentObjectLogic::OnEffectConsumableBought);
  hospital->SetBuilderStatus(0);
}

void DepartmentObjectLogic::OnDestroy() {
  // Set before the event is raised, so that listeners already see a department that is going away.
  state = DepartmentState::ToDestroy;
  if (departmentType != DepartmentType::COVERED) OnObjectDestroying();
}

// Null until Init has set a container whose grid is known. HospitalId() does not check for this,
// so it may be called only after that.
Ref<HospitalMainViewController> DepartmentObjectLogic::getSceneController() const {
  return container && container->gridLogic ? container->gridLogic->hospital : nullptr;
}

std::string DepartmentObjectLogic::HospitalId() const { return getSceneController()->hospitalId; }

int DepartmentObjectLogic::RoomNumber() const { return container->RoomNumber(); }

bool DepartmentObjectLogic::IsRealRoom() const {
  using enum DepartmentType;
  return departmentType != NONE && departmentType != EMPTY && departmentType != COVERED &&
         departmentType != EXPANSION_FLOOR && departmentType != MAX;
}

DepartmentLogicType DepartmentObjectLogic::GetDepartmentLogicType() const {
  if (departmentData) return departmentData->departmentlogictype;
  GameLog::LogWarning(
      "[DepartmentObjectLogic] GetDepartmentLogicType() Cannot retrieve logic type as departmentData = null");
  return DepartmentLogicType::None;
}

StaffCategory DepartmentObjectLogic::GetRequiredStaff() const {
  return departmentData ? departmentData->staffcategory : StaffCategory::NONE;
}

std::string DepartmentObjectLogic::GetDepartmentAnalyticEventName() const {
  return DepartmentsHelper::GetDepartmentItemName(departmentType,
                                                  Profile().GetDepartmentInstanceNumber(profileDepartmentData));
}

// Reads the level from the profile record, so a real room must have its record and design row by
// now. Other kinds of slot answer 0 with a warning.
float DepartmentObjectLogic::getEnergyConsumption() const {
  if (!IsRealRoom()) {
    GameLog::LogWarningFormat("No energy consumption for department of type: {0}", departmentType);
    return 0;
  }
  const int level = profileDepartmentData->Level;
  // Levels count from 1 and the list from 0: level 1 reads entry 0. With three entries, level 4
  // falls through to the error and yields 0.
  if (level >= 1 && level <= std::ssize(departmentData->staffenergyconsumption)) {
    return departmentData->staffenergyconsumption[level - 1];
  }
  GameLog::LogErrorFormat(
      "[DepartmentObjectLogic] getEnergyConsumption(): Trying to retrieve config for invalid level = {0}", level);
  return 0;
}

float DepartmentObjectLogic::GetWorkingCycleTime() {
  if (!roomBehaviour) return 0;
  // Recalculated first so that the answer reflects the room's present figures; this is why the
  // method is not const.
  roomBehaviour->recalculateCurrentCycle();
  return roomBehaviour->GetWorkingCycleTime();
}

// The empathy factor is the share of the cycle that is saved: a 60 second cycle with a factor of
// 0.25 takes 45 seconds. Needs the design row.
float DepartmentObjectLogic::GetIdealWorkingCycleTime(int levelToCalculate, bool useStaffBonus) const {
  const float cycle = getCycleTime(*departmentData, levelToCalculate);
  return useStaffBonus ? cycle - cycle * currentStaffEmpathyBonusFactor : cycle;
}

int DepartmentObjectLogic::GetCashGenerated() const {
  // The cast gives null for rooms that do not generate cash, and for a missing behaviour, so both
  // answer 0.
  const auto room = roomBehaviour.As<CashGeneratorRoomBase>();
  return room ? room->GetCashGenerated() : 0;
}

int DepartmentObjectLogic::GetCurrentResourceGenerated() const {
  return roomBehaviour ? roomBehaviour->GetCurrentResourceGenerated() : 0;
}

int DepartmentObjectLogic::GetTotalResourceCapacity() const {
  return roomBehaviour ? roomBehaviour->GetTotalResourceCapacity() : 0;
}

void DepartmentObjectLogic::StartWorkingCycle(bool onFastSimulation) {
  // The interface changes only on entering the working state, but the behaviour is notified below
  // on each call, even when the room is already working.
  if (state != DepartmentState::Working) {
    state = DepartmentState::Working;
    ShowGroup(&DepartmentUiConfig::roomUiWarningGroup, false);
    CheckUICycleGroupActivation();
  }
  if (roomBehaviour) roomBehaviour->OnWorkingState();
}

void DepartmentObjectLogic::startPassiveMission(PassiveMissionPtr mission) {
  if (roomBehaviour) roomBehaviour->startPassiveMission(std::move(mission));
}

void DepartmentObjectLogic::endPassiveMission(PassiveMissionPtr mission) {
  if (roomBehaviour) roomBehaviour->endPassiveMission(std::move(mission));
}

DepartmentObjectLogic::PassiveMissionPtr DepartmentObjectLogic::getPassiveMission() const {
  return roomBehaviour ? roomBehaviour->PassiveMission() : nullptr;
}

}  // namespace game
