#pragma once

#include "engine/base/date_time.h"
#include "game/app_core/popups/pop_up_controller.h"
#include "game/app_core/popups/pop_up_model.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/content_data/rows/staff_enums.h"

namespace engine {
class Animator;
}  // namespace engine

namespace game {

class LocalizationTextWithLabel;
class PlayerRankView;
struct PlayerRankAndLevel;

// Announces a new level.
struct RankPopUpModel : PopUpModel {
  RankPopUpModel() : PopUpModel(PopUpSceneIndex::RankUpPopUpScene) {}

  std::shared_ptr<PlayerRankAndLevel> CurrentPlayerRankAndLevel;
  int CurrentReputation = 0;
  bool HasRankUp = false;
  bool FromTallyScreen = false;
};

// Previews the next level.
struct NextRankPopUpModel : RankPopUpModel {
  NextRankPopUpModel() { popUpIndex = PopUpSceneIndex::NextRankUpPopUp; }
};

// Congratulates the player on a new level and lists its rewards.
class RankPopUpController : public PopUpController {
 public:
  // The place of one kind of reward.
  struct RankReward {
    void Describe(Fields& fields);

    Ref<Object> RewardObject;
    Ref<Text> RewardText;
    MissionRewardType RewardType{};
    TrainingItemTypes RewardTrainingType = TrainingItemTypes::Max;
  };

  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnAcceptButton() override;
  bool OnForcedClose() override;
  bool HandleBackButton() override;

 protected:
  virtual void closePopupAction();
  // What both pop-ups do first: keep the model and start the rank view.
  void Open(const std::shared_ptr<PopUpModel>& model);
  void FillRewards(int level);

  std::shared_ptr<RankPopUpModel> _popUpModel;
  Ref<PlayerRankView> _rankView;
  bool _closedPopup = false;

 private:
  void PlaceReward(MissionRewardType type, const std::string& reward);
  void StartHospitalOverview();

  Ref<Animator> _entryAnimation;
  Ref<Object> _staffRefillRankReward;
  std::vector<RankReward> _possibleRankReward;
  bool _inputLock = false;
  DateTime _tutorialStepStartTime;
};

// Shows what the next level needs and gives.
class NextRankPopUpController : public RankPopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;

 private:
  void closePopupAction() override { _closedPopup = true; }

  Ref<LocalizationTextWithLabel> _nextLevelText;
  Ref<Text> _currentReputation;
  Ref<Text> _neededReputation;
};

}  // namespace game
