/*
 * Finds walking routes by A* over square cells that are marked free or blocked by a physics test.
 * Grid builds the cells and maps world points to them, while Pathfinding writes costs and parents
 * straight into those shared cells and reads the route back from them. These values outlive a
 * search, so a cell's cost counts only once the current search has opened it. LevelSector stands
 * apart and tests points against its box.
 */
#include "game/time_management/character/pathfinding.h"

#include "engine/base/numbers.h"
#include "engine/graphics/physics.h"

namespace game::nursery {

void Grid::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, ObstacleMask, gridWorldSize, nodeRadius);
}

void Grid::CreateGrid() {
  const float nodeDiameter = 2 * nodeRadius;
  gridSizeX = RoundHalfEvenToInt(gridWorldSize.x / nodeDiameter);
  gridSizeY = RoundHalfEvenToInt(gridWorldSize.y / nodeDiameter);
  const Vec2 bottomLeft = Vec2(object->WorldPosition()) - gridWorldSize / 2.0f;
  // Holds pointers into the cells, so it has to be emptied before they are rebuilt.
  FinalPath.clear();
  grid.clear();
  // Row by row, because At() finds a cell at y * gridSizeX + x.
  for (int y = 0; y < gridSizeY; ++y) {
    for (int x = 0; x < gridSizeX; ++x) {
      const Vec2 centre = bottomLeft + Vec2(x, y) * nodeDiameter + nodeRadius;
      grid.push_back({x, y, !Physics2D::OverlapCircle(centre, nodeRadius, ObstacleMask), centre});
    }
  }
}

// On a floor 10 wide with 10 cells, x = -5 gives cell 0, x = 5 gives cell 9, and x = 0 gives 4.5,
// which rounds to the even 4.
Grid::Node& Grid::NodeFromWorldPoint(Vec2 point) {
  const Vec2 fraction = (point + gridWorldSize / 2.0f) / gridWorldSize;
  return At(RoundHalfEvenToInt(Clamp01(fraction.x) * static_cast<float>(gridSizeX - 1)),
            RoundHalfEvenToInt(Clamp01(fraction.y) * static_cast<float>(gridSizeY - 1)));
}

std::vector<Grid::Node*> Grid::GetNeighbourNodes(const Node& node) {
  std::vector<Node*> neighbours;
  for (int x = std::max(node.gridX - 1, 0); x <= std::min(node.gridX + 1, gridSizeX - 1); ++x) {
    for (int y = std::max(node.gridY - 1, 0); y <= std::min(node.gridY + 1, gridSizeY - 1); ++y) {
      if (x != node.gridX || y != node.gridY) neighbours.push_back(&At(x, y));
    }
  }
  return neighbours;
}

int Pathfinding::GetManhattenDistance(const Grid::Node& a, const Grid::Node& b) {
  return std::abs(a.gridX - b.gridX) + std::abs(a.gridY - b.gridY);
}

std::vector<Vec2> Pathfinding::FindPath(Vec2 start, Vec2 target) {
  Grid& grid = *GridReference;
  grid.FinalPath.clear();
  Grid::Node& first = grid.NodeFromWorldPoint(start);
  Grid::Node& last = grid.NodeFromWorldPoint(target);
  // Left over from earlier searches, so it is reset. The old hCost does no harm, as this cell is
  // alone in the list.
  first.gCost = 0;
  std::vector<Grid::Node*> open{&first};
  std::unordered_set<const Grid::Node*> closed;
  while (!open.empty()) {
    // Of cells with an equal total, the one nearer to the target goes first.
    const auto best = std::ranges::min_element(
        open, {}, [](const Grid::Node* node) { return std::pair(node->FCost(), node->hCost); });
    Grid::Node* current = *best;
    open.erase(best);
    closed.insert(current);
    if (current == &last) return TraceBack(first, last);
    for (Grid::Node* neighbour : grid.GetNeighbourNodes(*current)) {
      if (!neighbour->IsWall || closed.contains(neighbour)) continue;
      // A diagonal step costs 2, as much as two straight ones. The estimate therefore never
      // exceeds the real cost, and closed cells need no second look.
      const int cost = current->gCost + GetManhattenDistance(*current, *neighbour);
      const bool isOpen = Holds(open, neighbour);
      if (isOpen && cost >= neighbour->gCost) continue;
      neighbour->gCost = cost;
      neighbour->hCost = GetManhattenDistance(*neighbour, last);
      neighbour->parent = current;
      if (!isOpen) open.push_back(neighbour);
    }
  }
  return {};
}

// The start's own cell is left out, so a start and target in the same cell give an empty list.
std::vector<Vec2> Pathfinding::TraceBack(const Grid::Node& start, Grid::Node& target) {
  std::vector<Grid::Node*>& path = GridReference->FinalPath;
  for (Grid::Node* node = &target; node != &start; node = node->parent) path.push_back(node);
  std::ranges::reverse(path);
  std::vector<Vec2> points;
  for (const Grid::Node* node : path) points.push_back(node->Position);
  return points;
}

void LevelSector::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, neighbouringSectors);
}

void LevelSector::OnCreate() { myCollider = GetComponent<BoxCollider2D>(); }

bool LevelSector::ContainsPosition(Vec2 point) const { return myCollider->WorldBounds().Contains(point); }

}  // namespace game::nursery
