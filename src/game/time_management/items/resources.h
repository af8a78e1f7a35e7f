#pragma once

#include "engine/graphics/picture.h"
#include "game/content_data/rows/audio_events_type.h"
#include "game/prelude.h"

namespace game::nursery {

// The items of the nursery.
NAMED_ENUM(Resource, NONE, TEDDY, FORMULA, ONESIE, CLEAN_ONESIE, PACKED_ONESIE, POWDERED_ONESIE,
           ADJUSTED_POWDERED_ONESIE, WARM_ONESIE, NAPPIES, POWDERED_NAPPY, ADJUSTED_POWDERED_NAPPY, ADJUSTED_NAPPY,
           PACKED_NAPPY, DUMMY, STERILIZED_DUMMY, MEDICATED_DUMMY, NULL_MEDICATED_DUMMY, WARM_MEDICATED_DUMMY, SYRINGE,
           STERILIZED_SYRINGE, STERILIZED_FILLED_SYRINGE, WATER_SYRINGE, WARM_WATER_SYRINGE, FILLED_SYRINGE,
           PACKED_SYRINGE, BURNED_RESOURCE);

NAMED_ENUM(StationNames, DUMMY_BOX, SYRINGE_TRAY, CLOTHER_RACK, NAPPIES_BOX, TEDDY_BEAR_MACHINE, FORMULA_STATION,
           PACKING_STATION, HEAT_LAMP, SIZING_STATION, FRIDGE, STERILIZATION_LAB, STORAGE, WASHER, TRASH_CAN,
           BABY_POWDER, INCUBATOR, ACTION_DROP_BOOSTER, NONE);

// The item that an order asks for by this name; NONE for an unknown one.
Resource ResourceOfAction(std::string_view actionType);
// The name by which orders ask for an item; empty for an ingredient.
std::string GetActionName(Resource resource);

struct ResourceSprites {
  void Describe(Fields& fields) { FIELDS(fields, resource, icon); }

  Resource resource = Resource::NONE;
  PicturePtr icon;
};

// The pictures of the items.
class ResourcesIcons : public Component {
 public:
  void Describe(Fields& fields) override;
  PicturePtr GetResourceIcon(Resource resource) const;
  // Finds only items that the table lists.
  Resource GetResourceFromString(std::string_view id) const;

  std::vector<ResourceSprites> icons;
};

struct ResourcePath {
  void Describe(Fields& fields) { FIELDS(fields, mainResource, pathToResource); }

  Resource mainResource = Resource::NONE;
  std::vector<Resource> pathToResource;
};

// The ingredients that lead to each item that a baby can ask for.
class ResourcesPaths : public Component {
 public:
  void Describe(Fields& fields) override;
  // Null for an item without an entry.
  const std::vector<Resource>* GetPathToResource(Resource resource) const;
  Resource GetMainResource(Resource resource) const { return GetPathToResource(resource) ? resource : Resource::NONE; }

  std::vector<ResourcePath> paths;
};

// The level's sounds. Without an audio manager they do nothing.
struct TMAudioManager {
  static void PlaySFX(AudioEventsType event, bool loop = false);
  static void PlayAmbience(AudioEventsType event, bool loop);
  static void StopCurrentAmbience();
};

}  // namespace game::nursery
