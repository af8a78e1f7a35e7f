/*
 * Hands the serialized profile to the SDK's private game state and reads it back. Loading picks
 * its source, the preference or the backend copy, and passes the text through Unescape, which
 * copies the plain stretches and leaves each escape to AppendEscaped. The readers beneath it share
 * one convention: they take the remaining text by reference and cut off what they have used.
 */
#include "game/backend_bridge/consistency/game_state.h"

#include "engine/base/text.h"
#include "engine/storage/preferences.h"
#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

constexpr std::string_view kOverrideKey = "_profileToLoad";
// Paired by position with kControlCharacters, so both must keep the same length and order.
constexpr std::string_view kControlLetters = "nrtfvae";
constexpr std::string_view kControlCharacters = "\n\r\t\f\v\a\x1b";

// Reads between `least` and `most` digits off the front of the text.
std::optional<char32_t> TakeNumber(std::string_view& text, int base, size_t least, size_t most) {
  unsigned value = 0;
  const std::string_view digits = text.substr(0, most);
  const auto length =
      static_cast<size_t>(std::from_chars(digits.begin(), digits.end(), value, base).ptr - digits.begin());
  // Nothing is consumed on failure, so the caller can still read the same text in another way.
  if (length < least) return std::nullopt;
  text.remove_prefix(length);
  return value;
}

// Reads the digits of a \u escape, joining the two halves of a surrogate pair.
std::optional<char32_t> TakeUnicode(std::string_view& text) {
  const auto code = TakeNumber(text, 16, 4, 4);
  if (!code || *code < 0xD800 || *code > 0xDFFF) return code;
  if (*code < 0xDC00 && text.starts_with("\\u")) {
    std::string_view rest = text.substr(2);
    if (const auto low = TakeNumber(rest, 16, 4, 4); low && *low >= 0xDC00 && *low <= 0xDFFF) {
      text = rest;
      return 0x10000 + ((*code - 0xD800) << 10) + (*low - 0xDC00);
    }
  }
  return U'\uFFFD';
}

// Reads what follows a backslash.
void AppendEscaped(std::string& result, std::string_view& text) {
  // Octal values are cut to one byte: \101 is 65, the letter A, and \777 becomes 255.
  if (const auto octal = TakeNumber(text, 8, 1, 3)) return AppendUtf8(result, *octal & 0xFF);
  // Needs at least one character, which the loop condition in Unescape ensures.
  const char letter = text.front();
  text.remove_prefix(1);
  std::optional<char32_t> code;
  if (const size_t control = kControlLetters.find(letter); control != std::string_view::npos) {
    code = kControlCharacters[control];
  } else if (letter == 'x') {
    code = TakeNumber(text, 16, 2, 2);
  } else if (letter == 'u') {
    code = TakeUnicode(text);
  } else if (letter == 'c' && !text.empty() && (text.front() | 0x20) >= 'a' && (text.front() | 0x20) <= 'z') {
    // The low five bits are the same for both letter cases: \cJ and \cj both give 10.
    code = text.front() & 0x1F;
    text.remove_prefix(1);
  }
  if (code) {
    AppendUtf8(result, *code);
  } else {
    result += letter;
  }
}

}  // namespace

void GameState::SaveProfile(std::string_view serializedData) {
  Nexaro::Instance()->SetPrivateGameState(serializedData);
}

std::string GameState::LoadProfile() {
  const std::string replacement = Preferences::GetString(kOverrideKey);
  if (replacement.empty()) return Unescape(Nexaro::Instance()->GetPrivateGameState());
  Preferences::DeleteKey(kOverrideKey);
  return Unescape(replacement);
}

std::string GameState::Unescape(std::string_view text) {
  std::string result;
  // A backslash at the very end escapes nothing, and stays.
  for (size_t backslash = 0; (backslash = text.find('\\')) != text.npos && backslash + 1 < text.size();) {
    result += text.substr(0, backslash);
    text.remove_prefix(backslash + 1);
    AppendEscaped(result, text);
  }
  return result += text;
}

}  // namespace game
