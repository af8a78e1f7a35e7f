/*
 * Turns JSON text into a Json tree from the events of the library's SAX parser. Containers wait on
 * a stack until they are closed; each finished value goes through Add into the container on top,
 * or into `result` when none is open. A callback that answers false stops the parse, and Parse
 * then throws with the text in `error`.
 */
#include <nlohmann/json.hpp>

#include "engine/base/json.h"

namespace engine {
namespace {

// Builds a Json from the parser's notices, whose names the library fixes.
class TreeBuilder {
 public:
  bool null() { return Add(nullptr); }
  bool boolean(bool value) { return Add(value); }
  bool number_integer(int64_t value) { return Add(value); }
  bool number_unsigned(uint64_t value) {
    // 9223372036854775808 is one too many for int64_t and becomes a double.
    return std::in_range<int64_t>(value) ? Add(static_cast<int64_t>(value)) : Add(static_cast<double>(value));
  }
  bool number_float(double value, const std::string&) { return Add(value); }
  bool string(std::string& value) { return Add(std::move(value)); }
  bool binary(nlohmann::json::binary_t&) { return false; }
  bool start_object(size_t) { return Open(Json::Object()); }
  bool start_array(size_t) { return Open(Json::Array()); }
  bool end_object() { return Close(); }
  bool end_array() { return Close(); }
  bool key(std::string& name) {
    // The value stays null until the next Add fills the last member.
    _open.back().Members().push_back({std::move(name), {}});
    return true;
  }
  bool parse_error(size_t, const std::string&, const nlohmann::json::exception& exception) {
    const std::string_view message = exception.what();
    // Drops the library's prefix, so the message starts at the line number if it has one.
    const size_t line = message.find("line ");
    error = message.substr(line == message.npos ? 0 : line, 300);
    return false;
  }

  Json result;
  // Stands unless parse_error replaces it, since Open refuses without giving a reason.
  std::string error = "values are nested too deeply";

 private:
  // Whatever walks a value does so by recursion.
  static constexpr size_t kMaxDepth = 128;

  bool Add(Json value) {
    if (_open.empty()) {
      result = std::move(value);
    } else if (_open.back().IsArray()) {
      _open.back().Push(std::move(value));
    } else {
      _open.back().Members().back().value = std::move(value);
    }
    return true;
  }
  bool Open(Json container) {
    _open.push_back(std::move(container));
    // The 129th open container ends the parse.
    return _open.size() <= kMaxDepth;
  }
  bool Close() {
    Json container = std::move(_open.back());
    _open.pop_back();
    return Add(std::move(container));
  }

  std::vector<Json> _open;
};

}  // namespace

Json Json::Parse(std::string_view text) {
  TreeBuilder builder;
  if (!nlohmann::json::sax_parse(text, &builder, nlohmann::json::input_format_t::json, /*strict=*/true,
                                 /*ignore_comments=*/true)) {
    throw FormatError(builder.error);
  }
  return std::move(builder.result);
}

}  // namespace engine
