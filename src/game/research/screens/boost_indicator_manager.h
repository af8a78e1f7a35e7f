#pragma once

#include "engine/graphics/picture.h"
#include "game/app_core/singleton.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

struct GameBoostStatus;
struct ResearchNodeStatus;

// The research button of the hospital's HUD: a running node's boost and time, or a notice when one can be claimed.
class BoostIndicatorManager : public Singleton<BoostIndicatorManager> {
 public:
  void Describe(Fields& fields) override;

  void UpdateBoostStatus();
  void UpdateBoostIndicator();
  void UpdateShowResearchButton();
  // Presses the button, once research has been introduced.
  void CallIndicatorAction();

  bool isAnyBoostActive = false;

 private:
  void OnStart() override;
  Routine Run();
  void Press();

  Ref<Object> _researchFlowContainer;
  Ref<Text> _boostTimer;
  Ref<Image> _boostIcon;
  std::vector<PicturePtr> _indicatorIcons;
  Ref<Object> _researchIconContainer;
  Ref<Object> _boostIconContainer;
  Ref<Object> _notificationIcon;

  std::shared_ptr<ResearchNodeStatus> _nodeStatus;
  std::shared_ptr<GameBoostStatus> _currentBoost;
};

}  // namespace game
