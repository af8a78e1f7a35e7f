/*
 * Draws meshes and lines, and lets one object change its mesh or materials without touching those
 * it shares with others. MeshFilter and MeshRenderer start from shared assets; GetMesh and
 * GetMaterial replace the shared pointer with a private copy on first use, and drawing then
 * follows that pointer. Draw rebuilds the vertex list from the current mesh each time, so edits
 * show on the next draw. Lines are drawn as one rounded box for each stretch between points.
 */
#include "engine/graphics/mesh_renderer.h"

namespace engine {
namespace {

// How bright each vertex is under a light from the viewer's upper left; 1 where the surface faces the viewer.
std::vector<float> Brightness(const Mesh& mesh, const Mat4& localToWorld, const DrawList::ViewAxes& view) {
  constexpr float kAmbient = 0.45f;
  const Vec3 toLight = glm::normalize(-0.45f * view.right + 0.6f * view.up - 0.66f * view.forward);
  // Dividing by this makes a surface that faces the viewer come out at exactly 1, although the
  // light comes from the side.
  const float faceOn = glm::dot(toLight, -view.forward);
  // The inverse transpose keeps normals perpendicular to the surface when the object is scaled
  // unevenly.
  const glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(localToWorld)));
  std::vector<float> brightness;
  for (const Vec3& localNormal : mesh.Normals()) {
    Vec3 normal = glm::normalize(turn * localNormal);
    // The side a normal points to is not defined and both sides are drawn, so each normal is
    // flipped towards the viewer.
    if (glm::dot(normal, view.forward) > 0) normal = -normal;
    const float lit = glm::dot(normal, toLight) / faceOn;
    // A lit value of 0.5 gives 0.45 + 0.55 * 0.5 = 0.725. The clamp stops surfaces turned to the
    // light from exceeding their own colour, and NaN, as from a transform flattened to zero scale,
    // counts as full brightness.
    brightness.push_back(std::isnan(lit) ? 1 : kAmbient + (1 - kAmbient) * std::clamp(lit, 0.0f, 1.0f));
  }
  return brightness;
}

const Mesh* MeshOf(const Component& component) {
  const Ref<MeshFilter> filter = component.GetComponent<MeshFilter>();
  return filter ? filter->sharedMesh.get() : nullptr;
}

}  // namespace

void MeshFilter::Describe(Fields& fields) {
  Component::Describe(fields);
  fields.Add("mesh", sharedMesh);
}

const MeshPtr& MeshFilter::GetMesh() {
  // Once copied, sharedMesh equals _own and later calls return the same copy. If another mesh is
  // assigned to sharedMesh, the next call copies that one and makes it the new rest shape.
  if (sharedMesh && sharedMesh != _own) {
    _rest = sharedMesh;
    sharedMesh = _own = std::make_shared<Mesh>(*_rest);
  }
  return sharedMesh;
}

void MeshRenderer::Describe(Fields& fields) {
  Renderer::Describe(fields);
  fields.Add("materials", sharedMaterials);
  FIELDS(fields, color, shadowOffset, shadowColor);
}

MaterialPtr MeshRenderer::SharedMaterial(int index) const {
  return index >= 0 && index < std::ssize(sharedMaterials) ? sharedMaterials[index] : nullptr;
}

MaterialPtr MeshRenderer::GetMaterial(int index) {
  const MaterialPtr shared = SharedMaterial(index);
  if (!shared) return nullptr;
  _ownMaterials.resize(sharedMaterials.size());
  // The copy goes into both lists, so drawing uses it and the next call finds it unchanged. After
  // SetMaterial puts in a different material the two differ, and a fresh copy is made.
  if (_ownMaterials[index] != shared) sharedMaterials[index] = _ownMaterials[index] = shared->Copy();
  return _ownMaterials[index];
}

void MeshRenderer::SetMaterial(MaterialPtr material, int index) {
  if (index < 0) return;
  // Slots skipped over are filled with null, and DrawMesh leaves out sub-meshes whose material is
  // null.
  if (index >= std::ssize(sharedMaterials)) sharedMaterials.resize(index + 1);
  sharedMaterials[index] = std::move(material);
}

Bounds MeshRenderer::WorldBounds() const {
  const Mesh* mesh = MeshOf(*this);
  if (!mesh || mesh->vertices.empty()) return {object->WorldPosition(), object->WorldPosition()};
  return Bounds::Around(mesh->vertices, object->WorldMatrix());
}

Vec3 MeshRenderer::SortPoint() const {
  // The rest shape, so that a dent does not sink a surface behind what lies just beneath it.
  const Ref<MeshFilter> filter = GetComponent<MeshFilter>();
  return object->LocalToWorld(filter && filter->RestMesh() ? filter->RestMesh()->GetBounds().Center() : Vec3(0));
}

void MeshRenderer::Draw(DrawList& list) {
  const Mesh* mesh = MeshOf(*this);
  if (!mesh) return;
  const Mat4 localToWorld = object->WorldMatrix();
  // The translation stands on the left and so applies after the object's own transform: the offset
  // is in world units, whatever the object's rotation or scale. The shadow goes first so that the
  // mesh is painted over it.
  if (shadowOffset != Vec3(0)) DrawMesh(list, *mesh, glm::translate(Mat4(1), shadowOffset) * localToWorld, shadowColor);
  DrawMesh(list, *mesh, localToWorld, color);
}

void MeshRenderer::DrawMesh(DrawList& list, const Mesh& mesh, const Mat4& localToWorld, Color tint) const {
  list.SetTransform(localToWorld);
  const bool wasGrey = list.grey;
  std::vector<float> brightness;
  std::vector<Vertex> vertices(mesh.vertices.size());
  for (int index = 0; index < mesh.SubMeshCount(); ++index) {
    const MaterialPtr material = SharedMaterial(index);
    if (!material) continue;
    // Worked out at most once for a draw with vertices, and only if some material is lit, since it
    // recalculates all normals.
    if (material->lit && brightness.empty()) brightness = Brightness(mesh, localToWorld, list.Axes());
    // Whole repeats of the offset change nothing, and would cost precision.
    const Vec2 offset = glm::fract(material->mainTextureOffset);
    // The whole list is refilled for each sub-mesh, because UV and colour depend on the material
    // while the indices refer to the mesh's full vertex list.
    for (std::size_t i = 0; i < vertices.size(); ++i) {
      const float light = material->lit ? brightness[i] : 1;
      const Vec2 uv = i < mesh.uv.size() ? mesh.uv[i] : Vec2(0);
      vertices[i] = {mesh.vertices[i], uv * material->mainTextureScale + offset,
                     material->color * tint * Color{light, light, light, 1}};
    }
    list.grey = wasGrey || material->IsGrey();
    list.DrawTriangles(vertices, mesh.subMeshes[index], material->mainTexture.get(), material->blend);
  }
  // The list is shared with whatever draws next, so its grey state is put back as it was.
  list.grey = wasGrey;
}

void LineRenderer::Describe(Fields& fields) {
  Renderer::Describe(fields);
  FIELDS(fields, positions, useWorldSpace, width, color);
}

void LineRenderer::SetPosition(int index, Vec3 position) {
  if (index < 0) return;
  // New points all start at the given position, so the line runs straight there; the zero-length
  // stretches between them are skipped in Draw.
  if (index >= std::ssize(positions)) positions.resize(index + 1, position);
  positions[index] = position;
}

Vec3 LineRenderer::SortPoint() const { return InWorld(Bounds::Around(positions).Center()); }

Vec3 LineRenderer::InWorld(Vec3 position) const { return useWorldSpace ? position : object->LocalToWorld(position); }

void LineRenderer::Draw(DrawList& list) {
  const Vec3 forward = list.Axes().forward;
  for (std::size_t i = 1; i < positions.size(); ++i) {
    const Vec3 from = InWorld(positions[i - 1]);
    const Vec3 stretch = InWorld(positions[i]) - from;
    const Vec3 across = glm::cross(forward, stretch);
    // The product is zero for two equal points or a stretch straight along the view, and
    // normalising it would divide by zero.
    if (glm::length(across) == 0) continue;
    // Each stretch is a pill, which has smooth edges and rounds the joints.
    list.SetTransform(
        Mat4(Vec4(glm::normalize(stretch), 0), Vec4(glm::normalize(across), 0), Vec4(forward, 0), Vec4(from, 1)));
    // Half a width is added at each end so that the round caps centre on the points: with width 2
    // and length 10 the box runs from -1 to 11.
    list.DrawBox({-width / 2, -width / 2, glm::length(stretch) + width, width},
                 {.color = color, .radius = Vec4(width)});
  }
}

}  // namespace engine
