/*
 * Picks the splash screens to request for a scene and steers the daily-bonus flow that can precede
 * them. A scene change or the end of a bonus flow leads to RequestSplashScreenForScene, which
 * refreshes the scene's flags and then requests its only row, the next row of a rotation, or each
 * enabled row. The requests go out from DelayedRequest, a routine that also stores the rotation's
 * position. Bonus answers come back through the relays to the handlers of SplashFlow, whose single
 * instance, reached through Flow(), holds the state these functions share. The relays have to be
 * subscribed before a bonus request, or its answer moves nothing here.
 */
#include "game/backend_bridge/splash/hospital_splash_screens.h"

#include "engine/base/text.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/splash/requests.h"
#include "game/backend_bridge/splash/sdk_relays.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/rows/splash_screen_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/maker_sdk/nexaro.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/story/mission_status.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/game_analytics.h"

namespace game {
namespace {

using Splashes = HospitalSplashScreens;

// RequestSplashScreenForScene applies this to every request it makes, on top of the configured
// level that ShowDailySplashScreen checks.
constexpr int kLowestSplashLevel = 3;
constexpr std::string_view kQuillbrookPromoSplashScreen = "HospitalMainView_SPLASH_01";

// What lasts for the run, and the handlers of the relays.
struct SplashFlow : Tracked {
  void OnCurrentSceneChange(Ref<SceneController> scene);
  void OnDailyBonusClosed();
  void OnDailyBonusAvailable();
  void OnDailyBonusNotAvailable();
  void OnDailyBonusFlowEnd();
  void OnSplashScreenClosed();
  void OnSplashScreenError() { GameTrace::Log(); }
  void OnSplashScreenNotAvailable();
  void OnSplashScreenAvailable() { _splashScreenOnDemandAvailable = true; }

  // Tells the answer to the request made after a close from the answer to the first one: the first
  // opens the bonus screen, the later one ends the flow.
  bool _fromDailyBonusClosed = false;
  // Turned on by the first VerifySplashScreenLock that the general value does not already let
  // through, and not turned off again here.
  bool _isInFirstRequest = false;
  // One flag per row of the scene's list, in the list's order. Each request for the scene fills it
  // anew.
  OrderedMap<SceneIndexEnum, std::vector<bool>> _splashScreensAvailability;
  OrderedMap<SceneIndexEnum, int> _currentSplashIndexes;
  bool _subbed = false;
  // Set by the SDK's announcement and cleared when the screen is shown, so one announcement yields
  // at most one showing.
  bool _splashScreenOnDemandAvailable = false;
  OrderedMap<SceneIndexEnum, Splashes::Rows> _splashesBySceneCache;
  // Written by RequestOnlySplash alone; OnSplashScreenClosed reads it to recognize the promo.
  std::string _currentSplashScreenId;
};

// The address of this object identifies the subscriber in every Add and Remove below, so it has to
// be the same object for the whole run.
SplashFlow& Flow() { return Slot<SplashFlow>(); }

// Subscribing and unsubscribing both walk this table, so a pair added here is covered by both. A
// daily-bonus error goes straight to the flow's end, so a failed bonus does not hold back the
// splash screens.
constexpr std::pair<Event<>& (*)(), void (SplashFlow::*)()> kRelayHandlers[] = {
    {DailyBonus::OnClosed, &SplashFlow::OnDailyBonusClosed},
    {DailyBonus::OnAvailable, &SplashFlow::OnDailyBonusAvailable},
    {DailyBonus::OnNotAvailabe, &SplashFlow::OnDailyBonusNotAvailable},
    {DailyBonus::OnError, &SplashFlow::OnDailyBonusFlowEnd},
    {SplashScreen::OnClosed, &SplashFlow::OnSplashScreenClosed},
    {SplashScreen::OnError, &SplashFlow::OnSplashScreenError},
    {SplashScreen::OnNotAvailabe, &SplashFlow::OnSplashScreenNotAvailable},
    {SplashScreen::OnAvailabe, &SplashFlow::OnSplashScreenAvailable},
};

RowPtr<GeneralDataEntry> GeneralValue(GeneralDataEntriesId id) { return Design().GeneralDataMap.Get(id); }

// A missing row and a text that does not parse as a boolean both read as false.
bool GeneralFlag(GeneralDataEntriesId id) {
  const auto value = GeneralValue(id);
  return value && ParseBool(value->stringvalue).value_or(false);
}

// Where a scene's rotation stands after a request.
struct RotationStep {
  SceneIndexEnum scene;
  // Index in the scene's list at which the next request starts its search.
  int next;
};

// The id is taken by value because the routine runs on after its caller has returned. Without a
// step the request leaves the rotation alone.
Routine DelayedRequest(std::string splashScreenId, int delaySeconds, std::optional<RotationStep> step) {
  co_await WaitSeconds(static_cast<float>(delaySeconds));
  // A restart that began meanwhile takes the profile away, and has no use for an offer.
  const auto initialization = InitializationManager::Instance();
  if (!initialization || !initialization->IsInitializationReady) co_return;
  Nexaro::Instance()->RequestSplashScreen(splashScreenId);
  if (!step) co_return;
  // Stored only after the request has gone out, so a request dropped above leaves the rotation
  // where it was.
  Profile().NextSplashScreenIndex.Set(step->scene, step->next);
  Flow()._currentSplashIndexes.Set(step->scene, step->next);
}

void RequestOnlySplash(SceneIndexEnum scene, const std::string& id, int delay) {
  const bool enabled = Splashes::IsSplashScreenEnabled(id);
  GameLog::LogFormat("SplashScreen for scene {0}... just one splash. Is enabled? {1}, splashId {2}", scene, enabled,
                     id);
  if (!enabled) return;
  Flow()._currentSplashScreenId = id;
  // A list of one row has only index 0 to return to.
  CoroutineUtils::Start(DelayedRequest(id, delay, RotationStep{scene, 0}));
}

void RequestAllSplashes(SceneIndexEnum scene, const Splashes::Rows& rows, int delay) {
  GameLog::LogFormat("SplashScreen for scene {0}... no rotation available. Throw everything at players' face", scene);
  for (const auto& row : rows) {
    GameLog::LogFormat("SplashScreen for scene {0}... no rotation. splashId {1}, enabled? {2}", scene,
                       row->splashscreenid, row->enabled);
    // Each row gets its own routine with the same delay, so the waits run side by side and do not
    // add up. Only the row's own setting is checked here, not the scene's availability flags.
    if (row->enabled) CoroutineUtils::Start(DelayedRequest(row->splashscreenid, delay, std::nullopt));
  }
}

// Searches the list once around from the stored index and requests the first enabled row. If there
// is none, nothing is requested and the stored index stays.
void RequestNextSplash(SceneIndexEnum scene, const Splashes::Rows& rows) {
  GameLog::LogFormat("SplashScreen for scene {0}... MORE THAN ONE!", scene);
  const int count = static_cast<int>(rows.size());
  // The stored index may come from a longer list: 5 with three rows becomes 2. The list must not
  // be empty, since clamp needs an upper bound that is not below 0; the caller has already
  // returned in that case.
  const int first = std::clamp(Profile().NextSplashScreenIndex.Get(scene), 0, count - 1);
  // The index runs past the end and the modulo wraps it. With three rows and a start of 2 it takes
  // 2, 3 and 4, which are rows 2, 0 and 1; if row 2 is requested, the next start is (2 + 1) % 3 =
  // 0.
  for (int index = first; index < first + count; ++index) {
    const std::string& id = rows[index % count]->splashscreenid;
    const bool enabled = Splashes::IsSplashScreenEnabled(id);
    GameLog::LogFormat("SplashScreen for scene {0}... MORE THAN ONE. Is enabled? {1}, splashId {2}", scene, enabled,
                       id);
    if (!enabled) continue;
    CoroutineUtils::Start(DelayedRequest(id, 0, RotationStep{scene, (index + 1) % count}));
    return;
  }
}

void SplashFlow::OnCurrentSceneChange(Ref<SceneController> scene) {
  GameLog::LogFormat("OnCurrentSceneChange: new scene is {0}", scene);
  if (!scene || !scene->sceneModel) {
    return GameLog::LogError(
        "Can't handle scene change as the current scene has no scene model!!. Aborting splash screen evaluation.");
  }
  Splashes::RequestSplashScreenForScene(scene->SceneIndex());
}

// Asks again after a close so that the answer can show or hide the top bar's button. The flag is
// set before the request, so the answer ends the flow and does not open the screen a second time.
void SplashFlow::OnDailyBonusClosed() {
  _fromDailyBonusClosed = true;
  DailyBonus::Request();
}

void SplashFlow::OnDailyBonusAvailable() {
  Splashes::SetDailyBonusAccess(true);
  if (_fromDailyBonusClosed) {
    OnDailyBonusFlowEnd();
  } else {
    Requests::DailyBonusScreen();
  }
}

void SplashFlow::OnDailyBonusNotAvailable() {
  Splashes::SetDailyBonusAccess(false);
  OnDailyBonusFlowEnd();
}

// The common end of the bonus flow: after an error, when no bonus is available, or when one is
// still available after a close. The lock and the player's level then decide whether splash
// screens follow.
void SplashFlow::OnDailyBonusFlowEnd() {
  if (Splashes::VerifySplashScreenLock()) Splashes::ShowDailySplashScreen();
}

void SplashFlow::OnSplashScreenClosed() {
  if (_currentSplashScreenId == kQuillbrookPromoSplashScreen)
    GameAnalytics::NewDesignEvent("crosspromo:quillbrook:view");
  GameTrace::Log();
}

void SplashFlow::OnSplashScreenNotAvailable() {
  const auto scenes = SceneTransitionManager::Instance();
  const SceneIndexEnum scene = scenes ? scenes->GetCurrentSceneIndex() : SceneIndexEnum::Max;
  std::vector<bool>* flags = _splashScreensAvailability.Find(scene);
  const int* index = _currentSplashIndexes.Find(scene);
  if (flags && index && *index < std::ssize(*flags)) (*flags)[*index] = false;
}

}  // namespace

void Splashes::SubscribeToSceneChangeEvents() {
  // AddUnique keeps a repeated call from handling a scene change twice.
  Scenes().OnCurrentSceneChange.AddUnique(&Flow(), &SplashFlow::OnCurrentSceneChange);
}

void Splashes::UnsubscribeToSceneChangeEvents() {
  // The manager may already be gone at this point, and then there is nothing to unsubscribe from.
  if (const auto scenes = SceneTransitionManager::Instance()) scenes->OnCurrentSceneChange.RemoveAll(&Flow());
}

void Splashes::SubscribeToVorluSplashSDKEvents() {
  if (Flow()._subbed) return;
  Flow()._subbed = true;
  for (const auto& [event, handler] : kRelayHandlers) event().AddUnique(&Flow(), handler);
}

// Removes by the same pairs of object and handler that were added, then clears the mark so that a
// later subscription takes effect.
void Splashes::UnsubscribeFromVorluSplashSDKEvents() {
  for (const auto& [event, handler] : kRelayHandlers) event().Remove(&Flow(), handler);
  Flow()._subbed = false;
}

void Splashes::CallInitialSplashScreens() {
  const auto unlockingMission = GeneralValue(GeneralDataEntriesId::MissionToShowDailyBonus);
  if (!unlockingMission) return;
  const auto status = MissionManager::Instance()->missionStatus.Get(unlockingMission->stringvalue);
  // Killed is the one state that opens the bonus flow. A mission without a status counts as not
  // there yet.
  if (!status || status->missionState != MissionStates::Killed) return RequestSplashScreen();
  // A close in an earlier flow would otherwise make the first answer end this one without showing
  // the bonus.
  Flow()._fromDailyBonusClosed = false;
  DailyBonus::Request();
}

void Splashes::RequestSplashScreen() {
  const auto scenes = SceneTransitionManager::Instance();
  if (scenes && scenes->CurrentSceneModel()) RequestSplashScreenForScene(scenes->CurrentSceneModel()->sceneIndex);
}

void Splashes::RequestSplashScreenForScene(SceneIndexEnum sceneIndex) {
  if (PlayerLevel() < kLowestSplashLevel) return;
  // Asks for disabled rows too, so that the list and the flags built from it share their indexes.
  // It also means that the choice below counts disabled rows: one enabled and one disabled row
  // make two.
  const Rows rows = GetSplashScreensByScene(sceneIndex, false);
  GameLog::LogFormat("SplashScreen for scene {0}... is there any? {1}", sceneIndex, !rows.empty());
  if (rows.empty()) return;

  // Must be filled before the choice below, because IsSplashScreenEnabled and
  // IsRotatingSplashScreensAndAvailable read these flags. Replacing them also forgets what was
  // reported unavailable since the last request.
  std::vector<bool>& flags = Flow()._splashScreensAvailability.Set(sceneIndex, {});
  for (const auto& row : rows) flags.push_back(row->enabled);
  const int delay = InitializationManager::Instance()->VorluConfig->splashScreenDelay;
  if (rows.size() == 1) {
    RequestOnlySplash(sceneIndex, rows.front()->splashscreenid, delay);
  } else if (IsRotatingSplashScreensAndAvailable(sceneIndex)) {
    RequestNextSplash(sceneIndex, rows);
  } else {
    // Also reached when no row is enabled, since rotation needs at least one set flag; the loop
    // then requests nothing.
    RequestAllSplashes(sceneIndex, rows, delay);
  }
}

void Splashes::ShowSplashScreenOnDemand() {
  if (!Flow()._splashScreenOnDemandAvailable) return;
  Flow()._splashScreenOnDemandAvailable = false;
  GameLog::Log("[SPLASH ON DEMAND] Show form Hospital Splash Screens");
  SplashScreen::ShowSplashOnDemand();
}

// Both level limits have to be met. With a configured level of 5, a player at 4 stops here; with a
// configured 2, a player at 2 passes here and is stopped by kLowestSplashLevel. Without the
// configured row nothing is requested.
void Splashes::ShowDailySplashScreen() {
  const auto lowestLevel = GeneralValue(GeneralDataEntriesId::PlayerLevelToDisplaySplashScreen);
  if (lowestLevel && PlayerLevel() >= lowestLevel->intvalue) RequestSplashScreen();
}

void Splashes::SetDailyBonusAccess(bool show) {
  if (const auto topBar = HospitalTopBarLogic::Instance())
    topBar->ToggleButton(HospitalTopBarButtons::DAILYBONUS, show);
}

Splashes::Rows Splashes::GetSplashScreensByScene(SceneIndexEnum sceneIndex, bool onlyEnabled) {
  // An empty list is kept as well, so a scene without rows is searched for only once.
  if (const Rows* kept = Flow()._splashesBySceneCache.Find(sceneIndex)) return *kept;
  Rows rows;
  for (const auto& [id, row] : Design().SplashScreensDataMap) {
    if (row->sceneindexenum == sceneIndex && (row->enabled || !onlyEnabled)) rows.push_back(row);
  }
  return Flow()._splashesBySceneCache.Set(sceneIndex, std::move(rows));
}

int Splashes::GetSplashScreensBySceneAmount(SceneIndexEnum sceneIndex, bool onlyEnabled) {
  return static_cast<int>(GetSplashScreensByScene(sceneIndex, onlyEnabled).size());
}

// Beyond the row's own setting this needs a set flag in the row's scene, so it is false until a
// request for that scene has filled the flags.
bool Splashes::IsSplashScreenEnabled(std::string_view splashScreenId) {
  const auto row = Design().SplashScreensDataMap.Get(splashScreenId);
  return row && row->enabled && IsSplashAvailable(row->sceneindexenum);
}

// True while at least one of the scene's flags is set. A scene that has not been requested has no
// flags and gives false.
bool Splashes::IsSplashAvailable(SceneIndexEnum sceneIndex) {
  const std::vector<bool>* flags = Flow()._splashScreensAvailability.Find(sceneIndex);
  return flags && Holds(*flags, true);
}

bool Splashes::IsRotatingSplashScreensAndAvailable(SceneIndexEnum sceneIndex) {
  return GeneralFlag(GeneralDataEntriesId::RotatingSplashScreenTriggers) && IsSplashAvailable(sceneIndex);
}

bool Splashes::VerifySplashScreenLock() {
  // When the general value is true the exchange is not evaluated, so the one free pass is not used
  // up. Otherwise the first call gets the old false and passes, and later calls get true and fail.
  return GeneralFlag(GeneralDataEntriesId::RequestSplashScreensOnHospitalFocus) ||
         !std::exchange(Flow()._isInFirstRequest, true);
}

}  // namespace game
