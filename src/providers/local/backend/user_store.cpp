/*
 * Keeps users as JSON text in the game's storage, with separate sections for the records, the game
 * states and the links from social ids to user ids. The device section names the current user,
 * whose record is loaded at first use and then served from memory. Changes to that copy reach
 * storage only through Save, which SwitchTo and Link call themselves.
 */
#include "providers/local/backend/user_store.h"

#include "engine/base/device.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/slot.h"
#include "engine/storage/storage.h"

namespace providers {

using namespace engine;

namespace {

constexpr std::string_view kDevice = "backend";
constexpr std::string_view kUsers = "backend-users";
constexpr std::string_view kGameStates = "backend-game-states";
constexpr std::string_view kLinks = "backend-links";

Store& Data() { return Slot<Storage>().Data(); }

}  // namespace

void User::Describe(Fields& fields) {
  FIELDS(fields, id, socialId, accountToMerge, deviceModel, balances, gameStateTime, promotionPurchases, dailyBonusDay,
         dailyBonusStreak, claimedTokens, splashShownAt);
}

std::string UserStore::DeviceId() {
  if (!Data().Get(kDevice, "deviceId")) Data().Set(kDevice, "deviceId", Slot<Random>().NewUuid());
  return *Data().Get(kDevice, "deviceId");
}

User& UserStore::Current() {
  // A missing or unreadable record leaves `_current` empty, and the next line then starts a new
  // guest.
  if (!_current) _current = Load(Data().Get(kDevice, "currentUser").value_or(""));
  if (!_current) SwitchTo(NewUser());
  return *_current;
}

void UserStore::Save(const User& user) { Data().Set(kUsers, user.id, ToJson(user).Dump()); }

void UserStore::SwitchTo(User user) {
  Save(user);
  Data().Set(kDevice, "currentUser", user.id);
  // The move comes last, because the lines above still read the user and its id.
  _current = std::move(user);
}

// The user is only returned, not stored, so its id stays free until Save writes the record.
User UserStore::NewUser() {
  User user{.deviceModel = Slot<Device>().model};
  // A run with a fixed seed draws the same ids as the run before it.
  while (user.id.empty() || Data().Get(kUsers, user.id)) user.id = Slot<Random>().NewUuid();
  return user;
}

std::optional<User> UserStore::FindAccount(std::string_view socialId) const {
  // A link whose user was erased gives nothing, since Load finds no record under the id.
  return Load(Data().Get(kLinks, socialId).value_or(""));
}

void UserStore::Link(User& user, const std::string& socialId) {
  user.socialId = socialId;
  Save(user);
  Data().Set(kLinks, socialId, user.id);
}

void UserStore::Erase(const User& user) {
  Data().Erase(kUsers, user.id);
  Data().Erase(kGameStates, user.id);
}

std::string UserStore::GameStateOf(const User& user) const { return Data().Get(kGameStates, user.id).value_or(""); }

void UserStore::SetGameState(const User& user, std::string text) { Data().Set(kGameStates, user.id, std::move(text)); }

std::optional<User> UserStore::Load(const std::string& id) const {
  const std::optional<std::string> text = Data().Get(kUsers, id);
  if (!text) return std::nullopt;
  try {
    return FromJson<User>(Json::Parse(*text));
  } catch (const FormatError& error) {
    LogError(fmt::format("[Backend] The record of user {} is unreadable and stays unused: {}", id, error.what()));
    return std::nullopt;
  }
}

}  // namespace providers
