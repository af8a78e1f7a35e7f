/*
 * Turns layout rules and a list of items into size extents and rectangles for rows, columns, pages
 * and grids. Widths come first, because an item's height is asked for at the width it gets:
 * `Height` and `Arrange` measure widths, shape the grid, work out the horizontal spans and only
 * then ask for heights. `Spans` serves both axes: along the run it shares out the room and lines
 * the items up, otherwise it fits each item into a track. Lengths include margins until an item is
 * measured, limited or given its final rectangle.
 */
#include "engine/ui/arrangement.h"

namespace engine {
namespace {

// Sums of measured lengths come back slightly short after padding was added and taken off again.
constexpr float kSlack = 0.01f;

float Sum(const std::vector<float>& lengths) { return std::accumulate(lengths.begin(), lengths.end(), 0.0f); }

// Rounds up, so 7 items by 3 give (7 + 2) / 3 = 3 lines. `by` must be above zero.
int DivideUp(size_t count, int by) { return (static_cast<int>(count) + by - 1) / by; }

}  // namespace

Extent Arrangement::Width() const {
  const std::vector<Extent> widths = Widths();
  const float padding = _rules.padding.Along(0);
  if (_rules.direction != LayoutDirection::Grid || _items.empty()) return Combine(0, widths) + padding;

  const Extent cell = CellWidth(widths);
  const auto across = [&](float width, int count) { return width * count + Gaps(0, count) + padding; };
  // A fixed number of rows settles the number of columns, so the width has no range: 7 items in 3
  // rows need 3 columns.
  if (_rules.rows > 0) return Extent::Exactly(across(cell.natural, DivideUp(_items.size(), _rules.rows)));
  // Without a fixed column count the grid can do with a single column, but would like all items
  // side by side.
  const int fewest = std::max(_rules.columns, 1);
  const int most = _rules.columns > 0 ? _rules.columns : static_cast<int>(_items.size());
  return {across(cell.least, fewest), across(cell.snug, fewest), across(cell.natural, most)};
}

Extent Arrangement::Height(float width) const {
  const float room = width - _rules.padding.Along(0);
  const std::vector<Extent> widths = Widths();
  const GridShape grid = ShapeGrid(room, widths);
  const std::vector<Extent> heights = Heights(Spans(0, room, widths, grid));
  if (_rules.direction != LayoutDirection::Grid || _items.empty()) return Combine(1, heights) + _rules.padding.Along(1);
  return Extent::Exactly(Sum(RowHeights(grid, heights)) + Gaps(1, grid.rows) + _rules.padding.Along(1));
}

std::vector<Rect> Arrangement::Arrange(Vec2 size) const {
  const Vec2 room = size - Vec2(_rules.padding.Along(0), _rules.padding.Along(1));
  const std::vector<Extent> widths = Widths();
  const GridShape grid = ShapeGrid(room.x, widths);
  const std::vector<Span> xs = Spans(0, room.x, widths, grid);
  const std::vector<Span> ys = Spans(1, room.y, Heights(xs), grid);

  std::vector<Rect> rects;
  for (size_t i = 0; i < _items.size(); ++i) {
    const Insets& margin = _items[i]->margin;
    // Each page lies one full width, padding included, to the right of the one before: at a width
    // of 300 the third is moved by 600.
    const float page = _rules.direction == LayoutDirection::Pages ? size.x * i : 0;
    rects.push_back({page + _rules.padding.left + xs[i].start + margin.left,
                     _rules.padding.top + ys[i].start + margin.top, std::max(0.0f, xs[i].length - margin.Along(0)),
                     std::max(0.0f, ys[i].length - margin.Along(1))});
  }
  return rects;
}

bool Arrangement::RunsAlong(int axis) const {
  return _rules.direction == (axis == 0 ? LayoutDirection::Row : LayoutDirection::Column);
}

Align Arrangement::AlignAlong(int axis) const {
  const Align given = axis == 0 ? _rules.align : _rules.valign;
  if (given != Align::Auto) return given;
  // Auto packs items at the start of the run, centres them across a row and stretches them in the
  // other cases.
  if (RunsAlong(axis)) return Align::Start;
  return _rules.direction == LayoutDirection::Row ? Align::Center : Align::Stretch;
}

// The test also keeps an unsigned count of zero from wrapping round in `count - 1`.
float Arrangement::Gaps(int axis, size_t count) const { return count > 1 ? _rules.gap[axis] * (count - 1) : 0; }

std::vector<Extent> Arrangement::Widths() const {
  std::vector<Extent> widths;
  for (RectTransform* item : _items) widths.push_back(item->WidthExtent() + item->margin.Along(0));
  return widths;
}

std::vector<Extent> Arrangement::Heights(const std::vector<Span>& across) const {
  std::vector<Extent> heights;
  for (size_t i = 0; i < _items.size(); ++i) {
    const Insets& margin = _items[i]->margin;
    // The spans include margins, but an item is measured without them. A margin wider than its
    // span leaves a width of zero, not a negative one.
    heights.push_back(_items[i]->HeightExtent(std::max(0.0f, across[i].length - margin.Along(0))) + margin.Along(1));
  }
  return heights;
}

// Adds up along the run and takes the largest across it. Grids and pages run along neither axis,
// so they get the largest on both.
Extent Arrangement::Combine(int axis, const std::vector<Extent>& extents) const {
  Extent total;
  for (const Extent& extent : extents) total = RunsAlong(axis) ? total + extent : total.Max(extent);
  return RunsAlong(axis) ? total + Gaps(axis, extents.size()) : total;
}

std::vector<Arrangement::Span> Arrangement::Spans(int axis, float room, const std::vector<Extent>& extents,
                                                  const GridShape& grid) const {
  if (RunsAlong(axis)) return LineUp(axis, room, ShareOut(axis, room, extents), AlignAlong(axis));

  std::vector<Span> tracks{{0, room}};
  if (_rules.direction == LayoutDirection::Grid) {
    std::vector<float> lengths =
        axis == 0 ? std::vector<float>(grid.columns, grid.cellWidth) : RowHeights(grid, extents);
    Align align = axis == 0 ? _rules.align : _rules.valign;
    // Stretching replaces the measured tracks with equal shares of the room: 3 columns in 320 with
    // gaps of 10 get 100 each.
    if (align == Align::Stretch) std::ranges::fill(lengths, (room - Gaps(axis, lengths.size())) / lengths.size());
    // With no row count set, Auto centres the columns and keeps the rows at the top. With one set,
    // it keeps the columns at the left and centres the rows.
    if (align == Align::Auto) align = (axis == 0) == (_rules.rows == 0) ? Align::Center : Align::Start;
    tracks = LineUp(axis, room, lengths, align);
  }
  std::vector<Span> spans;
  for (size_t i = 0; i < _items.size(); ++i) {
    spans.push_back(FitInto(*_items[i], axis, tracks[TrackOf(i, axis, grid)], extents[i]));
  }
  return spans;
}

// Places one item in room that it has to itself. A parent of no size is only a point to hang things on.
Arrangement::Span Arrangement::FitInto(const RectTransform& item, int axis, Span room, const Extent& extent) const {
  Align align = item.self;
  if (align == Align::Auto) align = _rules.direction == LayoutDirection::Grid ? Align::Stretch : AlignAlong(axis);
  const Length& given = item.LengthAlong(axis);
  const float margin = item.margin.Along(axis);

  float length = extent.natural;
  // A fixed length keeps its measure even where it overflows, and a room of zero does not squash
  // what hangs in it.
  if (given.kind != Length::Kind::Fixed && room.length > 0) {
    if (given.kind == Length::Kind::Percent) {
      length = room.length * given.value / 100;
    } else if (align == Align::Stretch && given.kind == Length::Kind::Auto) {
      length = room.length;
    } else {
      length = std::min(length, room.length + kSlack);
    }
    // The limits are for the item itself, so the margin comes off before and goes back on after.
    length = item.Limit(axis, length - margin) + margin;
  }
  return {room.start + (room.length - length) * ShareBefore(align), length};
}

// Divides a row or column. Items that grow give way first; then text wraps and lists scroll; last, things shrink.
std::vector<float> Arrangement::ShareOut(int axis, float room, std::vector<Extent> extents) const {
  room -= Gaps(axis, _items.size());
  Extent total;
  float withGrowersSnug = 0;
  for (size_t i = 0; i < _items.size(); ++i) {
    const Length& given = _items[i]->LengthAlong(axis);
    // A percentage counts from the room left after the gaps. Its extents are all equal, so it does
    // not give way below.
    if (given.kind == Length::Kind::Percent) extents[i] = Extent::Exactly(room * given.value / 100);
    total = total + extents[i];
    withGrowersSnug += _items[i]->grow > 0 ? extents[i].snug : extents[i].natural;
  }

  std::vector<float> lengths;
  for (size_t i = 0; i < _items.size(); ++i) {
    const Extent& extent = extents[i];
    const float wanted = _items[i]->grow > 0 ? extent.snug : extent.natural;
    // Take a label of 20 least, 60 snug, 100 natural and a grower of 10, 40, 80. Room 200 gives
    // 100 and 80, and `Grow` adds the other 20. Room 150 gives 100 and 40 before growing. Room 120
    // lies halfway between all snug (100) and only growers snug (140), giving 80 and 40. Room 65
    // lies halfway between least (30) and snug (100), giving 40 and 25.
    if (total.natural <= room + kSlack) {
      lengths.push_back(extent.natural);
    } else if (withGrowersSnug <= room + kSlack) {
      lengths.push_back(wanted);
    } else if (total.snug <= room) {
      // The cases already ruled out keep the divisor above zero, here and in the next case, so
      // their order matters.
      lengths.push_back(std::lerp(extent.snug, wanted, (room - total.snug) / (withGrowersSnug - total.snug)));
    } else if (total.least < room) {
      lengths.push_back(std::lerp(extent.least, extent.snug, (room - total.least) / (total.snug - total.least)));
    } else {
      // Nothing goes below its least length, so from here on the items may overflow the room.
      lengths.push_back(extent.least);
    }
  }
  Grow(axis, room, lengths);
  return lengths;
}

// Makes the growing items' lengths proportional to their shares, as far as what each already has and may have allows.
void Arrangement::Grow(int axis, float room, std::vector<float>& lengths) const {
  std::vector<size_t> growing;
  for (size_t i = 0; i < _items.size(); ++i) {
    if (_items[i]->grow > 0) growing.push_back(i);
  }
  // Each pass either returns or takes an item out, so the loop ends. With equal shares, room 330
  // and lengths 200, 50 and 20, each is offered 110; the first has more and keeps its 200. The
  // other two then divide the remaining 130 into 65 each.
  while (!growing.empty()) {
    float shared = room - Sum(lengths);
    if (shared <= 0) return;
    float shares = 0;
    for (size_t i : growing) {
      shared += lengths[i];
      shares += _items[i]->grow;
    }
    const auto offered = [&](size_t i) { return shared * _items[i]->grow / shares; };
    const auto most = [&](size_t i) { return _items[i]->maxSize[axis] + _items[i]->margin.Along(axis); };

    if (std::erase_if(growing, [&](size_t i) { return lengths[i] > offered(i); }) > 0) continue;
    const auto capped = std::ranges::find_if(growing, [&](size_t i) { return offered(i) > most(i); });
    if (capped == growing.end()) {
      for (size_t i : growing) lengths[i] = offered(i);
      return;
    }
    // The capped item now counts as taken room, so the next pass offers the others what it could
    // not use.
    lengths[*capped] = most(*capped);
    growing.erase(capped);
  }
}

std::vector<Arrangement::Span> Arrangement::LineUp(int axis, float room, const std::vector<float>& lengths,
                                                   Align align) const {
  const float spare = room - Sum(lengths) - Gaps(axis, lengths.size());
  const float count = static_cast<float>(lengths.size());
  // Three lengths of 50 with gaps of 10 in room 230 leave 60 spare. Between adds 30 to each gap,
  // for starts at 0, 90 and 180; Stretch adds 20 to each length, for starts at 0, 80 and 160.
  const float extraGap = align == Align::Between && count > 1 ? std::max(0.0f, spare) / (count - 1) : 0;
  const float extraLength = align == Align::Stretch ? std::max(0.0f, spare) / count : 0;
  // Spare is not held at zero here, so a line too long for its room starts before it.
  float start = align == Align::Center || align == Align::End ? spare * ShareBefore(align) : 0;

  std::vector<Span> spans;
  for (float length : lengths) {
    spans.push_back({start, length + extraLength});
    start += length + extraLength + _rules.gap[axis] + extraGap;
  }
  return spans;
}

Arrangement::GridShape Arrangement::ShapeGrid(float room, const std::vector<Extent>& widths) const {
  if (_rules.direction != LayoutDirection::Grid || _items.empty()) return {};
  GridShape grid{.cellWidth = CellWidth(widths).natural};
  if (_rules.rows > 0) {
    // Fewer items than rows leave no empty rows: 2 items with 3 rows set make 2 rows and 1 column.
    grid.rows = std::min(_rules.rows, static_cast<int>(_items.size()));
    grid.columns = DivideUp(_items.size(), grid.rows);
    return grid;
  }

  if (_rules.columns > 0) {
    grid.columns = _rules.columns;
    if (_rules.cell.x <= 0) grid.cellWidth = (room - Gaps(0, grid.columns)) / grid.columns;
  } else {
    if (_rules.cell.x <= 0) grid.cellWidth = std::min(grid.cellWidth, room);
    // The last column has no gap after it, so one gap is added to the room: cells of 100 with gaps
    // of 10 fit (320 + 10) / 110 = 3 times in 320. The minimum step guards the division.
    const float step = std::max(1.0f, grid.cellWidth + _rules.gap.x);
    grid.columns = std::max(1, static_cast<int>((room + _rules.gap.x + kSlack) / step));
  }
  // Empty columns would push a few items off centre. Auto does not come here, so it centres the
  // full set of columns instead.
  if (_rules.align == Align::Center) grid.columns = std::min(grid.columns, static_cast<int>(_items.size()));
  grid.rows = DivideUp(_items.size(), grid.columns);
  return grid;
}

Extent Arrangement::CellWidth(const std::vector<Extent>& widths) const {
  return _rules.cell.x > 0 ? Extent::Exactly(_rules.cell.x) : Combine(0, widths);
}

std::vector<float> Arrangement::RowHeights(const GridShape& grid, const std::vector<Extent>& heights) const {
  std::vector<float> rows(grid.rows, _rules.cell.y);
  if (_rules.cell.y > 0) return rows;
  for (size_t i = 0; i < _items.size(); ++i) {
    float& row = rows[TrackOf(i, 1, grid)];
    // Without a fixed cell height, each row is as tall as its tallest item.
    row = std::max(row, heights[i].natural);
  }
  return rows;
}

// The column or row of the grid that an item is in.
int Arrangement::TrackOf(size_t item, int axis, const GridShape& grid) const {
  if (_rules.direction != LayoutDirection::Grid) return 0;
  const int index = static_cast<int>(item);
  // A fixed row count fills column by column, otherwise items fill row by row. Item 5 is in column
  // 1, row 2 with 3 rows, but in column 2, row 1 with 3 columns.
  if (_rules.rows > 0) return axis == 0 ? index / grid.rows : index % grid.rows;
  return axis == 0 ? index % grid.columns : index / grid.columns;
}

}  // namespace engine
