#pragma once

#include "game/maker_sdk/data/player_data.h"
#include "providers/sdk_errors.h"

namespace game {

NAMED_ENUM(EnumAdType, RewardVideo, Interstitial, MoreApps, Banner, Unknown);

// MoreApps for that word in any case, Unknown for everything else.
EnumAdType AdTypeOf(std::string_view text);

struct NexaroErrorMessage {
  struct Context {
    void Describe(Fields& fields);

    std::string methodCalled;
    std::string reason;
    Json data;
  };

  // One of the errors that the SDK defines.
  static NexaroErrorMessage Known(providers::SdkError error);
  bool Is(providers::SdkError error) const { return id == static_cast<int>(error); }
  void Describe(Fields& fields);

  int id = 0;
  std::string name;
  std::string message;
  Context errorContext;
};

struct NexaroResponse {
  // Whether the type, trimmed and in lower case, is this text.
  bool IsOfType(std::string_view lowerCaseType) const;
  void Describe(Fields& fields);

  std::string name;
  std::string type;
  std::string action;
  std::string message;
};

// An amount of a currency that a push notification or an advert carries.
struct NotificationRewardData {
  void Describe(Fields& fields);

  std::string currencyName;
  int currencyId = 0;
  int reward = 0;
};

struct PushNotificationRewardResponse : NexaroResponse {
  void Describe(Fields& fields);

  NotificationRewardData data;
};

struct NexaroAdFinishedResponse {
  EnumAdType GetType() const { return AdTypeOf(type); }
  void Describe(Fields& fields);

  std::string type;
  std::string reason;
  NotificationRewardData reward;
  std::string network;
};

struct PermissionResponseObject {
  void Describe(Fields& fields);

  std::string permission;
  bool granted = false;
  bool permanentlyDenied = false;
};

// One line of a deep link's or a daily bonus's reward.
struct RewardObject {
  void Describe(Fields& fields);

  int id = 0;
  std::string externalId;
  std::string type;
  int amount = 0;
};

struct DailyBonusConfig {
  void Describe(Fields& fields);

  std::string type;
};

// How a conflict between a device's data and an account's is settled.
struct MergeConflict {
  static constexpr const char* Local = "local";
  static constexpr const char* Remote = "remote";
  static constexpr const char* Merge = "merge";
};

// One side of such a conflict.
struct MergeConflictData {
  struct MetaData {
    void Describe(Fields& fields);

    int64_t clientTime = 0;  // Unix milliseconds.
    int timezoneOffset = 0;
    std::string deviceModel;
    int64_t serverTime = 0;
    std::string appVersion;
  };

  void Describe(Fields& fields);

  PlayerDataHelper playerData;
  std::vector<Json> gameState;
  Json missionData;
  MetaData metaData;
};

}  // namespace game
