#pragma once

#include "engine/graphics/layer_mask.h"
#include "game/prelude.h"

namespace engine {
class BoxCollider2D;
}  // namespace engine

namespace game::nursery {

// The floor as square cells, tested once against the furniture. Its object must stand at the origin.
class Grid : public Component {
 public:
  struct Node {
    int FCost() const { return gCost + hCost; }

    int gridX = 0, gridY = 0;
    // True where the cell can be walked on.
    bool IsWall = false;
    Vec2 Position{0};
    Node* parent = nullptr;
    int gCost = 0, hCost = 0;
  };

  void Describe(Fields& fields) override;
  void CreateGrid();
  // A point outside the floor gives a border cell.
  Node& NodeFromWorldPoint(Vec2 point);
  std::vector<Node*> GetNeighbourNodes(const Node& node);
  Node& At(int x, int y) { return grid.at(y * gridSizeX + x); }

  LayerMask ObstacleMask;
  Vec2 gridWorldSize{1};
  float nodeRadius = 0.5f;
  int gridSizeX = 0, gridSizeY = 0;
  std::vector<Node*> FinalPath;

 private:
  void OnStart() override { CreateGrid(); }

  std::vector<Node> grid;
};

// Finds ways across the grid of its object, by A*.
class Pathfinding : public Component {
 public:
  // The centres of the cells after the start's, up to the target's; empty if there is no way.
  std::vector<Vec2> FindPath(Vec2 start, Vec2 target);
  static int GetManhattenDistance(const Grid::Node& a, const Grid::Node& b);

 private:
  void OnCreate() override { GridReference = GetComponent<Grid>(); }
  std::vector<Vec2> TraceBack(const Grid::Node& start, Grid::Node& target);

  Ref<Grid> GridReference;
};

// An area of the floor, given by its box collider.
class LevelSector : public Component {
 public:
  void Describe(Fields& fields) override;
  bool ContainsPosition(Vec2 point) const;

  std::vector<Ref<LevelSector>> neighbouringSectors;

 private:
  void OnCreate() override;

  Ref<BoxCollider2D> myCollider;
};

}  // namespace game::nursery
