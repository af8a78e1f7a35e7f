#include "engine/base/clock.h"
#include "engine/storage/preferences.h"
#include "game/app_core/time/time_manager.h"
#include "game/maker_sdk/age_gate_helper.h"
#include "game/maker_sdk/nexaro.h"
#include "game/maker_sdk/nexaro_tracking.h"
#include "game/maker_sdk/sdk_messages.h"

namespace game {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

// Notes each call as its method followed by its arguments.
struct RecordingNative : providers::SdkNative {
  std::optional<std::string> Call(std::string_view method, std::span<const Json> arguments) override {
    Json list = Json::Array();
    for (const Json& argument : arguments) list.Push(argument);
    calls.push_back(std::string(method) + list.Dump());
    lastArguments = list.Items();
    return std::nullopt;
  }

  std::vector<std::string> calls;
  std::vector<Json> lastArguments;
};

class MakerSdkTest : public testing::Test {
 protected:
  MakerSdkTest() {
    Provide<providers::SdkNative>(native);
    Slot<LogSink>().write = [this](LogLevel, std::string_view text) { log.emplace_back(text); };
  }
  void Receive(std::string_view message, const std::string& payload = "") { DispatchSdkMessage(sdk, message, payload); }
  std::string LastEvent() const { return native->lastArguments.at(1).Text(); }

  std::vector<std::string> log;
  Slots slots;
  std::shared_ptr<RecordingNative> native = std::make_shared<RecordingNative>();
  NexaroAndroidImplementation& sdk = *Nexaro::Instance();
};

Json UpdateWithCash(int cash) {
  return Json::Object({{"reason", "Gift"},
                       {"gachaPosition", 2},
                       {"inventory", R"({"items": [{"id": 5, "amount": 0}]})"},
                       {"wallet", fmt::format(R"({{"currencies": [{{"id": 1, "currentBalance": {}}}]}})", cash)}});
}

TEST_F(MakerSdkTest, StartsInOrderAndKeepsOneReceiver) {
  const Ref<Nexaro> receiver = Object::Create("Sdk")->AddComponent<Nexaro>();
  const Ref<Nexaro> second = Object::Create("Sdk")->AddComponent<Nexaro>();
  Nexaro::Receiver()->InitializeWith(
      NexaroSettings{.Environment = NexaroEnvironment::Staging, .CustomPackageName = "a.b"});
  EXPECT_THAT(native->calls,
              ElementsAre("setStagingEnvironment[]", R"(setPluginInformation["Curavale Engine","5.3.18"])",
                          R"(setApplicationPackageName["a.b"])", "init[false,false]", "registerDevice[]"));
  EXPECT_EQ(receiver->object->name, "NexaroSDK");

  for (int frame = 0; frame < 11 * 50; ++frame) Slot<World>().RunFrame(0.02f);
  EXPECT_FALSE(second);
  EXPECT_NEAR(native->lastArguments.at(0).AsDouble(), 50, 3) << native->calls.back();
}

TEST_F(MakerSdkTest, RequestsKeepTheNativeArgumentOrderAndSendNullForWhatIsAbsent) {
  sdk.PlayerData.Wallet.Subtract(2, 30, "Rush", "Ward");
  sdk.OpenGacha(7, "Open Gacha", "Store", "Box");
  sdk.PlayerData.BuyBundle(9, "Item Bought", "Store", "", "t1");
  sdk.PlayRewardVideo();
  EXPECT_THAT(native->calls, ElementsAre(R"(subtractCurrencyFromWallet[2,30,"Rush","Ward",null,null,null])",
                                         R"(openGacha[7,"Open Gacha","Store","Box","[]",null])",
                                         R"(buyBundle[9,"Item Bought","Store",null,"t1","[]",null])"));
}

TEST_F(MakerSdkTest, AnUpdateRefreshesTheCopiesAndThenReachesItsActionOrEverybody) {
  std::vector<std::string> heard;
  sdk.UserDataCallbacks.OnPlayerDataUpdated.Add(kNoOwner, [&](const std::string&, const PlayerDataUpdatedData& data) {
    heard.push_back(fmt::format("all {} {}", sdk.PlayerData.Wallet.GetCurrencyBalance(1), data.gachaPostion));
  });
  for (const char* name : {"first", "second"}) {
    const UserDataCallbackAction action{.PlayerDataUpdatedAction = {kNoOwner, [&, name] { heard.push_back(name); }},
                                        .CallbackId = "mine"};
    sdk.PlayerData.Wallet.Add(1, 1, "Gift", "Here", "", "", &action);
  }
  Receive("PlayerDataUpdated", UpdateWithCash(10).Dump());
  Receive("PlayerDataUpdated", UpdateWithCash(20).Set("callbackId", "mine").Dump());
  Receive("PlayerDataUpdated", UpdateWithCash(30).Set("callbackId", "unknown").Dump());
  Receive("PlayerDataUpdated", UpdateWithCash(40).Set("inventory", nullptr).Dump());
  Receive("PlayerDataUpdated", UpdateWithCash(50).Set("inventory", "{").Dump());
  EXPECT_THAT(heard, ElementsAre("all 10 2", "first", "all 30 2"));
  EXPECT_EQ(sdk.PlayerData.Wallet.GetCurrencyBalance(1), 30);
  EXPECT_EQ(sdk.PlayerData.Wallet.GetCurrencyBalance(2), -1);
  EXPECT_EQ(sdk.PlayerData.Inventory.GetItemAmount(5), 0);
  EXPECT_FALSE(sdk.PlayerData.Inventory.InventoryHasItem(5));
}

TEST_F(MakerSdkTest, EveryMessageSurvivesNonsense) {
  sdk.PrivacyPolicyCallbacks.OnPrivacyPolicyStatus.Add(kNoOwner, [] { ADD_FAILURE(); });
  for (const std::string_view message : SdkMessageNames()) {
    for (const char* payload :
         {"", "{", "[1]", "null", "{}", R"({"id": "x", "error": 3, "wallet": 1, "inventory": 1, "passed": []})"}) {
      EXPECT_NO_THROW(Receive(message, payload)) << message << payload;
    }
  }
  EXPECT_EQ(Slot<LogSink>().exceptionCount, 0);
}

TEST_F(MakerSdkTest, ABadCatalogueEntryIsSkipped) {
  Receive("NexaroGameDataAvailable",
          R"({"items": [{"id": "one"}, {"id": 2, "isGacha": true, "content": [{"type": "item"}]}]})");
  ASSERT_EQ(sdk.GameData.Items.size(), 1u);
  EXPECT_EQ(sdk.GameData.GetAllGachas().at(0)->entities.at(0).Type(), GameDataType::UNKNOWN);
  EXPECT_EQ(log.size(), 1u);
}

TEST_F(MakerSdkTest, APromotionIsValidUntilItEndsOrSellsOut) {
  Slot<Clock>().Simulate(DateTime::FromUnixMilliseconds(1000));
  EXPECT_TRUE((Promotion{.amountPurchased = 9, .startDate = 5000, .endDate = 1001}.IsValid()));
  EXPECT_FALSE((Promotion{.endDate = 1000}.IsValid()));
  EXPECT_FALSE((Promotion{.amountPurchased = 2, .maxPurchase = 2, .endDate = 1001}.IsValid()));

  // The machine's clock was set back.
  Object::Create("Time")->AddComponent<TimeManager>()->setTimeFromServer(DateTime::FromUnixMilliseconds(2000));
  EXPECT_FALSE((Promotion{.endDate = 1500}.IsValid()));
}

TEST_F(MakerSdkTest, TheAgeGateRefusesBelowTheRequiredAgeAndStartsTheSdkForAChild) {
  const Ref<AgeGateHelper> gate = Object::Create("Gate")->AddComponent<AgeGateHelper>();
  sdk.shouldBlock = true;
  sdk.requiredAge = 13;
  gate->CheckAgeGate("0-12");
  gate->CheckAgeGate("adult");
  EXPECT_EQ(gate->retryCount, 1);
  EXPECT_THAT(native->calls, IsEmpty());
  EXPECT_FALSE(Preferences::HasKey(Nexaro::kAgeBandKey));

  gate->CheckAgeGate("13-15");
  EXPECT_THAT(native->calls, Contains("init[false,true]"));
  Nexaro::Receiver()->CheckPrivacyPolicy = true;
  gate->CheckAgeGate("16+");
  EXPECT_EQ(native->calls.back(), "checkPrivacyPolicy[]");
  Receive("PrivacyPolicyStatus", "true");
  EXPECT_THAT(native->calls, Contains("init[true,false]"));
}

TEST_F(MakerSdkTest, TrackingEventsCarryOnlyWhatWasGiven) {
  NexaroTracking::LevelStart(3).AddActiveBooster({"a"}).AddIteration(1).AddIteration(2).Track();
  EXPECT_EQ(LastEvent(), R"({"level":3,"activeBooster":["a"],"iteration":1})");

  Slot<Clock>().Simulate(DateTime(2024, 5, 1, 11, 45, 12, DateTimeKind::Utc).AddMilliseconds(500), TimeSpan(2, 0, 0));
  NexaroTracking::IAPPurchased("sku", "t1").AddToken("").AddLocalPrice("€ 1.234,56").Track();
  EXPECT_EQ(LastEvent(), R"({"skuId":"sku","transactionId":"t1","purchaseDate":"2024-05-01T13:45:12.5000000+02:00",)"
                         R"("localPrice":"1.234,56"})");

  sdk.SendCustomEventInternal("updatePlayerData", Json::Object({{"wallet", Json::Object({{"a", 1}})}}));
  EXPECT_EQ(LastEvent(), R"({"wallet":"{\\\"a\\\":1}"})");
}

TEST_F(MakerSdkTest, TheEventsThatTheGameDoesNotSendHaveTheirNamesAndKeys) {
  using namespace NexaroTracking;
  const std::pair<BaseTracking, const char*> cases[] = {
      {Register("p"), R"(register {"platform":"p"})"},
      {Share("p").AddReason("r").AddLocation("l"), R"(share {"platform":"p","reason":"r","location":"l"})"},
      {Invite("p").AddLocation("l"), R"(invite {"platform":"p","location":"l"})"},
      {Equip("i").AddEquippedTo("a").AddUnequippedFrom("b"),
       R"(equip {"equippedItem":"i","equippedTo":"a","unequippedFrom":"b"})"},
      {LevelComplete(1).AddObjectUsed({{"gauze", 2}}),
       R"(levelComplete {"level":1,"objectUsed":[{"name":"gauze","amount":2}]})"},
      {ObjectStateChanged("o", "s", "r").AddSituation("x"),
       R"(objectStateChanged {"changedObject":"o","status":"s","reason":"r","situation":"x"})"},
      {PawnMoved("n").AddKind("k"), R"(pawnMoved {"name":"n","kind":"k"})"},
      {TimedAction("boost").AddTimeToFinish(5), R"(timedAction {"timedAction":"boost","timeToFinish":5})"},
      {NotificationSent("n"), R"(notificationSent {"uniqueNotificationId":"n","type":"local"})"},
      {NotificationReceived("n"), R"(notificationReceived {"uniqueNotificationId":"n","type":"local"})"},
      {NotificationOpened("n", true),
       R"(notificationOpened {"uniqueNotificationId":"n","didLaunchApp":true,"type":"local"})"},
      {NotificationDismissed("n"), R"(notificationDismissed {"uniqueNotificationId":"n","type":"local"})"},
      {Error("t", "a").AddErrorCode("7"), R"(error {"type":"t","action":"a","code":"7"})"},
  };
  for (const auto& [event, expected] : cases) {
    event.Track();
    EXPECT_EQ(native->lastArguments.at(0).Text() + " " + LastEvent(), expected);
  }
}

TEST_F(MakerSdkTest, TheMessagesThatTheGameDoesNotListenToReachTheirEvents) {
  std::string heard;
  const auto expect = [&](const char* message, const std::string& payload, auto& event, auto describe,
                          const char* expected) {
    event.Add(kNoOwner, [&, describe](const auto&... arguments) { heard = describe(arguments...); });
    heard = "nothing";
    Receive(message, payload);
    EXPECT_EQ(heard, expected) << message;
    event.Clear();
  };
  const auto plain = [] { return "raised"; };
  const auto text = [](const std::string& payload) { return payload; };
  const auto error = [](const NexaroErrorMessage& failure) { return failure.name; };
  const auto advert = [](EnumAdType type) { return EnumName(type); };
  const std::string failure = ToPayload(providers::SdkError::LoadFailed).Dump();

  expect("UserIdChangeRequest", "u2", sdk.InitializationCallbacks.OnUserIdChangeRequest, text, "u2");
  expect("UserIdChangeCompleted", "", sdk.InitializationCallbacks.OnUserIdChangeCompleted, plain, "raised");
  expect(
      "GameVersionStatus", "forced", sdk.InitializationCallbacks.OnGameVersionStatus,
      [](GameVersionStatus status) { return status == GameVersionStatus::Forced ? "forced" : "other"; }, "forced");
  expect("AdsInitialized", "", sdk.AdvertisementCallbacks.OnAdsInitialized, plain, "raised");
  expect("AdStart", " MOREAPPS ", sdk.AdvertisementCallbacks.OnAdStarted, advert, "MoreApps");
  expect("AdNotAvailable", "banner", sdk.AdvertisementCallbacks.OnAdNotAvailable, advert, "Unknown");
  expect(
      "AdFinished", R"({"reward": {"currencyName": "Cash"}})", sdk.AdvertisementCallbacks.OnAdFinished,
      [](const NexaroAdFinishedResponse& end) { return end.reward.currencyName; }, "Cash");
  expect("OpenParentalGate", "", sdk.AdvertisementCallbacks.OnOpenParentalGate, plain, "raised");
  expect("RemoteConfigUpdated", "", sdk.ConfigCallbacks.OnRemoteConfigUpdated, plain, "raised");
  expect("MissionConfigurationAvailable", "m", sdk.MissionsCallbacks.OnMissionConfigurationAvailable, text, "m");
  expect("MissionConfigurationNotAvailable", "", sdk.MissionsCallbacks.OnMissionConfigurationNotAvailable, plain,
         "raised");
  expect("MissionConfigurationError", failure, sdk.MissionsCallbacks.OnMissionConfigurationError, error, "LoadFailed");
  expect("PlayerDataNewUniqueItem", "i", sdk.UserDataCallbacks.OnPlayerDataNewUniqueItem, text, "i");
  expect("PlayerDataEmptyGacha", "", sdk.UserDataCallbacks.OnPlayerDataEmptyGacha, plain, "raised");
  expect("GameStateUpdated", "private", sdk.UserDataCallbacks.OnGameStateUpdated, text, "private");
  expect("OtherUsersGameStateLoaded", "s", sdk.UserDataCallbacks.OnOtherUsersGameStateDataLoaded, text, "s");
  expect("MissionDataUpdated", "m", sdk.UserDataCallbacks.OnMissionDataUpdated, text, "m");
  expect("UserDataHandleMerge", "local", sdk.UserDataCallbacks.OnUserDataHandleMerge, text, "local");
  expect("UserDataLockError", "", sdk.UserDataCallbacks.OnUserDataLockError, plain, "raised");
  expect("SplashScreenOpenShop", "", sdk.SplashScreenCallbacks.OnSplashScreenOpenShop, plain, "raised");
  expect("SplashScreenData", "d", sdk.SplashScreenCallbacks.OnSplashScreenData, text, "d");
  expect(
      "DeepLinkReceived", R"({"url": "u", "payload": {"a": 1}})", sdk.DeepLinkCallbacks.OnDeepLinkReceived,
      [](const std::string& url, const Json& payload) { return url + payload.Dump(); }, R"(u{"a":1})");
  expect("ImageLoadSuccess", "a.png", sdk.ImageLoadingCallbacks.OnImageLoadSuccess, text, "a.png");
  expect("ImageLoadFailed", "b.png", sdk.ImageLoadingCallbacks.OnImageLoadFailed, text, "b.png");
  expect("ImagePreloadingCompleted", "", sdk.ImageLoadingCallbacks.OnImagePreloadingCompleted, plain, "raised");
  expect("PackagesNotAvailable", "", sdk.PackagesCallbacks.OnPackagesNotAvailable, plain, "raised");
  expect("PromotionsNotAvailable", "", sdk.PromotionsCallbacks.OnPromotionsNotAvailable, plain, "raised");
  expect("AssetBundlesAvailable", "", sdk.AssetBundlesCallbacks.OnAssetBundlesAvailable, plain, "raised");
  expect("AssetBundlesNotAvailable", "", sdk.AssetBundlesCallbacks.OnAssetBundlesNotAvailable, plain, "raised");
  expect("LocalizationAvailable", "en", sdk.LocalizationCallbacks.OnLocalizationAvailable, text, "en");
  expect("LocalizationNotAvailable", "", sdk.LocalizationCallbacks.OnLocalizationNotAvailable, plain, "raised");
  expect("LocalizationError", failure, sdk.LocalizationCallbacks.OnLocalizationError, error, "LoadFailed");
  expect(
      "PermissionResponse", R"({"permission": "camera"})", sdk.OnPermissionResponse,
      [](const PermissionResponseObject& answer) { return answer.permission; }, "camera");
  expect("TavorinLoginSuccessful", "t", sdk.TavorinConnectCallback.OnTavorinLoginSuccessful, text, "t");
  expect("TavorinLoginFailed", "f", sdk.TavorinConnectCallback.OnTavorinLoginFailed, text, "f");
}

}  // namespace
}  // namespace game
