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
  while (!order_.empty()) {
    const std::shared_ptr<void> value = std::move(values_[order_.back()]);
    order_.pop_back();
  }
  current = nullptr;
}

size_t Slots::NextIndex() {
  static size_t next = 0;
  return next++;
}

void* Slots::Find(size_t index) {
  return current && index < current->values_.size() ? current->values_[index].get() : nullptr;
}

void Slots::Store(size_t index, std::shared_ptr<void> value) {
  if (!current) throw std::logic_error("A slot was used while no Slots exists");
  if (index >= current->values_.size()) current->values_.resize(index + 1);
  if (!current->values_[index]) current->order_.push_back(index);
  current->values_[index].swap(value);
}

void Slots::ThrowMissing(const std::type_info& type) { throw std::logic_error(TypeName(type) + " was not provided"); }

std::string TypeName(const std::type_info& type) {
  const std::unique_ptr<char, void (*)(void*)> full(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), free);
  const std::string name = full ? full.get() : type.name();
  const size_t colons = name.rfind("::", name.find('<'));
  return colons == std::string::npos ? name : name.substr(colons + 2);
}

}  // namespace engine
