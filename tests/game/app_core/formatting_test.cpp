/*
 * Checks the text and number helpers: durations, amounts, sizes, enumeration names, line segments,
 * fuzzy search and version numbers. Most tests are tables of an input and its exact result, so the
 * edge cases of rounding and omitted units can be read from the rows. The fixture collects
 * whatever is logged, which lets a test also check what a failed parse reports.
 */
#include "game/app_core/startup/game_version.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/util/fuzzy_matcher.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/item_enums.h"

namespace game {
namespace {

// Dinner is Soup and Main together, 1 | 2 = 3, so it shares bits with both.
NAMED_ENUM(Meal, None = 0, Soup = 1, Main = 2, Sweet = 4, Dinner = 3);

}  // namespace

// A specialisation has to stand in the namespace of its template, so the unnamed namespace is
// closed around it. It must also come before the first use with Meal.
template <>
inline constexpr bool kIsFlagSet<Meal> = true;

namespace {

static_assert(!CheckEnumWithFlags<int> && !CheckEnumWithFlags<CurrencyTypes>);

class FormattingTest : public testing::Test {
 protected:
  FormattingTest() {
    Slot<LogSink>().write = [this](LogLevel, std::string_view text) { log.emplace_back(text); };
  }
  // Declared before slots and so destroyed after it, because the sink held there writes into this
  // list.
  std::vector<std::string> log;
  Slots slots;
};

// Fractions are cut, not rounded: 4.56 becomes "4.5s" or "4s". A second unit appears only if it is
// the next smaller one and not 0: 88200 seconds are 1 day, 0 hours and 30 minutes, shown as "1d".
// The showSeconds flag keeps a zero after minutes, "1m 0s", but adds nothing to "1h".
TEST_F(FormattingTest, DurationsShowAtMostTwoUnits) {
  const struct {
    double seconds;
    bool showSeconds, showMilliseconds;
    const char* text;
  } cases[] = {{0, false, false, "0s"},         {3599.9, false, false, "59m 59s"},
               {3600, true, false, "1h"},       {88200, false, false, "1d"},
               {107940, false, false, "1d 5h"}, {60, false, false, "1m"},
               {60, true, false, "1m 0s"},      {4.56, false, true, "4.5s"},
               {4.56, false, false, "4s"},      {0.05, false, true, "0.0s"},
               {1, false, true, "1s"},          {-5, false, false, "-5s"}};
  for (const auto& each : cases) {
    EXPECT_EQ(Constants::formatTime(TimeSpan::FromSeconds(each.seconds), each.showSeconds, each.showMilliseconds),
              each.text);
  }

  using enum Constants::TimeFormatLevelOfDetail;
  // The largest unit takes up all above it: 1 day and 5 hours are 29 hours, and 29 * 60 + 3 are
  // 1743 minutes.
  const TimeSpan span(1, 5, 3, 9);
  EXPECT_EQ(Constants::formatTimeCustom(span, Days), "1d 05h 03m 09s ");
  EXPECT_EQ(Constants::formatTimeCustom(span, Hours), "29h 03m 09s ");
  EXPECT_EQ(Constants::formatTimeCustom(span, Minutes), "1743m 09s ");
  EXPECT_EQ(Constants::formatTimeCustom(TimeSpan(0, 0, 7), Seconds), "07s ");
}

TEST_F(FormattingTest, AmountsAndSizes) {
  EXPECT_EQ(Constants::GetCultureLocalizedAmount(-1234), "-1,234");
  // Halves round away from 0 on both sides.
  EXPECT_EQ(Constants::RoundToClosestInt(2.5f), 3);
  EXPECT_EQ(Constants::RoundToClosestInt(-2.5f), -3);
  // Units step by 1024, so 2415919104 / 1024^3 is 2.25 GB. The smallest 64-bit number is -2^63, or
  // -8 EB; its positive counterpart does not fit the type, so a plain negation would overflow.
  for (const auto& [bytes, text] : std::vector<std::pair<int64_t, std::string>>{{1023, "1023 B"},
                                                                                {-3, "-3 B"},
                                                                                {1024, "1 KB"},
                                                                                {1536, "1.5 KB"},
                                                                                {2415919104, "2.25 GB"},
                                                                                {kMinInt64, "-8 EB"}}) {
    EXPECT_EQ(StringUtil::BytesToString(bytes), text);
  }
}

TEST_F(FormattingTest, OnlyTheLenientParserIgnoresCaseAndTakesNumbers) {
  EXPECT_EQ(Constants::ParseEnum<Meal>("soup"), Meal::Soup);
  EXPECT_EQ(Constants::ParseEnum<Meal>("4"), Meal::Sweet);
  EXPECT_EQ(Constants::ParseEnum<Meal>("Soup, Main"), Meal::Dinner);
  EXPECT_EQ(Constants::ParseEnum<Meal>("tea"), Meal::None);
  EXPECT_EQ(EnumExtensions::GetParsedEnumValue<Meal>("soup"), Meal::None);
  // Exactly two entries: the parses that succeeded logged nothing.
  EXPECT_THAT(log,
              testing::ElementsAre("tea is not a member of the Meal enumeration.", "soup in not part of enum Meal"));
  // One shared bit is enough: 5 is 1 | 4, and Dinner, 3, is listed for its bit 1 although its bit
  // 2 is missing. The result follows the values, not the order of declaration.
  EXPECT_THAT(EnumExtensions::GetFlags(Meal{5}), testing::ElementsAre(Meal::Soup, Meal::Dinner, Meal::Sweet));
}

TEST_F(FormattingTest, Segments) {
  float along1 = -1, along2 = -1;
  // Parallel segments do not meet, and both outputs keep the values they had.
  EXPECT_FALSE(Constants::hasLineIntersection({0, 0}, {4, 0}, {0, 1}, {4, 1}, along1, along2));
  EXPECT_EQ(along1, -1);
  EXPECT_TRUE(Constants::hasLineIntersection({0, 0}, {4, 0}, {1, -1}, {1, 1}, along1, along2));
  // The outputs are fractions of each segment's length: the crossing at x 1 is a quarter along the
  // first and halfway along the second.
  EXPECT_EQ(Vec2(along1, along2), Vec2(0.25f, 0.5f));
  // The nearest point of the endless line would be x 9; the result is held to the segment's end at
  // 4.
  EXPECT_EQ(Constants::closestPointOnLine(Vec2(0, 0), Vec2(4, 0), Vec2(9, 2)), Vec2(4, 0));
  // A segment of no length gives its start, where a projection would divide by 0.
  EXPECT_EQ(Constants::closestPointOnLine(Vec3(1), Vec3(1), Vec3(5)), Vec3(1));
}

// A letter after a separator scores above a direct neighbour, 19 against 15. A wider gap costs 1
// more per letter, 9 against 8, and four letters before the match push the score below 0.
TEST_F(FormattingTest, FuzzyScoresFavourWordStartsAndNeighbours) {
  for (const auto& [text, expected] :
       std::vector<std::pair<std::string, int>>{{"ab", 15}, {"a_b", 19}, {"axb", 9}, {"axxb", 8}, {"xxxxab", -8}}) {
    int score = 0;
    EXPECT_TRUE(FuzzyMatcher::FuzzyMatch(text, "ab", score));
    EXPECT_EQ(score, expected) << text;
  }
  EXPECT_TRUE(FuzzyMatcher::FuzzyMatch("xAyB", "ab"));
  EXPECT_FALSE(FuzzyMatcher::FuzzyMatch("ab", "ba"));
  EXPECT_FALSE(FuzzyMatcher::FuzzyMatch("ab", ""));
}

TEST_F(FormattingTest, AVersionWithFewerNumbersIsOlder) {
  EXPECT_LT(ParseGameVersion("1.30").value(), ParseGameVersion("1.30.0").value());
  // Parts compare as numbers, so 9 is below 10, which a comparison of text would reverse.
  EXPECT_LT(ParseGameVersion("1.9.5").value(), ParseGameVersion("1.10").value());
  // One number is too few and five are too many; empty, negative and non-numeric parts are refused
  // as well.
  for (const char* malformed : {"1", "1.x", "1..2", "1.2.3.4.5", "1.-2"})
    EXPECT_FALSE(ParseGameVersion(malformed)) << malformed;
}

}  // namespace
}  // namespace game
