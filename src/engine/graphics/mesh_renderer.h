#pragma once

#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/renderer.h"

namespace engine {

// Holds the mesh that its object's MeshRenderer draws.
class MeshFilter : public Component {
 public:
  void Describe(Fields& fields) override;

  // This object's own copy, made on first use, for rewriting. It becomes `sharedMesh`.
  const MeshPtr& GetMesh();
  // The mesh as it was before GetMesh copied it.
  const MeshPtr& RestMesh() const { return sharedMesh == _own ? _rest : sharedMesh; }

  MeshPtr sharedMesh;

 private:
  MeshPtr _own;
  MeshPtr _rest;
};

// Draws the mesh of its object's MeshFilter, each sub-mesh with the material of the same number.
class MeshRenderer : public Renderer {
 public:
  void Describe(Fields& fields) override;
  void Draw(DrawList& list) override;
  Vec3 SortPoint() const override;

  // None if there is no such material.
  MaterialPtr SharedMaterial(int index = 0) const;
  // This renderer's own copy of a material, made on first use; none if there is no such material.
  MaterialPtr GetMaterial(int index = 0);
  void SetMaterial(MaterialPtr material, int index = 0);
  Bounds WorldBounds() const;

  std::vector<MaterialPtr> sharedMaterials;
  Color color{1, 1, 1, 1};  // tints every material
  // A dark copy of the mesh drawn first, this far away in the world, as the shadow of something lifted.
  Vec3 shadowOffset{0};
  Color shadowColor{0, 0, 0, 0.3f};

 private:
  void DrawMesh(DrawList& list, const Mesh& mesh, const Mat4& localToWorld, Color tint) const;

  std::vector<MaterialPtr> _ownMaterials;
};

// Draws a line with round ends through some points.
class LineRenderer : public Renderer {
 public:
  void Describe(Fields& fields) override;
  void Draw(DrawList& list) override;
  Vec3 SortPoint() const override;

  // Adds points as needed.
  void SetPosition(int index, Vec3 position);

  std::vector<Vec3> positions;
  bool useWorldSpace = true;
  float width = 0.01f;
  Color color{1, 1, 1, 1};

 private:
  Vec3 InWorld(Vec3 position) const;
};

}  // namespace engine
