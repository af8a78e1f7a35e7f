/*
 * Offers the games service's sign-in once and reports the achievements of finished missions. Init
 * must come before login, which asks the active manager to authenticate. Whether the sign-in was
 * offered is kept both in the preferences and in the profile, because the start-up may reach login
 * before the profile is loaded; a routine later brings the two together. Achievements are reported
 * singly when earned, and in bulk after a sign-in or once the profile is there.
 */
#include "game/services/platform/social_manager.h"

#include "engine/storage/preferences.h"
#include "game/app_core/popups/popup_utilities.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/achievement_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/platform/mobile_social_manager.h"
#include "game/services/social/social_user_manager.h"
#include "providers/games_service.h"

namespace game {

namespace {

// Stands in for the profile's flag while the profile is not loaded.
constexpr const char* kSignInShownKey = "socialSignInShown";

bool IsProfileLoaded() { return SocialUserManager::ProfileManagerInitialized(); }

bool WasSignInShown() {
  return Preferences::GetInt(kSignInShownKey) > 0 || (IsProfileLoaded() && Profile().SocialSignInShown);
}

// A story mission's state decides alone if the profile has one. The passive missions are asked
// only when it has none.
bool IsMissionOver(const std::string& missionId) {
  if (const auto story = Profile().MissionStates.Get(missionId)) return story->missionState == MissionStates::Killed;
  const auto passive = Profile().PassiveMissionStates.Get(missionId);
  return passive && passive->passiveMissionState == PassiveMissionStates::Killed;
}

}  // namespace

void SocialManager::MarkSignInShown() {
  Preferences::SetInt(kSignInShownKey, 1);
  if (IsProfileLoaded()) Profile().SaveSocialSignInShown(true);
}

void SocialManager::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, _signInTimeLimit);
}

void SocialManager::Init() {
  KeepAcrossLoads(object);
  activeSocialManager = std::make_shared<AndroidSocialManager>();
  activeSocialManager->init();
}

void SocialManager::login() {
  GameLog::Log(fmt::format("SocialManager: trying to login with shown = {}", WasSignInShown()));
  // The running check keeps repeated logins from starting a second routine before the profile is
  // loaded.
  if (!IsProfileLoaded() && !_profileSync.IsRunning()) _profileSync = StartRoutine(SyncWithProfileOnceLoaded());
  if (IsAuthenticated()) return TryToGrantMissingAchievements();
  // No offer is made here, so nothing is pending and WaitForSignIn ends at once.
  if (WasSignInShown()) return;
  // Set before the request, so that an answer given during the call can still clear it.
  _signInPending = true;
  const Action settle{this, [this] { _signInPending = false; }};
  Action onSuccess = settle;
  // `settle` is already in the action, so a success both ends the wait and grants achievements. A
  // failure only ends the wait.
  onSuccess.Add(this, &SocialManager::TryToGrantMissingAchievements);
  activeSocialManager->authenticate(onSuccess, settle);
}

// The limit is for a service that does not answer, not for a player who takes time to.
Routine SocialManager::WaitForSignIn() {
  // With a limit of 30, a sign-in window open for 60 seconds adds nothing, while 30 seconds
  // without one end the wait. Unscaled time keeps counting when the game's time is slowed or
  // stopped. Running out leaves the offer pending, and a late answer still takes effect.
  for (float waited = 0; _signInPending && waited < _signInTimeLimit; co_await NextFrame()) {
    if (!Slot<providers::GamesService>().IsSignInVisible()) waited += Time().unscaledDelta;
  }
}

// Catches up on what a login during the start-up could not do.
Routine SocialManager::SyncWithProfileOnceLoaded() {
  co_await WaitUntil(IsProfileLoaded);
  // Carries over an offer that was noted only in the preferences because the profile was not
  // there.
  if (WasSignInShown() && !Profile().SocialSignInShown) Profile().SaveSocialSignInShown(true);
  if (IsAuthenticated()) TryToGrantMissingAchievements();
}

bool SocialManager::IsAuthenticated() const { return activeSocialManager && activeSocialManager->isAuthenticated(); }

std::string SocialManager::UserId() const { return activeSocialManager ? activeSocialManager->UserId() : ""; }

void SocialManager::showAchievements() {
  const auto show = [this] {
    TryToGrantMissingAchievements();
    activeSocialManager->showAchievementsPopUp();
  };
  // Lets the achievements be opened even if Init has not run yet.
  if (!activeSocialManager) Init();
  activeSocialManager->authenticate({this, show}, {this, &SocialManager::OnAuthenticationFail});
}

// Reports each finished mission's achievement again on every call, since nothing here remembers
// what was reported before.
void SocialManager::TryToGrantMissingAchievements() {
  if (!IsProfileLoaded()) return;
  GameLog::Log("Trying to grant old mission achievements");
  for (const auto& [id, entry] : Design().AchievementDataMap) {
    if (IsMissionOver(entry->triggermission)) OnAchievement(*entry);
  }
}

void SocialManager::OnAuthenticationFail() {
  PopupUtilities::ShowErrorPopup("GooglePlay/AuthenticationFail/Title", "GooglePlay/AuthenticationFail/Description",
                                 Localization::Constants().ConfirmKey);
}

// Only the first achievement with this mission as its trigger is reported, while the bulk grant
// reports all of them.
void SocialManager::OnMissionAchievement(const std::string& missionID) {
  GameLog::Log("<color=yellow>Trying to give achievement for mission " + missionID + "</color>");
  for (const auto& [id, entry] : Design().AchievementDataMap) {
    if (entry->triggermission == missionID) return OnAchievement(*entry);
  }
  GameLog::LogWarning("There is no achievement for mission " + missionID);
}

void SocialManager::OnAchievement(const std::string& achievID) {
  const auto entry = Design().AchievementDataMap.Get(achievID);
  if (!entry) return GameLog::LogError("Failed to give achievement for ID " + achievID);
  OnAchievement(*entry);
}

void SocialManager::OnAchievement(const AchievementEntry& entry) {
  if (!activeSocialManager) return GameLog::LogError("Unable to trigger achievement done. activeSocialManager is null");
  activeSocialManager->onAchievementDone(entry);
}

}  // namespace game
