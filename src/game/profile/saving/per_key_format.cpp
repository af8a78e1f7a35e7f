// The format of early versions, which kept each member under a preference of its own. It is only ever read.

#include "engine/storage/preferences.h"
#include "game/app_core/startup/initial_config_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/profile_support.h"

namespace game {

using namespace profile_support;

namespace {

// A plain preference that is absent leaves the member's default.
void ReadPlain(std::string_view key, int& member) { member = Preferences::GetInt(key, member); }

// Flags are stored as integers: 0 is false and any other value is true. The member's present value
// goes in as the fallback, as 0 or 1, so an absent preference changes nothing.
void ReadPlain(std::string_view key, bool& member) { member = Preferences::GetInt(key, member) != 0; }

void ReadPlain(std::string_view key, std::string& member) { member = Preferences::GetString(key, member); }

// Answers whether the preference held a value; one that cannot be read leaves the member as it is.
template <class T>
bool ReadStored(std::string_view key, T& member) {
  const std::string text = Preferences::GetString(key);
  // An absent preference and an empty one both end here, without an error in the log. Load uses
  // the false answer to choose a fallback.
  if (text.empty()) return false;
  try {
    // Parsing and conversion finish before the assignment, so a text that fails halfway cannot
    // leave the member partly filled. Only FormatError is caught below; another exception goes on
    // to the caller.
    member = FromJson<T>(ParseStoredJson(text));
    return true;
  } catch (const FormatError& error) {
    GameLog::LogError(fmt::format("[LocalProfileData] The preference {} cannot be read: {}", key, error.what()));
    return false;
  }
}

// The preference holds a whole DateTime, while the member is a bare tick count. The count is
// written only after a successful read, so a caller can put a fallback into it first, as Load does
// with the simulation time.
void ReadTicks(std::string_view key, int64_t& ticks) {
  if (DateTime time; ReadStored(key, time)) ticks = time.Ticks();
}

// A type with a Clear() of its own is emptied through it; anything else is replaced by a
// default-constructed value. A std::vector takes the second way, because its clear() is spelt in
// lower case. The choice is made at compile time, so giving a type a Clear() also changes what a
// reset does to it.
template <class T>
void DeleteAndEmpty(std::string_view key, T& member) {
  Preferences::DeleteKey(key);
  if constexpr (requires { member.Clear(); }) {
    member.Clear();
  } else {
    member = T();
  }
}

// The member's type picks the overload of ReadPlain, so changing that type also changes how the
// stored value is read. A key need not match its member's name: _starterPackPurchased fills
// StarterPackPurchase and _recruitmentPurchased fills RecruitPurchased. Renaming a member must
// therefore leave the key alone.
void ReadPlainMembers(LocalProfileData& profile) {
  ReadPlain("_latestHospitalOpened", profile.LatestHospitalOpened);
  ReadPlain("_starterPackPurchased", profile.StarterPackPurchase);
  ReadPlain("_latestGameVersion", profile.LatestGameVersion);
  ReadPlain("_latestLocalizationVersion", profile.LatestLocalizationVersion);
  ReadPlain("_playerID", profile.PlayerID);
  ReadPlain("_playerHash", profile.PlayerHash);
  ReadPlain("_playerName", profile.PlayerName);
  ReadPlain("_hospitalName", profile.HospitalName);
  ReadPlain("_hospitalLogo", profile.HospitalLogo);
  ReadPlain("_latestHospitalName", profile.LatestHospitalName);
  // emplace() first gives the member a fresh value and hands out a reference to it. The member
  // thus holds a value after loading even when the preference is absent, and whatever it held
  // before is gone.
  ReadPlain("_latestHighlightMissionSelected", profile.LatestHighlightMissionSelected.emplace());
  ReadPlain("_latestHighlightIndex", profile.LatestHighlightIndex);
  ReadPlain("_seenResearchDetailsHighlightSequence", profile.SeenResearchDetailsHighlightSequence);
  ReadPlain("_initializeFTUE", profile.InitializeFTUE);
  ReadPlain("_initialZeltTransfer", profile.InitialZeltTransfer);
  ReadPlain("_canDisplayTutorials", profile.CanDisplayTutorials);
  ReadPlain("_isMusicEnabled", profile.IsMusicEnabled);
  ReadPlain("_isSfxEnabled", profile.IsSfxEnabled);
  ReadPlain("_recruitmentPurchased", profile.RecruitPurchased);
  ReadPlain("_rushConstructions", profile.RushConstructions);
  ReadPlain("_rushUpgrades", profile.RushUpgrades);
  ReadPlain("_trainingUsed", profile.TrainingUsed);
  ReadPlain("_patientsDischarged", profile.PatientsDischarged);
  ReadPlain("_grindSurgeryDifficultyLevel", profile.GrindSurgeryDifficultyLevel);
  ReadPlain("_firstFacebookLogin", profile.FirstFacebookLogin);
  ReadPlain("_facebookLikePopupTimerStarted", profile.FacebookLikePopupTimerStarted);
  ReadPlain("_facebookLikePopupAccepted", profile.FacebookLikePopupAccepted);
  ReadPlain("_whatsComingUpPopupTimerStarted", profile.WhatsComingUpPopupTimerStarted);
  ReadPlain("_rated", profile.Rated);
  ReadPlain("_dailyShareAmount", profile.DailyShareAmount);
  // Filled through emplace() as well, so it too ends up holding a value in every case.
  ReadPlain("_lastOperationTypeSecondaryMission", profile.LastOperationTypeSecondaryMission.emplace());
  ReadPlain("_cashFromDepartments", profile.CashFromDepartments);
  ReadPlain("_overrideLocalProfileWithRemote", profile.OverrideLocalProfileWithRemote);
}

// The members that a reset empties, each with its key. The others keep their values when their keys are deleted.
template <class Visit>
void ForEachResetMember(LocalProfileData& profile, Visit visit) {
  // Load and Reset both go through this list, so a member added here is read under the same key
  // that a reset deletes. The members have different types, which is why the visitor must be a
  // generic callable.
  visit("_staffOwned", profile.StaffOwned);
  visit("_nonRepeatableMissionsDone", profile.NonRepeatableMissionsDone);
  visit("_SoftCurrency", profile.SoftCurrencyData);
  visit("_Reputation", profile.ReputationData);
  visit("_hospitalsOwned", profile.HospitalsOwned);
  visit("_worldMapUnlocked", profile.WorldMapUnlocked);
  visit("_departmentsOwned", profile.DepartmentsOwned);
  visit("_lastSurgeries", profile.LastSurgeries);
  visit("_surgeriesStatistics", profile.SurgeriesStatistics);
  visit("_friendInviteRewardsClaimed", profile.FriendInviteRewardsClaimed);
  visit("_departmentsLockState", profile.DepartmentLockState);
  visit("_departmentsLocked", profile.DepartmentsLocked);
  visit("_cyclesStatistic", profile.CyclesStatistic);
  visit("_missionStates", profile.MissionStates);
  visit("_listMissions", profile.ListMissions);
  visit("_hiddenMissions", profile.HiddenMissions);
  visit("_listSecondaryMissions", profile.ListSecondaryMissions);
  visit("_listDailyMissions", profile.ListDailyMissions);
  visit("_listGrindMissions", profile.ListGrindMissions);
  // The visitor gets the object behind the pointer, so the pointer must not be null; the
  // constructor sees to that. Loading and resetting change this object in place, and other holders
  // of the pointer see the change.
  visit("_playerRankAndLevel", *profile.PlayerRankAndLevel);
  visit("_passiveMissionStates", profile.PassiveMissionStates);
  visit("_listPassiveMissions", profile.ListPassiveMissions);
  visit("_listResearchNodes", profile.ListResearchNodes);
  visit("_listResearchTopics", profile.ListResearchTopics);
  visit("_tutorialSeenStates", profile.TutorialSeenStates);
  visit("_vododoSeenStates", profile.VodOdoSeenStates);
  visit("_movieEpisodesInGame", profile.MovieEpisodesInGame);
  visit("_iapsPurchasedData", profile.IapsPurchasedData);
  visit("_trainingItemMap", profile.TrainingItemMap);
  visit("_trainingPointsPools", profile.TrainingPointsPools);
  visit("_lastManagementSecondaryMission", profile.LastManagementSecondaryMission);
  visit("_profileGameBoostsStatus", profile.ProfileGameBoostsStatus);
  visit("_disasterState", profile.DisasterStateByHospital);
  visit("_nextStartupSplashScreen", profile.NextStartupSplashScreen);
  visit("_profileMissionEventData", profile.ProfileMissionEventData);
  visit("_profileOwnedSkins", profile.OwnedSkins);
  visit("_profileCurrentSkinId", profile.ProfileCurrentSkinId);
  visit("_profileOwnedDepartmentSkins", profile.OwnedDepartmentSkins);
}

// clang-format off
constexpr const char* kKeysDeletedOnly[] = {
    "_latestGameVersion", "_latestLocalizationVersion", "_latestHospitalOpened", "_starterPackPurchased", "_playerID",
    "_playerHash", "_playerName", "_hospitalName", "_latestHospitalName", "_seenResearchDetailsHighlightSequence",
    "_hospitalLogo", "_shownHighlights", "_latestHighlightMissionSelected", "_latestHighlightIndex", "_initializeFTUE",
    "_initialZeltTransfer", "_canDisplayTutorials", "_isMusicEnabled", "_isSfxEnabled", "_recruitmentPurchased",
    "_rushConstructions", "_rushUpgrades", "_trainingUsed", "_patientsDischarged", "_mainNarrativeThread",
    "_grindSurgeryDifficultyLevel", "_firstFacebookLogin", "_facebookLikePopupAccepted",
    "_facebookLikePopupTimerStarted", "_videoAdsCurrentWatchedAmountByHospital",
    "_videoAdsWatchedStartLapseTicksByHospital", "_billboardVideoAdsCurrentWatchedAmountByHospital",
    "serializedbillboardAdsData", "_whatsComingUpPopupTimerStarted", "_facebookLikePopupStartLapse",
    "_whatsComingUpPopupStartLapse", "_dailyShareAmount", "_cashFromDepartments", "_firstDailyShareTime", "_grindState",
    "_lastOperationTypeSecondaryMission", "_rated", "_hospitalSimulationTime", "_socialSignInShown",
    "_lastOperationSecondaryMissionTime", "_localizationUpdateTime", "_interDisasterGenerationColdownEnd"};
// clang-format on

}  // namespace

// A member whose preference is absent or unreadable mostly keeps what it held before the call, so
// loading into a used object can mix old and new values. The exceptions are the two members filled
// through emplace() and those given a fallback below.
void LocalProfileData::Load() {
  ReadPlainMembers(*this);
  ForEachResetMember(*this, [](std::string_view key, auto& member) { ReadStored(key, member); });
  ReadStored("_staffInTransfer", StaffInTransfer);
  ReadStored("_shownHighlights", ShownHighlights);
  ReadStored("_hasSeenWorldMapUnlockPopup", _hasSeenWorldMapUnlockPopup);
  // The answer is used only for the log; a missing map is no error, because
  // MigrateOldConsumablesList adds the kinds it lacks.
  if (ReadStored("_consumablesMap", ConsumablesMap)) {
    GameLog::Log(fmt::format("_consumablesMap loaded amount {}", ConsumablesMap.size()));
  }
  if (ReadStored("_consumablesList", ConsumablesList)) {
    GameLog::Log(fmt::format("_consumablesList loaded amount {}", ConsumablesList.size()));
  }
  // If this map is still empty after loading, GlobalMigration starts it with the value the single
  // hospital had.
  ReadStored("_videoAdsCurrentWatchedAmountByHospital", VideoAdsCurrentWatchedAmountByHospital);
  ReadStored("_billboardVideoAdsCurrentWatchedAmountByHospital", BillboardVideoAdsCurrentWatchedAmountByHospital);
  ReadStored("_videoAdsWatchedStartLapseTicksByHospital", VideoAdsWatchedStartLapseTicksByHospital);
  ReadStored("_billboardAdsStartLapseTicksByHospital", BillboardAdsStartLapseTicksHospitalByHospital);
  ReadStored("_toolGesturesRegistered", _toolGesturesRegistered);
  ReadStored("_toolDragGesturesRegistered", _toolDragGesturesRegistered);
  ReadStored("_socialSignInShown", SocialSignInShown);
  ReadStored("_socialUser", *SocialUser);

  // The present time is set before the read, so it remains when no simulation time was stored or
  // the stored one cannot be read.
  HospitalSimulationTimeTicks = TimeManager::Now().Ticks();
  ReadTicks("_hospitalSimulationTime", HospitalSimulationTimeTicks);
  ReadTicks("_facebookLikePopupStartLapse", FacebookLikePopupStartLapseTicks);
  ReadTicks("_whatsComingUpPopupStartLapse", WhatsComingUpPopupStartLapseTicks);
  ReadTicks("_firstDailyShareTime", FirstDailyShareTimeTicks);
  ReadTicks("_localizationUpdateTime", LocalizationUpdateTimeTicks);
  ReadTicks("_lastOperationSecondaryMissionTime", LastOperationSecondaryMissionTimeTicks);
  ReadTicks("weeklyEventStartTime", AddNewMissionsStartTimeTicks);

  // A missing record and an unreadable one are treated alike: each hospital in the design data has
  // its cooldown reset.
  if (!ReadStored("_interDisasterGenerationColdownEnd", InterDisasterGenerationColdownEndByHospital)) {
    for (const std::string& hospitalId : Design().getHospitalIds()) ResetDisasterGenerationColdown(hospitalId);
  }
  // This must follow the reads above, since reading the owned or current skins afterwards would
  // replace what is granted here. A hospital whose row names no default skin is passed over, and
  // the skin is put on only if Add answers true.
  for (const auto& [hospitalId, row] : Design().HospitalEntriesData) {
    if (!row->defaultskinid.empty() && OwnedSkins.Add(row->defaultskinid, 1)) {
      SetHospitalSkin(row->hospitalid, row->defaultskinid);
    }
  }
  // Set at the very end, so an exception that leaves Load early does not mark the profile as
  // loaded.
  IsLoaded = true;
}

// Works in three ways: some keys are deleted while their members stay, some members are emptied
// along with their keys, and some have no key and are emptied in memory only. A member of the
// first kind outlives even a following Load on the same object, because ReadPlain falls back to
// the present value: with music switched off, it stays off.
void LocalProfileData::Reset() {
  for (const char* key : kKeysDeletedOnly) Preferences::DeleteKey(key);
  ForEachResetMember(*this, [](std::string_view key, auto& member) { DeleteAndEmpty(key, member); });
  DeleteAndEmpty("_scTransactionLog", ScTransactionLog);
  DeleteAndEmpty("_hasSeenWorldMapUnlockPopup", _hasSeenWorldMapUnlockPopup);
  DeleteAndEmpty("_consumablesList", ConsumablesList);
  DeleteAndEmpty("_consumablesMap", ConsumablesMap);
  DeleteAndEmpty("_toolGesturesRegistered", _toolGesturesRegistered);
  DeleteAndEmpty("_toolDragGesturesRegistered", _toolDragGesturesRegistered);
  // No preference is deleted for the members from here on, as Load does not read them from one.
  SpinHistory = {};
  LevelsToAnnounce = 0;
  UnseenEndNarrative.clear();
  StaffTrainingEventStatusByEvenId.Clear();
  InitialConfigManager::DeleteData();
}

}  // namespace game
