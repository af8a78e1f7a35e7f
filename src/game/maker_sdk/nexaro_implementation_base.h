/*
 * Turns the game's requests to the SDK into a native method's name and an ordered list of JSON
 * values, and passes them to one pure virtual, Call. The inline methods either forward in this way
 * or, for adverts, do nothing. A getter that returns text hands back what Call answered, unparsed,
 * while a void method drops the answer. The helpers, callback groups and events are public members
 * that live as long as this object, and the inline forwards neither read nor change them.
 */
#pragma once

#include "game/maker_sdk/data/packages.h"
#include "game/maker_sdk/data/promotions.h"
#include "game/maker_sdk/sdk_callbacks.h"

namespace game {

// The SDK as the game sees it: its copies of the backend's data, its events and its requests. A request is a named
// call of the native side, which a platform's subclass carries there; a failure comes back as an event or not at all.
class NexaroImplementationBase {
 public:
  using Text = std::string_view;
  using TextMap = OrderedMap<std::string, std::string>;
  using CallbackId = const std::optional<std::string>&;

  // A view over a string literal, so it stays valid for the whole run and can be passed on without
  // a copy.
  static constexpr Text PluginName = "Curavale Engine";
  static constexpr Text PluginVersion = "5.3.18";

  // Virtual because a platform's subclass may be deleted through a pointer to this base. Call is
  // pure here, so no request may be made while the base itself is being constructed or destroyed.
  virtual ~NexaroImplementationBase();

  // Start-up, consent and identity.
  void NexaroInit(bool withPrivacyPolicy, bool coppaEnabled, const std::optional<TextMap>& externalIds = std::nullopt);
  // The braces build one JSON value per argument, and the native side tells them apart by
  // position: the flag first, then the age. A change of order or type here has to be matched
  // there.
  void CheckAgeGate(bool block, int minimumAge) { Call("checkAgeGate", {block, minimumAge}); }
  void CheckPrivacyPolicy() { Call("checkPrivacyPolicy"); }
  void ShowPrivacyPolicySettings() { Call("showPrivacyPolicySettings"); }
  void SavePrivValue(int value) { Call("savePrivValue", {value}); }
  int GetPrivValue();
  std::string GetConsentStatus() { return Call("getConsentStatus"); }
  // Sends exactly what it is given. PluginName and PluginVersion are not filled in here, so the
  // caller has to pass them.
  void SetPluginInformation(Text name, Text version) { Call("setPluginInformation", {name, version}); }
  // The native method has another name than this one. Renaming the C++ method is harmless, but
  // changing the string breaks the link to the native side.
  void SetCustomBundleId(Text bundleId) { Call("setApplicationPackageName", {bundleId}); }
  void SetProductionEnvironment() { Call("setProductionEnvironment"); }
  void SetStagingEnvironment() { Call("setStagingEnvironment"); }
  void RegisterDevice() { Call("registerDevice"); }
  void ConfirmUserIdChange() { Call("confirmUserIdChange"); }
  std::string GetNexaroUserId() { return Call("getNexaroUserId"); }
  void SetUserId(Text provider, Text userId) { Call("setUserId", {provider, userId}); }
  // The id and its provider come from two separate calls, so a caller that needs a matching pair
  // should read both together, with no login or logout between them.
  std::string GetUserId() { return Call("getUserId"); }
  std::string GetUserProvider() { return Call("getUserProvider"); }
  std::string GetDeviceId() { return Call("getDeviceId"); }
  // Partner comes before id. Both are plain texts, so swapped arguments would still compile.
  void AddExternalId(Text partner, Text id) { Call("addExternalId", {partner, id}); }
  void RemoveExternalId(Text partner) { Call("removeExternalId", {partner}); }

  // Tracking. Null parameters are sent as none.
  void SendCustomEventInternal(Text eventName, Json eventParams = {});
  // All three are texts told apart only by their place, so keep the order of name, reason and
  // stack trace.
  void RecordCustomException(Text name, Text reason, Text stackTrace) {
    Call("recordCustomException", {name, reason, stackTrace});
  }
  void RecordFPSValue(double rate) { Call("recordFPSValue", {rate}); }

  // Configuration and catalogue.
  void RequestGameConfig() { Call("requestGameConfig"); }
  std::string GetConfigAll(bool withSdkConfig) { return Call("getConfigAll", {withSdkConfig}); }
  // An empty result can mean an empty value or no answer from the native side; the caller cannot
  // tell the two apart.
  std::string GetConfigValue(Text key) { return Call("getConfigValue", {key}); }
  std::string GetFeaturesVersionId(Text featureName) { return Call("getFeatureVersionId", {featureName}); }
  std::string GetNexaroGameDataFromSdk() { return Call("getNexaroGameData"); }
  std::string GetAllPackages() { return Call("getAllPackages"); }
  std::string GetPackage(Text packageId) { return Call("getPackage", {packageId}); }
  // Returns no data, because the answer of Call is dropped. The promotions are read separately,
  // with GetAllPromotions or one of the two lookups after it.
  void RequestPromotions() { Call("requestPromotions"); }
  std::string GetAllPromotions() { return Call("getAllPromotions"); }
  std::string GetBundlePromotion(int bundleId) { return Call("getBundlePromotion", {bundleId}); }
  std::string GetPackagePromotion(Text packageId) { return Call("getPackagePromotion", {packageId}); }
  void RequestServerTime() { Call("requestServerTime"); }

  // Wallet and inventory. An empty detail or transaction id is sent as none.
  void RequestUserData() { Call("requestUserData"); }
  void UpdatePlayerData() { Call("updatePlayerData"); }
  // Gives the wallet as the native side's text. PlayerData is not refreshed by this read, nor by
  // the inventory read below.
  std::string GetWalletFromSdk() { return Call("getWallet"); }
  std::string GetInventoryFromSdk() { return Call("getInventory"); }
  void ProcessUserDataTransactions(Text transactions) { Call("processUserDataTransactions", {transactions}); }
  // The callback id is a reference to an optional, and its default is a temporary that ends with
  // the calling statement. Code that needs the id later must copy it. Reason and location are
  // neighbouring texts, so a swap would compile unnoticed.
  void AddCurrencyToWallet(int currencyId, int amount, Text reason, Text location, Text reasonDetails = {},
                           Text transactionId = {}, CallbackId customCallbackId = {});
  void SubtractCurrencyFromWallet(int currencyId, int amount, Text reason, Text location, Text reasonDetails = {},
                                  Text transactionId = {}, CallbackId customCallbackId = {});
  void AddItemToInventory(int itemId, int amount, Text reason, Text location, Text reasonDetails = {},
                          Text transactionId = {}, CallbackId customCallbackId = {});
  void SubtractItemFromInventory(int itemId, int amount, Text reason, Text location, Text reasonDetails = {},
                                 Text transactionId = {}, CallbackId customCallbackId = {});
  // Perk items come after the transaction id here, whereas OpenGacha has no transaction id and
  // takes them one place earlier. Check positional arguments when copying a call from one to the
  // other.
  void BuyBundle(int bundleId, Text reason, Text location, Text reasonDetails = {}, Text transactionId = {},
                 const std::vector<PerkItem>& perkItems = {}, CallbackId customCallbackId = {});
  void OpenGacha(int gachaId, Text reason, Text location, Text reasonDetails = {},
                 const std::vector<PerkItem>& perkItems = {}, CallbackId customCallbackId = {});
  // The result may be empty and must be checked before use, since the add, update and remove
  // methods below take a real item by reference.
  std::optional<UniquePlayerItem> CreateUniquePlayerItem(int itemId, Text uniqueId);
  void AddUniquePlayerItemToInventory(const UniquePlayerItem& item, Text reason, Text location);
  void UpdateUniquePlayerItemFromInventory(const UniquePlayerItem& item, Text reason, Text location);
  void RemoveUniquePlayerItemFromInventory(const UniquePlayerItem& item, Text reason, Text location);
  void SetCurrencyLimit(int currencyId, int limit) { Call("setCurrencyLimit", {currencyId, limit}); }
  void SetItemLimit(int itemId, int limit) { Call("setItemLimit", {itemId, limit}); }
  void ResetPlayerData() { Call("resetPlayerData"); }
  void ResetInventory() { Call("resetInventory"); }
  void ResetWallet() { Call("resetWallet"); }
  void ClaimToken(Text token, Text rewardType) { Call("claimToken", {token, rewardType}); }

  // Game state.
  void SetPrivateGameState(Text privateData) { Call("setPrivateGameState", {privateData}); }
  std::string GetPrivateGameState() { return Call("getPrivateGameState"); }
  void SetPublicGameState(Text publicData) { Call("setPublicGameState", {publicData}); }
  std::string GetPublicGameState() { return Call("getPublicGameState"); }
  // Returns nothing in spite of its name, so a caller cannot read the other users' states from
  // this call. The user ids are one text, not a list.
  void GetOtherUsersGameState(Text provider, Text userIds) { Call("getOtherUsersGameState", {provider, userIds}); }

  // Accounts.
  void UserLogin(Text socialId, Text socialProvider, Text socialToken,
                 const std::optional<TextMap>& socialValidationData = std::nullopt);
  void UserLogout(bool global) { Call("userLogout", {global}); }
  void UserPlayAsGuest() { Call("userPlayAsGuest"); }
  bool IsLoggedIn();
  void ResetData() { Call("resetData"); }
  void MergeUserData(Text mergeData, Text mergeType) { Call("mergeUserData", {mergeData, mergeType}); }
  // This group's native names differ from the C++ ones, and the user info is asked for under a
  // name without the service in it. Search the native side for the quoted strings.
  void tavorinConnectLogin(Text provider) { Call("loginTavorinConnect", {provider}); }
  void tavorinConnectLogout() { Call("logoutTavorinConnect"); }
  std::string tavorinConnectUserInfo() { return Call("getUserInfo"); }
  void tavorinConnectOpenDashboard() { Call("openDashboard"); }

  // The native side's own screens and dialogs.
  void RequestSplashScreen(Text type) { Call("requestSplashScreen", {type}); }
  void ShowSplashScreen() { Call("showSplashScreen"); }
  void ShowPromotionScreen(int promotionId) { Call("showPromotionScreen", {promotionId}); }
  void RequestDailyBonus() { Call("requestDailyBonus"); }
  // Shows the engine-side screen if the configuration asks for it, otherwise the native one.
  void ShowDailyBonus();
  // Goes straight to the native screen, without the choice that ShowDailyBonus makes from the
  // configuration.
  void ShowDailyBonusNative() { Call("showDailyBonus"); }
  DailyBonusConfig GetDailyBonusConfig();
  void CollectDailyBonus() { Call("collectDailyBonus"); }
  void RequestMoreApps() { Call("requestMoreApps"); }
  void PlayMoreApps() { Call("playMoreApps"); }
  void ShowHelpCenterWebview(Text url, const std::vector<std::string>& tags = {});
  // Five texts in a row, so the compiler cannot catch a mix-up. The buttons go in the order local,
  // remote, merge, and the call below keeps that order.
  void ShowMergeConflictDialog(Text title, Text message, Text localButtonText, Text remoteButtonText,
                               Text mergeButtonText) {
    Call("showMergeConflictDialog", {title, message, localButtonText, remoteButtonText, mergeButtonText});
  }
  void ShowSyncErrorDialog(Text title, Text message, Text buttonText) {
    Call("showSyncErrorDialog", {title, message, buttonText});
  }
  void ShowMergeFailedDialog(Text title, Text message, Text retryButtonText, Text mergeData, Text mergeType) {
    Call("showSyncErrorDialog", {title, message, retryButtonText, mergeData, mergeType});
  }
  void ShowUnauthorizedDialog(Text title, Text message, Text loginText, Text playAsGuestText) {
    Call("showUnauthorizedDialog", {title, message, loginText, playAsGuestText});
  }
  void ShowNativeDialog(Text title, Text message, Text buttonText) {
    Call("showNativeDialog", {title, message, buttonText});
  }
  void ShowAppRatePopup() { Call("showAppRatePopup"); }
  void ShowAppSettings() { Call("showAppSettings"); }

  // Adverts go through the ad-mediation service, so these reach nobody.
  bool IsAdAvailable(EnumAdType) const { return true; }
  // The bodies from here to RequestATTPermission are empty: they make no native call and raise no
  // event, so a caller must not wait for a result from them.
  void RequestRewardVideo() {}
  void RequestInterstitial() {}
  void PlayRewardVideo() {}
  void PlayInterstitial() {}
  void RequestBannerAd(Text /*position*/, Text /*adSize*/) {}
  void ShowBannerAd() {}
  void HideBannerAd() {}
  void SetAdTestDevice(Text /*deviceId*/) {}
  void ClosedParentalGate(bool /*passed*/) {}
  void RequestATTPermission() {}

  // The image cache. A path is empty while the picture is not there.
  std::string GetImagePath(Text url) { return Call("getImagePath", {url}); }
  // Returns no path. The picture's place is read with GetImagePath, using the same address, once
  // it is there.
  void RequestImage(Text url, int id, Text imageType) { Call("requestImage", {url, id, imageType}); }
  void ClearDiskCache() { Call("clearDiskCache"); }
  void PreloadItemAndBundleImages() { Call("preloadItemAndBundleImages"); }

  // The SDK's own missions, asset bundles and texts. Lists and maps are JSON texts.
  std::string GetContainersConfigurationFromSdk() { return Call("getContainersConfiguration"); }
  std::string GetMissionsConfigurationFromSdk() { return Call("getMissionsConfiguration"); }
  std::string GetUserAllContainerProgressFromSdk() { return Call("getUserAllContainerProgress"); }
  std::string GetUserAllMissionProgressFromSdk() { return Call("getUserAllMissionProgress"); }
  // Both lists travel in one native call, containers first. The two methods below send only one
  // list each.
  void UpdateContainerAndMissionProgress(Text containers, Text missions) {
    Call("updateContainerAndMissionProgress", {containers, missions});
  }
  void UpdateContainerProgress(Text containers) { Call("updateContainerProgress", {containers}); }
  void UpdateMissionProgress(Text missions) { Call("updateMissionProgress", {missions}); }
  void ClaimContainersReward(Text containerIds) { Call("claimContainersReward", {containerIds}); }
  void ClaimMissionsReward(Text missionIds) { Call("claimMissionsReward", {missionIds}); }
  void ResetMissionData() { Call("resetMissionData"); }
  void RequestAssetBundles() { Call("requestAssetBundles"); }
  std::string GetAllAssetBundles() { return Call("getAssetBundles"); }
  void RequestLocalization(Text locale) { Call("requestLocalization", {locale}); }
  std::string GetLocalization(Text key, Text fallback) { return Call("getLocalization", {key, fallback}); }
  // This overload and the next differ only in how the arguments are held: a list of texts here,
  // pairs of key and text there.
  std::string GetLocalization(Text key, Text fallback, const std::vector<std::string>& arguments);
  std::string GetLocalization(Text key, Text fallback, const TextMap& arguments);

  // The outside remote-configuration service.
  void RequestRemoteConfig(int cacheExpirySeconds) { Call("requestRemoteConfig", {cacheExpirySeconds}); }
  void SetRemoteConfigDefaults(Text defaults) { Call("setRemoteConfigDefaults", {defaults}); }
  // A bool has no spare value to show that an answer was missing. GetRemoteConfigString returns
  // the native text itself, so there an empty one can still be seen.
  bool GetRemoteConfigBoolean(Text key, Text space);
  double GetRemoteConfigDouble(Text key, Text space);
  int64_t GetRemoteConfigLong(Text key, Text space);
  std::string GetRemoteConfigString(Text key, Text space) { return Call("getRemoteConfigString", {key, space}); }
  std::string GetRemoteConfigInstanceId() { return Call("getRemoteConfigInstanceId"); }

  NexaroGameDataHelper GameData;
  // These two have the types of CheckAgeGate's arguments, but CheckAgeGate does not read them; it
  // sends what its caller passes.
  bool shouldBlock = false;
  int requiredAge = 0;
  PlayerDataHelper PlayerData;
  PackagesHelper Packages;
  PromotionsHelper Promotions;
  // Shows the engine-side daily-bonus screen, for a game that has one.
  Action DailyBonusHelper;
  // AddExternalId and RemoveExternalId go to the native side without touching this map, so it does
  // not follow later changes by itself.
  TextMap ExternalIds;

  // The type is written with its namespace because the member has the same name. Without it, the
  // name would change its meaning inside the class, which C++ does not allow.
  game::AdvertisementCallbacks AdvertisementCallbacks;
  game::AssetBundlesCallbacks AssetBundlesCallbacks;
  game::ConfigCallbacks ConfigCallbacks;
  game::DailyBonusCallbacks DailyBonusCallbacks;
  game::DeepLinkCallbacks DeepLinkCallbacks;
  game::GameDataCallbacks GameDataCallbacks;
  game::IAPValidationCallbacks IAPValidationCallbacks;
  game::ImageLoadingCallbacks ImageLoadingCallbacks;
  game::TavorinConnectCallback TavorinConnectCallback;
  game::InitializationCallbacks InitializationCallbacks;
  game::MissionsCallbacks MissionsCallbacks;
  game::PackagesCallbacks PackagesCallbacks;
  game::AgeGateCallbacks AgeGateCallbacks;
  game::PrivacyPolicyCallbacks PrivacyPolicyCallbacks;
  game::PromotionsCallbacks PromotionsCallbacks;
  game::ServerTimeCallbacks ServerTimeCallbacks;
  game::SocialLoginCallbacks SocialLoginCallbacks;
  game::SplashScreenCallbacks SplashScreenCallbacks;
  game::UserDataCallbacks UserDataCallbacks;
  game::ATTrackingCallbacks ATTrackingCallbacks;
  // Handlers receive the response by reference, so one that needs it after returning should keep a
  // copy. The advert event below carries the same type but has its own list of handlers.
  Event<const NexaroResponse&> OnNexaroEvent;
  Event<const NexaroResponse&> OnNexaroAdEvent;
  game::LocalizationCallbacks LocalizationCallbacks;
  Event<const PermissionResponseObject&> OnPermissionResponse;

 protected:
  // Calls a method of the native side; the empty text stands for no answer.
  virtual std::string Call(Text method, std::initializer_list<Json> arguments = {}) = 0;

 private:
  // Takes the native method's name first and then the same parameters as the four methods that add
  // or subtract currencies and items.
  void ChangeBalance(Text method, int id, int amount, Text reason, Text location, Text reasonDetails,
                     Text transactionId, CallbackId customCallbackId);
};

}  // namespace game
