#pragma once

namespace engine {

enum class LogLevel {
  Message,
  Warning,
  Error,
  Exception,  // Caught by the engine; always a fault in the program.
};

// Where log lines go. Without a sink, errors and exceptions go to standard error.
struct LogSink {
  std::function<void(LogLevel, std::string_view)> write;
  int exceptionCount = 0;
};

void Log(LogLevel level, std::string_view text);
inline void LogMessage(std::string_view text) { Log(LogLevel::Message, text); }
inline void LogWarning(std::string_view text) { Log(LogLevel::Warning, text); }
inline void LogError(std::string_view text) { Log(LogLevel::Error, text); }

// Logs the exception being handled; call it from a catch block.
void LogCurrentException(std::string_view where);

// Runs one step, so that an exception ends only that step.
template <class Step>
void Guarded(std::string_view where, Step&& step) {
  try {
    step();
  } catch (...) {
    LogCurrentException(where);
  }
}

}  // namespace engine
