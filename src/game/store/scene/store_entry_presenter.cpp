/*
 * Fills one store cell in two stages. Initialize takes the entry's offer, tests the requirements
 * of the bundle or package it sells, and builds an inactive variant object; Display later switches
 * that object on and hands the offer to its display. IsValid links the stages: a cell that fails
 * its requirements hides itself and gets no variant.
 */
#include "game/store/scene/store_entry_presenter.h"

#include "game/app_core/util/extensions.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/store/offers/limited_info_displays.h"
#include "game/store/offers/store_offer_display.h"
#include "game/store/store_support.h"

namespace game {

void StoreEntryPresenter::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _initializeOnAwake, _entryId, _entryVariantsPrefabs, _eventStoreEntryVariantsPrefabs);
}

void StoreEntryPresenter::OnCreate() {
  if (!_initializeOnAwake) return;
  for (const auto& tab : GameStore::GetActiveHospitalStoreTabs()) {
    const ExtendedEntries found = EntryExtensions::FilterById(tab->ExtendedEntries, _entryId);
    if (!found.empty()) Initialize(found.front());
  }
}

void StoreEntryPresenter::Initialize(std::shared_ptr<ExtendedEntry> entry) {
  // A cell placed for a fixed entry keeps its configured id, which OnCreate has used to find the
  // entry.
  if (!_initializeOnAwake) _entryId = entry->Id;
  _storeOffer = entry->Offer;
  if (!_storeOffer) return;
  const OfferRequirementsChecker checker(_storeOffer);
  if (const auto bundle = store::BundleOf(*_storeOffer)) {
    IsValid = checker.MeetsRequirements(*bundle);
    CreateVariant(bundle->Name());
  } else if (const auto package = store::PackageOf(*_storeOffer)) {
    IsValid = checker.MeetsRequirements(*package);
    CreateVariant(package->packageId);
  }
}

void StoreEntryPresenter::CreateVariant(const std::string& soldName) {
  const auto& variants = _storeOffer->IsEventStoreOffer ? _eventStoreEntryVariantsPrefabs : _entryVariantsPrefabs;
  const auto variant = std::ranges::find_if(variants, [this](const EntryVariantsPrefabs& each) {
    // The first template whose kinds include the offer's type wins, so the order of the list
    // matters when kinds overlap.
    return EnumExtensions::HasFlag(each._possibleVariants, _storeOffer->OfferType);
  });
  if (variant == variants.end()) return;
  if (!IsValid) return SetActive(false);
  // Created inactive, so nothing of the variant shows until Display runs.
  _prefabInstance = InstantiateInactive(variant->_prefab, object);
  _prefabInstance->name = "Offer_" + soldName;
  DisplayHandler = _prefabInstance->GetComponent<StoreOfferDisplay>();
}

void StoreEntryPresenter::Display() {
  // Covers an offer without a matching template too: IsValid may be true there while no variant
  // exists.
  if (!IsValid || !_prefabInstance) return;
  _prefabInstance->SetActive(true);
  // The builder is sold only as a special offer.
  if (IsBuilderOffer(*_storeOffer) && !_prefabInstance->GetComponent<StoreOfferSpecialInfoDisplay>())
    return SetActive(false);
  if (DisplayHandler) DisplayHandler->Initialize(_storeOffer);
}

}  // namespace game
