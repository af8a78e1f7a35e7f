/*
 * Narrows pointer clicks in two layers: the slow button checks the time, then hands the click to
 * the single-touch one, which plays the sound.
 */
#include "game/app_core/widgets/touch_buttons.h"

#include "engine/audio/audio_source.h"
#include "game/content_data/audio/scene_sounds.h"

namespace game {
namespace {

struct SlowClicks {
  std::optional<float> lastClickTime;
};

}  // namespace

void SingleTouchButton::OnPointerClick(const PointerEvent& event) {
  if (!IsInteractable()) return;
  const auto sound = GetComponent<CustomSFXController>();
  const auto source = GetComponent<AudioSource>();
  if (event.pointerId == 0) Button::OnPointerClick(event);
  if (sound) {
    sound->PlaySFX();
  } else if (source) {
    source->Play();
  }
}

void SingleSlowTouchButton::OnPointerClick(const PointerEvent& event) {
  // A refused click leaves this time alone: after one at 10.0, 10.3 is dropped and 10.5 passes.
  std::optional<float>& last = Slot<SlowClicks>().lastClickTime;
  const float now = Time().now;
  if (!IsInteractable() || (last && now - *last < INTERNAL_TIME_BETWEEN_CLICKS)) return;
  last = now;
  SingleTouchButton::OnPointerClick(event);
}

}  // namespace game
