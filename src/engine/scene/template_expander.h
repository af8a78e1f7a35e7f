#pragma once

#include "engine/scene/xml.h"

namespace engine {

class Blueprints;

// Turns a file's elements into plain objects and components: fills in templates, slots, conditions and repeats.
class TemplateExpander {
 public:
  explicit TemplateExpander(Blueprints& files) : _files(files) {}

  std::vector<XmlElement> ExpandScene(const XmlElement& scene);
  // A template by itself, with its default parameters.
  XmlElement ExpandTemplate(std::string_view name);

 private:
  // One use of a template: its parameters, and the elements waiting for its slots.
  struct Use {
    std::string scope;
    std::vector<XmlElement::Attribute> parameters;
    std::vector<XmlElement>* content = nullptr;
  };

  void Expand(const XmlElement& source, const Use& use, std::vector<XmlElement>& out);
  void ExpandAll(const std::vector<XmlElement>& sources, const Use& use, std::vector<XmlElement>& out);
  void ExpandRepeat(const XmlElement& repeat, const XmlElement& source, const Use& use, std::vector<XmlElement>& out);
  void FillSlot(const XmlElement& slot, const XmlElement& source, const Use& use, std::vector<XmlElement>& out);
  XmlElement Apply(std::string_view name, XmlElement element, std::string scope);
  std::string ScopeFor(const XmlElement& element);
  bool IsComponent(const XmlElement& element) const;

  Blueprints& _files;
  int _unnamedUses = 0;
  int _depth = 0;
};

}  // namespace engine
