#pragma once

#include "game/backend_bridge/store/store_offer.h"
#include "game/maker_sdk/data/packages.h"

namespace game {

// A shop entry with its offer. An entry that the backend lists in two tabs is two of these.
class ExtendedEntry : public Entry {
 public:
  enum class EntryType { Bundle, Package, Unrecognized };

  // Reads the entry's offer and sets it up.
  static std::shared_ptr<ExtendedEntry> Make(const Entry& entry, const std::shared_ptr<ExtendedTab>& parentTab);

  // Whatever is not a bundle counts as a package.
  EntryType Type() const { return Entry::Type() == GameDataType::BUNDLE ? EntryType::Bundle : EntryType::Package; }
  std::shared_ptr<ExtendedTab> ParentTab() const { return _parentTab.lock(); }

  // Null if the entry has none.
  std::shared_ptr<StoreOffer> Offer;

 private:
  std::weak_ptr<ExtendedTab> _parentTab;
};

using ExtendedEntries = std::vector<std::shared_ptr<ExtendedEntry>>;

struct EntryExtensions {
  // Null, with an error logged, if the catalogue lacks it.
  static std::shared_ptr<GameBundle> GetBundleFromEntry(const Entry& entry);
  static std::shared_ptr<const Package> GetPackageFromEntry(const Entry& entry);
  static std::optional<SalePrerequisites> GetSalePrerequisites(const Entry& entry);

  static ExtendedEntries FilterById(const ExtendedEntries& entries, int id);
  // The bundle entries that hold a content of this id.
  static ExtendedEntries ContainsId(const ExtendedEntries& entries, int id);
  static ExtendedEntries DistinctById(const ExtendedEntries& entries);
};

struct ExtendedEntryExtensions {
  static bool IsBundle(const ExtendedEntry& entry) { return entry.Type() == ExtendedEntry::EntryType::Bundle; }
  static bool IsPackage(const ExtendedEntry& entry) { return entry.Type() == ExtendedEntry::EntryType::Package; }
  static bool ContainsGacha(const ExtendedEntry& entry);

  // These look in the active hospital's store, and answer null if it has no such entry.
  static std::shared_ptr<ExtendedEntry> StoreEntryForDepartmentType(DepartmentType targetType, int instance);
  // The first recruitment entry, whatever the instance.
  static std::shared_ptr<ExtendedEntry> StoreEntryForRecruitmentType(int instance);
};

}  // namespace game
