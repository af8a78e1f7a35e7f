/*
 * Decides what a frame shows and in which order, then draws it into a list. A cached walk of the
 * scene trees gives the candidates; DrawOrder filters them by their present state, sorts cameras
 * together with screen-space renderers, and expands each camera into a pass over the world-space
 * renderers. DrawFrame plays the resulting steps, relying on each pass to open with a step that
 * has a camera and no renderer.
 */
#include "engine/graphics/renderer.h"

#include "engine/base/log.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/draw_list.h"
#include "engine/scene/component_cast.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// The enabled cameras and renderers in the order of the scenes' trees, without those that a container draws. It is
// gathered again only after the trees have changed.
class Cast {
 public:
  const std::vector<DrawStep>& Members() {
    const World& world = Slot<World>();
    // The empty version forces a gathering on the first call. The list holds raw pointers, so
    // structureVersion has to change whenever a listed component goes away or a change of its
    // state affects membership.
    if (_version == world.structureVersion) return _members;
    _version = world.structureVersion;
    _members.clear();
    for (const Ref<Scene>& scene : world.Scenes()) {
      for (const Object* root : scene->RawRoots()) Gather(*root, false);
    }
    return _members;
  }

 private:
  void Gather(const Object& object, bool inContainer) {
    if (!object.ActiveFlag()) return;
    const std::size_t first = _members.size();
    for (const std::shared_ptr<Component>& component : object.RawComponents()) {
      const DrawStep member{ComponentAs<Renderer>(*component), ComponentAs<Camera>(*component)};
      // Set before the enabled check, so a disabled container still hides the plain renderers
      // below it. The flag is passed by value and does not reach siblings.
      inContainer = inContainer || (member.renderer && member.renderer->IsContainer());
      if ((member.renderer || member.camera) && component->IsActiveAndEnabled()) _members.push_back(member);
    }
    // A plain renderer may precede the container among the same object's components and is then
    // already listed. Only this object's entries are examined, as its children come later.
    if (inContainer) {
      auto isPlain = [](const DrawStep& member) { return member.renderer && !member.renderer->IsContainer(); };
      _members.erase(std::remove_if(_members.begin() + first, _members.end(), isPlain), _members.end());
    }
    for (const Object* child : object.RawChildren()) Gather(*child, inContainer);
  }

  std::optional<uint64_t> _version;
  std::vector<DrawStep> _members;
};

void AddPass(Camera& camera, const std::vector<Renderer*>& world, std::vector<DrawStep>& steps) {
  struct Seen {
    Renderer* renderer;
    float distance;
  };
  const Vec3 eye = camera.Position();
  const Vec3 forward = camera.Rotation() * Vec3(0, 0, 1);
  std::vector<Seen> seen;
  for (Renderer* renderer : world) {
    if (!camera.cullingMask.Contains(renderer->object->layer)) continue;
    const Vec3 point = renderer->SortPoint();
    const float ahead = glm::dot(point - eye, forward);
    // Written as a negation so that a NaN distance is dropped too. Negative distances pass, so a
    // sort point behind the eye does not exclude its renderer.
    if (!(ahead <= camera.farClipPlane)) continue;
    seen.push_back({renderer, camera.sortAxis == Vec3(0) ? ahead : glm::dot(point, camera.sortAxis)});
  }
  // Negating the distance puts far before near: at equal sorting order, 10 becomes -10 and
  // precedes -4. Full ties keep the order of the tree.
  std::ranges::stable_sort(seen, {},
                           [](const Seen& each) { return std::pair(each.renderer->sortingOrder, -each.distance); });
  steps.push_back({nullptr, &camera});
  for (const Seen& each : seen) steps.push_back({each.renderer, &camera});
}

}  // namespace

void Renderer::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, sortingOrder);
}

Vec3 Renderer::SortPoint() const { return object->WorldPosition(); }

std::vector<DrawStep> DrawOrder(bool containersOnly) {
  std::vector<DrawStep> layers;
  std::vector<Renderer*> world;
  for (const DrawStep& member : Slot<Cast>().Members()) {
    if (member.camera) {
      if (member.camera->object->IsShown()) layers.push_back(member);
      continue;
    }
    Renderer& renderer = *member.renderer;
    // Checked on every call, because these answers can change without a new gathering.
    if ((containersOnly && !renderer.IsContainer()) || !renderer.object->IsShown() || renderer.IsDrawnElsewhere())
      continue;
    if (renderer.IsScreenSpace()) {
      layers.push_back(member);
    } else {
      world.push_back(&renderer);
    }
  }
  std::ranges::stable_sort(layers, {}, [](const DrawStep& layer) {
    return layer.camera ? layer.camera->depth : static_cast<float>(layer.renderer->sortingOrder);
  });

  std::vector<DrawStep> steps;
  for (const DrawStep& layer : layers) {
    if (layer.camera) {
      AddPass(*layer.camera, world, steps);
    } else {
      steps.push_back(layer);
    }
  }
  return steps;
}

void DrawFrame(DrawList& list) {
  Mat4 worldToClip(1);
  for (const auto& [renderer, camera] : DrawOrder()) {
    // Worked out once when a pass opens and reused for its renderers.
    if (!renderer) worldToClip = camera->WorldToClip();
    // Set for every step, so that none inherits the clip or tint of one that failed halfway.
    if (camera) {
      list.SetView(worldToClip, camera->PixelRect());
    } else {
      list.SetScreenView();
    }
    // A camera whose background has no alpha skips the clear and draws over the layers before it.
    if (renderer) {
      Guarded("Drawing", [&] { renderer->Draw(list); });
    } else if (camera->backgroundColor.a > 0) {
      list.Clear(camera->backgroundColor);
    }
  }
}

}  // namespace engine
