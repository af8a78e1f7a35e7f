/*
 * Collects pointers to the colours or alphas of an object's components, each paired with its owner
 * and its present value, so that a caller can write them later and put them back. AlphasOf falls
 * back on ColorsOf when the object has no canvas group.
 */
#include "engine/animation/appearance.h"

#include "engine/graphics/sprite_renderer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"

namespace engine {
namespace {

template <class T>
void AddColors(const Object& object, bool withChildren, std::vector<Channel<Color>>& colors) {
  for (const Ref<T>& each :
       withChildren ? object.GetComponentsInChildren<T>(Search::IncludeInactive) : object.GetComponents<T>()) {
    colors.push_back({each, &each->color, each->color});
  }
}

}  // namespace

std::vector<Channel<Color>> ColorsOf(const Object& object, bool withChildren) {
  std::vector<Channel<Color>> colors;
  AddColors<Graphic>(object, withChildren, colors);
  AddColors<SpriteRenderer>(object, withChildren, colors);
  AddColors<ShapeRenderer>(object, withChildren, colors);
  return colors;
}

std::vector<Channel<float>> AlphasOf(const Object& object) {
  // A group stands for everything it covers, so the colours below it are not collected.
  if (const Ref<CanvasGroup> group = object.GetComponent<CanvasGroup>()) return {{group, &group->alpha, group->alpha}};
  std::vector<Channel<float>> alphas;
  for (const Channel<Color>& color : ColorsOf(object, true)) {
    // Points at the alpha alone, so writing it leaves red, green and blue as they are by then.
    alphas.push_back({color.owner, &color.value->a, color.initial.a});
  }
  return alphas;
}

}  // namespace engine
