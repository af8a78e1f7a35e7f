/*
 * Builds the screens that list what a gacha can give and how likely each group is. The model picks
 * the scene by the number of groups, and the controller's InitSequence writes the titles, calls
 * FillGachaContent and fades the panel in. The plain controller puts item pictures straight into
 * the content, while the scrolling one creates a headed block per group. Both get their odds from
 * GachaChance, which adds the player's perk when the text is made.
 */
#include "game/store/gacha/gacha_information.h"

#include "engine/ui/canvas.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/names/item_properties.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/boosts/perks_helper.h"
#include "game/store/store_support.h"

namespace game {

namespace {

std::string ShownChance(const GachaChance& chance) {
  return chance.Text(PerksHelper::GetPerkBonus(GamePerks::ChanceFindGoldStaffMember, ""));
}

void AddItems(const GachaItemCollectionEntry& row, const GachaChance& chance, const Template& prefab,
              const Ref<Object>& parent) {
  for (size_t i = 0; i < row.itemimagepaths.size(); ++i) {
    // Pictures and amounts are matched by position. With three pictures and two amounts, two items
    // appear and the third is logged instead of reading past the end.
    if (i >= row.itemamount.size())
      return GameLog::LogError("Too few amounts in the collection " + row.gachaitemcollectionid);
    const auto presenter = Instantiate<TooltipItemPresenter>(prefab, parent);
    LoadPicture(presenter->ImagePresenter, row.itemimagepaths[i], "");
    presenter->Initialize(row.itemamount[i], chance);
  }
}

}  // namespace

StoreGachaScrolleableInformationModel::StoreGachaScrolleableInformationModel(
    std::shared_ptr<const StoreOfferGachaTooltip> tooltip, std::string hospitalId)
    : SceneModel(tooltip->GachaTooltipItems.size() > 1 ? SceneIndexEnum::StoreGachaInformationVerticalScroll
                                                       : SceneIndexEnum::StoreGachaInformationNoScroll),
      GachaTooltipData(std::move(tooltip)),
      HospitalID(std::move(hospitalId)) {}

GachaChance GachaChance::Of(const StoreGachaTooltipItem& group, const StoreOfferGachaTooltip& tooltip) {
  const int golden = CountIf(tooltip.GachaTooltipItems, &StoreGachaTooltipItem::IsGolden);
  // The values follow the field order of GachaChance. Five groups with one golden give a golden
  // count of 1 and 4 others.
  return {group.Percentage, group.IsGolden, golden, static_cast<int>(tooltip.GachaTooltipItems.size()) - golden};
}

std::string GachaChance::Text(float perkBonus) const {
  float shown = percentage;
  if (goldenAmount > 0 && isGolden) {
    shown += perkBonus * 100;
  } else if (goldenAmount > 0) {
    // The others share equally what the golden groups gain, so the total stays the same. With a
    // bonus of 0.02, one golden group at 10 and four others at 22.5, the golden one shows 12% and
    // each other 22%. The divisor is not zero for a chance made by Of, because a group that is not
    // golden counts among the others.
    shown -= perkBonus * 100 * static_cast<float>(goldenAmount) / static_cast<float>(othersAmount);
  }
  return FormatNumber(shown, "##.##") + "%";
}

void TooltipItemPresenter::Describe(Fields& fields) {
  Component::Describe(fields);
  fields.Add("_imagePresenter", ImagePresenter);
  OPTIONAL_FIELDS(fields, _amountPresenter, _percentagePresenter);
}

void TooltipItemPresenter::Initialize(int amount, const GachaChance& chance) {
  // A negative percentage means that no chance is shown beside the item.
  WriteLabel(_percentagePresenter, chance.percentage >= 0 ? ShownChance(chance) : "");
  WriteLabel(_amountPresenter, std::to_string(amount));
}

void TooltipStaffPresenter::Describe(Fields& fields) {
  Component::Describe(fields);
  fields.Add("_imagePresenter", ImagePresenter);
  OPTIONAL_FIELDS(fields, _goldenRank, _silverRank, _normalRank);
}

void TooltipStaffPresenter::Initialize(CustomStaffRank rank) {
  using enum CustomStaffRank;
  ShowPart(_goldenRank, rank == GOLD_SMALL || rank == GOLD_BIG);
  ShowPart(_silverRank, rank == SILVER_SMALL || rank == SILVER_BIG);
  ShowPart(_normalRank, rank == NORMAL_SMALL || rank == NORMAL_BIG);
  // The range check relies on the enum order, with the gold ranks first and NONE after the real
  // ones. It runs after the badges are set, so a bad rank has already hidden them all when it
  // throws.
  if (rank < GOLD_SMALL || rank >= NONE) throw std::out_of_range("No badge for the rank " + EnumName(rank));
}

void TooltipItemCollectionPresenter::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _percentageText, _percentageGradient, _itemPresenterParent, _itemPresenterPrefab,
         _staffPresenterPrefab);
}

void TooltipItemCollectionPresenter::Initialize(const std::string& collectionID, const GachaChance& chance) {
  // The heading is written before the lookup, so an unknown collection still shows its chance
  // above an empty block.
  _percentageText->SetText(ShownChance(chance));
  _percentageGradient->SetEnabled(chance.isGolden);
  const auto row = Design().GachaItemCollectionData.Get(collectionID);
  if (!row) return;
  // The heading already carries the group's chance, so -1 keeps it from being repeated on each
  // item.
  if (!row->isstaff) return AddItems(*row, {.percentage = -1}, _itemPresenterPrefab, _itemPresenterParent);

  for (const std::string& staffId : row->stafftoshow) {
    const auto staff = Design().StaffConfigurationDataMap.Get(staffId);
    if (!staff) {
      GameLog::LogErrorFormat("The collection {0} shows the unknown staff member {1}", collectionID, staffId);
      // One unknown member is skipped and the rest of the collection still appears.
      continue;
    }
    const auto presenter = Instantiate<TooltipStaffPresenter>(_staffPresenterPrefab, _itemPresenterParent);
    LoadPicture(presenter->ImagePresenter, staff->staffcollectioniconname, staff->efficiencyiconabpackage);
    // The rank comes from the collection's row, so all its staff wear the same badge.
    presenter->Initialize(Constants::ParseEnum<TooltipStaffPresenter::CustomStaffRank>(row->customstaffrank));
  }
}

void StoreGachaInformationController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _title, _description, _ratesTitle, _contentParent, _presenterPrefab, _containerPanel);
}

void StoreGachaInformationController::OnCreate() {
  if (!_containerPanel) return GameLog::LogErrorFormat("Missing _containerPanel {0}", "CanvasGroup");
  // The panel starts invisible so that it is not seen half filled before InitSequence fades it in.
  _containerPanel->alpha = 0;
}

Routine StoreGachaInformationController::InitSequence(std::shared_ptr<SceneModel> model) {
  // A second run would add the same content again.
  if (IsInitialized) co_return;
  sceneModel = model;
  if (const auto odds = std::dynamic_pointer_cast<StoreGachaScrolleableInformationModel>(model)) {
    store::WriteTerm(_title, odds->GachaTooltipData->TooltipTitleKey);
    store::WriteTerm(_description, odds->GachaTooltipData->TooltipDescKey);
    store::WriteTerm(_ratesTitle, "Store/Tooltip_Rate_Title");
    FillGachaContent(*odds->GachaTooltipData);
  }
  // Set before the fade, so the scrolling controller accepts the back action while the panel is
  // still appearing. A model of another type also gets here, with the texts left unfilled.
  IsInitialized = true;
  co_await store::FadeIn(_containerPanel);
}

void StoreGachaInformationController::FillGachaContent(const StoreOfferGachaTooltip& tooltip) {
  for (const StoreGachaTooltipItem& group : tooltip.GachaTooltipItems) {
    const auto row = Design().GachaItemCollectionData.Get(group.GachaItemCollectionID);
    // Groups with an unknown collection are left out, though Of still counts them when sharing out
    // the perk.
    if (row) AddItems(*row, GachaChance::Of(group, tooltip), _presenterPrefab, _contentParent);
  }
}

void StoreGachaScrolleableInformationController::FillGachaContent(const StoreOfferGachaTooltip& tooltip) {
  for (const StoreGachaTooltipItem& group : tooltip.GachaTooltipItems) {
    // Each block looks up its own collection, so no row is needed here.
    Instantiate<TooltipItemCollectionPresenter>(_presenterPrefab, _contentParent)
        ->Initialize(group.GachaItemCollectionID, GachaChance::Of(group, tooltip));
  }
}

// It may lie over the billboard's pop-up, which must stay open.
void StoreGachaScrolleableInformationController::OnBackTransition() {
  // Going back is ignored until the content is ready and while scenes cannot change, so repeated
  // presses do not stack transitions.
  if (!IsInitialized || !Scenes().IsAvailableForTransition()) return;
  if (Scenes().IsAnyAdditiveSceneActive()) {
    Scenes().CloseCurrentAdditiveScene();
  } else {
    Scenes().BackToLastScene();
  }
}

}  // namespace game
