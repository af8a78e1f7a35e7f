/*
 * Translates between items and the names, pictures and ingredient paths that go with them, and
 * plays the level's sounds. Order names come from one fixed table that is read in both directions,
 * while pictures and paths come from lists declared through Describe. The lookups are linear and
 * answer a miss with NONE, an empty name or null, so callers must test the result.
 */
#include "game/time_management/items/resources.h"

#include "game/content_data/audio/audio_manager.h"

namespace game::nursery {

namespace {

using enum Resource;

// A name need not resemble its enumerator: "Prepped Syringe" stands for NULL_MEDICATED_DUMMY. Each
// name and each item occurs once, so both directions agree.
constexpr std::pair<std::string_view, Resource> kActions[] = {
    {"Teddy", TEDDY},
    {"Formula", FORMULA},
    {"Packed Onesie", PACKED_ONESIE},
    {"Powdered Onesie", POWDERED_ONESIE},
    {"Adjusted Powdered Onesie", ADJUSTED_POWDERED_ONESIE},
    {"Warm Onesie", WARM_ONESIE},
    {"Powdered Nappy", POWDERED_NAPPY},
    {"Adjusted Powdered Nappy", ADJUSTED_POWDERED_NAPPY},
    {"Adjusted Nappy", ADJUSTED_NAPPY},
    {"Packed Nappy", PACKED_NAPPY},
    {"Medicated Dummy", MEDICATED_DUMMY},
    {"Warm Medicated Dummy", WARM_MEDICATED_DUMMY},
    {"Prepped Syringe", NULL_MEDICATED_DUMMY},
    {"Sterilized Filled Syringe", STERILIZED_FILLED_SYRINGE},
    {"Water Syringe", WATER_SYRINGE},
    {"Warm Water Syringe", WARM_WATER_SYRINGE},
    {"Packed Syringe", PACKED_SYRINGE},
};

}  // namespace

Resource ResourceOfAction(std::string_view actionType) {
  for (const auto& [name, resource] : kActions) {
    if (name == actionType) return resource;
  }
  return NONE;
}

std::string GetActionName(Resource wanted) {
  for (const auto& [name, resource] : kActions) {
    if (resource == wanted) return std::string(name);
  }
  return "";
}

void ResourcesIcons::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, icons);
}

PicturePtr ResourcesIcons::GetResourceIcon(Resource resource) const {
  const auto found = std::ranges::find(icons, resource, &ResourceSprites::resource);
  return found == icons.end() ? nullptr : found->icon;
}

Resource ResourcesIcons::GetResourceFromString(std::string_view id) const {
  for (const ResourceSprites& entry : icons) {
    // Compares with the enumerator's name, such as WARM_ONESIE, not with the order name "Warm
    // Onesie".
    if (EnumName(entry.resource) == id) return entry.resource;
  }
  return NONE;
}

void ResourcesPaths::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, paths);
}

const std::vector<Resource>* ResourcesPaths::GetPathToResource(Resource resource) const {
  const auto found = std::ranges::find(paths, resource, &ResourcePath::mainResource);
  // Points into paths itself, so the result holds only until that vector changes.
  return found == paths.end() ? nullptr : &found->pathToResource;
}

void TMAudioManager::PlaySFX(AudioEventsType event, bool loop) {
  if (const auto audio = AudioManager::Instance()) audio->PlaySFX(event, loop);
}

void TMAudioManager::PlayAmbience(AudioEventsType event, bool loop) {
  // PlayMusic takes a clip, so the event is first turned into one.
  if (const auto audio = AudioManager::Instance())
    audio->PlayMusic(audio->GetClipForAudioEventType(event), true, true, loop);
}

void TMAudioManager::StopCurrentAmbience() {
  if (const auto audio = AudioManager::Instance()) audio->StopCurrentAmbience();
}

}  // namespace game::nursery
