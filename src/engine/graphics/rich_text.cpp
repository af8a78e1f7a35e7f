/*
 * Turns text with tags into plain text and the runs that say how each stretch of it looks. Parse
 * makes the bytes valid first, then walks over them once and hands what stands between < and > to
 * OpenTags, which keeps the values that are open. A run has to be described before the next tag is
 * applied, since applying it changes the state that describes the run. Offsets count bytes of the
 * stripped text, not of the source.
 */
#include "engine/graphics/rich_text.h"

#include "engine/base/fields.h"
#include "engine/base/slot.h"
#include "engine/base/text.h"

namespace engine {
namespace {

// The tags that are open at some point of a text.
class OpenTags {
 public:
  // Takes what stands between < and >; false if that is no tag.
  bool Apply(std::string_view tag) {
    const bool closes = tag.starts_with('/');
    if (closes) tag.remove_prefix(1);
    const std::size_t equals = tag.find('=');
    const std::string name = ToLower(tag.substr(0, equals));
    const std::string value = equals == std::string_view::npos ? "" : Trim(tag.substr(equals + 1), " \"'");

    if (name == "color") return closes ? Close(_colors) : Open(_colors, Slot<Palette>().Parse(value));
    if (name == "size") return closes ? Close(_sizes) : Open(_sizes, ParseFloat(value));
    // The length is checked because find looks for substrings: "iu" would match at 1, and an empty
    // name at 0, so that <> would count as a flag tag.
    const std::size_t flag = name.size() == 1 && value.empty() ? kFlags.find(name) : std::string_view::npos;
    if (flag == std::string_view::npos) return false;
    // Counted, so that in <b><b>x</b>y the y is still bold; the floor of 0 keeps a stray </b> from
    // cancelling a later <b>.
    _depths[flag] = std::max(0, _depths[flag] + (closes ? -1 : 1));
    return true;
  }

  RichText::Run RunOver(std::size_t begin, std::size_t end) const {
    return {begin,          end,           Innermost(_colors), Innermost(_sizes), _depths[0] > 0, _depths[1] > 0,
            _depths[2] > 0, _depths[3] > 0};
  }

 private:
  static constexpr std::string_view kFlags = "bius";

  // A value that cannot be read changes nothing, but still pairs with its closing tag.
  template <class T>
  static bool Open(std::vector<std::optional<T>>& stack, std::optional<T> value) {
    stack.push_back(value ? value : Innermost(stack));
    return true;
  }
  template <class T>
  static bool Close(std::vector<T>& stack) {
    if (!stack.empty()) stack.pop_back();
    return true;
  }
  template <class T>
  static std::optional<T> Innermost(const std::vector<std::optional<T>>& stack) {
    return stack.empty() ? std::nullopt : stack.back();
  }

  std::vector<std::optional<Color>> _colors;
  std::vector<std::optional<float>> _sizes;
  std::array<int, kFlags.size()> _depths{};
};

}  // namespace

RichText RichText::Parse(std::string_view source, bool readTags) {
  std::string valid = EncodeUtf8(DecodeUtf8(source));
  std::erase(valid, '\0');

  RichText result;
  OpenTags tags;
  std::size_t runBegin = 0;
  auto endRun = [&](const Run& run) {
    if (run.end > run.begin) result.runs.push_back(run);
    runBegin = run.end;
  };
  for (std::size_t at = 0; at < valid.size(); ++at) {
    // Stopping at either bracket leaves a lone < as text: in "1 < 2 <b>" the first one meets
    // another < before any >.
    const std::size_t close = readTags && valid[at] == '<' ? valid.find_first_of("<>", at + 1) : std::string::npos;
    if (close != std::string::npos && valid[close] == '>') {
      const Run before = tags.RunOver(runBegin, result.text.size());
      if (tags.Apply(std::string_view(valid).substr(at + 1, close - at - 1))) {
        endRun(before);
        at = close;
        continue;
      }
    }
    result.text += valid[at];
  }
  endRun(tags.RunOver(runBegin, result.text.size()));
  return result;
}

}  // namespace engine
