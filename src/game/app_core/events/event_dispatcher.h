#pragma once

#include "game/app_core/events/di_container.h"
#include "game/prelude.h"

namespace game::Utilities {

// Something that happened, found by its name. Kinds that carry more derive from it.
class Event {
 public:
  using Callback = engine::Event<Event&>;

  explicit Event(std::string eventName, bool isCancelable = false, bool withoutLog = false);
  Event(std::string eventName, Callback completion, bool isCancelable, bool withoutLog);
  virtual ~Event() = default;

  // Keeps the event from the remaining listeners.
  void Cancel();
  // A listener that needs time calls these around its work; the completion callback waits for it.
  void HandleEnter() { ++handleCounter; }
  void HandleExit();
  // Runs the completion callback if the dispatch is over and no work is pending.
  void TryHandle();

  const std::string name;
  const bool cancelable;
  const bool dontLog;
  bool canceled = false;

 private:
  friend class EventDispatcher;
  void OnFinishDispatch();

  Callback onHandle;
  int handleCounter = 0;
  bool dispatchFinished = false;
};

// An event named after the type NAME, with typed values.
template <class NAME, class... Payload>
class TypedEvent : public Event {
 public:
  static std::string Name() { return TypeName(typeid(NAME)); }
  TypedEvent(Payload... values, bool isCancelable) : Event(Name(), isCancelable), payload(std::move(values)...) {}

  std::tuple<Payload...> payload;
};

// An owner and its method, which is also how a listener is told from others: {this, &Panel::OnTopUp}.
using Listener = Event::Callback;

// Delivers named events to listeners, lowest priority number first.
class IEventDispatcher {
 public:
  virtual ~IEventDispatcher() = default;

  virtual void Register(const std::string& name, const Listener& listener, int priority = 0) = 0;
  virtual void Unregister(const std::string& name, const Listener& listener) = 0;
  // A listener's exception reaches the caller, and the remaining listeners are not called.
  void Dispatch(Event& event) { Deliver(event); }
  void Dispatch(Event&& event) { Deliver(event); }
  void Dispatch(std::string name) { Dispatch(Event(std::move(name))); }

 protected:
  virtual void Deliver(Event& event) = 0;
};

class EventDispatcher : public IEventDispatcher, public IService, public LoggerHolder {
 public:
  EventDispatcher() : LoggerHolder("EventDispatcher") {}

  void Register(const std::string& name, const Listener& listener, int priority = 0) override;
  void Unregister(const std::string& name, const Listener& listener) override;

 protected:
  void Deliver(Event& event) override;

 private:
  struct EventDelegate {
    // Cleared on unregistration, so that a dispatch under way skips it.
    Listener callback;
    int priority;
  };

  // Each list is kept in the order of calling.
  std::map<std::string, std::vector<std::shared_ptr<EventDelegate>>> listeners;
};

// Registers listeners at priorities that were stored under keys.
class EventPriority : public IService {
 public:
  explicit EventPriority(std::shared_ptr<IEventDispatcher> eventDispatcher);

  void RegisterPriority(const std::string& name, int priority, const void* key);
  void Register(const std::string& name, const Listener& listener, const void* priorityKey);
  void Unregister(const std::string& name, const Listener& listener) { _eventDispatcher->Unregister(name, listener); }

 private:
  std::map<const void*, int> _priorities;
  std::shared_ptr<IEventDispatcher> _eventDispatcher;
};

// Remembers one client's registrations and undoes them together, at the latest when it is destroyed.
class EventRegistry {
 public:
  explicit EventRegistry(std::shared_ptr<IEventDispatcher> eventDispatcher)
      : _eventDispatcher(std::move(eventDispatcher)) {}
  EventRegistry(const EventRegistry&) = delete;
  EventRegistry& operator=(const EventRegistry&) = delete;
  ~EventRegistry() { Cleanup(); }

  void Register(const std::string& name, const Listener& callback, int priority = 0);
  void Unregister(const std::string& name, const Listener& callback);
  void UnregisterAll();
  // The registry cannot be used afterwards.
  void Cleanup();

 private:
  struct Entry {
    std::string eventName;
    Listener eventCallback;
  };

  IEventDispatcher& Dispatcher() const;

  std::vector<Entry> _entries;
  std::shared_ptr<IEventDispatcher> _eventDispatcher;
};

}  // namespace game::Utilities
