/*
 * Brings one of two stored profile copies to life at start-up, keeps it in step with the wallet
 * while the game runs, and writes it back to both places. Start-up runs LoadProfile before
 * UpdateProfile, because the room index is built from the chosen record; work that needs design
 * rows for movie episodes and staff energy follows in OnPostDataManagerReady. SaveProfile is the
 * common way out, reached from pause, quit and storage commits. The save timestamp it writes is
 * what the next load compares. Loading replaces the live record object, so references to it do not
 * outlast a load.
 */
#include "game/profile/profile_manager.h"

#include "engine/assets/localization.h"
#include "engine/base/digest.h"
#include "engine/storage/preferences.h"
#include "engine/storage/storage.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/loading_screen_logic.h"
#include "game/app_core/time/time_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/consistency/game_state.h"
#include "game/backend_bridge/consistency/profile_data.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_model.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/maker_sdk/nexaro.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/progressive/progressive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/saving/profile_data_migration_handler.h"
#include "game/profile/saving/storage_banner.h"

namespace game {

namespace {

bool IsEmptyCopy(const std::string& text) { return text.empty() || text == "{}"; }

// Compared as parsed versions, since as plain text "1.10" would sort before "1.9".
bool IsFromNewerGame(const LocalProfileData& profile) {
  return Version::Parse(profile.LatestGameVersion) > ProfileDataMigrationHandler::CurrentGameVersion();
}

// Null for an empty copy. A copy that cannot be read counts as empty too. The next save overwrites it, and leaves out
// what this version does not know of a newer one's, so such a text is first set aside under a key of its own.
std::shared_ptr<LocalProfileData> ReadCopy(const std::string& text) {
  if (IsEmptyCopy(text)) return nullptr;
  auto profile = LocalProfileData::FromJson(text);
  // The key is derived from the text, so reading the same copy again writes the same entry instead
  // of piling up new ones. A newer copy is set aside and still returned for use.
  if (!profile || IsFromNewerGame(*profile)) Preferences::SetString(ProfileManager::KeptCopyKey(text), text);
  return profile;
}

// Null when there is no copy at all.
std::shared_ptr<LocalProfileData> ChooseCopy(std::shared_ptr<LocalProfileData> local,
                                             std::shared_ptr<LocalProfileData> remote) {
  // With a single copy there is nothing to compare, and timestamps and override flags are not
  // consulted.
  if (!local) {
    GameLog::Log(remote ? "Local profile empty, use the online profile"
                        : "Local and online profiles empty, just use the old local save");
    return remote;
  }
  if (!remote) {
    GameLog::Log("Online profile empty, use the local profile");
    return local;
  }
  // A tie goes to the online copy: timestamps 500 and 500 choose remote, 500 online against 501
  // local choose local. An override flag on either copy settles it for remote whatever the times
  // say.
  if (remote->SaveTimeStampTicks >= local->SaveTimeStampTicks || remote->OverrideWithRemote() ||
      local->OverrideWithRemote()) {
    GameLog::Log("Online profile with better time stamp , use the online profile");
    return remote;
  }
  GameLog::Log("Local profile with better time stamp , use the local profile");
  return local;
}

}  // namespace

// Refers to the record that is live at this moment. Fetch it anew after a load instead of holding
// on to it, since loading puts another object in its place.
LocalProfileData& Profile() { return *ProfileManager::Instance()->LocalProfileData; }

ProfileManager::ProfileManager() : LocalProfileData(std::make_shared<game::LocalProfileData>()) {}

ProfileManager::~ProfileManager() = default;

std::string ProfileManager::KeptCopyKey(std::string_view text) { return "keptSave_" + Sha1(text).substr(0, 12); }

// The listeners are attached after loading and updating, so balance changes are counted into the
// chosen record and not into the default one.
void ProfileManager::InitializeProfile() {
  Translations::UpdateSources();
  LoadProfile();
  UpdateProfile();
  IsInitialized = true;
  if (const auto cash = GameData::Currencies()->Item(CurrencyTypes::SoftCurrency)) {
    cash->OnBalanceChanged.Add(this, &ProfileManager::OnSoftCurrencyBalanceChanged);
  }
  Nexaro::Instance()->UserDataCallbacks.OnPlayerDataUpdated.Add(this, [this] { _balancesChangedSinceSave = true; });
  // Lets a pending wallet change pull the profile into the same commit. SaveProfile clears the
  // flag at its end; if it returns early, the flag stays set and the next commit tries again.
  Slot<Storage>().beforeCommit.Add(this, [this] {
    if (_balancesChangedSinceSave) SaveProfile();
  });
}

void ProfileManager::OnPostDataManagerReady() {
  InitializeMovieEpisodesData();
  LocalProfileData->initializeAllStaffEnergy();
}

void ProfileManager::InitializeMovieEpisodesData() {
  for (const auto& [id, row] : Design().MovieEpisodesDataMap) {
    LocalProfileData->CreateMovieEpisode(std::make_shared<ProfileEpisodeMoviesData>(row->movieepisodeid, false));
    LocalProfileData->updateMovieEpisodeDataToNewStructure(*row);
  }
}

// Starts from a fresh record filled by its own Load, which remains live if neither stored copy can
// be used. The raw texts are kept because a null from ReadCopy does not tell an empty copy from an
// unreadable one.
void ProfileManager::LoadProfile() {
  LocalProfileData = std::make_shared<game::LocalProfileData>();
  LocalProfileData->Load();
  const std::string localText = Preferences::GetString(kLocalSaveKey);
  const std::string remoteText = GameState::LoadProfile();
  if (const auto chosen = ChooseCopy(ReadCopy(localText), ReadCopy(remoteText))) {
    LocalProfileData = chosen;
    if (IsFromNewerGame(*chosen)) {
      ShowStorageNotice(Translate("CrossDevice/Newer_Save"));
      // Stamps this game's version on the record. Once that is saved, the next load no longer
      // takes the copy for a newer one, so the notice is not repeated. ReadCopy has already set
      // the original text aside.
      chosen->SaveGameVersion();
    }
  } else if (!IsEmptyCopy(localText) || !IsEmptyCopy(remoteText)) {
    // Reached when neither copy could be read although at least one had content. If one copy is
    // usable, it is loaded without this notice.
    ShowStorageNotice(Translate("CrossDevice/Unreadable_Save"));
  }
  LocalProfileData->initAfterLoad();
}

// With an empty or unreadable local copy, the current record stays live.
void ProfileManager::LoadLocalSave() {
  if (const auto profile = ReadCopy(Preferences::GetString(kLocalSaveKey))) LocalProfileData = profile;
}

// Text that cannot be parsed changes nothing. The flag is set before the record goes live. The
// room index is not rebuilt here; that takes a call to UpdateProfile.
void ProfileManager::LoadProfile(const std::string& text, bool overrideWithRemote) {
  const auto profile = game::LocalProfileData::FromJson(text);
  if (!profile) return;
  profile->OverrideLocalProfileWithRemote = overrideWithRemote;
  LocalProfileData = profile;
}

void ProfileManager::UpdateProfile() {
  if (!LocalProfileData->IsProfileSaved()) {
    SetUpNewProfile();
    return;
  }
  for (const auto& hospital : LocalProfileData->HospitalsOwned) IndexDepartments(hospital->HospitalId);
  // A saved profile without indexed departments still gets an empty room map for the default
  // hospital, the same starting point as a new profile.
  if (_departmentsByHospitallMap.empty()) _departmentsByHospitallMap.Add(Design().getDefaultHospitalId(), {});
  GameLog::Log("Updating Profile: id: " + Nexaro::Instance()->GetNexaroUserId());
}

void ProfileManager::SetUpNewProfile() {
  LocalProfileData->UpdatePlayerID(0);
  // A placeholder is needed because UpdatePlayerHash rejects an empty string.
  LocalProfileData->UpdatePlayerHash("0");
  CurrencyDataResponse& reputation = LocalProfileData->ReputationData;
  reputation.type = EnumName(CurrencyTypes::Reputation);
  reputation.user_id = Nexaro::Instance()->GetNexaroUserId();
  reputation.created_at = reputation.updated_at = TimeManager::Now().ToString();
  _departmentsByHospitallMap = {{Design().getDefaultHospitalId(), {}}};
  StaffUsedByDepartments.Clear();
}

// The timestamp must be set before the record is turned into text, or the copies would carry the
// time of the previous save. Both receive the same text, so after a complete save they tie, and
// ChooseCopy takes the online one without loss.
void ProfileManager::SaveProfile(bool ignoreFirstLoad) {
  if (!ProfileSave || ignoreFirstLoad || !LocalProfileData->hasFirstLoad()) return;
  LocalProfileData->saveTimeStamp();
  const std::string text = LocalProfileData->ToJson();
  Preferences::SetString(kLocalSaveKey, text);
  GameState::SaveProfile(text);
  Preferences::Save();
  _balancesChangedSinceSave = false;
}

void ProfileManager::OnSoftCurrencyBalanceChanged(const PlayerCurrency& update) {
  if (update.delta > 0) {
    LocalProfileData->addSoftCurrencyStatistic(update.delta);
  } else {
    // A change of -30 is recorded as 30 removed. Saturating matters at the lowest integer, whose
    // plain negation would overflow. A change of 0 also comes this way and removes 0.
    LocalProfileData->removeSoftCurrencyStatistic(SaturatingSubtract(0, update.delta));
  }
}

// A mobile system may end a paused app without further notice, so this can be the last chance to
// save.
void ProfileManager::OnAppPause(bool paused) {
  if (paused) SaveProfile();
}

void ProfileManager::OnAppQuit() {
  // Against data that is not there yet the repair would take everything for missing.
  const auto design = DataManager::Instance();
  if (IsInitialized && design && design->IsDataReady && GameData::FetchReady()) {
    // The repair runs before SaveProfile so that its corrections are part of what is written.
    Guarded("The consistency repair at quit", ProfileData::HandleInconsistencies);
  }
  SaveProfile();
  Singleton::OnAppQuit();
}

// With destroyLocal false, nothing is cleared and the main scene is simply loaded again. Otherwise
// the order matters: empty the profile, its indexes and the missions, put back default skins and
// episodes, and then start the missions on the refilled record.
Routine ProfileManager::ResetProfile(bool destroyLocal) {
  LoadingScreen()->ActivateLoadingLoop();
  if (destroyLocal) {
    // The hospitals outlive a change of scene, and get their first rooms only when they are loaded anew.
    HospitalPresenter::Reset();
    LocalProfileData->Reset();
    _departmentsByHospitallMap.Clear();
    StaffUsedByDepartments.Clear();
    MissionManager::Instance()->ResetMissions();
    PassiveMissionManager::Instance()->ResetMissions();
    ProgressiveMissionManager::Instance()->ResetMissions();
    // Only the start-up would otherwise make again what was emptied.
    for (const auto& [id, row] : Design().HospitalEntriesData) {
      if (row->defaultskinid.empty()) continue;
      // Setting the count to 1 instead of adding keeps a single copy even when two hospitals share
      // the same default skin.
      LocalProfileData->OwnedSkins.Set(row->defaultskinid, 1);
      LocalProfileData->SetHospitalSkin(id, row->defaultskinid);
    }
    InitializeMovieEpisodesData();
    MissionManager::Instance()->startMissionData();
    PassiveMissionManager::Instance()->startPassiveMissionData();
    ProgressiveMissionManager::Instance()->StartMissionData();
  }
  co_await Scenes().LoadSceneAsync(SceneIndexEnum::HospitalMainView, std::make_shared<HospitalMainViewModel>());
}

}  // namespace game
