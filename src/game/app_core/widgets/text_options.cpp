/*
 * Restyles a text for the current language and keeps a shared table of fonts by name. On creation,
 * LanguageTextOptions tries its entries in order, matching each entry's language code against that
 * of the translations. An entry overrides just the properties it has set. Separately, FontsKeeper
 * fills the font table, which is read through AvailableFonts.
 */
#include "game/app_core/widgets/text_options.h"

#include "engine/assets/localization.h"
#include "engine/base/text.h"
#include "engine/ui/text.h"

namespace game {
namespace {

// Filled as a FontsKeeper is created, so the table has no entries from it before then.
struct KeptFonts {
  OrderedMap<std::string, std::string> byName;
};

}  // namespace

// The language's numeric value is the index into the table, so the codes must stay in the order of
// the enum. A value past the end gives an empty code, and so does a negative one, which turns into
// a huge index.
std::string_view LanguageCodeOf(SystemLanguage language) {
  static constexpr std::string_view kCodes[] = {
      "af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl", "en", "et", "fo",      "fi",
      "fr", "de", "el", "he", "hu", "is", "id", "it", "ja", "ko", "lv", "lt", "no",      "pl",
      "pt", "ro", "ru", "sr", "sk", "sl", "es", "sv", "th", "tr", "uk", "vi", "zh-Hans", "zh-Hant"};
  const auto index = static_cast<size_t>(language);
  return index < std::size(kCodes) ? kCodes[index] : "";
}

void LanguageTextOptions::LanguageSpecifics::Describe(Fields& fields) {
  FIELDS(fields, _language, _font, _bold, _italic, _fontSize, _lineSpacing, _alignment, _alignByGeometry, _wrap,
         _maxLines, _bestFit);
}

bool LanguageTextOptions::LanguageSpecifics::ApplyForLanguage(Text& text) const {
  if (LanguageCodeOf(_language) != Translations::CurrentLanguageCode()) return false;
  ApplyToText(text);
  return true;
}

// An option without a value leaves the text's own setting as it is. Invalidate comes last, when
// all the new settings are in place.
void LanguageTextOptions::LanguageSpecifics::ApplyToText(Text& text) const {
  text.font.font = _font.value_or(text.font.font);
  text.font.bold = _bold.value_or(text.font.bold);
  text.font.italic = _italic.value_or(text.font.italic);
  text.font.size = _fontSize.value_or(text.font.size);
  text.font.lineSpacing = _lineSpacing.value_or(text.font.lineSpacing);
  text.font.maxLines = _maxLines.value_or(text.font.maxLines);
  text.align = _alignment.value_or(text.align);
  text.alignByGeometry = _alignByGeometry.value_or(text.alignByGeometry);
  text.wrap = _wrap.value_or(text.wrap);
  text.shrink = _bestFit.value_or(text.shrink);
  text.Invalidate();
}

// Sets every option, even those that were empty, so applying the entry afterwards overrides all of
// these properties.
void LanguageTextOptions::LanguageSpecifics::CopyFromText(const Text& text) {
  _font = text.font.font;
  _bold = text.font.bold;
  _italic = text.font.italic;
  _fontSize = text.font.size;
  _lineSpacing = text.font.lineSpacing;
  _maxLines = text.font.maxLines;
  _alignment = text.align;
  _alignByGeometry = text.alignByGeometry;
  _wrap = text.wrap;
  _bestFit = text.shrink;
}

void LanguageTextOptions::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _specificLanguageOptions);
}

void LanguageTextOptions::OnCreate() {
  for (const LanguageSpecifics& options : _specificLanguageOptions) {
    // The first entry for the language wins, and later ones for it are not tried. With no match
    // the text keeps its look. The object must have a Text if there are any entries.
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
    // An entry such as "Title=Serif" files "Serif" under "Title". One without '=' has a single
    // part, which serves as both name and value.
    const std::vector<std::string> names = Split(font, '=');
    Slot<KeptFonts>().byName.Add(names.front(), names.back());
  }
}

}  // namespace game
