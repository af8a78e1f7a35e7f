#pragma once

#include "engine/base/fields.h"
#include "engine/scene/object.h"

namespace engine {

// Something to make objects from: a template file by its name, or (in a scene, "#id") a live object to copy.
struct Template {
  Template() = default;
  Template(std::string templateName) : name(std::move(templateName)) {}
  Template(const char* templateName) : name(templateName) {}
  template <class T>
  Template(const Ref<T>& live) : original(live) {}

  explicit operator bool() const { return !name.empty() || original.Target(); }

  std::string name;
  Handle original;  // An object, or one of its components.
};
ENGINE_DECLARE_CODEC(Template);

bool TemplateExists(std::string_view name);

// Makes the objects under `parent`, or at the top of the active scene. If they are active, their creation and enable
// steps have run on return. A copy of a live object has its fields as they now stand, with references into the
// original turned toward the copy. Throws if there is no such template.
Ref<Object> Instantiate(const Template& source, Ref<Object> parent = nullptr, Keep keep = Keep::Local);
// The same, with the new object switched off, so that none of its steps has run.
Ref<Object> InstantiateInactive(const Template& source, Ref<Object> parent = nullptr);

// The same, answering the first T of the new objects.
template <class T>
Ref<T> Instantiate(const Template& source, Ref<Object> parent = nullptr, Keep keep = Keep::Local) {
  return Instantiate(source, parent, keep)->GetComponentInChildren<T>(Search::IncludeInactive);
}

}  // namespace engine
