// Logins, and the conflict that arises when a guest logs in to an account that has progress of its own.

#include "engine/base/build_info.h"
#include "providers/local/backend/local_backend.h"

namespace providers {

using namespace engine;

namespace {

// How long ago a seeded account was last played.
constexpr int64_t kSeededAgeMilliseconds = 3 * kTicksPerDay / kTicksPerMillisecond;

}  // namespace

std::optional<User> LocalBackend::FindAccount(const std::string& socialId) {
  if (std::optional<User> account = _users.FindAccount(socialId)) return account;
  const SeededAccount* seeded = Content().accounts.Find(socialId);
  if (!seeded) return std::nullopt;
  User account = UserStore::NewUser();
  account.deviceModel = seeded->deviceModel;
  account.gameStateTime = Now() - kSeededAgeMilliseconds;
  for (const auto& [good, amount] : seeded->balances) account.balances.Set(good->name, amount);
  _users.Link(account, socialId);
  return account;
}

// Arguments: social id, provider, token. The embedded social network's tokens prove nothing, and are not kept.
void LocalBackend::UserLogin(Arguments arguments) {
  const std::string& socialId = arguments.Text(0);
  if (IsOffline()) return Send("LoginFailed", SdkError::SocialLoginServerError);
  if (socialId.empty() || arguments.Text(2).empty()) return Send("LoginFailed", SdkError::InvalidSocialTokenError);

  User& current = _users.Current();
  const std::optional<User> account = FindAccount(socialId);
  const bool switchesUser = !current.IsGuest() && current.socialId != socialId;
  current.accountToMerge = current.IsGuest() && account ? socialId : "";
  _users.Save(current);
  if (switchesUser) {
    _users.SwitchTo(account ? *account : UserStore::NewUser());
    _awaitsReset = true;
  }
  if (!account) _users.Link(_users.Current(), socialId);

  Send("LoginSuccessful", Json::Object({{"resetData", switchesUser},
                                        {"socialProvider", arguments.Text(1)},
                                        {"socialId", socialId},
                                        {"isGuest", false}})
                              .Dump());
  SendUnsettledConflict();
}

void LocalBackend::SendUnsettledConflict() {
  const std::optional<User> account = _users.FindAccount(_users.Current().accountToMerge);
  if (!account) return;
  Send("UserDataMergeConflict",
       Json::Object({{"localData", MergeSideOf(_users.Current())}, {"remoteData", MergeSideOf(*account)}}).Dump());
}

Json LocalBackend::MergeSideOf(const User& user) {
  const Json playerData =
      Json::Object({{"wallet", WalletOf(user, Content())}, {"inventory", InventoryOf(user, Content())}});
  const Json metaData = Json::Object({{"clientTime", user.gameStateTime > 0 ? user.gameStateTime : Now()},
                                      {"deviceModel", user.deviceModel},
                                      {"serverTime", Now()},
                                      {"appVersion", ApplicationVersion()}});
  return Json::Object({{"playerData", playerData}, {"gameState", Json::Array()}, {"metaData", metaData}});
}

// Arguments: the chosen side's data, which the backend has itself, and "local" or "remote".
void LocalBackend::MergeUserData(Arguments arguments) {
  const std::string& side = arguments.Text(1);
  std::optional<User> account = _users.FindAccount(_users.Current().accountToMerge);
  if (!account || (side != "local" && side != "remote")) {
    return Send("UserDataMergeFailed", Json::Object({{"mergeData", arguments.Text(0)}, {"mergeType", side}}).Dump());
  }
  const User guest = _users.Current();
  if (side == "local") {
    User kept = guest;
    kept.id = account->id;
    kept.socialId = account->socialId;
    kept.accountToMerge.clear();
    _users.SetGameState(kept, _users.GameStateOf(guest));
    account = std::move(kept);
  }
  _users.Erase(guest);
  _users.SwitchTo(*account);
  Send("UserDataMergeSuccessful", UserData().Dump());
  SendFullSet();
}

void LocalBackend::UserPlayAsGuest(Arguments) {
  _users.SwitchTo(UserStore::NewUser());
  Send("LoginSuccessful", Json::Object({{"resetData", false}, {"isGuest", true}}).Dump());
}

// Sends nothing: user data that came now would be repaired against the old profile. The restart asks for it.
LocalBackend::Answer LocalBackend::ResetData(Arguments) {
  _awaitsReset = false;
  if (const User guest = _users.Current(); guest.IsGuest()) {
    _users.Erase(guest);
    _users.SwitchTo({.id = guest.id, .deviceModel = guest.deviceModel});
  }
  return std::nullopt;
}

}  // namespace providers
