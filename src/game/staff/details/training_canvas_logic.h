#pragma once

#include "engine/graphics/picture.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/staff_enums.h"

namespace engine {
class Button;
class Image;
class ParticleSystem;
class Text;
}  // namespace engine

namespace game {

class StaffInfoCard;
class StaffMoreInfoSceneController;
struct PlayerItem;
struct ProfileStaffData;

// The widgets with which one stat is trained.
class TrainingStatPanel : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<Text> levelLabel, levelValue, description;
  Ref<Text> requiredPoints, requiredCurrency;
  Ref<Image> currencyImage, getMoreCashIcon;
  Ref<Button> trainButton, getMoreCardsButton, getMoreCashButton;
  Ref<Object> maxMark, emptyLabel;
  Ref<Text> currentBoost, nextBoost;
  Ref<ParticleSystem> particles;
  std::vector<Ref<Object>> objsToDeactivateOnMax;
};

// The widgets of one energy item.
class EnergyItemPanel : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<Button> ownedButton, buyButton;
  Ref<Text> ownedText, amountRecoveredText;
};

// The training panel: levels the stats of one member up, feeds it energy items and sends it to rest.
class TrainingCanvasLogic : public Component {
 public:
  static constexpr ConsumableType kEnergyItems[] = {ConsumableType::EnergyNormal, ConsumableType::EnergySilver,
                                                    ConsumableType::EnergyGold};

  void Describe(Fields& fields) override;

  // Called by the screen.
  void Init(Ref<StaffMoreInfoSceneController> controller, int staffId);
  // Reads the owned training points.
  void resetTrainingCardsData();
  void checkAvailableUpgrades();
  void updateAllEnergyOwned();
  void updateEnergyButtonsState();
  void checkForEnergyInfoUpdate();
  // Keeps the buttons fresh while a level-up is under way.
  void checkForForceTrainingStateRefresh();
  void updateOwnedAmounts(const PlayerItem& item);

  CurrencyTypes GetTrainingCurrencyForType(TrainingItemTypes stat) const;
  int GetTrainingCostForType(TrainingItemTypes stat) const;
  // By stat.
  std::vector<Ref<Button>> TrainingButtonList() const;

  // The buttons.
  void OnSkillCardUsed() { OnTrainButton(TrainingItemTypes::Skill, "TRAI_003"); }
  void OnEmpathyCardUsed() { OnTrainButton(TrainingItemTypes::Empathy, "TRAI_004"); }
  void OnDedicationCardUsed() { OnTrainButton(TrainingItemTypes::Dedication, "TRAI_005"); }
  void onButtonConsumeEnergyNormal() { onUseEnergyConsumable(ConsumableType::EnergyNormal); }
  void onButtonConsumeEnergySilver() { onUseEnergyConsumable(ConsumableType::EnergySilver); }
  void onButtonConsumeEnergyGold() { onUseEnergyConsumable(ConsumableType::EnergyGold); }
  void onNotEnoughEnergyConsumable(ConsumableType type);
  void onButtonSendToRoom();
  void onButtonGetMoreTrainingCards();
  void onButtonGetMoreCash();
  void OnBackButton();

 private:
  struct Stat {
    int pointsPool = 0;
    int pointsRequired = 0;
    int price = 0;
    CurrencyTypes currency = CurrencyTypes::SoftCurrency;
    // False at the top level, and when the catalogue lacks the level-up.
    bool onSale = false;
  };

  // What a used energy item does, whether or not the panel is still there.
  static void onEnergyRecovered(Ref<TrainingCanvasLogic> panel, const std::shared_ptr<ProfileStaffData>& staff,
                                ConsumableType type);

  Stat& StateOf(TrainingItemTypes stat) { return _stats.at(static_cast<size_t>(stat)); }
  TrainingStatPanel& PanelOf(TrainingItemTypes stat) const { return *_statPanels.at(static_cast<size_t>(stat)); }
  std::string LevelUpBundleName(TrainingItemTypes stat) const;

  void updateStatInfoDescriptions();
  void updateLevelInfoForTrainingStat(TrainingItemTypes stat);
  void UpdateTrainingCost(TrainingItemTypes stat);
  void CheckAvailableUpgradeForType(TrainingItemTypes stat);
  void initializeTrainingPointsInfo(TrainingItemTypes stat, int points);
  void OnTrainButton(TrainingItemTypes stat, const char* analyticsElement);
  bool canApplyTrainingCards(TrainingItemTypes stat);
  Routine TrainingCardApplication(TrainingItemTypes stat);

  void updateEnergyOwnedInfo(ConsumableType type, int amount);
  void checkConsumableButtonsState();
  void onUseEnergyConsumable(ConsumableType type);
  Routine PlayEnergyEffect();

  void onSendToRoom();
  void updateStaffAssignmentInfo();

  Ref<StaffInfoCard> _staffCard;
  Ref<Text> _taskAssignedTo;
  Ref<Button> _sendToRoomButton;
  Color _trainingStatNotEnoughReqColor{1, 0, 0, 1};
  Color _trainingStatEnoughReqColor;
  std::array<PicturePtr, 2> _currencySprite;
  // Skill, Dedication, Empathy.
  std::array<Ref<TrainingStatPanel>, 3> _statPanels;
  // In the order of kEnergyItems.
  std::array<Ref<EnergyItemPanel>, 3> _energyPanels;
  Ref<Object> _energyConsumableEventParticles;
  // The seconds before an effect starts, and then before it stops.
  Vec2 _trainingEventParticlesWaitTimes{0};
  Vec2 _energyConsumeEventParticlesWaitTimes{0};

  Ref<StaffMoreInfoSceneController> _controller;
  std::shared_ptr<ProfileStaffData> _profileStaffData;
  RowPtr<StaffDataEntry> _staffDataEntry;
  std::array<Stat, 3> _stats;
  int _levelUpsUnderWay = 0;
  int _cashShown = 0;
  bool _isAssignedToPassiveMission = false;
};

}  // namespace game
