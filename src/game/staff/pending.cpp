// Operations that are declared but not built yet. Each leaves this file when it gets its real body.

#include "game/staff/lookup/staff_helper.h"
#include "game/staff/slots/staff_boost_hud_handler.h"
#include "game/staff/slots/staff_slot_controller.h"
#include "game/staff/tray/staff_tray_manager.h"

namespace game {

RowPtr<StaffDataEntry> StaffHelper::GetStaffData(const std::string& staffConfigurationId) {
  Pending("StaffHelper::GetStaffData");
  return {};
}

std::shared_ptr<ProfileStaffData> StaffHelper::GetProfileStaffData(const std::string& staffConfigurationId) {
  Pending("StaffHelper::GetProfileStaffData");
  return {};
}

bool StaffHelper::IsStaffOwned(const std::string& staffConfigurationId) {
  Pending("StaffHelper::IsStaffOwned");
  return false;
}

std::vector<std::shared_ptr<ProfileStaffData>> StaffHelper::GetOwnedStaff(const std::string& hospitalId) {
  Pending("StaffHelper::GetOwnedStaff");
  return {};
}

GachaRank StaffHelper::StaffRankToGachaRank(StaffRank rank) {
  Pending("StaffHelper::StaffRankToGachaRank");
  return {};
}

std::shared_ptr<GameBundle> StaffHelper::BundleForDuplicatedStaff(const StaffDataEntry& staffData) {
  Pending("StaffHelper::BundleForDuplicatedStaff");
  return {};
}

void StaffSlotController::initForSelection(StaffSlotSetup setup) { Pending("StaffSlotController::initForSelection"); }

void StaffSlotController::initForDepartmentLayout(Ref<DepartmentEditStaffLogic> editLogic) {
  Pending("StaffSlotController::initForDepartmentLayout");
}

void StaffSlotController::initLocked() { Pending("StaffSlotController::initLocked"); }

void StaffSlotController::updateSlot() { Pending("StaffSlotController::updateSlot"); }

void StaffSlotController::onClickSlot() { Pending("StaffSlotController::onClickSlot"); }

void StaffSlotController::deactiveCollision() { Pending("StaffSlotController::deactiveCollision"); }

void StaffSlotController::CheckMissionRequirements(int energyRequired, TrainingItemTypes statRequired,
                                                   int statLevelRequired, StaffCategory targetCategory,
                                                   bool missionInProgress, bool missionFinished) {
  Pending("StaffSlotController::CheckMissionRequirements");
}

void StaffBoostHUDHandler::set(float value) { Pending("StaffBoostHUDHandler::set"); }

void StaffBoostHUDHandler::hide() { Pending("StaffBoostHUDHandler::hide"); }

Routine StaffTrayManager::Init() {
  Pending("StaffTrayManager::Init");
  return {};
}

void StaffTrayManager::hideTray() { Pending("StaffTrayManager::hideTray"); }

void StaffTrayManager::AddStaffToTray(int staffID) { Pending("StaffTrayManager::AddStaffToTray"); }

void StaffTrayManager::ReloadTryIcons() { Pending("StaffTrayManager::ReloadTryIcons"); }

Ref<StaffSlotController> StaffTrayManager::GetFirstAvailableSlot() {
  Pending("StaffTrayManager::GetFirstAvailableSlot");
  return {};
}

bool StaffTrayManager::TryGetStaffSlot(const std::string& staffTypeId, Ref<StaffSlotController>& slot) {
  Pending("StaffTrayManager::TryGetStaffSlot");
  return false;
}

bool StaffTrayManager::IsTrayShown() const {
  Pending("StaffTrayManager::IsTrayShown");
  return {};
}

}  // namespace game
