/*
 * Keeps one live component registered per manager type. A component registers itself when created
 * or is found by the first lookup, which remembers an empty search by the world's structure
 * version.
 */
#include "game/app_core/singleton.h"

#include "game/app_core/util/game_log.h"

namespace game {

Tracked* SingletonRegistration::Find(Caster caster, const std::type_info& type) {
  // While quitting, a lookup never searches and yields null once the instance is gone.
  if (_instance.Target() || applicationIsQuitting) return _instance.Target();

  const uint64_t version = Slot<World>().structureVersion;
  if (_searchedAtVersion == version) return nullptr;
  const std::vector<Tracked*> found = FindComponents(caster, Search::ActiveOnly, 1);
  if (found.empty()) {
    _searchedAtVersion = version;
    return nullptr;
  }
  Register(found.front(), type);
  return found.front();
}

void SingletonRegistration::Register(Tracked* component, const std::type_info& type) {
  if (_instance.Target()) return;
  _instance = component;
  GameLog::LogFormat("[Singleton] Assigned instance for {0}.", TypeName(type));
}

void SingletonRegistration::Unregister(const Tracked* component, const std::type_info& type) {
  // Destroying a duplicate that was not registered leaves the registered one in place.
  if (_instance.Target() != component) return;
  GameLog::LogFormat("[Singleton] Cleared instance for {0}.", TypeName(type));
  _instance = {};
}

}  // namespace game
