/*
 * Keeps the level's boosters, the unlocked set and the equipped list, and passes every change of
 * amount to the backend's items. Init must come first: until it has found booster data, equipping,
 * granting, spending and buying are refused with a logged error. Equipping only changes the local
 * list; the account is charged when UseEquipedBoosters runs. Amounts are not cached, so a balance
 * that changes elsewhere shows at the next read.
 */
#include "game/time_management/boosters/booster_manager.h"

#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"

namespace game::nursery {

namespace {

// GetBoosterID adds the enum value to this, so reordering BoosterType would point the types at
// other items.
constexpr int kFirstBoosterId = 105074;
constexpr const char* kLocation = Constants::ZELT_TIME_MANAGMENT_MINIGAME;

// Null, with an error logged, both when the item collection is not there and when it lacks the
// item. The key is the id derived from the enum, not the configured Id that GetCurrentAmount uses.
std::shared_ptr<GameItem> ItemOf(BoosterType type) {
  const auto item =
      GameData::Items() ? GameData::Items()->Find(TimeManagementBoosterManager::GetBoosterID(type)) : nullptr;
  if (!item) GameLog::LogErrorFormat("Missing booster virtual good definition in ZELTs for {0}", type);
  return item;
}

}  // namespace

TimeManagementBooster::TimeManagementBooster(BoosterType type, const BoosterEntryData& data)
    : Id(data.zeltId),
      Type(type),
      LocaName(data.locaName),
      LocaDescription(data.locaDescription),
      ShopBundlesID(data.shopBundlesID) {}

// Without backend data the answer is 1 when logging is enabled and 0 otherwise, so boosters look
// owned only in the first case. A negative balance counts as 0.
int TimeManagementBooster::GetCurrentAmount() const {
  if (!GameData::Items()) {
    const int assumed = GameLog::IsEnabled() ? 1 : 0;
    GameLog::LogWarningFormat("GameData not yet initialized! Returning {0}amount for {1}", assumed, Type);
    return assumed;
  }
  const auto item = GameData::Items()->Find(Id);
  return item ? std::max(item->CurrentAmount(), 0) : 0;
}

// Without backend data the list holds one default price; for an unknown bundle it is empty.
// Callers have to check before taking the first price.
std::vector<GameBundlePrice> TimeManagementBooster::GetPrices() const {
  if (!GameData::Bundles()) {
    GameLog::LogWarningFormat("GameData not yet initialized! Returning null price for {0}", Type);
    return {GameBundlePrice()};
  }
  const auto bundle = GameData::Bundles()->Item(Id);
  return bundle ? bundle->Prices : std::vector<GameBundlePrice>();
}

// Everything from the previous level is cleared before the check, so a failed Init leaves no
// boosters, equipped or unlocked.
void TimeManagementBoosterManager::Init(const TimeManagementConfig& config, std::set<BoosterType> unlocked) {
  const BoosterData& data = config.boosterData;
  boosters.clear();
  equipedBoosters.clear();
  unlockedBoosters.clear();
  // The joined ids are empty only if all three are, so a single configured id is enough to count
  // as initialized.
  isInitialized = !(data.throwingAction.zeltId + data.actionDrop.zeltId + data.burnRemoval.zeltId).empty();
  if (!isInitialized) return GameLog::LogError("tmConfig do not contain boosterData");
  maxAmountPerBooster = data.maxAmountPerBooster;
  // The popups go through the boosters in this order, so it is also the order in which cards are
  // created and dealt.
  boosters = {{BoosterType::ACTION_THROWING, data.throwingAction},
              {BoosterType::ACTION_DROP, data.actionDrop},
              {BoosterType::BURN_REMOVAL, data.burnRemoval}};
  unlockedBoosters = std::move(unlocked);
}

bool TimeManagementBoosterManager::CheckInitialized() const {
  if (!isInitialized) GameLog::LogError("TimeManagementBoosterManager not initialized!");
  return isInitialized;
}

// Points into the vector: the pointer is valid only until the next Init. Null before Init or for a
// type that is not listed.
const TimeManagementBooster* TimeManagementBoosterManager::GetBooster(BoosterType type) const {
  if (!CheckInitialized()) return nullptr;
  const auto found = std::ranges::find(boosters, type, &TimeManagementBooster::Type);
  return found == boosters.end() ? nullptr : &*found;
}

// Needs no Init. The range test relies on these two being the first and last enumerators; a type
// added outside them would get 0 and an error.
int TimeManagementBoosterManager::GetBoosterID(BoosterType type) {
  if (type >= BoosterType::ACTION_THROWING && type <= BoosterType::BURN_REMOVAL)
    return kFirstBoosterId + static_cast<int>(type);
  GameLog::LogErrorFormat("Unsupported booster type: {0}", type);
  return 0;
}

// GetBooster also covers the initialization check. The amount owned is not looked at; the popup
// does that by offering USE only for boosters in stock.
bool TimeManagementBoosterManager::EquipBooster(BoosterType type) {
  if (!GetBooster(type) || !IsBoosterUnlocked(type) || IsEquiped(type)) return false;
  equipedBoosters.push_back(type);
  return true;
}

bool TimeManagementBoosterManager::UnequipBooster(BoosterType type) {
  return CheckInitialized() && std::erase(equipedBoosters, type) > 0;
}

bool TimeManagementBoosterManager::IsEquiped(BoosterType type) const {
  return CheckInitialized() && Holds(equipedBoosters, type);
}

void TimeManagementBoosterManager::AddBooster(BoosterType type, int amountToAdd,
                                              const Event<const PlayerItem&>& onResolve) {
  const auto item = CheckInitialized() ? ItemOf(type) : nullptr;
  if (!item) return;
  // With a maximum of 10 and 8 owned, adding 5 is cut to 2.
  if (const int room = maxAmountPerBooster - item->CurrentAmount(); amountToAdd > room) {
    amountToAdd = room;
    GameLog::LogWarningFormat("User exceeded max amount of boosters {0} Clamping to {1}", type, amountToAdd);
  }
  item->Balance(amountToAdd, Constants::REASON_BOOSTER_ADD, kLocation, {}, {}, onResolve);
}

// Refusals return without calling onResolve: not initialized, locked, no such item or none owned.
// Spending is a balance change with the sign reversed.
void TimeManagementBoosterManager::UseBooster(BoosterType type, int amount, const Event<const PlayerItem&>& onResolve) {
  if (!CheckInitialized()) return;
  if (!IsBoosterUnlocked(type))
    return GameLog::EnergyLog(fmt::format("Can't use booster {}. Booster is locked.", type));
  const auto item = ItemOf(type);
  if (item && item->HasItem()) item->Balance(-amount, Constants::REASON_BOOSTER_USE, kLocation, {}, {}, onResolve);
}

// Spends one of each equipped booster. The list is left as it is, so IsEquiped stays true
// afterwards and a second call would spend again.
void TimeManagementBoosterManager::UseEquipedBoosters() {
  if (!CheckInitialized()) return;
  // Leaving here spares one missing-item error per booster from ItemOf.
  if (!GameData::Items())
    return GameLog::Log("Skipping booster usage from account - debug build on direct scene launch!");
  for (const BoosterType type : equipedBoosters) UseBooster(type, 1);
}

// Takes a bundle's id, not a booster's. If the bundle cannot be found, onResolve is not called.
void TimeManagementBoosterManager::BuyBoosterBundle(int id, const ResolveAction& onResolve) {
  if (!CheckInitialized()) return;
  const auto bundle = GameData::Bundles() ? GameData::Bundles()->Find(id) : nullptr;
  if (!bundle) return GameLog::LogErrorFormat("Missing booster bundle definition in ZELTs for id {0}", id);
  bundle->Buy(Constants::REASON_BOOSTER_BUY, kLocation, {}, {}, nullptr, onResolve);
}

bool IsBoosterEquipped(BoosterType type) {
  const auto manager = TimeManagementBoosterManager::Instance();
  return manager && manager->IsEquiped(type);
}

}  // namespace game::nursery
