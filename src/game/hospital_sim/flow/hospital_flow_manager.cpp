/*
 * Keeps patient and bed counters for each running hospital and moves patients from generator
 * rooms, through treatment, into ward beds. Rooms register by logic kind; a new patient, a started
 * treatment or a bed taken or freed changes the counters and raises a changed flag. The next
 * simulation step sees the flag, sorts the generators and treatment rooms by priority and wakes
 * them, so idle rooms need not poll. The hospitals live in one shared registry keyed by hospital
 * id, which Subscribe fills from the saved profile.
 */
#include "game/hospital_sim/flow/hospital_flow_manager.h"

#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/level_tables.h"
#include "game/hospital_sim/rooms/cash_limiter_room.h"
#include "game/hospital_sim/rooms/patient_generator_room.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

// Held in a Slot, so the static methods of HospitalFlowManager share this one map.
struct Registry {
  OrderedMap<std::string, std::shared_ptr<HospitalFlowParameters>> hospitalsRunning;
};

// Adds a built room's saved patients or beds to the counters.
void CountDepartment(const ProfileDepartmentData& department, HospitalFlowParameters& flow) {
  const auto row = Design().RoomsTypeDataMap.Get(department.Type);
  // A room under construction adds nothing yet; its share comes in when it opens.
  if (!row || department.IsUnderConstruction()) return;
  if (row->departmentlogictype == DepartmentLogicType::PatientGenerator) {
    const auto levels = Design().PatientGeneratorDataMap.Get(row->logicentryid);
    // The saved InternalNumber is the current count, and the design list gives the capacity. A
    // level 3 room reads index 2 of patientcapacity.
    if (levels) flow.AddPatientsToWard(department.InternalNumber, AtLevel(levels->patientcapacity, department.Level));
  } else if (row->departmentlogictype == DepartmentLogicType::CashLimiter) {
    const auto levels = Design().CashLimiterDataMap.Get(row->logicentryid);
    if (levels) flow.AddBedsToWard(department.InternalNumber, AtLevel(levels->bedsamount, department.Level));
  }
}

// Asks the rooms in order, until one that is a `Room` answers yes.
template <class Room, class Question>
bool AnyRoom(const std::vector<Ref<RoomBehaviourBase>>& rooms, Question ask) {
  // The search stops at the first yes. Questions that take a patient or fill a bed therefore
  // change one room at most, and the list order decides which. A room of another class fails the
  // cast and is passed over.
  return std::ranges::any_of(rooms, [&](const Ref<RoomBehaviourBase>& each) {
    auto* room = dynamic_cast<Room*>(each.Get());
    return room && ask(*room);
  });
}

}  // namespace

void HospitalFlowParameters::RegisterRoom(Ref<RoomBehaviourBase> room, DepartmentLogicType depType) {
  RoomsOf(depType).push_back(room);
}

void HospitalFlowParameters::UnregisterRoom(const Ref<RoomBehaviourBase>& room, DepartmentLogicType depType) {
  std::erase(RoomsOf(depType), room);
}

void HospitalFlowParameters::ChangePriorities(DepartmentLogicType depType) {
  Rooms& rooms = RoomsOf(depType);
  if (rooms.size() < 2) return;
  // Each priority is read once into a list parallel to the rooms, and both lists are swapped
  // together so that index i keeps meaning the same room. Priorities 4, 2, 4 become 2, 4, 4, with
  // the two rooms of priority 4 still in their earlier order.
  _priorities.clear();
  for (const auto& room : rooms) _priorities.push_back(room->valueForPriority());
  // An insertion sort: it is stable, and the few rooms are mostly in order already.
  for (size_t next = 1; next < rooms.size(); ++next) {
    for (size_t i = next; i > 0 && _priorities[i] < _priorities[i - 1]; --i) {
      std::swap(_priorities[i], _priorities[i - 1]);
      std::swap(rooms[i], rooms[i - 1]);
    }
  }
}

void HospitalFlowParameters::SimulationUpdate() {
  if (!_changedVars) return;
  // Cleared before the rooms wake, so a change made by a woken room raises the flag again and is
  // handled in the next step.
  _changedVars = false;
  constexpr std::array kWoken{DepartmentLogicType::PatientGenerator, DepartmentLogicType::CashGenerator};
  _waking.clear();
  for (const DepartmentLogicType kind : kWoken) {
    ChangePriorities(kind);
    // The rooms are copied because OnChangedWardVars can lead back to ChangePriorities, which
    // reorders the original lists during the walk. Generators come before treatment rooms.
    _waking.insert(_waking.end(), RoomsOf(kind).begin(), RoomsOf(kind).end());
  }
  for (const auto& room : _waking) room->OnChangedWardVars();
}

void HospitalFlowParameters::AddNewPatient() {
  ++CurrentPatients;
  _changedVars = true;
}

// The generators are sorted first, so the patient comes from the one with the lowest priority
// value that can give one. The counter drops only after a room has given up its patient; on false
// no counter has changed.
bool HospitalFlowParameters::StartTreatment() {
  if (CurrentPatients <= 0) return false;
  ChangePriorities(DepartmentLogicType::PatientGenerator);
  if (!HasAnyPatientToTreat(true)) return false;
  --CurrentPatients;
  _changedVars = true;
  return true;
}

bool HospitalFlowParameters::HasAnyPatientToTreat(bool updatePatients) {
  return AnyRoom<PatientGeneratorRoom>(RoomsOf(DepartmentLogicType::PatientGenerator),
                                       [=](auto& room) { return room.GetPatientForTreatment(updatePatients); });
}

// One full generator is enough for true, even if others still have space.
bool HospitalFlowParameters::HasPatientCapacityFull() const {
  return AnyRoom<PatientGeneratorRoom>(_hospitalRooms[static_cast<size_t>(DepartmentLogicType::PatientGenerator)],
                                       [](auto& room) { return !room.CanGenerateANewPatient(); });
}

bool HospitalFlowParameters::AddNewOccupiedBed() {
  // With 5 of 5 beds taken the answer is false and no ward is asked.
  if (OccupiedBeds >= TotalBeds) return false;
  ChangePriorities(DepartmentLogicType::CashLimiter);
  const bool placed = AnyRoom<CashLimiterRoom>(RoomsOf(DepartmentLogicType::CashLimiter),
                                               [](auto& ward) { return ward.tryAddPacient(); });
  if (!placed) GameLog::LogError("Total beds count doesn't correspond with cash limiter beds count");
  ++OccupiedBeds;
  _changedVars = true;
  return true;
}

void HospitalFlowParameters::RemoveOccupiedBedFromFlow() {
  // Stops at zero, so a surplus release cannot make the count negative.
  if (OccupiedBeds > 0) --OccupiedBeds;
  _changedVars = true;
}

void HospitalFlowParameters::AddPatientsToWard(int currentPatients, int totalPatients) {
  CurrentPatients += currentPatients;
  TotalPatients += totalPatients;
  _changedVars = true;
}

void HospitalFlowParameters::AddBedsToWard(int usedBeds, int totalBeds) {
  OccupiedBeds += usedBeds;
  TotalBeds += totalBeds;
  _changedVars = true;
}

void HospitalFlowParameters::RemovePatientsFromWard(int currentPatients, int totalPatients) {
  CurrentPatients -= currentPatients;
  TotalPatients -= totalPatients;
}

void HospitalFlowParameters::RemoveBedsFromWard(int usedBeds, int totalBeds) {
  OccupiedBeds -= usedBeds;
  TotalBeds -= totalBeds;
}

std::shared_ptr<HospitalFlowParameters> HospitalFlowManager::FlowManager(const std::string& hospitalId) {
  return Slot<Registry>().hospitalsRunning.Get(hospitalId);
}

void HospitalFlowManager::Subscribe(Ref<HospitalMainViewController> sceneController) {
  auto& flow = Slot<Registry>().hospitalsRunning.GetOrAdd(sceneController->hospitalId);
  // A hospital subscribed again keeps its existing object, so pointers already handed out and
  // rooms already registered stay valid.
  if (!flow) flow = std::make_shared<HospitalFlowParameters>();
  // The saved rooms are added on top of the counters, so without this reset a second subscription
  // would count them twice.
  flow->CurrentPatients = flow->TotalPatients = flow->OccupiedBeds = flow->TotalBeds = 0;
  for (const auto& [room, department] :
       ProfileManager::Instance()->GetDepartmentsByHospital(sceneController->hospitalId)) {
    CountDepartment(*department, *flow);
  }
  // Makes the first step sort and wake the rooms even when the profile had nothing to count.
  flow->_changedVars = true;
}

// Drops the registry's references; a caller that still holds a flow pointer keeps that object
// alive.
void HospitalFlowManager::ResetHospitalsRunningInstances() { Slot<Registry>().hospitalsRunning.Clear(); }

void HospitalFlowManager::SimulationUpdate() {
  for (const auto& [id, flow] : Slot<Registry>().hospitalsRunning) flow->SimulationUpdate();
}

// The bar shows the active hospital only, so one refresh serves them all.
void HospitalFlowManager::OnFastSimulationEnd() {
  const auto topBar = PlayerTopBarLogic::Instance();
  if (!topBar || Slot<Registry>().hospitalsRunning.empty()) return;
  topBar->UpdatePatients();
  topBar->UpdateBeds();
}

}  // namespace game
