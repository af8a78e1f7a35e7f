/*
 * Converts between tick counts, calendar fields and text. Dates count ticks from the first day of
 * year 1, and the calendar work is left to std::chrono. Both Parse methods trim their text and let
 * a Scanner eat it from the front, answering none if anything is left over. Conversions between
 * local time and UTC ask Slot<Clock>() for the offset, so they follow a simulated time zone.
 */
#include "engine/base/date_time.h"

#include <fmt/format.h>

#include <chrono>

#include "engine/base/clock.h"
#include "engine/base/slot.h"
#include "engine/base/text.h"

namespace engine {
namespace {

namespace chrono = std::chrono;

constexpr chrono::sys_days kFirstDay = chrono::year(1) / 1 / 1;

chrono::year_month_day Calendar(DateTime time) { return kFirstDay + chrono::days(time.Ticks() / kTicksPerDay); }

chrono::year_month_day Calendar(int year, int month, int day) { return chrono::year(year) / month / day; }

int64_t TicksAt(chrono::sys_days day) { return (day - kFirstDay).count() * kTicksPerDay; }

// A time of neither kind is taken as UTC here, whereas ToUniversalTime would take it as local.
DateTime AsUtc(DateTime time) { return time.Kind() == DateTimeKind::Local ? time.ToUniversalTime() : time; }

std::string OffsetText(DateTime time) {
  const TimeSpan offset = time.Kind() == DateTimeKind::Utc ? TimeSpan() : time - time.ToUniversalTime();
  // The sign comes from the ticks, since -00:30 has an hour part of 0 and would lose it; the parts
  // are then written without theirs.
  return fmt::format("{}{:02}:{:02}", offset.Ticks() < 0 ? '-' : '+', std::abs(offset.Hours()),
                     std::abs(offset.Minutes()));
}

std::string FractionDigits(int64_t ticks) { return fmt::format("{:07}", std::abs(ticks % kTicksPerSecond)); }

// Consumes the pieces of a date or time text from the front.
class Scanner {
 public:
  explicit Scanner(std::string_view text) : _rest(text) {}

  bool AtEnd() const { return _rest.empty(); }

  bool Skip(std::string_view word) {
    // Letter case is ignored, so "pm" and "t" are accepted as well. On a mismatch nothing is
    // consumed, which lets callers try one word after another.
    if (!EqualsIgnoreCase(_rest.substr(0, word.size()), word)) return false;
    _rest.remove_prefix(word.size());
    return true;
  }

  void SkipBlanks() {
    while (Skip(" ")) {
    }
  }

  // Stops after `maxDigits` and leaves further digits in place. The longest run asked for is 8
  // digits, which cannot overflow an int.
  std::optional<int> Number(int maxDigits) {
    if (!AtDigit()) return std::nullopt;
    int value = 0;
    for (int count = 0; count < maxDigits && AtDigit(); ++count) value = value * 10 + TakeDigit();
    return value;
  }

  // Reads "H:mm[:ss[.fffffff]]".
  std::optional<TimeSpan> TimeOfDay() {
    const auto hours = Number(2);
    const auto minutes = Skip(":") ? Number(2) : std::nullopt;
    // Missing seconds count as 0, but a colon with no digit behind it makes the text invalid.
    const auto seconds = Skip(":") ? Number(2) : 0;
    if (!hours || !minutes || !seconds || *hours > 23 || *minutes > 59 || *seconds > 59) return std::nullopt;
    int64_t fraction = 0;
    if (Skip(".")) {
      // Each digit is worth a tenth of the one before. Digits finer than a tick are still
      // consumed, but the unit has dropped to 0 and they add nothing.
      for (int64_t unit = kTicksPerSecond / 10; AtDigit(); unit /= 10) fraction += TakeDigit() * unit;
    }
    return TimeSpan(*hours, *minutes, *seconds) + TimeSpan(fraction);
  }

  std::optional<DateTime> Date() {
    const auto first = Number(4);
    // Both separators must be the same, so "2024-01/31" is refused.
    const std::string_view separator = _rest.starts_with('/') ? "/" : "-";
    const auto second = Skip(separator) ? Number(2) : std::nullopt;
    const auto third = Skip(separator) ? Number(4) : std::nullopt;
    if (!first || !second || !third) return std::nullopt;
    // With slashes a first number up to 12 is a month: "1/31/2024" is 31 January 2024, and so is
    // "2024/1/31".
    const bool yearLast = separator == "/" && *first <= 12;
    const int year = yearLast ? *third : *first;
    const int month = yearLast ? *first : *second;
    const int day = yearLast ? *second : *third;
    // The day may have four digits here, more than chrono::day can hold, so it is checked before
    // the conversion.
    if (year < 1 || day > 31 || !Calendar(year, month, day).ok()) return std::nullopt;
    return DateTime(year, month, day);
  }

 private:
  bool AtDigit() const { return !AtEnd() && IsDigit(_rest.front()); }

  int TakeDigit() {
    const int digit = _rest.front() - '0';
    _rest.remove_prefix(1);
    return digit;
  }

  std::string_view _rest;
};

// The text that a run of one pattern letter stands for.
std::string PatternField(DateTime time, char letter, size_t count) {
  const auto padded = [count](int value) { return fmt::format("{:0{}}", value, count); };
  switch (letter) {
    case 'y': return padded(count <= 2 ? time.Year() % 100 : time.Year());
    case 'M': return padded(time.Month());
    case 'd': return padded(time.Day());
    case 'H': return padded(time.Hour());
    // Hours 0 and 12 both give 12, and 13 gives 1.
    case 'h': return padded((time.Hour() + 11) % 12 + 1);
    case 'm': return padded(time.Minute());
    case 's': return padded(time.Second());
    // Cuts the fraction off rather than rounding it, so it cannot carry into the seconds.
    case 'f': return FractionDigits(time.Ticks()).substr(0, count);
    case 't': return time.Hour() < 12 ? "AM" : "PM";
    case 'z': return OffsetText(time);
    default: return std::string(count, letter);
  }
}

}  // namespace

TimeSpan TimeSpan::FromMilliseconds(double milliseconds) {
  // Both steps saturate, so a huge number ends at the limit instead of wrapping around.
  return TimeSpan(SaturatingMultiply(SaturatingCast<int64_t>(RoundHalfAway(milliseconds)), kTicksPerMillisecond));
}

std::optional<TimeSpan> TimeSpan::Parse(std::string_view text) {
  const std::string trimmed = Trim(text);
  Scanner scanner(trimmed);
  const bool negative = scanner.Skip("-");
  TimeSpan span;
  bool hasTime = true;
  // Days are tried on a copy. In "1.02:03:04" the 1 is followed by a dot and counts as days, and a
  // bare "5" is 5 days. In "12:30" neither holds, so the copy is dropped and the time is read from
  // the start.
  Scanner afterDays = scanner;
  if (const auto days = afterDays.Number(8); days && (afterDays.AtEnd() || afterDays.Skip("."))) {
    span = TimeSpan(*days, 0, 0, 0);
    scanner = afterDays;
    hasTime = !scanner.AtEnd();
  }
  const auto time = hasTime ? scanner.TimeOfDay() : TimeSpan();
  if (!time || !scanner.AtEnd()) return std::nullopt;
  // The sign covers days and time together: "-1.06:00:00" is minus 30 hours.
  return negative ? -span - *time : span + *time;
}

std::string TimeSpan::ToString() const {
  std::string text = _ticks < 0 ? "-" : "";
  if (Days() != 0) text += fmt::format("{}.", std::abs(Days()));
  text += fmt::format("{:02}:{:02}:{:02}", std::abs(Hours()), std::abs(Minutes()), std::abs(Seconds()));
  if (_ticks % kTicksPerSecond != 0) text += "." + FractionDigits(_ticks);
  return text;
}

// Year and month are clamped, while the day and the time are added as a span to the first of the
// month and may run over: 30 February 2023 becomes 2 March.
DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateTimeKind kind)
    : DateTime(SaturatingAdd(TicksAt(Calendar(Clamp(year, 1, 9999), Clamp(month, 1, 12), 1)),
                             TimeSpan(day - 1, hour, minute, second).Ticks()),
               kind) {}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
  const std::string trimmed = Trim(text);
  Scanner scanner(trimmed);
  const auto date = scanner.Date();
  if (!date || scanner.AtEnd()) return date;
  if (!scanner.Skip("T") && !scanner.Skip(" ")) return std::nullopt;
  scanner.SkipBlanks();
  const auto time = scanner.TimeOfDay();
  if (!time) return std::nullopt;

  DateTime result = *date + *time;
  scanner.SkipBlanks();
  // 12 AM is hour 0, so 12 hours come off; 12 PM is already right, and 1 PM becomes 13.
  if (scanner.Skip("AM")) {
    if (time->Hours() == 12) result = result.AddHours(-12);
  } else if (scanner.Skip("PM") && time->Hours() < 12) {
    result = result.AddHours(12);
  }
  scanner.SkipBlanks();
  if (scanner.Skip("Z")) {
    result = result.WithKind(DateTimeKind::Utc);
  } else if (const bool ahead = scanner.Skip("+"); ahead || scanner.Skip("-")) {
    const auto hours = scanner.Number(2);
    if (!hours) return std::nullopt;
    scanner.Skip(":");
    const TimeSpan offset(*hours, scanner.Number(2).value_or(0), 0);
    // An offset is taken off to reach UTC: 12:00+02:00 is 10:00 UTC, which then becomes the
    // device's local time. "+0200" and "+02" are read alike.
    result = (ahead ? result - offset : result + offset).ToLocalTime();
  }
  if (!scanner.AtEnd()) return std::nullopt;
  return result;
}

int DateTime::Year() const { return static_cast<int>(Calendar(*this).year()); }

int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(*this).month())); }

int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(*this).day())); }

DateTime DateTime::AddMonths(int months) const {
  // Months are counted through from year 0, so that years carry by themselves: January 2024 is
  // 24288, and one more gives 2024 and month 2. The clamp keeps the result within years 1 to 9999.
  const int index = Clamp(SaturatingAdd(Year() * 12 + Month() - 1, months), 12, 9999 * 12 + 11);
  chrono::year_month_day date = Calendar(index / 12, index % 12 + 1, Day());
  // A day that the month lacks becomes its last: a month after 31 January 2024 is 29 February.
  if (!date.ok()) date = date.year() / date.month() / chrono::last;
  return DateTime(TicksAt(date), _kind) + TimeOfDay();
}

DateTime DateTime::ToLocalTime() const {
  if (_kind == DateTimeKind::Local) return *this;
  return (*this + Slot<Clock>().UtcOffset(*this)).WithKind(DateTimeKind::Local);
}

DateTime DateTime::ToUniversalTime() const {
  if (_kind == DateTimeKind::Utc) return *this;
  // The offset belongs to the UTC moment, which is not known yet; the second look is right around a summer-time change.
  const Clock& clock = Slot<Clock>();
  // Suppose the offset goes from +1 to +2 at 01:00 UTC. For 01:30 local time the first look finds
  // +2 and guesses 23:30; the offset there is +1, which gives the right 00:30.
  const DateTime guess = *this - clock.UtcOffset(*this);
  return (*this - clock.UtcOffset(guess)).WithKind(DateTimeKind::Utc);
}

// Times before the epoch give 0 instead of a negative number.
int64_t DateTime::ToFileTimeUtc() const { return std::max<int64_t>(AsUtc(*this).Ticks() - kFileTimeEpoch, 0); }

int64_t DateTime::ToUnixMilliseconds() const { return (AsUtc(*this) - UnixEpoch()).Ticks() / kTicksPerMillisecond; }

std::string DateTime::ToIso() const {
  std::string text =
      fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}", Year(), Month(), Day(), Hour(), Minute(), Second());
  // The fraction is not zero here, so trimming leaves at least one digit: half a second is ".5".
  if (_ticks % kTicksPerSecond != 0) text += "." + TrimEnd(FractionDigits(_ticks), "0");
  if (_kind == DateTimeKind::Utc) text += 'Z';
  if (_kind == DateTimeKind::Local) text += OffsetText(*this);
  return text;
}

std::string DateTime::ToString(std::string_view pattern) const {
  std::string text;
  while (!pattern.empty()) {
    // A backslash makes the next character plain text, even a pattern letter.
    if (pattern.front() == '\\' && pattern.size() > 1) {
      text += pattern[1];
      pattern.remove_prefix(2);
      continue;
    }
    // A run that reaches the end gives npos, which the minimum turns into the remaining length.
    const size_t count = std::min(pattern.find_first_not_of(pattern.front()), pattern.size());
    text += PatternField(*this, pattern.front(), count);
    pattern.remove_prefix(count);
  }
  return text;
}

}  // namespace engine
