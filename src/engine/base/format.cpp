/*
 * Turns numbers, times and texts into display text under patterns and a culture's separators.
 * FormatList scans a format once; for each placeholder FillPlaceholder picks the argument, has
 * FormatArg::ToString render it and pads the result. Numbers with a pattern go through
 * ApplyPattern, which expands short forms, rounds a Decimal and lays its digits into the pattern.
 */
#include "engine/base/format.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/base/text.h"

namespace engine {
namespace {

// More digits would bring out binary noise: 0.1f to nine digits is 0.100000001. Patterns work from
// these digits too, so the float 16777216 under "F0" shows 16777220.
constexpr int kFloatDigits = 7;
constexpr int kDoubleDigits = 15;
constexpr int kMaxWidth = 99;

// A number as decimal digits, so that rounding sees the digits a person would and not the binary value.
struct Decimal {
  bool negative = false;
  std::string digits;
  // How many of the digits stand before the decimal point; may lie outside them.
  int point = 0;

  static Decimal FromWhole(int64_t number) {
    // The sign is cut from the text because negating the smallest int64_t would overflow.
    const std::string digits = TrimStart(std::to_string(number), "-");
    return {number < 0, digits, static_cast<int>(digits.size())};
  }

  static Decimal FromReal(double number, int significantDigits) {
    // Scientific form has one digit before its point, so the point stands one past the exponent:
    // 1234.5 has exponent 3 and point 4.
    const auto parts = Split(fmt::format("{:.{}e}", std::abs(number), significantDigits - 1), 'e');
    return {number < 0, Replace(parts[0], ".", ""), ParseInt(parts[1]).value_or(0) + 1};
  }

  // Rounds to the given decimals and answers the digits before and after the point, the former without leading zeros.
  std::pair<std::string, std::string> Rounded(int decimals) const {
    // A zero in front takes the last carry, so 99.5 becomes 0995 and then 100. Numbers below 0.1
    // need more zeros: 0.00123 has point -2 and gets three.
    const int leadingZeros = std::max(1, 1 - point);
    const size_t wholeLength = leadingZeros + point;
    std::string all = std::string(leadingZeros, '0') + digits;
    // Keeps one digit past the wanted decimals, which alone decides the rounding: 2.675 to two
    // decimals is cut to 02675, and its 5 turns 0267 into 0268.
    all.resize(wholeLength + decimals + 1, '0');
    bool carry = all.back() >= '5';
    all.pop_back();
    for (auto digit = all.rbegin(); carry; ++digit) {
      carry = *digit == '9';
      *digit = carry ? '0' : static_cast<char>(*digit + 1);
    }
    return {TrimStart(all.substr(0, wholeLength), "0"), all.substr(wholeLength)};
  }
};

// The digit pattern that a one-letter pattern such as "F2" stands for; any other pattern is its own.
std::string ExpandPattern(std::string_view pattern) {
  if (pattern.empty()) return "0";
  const std::optional<int> count = ParseInt(pattern.substr(1));
  if (pattern.size() > 1 && (!count || *count < 0 || *count > kMaxWidth)) return std::string(pattern);
  // "F" alone means two decimals; "F0" gives "0.", whose bare point ApplyPattern trims away.
  const std::string decimals = "." + std::string(count.value_or(2), '0');
  const std::string letter = ToUpper(pattern.substr(0, 1));
  if (letter == "D") return std::string(std::max(count.value_or(1), 1), '0');
  if (letter == "F") return "0" + decimals;
  if (letter == "N") return "#,##0" + decimals;
  if (letter == "P") return "#,##0" + decimals + "%";
  return std::string(pattern);
}

std::string ApplyPattern(Decimal number, std::string_view shortPattern, const Culture& culture) {
  const std::string pattern = ExpandPattern(shortPattern);
  const size_t begin = pattern.find_first_of("0#.");
  if (begin == pattern.npos) return pattern;
  const size_t end = std::min(pattern.find_first_not_of("0#.,", begin), pattern.size());
  const std::string body = pattern.substr(begin, end - begin);
  const size_t point = std::min(body.find('.'), body.size());
  const std::string wholePattern = body.substr(0, point);
  const std::string fractionPattern = Trim(body.substr(point), ".,");

  // Moving the point multiplies by 100 without binary error: 0.125 under "P0" becomes 12.5 and
  // then 13%.
  if (Contains(pattern, '%')) number.point += 2;
  auto [whole, fraction] = number.Rounded(static_cast<int>(fractionPattern.size()));
  fraction = TrimEnd(fraction, "0");
  // Tested after rounding, so -0.04 under "0.0" shows 0.0 and not -0.0.
  const bool showSign = number.negative && !(whole.empty() && fraction.empty());
  whole = PadLeft(whole, std::ranges::count(wholePattern, '0'), '0');
  // Zeros come back only up to the pattern's last 0: under "0.0##", 1.5 stays 1.5 and 2 becomes
  // 2.0.
  fraction = PadRight(fraction, TrimEnd(fractionPattern, "#").size(), '0');
  if (Contains(wholePattern, ',')) {
    // Works from the right, so an insertion does not shift the places still to come. Padding zeros
    // are grouped too: 12 under "0,000" gives 0,012.
    for (int at = static_cast<int>(whole.size()) - 3; at > 0; at -= 3) whole.insert(at, culture.GroupSeparator);
  }
  if (!fraction.empty()) whole += culture.DecimalSeparator + fraction;
  return (showSign ? "-" : "") + pattern.substr(0, begin) + whole + pattern.substr(end);
}

std::string RealText(double number, int significantDigits, std::string_view pattern, const Culture& culture) {
  if (std::isnan(number)) return "NaN";
  if (std::isinf(number)) return number < 0 ? "-Infinity" : "Infinity";
  if (!pattern.empty()) return ApplyPattern(Decimal::FromReal(number, significantDigits), pattern, culture);
  return number == 0 ? "0" : Replace(fmt::format("{:.{}G}", number, significantDigits), ".", culture.DecimalSeparator);
}

// The text for what stands between a pair of braces, or nothing when that is no placeholder of an argument.
std::optional<std::string> FillPlaceholder(std::string_view inside, std::span<const FormatArg> arguments,
                                           const Culture& culture) {
  // The first colon ends index and width, so commas after it, as in "0:#,##0", belong to the
  // pattern.
  const size_t colon = inside.find(':');
  const auto head = Split(inside.substr(0, colon), ',');
  const auto index = ParseInt(head[0]);
  const auto width = head.size() > 1 ? ParseInt(head[1]) : 0;
  if (!index || *index < 0 || *index >= std::ssize(arguments) || !width) return std::nullopt;
  const std::string text = arguments[*index].ToString(colon == inside.npos ? "" : inside.substr(colon + 1), culture);
  // Clamping comes before the negation, which thus cannot overflow; a negative width sets the text
  // at the left.
  const int padTo = Clamp(*width, -kMaxWidth, kMaxWidth);
  return padTo < 0 ? PadRight(text, -padTo) : PadLeft(text, padTo);
}

}  // namespace

Culture Culture::FromName(std::string_view name) {
  struct Convention {
    std::string_view names, group, decimal;
  };
  // Regions that differ from their language come first.
  static constexpr Convention kConventions[] = {
      {" es-mx es-us ", ",", "."},
      {" de-ch ", "\u2019", "."},
      {" pt-pt fr ru pl sv nb no fi cs sk hu uk ", "\u00A0", ","},
      {" de es it pt nl tr id da ro el vi ", ".", ","},
  };
  const std::string full = ToLower(Replace(name, "_", "-"));
  const std::string language = Split(full, '-')[0];
  for (const auto& [names, group, decimal] : kConventions) {
    // The spaces make whole words match: "pt-BR" passes over "pt-pt" and finds "pt" in the last
    // row.
    if (Contains(names, " " + full + " ") || Contains(names, " " + language + " ")) {
      return {std::string(name), std::string(group), std::string(decimal)};
    }
  }
  return {.Name = std::string(name)};
}

std::string FormatArg::ToString(std::string_view pattern, const Culture& culture) const {
  if (const auto* whole = std::get_if<int64_t>(&_value)) {
    return pattern.empty() ? std::to_string(*whole) : ApplyPattern(Decimal::FromWhole(*whole), pattern, culture);
  }
  if (const auto* real = std::get_if<float>(&_value)) return RealText(*real, kFloatDigits, pattern, culture);
  if (const auto* real = std::get_if<double>(&_value)) return RealText(*real, kDoubleDigits, pattern, culture);
  if (const auto* time = std::get_if<DateTime>(&_value)) {
    return pattern.empty() ? time->ToString() : time->ToString(pattern);
  }
  // Only text remains, truth values included, and a pattern on it is ignored.
  return std::get<std::string>(_value);
}

std::string FormatList(std::string_view format, std::span<const FormatArg> arguments, const Culture& culture) {
  std::string text;
  while (!format.empty()) {
    // When a placeholder is refused, only its brace is copied and scanning goes on behind it, so
    // in "{name {0}}" the inner {0} is still filled. Filled text is not scanned again, so braces
    // in arguments stay.
    size_t used = 1;
    std::optional<std::string> filled;
    if (format.starts_with("{{") || format.starts_with("}}")) {
      used = 2;
    } else if (const size_t close = format.front() == '{' ? format.find('}') : format.npos; close != format.npos) {
      filled = FillPlaceholder(format.substr(1, close - 1), arguments, culture);
      if (filled) used = close + 1;
    }
    if (filled) {
      text += *filled;
    } else {
      text += format.front();
    }
    format.remove_prefix(used);
  }
  return text;
}

std::string FormatList(std::string_view format, const std::vector<std::string>& arguments) {
  return FormatList(format, std::vector<FormatArg>(arguments.begin(), arguments.end()));
}

// Needs its own overload: widened to double, 0.1f would show as 0.10000000149011612.
std::string ShortestText(float number) { return fmt::format("{}", number); }

std::string ShortestText(double number) { return fmt::format("{}", number); }

}  // namespace engine
