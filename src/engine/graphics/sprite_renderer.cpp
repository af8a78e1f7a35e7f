/*
 * Draws pictures, boxes and groups of renderers into a draw list, placed by the world matrix of
 * their object. The rectangle handed over is in local units with the pivot at the origin, so
 * moving and turning are left to the transform. A group gathers the renderers below it anew on
 * each draw, sorts them and has them draw in turn.
 */
#include "engine/graphics/sprite_renderer.h"

#include "engine/scene/component_cast.h"

namespace engine {
namespace {

Rect AroundPivot(Vec2 size, Vec2 pivot) { return {-size.x * pivot.x, -size.y * pivot.y, size.x, size.y}; }

// Collects depth first, a parent before its children. An object below the group that has a
// container of its own is left out with its whole subtree; resize takes back what was already
// found on that object.
void GatherPlainRenderers(const Object& object, const Renderer& group, std::vector<Renderer*>& found) {
  if (!object.ActiveFlag() || object.hidden) return;
  const std::size_t before = found.size();
  for (const std::shared_ptr<Component>& component : object.RawComponents()) {
    auto* renderer = ComponentAs<Renderer>(*component);
    if (!renderer || renderer == &group) continue;
    if (renderer->IsContainer() && &object != group.object.Get()) return found.resize(before);
    if (!renderer->IsContainer() && renderer->IsActiveAndEnabled()) found.push_back(renderer);
  }
  for (const Object* child : object.RawChildren()) GatherPlainRenderers(*child, group, found);
}

}  // namespace

void SpriteRenderer::Describe(Fields& fields) {
  Renderer::Describe(fields);
  FIELDS(fields, sprite, color, size, pixelsPerUnit, pivot, flipX, flipY, grey, tile, blend);
}

Rect SpriteRenderer::LocalRect() const {
  Vec2 shown = size;
  if (sprite) {
    const Vec2 natural = sprite->Size();
    if (size == Vec2(0)) shown = natural / pixelsPerUnit;
    // For a picture of 200x100, size (0, 3) gives 3 * 200 / 100 = 6 across, and size (0, 0) at 100
    // pixels per unit gives 2x1.
    if (size.x == 0 && size.y != 0) shown.x = size.y * natural.x / natural.y;
    if (size.y == 0 && size.x != 0) shown.y = size.x * natural.y / natural.x;
  }
  // A flipped picture gets a flipped pivot, so the same point of the picture stays on the object's
  // origin.
  return AroundPivot(shown, {flipX ? 1 - pivot.x : pivot.x, flipY ? 1 - pivot.y : pivot.y});
}

Bounds SpriteRenderer::WorldBounds() const { return Bounds::Around(CornersOf(LocalRect()), object->WorldMatrix()); }

void SpriteRenderer::Draw(DrawList& list) {
  if (!sprite) return;
  const bool wasGrey = std::exchange(list.grey, list.grey || grey);
  list.SetTransform(object->WorldMatrix());
  list.DrawPicture(*sprite, LocalRect(),
                   {.color = color, .flipX = flipX, .flipY = flipY, .uvScale = tile, .blend = blend});
  list.grey = wasGrey;
}

void ShapeRenderer::Describe(Fields& fields) {
  Renderer::Describe(fields);
  FIELDS(fields, size, pivot, color, gradientTo, radius);
}

void ShapeRenderer::Draw(DrawList& list) {
  list.SetTransform(object->WorldMatrix());
  list.DrawBox(AroundPivot(size, pivot), {.color = color, .gradientTo = gradientTo, .radius = Vec4(radius)});
}

void SortingGroup::Draw(DrawList& list) {
  std::vector<Renderer*> members;
  GatherPlainRenderers(*object, *this, members);
  std::ranges::stable_sort(members, {}, &Renderer::sortingOrder);
  for (Renderer* member : members) member->Draw(list);
}

}  // namespace engine
