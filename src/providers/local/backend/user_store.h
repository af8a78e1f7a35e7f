#pragma once

#include "providers/local/backend/backend_content.h"

namespace providers {

// What the backend keeps about one user, the private game state aside.
struct User {
  bool IsGuest() const { return socialId.empty(); }
  int BalanceOf(const Good& good) const { return balances.Get(good.name, good.initialValue); }
  void Describe(engine::Fields& fields);

  std::string id;
  std::string socialId;
  // Of a guest: the social id of the account logged in to, until the conflict with it is settled.
  std::string accountToMerge;
  std::string deviceModel;
  // By name. What was never changed has its initial value.
  engine::OrderedMap<std::string, int> balances;
  int64_t gameStateTime = 0;  // Unix milliseconds.
  engine::OrderedMap<std::string, int> promotionPurchases;
  // The server day of the last daily bonus, and how many days in a row one was collected.
  int64_t dailyBonusDay = -1;
  int dailyBonusStreak = 0;
  std::vector<std::string> claimedTokens;
  engine::OrderedMap<std::string, int64_t> splashShownAt;
};

// The backend's users and their game states, in the game's storage.
class UserStore {
 public:
  // Made at first use.
  std::string DeviceId();
  // A guest is made at first use. Call Save after changing it.
  User& Current();
  void Save(const User& user);
  void SwitchTo(User user);

  static User NewUser();
  // The user whom a social id is linked to.
  std::optional<User> FindAccount(std::string_view socialId) const;
  void Link(User& user, const std::string& socialId);
  void Erase(const User& user);

  std::string GameStateOf(const User& user) const;
  void SetGameState(const User& user, std::string text);

 private:
  std::optional<User> Load(const std::string& id) const;

  std::optional<User> _current;
};

}  // namespace providers
