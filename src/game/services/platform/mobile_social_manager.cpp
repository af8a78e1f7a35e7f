/*
 * Signs in to the games service and reports achievements to it, with the platform's differences
 * left to virtual steps. `init` runs `onInit` once, and a failed sign-in allows it to run again.
 * Showing the achievements without being signed in goes through `onShowAchievementsFail`, which on
 * Android tries the sign-in first.
 */
#include "game/services/platform/mobile_social_manager.h"

#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/achievement_rows.h"
#include "game/services/platform/social_manager.h"
#include "providers/games_service.h"

namespace game {

using providers::GamesService;

void MobileSocialManager::init() {
  if (_firstLoading) return;
  _firstLoading = true;
  onInit();
}

void MobileSocialManager::onInit() { GameLog::Log("Trying to set up MobileSocialManager"); }

void MobileSocialManager::authenticate(Action onSuccess, Action onFailed) {
  // Noted before the answer comes, so a sign-in that fails counts as offered too.
  SocialManager::MarkSignInShown();
  // The answer may come after this manager has been replaced.
  Slot<GamesService>().Authenticate({kNoOwner, [self = shared_from_this(), onSuccess, onFailed](bool success) {
                                       if (success) {
                                         GameLog::Log("Mobile Social: Login Success, true");
                                         return onSuccess();
                                       }
                                       GameLog::LogError("Mobile Social: Login Failure, true");
                                       // Lets a later `init` run `onInit` again.
                                       self->_firstLoading = false;
                                       onFailed();
                                     }});
}

bool MobileSocialManager::isAuthenticated() const { return Slot<GamesService>().IsAuthenticated(); }

std::string MobileSocialManager::UserId() const { return Slot<GamesService>().UserId(); }

void MobileSocialManager::onAchievementDone(const AchievementEntry& entry) {
  const std::string id = getAchievementID(entry);
  GameLog::Log("Trying to report Mobile achivement: " + id);
  // The text is built and captured by value, so the answer does not depend on the entry still
  // being there.
  const auto logResult = [report = "Report achievement: " + entry.achievementname](bool success) {
    if (success) return GameLog::Log(report + " Success!");
    GameLog::LogError(report + " Failure!");
  };
  Slot<GamesService>().ReportProgress(id, 100, {kNoOwner, logResult});
}

void MobileSocialManager::showAchievementsPopUp() {
  if (!isAuthenticated()) return onShowAchievementsFail();
  Slot<GamesService>().ShowAchievements();
}

void AndroidSocialManager::onInit() {
  MobileSocialManager::onInit();
  Slot<GamesService>().Activate();
}

std::string AndroidSocialManager::getAchievementID(const AchievementEntry& entry) const { return entry.googleplayid; }

void AndroidSocialManager::onShowAchievementsFail() {
  // Success opens the achievements directly. Going back through showAchievementsPopUp could ask
  // for the sign-in again if the service did not yet report the player as signed in.
  authenticate([] { Slot<GamesService>().ShowAchievements(); }, {});
}

}  // namespace game
