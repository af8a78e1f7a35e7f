#pragma once

#include "game/prelude.h"

namespace game {

// What a department is doing; Max means unknown.
NAMED_ENUM(DepartmentState, OnConstruction, EfficiencyIdle, Working, FinishedWork, Blocked, Upgrading, WaitingApproval,
           ToDestroy, Max);

}  // namespace game
