/*
 * Rewrites a parsed element tree until its templates, slots, repeats and conditions are resolved.
 * Expand handles one source element and recurses through ExpandAll; when the element uses a
 * template, Apply expands that template's file and merges the use into its single root. A Use
 * carries what the current template was given: scope, parameters and a pointer to the content that
 * its slots can still take. Sources stay unchanged, so they can be expanded many times.
 */
#include "engine/scene/template_expander.h"

#include "engine/base/content.h"
#include "engine/base/text.h"
#include "engine/scene/blueprint.h"

namespace engine {
namespace {

using Attribute = XmlElement::Attribute;

// Limits how deep template uses may nest, so a template that contains itself fails at the 41st
// level.
constexpr int kMaxDepth = 40;

// Replaces each ${name}. A value that begins with a parameter keeps the scope that the parameter was written in,
// and one that holds a passed parameter counts as written where that was.
void Substitute(Attribute& attribute, const std::vector<Attribute>& parameters, const XmlElement& element) {
  std::string& value = attribute.value;
  for (size_t start = value.find("${"); start != value.npos; start = value.find("${", start)) {
    const size_t end = value.find('}', start);
    const std::string name = value.substr(start + 2, end - start - 2);
    // Searched from the back, so that the latest parameter of a name wins and an inner repeat
    // hides an outer one.
    const auto found = std::ranges::find(parameters.rbegin(), parameters.rend(), name, &Attribute::name);
    if (end == value.npos || found == parameters.rend()) element.Fail(fmt::format("unknown parameter \"{}\"", name));
    if (start == 0) attribute.scope = found->scope;
    if (!found->where.empty()) attribute.where = found->where;
    value.replace(start, end - start + 1, found->value);
    // Goes on behind the inserted value, so a "${" inside it is not replaced: with x as "12",
    // "a${x}b" becomes "a12b" and the search continues at index 3.
    start += found->value.size();
  }
}

bool IsTrue(const Attribute& condition) { return !condition.value.empty() && condition.value != "false"; }

}  // namespace

std::vector<XmlElement> TemplateExpander::ExpandScene(const XmlElement& scene) {
  if (scene.name != "Scene") scene.Fail("a scene's root must be <Scene>");
  std::vector<XmlElement> roots;
  ExpandAll(scene.children, {}, roots);
  return roots;
}

XmlElement TemplateExpander::ExpandTemplate(std::string_view name) { return Apply(name, {}, ""); }

void TemplateExpander::ExpandAll(const std::vector<XmlElement>& sources, const Use& use, std::vector<XmlElement>& out) {
  for (const XmlElement& source : sources) Expand(source, use, out);
}

void TemplateExpander::Expand(const XmlElement& source, const Use& use, std::vector<XmlElement>& out) {
  XmlElement element{.name = source.name, .where = source.where, .scopes = {use.scope}};
  for (Attribute attribute : source.attributes) {
    // An attribute that substitution leaves empty is dropped as if it were not written, while one
    // written as "" stays.
    const bool wasEmpty = attribute.value.empty();
    attribute.scope = use.scope;
    Substitute(attribute, use.parameters, source);
    if (attribute.name == "if" || attribute.name == "unless") {
      if (IsTrue(attribute) != (attribute.name == "if")) return;
    } else if (wasEmpty || !attribute.value.empty()) {
      element.attributes.push_back(std::move(attribute));
    }
  }
  Attribute text{.value = source.text};
  Substitute(text, use.parameters, source);
  element.text = std::move(text.value);

  if (element.name == "Repeat") return ExpandRepeat(element, source, use, out);
  if (element.name == "Slot") return FillSlot(element, source, use, out);
  if (element.name == "Include") {
    for (const std::string& path : Slot<Content>().List(element.Get("folder"), ".xml")) {
      Expand({.name = "Use", .attributes = {{"template", Blueprints::NameOf(path)}}, .where = source.where}, use, out);
    }
    return;
  }

  // The children are expanded with the parameters and scope of the place they are written in,
  // before they become content for another template's slots.
  ExpandAll(source.children, use, element.children);
  // The id leaves the attributes and is stored with its scope, so "knob" in scope "door." becomes
  // "door.knob". A Field or Item keeps it as an ordinary attribute.
  if (element.name != "Field" && element.name != "Item") {
    if (const std::optional<Attribute> id = element.Take("id")) {
      element.ids.push_back(id->scope + id->value);
      if (!element.Find("name")) element.Set({"name", id->value});
    }
  }
  std::string templateName;
  if (element.name == "Use") {
    const Attribute named = element.Take("template").value_or(Attribute());
    templateName = named.value;
    if (!_files.HasTemplate(templateName)) element.Fail(named, fmt::format("no template \"{}\"", templateName));
  } else if (!Slot<ComponentRegistry>().Find(element.name) && _files.HasTemplate(element.name)) {
    templateName = element.name;
  }
  if (templateName.empty()) return out.push_back(std::move(element));
  // Must come before the call below, which moves the element away together with its ids.
  std::string scope = ScopeFor(element);
  out.push_back(Apply(templateName, std::move(element), std::move(scope)));
}

// A use with the id "door" opens the scope "door."; inside that, the expander's third use without
// an id opens "door.~3.". The counter is not reset, which keeps unnamed uses apart.
std::string TemplateExpander::ScopeFor(const XmlElement& element) {
  return element.ids.empty() ? fmt::format("{}~{}.", element.scopes.front(), ++_unnamedUses)
                             : element.ids.front() + ".";
}

void TemplateExpander::ExpandRepeat(const XmlElement& repeat, const XmlElement& source, const Use& use,
                                    std::vector<XmlElement>& out) {
  std::vector<std::string> values = Split(repeat.Get("each"), ' ', SplitOptions::RemoveEmpty);
  const std::optional<int> from = ParseInt(repeat.Get("from", "0"));
  const std::optional<int> count = ParseInt(repeat.Get("count", "0"));
  if (!from || !count) repeat.Fail("\"from\" and \"count\" must be whole numbers");
  for (int i = 0; i < *count; ++i) values.push_back(std::to_string(*from + i));
  for (size_t index = 0; index < values.size(); ++index) {
    // The copy keeps the parameters of each round apart, but the content pointer is shared: what a
    // slot takes in one round is gone for the next.
    Use round = use;
    round.parameters.push_back({repeat.Get("as", "i"), values[index], use.scope});
    round.parameters.push_back({"index", std::to_string(index), use.scope});
    ExpandAll(source.children, round, out);
  }
}

// A slot that is given nothing shows its own children.
void TemplateExpander::FillSlot(const XmlElement& slot, const XmlElement& source, const Use& use,
                                std::vector<XmlElement>& out) {
  if (!use.content) slot.Fail("<Slot> belongs in a template");
  const size_t before = out.size();
  std::vector<XmlElement> others;
  for (XmlElement& element : *use.content) {
    // Content without a slot attribute goes to the unnamed slot, except for components, which stay
    // behind for Apply to add to the root.
    const bool fits = element.Get("slot") == slot.Get("name") && (element.Find("slot") || !IsComponent(element));
    if (fits) {
      element.Take("slot");
      // A slot with a slot attribute of its own passes the content on, labelled for the template
      // used around it.
      if (const Attribute* onward = slot.Find("slot")) element.Set(*onward);
    }
    (fits ? out : others).push_back(std::move(element));
  }
  *use.content = std::move(others);
  if (out.size() == before) ExpandAll(source.children, use, out);
}

bool TemplateExpander::IsComponent(const XmlElement& element) const {
  const ComponentRegistry::Type* type = Slot<ComponentRegistry>().Find(element.name);
  return element.name == "Field" || (type && (!type->isElement || element.Get("attach") == "true"));
}

XmlElement TemplateExpander::Apply(std::string_view name, XmlElement element, std::string scope) {
  const XmlElement& file = _files.TemplateFile(name);
  if (++_depth > kMaxDepth) file.Fail("the template uses itself");
  for (Attribute& attribute : element.attributes) attribute.where = element.WhereOf(attribute);
  Use use{.scope = std::move(scope), .content = &element.children};
  for (Attribute parameter : file.attributes) {
    parameter.scope = use.scope;
    // A default can build on earlier parameters: with width="4" height="${width}", a use that
    // gives width 7 also gets height 7.
    Substitute(parameter, use.parameters, file);
    use.parameters.push_back(element.Take(parameter.name).value_or(parameter));
  }
  std::vector<XmlElement> roots;
  ExpandAll(file.children, use, roots);
  --_depth;
  if (roots.size() != 1 || IsComponent(roots[0])) file.Fail("a template holds exactly one object");

  XmlElement root = std::move(roots[0]);
  // The root is about to take the place of its use.
  for (Attribute& attribute : root.attributes) attribute.where = root.WhereOf(attribute);
  if (!root.Find("name")) root.Set({"name", std::string(name)});
  for (Attribute& attribute : element.attributes) root.Set(std::move(attribute));
  // Content that no slot took joins the root's children, unless it asked for a slot.
  for (XmlElement& child : element.children) {
    if (child.Find("slot")) child.Fail(fmt::format("{} has no slot \"{}\"", name, child.Get("slot")));
    root.children.push_back(std::move(child));
  }
  root.ids.insert(root.ids.end(), element.ids.begin(), element.ids.end());
  // The scope of the use goes in front, so scopes run from the outermost inwards, while ids run
  // from the innermost outwards.
  root.scopes.insert(root.scopes.begin(), element.scopes.begin(), element.scopes.end());
  if (!element.where.empty()) root.where = element.where;
  return root;
}

}  // namespace engine
