#pragma once

#include "game/prelude.h"

namespace game {

// The cast and staging of the story dialogue. Max means none.
NAMED_ENUM(NarrativeCharacters, Nurse, Paramedic, PrWoman, Surgeon, Mentor, Lawyer, Doctor, Trisha, Ethan, MaskedMan,
           MaskedManInjured, Max);
NAMED_ENUM(NarrativeCharacterMood, Happy, Normal, Sad, Angry, Surprised, Dark, Depressed, Max);
NAMED_ENUM(NarrativeBackgoundType, Hallway, Surgery, Ward, SurgeryDark, Hospice, Max);
NAMED_ENUM(NarrativeSceneDirection, Left, Right, Max);

}  // namespace game
