/*
 * Finds the station under a single touch each frame and turns the touch into events. A move that
 * is fast enough raises `onStationSwiped`, while a touch that began on a station and ends over an
 * enabled one raises `onStationTouched`. `beganSwipeStation` carries the start of the touch from
 * frame to frame, and a swipe clears it, so the same touch no longer counts as a tap when it ends.
 */
#include "game/time_management/level/touch_manager.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/physics.h"
#include "engine/input/input.h"

namespace game::nursery {

namespace {

// A move of more than this in one frame is a swipe.
constexpr float kSwipeStep = 30;

}  // namespace

void TimeManagementTouchManager::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, layerMask);
}

void TimeManagementTouchManager::SetInteractable(bool value) {
  if (_interactable == value) return;
  _interactable = value;
  // If `OnUpdate` runs later in this frame, it finds its own frame number here and returns.
  _ignoreInputsForFrame = Time().frame;
  CancelAllInputs();
}

void TimeManagementTouchManager::CancelAllInputs() {
  // The field is emptied before the event goes out, so a listener that calls back in here finds
  // nothing left to cancel.
  if (const auto station = std::exchange(beganSwipeStation, nullptr)) onStationSwiped(station);
}

bool TimeManagementTouchManager::IsDisabled(const Ref<Station>& station) const {
  return IsDisabled(station->stationName) || Holds(disabledInstances, station);
}

void TimeManagementTouchManager::SetDisable(const Ref<Station>& station, bool value) {
  // Erasing first keeps at most one entry per station, so a single call with false undoes repeated
  // calls with true.
  std::erase(disabledInstances, station);
  if (value) disabledInstances.push_back(station);
}

void TimeManagementTouchManager::SetDisableAll(bool value) {
  // Goes by name only. A station switched off through `disabledInstances` stays off after a call
  // with false.
  for (const StationNames name : EnumValues<StationNames>()) SetDisable(name, value);
}

// The mouse is reported as a touch too.
void TimeManagementTouchManager::OnUpdate() {
  const Input& input = Slot<Input>();
  if (!_interactable || _ignoreInputsForFrame == Time().frame || input.TouchCount() != 1) return;
  const Touch touch = input.Touches().front();
  const auto hit = Physics2D::OverlapPoint(Camera::Main()->ScreenToWorldPoint({touch.position, 0}), layerMask);
  const Ref<Station> station = hit ? hit->GetComponent<Station>() : nullptr;
  if (touch.phase == TouchPhase::Began) {
    beganSwipeStation = station;
  } else if (touch.phase == TouchPhase::Moved) {
    // The larger axis decides, not the length: (31, 0) is a swipe, (25, 25) is not.
    if (!hit || std::max(std::abs(touch.deltaPosition.x), std::abs(touch.deltaPosition.y)) <= kSwipeStep) return;
    beganSwipeStation = nullptr;
    onStationSwiped(station);
  } else if (touch.phase != TouchPhase::Stationary) {
    // The exchange comes first in the condition, so a touch that ends without a tap clears its
    // start as well.
    const bool wasTap = std::exchange(beganSwipeStation, nullptr) && touch.phase == TouchPhase::Ended;
    if (wasTap && station && !IsDisabled(station)) onStationTouched(station);
  }
}

}  // namespace game::nursery
