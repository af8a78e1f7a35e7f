/*
 * Passes messages to the engine's log while the run mode allows logging, and builds texts for
 * them. Warnings and errors depend on that switch alone. Ordinary messages can also be hidden, and
 * so can the channel messages, because they go out through Log with the channel's name in front.
 */
#include "game/app_core/util/game_log.h"

#include "game/app_core/run_mode.h"

namespace game {
namespace {

struct LogSwitches {
  bool hideNormalLogs = false;
};

// Testing here first saves the formatting when logging is off; Log then applies both switches
// itself.
void LogToChannel(std::string_view channel, std::string_view text) {
  if (GameLog::IsEnabled()) GameLog::Log(fmt::format("<{}> {}", channel, text));
}

}  // namespace

bool GameLog::IsEnabled() { return Slot<RunMode>().logging; }
bool& GameLog::hideNormalLogs() { return Slot<LogSwitches>().hideNormalLogs; }

void GameLog::Log(std::string_view logToPrint) {
  if (IsEnabled() && !hideNormalLogs()) engine::LogMessage(logToPrint);
}

void GameLog::LogWarning(std::string_view logToPrint) {
  if (IsEnabled()) engine::LogWarning(logToPrint);
}

void GameLog::LogError(std::string_view logToPrint) {
  if (IsEnabled()) engine::LogError(logToPrint);
}

void GameLog::TraceLog(std::string_view logToPrint) { LogToChannel("trace", logToPrint); }
void GameLog::AnalyticsLog(std::string_view logToPrint) { LogToChannel("analytics", logToPrint); }
void GameLog::IAPLog(std::string_view logToPrint) { LogToChannel("purchase", logToPrint); }
void GameLog::EnergyLog(std::string_view logToPrint) { LogToChannel("energy", logToPrint); }
void GameLog::MissionSeasonLog(std::string_view logToPrint) { LogToChannel("season", logToPrint); }

std::string GameLog::Fill(std::string_view format, std::initializer_list<FormatArg> arguments) {
  return FormatList(format, std::span(arguments.begin(), arguments.size()));
}

void GameTrace::Log(std::source_location caller) { GameLog::TraceLog(caller.function_name()); }

// The key "gold" with the values 3 and 5 gives "gold: 3, 5"; without values the key stands alone,
// with no colon.
std::string GameTrace::Line(std::string_view key, std::initializer_list<FormatArg> values) {
  std::vector<std::string> texts;
  for (const FormatArg& value : values) texts.push_back(value.ToString());
  return texts.empty() ? std::string(key) : fmt::format("{}: {}", key, fmt::join(texts, ", "));
}

// Climbs to the root by recursion and adds names on the way back, so the root comes first, as in
// "Root/Panel/Button".
std::string DebugUtilities::GetPath(const Ref<Object>& object) {
  if (!object) return "(null)";
  return object->Parent() ? GetPath(object->Parent()) + "/" + object->name : object->name;
}

std::string DebugUtilities::GetPath(const Ref<Component>& component) {
  if (!component) return "(null)";
  // typeid needs the component itself, not the Ref, to name the component's own class.
  const Component& found = *component;
  return GetPath(found.object) + ":" + TypeName(typeid(found));
}

}  // namespace game
