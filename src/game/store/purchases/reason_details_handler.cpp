/*
 * Turns what a bundle holds into one reason text. A gacha in the bundle decides alone: its content
 * kinds are tried in order, and the bundle's other items are not looked at even if none of those
 * kinds gives a text. Without a gacha, the bundle's items are tried in order and the first that
 * yields a text wins. An offer is answered through its bundle, and one without a bundle gives the
 * empty text.
 */
#include "game/store/purchases/reason_details_handler.h"

#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/names/item_properties.h"
#include "game/backend_bridge/names/parser.h"
#include "game/content_data/rows/department_enums.h"
#include "game/store/store_support.h"

namespace game {

namespace {

std::string GachaText(ItemTypeEnum kind, bool premium) {
  switch (kind) {
    case ItemTypeEnum::StaffCard:
      return premium ? Constants::REASON_STAFF_PURCHASE_PREMIUM : Constants::REASON_STAFF_PURCHASE_NORMAL;
    case ItemTypeEnum::TrainingItem:
    case ItemTypeEnum::DirectTrainingCardItem:
      return premium ? Constants::REASON_TRAINING_PURCHASE_PREMIUM : Constants::REASON_TRAINING_PURCHASE_NORMAL;
    case ItemTypeEnum::ConsumableItem:
    case ItemTypeEnum::CurrencyType: return Constants::REASON_CONSUMABLE;
    case ItemTypeEnum::ResearchResourceType: return Constants::REASON_RESEARCH;
    case ItemTypeEnum::DepartmentSkin:
      return premium ? Constants::REASON_PREMIUM_GACHA_SKINS : Constants::REASON_GACHA_SKINS;
    case ItemTypeEnum::DepartmentInstance: return Constants::REASON_DEPARTMENT;
    default: return "";
  }
}

// The item's name has to parse as a department before the type counts. The parser fills all three
// locals, but only the type matters here.
bool IsExpansionFloor(const GameBundleItem& content) {
  std::string hospitalId;
  DepartmentType type{};
  int instance = 0;
  return Parser::MatchesDepartmentInfo(content.Item()->Name(), hospitalId, type, instance) &&
         type == DepartmentType::EXPANSION_FLOOR;
}

// Staff and training items get other texts here than inside a gacha. Kinds without a case of their
// own borrow the gacha's texts with premium off, so a DepartmentSkin gives REASON_GACHA_SKINS.
std::string BundleText(const GameBundleItem& content) {
  switch (const ItemTypeEnum kind = GameBundleItemExtensions::ToItemType(content)) {
    case ItemTypeEnum::StaffCard: return Constants::REASON_UNIQUE_STAFF;
    case ItemTypeEnum::TrainingItem:
    case ItemTypeEnum::DirectTrainingCardItem: return Constants::REASON_CONSUMABLE;
    case ItemTypeEnum::DepartmentInstance:
      return IsExpansionFloor(content) ? Constants::REASON_HOSPITAL_EXPANSION : Constants::REASON_DEPARTMENT;
    default: return GachaText(kind, false);
  }
}

}  // namespace

std::string ReasonDetailsHandler::Fetch(const GameBundle& bundle) {
  const auto box = GameBundleExtensions::ItemOfType(bundle, GameBundleItemType::GACHA);
  if (const auto gacha = box ? box->Gacha() : nullptr) {
    const auto info = GameGachaExtensions::GachaInfo(*gacha);
    // A gacha without info counts as not premium.
    const bool premium = info && info->GachaRank != GachaRank::NORMAL;
    for (const ItemTypeEnum kind : GameGachaExtensions::ContentItemTypes(*gacha)) {
      if (std::string text = GachaText(kind, premium); !text.empty()) return text;
    }
    return "";
  }
  for (const GameBundleItem& content : bundle.Items) {
    if (std::string text = BundleText(content); !text.empty()) return text;
  }
  return "";
}

std::string ReasonDetailsHandler::Fetch(const StoreOffer& offer) {
  const auto bundle = store::BundleOf(offer);
  return bundle ? Fetch(*bundle) : "";
}

}  // namespace game
