/*
 * Authored JSON becomes the records, lookup tables and finished texts of the backend's content.
 * ReadFiles merges the folder's files into one object, and the constructor has a Reader turn such
 * an object into content. Sections are read in order of dependence: goods first, then the bundles
 * and packages made of them, then the promotions, shop tabs and pages that name those. A malformed
 * entry is noted in `problems` and the reading goes on with the next one.
 */
#include "providers/local/backend/backend_content.h"

#include "engine/base/content.h"
#include "engine/base/date_time.h"
#include "engine/base/slot.h"

namespace providers {

using namespace engine;

namespace {

using Keys = std::initializer_list<std::string_view>;

// Derived ids stay clear of the small ones that content gives by hand.
constexpr uint32_t kFirstDerivedId = 100'000;
// The largest derived id is 100,000 + 1,999,999,999 = 2,000,099,999, which still fits an int.
constexpr uint32_t kDerivedIds = 2'000'000'000;

// The id depends on nothing but the section and the name, so it stays the same when entries are
// added or reordered. Renaming an entry changes it, unless the content gives an id by hand.
int DeriveId(std::string_view section, std::string_view name) {
  uint32_t hash = 2'166'136'261;  // FNV-1a.
  for (const char byte : fmt::format("{}/{}", section, name))
    hash = (hash ^ static_cast<unsigned char>(byte)) * 16'777'619;
  return static_cast<int>(kFirstDerivedId + hash % kDerivedIds);
}

// Zero is accepted; what it means is left to the field that is read.
int Count(const Json& value) {
  const int count = FromJson<int>(value);
  if (count < 0) throw FormatError(fmt::format("{} is negative", count));
  return count;
}

int64_t DateOf(const Json& value) {
  const auto date = DateTime::Parse(value.Text());
  if (!date) throw FormatError(fmt::format("{} is not a date", value.Dump()));
  return date->ToUnixMilliseconds();
}

// Throws at the first key in neither list, so a misspelt key is reported instead of being ignored.
void RequireKeys(const Json& source, Keys known, Keys alsoKnown = {}) {
  for (const auto& [key, value] : MembersOf(source)) {
    if (std::ranges::count(known, key) + std::ranges::count(alsoKnown, key) == 0)
      throw FormatError("unknown key " + key);
  }
}

// The free-form properties, and those that may be written beside them.
Json PropertiesOf(const Json& source, Keys direct) {
  // Works on a copy, and a key written beside "properties" takes precedence over the same key
  // inside it.
  Json properties = source.Has("properties") ? source["properties"] : Json::Object();
  for (const std::string_view key : direct) {
    if (source.Has(key)) properties.Set(key, source[key]);
  }
  return properties;
}

Json SortedBy(std::string_view key, Json list) {
  // The sort is stable, so entries with equal numbers keep the order in which they were written.
  std::ranges::stable_sort(list.Items(), {}, [key](const Json& item) { return item[key].AsInt(); });
  return list;
}

template <class Entries>
Json RecordsOf(const Entries& entries) {
  Json records = Json::Array();
  for (const auto& [key, entry] : entries) {
    // The tables by id hold pointers to the goods, while the other tables hold the entries
    // themselves.
    if constexpr (std::is_pointer_v<std::remove_cvref_t<decltype(entry)>>) {
      records.Push(entry->record);
    } else {
      records.Push(entry.record);
    }
  }
  return records;
}

// Walks both objects and reports each value that differs, with its path, for example "b.json:
// items.gem.limit has another value in an earlier file". Equal values are no conflict, and neither
// are two arrays, whatever they hold.
void FindConflicts(const Json& merged, const Json& added, const std::string& path,
                   std::vector<std::string>& conflicts) {
  for (const auto& [key, value] : added.Members()) {
    const Json* earlier = merged.Find(key);
    if (!earlier || (earlier->IsArray() && value.IsArray())) continue;
    if (earlier->IsObject() && value.IsObject()) {
      FindConflicts(*earlier, value, path + key + ".", conflicts);
    } else if (*earlier != value) {
      conflicts.push_back(path + key + " has another value in an earlier file");
    }
  }
}

// Turns the authored form into the backend's records.
class Reader {
 public:
  Reader(const Json& source, BackendContent& content) : _source(source), _content(content) {}

  void ReadAll() {
    Try("content", [&] {
      RequireKeys(_source, {"currencies", "items", "gachas", "bundles", "packages", "promotions", "shop", "config",
                            "sdkConfig", "splashes", "dailyRewards", "rewardTokens", "pages", "accounts"});
    });
    Each("currencies", [&](auto& name, auto& source) { ReadGood(Good::Kind::Currency, name, source); });
    Each("items", [&](auto& name, auto& source) { ReadGood(Good::Kind::Item, name, source); });
    // Gachas follow currencies and items because each draw looks its good up by name. For the same
    // reason a currency has to be read before a good that is priced in it.
    Each("gachas", [&](auto& name, auto& source) { ReadGood(Good::Kind::Gacha, name, source); });
    Each("bundles", [&](auto& name, auto& source) { ReadBundle(name, source); });
    Each("packages", [&](auto& name, auto& source) { ReadPackage(name, source); });
    Each("promotions", [&](auto& name, auto& source) { ReadPromotion(name, source); });
    Each("shop", [&](auto& name, auto& source) { ReadTab(name, source); });
    Each("splashes", [&](auto& name, auto& source) { _content.splashes.Add(name, PageOf(source)); });
    Each("pages", [&](auto& name, auto& source) { _content.pages.Add(name, PageOf(source)); });
    Each("rewardTokens", [&](auto& name, auto& source) { _content.rewardTokens.Add(name, AmountsOf(source)); });
    Each("accounts", [&](auto& name, auto& source) {
      RequireKeys(source, {"balances", "deviceModel"});
      _content.accounts.Add(name, {AmountsOf(source["balances"]), source["deviceModel"].Text()});
    });
    for (const Json& day : _source["dailyRewards"].Items()) {
      // A day that cannot be read is left out, so the days after it move up by one.
      Try("dailyRewards", [&] { _content.dailyRewards.push_back(AmountsOf(day)); });
    }
    _content.config = _source["config"];
    _content.sdkConfig = _source["sdkConfig"];
    // Both texts are written once, after every section has been read. They are snapshots: a record
    // that changes later does not change them.
    _content.packagesText = RecordsOf(_content.packages).Dump();
    _content.catalogueText = Json::Object()
                                 .Set("currencies", RecordsOf(_content.currenciesById))
                                 .Set("items", RecordsOf(_content.itemsById))
                                 .Set("bundles", RecordsOf(_content.bundles))
                                 .Set("shop", SortedBy("order", std::move(_tabs)))
                                 .Dump();
  }

 private:
  // Only a FormatError is caught; other exceptions pass through to whoever constructs the content.
  // Nothing is rolled back, so whatever `read` had stored before it threw remains.
  void Try(const std::string& where, const std::function<void()>& read) {
    try {
      read();
    } catch (const FormatError& error) {
      _content.problems.push_back(fmt::format("{}: {}", where, error.what()));
    }
  }

  void Each(std::string_view section, const std::function<void(const std::string&, const Json&)>& read) {
    for (const Json::Member& member : _source[section].Members()) {
      Try(fmt::format("{}.{}", section, member.name), [&] { read(member.name, member.value); });
    }
  }

  // Ids are unique within a space only: an item and a bundle may both be 7, two bundles may not.
  // Zero is refused. A derived id that happens to be taken is reported like one given twice by
  // hand. The set keeps views of the space names, so callers must pass text that outlives the
  // reader, such as literals.
  int ClaimId(std::string_view space, const std::string& name, const Json& source) {
    const int id = source.Has("id") ? Count(source["id"]) : DeriveId(space, name);
    if (id == 0 || !_ids.emplace(space, id).second) throw FormatError(fmt::format("the id {} is not free", id));
    return id;
  }

  // The pointer leads into the content's own table and is kept in amounts and draws, so a good
  // must stay in place once others refer to it.
  const Good* GoodNamed(std::string_view name) const {
    if (const Good* good = _content.goods.Find(name)) return good;
    throw FormatError(fmt::format("no currency or item is named {}", name));
  }

  Amounts AmountsOf(const Json& source) const {
    Amounts amounts;
    for (const auto& [name, amount] : MembersOf(source)) amounts.push_back({GoodNamed(name), Count(amount)});
    return amounts;
  }

  Amounts PriceOf(const Json& source) const {
    Amounts price = AmountsOf(source);
    for (const Amount& part : price) {
      if (!part.good->IsCurrency()) throw FormatError(part.good->name + " is no currency");
    }
    return price;
  }

  // The bundle or the package that an entry or a promotion names.
  const Product* ProductOf(const Json& source) const {
    // If both keys are written, the package wins.
    const bool isPackage = source.Has("package");
    const std::string& name = source[isPackage ? "package" : "bundle"].Text();
    if (const Product* product = (isPackage ? _content.packages : _content.bundles).Find(name)) return product;
    throw FormatError(fmt::format("no {} is named \"{}\"", isPackage ? "package" : "bundle", name));
  }

  // Builds the part that the records of goods, bundles and packages share. Keys listed in
  // `properties` may stand directly in the source and are moved under "properties"; those in `own`
  // are merely allowed, and the caller adds them to the record itself. An icon is accepted too,
  // but does not enter the record.
  static Json ListedRecord(int id, const std::string& name, const Json& source, Keys own, Keys properties = {}) {
    Json rest = source;
    for (const std::string_view key : properties) rest.Remove(key);
    RequireKeys(rest, {"id", "displayName", "displayDescription", "imageUrl", "icon", "properties"}, own);
    Json record = Json::Object({{"id", id}, {"name", name}, {"properties", PropertiesOf(source, properties)}});
    for (const std::string_view key : {"displayName", "displayDescription", "imageUrl"}) {
      if (source.Has(key)) record.Set(key, source[key]);
    }
    return record;
  }

  static std::string DisplayNameOf(const std::string& name, const Json& source) {
    return source.Has("displayName") ? source["displayName"].Text() : name;
  }

  void ReadGood(Good::Kind kind, const std::string& name, const Json& source) {
    // Currencies, items and gachas share one set of names, because a price or a gift names a good
    // without saying its kind.
    if (_content.goods.Contains(name)) throw FormatError("the name is taken");
    Good good{.kind = kind,
              .name = name,
              .displayName = DisplayNameOf(name, source),
              .icon = source["icon"].Text(),
              .initialValue = Count(source["initialValue"]),
              .limit = Count(source["limit"])};
    // Gachas take their ids from the item space, since they are listed with the items below.
    good.id = ClaimId(good.IsCurrency() ? "currency" : "item", name, source);
    good.record = ListedRecord(good.id, name, source, {"initialValue", "limit", "price", "draws"},
                               {"consumableInfo", "gachaInfo", "DepartmentCosts", "PrerequisitesData"});
    good.record.Set("initialValue", good.initialValue).Set("limit", good.limit);
    // Done before the gacha is stored, so one without a single valid draw never enters the
    // content.
    if (kind == Good::Kind::Gacha) ReadDraws(source["draws"], good);

    // The table by id must point at the stored good, not at the local one that has been moved
    // from.
    const Good& added = _content.goods.Set(name, std::move(good));
    (added.IsCurrency() ? _content.currenciesById : _content.itemsById).Add(added.id, &added);
    // A good with a price is sold through a bundle of the same name that gives one of it. An item
    // "gem" with the price {"coin": 50} makes a bundle "gem" that costs 50 coin. An id given by
    // hand is passed on to the bundle; otherwise the bundle derives its own. If the bundle fails,
    // the good itself stays.
    if (source.Has("price")) {
      Json bundle = Json::Object(
          {{"displayName", added.displayName}, {"price", source["price"]}, {"gives", Json::Object({{name, 1}})}});
      if (source.Has("id")) bundle.Set("id", added.id);
      ReadBundle(name, bundle);
    }
  }

  void ReadDraws(const Json& draws, Good& gacha) {
    Json content = Json::Array();
    for (const Json& draw : draws.Items()) {
      // Each draw has its own Try, so a bad one is reported and the others are kept.
      Try("gachas." + gacha.name, [&] {
        const std::vector<Json>& parts = draw.Items();
        if (parts.size() != 3) throw FormatError("a draw is [name, amount, weight]");
        const Good::Draw read{GoodNamed(parts[0].Text()), Count(parts[1]), Count(parts[2])};
        if (read.good->kind == Good::Kind::Gacha) throw FormatError("a gacha cannot yield a gacha");
        // The position counts the draws kept so far: if the second of three is bad, the others get
        // 0 and 1. Both lists grow together after the last check, so a position is also the index
        // in gacha.draws.
        content.Push(ToLines({{read.good, read.amount}})
                         .Items()[0]
                         .Set("weight", read.weight)
                         .Set("position", static_cast<int>(gacha.draws.size())));
        gacha.draws.push_back(read);
      });
    }
    if (gacha.draws.empty()) throw FormatError("it has no draws");
    gacha.record.Set("isGacha", true).Set("content", std::move(content));
  }

  // Serves the authored bundles and also those that ReadGood makes for goods with a price. The
  // latter come first, so an authored bundle of the same name is refused.
  void ReadBundle(const std::string& name, const Json& source) {
    if (_content.bundles.Contains(name)) throw FormatError("an item with a price has already made this bundle");
    Product bundle{ClaimId("bundle", name, source), name, DisplayNameOf(name, source), PriceOf(source["price"]),
                   AmountsOf(source["gives"])};
    // Reported without throwing, so the bundle is still added. A free one has to say so with a
    // price of 0 in some currency.
    if (bundle.price.empty()) _content.problems.push_back(fmt::format("bundles.{}: it has no price (0 is free)", name));
    Json prices = Json::Array();
    for (const auto& [currency, value] : bundle.price)
      prices.Push(Json::Object({{"currencyId", currency->id}, {"value", value}}));
    bundle.record = ListedRecord(bundle.id, name, source, {"price", "gives"});
    bundle.record.Set("prices", std::move(prices)).Set("items", ToLines(bundle.gives));
    const Product& added = _content.bundles.Set(name, std::move(bundle));
    _content.bundlesById.Add(added.id, &added);
  }

  // Unlike a bundle, a package has no price in currencies: that field stays empty, and "price" is
  // an unknown key here. Its record also carries the name as "packageId".
  void ReadPackage(const std::string& name, const Json& source) {
    Product package{
        ClaimId("package", name, source), name, DisplayNameOf(name, source), {}, AmountsOf(source["gives"])};
    package.record = ListedRecord(package.id, name, source, {"gives", "discountLabel"});
    package.record.Set("packageId", name).Set("items", ToLines(package.gives));
    package.record.Set("discountLabel", source.Has("discountLabel") ? source["discountLabel"] : "0%");
    _content.packages.Add(name, std::move(package));
  }

  void ReadPromotion(const std::string& name, const Json& source) {
    RequireKeys(source,
                {"id", "label", "bundle", "package", "price", "extra", "maxPurchase", "start", "end", "assets"});
    // The values are matched to the fields of Sale by position, so their order must follow its
    // declaration.
    Sale sale{ClaimId("promotion", name, source),
              name,
              source["label"].Text(),
              ProductOf(source),
              source.Has("package"),
              PriceOf(source["price"]),
              AmountsOf(source["extra"]),
              Count(source["maxPurchase"]),
              DateOf(source["start"]),
              DateOf(source["end"])};
    Json assets = Json::Array();
    for (Json asset : source["assets"].Items()) {
      RequireKeys(asset, {"name", "type", "value", "position", "locale"});
      // An asset's position goes out as text, whereas that of a shop entry is a number.
      assets.Push(asset.Set("position", asset["position"].AsString()));
    }
    // The type is needed beside the id, because a bundle and a package may have the same number.
    const Json affected = Json::Object({{"id", sale.product->id}, {"type", sale.isPackage ? "PACKAGE" : "BUNDLE"}});
    sale.record = Json::Object({{"id", sale.id},
                                {"name", name},
                                {"label", sale.label},
                                {"maxPurchase", sale.maxPurchase},
                                {"startDate", sale.start},
                                {"endDate", sale.end},
                                {"affectedEntities", Json::Array({affected})},
                                {"extraEntities", ToLines(sale.extra)},
                                {"priceOverride", ToLines(sale.price)},
                                {"gameAssets", assets}});
    _content.promotions.push_back(std::move(sale));
  }

  void ReadTab(const std::string& name, const Json& source) {
    const Keys properties = {"label",     "focusIDs",       "availableInStore", "activeIfEarnedCurrencyInLifetime",
                             "analytics", "specialOfferTab"};
    RequireKeys(source, {"order", "entries", "properties"}, properties);
    Json entries = Json::Array();
    // An entry that fails is reported under its tab and left out, and the tab keeps the others.
    for (const Json& entry : source["entries"].Items()) Try("shop." + name, [&] { entries.Push(EntryOf(entry)); });
    // Tabs are only collected here; ReadAll sorts them by "order" once all have been read.
    _tabs.Push(Json::Object({{"name", name},
                             {"order", Count(source["order"])},
                             {"entries", SortedBy("position", std::move(entries))},
                             {"properties", PropertiesOf(source, properties)}}));
  }

  // The entry carries the id of its product, so one that names an unknown bundle or package fails
  // here and never reaches the shop.
  Json EntryOf(const Json& source) const {
    const Keys properties = {"storeOffer", "salePrerequisites"};
    RequireKeys(source, {"bundle", "package", "label", "position", "properties"}, properties);
    return Json::Object({{"id", ProductOf(source)->id},
                         {"type", source.Has("package") ? "PACKAGE" : "BUNDLE"},
                         {"label", source["label"].Text()},
                         {"position", Count(source["position"])},
                         {"properties", PropertiesOf(source, properties)}});
  }

  // A page without a package gets a null product. One whose package is unknown fails as a whole.
  Page PageOf(const Json& source) const {
    RequireKeys(source, {"title", "text", "icon", "package", "onDemand", "restHours"});
    return {source["title"].Text(),     source["text"].Text(),
            source["icon"].Text(),      source.Has("package") ? ProductOf(source) : nullptr,
            source["onDemand"] == true, Count(source["restHours"])};
  }

  const Json& _source;
  BackendContent& _content;
  std::set<std::pair<std::string_view, int>> _ids;
  Json _tabs = Json::Array();
};

}  // namespace

std::string_view Good::TypeName() const {
  // Indexed by the value of the kind, so the names must stay in the order of Good::Kind.
  constexpr std::string_view kNames[] = {"CURRENCY", "ITEM", "GACHA"};
  return kNames[static_cast<int>(kind)];
}

Json ToLines(const Amounts& amounts) {
  Json lines = Json::Array();
  for (const auto& [good, amount] : amounts)
    lines.Push(Json::Object({{"id", good->id}, {"type", good->TypeName()}, {"amount", amount}}));
  return lines;
}

BackendContent::BackendContent(const Json& source) { Reader(source, *this).ReadAll(); }

Json BackendContent::ReadFiles(std::vector<std::string>* conflicts) {
  const Content& content = Slot<Content>();
  Json merged = Json::Object();
  for (const std::string& file : content.List(kFolder, ".json")) {
    Json added = content.ReadJson(file);
    // The comparison has to come before the merge, which changes `merged` and consumes `added`.
    // Without a list to fill, it is skipped.
    if (conflicts) FindConflicts(merged, added, file + ": ", *conflicts);
    merged.Merge(std::move(added));
  }
  return merged;
}

}  // namespace providers
