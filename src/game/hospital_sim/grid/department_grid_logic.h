#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/hospital_sim/departments/department_state.h"

namespace game {

class DepartmentContainerLogic;
class DepartmentObjectLogic;
class HospitalMainViewController;

// The floors and room slots of one hospital.
class DepartmentGridLogic : public Component {
 public:
  int GetGridFromRoomNumber(int roomNumber);
  // Without `strict` the beach twin of the type matches too.
  Ref<DepartmentContainerLogic> GetFirstDepartmentOfType(DepartmentType type, bool strict);
  Ref<DepartmentObjectLogic> GetFirstDepartmentOfTypeInConstruction(DepartmentType type);
  std::vector<Ref<DepartmentObjectLogic>> GetDepartmentsInConstruction();
  std::vector<Ref<DepartmentObjectLogic>> GetAllDepartmentsOfTypesInState(const std::vector<std::string>& types,
                                                                          DepartmentState state,
                                                                          const std::string& hospitalId);
  void DeselectLastRoom();

  void ZoomOut();
  void ZoomOutInstantly();
  void ZoomToWholeHospital();
  void ZoomToTargetRoom(Vec3 roomPosition);
  void ZoomOutToTargetRoom(Vec3 roomPosition, bool animated, bool enableInputOnEnd);
  void FindRoomByTypeAndZoom(DepartmentType type);
  void SetTargetRoomForCameraPosition(int roomNumber, bool useZoomOut);
  void SetTargetRoomForCameraPosition(Ref<DepartmentContainerLogic> container, bool useZoomOut);

  bool IsReady = false;
  int DepartmentsByRow = 0;
  std::vector<Ref<DepartmentContainerLogic>> departmentContainerList;
  Ref<HospitalMainViewController> hospital;
};

}  // namespace game
