#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The text of a term ("Store/Confirm_Title") in the current language. A missing term gives none, which differs from
// an empty text.
std::optional<std::string> TryTranslate(std::string_view term);

// The text of a term, or the term itself when it has none. Terms that lacked a text are listed by MissingTerms().
std::string Translate(std::string_view term);

// The texts of the game: every JSON file under content/texts/<language code>/, merged. A file is an object of
// "term": "text" pairs, in which a nested object adds its name and a slash to the terms inside it.
class Translations {
 public:
  static bool HasTerm(std::string_view term);

  // Adds or replaces a term until the game quits.
  static void SetTerm(std::string_view term, std::string text);

  static std::string CurrentLanguageCode();  // "en"

  // The code of a language given by its name; empty for a language that the game has no texts in.
  static std::string GetLanguageCode(std::string_view language);

  // Reads the text files again.
  static void UpdateSources();

  // The terms that Translate() was asked for in vain, in the order of first asking.
  static std::vector<std::string> MissingTerms();

  // One line for each malformed file and each term that two files give different texts.
  static std::vector<std::string> Check();
};

}  // namespace engine
