// The part of GameBundleExtensions that turns hospital perks into cheaper or luckier purchases.

#include "game/backend_bridge/names/extensions.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/boosts/perks_helper.h"

namespace game {
namespace {

// The result is a share of the price, where 0 leaves the price as it is and 1 makes the purchase
// free. Perks without a case here touch no price and give 0.
float ReductionOf(GamePerks perk, CurrencyTypes currency, const std::string& hospitalId) {
  switch (perk) {
    case GamePerks::FreePurchase: return 1;
    case GamePerks::SupplyDiscount: return PerksHelper::GetSupplyDiscountLowerPercent(currency, hospitalId);
    case GamePerks::LowerDepartmentBuildCost: return PerksHelper::GetPerkBonus(perk, hospitalId);
    default: return 0;
  }
}

std::shared_ptr<GameGacha> FirstGacha(const GameBundle& bundle) {
  const auto content = GameBundleExtensions::ItemOfType(bundle, GameBundleItemType::GACHA);
  return content ? content->Gacha() : nullptr;
}

RowPtr<StaffDataEntry> StaffRowOf(const GameItem& item) { return Design().StaffConfigurationDataMap.Get(item.Name()); }

// The perk applies to a gacha whose items are all staff, with a gold member among them.
float GoldChanceOf(const GameBundle& bundle, const std::string& hospitalId) {
  // Just the first gacha in the bundle counts; a bundle without one has no chance to raise.
  const auto gacha = FirstGacha(bundle);
  if (!gacha) return 0;
  bool hasGold = false;
  // ContentItems leaves out contents that are not items, so a currency in the gacha does not end
  // the search. A gacha without items gives 0, since no gold member is found.
  for (const auto& item : GameGachaExtensions::ContentItems(*gacha)) {
    if (GameItemExtensions::ToItemTypeEnum(*item) != ItemTypeEnum::StaffCard) return 0;
    // An item is a StaffCard only if the staff data contains its name, so the row is used without
    // a null test.
    hasGold |= StaffRowOf(*item)->staffrank == StaffRank::GOLD;
  }
  return hasGold ? PerksHelper::GetPerkBonus(GamePerks::ChanceFindGoldStaffMember, hospitalId) : 0;
}

// Gold staff gain the chance's share of the draws. Each other rank loses an equal part of it, as the odds in the store
// say.
std::vector<PerkGachaWeight> WeightsWithGoldChance(const GameGacha& gacha, float chance) {
  // Take gold at 10, two other ranks at 30 and 60, and a chance of 0.1. The total is 100, the gain
  // 10 and the loss 5 for each other rank, which gives 20, 25 and 55. An entity with 15 of the 30
  // then gets 15 * 25 / 30 = 12.5, rounded to 12.
  std::vector<std::pair<const GachaEntity*, StaffRank>> staff;
  OrderedMap<StaffRank, float> weightByRank;
  float total = 0;
  for (const GachaEntity& entity : gacha.Data->entities) {
    const auto item = entity.Type() == GameDataType::ITEM ? GameData::Items()->Find(entity.id) : nullptr;
    const auto row = item ? StaffRowOf(*item) : nullptr;
    // Entities that are not staff count neither in the total nor in the returned weights.
    if (!row) continue;
    staff.emplace_back(&entity, row->staffrank);
    weightByRank.GetOrAdd(row->staffrank) += static_cast<float>(entity.weight);
    total += static_cast<float>(entity.weight);
  }
  const float gold = weightByRank.Get(StaffRank::GOLD);
  if (gold <= 0) return {};

  // Gold cannot gain more than the other ranks hold: with 80 of 100 and a chance of 0.5 it gains
  // 20, not 50.
  const float gain = std::min(chance * total, total - gold);
  // If gold is the only rank, the divisor would be 0; the floor of 1 prevents that, and the gain
  // is 0 anyway.
  const float loss = gain / static_cast<float>(std::max(std::ssize(weightByRank) - 1, std::ptrdiff_t{1}));
  std::vector<PerkGachaWeight> weights;
  for (const auto& [entity, rank] : staff) {
    const float before = weightByRank.Get(rank);
    // The floor at 0 keeps a rank that is smaller than the loss from getting a negative weight.
    const float after = rank == StaffRank::GOLD ? before + gain : std::max(before - loss, 0.0f);
    // Members of a rank keep their proportions to each other. A rank with no weight stays at 0
    // instead of dividing by it.
    const float weight = before > 0 ? static_cast<float>(entity->weight) * after / before : 0;
    weights.push_back({entity->id, entity->type, RoundHalfEvenToInt(weight)});
  }
  return weights;
}

}  // namespace

// Half off a price of 5 is 2.5 and gives 2; half off 7 is 3.5 and gives 4.
int Reduced(int price, float reduction) { return RoundHalfEvenToInt((1 - reduction) * static_cast<float>(price)); }

std::shared_ptr<PerkItem> GameBundleExtensions::GetBundlePerkItem(const GameBundle& bundle,
                                                                  const std::string& hospitalId, GamePerks perkId,
                                                                  const std::string& perkItemName) {
  int price = 0;
  CurrencyTypes currencyType{};
  bundle.BundlePrice(price, currencyType);
  const float reduction = ReductionOf(perkId, currencyType, hospitalId);
  // The gold chance comes from the hospital's own perk, whatever perkId is, so an item can result
  // even when perkId lowers no price.
  const float goldChance = GoldChanceOf(bundle, hospitalId);
  if (reduction == 0 && goldChance == 0) return nullptr;
  const auto currency = GameData::Currencies()->Item(currencyType);
  return BuildPerkItem(bundle, perkItemName, currency ? currency->Id() : 0, price, reduction, 0, goldChance);
}

std::shared_ptr<PerkItem> GameBundleExtensions::BuildPerkItem(const GameBundle& bundle, const std::string& name,
                                                              int currencyId, int realPrice,
                                                              float lowerCostPerkPercentage, int extraItemsAmount,
                                                              float chanceFindGoldStaffMember) {
  auto perk = std::make_shared<PerkItem>(name);
  if (lowerCostPerkPercentage != 0) {
    // The entry holds the amount taken off, not the new price. A price of 10 with a reduction of
    // 0.25 becomes 7.5, rounded to 8, so the entry says 2.
    perk->priceReductions.push_back(
        {currencyId, SaturatingSubtract(realPrice, Reduced(realPrice, lowerCostPerkPercentage))});
  }
  if (extraItemsAmount != 0) {
    for (const GameBundleItem& item : bundle.Items)
      perk->additions.push_back({item.Id, EnumName(item.Type), extraItemsAmount});
  }
  // A chance without a gacha in the bundle adds nothing and falls through to the test below.
  if (const auto gacha = chanceFindGoldStaffMember != 0 ? FirstGacha(bundle) : nullptr) {
    perk->gachaWeights = WeightsWithGoldChance(*gacha, chanceFindGoldStaffMember);
    return perk;
  }
  return perk->priceReductions.empty() && perk->additions.empty() ? nullptr : perk;
}

bool GameBundleExtensions::BundlePrice(const GameBundle& bundle, int& price, CurrencyTypes& currency,
                                       GamePerks applyPerk) {
  // The bundle first fills in the full price, which is then replaced by the lowered one; a
  // reduction of 0 leaves it unchanged.
  bundle.BundlePrice(price, currency);
  const float reduction = ReductionOf(applyPerk, currency, "");
  price = Reduced(price, reduction);
  return reduction > 0;
}

}  // namespace game
