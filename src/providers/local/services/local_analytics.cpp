/*
 * Keeps the latest events in memory for both services and drops the oldest once 2000 are held;
 * analytics loses what is sent before Initialize, while attribution needs no such call.
 */
#include "providers/local/services/local_analytics.h"

#include "engine/base/fields.h"

namespace providers {

void EventSink::Add(const std::string& name, engine::Json values) {
  if (behaviour != ServiceBehaviour::ok) return;
  if (events.size() == kCapacity) events.pop_front();
  events.push_back({name, std::move(values)});
}

void LocalAnalytics::Send(const std::string& category, engine::Json event) {
  if (_initialized) Add(category, std::move(event));
}

void LocalAttribution::SendEvent(const std::string& name, const Values& values) { Add(name, engine::ToJson(values)); }

}  // namespace providers
