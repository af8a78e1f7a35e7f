#include "engine/base/slot.h"

#include <cxxabi.h>

namespace engine {
namespace {

// The program's only mutable global: the way to the current run's state.
Slots* current = nullptr;

}  // namespace

Slots::Slots() {
  if (current) throw std::logic_error("Only one run of the game can exist at a time");
  current = this;
}

Slots::~Slots() {
  // A destructor may still use a slot, or even make one.
  while (!_order.empty()) {
    const std::shared_ptr<void> value = std::move(_values[_order.back()]);
    _order.pop_back();
  }
  current = nullptr;
}

size_t Slots::NextIndex() {
  static size_t next = 0;
  return next++;
}

void* Slots::Find(size_t index) {
  return current && index < current->_values.size() ? current->_values[index].get() : nullptr;
}

void Slots::Store(size_t index, std::shared_ptr<void> value) {
  if (!current) throw std::logic_error("A slot was used while no Slots exists");
  if (index >= current->_values.size()) current->_values.resize(index + 1);
  if (!current->_values[index]) current->_order.push_back(index);
  current->_values[index].swap(value);
}

void Slots::ThrowMissing(const std::type_info& type) { throw std::logic_error(TypeName(type) + " was not provided"); }

std::string TypeName(const std::type_info& type) {
  const std::unique_ptr<char, void (*)(void*)> full(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), free);
  const std::string name = full ? full.get() : type.name();
  const size_t colons = name.rfind("::", name.find('<'));
  return colons == std::string::npos ? name : name.substr(colons + 2);
}

}  // namespace engine
