/*
 * Lists staff ids so that loading pads a short list but never cuts a long one.
 */
#include "game/profile/records/saved_values.h"

namespace game {

void DescribeStaffSlots(Fields& fields, std::vector<int>& staffIds, size_t slots) {
  fields.Property<std::vector<int>>(
      "staffIds", [&staffIds] { return staffIds; },
      [&staffIds, slots](std::vector<int> stored) {
        // With three slots, {7} becomes {7, -1, -1}, while five ids stay five.
        stored.resize(std::max(stored.size(), slots), kNoStaff);
        staffIds = std::move(stored);
      });
}

}  // namespace game
