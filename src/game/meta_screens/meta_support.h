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

// An amount in the player's number format, and two of them joined by a slash.
std::string Amount(int amount);
std::string Amounts(int part, int whole);
// Starts the live-event switches below an object that do not start by themselves.
void InitEventSwitches(const Ref<Object>& root);
// Where an object lies in the coordinates of another; (0, 0) if it is missing.
Vec2 PositionWithin(const Ref<Object>& frame, const Ref<Object>& object);

}  // namespace meta

}  // namespace game
