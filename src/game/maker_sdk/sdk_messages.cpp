/*
 * Turns a named text message into a typed event of the SDK object. DispatchSdkMessage looks the
 * name up in a constant table and runs the function stored there, which parses the payload and
 * raises the event. Messages that need no extra work share the Fire overloads, while the others
 * have a function of their own that first refreshes the SDK's copies or picks the receiver. Copies
 * are refreshed before the event is raised, so handlers read the new data. The last two methods
 * carry the start-up on from the age gate to the privacy policy and the SDK's initialization.
 */
#include "game/maker_sdk/sdk_messages.h"

#include "engine/base/text.h"
#include "game/maker_sdk/json_helper.h"
#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

using Sdk = NexaroImplementationBase;
using Payload = const std::string&;

// The type of an event says how its payload is read.
void Fire(const Event<>& event, Payload) { event(); }
void Fire(const SdkTextEvent& event, Payload payload) { event(payload); }
void Fire(const Event<EnumAdType>& event, Payload payload) { event(AdTypeOf(payload)); }
// Covers events that carry a record, error events included. The constraint limits it to types
// whose fields can be read from JSON, and text events still pick the plain overload above.
template <Described Record>
void Fire(const Event<const Record&>& event, Payload payload) {
  event(JsonHelper::getObjectFromJson<Record>(payload));
}

// The wallet and the inventory arrive as JSON text inside the reply, not as nested objects, so
// each is passed on as a string.
void RefreshPlayerData(Sdk& sdk, const Json& reply) {
  sdk.PlayerData.Refresh(reply["wallet"].AsString(), reply["inventory"].AsString());
}

void GameDataAvailable(Sdk& sdk, Payload payload) {
  sdk.GameData.Refresh(payload);
  sdk.GameDataCallbacks.OnNexaroGameDataAvailable();
}

void UserDataAvailable(Sdk& sdk, Payload payload) {
  RefreshPlayerData(sdk, JsonHelper::ParseObject(payload));
  sdk.UserDataCallbacks.OnUserDataAvailable();
}

void MergeSuccessful(Sdk& sdk, Payload payload) {
  RefreshPlayerData(sdk, JsonHelper::ParseObject(payload));
  sdk.UserDataCallbacks.OnUserDataMergeSuccessful();
}

// Order matters here: everything is read from the reply first, then the cached copies are
// refreshed, and only then is a handler called.
void PlayerDataUpdated(Sdk& sdk, Payload payload) {
  const Json reply = JsonHelper::ParseObject(payload);
  auto data = FromJson<PlayerDataUpdatedData>(reply);
  // The reply's key and the member are spelled differently, so this field is read by hand after
  // the rest of the record.
  ReadJson(reply["gachaPosition"], data.gachaPostion);
  RefreshPlayerData(sdk, reply);
  // A reply without a callback id goes to the general subscribers. One with an id goes only to the
  // action stored under it, and if there is none, no handler runs although the copies have been
  // refreshed.
  if (reply["callbackId"].IsNull()) {
    sdk.UserDataCallbacks.OnPlayerDataUpdated(data.reason, data);
  } else if (const auto* action = sdk.UserDataCallbacks.customCallbacks.Find(reply["callbackId"].AsString())) {
    action->PlayerDataUpdatedAction({data.reason, data});
  }
}

void UserDataError(Sdk& sdk, Payload payload) {
  const Json reply = JsonHelper::ParseObject(payload);
  // The error is JSON text within the JSON reply, so it is parsed a second time.
  const auto error = JsonHelper::getObjectFromJson<NexaroErrorMessage>(reply["error"].AsString());
  // The same choice as in PlayerDataUpdated: general subscribers without an id, otherwise only the
  // stored action.
  if (reply["callbackId"].IsNull()) {
    sdk.UserDataCallbacks.OnUserDataError(error);
  } else if (const auto* action = sdk.UserDataCallbacks.customCallbacks.Find(reply["callbackId"].AsString())) {
    action->UserDataErrorAction({error});
  }
}

void MergeConflictFound(Sdk& sdk, Payload payload) {
  const Json reply = JsonHelper::ParseObject(payload);
  // Both sides are nested objects here, so they are converted directly, unlike the wallet and
  // inventory texts. The device's side must come first.
  sdk.UserDataCallbacks.OnUserDataMergeConflict(FromJson<MergeConflictData>(reply["localData"]),
                                                FromJson<MergeConflictData>(reply["remoteData"]));
}

void MergeFailed(Sdk& sdk, Payload payload) {
  const Json reply = JsonHelper::ParseObject(payload);
  sdk.UserDataCallbacks.OnUserDataMergeFailed(reply["mergeData"].AsString(), reply["mergeType"].AsString());
}

// One record serves the three reward token messages; each handler passes on just the fields its
// event takes.
struct RewardTokenReply {
  void Describe(Fields& fields) { FIELDS(fields, token, reward, rewardType, error); }

  std::string token;
  std::vector<RewardObject> reward;
  std::string rewardType;
  NexaroErrorMessage error;
};

void RewardTokenReceived(Sdk& sdk, Payload payload) {
  const auto reply = JsonHelper::getObjectFromJson<RewardTokenReply>(payload);
  sdk.DeepLinkCallbacks.OnRewardTokenReceived(reply.token, reply.reward, reply.rewardType);
}

void RewardTokenClaimed(Sdk& sdk, Payload payload) {
  const auto reply = JsonHelper::getObjectFromJson<RewardTokenReply>(payload);
  sdk.DeepLinkCallbacks.OnRewardTokenClaimed(reply.reward, reply.rewardType);
}

void RewardTokenClaimFailed(Sdk& sdk, Payload payload) {
  const auto reply = JsonHelper::getObjectFromJson<RewardTokenReply>(payload);
  sdk.DeepLinkCallbacks.OnRewardTokenClaimFailed(reply.rewardType, reply.error);
}

void DeepLinkReceived(Sdk& sdk, Payload payload) {
  const Json reply = JsonHelper::ParseObject(payload);
  // The inner payload stays a Json value because its shape is up to the link.
  sdk.DeepLinkCallbacks.OnDeepLinkReceived(reply["url"].AsString(), reply["payload"]);
}

void ResponseReceived(Sdk& sdk, Payload payload) {
  const auto response = JsonHelper::getObjectFromJson<NexaroResponse>(payload);
  // Every response reaches the general event first. A notification reward is then parsed again
  // from the same payload as its own record, so if that second parse throws, the general event has
  // already been raised.
  sdk.OnNexaroEvent(response);
  if (response.IsOfType("notificationreward")) Fire(sdk.AdvertisementCallbacks.OnReward, payload);
}

// The payload is a bare word, not JSON. Any other word raises no event and logs nothing.
void VersionStatus(Sdk& sdk, Payload payload) {
  if (payload == "recommended") sdk.InitializationCallbacks.OnGameVersionStatus(GameVersionStatus::Recommended);
  if (payload == "forced") sdk.InitializationCallbacks.OnGameVersionStatus(GameVersionStatus::Forced);
}

// Reads an optional flag, with null counting as false.
bool FlagOf(const Json& value) { return !value.IsNull() && value.AsBool(); }

void AgeGateStatus(Sdk& sdk, Payload payload) {
  const Json reply = JsonHelper::ParseObject(payload);
  sdk.AgeGateCallbacks.fireAgeGateStatus(FlagOf(reply["passed"]), reply["age"].AsString(),
                                         FlagOf(reply["checkPrivacyPolicy"]));
}

void PrivacyPolicyStatus(Sdk& sdk, Payload payload) {
  const std::optional<bool> accepted = ParseBool(payload);
  // Throwing makes DispatchSdkMessage log and drop the message, so unreadable text is not taken
  // for a refusal.
  if (!accepted) throw FormatError("expected true or false");
  sdk.PrivacyPolicyCallbacks.firePrivacyPolicyStatus(*accepted);
}

void PurchaseRequested(Sdk& sdk, Payload payload) {
  const Json reply = JsonHelper::ParseObject(payload);
  sdk.IAPValidationCallbacks.OnIAPRequestPurchase(reply["skuId"].AsString(), reply["campaignName"].AsString());
}

// The message only signals that packages are ready. The data itself is fetched from the SDK, and
// so the payload is ignored.
void PackagesAvailable(Sdk& sdk, Payload) {
  sdk.Packages.Refresh(sdk.GetAllPackages());
  sdk.PackagesCallbacks.OnPackagesAvailable();
}

void PromotionsAvailable(Sdk& sdk, Payload) {
  sdk.Promotions.Refresh(sdk.GetAllPromotions());
  sdk.PromotionsCallbacks.OnPromotionsAvailable();
}

void PromotionAmountBought(Sdk& sdk, Payload payload) {
  const Json reply = JsonHelper::ParseObject(payload);
  // Fetches the promotions again before the event, so that a handler looking up the promotion
  // finds the refreshed list.
  sdk.Promotions.Refresh(sdk.GetAllPromotions());
  sdk.PromotionsCallbacks.OnPromotionAmountBought(
      FromJson<int>(reply["promotionId"]), FromJson<int>(reply["amountPurchased"]), FlagOf(reply["maxAmountReached"]));
}

void ServerTime(Sdk& sdk, Payload payload) {
  // The payload is a bare 64-bit number, not a JSON object.
  const std::optional<int64_t> time = ParseInt64(payload);
  if (!time) throw FormatError("expected a time");
  sdk.ServerTimeCallbacks.OnServerTimeRequestSuccess(*time);
}

void LoginSuccessful(Sdk& sdk, Payload payload) {
  const Json reply = JsonHelper::ParseObject(payload);
  using OptionalText = std::optional<std::string>;
  // The provider and the social id are read as optionals, so handlers must be ready for a login
  // that has neither.
  sdk.SocialLoginCallbacks.OnLoginSuccessful(FlagOf(reply["resetData"]),
                                             FromJson<OptionalText>(reply["socialProvider"]),
                                             FromJson<OptionalText>(reply["socialId"]), FlagOf(reply["isGuest"]));
}

// A table row. The plain function pointer lets the table be constexpr, and for that the lambdas
// stored in it must capture nothing.
struct Message {
  std::string_view name;
  void (*fire)(Sdk&, Payload);
};

// Builds a function that hands the payload to the Fire overload matching the event's type, so an
// event type without an overload fails to compile. PLAIN adds the name: PLAIN(ConfigCallbacks,
// ConfigError) becomes the name "ConfigError" with a function that raises
// sdk.ConfigCallbacks.OnConfigError.
#define RAISES(event) [](Sdk& sdk, Payload payload) { Fire(sdk.event, payload); }
// A message that only raises the event named after it.
#define PLAIN(callbacks, name) {#name, RAISES(callbacks.On##name)}

// The names must match the sender's exactly. Use PLAIN only if the event is called "On" plus the
// message name and nothing has to be refreshed first. AdStart, for example, is spelled out because
// its event is OnAdStarted. The search takes the first match, so a repeated name would never be
// reached.
constexpr Message kMessages[] = {
    PLAIN(InitializationCallbacks, InitializationCompleted),
    PLAIN(InitializationCallbacks, UserIdChangeRequest),
    PLAIN(InitializationCallbacks, UserIdChangeCompleted),
    {"GameVersionStatus", VersionStatus},
    PLAIN(AdvertisementCallbacks, AdsInitialized),
    {"AdStart", RAISES(AdvertisementCallbacks.OnAdStarted)},
    PLAIN(AdvertisementCallbacks, AdFinished),
    PLAIN(AdvertisementCallbacks, AdAvailable),
    PLAIN(AdvertisementCallbacks, AdNotAvailable),
    PLAIN(AdvertisementCallbacks, OpenParentalGate),
    PLAIN(ConfigCallbacks, ConfigUpdated),
    PLAIN(ConfigCallbacks, ConfigError),
    PLAIN(ConfigCallbacks, RemoteConfigUpdated),
    {"OnResponseReceived", ResponseReceived},
    {"OnAdTrigger", RAISES(OnNexaroAdEvent)},
    {"NexaroGameDataAvailable", GameDataAvailable},
    PLAIN(GameDataCallbacks, NexaroGameDataError),
    PLAIN(MissionsCallbacks, MissionConfigurationAvailable),
    PLAIN(MissionsCallbacks, MissionConfigurationNotAvailable),
    PLAIN(MissionsCallbacks, MissionConfigurationError),
    {"PlayerDataUpdated", PlayerDataUpdated},
    PLAIN(UserDataCallbacks, PlayerDataNewUniqueItem),
    PLAIN(UserDataCallbacks, PlayerDataEmptyGacha),
    PLAIN(UserDataCallbacks, GameStateUpdated),
    {"OtherUsersGameStateLoaded", RAISES(UserDataCallbacks.OnOtherUsersGameStateDataLoaded)},
    PLAIN(UserDataCallbacks, MissionDataUpdated),
    PLAIN(SplashScreenCallbacks, SplashScreenOpen),
    PLAIN(SplashScreenCallbacks, SplashScreenAvailable),
    PLAIN(SplashScreenCallbacks, SplashScreenNotAvailable),
    PLAIN(SplashScreenCallbacks, SplashScreenClosed),
    PLAIN(SplashScreenCallbacks, SplashScreenOpenShop),
    PLAIN(SplashScreenCallbacks, SplashScreenData),
    PLAIN(SplashScreenCallbacks, SplashScreenError),
    PLAIN(DailyBonusCallbacks, DailyBonusOpen),
    PLAIN(DailyBonusCallbacks, DailyBonusAvailable),
    PLAIN(DailyBonusCallbacks, DailyBonusNotAvailable),
    PLAIN(DailyBonusCallbacks, DailyBonusClosed),
    PLAIN(DailyBonusCallbacks, DailyBonusReward),
    PLAIN(DailyBonusCallbacks, DailyBonusError),
    {"DeepLinkReceived", DeepLinkReceived},
    {"RewardTokenReceived", RewardTokenReceived},
    {"RewardTokenClaimed", RewardTokenClaimed},
    {"RewardTokenClaimFailed", RewardTokenClaimFailed},
    PLAIN(ImageLoadingCallbacks, ImageLoadSuccess),
    PLAIN(ImageLoadingCallbacks, ImageLoadFailed),
    PLAIN(ImageLoadingCallbacks, ImagePreloadingCompleted),
    {"IAPRequestPurchase", PurchaseRequested},
    {"ServerTimeRequestSuccess", ServerTime},
    PLAIN(ServerTimeCallbacks, ServerTimeRequestFailed),
    {"LoginSuccessful", LoginSuccessful},
    PLAIN(SocialLoginCallbacks, LoginFailed),
    PLAIN(SocialLoginCallbacks, RequestLogin),
    PLAIN(SocialLoginCallbacks, LogoutSuccessful),
    PLAIN(SocialLoginCallbacks, LogoutFailed),
    PLAIN(SocialLoginCallbacks, AuthenticationError),
    {"UserDataMergeConflict", MergeConflictFound},
    {"UserDataMergeSuccessful", MergeSuccessful},
    {"UserDataMergeFailed", MergeFailed},
    PLAIN(UserDataCallbacks, UserDataHandleMerge),
    PLAIN(UserDataCallbacks, UserDataSyncError),
    PLAIN(UserDataCallbacks, UserDataLockError),
    {"UserDataError", UserDataError},
    {"UserDataAvailable", UserDataAvailable},
    {"AgeGateStatus", AgeGateStatus},
    {"PrivacyPolicyStatus", PrivacyPolicyStatus},
    {"PackagesAvailable", PackagesAvailable},
    PLAIN(PackagesCallbacks, PackagesNotAvailable),
    {"PromotionsAvailable", PromotionsAvailable},
    PLAIN(PromotionsCallbacks, PromotionsNotAvailable),
    {"PromotionAmountBought", PromotionAmountBought},
    PLAIN(AssetBundlesCallbacks, AssetBundlesAvailable),
    PLAIN(AssetBundlesCallbacks, AssetBundlesNotAvailable),
    PLAIN(LocalizationCallbacks, LocalizationAvailable),
    PLAIN(LocalizationCallbacks, LocalizationNotAvailable),
    PLAIN(LocalizationCallbacks, LocalizationError),
    {"PermissionResponse", RAISES(OnPermissionResponse)},
    PLAIN(TavorinConnectCallback, TavorinLoginSuccessful),
    PLAIN(TavorinConnectCallback, TavorinLoginFailed),
};

#undef PLAIN
#undef RAISES

}  // namespace

void DispatchSdkMessage(Sdk& sdk, std::string_view message, const std::string& payload) {
  // A linear search over the names, which needs no particular order in the table.
  const auto* found = std::ranges::find(kMessages, message, &Message::name);
  if (found == std::end(kMessages)) return LogError(fmt::format("[Nexaro] Unknown message {}", message));
  // Only FormatError is caught; other exceptions pass to the caller. Whatever the function did
  // before the throw stays done, which is why handlers should parse before they change anything.
  try {
    found->fire(sdk, payload);
  } catch (const FormatError& error) {
    LogError(fmt::format("[Nexaro] Dropping an unreadable {}: {}", message, error.what()));
  }
}

// Returns the names in table order. The views point at string literals, so they stay valid after
// the vector is gone.
std::vector<std::string_view> SdkMessageNames() {
  std::vector<std::string_view> names;
  for (const Message& message : kMessages) names.push_back(message.name);
  return names;
}

void AgeGateCallbacks::fireAgeGateStatus(bool passed, const std::string& age, bool checkPrivacyPolicy) const {
  // There are three ways on. Passed without a policy check starts the SDK at once; its second
  // argument is the one that firePrivacyPolicyStatus fills from COPPAEnabled. Passed with a check
  // opens the privacy check if the receiver has it enabled. In the remaining cases nothing is
  // started here and only the event is raised.
  if (passed && !checkPrivacyPolicy) {
    Nexaro::Instance()->NexaroInit(false, true);
  } else if (passed && Nexaro::Receiver()->CheckPrivacyPolicy) {
    Nexaro::Receiver()->StartPrivacyCheck();
  }
  // Raised last and whatever the outcome, so handlers run after the next start-up step has been
  // called.
  OnAgeGateStatus(passed, age, checkPrivacyPolicy);
}

void PrivacyPolicyCallbacks::firePrivacyPolicyStatus(bool accepted) const {
  // Initialization comes first, then crash reporting if the remote config module is on, then the
  // device's registration. A refusal skips all three, and subscribers still hear of it.
  if (accepted) {
    const Ref<Nexaro> receiver = Nexaro::Receiver();
    Nexaro::Instance()->NexaroInit(!receiver->privacyWindow.isEngineSide, receiver->COPPAEnabled);
    if (receiver->RemoteConfigModuleEnabled) receiver->RegisterCrashReporting();
    Nexaro::Instance()->RegisterDevice();
  }
  OnPrivacyPolicyStatus(accepted);
}

}  // namespace game
