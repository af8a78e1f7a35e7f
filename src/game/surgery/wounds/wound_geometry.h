#pragma once

#include "engine/graphics/mesh.h"
#include "game/prelude.h"

namespace engine {
class Camera;
}

namespace game {

// The vertex colours that mark the special places of a wound's meshes.
inline constexpr Color kYellowMarker{1, 1, 0, 1};
inline constexpr Color kRedMarker{1, 0, 0, 1};
inline constexpr Color kGreenMarker{0, 1, 0, 1};
inline constexpr Color kBlueMarker{0, 0, 1, 1};

// Of the thread that a stitch paints onto the skin.
inline constexpr Color kThreadColor{0.27f, 0, 0, 1};

bool HasMarker(const Mesh& mesh, int vertex, Color marker);
// The vertices of that colour, in order.
std::vector<int> MarkedVertices(const Mesh& mesh, Color marker);

// Two vertices of a triangle, the smaller index first.
struct MeshEdge {
  auto operator<=>(const MeshEdge&) const = default;

  int vertex1 = 0;
  int vertex2 = 0;
};

// The edges that belong to one triangle only, in order of appearance.
std::vector<MeshEdge> findBorders(std::span<const int> triangles);

// A smooth bump: 1 at the centre, 0 at the radius and beyond.
float BumpAt(float distance, float radius);
// The share of the remaining way that something this elastic covers in a frame. A long frame never overshoots.
float ElasticShare(float elasticity, float dt);

// The point itself, or the nearest one of the same depth that is on the screen.
Vec3 KeptOnScreen(const Camera& camera, Vec3 world);
// Moves a point that is off either side to beside the tool buttons. Its height stays: a tray may be above the screen.
Vec3 KeptWithinWidth(const Camera& camera, Vec3 world);

}  // namespace game
