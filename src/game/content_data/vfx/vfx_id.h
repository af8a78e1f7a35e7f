#pragma once

#include "game/prelude.h"

namespace game {

// The particle effects. Unassigned means none.
NAMED_ENUM(VFXId, Unassigned, ToolLaserInUse, ToolApplicatorHealing, Blood, BloodScalpelLoop, SoftCurrency,
           HardCurrency, Reputation, ToolApplicatorHealing2, BloodScalpelLoop2, ToolSuction,
           ToolLaserInUseNewOperations, HardCurrencyPerk, Max);

// What flies to a counter of the interface.
NAMED_ENUM(AttractorType, None, SoftCurrency, HardCurrency, Reputation);

// The place on the interface that one kind of particle flies to.
struct UIVfXAttractor {
  static VFXId AttractorToVFXid(AttractorType type);
  void Describe(Fields& fields);

  AttractorType Type = AttractorType::None;
  Ref<Object> Attractor;
};

}  // namespace game
