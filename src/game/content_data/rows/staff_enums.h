#pragma once

#include "game/prelude.h"

namespace game {

// A profession. NONE accepts any; a SPECIALIST fits every slot.
NAMED_ENUM(StaffCategory, NURSE, AUXILIARY, DOCTOR, PARAMEDIC, SURGEON, NONE, SPECIALIST, PLASTIC_SURGEON);

// The rarity of a staff type; NONE is the common rank.
NAMED_ENUM(StaffRank, GOLD, SILVER, NONE, DIAMOND, SEASONAL);

// The stats that can be trained.
NAMED_ENUM(TrainingItemTypes, Skill, Dedication, Empathy, Max);

}  // namespace game
