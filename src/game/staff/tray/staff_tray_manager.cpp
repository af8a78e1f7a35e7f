/*
 * Runs the tray from which the player picks a staff member for a slot. Init builds the entries
 * once a hospital is active. showTray then stores the calling slot, its edit logic and its
 * request, and starts a routine that refreshes, sorts and filters those same entries. A pick goes
 * back to the stored caller through onStaffSelected, which closes the tray. While the tray is
 * open, OnUpdate closes it if the caller is gone, hides it beneath other screens and renews the
 * energy shown. Filtering and sorting read the stored request, so it has to be set before either
 * runs.
 */
#include "game/staff/tray/staff_tray_manager.h"

#include "engine/graphics/screen.h"
#include "engine/input/input.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/store/extended_entry.h"
#include "game/backend_bridge/store/extended_tab.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/staffing/department_edit_staff_logic.h"
#include "game/hospital_sim/staffing/used_staff_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/mission_records.h"
#include "game/profile/records/staff_records.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/staff/collection/staff_sorter_logic.h"
#include "game/staff/lookup/staff_display_config.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/staff/staff_support.h"
#include "game/store/gacha/gacha_offer_buttons.h"
#include "game/store/scene/store_scene_model.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

using namespace staff_ui;

namespace {

// The topmost screen, not counting a tutorial step that lies over it.
Ref<SceneController> ScreenInFront() {
  const bool isTutorial = Scenes().GetLastSceneIndexOnScreen() == SceneIndexEnum::VodOdoesScene;
  return isTutorial ? Scenes().GetPreviousSceneController() : Scenes().GetLastSceneControllerOnScreen();
}

}  // namespace

void StaffTrayManager::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _tray, _staffSlotPrefab, _staffSlotEmptyPrefab, _minMainThreadToShowEmptySlot, _contentAnchor,
         _contentScrollrect, _loadingContentObj, _nobodyFitsObj, _nobodyTiredObj, _allBusyObj, _whoRestsObj,
         _safeAreaMinThreshold, _safeAreaMaxThreshold);
  OPTIONAL_FIELDS(fields, _staffCategoryLabel, _staffCategoryIcon);
  METHODS(fields, onClickOutsideTray);
}

Routine StaffTrayManager::Init() {
  if (_isInitialized) co_return;
  co_await WaitUntil([] { return bool(ActiveHospital()); });
  InitializeStaffTrayStore();
  // The first build has no caller, so the request is made up here: busy members are hidden and
  // members of all hospitals are admitted.
  _request = {.filterStaffOnTask = true, .filterStaffByHospital = false};
  co_await initializeAllStaff();
  hideTray();
  // Set last, because OnUpdate leaves the tray alone until this is true and must not work on
  // entries that are still being built.
  _isInitialized = true;
}

Ref<Object> StaffTrayManager::CreateEntry(const Template& source) {
  const Ref<Object> entry = Instantiate(source, _contentAnchor);
  // The children take this object's layer too, whatever layer the template was saved with.
  entry->SetLayerRecursively(object->layer);
  return entry;
}

void StaffTrayManager::InitializeStaffTrayStore() {
  if (Profile().HasAllAvailableStaff()) return;
  // The list is emptied in the same step, so no handle to a destroyed entry stays behind when the
  // offers are built again.
  for (const auto& handler : std::exchange(_gachaHandlers, {})) {
    if (handler) Destroy(handler->object);
  }
  for (const auto& tab : GameStore::GetStoreTabs(AvailableStores::STAFF_TRAY_STORE)) {
    for (const auto& entry : tab->ExtendedEntries) {
      if (!entry->Offer) continue;
      const auto handler =
          CreateEntry(_staffSlotEmptyPrefab)->GetComponentInChildren<StaffTrayGachaHandler>(Search::IncludeInactive);
      handler->Initialize(entry->Offer);
      _gachaHandlers.push_back(handler);
    }
  }
}

// Offers need a loaded profile whose main narrative in the default hospital has reached the
// threshold, and somebody still to recruit. With a threshold of 5, thread 4 shows no offers and
// thread 5 does.
bool StaffTrayManager::ShowStaffTrayStore() const {
  const auto profile = ProfileManager::Instance();
  return profile && profile->GetMainNarrativeThread(Design().getDefaultHospitalId()) >= _minMainThreadToShowEmptySlot &&
         !Profile().HasAllAvailableStaff();
}

// Runs at the first build and again at each opening. Entries that exist are refreshed rather than
// created again, and the loading sign stays until no card is still fetching its picture.
Routine StaffTrayManager::initializeAllStaff() {
  _loadingContentObj->SetActive(true);
  UpdateIdleEnergy(ActiveHospital());
  // The loop goes by type and not by member, so a type gets one entry here however many of its
  // members are owned. Types for which the profile gives no member are skipped.
  for (const auto& [typeId, row] : Design().StaffConfigurationDataMap) {
    if (const auto staff = StaffHelper::GetProfileStaffData(typeId)) initializeStaffSlot(staff, *row);
  }
  sortStaff();
  // Filtering at once as well keeps the last caller's staff from showing for a frame.
  filterByCategory(_request.filterStaffOnTask);
  co_await EndOfFrame();
  // With no entries at all the condition holds at once, so an empty tray doesn't wait here.
  co_await WaitUntil([this] {
    return std::ranges::none_of(_staffOwnedSlotsSorted,
                                [](const auto& slot) { return slot->GetStaffInfoCard()->IsPictureLoading(); });
  });
  // Busy states and the request can change during the wait, so the filter is applied again to what
  // holds now.
  filterByCategory(_request.filterStaffOnTask);
  _loadingContentObj->SetActive(false);
}

void StaffTrayManager::initializeStaffSlot(const std::shared_ptr<ProfileStaffData>& staff, const StaffDataEntry& row) {
  const auto hospital = ActiveHospital();
  Ref<StaffSlotController> slot = _staffOwnedSlots.Get(staff->StaffID);
  // Entries are keyed by StaffID. Only a new id adds to the map and to the sorted list, which
  // keeps the two in step and free of duplicates.
  if (!slot) {
    slot = CreateEntry(_staffSlotPrefab)->GetComponentInChildren<StaffSlotController>(Search::IncludeInactive);
    slot->object->name = row.stafftypeid;
    _staffOwnedSlots.Set(staff->StaffID, slot);
    _staffOwnedSlotsSorted.push_back(slot);
  }
  // Reused entries need this too, since the edit logic changes with the caller.
  slot->initForDepartmentLayout(_editLogic);
  // This compares pointers, not contents. The same record needs only its energy renewed, while a
  // new record object under the same id is set up in full.
  if (slot->currentStaffData == staff) {
    slot->GetStaffInfoCard()->SetEnergyInfo();
  } else {
    slot->initForSelection({.slotNumber = staff->StaffID,
                            .staffCategory = row.staffcategory,
                            .currentStaffData = staff,
                            .hospitalController = hospital,
                            .clickType = OccupiedSlotClickType::SelectOnTray,
                            .forTray = true});
  }
  // There is no caller during the first build, and the level needed is then 0.
  slot->showStat(_request.statType, _staffSlotTrayCaller ? _staffSlotTrayCaller->StatLevelNeeded : 0);
  slot->showStatus();

  const bool forDepartment = _editLogic && _editLogic->departmentObjectLogic && hospital && hospital->isInEditMode;
  // The check is made with 0 as well, because a reused entry may last have been checked against
  // the cost of another department.
  slot->CheckEnergyConsumption(forDepartment ? _editLogic->departmentObjectLogic->getEnergyConsumption() : 0);
}

void StaffTrayManager::filterByCategory(bool skipStaffOnTask) {
  const bool anyHospital = !_request.filterStaffByHospital || IsEventWorldShown();
  // An empty id in the request stands for the active hospital.
  const std::string hospitalId =
      _request.hospitalIdForFilter.empty() ? ActiveHospitalId() : _request.hospitalIdForFilter;
  const auto fits = [&](const ProfileStaffData& staff, StaffCategory category) {
    const StaffCategory required = _request.staffCategory;
    // A specialist passes whatever category is required, and NONE admits every category. Anybody
    // else must match exactly.
    if (category != StaffCategory::SPECIALIST && required != StaffCategory::NONE && category != required) return false;
    if (skipStaffOnTask && UsedStaffManager::Instance()->IsBusy(staff.StaffID)) return false;
    // The caller's filter names those to leave out: true rejects the member.
    if (_request.filter && _request.filter(staff.StaffID)) return false;
    return anyHospital || staff.InHospitalId == hospitalId;
  };

  bool anybody = false;
  bool allBusy = true;
  for (const auto& slot : _staffOwnedSlotsSorted) {
    slot->SetActive(fits(*slot->currentStaffData, slot->currentStaffConfigData->staffcategory));
    anybody |= slot->IsActiveSelf();
    // Hidden entries don't count against allBusy. With three shown and two of them busy it ends
    // false; with none shown it stays true, which is why the notice below also asks for anybody.
    allBusy &= !slot->IsActiveSelf() || slot->IsStaffBusy();
  }
  const bool isForTheTired = _editLogic && _editLogic->TakesOnlyTheTired();
  // At most one of these three notices shows: the first two need an empty list and differ by
  // isForTheTired, and the last needs somebody listed.
  _nobodyFitsObj->SetActive(!anybody && !isForTheTired);
  _nobodyTiredObj->SetActive(!anybody && isForTheTired);
  _allBusyObj->SetActive(anybody && allBusy);
}

void StaffTrayManager::showTray(Ref<StaffSlotController> staffSlotTrayCaller, const StaffSlotSetup& request) {
  // The tray may already be open for another slot, which has to lose its mark before the new
  // caller replaces it.
  if (_staffSlotTrayCaller) _staffSlotTrayCaller->removeSelection();
  _staffSlotTrayCaller = staffSlotTrayCaller;
  _editLogic = staffSlotTrayCaller->EditLogic;
  // ShowCategory and the routine started below both read the stored request, so it is replaced
  // before them.
  _request = request;
  ShowCategory();
  const bool withOffers = request.showEmptySlotForRecruitment && ShowStaffTrayStore();
  for (const auto& handler : _gachaHandlers) ShowPart(handler, withOffers);
  // OnUpdate compares the front screen with this one to tell whether something has come to lie
  // over the tray.
  _callerScreen = ScreenInFront();
  _tray->hidden = false;
  _tray->SetActive(true);
  StartRoutine(initializeAllStaff());

  if (const auto hospital = ActiveHospital(); hospital && hospital->isInEditMode) {
    InputManager::Instance()->DeactivateInput(true);
    // Remembered so that hideTray gives input back only if the tray took it away.
    _blockedGestures = true;
    KeepCallerInView(hospital);
  }
  UpdateStaffTrayStoreCosts();
}

void StaffTrayManager::KeepCallerInView(const Ref<HospitalMainViewController>& hospital) {
  const Ref<RectTransform> slot = RectOf(_staffSlotTrayCaller);
  // The slot's centre as a share of the screen's height. With the default limits of 0.3 and 0.9, a
  // centre at 200 of 1000 gives 0.2 and the view moves, while 500 gives 0.5 and it stays.
  const float height = slot->ScreenRect().Center().y / Screen::Size().y;
  if (height < _safeAreaMinThreshold || height > _safeAreaMaxThreshold)
    hospital->MoveToSlotInEditMode(slot->WorldPosition());
}

void StaffTrayManager::ShowCategory() {
  _whoRestsObj->SetActive(_editLogic && _editLogic->TakesOnlyTheTired());
  WriteLabel(_staffCategoryLabel, CategoryName(_request.staffCategory, Pluralization::Many));
  if (_staffCategoryIcon)
    _staffCategoryIcon->SetPicture(StaffDisplayConfig::Common().GetStaffIcon(_request.staffCategory));
}

void StaffTrayManager::hideTray() {
  // The field is cleared before the caller is told, so a call back into hideTray from there finds
  // no caller to deselect again. Closing a tray that has no caller is allowed, and Init does so.
  if (const auto caller = std::exchange(_staffSlotTrayCaller, nullptr)) caller->removeSelection();
  // This has to come before the tray is deactivated, because IsTrayShown reads that same state.
  if (IsTrayShown()) _contentScrollrect->SetHorizontalNormalizedPosition(0);
  _tray->SetActive(false);
  _updateEnergyInfoElapsedTime = 0;
  // The filter belongs to the caller's owner, which may go before the next opening.
  _request.filter = nullptr;
  if (!_blockedGestures) return;
  _blockedGestures = false;
  InputManager::Instance()->ActivateInput();
}

void StaffTrayManager::onStaffSelected(int /*slot*/, std::shared_ptr<ProfileStaffData> staffData,
                                       DepartmentType departmentType) {
  // The report reads staffData, so it must precede the next line, which moves the pointer away.
  if (AnalyticsManager::isTutorialStepVorluMissionActive()) ReportTutorialAssignment(*staffData, departmentType);
  if (const auto caller = _staffSlotTrayCaller) caller->selectStaffForSlot(std::move(staffData));
  hideTray();
}

void StaffTrayManager::ReportTutorialAssignment(const ProfileStaffData& staff, DepartmentType departmentType) {
  const auto hospital = ActiveHospital();
  if (!hospital) return;
  const TimeSpan elapsed = TimeManager::Now() - hospital->tutorialStepStartTime;
  const auto isInList = [](const char* missionId) {
    const auto record = Profile().MissionStates.Get(missionId);
    return record && record->missionState == MissionStates::InList;
  };

  // This pick goes unreported even when one of the missions below is listed as well.
  if (isInList("MI014") && staff.StaffTypeID == "Surgeon_Sirona") return;
  if (isInList("MI002") && departmentType == DepartmentType::WARD) {
    // The first ward assignment is reported as step 120 after 110, and later ones as step 130
    // after 120. Both flags live in this object and not in the profile, so a new manager starts
    // with them unset.
    if (firstAssignDone) {
      AnalyticsManager::GeneralTutorialStepVorlu("130", "AssignStaff", "120", "AssignStaffWard", elapsed);
    } else {
      AnalyticsManager::GeneralTutorialStepVorlu("120", "AssignStaffWard", "110", "NextNarrative", elapsed);
    }
    firstAssignDone = true;
  } else if (isInList("MI003") && departmentType == DepartmentType::BREAK_ROOM && !secondAssignDone) {
    secondAssignDone = true;
    AnalyticsManager::GeneralTutorialStepVorlu("150", "AssignStaffToBreakRoom", "140", "ThirdSurgery", elapsed);
  }
}

void StaffTrayManager::OnUpdate() {
  if (!_isInitialized || !IsTrayShown()) return;
  // The tray outlives the screens that use it.
  if (!_staffSlotTrayCaller) return hideTray();
  // It waits unseen beneath another screen, such as the reveal of a recruit bought from it.
  _tray->hidden = ScreenInFront() != _callerScreen;
  // A covered tray leaves the back key to the screen above it, and its energy clock stands still.
  if (_tray->hidden) return;
  AddNewcomers();

  if (Slot<Input>().KeyWentDown(Key::Back)) {
    if (!VodOdoManager::Instance()->IsThereAVododoRequested()) {
      // The screen beneath stays, but it is the one that closes a pop-up.
      if (!PopUps().IsAnyActivePopUp()) Slot<Input>().ConsumeKey(Key::Back);
      return hideTray();
    }
    GameLog::LogWarning("Ignoring back button. Tutorial in progress!");
  }

  _updateEnergyInfoElapsedTime += Time().delta;
  // At half a second a frame, the sixth frame reaches the cycle of 3 and refreshes. The count then
  // restarts from 0, dropping any excess.
  if (_updateEnergyInfoElapsedTime < _updateEnergyInfoCycle) return;
  _updateEnergyInfoElapsedTime = 0;
  checkForEnergyInfoUpdate();
}

void StaffTrayManager::AddNewcomers() {
  for (const auto& staff : Profile().StaffOwned) {
    // Members without a design row are passed over here, since AddStaffToTray would log an error
    // for them on every frame.
    if (_staffOwnedSlots.Contains(staff->StaffID) || !staff->DesignRow()) continue;
    // A type has one entry, for its first member.
    if (StaffHelper::GetProfileStaffData(staff->StaffTypeID) == staff) AddStaffToTray(staff->StaffID);
  }
}

void StaffTrayManager::checkForEnergyInfoUpdate() {
  UpdateIdleEnergy(ActiveHospital());
  bool changed = false;
  // The |= operator evaluates its right side each time, so every card is refreshed. A
  // short-circuiting || would stop at the first card that changed.
  for (const auto& slot : _staffOwnedSlotsSorted) changed |= slot->GetStaffInfoCard()->SetEnergyInfo();
  if (changed) sortStaff();
}

void StaffTrayManager::AddStaffToTray(int staffID) {
  const auto staff = Profile().GetStaffProfileDataByID(staffID);
  const auto row = staff ? staff->DesignRow() : nullptr;
  // A null row means either an unknown id or a member without a design row.
  if (!row) return GameLog::LogErrorFormat("Cannot add staff id {0} to the tray.", staffID);
  initializeStaffSlot(staff, *row);
  refreshTray();
  sortStaff();
}

void StaffTrayManager::refreshTray() {
  ShowCategory();
  // True is passed whatever the request says, so a refresh hides busy members even for a caller
  // that listed them at opening.
  filterByCategory(true);
  UpdateStaffTrayStoreCosts();
}

void StaffTrayManager::sortStaff() {
  // The stable sort keeps members of equal rank in their present order, so they don't swap places
  // when the energy is renewed.
  std::stable_sort(_staffOwnedSlotsSorted.begin(), _staffOwnedSlotsSorted.end(), [this](const auto& x, const auto& y) {
    return StaffSorterLogic::energySorting(*x, *y, _request.descendingStaffSortOnTray) < 0;
  });
  // Offers take the first places and staff follow: two live offers get 0 and 1, and the first
  // member gets 2. Destroyed offers use up no number, and hidden entries are numbered too.
  int place = 0;
  for (const auto& handler : _gachaHandlers) {
    if (handler) handler->object->SetSiblingIndex(place++);
  }
  for (const auto& slot : _staffOwnedSlotsSorted) slot->object->SetSiblingIndex(place++);
}

void StaffTrayManager::ReloadTryIcons() {
  for (const auto& handler : _gachaHandlers) {
    if (handler) handler->UpdateIcon();
  }
}

void StaffTrayManager::UpdateStaffTrayStoreCosts() {
  for (const auto& handler : _gachaHandlers) {
    if (handler) handler->UpdateCost();
  }
}

Ref<StaffSlotController> StaffTrayManager::GetFirstAvailableSlot() {
  return _staffOwnedSlotsSorted.empty() ? nullptr : _staffOwnedSlotsSorted.front();
}

// The slot is overwritten in either case, and is null when no entry has that type.
bool StaffTrayManager::TryGetStaffSlot(const std::string& staffTypeId, Ref<StaffSlotController>& slot) {
  const auto found = std::ranges::find_if(
      _staffOwnedSlotsSorted, [&](const auto& entry) { return entry->currentStaffData->StaffTypeID == staffTypeId; });
  slot = found == _staffOwnedSlotsSorted.end() ? nullptr : *found;
  return bool(slot);
}

void StaffSlotEmptyController::Describe(Fields& fields) {
  Component::Describe(fields);
  METHODS(fields, onButtonPressed);
}

void StaffSlotEmptyController::onButtonPressed() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  CoroutineUtils::Start(OpenRecruitment(_sceneController ? _sceneController : ActiveHospital()));
}

// Static and given its hospital by value, so it uses nothing of the button, which may go away
// while the store loads.
Routine StaffSlotEmptyController::OpenRecruitment(Ref<HospitalMainViewController> hospital) {
  const auto model = StoreModel(hospital);
  model->SetFocusID(StoreOfferType::Recruitment);
  co_await Scenes().AddSceneAsync(model, {.closeLastAdditiveScene = true, .showServerLoadingOverlay = true});
  // Closing waits until the store scene has been added.
  StaffTrayManager::Instance()->hideTray();
}

}  // namespace game
