#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/date_time.h"

namespace engine {

// How a language and region write numbers. The default is the neutral culture: 1,234.5.
struct Culture {
  std::string Name;
  std::string GroupSeparator = ",";
  std::string DecimalSeparator = ".";

  // The culture of a name such as "en-US" or "de"; the separators of an unknown one are the neutral ones.
  static Culture FromName(std::string_view name);
};

// One argument of a format: a text, a truth value, a number or a time.
class FormatArg {
 public:
  FormatArg(std::string text) : _value(std::move(text)) {}
  FormatArg(std::string_view text) : _value(std::string(text)) {}
  FormatArg(const char* text) : _value(std::string(text ? text : "")) {}
  FormatArg(const std::optional<std::string>& text) : _value(text.value_or("")) {}
  FormatArg(char character) : _value(std::string(1, character)) {}
  template <std::integral T>
  FormatArg(T value) {
    if constexpr (std::same_as<T, bool>) {
      _value = std::string(value ? "True" : "False");
    } else {
      _value = SaturatingCast<int64_t>(value);
    }
  }
  FormatArg(float number) : _value(number) {}
  FormatArg(double number) : _value(number) {}
  FormatArg(DateTime time) : _value(time) {}
  FormatArg(TimeSpan span) : _value(span.ToString()) {}

  // The value under a number or date pattern. Without one a float shows up to 7 significant digits, a double 15.
  std::string ToString(std::string_view pattern = {}, const Culture& culture = {}) const;

 private:
  std::variant<std::string, int64_t, float, double, DateTime> _value;
};

// Writes a number under a pattern; halves round away from zero.
//   "D2", "F1", "N0", "P0"   padded whole number, fixed decimals, grouped, percentage
//   "00", "#,##0", "0.##x"   0 is a digit always shown, # one shown when needed; % multiplies by 100; the rest is
//   copied
inline std::string FormatNumber(const FormatArg& number, std::string_view pattern = {}, const Culture& culture = {}) {
  return number.ToString(pattern, culture);
}

// Fills "{0}", "{1:pattern}" and "{2,width}"; "{{" and "}}" are literal braces. It never fails: a placeholder
// without an argument, or a name in braces, stays as written.
std::string FormatList(std::string_view format, std::span<const FormatArg> arguments, const Culture& culture = {});
std::string FormatList(std::string_view format, const std::vector<std::string>& arguments);

template <class... Arguments>
std::string Format(const Culture& culture, std::string_view format, const Arguments&... arguments) {
  return FormatList(format, std::vector<FormatArg>{FormatArg(arguments)...}, culture);
}

template <class... Arguments>
std::string Format(std::string_view format, const Arguments&... arguments) {
  return Format(Culture(), format, arguments...);
}

// The shortest decimal text that reads back as the same number: "0.1", "3", "1e+20".
std::string ShortestText(float number);
std::string ShortestText(double number);

}  // namespace engine
