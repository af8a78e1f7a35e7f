#pragma once

// The events through which the native side's replies reach the game, grouped by topic. An event whose payload the game
// has no record for carries the payload's text.

#include "game/maker_sdk/data/responses.h"

namespace game {

using SdkErrorEvent = Event<const NexaroErrorMessage&>;
using SdkTextEvent = Event<const std::string&>;

struct AdvertisementCallbacks {
  void fireAdNotAvailable(std::string_view adType) const { OnAdNotAvailable(AdTypeOf(adType)); }

  Event<> OnAdsInitialized;
  Event<EnumAdType> OnAdAvailable;
  Event<EnumAdType> OnAdNotAvailable;
  Event<EnumAdType> OnAdStarted;
  Event<const NexaroAdFinishedResponse&> OnAdFinished;
  Event<const PushNotificationRewardResponse&> OnReward;
  Event<> OnOpenParentalGate;
};

struct AssetBundlesCallbacks {
  Event<> OnAssetBundlesAvailable;
  Event<> OnAssetBundlesNotAvailable;
};

struct ConfigCallbacks {
  Event<> OnConfigUpdated;
  SdkErrorEvent OnConfigError;
  Event<> OnRemoteConfigUpdated;
};

struct DailyBonusCallbacks {
  Event<> OnDailyBonusOpen;
  Event<> OnDailyBonusAvailable;
  Event<> OnDailyBonusNotAvailable;
  Event<> OnDailyBonusClosed;
  SdkTextEvent OnDailyBonusReward;
  SdkErrorEvent OnDailyBonusError;
};

struct DeepLinkCallbacks {
  // The address and its JSON payload.
  Event<const std::string&, const Json&> OnDeepLinkReceived;
  // The token, its rewards and the reward type.
  Event<const std::string&, const std::vector<RewardObject>&, const std::string&> OnRewardTokenReceived;
  Event<const std::vector<RewardObject>&, const std::string&> OnRewardTokenClaimed;
  Event<const std::string&, const NexaroErrorMessage&> OnRewardTokenClaimFailed;
};

struct GameDataCallbacks {
  Event<> OnNexaroGameDataAvailable;
  SdkErrorEvent OnNexaroGameDataError;
};

struct IAPValidationCallbacks {
  // The store product to buy and the campaign that offered it.
  Event<const std::string&, const std::string&> OnIAPRequestPurchase;
};

struct ImageLoadingCallbacks {
  SdkTextEvent OnImageLoadSuccess;
  SdkTextEvent OnImageLoadFailed;
  Event<> OnImagePreloadingCompleted;
};

struct TavorinConnectCallback {
  SdkTextEvent OnTavorinLoginSuccessful;
  SdkTextEvent OnTavorinLoginFailed;
};

enum class GameVersionStatus { Recommended, Forced };

struct InitializationCallbacks {
  Event<> OnInitializationCompleted;
  SdkTextEvent OnUserIdChangeRequest;
  Event<> OnUserIdChangeCompleted;
  Event<GameVersionStatus> OnGameVersionStatus;
};

struct MissionsCallbacks {
  SdkTextEvent OnMissionConfigurationAvailable;
  Event<> OnMissionConfigurationNotAvailable;
  SdkErrorEvent OnMissionConfigurationError;
};

struct PackagesCallbacks {
  Event<> OnPackagesAvailable;
  Event<> OnPackagesNotAvailable;
};

struct AgeGateCallbacks {
  // Takes the start-up on to the privacy check, or starts the SDK for a child, then raises the event.
  void fireAgeGateStatus(bool passed, const std::string& age, bool checkPrivacyPolicy) const;

  Event<bool, const std::string&, bool> OnAgeGateStatus;
};

struct PrivacyPolicyCallbacks {
  // Starts the SDK if the policy was accepted, then raises the event.
  void firePrivacyPolicyStatus(bool accepted) const;

  Event<bool> OnPrivacyPolicyStatus;
};

struct PromotionsCallbacks {
  Event<> OnPromotionsAvailable;
  Event<> OnPromotionsNotAvailable;
  // The promotion's id, how often it was bought, and whether that is its maximum.
  Event<int, int, bool> OnPromotionAmountBought;
};

struct ServerTimeCallbacks {
  // Unix milliseconds.
  Event<int64_t> OnServerTimeRequestSuccess;
  SdkErrorEvent OnServerTimeRequestFailed;
};

struct SocialLoginCallbacks {
  // Whether the game must drop its local data, the provider, the social id, and whether the user is a guest.
  Event<bool, const std::optional<std::string>&, const std::optional<std::string>&, bool> OnLoginSuccessful;
  SdkErrorEvent OnLoginFailed;
  Event<> OnRequestLogin;
  Event<> OnLogoutSuccessful;
  SdkErrorEvent OnLogoutFailed;
  SdkErrorEvent OnAuthenticationError;
};

struct SplashScreenCallbacks {
  Event<> OnSplashScreenOpen;
  Event<> OnSplashScreenAvailable;
  Event<> OnSplashScreenNotAvailable;
  Event<> OnSplashScreenClosed;
  Event<> OnSplashScreenOpenShop;
  SdkTextEvent OnSplashScreenData;
  SdkErrorEvent OnSplashScreenError;
};

struct PlayerDataUpdatedAction {
  std::string Reason;
  game::PlayerDataUpdatedData PlayerDataUpdatedData;
};

struct UserDataErrorAction {
  NexaroErrorMessage ErrorMessage;
};

// Handlers that get the reply to one request in place of the general subscribers.
struct UserDataCallbackAction {
  Event<const game::PlayerDataUpdatedAction&> PlayerDataUpdatedAction;
  Event<const game::UserDataErrorAction&> UserDataErrorAction;
  SdkTextEvent PlayerDataNewUniqueItemAction;
  std::string CallbackId;
};

struct UserDataCallbacks {
  // Keeps the first action stored under an id.
  void AddCustomCallback(const UserDataCallbackAction& action) { customCallbacks.Add(action.CallbackId, action); }

  Event<> OnUserDataAvailable;
  SdkErrorEvent OnUserDataError;
  // The reason and what changed. The cached wallet and inventory are already up to date.
  Event<const std::string&, const PlayerDataUpdatedData&> OnPlayerDataUpdated;
  // The device's side and the account's.
  Event<const MergeConflictData&, const MergeConflictData&> OnUserDataMergeConflict;
  Event<> OnUserDataMergeSuccessful;
  // The merge data and the merge type.
  Event<const std::string&, const std::string&> OnUserDataMergeFailed;
  SdkTextEvent OnUserDataHandleMerge;
  Event<> OnUserDataSyncError;
  Event<> OnUserDataLockError;
  SdkTextEvent OnPlayerDataNewUniqueItem;
  Event<> OnPlayerDataEmptyGacha;
  SdkTextEvent OnGameStateUpdated;
  SdkTextEvent OnOtherUsersGameStateDataLoaded;
  SdkTextEvent OnMissionDataUpdated;

  OrderedMap<std::string, UserDataCallbackAction> customCallbacks;
};

enum class ATTPermissionStatus { NotDetermined, Restricted, Denied, Authorized };

struct ATTrackingCallbacks {
  Event<ATTPermissionStatus> OnATTPermissionStatus;
};

struct LocalizationCallbacks {
  SdkTextEvent OnLocalizationAvailable;
  Event<> OnLocalizationNotAvailable;
  SdkErrorEvent OnLocalizationError;
};

}  // namespace game
