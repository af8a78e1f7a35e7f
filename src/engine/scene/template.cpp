/*
 * Makes new objects from a named template or from a live object. Make builds or clones the tree
 * without waking it, places it, and only then calls Wake, so the first OnCreate sees finished
 * objects. Cloner copies by passing each component's fields through Json, with references and
 * bindings replaced by indexes into its own lists. The codec lets a component's field hold a
 * template, and its live form goes through the same reference calls.
 */
#include "engine/scene/template.h"

#include "engine/scene/binding.h"
#include "engine/scene/blueprint.h"
#include "engine/scene/object_builder.h"
#include "engine/scene/object_tree.h"

namespace engine {
namespace {

// Copies live objects by writing each component's fields and reading them into its copy.
class Cloner : public FieldContext {
 public:
  // The whole tree is copied before a field is written, because a field may refer to an object or
  // component that comes later. OnCloned likewise waits until all the copies have their fields.
  Object& Clone(const Object& original, Object* parent) {
    Object& copy = CopyTree(original, parent);
    for (const auto& [from, to] : _components) {
      Fields source;
      Fields destination;
      from->Describe(source);
      to->Describe(destination);
      destination.Read(source.Write(*this), *this);
      to->SetEnabled(from->IsEnabled());
    }
    for (const auto& [from, to] : _components) ObjectTree::FinishClone(*to, *from);
    return copy;
  }

  Json WriteReference(Tracked* target) override {
    if (!target) return {};
    // A target inside the copied tree is swapped for its copy, and one outside stays as it is. The
    // first reference written becomes 0, which ReadReference looks up in the same list.
    _references.push_back(_copies.Get(target, target));
    return static_cast<int>(_references.size() - 1);
  }

  // The caster is not needed, as each pointer returns to the same field of the same component
  // type.
  Tracked* ReadReference(const Json& value, Caster, const std::type_info&) override {
    return value.IsNull() ? nullptr : _references[value.AsInt()];
  }

  // Only what a scene bound is copied; handlers added by code belong to the original.
  Json WriteBindings(const EventBase& event) override {
    Json indexes = Json::Array();
    for (const EventBase::Handler& handler : event.Handlers()) {
      if (const auto* binding = dynamic_cast<const Binding*>(handler.callable.get())) {
        indexes.Push(static_cast<int>(_bindings.size()));
        _bindings.push_back(*binding);
        _bindings.back().target = Ref<Object>::From(_copies.Get(binding->target.Get(), binding->target.Get()));
      }
    }
    return indexes;
  }

  void ReadBindings(const Json& value, EventBase& event, ArgumentReader) override {
    // Each index yields a fresh Binding whose target WriteBindings has already turned toward the
    // copy.
    for (const Json& index : value.Items()) event.AddCallable(nullptr, {}, new Binding(_bindings[index.AsInt()]));
  }

 private:
  Object& CopyTree(const Object& original, Object* parent) {
    ObjectTree& tree = Slot<ObjectTree>();
    Object& copy = tree.MakeObject(parent, *tree.active, original.IsActiveSelf());
    // Only the outermost call sets this; the loop over the children relies on it.
    if (!_root) _root = &copy;
    copy.name = original.name;
    copy.tag = original.tag;
    copy.layer = original.layer;
    copy.hidden = original.hidden;
    copy.position = original.position;
    copy.rotation = original.rotation;
    copy.scale = original.scale;
    _copies.Set(&original, &copy);
    for (const auto& each : original.RawComponents()) {
      Component& component = *each;
      // One that no scene could name was added by code, which adds it to the copy too if it is wanted.
      const ComponentRegistry::Type* type = Slot<ComponentRegistry>().Find(typeid(component));
      // A component skipped here has no entry in _copies, so references to it go on pointing at
      // the original's.
      if (!type) continue;
      _components.emplace_back(&component, &tree.MakeComponent(copy, type->make()));
      _copies.Set(&component, _components.back().second);
    }
    for (const Object* child : original.RawChildren()) {
      // The copy may be placed under the original or one of its descendants, and then turns up
      // among the children. Without this test it would be copied into itself without end.
      if (child != _root) CopyTree(*child, &copy);
    }
    return copy;
  }

  Object* _root = nullptr;
  OrderedMap<const Tracked*, Tracked*> _copies;
  std::vector<std::pair<Component*, Component*>> _components;
  std::vector<Tracked*> _references;
  std::vector<Binding> _bindings;
};

Ref<Object> Make(const Template& source, Object* parent, Keep keep, bool mayWake) {
  ObjectTree& tree = Slot<ObjectTree>();
  Ref<Object> original = Ref<Object>::From(source.original.Target());
  // A handle to a component stands for the whole object that it sits on.
  if (const auto component = Ref<Component>::From(source.original.Target())) original = component->object;

  Object* const made[] = {original ? &Cloner().Clone(*original, parent)
                                   : BuildObjects(Slot<Blueprints>().OfTemplate(source.name), parent, *tree.active)[0]};
  Object& object = *made[0];
  if (keep == Keep::World) {
    // A live original lends its world placement, while a template's own position, rotation and
    // scale are read as world values.
    object.SetWorldPosition(original ? original->WorldPosition() : object.position);
    object.SetWorldRotation(original ? original->WorldRotation() : object.rotation);
    const Vec3 parentScale = parent ? parent->WorldScale() : Vec3(1);
    const bool isFlat = parentScale.x * parentScale.y * parentScale.z == 0;
    // A scale of 1 under a parent of scale 2 becomes 0.5. If the parent is flat on one axis, the
    // division is skipped for all three and the scale stays as made.
    if (!isFlat) object.scale = (original ? original->WorldScale() : object.scale) / parentScale;
  }
  // Done before Wake, which then finds nothing to turn on, so neither OnCreate nor OnEnable runs.
  // The parent's OnChildrenChanged still does.
  if (!mayWake) object.SetActive(false);
  tree.Wake(made);
  return &object;
}

}  // namespace

void Codec<Template>::Read(const Json& json, Template& value, FieldContext& context) {
  value = {};
  // An integer is what Cloner writes for a reference, and a leading # is the form used in a scene.
  if (json.IsInteger() || json.Text().starts_with('#')) {
    value.original = context.ReadReference(json, &CastTo<Object>, typeid(Object));
  } else if (json.Text() != "none") {
    value.name = json.Text();
    context.Uses("template", value.name);
  }
}

Json Codec<Template>::Write(const Template& value, FieldContext& context) {
  // A live original takes precedence over the name.
  return value.original.Target() ? context.WriteReference(value.original.Target()) : Json(value.name);
}

bool TemplateExists(std::string_view name) { return Slot<Blueprints>().HasTemplate(name); }

Ref<Object> Instantiate(const Template& source, Ref<Object> parent, Keep keep) {
  return Make(source, parent.Get(), keep, true);
}

Ref<Object> InstantiateInactive(const Template& source, Ref<Object> parent) {
  return Make(source, parent.Get(), Keep::Local, false);
}

}  // namespace engine
