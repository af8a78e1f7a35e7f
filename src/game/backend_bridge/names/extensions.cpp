/*
 * Sorts items, gacha contents, bundle contents and package entries into item kinds and mission
 * reward kinds. Each wrapper carries a type and an id: currencies and gachas are answered from the
 * type, while an item is looked up by id in GameData and then judged by its name through Parser.
 * Parser consults the design data and the profile, so both have to be loaded before a kind is
 * asked for. The rest reads an item's JSON properties and searches or lists the contents of gachas
 * and bundles.
 */
#include "game/backend_bridge/names/extensions.h"

#include "game/backend_bridge/names/parser.h"

namespace game {
namespace {

// An id that is not in the catalogue gives Max, the same as an item whose name fits no kind.
ItemTypeEnum ItemTypeOfId(int itemId) {
  const auto item = GameData::Items()->Item(itemId);
  return item ? GameItemExtensions::ToItemTypeEnum(*item) : ItemTypeEnum::Max;
}

MissionRewardType RewardTypeOfName(std::string_view name) {
  MissionRewardType type{};
  // The returned bool can be ignored, because the parser writes None when nothing matches.
  Parser::MatchesMissioRewardType(name, type);
  return type;
}

MissionRewardType RewardTypeOfCurrency(int currencyId) {
  const auto currency = GameData::Currencies()->Item(currencyId);
  // The reward follows from the currency's type, not from its name.
  return currency ? CurrencyExtensions::CurrencyMissionRewardType(currency->CurrencyType()) : MissionRewardType::None;
}

}  // namespace

ItemTypeEnum GameItemExtensions::ToItemTypeEnum(const GameItem& item) {
  // The gacha flag comes before the name, so a gacha is never classed by what it is called.
  if (item.Data->isGacha) return ItemTypeEnum::Gacha;
  ItemTypeEnum type{};
  Parser::MatchesItemTypeEnum(item.Name(), type);
  return type;
}

MissionRewardType GameItemExtensions::ToMissionRewardType(const GameItem& item) {
  return item.Data->isGacha ? MissionRewardType::None : RewardTypeOfName(item.Name());
}

std::shared_ptr<ConsumableInfo> GameItemExtensions::ConsumableInfo(const GameItem& item) {
  try {
    // The record needs its game:: qualifier, since inside this struct the plain name means the
    // method.
    auto info = FromJson<std::shared_ptr<game::ConsumableInfo>>(item.Data->properties["consumableInfo"]);
    // The type is taken from the item's name and replaces whatever the JSON said. A name that is
    // not exactly that of a consumable goes to the handler below, which logs it and returns null.
    if (info && !Parser::MatchesConsumableInfo(item.Name(), info->ConsumableType))
      throw FormatError("not a consumable");
    return info;
  } catch (const FormatError& error) {
    LogError(fmt::format("Unreadable consumableInfo of {}: {}", item.Name(), error.what()));
    return nullptr;
  }
}

std::shared_ptr<GachaInfo> GameItemExtensions::GachaInfo(const GameItem& item) {
  try {
    return FromJson<std::shared_ptr<game::GachaInfo>>(item.Data->properties["gachaInfo"]);
  } catch (const FormatError& error) {
    GameLog::LogError(error.what());
    return nullptr;
  }
}

ItemTypeEnum GameGachaExtensions::ToItemType(const GameGachaContent& content) {
  switch (content.ContentType()) {
    case GachaContentType::CURRENCY: return ItemTypeEnum::CurrencyType;
    case GachaContentType::ITEM: return ItemTypeOfId(content.Id());
    case GachaContentType::GACHA: return ItemTypeEnum::Gacha;
    default: return ItemTypeEnum::Max;
  }
}

std::vector<std::shared_ptr<GameItem>> GameGachaExtensions::ContentItems(const GameGacha& gacha) {
  std::vector<std::shared_ptr<GameItem>> items;
  for (const auto& content : gacha.Content()) {
    // Gachas nested in this one are passed over, not opened. Unknown ids are dropped too, so the
    // result can be shorter than the content.
    if (content->ContentType() != GachaContentType::ITEM) continue;
    if (auto item = GameData::Items()->Item(content->Id())) items.push_back(std::move(item));
  }
  return items;
}

std::vector<ItemTypeEnum> GameGachaExtensions::ContentItemTypes(const GameGacha& gacha) {
  std::vector<ItemTypeEnum> types;
  // Unlike ContentItems, this keeps one entry for each content, with Max where there is no kind,
  // so positions match those of the content.
  for (const auto& content : gacha.Content()) types.push_back(ToItemType(*content));
  return types;
}

ItemTypeEnum GameBundleItemExtensions::ToItemType(const GameBundleItem& item) {
  if (item.Type == GameBundleItemType::ITEM) return ItemTypeOfId(item.Id);
  return item.Type == GameBundleItemType::CURRENCY ? ItemTypeEnum::CurrencyType : ItemTypeEnum::Gacha;
}

MissionRewardType GameBundleItemExtensions::ToMissionRewardType(const GameBundleItem& item) {
  // A gacha in a bundle gives Max, whereas a gacha item gives None, so neither value alone marks
  // the lack of a reward kind.
  if (item.Type == GameBundleItemType::GACHA) return MissionRewardType::Max;
  if (item.Type == GameBundleItemType::CURRENCY) return RewardTypeOfCurrency(item.Id);
  const auto wrapper = item.Item();
  return wrapper ? GameItemExtensions::ToMissionRewardType(*wrapper) : MissionRewardType::None;
}

ItemTypeEnum PackageItemExtensions::ToItemTypeEnum(const PackageEntity& item) {
  switch (item.Type()) {
    case GameDataType::GACHA: return ItemTypeEnum::Gacha;
    case GameDataType::CURRENCY: return ItemTypeEnum::CurrencyType;
    case GameDataType::ITEM: return ItemTypeOfId(item.id);
    default: return ItemTypeEnum::Max;
  }
}

MissionRewardType PackageItemExtensions::ToMissionRewardType(const PackageEntity& packageItem) {
  if (packageItem.Type() == GameDataType::CURRENCY) return RewardTypeOfCurrency(packageItem.id);
  // Only an item is looked up; a gacha ends as None, and so does an unknown id.
  const auto item = packageItem.Type() == GameDataType::ITEM ? GameData::Items()->Item(packageItem.id) : nullptr;
  return item ? RewardTypeOfName(item->Name()) : MissionRewardType::None;
}

std::optional<GameBundleItem> GameBundleExtensions::ItemOfType(const GameBundle& bundle, GameBundleItemType kind) {
  const auto found = std::ranges::find(bundle.Items, kind, &GameBundleItem::Type);
  // The content is copied, so the result stays valid after the bundle is gone.
  return found == bundle.Items.end() ? std::nullopt : std::optional(*found);
}

int GameBundleExtensions::ItemOfTypeCount(const GameBundle& bundle, GameBundleItemType kind) {
  return static_cast<int>(std::ranges::count(bundle.Items, kind, &GameBundleItem::Type));
}

std::vector<ItemTypeEnum> GameBundleExtensions::ContentItemTypes(const GameBundle& bundle) {
  std::vector<ItemTypeEnum> types;
  for (const GameBundleItem& item : bundle.Items) types.push_back(GameBundleItemExtensions::ToItemType(item));
  return types;
}

}  // namespace game
