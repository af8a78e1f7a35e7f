#pragma once

#include "engine/ui/measures.h"
#include "game/prelude.h"

namespace engine {
class Text;
}

namespace game {

// The languages that a device may be set to.
NAMED_ENUM(SystemLanguage, Afrikaans, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese, Czech, Danish, Dutch,
           English, Estonian, Faroese, Finnish, French, German, Greek, Hebrew, Hungarian, Icelandic, Indonesian,
           Italian, Japanese, Korean, Latvian, Lithuanian, Norwegian, Polish, Portuguese, Romanian, Russian,
           SerboCroatian, Slovak, Slovenian, Spanish, Swedish, Thai, Turkish, Ukrainian, Vietnamese, ChineseSimplified,
           ChineseTraditional, Hindi, Unknown);

// Such as "de" or "zh-Hans"; empty for a language that has none.
std::string_view LanguageCodeOf(SystemLanguage language);

// Sets the text on its object differently in certain languages.
class LanguageTextOptions : public Component {
 public:
  // What is not given stays as the text has it.
  struct LanguageSpecifics {
    void Describe(Fields& fields);
    // Applies the settings if theirs is the current language, and tells whether it is.
    bool ApplyForLanguage(Text& text) const;
    void ApplyToText(Text& text) const;
    // Takes every setting from the text.
    void CopyFromText(const Text& text);

    SystemLanguage _language{};
    std::optional<std::string> _font;
    std::optional<bool> _bold;
    std::optional<bool> _italic;
    std::optional<float> _fontSize;
    std::optional<float> _lineSpacing;
    std::optional<Align> _alignment;
    std::optional<bool> _alignByGeometry;
    std::optional<bool> _wrap;
    std::optional<int> _maxLines;
    std::optional<bool> _bestFit;
  };

  void Describe(Fields& fields) override;

 protected:
  void OnCreate() override;

 private:
  std::vector<LanguageSpecifics> _specificLanguageOptions;
};

// Makes the game's font families known by name. "Key=Family" gives one another name.
class FontsKeeper : public Component {
 public:
  void Describe(Fields& fields) override;
  static const OrderedMap<std::string, std::string>& AvailableFonts();

 protected:
  void OnCreate() override;

 private:
  std::vector<std::string> _availableFonts;
};

}  // namespace game
