/*
 * Builds the strip of reward symbols and moves it through a spin that ends on a chosen set. Setup
 * must come first, as it lays out the symbols and takes the speeds. StartSpin then runs the Spin
 * routine, whose phases all move the strip through Simulate and SetOffset, while CompleteSpin
 * supplies the set to stop on. Listeners of onSpinEnd find the reel at rest and ready for another
 * spin.
 */
#include "game/store/spin/spin_reel.h"

#include "engine/base/format.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/dictionaries.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/audio_rows.h"
#include "game/content_data/store/data_manager.h"

namespace game {

PicturePtr RewardIconsMap::Get(const SpinReward& reward) {
  // An icon name that finds no picture falls back on the type's picture, just as an empty name
  // does.
  const PicturePtr named = reward.icon.empty() ? nullptr : SpritesByName().Get(reward.icon);
  return named ? named : SpritesByMissionRewardType().Get(reward.type);
}

std::string SpinReelSymbolRewardSlot::AmountText(const SpinReward& reward) {
  // A countable reward of 5 reads "5x", while 500 of a soft currency reads "500".
  return Format(IsCountable(reward.type) ? "{0:0}x" : "{0:0}", reward.amount);
}

bool SpinReelSymbolRewardSlot::IsCountable(MissionRewardType type) {
  using enum MissionRewardType;
  return type != SoftCurrency && type != Reputation && type != EventReputation;
}

void SpinReelSymbolRewardSlot::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _icon, _text);
}

void SpinReelSymbolRewardSlot::Setup(const SpinReward& reward) {
  _icon->SetPicture(RewardIconsMap::Get(reward));
  _text->SetText(AmountText(reward));
}

void SpinReelSymbol::Describe(Fields& fields) {
  Component::Describe(fields);
  fields.Add("_container", Container);
  FIELDS(fields, _rewardPrefab);
}

void SpinReelSymbol::Setup(const RewardSet& set) {
  Container->DestroyChildren();
  for (const SpinReward& reward : set.rewards)
    Instantiate<SpinReelSymbolRewardSlot>(_rewardPrefab, Container)->Setup(reward);
}

void SpinReel::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _window, _container, _symbolPrefab, _symbolSize);
}

void SpinReel::Setup(const SpinRewardsPreset& preset, const std::optional<SpinAnimationConfig>& animation) {
  _container->object->DestroyChildren();
  _symbols.clear();
  _animationConfig = animation.value_or(SpinAnimationConfig{.minIdleDuration = 1, .slowDownDuration = 2});
  _differentSymbolsCount = preset.availableRewardSets.size();
  // Leaves before the remainders below, which would divide by zero.
  if (Count() == 0) return;
  if (const auto tick = Design().SfxForHospital.Get(AudioEventsType::SpinTick)) {
    _spinTickSfxInterval = tick->secondstowaitbetweenplays;
  }

  // Enough symbols lie beyond both ends to fill the window at any offset.
  _leadingSymbols = std::max(1, CeilToInt(_window->Height() / _symbolSize / 2));
  // Offsets run up to just under Count(), so the strip needs spare symbols on both sides. With 5
  // sets and 2 leading symbols, places run from -2 to 7, ten symbols in all.
  for (int place = -_leadingSymbols; place <= Count() + _leadingSymbols; ++place) {
    // The remainder of a negative number is negative in C++, so Count() is added before a second
    // remainder. With 5 sets, place -2 gives -2, then 3, which is set 3.
    const int setIndex = (place % Count() + Count()) % Count();
    const auto symbol = Instantiate<SpinReelSymbol>(_symbolPrefab, _container->object);
    symbol->object->name += " " + std::to_string(setIndex);
    RectOf(symbol)->SetAnchoredPosition({0, _symbolSize * static_cast<float>(place)});
    symbol->Setup(preset.availableRewardSets[setIndex]);
    _symbols.push_back(symbol);
  }
  SetOffset(0);
}

void SpinReel::SetOffset(float offset) {
  const float wrapped = Repeat(offset, static_cast<float>(Count()));
  // Compares the nearest sets before _offset is overwritten. With 5 sets, going from 4.4 to 4.6
  // changes set 4 to set 0 and ticks; wrapping from 4.9 to 0.1 stays on set 0 and doesn't.
  if (_spinInProgress && RoundHalfEvenToInt(wrapped) % Count() != RoundHalfEvenToInt(_offset) % Count()) Tick();
  _offset = wrapped;
  _container->SetAnchoredPosition({0, -_offset * _symbolSize});
}

void SpinReel::Tick() {
  // Limits how often the sound plays at speed. The absolute difference lets ticks go on if the
  // scene's clock has restarted below the last tick.
  if (std::abs(Time().sinceSceneLoad - _lastSpinTickSfxTime) < _spinTickSfxInterval) return;
  _lastSpinTickSfxTime = Time().sinceSceneLoad;
  PlaySound(AudioEventsType::SpinTick);
}

// The symbols are smeared along the reel.
void SpinReel::SetBlur(float speedFraction) {
  // Squaring makes half speed give a quarter of the full blur, and removes the sign of backward
  // motion.
  const float blur = speedFraction * speedFraction * _animationConfig.blurIntensity;
  for (const auto& symbol : _symbols) symbol->object->scale.y = 1 + blur;
}

void SpinReel::StartSpin() {
  if (Count() == 0 || _spinInProgress) return;
  _spinInProgress = true;
  onSpinBegin();
  StartRoutine(Spin());
}

void SpinReel::CompleteSpin(int rewardIndex) {
  // The first index wins until Spin clears it at the end.
  if (!_targetRewardIndex) _targetRewardIndex = rewardIndex;
}

Ref<Object> SpinReel::CenterRewardGroup() const {
  // Symbols are stored from place -_leadingSymbols upwards. At offset 2 with 2 leading symbols,
  // the middle one has index 4.
  return _symbols.at(RoundHalfEvenToInt(_offset) + _leadingSymbols)->Container;
}

Routine SpinReel::Spin() {
  const SpinAnimationConfig motion = _animationConfig;
  co_await Jerk(motion.initialJerkDuration, -motion.initialJerkDistance);
  co_await Simulate(0, motion.maxSpeed / motion.speedUpDuration, motion.speedUpDuration);
  co_await Simulate(motion.maxSpeed, 0, motion.minIdleDuration);

  // The target is read once, here, so it must be named before the idle phase ends; otherwise the
  // reel stops on set 0.
  const float target = static_cast<float>(_targetRewardIndex.value_or(0));
  // Braking from full speed covers speed times duration over 2, and the last jerk goes back by its
  // distance. For target 3, speed 10, duration 2 and jerk 0.5, braking starts at -6.5, reaches 3.5
  // and settles on 3.
  const float slowDownStart = target - motion.maxSpeed * motion.slowDownDuration / 2 + motion.stopJerkDistance;
  // Repeat turns the gap into a forward run of less than one turn. With 5 sets, from offset 1 to
  // -6.5 the gap of -7.5 becomes 2.5.
  co_await RunTo(_offset + Repeat(slowDownStart - _offset, static_cast<float>(Count())));
  co_await Simulate(motion.maxSpeed, -motion.maxSpeed / motion.slowDownDuration, motion.slowDownDuration);
  co_await Jerk(motion.stopJerkDuration, -motion.stopJerkDistance);

  // Removes the rounding error of the phases, so that the centre symbol is exact for listeners.
  SetOffset(target);
  SetBlur(0);
  // Both fields are reset before the event, because a listener's StartSpin or CompleteSpin would
  // otherwise be ignored.
  _spinInProgress = false;
  _targetRewardIndex.reset();
  onSpinEnd();
}

Routine SpinReel::Simulate(float speed, float acceleration, float duration) {
  const float start = _offset;
  for (float t = 0; t < duration;) {
    co_await NextFrame();
    t = std::min(t + Time().smoothDelta, duration);
    // The position is worked out from the start of the phase, not added up by frame, and t is
    // capped at the duration. The distance therefore doesn't depend on the frame rate, and a phase
    // of zero length moves nothing.
    SetOffset(start + speed * t + acceleration * t * t / 2);
    SetBlur(_animationConfig.maxSpeed > 0 ? (speed + acceleration * t) / _animationConfig.maxSpeed : 0);
  }
}

Routine SpinReel::Jerk(float duration, float distance) {
  // Speeds up for one half and brakes for the other, each covering half the distance. For 0.4
  // seconds and distance 1, the acceleration is 25, the peak speed 5 and each half covers 0.5.
  const float half = duration / 2;
  co_await Simulate(0, distance / (half * half), half);
  co_await Simulate(distance / half, -distance / (half * half), half);
}

Routine SpinReel::RunTo(float offset) {
  const float speed = _animationConfig.maxSpeed;
  // Without speed the duration is zero, so the run is skipped and Spin's final SetOffset still
  // reaches the target.
  return Simulate(speed, 0, speed > 0 ? (offset - _offset) / speed : 0);
}

}  // namespace game
