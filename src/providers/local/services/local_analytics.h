#pragma once

#include "providers/analytics_services.h"
#include "providers/local/services/local_service.h"

namespace providers {

// The latest events that a service was sent. They stay in memory.
struct EventSink {
  struct Entry {
    std::string name;
    engine::Json values;
  };
  static constexpr size_t kCapacity = 2000;

  void Add(const std::string& name, engine::Json values);

  // Unless it is `ok`, events are lost.
  ServiceBehaviour behaviour = ServiceBehaviour::ok;
  std::deque<Entry> events;
};

// The embedded game-analytics service; events are filed under their category.
class LocalAnalytics : public AnalyticsService, public EventSink {
 public:
  void Initialize() override { _initialized = true; }
  void ListenToAdImpressions() override { listensToAdImpressions = true; }
  void Send(const std::string& category, engine::Json event) override;

  bool listensToAdImpressions = false;

 private:
  bool _initialized = false;
};

// The embedded install-attribution service.
class LocalAttribution : public AttributionService, public EventSink {
 public:
  void SendEvent(const std::string& name, const Values& values) override;
};

}  // namespace providers
