#include "engine/base/text.h"

#include <locale.h>
#include <wctype.h>

#include <algorithm>
#include <charconv>

namespace engine {
namespace {

constexpr char32_t kReplacementCharacter = 0xFFFD;

// The C library's Unicode tables, whatever locale the process runs in.
locale_t UnicodeLocale() {
  static const locale_t locale = [] {
    const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return unicode ? unicode : newlocale(LC_CTYPE_MASK, "C", nullptr);
  }();
  return locale;
}

std::string MapCharacters(std::string_view text, wint_t (*map)(wint_t, locale_t)) {
  std::string result;
  for (const char32_t character : DecodeUtf8(text)) AppendUtf8(result, map(character, UnicodeLocale()));
  return result;
}

bool IsScalarValue(char32_t character) { return character <= 0x10FFFF && (character < 0xD800 || character > 0xDFFF); }

// Removes the first character from a text that is not empty.
char32_t TakeCharacter(std::string_view& text) {
  constexpr char32_t kSmallest[] = {0, 0x80, 0x800, 0x10000};
  const auto lead = static_cast<unsigned char>(text.front());
  text.remove_prefix(1);
  if (lead < 0x80) return lead;
  const size_t following = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : 1;
  if (lead < 0xC0 || lead > 0xF4 || text.size() < following) return kReplacementCharacter;
  char32_t character = lead & (0x3F >> following);
  for (const char byte : text.substr(0, following)) {
    if ((byte & 0xC0) != 0x80) return kReplacementCharacter;
    character = character << 6 | (byte & 0x3F);
  }
  if (character < kSmallest[following] || !IsScalarValue(character)) return kReplacementCharacter;
  text.remove_prefix(following);
  return character;
}

template <class Number>
std::optional<Number> ParseNumber(std::string_view text) {
  std::string digits = Trim(text);
  if (digits.starts_with('+') && !digits.starts_with("+-")) digits.erase(0, 1);
  Number value{};
  const char* end = digits.data() + digits.size();
  const auto result = std::from_chars(digits.data(), end, value);
  if (result.ec != std::errc() || result.ptr != end) return std::nullopt;
  return value;
}

std::string Padding(std::string_view text, size_t width, char padding) {
  return std::string(width - std::min(width, Utf8Length(text)), padding);
}

}  // namespace

std::vector<std::string> Split(std::string_view text, std::string_view separator, SplitOptions options) {
  std::vector<std::string> pieces;
  while (true) {
    const size_t end = separator.empty() ? text.npos : text.find(separator);
    const std::string_view piece = text.substr(0, end);
    if (!piece.empty() || options == SplitOptions::KeepEmpty) pieces.emplace_back(piece);
    if (end == text.npos) return pieces;
    text.remove_prefix(end + separator.size());
  }
}

std::vector<std::string> Split(std::string_view text, char separator, SplitOptions options) {
  return Split(text, std::string_view(&separator, 1), options);
}

std::string Join(const std::vector<std::string>& pieces, std::string_view separator) {
  std::string text;
  for (size_t i = 0; i < pieces.size(); ++i) text.append(i == 0 ? "" : separator).append(pieces[i]);
  return text;
}

std::string Trim(std::string_view text, std::string_view characters) {
  return TrimEnd(TrimStart(text, characters), characters);
}

std::string TrimStart(std::string_view text, std::string_view characters) {
  return std::string(text.substr(std::min(text.find_first_not_of(characters), text.size())));
}

std::string TrimEnd(std::string_view text, std::string_view characters) {
  return std::string(text.substr(0, text.find_last_not_of(characters) + 1));
}

std::string Replace(std::string_view text, std::string_view from, std::string_view to) {
  return Join(Split(text, from), to);
}

std::string PadLeft(std::string_view text, size_t width, char padding) {
  return Padding(text, width, padding).append(text);
}

std::string PadRight(std::string_view text, size_t width, char padding) {
  return std::string(text) + Padding(text, width, padding);
}

bool IsLetterOrDigit(char32_t character) { return iswalnum_l(character, UnicodeLocale()) != 0; }

bool IsCombiningMark(char32_t character) {
  static const wctype_t marks = wctype_l("combining", UnicodeLocale());
  return iswctype_l(character, marks, UnicodeLocale()) != 0;
}

std::string ToUpper(std::string_view text) { return MapCharacters(text, towupper_l); }

std::string ToLower(std::string_view text) { return MapCharacters(text, towlower_l); }

bool EqualsIgnoreCase(std::string_view a, std::string_view b) {
  const auto fold = [](char letter) { return letter >= 'A' && letter <= 'Z' ? letter + ('a' - 'A') : letter; };
  return std::ranges::equal(a, b, {}, fold, fold);
}

std::u32string DecodeUtf8(std::string_view text) {
  std::u32string characters;
  while (!text.empty()) characters += TakeCharacter(text);
  return characters;
}

std::string EncodeUtf8(std::u32string_view characters) {
  std::string text;
  for (const char32_t character : characters) AppendUtf8(text, character);
  return text;
}

void AppendUtf8(std::string& text, char32_t character) {
  constexpr char32_t kLead[] = {0, 0xC0, 0xE0, 0xF0};
  if (!IsScalarValue(character)) character = kReplacementCharacter;
  int following = character < 0x80 ? 0 : character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
  text += static_cast<char>(kLead[following] | character >> (6 * following));
  while (following-- > 0) text += static_cast<char>(0x80 | (character >> (6 * following) & 0x3F));
}

size_t Utf8Length(std::string_view text) {
  size_t length = 0;
  for (; !text.empty(); ++length) TakeCharacter(text);
  return length;
}

std::string Utf8Substring(std::string_view text, size_t start, size_t count) {
  const std::u32string characters = DecodeUtf8(text);
  return EncodeUtf8(characters.substr(std::min(start, characters.size()), count));
}

std::optional<int> ParseInt(std::string_view text) { return ParseNumber<int>(text); }

std::optional<int64_t> ParseInt64(std::string_view text) { return ParseNumber<int64_t>(text); }

std::optional<float> ParseFloat(std::string_view text) { return ParseNumber<float>(text); }

std::optional<double> ParseDouble(std::string_view text) { return ParseNumber<double>(text); }

std::optional<bool> ParseBool(std::string_view text) {
  const std::string word = Trim(text);
  if (EqualsIgnoreCase(word, "true")) return true;
  if (EqualsIgnoreCase(word, "false")) return false;
  return std::nullopt;
}

}  // namespace engine
