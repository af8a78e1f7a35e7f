#include "engine/ui/measures.h"

namespace engine {

float ShareBefore(Align align) {
  if (align == Align::Start) return 0;
  return align == Align::End ? 1 : 0.5f;
}

void Codec<Length>::Read(const Json& json, Length& value, FieldContext&) {
  const std::string& text = json.Text();
  if (json.IsNull() || text == "auto") {
    value = {};
  } else if (text == "fit") {
    value = {Length::Kind::Fit};
  } else if (text.ends_with('%')) {
    value = {Length::Kind::Percent, Json(text.substr(0, text.size() - 1)).AsFloat()};
  } else {
    value = Length::Fixed(json.AsFloat());
  }
}

Json Codec<Length>::Write(const Length& value, FieldContext&) {
  if (value.kind == Length::Kind::Fixed) return value.value;
  if (value.kind == Length::Kind::Percent) return fmt::format("{}%", value.value);
  return value.kind == Length::Kind::Fit ? "fit" : "auto";
}

Rect Insets::Inside(const Rect& rect) const {
  return {rect.x + left, rect.y + bottom, rect.width - Along(0), rect.height - Along(1)};
}

void Codec<Insets>::Read(const Json& json, Insets& value, FieldContext&) {
  const auto sides = FromJson<std::vector<float>>(json);
  if (sides.size() == 1) {
    value = {sides[0], sides[0], sides[0], sides[0]};
  } else if (sides.size() == 2) {
    value = {sides[0], sides[1], sides[0], sides[1]};
  } else if (sides.size() == 3) {
    value = {sides[0], sides[1], sides[2], sides[1]};
  } else if (sides.size() == 4) {
    value = {sides[0], sides[1], sides[2], sides[3]};
  } else {
    throw FormatError("expected one to four numbers");
  }
}

Json Codec<Insets>::Write(const Insets& value, FieldContext&) {
  return Json::Array({value.top, value.right, value.bottom, value.left});
}

Extent Extent::operator+(const Extent& other) const {
  return {least + other.least, snug + other.snug, natural + other.natural};
}

Extent Extent::Max(const Extent& other) const {
  return {std::max(least, other.least), std::max(snug, other.snug), std::max(natural, other.natural)};
}

}  // namespace engine
