#pragma once

#include "engine/base/fields.h"
#include "engine/scene/component_registry.h"
#include "engine/scene/xml.h"

namespace engine {

// A scene or template worked out once, down to objects, components and field values, ready to be built many times.
struct Blueprint {
  struct ComponentPlan {
    const ComponentRegistry::Type* type = nullptr;
    Json values = Json::Object();  // Every "#id" in them is a full id.
    Json places = Json::Object();  // Where each of the values was written.
    bool enabled = true;
    bool isImplicit = false;          // Added for another component's sake.
    std::vector<std::string> scopes;  // Where its unbound references look for an id of their own name.
    std::string where;
  };
  struct ObjectPlan {
    int parent = -1;
    std::string name;
    std::string tag;
    std::optional<Layer> layer;
    bool active = true;
    bool hidden = false;
    Vec3 position{0};
    Vec3 angles{0};
    Vec3 scale{1};
    std::vector<ComponentPlan> components;
  };

  std::vector<ObjectPlan> objects;  // Parents before their children.
  OrderedMap<std::string, int> ids;
};

// The content folder's scenes, templates and styles, read when first needed. Faults throw FormatError.
class Blueprints {
 public:
  Blueprints();

  // A file's name without folder and ending.
  static std::string NameOf(std::string_view path);

  bool HasScene(std::string_view name) const { return scenePaths.Contains(name); }
  bool HasTemplate(std::string_view name) const { return templatePaths.Contains(name); }
  const Blueprint& OfScene(std::string_view name);
  const Blueprint& OfTemplate(std::string_view name);
  const XmlElement& TemplateFile(std::string_view name);

  // An unattached component of a type, for asking what fields and methods the type has.
  struct Sample {
    std::unique_ptr<Component> component;
    Fields fields{Fields::Wanted::Methods};
  };
  const Sample& SampleOf(const ComponentRegistry::Type& type);

  OrderedMap<std::string, std::string> scenePaths;
  OrderedMap<std::string, std::string> templatePaths;
  OrderedMap<std::string, XmlElement> styles;
  // Files that share a name with an earlier one, and are never used.
  std::vector<std::string> shadowedPaths;

 private:
  void LoadTheme();

  OrderedMap<std::string, XmlElement> _templateFiles;
  OrderedMap<std::string, Blueprint> _scenes;
  OrderedMap<std::string, Blueprint> _templates;
  OrderedMap<std::string, std::unique_ptr<Sample>> _samples;
};

}  // namespace engine
