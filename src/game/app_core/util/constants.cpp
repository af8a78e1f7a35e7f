/*
 * Formats durations, amounts and byte counts for display, and holds small helpers for enums,
 * geometry and digests. The duration formatters share one set of unit symbols, which
 * localizeTimeSymbols replaces with translated ones, while numbers follow the culture held by
 * InitializationManager. The remaining helpers keep no state between calls.
 */
#include "game/app_core/util/constants.h"

#include "engine/assets/localization.h"
#include "engine/base/content.h"
#include "engine/base/digest.h"
#include "engine/base/text.h"
#include "engine/ui/text.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/localization/localization.h"

namespace game {
namespace {

// The defaults serve until localizeTimeSymbols has run.
struct TimeSymbols {
  std::string days = "d";
  std::string hours = "h";
  std::string minutes = "m";
  std::string seconds = "s";
};

// Falls back to US English while there is no InitializationManager, so amounts can be formatted
// without one.
Culture NumberCulture() {
  const auto initialization = InitializationManager::Instance();
  return initialization ? initialization->CultureInfo : Culture::FromName("en-US");
}

// Projects the point onto the segment and clamps the result to its ends. From (0,0) to (10,0), the
// point (3,4) gives the fraction 30 / 100 = 0.3 and so (3,0). A segment of no length returns its
// start, which avoids a division by zero.
template <class Vector>
Vector ClosestPointOnSegment(Vector start, Vector end, Vector point) {
  const Vector along = end - start;
  const float lengthSquared = glm::dot(along, along);
  if (lengthSquared == 0) return start;
  const float fraction = glm::dot(point - start, along) / lengthSquared;
  return fraction >= 1 ? end : start + along * std::max(fraction, 0.0f);
}

}  // namespace

// Starts at the largest unit that is above zero and adds the next one down unless that is zero.
// Smaller units are dropped: 24 hours and 30 minutes give "1d", and 26 hours give "1d 2h". A zero
// duration reaches the last line and gives "0s".
std::string Constants::formatTime(TimeSpan duration, bool showSeconds, bool showMilliseconds) {
  const TimeSymbols& symbols = Slot<TimeSymbols>();
  const auto twoUnits = [](int first, const std::string& unit, int second, const std::string& smallerUnit,
                           bool keepZero) {
    return second > 0 || keepZero ? fmt::format("{}{} {}{}", first, unit, second, smallerUnit)
                                  : fmt::format("{}{}", first, unit);
  };
  if (duration.Days() > 0) return twoUnits(duration.Days(), symbols.days, duration.Hours(), symbols.hours, false);
  if (duration.Hours() > 0)
    return twoUnits(duration.Hours(), symbols.hours, duration.Minutes(), symbols.minutes, false);
  if (duration.Minutes() > 0) {
    return twoUnits(duration.Minutes(), symbols.minutes, duration.Seconds(), symbols.seconds, showSeconds);
  }
  if (showMilliseconds && duration.Milliseconds() > 0) {
    // The tenth is cut, not rounded: 4.57 seconds give 570 / 100 = 5 and so "4.5s".
    return fmt::format("{}.{}{}", duration.Seconds(), duration.Milliseconds() / 100, symbols.seconds);
  }
  return fmt::format("{}{}", duration.Seconds(), symbols.seconds);
}

void Constants::formatTimeAndSetText(const Ref<Text>& textToUse, TimeSpan duration, bool showSeconds,
                                     bool showMilliseconds) {
  if (!textToUse) return;
  std::string text = formatTime(duration, showSeconds, showMilliseconds);
  // Countdown labels call this every frame, so a text that has not changed is not set again.
  if (text != textToUse->GetText()) textToUse->SetText(std::move(text));
}

std::string Constants::formatTimeCustom(TimeSpan duration, TimeFormatLevelOfDetail maxLevelOfDetail) {
  const TimeSymbols& symbols = Slot<TimeSymbols>();
  const auto part = [](int64_t number, const std::string& unit) { return FormatNumber(number, "D2") + unit + " "; };
  const std::string seconds = part(duration.Seconds(), symbols.seconds);
  const std::string minutesAndSeconds = part(duration.Minutes(), symbols.minutes) + seconds;

  // The largest unit requested takes in everything above it, so 26 hours at Hours give "26h 00m
  // 00s ". At Days, a day count of zero is left out, but the hours stay.
  switch (maxLevelOfDetail) {
    case TimeFormatLevelOfDetail::Days:
      return (duration.Days() > 0 ? fmt::format("{}{} ", duration.Days(), symbols.days) : "") +
             part(duration.Hours(), symbols.hours) + minutesAndSeconds;
    case TimeFormatLevelOfDetail::Hours:
      return part(duration.Ticks() / kTicksPerHour, symbols.hours) + minutesAndSeconds;
    case TimeFormatLevelOfDetail::Minutes: return part(duration.Ticks() / kTicksPerMinute, symbols.minutes) + seconds;
    case TimeFormatLevelOfDetail::Seconds: return part(duration.Ticks() / kTicksPerSecond, symbols.seconds);
  }
  return "";
}

// Stores copies of the translations, so it must run again after a change of language.
void Constants::localizeTimeSymbols() {
  const LocalizationConstants& keys = Localization::Constants();
  Slot<TimeSymbols>() = {Translate(keys.DaySymbol), Translate(keys.HoursSymbol), Translate(keys.MinutesSymbol),
                         Translate(keys.SecondsSymbol)};
}

std::string Constants::GetCultureLocalizedAmount(int amount) { return FormatNumber(amount, "#,##0", NumberCulture()); }

int Constants::RoundToClosestInt(float value) { return TruncateToInt(value + (value >= 0 ? 0.5f : -0.5f)); }

std::optional<int> Constants::ParseEnumValue(std::string_view value, const EnumTable& table) {
  const std::optional<int> parsed = table.Parse(value);
  if (!parsed) GameLog::LogErrorFormat("{0} is not a member of the {1} enumeration.", value, table.typeName);
  return parsed;
}

Vec3 Constants::closestPointOnLine(Vec3 start, Vec3 end, Vec3 point) {
  return ClosestPointOnSegment(start, end, point);
}

Vec2 Constants::closestPointOnLine(Vec2 start, Vec2 end, Vec2 point) {
  return ClosestPointOnSegment(start, end, point);
}

// Solves startLine1 + t * first = startLine2 + u * second with cross products. For (0,0)-(4,0) and
// (1,-1)-(1,1) the denominator is 8, t is 2 / 8 = 0.25 and u is 4 / 8 = 0.5. When the answer is
// false, both output values keep what they held.
bool Constants::hasLineIntersection(Vec2 startLine1, Vec2 endLine1, Vec2 startLine2, Vec2 endLine2,
                                    float& line1Movement, float& line2Movement) {
  const auto cross = [](Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; };
  const Vec2 first = endLine1 - startLine1;
  const Vec2 second = endLine2 - startLine2;
  const float denominator = cross(first, second);
  // Parallel segments end here, even if they overlap, and so does a segment of no length.
  if (denominator == 0) return false;

  const float t = cross(second, startLine1 - startLine2) / denominator;
  const float u = cross(first, startLine1 - startLine2) / denominator;
  if (!(t >= 0 && t <= 1 && u >= 0 && u <= 1)) return false;
  line1Movement = t;
  line2Movement = u;
  return true;
}

void Constants::RemoveAllChildren(const Ref<Object>& parent) {
  for (const Ref<Object>& child : parent->Children()) Destroy(child);
}

// Hashing the JSON form keeps the borders between texts, so "ab", "c" and "a", "bc" differ. The
// order of the texts counts too, and a changed salt makes earlier hashes fail checkHash.
std::string Constants::createHash(const std::vector<std::string>& values) {
  const std::string salt = Slot<Content>().ReadJson("settings/hashing.json")["salt"].AsString();
  return Sha1(Sha1(ToJson(values).Dump()) + salt);
}

bool Constants::checkHash(const std::vector<std::string>& values, std::string_view hash) {
  return createHash(values) == hash;
}

// Two digits for each byte, with a leading zero where needed: 10 and 255 give "0aff".
std::string Constants::ByteArrayToString(std::span<const uint8_t> bytes) {
  return fmt::format("{:02x}", fmt::join(bytes, ""));
}

std::string StringUtil::BytesToString(int64_t bytes) {
  constexpr const char* kUnits[] = {"KB", "MB", "GB", "TB", "PB", "EB"};
  // Negating as unsigned also works for the lowest int64_t, whose positive counterpart does not
  // fit the signed type.
  const uint64_t magnitude = bytes < 0 ? 0 - static_cast<uint64_t>(bytes) : static_cast<uint64_t>(bytes);
  if (magnitude < 1024) return fmt::format("{} B", bytes);

  // Ten bits make one unit step. For 1572864 the bit width is 21, so unit is 20 / 10 - 1 = 1, or
  // MB. The shift below leaves 1536, and dividing by 1024 gives 1.5. The largest magnitudes reach
  // index 5, the last entry.
  const int unit = (static_cast<int>(std::bit_width(magnitude)) - 1) / 10 - 1;
  const double amount = static_cast<double>(bytes >> (10 * unit)) / 1024;
  return FormatNumber(amount, "0.## ", NumberCulture()) + kUnits[unit];
}

std::string Hash::CreateSHA1(std::string_view input) { return ToUpper(Sha1(input)); }

std::string Hash::CreateSHA256(std::string_view rawData) { return ToUpper(Sha256(rawData)); }

}  // namespace game
