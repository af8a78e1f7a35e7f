/*
 * Holds the fixed texts that say why a player's wallet or inventory changed. They are compile-time
 * constants of a struct without data of its own, so they are used through the struct's name and no
 * object is needed.
 */
#pragma once

namespace game {

// The SDK's standard reasons for a change of the wallet or inventory.
struct PlayerDataUpdateReasons {
  // Each constant is a pointer to characters, so == between two of them compares addresses.
  // Compare the text through std::string or std::string_view instead.
  static constexpr const char* RewardAds = "Reward Ads";
  static constexpr const char* ItemBought = "Item Bought";
  static constexpr const char* ItemSold = "Item Sold";
  static constexpr const char* EventReward = "Event Reward";
  static constexpr const char* LoginReward = "Login Reward";
  static constexpr const char* IAP = "IAP";
  static constexpr const char* PlayerLevelUp = "Player Level Up";
  static constexpr const char* LevelComplete = "Level Complete";
  static constexpr const char* ItemUpgrade = "Item Upgrade";
  static constexpr const char* BonusFeatures = "Bonus Features";
  static constexpr const char* Trade = "Trade";
  static constexpr const char* ClientServerMismatch = "Client-Server Mismatch";
  static constexpr const char* ItemPickedUp = "Item Picked Up";
  static constexpr const char* ServerUpdate = "Server Update";
  // The text has a suffix that the constant's name lacks, as with Deeplink, PushNotification and
  // ZeltEvent, so it can't be worked out from the name.
  static constexpr const char* DailyBonus = "Daily Bonus From Client";
  static constexpr const char* Rush = "Rush";
  static constexpr const char* Gift = "Gift";
  static constexpr const char* Cancel = "Cancel";
  static constexpr const char* Collection = "Collection";
  static constexpr const char* Reset = "Reset";
  static constexpr const char* InitialValue = "Initial Value";
  static constexpr const char* Deeplink = "Deeplink From Client";
  static constexpr const char* PushNotification = "Push Notification From Client";
  static constexpr const char* OpenGacha = "Open Gacha";
  static constexpr const char* DebugTest = "Debug test";
  static constexpr const char* ZeltEvent = "ZELT Modified From Client";
};

}  // namespace game
