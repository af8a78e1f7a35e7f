#pragma once

#include "engine/animation/animator.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/store/gacha/gacha_cards.h"
#include "game/store/gacha/recruitment_reward_flow_handler.h"
#include "game/store/gacha/tutorial_elements_set.h"

namespace game {

class HospitalSelectorForStaffBehaviour;
class RedoGachaButtonShortcut;
class StaffInfoCard;
struct ProfileStaffData;
struct StoreRecruitmentSceneModel;

// The reveal of a box's prizes, which have been granted already: a folder opens, its cards turn, and the player leaves.
class StoreRecruitmentController : public SceneController {
 public:
  static constexpr size_t GACHA_ENTRIES_AMOUNT = GachaPrize::kLimit;

  // A row for points that come without a training card of their own.
  static RowPtr<TrainingCardEntry> GetDummyTrainingCardData(const std::string& TrainingItemTypeName, int amount);
  static void GoToMap();

  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  // Opens the folder, or else turns the cards, or else leaves.
  void OnBackTransition() override;
  void OnUnboxRecruitmentItem();
  void OnStaffCollection();
  void OnDepartmentSkinEquip();
  void SetTutorialMode(bool highlightCloseButton);
  // Counts the staff shown as recruited, once.
  void CheckForRecruitmentIncrement();
  void ToggleHospitalSelector(bool enable);

  // What the animations report.
  void OnAnimationEndForHospitalSelectorFitter() { ToggleHospitalSelector(true); }
  void OnFolderAnimationReady();
  void OnCardFlipReady(Ref<Object> cardFlipped);
  void CheckVodOdoForDuplicate();

 private:
  void OnDestroy() override;
  void FlipAllCards();
  void OnAllCardsFlipped();
  void RestoreTopBarButtons();
  bool CanShowHospitalSelector() const;
  bool CanEquip(const SkinDepartmentEntry& skin) const;

  // These are in store_recruitment_cards.cpp.
  void ShowCountersFor(const GachaPrize& prize) const;
  void MakeCards(const GachaPrize& prize);
  void MakeNewStaffCard(const std::string& staffType);
  void MakeTrainingPointsCards(const GachaPrize& prize);
  void MakeHospitalSkinCards(const GachaPrize& prize);
  Ref<StaffInfoCard> MakeStaffCard(const ProfileStaffData& staff);
  // Without a container the card takes the next free position. It is counted unless `counted` is off.
  template <class Card>
  Ref<Card> MakeCard(const Template& prefab, Ref<Object> container = nullptr, bool counted = true);

  Ref<Object> _backButton, _staffCollectionButton, _openBoxButton, _equipNowButton, _confirmSelectionButton;
  TutorialElementsSet _closeButtonTutorialElements;
  Ref<Animator> _folderAnimator;
  Ref<Image> _folderBack, _folderFront;
  // By GachaRank.
  std::vector<PicturePtr> _folderBackSprites, _folderFrontSprites;
  std::vector<CardByRarityConfig> _staffCardsPrefab;
  Template _currencyCardPrefab, _consumableCardPrefab, _trainingCardPrefab, _researchResourceCardPrefab,
      _skinCardPrefab;
  Template _duplicatedTrainingCardPrefab, _duplicatedCVCardPrefab, _duplicatedCurrencyCardPrefab;
  std::array<Ref<Object>, GACHA_ENTRIES_AMOUNT> _cardsPivotTransform;
  Ref<Object> _hospitalSelectorContainer;
  Ref<HospitalSelectorForStaffBehaviour> _hospitalSelector;
  Ref<Animator> _hospitalSelectorFitterAnimator;
  Ref<RedoGachaButtonShortcut> _redoButton;

  std::shared_ptr<StoreRecruitmentSceneModel> _storeRecruitmentModel;
  std::vector<GachaPrize> _prizes;
  std::vector<Ref<StaffInfoCard>> _staffCardsInScreen;
  std::vector<Ref<GachaBaseCardLogic>> _itemCardsInScreen;
  RowPtr<SkinDepartmentEntry> _skinToEquip;
  // Also the index of the next free position.
  size_t _numStaffUnboxed = 0;
  size_t _cardsFlipped = 0;
  int _duplicateCVPayout = 0;
  bool _isRecruitmentUnboxed = false;
  bool _recruitmentsCounted = false;
  bool _hudButtonsToggled = false;
  bool _needToEquipNowInMainHospitalView = false;
};

// Tells the reveal that its folder has opened.
class StoreRecruitmentOnGachaFolderReady : public StateBehaviour {
  void OnStateExit(Animator& animator, const AnimatorStateInfo& state) override;
};

// Tells the reveal that a card is turning.
class StoreRecruitmentCardFlip : public StateBehaviour {
  void OnStateEnter(Animator& animator, const AnimatorStateInfo& state) override;
};

// Shows the reveal's hospital selector a quarter into the state that makes room for it.
class StoreRecruitmentHospitalSelectorFitter : public StateBehaviour {
  void OnStateEnter(Animator& animator, const AnimatorStateInfo& state) override;
};

}  // namespace game
