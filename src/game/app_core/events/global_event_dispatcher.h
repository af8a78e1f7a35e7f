#pragma once

#include "game/app_core/events/event_dispatcher.h"
#include "game/app_core/singleton.h"

namespace game {

// The dispatcher that all of the game's named events pass through.
class GlobalEventDispatcher : public Singleton<GlobalEventDispatcher>, public Utilities::IEventDispatcher {
 public:
  void Register(const std::string& name, const Utilities::Listener& listener, int priority = 0) override {
    EventDispatcher->Register(name, listener, priority);
  }
  void Unregister(const std::string& name, const Utilities::Listener& listener) override {
    EventDispatcher->Unregister(name, listener);
  }

  // What an EventRegistry is built on.
  const std::shared_ptr<Utilities::EventDispatcher> EventDispatcher = std::make_shared<Utilities::EventDispatcher>();

 protected:
  void Deliver(Utilities::Event& event) override { EventDispatcher->Dispatch(event); }
};

}  // namespace game
