#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Helpers for UTF-8 text. None depends on the system's locale.
namespace engine {

inline constexpr std::string_view kWhiteSpace = " \t\r\n\f\v";

enum class SplitOptions { KeepEmpty, RemoveEmpty };

// The pieces between separators; with KeepEmpty the empty text gives one empty piece.
std::vector<std::string> Split(std::string_view text, std::string_view separator,
                               SplitOptions options = SplitOptions::KeepEmpty);
std::vector<std::string> Split(std::string_view text, char separator, SplitOptions options = SplitOptions::KeepEmpty);
std::string Join(const std::vector<std::string>& pieces, std::string_view separator);

std::string Trim(std::string_view text, std::string_view characters = kWhiteSpace);
std::string TrimStart(std::string_view text, std::string_view characters = kWhiteSpace);
std::string TrimEnd(std::string_view text, std::string_view characters = kWhiteSpace);

// Replaces every occurrence, left to right.
std::string Replace(std::string_view text, std::string_view from, std::string_view to);

// Pads to a width counted in characters.
std::string PadLeft(std::string_view text, size_t width, char padding = ' ');
std::string PadRight(std::string_view text, size_t width, char padding = ' ');

inline bool Contains(std::string_view text, std::string_view piece) { return text.find(piece) != text.npos; }
inline bool Contains(std::string_view text, char character) { return text.find(character) != text.npos; }
// Whether the text is empty or only white space.
inline bool IsBlank(std::string_view text) { return text.find_first_not_of(kWhiteSpace) == text.npos; }
constexpr bool IsDigit(char32_t character) { return character >= '0' && character <= '9'; }
// Whether the character is a letter or digit of any script.
bool IsLetterOrDigit(char32_t character);
// Whether the character is an accent or sign that belongs to the letter before it.
bool IsCombiningMark(char32_t character);

std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);
// Ignores the case of ASCII letters only, as befits identifiers.
bool EqualsIgnoreCase(std::string_view a, std::string_view b);

// A byte that is not part of a valid sequence decodes to U+FFFD.
std::u32string DecodeUtf8(std::string_view text);
std::string EncodeUtf8(std::u32string_view characters);
void AppendUtf8(std::string& text, char32_t character);
size_t Utf8Length(std::string_view text);
// A piece of the text with start and count in characters, cut short at the end of the text.
std::string Utf8Substring(std::string_view text, size_t start, size_t count = std::string::npos);

// Each reads the whole text, allowing white space around it and a sign; nothing when malformed or out of range.
std::optional<int> ParseInt(std::string_view text);
std::optional<int64_t> ParseInt64(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);
// Reads "true" or "false" in any case.
std::optional<bool> ParseBool(std::string_view text);

}  // namespace engine
