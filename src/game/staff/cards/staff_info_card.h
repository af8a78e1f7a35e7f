#pragma once

#include "engine/animation/curve.h"
#include "engine/graphics/picture.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/staff/cards/staff_info_shower.h"

namespace engine {
class Animator;
class Button;
class RectTransform;
class Slider;
class Text;
}  // namespace engine

namespace game {

class ButtonHighlightController;
class StaffCollectionController;

// The card of one staff member: picture, name, training levels, energy and rank. A template may leave any part out.
class StaffInfoCard : public IStaffInfoShower {
 public:
  static Color GetColorForCurrentEnergy(float currentEnergyFactor);

  void Describe(Fields& fields) override;

  void SetStaffInfo(int staffId, RowPtr<StaffDataEntry> staffData, bool isStaffOwned,
                    bool useEditModeHUDForEnergy = false, Ref<Canvas> mainCanvas = nullptr,
                    bool setHighlightID = false) override;
  // Answers whether anything was rewritten.
  bool SetEnergyInfo(bool fromRecruitmentScreen = false, bool withProgressBarAnim = false);
  // Colours the energy text by whether the member can afford this change a cycle; a cost is negative.
  void HideEnergyText();
  void SetStaffEnergyConsumptionRequirement(float energyRequired);
  bool HasEnoughEnergyToBeAssigned() const { return _hasEnoughEnergy.value_or(false); }
  // Makes the next fill fade from the colours of CachedStaffRank to its own.
  void SetRarityTransition(bool isWithBump);

  // Training.
  int getCurrentLevelForTrainingStat(TrainingItemTypes stat) const { return ProgressOf(stat).level; }
  float getCurrentProgressionPointsForTrainingStat(TrainingItemTypes stat) const { return ProgressOf(stat).points; }
  float getPointsForNextLevelForTrainingStats(TrainingItemTypes stat) const { return ProgressOf(stat).pointsNeeded; }
  float getPointsForMaxLevelForTrainingStats(TrainingItemTypes stat) const;
  bool hasTrainingStatAtMaxLevel(TrainingItemTypes stat) const;
  float getCurrentLevelBoostForTrainingStat(TrainingItemTypes stat) const;
  // 0 at the top level.
  float getNextLevelBoostForTrainingStat(TrainingItemTypes stat) const;
  // Reads the three levels again; a type that is not owned shows none.
  void UpdateTrainingLevels();
  // Adds points to the owned member's record, up to those of the top level.
  void TrainingStaffUpgrade(TrainingItemTypes type, float amount);

  // The recruitment reveal. The first marks it as a duplicate, and answers where the training cards go.
  Ref<Object> ActivataDuplicatedGroup();
  void SetCardFlip();
  void forceShowCardFront();
  void ToggleAnimation(bool enable);

  // The collection.
  void setMoreStaffInfoButton(Ref<StaffCollectionController> collectionController, bool isStaffOwned);
  void onStaffMoreInfoSceneButtonClick();

  int StaffID = -1;
  StaffRank CachedStaffRank = StaffRank::NONE;
  Ref<Object> CVCardContainerTransform;
  Ref<Button> ButtonStaffMoreInfoScene;

 private:
  struct Progress {
    int level = 0;
    float points = 0;  // Gathered inside the level.
    float pointsNeeded = 0;
  };
  struct RankColors {
    Color border, background;
  };
  // What the template gave, to return to.
  struct NormalLook {
    Color energyText, energyOutline;
    PicturePtr background;
  };

  void OnCreate() override;
  void OnUpdate() override;

  const Progress& ProgressOf(TrainingItemTypes stat) const { return _progress.at(static_cast<size_t>(stat)); }
  const NormalLook& Normal();
  void UpdateTrainingLevel(TrainingItemTypes stat);
  void ShowRank();
  void ShowFrames();
  void SetEnergyBar(float fraction);
  void PickFlip();
  Routine AnimateEnergyBar(float target);
  Routine RarityTransition(RankColors from, RankColors to, bool isSpecial, bool withBump);

  Ref<Image> Rarity, RarityBackground, RaritySpecial, RarityBackgroundSpecial;
  Ref<Text> Name, HospitalName, Profession;
  Ref<Text> SkillTextValue, EmpathyTextValue, DedicationTextValue;
  Ref<Slider> SkillValue, EmpathyValue, DedicationValue;
  std::vector<Ref<Text>> CurrentTrainingStatBoostText;
  Ref<Slider> EnergyProgressbar;
  Ref<Image> EnergyProgressbarImage;
  Ref<Text> EnergyTextValue, EnergyTextValueEditModeHUD;
  Ref<Object> PassiveSkillContainer;
  Color EnergyConsumptionNotOkColor{1, 0, 0, 1};
  Color EnergyConsumptionNotOkOutlineColor;
  Ref<engine::Animator> Animator;
  Ref<Object> _trainingLevels;
  Ref<Object> _duplicatedObj;
  Ref<Object> _trainingCardContainerTransform;
  Ref<RectTransform> _container;
  Ref<ButtonHighlightController> _occupiedHighlightController;
  Ref<Image> _circleBorderImage, _circleBackgroundImage, _cardBorderImage;
  Ref<Object> _rarityBumpTransform;
  float _rarityTransitionDuration = 2.5f;
  float _rarityTransitionDelay = 0.25f;
  Curve _bumpCurve{"1 1.15 1"};
  Curve _colorTransitionCurve;

  bool _isOwned = false;
  bool _isRarityTransition = false;
  bool _isRarityTransitionBump = false;
  Ref<StaffCollectionController> _collectionController;
  float _energyCurrentOnLastStep = 0;
  float _energyMaxOnLastStep = 0;
  bool _useEditModeHUDForEnergy = false;
  bool _hasFlippedCard = false;
  bool _isInitialized = false;
  bool _isNextRecruitmentDuplicated = false;
  std::array<Progress, 3> _progress;
  Ref<Canvas> _mainCanvas;
  // Empty until the first check.
  std::optional<bool> _hasEnoughEnergy;
  std::optional<NormalLook> _normalLook;
  RoutineHandle _barAnimation;
};

}  // namespace game
