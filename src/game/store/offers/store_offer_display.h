#pragma once

#include "game/store/offers/offer_parts.h"

namespace game {

struct Promotion;
class PurchaseEntryConfirmationDisplay;
class PurchaseStoreEntry;
class StoreOfferInfoDisplay;

bool IsBuilderOffer(const StoreOffer& offer);

// Shows one offer through whichever parts its template has.
class StoreOfferDisplay : public Component, public IOfferInitializer {
 public:
  void Describe(Fields& fields) override;
  // Prices follow the offer's own perk, not the one given.
  void Initialize(std::shared_ptr<StoreOffer> offer, GamePerks perk = GamePerks::None) override;
  void SetOfferImage();
  void SetOfferDescription(bool overrideBuilderActive);
  void ToggleHighlight(bool shown);

  Ref<EntryLabel> Label;
  Ref<EntrySpecialOfferDisplay> SpecialOfferDisplay;
  Ref<OfferAmountDisplay> OfferAmount;
  Ref<OfferPriceDisplay> OfferPrice;
  Ref<StoreOfferInfoDisplay> OfferInfoDisplay;
  Ref<PurchaseEntryConfirmationDisplay> PurchaseConfirmation;
  Ref<PurchaseStoreEntry> PurchaseEntryHandler;

 private:
  void OnUpdate() override;
  Routine LoadOfferImage();
  void ShowPromotion();
  void ShowDiscount();

  Ref<Object> _highlight;
  Ref<Text> _storeOfferDescription;
  Ref<Image> _storeOfferIcon;
  Ref<Object> _discountStiker;
  Ref<Text> _discountPercentage;
  Ref<Text> _loadingTextLabel;
  std::shared_ptr<StoreOffer> _storeOffer;
  // The promotion that the price and the amount were written under.
  std::shared_ptr<const Promotion> _promotion;
};

// One backend entry, as a scene names it.
struct EditorDefinedOffer {
  void Describe(Fields& fields);

  bool _setOnAwake = false;
  StoreOfferType _tabType{};
  AvailableStores _store{};
  GamePerks _perk = GamePerks::None;
  int _entryId = 0;
  bool _returnPerkAfterPurchase = false;
};

// Fills the offer display on its object with one fixed entry, under a perk.
class EditorDefinedOfferHandler : public Component {
 public:
  void Describe(Fields& fields) override {
    DefinedOffer.Describe(fields);
    Component::Describe(fields);
  }
  bool MatchesEntry(const ExtendedEntry& entry) const;
  Ref<IOfferInitializer> OfferInitializer() const { return GetComponent<IOfferInitializer>(); }

  EditorDefinedOffer DefinedOffer;

 private:
  void OnCreate() override;
  std::shared_ptr<ExtendedTab> FindTab() const;
  void ReturnPerk();

  std::shared_ptr<StoreOffer> _perkOffer;
};

}  // namespace game
