/*
 * Runs the start-up sequence from the loading screen to a playable game. OnAwake picks the quality
 * settings and starts one routine, which reads the remote configuration, checks the game and
 * bundle versions, downloads the packages, loads the profile and then starts the feature managers.
 * Later steps read what earlier ones stored, above all VorluConfig and AbVersion, so their order
 * matters. A step that cannot go on ends the routine, and IsInitializationReady then stays false.
 * Other code learns the outcome through IsGameReady and reaches the loading screen through the
 * free functions at the end.
 */
#include "game/app_core/startup/initialization_manager.h"

#include "engine/assets/asset_bundle.h"
#include "engine/assets/localization.h"
#include "engine/base/build_info.h"
#include "engine/base/clock.h"
#include "engine/base/device.h"
#include "engine/storage/preferences.h"
#include "game/app_core/conditions/conditions.h"
#include "game/app_core/events/event_dispatcher.h"
#include "game/app_core/startup/game_version.h"
#include "game/app_core/startup/initial_config_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/device_utility.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/splash/hospital_splash_screens.h"
#include "game/content_data/bundles/ab_packages_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/maker_sdk/nexaro.h"
#include "game/meta_screens/achievements/achievements_in_game_helper.h"
#include "game/mission_screens/rewards/mission_reward_config.h"
#include "game/missions/daily/daily_mission_manager.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/grind/grind_mission_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/progressive/progressive_mission_manager.h"
#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/research/levels/research_tree_level_manager.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/topics/research_topic_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/services/analytics/game_analytics.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/purchases/iap_manager.h"

namespace game {
namespace {

constexpr const char* kInitialisationEventSentKey = "InitialisationEventSent";
constexpr const char* kNoVersion = "-1";

bool IsLowEndDevice() {
  return DeviceUtility::isDevice("Galaxy S4") || DeviceUtility::isDeviceContainsName("Galaxy Tab4") ||
         DeviceUtility::isDevice("Galaxy Note") || DeviceUtility::isDevice("Nexus 5X");
}

// The log may be off, and the loading screen says nothing.
void ExplainStop(std::string_view reason) { fmt::print(stderr, "The game cannot start: {}\n", reason); }

// The registry and the event priority service share one dispatcher, so both work on the same
// events. The condition factory is given the registry itself, which lets it look up the services
// registered there.
std::shared_ptr<Utilities::DIContainer> BuildServiceRegistry() {
  const auto registry = std::make_shared<Utilities::DIContainer>();
  const auto dispatcher = std::make_shared<Utilities::EventDispatcher>();
  registry->Register(std::make_shared<Conditions::DataSourceFactory>());
  registry->Register(std::make_shared<Conditions::ConditionFactory>(registry));
  registry->Register(dispatcher);
  registry->Register(std::make_shared<Utilities::EventPriority>(dispatcher));
  return registry;
}

}  // namespace

void InitializationManager::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, _assetsServerUrlList, _splashLoader, _loadingCanvasContainer, _loadingCanvasPrefab,
         _highQualityMemoryThreshold, _packageIdentifier);
}

std::string InitializationManager::GameVersion() { return std::string(ApplicationVersion()); }

void InitializationManager::OnAwake() {
  Device& device = Slot<Device>();
  device.targetFrameRate = 60;
  if (IsLowEndDevice()) {
    GameLog::Log("The device is low end, using LQ");
    DeviceUtility::useLQ() = true;
  }
  // Memory must exceed the threshold, so a device exactly at it gets quality level 0. This choice
  // is separate from the low-end list above, and a listed device with enough memory still has
  // UseHighQuality set.
  UseHighQuality = device.memoryMegabytes > _highQualityMemoryThreshold;
  if (!UseHighQuality) device.qualityLevel = 0;

  const DateTime stepStart = TimeManager::Now();
  StartRoutine(WaitingForInitializationReady());
  // The stored key limits this event to the first start. It is sent again only if the key is
  // removed from the preferences.
  if (Preferences::GetInt(kInitialisationEventSentKey) <= 0) {
    AnalyticsManager::GeneralTutorialStepVorlu("000", "Initialisation", "", "", TimeManager::Now() - stepStart);
    Preferences::SetInt(kInitialisationEventSentKey, 1);
  }
}

// Undoes the subscriptions made at the end of FinishInitialization, so that the splash screens
// stop reacting once this manager is gone.
void InitializationManager::BeforeOnDestroy() {
  HospitalSplashScreens::UnsubscribeToSceneChangeEvents();
  HospitalSplashScreens::UnsubscribeFromVorluSplashSDKEvents();
}

Routine InitializationManager::WaitingForInitializationReady() {
  // Runs across the whole sequence, including downloads and the time a player takes to answer a
  // question. It is read twice, after the profile has been requested and at the very end.
  const Stopwatch stopwatch = Stopwatch::StartNew();
  ShowLoadingScreen();
  co_await WaitForGameStateCoroutine();
  LoadingScreenLogic->changeToInitializingText();
  // Everything below relies on VorluConfig. On failure the routine ends here with the loading
  // screen still showing.
  if (!ReadConfiguration()) co_return;

  co_await initConnectionTest();
  Design().LoadDataConfigFromZeltIntoDataManager();
  MissionEventManager::Instance()->CheckForActiveEvent(true);
  // Must run before the pending flag is read below, because it can clear that flag for a returning
  // player whose saved level is high enough.
  InitialConfigManager::Initialize();
  GetAbVersion();
  co_await CheckForForceUpdate();

  // While the full download is pending, cached bundles are dropped on each start. The wait below
  // then holds the manifest back until the cache is ready.
  if (InitialConfigManager::IsFirstABDownload()) BundleCache::Clear();
  GameLog::LogWarning("Waiting for caching ready!");
  co_await WaitUntil(BundleCache::IsReady);
  const auto manifest = AssetBundleManager::Initialize();
  co_await manifest;
  if (manifest && manifest->HasErrors()) {
    StopStartUp(InitialConfigManager::kBundleManagerError);
    co_return;
  }
  co_await CheckAssetBundleVersion();
  // Refusing the download requests a quit but does not end this routine, so it has to stop itself
  // before downloading anything.
  if (Slot<World>().IsQuitRequested()) co_return;
  co_await InitialConfigManager::DownloadPackagesAndLoadTables();

  co_await initConnectionTest();
  ProfileManager::Instance()->InitializeProfile();
  co_await initConnectionTest();
  AnalyticsManager::GeneralLoadDownloadSteps("Finished Download Initialization", stopwatch.Elapsed());
  LoadingScreenLogic->ActivateLoadingLoop(false);
  // The feature managers started next work on the profile, so they wait until it is initialised.
  co_await WaitUntil([] { return ProfileManager::Instance()->IsInitialized; });

  StartFeatureManagers();
  // Assets go with their last user, by the end of the frame.
  GameLog::Log("Initialization clean process");
  co_await NextFrame();
  FinishInitialization(stopwatch.Elapsed());
}

// Sleep and connection checks are switched off here and switched back on in FinishInitialization.
// If start-up ends early, they stay off.
void InitializationManager::ShowLoadingScreen() {
  Slot<Device>().screenMaySleep = false;
  TimeManager::Instance()->CanCheckConnection = false;
  _splashLoader->SetActive(true);
  LoadingScreenLogic = Instantiate<game::LoadingScreenLogic>(_loadingCanvasPrefab, _loadingCanvasContainer);
  LoadingScreenLogic->InitializeDownloadingScreen();
  // Set last, since a restart waits for this flag before it leaves the current scene.
  LoadingScreenIsReady = true;
}

bool InitializationManager::ReadConfiguration() {
  CurrentEnvironment = ServerEnvironments::PROD1;
  GameLog::LogWarningFormat("Current Environment: {0}", CurrentEnvironment);
  GameLog::Log("Vorlu GameConfig init!");

  const auto registry = BuildServiceRegistry();
  const std::string allConfigs = Nexaro::Instance()->GetConfigAll(false);
  GameLog::LogFormat("All GameConfigs: {0}", allConfigs);
  try {
    // Malformed text throws and is handled here, while a null result is checked separately below.
    // Both make the caller give up.
    VorluConfig = VorluGameConfig::Read(allConfigs, CurrentEnvironment, *registry->Get<Conditions::ConditionFactory>());
  } catch (const FormatError& error) {
    const std::string reason = fmt::format("The remote configuration is malformed: {}", error.what());
    GameLog::LogError(reason);
    ExplainStop(reason);
    return false;
  }

  if (!VorluConfig) {
    StopStartUp("[InitializationManager] There was an error in the initialization of the VorluConfig.");
    return false;
  }
  // Only the presence of an entry for the environment is checked here. The address itself is not
  // used in this method.
  if (!Holds(_assetsServerUrlList, CurrentEnvironment, &ServerEnvironmentUrl::environment)) {
    StopStartUp("CRITICAL: cannot find the right URL for environment " + EnumName(CurrentEnvironment));
    return false;
  }
  return true;
}

// Sets both versions from the configuration, which also undoes the "-1" that
// CheckAssetBundleVersion may have put into AbVersion.
void InitializationManager::GetAbVersion() { AbVersion = AbServerVersion = VorluConfig->abVersion; }

// Holds start-up back while the outdated-version message is displayed. A minimum that is empty or
// cannot be parsed is reported, but start-up then continues without a comparison.
Routine InitializationManager::CheckForForceUpdate() {
  if (VorluConfig->minGameVersion.empty()) {
    ReportCriticalError(
        "[InitializationManager] CheckForForceUpdate(): Check failed. Gameversion data is null or empty");
    co_return;
  }
  const auto minimum = ParseGameVersion(VorluConfig->minGameVersion);
  const auto running = ParseGameVersion(GameVersion());
  if (!minimum || !running) {
    GameLog::LogErrorFormat(
        "[InitializationManager] CheckForForceUpdate(): Cannot compare the versions '{0}' and '{1}'",
        VorluConfig->minGameVersion, GameVersion());
    co_return;
  }
  // Numbers are compared from the left: a minimum of 1.31 against a running 1.30.5 shows the
  // message because 31 exceeds 30. Equal versions pass.
  if (*minimum > *running) showVersionOutdatedPopUp();
  while (_appVersionErrorPopUpDisplayed) co_await NextFrame();
}

// Compares the configured bundle version with the one stored at an earlier start, and asks again
// about a download that was refused before.
Routine InitializationManager::CheckAssetBundleVersion() {
  const bool pending = InitialConfigManager::IsFirstABDownload();
  const bool changed =
      !Preferences::HasKey(kLastBundleVersionKey) || Preferences::GetString(kLastBundleVersionKey) != AbVersion;
  if (changed) {
    // Storing "-1" keeps the version looking changed until the download is no longer pending. With
    // a configured "12", a pending start stores "-1". The next start compares "12" with "-1",
    // finds a change, and stores "12" if nothing is pending by then.
    if (pending) AbVersion = kNoVersion;
    Preferences::SetString(kLastBundleVersionKey, AbVersion);
  }

  // A pending download with no recorded refusal takes neither branch, so the player is not asked
  // at this point.
  if (!pending) {
    co_await ABPackagesManager::Instance()->CalculateAllPackagesSize(changed);
  } else if (InitialConfigManager::WasDeclineABDownload()) {
    // Accepting restores the configured version in memory only. The stored value stays as written
    // above, so after a "-1" the next start still sees a change.
    const Action onAccept(this, [this] {
      InitialConfigManager::SetIsFirstABDownload(false);
      GetAbVersion();
    });
    co_await InitialConfigManager::AskForInitialPackages(onAccept, [] { Slot<World>().RequestQuit(); });
  }
}

// Starts the managers in a fixed order: the profile first, then the mission, boost and research
// data, and after that the activation checks. A new mission manager needs its start call before
// its own check.
void InitializationManager::StartFeatureManagers() {
  ProfileManager::Instance()->OnPostDataManagerReady();
  GameLog::Log("Mission Manager init!");
  MissionManager::Instance()->startMissionData();
  GameLog::Log("Passive Mission Manager init!");
  PassiveMissionManager::Instance()->startPassiveMissionData();
  GameLog::Log("Secondary Mission Manager init!");
  SecondaryMissionManager::Instance()->startSecondaryMissionData();
  DailyMissionManager::Instance()->startDailyMissionData();
  GameLog::Log("Progressive Mission Manager init!");
  ProgressiveMissionManager::Instance()->StartMissionData();
  GameLog::Log("Boosts Manager init!");
  GameBoostsManager::Instance()->startBoostsData();

  GameLog::Log("Research Manager init!");
  ResearchTopicManager::Instance()->StartResearchData();
  ResearchNodeManager::Instance()->StartResearchData();
  ResearchTreeLevelManager::Instance()->StartResearchData();

  GameLog::MissionSeasonLog("generateSeasonEpisodeMissionList init!");
  // Season progress is updated before the first activation check, so that the check sees the
  // current episode state.
  MissionManager::Instance()->updateSeasonEpisodeProgress();
  MissionManager::Instance()->checkNewMissionsActivation(false);
  PassiveMissionManager::Instance()->checkForActivation();
  SecondaryMissionManager::Instance()->checkNewMissionsActivation();
  ProgressiveMissionManager::Instance()->CheckNewMissionsActivation();
  DailyMissionManager::Instance()->checkNewMissionsActivation();

  GameLog::Log("Consumable Manager init");
  ConsumableManager::Instance()->Init();
  GameLog::Log("Mission Event init");
  MissionEventManager::Instance()->Initialize();
  MissionEventMissionManager::Instance()->Initialize();
  MissionEventMissionManager::Instance()->CheckNewMissionsActivation();
  MissionRewardConfig::Initialize();
}

// Restores what ShowLoadingScreen switched off, marks the game as ready and then runs the steps
// that are meant for a ready game.
void InitializationManager::FinishInitialization(TimeSpan elapsed) {
  GameLog::LogFormat("Initialization manager ready! Time elapsed: {0}", elapsed);
  AnalyticsManager::GeneralLoadMainMenu(elapsed);
  CultureInfo = Culture::FromName(Translate(Localization::Constants().CurrencyLocalizationFormat));
  Constants::localizeTimeSymbols();
  Slot<Device>().screenMaySleep = true;
  TimeManager::Instance()->CanCheckConnection = true;
  TimeManager::Instance()->startUpdate();
  _splashLoader->SetActive(false);
  // Set before the calls below, so code they reach that asks IsGameReady already gets true.
  IsInitializationReady = true;

  IAPManager::Instance()->onGameInitializationReady();
  ResearchNodeManager::Instance()->OnPostInitialization();
  ResearchTopicManager::Instance()->OnPostInitialization();
  GameLog::Log("Daily Grind Mission Manager init!");
  GrindMissionManager::Instance()->starGrindMissionData();
  DisasterManager::Instance()->Init();
  AchievementsInGameHelper::InitializeProfileAchievementsInGame();
  // Subscribed only at the end of a full start-up. A restart and the destruction of this manager
  // both unsubscribe again.
  HospitalSplashScreens::SubscribeToSceneChangeEvents();
  HospitalSplashScreens::SubscribeToVorluSplashSDKEvents();
}

// A non-empty error leaves the saved versions untouched. If the design data has no localization
// version, that part is skipped and the game version is still saved.
void InitializationManager::OnSuccesfullLocUpdate(const std::string& error) {
  if (!error.empty()) return;
  if (const auto version = Design().GeneralDataMap.Get(GeneralDataEntriesId::LocalizationVersion)) {
    Profile().SaveLocalizationVersion(version->intvalue);
  }
  Profile().SaveGameVersion();
}

// Sends the text to the log and to analytics but does not stop anything, so CheckForForceUpdate
// can use it and carry on.
void InitializationManager::ReportCriticalError(const std::string& text) {
  GameLog::LogError(text);
  GameAnalytics::NewErrorEvent(GAErrorSeverity::Critical, text);
}

// Adds a line on the error stream to the report. It does not end the routine itself: the caller
// has to return afterwards.
void InitializationManager::StopStartUp(const std::string& reason) {
  ReportCriticalError(reason);
  ExplainStop(reason);
}

// False both while start-up is running and when no manager exists, as during a restart between
// destroying the old managers and loading new ones.
bool IsGameReady() {
  const auto initialization = InitializationManager::Instance();
  return initialization && initialization->IsInitializationReady;
}

// Null without a manager, and also before the manager has created its screen, so callers must
// check the result.
Ref<LoadingScreenLogic> LoadingScreen() {
  const auto initialization = InitializationManager::Instance();
  return initialization ? initialization->LoadingScreenLogic : nullptr;
}

void HideLoadingScreen() {
  if (const auto screen = LoadingScreen()) screen->Hide();
}

}  // namespace game
