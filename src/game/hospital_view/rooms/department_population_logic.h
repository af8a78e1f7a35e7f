#pragma once

#include "engine/graphics/picture.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/prelude.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

class AssetLoaderAsyncOperation;
class HospitalMainViewController;

// A staff figure in a room, with the frames of its movement.
class StaffPopulationConfig : public Component {
 public:
  void Describe(Fields& fields) override;

  // Stands the figure on the anchor, or destroys it.
  void ToggleStaff(bool showStaff, Ref<Object> staffAnchor = nullptr);

  Ref<SpriteRenderer> StaffRenderer;
  std::vector<PicturePtr> StaffAnimTextures;
  bool isAnimated = false;
  bool isPingPongAnimation = true;
  // The shortest and the longest pause between two runs, in seconds.
  Vec2 waitTimeRange{0};
  int AnimDirection = 1;
  int MaxAnimIndex = 0;
  // In frames.
  float AnimationTimer = 0;
  float TimeUntilNextAnimCycle = 0;
};

// A place for one patient. Either of its looks may be missing.
struct PatientPopulationConfig {
  void Describe(Fields& fields) { OPTIONAL_FIELDS(fields, PatientObj, NoPatientObj); }
  void TogglePatient(bool showPatient) const;

  Ref<Object> PatientObj;
  Ref<Object> NoPatientObj;
};

// The staff and patients that are seen in a room.
class DepartmentPopulationLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  void Init(Ref<HospitalMainViewController> hospitalViewController);
  void ShowAllCurrentStaff(int currentStaffAmount, RowPtr<DepartmentDataEntry> departmentEntry);
  void OnStaffAdded(int currentStaffAmount, RowPtr<DepartmentDataEntry> departmentEntry);
  void OnStaffRemoved(int currentStaffAmount);
  bool HasStaffConfigured() const { return !_staffAnchorList.empty(); }
  // Advances a figure's movement by this frame's time.
  static void UpdateAnimation(StaffPopulationConfig& staff);

  // Each takes the room's new number of patients.
  void ShowAllCurrentPatients(int currentPatientAmount);
  void OnPatientAdded(int currentPatientAmount) { TogglePlace(currentPatientAmount - 1, true); }
  void OnPatientRemoved(int currentPatientAmount) { TogglePlace(currentPatientAmount, false); }
  void ToggleAllPatients(bool enable);
  bool HasPatientsConfigured() const { return !_patientCharactersList.empty(); }

 private:
  void OnUpdate() override;
  Routine LoadNewStaff(RowPtr<DepartmentDataEntry> departmentEntry);
  void TogglePlace(int place, bool occupied);

  std::vector<Ref<Object>> _staffAnchorList;
  std::vector<PatientPopulationConfig> _patientCharactersList;
  int _maxAmountOfStaffPopulation = 1;
  Ref<HospitalMainViewController> _sceneController;
  Ref<AssetLoaderAsyncOperation> _staffLoader;
  std::vector<Ref<StaffPopulationConfig>> _staff;
  RoutineHandle _loading;
};

}  // namespace game
