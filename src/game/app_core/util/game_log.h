#pragma once

#include <source_location>

#include "engine/base/format.h"
#include "game/prelude.h"

namespace game {

// Any value as an argument of a logged format or of a trace.
template <class T>
FormatArg ToLogArgument(const T& value) {
  if constexpr (NamedEnum<T>) {
    return EnumName(value);
  } else if constexpr (std::is_enum_v<T>) {
    return static_cast<int>(value);
  } else if constexpr (std::is_same_v<T, Json>) {
    return value.Dump();
  } else if constexpr (std::is_constructible_v<FormatArg, const T&>) {
    return FormatArg(value);
  } else if constexpr (requires { value ? &*value : nullptr; }) {
    return value ? ToLogArgument(*value) : FormatArg("null");
  } else {
    return TypeName(typeid(value));
  }
}

// The game's diagnostic messages. Outside development they are discarded. Formats take "{0}", "{1}", ...
class GameLog {
 public:
  static bool IsEnabled();
  // While set, plain information messages are dropped.
  static bool& hideNormalLogs();

  static void Log(std::string_view logToPrint);
  static void LogWarning(std::string_view logToPrint);
  static void LogError(std::string_view logToPrint);

  template <class... Arguments>
  static void LogFormat(std::string_view format, const Arguments&... arguments) {
    if (IsEnabled()) Log(Fill(format, {ToLogArgument(arguments)...}));
  }
  template <class... Arguments>
  static void LogWarningFormat(std::string_view format, const Arguments&... arguments) {
    if (IsEnabled()) LogWarning(Fill(format, {ToLogArgument(arguments)...}));
  }
  template <class... Arguments>
  static void LogErrorFormat(std::string_view format, const Arguments&... arguments) {
    if (IsEnabled()) LogError(Fill(format, {ToLogArgument(arguments)...}));
  }

  static void TraceLog(std::string_view logToPrint);
  static void AnalyticsLog(std::string_view logToPrint);
  static void IAPLog(std::string_view logToPrint);
  static void EnergyLog(std::string_view logToPrint);
  static void MissionSeasonLog(std::string_view logToPrint);

 private:
  static std::string Fill(std::string_view format, std::initializer_list<FormatArg> arguments);
};

// Traces calls with their parameters, which may be of any type.
class GameTrace {
 public:
  // A trace's first value, which also notes the calling function.
  struct FirstValue {
    template <class T>
    FirstValue(const T& given, std::source_location caller = std::source_location::current())
        : value(GameLog::IsEnabled() ? ToLogArgument(given) : FormatArg("")), function(caller.function_name()) {}
    FormatArg value;
    const char* function;
  };

  static void Log(std::source_location caller = std::source_location::current());
  template <class... Values>
  static void Log(const FirstValue& first, const Values&... rest) {
    if (GameLog::IsEnabled()) GameLog::TraceLog(Line(first.function, {first.value, ToLogArgument(rest)...}));
  }
  // Traces values without naming the caller.
  template <class... Values>
  static void Trace(const Values&... values) {
    if (GameLog::IsEnabled()) GameLog::TraceLog(Line("Trace", {ToLogArgument(values)...}));
  }
  template <class... Values>
  static void LogError(std::string_view key, const Values&... values) {
    if (GameLog::IsEnabled()) GameLog::LogError(Line(key, {ToLogArgument(values)...}));
  }
  template <class... Values>
  static void LogAnalytics(std::string_view key, const Values&... values) {
    if (GameLog::IsEnabled()) GameLog::AnalyticsLog(Line(key, {ToLogArgument(values)...}));
  }

 private:
  static std::string Line(std::string_view key, std::initializer_list<FormatArg> values);
};

// Readable places of objects, for messages.
struct DebugUtilities {
  // "Root/Parent/Name", or "(null)".
  static std::string GetPath(const Ref<Object>& object);
  // The object's path, a colon and the component's type.
  static std::string GetPath(const Ref<Component>& component);
};

}  // namespace game
