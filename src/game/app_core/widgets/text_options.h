#pragma once

#include "engine/ui/measures.h"
#include "game/prelude.h"

namespace engine {
class Text;
}

namespace game {

// Sets the text on its object differently in certain languages.
class LanguageTextOptions : public Component {
 public:
  // What is not given stays as the text has it.
  struct LanguageSpecifics {
    void Describe(Fields& fields);
    // Applies the settings if theirs is the current language, and tells whether it is.
    bool ApplyForLanguage(Text& text) const;

    // A code such as "de" or "zh-Hans".
    std::string _language;
    std::optional<std::string> _font;
    std::optional<bool> _bold;
    std::optional<bool> _italic;
    std::optional<float> _fontSize;
    std::optional<float> _lineSpacing;
    std::optional<Align> _alignment;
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
