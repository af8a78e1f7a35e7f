#pragma once

#include <typeinfo>

namespace game::Utilities {

// The readable name of a type, with its namespaces.
std::string FullTypeName(const std::type_info& type);

// An optional log sink with the tag that its lines carry.
class LoggerHolder {
 public:
  using Logger = std::function<void(const std::string& line)>;

  void SetLogger(Logger logger) { _logger = std::move(logger); }
  const std::string& LogTag() const { return _logTag; }
  void SetLogTag(std::string tag);

 protected:
  explicit LoggerHolder(std::string tag) : _logTag(std::move(tag)) {}

  Logger _logger;
  std::string _logTag;
};

}  // namespace game::Utilities
