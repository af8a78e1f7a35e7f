#include "engine/ui/table_view.h"

namespace engine {

void TableView::SetDataSource(Ref<TableViewDataSource> source) {
  source_ = source;
  ReloadData();
}

void TableView::ReloadData() {
  for (int i = 0; i < static_cast<int>(shown_.size()); ++i) Recycle(i);
  // The table has no cells until the source, which may throw, has measured them all.
  shown_.clear();
  const int count = source_ ? source_->CellCount() : 0;
  std::vector<float> edges{0};
  for (int i = 0; i < count; ++i) edges.push_back(edges.back() + source_->CellSize(i));
  edges_ = std::move(edges);
  shown_.assign(edges_.size() - 1, nullptr);
  if (horizontal) {
    content->SetWidth(edges_.back());
  } else {
    content->SetHeight(edges_.back());
  }
  ShowCellsInSight();
}

Ref<TableViewCell> TableView::ReusableCell() {
  while (!spare_.empty()) {
    const Ref<TableViewCell> cell = spare_.back();
    spare_.pop_back();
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
  if (!source_) return;
  const float start = Offset()[Axis()];
  const float end = start + Viewport()->Size()[Axis()];
  const auto inSight = [&](int i) { return edges_[i + 1] > start && edges_[i] < end; };
  for (int i = 0; i < static_cast<int>(shown_.size()); ++i) {
    if (!inSight(i)) Recycle(i);
  }
  for (int i = 0; i < static_cast<int>(shown_.size()); ++i) {
    if (inSight(i) && !shown_[i]) Show(i);
  }
}

void TableView::Show(int index) {
  const Ref<TableViewCell> cell = shown_[index] = source_->CellAt(*this, index);
  if (!cell) return;
  cell->object->SetParent(content->object);
  cell->SetActive(true);
  const Ref<RectTransform> rect = cell->object->GetOrAddComponent<RectTransform>();
  if (horizontal) {
    rect->SetAnchors({0, 0}, {0, 1});
    rect->SetOffsets({edges_[index], 0}, {edges_[index + 1], 0});
  } else {
    rect->SetAnchors({0, 1}, {1, 1});
    rect->SetOffsets({0, -edges_[index + 1]}, {0, -edges_[index]});
  }
}

void TableView::Recycle(int index) {
  const Ref<TableViewCell> cell = std::exchange(shown_[index], nullptr);
  if (!cell) return;
  cell->SetActive(false);
  spare_.push_back(cell);
}

}  // namespace engine
