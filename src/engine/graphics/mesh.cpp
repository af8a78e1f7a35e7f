/*
 * Builds triangle meshes from a short description or from OBJ text, and derives bounds and normals
 * from them. Make first looks for a content file and otherwise generates a shape; both ways split
 * their lines with ReadLine, cut faces into triangles with AddFan and end in Complete, which fills
 * in missing UVs. Bounds and normals are worked out anew on each call, so code may move vertices
 * without telling the mesh.
 */
#include "engine/graphics/mesh.h"

#include "engine/base/content.h"
#include "engine/base/text.h"
#include "engine/graphics/asset_table.h"

namespace engine {
namespace {

using Numbers = std::vector<float>;

constexpr float kMostDivisions = 512;

// Splits a line into its first word and the numbers after it; no numbers if anything else follows. Of an index such as
// "3/3/1" only the first part counts.
std::pair<std::string, std::optional<Numbers>> ReadLine(std::string_view line) {
  std::istringstream words{Replace(line, ",", " ")};
  std::string kind;
  words >> kind;
  Numbers numbers;
  for (std::string word; words >> word;) {
    const std::optional<float> number = ParseFloat(word.substr(0, word.find('/')));
    if (!number) return {kind, std::nullopt};
    numbers.push_back(*number);
  }
  return {kind, numbers};
}

// Both ends matter: the lower one keeps the generators from dividing by zero or making empty
// shapes, the upper one limits the vertex count and keeps the cast to int in range. NaN fails both
// comparisons. A fraction passes and is cut off by the cast, so 2.5 columns become 2.
bool IsCount(float number, float least) { return number >= least && number <= kMostDivisions; }

// Joins the first corner to each following edge: corners 0, 1, 2, 3 give the triangles 0 1 2 and 0
// 2 3. Fewer than three corners add nothing.
void AddFan(std::vector<int>& triangles, std::span<const int> corners) {
  for (std::size_t i = 2; i < corners.size(); ++i)
    triangles.insert(triangles.end(), {corners[0], corners[i - 1], corners[i]});
}

void AddQuad(Mesh& mesh, int a, int b, int c, int d) { AddFan(mesh.subMeshes[0], std::array{a, b, c, d}); }

// Needs at least two columns and two rows, because the positions are divided by columns - 1 and
// rows - 1.
void MakeGrid(Mesh& mesh, int columns, int rows, Vec2 size) {
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      const int index = mesh.VertexCount();
      mesh.vertices.emplace_back((Vec2(column, row) / Vec2(columns - 1, rows - 1) - 0.5f) * size, 0);
      // The new vertex closes the cell to its lower left, whose other corners already exist. With
      // 3 columns, vertex 4 adds the quad 0, 1, 4, 3.
      if (row > 0 && column > 0) AddQuad(mesh, index - columns - 1, index - columns, index, index - 1);
    }
  }
}

// Vertex 0 is the centre and ring r starts at 1 + r * segments. The centre's index is written as a
// plain 0 below, so the mesh must have no vertices on entry.
void MakeDisc(Mesh& mesh, float radius, int segments, int rings) {
  mesh.vertices.emplace_back(0);
  for (int ring = 0; ring < rings; ++ring) {
    const int first = mesh.VertexCount();
    for (int segment = 0; segment < segments; ++segment) {
      const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(segment) / static_cast<float>(segments);
      const float reach = radius * static_cast<float>(ring + 1) / static_cast<float>(rings);
      mesh.vertices.emplace_back(reach * std::cos(angle), reach * std::sin(angle), 0);
      const int here = first + segment;
      // The remainder joins the last segment to the first. With 4 segments, the second ring starts
      // at 5; its last vertex is 8, next wraps to 5, and the quad is 4, 8, 5, 1.
      const int next = first + (segment + 1) % segments;
      if (ring == 0) AddFan(mesh.subMeshes[0], std::array{0, here, next});
      if (ring > 0) AddQuad(mesh, here - segments, here, next, next - segments);
    }
  }
}

void MakePolygon(Mesh& mesh, const Numbers& coordinates) {
  std::vector<int> corners;
  for (std::size_t i = 0; i < coordinates.size(); i += 2) {
    corners.push_back(mesh.VertexCount());
    mesh.vertices.emplace_back(coordinates[i], coordinates[i + 1], 0);
  }
  AddFan(mesh.subMeshes[0], corners);
}

// Gives the vertices that have no UV one from their place in the mesh's x-y extent, and those with no colour white.
void Complete(Mesh& mesh) {
  const Bounds bounds = mesh.GetBounds();
  // The floor avoids 0 / 0 for a mesh with no width or height; its UV on that axis becomes 0.
  const Vec2 extent = glm::max(Vec2(bounds.Size()), Vec2(1e-9f));
  while (mesh.uv.size() < mesh.vertices.size())
    mesh.uv.push_back(Vec2(mesh.vertices[mesh.uv.size()] - bounds.min) / extent);
  mesh.colors.resize(mesh.vertices.size());
}

MeshPtr Make(std::string_view description) {
  // A file wins over a generated shape of the same description. If it is malformed the result is
  // null, with no second try as a shape.
  if (const auto file = Slot<Content>().Read(fmt::format("meshes/{}.obj", description))) return Mesh::FromObj(*file);

  const auto [kind, numbers] = ReadLine(description);
  const Numbers n = numbers.value_or(Numbers());
  auto mesh = std::make_shared<Mesh>();
  // The generators write to subMeshes[0], so it has to exist before they run.
  mesh->subMeshes.emplace_back();
  if (kind == "quad" && n.size() == 2) {
    MakeGrid(*mesh, 2, 2, {n[0], n[1]});
  } else if (kind == "grid" && n.size() == 4 && IsCount(n[0], 2) && IsCount(n[1], 2)) {
    MakeGrid(*mesh, static_cast<int>(n[0]), static_cast<int>(n[1]), {n[2], n[3]});
  } else if (kind == "disc" && n.size() == 3 && IsCount(n[1], 3) && IsCount(n[2], 1)) {
    MakeDisc(*mesh, n[0], static_cast<int>(n[1]), static_cast<int>(n[2]));
  } else if (kind == "polygon" && n.size() >= 6 && n.size() % 2 == 0) {
    MakePolygon(*mesh, n);
  } else {
    return nullptr;
  }
  Complete(*mesh);
  return mesh;
}

// False if the line is malformed. Lines of other kinds are skipped.
bool ReadObjLine(std::string_view line, Mesh& mesh) {
  const auto [kind, numbers] = ReadLine(line);
  // Words that are not numbers leave n empty. That is harmless for "usemtl skin", while "v 1 x 2"
  // then fails its size check.
  const Numbers n = numbers.value_or(Numbers());
  if (kind == "v") {
    if (n.size() != 3 && n.size() != 6) return false;
    mesh.vertices.emplace_back(n[0], n[1], n[2]);
    mesh.colors.push_back(n.size() == 6 ? Color{n[3], n[4], n[5], 1} : Color::White());
  } else if (kind == "vt") {
    if (n.size() < 2) return false;
    mesh.uv.emplace_back(n[0], n[1]);
  } else if (kind == "f") {
    std::vector<int> corners;
    for (const float number : n) {
      // Indices count from 1 and may name only vertices read so far, so faces must follow their
      // vertices and negative indices are refused. Written as a negated range so that NaN fails
      // too.
      if (!(number >= 1 && number <= static_cast<float>(mesh.VertexCount()))) return false;
      corners.push_back(static_cast<int>(number) - 1);
    }
    if (corners.size() < 3) return false;
    if (mesh.subMeshes.empty()) mesh.subMeshes.emplace_back();
    AddFan(mesh.subMeshes.back(), corners);
  } else if (kind == "usemtl") {
    mesh.subMeshes.emplace_back();
  }
  return true;
}

}  // namespace

Bounds Bounds::Around(std::span<const Vec3> points, const Mat4& transform) {
  if (points.empty()) return {};
  // Starts inside out, so that the first point sets both ends. Moving each point, not just the
  // corners of a local box, keeps the result tight under rotation.
  Bounds bounds{Vec3(std::numeric_limits<float>::max()), Vec3(std::numeric_limits<float>::lowest())};
  for (const Vec3& point : points) {
    const Vec3 moved = transform * Vec4(point, 1);
    bounds = {glm::min(bounds.min, moved), glm::max(bounds.max, moved)};
  }
  return bounds;
}

MeshPtr Mesh::Find(std::string_view description) { return AssetTable<Mesh>::Find(description, Make); }

MeshPtr Mesh::FromObj(std::string_view text) {
  auto mesh = std::make_shared<Mesh>();
  for (const std::string& line : Split(text, '\n')) {
    if (!ReadObjLine(line, *mesh)) return nullptr;
  }
  Complete(*mesh);
  return mesh;
}

std::vector<int> Mesh::Triangles() const {
  std::vector<int> all;
  for (const std::vector<int>& subMesh : subMeshes) all.insert(all.end(), subMesh.begin(), subMesh.end());
  return all;
}

std::vector<Vec3> Mesh::Normals() const {
  std::vector<Vec3> normals(vertices.size(), Vec3(0));
  ForEachTriangle([&](int, int a, int b, int c) {
    // Left unnormalised on purpose of weight: the cross product is twice as long as the triangle's
    // area, so large triangles count for more in the sum.
    const Vec3 face = glm::cross(vertices[b] - vertices[a], vertices[c] - vertices[a]);
    for (const int corner : {a, b, c}) normals[corner] += face;
  });
  // A vertex in no triangle, or one whose faces cancel out, has a zero sum that cannot be
  // normalised; it gets the z axis.
  for (Vec3& normal : normals) normal = glm::length(normal) > 0 ? glm::normalize(normal) : Vec3(0, 0, 1);
  return normals;
}

void Codec<MeshPtr>::Read(const Json& json, MeshPtr& value, FieldContext& context) {
  value = AssetTable<Mesh>::Read(json, "mesh", context, std::make_shared<Mesh>);
}

Json Codec<MeshPtr>::Write(const MeshPtr& value, FieldContext&) { return AssetTable<Mesh>::Write(value); }

}  // namespace engine
