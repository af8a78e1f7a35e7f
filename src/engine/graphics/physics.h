#pragma once

#include "engine/graphics/bounds.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/mesh.h"
#include "engine/scene/object.h"

namespace engine {

class Collider;

// Where a ray met a collider.
struct RaycastHit {
  Ref<Collider> collider;
  Vec3 point{0};
  float distance = 0;
  // These two come from mesh colliders only. Triangles are counted across the sub-meshes.
  Vec2 textureCoord{0};
  int triangleIndex = -1;
};

// A shape that rays can hit while it is enabled and its object is active and visible.
class Collider : public Component {
 public:
  // The nearest hit on this shape alone, enabled or not.
  virtual std::optional<RaycastHit> Raycast(const Ray& ray) = 0;

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

class BoxCollider : public Collider {
 public:
  void Describe(Fields& fields) override;
  std::optional<RaycastHit> Raycast(const Ray& ray) override;

  Vec3 center{0};
  Vec3 size{1};
};

// Collides with a mesh under the object's present transform. Edges count as hits.
class MeshCollider : public Collider {
 public:
  void Describe(Fields& fields) override;
  std::optional<RaycastHit> Raycast(const Ray& ray) override;

  // Without one, the rest shape of the object's MeshFilter, however its own copy has been rewritten.
  MeshPtr sharedMesh;
};

// A flat shape in the world's x-y plane; depth only decides which of several is on top.
class Collider2D : public Component {
 public:
  // Whether the shape comes within `radius` of a world point.
  virtual bool Overlaps(Vec2 point, float radius = 0) const = 0;
  virtual Bounds WorldBounds() const = 0;

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

class BoxCollider2D : public Collider2D {
 public:
  void Describe(Fields& fields) override;
  bool Overlaps(Vec2 point, float radius = 0) const override;
  Bounds WorldBounds() const override;

  Vec2 offset{0};
  Vec2 size{1};

 private:
  std::array<Vec3, 4> WorldCorners() const;
};

// Picking among the colliders of all loaded scenes.
class Physics {
 public:
  static constexpr float kNoLimit = std::numeric_limits<float>::infinity();

  // The nearest hit.
  static std::optional<RaycastHit> Raycast(const Ray& ray, float maxDistance = kNoLimit,
                                           LayerMask layers = LayerMask::All());
  // Every collider's hit, nearest first.
  static std::vector<RaycastHit> RaycastAll(const Ray& ray, float maxDistance = kNoLimit,
                                            LayerMask layers = LayerMask::All());
};

// Picking among the flat colliders. Of several, the one with the lowest z is given.
class Physics2D {
 public:
  static Ref<Collider2D> OverlapPoint(Vec2 point, LayerMask layers = LayerMask::All());
  static Ref<Collider2D> OverlapCircle(Vec2 center, float radius, LayerMask layers = LayerMask::All());
};

}  // namespace engine
