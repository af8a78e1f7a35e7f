#pragma once

#include "engine/graphics/picture.h"
#include "game/app_core/popups/pop_up_controller.h"
#include "game/content_data/rows/department_enums.h"
#include "game/live_events/rewards/event_rewards_manager.h"
#include "game/mission_screens/rewards/mission_complete_screen_logic.h"
#include "game/store/gacha/gacha_cards.h"

namespace game {

class StaffInfoCard;

// Presents the milestone rewards that were just paid, one after another.
class EventRewardsPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  // While a reward is left, it is shown instead.
  bool OnForcedClose() override;
  void SetNextReward();
  void OnContinueAction();

 private:
  using Prize = MissionCompleteScreenLogic::Prize;

  bool HasRewardsLeft() const { return _popUpModel && _rewardIdx < _popUpModel->rewardsToGive.size(); }
  void ShowPicture(Prize prize, MissionRewardType type, const RuntimeEventReward& reward);
  // Answers false if the rank has no card.
  bool ShowStaffCard(const Prize& prize, const RuntimeEventReward& reward);
  Routine TurnStaffCard(Ref<StaffInfoCard> card, Ref<Object> compensationPlace, StaffRank rank);

  Ref<MissionCompleteScreenLogic> _missionCompleteScreenLogic;
  std::vector<CardByRarityConfig> _staffCardsByRank;
  Template _trainingCard;
  std::shared_ptr<EventRewardsPopUpModel> _popUpModel;
  size_t _rewardIdx = 0;
};

// The prize of an unlocked department: its name and its price, or what was paid because it was unlocked before.
class EventDepartmentUnlockReward : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnStart() override;

  Ref<Text> _departmentTitle, _departmentCost, _duplicatedRewardAmount;
  Ref<Image> _priceIcon;
  DepartmentType _departmentType = DepartmentType::NONE;
  PicturePtr _hardCurrencySprite, _softCurrencySprite;
  Ref<Animator> _animator;
  std::string _eventRewardId;
};

}  // namespace game
