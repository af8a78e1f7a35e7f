#pragma once

#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_controller.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

struct DisasterStatus;

// What the two disaster pop-ups share: they describe one disaster, and either way of closing them leads on to its
// story.
class DisasterPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void OnAcceptButton() override;
  void OnOutsideTap() override { OnAcceptButton(); }

 protected:
  // Answers false, with an error logged, if the disaster is unknown.
  bool Load(const std::string& hospitalId, const std::string& disasterId);
  virtual void Continue() = 0;

  Ref<Text> _descriptionLabel;
  std::string _hospitalId;
  std::shared_ptr<DisasterStatus> _disasterStatus;
  RowPtr<DisasterDataEntry> _disasterConfig;
  bool _isInitialized = false;
};

// Announces a disaster, with the time left to prepare for it.
class DisasterStartPopupSceneController : public DisasterPopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;

 private:
  void OnUpdate() override;
  void Continue() override;

  Ref<Object> _disasterNowPanel, _remainingTimePanel;
  Ref<Text> _remainingPrepTimeLabel;
};

// Tells that a disaster's time ran out, and how far the player got.
class DisasterEndFailPopUpSceneController : public DisasterPopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;

 private:
  void Continue() override;

  Ref<Text> _progressLabel;
  Ref<Slider> _progresSlider;
};

}  // namespace game
