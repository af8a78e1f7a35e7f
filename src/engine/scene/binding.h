#pragma once

#include "engine/base/fields.h"
#include "engine/scene/object.h"

namespace engine {

// An event handler that a scene set: a method by name, looked up when the event is raised.
struct Binding final : EventBase::Callable {
  void Call(void* const* arguments) override;

  Ref<Object> target;
  bool searchesUpward = false;
  std::string method;
  Json argument;  // Null to pass on the event's own.
  FieldContext::ArgumentReader firstArgument = nullptr;
};

}  // namespace engine
