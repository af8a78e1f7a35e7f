/*
 * Delivers named events synchronously to listeners kept per name in priority order, and reports
 * completion once the dispatch is over and no work is pending. Register and Unregister edit the
 * lists that Deliver walks, and Deliver ends by telling the event, whose counter decides when its
 * completion callback runs. EventPriority and EventRegistry both work through a shared dispatcher:
 * one turns a key into a priority, the other records its registrations so that they can be undone.
 */
#include "game/app_core/events/event_dispatcher.h"

#include "game/app_core/events/callbacks.h"

namespace game::Utilities {
namespace {

void RequireName(const std::string& name) {
  if (name.empty()) throw std::invalid_argument("name: null or empty");
}

void RequireListener(const Listener& listener) {
  if (listener.Handlers().empty()) throw std::invalid_argument("listener");
}

// Raising a callback would catch its exceptions, which here belong to whoever dispatches.
void CallUnguarded(const Listener listener, Event& event) {
  void* const arguments[] = {&event};
  for (const EventBase::Handler& handler : listener.Handlers()) {
    // A handler whose owner has gone is skipped, while one that never had an owner is still
    // called.
    if (handler.owner.Target() || !handler.owner.WasSet()) handler.callable->Call(arguments);
  }
}

}  // namespace

Event::Event(std::string eventName, bool isCancelable, bool withoutLog)
    : Event(std::move(eventName), Callback(), isCancelable, withoutLog) {}

Event::Event(std::string eventName, Callback completion, bool isCancelable, bool withoutLog)
    : name(std::move(eventName)), cancelable(isCancelable), dontLog(withoutLog), onHandle(std::move(completion)) {
  // Checks the member, because the argument has already been moved from.
  RequireName(name);
}

void Event::Cancel() {
  if (!cancelable) throw std::logic_error("Event is not cancelable.");
  canceled = true;
}

void Event::HandleExit() {
  --handleCounter;
  TryHandle();
}

// Both conditions matter: work that ends during the dispatch must wait for the remaining
// listeners, and work that outlasts it brings the counter to 0 later, through HandleExit. The
// event must therefore outlive its pending work.
void Event::TryHandle() {
  if (dispatchFinished && handleCounter == 0) onHandle(*this);
}

void Event::OnFinishDispatch() {
  dispatchFinished = true;
  TryHandle();
}

void EventDispatcher::Register(const std::string& name, const Listener& listener, int priority) {
  RequireName(name);
  RequireListener(listener);
  auto& list = listeners[name];
  // Stops at the first strictly greater priority, so equal ones keep their order of registration:
  // a new 5 put into 0, 5, 10 lands just before the 10.
  const auto place = std::ranges::find_if(list, [priority](const auto& entry) { return entry->priority > priority; });
  list.insert(place, std::make_shared<EventDelegate>(listener, priority));
}

void EventDispatcher::Unregister(const std::string& name, const Listener& listener) {
  RequireName(name);
  RequireListener(listener);
  const auto named = listeners.find(name);
  if (named == listeners.end()) return;

  auto& list = named->second;
  const auto found =
      std::ranges::find_if(list, [&](const auto& each) { return IsSameCallback(each->callback, listener); });
  // Clearing comes before erasing because a running Deliver may still hold this delegate through
  // its copied list.
  if (found == list.end()) return;
  (*found)->callback.Clear();
  list.erase(found);
  if (list.empty()) listeners.erase(named);
}

void EventDispatcher::Deliver(Event& event) {
  if (_logger)
    _logger(fmt::format("[{0}] Dispatch '{1}' ({2}): {2}", _logTag, event.name, FullTypeName(typeid(event))));
  if (const auto named = listeners.find(event.name); named != listeners.end()) {
    // A copy, since listeners may register, unregister and dispatch.
    for (const auto& entry : std::vector(named->second)) {
      if (event.canceled) break;
      CallUnguarded(entry->callback, event);
    }
  }
  event.OnFinishDispatch();
}

EventPriority::EventPriority(std::shared_ptr<IEventDispatcher> eventDispatcher)
    : _eventDispatcher(std::move(eventDispatcher)) {
  if (!_eventDispatcher) throw std::invalid_argument("eventDispatcher");
}

void EventPriority::RegisterPriority(const std::string& name, int priority, const void* key) {
  RequireName(name);
  if (!key) throw std::invalid_argument("key");
  // Keys are compared by address, and storing one again affects later registrations only.
  _priorities[key] = priority;
}

void EventPriority::Register(const std::string& name, const Listener& listener, const void* priorityKey) {
  if (!priorityKey) throw std::invalid_argument("priorityKey");
  const auto found = _priorities.find(priorityKey);
  if (found == _priorities.end()) throw std::invalid_argument("priorityKey has not been registered");
  _eventDispatcher->Register(name, listener, found->second);
}

IEventDispatcher& EventRegistry::Dispatcher() const {
  if (!_eventDispatcher) throw std::logic_error("Cleaned up.");
  return *_eventDispatcher;
}

void EventRegistry::Register(const std::string& name, const Listener& callback, int priority) {
  // Goes first, so that a registration that throws leaves no entry behind.
  Dispatcher().Register(name, callback, priority);
  _entries.push_back({name, callback});
}

void EventRegistry::Unregister(const std::string& name, const Listener& callback) {
  IEventDispatcher& dispatcher = Dispatcher();
  const auto found = std::ranges::find_if(_entries, [&](const Entry& entry) {
    return entry.eventName == name && IsSameCallback(entry.eventCallback, callback);
  });
  if (found == _entries.end()) return;
  dispatcher.Unregister(name, callback);
  _entries.erase(found);
}

void EventRegistry::UnregisterAll() {
  // Returns quietly instead of throwing, since the destructor gets here again after an explicit
  // Cleanup.
  if (!_eventDispatcher) return;
  for (const Entry& entry : _entries) _eventDispatcher->Unregister(entry.eventName, entry.eventCallback);
}

void EventRegistry::Cleanup() {
  UnregisterAll();
  _eventDispatcher = nullptr;
}

}  // namespace game::Utilities
