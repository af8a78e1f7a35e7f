/*
 * Checks number patterns, placeholders, text helpers, version order and the SHA-1 digest, mostly
 * through tables of inputs and results.
 */
#include "engine/base/format.h"

#include <gtest/gtest.h>

#include "engine/base/digest.h"
#include "engine/base/text.h"
#include "engine/base/version.h"

namespace engine {
namespace {

TEST(Format, AppliesNumberPatterns) {
  // Halves round away from zero, and a result of zero loses its minus sign. Floats are rounded by
  // their short decimal text: 1.005f is stored slightly below 1.005, yet gives 1.01, and 0.15f *
  // 100 shows no stray digits.
  const std::tuple<FormatArg, const char*, const char*> cases[] = {
      {-1234567, "#,##0", "-1,234,567"},
      {0, "#,##0", "0"},
      {7, "00", "07"},
      {7, "D2", "07"},
      {0.25f, "0%", "25%"},
      {0.995f, "P0", "100%"},
      {1.5, "0.## ", "1.5 "},
      {0.5f, "##.##", ".5"},
      {2.5f, "0", "3"},
      {-0.004, "F2", "0.00"},
      {0.15f * 100, "", "15"},
      {1.005f, "F2", "1.01"},
  };
  for (const auto& [number, pattern, text] : cases) EXPECT_EQ(FormatNumber(number, pattern), text) << pattern;
  EXPECT_EQ(FormatNumber(12345.5, "N1", Culture::FromName("de-DE")), "12.345,5");
  EXPECT_EQ(ShortestText(0.1f), "0.1");
}

TEST(Format, LeavesWhatItCannotFill) {
  // Doubled braces become single ones. A placeholder without an argument, a named one and a lone
  // brace stay as they are.
  EXPECT_EQ(Format("{1:0}x {0} {{0}} {2} {playerName} {", true, 1.6f), "2x True {0} {2} {playerName} {");
}

TEST(Text, WorksInCharactersAndSurvivesBadBytes) {
  EXPECT_EQ(ToUpper("clínica"), "CLÍNICA");
  EXPECT_EQ(Utf8Substring("añ😀b", 1, 2), "ñ😀");
  // Each byte of the invalid pair gives its own replacement character, and so does the sequence
  // cut off at the end.
  EXPECT_EQ(DecodeUtf8("\xC0\x80z\xE2"), U"\uFFFD\uFFFDz\uFFFD");
  EXPECT_EQ(Split("a,,b,", ','), (std::vector<std::string>{"a", "", "b", ""}));
  EXPECT_EQ(ParseInt(" +12 "), 12);
  for (const char* bad : {"", "1.5", "+-1", "2147483648"}) EXPECT_FALSE(ParseInt(bad)) << bad;
}

TEST(Version, OrdersNumericallyWithPreReleasesFirst) {
  // Parts compare as numbers, so 9 comes before 22 and pre-release 2 before 10. Numeric
  // pre-releases precede words, and a build suffix does not make a pre-release.
  const char* rising[] = {"1.9", "v1.22.4-2", "1.22.4-10", "1.22.4-beta", "1.22.4+build", "2"};
  for (size_t i = 1; i < std::size(rising); ++i) {
    EXPECT_LT(Version::Parse(rising[i - 1]).value(), Version::Parse(rising[i]).value()) << rising[i];
  }
  EXPECT_FALSE(Version::Parse("one.two"));
}

TEST(Digest, MatchesThePublishedVector) { EXPECT_EQ(Sha1("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d"); }

}  // namespace
}  // namespace engine
