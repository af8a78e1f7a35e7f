/*
 * Finds which colliders a ray, point or circle touches by testing the enabled ones in turn.
 * Colliders join a roster when enabled and leave it when disabled; the static queries walk that
 * roster, drop objects by layer and visibility, and ask each remaining shape for its own answer.
 * Boxes and meshes share one triangle test on world-space corners, while flat boxes are compared
 * in x and y alone. Corners are transformed anew for each query, so a moved object is hit where it
 * now stands.
 */
#include "engine/graphics/physics.h"

#include "engine/graphics/mesh_renderer.h"
#include "engine/graphics/roster.h"

namespace engine {
namespace {

// Where a ray meets a triangle: its distance, and the weights of the second and third corners.
struct Crossing {
  float distance;
  float second;
  float third;
};

// Solves for the distance and both weights with shared cross products. The determinant's sign is
// not tested, so a triangle is hit from either side. The distance counts lengths of the ray's
// direction, which makes it a world length only if that direction is a unit vector.
std::optional<Crossing> Cross(const Ray& ray, Vec3 a, Vec3 b, Vec3 c) {
  // A ray through a shared edge must not slip between the two triangles.
  constexpr float kEdgeSlack = 1e-4f;
  const Vec3 side = glm::cross(ray.direction, c - a);
  const float determinant = glm::dot(b - a, side);
  // Zero means that the ray runs parallel to the triangle or that the triangle has no area; there
  // is nothing to divide by.
  if (determinant == 0) return std::nullopt;
  const Vec3 fromCorner = ray.origin - a;
  const Vec3 rise = glm::cross(fromCorner, b - a);
  const Crossing crossing{glm::dot(c - a, rise) / determinant, glm::dot(fromCorner, side) / determinant,
                          glm::dot(ray.direction, rise) / determinant};
  const bool inside = crossing.second >= -kEdgeSlack && crossing.third >= -kEdgeSlack &&
                      crossing.second + crossing.third <= 1 + kEdgeSlack;
  return inside && crossing.distance >= 0 ? std::optional(crossing) : std::nullopt;
}

// The nearest hit on a mesh. The mesh is moved and not the ray, since a flattened transform has no inverse.
std::optional<RaycastHit> Cast(const Ray& ray, const Mesh& mesh, const Mat4& localToWorld) {
  std::vector<Vec3> world;
  world.reserve(mesh.vertices.size());
  for (const Vec3& vertex : mesh.vertices) world.emplace_back(localToWorld * Vec4(vertex, 1));

  std::optional<RaycastHit> nearest;
  mesh.ForEachTriangle([&](int triangle, int a, int b, int c) {
    const std::optional<Crossing> crossing = Cross(ray, world[a], world[b], world[c]);
    if (!crossing || (nearest && nearest->distance <= crossing->distance)) return;
    nearest = {.point = ray.GetPoint(crossing->distance), .distance = crossing->distance, .triangleIndex = triangle};
    // Without a coordinate for every vertex the hit keeps its zero default, since the indices
    // below could run past the end of the uv list.
    if (mesh.uv.size() < world.size()) return;
    nearest->textureCoord =
        mesh.uv[a] + (mesh.uv[b] - mesh.uv[a]) * crossing->second + (mesh.uv[c] - mesh.uv[a]) * crossing->third;
  });
  return nearest;
}

bool CanBePicked(const Component& collider, LayerMask layers) {
  return layers.Contains(collider.object->layer) && collider.object->IsShown();
}

}  // namespace

void Collider::OnEnable() { Roster<Collider>::Join(this); }

void Collider::OnDisable() { Roster<Collider>::Leave(this); }

void BoxCollider::Describe(Fields& fields) {
  Collider::Describe(fields);
  FIELDS(fields, center, size);
}

std::optional<RaycastHit> BoxCollider::Raycast(const Ray& ray) {
  Mesh box;
  for (int corner = 0; corner < 8; ++corner) {
    // The bits of the number choose the side on x, y and z: corner 5 is binary 101, so with center
    // 0 and size 2 it lies at (1, -1, 1).
    box.vertices.push_back(center + size * (Vec3(corner & 1, corner >> 1 & 1, corner >> 2) - 0.5f));
  }
  // Two triangles for each of the six faces. Their winding is mixed, which does not matter because
  // Cross accepts both sides.
  box.subMeshes = {
      {0, 1, 3, 0, 3, 2, 4, 5, 7, 4, 7, 6, 0, 1, 5, 0, 5, 4, 2, 3, 7, 2, 7, 6, 0, 2, 6, 0, 6, 4, 1, 3, 7, 1, 7, 5}};
  const std::optional<RaycastHit> hit = Cast(ray, box, object->WorldMatrix());
  if (!hit) return std::nullopt;
  // Built afresh to leave out the triangle index, which would refer to the temporary box.
  return RaycastHit{.collider = this, .point = hit->point, .distance = hit->distance};
}

void MeshCollider::Describe(Fields& fields) {
  Collider::Describe(fields);
  fields.Add("mesh", sharedMesh);
}

std::optional<RaycastHit> MeshCollider::Raycast(const Ray& ray) {
  const Ref<MeshFilter> filter = GetComponent<MeshFilter>();
  const MeshPtr& mesh = sharedMesh || !filter ? sharedMesh : filter->RestMesh();
  std::optional<RaycastHit> hit = mesh ? Cast(ray, *mesh, object->WorldMatrix()) : std::nullopt;
  if (hit) hit->collider = this;
  return hit;
}

void Collider2D::OnEnable() { Roster<Collider2D>::Join(this); }

void Collider2D::OnDisable() { Roster<Collider2D>::Leave(this); }

void BoxCollider2D::Describe(Fields& fields) {
  Collider2D::Describe(fields);
  FIELDS(fields, offset, size);
}

bool BoxCollider2D::Overlaps(Vec2 point, float radius) const {
  const std::array<Vec3, 4> corners = WorldCorners();
  int edgesToTheLeft = 0;
  int edgesToTheRight = 0;
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const Vec2 edge = corners[(i + 1) % corners.size()] - corners[i];
    const Vec2 toPoint = point - Vec2(corners[i]);
    // A side of no length would divide zero by zero; taking 0 measures the distance to its corner
    // instead.
    const float along = edge == Vec2(0) ? 0 : std::clamp(glm::dot(toPoint, edge) / glm::dot(edge, edge), 0.0f, 1.0f);
    if (glm::distance(toPoint, edge * along) <= radius) return true;
    const float side = edge.x * toPoint.y - edge.y * toPoint.x;
    edgesToTheLeft += side > 0;
    edgesToTheRight += side < 0;
  }
  // Inside, the point is on the same side of all four edges. Either side will do, since a mirrored
  // transform reverses the order of the corners. A box flattened to a line has only zero sides and
  // is hit by the distance test alone.
  return edgesToTheLeft == 4 || edgesToTheRight == 4;
}

Bounds BoxCollider2D::WorldBounds() const { return Bounds::Around(WorldCorners()); }

std::array<Vec3, 4> BoxCollider2D::WorldCorners() const {
  const Mat4 localToWorld = object->WorldMatrix();
  std::array<Vec3, 4> corners = CornersOf({offset.x - size.x / 2, offset.y - size.y / 2, size.x, size.y});
  for (Vec3& corner : corners) corner = localToWorld * Vec4(corner, 1);
  return corners;
}

std::optional<RaycastHit> Physics::Raycast(const Ray& ray, float maxDistance, LayerMask layers) {
  const std::vector<RaycastHit> hits = RaycastAll(ray, maxDistance, layers);
  return hits.empty() ? std::nullopt : std::optional(hits.front());
}

std::vector<RaycastHit> Physics::RaycastAll(const Ray& ray, float maxDistance, LayerMask layers) {
  std::vector<RaycastHit> hits;
  for (const Ref<Collider>& collider : Roster<Collider>::All()) {
    if (!CanBePicked(*collider, layers)) continue;
    const std::optional<RaycastHit> hit = collider->Raycast(ray);
    if (hit && hit->distance <= maxDistance) hits.push_back(*hit);
  }
  std::ranges::stable_sort(hits, {}, &RaycastHit::distance);
  return hits;
}

Ref<Collider2D> Physics2D::OverlapPoint(Vec2 point, LayerMask layers) { return OverlapCircle(point, 0, layers); }

Ref<Collider2D> Physics2D::OverlapCircle(Vec2 center, float radius, LayerMask layers) {
  Ref<Collider2D> top;
  for (const Ref<Collider2D>& collider : Roster<Collider2D>::All()) {
    if (!CanBePicked(*collider, layers) || !collider->Overlaps(center, radius)) continue;
    // The strict comparison keeps the collider that comes first in the roster when depths are
    // equal.
    if (!top || collider->object->WorldPosition().z < top->object->WorldPosition().z) top = collider;
  }
  return top;
}

}  // namespace engine
