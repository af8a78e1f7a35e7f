#pragma once

#include "engine/base/numbers.h"
#include "game/prelude.h"

namespace game {

// The tools, in the order of their HUD buttons. MAX means none.
NAMED_ENUM(OperationToolEntries, NEEDLE_THREAD, LASER, APPLICATOR, SCALPEL, SUCTION, FORCEPS, MAX);

// Number n stands for the nth of the running block's special messages.
NAMED_ENUM(SpecialMessages, None, SMessage1, SMessage2, SMessage3, SMessage4, SMessage5, SMessage6, SMessage7,
           SMessage8, SMessage9, SMessage10, SMessage11, SMessage12, SMessage13, SMessage14, SMessage15, SMessage16,
           SMessage17, SMessage18, SMessage19, SMessage20);

// The steps of setting a bone. The drag guide also chooses its hand by them.
NAMED_ENUM(FactureState, RemoveBones, WaitTray, FixingBones, AddingMetalPlate, WaitScrews, None);

// What the scalpel sounds like.
NAMED_ENUM(SpecialSFXState, None, TumorRemoval);

// Two points closer than this, squared, are the same point.
inline constexpr float kSamePointSquared = 1e-10f;

template <class Vector>
bool IsZero(const Vector& vector) {
  return glm::dot(vector, vector) < kSamePointSquared;
}

// The unit vector, or zero for one too short to have a direction.
template <class Vector>
Vector DirectionOf(const Vector& vector) {
  const float length = glm::length(vector);
  return length > 1e-5f ? vector / length : Vector(0);
}

// The curve of camera moves and fades: fast at first.
inline float EaseOutFraction(float fraction) { return 1 - (1 - fraction) * (1 - fraction); }

}  // namespace game
