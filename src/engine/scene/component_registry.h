#pragma once

#include "engine/base/ordered_map.h"
#include "engine/base/slot.h"
#include "engine/scene/object.h"

namespace engine {

// The component types that scenes can name, reached as Slot<ComponentRegistry>().
class ComponentRegistry {
 public:
  struct Type {
    // Its XML element makes an object of its own (<Text>, <Row>), unless it says attach="true". Any other component's
    // element attaches to the object around it.
    Type& AsElement();
    // The object gets a T first if it has none, and this type's element takes T's attributes too.
    template <class T>
    Type& Needs() {
      needs.push_back({&typeid(T), &CastTo<T>});
      return *this;
    }
    // This type's element takes T's attributes too, and the object gets a T when one of them is used.
    template <class T>
    Type& Offers() {
      offers.push_back({&typeid(T), &CastTo<T>});
      return *this;
    }

    struct Need {
      const std::type_info* type;
      Caster caster;
    };
    std::string name;
    Component* (*make)() = nullptr;
    Caster caster = nullptr;
    bool isElement = false;
    std::vector<Need> needs;
    std::vector<Need> offers;
  };

  // Registers T under its class name, or under another where two classes share one.
  template <class T>
  Type& Add(std::string_view name = "") {
    return AddType(name, typeid(T), []() -> Component* { return new T(); }, &CastTo<T>);
  }
  template <class... T>
  void AddAll() {
    (Add<T>(), ...);
  }

  const Type* Find(std::string_view name) const { return _byName.Find(name); }
  const Type* Find(const std::type_info& type) const { return _byType.Get(type); }
  const OrderedMap<std::string, Type>& All() const { return _byName; }

 private:
  Type& AddType(std::string_view name, const std::type_info& type, Component* (*make)(), Caster caster);

  OrderedMap<std::string, Type> _byName;
  OrderedMap<std::type_index, const Type*> _byType;
};

}  // namespace engine
