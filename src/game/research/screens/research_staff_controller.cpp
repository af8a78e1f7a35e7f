/*
 * Fills a node's staff slots from its saved record and reports changes to the owner. Init turns
 * the node's requirements into slots, drops staff who can no longer serve, and sets up a card per
 * active slot. Later choices pass through onStaffSelected, which lets the base class handle them
 * before it runs the stored callback.
 */
#include "game/research/screens/research_staff_controller.h"

#include "game/app_core/util/game_log.h"
#include "game/profile/profile_manager.h"
#include "game/staff/lookup/staff_helper.h"

namespace game {
namespace {

bool IsFree(int staffId) {
  // An empty slot and an id without a profile both count as not free, so Init clears either one.
  const auto member = staffId == kNoStaff ? nullptr : Profile().GetStaffProfileDataByID(staffId);
  return member && !StaffHelper::IsBusy(*member);
}

bool WaitsAtLockedHospital(int staffId) {
  const auto staff = Profile().GetStaffProfileDataByID(staffId);
  return staff && Profile().IsHospitalLocked(staff->InHospitalId);
}

}  // namespace

void ResearchStaffController::Init(std::shared_ptr<ResearchNodeStatus> status,
                                   Ref<HospitalMainViewController> hospitalController, Action onStaffUpdateButtonLogic,
                                   std::shared_ptr<ProfileResearchNodeData> researchData, bool canChangeStaff) {
  std::vector<StaffCategory> categories;
  std::vector<TrainingItemTypes> stats;
  for (const ResearchStaffRequirement& need : status->staffNeeded) {
    // The record has a fixed number of slots, so requirements beyond that are left out. Categories
    // and skills stay paired by index.
    if (categories.size() == ProfileResearchNodeData::kStaffSlots) break;
    categories.push_back(need.category);
    stats.push_back(need.skill);
  }
  BindTask(categories, stats, {researchData, &researchData->staffIds});
  for (const auto& card : _staffCardsCreated) card->SetActive(false);

  for (int slot = 0; slot < _activeSlots; ++slot) {
    // A reference into the record, so clearing it changes the saved data itself. Staff are checked
    // only while they can be changed; otherwise busy members keep their slots.
    int& staffId = researchData->staffIds[slot];
    if (canChangeStaff && !IsFree(staffId)) staffId = kNoStaff;
    if (!canChangeStaff && staffId == kNoStaff && status->researchNodeState == ResearchNodeStates::Dormant) {
      GameLog::LogError("Research node is in list but is in dormant state, fix the state");
      status->UpdateNodeState(ResearchNodeStates::InList);
      SaveProfile();
    }
    StaffSlotSetup setup = SetupForSlot(slot);
    setup.hasCollision = canChangeStaff || staffId == kNoStaff;
    setup.currentStaffData = staffId == kNoStaff ? nullptr : Profile().GetStaffProfileDataByID(staffId);
    setup.hospitalController = hospitalController;
    // Both hospitals share the lab, and a recruit bought here would interrupt the study.
    setup.filterStaffByHospital = false;
    // The earlier filter is captured before it is replaced, so the new one joins both tests: a
    // match on either is enough.
    setup.filter = [isInUse = setup.filter](int id) { return isInUse(id) || WaitsAtLockedHospital(id); };
    setup.showEmptySlotForRecruitment = false;
    _staffCardsCreated[slot]->SetActive(true);
    _staffCardsCreated[slot]->initForSelection(std::move(setup));
  }
  _onStaffChanged = std::move(onStaffUpdateButtonLogic);
  // Reports the starting state too, since slots may have been cleared above.
  _onStaffChanged();
}

void ResearchStaffController::onStaffSelected(int slot, std::shared_ptr<ProfileStaffData> staffData) {
  BaseStaffController::onStaffSelected(slot, std::move(staffData));
  _onStaffChanged();
}

}  // namespace game
