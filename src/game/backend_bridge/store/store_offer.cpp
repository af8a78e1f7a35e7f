/*
 * Gives a store offer its stock, its perk, its reward pop-up and the test of whether it may be
 * sold. Setup ties an offer to its entry and fetches the gacha or consumable data from the
 * bundle's first content. Stock is not kept in the offer: it is the limit less a purchase count
 * that lives in the player's profile under the offer's UniqueId. OfferRequirementsChecker combines
 * the entry's sale prerequisites with a check that the content suits the offer's type.
 */
#include "game/backend_bridge/store/store_offer.h"

#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/names/parser.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/profile/local_profile_data.h"
#include "game/store/pop_ups/store_pop_up_models.h"

namespace game {
namespace {

// The name of a content's item; empty for a currency.
std::string ItemNameOf(const GameBundleItem& content) {
  const auto item = content.Type == GameBundleItemType::CURRENCY ? nullptr : content.Item();
  return item ? item->Name() : "";
}

bool SellsOneEnergyItem(const GameBundle& bundle) {
  if (bundle.Items.size() != 1) return false;
  // A currency's empty name, or a name that is no ConsumableType, gives no value and so equals
  // none of the three below.
  const auto type = EnumFromName<ConsumableType>(ItemNameOf(bundle.Items.front()), true);
  return type == ConsumableType::EnergyNormal || type == ConsumableType::EnergySilver ||
         type == ConsumableType::EnergyGold;
}

}  // namespace

void StockOffer::Describe(Fields& fields) { FIELDS(fields, UniqueId, IsLimitedStock, StockLimit); }

// An offer without limited stock answers kMaxInt and does not touch the profile.
int StockOffer::StockLeft() const { return IsLimitedStock ? SaturatingSubtract(StockLimit, FetchStock()) : kMaxInt; }

int StockOffer::FetchStock() const {
  LocalProfileData& profile = Profile();
  // Older saves counted purchases in two other places.
  if (const int* bought = profile.EventStoreAmountBought.Find(UniqueId)) profile.StockOffers.Add(UniqueId, *bought);
  for (const auto& purchased : profile.IapsPurchasedData) {
    if (purchased->IapBundleId == UniqueId) profile.StockOffers.Add(UniqueId, purchased->TimesPurchased);
  }
  // Creates the count if there is none yet, so even this const read can change the profile.
  return profile.StockOffers.GetOrAdd(UniqueId);
}

void StockOffer::Purchase(const StoreOffer* offer) const {
  // For limited stock this also runs FetchStock, so the counts from older saves are considered
  // before the new purchase is added.
  if (StockLeft() <= 0) return;
  int& bought = Profile().StockOffers.GetOrAdd(UniqueId);
  bought = SaturatingAdd(bought, 1);

  const auto entry = offer ? offer->Entry() : nullptr;
  const auto tab = entry ? entry->ParentTab() : nullptr;
  if (const auto cycles = tab ? tab->SpecialOffersTabInfo : nullptr) {
    // The purchase is tied to the end of the running cycle: with 3 days per offer, a purchase 7
    // days after the start gets an end 9 days after it.
    Profile().SetBoughtOfferEndTimestamp(
        UniqueId, cycles->CurrentSpecialOfferStartDateTime() + cycles->DaysForSpecialOfferCycle());
  }
}

void StockOffer::IncreaseStock(int amount, bool ignoreStockLimit) const {
  if (!IsLimitedStock) return;
  const int bought = FetchStock();
  // Stock rises by lowering the purchase count: with a limit of 5 and 3 bought, an amount of 2
  // leaves 1 bought and 4 in stock. With none bought the count changes only if ignoreStockLimit is
  // set; it then becomes -2 and the stock 7.
  if (bought != 0 || ignoreStockLimit) Profile().StockOffers.Set(UniqueId, SaturatingSubtract(bought, amount));
}

void StoreOffer::Describe(Fields& fields) {
  FIELDS(fields, SpecialOffer, StockOffer, LimitedTimeOffer, DescriptionKey, SecondaryDescriptionKey, IconName,
         IconBundle, OfferType, IsEventStoreOffer);
}

void StoreOffer::Setup(const std::shared_ptr<ExtendedEntry>& entry) {
  _entry = entry;
  // GetBundleFromEntry has logged a missing bundle already, so the return below is silent. It also
  // skips RestorePerk, as does the return for a bundle without an item.
  const auto bundle = ExtendedEntryExtensions::IsBundle(*entry) ? EntryExtensions::GetBundleFromEntry(*entry) : nullptr;
  if (!bundle) return;
  if (OfferType == StoreOfferType::Recruitment || OfferType == StoreOfferType::Consumables) {
    const auto item = bundle->Items.empty() ? nullptr : bundle->Items.front().Item();
    if (!item) return GameLog::LogErrorFormat("The bundle {0} holds no item for its offer", bundle->Name());
    if (OfferType == StoreOfferType::Recruitment) {
      GachaOffer = GameItemExtensions::GachaInfo(*item);
    } else {
      ConsumableOffer = GameItemExtensions::ConsumableInfo(*item);
    }
  }
  RestorePerk();
}

GamePerks StoreOffer::ComputePerk() const {
  // The first two types decide the perk by themselves; only consumables need the entry and its
  // bundle, because the perk is limited to a single energy item.
  if (OfferType == StoreOfferType::Recruitment) return GamePerks::SupplyDiscount;
  if (OfferType == StoreOfferType::Departments) return GamePerks::LowerDepartmentBuildCost;
  const auto entry = Entry();
  if (OfferType != StoreOfferType::Consumables || !entry || !ExtendedEntryExtensions::IsBundle(*entry))
    return GamePerks::None;
  const auto bundle = EntryExtensions::GetBundleFromEntry(*entry);
  return bundle && SellsOneEnergyItem(*bundle) ? GamePerks::AdditionalEnergyOnSupplies : GamePerks::None;
}

std::shared_ptr<StoreOffer> StoreOffer::GetPerkOffer(GamePerks perkId) const {
  // The perk is set on a copy, so the offer that the store shares with others keeps its own
  // PerksId.
  auto copy = std::make_shared<StoreOffer>(*this);
  copy->PerksId = perkId;
  return copy;
}

Json StoreOffer::GetProperty(std::string_view property) const {
  const auto entry = Entry();
  // Reads the raw property from the entry, which also reaches values that the offer does not
  // decode.
  return entry ? entry->properties["storeOffer"][property] : Json();
}

std::shared_ptr<StoreRewardPopUpModel> StoreOfferExtensions::ToStoreRewardModel(const StoreOffer& offer) {
  auto model = std::make_shared<StoreRewardPopUpModel>();
  // Without an entry the model keeps its default title and id, while the texts and icon still come
  // from the offer.
  if (const auto entry = offer.Entry()) {
    model->titleTextKey = entry->Label;
    model->zeltId = entry->Id;
  }
  model->descriptionTextKey = offer.DescriptionKey;
  model->iconName = offer.IconName;
  model->iconBundle = offer.IconBundle;
  return model;
}

OfferRequirementsChecker::OfferRequirementsChecker(std::shared_ptr<StoreOffer> offer) : _offer(std::move(offer)) {
  // The offer must not be null. The prerequisites are read once here, so a checker does not see
  // later changes to the entry.
  if (const auto entry = _offer->Entry()) _prerequisites = EntryExtensions::GetSalePrerequisites(*entry);
}

bool OfferRequirementsChecker::MeetsRequirements(const GameBundle& bundle) const {
  // Applies to every type below, so even an Ad offer needs its prerequisites met and a bundle of
  // exactly one content.
  if (!MeetsPrerequisites() || bundle.Items.size() != 1) return false;
  const GameBundleItem& content = bundle.Items.front();
  const std::string name = ItemNameOf(content);
  ConsumableType consumable{};
  switch (_offer->OfferType) {
    // A Departments offer must also fit the active hospital and what the player owns there;
    // DepartmentUnlock is content with a valid department name.
    case StoreOfferType::Departments: return Parser::MatchesDepartmentName(name) && MeetsDepartmentRequirements(name);
    case StoreOfferType::Consumables: return Parser::MatchesConsumableInfo(name, consumable);
    case StoreOfferType::Recruitment: return content.Type == GameBundleItemType::GACHA;
    case StoreOfferType::Currencies: return content.Type == GameBundleItemType::CURRENCY;
    case StoreOfferType::Staff: return Design().StaffConfigurationDataMap.Contains(name);
    case StoreOfferType::DepartmentUnlock: return Parser::MatchesDepartmentName(name);
    case StoreOfferType::Ad: return true;
    default: return false;
  }
}

bool OfferRequirementsChecker::MeetsRequirements(const Package& package) const {
  // Packages can be sold only as Currencies offers, and an empty one is refused.
  return MeetsPrerequisites() && !package.Entities.empty() && _offer->OfferType == StoreOfferType::Currencies;
}

bool OfferRequirementsChecker::MeetsDepartmentRequirements(std::string_view departmentName) const {
  std::string namedHospital;
  DepartmentType type{};
  int instance = 0;
  if (!Parser::MatchesDepartmentInfo(departmentName, namedHospital, type, instance)) {
    GameLog::LogErrorFormat("Non matching department name for department name {0}", departmentName);
    return false;
  }
  const auto hospital = ActiveHospital();
  if (!hospital) return false;
  if (const auto row = Design().RoomsTypeDataMap.Get(type)) {
    const int owned = Profile().GetOwnedRoomAmount(type, hospital->hospitalId);
    // Normally only the next instance passes: with 2 owned and 5 reputation limits, 3 passes, 4 is
    // too far ahead and 2 is already owned. An owned instance passes again once it reaches the
    // number of limits, as 2 does when there are 2 limits.
    if (instance > owned + 1 || (instance <= owned && instance < std::ssize(row->reputationlimits))) return false;
  }
  // Without a row for the type the instance is not checked, and these two tests alone decide.
  return DepartmentsHelper::IsDepartmentAvailableInHospital(type, hospital->hospitalId) &&
         !Profile().IsDepartmentLocked(type);
}

}  // namespace game
