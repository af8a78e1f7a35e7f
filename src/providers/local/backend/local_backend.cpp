/*
 * Takes the SDK's calls by method name and plays the part of the server. Direct methods return
 * their answer from Call, while requests return nothing and report through Send, which queues
 * messages until DeliverReplies hands them to the SdkReceiver object. Both kinds read the authored
 * content, loaded at first use, and the current user in the user store. The behaviour setting
 * decides whether requests are served, refused as if offline, or ignored.
 */
#include "providers/local/backend/local_backend.h"

#include "engine/base/content.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/scene/world.h"
#include "engine/storage/preferences.h"

namespace providers {

using namespace engine;

namespace {

constexpr size_t kMostTrackedEvents = 1000;
// Ends a frame whose handlers answer every reply with another request.
constexpr int kMostRepliesPerFrame = 5000;

}  // namespace

// Returns a reference, so a missing argument needs a null value that outlives the call, hence the
// static one.
const Json& LocalBackend::Arguments::operator[](size_t index) const {
  static const Json kNull;
  return index < values.size() ? values[index] : kNull;
}

// A number beyond the range of int is clamped, so 3000000000 reads as 2147483647. A text such as
// "5" is not an integer and reads as 0.
int LocalBackend::Arguments::Int(size_t index) const {
  return (*this)[index].IsInteger() ? SaturatingCast<int>((*this)[index].AsInt64()) : 0;
}

LocalBackend& LocalBackend::Current() { return Slot<LocalBackend>(); }

std::optional<std::string> LocalBackend::Call(std::string_view method, std::span<const Json> arguments) {
  // The device serves these by itself, whatever the server does.
  static constexpr std::pair<std::string_view, Answer (LocalBackend::*)(Arguments)> kDirect[] = {
      {"getConfigAll", &LocalBackend::GetConfigAll},
      {"getNexaroGameData", &LocalBackend::GetGameData},
      {"getAllPackages", &LocalBackend::GetAllPackages},
      {"getAllPromotions", &LocalBackend::GetAllPromotions},
      {"getNexaroUserId", &LocalBackend::GetUserId},
      {"getDeviceId", &LocalBackend::GetDeviceId},
      {"getPrivValue", &LocalBackend::GetPrivValue},
      {"getImagePath", &LocalBackend::GetImagePath},
      {"getPrivateGameState", &LocalBackend::GetPrivateGameState},
      {"setPrivateGameState", &LocalBackend::SetPrivateGameState},
      {"trackEvent", &LocalBackend::TrackEvent},
      {"resetData", &LocalBackend::ResetData},
      {"isLoggedIn", &LocalBackend::IsLoggedIn},
      {"getDailyBonusConfig", &LocalBackend::GetDailyBonusConfig},
  };
  static constexpr std::pair<std::string_view, void (LocalBackend::*)(Arguments)> kRequests[] = {
      {"init", &LocalBackend::Init},
      {"requestUserData", &LocalBackend::RequestUserData},
      {"requestServerTime", &LocalBackend::RequestServerTime},
      {"addCurrencyToWallet", &LocalBackend::AddCurrency},
      {"subtractCurrencyFromWallet", &LocalBackend::SubtractCurrency},
      {"addItemToInventory", &LocalBackend::AddItem},
      {"subtractItemFromInventory", &LocalBackend::SubtractItem},
      {"buyBundle", &LocalBackend::BuyBundle},
      {"openGacha", &LocalBackend::OpenGacha},
      {"updatePlayerData", &LocalBackend::UpdatePlayerData},
      {"claimToken", &LocalBackend::ClaimToken},
      {"userLogin", &LocalBackend::UserLogin},
      {"userLogout", &LocalBackend::UserLogout},
      {"userPlayAsGuest", &LocalBackend::UserPlayAsGuest},
      {"mergeUserData", &LocalBackend::MergeUserData},
      {"requestSplashScreen", &LocalBackend::RequestSplashScreen},
      {"showSplashScreen", &LocalBackend::ShowSplashScreen},
      {"showPromotionScreen", &LocalBackend::ShowPromotionScreen},
      {"requestDailyBonus", &LocalBackend::RequestDailyBonus},
      {"showDailyBonus", &LocalBackend::ShowDailyBonus},
      {"collectDailyBonus", &LocalBackend::CollectDailyBonus},
      {"requestMoreApps", &LocalBackend::RequestMoreApps},
      {"playMoreApps", &LocalBackend::PlayMoreApps},
      {"showZendeskWebViewHelpCenter", &LocalBackend::ShowHelpCenter},
  };
  for (const auto& [name, serve] : kDirect) {
    if (name == method) return (this->*serve)({arguments});
  }
  // Direct methods have been served by now, so silence affects requests alone. Only init passes,
  // because Init itself decides what to leave out.
  if (behaviour == ServiceBehaviour::silent && method != "init") return std::nullopt;
  for (const auto& [name, serve] : kRequests) {
    if (name == method) (this->*serve)({arguments});
  }
  return std::nullopt;
}

const BackendContent& LocalBackend::Content() {
  if (!_content) {
    // Built in place, since the content cannot be copied: its sales and lookup tables hold
    // pointers to its own goods and products. Its problems are logged once, right after loading.
    _content.emplace(_source ? *_source : BackendContent::ReadFiles());
    for (const std::string& problem : _content->problems) LogError("[Backend] " + problem);
  }
  return *_content;
}

void LocalBackend::Send(std::string_view message, std::string payload) {
  _replies.push_back({std::string(message), std::move(payload)});
}

// Without a receiver in the scene, the replies stay queued for a later call. The queue is checked
// again before each reply, because a handler may add to it or empty it. What is left after 5000
// replies also waits for the next call.
void LocalBackend::DeliverReplies() {
  if (_replies.empty()) return;
  const Ref<Object> object = FindObject(SdkReceiver::kObjectName);
  const Ref<SdkReceiver> receiver = object ? object->GetComponent<SdkReceiver>() : nullptr;
  for (int delivered = 0; receiver && HasReplies() && delivered < kMostRepliesPerFrame; ++delivered) {
    // Taken out of the queue before it is handled, as the handler may change the queue.
    const Message reply = std::move(_replies.front());
    _replies.pop_front();
    _replyInHand = reply.name;
    Guarded(reply.name, [&] { receiver->Receive(reply.name, reply.payload); });
  }
  _replyInHand.clear();
}

void LocalBackend::Update() {
  _clock.Observe();
  _screens.Update(isQuietMoment());
}

// Gives Unix milliseconds, the unit of a sale's start and end. An offset of one minute adds 60000.
int64_t LocalBackend::Now() { return _clock.Now() + clockOffset.Ticks() / kTicksPerMillisecond; }

// The completion message is queued first, so the game gets it before the user data or the errors,
// and gets it even when the backend is silent.
void LocalBackend::Init(Arguments arguments) {
  Send("InitializationCompleted");
  if (behaviour != ServiceBehaviour::silent) RequestUserData(arguments);
  // The last run may have ended while the player was choosing.
  if (behaviour == ServiceBehaviour::ok) SendUnsettledConflict();
}

void LocalBackend::RequestUserData(Arguments) {
  if (!IsOffline()) return SendFullSet();
  Send("ConfigError", SdkError::ConfigServerError);
  Send("NexaroGameDataError", SdkError::GameDataServerError);
  // This message wraps its error in an object under "error", unlike the two before it, which carry
  // the error as the whole payload.
  Send("UserDataError", Json::Object({{"error", ToPayload(SdkError::UserDataServerError)}}).Dump());
}

// Config, packages and promotions are only announced here, with an empty payload. Their data comes
// from getConfigAll, getAllPackages and getAllPromotions. The catalogue and the user data travel
// in the message itself.
void LocalBackend::SendFullSet() {
  Send("ConfigUpdated");
  Send("NexaroGameDataAvailable", Content().catalogueText);
  Send("PackagesAvailable");
  Send("PromotionsAvailable");
  Send("UserDataAvailable", UserData().Set("containers", "").Set("missions", "").Dump());
}

Json LocalBackend::UserData() {
  const User& user = _users.Current();
  // Wallet and inventory go in as JSON text within the JSON, so the reader has to parse each of
  // them a second time.
  return Json::Object(
      {{"wallet", WalletOf(user, Content()).Dump()}, {"inventory", InventoryOf(user, Content()).Dump()}});
}

void LocalBackend::RequestServerTime(Arguments) {
  if (IsOffline()) return Send("ServerTimeRequestFailed", SdkError::ServerTimeRequestError);
  Send("ServerTimeRequestSuccess", std::to_string(Now()));
}

LocalBackend::Answer LocalBackend::GetConfigAll(Arguments arguments) {
  // Only a boolean true adds the SDK's part. The result is then
  // {"prod":{...},"androidSdkConfig":{...}}, and without it {"prod":{...}}.
  const std::string sdkConfig = arguments[0] == true ? R"(,"androidSdkConfig":)" + Content().sdkConfig.Dump() : "";
  return R"({"prod":)" + Content().config.Dump() + sdkConfig + "}";
}

LocalBackend::Answer LocalBackend::GetAllPromotions(Arguments) {
  Json listed = Json::Array();
  for (const Sale& sale : Content().promotions) {
    // Only the start is compared with the clock, so moving clockOffset forward brings later sales
    // into the list.
    if (sale.start > Now()) continue;
    // The record is copied first, because the count belongs to the current user and the content is
    // shared by all accounts.
    listed.Push(Json(sale.record).Set("amountPurchased", _users.Current().promotionPurchases.Get(sale.name)));
  }
  return listed.Dump();
}

LocalBackend::Answer LocalBackend::GetPrivValue(Arguments) { return std::to_string(Preferences::GetInt("PrivValue")); }

LocalBackend::Answer LocalBackend::GetImagePath(Arguments arguments) {
  const std::string& url = arguments.Text(0);
  // No path is returned unless the game's content has the image.
  if (url.empty() || !Slot<engine::Content>().Exists(url)) return std::nullopt;
  return Slot<engine::Content>().PathOf(url);
}

// The game undoes escapes in what it reads, so the backslashes go out doubled.
LocalBackend::Answer LocalBackend::GetPrivateGameState(Arguments) {
  return Replace(_users.GameStateOf(_users.Current()), "\\", "\\\\");
}

LocalBackend::Answer LocalBackend::SetPrivateGameState(Arguments arguments) {
  // Until the reset the current user is already the new one, so saving now would put the last
  // account's progress into the new account.
  if (_awaitsReset) return std::nullopt;
  User& user = _users.Current();
  user.gameStateTime = Now();
  _users.Save(user);
  _users.SetGameState(user, arguments.Text(0));
  return std::nullopt;
}

LocalBackend::Answer LocalBackend::TrackEvent(Arguments arguments) {
  // Parameters that are not valid JSON become a null value, and the event is still recorded under
  // its name.
  TrackedEvent event{arguments.Text(0), Json::TryParse(arguments.Text(1)).value_or(Json())};
  event.parameters.Remove("token");
  // A real-money purchase reaches the backend as this event. Its skuId is the key of a package,
  // which leads to the promotion whose purchase is counted.
  if (event.name == "iapPurchased")
    CountPurchase(RunningPromotion(Content().packages.Find(event.parameters["skuId"].Text())));
  // The oldest event goes before the new one is added, so adding never takes the list past 1000.
  if (_trackedEvents.size() == kMostTrackedEvents) _trackedEvents.pop_front();
  _trackedEvents.push_back(std::move(event));
  return std::nullopt;
}

}  // namespace providers
