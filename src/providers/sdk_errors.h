#pragma once

#include "engine/base/enum_names.h"
#include "engine/base/json.h"

namespace providers {

// The errors that the maker SDK knows. Names and numbers are part of its messages, misspellings included.
NAMED_ENUM(SdkError, LoadFailed = 1, ItemNotFound = 2, CurrencyNotFound = 3, BundleNotFound = 4, WalletNotFound = 5,
           InventoryNotFound = 6, NotEnoughCurrency = 7, ItemAmountToLow = 8, CurrencyOperation = 9, ItemOperation = 10,
           BundleOperation = 11, UserIdMissing = 12, OtherUsersGameStateError = 13, DailyBonusServerError = 14,
           DailyBonusLoadError = 15, SplashScreenLoadError = 16, ImageLoadFailedError = 17, RewardServerError = 18,
           ConfigServerError = 19, GameDataServerError = 20, GameStateServerError = 21, PlayerDataServerError = 23,
           ServerTimeRequestError = 24, GachaNotFound = 29, GachaOperation = 30, NotEnoughGachaBoxes = 31,
           InvalidVorluTokenError = 32, RequriesLoginError = 33, InvalidSocialTokenError = 34,
           UserAlreadyLinkedError = 35, SocialIdAlreadyLinkedError = 36, SocialLoginServerError = 37,
           UserDataServerError = 38, ConfigResetError = 39, GameDataResetError = 40, UserDataResetError = 41,
           UniqueItemAdd = 45, MissionConfigurationServerError = 46, ContainerOperation = 47, MissionOperation = 48,
           TransactionOperation = 49, OperationTooFrequent = 100);

std::string_view MessageOf(SdkError error);
// The error as it travels in a reply: its id, name and message.
engine::Json ToPayload(SdkError error);

}  // namespace providers
