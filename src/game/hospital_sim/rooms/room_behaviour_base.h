#pragma once

#include "engine/base/date_time.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/hospital_sim/flow/patient_path_helper.h"

namespace game {

class DepartmentObjectLogic;
class DepartmentPopulationLogic;
class DepartmentUiConfig;
struct GameBoostStatus;
struct HospitalFlowParameters;
struct ProfileDepartmentData;
struct ProfileProcessingPassiveMissionData;
struct ProfileStaffData;

// What a department does in its working cycles; one subclass for each logic kind. The base times the cycle on the
// simulation clock and charges the staff; the kinds decide what it produces and when the next one may start.
//
// The end of a cycle re-enters the room (energy, efficiency, StartWorkingCycle, OnWorkingState), and only the working
// flag keeps that from booking the cycle twice.
class RoomBehaviourBase : public Component {
 public:
  using StaffPtr = std::shared_ptr<ProfileStaffData>;
  using BoostPtr = std::shared_ptr<GameBoostStatus>;
  using PassiveMissionPtr = std::shared_ptr<ProfileProcessingPassiveMissionData>;

  void Describe(Fields& fields) override;
  void Init(Ref<DepartmentObjectLogic> roomLogic, RowPtr<DepartmentDataEntry> roomData, float efficiency,
            int currentLevel, Ref<DepartmentUiConfig> uiConfig);
  virtual void CheckRetuningCondition() {}

  // The working state.
  virtual void UpdateEfficiency(float efficiency, int currentLevel);
  virtual void OnWorkingState();
  virtual void OnBlockedState(RoomDiagnosticWarning warningType);
  // Runs when a cycle starts; the kind stops the room here if the cycle may not run.
  virtual bool OnCheckBlockCondition() { return false; }
  // The end of a cycle, by the clock or paid for.
  virtual void OnFinishedState(bool rushed) {}
  virtual void OnStartUpgradeEvent();
  virtual void OnFinishConstructionOrUpgradeEvent(int currentLevel);
  // Patients or beds have moved in the hospital.
  virtual void OnChangedWardVars() {}
  // Rooms with lower values are served first.
  virtual int valueForPriority() const { return 0; }

  // Taps.
  virtual bool canDoCollectClick() const { return false; }
  // Answers whether collecting restarted a room that had stopped full.
  virtual bool OnCollectClick(int& cashCollected, bool useParticles);
  virtual void OnAttentionClick() {}
  virtual void OnStatusClick() {}

  // What the room holds.
  virtual void CacheGeneratedResource() {}
  virtual int GetTotalResourceCapacity() const { return 0; }
  virtual int GetCurrentResourceGenerated() const { return 0; }
  // Draws the patients afresh, after a catch-up or in a new skin.
  virtual void RedrawPatients() {}

  // The cycle.
  virtual float GetWorkingCycleTime() const { return _generationCycleInSecs; }
  virtual float getFinalGenerationCycleInSecs() const { return _generationCycleInSecs * CycleInSecsMultiplier(); }
  virtual bool CanBeRushed() const { return GetWorkingCycleTimeLeft() != TimeSpan::Zero(); }
  TimeSpan GetWorkingCycleTimeLeft() const { return _roomIsWorking ? _cycleLeftTime : TimeSpan::Zero(); }
  float GetIdealWorkingCycleTime(int level) const { return baseRoomLapseInSecs; }
  float CycleLeftTimeSecs() const { return static_cast<float>(_cycleLeftTime.TotalSeconds()); }
  float CycleInSecsMultiplier() const;
  // The share by which boosts and empathy shorten the cycle.
  float GetTotalBonusPercent() const;
  void recalculateCurrentCycle() { calculateCycle(); }
  bool IsWorking() const { return _roomIsWorking; }
  bool OnFastSimulation() const { return _onFastSimulation; }

  // Staff.
  virtual void onStaffAdded(StaffPtr staffAdded, int slotInRoom) {
    checkForEnergyNotifications(staffAdded, slotInRoom);
  }
  virtual void onStaffRemoved(StaffPtr staffRemoved) {}
  virtual void onStaffTrain() {}
  void checkForEnergyNotifications();
  void checkForEnergyNotifications(const StaffPtr& profileStaffData, int slotInRoom);
  bool HasEnoughStaffEnergyForWorkingState() const;
  bool HasStaffEnoughEnergy(int staffId) const;
  bool HasStaffEnoughEnergy(int staffId, float requiredEnergy) const;
  bool HasStaffEnoughEnergy(const StaffPtr& staffData, float requiredEnergy) const;
  bool AutoRemoveExhaustedStaff() const { return _autoRemoveExhaustedStaff; }
  void RemoveExhaustedStaff();

  void startPassiveMission(PassiveMissionPtr passiveMission);
  void endPassiveMission(PassiveMissionPtr passiveMission);
  PassiveMissionPtr PassiveMission() const { return _passiveMission; }

  // The cycle of the department's level before staff and boosts; -1 for a room that runs none.
  float baseRoomLapseInSecs = -1;
  Event<> OnResourceAmountUpdated;

 protected:
  static constexpr float kNoEfficiency = -1;
  // The priority value of a room in which nobody can work.
  static constexpr float kLastPriority = 10'000'000;

  // Truncates; both infinities give the lowest value.
  static int ToPriority(float value);

  // The kind's own initialisation, which follows the base's.
  virtual void InitKind() {}
  // Logs an error if the department is of another kind.
  bool IsOfLogicType(std::initializer_list<DepartmentLogicType> accepted) const;
  // The boosts that shorten this kind's cycle.
  virtual std::optional<GameBoostType> BoostType() const { return std::nullopt; }
  virtual void OnGameBoostStartHandler(BoostPtr gameBoostStatus);
  virtual void OnGameBoostEndHandler(BoostPtr gameBoostStatus);
  bool IsAffectedBy(const BoostPtr& boost) const;
  virtual void OnFastSimulationEnd();
  virtual void applyStaffStatsBonusToCycle();
  // Whether the member's slot shows its energy notice.
  virtual bool NeedsEnergyNotification(const ProfileStaffData& staff) const;
  void updateEnergyNotificationState(const ProfileStaffData& profileStaffData, int slotInRoom);
  void OnDestroy() override;

  void calculateCycle();
  void SetGenerationCycle(float newCycleInSecs) { _generationCycleInSecs = newCycleInSecs; }
  void InitializeGenerationCycle();
  void InitializeCycle(DateTime startTime);
  void UpdateLeftTime() { _cycleLeftTime = CycleEndTime() - _currentTime; }
  // Computed afresh, so that a boost moves the end of the running cycle.
  DateTime CycleEndTime() const;
  // Goes straight on to the next cycle, from the time of this step.
  void ContinueWithNextCycle();
  void onEndCycle();
  void UpdateStaffEnergyOnFinishedState();

  void SaveWorkingStart(int64_t fileTime);
  void SaveSpecialState(int value);
  void SaveInternalNumber(int value);

  // Null while the room's skin has no figures.
  Ref<DepartmentPopulationLogic> Figures() const;
  void ShowCycleDisplay(bool show);
  // The top bar's counters; these do nothing during a catch-up.
  void RefreshPatientCounter() const;
  void RefreshBedCounter(bool rushed = false) const;
  // Explains a block by Capacity or Function.
  void ShowDiagnosticPopUp();

  bool _autoRemoveExhaustedStaff = false;
  // Staff must hold a whole cycle's energy, not merely some.
  bool _requireMinimumEnergy = false;
  RowPtr<DepartmentDataEntry> _roomData;
  std::shared_ptr<ProfileDepartmentData> _roomProfileData;
  std::shared_ptr<HospitalFlowParameters> _flow;
  Ref<DepartmentObjectLogic> _roomLogic;
  Ref<DepartmentUiConfig> _uiConfig;
  int _currentLevel = 1;
  bool _roomIsWorking = false;
  bool _upgrading = false;
  bool _onFastSimulation = false;
  float _roomCurrentEfficiency = kNoEfficiency;
  DateTime _currentTime;
  DateTime _cycleStartTime;
  // Keeps its last positive value when a cycle ends, by which a wake-up tells a staffed room from an idle one.
  TimeSpan _cycleLeftTime;
  float _cycleMaxTicks = 0;
  float _generationCycleInSecs = 0;
  float _generationCycleInSecsMultiplier = 1;

 private:
  void SimulationUpdate(DateTime currentTime, bool isFastSimulation);
  void UpdateCycleDisplay();

  PassiveMissionPtr _passiveMission;
  // The last cycle length that was rounded to a duration; every step asks for it.
  mutable std::pair<float, TimeSpan> _lastLength;
};

}  // namespace game
