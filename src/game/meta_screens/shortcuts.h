#pragma once

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/content_data/rows/audio_events_type.h"

namespace engine {
class Image;
}

namespace game {

class HospitalMainViewController;

// Short forms of the steps that all of these screens take.
namespace meta {

// Switches an object, or the object of a component; a missing one is skipped.
template <class T>
void Show(const Ref<T>& node, bool shown) {
  if (node) node->SetActive(shown);
}

inline Ref<SceneTransitionManager> Scenes() { return SceneTransitionManager::Instance(); }
inline Ref<PopUpManager> PopUps() { return PopUpManager::Instance(); }

void PlaySound(AudioEventsType sound);
// An amount in the player's number format, and two of them joined by a slash.
std::string Amount(int amount);
std::string Amounts(int part, int whole);
int PlayerLevel();
bool InEventWorld();
// Null and empty while no hospital is active.
Ref<HospitalMainViewController> ActiveHospital();
std::string ActiveHospitalId();
// Applies the early-game rules that are placed at or below an object.
void ApplyEarlyGameRules(const Ref<Object>& root);
// Starts the live-event switches below an object that do not start by themselves.
void InitEventSwitches(const Ref<Object>& root);
// Where an object lies in the coordinates of another; (0, 0) if it is missing.
Vec2 PositionWithin(const Ref<Object>& frame, const Ref<Object>& object);
// Shows the picture of an asset bundle as soon as it is loaded.
void LoadPicture(Ref<Image> image, const std::string& name, const std::string& bundle = "None");

}  // namespace meta

}  // namespace game
