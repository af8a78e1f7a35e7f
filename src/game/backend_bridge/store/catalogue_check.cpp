/*
 * Runs the backend catalogue through the game's own property decoding and turns what fails into
 * reports. CheckCatalogue fills a local catalogue from the SDK's data, then walks the currencies,
 * the items and the tabs, and each tab walks its entries. Items, tabs and entries each get a
 * PropertyCheck, which decodes named properties and asks for the texts and pictures they refer to.
 * Findings go to the one ContentCheck, under a place string that is built up on the way down.
 */
#include "game/backend_bridge/store/catalogue_check.h"

#include "game/app_core/util/extensions.h"
#include "game/backend_bridge/store/extended_tab.h"
#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

using Places = OrderedMap<std::string, std::string>;

// Checks the properties of one item, tab or entry.
class PropertyCheck {
 public:
  // Keeps references to the check and the properties, so both must outlive this object; the place
  // is its own copy.
  PropertyCheck(ContentCheck& check, const Json& properties, std::string where)
      : _check(check), _properties(properties), _where(std::move(where)) {}

  template <class T>
  T Read(std::string_view name) const {
    // Value-initialised, so an absent property gives a default T and no report. After a
    // FormatError the caller gets the value as far as it was filled.
    T value{};
    CheckingContext context(_check, _where);
    try {
      if (_properties.Has(name)) Codec<T>::Read(_properties[name], value, context);
    } catch (const FormatError& error) {
      _check.Report(_where, fmt::format("{}: {}", name, error.what()));
    }
    return value;
  }

  void Require(std::string_view kind, std::string_view name) const {
    if (!Extensions::IsNullOrEmptyOrNone(name)) _check.Require(_where, kind, name);
  }

 private:
  ContentCheck& _check;
  const Json& _properties;
  std::string _where;
};

void CheckItem(ContentCheck& check, const Places& places, const Item& item) {
  // An item can be listed in either section, so the gachas place is the fallback for a name that
  // items lacks.
  const std::string place = places.Get("items." + item.name, places.Get("gachas." + item.name));
  const PropertyCheck properties(check, item.properties, fmt::format("{}: {}", place, item.name));
  // Read for its reports alone; the value is dropped.
  properties.Read<ConsumableInfo>("consumableInfo");
  if (const auto tooltip = properties.Read<GachaInfo>("gachaInfo").GachaTooltip) {
    properties.Require("text", tooltip->TooltipTitleKey);
    properties.Require("text", tooltip->TooltipDescKey);
  }
}

void CheckEntry(ContentCheck& check, const std::string& tab, const Entry& entry) {
  // With a tab called Main at place P, an entry labelled L is reported under "P: shop.Main, L".
  const PropertyCheck properties(check, entry.properties, fmt::format("{}, {}", tab, entry.Label));
  properties.Read<SalePrerequisites>("salePrerequisites");
  const auto offer = properties.Read<StoreOffer>("storeOffer");
  for (const std::string& key : {entry.Label, offer.DescriptionKey, offer.SecondaryDescriptionKey})
    properties.Require("text", key);
  if (offer.SpecialOffer) properties.Require("text", offer.SpecialOffer->RibbonText);
  properties.Require("picture", offer.IconName);
}

void CheckTab(ContentCheck& check, const Places& places, const Tab& tab) {
  const std::string name = "shop." + tab.Name;
  const std::string where = fmt::format("{}: {}", places.Get(name), name);
  const PropertyCheck properties(check, tab.properties, where);
  properties.Require("text", properties.Read<std::string>("label"));
  // These reads go with the ones in ExtendedTab::Make: if a type changes there but not here, the
  // check no longer tests what the game decodes.
  properties.Read<CurrencyTypes>("activeIfEarnedCurrencyInLifetime");
  properties.Read<std::vector<std::string>>("focusIDs");
  properties.Read<std::vector<AvailableStores>>("availableInStore");
  properties.Read<SpecialOffersTabInfo>("specialOfferTab");
  for (const Entry& entry : tab.Entries) CheckEntry(check, where, entry);
}

}  // namespace

void CheckCatalogue(ContentCheck& check) {
  NexaroGameDataHelper catalogue;
  catalogue.Refresh(Nexaro::Instance()->GetNexaroGameDataFromSdk());
  const Places places = Slot<Content>().PlacesOf("backend");
  for (const auto& currency : catalogue.Currencies) {
    if (!EnumFromName<CurrencyTypes>(currency->name))
      check.Report(places.Get("currencies." + currency->name), "the game has no currency " + currency->name);
  }
  for (const auto& item : catalogue.Items) CheckItem(check, places, *item);
  for (const auto& tab : catalogue.Shop.Tabs) CheckTab(check, places, *tab);
}

}  // namespace game
