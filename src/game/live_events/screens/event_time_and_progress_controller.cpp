/*
 * Shows the time left in a live event and how far the player has come, as a bar, a percentage and
 * milestone marks. Initialize fills the parts that are present and shows or hides the container;
 * its first call also subscribes, so later score changes update the bar and a new event fills
 * everything again.
 */
#include "game/live_events/screens/event_time_and_progress_controller.h"

#include "engine/ui/widgets.h"
#include "game/app_core/time/time_label_logic.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/widgets/animated_controls.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/live_events/event_support.h"
#include "game/live_events/rewards/event_rewards_manager.h"

namespace game {

using namespace live;

void EventTimeAndProgressController::DrawSeparators(const RuntimeEventPlayerProgress& progress,
                                                    const Template& separator, const Ref<Object>& container) {
  // Initialize can run many times, so the old marks go first or they would pile up.
  container->DestroyChildren();
  if (progress.MaxScore <= 0) return;
  for (const int64_t threshold : progress.Scores) {
    // The mark's anchor is its share of the full score: a threshold of 50 with a maximum of 200
    // sits a quarter of the way along.
    const Vec2 place(Fraction(threshold, progress.MaxScore), 0.5f);
    RectOf(Instantiate(separator, container))->SetAnchors(place, place);
  }
}

void EventTimeAndProgressController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _container);
  OPTIONAL_FIELDS(fields, _timer, _playerProgress, _separatorPrefab, _separatorsContainer, _playerProgressValue);
}

void EventTimeAndProgressController::Initialize() { Initialize(Events().CurrentEvent); }

void EventTimeAndProgressController::Initialize(const std::shared_ptr<RuntimeEventData>& currentEventData) {
  if (currentEventData) {
    if (_timer)
      _timer->Init(std::max(currentEventData->status->StartTime, TimeManager::Now()),
                   currentEventData->status->EndTime);
    ShowProgress(*currentEventData->playerProgress);
    if (_separatorPrefab && _separatorsContainer)
      DrawSeparators(*currentEventData->playerProgress, _separatorPrefab, _separatorsContainer);
  } else {
    GameLog::LogWarning("Unable to start EvemtTimeAndProgressInitialization because event data is null");
  }
  Extensions::FullEnable(_container, currentEventData != nullptr);

  // Reached without an event too, so that a hidden display comes up when one starts. The flag
  // keeps repeated calls from subscribing again.
  if (_eventsReady) return;
  _eventsReady = true;
  Events().OnEventStart.Add(this, [this] { Initialize(); });
  Events().OnEventScoreChange.Add(
      this, [this](const std::shared_ptr<RuntimeEventPlayerProgress>& progress) { ShowProgress(*progress); });
}

void EventTimeAndProgressController::ShowProgress(const RuntimeEventPlayerProgress& progress) {
  if (_playerProgress) _playerProgress->AnimateValue(progress.ProgressPercent());
  // Rounded down to a whole percent, so 0.996 reads as 99% and the label does not claim 100% too
  // early.
  WriteLabel(_playerProgressValue, Format("{0:P0}", std::floor(progress.ProgressPercent() * 100) / 100));
}

void EventTimeAndProgressController::Hide() {
  Extensions::FullEnable(_container, false);
  if (_timer) _timer->Finish();
}

}  // namespace game
