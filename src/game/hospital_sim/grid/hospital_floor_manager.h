#pragma once

#include "game/app_core/singleton.h"

namespace game {

class HospitalFloor;
class HospitalMainViewController;
class InputCamera;
struct ProfileExpansionFloorData;

// Adds expansion floors to the hospitals: offers the next one, and at load recreates and repairs the saved ones.
class HospitalFloorManager : public Singleton<HospitalFloorManager> {
 public:
  struct FloorAmountAndLimit {
    bool CanAddAnotherOne() const { return Current < Max; }
    void AddOneToCurrent() { ++Current; }

    int Current = 0;
    int Max = 0;
  };

  static FloorAmountAndLimit GetFloorAmountAndLimit(const std::string& hospitalId);
  static bool CanWeConstructAnotherFloor(const std::string& hospitalId) {
    return GetFloorAmountAndLimit(hospitalId).CanAddAnotherOne();
  }
  // Whether a floor is offered or being built.
  static bool ExistsAFloorInConstruction(const std::string& hospitalId);

  void Describe(Fields& fields) override;
  // Runs before the grids are built.
  Routine Initialize();
  // Offers a new top floor in the active hospital.
  bool AddExpansionFloor(bool saveToProfile, bool onRuntime);
  Ref<HospitalFloor> InstanceConstructionFloor(Ref<HospitalMainViewController> hospital, bool addDepartments,
                                               bool extendHospital);

  // Carries the hospital id, its new slot count and its slots per row.
  Event<const std::string&, int, int> OnNewHospitalFloorAdded;
  bool IsInitialized = false;

 private:
  void HandleRunningExpansionFloors();
  static void RepairFloors(ProfileExpansionFloorData& floorData, const std::string& hospitalId);
  static bool IsExpansionFloorValid(const std::string& hospitalId, int floor);
  static void RemoveNonValidExpansionFloors(ProfileExpansionFloorData& floorData, const std::string& hospitalId,
                                            int from, int departmentSlotsNeeded);

  // For a hospital without a camera of its own.
  Ref<InputCamera> _hospitalCamera;
  Template _floorPrefab;
  int _constructionSiblingIndex = 1;
};

}  // namespace game
