/*
 * Signs a player in through a dialog and keeps the player's id and the unlocked achievements in
 * storage. Requests to sign in gather in one event, and FinishSignIn answers them together in a
 * later frame. The achievement list joins the catalogue from the content with the remembered
 * unlocks.
 */
#include "providers/local/services/local_games_service.h"

#include "engine/assets/localization.h"
#include "engine/base/content.h"
#include "engine/base/slot.h"
#include "engine/scene/template.h"
#include "engine/ui/widgets.h"

namespace providers {

using namespace engine;

namespace {

constexpr const char* kSignInDialog = "GamesSignIn";

Json Catalogue() { return Slot<Content>().ReadJson("services/games.json"); }

}  // namespace

// Before Activate even a remembered player is withheld, so IsAuthenticated is false as well.
std::string LocalGamesService::UserId() const { return _active ? Recall("user") : ""; }

bool LocalGamesService::IsSignInVisible() const { return IsShowing(kSignInDialog); }

void LocalGamesService::Authenticate(Event<bool> onDone) {
  if (IsSilent()) return;
  // Added before the checks, so every outcome below reaches this caller through FinishSignIn.
  _onSignIn.Add(onDone);
  if (Fails() || !_active) return FinishSignIn(false);
  if (IsAuthenticated()) return FinishSignIn(true);
  // A second request during an open dialog only joins those who wait.
  if (IsSignInVisible()) return;
  OpenDialog(kSignInDialog);
  OnTap("GamesSignInDecline", [this] { FinishSignIn(false); });
  DismissWith("GamesSignInDecline");
  OnTap("GamesSignInAccept", [this] {
    // Stored before the answer is posted, so UserId is known when the callbacks run.
    Remember("user", Catalogue()["playerId"].AsString());
    FinishSignIn(true);
  });
}

void LocalGamesService::FinishSignIn(bool signedIn) {
  CloseDialog();
  // The list is emptied before the callbacks run, so nobody is answered twice and a callback may
  // ask again.
  Post([onSignIn = std::exchange(_onSignIn, {}), signedIn] { onSignIn(signedIn); });
}

// An unlock without a signed-in player is kept too, for whoever signs in on this machine.
void LocalGamesService::ReportProgress(const std::string& achievementId, double percent, Event<bool> onDone) {
  if (IsSilent()) return;
  const bool accepted = !Fails() && !achievementId.empty();
  // A report of 50 percent is accepted but leaves nothing behind; 100 stores the unlock.
  if (accepted && percent >= 100) Remember("unlocked/" + achievementId, "1");
  Post([onDone, accepted] { onDone(accepted); });
}

bool LocalGamesService::IsUnlocked(const std::string& achievementId) const {
  return !Recall("unlocked/" + achievementId).empty();
}

void LocalGamesService::ShowAchievements() {
  if (behaviour != ServiceBehaviour::ok) return;
  OpenDialog("GamesAchievements");
  OnTap("GamesAchievementsClose", [this] { CloseDialog(); });
  DismissWith("GamesAchievementsClose");
  // Held by name because the loop reads parts of it until its end.
  const Json catalogue = Catalogue();
  for (const Json& achievement : catalogue["achievements"].Items()) {
    const bool unlocked = IsUnlocked(achievement["id"].AsString());
    const Ref<Object> row = Instantiate("GamesAchievementRow", Find("List"));
    SetText(row->FindDescendant("Title"), achievement["title"].AsString());
    SetText(row->FindDescendant("Description"), achievement["description"].AsString());
    row->FindDescendant("Icon")->GetComponent<Image>()->SetPicture(Picture::Load(achievement["icon"].AsString()));
    row->FindDescendant("Unlocked")->SetActive(unlocked);
    row->FindDescendant("Locked")->SetActive(!unlocked);
  }
}

}  // namespace providers
