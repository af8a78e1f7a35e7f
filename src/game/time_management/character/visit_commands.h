#pragma once

#include "game/time_management/commands/commands.h"

namespace game::nursery {

class CharacterManager;
class Station;

// One visit: the nurse throws her item if she may, otherwise walks over, and then uses the station.
CommandPtr MakeVisit(Ref<CharacterManager> character, Ref<Station> station);

}  // namespace game::nursery
