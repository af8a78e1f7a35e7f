#pragma once

#include "game/app_core/singleton.h"
#include "game/backend_bridge/collections/game_bundle.h"
#include "game/content_data/rows/remote_config_rows.h"

namespace game::nursery {

NAMED_ENUM(BoosterType, ACTION_THROWING, ACTION_DROP, BURN_REMOVAL);

// One kind of booster. Its amount and price are always read from the backend.
struct TimeManagementBooster {
  TimeManagementBooster(BoosterType type, const BoosterEntryData& data);
  int GetCurrentAmount() const;
  std::vector<GameBundlePrice> GetPrices() const;

  std::string Id;
  BoosterType Type;
  std::string LocaName, LocaDescription;
  std::vector<int> ShopBundlesID;
};

// Which boosters the running level offers and which are equipped; also buys, grants and spends them.
class TimeManagementBoosterManager : public Singleton<TimeManagementBoosterManager> {
 public:
  using ResolveAction = GameBundle::ResolveAction;

  // Each level starts with nothing equipped.
  void Init(const TimeManagementConfig& config, std::set<BoosterType> unlocked);
  bool IsInitialized() const { return isInitialized; }
  const std::vector<TimeManagementBooster>& Boosters() const { return boosters; }
  const TimeManagementBooster* GetBooster(BoosterType type) const;
  bool IsBoosterUnlocked(BoosterType type) const { return unlockedBoosters.contains(type); }
  bool IsAnyBoosterUnlocked() const { return !unlockedBoosters.empty(); }
  // The id of its backend item.
  static int GetBoosterID(BoosterType type);

  // These two answer whether anything changed.
  bool EquipBooster(BoosterType type);
  bool UnequipBooster(BoosterType type);
  bool IsEquiped(BoosterType type) const;

  // The total is held to the configured maximum.
  void AddBooster(BoosterType type, int amountToAdd, const Event<const PlayerItem&>& onResolve = {});
  void UseBooster(BoosterType type, int amount, const Event<const PlayerItem&>& onResolve = {});
  void UseEquipedBoosters();
  void BuyBoosterBundle(int id, const ResolveAction& onResolve);

 private:
  bool CheckInitialized() const;

  int maxAmountPerBooster = 0;
  std::vector<TimeManagementBooster> boosters;
  std::vector<BoosterType> equipedBoosters;
  std::set<BoosterType> unlockedBoosters;
  bool isInitialized = false;
};

// False without a manager.
bool IsBoosterEquipped(BoosterType type);

}  // namespace game::nursery
