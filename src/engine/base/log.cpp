/*
 * Hands log lines to the registered sink; without one that can write, only errors and exceptions
 * are printed.
 */
#include "engine/base/log.h"

#include "engine/base/slot.h"

namespace engine {

void Log(LogLevel level, std::string_view text) {
  LogSink* sink = FindSlot<LogSink>();
  if (sink && level == LogLevel::Exception) ++sink->exceptionCount;
  if (sink && sink->write) {
    sink->write(level, text);
  } else if (level >= LogLevel::Error) {
    std::cerr << text << '\n';
  }
}

void LogCurrentException(std::string_view where) {
  try {
    // Rethrowing reveals the type of the exception being handled; with none, it would end the
    // program.
    throw;
  } catch (const std::exception& exception) {
    Log(LogLevel::Exception, fmt::format("Exception in {}: {}", where, exception.what()));
  } catch (...) {
    Log(LogLevel::Exception, fmt::format("Exception in {}", where));
  }
}

}  // namespace engine
