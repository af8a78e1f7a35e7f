#pragma once

#include "engine/scene/template.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/prelude.h"

namespace game {

class StoreOfferDisplay;

// The template that shows some kinds of offer.
struct EntryVariantsPrefabs {
  void Describe(Fields& fields) { FIELDS(fields, _possibleVariants, _prefab); }

  StoreOfferType _possibleVariants{};
  Template _prefab;
};

// One cell of the store. It hides itself unless its entry may be sold, and holds the variant that suits the offer.
class StoreEntryPresenter : public Component {
 public:
  void Describe(Fields& fields) override;
  void Initialize(std::shared_ptr<ExtendedEntry> entry);
  void Display();

  // Null while the cell holds no variant.
  Ref<StoreOfferDisplay> DisplayHandler;
  bool IsValid = false;

 private:
  void OnCreate() override;
  void CreateVariant(const std::string& soldName);

  // For a cell that a scene places for one fixed entry.
  bool _initializeOnAwake = false;
  int _entryId = 0;
  std::vector<EntryVariantsPrefabs> _entryVariantsPrefabs;
  std::vector<EntryVariantsPrefabs> _eventStoreEntryVariantsPrefabs;
  std::shared_ptr<StoreOffer> _storeOffer;
  Ref<Object> _prefabInstance;
};

}  // namespace game
