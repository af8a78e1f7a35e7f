#pragma once

#include "game/content_data/rows/mission_enums.h"
#include "game/content_data/rows/player_level_rows.h"
#include "game/profile/records/economy_records.h"
#include "game/profile/records/event_records.h"
#include "game/profile/records/minigame_records.h"
#include "game/profile/records/player_records.h"
#include "game/profile/records/research_records.h"
#include "game/profile/records/staff_records.h"

namespace game {

enum class SceneIndexEnum;
enum class VodOdoID;
struct MissionStatus;
struct PassiveMissionStatus;
struct ProgressiveMissionStatus;
struct ResearchNodeStatus;
struct ResearchTopicStatus;

// Everything the player has. Features read and change it directly and then ask the ProfileManager to save.
// The whole record is replaced at load, so keep no reference to it or its lists across a restart.
class LocalProfileData {
 public:
  template <class Record>
  using List = std::vector<std::shared_ptr<Record>>;
  template <class Record>
  using ById = OrderedMap<std::string, std::shared_ptr<Record>>;
  template <class Value>
  using ByHospital = OrderedMap<std::string, Value>;

  static constexpr const char* kFirstHospitalId = "MAIN_HOSPITAL";
  static constexpr const char* kFirstLogoId = "L01";

  LocalProfileData();
  ~LocalProfileData();

  // ---- The saved text

  std::string ToJson();
  // Null, with the reason logged, when the text is not a profile.
  static std::shared_ptr<LocalProfileData> FromJson(std::string_view text);
  void Describe(Fields& fields);

  // Reads the older format of one preference for each member.
  void Load();
  // Deletes the older format's preferences and empties the members they held.
  void Reset();

  // Brings a record that was just loaded up to date. Until it has run the record is never saved.
  void initAfterLoad();
  bool hasFirstLoad() const { return _hasFirstLoad; }
  void RemoveNonExisitingMissions();
  bool CheckIfMissionsDataExist(const std::string& missionId) const;
  void MigrateOldDepartmentSkins();
  void MigrateOldConsumablesList();

  // ---- Identity and settings

  std::string LatestGameVersion;  // The version the data was last stamped with or migrated to.
  int LatestLocalizationVersion = -1;
  int PlayerID = -1;
  std::string PlayerHash;
  std::string PlayerName;
  bool InitializeFTUE = true;
  bool InitialZeltTransfer = true;
  bool IsMusicEnabled = true;
  bool IsSfxEnabled = true;
  bool OverrideLocalProfileWithRemote = false;
  bool IsLoaded = false;  // The record was filled from the older format.
  int64_t HospitalSimulationTimeTicks = 0;
  int64_t LocalizationUpdateTimeTicks = 0;
  int64_t SaveTimeStampTicks = 0;
  OrderedMap<SceneIndexEnum, int> NextSplashScreenIndex;

  void UpdatePlayerID(int id) { PlayerID = id; }
  void UpdatePlayerName(const std::string& name) { PlayerName = name; }
  void UpdatePlayerHash(const std::string& hash);
  void UpdateInitializeFTUE(bool value) { InitializeFTUE = value; }
  void UpdateCanDisplayTutorials(bool value) { CanDisplayTutorials = value; }
  void UpdateIsMusicEnabled(bool value) { IsMusicEnabled = value; }
  void UpdateIsSfxEnabled(bool value) { IsSfxEnabled = value; }
  void SaveGameVersion();
  void SaveLocalizationVersion(int version) { LatestLocalizationVersion = version; }
  // Whether the profile was ever set up.
  bool IsProfileSaved() const { return PlayerID != -1 && !PlayerHash.empty(); }
  // Answers the request to prefer the remote copy, and clears it.
  bool OverrideWithRemote() { return std::exchange(OverrideLocalProfileWithRemote, false); }
  void initialMigrationFinished() { InitialZeltTransfer = false; }
  void SaveHospitalSimulationTime(DateTime value) { HospitalSimulationTimeTicks = value.Ticks(); }
  DateTime getHospitalSimulationTime() const { return DateTime(HospitalSimulationTimeTicks); }
  void SaveLocalizationUpdateTime(DateTime value) { LocalizationUpdateTimeTicks = value.Ticks(); }
  DateTime getLocalizationUpdateTime() const { return DateTime(LocalizationUpdateTimeTicks); }
  void saveTimeStamp();

  // ---- Hospitals

  List<ProfileHospitalData> HospitalsOwned;
  std::string LatestHospitalOpened = kFirstHospitalId;
  std::vector<std::string> VisitedHospitals;  // Each at most once; add with MarkHospitalVisited.
  ById<HospitalDimensions> DimensionsByHospitalId;
  ById<ProfileExpansionFloorData> HospitalExtraFloors;
  bool WorldMapUnlocked = false;
  bool HaveSeenSecondHospitalPopup = false;

  bool HasSeenWorldMapUnlockPopup() const { return _hasSeenWorldMapUnlockPopup || HaveSeenSecondHospitalPopup; }
  void SetHasSeenWorldMapUnlockPopup(bool seen) { _hasSeenWorldMapUnlockPopup = seen; }

  // The owned record, created when absent. Its starting rooms and staff appear as the backend confirms each grant.
  std::shared_ptr<ProfileHospitalData> CreateNewHospital(const std::string& newHospitalId);
  std::shared_ptr<ProfileHospitalData> FindHospital(const std::string& hospitalId) const;
  std::shared_ptr<ProfileHospitalData> FindHospitalOrWarn(const std::string& hospitalId) const;
  // An empty id means the active hospital.
  std::shared_ptr<ProfileHospitalData> GetProfileHospitalData(const std::string& hospitalId = {}) const;
  std::shared_ptr<ProfileHospitalData> GetHospital(int hospitalIndex) const;
  bool IsHospitalLocked(const std::string& hospitalId) const;
  void UnlockHospital(const std::string& hospitalId);
  void UpdateHospitalName(const std::string& hospitalId, const std::string& name);
  void UpdateHospitalLogoID(const std::string& hospitalId, const std::string& id);
  void SaveLatestHospitalOpened(const std::string& id) { LatestHospitalOpened = id; }
  bool HasVisitedHospital(const std::string& hospitalId) const;
  // Answers whether this is the first visit.
  bool MarkHospitalVisited(const std::string& hospitalId);
  bool HasMoreSpaceInHospital(const std::string& hospitalId) const;

  void CreateNewHospitalExpansionFloor(const std::string& hospitalId);
  void FinishHospitalFloorExpansion(const std::string& hospitalId);
  // The completed expansion floors.
  int GetExtraFloorsAmount(const std::string& hospitalId) const;
  int GetOwnedExtraFloorsAmount(const std::string& hospitalId) const;

  // ---- Departments. Create, remove and staff them through the ProfileManager, which keeps its maps in step.

  List<ProfileDepartmentData> DepartmentsOwned;
  OrderedMap<DepartmentType, bool> DepartmentsLocked;
  OrderedMap<std::string, GrindRoomState> GrindState;  // By room number.
  List<ProfileGameBoostStatus> ProfileGameBoostsStatus;

  std::shared_ptr<ProfileDepartmentData> FindDepartment(const std::string& hospitalId, int roomNumber) const;
  std::shared_ptr<ProfileDepartmentData> InternalCreateNewDepartmentEntry(const std::string& hospitalId, int roomNumber,
                                                                          DepartmentType type);
  void RemoveDepartmentEntry(const std::string& hospitalId, int roomNumber);
  void FinishConstructionInDepartment(const std::string& hospitalId, int roomNumber);
  void StartUpgradeInDepartment(const std::string& hospitalId, int roomNumber, bool isPerkUpgrade);
  // Stops an upgrade without raising a level. IsUpgradingPerk stays, because the refund reads it afterwards.
  void FinishDepartmentUpdate(const std::string& hospitalId, int roomNumber);
  void DepartmentLevelUp(const std::string& hospitalId, int roomNumber, bool wasPerkUpgrade);
  void UpdateDepartmentEfficiency(const std::string& hospitalId, int roomNumber, int efficiency);
  bool canAddStaffToDepartment(const std::shared_ptr<ProfileDepartmentData>& data) const;
  // Answers whether the member was added.
  bool AddStaffToDepartment(const std::string& hospitalId, int roomNumber, int staffId);
  // Answers the slot that the member had, or -1.
  int RemoveStaffToDepartment(const std::string& hospitalId, int roomNumber, int staffId);
  void SetStartWorkingCycleTime(const std::shared_ptr<ProfileDepartmentData>& data, int64_t time,
                                bool onFastSimulation = false);
  void SaveSpecialState(const std::shared_ptr<ProfileDepartmentData>& data, int value, bool onFastSimulation = false);
  void SaveInternalValue(const std::shared_ptr<ProfileDepartmentData>& data, int value, bool onFastSimulation = false);

  List<ProfileDepartmentData> GetDepartmentsbyHospital(const std::string& hospitalId) const;
  // The department's place, from 0, among those of its type in its hospital.
  int GetDepartmentInstanceNumber(const std::shared_ptr<ProfileDepartmentData>& departmentData) const;
  // Without a hospital id it counts in all hospitals; the empty id matches none.
  int GetOwnedRoomAmount(DepartmentType type, const std::optional<std::string>& hospitalId = std::nullopt) const;
  int GetOwnedRoomAmountNotInConstruction(DepartmentType type, const std::string& hospitalId) const;
  void DepartmentLock(DepartmentType type, bool locked);
  bool IsDepartmentLocked(DepartmentType type) const;

  // ---- Skins

  OrderedMap<std::string, int> OwnedSkins;
  ByHospital<std::string> ProfileCurrentSkinId;
  OrderedMap<std::string, int> OwnedDepartmentSkins;

  int GetOwnedSkinAmount(const std::string& skinId) const;
  int GetOwnedDepartmentSkinAmount(const std::string& skinId) const;
  int GetUsedDepartmentSkinAmount(const std::string& skinId) const;
  std::string GetHospitalSkinId(const std::string& hospitalId) const;
  void SetHospitalSkin(const std::string& hospitalId, const std::string& skinId);
  void AddDepartmentSkinToThePlayer(const std::string& skinId);
  // Asks the backend for one copy of the skin, which counts as owned once that is confirmed.
  void RegisterDepartmentSkinInstance(const std::shared_ptr<ProfileDepartmentData>& department,
                                      const std::string& skinId, bool registerAsCurrent, const std::string& reason,
                                      const std::string& location, const std::string& reasonDetails);

  // ---- Staff

  List<ProfileStaffData> StaffOwned;
  List<StaffBeingTransferedData> StaffInTransfer;
  int StaffTransferedAmount = 0;

  // Answers the new member's id, or that of the member of this type already owned.
  int AddNewStaff(const std::string& staffType, float staffSkill, float staffEmpathy, float staffDedication,
                  const std::string& hospitalId);
  std::shared_ptr<ProfileStaffData> GetStaffProfileDataByID(int staffID) const;
  bool HasStaffProfileDataById(int staffID) const;
  std::shared_ptr<ProfileStaffData> GetStaffProfileDataByType(const std::string& staffType) const;
  bool hasStaffProfileDataByType(const std::string& staffType) const;
  RowPtr<StaffDataEntry> GetStaffDataById(int staffID) const;
  bool HasAllAvailableStaff() const;
  void initializeAllStaffEnergy();
  // The time is a UTC file time.
  void startStaffEnergyRegeneration(const std::shared_ptr<ProfileStaffData>& data, int64_t currentTime,
                                    bool onFastSimulation = false);
  // Fills one member's energy and stops its regeneration.
  void regenerateStaffEnergyAll(const std::shared_ptr<ProfileStaffData>& data);
  std::shared_ptr<ProfileStaffData> GetStaffWithLowestEnergy(const std::string& hospitalId) const;
  // Leaves out those resting in a break room.
  List<ProfileStaffData> GetStaffCharactersWithoutMaxEnergy(const std::string& hospitalId) const;
  void RefillAllStaffEnergy();

  std::shared_ptr<StaffBeingTransferedData> FindStaffTransfer(int transferId) const;
  // Answers the transfer's id. The start is a UTC file time and the duration in minutes.
  int AddNewStaffTransfer(const List<ProfileStaffData>& staffBeingTransfered, int64_t transferStartTime,
                          int transferDuration, const std::string& originHospitalId,
                          const std::string& destinationHospitalId);
  void ClaimStaffTransfer(int transferId, bool force = false);
  void RemoveStaffTransfer(int transferId);

  // ---- Missions

  ById<ProfileMissionData> MissionStates;
  ById<ProfilePassiveMissionData> PassiveMissionStates;
  ById<ProfileProgressiveMissionData> ProgressiveMissionStates;
  List<ProfileActiveMissionData> ListMissions;
  List<ProfileActiveMissionData> HiddenMissions;
  List<ProfileActiveSecondaryMissionData> ListSecondaryMissions;
  List<ProfileActiveDailyMissionData> ListDailyMissions;
  List<ProfileActiveGrindMissionData> ListGrindMissions;
  List<ProfileActiveProgressiveMissionData> ListProgressiveMissions;
  List<ProfileProcessingPassiveMissionData> ListPassiveMissions;
  ByHospital<int> MainNarrativeThreadByHospital;
  ByHospital<int> CurrentMissionContainerEpisodeByHospital;
  std::vector<std::string> NonRepeatableMissionsDone;
  std::vector<ObjectiveFamily> LastManagementSecondaryMission;
  std::optional<std::string> LastOperationTypeSecondaryMission;
  int64_t LastOperationSecondaryMissionTimeTicks = 0;
  int64_t AddNewMissionsStartTimeTicks = 0;
  int64_t WeeklyChallengeTimetick = 0;
  std::string UnseenEndNarrative;  // The completed mission whose end narrative has not yet been played to its end.

  // The "new" forms add the records that are missing and leave the others; the rest overwrite.
  void saveNewMissionData(const ById<MissionStatus>& missionStatus);
  void saveOverrideMissionData(const ById<MissionStatus>& missionStatus);
  void changeMissionState(const std::string& id, const MissionStatus& missionStatus);
  void saveNewPassiveMissionData(const ById<PassiveMissionStatus>& missionStatus);
  void saveOverridePassiveMissionData(const ById<PassiveMissionStatus>& missionStatus);
  void changePassiveMissionState(const std::string& id, const PassiveMissionStatus& missionStatus);
  void SaveNewProgressiveMissionData(const ById<ProgressiveMissionStatus>& missionStatus);
  void ChangeProgressiveMissionState(const std::string& id, const ProgressiveMissionStatus& missionStatus);

  void StepMainNarrativeThread(const std::string& hospitalId);
  void JumpToMainNarrativeThread(int value, const std::string& hospitalId);
  void ResetMainNarrativeThread();
  // 1 when none is stored.
  int GetCurrentMissionContainerEpisode(const std::string& hospitalId) const;
  void updateCurrentMissionContainerEpisode(const std::string& hospitalId, int currentEpisode);
  void jumpToSeasonEpisode(const std::string& hospitalId, int value);

  void SaveLastManagementFamily(ObjectiveFamily family);
  void SaveLastOperationSecondaryMissionValues(DateTime value, const std::string& operation);
  DateTime getLastOperationSecondaryMissionTime() const { return DateTime(LastOperationSecondaryMissionTimeTicks); }
  void SaveAddNewMissionsTime(DateTime value) { AddNewMissionsStartTimeTicks = value.Ticks(); }
  DateTime getAddNewMissionsTime() const { return DateTime(AddNewMissionsStartTimeTicks); }
  void SaveWeeklyChallengeTime(DateTime value) { WeeklyChallengeTimetick = value.Ticks(); }
  DateTime getWeeklyChallengeTime() const { return DateTime(WeeklyChallengeTimetick); }

  // ---- Disasters

  ByHospital<ById<DisasterStatus>> DisasterStateByHospital;
  ByHospital<DateTime> InterDisasterGenerationColdownEndByHospital;

  // Whether the pause between two disasters is still running.
  bool IsInterGenerationColdown(const std::string& hospitalId) const;
  void StarDisasterGenerationColdown(const std::string& hospitalId);
  void ResetDisasterGenerationColdown(const std::string& hospitalId);
  std::shared_ptr<DisasterStatus> GetDisasterState(const std::string& hospitalId, const std::string& id) const;
  void SetDisasterState(const std::string& hospitalId, const std::string& id, std::shared_ptr<DisasterStatus> state);

  // ---- Live events

  ById<MissionEventProfileData> ProfileMissionEventData;
  ById<StaffTrainingEventProfileData> StaffTrainingEventStatusByEvenId;

  // The statuses are those of live events or of staff training events: each has `id`, `IsPassiveMission()` and a
  // `CopyStateTo` for either kind of state.
  template <class Status>
  void saveNewEventMissionData(const std::string& eventId, const List<Status>& missionStatus) {
    for (const auto& status : missionStatus) {
      if (!EventRecord(eventId).HasMissionState(status->id, status->IsPassiveMission())) {
        changeMissionState(eventId, status->id, *status);
      }
    }
  }
  // Does nothing for an event without a record.
  template <class Status>
  void changeMissionState(const std::string& eventId, const std::string& missionId, const Status& missionStatus) {
    if (!ProfileMissionEventData.Contains(eventId)) return;
    if (missionStatus.IsPassiveMission()) {
      missionStatus.CopyStateTo(EventRecord(eventId).PassiveMissionStateOf(missionId));
    } else {
      missionStatus.CopyStateTo(EventRecord(eventId).MissionStateOf(missionId));
    }
  }
  std::shared_ptr<ProfileProcessingPassiveMissionData> GetEventProcessingPassiveMissionData(
      const std::string& eventId, const std::string& missionId) const;

  // ---- Research

  ById<ProfileResearchNodeData> ListResearchNodes;
  ById<ProfileResearchTopicData> ListResearchTopics;
  int SeenResearchDetailsHighlightSequence = 0;
  bool StartedResearchTutorialMission = false;

  void saveResearchNodeProfileData(const std::string& id, std::shared_ptr<ProfileResearchNodeData> nodeData);
  void saveResearchTopicProfileData(const std::string& id, std::shared_ptr<ProfileResearchTopicData> topicData);
  void changeResearchNodeState(const std::string& id, const ResearchNodeStatus& nodeState);
  void changeResearchTopicState(const std::string& id, const ResearchTopicStatus& topicState);

  // ---- Tutorials and highlights

  bool CanDisplayTutorials = true;
  OrderedMap<std::string, bool> VodOdoSeenStates;
  OrderedMap<std::string, bool> TutorialSeenStates;
  List<ConditionalTutorialProfileData> TutorialData;
  std::vector<std::string> ShownHighlights;
  std::optional<std::string> LatestHighlightMissionSelected;
  int LatestHighlightIndex = 0;
  OrderedMap<std::string, int> NewWoundsShowCounter;

  void SaveVodOdoSeenData(VodOdoID vodOdoID);
  void RemoveVodOdoSeenData(VodOdoID vodOdoID);
  void ClearVodOdoSeenData();
  bool HasVodOdoBeenSeen(VodOdoID vodOdoID) const;
  void SaveTutorialSeenData(const std::string& tutorialID);
  bool HasTutorialBeenSeen(const std::string& tutorialID) const;
  bool hasSeenAnyTutorial() const;
  void AddShownHighlight(const std::string& id);
  bool HasShownCustomHighlight(const std::string& id) const;
  void SaveLatestHighlightIndex(int index) { LatestHighlightIndex = index; }
  void SaveLatestHighlightMissionSelected(const std::string& missionID) { LatestHighlightMissionSelected = missionID; }

  void SetToolUsage(int toolIdx);
  void SetDragToolUsage(int toolIdx);
  // Also true once any surgery of that type was recorded.
  bool IsToolAlreadyUsed(int toolIdx, OperationTypes type) const;
  bool IsDragToolAlreadyUsed(int toolIdx, OperationTypes type) const;

  // ---- Level and statistics

  std::shared_ptr<game::PlayerRankAndLevel> PlayerRankAndLevel;  // Never null; screens share it.
  int LevelsToAnnounce = 0;                                      // Gained, but their windows have not been closed yet.
  CurrencyDataResponse SoftCurrencyData;
  CurrencyDataResponse ReputationData;
  OrderedMap<CurrencyTypes, int> EarnedCurrenciesByRewards;
  int RecruitPurchased = 0;
  int RushConstructions = 0;
  int RushUpgrades = 0;
  int TrainingUsed = 0;
  int PatientsDischarged = 0;
  int StaffRegenerated = 0;
  int GrindMissionsCompleted = 0;
  int SecondaryMissionsCompleted = 0;
  int CashFromDepartments = 0;
  int GrindSurgeryDifficultyLevel = 0;
  List<ProfileSurgeryData> LastSurgeries;  // Oldest first.
  OrderedMap<OperationTypes, std::shared_ptr<ProfileSurgeryStatistics>> SurgeriesStatistics;
  OrderedMap<DepartmentType, int> CyclesStatistic;
  ById<ProfileAchievementInGameData> AchievementsInGameProgress;

  // Gains at most one level from the reputation held, then recomputes the rank.
  void savePlayerRankAndLevel();
  void addSurgeryData(std::shared_ptr<ProfileSurgeryData> surgeryData);
  void addCycleData(DepartmentType type, bool onFastSimulation = false);
  void addSoftCurrencyStatistic(int value) { AddToCounter(SoftCurrencyData.currency_collected, value); }
  void removeSoftCurrencyStatistic(int value) { AddToCounter(SoftCurrencyData.currency_spent, value); }
  void UpdateEarnedCurrencyByReward(CurrencyTypes currency, int amount);
  bool HasEarnedCurrencyInLifetime(CurrencyTypes currency) const;
  void selectNextGrindSurgeryDifficulty(int value) { GrindSurgeryDifficultyLevel = value; }

  // Each counts for the player and for the hospital; an empty id means the active one.
  void AddRecruitmentPurchase(const std::string& hospitalId = {});
  void AddRushConstruction(const std::string& hospitalId = {});
  void AddRushUpgrade(const std::string& hospitalId = {});
  void AddDischargedPatient(const std::string& hospitalId = {});
  void AddTrainingUsed(const std::string& hospitalId = {});
  void AddStaffRegenerated(const std::string& hospitalId = {});
  void AddGrindMissionCompleted(const std::string& hospitalId = {});
  void AddSecondaryMissionCompleted(const std::string& hospitalId = {});
  void addCashFromDepartments(int value);

  // ---- Adverts

  ByHospital<int> VideoAdsCurrentWatchedAmountByHospital;
  ByHospital<int64_t> VideoAdsWatchedStartLapseTicksByHospital;
  ByHospital<DateTime> VideoAdsCooldownEndingByHospital;
  ByHospital<int> VideoCashAdsCurrentWatchedAmountByHospital;
  ByHospital<int64_t> VideoCashAdsWatchedStartLapseTicksByHospital;
  ByHospital<DateTime> VideoCashAdsCooldownEndingByHospital;
  ByHospital<int> BillboardVideoAdsCurrentWatchedAmountByHospital;
  ByHospital<int64_t> BillboardAdsStartLapseTicksHospitalByHospital;
  ByHospital<DateTime> BillboardVideoAdsCooldownEndingByHospital;
  int BreakRoomAdsCurrentWatchedAmount = 0;
  int64_t BreakRoomAdsStartLapseTicks = 0;
  DateTime BreakRoomAdsCooldownEnding;
  List<PositiveLoginPlayerData> positiveLoginPlayerData;

  void SaveVideoAdsInstance(const std::string& hospitalId);
  void SaveCashVideoAdsInstance(const std::string& hospitalId);
  void SaveBillboardVideoAdsStart(const std::string& hospitalId);
  void SaveBillboardVideoAdsFinish(const std::string& hospitalId);
  void SaveBreakRoomVideoAdStart();
  void SaveBreakRoomVideoAdFinish();
  bool IsVideoAdAvailable(const std::string& hospitalId) const;
  bool IsVideoCashAdAvailable(const std::string& hospitalId) const;
  bool IsBillboardVideoAdAvailable(const std::string& hospitalId) const;
  bool IsBreakRoomVideoAdAvailable() const;
  // Each answers a date whose ticks are the time left. Only these reset the count once the cooldown is over.
  DateTime GetVideoAdsCooldown(const std::string& hospitalId);
  DateTime GetCashVideoAdsCooldown(const std::string& hospitalId);
  DateTime GetBillboardVideoAdsCooldown(const std::string& hospitalId);
  DateTime GetBreakRoomVideoAdsCooldown();
  void CurrentVideoCountLog() const;

  // The login summary's bonus adverts of the device's current day.
  void IncrementWatchedAdsInHospital(const std::string& hospitalId);
  int GetWatchedAdsInHospital(const std::string& hospitalId);

  // ---- Social network and prompts

  std::shared_ptr<game::SocialUser> SocialUser;  // Null after logging out.
  OrderedMap<std::string, RowPtr<FriendInviteRewardsEntry>> FriendInviteRewardsClaimed;
  bool SocialSignInShown = false;
  bool FirstFacebookLogin = false;
  bool FacebookLikePopupTimerStarted = false;
  bool FacebookLikePopupAccepted = false;
  int64_t FacebookLikePopupStartLapseTicks = 0;
  bool WhatsComingUpPopupTimerStarted = false;
  int64_t WhatsComingUpPopupStartLapseTicks = 0;
  int64_t FirstDailyShareTimeTicks = 0;
  int DailyShareAmount = 0;
  bool Rated = false;

  void StartWaitForWhatsComingUpPopUp();
  void ResetWaitforWhatsComingUpPopUp();
  DateTime getWhatsComingUpPopupStartLapse() const { return DateTime(WhatsComingUpPopupStartLapseTicks); }
  void StartWaitForFacebookLikePopUp();
  void ResetWaitforFacebookLikePopUp();
  DateTime getFacebookLikePopupStartLapse() const { return DateTime(FacebookLikePopupStartLapseTicks); }
  void MarkFacebookLikePopUpAsAccepted() { FacebookLikePopupAccepted = true; }
  void SetFirstFacebookLogin() { FirstFacebookLogin = true; }
  // Also saves the profile.
  void SaveSocialSignInShown(bool value);
  void SetRated() { Rated = true; }
  bool HasRated() const { return Rated; }
  void OnFacebookShare();
  // Restarts the share count once its day is over.
  void CheckFacebookShareStartTimeLapse();

  // ---- Movie episodes

  ById<ProfileEpisodeMoviesData> MovieEpisodesInGame;

  void CreateMovieEpisode(std::shared_ptr<ProfileEpisodeMoviesData> data);
  // The older rule, by which an episode unlocked with time.
  bool IsMovieEpisodeUnlocked(const std::string& movieEpisodeID) const;
  void updateMovieEpisodeDataToNewStructure(const MovieEpisodesDataEntry& movieEpData);
  int getMovieEpisodeTotalPiecesCollected(const std::string& movieEpisodeID) const;
  // Sets the whole total and saves the profile.
  void updateMovieEpisodeUnlockProgress(const std::string& movieEpisodeID, int totalPiecesNewAmount);
  bool isMovieEpisodeUnlockedWithPieces(const std::string& movieEpisodeID) const;
  int getMovieEpisodeLastPiecesCollected(const std::string& movieEpisodeID) const;
  int getMovieEpisodesAllPiecesCollected() const;
  bool getMovieEpisodeHasShownUnlockedAnimation(const std::string& movieEpisodeID) const;
  void setMovieEpisodeHasShownUnlockedAnimation(const std::string& movieEpisodeID);
  void SetMovieEpisodeAsWatched(const std::string& movieEpisodeID);
  bool HasWatchedMovieEpisode(const std::string& movieEpisodeID) const;

  // ---- Store, consumables and training cards

  bool PurchasedIAP = false;
  bool StarterPackPurchase = false;
  OrderedMap<ConsumableType, std::shared_ptr<ConsumableDescriptor>> ConsumablesMap;
  OrderedMap<std::string, int> TrainingItemMap;
  OrderedMap<std::string, int> StockOffers;
  OrderedMap<std::string, DateTime> StockTimeStamp;
  OrderedMap<std::string, int> EventStoreAmountBought;
  List<ProfileIapPurchasedData> IapsPurchasedData;
  game::SpinHistory SpinHistory;

  // Creates the descriptor when there is none.
  std::shared_ptr<ConsumableDescriptor> GetConsumableDescriptor(ConsumableType type);
  void AddTrainingCard(const std::string& data);
  void UseTrainingCard(const std::string& data);
  int GetTotalTrainingCardAmount() const;
  bool IsAnyTrainingCardAvailable() const;
  // Does nothing for an offer without a stock count.
  void SetBoughtOfferEndTimestamp(const std::string& id, DateTime timestamp);
  // The device's local time when no end is stored.
  DateTime GetOfferEndTimestamp(const std::string& id) const;
  void ResetStockAmountByOfferId(const std::string& id);
  // Answers the new count.
  int BuyEventStoreItem(const std::string& id);
  int GetEventStoreItemAmount(const std::string& id) const;

  // ---- Time management

  List<ProfileTimeManagementMissionData> listTimeManagementMissions;

  void AddTimeManagementScore(const std::string& missionId, int score);
  void IncreaseLevelCompleteCounter(const std::string& missionId);
  void AddTimeManagementRequestOrder(const std::string& missionId, const std::string& requestOrder);
  // Answers the new count; 0, counting nothing, for a mission without a record.
  int IncreaseTimeManagementPlaythroughs(const std::string& missionId);
  int GetTimeManagementScore(const std::string& missionId) const;
  int GetTimeManagementPlaythroughts(const std::string& missionId) const;
  int GetTimeManagementFinishedPlaythroughs(const std::string& missionId) const;
  std::string GetTimeManagementRequestOrder(const std::string& missionId) const;

  // ---- Members of older versions: still saved, but read only by the migrations and the first-run test

  int MainNarrativeThread = 0;
  int VideoAdsCurrentWatchedAmount = 0;
  int64_t VideoAdsWatchedStartLapseTicks = 0;
  int64_t BillboardAdsStartLapseTicks = 0;
  int BillboardVideoAdsCurrentWatchedAmount = 0;
  DateTime BillboardVideoAdsCooldownEnding;
  ById<DisasterStatus> DisasterState;
  DateTime InterDisasterGenerationColdownEnd;
  List<ProfileHospitalData> HospitalWingsOwned;
  int CurrentMissionContainerEpisode = 0;
  std::optional<std::string> CurrentSkinId;
  std::string HospitalName;
  std::string LatestHospitalName;
  std::string HospitalLogo;
  bool ShowICloudMsg = false;
  bool TutorialEnabled = false;
  bool CloudEnabled = false;
  List<ConsumableDescriptor> ConsumablesList;
  OrderedMap<TrainingItemTypes, int> TrainingPointsPools;
  int HospitalDepartmentSlots = 16;
  int HospitalDepartmentByRow = 4;
  OrderedMap<DepartmentType, bool> DepartmentLockState;
  int NextStartupSplashScreen = 0;
  std::vector<TransactionData> ScTransactionLog;  // Read, never written.

 private:
  MissionEventProfileData& EventRecord(const std::string& eventId);
  void RecomputeAdvertCooldowns();
  void GrantDefaultSkin(const std::shared_ptr<ProfileDepartmentData>& department, const std::string& reason,
                        const std::string& location);
  void CountIn(const std::string& hospitalId, int& total, void (ProfileHospitalData::*count)());

  bool _hasFirstLoad = false;
  bool _hasSeenWorldMapUnlockPopup = false;
  // Only the older format kept these two.
  std::vector<int> _toolGesturesRegistered;
  std::vector<int> _toolDragGesturesRegistered;
};

// The live profile, short for `*ProfileManager::Instance()->LocalProfileData`.
LocalProfileData& Profile();
inline int PlayerLevel() { return Profile().PlayerRankAndLevel->Level; }

}  // namespace game
