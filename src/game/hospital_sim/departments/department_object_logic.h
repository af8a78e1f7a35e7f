#pragma once

#include "engine/animation/tween.h"
#include "engine/base/date_time.h"
#include "engine/graphics/picture.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/hospital_sim/departments/department_state.h"
#include "game/hospital_sim/flow/patient_path_helper.h"

namespace engine {
class CanvasGroup;
class Image;
class MeshRenderer;
}  // namespace engine

namespace game {

class DepartmentConstructionSelection;
class DepartmentContainerLogic;
class DepartmentEfficiencyLogic;
class DepartmentPopulationLogic;
class DepartmentUiConfig;
class HospitalMainViewController;
class RoomBehaviourBase;
class SkinCompositeLoader;
class SkinDepartmentLoader;
struct GameBoostStatus;
struct ProfileDepartmentData;
struct ProfileProcessingPassiveMissionData;
struct ProfileStaffData;

// A department standing in a slot of the hospital grid: its state, its construction and upgrades, its staff, and what
// it shows. The work itself is its room behaviour's. Covered and empty slots hold one too.
class DepartmentObjectLogic : public Component {
 public:
  using PassiveMissionPtr = std::shared_ptr<ProfileProcessingPassiveMissionData>;

  void Describe(Fields& fields) override;
  // Runs while the room object is still inactive. `constructionObject` is the construction site, if one is shown.
  void Init(Ref<DepartmentContainerLogic> slot, bool isNewRoom, bool isOnContruction, Ref<Object> constructionObject);

  // ---- The design values of a kind of room (department_levels.cpp). Times are seconds.
  static int getStaffSlots(const DepartmentDataEntry& row, int level);
  static float getCycleTime(const DepartmentDataEntry& row, int level);
  static int getPoolCapacity(const DepartmentDataEntry& row, int level);
  // A localization key; empty for a room without a pool.
  static std::string getPoolCapacityName(const DepartmentDataEntry& row);
  static int getMaxLevel(const DepartmentDataEntry& row);
  static int getMaxPerkLevel(const DepartmentDataEntry& row);
  // These three include the build-time perk and the builder consumable.
  static float getConstructionDelay(const DepartmentDataEntry& row, const std::shared_ptr<ProfileDepartmentData>& room);
  static float getUpgradeDelay(const DepartmentDataEntry& row, int level, const std::string& hospitalId);
  static float getPerkUpgradeDelay(const DepartmentDataEntry& row, int perkLevel, const std::string& hospitalId);

  // ---- This department.
  Ref<HospitalMainViewController> getSceneController() const;
  DepartmentLogicType GetDepartmentLogicType() const;
  StaffCategory GetRequiredStaff() const;
  std::string GetDepartmentAnalyticEventName() const;
  // Per cycle and staff member; negative is a cost.
  float getEnergyConsumption() const;
  float GetWorkingCycleTime();
  float GetIdealWorkingCycleTime(int levelToCalculate, bool useStaffBonus) const;
  int GetCashGenerated() const;
  int GetCurrentResourceGenerated() const;
  int GetTotalResourceCapacity() const;
  void StartWorkingCycle(bool onFastSimulation);
  void startPassiveMission(PassiveMissionPtr mission);
  void endPassiveMission(PassiveMissionPtr mission);
  PassiveMissionPtr getPassiveMission() const;

  // ---- Construction and upgrades (department_works.cpp). The callers pay.
  bool IsClosedForWorks() const {
    return state == DepartmentState::OnConstruction || state == DepartmentState::Upgrading;
  }
  bool CanUpgrade() const;
  bool CanPerkUpgrade() const;
  void Upgrade() { StartUpgrade(false); }
  void PerkUpgrade() { StartUpgrade(true); }
  void SetOnConstructionState();
  void SetUpgradingState(bool roomSelected, bool isPerkUpgrade);
  void SetRoomConstructionAsFinished();
  void SetRoomUpgradingAsFinished() { FinishUpgrade(false); }
  void SetRoomUpgradingPerkAsFinished() { FinishUpgrade(true); }
  // These two finish the process now.
  void StopRoomConstruction();
  void StopRoomUpgrading();
  bool CancelRoomConstruction();
  bool CancelRoomUpgrading();
  float GetCurrentProcessTotalTime() const;
  // The price is per hour.
  void GetCostsToRushCurrentProcess(int& price, CurrencyTypes& currencyType) const;

  // ---- Staff (department_staff.cpp).
  int CurrentCharacterNumber() const;
  bool CanAddCharacterToRoom() const;
  bool CanAddCharacterToRoom(int staffId) const;
  bool AddCharacterToRoom(int staffId);
  void RemoveStaffToDepartment(int staffId);
  void RemoveStaff();
  // Through the edit slots, which first take the member out of any other room. They answer whether it worked.
  bool externalAddCharacterToRoom(int staffId);
  bool externalRemoveCharacterFromRoom(int staffId);
  bool IsStaffAssignedToDepartment(int staffId) const;
  std::vector<int> GetStaffAssignedToSelectedRoom() const;
  // Counts again who has the energy to work.
  void UpdateStaffEfficiency();
  void RemoveExhaustedStaff();
  void refreshCurrentStaffStatsBonusFactor();
  void onStaffTrain();
  void ShowStaffIcon(int slot, const ProfileStaffData& staff);
  void ToggleEditMode(bool enable);
  // After a change that was not made through the slots.
  void RedrawEditSlots();

  // ---- Indicators and taps (department_indicators.cpp).
  void SetBlockedState(RoomDiagnosticWarning warningType);
  void SetIconForStatus(RoomDiagnosticWarning newStatus);
  bool CanShowIconForStatus(RoomDiagnosticWarning newWarningType) const;
  // Max unless the room is blocked.
  RoomDiagnosticWarning GetLastDiagnosticWarning() const;
  PicturePtr GetLastDiagnosticWarningIcon() const;
  RoomDiagnosticWarning GetLastDiagnosticStatus() const { return _lastStatusStateType; }
  void CollectCashButtonReady(bool activeCycleGroup);
  void OnCollectCashButtonClick(bool displayParticles);
  void ClearCollectedCash();
  void OnAttentionButtonClick();
  void OnStatusButtonClick();
  // Opens the tray for the room's first free seat.
  void OnFreeSeatClick();
  void OnSelectionClick();
  void SetRoomAsSelected();
  void DeselectRoom();
  void ZoomOutToRoom(float yShift);
  // The middle of the room, in the world.
  Vec3 TapAreaPosition() const;
  // Where collect effects start.
  Ref<Object> UIParticlesSource() const;
  bool IsGameBoostValidForDepartment(const std::shared_ptr<GameBoostStatus>& boost) const;
  std::optional<GameBoostType> GetGameBoostType() const;
  void TriggerIntroductionToAmbulanceGarageVodOdo();

  // ---- Looks (department_looks.cpp).
  // Marks a covered slot as a place to build.
  void ToggleSelectionForConstructionLogic(bool activate);
  bool IsOfferedForConstruction() const { return _selectionModeEnabled; }
  void SetRoomAsSelectedForConstruction();
  void ToggleConstructionSelectConfirmation(bool enable);
  void EnableAllUI(bool shouldEnable);
  // Previews reach a department through the hospital's notices instead.
  void TogglePreviewMode(bool enable) {}
  Ref<DepartmentPopulationLogic> PopulationLogicHandler();
  void InitializePopulation();

  DepartmentType departmentType = DepartmentType::NONE;
  DepartmentState state = DepartmentState::OnConstruction;
  int currentLevel = 1;
  int currentPerkLevel = 0;
  // In percent: 100 with every slot filled by someone able to work.
  float currentStaffEfficiency = 0;
  float currentStaffSkillBonusFactor = 0;
  float currentStaffEmpathyBonusFactor = 0;
  // Null for a slot that is not built on.
  std::shared_ptr<ProfileDepartmentData> profileDepartmentData;
  RowPtr<DepartmentDataEntry> departmentData;
  Ref<DepartmentContainerLogic> container;
  Ref<RoomBehaviourBase> roomBehaviour;
  // Null for a covered or an empty slot.
  Ref<DepartmentUiConfig> uiConfig;
  Ref<Object> departmentRoomObj;
  Ref<Image> departmentImageButton;
  Ref<SkinDepartmentLoader> skinDepartmentLoader;
  // Not raised for a covered slot.
  Event<> OnObjectDestroying;

 private:
  // A group of the room's interface.
  using Group = Ref<Object> DepartmentUiConfig::*;

  void OnUpdate() override;
  void OnDestroy() override;

  std::string HospitalId() const;
  int RoomNumber() const;
  bool IsExpansionFloor() const { return departmentType == DepartmentType::EXPANSION_FLOOR; }
  // False for the slots that hold no working room.
  bool IsRealRoom() const;
  void InitCoveredSlot();
  void ResumeSavedState();
  void InitStaffInterface();
  void SubscribeToHospital();

  void StartConstructionCountdown();
  void StartUpgradeCountdown(bool isPerkUpgrade);
  void StartCountdown(int64_t startFileTime, float seconds, Action onEnd);
  float UpgradeDuration(bool isPerkUpgrade) const;
  void ResumeUpgrade();
  void StartUpgrade(bool isPerkUpgrade);
  void ClearForWorks();
  void FinishUpgrade(bool isPerkUpgrade);
  void OpenBuiltRoom();
  void ShowWorkingInterface();
  void OnEffectConsumableBought(ConsumableType type);

  int StaffSlots() const;
  bool CanWork(const ProfileStaffData& staff) const;
  void GetCurrentLevelAndStaffFromProfile();
  void CalculateEfficiency();
  void UpdateCurrentEfficiency();
  void SaveEfficiency();
  void UpdateBonusFactors(const std::shared_ptr<ProfileStaffData>& staff, bool isStaffAssigned);
  void updateCurrentStaffStatsBonusFactor(const ProfileStaffData& profileStaffData, bool isStaffAssigned,
                                          TrainingItemTypes trainingStat);
  void ReportStaffMove(const ProfileStaffData& staff, bool entering) const;
  bool IsHospitalInEditMode() const;

  void ShowGroup(Group group, bool show);
  void CheckUICycleGroupActivation();
  void ShowCollectButton(bool show);
  Ref<DepartmentEfficiencyLogic> EfficiencyWidget() const;
  void ShowEfficiencyWidget(bool show);
  bool CanShowWarning(RoomDiagnosticWarning warningType) const;
  void SetIconForWarning(RoomDiagnosticWarning warningType);
  void SetCycleIcon();
  void HideCollectedAmountSoon();
  void SelectUnlessSelected();
  void ShowContextMenu();
  void InitBoostHighlight();

  void PrepareVisuals();
  void CreateInterface();
  void ShowConstructionMark(bool show);
  void HookSkinLoader();
  void OnPreviewMode(bool active) { EnableAllUI(!active); }
  void BeforeDepartmentSkinLoads();
  void AfterDepartmentSkinLoads();
  // Tells the skin, whose animators may show it.
  void ShowLevel();
  void BeforeCompositeSkinLoads();
  void AfterCompositeSkinLoads();

  // Set by the room's template.
  Ref<Image> _departmentImageButtonBackground;
  Ref<CanvasGroup> _uiParent;
  Template _uiPrefab;
  Ref<Object> _constructionContainer;
  Ref<DepartmentConstructionSelection> _deptConstructionConfirmSelection;
  Ref<Object> _selectionBorder;
  std::vector<Ref<Object>> _selectionObjectsToEnable;
  PicturePtr _selectionTexture;
  std::vector<Ref<MeshRenderer>> _meshesToUpdateOnSelection;
  std::vector<Ref<SkinCompositeLoader>> _skinCompositeLoaders;
  Color _selectionColor{0, 1, 0, 1};
  float _selectionInitialAlpha = 0.3f;
  float _selectionEndingAlpha = 0.75f;
  float _selectionPulseCycle = 0.5f;
  Color _selectionBackgroundStartColor{0, 1, 0, 1};
  Color _selectionBackgroundEndColor{0, 1, 0, 1};
  PicturePtr _warningStaffEfficiencyTexture;
  PicturePtr _warningStaffIdleTexture;
  PicturePtr _warningStaffEnergyTexture;
  PicturePtr _warningAddStaffTexture;

  bool _isNewRoom = false;
  bool _isOnContruction = false;
  Ref<Object> _constructionObject;
  Ref<DepartmentPopulationLogic> _populationLogicHandler;
  // 100 for each member able to work.
  float _charTotalEfficiency = 0;
  RoomDiagnosticWarning _lastBlockedStateType = RoomDiagnosticWarning::Max;
  RoomDiagnosticWarning _lastStatusStateType = RoomDiagnosticWarning::Max;
  bool _playedWarningSFX = false;
  bool _justBuiltDepartment = false;
  RoutineHandle _hideCollectedAmount;

  bool _selectionModeEnabled = false;
  Tween _selectionPulse;
  Tween _selectionBackgroundPulse;
  PicturePtr _departmentDefaultTexture;
  // By which the department finds its parts again in a new skin.
  std::vector<std::string> _selectionMeshNames;
  std::string _roomObjName;
};

}  // namespace game
