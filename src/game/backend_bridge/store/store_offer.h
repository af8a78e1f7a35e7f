#pragma once

#include "game/backend_bridge/names/item_properties.h"
#include "game/content_data/rows/department_enums.h"

namespace game {

struct StoreRewardPopUpModel;

// An offer's stock. The profile counts the purchases under UniqueId.
struct StockOffer {
  // The largest int when there is no limit; 0 or less when sold out.
  int StockLeft() const;
  // How many were bought. Asking creates the count in the profile.
  int FetchStock() const;
  // Counts one purchase unless sold out. Given its offer, a special offer's stock starts again with the next cycle.
  void Purchase(const StoreOffer* offer = nullptr) const;
  void IncreaseStock(int amount, bool ignoreStockLimit) const;
  void Describe(Fields& fields);

  std::string UniqueId;
  bool IsLimitedStock = false;
  int StockLimit = 0;
};

// How the store presents and limits one entry. Each record is null when it does not apply.
class StoreOffer {
 public:
  // Links the offer to its entry and takes the settings of the bundle's item.
  void Setup(const std::shared_ptr<ExtendedEntry>& entry);
  std::shared_ptr<ExtendedEntry> Entry() const { return _entry.lock(); }

  // A copy that carries another perk.
  std::shared_ptr<StoreOffer> GetPerkOffer(GamePerks perkId) const;
  void RestorePerk() { PerksId = ComputePerk(); }
  // A member of the entry's "storeOffer" value as the backend sent it; null if absent.
  Json GetProperty(std::string_view property) const;
  void Describe(Fields& fields);

  std::shared_ptr<SpecialOfferInfo> SpecialOffer;
  std::shared_ptr<game::StockOffer> StockOffer;
  std::shared_ptr<game::LimitedTimeOffer> LimitedTimeOffer;
  std::string DescriptionKey;
  std::string SecondaryDescriptionKey;
  std::string IconName;
  std::string IconBundle;
  StoreOfferType OfferType{};
  bool IsEventStoreOffer = false;

  std::shared_ptr<ConsumableInfo> ConsumableOffer;
  std::shared_ptr<GachaInfo> GachaOffer;
  // The perk whose bonus the store applies to the bundle.
  GamePerks PerksId = GamePerks::None;

 private:
  GamePerks ComputePerk() const;

  std::weak_ptr<ExtendedEntry> _entry;
};

struct StoreOfferExtensions {
  // The pop-up shown after a consumable was bought.
  static std::shared_ptr<StoreRewardPopUpModel> ToStoreRewardModel(const StoreOffer& offer);
};

// Decides whether an offer's entry may be sold now.
class OfferRequirementsChecker {
 public:
  explicit OfferRequirementsChecker(std::shared_ptr<StoreOffer> offer);

  bool MeetsRequirements(const GameBundle& bundle) const;
  bool MeetsRequirements(const Package& package) const;
  // True for the next instance to buy in the active hospital, and for the last one once it is owned.
  bool MeetsDepartmentRequirements(std::string_view departmentName) const;

 private:
  bool MeetsPrerequisites() const { return !_prerequisites || _prerequisites->IsValid(); }

  std::shared_ptr<StoreOffer> _offer;
  std::optional<SalePrerequisites> _prerequisites;
};

}  // namespace game
