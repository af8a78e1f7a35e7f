/*
 * Lays cells end to end along one axis and keeps objects only for those that overlap the viewport.
 * A reload turns the cell sizes into running edges, which set the content's length and later
 * decide what is in sight. Each late update, after the scroll view's own, switches off the cells
 * that have left and puts them in a spare list, from which the data source can draw when it is
 * asked for new ones.
 */
#include "engine/ui/table_view.h"

namespace engine {

void TableView::SetDataSource(Ref<TableViewDataSource> source) {
  _source = source;
  ReloadData();
}

void TableView::ReloadData() {
  for (int i = 0; i < static_cast<int>(_shown.size()); ++i) Recycle(i);
  // The table has no cells until the source, which may throw, has measured them all.
  _shown.clear();
  const int count = _source ? _source->CellCount() : 0;
  // Sizes 100, 50 and 80 give the edges 0, 100, 150 and 230: cell 1 spans 100 to 150, and the last
  // edge is the content's length.
  std::vector<float> edges{0};
  for (int i = 0; i < count; ++i) edges.push_back(edges.back() + _source->CellSize(i));
  _edges = std::move(edges);
  _shown.assign(_edges.size() - 1, nullptr);
  if (horizontal) {
    content->SetWidth(_edges.back());
  } else {
    content->SetHeight(_edges.back());
  }
  ShowCellsInSight();
}

Ref<TableViewCell> TableView::ReusableCell() {
  while (!_spare.empty()) {
    const Ref<TableViewCell> cell = _spare.back();
    _spare.pop_back();
    if (!cell) continue;
    cell->SetActive(true);
    return cell;
  }
  return nullptr;
}

void TableView::OnLateUpdate() {
  ScrollView::OnLateUpdate();
  ShowCellsInSight();
}

void TableView::ShowCellsInSight() {
  if (!_source) return;
  const float start = Offset()[Axis()];
  const float end = start + Viewport()->Size()[Axis()];
  const auto inSight = [&](int i) { return _edges[i + 1] > start && _edges[i] < end; };
  // Cells that left are recycled first, so that those entering in the same pass can reuse them.
  for (int i = 0; i < static_cast<int>(_shown.size()); ++i) {
    if (!inSight(i)) Recycle(i);
  }
  for (int i = 0; i < static_cast<int>(_shown.size()); ++i) {
    if (inSight(i) && !_shown[i]) Show(i);
  }
}

void TableView::Show(int index) {
  const Ref<TableViewCell> cell = _shown[index] = _source->CellAt(*this, index);
  if (!cell) return;
  cell->object->SetParent(content->object);
  cell->SetActive(true);
  const Ref<RectTransform> rect = cell->object->GetOrAddComponent<RectTransform>();
  if (horizontal) {
    rect->SetAnchors({0, 0}, {0, 1});
    rect->SetOffsets({_edges[index], 0}, {_edges[index + 1], 0});
  } else {
    // The cell hangs from the content's top edge, so edges 100 and 150 become offsets -100 and
    // -150, the farther one being the lower corner.
    rect->SetAnchors({0, 1}, {1, 1});
    rect->SetOffsets({0, -_edges[index + 1]}, {0, -_edges[index]});
  }
}

void TableView::Recycle(int index) {
  const Ref<TableViewCell> cell = std::exchange(_shown[index], nullptr);
  if (!cell) return;
  cell->SetActive(false);
  _spare.push_back(cell);
}

}  // namespace engine
