// The members of the saved text. Their names and order are the stored format: never change them.

#include "game/app_core/scenes/scene_model.h"
#include "game/profile/profile_support.h"

namespace game {

// Both objects are created up front because Load writes through these pointers without a null
// check, and Reset does so for the rank. The game:: prefix is needed, as inside the class the bare
// names mean the members.
LocalProfileData::LocalProfileData()
    : PlayerRankAndLevel(std::make_shared<game::PlayerRankAndLevel>()),
      SocialUser(std::make_shared<game::SocialUser>()) {}

LocalProfileData::~LocalProfileData() = default;

// One description serves both ToJson and FromJson. A member that is not listed is neither written
// nor read: _toolGesturesRegistered, for example, does not pass through this text.
void LocalProfileData::Describe(Fields& fields) {
  // Most of these are single-hospital values that the migration steps still read, such as
  // HospitalWingsOwned and DisasterState. Dropping one would lose that part of an older save
  // before MoveToSeveralHospitals could carry it over.
  FIELDS(fields, MainNarrativeThread, VideoAdsCurrentWatchedAmount, VideoAdsWatchedStartLapseTicks,
         BillboardAdsStartLapseTicks, BillboardVideoAdsCurrentWatchedAmount, BillboardVideoAdsCooldownEnding,
         DisasterState, InterDisasterGenerationColdownEnd, HospitalWingsOwned, StaffTransferedAmount,
         CurrentMissionContainerEpisode, HaveSeenSecondHospitalPopup, CurrentSkinId);
  // LatestGameVersion decides which versioned migration steps run after loading, so it has to
  // travel with the data it describes.
  FIELDS(fields, LatestGameVersion, LatestLocalizationVersion, PlayerID, PlayerHash, PlayerName, HospitalName,
         LatestHospitalName, HospitalLogo, PurchasedIAP, InitializeFTUE, InitialZeltTransfer, IsMusicEnabled,
         IsSfxEnabled, ShowICloudMsg, TutorialEnabled, CloudEnabled, SocialSignInShown, HospitalSimulationTimeTicks,
         SoftCurrencyData, ReputationData, EarnedCurrenciesByRewards, RecruitPurchased, RushConstructions, RushUpgrades,
         StarterPackPurchase, TrainingUsed, PatientsDischarged, StaffRegenerated, GrindMissionsCompleted,
         SecondaryMissionsCompleted, MainNarrativeThreadByHospital, GrindSurgeryDifficultyLevel);
  // Several of these maps take over an old single value from the first group through
  // ForEachOldAdvertValue.
  FIELDS(fields, VideoAdsCurrentWatchedAmountByHospital, VideoCashAdsCurrentWatchedAmountByHospital,
         VideoAdsWatchedStartLapseTicksByHospital, VideoCashAdsWatchedStartLapseTicksByHospital,
         VideoAdsCooldownEndingByHospital, VideoCashAdsCooldownEndingByHospital,
         BillboardAdsStartLapseTicksHospitalByHospital, BillboardVideoAdsCurrentWatchedAmountByHospital,
         BillboardVideoAdsCooldownEndingByHospital, BreakRoomAdsStartLapseTicks, BreakRoomAdsCurrentWatchedAmount,
         BreakRoomAdsCooldownEnding);
  FIELDS(fields, FirstFacebookLogin, FacebookLikePopupTimerStarted, FacebookLikePopupAccepted,
         WhatsComingUpPopupTimerStarted, WhatsComingUpPopupStartLapseTicks, FacebookLikePopupStartLapseTicks,
         FirstDailyShareTimeTicks, DailyShareAmount, Rated, LastOperationSecondaryMissionTimeTicks,
         AddNewMissionsStartTimeTicks, WeeklyChallengeTimetick, LastOperationTypeSecondaryMission,
         LastManagementSecondaryMission, CashFromDepartments, GrindState, DisasterStateByHospital,
         InterDisasterGenerationColdownEndByHospital, HospitalsOwned, WorldMapUnlocked);
  // Goes through the getter and setter instead of naming the field, so the stored name is given by
  // hand and does not follow a renamed member.
  fields.Property<bool>(
      "HasSeenWorldMapUnlockPopup", [this] { return HasSeenWorldMapUnlockPopup(); },
      [this](bool seen) { SetHasSeenWorldMapUnlockPopup(seen); });
  // The old consumables list stays beside the map because MigrateOldConsumablesList fills gaps in
  // the map from it.
  FIELDS(fields, DepartmentsOwned, HospitalExtraFloors, StaffOwned, StaffInTransfer, FriendInviteRewardsClaimed,
         ConsumablesList, ConsumablesMap, TrainingItemMap, TrainingPointsPools, LatestHospitalOpened,
         NonRepeatableMissionsDone, LastSurgeries, SurgeriesStatistics, CyclesStatistic);
  // A stored mission may no longer exist in the design data; initAfterLoad removes such entries
  // from six of the mission lists.
  FIELDS(fields, MissionStates, ListMissions, HiddenMissions, ListSecondaryMissions, ListDailyMissions,
         ListGrindMissions, ListProgressiveMissions, listTimeManagementMissions, positiveLoginPlayerData,
         CurrentMissionContainerEpisodeByHospital, PlayerRankAndLevel, PassiveMissionStates, ProgressiveMissionStates,
         ListPassiveMissions);
  // HospitalDepartmentSlots and HospitalDepartmentByRow are the old single-hospital size, which
  // the 1.22.4 step copies into DimensionsByHospitalId.
  FIELDS(fields, LatestHighlightMissionSelected, ShownHighlights, ListResearchNodes, ListResearchTopics,
         LatestHighlightIndex, TutorialSeenStates, CanDisplayTutorials, StockOffers, StockTimeStamp, VodOdoSeenStates,
         MovieEpisodesInGame, IapsPurchasedData, LocalizationUpdateTimeTicks, SaveTimeStampTicks,
         SeenResearchDetailsHighlightSequence, StartedResearchTutorialMission, ProfileGameBoostsStatus,
         HospitalDepartmentSlots, HospitalDepartmentByRow, DimensionsByHospitalId, OverrideLocalProfileWithRemote);
  // DepartmentLockState is the older form of the locks; the 1.26.0 step passes it on to
  // DepartmentLock and fills the gaps in DepartmentsLocked.
  FIELDS(fields, SpinHistory, StaffTrainingEventStatusByEvenId, ProfileMissionEventData, NewWoundsShowCounter,
         DepartmentLockState, DepartmentsLocked, EventStoreAmountBought, SocialUser, NextStartupSplashScreen,
         NextSplashScreenIndex, OwnedSkins, ProfileCurrentSkinId, OwnedDepartmentSkins, AchievementsInGameProgress,
         VisitedHospitals, TutorialData, LevelsToAnnounce, UnseenEndNarrative);
  // Has a getter but no setter, so a stored text cannot mark a profile as loaded.
  fields.Property<bool>("IsLoaded", [this] { return IsLoaded; }, nullptr);
  // The reverse case: with only a setter, a log found in a text is taken over, but the present log
  // is not written out.
  fields.Property<std::vector<TransactionData>>(
      "ScTransactionLog", nullptr, [this](std::vector<TransactionData> log) { ScTransactionLog = std::move(log); });
}

std::string LocalProfileData::ToJson() { return engine::ToJson(*this).Dump(); }

// Answers null when the text cannot be read, so the caller must check the result. The migrations
// work on the live profile, not on the object returned here, which still has the layout it was
// stored in.
std::shared_ptr<LocalProfileData> LocalProfileData::FromJson(std::string_view text) {
  try {
    const Json json = profile_support::ParseStoredJson(text);
    // An array or a bare number can be well-formed JSON and still be no profile, so it is turned
    // into the same error as a broken text.
    if (!json.IsObject()) throw FormatError("the text is not an object");
    auto profile = std::make_shared<LocalProfileData>();
    // Reads into a new object that is dropped if this throws, so a half-read profile does not
    // reach the caller.
    ReadJson(json, *profile);
    return profile;
  } catch (const FormatError& error) {
    GameLog::LogError(fmt::format("[LocalProfileData] A stored profile cannot be read: {}", error.what()));
    return nullptr;
  }
}

}  // namespace game
