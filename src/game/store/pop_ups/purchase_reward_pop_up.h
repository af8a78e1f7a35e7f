#pragma once

#include "engine/animation/animator.h"
#include "game/app_core/popups/pop_up_controller.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/store/gacha/gacha_cards.h"

namespace game {

struct PurchaseRewardPopUpModel;

// One line of what a package held.
class PurchaseRewardPopUpItem : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<Image> rewardIcon;
  Ref<Text> rewardText;
};

// Shows what a real-money package gave.
class PurchaseRewardPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnAcceptButton() override { CloseSelf(); }

 private:
  void AddLine(const PackageEntity& item, MissionRewardType kind);
  void AddStaffCard(const PackageEntity& item);

  Ref<Object> _staffRewardAnchor, _rewardItemAnchor;
  Template _rewardItemObject, _duplicatedCVCardPrefab;
  std::vector<CardByRarityConfig> _staffCardsPrefab;
  OrderedMap<TrainingItemTypes, PicturePtr> _purchaseRewardTrainingImageGroup;
  std::shared_ptr<PurchaseRewardPopUpModel> _purchaseRewardModel;
};

// Switches the animator's object off when its state is entered.
class StaffRewardAnimBehavior : public StateBehaviour {
  void OnStateEnter(Animator& animator, const AnimatorStateInfo& /*state*/) override { animator.SetActive(false); }
};

}  // namespace game
