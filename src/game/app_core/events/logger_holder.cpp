/*
 * Turns compiler type names into readable ones and keeps log tags from being set to empty.
 */
#include "game/app_core/events/logger_holder.h"

#include <cxxabi.h>

namespace game::Utilities {

std::string FullTypeName(const std::type_info& type) {
  // The demangler allocates its result with malloc, so free has to release it.
  const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                         &std::free);
  return name ? name.get() : type.name();
}

void LoggerHolder::SetLogTag(std::string tag) {
  if (tag.empty()) throw std::invalid_argument("The log tag is null or empty");
  _logTag = std::move(tag);
}

}  // namespace game::Utilities
