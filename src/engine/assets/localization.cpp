/*
 * Looks up texts by term in two layers: terms set at run time, then those read from the language's
 * JSON files. TextFiles flattens the nested groups into one map and collects problems on the way,
 * which Check() hands out. Translate() also notes the terms it could not find.
 */
#include "engine/assets/localization.h"

#include "engine/base/content.h"
#include "engine/base/log.h"
#include "engine/base/slot.h"

namespace engine {
namespace {

constexpr std::string_view kLanguage = "English (United States)";
constexpr std::string_view kLanguageCode = "en";

// The terms of all files. Of two texts for one term the first stays.
struct TextFiles {
  struct Term {
    std::string text;
    std::string file;
  };

  TextFiles() {
    const Content& content = Slot<Content>();
    for (const std::string& file : content.List(fmt::format("texts/{}", kLanguageCode), ".json")) {
      try {
        AddGroup(file, "", content.ReadJson(file));
      } catch (const FormatError& error) {
        // A malformed file is logged and noted, and the remaining files are still read.
        LogError(error.what());
        problems.push_back(error.what());
      }
    }
  }

  // Walks nested groups: {"Store": {"Title": "Shop"}} gives the term "Store/Title". A value such
  // as a number is passed down like a group and reported there under "Store/Title/".
  void AddGroup(const std::string& file, const std::string& prefix, const Json& group) {
    if (!group.IsObject()) {
      problems.push_back(fmt::format("{}: \"{}\" is neither a text nor a group of texts", file, prefix));
    }
    for (const auto& [name, value] : group.Members()) {
      const std::string term = prefix + name;
      if (!value.IsString()) {
        AddGroup(file, term + "/", value);
      } else if (!terms.Add(term, {value.Text(), file}) && terms.At(term).text != value.Text()) {
        // Reached only when the texts differ; a repeated term with the same text is no problem.
        problems.push_back(fmt::format("{}: \"{}\" has another text in {}", file, term, terms.At(term).file));
      }
    }
  }

  OrderedMap<std::string, Term> terms;
  std::vector<std::string> problems;
};

// Kept apart from TextFiles, so that UpdateSources() does not lose the added terms.
struct RunTimeTerms {
  OrderedMap<std::string, std::string> added;
  OrderedMap<std::string, bool> missing;
};

}  // namespace

std::optional<std::string> TryTranslate(std::string_view term) {
  // Added terms come first, which lets SetTerm() replace a text from a file.
  if (const std::string* text = Slot<RunTimeTerms>().added.Find(term)) return *text;
  if (const TextFiles::Term* found = Slot<TextFiles>().terms.Find(term)) return found->text;
  return std::nullopt;
}

std::string Translate(std::string_view term) {
  if (std::optional<std::string> text = TryTranslate(term)) return *std::move(text);
  // Only this function takes note of missing terms; TryTranslate() and HasTerm() do not. A term
  // stays listed even if it is set later.
  if (!term.empty()) Slot<RunTimeTerms>().missing.Add(term, true);
  return std::string(term);
}

bool Translations::HasTerm(std::string_view term) { return TryTranslate(term).has_value(); }

void Translations::SetTerm(std::string_view term, std::string text) {
  Slot<RunTimeTerms>().added.Set(term, std::move(text));
}

std::string Translations::CurrentLanguageCode() { return std::string(kLanguageCode); }

std::string Translations::GetLanguageCode(std::string_view language) {
  return language == kLanguage || language == "English" ? CurrentLanguageCode() : "";
}

// The fresh object brings its own problem list, so old problems are not repeated.
void Translations::UpdateSources() { Slot<TextFiles>() = TextFiles(); }

std::vector<std::string> Translations::MissingTerms() { return Slot<RunTimeTerms>().missing.Keys(); }

std::vector<std::string> Translations::Check() { return Slot<TextFiles>().problems; }

}  // namespace engine
