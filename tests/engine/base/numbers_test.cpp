/*
 * Checks that conversions to int stop at its limits and that NaN becomes 0, and that random ranges
 * leave out their upper end.
 */
#include "engine/base/numbers.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/base/random.h"

namespace engine {
namespace {

TEST(Numbers, RoundAndSaturate) {
  EXPECT_EQ(RoundHalfEvenToInt(2.5f), 2);
  EXPECT_EQ(RoundHalfAwayToInt(-2.5f), -3);
  EXPECT_EQ(TruncateToInt(kInfinity), kMaxInt);
  EXPECT_EQ(CeilToInt(-1e20), kMinInt);
  EXPECT_EQ(FloorToInt(std::nanf("")), 0);
  EXPECT_EQ(SaturatingSubtract(1, kMinInt), kMaxInt);
}

TEST(Random, CoversAHalfOpenRangeAndToleratesAnEmptyOne) {
  Random random(1);
  std::set<int> seen;
  // The seed is fixed, so the hundred draws are the same in each run.
  for (int i = 0; i < 100; ++i) seen.insert(random.Range(-1, 2));
  EXPECT_EQ(seen, (std::set{-1, 0, 1}));
  EXPECT_EQ(random.Range(0, 0), 0);
}

}  // namespace
}  // namespace engine
