/*
 * Turns a hospital's beds, patients and staff into short texts. Init asks the subclass for its
 * text, which picks a part and a whole, and Written then chooses between them by the label's
 * format.
 */
#include "game/meta_screens/world_map/hospital_value_labels.h"

#include "engine/ui/widgets.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/flow/hospital_flow_manager.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/meta_screens/meta_support.h"
#include "game/staff/lookup/staff_helper.h"

namespace game {

namespace {

HospitalFlowParameters FlowOf(const std::string& hospitalId) {
  // Without a flow manager, a default set of figures stands in, so callers need no null check.
  const auto flow = HospitalFlowManager::FlowManager(hospitalId);
  return flow ? *flow : HospitalFlowParameters();
}

// Every format begins with the same three: both figures, the part, the whole.
template <class ValueFormat>
std::string Written(ValueFormat format, int part, int total) {
  if (format == ValueFormat{}) return meta::Amounts(part, total);
  return meta::Amount(format == ValueFormat::JustTotal ? total : part);
}

}  // namespace

void HospitalValueLabel::Init(const std::string& hospitalId) {
  if (!HospitalHelper::IsEventHospital(hospitalId)) GetComponent<Text>()->SetText(ValueOf(hospitalId));
}

std::string HospitalBedsValueGetterBehaviour::ValueOf(const std::string& hospitalId) const {
  const HospitalFlowParameters flow = FlowOf(hospitalId);
  // Only the part changes for Unoccupied; it is neither the first format nor JustTotal, so Written
  // prints the part alone.
  return Written(format, format == BedsValueFormat::Unoccupied ? flow.BedsUnoccupied() : flow.OccupiedBeds,
                 flow.TotalBeds);
}

std::string HospitalPatientsValueGetterBehaviour::ValueOf(const std::string& hospitalId) const {
  const HospitalFlowParameters flow = FlowOf(hospitalId);
  return Written(format, flow.CurrentPatients, flow.TotalPatients);
}

std::string HospitalStaffValueGetterBehaviour::ValueOf(const std::string& hospitalId) const {
  // The whole counts the staff configurations in the design data, not the places in this hospital.
  return Written(format, static_cast<int>(StaffHelper::GetOwnedStaff(hospitalId).size()),
                 static_cast<int>(Design().StaffConfigurationDataMap.size()));
}

}  // namespace game
