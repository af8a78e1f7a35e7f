#pragma once

#include "game/prelude.h"

namespace engine {
class CanvasGroup;
class Text;
}  // namespace engine

namespace game {

class AnimatedSlider;
class RuntimeEventPlayerProgress;
class TimeLabelLogic;
struct RuntimeEventData;

// The time left of the current live event, and the player's progress in it. Any part but the container may be absent.
class EventTimeAndProgressController : public Component {
 public:
  // Marks each milestone along a score bar.
  static void DrawSeparators(const RuntimeEventPlayerProgress& progress, const Template& separator,
                             const Ref<Object>& container);

  void Describe(Fields& fields) override;
  void Initialize();
  // Without an event it switches itself off.
  void Initialize(const std::shared_ptr<RuntimeEventData>& currentEventData);
  void Hide();

 private:
  void ShowProgress(const RuntimeEventPlayerProgress& progress);

  Ref<CanvasGroup> _container;
  Ref<TimeLabelLogic> _timer;
  Ref<AnimatedSlider> _playerProgress;
  Template _separatorPrefab;
  Ref<Object> _separatorsContainer;
  Ref<Text> _playerProgressValue;
  bool _eventsReady = false;
};

}  // namespace game
