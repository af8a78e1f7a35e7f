#include "game/app_core/widgets/text_options.h"

#include "engine/assets/localization.h"
#include "engine/base/text.h"
#include "engine/ui/text.h"

namespace game {
namespace {

struct KeptFonts {
  OrderedMap<std::string, std::string> byName;
};

}  // namespace

void LanguageTextOptions::LanguageSpecifics::Describe(Fields& fields) {
  FIELDS(fields, _language, _font, _bold, _italic, _fontSize, _lineSpacing, _alignment, _wrap, _maxLines, _bestFit);
}

bool LanguageTextOptions::LanguageSpecifics::ApplyForLanguage(Text& text) const {
  if (_language != Translations::CurrentLanguageCode()) return false;
  text.font.font = _font.value_or(text.font.font);
  text.font.bold = _bold.value_or(text.font.bold);
  text.font.italic = _italic.value_or(text.font.italic);
  text.font.size = _fontSize.value_or(text.font.size);
  text.font.lineSpacing = _lineSpacing.value_or(text.font.lineSpacing);
  text.font.maxLines = _maxLines.value_or(text.font.maxLines);
  text.align = _alignment.value_or(text.align);
  text.wrap = _wrap.value_or(text.wrap);
  text.shrink = _bestFit.value_or(text.shrink);
  text.Invalidate();
  return true;
}

void LanguageTextOptions::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _specificLanguageOptions);
}

void LanguageTextOptions::OnCreate() {
  for (const LanguageSpecifics& options : _specificLanguageOptions) {
    if (options.ApplyForLanguage(*GetComponent<Text>())) return;
  }
}

void FontsKeeper::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _availableFonts);
}

const OrderedMap<std::string, std::string>& FontsKeeper::AvailableFonts() { return Slot<KeptFonts>().byName; }

void FontsKeeper::OnCreate() {
  KeepAcrossLoads(object);
  for (const std::string& font : _availableFonts) {
    const std::vector<std::string> names = Split(font, '=');
    Slot<KeptFonts>().byName.Add(names.front(), names.back());
  }
}

}  // namespace game
