#pragma once

#include "engine/base/date_time.h"
#include "engine/base/enum_names.h"
#include "engine/base/numbers.h"
#include "game/prelude.h"

namespace game {

// The saved file time of something that is not running.
inline constexpr int64_t kTimeNotSet = -1;

// The staff id of an empty slot.
inline constexpr int kNoStaff = -1;

// Lifetime counters stop at the largest value instead of wrapping.
inline void AddToCounter(int& counter, int amount = 1) { counter = SaturatingAdd(counter, amount); }

// Lists the member "staffIds". A stored list that is too short gets empty slots, since features index it freely.
void DescribeStaffSlots(Fields& fields, std::vector<int>& staffIds, size_t slots);

}  // namespace game
