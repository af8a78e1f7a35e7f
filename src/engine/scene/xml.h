#pragma once

namespace engine {

// One element of an XML file, with the place that it came from.
struct XmlElement {
  struct Attribute {
    std::string name;
    std::string value;
    // Which use of a template the ids in the value belong to.
    std::string scope;
    // Where the value was written, if not in the element that now has it.
    std::string where;
  };

  // Throws FormatError with file and line.
  static XmlElement Parse(std::string_view text, std::string_view file);
  // The root of a file of the content folder.
  static XmlElement Load(std::string_view contentPath);

  const Attribute* Find(std::string_view attribute) const;
  std::string Get(std::string_view attribute, std::string_view fallback = "") const;
  std::optional<Attribute> Take(std::string_view attribute);
  void Set(Attribute attribute);
  // The place to name for a fault in the value of that attribute.
  const std::string& WhereOf(const Attribute& attribute) const {
    return attribute.where.empty() ? where : attribute.where;
  }
  [[noreturn]] void Fail(std::string_view reason) const;
  [[noreturn]] void Fail(const Attribute& attribute, std::string_view reason) const;

  std::string name;
  std::vector<Attribute> attributes;
  std::vector<XmlElement> children;
  std::string text;
  std::string where;  // "file:line"

  // Filled when templates are expanded: the scope that the element was written in, followed by those of the templates
  // whose root it became, and its ids in all of them.
  std::vector<std::string> scopes;
  std::vector<std::string> ids;
};

}  // namespace engine
