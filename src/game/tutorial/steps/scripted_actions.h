#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/prelude.h"

namespace game {
class DepartmentContainerLogic;
class HospitalMainViewController;
class StaffSlotController;
enum class HospitalTopBarButtons;
enum class StoreOfferType;
}  // namespace game

// What guided steps do on the player's behalf. An action whose screen is not open logs an error and does nothing.
namespace game::tutorial {

// The active hospital; null, with the error logged, if there is none.
Ref<HospitalMainViewController> RequireHospital(
    std::string_view error = "Trying to open the mission tab when we aren't on the Hospital main view!");
// Tells the running highlight sequence that an element was tapped.
void ReportHighlight(const Ref<Node>& element);

// The top bar.
void PerformHospitalHudButtonClick(HospitalTopBarButtons button);
bool OpenHamburgerMenu();
bool PerformHamburgerMenuItemClick(HospitalTopBarButtons button);

// The mission screen.
bool OpenSideTasks();
void PerformCloseMissionScene();
void PerformMissionDescriptionButtonClick();
void PerformMissionDescriptionStaffSlotClick(int slot);

// The first department of a type in the active hospital. The first of these answers null if there is no such slot.
Ref<StaffSlotController> StaffSlotOf(DepartmentType type, int slot);
bool IsStaffSlotInDepartmentOccupied(DepartmentType type, int slot);
void PerformDepartmentStaffSlotClick(DepartmentType type, int slot);
void FocusCameraOnHospitalDepartment(DepartmentType type, bool useZoomOut);
void ChangeCameraMovementInputState(bool enabled);

// Building.
void PerformDepartmentPurchase(DepartmentType type);
// Where PerformPlaceAndBuild will build; null if no place is on offer.
Ref<DepartmentContainerLogic> GuidedBuildingSlot();
void PerformPlaceAndBuild(DepartmentType type);
// What the next will rush: the selected site or, with nothing selected, the newest; null if there is none.
Ref<DepartmentContainerLogic> GuidedSite();
void PerformCurrentDepartmentBuildRush();

// Answers whether the player has such a member.
bool SteOwnedStaffEnergy(const std::string& staffTypeId, bool setAnyIfCanNotFind, float energy);
void SwitchShopTab(StoreOfferType type);
void GiveReward(int amount, MissionRewardType type, const std::string& rewardId, const std::string& location,
                const std::string& reason, const std::string& reasonDetails = {});

}  // namespace game::tutorial
