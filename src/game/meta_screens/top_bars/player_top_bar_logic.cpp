/*
 * Keeps the numbers on the player top bar in step with the balances, and decides which counters
 * and buttons are shown. Init fills the labels and subscribes to the currencies and items; from
 * then on each balance change arrives at an Update method, and most of these pass it to
 * ShowChange, which animates the number and briefly shows what was spent. The Toggle methods swap
 * groups of counters that share the same space, and they call one another, so their order matters.
 * Buttons are switched together, after which the story's gating is applied again on top.
 */
#include "game/meta_screens/top_bars/player_top_bar_logic.h"

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/custom_tweener_manager.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/naming.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/hospital_sim/flow/hospital_flow_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/meta_screens/meta_support.h"
#include "game/meta_screens/rank/player_rank_view.h"
#include "game/meta_screens/settings/hospital_info_logic.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/game_analytics.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"
#include "game/tutorial/pages/tutorial_manager.h"

namespace game {

namespace {

// The order here has no bearing on the display: counters are found by the enumerator's value, not
// by the position in these arrays.
constexpr std::array kTrainingItems = {TrainingItemTypes::Skill, TrainingItemTypes::Dedication,
                                       TrainingItemTypes::Empathy};
constexpr std::array kResearchItems = {ResearchResourceType::Stethoscope, ResearchResourceType::Bloodbag,
                                       ResearchResourceType::Vaccine};

// The two overloads let WriteCounts and ListenToBalances treat both kinds of item alike.
std::shared_ptr<GameItem> ItemOf(TrainingItemTypes type) { return GameData::Items()->Item(type); }
std::shared_ptr<GameItem> ItemOf(ResearchResourceType type) {
  return GameData::Items()->Item(Conventions::ResearchItemId(type));
}

// Writes the amounts at once, without animation. Each enumerator's value is the index of its
// counter, so the list must be long enough for the highest one; at() throws otherwise. Without an
// active hospital the labels keep their text.
template <class Types>
void WriteCounts(const Types& types, const std::vector<PlayerTopBarLogic::Counter>& counters) {
  if (!ActiveHospital()) return;
  for (const auto type : types) {
    const auto& label = counters.at(static_cast<size_t>(type)).value;
    // A number animation still under way would go on writing to the label and replace the amount
    // set below.
    CustomTweenerManager::Instance()->StopAnimations(label);
    label->SetText(meta::Amount(ItemOf(type)->CurrentAmount()));
  }
}

// Null when no hospital is active, which callers take as a reason to leave their labels alone.
std::shared_ptr<HospitalFlowParameters> ActiveFlow() {
  return ActiveHospital() ? HospitalFlowManager::FlowManager(ActiveHospitalId()) : nullptr;
}

// The event carries the new balance, not the change.
void SendResourceEvent(const PlayerCurrency& update, const std::string& currency, const std::string& item) {
  // The sign of the change picks the flow: -50 is reported as a sink, +50 as a source. A change of
  // zero also counts as a source.
  GameAnalytics::NewResourceEvent(update.delta >= 0 ? GAResourceFlowType::Source : GAResourceFlowType::Sink, currency,
                                  static_cast<float>(update.currentBalance), item, item);
}

// Hides the object around the label rather than the label alone, so that what is grouped with the
// text goes with it.
Action HideParentOf(Ref<Text> label) {
  return {label, [label] { label->object->Parent()->SetActive(false); }};
}

}  // namespace

// spentRoutine is left out because it is a handle that ShowChange sets while the game runs.
void PlayerTopBarLogic::Counter::Describe(Fields& fields) { FIELDS(fields, container, value, spent); }

void PlayerTopBarLogic::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, _content, _patientValueContainer, _patientValueText, _bedsValueContainer, _bedsValueText,
         _bedsAnimator, _reputationValueContainer, _softCurrency, _hardCurrency, _trainingCards, _resourceItems,
         _topBarObjects, _insuranceLabelText, _campaignLabelText, _builderLabelText, _spendAnimationLength,
         _textAnimationDuration, _tutorialButton);
  // Added by hand because the name it is registered under has an underscore that the member lacks.
  fields.Add("_playerRank", playerRank);
  METHODS(fields, OnTutorialRequest);
}

void PlayerTopBarLogic::OnAwake() {
  // Inactive buttons are collected too, so that Init, ToggleButtons and ShowButtons also reach
  // those on counters that are hidden at this point.
  buttons = GetComponentsInChildren<PlayerTopBarButtonLogic>(Search::IncludeInactive);
}

// Expects OnAwake to have gathered the buttons. Every step either sets a value outright or guards
// against repetition, as ListenToBalances does.
void PlayerTopBarLogic::Init() {
  for (const auto& button : buttons) button->Init(this);
  playerRank->Init();
  playerRank->QueueLevelsOfEarlierRun();
  playerRank->RefreshAppareance(0, 0);
  _softCurrency.value->SetText(meta::Amount(BalanceOf(CurrencyTypes::SoftCurrency)));
  _hardCurrency.value->SetText(meta::Amount(BalanceOf(CurrencyTypes::HardCurrency)));
  _hardCurrency.spent->SetActive(false);
  ListenToBalances();
  UpdatePatients();
  UpdateBeds(false);
  // Zero stands in until real amounts can be read: the next call overwrites it only if a hospital
  // is active.
  for (const Counter& counter : _trainingCards) counter.value->SetText(meta::Amount(0));
  setTrainingPointsInfo();
  ButtonOverrideForMainThread();
  meta::InitEventSwitches(object);
}

// Subscribes each handler once. Init can run repeatedly, and without the Contains check a second
// subscription would animate every change twice and report each currency change twice to
// analytics. A balance that is null is skipped.
void PlayerTopBarLogic::ListenToBalances() {
  const auto listen = [this](const auto& balance, auto handler) {
    if (balance && !balance->OnBalanceChanged.Contains(this, handler)) balance->OnBalanceChanged.Add(this, handler);
  };
  const auto currencies = GameData::Currencies();
  listen(currencies->Item(CurrencyTypes::SoftCurrency), &PlayerTopBarLogic::UpdateSoftCurrency);
  listen(currencies->Item(CurrencyTypes::HardCurrency), &PlayerTopBarLogic::UpdateHardCurrency);
  listen(currencies->Item(CurrencyTypes::Reputation), &PlayerTopBarLogic::UpdateReputationValues);
  for (const auto type : kResearchItems) listen(ItemOf(type), &PlayerTopBarLogic::UpdateResearchResource);
  for (const auto type : kTrainingItems) listen(ItemOf(type), &PlayerTopBarLogic::UpdateTrainingPoints);
}

void PlayerTopBarLogic::ConsumablesRegistration(bool registration) {
  const auto consumables = ConsumableManager::Instance();
  if (!registration) return consumables->UnregisterUILabels();
  // Each label is handed over with an action that hides its parent, so the consumables code can
  // remove a label without knowing how the bar is laid out.
  consumables->RegisterUILabels(_insuranceLabelText, HideParentOf(_insuranceLabelText), _campaignLabelText,
                                HideParentOf(_campaignLabelText), _builderLabelText, HideParentOf(_builderLabelText));
}

void PlayerTopBarLogic::onTutorialFinished() {
  ToggleTopBar(true);
  // Until a screen has asked for its pages, the button would have nothing to open.
  _tutorialButton->SetActive(TutorialManager::Instance()->HasLatestRequestedTutorial());
}

void PlayerTopBarLogic::OnTutorialRequest() { TutorialManager::Instance()->RequestLatestRequestedTutorial(); }

// Shows current and total, such as 12/30. Without a flow the old text stays.
void PlayerTopBarLogic::UpdatePatients() {
  if (const auto flow = ActiveFlow())
    _patientValueText->SetText(Format("{0}/{1}", flow->CurrentPatients, flow->TotalPatients));
}

void PlayerTopBarLogic::UpdateBeds(bool rushed) {
  const auto flow = ActiveFlow();
  if (!flow) return;
  _bedsValueText->SetText(Format("{0}/{1}", flow->OccupiedBeds, flow->TotalBeds));
  // The highlight is only for a rushed change; a plain refresh, such as the one from Init, updates
  // the text silently.
  if (rushed) _bedsAnimator->SetTrigger("Highlight");
}

void PlayerTopBarLogic::UpdateSoftCurrency(const PlayerCurrency& updatedData) {
  ShowChange(_softCurrency, updatedData.currentBalance, updatedData.delta);
  SendResourceEvent(updatedData, "SoftCurrency", "Cash");
}

void PlayerTopBarLogic::UpdateHardCurrency(const PlayerCurrency& updatedData) {
  ShowChange(_hardCurrency, updatedData.currentBalance, updatedData.delta);
  SendResourceEvent(updatedData, "HardCurrency", "GoldenHearts");
}

// The bar is animated only in the hospital's main view or an event world. Elsewhere the level is
// still gained and the bar's values are still read, but the rank is then set directly instead of
// being animated.
void PlayerTopBarLogic::UpdateReputationValues(const PlayerCurrency& updatedData) {
  const bool animate = Scenes().IsCurrentSceneIndex(SceneIndexEnum::HospitalMainView) || InEventWorld();
  if (animate) playerRank->RefreshAppareance(updatedData.delta, 0);
  playerRank->GainLevelIfEarned();
  // Read in every scene: the next animation starts from this value.
  playerRank->InitializeBarValues();
  if (!animate) playerRank->SetCurrentPlayerLevelAndRank(0);
}

void PlayerTopBarLogic::UpdateResearchResource(const PlayerItem& updatedData) {
  // During an operation the change is not shown. setResearchPointsInfo reads the amounts afresh
  // the next time the resource counters are switched on.
  if (Scenes().IsCurrentSceneIndex(SceneIndexEnum::OperationScene)) return;
  // The item's name is the research prefix followed by the enumerator's name; the prefix is cut
  // off before the lookup. A name that matches no enumerator has no value to take.
  const auto type = EnumFromName<ResearchResourceType>(updatedData.name.substr(Conventions::ResearchPrefix.size()));
  ShowChange(_resourceItems.at(static_cast<size_t>(type.value())),
             GameData::Items()->Item(updatedData.id)->FetchCurrentBalance(), updatedData.delta);
}

void PlayerTopBarLogic::UpdateTrainingPoints(const PlayerItem& updatedData) {
  if (!ActiveHospital()) return;
  const TrainingItemTypes type = EnumFromName<TrainingItemTypes>(updatedData.name).value();
  Counter& counter = _trainingCards.at(static_cast<size_t>(type));
  // A hidden card needs no update, because ToggleTrainingCardsInfoOnly writes the current amounts
  // just before it shows the cards.
  if (counter.container->IsActiveSelf()) ShowChange(counter, ItemOf(type)->FetchCurrentBalance(), updatedData.delta);
}

// Expects the new balance and the change that led to it. With a balance of 200 and a delta of -50,
// the number runs to 200 and the spent label shows 50. A gain or a zero change ends after the
// number.
void PlayerTopBarLogic::ShowChange(Counter& counter, int balance, int delta) {
  const auto tweener = CustomTweenerManager::Instance();
  tweener->StopAnimations(counter.value);
  tweener->ExecuteNumericTextAnimation(counter.value, balance, _textAnimationDuration);
  if (delta >= 0) return;
  // Plain negation would overflow for the lowest int; the saturating subtraction yields the
  // highest int instead.
  counter.spent->SetText(meta::Amount(SaturatingSubtract(0, delta)));
  counter.spentRoutine = StartRoutine(ShowSpent(counter.spent));
}

Routine PlayerTopBarLogic::ShowSpent(Ref<Text> label) {
  label->SetActive(true);
  co_await WaitSeconds(_spendAnimationLength);
  label->SetActive(false);
}

// Stopping a routine in the middle of its wait skips the line that hides the label, so the label
// is hidden here explicitly.
void PlayerTopBarLogic::StopSpentSequence() {
  for (const Counter* counter : {&_softCurrency, &_hardCurrency}) {
    counter->spentRoutine.Stop();
    counter->spent->SetActive(false);
  }
}

void PlayerTopBarLogic::setTrainingPointsInfo() { WriteCounts(kTrainingItems, _trainingCards); }

void PlayerTopBarLogic::setResearchPointsInfo() { WriteCounts(kResearchItems, _resourceItems); }

void PlayerTopBarLogic::ToggleTopBar(bool toggle) { _content->SetActive(toggle); }

// A missing container is logged but does not end the method, so the other one is still switched.
// In an event world both stay hidden even when enable is true.
void PlayerTopBarLogic::ToggleHospitalInfo(bool enable) {
  if (!_bedsValueContainer || !_patientValueContainer) {
    GameLog::LogError("Unable to toggle hospital info because _bedsValueContainer or _patientValueContainer is null");
  }
  const bool shown = enable && !InEventWorld();
  ShowPart(_patientValueContainer, shown);
  ShowPart(_bedsValueContainer, shown);
}

void PlayerTopBarLogic::ToggleReputationInfo(bool enable) { ShowPart(_reputationValueContainer, enable); }

void PlayerTopBarLogic::toggleTrainingCardsInfo(bool enable) {
  ToggleTrainingCardsInfoOnly(enable);
  const auto settings = HospitalInfoLogic::Instance();
  // When the cards go, the hospital's counters come back unless the settings screen is active over
  // a hospital. The reputation returns in either case.
  ToggleHospitalInfo(!enable && !(ActiveHospital() && settings && settings->IsActive()));
  ToggleReputationInfo(!enable);
}

void PlayerTopBarLogic::ToggleTrainingCardsInfoOnly(bool enable) {
  // The first card speaks for all, since they are switched together. Leaving early when nothing
  // changes also keeps the current numbers from being rewritten. At least one card must exist.
  if (_trainingCards.front().container->IsActiveSelf() == enable) return;
  if (enable) setTrainingPointsInfo();
  for (const Counter& counter : _trainingCards) counter.container->SetActive(enable);
  // Cards and resource items exclude each other. This call cannot loop back, because
  // ToggleResourceItemsInfo returns before it touches the cards when it is given false.
  if (enable) ToggleResourceItemsInfo(false);
}

void PlayerTopBarLogic::ToggleResourceItemsInfo(bool enable) {
  if (enable) setResearchPointsInfo();
  for (const Counter& counter : _resourceItems) counter.container->SetActive(enable);
  if (!enable) return;
  // Must come before the lines below: switching the cards off brings the reputation, and usually
  // the hospital's counters, back on, and these are then hidden again.
  toggleTrainingCardsInfo(false);
  ToggleTopBarObject(PlayerTopBarButtons::HR_CVS, false);
  ToggleReputationInfo(false);
  ToggleHospitalInfo(false);
}

// Shows a single resource counter and leaves the others as they are, unlike
// ToggleResourceItemsInfo.
void PlayerTopBarLogic::ShowResourceItemStatus(ResearchResourceType type) {
  setResearchPointsInfo();
  size_t index = static_cast<size_t>(type);
  if (index >= _resourceItems.size()) {
    GameLog::LogWarningFormat(
        "[ShowResourceItemStatus] - Unable to find container for key: {0}. Using last container instead", type);
    // With three counters, an index of 5 becomes 2. The list must hold at least one counter.
    index = _resourceItems.size() - 1;
  }
  _resourceItems.at(index).container->SetActive(true);
}

// Several entries may share a type, and all of them are switched. A type without an entry changes
// nothing.
void PlayerTopBarLogic::ToggleTopBarObject(PlayerTopBarButtons type, bool enable) {
  for (const TopBarObject& entry : _topBarObjects) {
    if (entry.type == type) ShowPart(entry.container, enable);
  }
}

void PlayerTopBarLogic::ToggleButtons(bool toggle) {
  // A screen that closes over edit mode must not switch on what the mode has switched off.
  buttonsToggle = toggle && !(ActiveHospital() && ActiveHospital()->isInEditMode);
  for (const auto& button : buttons) button->ToggleButton(buttonsToggle);
  // The loop has just set every button alike, so the story's restrictions have to be put back
  // afterwards.
  ButtonOverrideForMainThread();
}

// Writes the same buttonsToggle flag as ToggleButtons, but changes visibility and takes no account
// of edit mode.
void PlayerTopBarLogic::ShowButtons(bool show) {
  buttonsToggle = show;
  for (const auto& button : buttons) button->SetActive(show);
}

void PlayerTopBarLogic::ButtonOverrideForMainThread() { ApplyStoryGating(*this); }

Vec2 PlayerTopBarLogic::getMenuPos(GodVoiceMenus type) {
  const std::pair<GodVoiceMenus, Ref<Object>> places[] = {{GodVoiceMenus::Pacients, _patientValueText->object},
                                                          {GodVoiceMenus::Beds, _bedsValueText->object},
                                                          {GodVoiceMenus::Reputation, playerRank->object},
                                                          {GodVoiceMenus::Cash, _softCurrency.container},
                                                          {GodVoiceMenus::HardCurrency, _hardCurrency.container}};
  for (const auto& [menu, place] : places) {
    if (menu == type) return meta::PositionWithin(object, place);
  }
  // A menu that has no place on this bar yields the zero position, which callers cannot tell from
  // a real place at the origin.
  return Vec2(0);
}

// Runs whenever the component is enabled and plays nothing unless the builder effect is active.
// The campaign effect then decides which of the two animations is used.
void BuilderConsumableTopBarController::OnEnable() {
  const auto consumables = ConsumableManager::Instance();
  const auto animator = GetComponent<Animator>();
  if (!animator || !consumables || !consumables->IsBuilderEffectActive()) return;
  animator->Play(consumables->IsCampaignEffectActive() ? "BuildConsumable_In" : "BuildConsumablePR");
}

}  // namespace game
