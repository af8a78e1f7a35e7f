#pragma once

#include "engine/base/date_time.h"
#include "providers/local/backend/backend_screen.h"
#include "providers/local/backend/server_clock.h"
#include "providers/local/backend/transaction.h"
#include "providers/local/services/local_service.h"
#include "providers/sdk_native.h"

namespace providers {

// The maker's backend and its SDK's native side, embedded. A request changes the state at once; its replies are
// delivered, in order, at the start of the next frame. A method that it does not know does nothing.
class LocalBackend final : public SdkNative, public engine::Tracked {
 public:
  struct Message {
    std::string name;
    std::string payload;
  };
  struct TrackedEvent {
    std::string name;
    engine::Json parameters;
  };

  static LocalBackend& Current();
  // Without a source, its content is read from the game's files when first needed.
  explicit LocalBackend(std::optional<engine::Json> source = std::nullopt) : _source(std::move(source)) {}

  std::optional<std::string> Call(std::string_view method, std::span<const engine::Json> arguments) override;
  // Hands the waiting replies to the SDK's receiver, those to requests made meanwhile included.
  void DeliverReplies();
  // Keeps the time, and opens the offer or daily bonus that has been waiting for a quiet moment.
  void Update();
  bool HasReplies() const { return !_replies.empty(); }
  // Empties the queue without delivering it.
  std::deque<Message> TakeReplies() { return std::exchange(_replies, {}); }

  // What happens on the server's side, for tests and tools. Goods are named as in the content.
  int BalanceOf(std::string_view good);
  void SetBalance(std::string_view good, int amount);
  void OpenDeepLink(const std::string& token);
  void ReceivePush(std::string_view currency, int amount);
  // Sends any message, such as "UserDataSyncError", or "AuthenticationError" with an error.
  void Send(std::string_view message, std::string payload = {});
  void Send(std::string_view message, SdkError error) { Send(message, ToPayload(error).Dump()); }
  // The latest events, oldest first.
  const std::deque<TrackedEvent>& TrackedEvents() const { return _trackedEvents; }
  const BackendContent& Content();

  // Failing, it is offline: start-up, server time and logins fail, while balances still change. Silent, it completes
  // the SDK's initialization and ignores every other request that needs a reply.
  ServiceBehaviour behaviour = ServiceBehaviour::ok;
  // Moves the server's clock for this run, even backwards.
  engine::TimeSpan clockOffset;
  // Whether the player is in the middle of nothing. Only the application can tell.
  std::function<bool()> isQuietMoment = [] { return true; };

 private:
  // A call's arguments; one that is missing or of another kind reads as 0, false or the empty text.
  struct Arguments {
    const engine::Json& operator[](size_t index) const;
    int Int(size_t index) const;
    const std::string& Text(size_t index) const { return (*this)[index].Text(); }

    std::span<const engine::Json> values;
  };
  using Answer = std::optional<std::string>;

  bool IsOffline() const { return behaviour == ServiceBehaviour::fail; }
  int64_t Now();

  // local_backend.cpp
  void Init(Arguments);
  void RequestUserData(Arguments);
  void RequestServerTime(Arguments);
  Answer GetConfigAll(Arguments arguments);
  Answer GetGameData(Arguments) { return Content().catalogueText; }
  Answer GetAllPackages(Arguments) { return Content().packagesText; }
  Answer GetAllPromotions(Arguments);
  Answer GetUserId(Arguments) { return _users.Current().id; }
  Answer GetDeviceId(Arguments) { return _users.DeviceId(); }
  Answer GetPrivValue(Arguments);
  Answer GetImagePath(Arguments arguments);
  Answer GetPrivateGameState(Arguments);
  Answer SetPrivateGameState(Arguments arguments);
  Answer TrackEvent(Arguments arguments);
  void SendFullSet();
  engine::Json UserData();

  // local_backend_changes.cpp
  void AddCurrency(Arguments arguments) { ChangeBalance(arguments, Good::Kind::Currency, +1); }
  void SubtractCurrency(Arguments arguments) { ChangeBalance(arguments, Good::Kind::Currency, -1); }
  void AddItem(Arguments arguments) { ChangeBalance(arguments, Good::Kind::Item, +1); }
  void SubtractItem(Arguments arguments) { ChangeBalance(arguments, Good::Kind::Item, -1); }
  void ChangeBalance(Arguments arguments, Good::Kind kind, int sign);
  void BuyBundle(Arguments arguments);
  void OpenGacha(Arguments arguments);
  void UpdatePlayerData(Arguments);
  void ClaimToken(Arguments arguments);
  // Applies the transaction and sends the update, with the members of `reply`, or sends its refusal.
  bool Settle(Transaction& transaction, engine::Json reply, const engine::Json& callbackId = {});
  void Credit(const Amounts& amounts, std::string_view reason);
  const Good* Find(const engine::Json& perkLine);
  const Sale* RunningPromotion(const Product* product);
  void CountPurchase(const Sale* promotion);

  // local_backend_accounts.cpp
  void UserLogin(Arguments arguments);
  void UserLogout(Arguments) { Send("LogoutSuccessful"); }
  void UserPlayAsGuest(Arguments);
  void MergeUserData(Arguments arguments);
  Answer ResetData(Arguments);
  Answer IsLoggedIn(Arguments) { return _users.Current().IsGuest() ? "false" : "true"; }
  std::optional<User> FindAccount(const std::string& socialId);
  void SendUnsettledConflict();
  engine::Json MergeSideOf(const User& user);

  // local_backend_screens.cpp
  void RequestSplashScreen(Arguments arguments);
  void ShowSplashScreen(Arguments);
  void ShowPromotionScreen(Arguments arguments);
  void RequestDailyBonus(Arguments);
  void ShowDailyBonus(Arguments);
  void CollectDailyBonus(Arguments);
  Answer GetDailyBonusConfig(Arguments) { return R"({"type":"native"})"; }
  void RequestMoreApps(Arguments);
  void PlayMoreApps(Arguments) { ShowPage("moreApps"); }
  void ShowHelpCenter(Arguments) { ShowPage("help"); }
  void ShowPage(std::string_view name);
  bool IsResting(const std::string& trigger);
  void ShowSplash(const std::string& trigger);
  void ShowOffer(BackendScreen::Contents contents, const Product* package, const std::string& campaign);
  int64_t Today();
  bool IsDailyBonusAvailable();
  int DailyBonusStreak();

  std::optional<engine::Json> _source;
  std::optional<BackendContent> _content;
  ServerClock _clock;
  UserStore _users;
  BackendScreens _screens;
  std::deque<Message> _replies;
  std::deque<TrackedEvent> _trackedEvents;
  // The reply that the game is handling.
  std::string _replyInHand;
  // From a change of account until the game has reset its data: what it saves meanwhile is the last account's.
  bool _awaitsReset = false;
  std::string _announcedSplash;
  bool _isOfferWaiting = false;
  int64_t _dailyBonusShownAt = 0;
};

}  // namespace providers
