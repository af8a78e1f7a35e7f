/*
 * Stateless helpers for wound meshes and for points seen by a camera. The mesh part compares
 * vertex colours with a marker and finds open edges by counting them. Two pure curves shape a bump
 * and an elastic step, and the camera part projects a point, clamps it and projects it back at the
 * same depth.
 */
#include "game/surgery/wounds/wound_geometry.h"

#include "engine/base/numbers.h"
#include "engine/graphics/camera.h"
#include "game/surgery/surgery_types.h"

namespace game {

bool HasMarker(const Mesh& mesh, int vertex, Color marker) {
  if (vertex >= std::ssize(mesh.colors)) return false;
  const Color& color = mesh.colors[vertex];
  return IsZero(Vec4(color.r - marker.r, color.g - marker.g, color.b - marker.b, color.a - marker.a));
}

std::vector<int> MarkedVertices(const Mesh& mesh, Color marker) {
  std::vector<int> marked;
  for (int vertex = 0; vertex < mesh.VertexCount(); ++vertex) {
    if (HasMarker(mesh, vertex, marker)) marked.push_back(vertex);
  }
  return marked;
}

// The smaller index goes first, so neighbouring triangles yield the same key whichever way they
// run. Triangles 0,1,2 and 2,1,3 count edge 1-2 twice, which removes both entries and leaves 0-1,
// 0-2, 2-3 and 1-3.
std::vector<MeshEdge> findBorders(std::span<const int> triangles) {
  std::vector<MeshEdge> edges;
  std::map<MeshEdge, int> uses;
  for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
    const int a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
    for (const auto& [from, to] : {std::pair(a, b), std::pair(a, c), std::pair(b, c)}) {
      edges.push_back({std::min(from, to), std::max(from, to)});
      ++uses[edges.back()];
    }
  }
  std::erase_if(edges, [&](const MeshEdge& edge) { return uses[edge] > 1; });
  return edges;
}

// Half a sine wave: half way to the radius the result is 0.5. A radius of zero or less gives 0 and
// avoids the division.
float BumpAt(float distance, float radius) {
  if (radius <= 0 || distance > radius) return 0;
  return (std::sin((distance / radius + 0.5f) * kPi) + 1) * 0.5f;
}

// With elasticity 4, a frame of 1/60 s covers a quarter of the way. Zero or less covers it at
// once.
float ElasticShare(float elasticity, float dt) { return elasticity > 0 ? std::min(1.0f, 60 * dt / elasticity) : 1; }

Vec3 KeptOnScreen(const Camera& camera, Vec3 world) {
  const Vec3 seen = camera.WorldToScreenPoint(world);
  const Vec2 inside = glm::clamp(Vec2(seen), camera.PixelRect().Min(), camera.PixelRect().Max());
  return inside == Vec2(seen) ? world : camera.ScreenToWorldPoint({inside, seen.z});
}

Vec3 KeptWithinWidth(const Camera& camera, Vec3 world) {
  const Vec3 seen = camera.WorldToViewportPoint(world);
  if (seen.x >= 0 && seen.x <= 1) return world;
  constexpr float kClearOfButtons = 0.2f;
  // The clamp is tighter than the test above: 1.3 lands at 0.8, while 0.9 was returned untouched.
  return camera.ViewportToWorldPoint({Clamp(seen.x, kClearOfButtons, 1 - kClearOfButtons), seen.y, seen.z});
}

}  // namespace game
