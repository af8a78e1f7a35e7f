#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/numbers.h"

namespace engine {

inline constexpr int64_t kTicksPerMillisecond = 10'000;
inline constexpr int64_t kTicksPerSecond = 1000 * kTicksPerMillisecond;
inline constexpr int64_t kTicksPerMinute = 60 * kTicksPerSecond;
inline constexpr int64_t kTicksPerHour = 60 * kTicksPerMinute;
inline constexpr int64_t kTicksPerDay = 24 * kTicksPerHour;

// A signed duration in ticks of 100 ns. Arithmetic saturates instead of overflowing.
class TimeSpan {
 public:
  constexpr TimeSpan() = default;
  constexpr explicit TimeSpan(int64_t ticks) : _ticks(ticks) {}
  constexpr TimeSpan(int hours, int minutes, int seconds) : TimeSpan(0, hours, minutes, seconds) {}
  constexpr TimeSpan(int days, int hours, int minutes, int seconds, int milliseconds = 0)
      : _ticks(SaturatingMultiply((((int64_t{days} * 24 + hours) * 60 + minutes) * 60 + seconds) * 1000 + milliseconds,
                                  kTicksPerMillisecond)) {}

  static constexpr TimeSpan Zero() { return {}; }
  static constexpr TimeSpan MinValue() { return TimeSpan(kMinInt64); }
  static constexpr TimeSpan MaxValue() { return TimeSpan(kMaxInt64); }

  // Real amounts are rounded to whole milliseconds.
  static TimeSpan FromMilliseconds(double milliseconds);
  static TimeSpan FromSeconds(double seconds) { return FromMilliseconds(seconds * 1e3); }
  static TimeSpan FromMinutes(double minutes) { return FromMilliseconds(minutes * 60e3); }
  static TimeSpan FromHours(double hours) { return FromMilliseconds(hours * 3600e3); }
  static TimeSpan FromDays(double days) { return FromMilliseconds(days * 86400e3); }

  // Reads "[-][d.]h:mm[:ss[.fffffff]]" or a whole number of days.
  static std::optional<TimeSpan> Parse(std::string_view text);

  constexpr int64_t Ticks() const { return _ticks; }

  // The components, each with the sign of the whole.
  constexpr int Days() const { return static_cast<int>(_ticks / kTicksPerDay); }
  constexpr int Hours() const { return static_cast<int>(_ticks / kTicksPerHour % 24); }
  constexpr int Minutes() const { return static_cast<int>(_ticks / kTicksPerMinute % 60); }
  constexpr int Seconds() const { return static_cast<int>(_ticks / kTicksPerSecond % 60); }
  constexpr int Milliseconds() const { return static_cast<int>(_ticks / kTicksPerMillisecond % 1000); }

  constexpr double TotalDays() const { return In(kTicksPerDay); }
  constexpr double TotalHours() const { return In(kTicksPerHour); }
  constexpr double TotalMinutes() const { return In(kTicksPerMinute); }
  constexpr double TotalSeconds() const { return In(kTicksPerSecond); }
  constexpr double TotalMilliseconds() const { return In(kTicksPerMillisecond); }

  // The absolute value.
  constexpr TimeSpan Duration() const { return _ticks < 0 ? -*this : *this; }

  // "[-][d.]hh:mm:ss[.fffffff]".
  std::string ToString() const;

  constexpr TimeSpan operator-() const { return TimeSpan(SaturatingSubtract<int64_t>(0, _ticks)); }
  constexpr TimeSpan operator+(TimeSpan other) const { return TimeSpan(SaturatingAdd(_ticks, other._ticks)); }
  constexpr TimeSpan operator-(TimeSpan other) const { return TimeSpan(SaturatingSubtract(_ticks, other._ticks)); }
  constexpr TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
  constexpr TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }
  constexpr auto operator<=>(const TimeSpan&) const = default;

 private:
  constexpr double In(int64_t unit) const { return static_cast<double>(_ticks) / static_cast<double>(unit); }

  int64_t _ticks = 0;
};

enum class DateTimeKind : uint8_t { Unspecified, Utc, Local };

enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// A calendar date and time in ticks of 100 ns since 0001-01-01, held within the years 1 to 9999.
// Comparison and subtraction look at the ticks only, whatever the kinds. The present is read from `Clock`.
class DateTime {
 public:
  static constexpr int64_t kMaxTicks = 3'652'059 * kTicksPerDay - 1;

  constexpr DateTime() = default;
  constexpr explicit DateTime(int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified)
      : _ticks(Clamp(ticks, 0, kMaxTicks)), _kind(kind) {}
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
           DateTimeKind kind = DateTimeKind::Unspecified);

  static constexpr DateTime MinValue() { return {}; }
  static constexpr DateTime MaxValue() { return DateTime(kMaxTicks); }
  static constexpr DateTime UnixEpoch() { return DateTime(719'162 * kTicksPerDay, DateTimeKind::Utc); }

  // A file time counts ticks since 1601-01-01 UTC.
  static constexpr DateTime FromFileTimeUtc(int64_t fileTime) {
    return DateTime(SaturatingAdd(fileTime, kFileTimeEpoch), DateTimeKind::Utc);
  }
  static constexpr DateTime FromUnixMilliseconds(int64_t milliseconds) {
    return UnixEpoch().AddTicks(SaturatingMultiply(milliseconds, kTicksPerMillisecond));
  }

  // Reads "yyyy-MM-dd" or "MM/dd/yyyy", then optionally "T" or blanks, "H:mm[:ss[.fffffff]]", AM or PM, and a zone.
  // "Z" gives a UTC value, an offset the same moment in the device's local time, and no zone an unspecified one.
  static std::optional<DateTime> Parse(std::string_view text);

  constexpr int64_t Ticks() const { return _ticks; }
  constexpr DateTimeKind Kind() const { return _kind; }
  constexpr DateTime WithKind(DateTimeKind kind) const { return DateTime(_ticks, kind); }

  int Year() const;
  int Month() const;
  int Day() const;
  constexpr engine::DayOfWeek DayOfWeek() const {
    return static_cast<engine::DayOfWeek>((_ticks / kTicksPerDay + 1) % 7);
  }
  constexpr int Hour() const { return TimeOfDay().Hours(); }
  constexpr int Minute() const { return TimeOfDay().Minutes(); }
  constexpr int Second() const { return TimeOfDay().Seconds(); }

  // The midnight that began this day.
  constexpr DateTime Date() const { return *this - TimeOfDay(); }
  constexpr TimeSpan TimeOfDay() const { return TimeSpan(_ticks % kTicksPerDay); }

  // Real amounts are rounded to whole milliseconds.
  constexpr DateTime AddTicks(int64_t ticks) const { return DateTime(SaturatingAdd(_ticks, ticks), _kind); }
  DateTime AddMilliseconds(double amount) const { return *this + TimeSpan::FromMilliseconds(amount); }
  DateTime AddSeconds(double amount) const { return *this + TimeSpan::FromSeconds(amount); }
  DateTime AddMinutes(double amount) const { return *this + TimeSpan::FromMinutes(amount); }
  DateTime AddHours(double amount) const { return *this + TimeSpan::FromHours(amount); }
  DateTime AddDays(double amount) const { return *this + TimeSpan::FromDays(amount); }
  // A day that the resulting month lacks becomes that month's last.
  DateTime AddMonths(int months) const;
  DateTime AddYears(int years) const { return AddMonths(SaturatingMultiply(years, 12)); }

  // Converts with the device's time zone; an unspecified value is taken to be of the opposite kind.
  DateTime ToLocalTime() const;
  DateTime ToUniversalTime() const;

  // These take an unspecified value as UTC. A date before 1601 has the file time 0.
  int64_t ToFileTimeUtc() const;
  int64_t ToUnixMilliseconds() const;
  int64_t ToUnixSeconds() const { return ToUnixMilliseconds() / 1000; }

  // "yyyy-MM-ddTHH:mm:ss", the fraction without trailing zeros, then "Z" for UTC or the offset for local time.
  std::string ToIso() const;

  // Writes yyyy, yy, MM, dd, HH, hh, mm, ss (or their one-letter forms), f to fffffff, tt and zzz.
  // A backslash makes the next character literal; other characters are copied.
  std::string ToString(std::string_view pattern = "MM/dd/yyyy HH:mm:ss") const;

  constexpr DateTime operator+(TimeSpan span) const { return AddTicks(span.Ticks()); }
  constexpr DateTime operator-(TimeSpan span) const { return *this + -span; }
  constexpr TimeSpan operator-(DateTime other) const { return TimeSpan(_ticks - other._ticks); }
  constexpr DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
  constexpr DateTime& operator-=(TimeSpan span) { return *this = *this - span; }
  constexpr bool operator==(const DateTime& other) const { return _ticks == other._ticks; }
  constexpr std::strong_ordering operator<=>(const DateTime& other) const { return _ticks <=> other._ticks; }

 private:
  static constexpr int64_t kFileTimeEpoch = 584'388 * kTicksPerDay;

  int64_t _ticks = 0;
  DateTimeKind _kind = DateTimeKind::Unspecified;
};

// These let fmt print the two types.
inline std::string format_as(TimeSpan span) { return span.ToString(); }
inline std::string format_as(DateTime time) { return time.ToIso(); }

}  // namespace engine
