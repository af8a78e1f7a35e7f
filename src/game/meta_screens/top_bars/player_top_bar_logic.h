#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/item_enums.h"
#include "game/tutorial/hints/god_voice_controler_logic.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

namespace game {

class PlayerRankView;
class PlayerTopBarButtonLogic;
struct PlayerCurrency;
struct PlayerItem;

NAMED_ENUM(PlayerTopBarButtons, PATIENTS, BEDS, REPUTATION, SOFT_CURRENCY, HARD_CURRENCY, RESOURCE_VACCINE,
           RESOURCE_STETHOSCOPE, RESOURCE_BLOODBAG, NEXT_RANK, HR_CVS, EVENT_TOKENS, MAX);

// The player's counters: currencies, reputation, patients and beds. Each screen switches on those that it wants.
class PlayerTopBarLogic : public Singleton<PlayerTopBarLogic> {
 public:
  // A balance, with the label that shows what was just spent of it.
  struct Counter {
    void Describe(Fields& fields);

    Ref<Object> container;
    Ref<Text> value;
    Ref<Text> spent;
    RoutineHandle spentRoutine;
  };

  // An object that screens switch by its type.
  struct TopBarObject {
    void Describe(Fields& fields) { FIELDS(fields, type, container); }

    PlayerTopBarButtons type{};
    Ref<Object> container;
  };

  void Describe(Fields& fields) override;
  // May run any number of times.
  void Init();
  void ConsumablesRegistration(bool registration);
  void onPostLoadingCurrentScene() { ButtonOverrideForMainThread(); }
  void OnButtonClick(PlayerTopBarButtons button);
  void OnTutorialRequest();

  void UpdatePatients();
  void UpdateBeds(bool rushed = false);

  void ToggleTopBar(bool toggle);
  void onTutorialDisplayed() { ToggleTopBar(false); }
  void onTutorialFinished();
  void ToggleHospitalInfo(bool enable);
  void ToggleReputationInfo(bool enable);
  // The training cards take the place of the hospital's counters and the reputation.
  void toggleTrainingCardsInfo(bool enable);
  void ToggleTrainingCardsInfoOnly(bool enable);
  void ToggleResourceItemsInfo(bool enable);
  void ShowResourceItemStatus(ResearchResourceType type);
  void ToggleTopBarObject(PlayerTopBarButtons type, bool enable);
  // The first makes the buttons tappable or not, the second shows or hides them.
  void ToggleButtons(bool toggle);
  void ShowButtons(bool show);
  void ButtonOverrideForMainThread();
  void StopSpentSequence();
  // In the bar's own coordinates.
  Vec2 getMenuPos(GodVoiceMenus type);

  std::vector<Ref<PlayerTopBarButtonLogic>> buttons;
  bool buttonsToggle = true;
  Ref<PlayerRankView> playerRank;

 private:
  void OnAwake() override;
  void ListenToBalances();
  void UpdateSoftCurrency(const PlayerCurrency& updatedData);
  void UpdateHardCurrency(const PlayerCurrency& updatedData);
  void UpdateReputationValues(const PlayerCurrency& updatedData);
  void UpdateResearchResource(const PlayerItem& updatedData);
  void UpdateTrainingPoints(const PlayerItem& updatedData);
  void ShowChange(Counter& counter, int balance, int delta);
  Routine ShowSpent(Ref<Text> label);
  void setTrainingPointsInfo();
  void setResearchPointsInfo();
  void OpenStore(PlayerTopBarButtons button);

  Ref<Object> _tutorialButton;
  Ref<Object> _content;
  Ref<Object> _patientValueContainer;
  Ref<Text> _patientValueText;
  Ref<Object> _bedsValueContainer;
  Ref<Text> _bedsValueText;
  Ref<Animator> _bedsAnimator;
  Ref<Object> _reputationValueContainer;
  Counter _softCurrency;
  Counter _hardCurrency;
  std::vector<Counter> _trainingCards;  // By TrainingItemTypes.
  std::vector<Counter> _resourceItems;  // By ResearchResourceType.
  std::vector<TopBarObject> _topBarObjects;
  Ref<Text> _insuranceLabelText;
  Ref<Text> _campaignLabelText;
  Ref<Text> _builderLabelText;
  float _spendAnimationLength = 1;
  float _textAnimationDuration = 1;
};

// One button of the player top bar.
class PlayerTopBarButtonLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(Ref<PlayerTopBarLogic> controller) { _controller = controller; }
  void OnButtonClick();
  void ToggleButton(bool toggle);

  PlayerTopBarButtons buttonType = PlayerTopBarButtons::MAX;

 private:
  Ref<PlayerTopBarLogic> _controller;
};

// Brings the builder's label in, in a way that depends on whether the campaign's is there too.
class BuilderConsumableTopBarController : public Component {
  void OnEnable() override;
};

}  // namespace game
