/*
 * Checks dates, time spans and the clock on values with known results, at the ends of their ranges
 * and as text. Ticks are tenths of a microsecond. Conversions to local time take the offset from
 * the Clock slot, so the test that needs one simulates a clock there first.
 */
#include "engine/base/date_time.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/base/slot.h"

namespace engine {
namespace {

TEST(DateTime, AgreesWithTheKnownEpochs) {
  // From year 1 to 1970 there are 719162 days of 864,000,000,000 ticks each.
  EXPECT_EQ(DateTime(1970, 1, 1).Ticks(), 621'355'968'000'000'000);
  EXPECT_EQ(DateTime::UnixEpoch().ToFileTimeUtc(), 116'444'736'000'000'000);
  EXPECT_EQ(DateTime::FromUnixMilliseconds(1'709'210'096'250).ToIso(), "2024-02-29T12:34:56.25Z");
  EXPECT_EQ(DateTime(2024, 2, 29).DayOfWeek(), DayOfWeek::Thursday);
  EXPECT_EQ(DateTime(2024, 2, 29).AddYears(1), DateTime(2025, 2, 28));
  EXPECT_EQ(DateTime::MaxValue().ToIso(), "9999-12-31T23:59:59.9999999");
}

TEST(DateTime, SentinelsSaturate) {
  EXPECT_EQ(DateTime::FromFileTimeUtc(kMaxInt64), DateTime::MaxValue());
  EXPECT_EQ(DateTime(2020, 1, 1) - TimeSpan::MaxValue(), DateTime::MinValue());
  EXPECT_EQ(DateTime(2020, 1, 1).AddSeconds(1e300), DateTime::MaxValue());
  // The smallest span has no positive counterpart in 64 bits, so its duration stops at the
  // largest.
  EXPECT_EQ(TimeSpan::MinValue().Duration(), TimeSpan::MaxValue());
}

TEST(DateTime, ReadsAndWritesTexts) {
  Slots slots;
  Slot<Clock>().Simulate(DateTime(2030, 1, 1), TimeSpan(2, 0, 0));
  // The month comes first in the form with slashes, and 12 AM is midnight. Digits beyond the
  // seventh of a second are cut off. An offset in the text is turned into local time: 23:00-01:00
  // is midnight UTC, thus 02:00 at +02:00.
  const std::pair<const char*, const char*> cases[] = {
      {"0001-01-01T00:00:00", "0001-01-01T00:00:00"},
      {"2021-03-04 9:05", "2021-03-04T09:05:00"},
      {"03/04/2021 12:05:00 AM", "2021-03-04T00:05:00"},
      {"2021-03-04T05:06:07.123456789Z", "2021-03-04T05:06:07.1234567Z"},
      {"2021-03-04T23:00:00-01:00", "2021-03-05T02:00:00+02:00"},
  };
  for (const auto& [text, iso] : cases) EXPECT_EQ(DateTime::Parse(text).value().ToIso(), iso);
  for (const char* bad : {"", "2021-02-29", "2021-01-257", "2021-03-04T25:00", "2021-03-04 10:00 x"}) {
    EXPECT_FALSE(DateTime::Parse(bad)) << bad;
  }
  // A time of no stated kind is taken as UTC, so 13:05 becomes 15:05, which hh writes as 03.
  EXPECT_EQ(DateTime(2021, 3, 4, 13, 5).ToLocalTime().ToString(R"(yyyy-MM-dd hh\:mm.fffzzz)"),
            "2021-03-04 03:05.000+02:00");
}

TEST(TimeSpan, RoundsToMillisecondsAndRoundTripsAsText) {
  EXPECT_EQ(TimeSpan::FromSeconds(0.1f).Ticks(), 1'000'000);
  // The last text is the largest 64-bit count of ticks, so reading it must not overflow on the
  // way.
  for (const char* text : {"00:00:00", "-1.02:03:04.5000000", "10675199.02:48:05.4775807"}) {
    EXPECT_EQ(TimeSpan::Parse(text).value().ToString(), text);
  }
  EXPECT_FALSE(TimeSpan::Parse("1:60"));
}

TEST(Clock, ASimulatedOneMovesOnlyWhenAdvanced) {
  Clock clock;
  clock.Simulate(DateTime(2030, 1, 1, 23), TimeSpan(2, 0, 0));
  clock.Advance(TimeSpan::FromMinutes(5));
  EXPECT_EQ(clock.UtcNow().ToIso(), "2030-01-01T23:05:00Z");
  // Today goes by local time: 23:05 UTC is 01:05 on the next day at +02:00.
  EXPECT_EQ(clock.Today(), DateTime(2030, 1, 2));
  EXPECT_EQ(clock.Monotonic(), TimeSpan(0, 5, 0));
}

}  // namespace
}  // namespace engine
