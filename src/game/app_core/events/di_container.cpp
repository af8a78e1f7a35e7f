/*
 * Keeps shared services and finds them by type, optionally narrowed by a name. Registration puts a
 * service in a plain list or in a list for its name, and can also declare the types it answers for
 * in maps keyed by type name. Find asks the map first, then scans the list and remembers a match
 * in the map, and turns to the parent last. A lookup can therefore change what the container
 * holds. Services registered under a name are stored apart, so unnamed lookups in this container
 * don't see them.
 */
#include "game/app_core/events/di_container.h"

#include "engine/base/lists.h"

namespace game::Utilities {
namespace {

// Because IService is polymorphic, typeid gives the class of the actual object, so messages name
// the concrete service.
std::string NameOf(const IService& component) { return FullTypeName(typeid(component)); }

void RequireComponent(const Service& component) {
  if (!component) throw std::invalid_argument("component");
}

void RequireName(const std::string& name) {
  if (name.empty()) throw std::invalid_argument("name is null or empty");
}

void RequireMatch(const Service& component, const ServiceType& type) {
  if (type.matches(*component)) return;
  throw std::logic_error(
      fmt::format("Declared type mismatch. Component '{}' can't be casted to '{}'.", NameOf(*component), type.name));
}

// Components are tried in list order, so the one registered earliest wins when several match.
// Returns null when none does.
Service FirstOfType(const std::vector<Service>& components, const ServiceType& type) {
  const auto found = std::ranges::find_if(components, [&](const Service& each) { return type.matches(*each); });
  return found == components.end() ? nullptr : *found;
}

// Removes a single occurrence, so a component registered twice stays in the list once. The result
// tells whether anything was removed.
bool EraseFirst(std::vector<Service>& components, const Service& component) {
  const auto found = std::ranges::find(components, component);
  if (found == components.end()) return false;
  components.erase(found);
  return true;
}

}  // namespace

void IDIContainer::ThrowMissing(const ServiceType& type) {
  throw std::runtime_error(fmt::format("Can't find any component of type '{}'. Component is required.", type.name));
}

void IDIContainer::ThrowMissing(const ServiceType& type, const std::string& name) {
  throw std::runtime_error(
      fmt::format("Can't find any component of type '{}' named '{}'. Component is required.", type.name, name));
}

DIContainer::DIContainer(std::shared_ptr<IDIContainer> parent) : DIContainer() {
  if (!parent) throw std::invalid_argument("parent");
  _parent = std::move(parent);
}

// Duplicates are not checked: a component registered twice is listed twice, and FindAll returns it
// twice.
void DIContainer::Register(const Service& component) {
  RequireComponent(component);
  _components.push_back(component);
  if (_logger) _logger(fmt::format("{} Registered new game component: '{}'.", _logTag, NameOf(*component)));
}

void DIContainer::Register(const Service& component, const std::vector<ServiceType>& asTypes) {
  Register(component);
  for (const ServiceType& type : asTypes) {
    RequireMatch(component, type);
    // emplace does not overwrite, so a type keeps its first holder. That holder may also be one
    // that Find remembered: if A was looked up for a type, declaring B for it afterwards throws.
    // Declarations therefore belong before the first lookup of their type.
    const auto [entry, added] = _componentsByTypeName.emplace(type.name, component);
    if (!added) {
      throw std::invalid_argument(
          fmt::format("Can't register component '{}' for type '{}', other component currently provide implementation "
                      "for this type ('{}') - implementation collision.",
                      NameOf(*component), type.name, NameOf(*entry->second)));
    }
    if (_logger) {
      _logger(fmt::format("{} Registered game component '{}' for type '{}'.", _logTag, NameOf(*component), type.name));
    }
  }
}

void DIContainer::Register(const Service& component, const std::string& name) {
  RequireComponent(component);
  RequireName(name);
  // Goes only into the list for this name, not into _components. Several components may share a
  // name, and their order of registration decides which one a lookup meets first.
  _componentsByName[name].push_back(component);
  if (_logger) {
    _logger(fmt::format("{} Registered new game component: '{}' for name '{}'.", _logTag, NameOf(*component), name));
  }
}

void DIContainer::Register(const Service& component, const std::string& name, const std::vector<ServiceType>& asTypes) {
  Register(component, name);
  for (const ServiceType& type : asTypes) {
    RequireMatch(component, type);
    // The key pairs type and name, so one type can have a different holder under each name. A
    // second holder for the same pair is refused.
    const auto [entry, added] = _componentsByTypeNameAndName.emplace(std::pair(type.name, name), component);
    if (!added) {
      throw std::invalid_argument(
          fmt::format("Can't register component '{}' for type '{}' and name '{}', other component currently ({}) "
                      "provide implementation for this type and name.",
                      NameOf(*component), type.name, name, NameOf(*entry->second)));
    }
    if (_logger) {
      _logger(fmt::format("{} Registered game component '{}' for type '{}' and name '{}'.", _logTag, NameOf(*component),
                          type.name, name));
    }
  }
}

void DIContainer::Unregister(const Service& component) {
  EraseFirst(_components, component);
  // The map entries must go as well, whether declared or remembered; otherwise Find would keep
  // returning the removed component and the map would keep it alive. If the component is not
  // registered, nothing changes.
  std::erase_if(_componentsByTypeName, [&](const auto& entry) { return entry.second == component; });
}

// A null component or an empty name throws, whereas a component that isn't listed under the name
// is ignored.
void DIContainer::Unregister(const Service& component, const std::string& name) {
  RequireComponent(component);
  RequireName(name);
  const auto named = _componentsByName.find(name);
  if (named == _componentsByName.end() || !EraseFirst(named->second, component)) return;
  std::erase_if(_componentsByTypeNameAndName, [&](const auto& entry) { return entry.second == component; });
}

// Also lets go of the parent, so later lookups search only what is registered here afterwards.
void DIContainer::Cleanup() {
  _parent.reset();
  _componentsByTypeName.clear();
  _componentsByTypeNameAndName.clear();
  _components.clear();
  _componentsByName.clear();
}

// Looks in the same places as Find but remembers nothing, so asking does not fix a holder for the
// type.
bool DIContainer::IsTypeRegistered(const ServiceType& type) const {
  return _componentsByTypeName.contains(type.name) || FirstOfType(_components, type) ||
         (_parent && _parent->IsTypeRegistered(type));
}

Service DIContainer::Find(const ServiceType& type) {
  if (const auto known = _componentsByTypeName.find(type.name); known != _componentsByTypeName.end()) {
    return known->second;
  }
  // Remembering the match spares later scans and also settles the answer: a component registered
  // later doesn't replace it until this one is unregistered.
  if (Service found = FirstOfType(_components, type)) return _componentsByTypeName[type.name] = found;
  // What the parent finds is not remembered here. Each such lookup asks the parent again, and a
  // matching component registered here later takes precedence.
  return _parent ? _parent->Find(type) : nullptr;
}

Service DIContainer::Find(const ServiceType& type, const std::string& name) {
  const std::pair key(type.name, name);
  if (const auto known = _componentsByTypeNameAndName.find(key); known != _componentsByTypeNameAndName.end()) {
    return known->second;
  }
  // Only the list for this name is scanned. A component of the right type under another name, or
  // under none, is not considered here.
  if (const auto named = _componentsByName.find(name); named != _componentsByName.end()) {
    if (Service found = FirstOfType(named->second, type)) return _componentsByTypeNameAndName[key] = found;
  }
  return _parent ? _parent->Find(type, name) : nullptr;
}

void DIContainer::FindAll(const ServiceType& type, std::vector<Service>& output) {
  // The list alone is enough, because a component declared for a type is listed too. Matches are
  // appended after whatever output already holds, followed by the parent's.
  std::ranges::copy_if(_components, std::back_inserter(output),
                       [&](const Service& each) { return type.matches(*each); });
  if (!_parent) return;
  _parent->FindAll(type, output);
  if (output.empty()) ThrowMissing(type);
}

void DIContainer::FindAll(const ServiceType& type, const std::string& name, std::vector<Service>& output) {
  const std::pair key(type.name, name);
  // Collected separately so that the check for repeats covers only this container's matches. If A
  // and B are listed and B is the known holder, the result is B, then A: B goes in first and is
  // skipped when the list reaches it.
  std::vector<Service> found;
  if (const auto known = _componentsByTypeNameAndName.find(key); known != _componentsByTypeNameAndName.end()) {
    found.push_back(known->second);
  }
  if (const auto named = _componentsByName.find(name); named != _componentsByName.end()) {
    for (const Service& component : named->second) {
      if (!type.matches(*component)) continue;
      _componentsByTypeNameAndName[key] = component;
      if (!engine::Holds(found, component)) found.push_back(component);
    }
  }
  output.insert(output.end(), found.begin(), found.end());
  if (_parent) _parent->FindAll(type, name, output);
}

}  // namespace game::Utilities
