/*
 * Turns the backend's catalogue text into records of currencies, items, bundles and shop tabs, and
 * looks them up. Each Describe ties members to the keys of the JSON, and Refresh reads the four
 * lists through them. The getters then search those lists from the front. Pictures are the
 * exception: their paths come from the SDK object, not from the catalogue.
 */
#include "game/maker_sdk/data/catalogue.h"

#include "game/maker_sdk/json_helper.h"
#include "game/maker_sdk/nexaro.h"

namespace game {

GameDataType GameDataTypeOf(std::string_view text) {
  return EnumFromName<GameDataType>(text).value_or(GameDataType::UNKNOWN);
}

std::string Currency::GetImagePath() const {
  std::string path = Nexaro::Instance()->GetImagePath(imageUrl);
  // The request brings nothing back to this call, so the caller has to ask for the path again
  // later. Each call that finds no path makes another request.
  if (path.empty()) Nexaro::Instance()->RequestImage(imageUrl, id, "currency");
  return path;
}

void Currency::Describe(Fields& fields) {
  FIELDS(fields, id, name, type, imageUrl, displayName, displayDescription, limit);
}

void GachaEntity::Describe(Fields& fields) { FIELDS(fields, id, type, amount, weight, position, imageUrl); }

void Item::Describe(Fields& fields) {
  FIELDS(fields, id, name, type, reportingName, displayName, displayDescription, isGacha, properties, limit, isUnique);
  // FIELDS uses the member's own name as the key. Where the two differ, as with "content" for
  // entities, the key is given by hand, and renaming it would break the reading.
  fields.Add("imageUrl", ImageUrl);
  fields.Add("content", entities);
}

void BundlePrice::Describe(Fields& fields) {
  fields.Add("currencyId", CurrencyId);
  fields.Add("value", Value);
}

void BundleEntity::Describe(Fields& fields) {
  fields.Add("id", Id);
  fields.Add("type", type);
  fields.Add("amount", Amount);
}

void Bundle::Describe(Fields& fields) {
  fields.Add("id", Id);
  fields.Add("name", Name);
  fields.Add("prices", Prices);
  fields.Add("items", Entities);
  fields.Add("imageUrl", imageURL);
  FIELDS(fields, displayName, displayDescription, properties);
}

void ImageEntry::Describe(Fields& fields) {
  fields.Add("name", Name);
  fields.Add("imageUrl", ImageUrl);
}

void Entry::Describe(Fields& fields) {
  fields.Add("id", Id);
  fields.Add("label", Label);
  fields.Add("position", Position);
  fields.Add("imageEntries", ImageEntries);
  FIELDS(fields, type, properties);
}

void Tab::Describe(Fields& fields) {
  fields.Add("name", Name);
  fields.Add("entries", Entries);
  fields.Add("imageEntries", ImageEntries);
  FIELDS(fields, properties);
}

void NexaroGameDataHelper::Refresh(std::string_view text) {
  // Parsing comes before any assignment, so text that fails here leaves the old lists in place.
  const Json catalogue = JsonHelper::ParseObject(text);
  Currencies = JsonHelper::ReadEach<Currency>(catalogue["currencies"]);
  Items = JsonHelper::ReadEach<Item>(catalogue["items"]);
  Bundles = JsonHelper::ReadEach<Bundle>(catalogue["bundles"]);
  Shop.Tabs = JsonHelper::ReadEach<Tab>(catalogue["shop"]);
  // Set last, so the first catalogue counts as received only after all four lists have been read.
  _received = true;
}

// Gives the first record with the id, or null. The shared pointer keeps that record alive for the
// caller even after a Refresh has replaced the list.
std::shared_ptr<const Currency> NexaroGameDataHelper::GetCurrency(int currencyId) const {
  const auto found = std::ranges::find(Currencies, currencyId, &Currency::id);
  return found == Currencies.end() ? nullptr : *found;
}

std::shared_ptr<const Bundle> NexaroGameDataHelper::GetBundle(int bundleId) const {
  const auto found = std::ranges::find(Bundles, bundleId, &Bundle::Id);
  return found == Bundles.end() ? nullptr : *found;
}

// Copies the pointers, not the items, in catalogue order; the result is empty if no item is a
// gacha.
std::vector<std::shared_ptr<const Item>> NexaroGameDataHelper::GetAllGachas() const {
  std::vector<std::shared_ptr<const Item>> gachas;
  std::ranges::copy_if(Items, std::back_inserter(gachas), &Item::isGacha);
  return gachas;
}

}  // namespace game
