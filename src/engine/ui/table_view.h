#pragma once

#include "engine/ui/scroll_view.h"

namespace engine {

class TableView;

// Base of the component at the top of a table's cell.
class TableViewCell : public Component {};

// What a table asks for its cells.
class TableViewDataSource {
 public:
  virtual ~TableViewDataSource() = default;
  virtual int CellCount() = 0;
  // The cell's length along the direction of scrolling.
  virtual float CellSize(int index) = 0;
  // Fills and answers the table's ReusableCell() or, if it has none, a new cell.
  virtual Ref<TableViewCell> CellAt(TableView& table, int index) = 0;
};

// A scroll view along one axis that holds only the cells in sight, and reuses the others.
class TableView : public ScrollView {
 public:
  // Also loads the table.
  void SetDataSource(Ref<TableViewDataSource> source);
  // Asks the source for everything again.
  void ReloadData();
  // A cell that has gone out of sight, switched on again; null if there is none.
  Ref<TableViewCell> ReusableCell();

 protected:
  void OnLateUpdate() override;

 private:
  int Axis() const { return horizontal ? 0 : 1; }
  void ShowCellsInSight();
  void Show(int index);
  void Recycle(int index);

  Ref<TableViewDataSource> _source;
  std::vector<float> _edges;  // Where each cell starts, and where the last ends.
  std::vector<Ref<TableViewCell>> _shown;
  std::vector<Ref<TableViewCell>> _spare;
};

}  // namespace engine
