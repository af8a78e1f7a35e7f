#include "engine/base/event.h"

#include "engine/base/log.h"
#include "engine/base/slot.h"

namespace engine {
namespace {

bool IsOrphan(const EventBase::Handler& handler) { return handler.owner.WasSet() && !handler.owner.Target(); }

}  // namespace

EventBase::EventBase() = default;
EventBase::EventBase(const EventBase&) = default;
EventBase& EventBase::operator=(const EventBase&) = default;
EventBase::~EventBase() = default;

EventBase::operator bool() const { return !std::ranges::all_of(Handlers(), IsOrphan); }

std::span<const EventBase::Handler> EventBase::Handlers() const {
  return _handlers ? std::span<const Handler>(*_handlers) : std::span<const Handler>();
}

std::vector<EventBase::Handler>& EventBase::Edit() {
  if (!_handlers) {
    _handlers = std::make_shared<std::vector<Handler>>();
  } else if (_handlers.use_count() > 1) {
    _handlers = std::make_shared<std::vector<Handler>>(*_handlers);
  }
  std::erase_if(*_handlers, IsOrphan);
  return *_handlers;
}

void EventBase::AddCallable(const Handle& owner, const MethodId& method, Callable* owned) {
  Edit().push_back({owner, method, std::shared_ptr<Callable>(owned)});
}

void EventBase::Append(const EventBase& other) {
  const EventBase snapshot = other;
  for (const Handler& handler : snapshot.Handlers()) Edit().push_back(handler);
}

bool EventBase::Has(const Handle& owner, const MethodId& method) const {
  return owner.Target() && std::ranges::any_of(Handlers(), [&](const Handler& handler) {
           return handler.owner.Target() == owner.Target() && handler.method == method;
         });
}

void EventBase::RemoveLast(const Handle& owner, const MethodId& method) {
  if (!Has(owner, method)) return;
  std::vector<Handler>& handlers = Edit();
  const auto last = std::find_if(handlers.rbegin(), handlers.rend(), [&](const Handler& handler) {
    return handler.owner.Target() == owner.Target() && handler.method == method;
  });
  handlers.erase(std::prev(last.base()));
}

void EventBase::RemoveAll(const Handle& owner) {
  if (!_handlers || !owner.Target()) return;
  std::erase_if(Edit(), [&](const Handler& handler) { return handler.owner.Target() == owner.Target(); });
}

void EventBase::Clear() { _handlers.reset(); }

void EventBase::RaiseWith(void* const* arguments) const {
  // A handler may destroy the event itself, so nothing of `this` is used after this line.
  const std::shared_ptr<const std::vector<Handler>> handlers = _handlers;
  if (!handlers) return;
  for (const Handler& handler : *handlers) {
    if (IsOrphan(handler)) continue;
    try {
      handler.callable->Call(arguments);
    } catch (...) {
      Tracked* owner = handler.owner.Target();
      LogCurrentException(owner ? "a handler of " + TypeName(typeid(*owner)) : "a handler");
    }
  }
}

}  // namespace engine
