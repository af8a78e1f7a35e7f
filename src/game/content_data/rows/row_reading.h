#pragma once

#include "game/content_data/rows/rows_fwd.h"

namespace game {

// Hears what becomes of each row while a table is read. This one logs the rows that are skipped.
class RowContext : public FieldContext {
 public:
  explicit RowContext(std::string file) : _file(std::move(file)) {}

  // Calls `read` for each row of a list. An item {"defaults": {...}, "rows": [...]} stands for its rows, each
  // starting from the defaults. A row for which `read` throws is reported and skipped.
  void ReadRows(const Json& list, const std::function<void(const Json& row)>& read);
  // Told of each row that was read; `fields` gives all of its fields under their exact names.
  virtual void RowRead(const std::type_info& type, const std::function<Json()>& fields) {}
  virtual void Problem(std::string_view reason);

 protected:
  // The file, and the id of the row being read.
  std::string Where() const;

 private:
  void ReadGroup(const Json& list, const Json& defaults, const std::function<void(const Json& row)>& read);

  std::string _file;
  const Json* _row = nullptr;
};

}  // namespace game

// Reading appends, which is how the files of one table are merged.
template <class Row>
struct engine::Codec<game::RowList<Row>> {
  static void Read(const Json& json, game::RowList<Row>& rows, FieldContext& outer) {
    game::RowContext remote("GameData");
    auto* given = dynamic_cast<game::RowContext*>(&outer);
    game::RowContext& context = given ? *given : remote;
    context.ReadRows(json, [&](const Json& item) {
      auto row = std::make_shared<Row>();
      Codec<Row>::Read(item, *row, context);
      context.RowRead(typeid(Row), [&] { return ToJson(*row); });
      rows.push_back(std::move(row));
    });
  }
  static Json Write(const game::RowList<Row>& rows, FieldContext& context) {
    Json items = Json::Array();
    for (const auto& row : rows) items.Push(Codec<Row>::Write(*row, context));
    return items;
  }
};
