/*
 * Turns blueprints into objects with filled-in components, checks scene and template files by
 * building and discarding them, and carries out the calls that content binds to events. Building
 * takes two passes: first all objects and components are made, then fields are read, so a
 * reference may name an object that comes later in the blueprint. During the second pass the
 * builder is also the context that field readers call back for references and bindings, and its
 * members tell which component and field is meant. Problems go to the content check if there is
 * one, and otherwise to the log.
 */
#include "engine/scene/object_builder.h"

#include "engine/base/content.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/scene/binding.h"
#include "engine/scene/blueprint.h"
#include "engine/scene/object_tree.h"

namespace engine {
namespace {

// How much of a template can be judged by itself: its methods, and with parameters or slots its references, may come
// from wherever it is used.
enum class Completeness { Scene, Template, Fragment };

// Meant for a single Build: the object list is not cleared afterwards, and the indexes in a
// blueprint count from its start.
class Builder : public FieldContext {
 public:
  Builder(const Blueprint& blueprint, ContentCheck* check, Completeness completeness)
      : _blueprint(blueprint), _check(check), _completeness(completeness) {}

  // Returns the objects whose plan has no parent. It does not call Wake as Object::Create does;
  // the caller gets the roots and decides what follows.
  std::vector<Object*> Build(Object* parent, Scene& scene) {
    ObjectTree& tree = Slot<ObjectTree>();
    std::vector<Object*> roots;
    std::vector<std::pair<Component*, const Blueprint::ComponentPlan*>> components;
    for (const Blueprint::ObjectPlan& plan : _blueprint.objects) {
      // A parent must come before its children in the blueprint, since it is looked up in the list
      // still being filled. Parents -1, 0, 0, 1 make one root, two children, and a grandchild
      // under the first of them.
      Object& object = tree.MakeObject(plan.parent < 0 ? parent : _objects[plan.parent], scene, plan.active);
      object.name = plan.name;
      object.tag = plan.tag;
      // A plan without a layer keeps the one that the new object already has.
      object.layer = plan.layer.value_or(object.layer);
      object.hidden = plan.hidden;
      object.position = plan.position;
      object.scale = plan.scale;
      if (plan.angles != Vec3(0)) object.SetAngles(plan.angles);
      for (const auto& component : plan.components) {
        components.emplace_back(&tree.MakeComponent(object, component.type->make()), &component);
      }
      _objects.push_back(&object);
      if (plan.parent < 0) roots.push_back(&object);
    }
    for (const auto& [component, plan] : components) SetFields(*component, *plan);
    // Rules run after every field is set, so they can look at other components too. Templates are
    // left out because what they lack may come from where they are used.
    if (_check && _completeness == Completeness::Scene) {
      for (const auto& [component, plan] : components) Inspect(*component, *plan);
    }
    return roots;
  }

  void UnknownMember(std::string_view name) override { Report(fmt::format("unknown attribute \"{}\"", name)); }

  void Uses(std::string_view kind, std::string_view name) override {
    if (_check) _check->Require(Where(), kind, name);
  }

  void AfterReading(const Fields& fields, const Json& value) override {
    for (const Fields::Field& field : fields.All()) {
      if (!field.type || !field.type->isReference || value.Has(field.name)) continue;
      // Only the component's own field list is matched against ids; references in any other list
      // must be written out. A successful match also skips the report below.
      if (&fields == _fields && BindByName(field)) continue;
      if (field.required && _completeness != Completeness::Fragment) Report(fmt::format("{} is not bound", field.name));
    }
  }

  // Tries the object itself, then its own components, then everything below it, inactive objects
  // included, and takes the first that the caster accepts. Empty text and "none" give null without
  // an error. A failure throws, and Read turns it into a report.
  Tracked* ReadReference(const Json& value, Caster caster, const std::type_info& type) override {
    const std::string& text = value.Text();
    if (text.empty() || text == "none") return nullptr;
    Object& object = Resolve(text);
    if (caster(&object)) return &object;
    for (const auto& component : object.RawComponents()) {
      if (caster(component.get())) return component.get();
    }
    for (const Ref<Component>& component : object.GetComponentsInChildren<Component>(Search::IncludeInactive)) {
      if (caster(component.Get())) return component.Get();
    }
    throw FormatError(fmt::format("{} has no {}", text, TypeName(type)));
  }

  // Reads calls such as "#door:Open('fast'); Close". The first gets the target #door, the method
  // Open and the argument fast; the second has no colon, so it starts at the current object and
  // searches upward. The text is split at semicolons first, so an argument cannot contain one.
  void ReadBindings(const Json& value, EventBase& event, ArgumentReader firstArgument) override {
    for (const std::string& piece : Split(value.Text(), ';')) {
      std::string call = Trim(piece);
      if (call.empty()) continue;
      auto binding = std::make_unique<Binding>();
      binding->firstArgument = firstArgument;
      if (const size_t open = call.find('('); open != call.npos) {
        // Empty parentheses leave the argument null, and Binding::Call then passes on the event's
        // own first argument.
        if (const std::string argument = Trim(call.substr(open + 1), " )'"); !argument.empty())
          binding->argument = argument;
        call.resize(open);
      }
      const size_t colon = call.find(':');
      binding->searchesUpward = colon == call.npos;
      binding->target = &Resolve(binding->searchesUpward ? "." : call.substr(0, colon));
      // Without a colon, npos + 1 wraps around to 0 and the whole text is the method.
      binding->method = call.substr(colon + 1);
      if (_check && !CanBeCalled(*binding)) Report(fmt::format("no method \"{}\"", binding->method));
      // The event takes over the binding here.
      event.AddCallable(nullptr, {}, binding.release());
    }
  }

 private:
  // Of the value being read, or else of its component.
  const std::string& Where() const {
    return _plan->places.Has(_reading) ? _plan->places[_reading].Text() : _plan->where;
  }

  void Report(std::string_view problem) const {
    const std::string text = fmt::format("{}: {}", _plan->type->name, problem);
    if (_check) return _check->Report(Where(), text);
    LogError(fmt::format("{}: {}", Where(), text));
  }

  void SetFields(Component& component, const Blueprint::ComponentPlan& plan) {
    Fields fields;
    component.Describe(fields);
    _current = component.object.Get();
    _plan = &plan;
    // Points at a local, so it may be used only until SetFields returns.
    _fields = &fields;
    // The component has not been created yet, so this only stores the flag and no enable or
    // disable step runs.
    if (!plan.enabled) component.SetEnabled(false);
    for (const auto& [name, value] : plan.values.Members()) Read(fields.Find(name), value);
    // Must follow the loop: it looks for references that the plan left out and tries to bind them
    // by name.
    AfterReading(fields, plan.values);
  }

  void Inspect(const Component& component, const Blueprint::ComponentPlan& plan) {
    _plan = &plan;
    for (const auto& rule : Slot<ComponentRules>().rules) {
      if (const std::string problem = rule(component, plan.values); !problem.empty()) Report(problem);
    }
  }

  // A text field may hold anything, so a name in it is known only by its form.
  void CheckNames(const Json& value) const {
    if (value.IsString()) _check->RequireIfMeant(Where(), value.Text());
    for (const Json& item : value.Items()) CheckNames(item);
    for (const Json::Member& member : value.Members()) CheckNames(member.value);
  }

  void Read(const Fields::Field* field, const Json& value) {
    if (!field) return;
    // Set before anything can report, because Where uses it to find the place of this very value.
    _reading = field->name;
    if (_check) CheckNames(value);
    try {
      _fields->ReadField(*field, value, *this);
    } catch (const std::exception& exception) {
      // One bad value costs only its own field; the remaining fields are still read.
      Report(exception.what());
    }
    _reading = {};
  }

  // For a field "_title" and a scope "menu/" it looks for the ids "menu/_title" and "menu/title"
  // before going to the next scope. Once an id exists the answer is true even if reading it fails,
  // since Read has then reported the problem already.
  bool BindByName(const Fields::Field& field) {
    const std::string_view bare = field.name.substr(field.name.starts_with('_') ? 1 : 0);
    for (const std::string& scope : _plan->scopes) {
      for (const std::string_view name : {field.name, bare}) {
        const std::string id = scope + std::string(name);
        if (!_blueprint.ids.Contains(id)) continue;
        Read(&field, "#" + id);
        return true;
      }
    }
    return false;
  }

  // "." is the object of the component being read. Text without a leading # gets the index -1,
  // just like an unknown id, and both throw.
  Object& Resolve(const std::string& reference) const {
    if (reference == ".") return *_current;
    const int index = reference.starts_with('#') ? _blueprint.ids.Get(reference.substr(1), -1) : -1;
    if (index < 0) throw FormatError(fmt::format("nothing has the id \"{}\"", reference));
    return *_objects[index];
  }

  // Follows the same path as Binding::Call, but asks a sample of each component type instead of
  // calling anything. If an upward search finds nothing, a scene fails, a fragment passes, and a
  // template passes if some registered type has the method, because the object that answers may
  // stand above the place of use.
  bool CanBeCalled(const Binding& binding) const {
    if (!binding.searchesUpward && binding.method == "SetActive") return true;
    const auto has = [&](const ComponentRegistry::Type& type) {
      return Slot<Blueprints>().SampleOf(type).fields.FindMethod(binding.method) != nullptr;
    };
    const ComponentRegistry& registry = Slot<ComponentRegistry>();
    for (Ref<Object> object = binding.target; object; object = binding.searchesUpward ? object->Parent() : nullptr) {
      for (const Ref<Component>& each : object->GetComponents<Component>()) {
        const Component& component = *each;
        if (has(*registry.Find(typeid(component)))) return true;
      }
    }
    if (_completeness == Completeness::Scene || !binding.searchesUpward) return false;
    return _completeness == Completeness::Fragment ||
           std::ranges::any_of(registry.All(), [&](const auto& entry) { return has(entry.second); });
  }

  const Blueprint& _blueprint;
  ContentCheck* _check;
  Completeness _completeness;
  // In the order of the blueprint's plans, so parent indexes and id numbers both lead into it.
  std::vector<Object*> _objects;
  // The component being read.
  Object* _current = nullptr;
  const Blueprint::ComponentPlan* _plan = nullptr;
  const Fields* _fields = nullptr;
  std::string_view _reading;  // The name of its field.
};

bool HasSlot(const XmlElement& element) {
  return element.name == "Slot" || std::ranges::any_of(element.children, HasSlot);
}

void CheckFile(ContentCheck& check, const std::string& name, bool isScene) {
  Blueprints& files = Slot<Blueprints>();
  ObjectTree& tree = Slot<ObjectTree>();
  try {
    Completeness completeness = Completeness::Scene;
    if (!isScene) {
      const XmlElement& file = files.TemplateFile(name);
      // Attributes on the file's root or a Slot anywhere in it make the template a fragment, whose
      // unbound required references are not reported.
      completeness = file.attributes.empty() && !HasSlot(file) ? Completeness::Template : Completeness::Fragment;
    }
    Builder builder(isScene ? files.OfScene(name) : files.OfTemplate(name), &check, completeness);
    // The objects are built only for the reports that arise on the way, and each root is discarded
    // again.
    for (Object* root : builder.Build(nullptr, *tree.active)) tree.Discard(*root);
  } catch (const FormatError& error) {
    check.Report("", error.what());
  }
}

void CheckScenes(ContentCheck& check) {
  const Blueprints& files = Slot<Blueprints>();
  for (const std::string& path : files.shadowedPaths) check.Report(path, "another file has the same name");
  for (const auto& [name, path] : files.scenePaths) CheckFile(check, name, true);
  for (const auto& [name, path] : files.templatePaths) CheckFile(check, name, false);
}

}  // namespace

void Binding::Call(void* const* arguments) {
  // An argument written in the content wins over the one that the event supplies.
  const Json value = argument.IsNull() ? firstArgument(arguments) : argument;
  if (!target) return;
  // SetActive belongs to the object and not to a component, so CallMethod would not look for it
  // there. Only a binding with a named target gets this treatment.
  if (!searchesUpward && method == "SetActive") return target->SetActive(value.AsBool());
  for (Ref<Object> object = target; object; object = searchesUpward ? object->Parent() : nullptr) {
    // The nearest object that has the method ends the search, after all of its components with
    // that method were called.
    if (object->CallMethod(method, value)) return;
  }
  LogError(fmt::format("{} finds no method \"{}\"", target->Path(), method));
}

// Without a check, method names are not tested while building; a wrong one is logged when its
// event calls it.
std::vector<Object*> BuildObjects(const Blueprint& blueprint, Object* parent, Scene& scene) {
  return Builder(blueprint, nullptr, Completeness::Scene).Build(parent, scene);
}

void InstallScenes() {
  Slot<World>();
  Slot<Blueprints>();
  ContentCheck& check = Slot<ContentCheck>();
  // The lookups fetch the blueprints at each test instead of holding on to a reference.
  check.AddKind("template", [](std::string_view name) { return Slot<Blueprints>().HasTemplate(name); });
  check.AddKind("scene", [](std::string_view name) { return Slot<Blueprints>().HasScene(name); });
  check.AddCheck(CheckScenes);
}

}  // namespace engine
