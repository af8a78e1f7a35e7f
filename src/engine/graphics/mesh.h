#pragma once

#include "engine/base/fields.h"
#include "engine/graphics/bounds.h"

namespace engine {

// Triangles over shared vertices, which are never welded or reordered. Both sides of a triangle are drawn and hit.
struct Mesh {
  // The mesh that a text names, or none. The same text gives the same mesh. Generated ones lie in the x-y plane around
  // the origin, with UV from 0 to 1 over their extent:
  //   "quad W H"   "grid COLUMNS ROWS W H" (vertices, row after row from the bottom left)
  //   "disc RADIUS SEGMENTS RINGS" (the centre, then ring after ring)   "polygon X Y X Y X Y ..." (a fan from the
  //   first) "surgery/slit" reads content/meshes/surgery/slit.obj
  static std::shared_ptr<Mesh> Find(std::string_view description);
  // Reads "v x y z [r g b]", "vt u v" (the nth belongs to the nth vertex), "f a b c ..." and "usemtl", which starts a
  // sub-mesh. None if a line is malformed or a face names a missing vertex.
  static std::shared_ptr<Mesh> FromObj(std::string_view text);

  int VertexCount() const { return static_cast<int>(vertices.size()); }
  int SubMeshCount() const { return static_cast<int>(subMeshes.size()); }
  // The indices of all sub-meshes in order, three to a triangle.
  std::vector<int> Triangles() const;
  // One for each vertex, from the present positions. Which side of the surface they are on is not defined.
  std::vector<Vec3> Normals() const;
  // Calls visit(number, a, b, c) for each triangle whose vertices exist; numbers run across the sub-meshes.
  template <class Visit>
  void ForEachTriangle(Visit visit) const {
    int number = 0;
    for (const std::vector<int>& indices : subMeshes) {
      for (std::size_t i = 0; i + 2 < indices.size(); i += 3, ++number) {
        const auto [least, most] = std::minmax({indices[i], indices[i + 1], indices[i + 2]});
        if (least >= 0 && most < VertexCount()) visit(number, indices[i], indices[i + 1], indices[i + 2]);
      }
    }
  }
  Bounds GetBounds() const { return Bounds::Around(vertices); }

  std::string name;
  std::vector<Vec3> vertices;  // may be rewritten at any time; nothing needs recalculating
  std::vector<Vec2> uv;
  std::vector<Color> colors;                // markers for code to read; they are never drawn
  std::vector<std::vector<int>> subMeshes;  // each one's indices, three to a triangle
};

using MeshPtr = std::shared_ptr<Mesh>;
ENGINE_DECLARE_CODEC(MeshPtr);

}  // namespace engine
