#pragma once

#include "engine/base/json.h"
#include "engine/base/ordered_map.h"

namespace providers {

// The game-analytics service. It drops what it is sent before it is initialised.
class AnalyticsService {
 public:
  virtual ~AnalyticsService() = default;

  virtual void Initialize() = 0;
  // Has the service follow the revenue that the ad mediation reports for each impression.
  virtual void ListenToAdImpressions() = 0;
  // `category` is "progression", "ad", "resource", "business", "design" or "error".
  virtual void Send(const std::string& category, engine::Json event) = 0;
};

// The install-attribution service.
class AttributionService {
 public:
  using Values = engine::OrderedMap<std::string, std::string>;

  virtual ~AttributionService() = default;

  virtual void SendEvent(const std::string& name, const Values& values) = 0;
};

}  // namespace providers
