#pragma once

#include "game/prelude.h"

namespace game {

// Reads and writes the SDK's records as text.
struct JsonHelper {
  // Throws FormatError unless the text is a JSON object that fits the record.
  template <class Record>
  static Record getObjectFromJson(std::string_view text) {
    return FromJson<Record>(ParseObject(text));
  }
  template <class Record>
  static std::string getJSONFromObject(const Record& record) {
    return ToJson(record).Dump();
  }

  static Json ParseObject(std::string_view text) {
    Json json = Json::Parse(text);
    if (!json.IsObject()) throw FormatError("expected an object");
    return json;
  }

  // Reads a list of shared records; one that is unreadable is logged and left out.
  template <class Record>
  static std::vector<std::shared_ptr<const Record>> ReadEach(const Json& list) {
    std::vector<std::shared_ptr<const Record>> records;
    for (const Json& entry : list.Items()) {
      try {
        if (!entry.IsObject()) throw FormatError("expected an object");
        records.push_back(std::make_shared<Record>(FromJson<Record>(entry)));
      } catch (const FormatError& error) {
        LogError(fmt::format("[Nexaro] Skipping an unreadable {}: {}", TypeName(typeid(Record)), error.what()));
      }
    }
    return records;
  }
};

}  // namespace game
