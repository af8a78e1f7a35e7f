/*
 * Turns scene and template XML, once TemplateExpander has expanded it, into blueprints: flat lists
 * of objects with their components and field values. Blueprints finds the files and reads the
 * theme up front, then plans a scene or template on first request and keeps the result. Each plan
 * is made by a Planner of its own, which first collects the ids and then walks the elements depth
 * first, applying styles, choosing components and routing attributes to fields. Samples, one per
 * component type, tell it which fields and base types a type has.
 */
#include "engine/scene/blueprint.h"

#include "engine/base/content.h"
#include "engine/base/text.h"
#include "engine/scene/template_expander.h"

namespace engine {
namespace {

using Attribute = XmlElement::Attribute;
using ComponentPlan = Blueprint::ComponentPlan;
using ObjectPlan = Blueprint::ObjectPlan;
using Type = ComponentRegistry::Type;

bool IsIdCharacter(char character) {
  return std::isalnum(static_cast<unsigned char>(character)) || Contains("_.-", character);
}

// Makes a Blueprint from expanded elements.
class Planner {
 public:
  explicit Planner(Blueprints& files) : _files(files) {}

  // Ids are gathered from all roots before any object is added, because Qualified can only match a
  // reference against ids already known, and a reference may point to an element further down.
  Blueprint Plan(std::vector<XmlElement> roots) {
    for (const XmlElement& root : roots) CollectIds(root);
    for (XmlElement& root : roots) {
      if (!IsObject(root)) root.Fail(fmt::format("<{}> needs an object around it", root.name));
      AddObject(root, -1);
    }
    return std::move(_blueprint);
  }

 private:
  // The -1 holds the place until AddObject or AddAttached enters the index of an object; an id
  // inside a Field or a list element keeps it.
  void CollectIds(const XmlElement& element) {
    for (const std::string& id : element.ids) {
      if (!_blueprint.ids.Add(id, -1)) element.Fail(fmt::format("the id \"{}\" is used twice", id));
    }
    for (const XmlElement& child : element.children) CollectIds(child);
  }

  const Type& TypeOf(const XmlElement& element) const {
    const Type* type = _registry.Find(element.name);
    if (!type) element.Fail(fmt::format("unknown element <{}>", element.name));
    return *type;
  }

  bool IsObject(const XmlElement& element) const {
    return element.name == "Object" ||
           (element.name != "Field" && TypeOf(element).isElement && element.Get("attach") != "true");
  }

  // The value with each "#id" made a full id: of its own scope, or else of the nearest scope around it.
  std::string Qualified(const Attribute& attribute) const {
    // A scope ends in a dot. With the scope "menu.row.", "#ok" is tried as menu.row.ok, then
    // menu.ok; if the latter exists, the value becomes "#menu.ok". With no match the scope shrinks
    // to nothing and the id stays as written.
    std::string value = attribute.value;
    if (attribute.scope.empty()) return value;
    for (size_t hash = value.find('#'); hash != value.npos; hash = value.find('#', hash + 1)) {
      const std::string id(value.begin() + hash + 1,
                           std::find_if_not(value.begin() + hash + 1, value.end(), IsIdCharacter));
      std::string scope = attribute.scope;
      while (!scope.empty() && !_blueprint.ids.Contains(scope + id))
        scope.resize(scope.rfind('.', scope.size() - 2) + 1);
      value.insert(hash + 1, scope);
    }
    return value;
  }

  Json ValueOf(XmlElement element) const {
    if (element.name == "Field") element.Take("name");
    if (element.attributes.empty() && element.children.empty()) {
      return element.text.empty() ? Json() : Json(Qualified({"", element.text, element.scopes.front()}));
    }
    if (element.attributes.size() == 1 && element.children.empty() && element.Find("value")) {
      return Qualified(element.attributes[0]);
    }
    // The value starts as Null, and the first attribute or child settles whether it becomes a
    // record or an array; a child of the other kind then fails.
    Json value;
    for (const Attribute& attribute : element.attributes) value.Set(attribute.name, Qualified(attribute));
    for (const XmlElement& child : element.children) {
      if (child.name == "Item" && !value.IsObject()) {
        value.Push(ValueOf(child));
      } else if (child.name == "Field" && !value.IsArray()) {
        value.Set(child.Get("name"), ValueOf(child));
      } else if (child.name != "Item" && !value.IsArray()) {
        AddToList(value, child);
      } else {
        child.Fail("a value holds either <Item>s, or attributes and <Field>s");
      }
    }
    return value;
  }

  // In a component or a record, <State .../> adds a record to the list named "State".
  void AddToList(Json& record, const XmlElement& element) const {
    if (!record[element.name].IsArray()) record.Set(element.name, Json::Array());
    record.Find(element.name)->Push(ValueOf(element));
  }

  // `naming` is the attribute that names the style.
  void AddStyle(const XmlElement& element, const Attribute& naming, std::string_view name, XmlElement& styled,
                int depth = 0) const {
    const XmlElement* style = _files.styles.Find(fmt::format("{}.{}", element.name, name));
    if (!style) style = _files.styles.Find(name);
    // The depth limit ends a chain of base styles that leads back to itself, which is then
    // reported as an unknown style.
    if (!style || depth > 16) element.Fail(naming, fmt::format("unknown style \"{}\"", name));
    // Bases go in first, so that the style's own attributes overwrite theirs; of several bases,
    // the last wins.
    for (const std::string& base : Split(style->Get("style"), ' ', SplitOptions::RemoveEmpty)) {
      AddStyle(element, {.where = style->where}, base, styled, depth + 1);
    }
    // No scope is passed on, so Qualified leaves a "#id" that comes from a style as it is.
    for (const Attribute& attribute : style->attributes) {
      if (attribute.name != "style" && attribute.name != "name")
        styled.Set({.name = attribute.name, .value = attribute.value, .where = style->where});
    }
  }

  // Puts the attributes of the element's styles before its own, and answers their names.
  std::vector<std::string> ApplyStyles(XmlElement& element) const {
    XmlElement styled;
    if (_files.styles.Contains(element.name)) AddStyle(element, {}, element.name, styled);
    const Attribute names = element.Take("style").value_or(Attribute());
    for (const std::string& name : Split(names.value, ' ', SplitOptions::RemoveEmpty))
      AddStyle(element, names, name, styled);
    // What the element says itself beats its styles. The names answered are those left after this,
    // so SetValues still reports a misspelt attribute of the element's own.
    std::erase_if(styled.attributes, [&](const Attribute& each) { return element.Find(each.name); });
    element.attributes.insert(element.attributes.begin(), styled.attributes.begin(), styled.attributes.end());
    std::vector<std::string> added;
    for (const Attribute& attribute : styled.attributes) added.push_back(attribute.name);
    return added;
  }

  bool IsA(const Type& type, Caster base) const { return base(_files.SampleOf(type).component.get()) != nullptr; }

  const Type& Registered(const Type::Need& need) const {
    const Type* type = _registry.Find(*need.type);
    if (!type) throw std::logic_error(TypeName(*need.type) + " is not registered");
    return *type;
  }

  // Answers an index, not a pointer, since adding components can move the vector. A subtype
  // already present meets the need. The implicit mark is set after AddComponent, which clears it.
  size_t Require(ObjectPlan& object, const Type::Need& need, const XmlElement& element) const {
    const auto found =
        std::ranges::find_if(object.components, [&](const auto& each) { return IsA(*each.type, need.caster); });
    if (found != object.components.end()) return found - object.components.begin();
    const size_t index = AddComponent(object, Registered(need), element, element.scopes);
    object.components[index].isImplicit = true;
    return index;
  }

  // A component is refined, not repeated, by a subtype; one that a template or another component brought, by its own
  // type too.
  size_t AddComponent(ObjectPlan& object, const Type& type, const XmlElement& element,
                      const std::vector<std::string>& scopes) const {
    // Needs must be settled before `plan` is bound, because adding them can grow the vector and
    // leave the reference dangling.
    for (const Type::Need& need : type.needs) Require(object, need, element);
    // A match is a component whose type is the new one or a base of it; its plan changes type but
    // keeps its values and enabled flag. The same type written twice in one scope does not match
    // itself, so an object can hold two of it.
    auto found = std::ranges::find_if(object.components, [&](const ComponentPlan& each) {
      const bool wasBrought = each.isImplicit || each.scopes.front() != scopes.front();
      return (wasBrought || each.type != &type) && IsA(type, each.type->caster);
    });
    ComponentPlan& plan = found != object.components.end() ? *found : object.components.emplace_back();
    plan.type = &type;
    plan.isImplicit = false;
    plan.scopes = scopes;
    plan.where = element.where;
    return &plan - object.components.data();
  }

  // Gives a value to the component if it has the field, else to one that it needs or offers.
  bool Route(ObjectPlan& object, size_t index, const XmlElement& element, const std::string& name, const Json& value,
             const std::string& where) const {
    const Type& type = *object.components[index].type;
    if (const Fields::Field* field = _files.SampleOf(type).fields.Find(name)) {
      object.components[index].values.Remove(field->name);
      object.components[index].values.Set(field->name, value);
      object.components[index].places.Set(field->name, where);
      return true;
    }
    for (const auto* companions : {&type.needs, &type.offers}) {
      for (const Type::Need& need : *companions) {
        // Takes is asked before Require, so an offered component is added to the object only when
        // it has a use for the name.
        if (Takes(Registered(need), name))
          return Route(object, Require(object, need, element), element, name, value, where);
      }
    }
    return false;
  }

  // Goes by types alone and adds nothing to an object. Needs and offers must form no cycle, or a
  // name that no type has would be followed without end.
  bool Takes(const Type& type, const std::string& name) const {
    const auto takes = [&](const Type::Need& need) { return Takes(Registered(need), name); };
    return _files.SampleOf(type).fields.Find(name) || std::ranges::any_of(type.needs, takes) ||
           std::ranges::any_of(type.offers, takes);
  }

  // Hands out an element's attributes and <Field>s, each to the first of `candidates` that takes it.
  void SetValues(ObjectPlan& object, const std::vector<size_t>& candidates, const XmlElement& element,
                 const std::vector<std::string>& fromStyles) const {
    const auto set = [&](const std::string& name, const Json& value, const std::string& where) {
      // Only the first candidate is switched, and any text other than "false" enables it.
      if (name == "enabled" && !candidates.empty()) {
        object.components[candidates[0]].enabled = value.Text() != "false";
        return;
      }
      const auto route = [&](size_t index) { return Route(object, index, element, name, value, where); };
      // An attribute that nobody takes is an error only if the element wrote it itself, so one
      // style can serve elements of different types.
      if (std::ranges::any_of(candidates, route) || std::ranges::count(fromStyles, name)) return;
      element.Fail({.where = where}, fmt::format("<{}> has no attribute \"{}\"", element.name, name));
    };
    for (const Attribute& attribute : element.attributes)
      set(attribute.name, Qualified(attribute), element.WhereOf(attribute));
    // Lists are gathered whole before they are set, because Route replaces a field's value: set
    // one by one, only the last State would remain.
    Json lists;
    for (const XmlElement& child : element.children) {
      if (child.name == "Field") {
        set(child.Get("name"), ValueOf(child), PassedAt(child).value_or(child.where));
      } else {
        AddToList(lists, child);
      }
    }
    for (const auto& [name, list] : lists.Members()) set(name, list, element.where);
  }

  // Where a parameter that is used in a <Field> was passed.
  static std::optional<std::string> PassedAt(const XmlElement& field) {
    for (const Attribute& attribute : field.attributes) {
      if (!attribute.where.empty()) return attribute.where;
    }
    for (const XmlElement& child : field.children) {
      if (const std::optional<std::string> where = PassedAt(child)) return where;
    }
    return std::nullopt;
  }

  static void TakeObjectAttributes(XmlElement& element, ObjectPlan& object) {
    // Take removes the attribute, so SetValues never sees it, even if the component has a field
    // called position. A missing attribute leaves the default standing.
    const auto take = [&]<class T>(std::string_view name, T& value) {
      const std::optional<Attribute> attribute = element.Take(name);
      try {
        if (attribute) ReadJson(attribute->value, value);
      } catch (const FormatError& error) {
        element.Fail(*attribute, error.what());
      }
    };
    object.name = element.name;
    take("name", object.name);
    take("tag", object.tag);
    take("active", object.active);
    take("hidden", object.hidden);
    take("position", object.position);
    take("scale", object.scale);
    // A rotation of "90" turns about z alone; any other count of items is read as all the angles
    // together.
    if (ItemsOf(element.Get("rotation")).size() == 1) {
      take("rotation", object.angles.z);
    } else {
      take("rotation", object.angles);
    }
    if (const std::optional<Attribute> layer = element.Take("layer")) object.layer = Layer(layer->value);
  }

  void AddAttached(ObjectPlan& object, XmlElement& element, const XmlElement& around, int objectIndex) {
    for (const XmlElement& child : element.children) {
      if (child.name != "Field" && !Takes(TypeOf(element), child.name)) {
        child.Fail(fmt::format("<{}> is a component and holds only <Field>s and its own lists", element.name));
      }
    }
    for (const std::string& id : element.ids) _blueprint.ids.Set(id, objectIndex);
    // A name that ends the first id, as ok does in menu.ok, is dropped here, and attach after it;
    // left in, they would be routed as fields.
    if (!element.ids.empty() && element.ids[0].ends_with(element.Get("name"))) element.Take("name");
    element.Take("attach");
    const std::vector<std::string> fromStyles = ApplyStyles(element);
    // With surrounding scopes a., b., c. and b. as the element's first, b. and c. remain. If its
    // first scope is not among them, the element keeps its own.
    std::vector<std::string> scopes(std::ranges::find(around.scopes, element.scopes.front()), around.scopes.end());
    if (scopes.empty()) scopes = element.scopes;
    SetValues(object, {AddComponent(object, TypeOf(element), element, scopes)}, element, fromStyles);
  }

  void AddObject(XmlElement& element, int parent) {
    // The index holds because nothing joins the list until this object is pushed below, ahead of
    // its children.
    const int index = static_cast<int>(_blueprint.objects.size());
    for (const std::string& id : element.ids) _blueprint.ids.Set(id, index);
    ObjectPlan object{.parent = parent};
    const std::vector<std::string> fromStyles = ApplyStyles(element);
    TakeObjectAttributes(element, object);

    std::vector<size_t> candidates;
    if (element.name != "Object") {
      candidates.push_back(AddComponent(object, TypeOf(element), element, {element.scopes.back()}));
    }
    // The element's own attributes come first, so that a component inside can refine them; those that only a component
    // inside can take wait for it.
    XmlElement later{.name = element.name, .where = element.where, .scopes = element.scopes};
    const auto isOwn = [&](const Attribute& each) {
      return !candidates.empty() && (each.name == "enabled" || Takes(TypeOf(element), each.name));
    };
    XmlElement own = later;
    for (const Attribute& attribute : element.attributes)
      (isOwn(attribute) ? own : later).attributes.push_back(attribute);
    SetValues(object, candidates, own, fromStyles);

    std::vector<XmlElement*> children;
    for (XmlElement& child : element.children) {
      if (child.name == "Field") {
        later.children.push_back(child);
      } else if (IsObject(child)) {
        children.push_back(&child);
      } else {
        AddAttached(object, child, element, index);
      }
    }
    // An element whose type needs one other and that holds one attached component gives 1, 0, 1,
    // 2: its own component is asked first although the needed one precedes it. The repeat changes
    // nothing, as the first taker ends the search.
    for (size_t i = 0; i < object.components.size(); ++i) candidates.push_back(i);
    SetValues(object, candidates, later, fromStyles);

    _blueprint.objects.push_back(std::move(object));
    for (XmlElement* child : children) AddObject(*child, index);
  }

  Blueprints& _files;
  const ComponentRegistry& _registry = Slot<ComponentRegistry>();
  Blueprint _blueprint;
};

}  // namespace

Blueprints::Blueprints() {
  const auto index = [this](std::string_view folder, OrderedMap<std::string, std::string>& paths) {
    for (const std::string& path : Slot<Content>().List(folder, ".xml")) {
      if (!paths.Add(NameOf(path), path)) shadowedPaths.push_back(path);
    }
  };
  index("scenes", scenePaths);
  index("templates", templatePaths);
  // The first file of a name wins, so templates takes precedence over this folder.
  index("AssetBundles", templatePaths);
  LoadTheme();
}

void Blueprints::LoadTheme() {
  Palette& palette = Slot<Palette>();
  for (const std::string& path : Slot<Content>().List("theme", ".xml")) {
    for (const XmlElement& element : XmlElement::Load(path).children) {
      if (element.name == "Style") {
        // A style name must be unique across the theme files, while a color defined again replaces
        // the earlier one.
        if (!styles.Add(element.Get("name"), element)) element.Fail("the style is defined twice");
        continue;
      }
      const std::optional<Color> color = palette.Parse(element.Get("value"));
      if (element.name != "Color" || !color) element.Fail("a <Style>, or a <Color> with a value, was expected");
      palette.colors.Set(element.Get("name"), *color);
    }
  }
}

std::string Blueprints::NameOf(std::string_view path) { return std::filesystem::path(path).stem(); }

const XmlElement& Blueprints::TemplateFile(std::string_view name) {
  if (const XmlElement* known = _templateFiles.Find(name)) return *known;
  if (!HasTemplate(name)) throw FormatError(fmt::format("There is no template \"{}\"", name));
  XmlElement file = XmlElement::Load(templatePaths.At(name));
  if (file.name != "Template") file.Fail("a template's root must be <Template>");
  // Kept only after it loaded and its root was checked, so a faulty file is read again at the next
  // request.
  return _templateFiles.Set(name, std::move(file));
}

const Blueprint& Blueprints::OfScene(std::string_view name) {
  if (const Blueprint* known = _scenes.Find(name)) return *known;
  return _scenes.Set(name,
                     Planner(*this).Plan(TemplateExpander(*this).ExpandScene(XmlElement::Load(scenePaths.At(name)))));
}

// The expansion has a single root, so objects[0] is the template's root object, with parent -1.
const Blueprint& Blueprints::OfTemplate(std::string_view name) {
  if (const Blueprint* known = _templates.Find(name)) return *known;
  return _templates.Set(name, Planner(*this).Plan({TemplateExpander(*this).ExpandTemplate(name)}));
}

const Blueprints::Sample& Blueprints::SampleOf(const Type& type) {
  // Samples lie behind pointers, so a reference given out stays valid while the map grows.
  std::unique_ptr<Sample>& sample = _samples.GetOrAdd(type.name);
  if (!sample) {
    sample = std::make_unique<Sample>();
    sample->component.reset(type.make());
    sample->component->Describe(sample->fields);
  }
  return *sample;
}

}  // namespace engine
