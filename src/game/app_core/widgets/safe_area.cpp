/*
 * Fits cameras, rectangles and scales to the screen's shape and safe area. The orientation last
 * seen lives in one shared slot, and CheckForChange compares the screen with it and raises the
 * event on a difference. SafeAreaRect listens to that event while enabled and also reapplies
 * itself on each update. The camera and scale adjustments are made when their components are
 * created, started or enabled.
 */
#include "game/app_core/widgets/safe_area.h"

#include "engine/graphics/camera.h"
#include "engine/ui/rect_transform.h"

namespace game {
namespace {

constexpr int IPHONE_X_ASPECT_RATIO = 2;
constexpr float SIZE_FACTOR_FOR_IPHONE_X = 0.8f;

struct KnownOrientation {
  ScreenOrientation orientation = Screen::Orientation();
  Event<ScreenOrientation> changed;
};

}  // namespace

Event<ScreenOrientation>& OrientationManager::orientationChangedEvent() { return Slot<KnownOrientation>().changed; }

ScreenOrientation OrientationManager::Orientation() { return Slot<KnownOrientation>().orientation; }

void OrientationManager::OnStart() {
  Slot<KnownOrientation>().orientation = Screen::Orientation();
  CallLater(1, CheckForChange, 0.5f);
}

void OrientationManager::CheckForChange() {
  const ScreenOrientation now = Screen::Orientation();
  if (Slot<KnownOrientation>().orientation == now) return;
  // Stored before the event is raised, so a listener that asks for Orientation() gets the new one.
  Slot<KnownOrientation>().orientation = now;
  orientationChangedEvent()(now);
}

void UISafeAreaHelper::AdjustViewport(Camera& camera) {
  const float width = Screen::Size().x;
  // The camera's rectangle is in fractions of the screen. On a screen 2000 wide, a safe area from
  // 100 with a width of 1800 gives 0.05 and 0.9, at full height.
  camera.rect = {SafeArea().x / width, 0, SafeArea().width / width, 1};
}

void ApplySafeAreaToCamera::Apply() {
  if (const auto camera = GetComponent<Camera>()) UISafeAreaHelper::AdjustViewport(*camera);
}

void SafeAreaRect::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _adjustLeftMargin, _adjustRightMargin, _adjustTopMargin, _adjustBottomMargin);
}

void SafeAreaRect::OnEnable() {
  OrientationManager::orientationChangedEvent().AddUnique(this, &SafeAreaRect::ApplySafeArea);
  ApplySafeArea();
}

void SafeAreaRect::OnDisable() { OrientationManager::orientationChangedEvent().RemoveAll(this); }

void SafeAreaRect::ApplySafeArea() {
  const auto rect = GetComponent<RectTransform>();
  if (!rect) return;
  const Vec2 safeMin = UISafeAreaHelper::SafeArea().Min() / Screen::Size();
  const Vec2 safeMax = UISafeAreaHelper::SafeArea().Max() / Screen::Size();
  // The flags choose for each axis: true takes the safe area's edge, false keeps the present
  // anchor. Here x is the left edge and y the bottom one.
  const Vec2 min = glm::mix(rect->AnchorMin(), safeMin, glm::bvec2(_adjustLeftMargin, _adjustBottomMargin));
  const Vec2 max = glm::mix(rect->AnchorMax(), safeMax, glm::bvec2(_adjustRightMargin, _adjustTopMargin));
  // This runs on every update, so the anchors are written only when they differ.
  if (min != rect->AnchorMin() || max != rect->AnchorMax()) rect->SetAnchors(min, max);
}

float ContainerSafeAreaUpdater::GetSizeFactor() {
  // Whole-number division: 2400 by 1080 gives 2 and so a factor of 0.8, while 1920 by 1080 gives 1
  // and a factor of 1. GetSize divides by the factor, so a scale of 1 becomes 1.25 on the first
  // screen.
  const int ratio = Screen::Width() / Screen::Height();
  return ratio < IPHONE_X_ASPECT_RATIO ? 1 : static_cast<float>(ratio - 1) * SIZE_FACTOR_FOR_IPHONE_X;
}

void ContainerSafeAreaUpdater::OnEnable() {
  // Kept from the first enabling only. Otherwise each new one would scale the result again, from
  // 1.25 to 1.5625.
  if (!_initialSize) _initialSize = object->scale.x;
  object->scale = Vec3(GetSize(*_initialSize));
}

void AutoAspectRatioUpdater::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, newAspectRatio);
}

Vec2i AutoAspectRatioUpdater::GetAspectRatio(int width, int height) {
  // 2400 by 1080 has the common divisor 120 and becomes 20 by 9. The lower bound of 1 prevents
  // division by zero when both sides are 0.
  return Vec2i(width, height) / std::max(std::gcd(width, height), 1);
}

void AutoAspectRatioUpdater::OnCreate() {
  const Vec2i ratio = GetAspectRatio(Screen::Width(), Screen::Height());
  if (ratio.x > 16 && ratio.y <= 9) Set169();
}

void AutoAspectRatioUpdater::Set169() { GetComponent<Camera>()->SetAspect(newAspectRatio); }

void AutoAspectRatioUpdater::SetOri() { GetComponent<Camera>()->ResetAspect(); }

}  // namespace game
