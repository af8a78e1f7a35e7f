#pragma once

#include "engine/base/fields.h"
#include "engine/base/log.h"
#include "engine/base/slot.h"

namespace engine {

// The pictures, materials or meshes that were asked for by name, and how a field holds one.
template <class T>
class AssetTable {
 public:
  using Ptr = std::shared_ptr<T>;

  // What `make` gave when this name was first asked for.
  template <class Make>
  static Ptr Find(std::string_view name, Make make) {
    auto& named = Slot<AssetTable>()._named;
    if (const auto found = named.find(name); found != named.end()) return found->second;
    Ptr made = name.empty() ? nullptr : make(name);
    if (made && made->name.empty()) made->name = name;
    return named.emplace(name, std::move(made)).first->second;
  }

  // A field that names something holds something: code need not ask whether what its scene names was found.
  static Ptr Read(const Json& json, std::string_view kind, FieldContext& context, Ptr (*makeStandIn)()) {
    const std::string name = json.AsString();
    if (name.empty()) return nullptr;
    if (name.starts_with('@')) return Slot<AssetTable>()._lent[name].lock();
    context.Uses(kind, name);
    if (Ptr found = T::Find(name)) return found;
    LogWarning(fmt::format("There is no {} \"{}\"", kind, name));
    return makeStandIn();
  }

  // One made at run time has no name to be found by, so it is lent under a token: a clone then shares it.
  static Json Write(const Ptr& value) {
    if (!value) return {};
    AssetTable& table = Slot<AssetTable>();
    const auto found = table._named.find(value->name);
    if (found != table._named.end() && found->second == value) return value->name;
    std::erase_if(table._lent, [](const auto& entry) { return entry.second.expired(); });
    const std::string token = fmt::format("@{}", fmt::ptr(value.get()));
    table._lent[token] = value;
    return token;
  }

 private:
  std::map<std::string, Ptr, std::less<>> _named;
  std::map<std::string, std::weak_ptr<T>> _lent;
};

}  // namespace engine
