/*
 * Reads XML with pugixml and copies it into XmlElement trees that do not depend on the parsed
 * document. Parse and Load report faults as FormatError, and Converter notes file and line in each
 * element, so that Fail can still name the place once the text is gone. The attribute functions
 * work on a plain list and find entries by name.
 */
#include "engine/scene/xml.h"

#include <pugixml.hpp>

#include "engine/base/content.h"
#include "engine/base/slot.h"
#include "engine/base/text.h"

namespace engine {
namespace {

class Converter {
 public:
  Converter(std::string_view text, std::string_view file) : _file(file) {
    for (size_t end = text.find('\n'); end != text.npos; end = text.find('\n', end + 1)) _lineEnds.push_back(end);
  }

  std::string Where(ptrdiff_t offset) const {
    const auto line = std::ranges::lower_bound(_lineEnds, static_cast<size_t>(offset)) - _lineEnds.begin() + 1;
    return fmt::format("{}:{}", _file, line);
  }

  XmlElement Convert(const pugi::xml_node& node) const {
    // Takes the first piece of text among the node's children; later pieces are left out.
    XmlElement element{.name = node.name(), .text = Trim(node.text().get()), .where = Where(node.offset_debug())};
    for (const pugi::xml_attribute& attribute : node.attributes()) {
      // pugixml accepts repeated attributes, and Find would show just the first of them.
      if (element.Find(attribute.name())) element.Fail(fmt::format("\"{}\" is given twice", attribute.name()));
      element.attributes.push_back({attribute.name(), attribute.value()});
    }
    for (const pugi::xml_node& child : node.children()) {
      if (child.type() == pugi::node_element) element.children.push_back(Convert(child));
    }
    return element;
  }

 private:
  std::string_view _file;
  std::vector<size_t> _lineEnds;
};

}  // namespace

XmlElement XmlElement::Parse(std::string_view text, std::string_view file) {
  const Converter converter(text, file);
  pugi::xml_document document;
  const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
  if (!result) throw FormatError(fmt::format("{}: {}", converter.Where(result.offset), result.description()));
  return converter.Convert(document.document_element());
}

XmlElement XmlElement::Load(std::string_view contentPath) {
  const std::optional<std::string> text = Slot<Content>().Read(contentPath);
  if (!text) throw FormatError(fmt::format("{}: cannot be read", contentPath));
  return Parse(*text, contentPath);
}

// The pointer holds until the attributes change, as by Take or Set.
const XmlElement::Attribute* XmlElement::Find(std::string_view attribute) const {
  const auto found = std::ranges::find(attributes, attribute, &Attribute::name);
  return found != attributes.end() ? &*found : nullptr;
}

// An attribute that is present but empty gives the empty text, not the fallback.
std::string XmlElement::Get(std::string_view attribute, std::string_view fallback) const {
  const Attribute* found = Find(attribute);
  return found ? found->value : std::string(fallback);
}

std::optional<XmlElement::Attribute> XmlElement::Take(std::string_view attribute) {
  const auto found = std::ranges::find(attributes, attribute, &Attribute::name);
  if (found == attributes.end()) return std::nullopt;
  Attribute taken = std::move(*found);
  attributes.erase(found);
  return taken;
}

// The old entry goes together with its scope and place, and the new one is added at the end.
void XmlElement::Set(Attribute attribute) {
  Take(attribute.name);
  attributes.push_back(std::move(attribute));
}

void XmlElement::Fail(std::string_view reason) const { throw FormatError(fmt::format("{}: {}", where, reason)); }

void XmlElement::Fail(const Attribute& attribute, std::string_view reason) const {
  throw FormatError(fmt::format("{}: {}", WhereOf(attribute), reason));
}

}  // namespace engine
