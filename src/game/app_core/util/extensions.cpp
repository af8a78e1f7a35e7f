/*
 * Carries out small operations on scene objects, interface groups, scroll views and mission data.
 * Fades and timed scrolling run as coroutines, so those calls return while the change is still
 * going on. The corner tests and the move between panels share one conversion to screen points,
 * which leaves the camera out for elements on a screen canvas.
 */
#include "game/app_core/util/extensions.h"

#include "engine/animation/animator.h"
#include "engine/base/text.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/panel_switches.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/store/data_manager.h"

namespace game {
namespace {

// Alpha starts from the end opposite to the target, whatever it was before. Hiding over 2 seconds
// gives (2 - 0.5) / 2 = 0.75 after half a second. The group is tested again after each wait
// because it can disappear between frames.
Routine Fade(Ref<CanvasGroup> group, bool display, float seconds) {
  for (float elapsed = 0; elapsed < seconds && group; co_await NextFrame()) {
    elapsed += Time().delta;
    group->alpha = Clamp01((display ? elapsed : seconds - elapsed) / seconds);
  }
  // Sets the exact end value, also when `seconds` is zero and the loop never ran.
  if (group) group->alpha = display ? 1 : 0;
}

// The origin is read once, so each step interpolates over the same distance. `seconds` must be
// positive because it is a divisor; SnapTo starts this routine only in that case.
Routine Slide(Ref<RectTransform> content, Vec2 destination, float seconds) {
  const Vec2 origin = content->AnchoredPosition();
  for (float t = 0; t <= 1 && content; co_await NextFrame()) {
    content->SetAnchoredPosition(Lerp(origin, destination, t));
    t += Time().delta / seconds;
  }
}

// On a screen canvas, world points are screen points whatever the camera.
Vec2 ToScreen(const RectTransform& element, Vec3 world, const Ref<Camera>& camera) {
  const auto canvas = element.GetComponentInParent<Canvas>();
  const bool onScreenCanvas = canvas && canvas->RootCanvas()->renderMode != RenderMode::World;
  return camera && !onScreenCanvas ? camera->WorldToScreenPoint(world) : world;
}

}  // namespace

bool Extensions::IsNullOrEmptyOrNone(std::string_view text) { return text.empty() || EqualsIgnoreCase(text, "NONE"); }

bool Extensions::Equals(const MissionSeasonsEntry& season, const MissionSeasonsEntry* other) {
  return other && season.entryid == other->entryid;
}

std::string Extensions::HospitalId(const DisasterMissionDataEntry& mission) {
  const auto data = DataManager::Instance();
  if (!data) return "";
  for (const auto& [id, disaster] : data->DisasterConfigDataMap) {
    if (Holds(disaster->missionids, mission.entryid)) return disaster->availableinhospitalid;
  }
  return "";
}

void Extensions::SetActiveUI(const Ref<Object>& object, bool active) {
  // The behaviour takes over completely: SetActive is not called on the object as well.
  if (const auto behaviour = object->GetComponent<ActivateUIAbleBehaviour>()) return behaviour->SetActiveUI(active);
  object->SetActive(active);
}

void Extensions::PlayAnimation(const Ref<Object>& object, std::string_view stateName) {
  if (const auto animator = object->GetComponent<Animator>()) animator->Play(std::string(stateName));
}

void Extensions::SafeEnable(const Ref<Animator>& animator, bool enable) {
  if (animator) animator->SetEnabled(enable);
}

void Extensions::RestartCurrentAnimation(const Ref<Animator>& animator, int layer, float normalizedTime) {
  if (animator) animator->Restart(layer, normalizedTime);
}

void Extensions::FullEnable(const Ref<CanvasGroup>& group, bool enable) {
  group->alpha = enable ? 1 : 0;
  group->interactable = enable;
  group->blocksRaycasts = enable;
}

// Changes only alpha. Unlike FullEnable, it leaves `interactable` and `blocksRaycasts` as they
// were.
void Extensions::DisplayHideWholeUIWithFade(const Ref<CanvasGroup>& group, bool display, float delay) {
  CoroutineUtils::Start(Fade(group, display, delay));
}

Ref<Toggle> Extensions::GetActive(const Ref<ToggleGroup>& group) {
  if (const auto active = group->ActiveToggle()) return active;
  for (const auto& toggle : group->GetComponentsInChildren<Toggle>()) {
    if (toggle->IsOn()) return toggle;
  }
  return nullptr;
}

void Extensions::SnapTo(const Ref<ScrollView>& scrollView, const Ref<RectTransform>& target) {
  SnapTo(scrollView, target->WorldPosition(), 0, false);
}

void Extensions::SnapTo(const Ref<ScrollView>& scrollView, Vec3 targetWorldPosition, float duration, bool clamp) {
  const Ref<RectTransform> content = scrollView->content;
  if (!content) return;
  // The target's place in the view has to become the view's pivot, along the axes that scroll.
  Vec2 destination = content->AnchoredPosition();
  // In the view's own space the pivot is the origin, so the target's coordinates are the distance
  // still to go. With content at y = 100 and the target at y = -200, a vertical view moves its
  // content to 100 + 200 = 300.
  const Vec3 target = scrollView->object->WorldToLocal(targetWorldPosition);
  if (scrollView->horizontal) destination.x -= target.x;
  if (scrollView->vertical) destination.y -= target.y;

  // Movement left over from an earlier scroll would otherwise go on shifting the content after it
  // is placed.
  scrollView->StopMovement();
  if (duration > 0) {
    CoroutineUtils::Start(Slide(content, destination, duration));
    return;
  }
  content->SetAnchoredPosition(destination);
  // Has to follow the move, since it reads the position just set and brings it back into the range
  // 0 to 1.
  if (clamp) scrollView->SetNormalizedPosition(glm::clamp(scrollView->NormalizedPosition(), 0.0f, 1.0f));
}

// The size comes from the element's width and height times `scale`, not from its corners: 100 by
// 50 with a scale of (2, 2) gives 200 by 100.
Rect Extensions::GetWorldRect(const Ref<RectTransform>& element, Vec2 scale) {
  const Vec3 corner = element->WorldCorners()[0];
  return {corner.x, corner.y, element->Width() * scale.x, element->Height() * scale.y};
}

// The lower bounds belong to the screen and the upper ones do not: on a screen 1000 wide, a corner
// at x = 0 counts and one at x = 1000 does not. Only corners are looked at, not the area between
// them.
int Extensions::CountCornersVisibleFrom(const Ref<RectTransform>& element, const Ref<Camera>& camera) {
  return CountIf(element->WorldCorners(), [&](Vec3 corner) {
    const Vec2 point = ToScreen(*element, corner, camera);
    return point.x >= 0 && point.x < Screen::Size().x && point.y >= 0 && point.y < Screen::Size().y;
  });
}

bool Extensions::IsFullyVisibleFrom(const Ref<RectTransform>& element, const Ref<Camera>& camera) {
  return CountCornersVisibleFrom(element, camera) == 4;
}

bool Extensions::IsVisibleFrom(const Ref<RectTransform>& element, const Ref<Camera>& camera) {
  return CountCornersVisibleFrom(element, camera) > 0;
}

void EnumExtensions::LogUnknownName(std::string_view text, std::string_view typeName) {
  GameLog::LogErrorFormat("{0} in not part of enum {1}", text, typeName);
}

Vec2 PanelSpaceUtils::SwitchToPanelSpace(const Ref<RectTransform>& source, const Ref<RectTransform>& destination,
                                         const Ref<Camera>& sourceCamera, const Ref<Camera>& /*destinationCamera*/) {
  // The destination's canvas knows its own camera.
  const Vec2 local = destination->ScreenToLocal(ToScreen(*source, source->WorldCenter(), sourceCamera));
  // Subtracting the rectangle's centre puts the middle of the destination, not its pivot, over the
  // source. Anchored at (10, 0), with a local point of (50, 20) and a centre of (5, 5), it goes to
  // (55, 15).
  return destination->AnchoredPosition() + local - destination->LocalRect().Center();
}

}  // namespace game
