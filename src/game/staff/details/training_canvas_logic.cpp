/*
 * Drives the training panel: three stats that rise for cards and currency, and the items that
 * restore energy. Init loads the member, then each refresh copies card balances, prices and levels
 * into the per-stat state and from there into the widgets. A tap is checked again against fresh
 * prices before it starts a routine that buys the level, applies it and plays the effect. Energy
 * use waits for a callback that may come after the panel has gone. Pending marks stop a second
 * purchase of the same kind, and the controller handles what reaches beyond the panel.
 */
#include "game/staff/details/training_canvas_logic.h"

#include "engine/assets/localization.h"
#include "engine/base/format.h"
#include "engine/base/numbers.h"
#include "engine/graphics/particle_system.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/naming.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/all_rows.h"
#include "game/hospital_sim/boosts/perks_helper.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/staffing/used_staff_manager.h"
#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/live_events/staff_training/staff_training_event_mission_manager.h"
#include "game/maker_sdk/nexaro.h"
#include "game/missions/daily/daily_mission_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/hospital_records.h"
#include "game/profile/records/staff_records.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/services/platform/social_manager.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/staff/details/staff_more_info_scene_controller.h"
#include "game/staff/lookup/pending_purchases.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/staff/staff_support.h"
#include "game/staff/transfers/staff_transfer_helper.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/economy/top_up_manager.h"

namespace game {

using namespace staff_ui;

namespace {

// Each name marks one kind of purchase as pending. A level-up under way blocks level-ups of all
// three stats, as they share a name, but it does not block the use of an energy item.
constexpr const char* kLevelUpPurchase = "StaffTraining";
constexpr const char* kEnergyItemUse = "StaffEnergyItem";

// The key of the title of the mission or research that holds the member; empty if there is none.
std::string TaskTitleKey(int staffId) {
  // The first source that knows the member decides the title, so the order of these lookups is a
  // ranking. A member found in both a passive and a story mission shows the passive one.
  if (const auto row = PassiveMissionManager::Instance()->getPassiveMissionDataOfStaff(staffId)) return row->title;
  if (const auto row = MissionManager::Instance()->getMissionDataOfStaff(staffId)) return row->missiontitle;
  int variant = 0;
  if (const auto row = SecondaryMissionManager::Instance()->getSecondaryMissionDataOfStaff(staffId, variant)) {
    // The lookup above fills in variant, which then picks the title from the mission's list.
    return row->missiontitle.at(variant);
  }
  if (const auto row = DailyMissionManager::Instance()->getDailyMissionDataOfStaff(staffId)) return row->missionTitle;
  if (const auto row = MissionEventMissionManager::Instance()->GetEventMissionDataOfStaff(staffId))
    return row->missiontitle;
  if (const auto row = StaffTrainingEventMissionManager::Instance()->GetEventMissionDataOfStaff(staffId))
    return row->missionTitle;
  if (const auto row = ResearchNodeManager::Instance()->GetRunningResearchDataOfStaff(staffId)) return row->title;
  return {};
}

std::string TaskText(const ProfileStaffData& staff) {
  // A mission or research title wins over the room, and the room wins over a transfer. Only a
  // member with none of these gets the text for having no task.
  if (const std::string key = TaskTitleKey(staff.StaffID); !key.empty()) {
    return Constants::ParsePlayerAndHospitalName(staff.InHospitalId, Translate(key));
  }
  if (const auto department = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(staff.StaffID)) {
    return Constants::GetDepartmentLocalizedNameByCategory(department->Type);
  }
  return Translate(StaffTransferHelper::IsStaffInTransit(staff.StaffTypeID)
                       ? "General/InTransfer"
                       : "StaffInfo/Staff_Info_No_Task_Assigned_Desc");
}

void showUnavailableRoomPopUp(bool hasBreakRoom) {
  const auto model = std::make_shared<SmallPopUpModel>();
  model->titleTextKey = Localization::Constants().WarningKey;
  model->secondaryTitleKey = "StaffInfo/Staff_Info_PopUp_Break_Room_Subtitle";
  // The text tells the two reasons apart: break rooms exist but none can take the member, or the
  // hospital has none at all.
  model->descriptionTextKey = hasBreakRoom ? "StaffInfo/Staff_Info_PopUp_Break_Room_Full_Desc"
                                           : "StaffInfo/Staff_Info_PopUp_Break_Room_None_Desc";
  model->buttonAcceptTextKey = Localization::Constants().ConfirmKey;
  // A button needs an action to show, and accepting closes by itself.
  model->onAcceptAction = [] {};
  PopUps().ShowPopUp(model);
}

}  // namespace

// The panel only holds widgets. The numbers behind them live in the Stat entries of
// TrainingCanvasLogic, so a widget can be rewritten at any time from there.
void TrainingStatPanel::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, levelLabel, levelValue, description, requiredPoints, requiredCurrency, currencyImage, getMoreCashIcon,
         trainButton, getMoreCardsButton, getMoreCashButton, maxMark, emptyLabel, currentBoost, nextBoost, particles,
         objsToDeactivateOnMax);
}

void EnergyItemPanel::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, ownedButton, buyButton, ownedText, amountRecoveredText);
}

void TrainingCanvasLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _staffCard, _taskAssignedTo, _sendToRoomButton, _trainingStatNotEnoughReqColor,
         _trainingStatEnoughReqColor, _currencySprite, _statPanels, _energyPanels, _energyConsumableEventParticles,
         _trainingEventParticlesWaitTimes, _energyConsumeEventParticlesWaitTimes);
  METHODS(fields, OnSkillCardUsed, OnEmpathyCardUsed, OnDedicationCardUsed, onButtonConsumeEnergyNormal,
          onButtonConsumeEnergySilver, onButtonConsumeEnergyGold, onNotEnoughEnergyConsumable, onButtonSendToRoom,
          onButtonGetMoreTrainingCards, onButtonGetMoreCash, OnBackButton);
}

// The order matters: the card must have the member first, because levels and costs are read from
// it, and the card pools must be filled before checkAvailableUpgrades compares them with the
// costs.
void TrainingCanvasLogic::Init(Ref<StaffMoreInfoSceneController> controller, int staffId) {
  _controller = controller;
  _staffDataEntry = Profile().GetStaffDataById(staffId);
  // With an unknown id the setup stops here and _profileStaffData is not set, which is why many
  // methods below begin by testing it.
  if (!_staffDataEntry) return GameLog::LogErrorFormat("[TrainingCanvasLogic] No owned staff has the id {0}.", staffId);
  _profileStaffData = Profile().GetStaffProfileDataByID(staffId);
  _staffCard->SetStaffInfo(staffId, _staffDataEntry, true);

  updateStatInfoDescriptions();
  resetTrainingCardsData();
  updateEnergyButtonsState();
  checkAvailableUpgrades();
  _energyConsumableEventParticles->SetActive(false);
  // The effects start silent, so that they play only when TrainingCardApplication asks for them.
  for (const auto& panel : _statPanels) panel->particles->Stop();
}

void TrainingCanvasLogic::updateStatInfoDescriptions() {
  const StaffCategory category = _staffDataEntry->staffcategory;
  // For nurses and paramedics the Skill text speaks of missions only; the other categories get the
  // general text.
  const bool onlyOnMissions = category == StaffCategory::NURSE || category == StaffCategory::PARAMEDIC;
  PanelOf(TrainingItemTypes::Skill)
      .description->SetTerm(onlyOnMissions ? "StaffInfo/Staff_Info_Stat_SkillMissions_Info"
                                           : "StaffInfo/Staff_Info_Stat_SkillAll_Info");
  PanelOf(TrainingItemTypes::Dedication).description->SetTerm("StaffInfo/Staff_Info_Stat_Dedication_Info");
  PanelOf(TrainingItemTypes::Empathy).description->SetTerm("StaffInfo/Staff_Info_Stat_Empathy_Info");
}

void TrainingCanvasLogic::resetTrainingCardsData() {
  for (const TrainingItemTypes stat : kStats) {
    const auto item = GameData::Items()->Item(stat);
    // An item that is not found counts as no cards.
    initializeTrainingPointsInfo(stat, item ? item->CurrentAmount() : 0);
  }
}

void TrainingCanvasLogic::initializeTrainingPointsInfo(TrainingItemTypes stat, int points) {
  // The pool never goes below zero. With 3 points the pool is 3 and the empty label is hidden;
  // with 0 or -2 the pool is 0 and the label shows.
  StateOf(stat).pointsPool = std::max(points, 0);
  PanelOf(stat).emptyLabel->SetActive(points <= 0);
}

void TrainingCanvasLogic::checkAvailableUpgrades() {
  // Noted before the check for a member, because checkForForceTrainingStateRefresh compares the
  // balance with this value to see whether a refresh is due.
  _cashShown = BalanceOf(CurrencyTypes::SoftCurrency);
  if (!_profileStaffData) return;
  // A screen over this one may have trained the member, or given them a task.
  _staffCard->UpdateTrainingLevels();
  updateStaffAssignmentInfo();
  for (const TrainingItemTypes stat : kStats) {
    // Both steps read levels from the staff card, so they have to follow UpdateTrainingLevels
    // above.
    updateLevelInfoForTrainingStat(stat);
    CheckAvailableUpgradeForType(stat);
  }
  // Comes last because the loop has just set the buttons, and would otherwise overwrite what the
  // story gating decided.
  _controller->OverrideButtonsConfigurationForFTUE();
}

void TrainingCanvasLogic::updateLevelInfoForTrainingStat(TrainingItemTypes stat) {
  const TrainingStatPanel& panel = PanelOf(stat);
  panel.levelLabel->SetTerm(Localization::Constants().LevelLabel);
  panel.levelValue->SetText(std::to_string(_staffCard->getCurrentLevelForTrainingStat(stat)));
  // At the top level there is no next cost to show, so the parts that speak of one are hidden and
  // the points label keeps its old text.
  if (_staffCard->hasTrainingStatAtMaxLevel(stat)) {
    for (const Ref<Object>& part : panel.objsToDeactivateOnMax) part->SetActive(false);
  } else {
    panel.requiredPoints->SetText("x" + FormatNumber(_staffCard->getPointsForNextLevelForTrainingStats(stat)));
  }

  // Dedication is shown as total energy, the others as a percentage of boost. With a base of 100
  // and a Dedication boost of 20 the label reads 120, not 20.
  const auto boostText = [&](float boost) {
    return stat == TrainingItemTypes::Dedication ? FormatNumber(_profileStaffData->EnergyBaseFloat + boost)
                                                 : PercentText(boost);
  };
  panel.currentBoost->SetText(boostText(_staffCard->getCurrentLevelBoostForTrainingStat(stat)));
  panel.nextBoost->SetText(boostText(_staffCard->getNextLevelBoostForTrainingStat(stat)));
}

std::string TrainingCanvasLogic::LevelUpBundleName(TrainingItemTypes stat) const {
  // The name depends on the current level, so it points at a different bundle as soon as the level
  // has risen. Whoever buys must build the name before applying the upgrade.
  return Conventions::TrainingLevelUpId(stat, _staffDataEntry->staffrank,
                                        _staffCard->getCurrentLevelForTrainingStat(stat));
}

void TrainingCanvasLogic::UpdateTrainingCost(TrainingItemTypes stat) {
  Stat& state = StateOf(stat);
  // Stays false at the top level and when no bundle exists for the next one. Price and currency
  // then keep their earlier values, so onSale has to be tested before a level-up is offered.
  state.onSale = false;
  if (_staffCard->hasTrainingStatAtMaxLevel(stat)) return;
  state.pointsRequired = TruncateToInt(_staffCard->getPointsForNextLevelForTrainingStats(stat));
  const auto bundle = GameData::Bundles()->Item(LevelUpBundleName(stat));
  if (!bundle) return;
  state.onSale = true;
  // Fills in both price and currency, which the labels below and the later balance checks read.
  bundle->BundlePrice(state.price, state.currency);

  const TrainingStatPanel& panel = PanelOf(stat);
  panel.requiredCurrency->SetText(Constants::GetCultureLocalizedAmount(state.price));
  panel.currencyImage->SetPicture(CurrencyPicture(_currencySprite, state.currency));
  panel.getMoreCashIcon->SetPicture(panel.currencyImage->GetPicture());
}

// Example with a cost of 5 cards and 800 cash. With 5 cards and 900 cash the train button shows.
// With 5 cards and 700 cash it still shows, but the price takes the colour for a missing
// requirement. With 4 cards and 900 cash the button for more cards takes its place. With both
// short neither button shows.
void TrainingCanvasLogic::CheckAvailableUpgradeForType(TrainingItemTypes stat) {
  UpdateTrainingCost(stat);
  const Stat& state = StateOf(stat);
  const TrainingStatPanel& panel = PanelOf(stat);
  const bool hasCards = state.pointsPool >= state.pointsRequired;
  const bool hasCash = BalanceOf(state.currency) >= state.price;

  panel.maxMark->SetActive(_staffCard->hasTrainingStatAtMaxLevel(stat));
  panel.requiredPoints->color = hasCards ? _trainingStatEnoughReqColor : _trainingStatNotEnoughReqColor;
  panel.requiredCurrency->color = hasCash ? _trainingStatEnoughReqColor : _trainingStatNotEnoughReqColor;
  panel.getMoreCashButton->SetActive(false);
  // With cash short the train button can be tapped all the same, which leads to the top-up.
  panel.trainButton->SetActive(state.onSale && hasCards);
  // A busy member's button stays visible but cannot be pressed. canApplyTrainingCards tests the
  // same flag again.
  panel.trainButton->interactable = hasCards && !_isAssignedToPassiveMission;
  panel.getMoreCardsButton->SetActive(state.onSale && hasCash && !hasCards);
}

void TrainingCanvasLogic::checkForForceTrainingStateRefresh() {
  // A top-up is answered only after its pop-up has closed.
  if (_levelUpsUnderWay == 0 && _cashShown == BalanceOf(CurrencyTypes::SoftCurrency)) return;
  checkAvailableUpgrades();
  checkConsumableButtonsState();
}

CurrencyTypes TrainingCanvasLogic::GetTrainingCurrencyForType(TrainingItemTypes stat) const {
  // Max stands for no stat and would index past the entries, so it is answered without touching
  // them. Other answers are those of the last UpdateTrainingCost.
  return stat < TrainingItemTypes::Max ? _stats[static_cast<size_t>(stat)].currency : CurrencyTypes::Max;
}

int TrainingCanvasLogic::GetTrainingCostForType(TrainingItemTypes stat) const {
  return stat < TrainingItemTypes::Max ? _stats[static_cast<size_t>(stat)].price : 0;
}

std::vector<Ref<Button>> TrainingCanvasLogic::TrainingButtonList() const {
  return {_statPanels[0]->trainButton, _statPanels[1]->trainButton, _statPanels[2]->trainButton};
}

void TrainingCanvasLogic::OnTrainButton(TrainingItemTypes stat, const char* analyticsElement) {
  // A refused tap is not reported as a click. The top-up pop-up may already be open by then, since
  // the check itself opens it.
  if (!canApplyTrainingCards(stat)) return PlaySound(AudioEventsType::ButtonCancel);
  PlaySound(AudioEventsType::ButtonAccept_E);
  StartRoutine(TrainingCardApplication(stat));
  AnalyticsManager::UIElementClicked(analyticsElement);
}

bool TrainingCanvasLogic::canApplyTrainingCards(TrainingItemTypes stat) {
  // While an earlier level-up still waits for its answer no other may start, or the same level
  // could be bought twice.
  if (!_profileStaffData || PendingPurchases::IsWaiting(kLevelUpPurchase)) return false;
  // The cost is read again at the tap, so the decision does not rest on what was last drawn.
  UpdateTrainingCost(stat);
  const Stat& state = StateOf(stat);
  if (!state.onSale || state.pointsPool < state.pointsRequired || _isAssignedToPassiveMission) return false;
  const int balance = BalanceOf(state.currency);
  if (balance >= state.price) return true;
  // With a price of 800 and a balance of 300 the top-up gets both numbers and this tap is still
  // refused. The player has to tap again once the cash is there. For any other currency the tap is
  // refused without an offer.
  if (state.currency == CurrencyTypes::SoftCurrency)
    TopUpManager::Instance()->ShowTopUp(state.price, balance, nullptr, true);
  return false;
}

Routine TrainingCanvasLogic::TrainingCardApplication(TrainingItemTypes stat) {
  // A count and not a flag, because a second level-up can begin while the effect of the first
  // still plays. With two running it is 2, and the refreshes go on until both have ended.
  ++_levelUpsUnderWay;
  // Kept in a local variable because a refresh rewrites pointsRequired with the cost of the next
  // level, while the steps below must all use the cost of this one.
  const int amount = StateOf(stat).pointsRequired;
  // The mark is set before Buy, so that the callback that lifts it cannot come first.
  PendingPurchases::Begin(kLevelUpPurchase);
  // Buying has to precede TrainingStaffUpgrade, as the bundle name is built from the level before
  // the upgrade.
  GameData::Bundles()
      ->Item(LevelUpBundleName(stat))
      ->Buy(PlayerDataUpdateReasons::ItemUpgrade, Constants::ZELT_STAFFSCREEN, Constants::REASON_STAFF_UPGRADE, {},
            nullptr, [] { PendingPurchases::End(kLevelUpPurchase); });

  _staffCard->TrainingStaffUpgrade(stat, static_cast<float>(amount));
  // The room and the energy keeper are told only after the card has applied the new level, so that
  // they work from the raised stat.
  StaffMoreInfoSceneController::checkDepartmentStateAfterTrainingStatChange(_profileStaffData->StaffID);
  StaffMoreInfoSceneController::checkStaffStateAfterTrainingStatChange(_profileStaffData, stat);
  if (const auto points = GameData::Items()->Item(stat)) {
    // The cards are taken from their own item here, apart from the currency price of the bundle.
    points->Balance(-amount, Constants::ZELT_ITEMUSE, Constants::ZELT_STAFFSCREEN, Constants::REASON_TRAINING_CARD);
  }
  Profile().AddTrainingUsed(_profileStaffData->InHospitalId);
  AnalyticsManager::CharactersTraining(_profileStaffData->StaffTypeID, stat,
                                       _staffCard->getCurrentLevelForTrainingStat(stat));
  // With 12 cards and a cost of 5 the pool becomes 7; with exactly 5 it becomes 0 and the empty
  // label appears.
  initializeTrainingPointsInfo(stat, StateOf(stat).pointsPool - amount);

  // The x value is the delay before the effect starts, and y is how long it plays.
  co_await WaitSeconds(_trainingEventParticlesWaitTimes.x);
  PanelOf(stat).particles->Play();
  co_await WaitSeconds(_trainingEventParticlesWaitTimes.y);
  PanelOf(stat).particles->Stop();
  // Lowered only after the effect, so the panel keeps refreshing for the whole sequence.
  --_levelUpsUnderWay;
}

void TrainingCanvasLogic::updateAllEnergyOwned() {
  for (const ConsumableType type : kEnergyItems)
    updateEnergyOwnedInfo(type, ConsumableManager::Instance()->GetEnergyItemAmount(type));
}

void TrainingCanvasLogic::updateOwnedAmounts(const PlayerItem& item) {
  // The item's own count changes only after its listeners have run.
  updateEnergyOwnedInfo(Constants::ParseEnum<ConsumableType>(item.name), item.amount);
}

void TrainingCanvasLogic::updateEnergyOwnedInfo(ConsumableType type, int amount) {
  const ConsumableType* found = std::ranges::find(kEnergyItems, type);
  // Items that are not energy items have no panel and are ignored.
  if (found == std::end(kEnergyItems)) return;
  // The position in kEnergyItems is also the position in _energyPanels, so the two must keep the
  // same order. An item found at index 1 updates the second panel.
  const EnergyItemPanel& panel = *_energyPanels[found - kEnergyItems];
  panel.ownedText->SetText(std::to_string(amount));
  // Exactly one of the two buttons shows: with 1 or more owned the item can be used, with 0 it can
  // be bought.
  panel.ownedButton->SetActive(amount > 0);
  panel.buyButton->SetActive(amount <= 0);
}

void TrainingCanvasLogic::updateEnergyButtonsState() {
  if (!_profileStaffData) return;
  const std::string& hospitalId = _profileStaffData->InHospitalId;
  // A perk of the member's hospital can raise what an item restores. The gradient on the amount
  // marks that the bonus is included.
  const bool boosted = PerksHelper::GetPerkBonus(GamePerks::AdditionalEnergyOnSupplies, hospitalId) > 0;
  for (size_t i = 0; i < _energyPanels.size(); ++i) {
    const Ref<Text> label = _energyPanels[i]->amountRecoveredText;
    label->SetText(
        fmt::format("+{}", ConsumableManager::Instance()->GetEnergyItemAmountRecovered(kEnergyItems[i], hospitalId)));
    if (const auto gradient = label->GetComponent<TextGradient>()) gradient->SetEnabled(boosted);
  }
  checkConsumableButtonsState();
  updateAllEnergyOwned();
}

void TrainingCanvasLogic::checkForEnergyInfoUpdate() {
  if (!_profileStaffData) return;
  _staffCard->SetEnergyInfo(false, true);
  checkConsumableButtonsState();
}

void TrainingCanvasLogic::checkConsumableButtonsState() {
  // Full energy blocks the use of owned items but leaves the buy button alone.
  for (const auto& panel : _energyPanels) panel->ownedButton->interactable = !_profileStaffData->isAtFullEnergy();
}

void TrainingCanvasLogic::onUseEnergyConsumable(ConsumableType type) {
  PlaySound(AudioEventsType::ButtonAccept_E);
  // The mark keeps quick taps from using a second item before the first has been answered.
  if (!_profileStaffData || PendingPurchases::IsWaiting(kEnergyItemUse)) return;
  // Stock is tested before energy, so a player without the item gets the offer even when the
  // member is at full energy.
  if (ConsumableManager::Instance()->GetEnergyItemAmount(type) <= 0) return onNotEnoughEnergyConsumable(type);
  if (_profileStaffData->isAtFullEnergy()) return;

  PendingPurchases::Begin(kEnergyItemUse);
  ConsumableManager::Instance()->SetConsumableUse(
      type, Constants::ZELT_STAFFSCREEN,
      {kNoOwner, [panel = Ref<TrainingCanvasLogic>(this), staff = _profileStaffData, type] {
         onEnergyRecovered(panel, staff, type);
       }});
}

void TrainingCanvasLogic::onEnergyRecovered(Ref<TrainingCanvasLogic> panel,
                                            const std::shared_ptr<ProfileStaffData>& staff, ConsumableType type) {
  PendingPurchases::End(kEnergyItemUse);
  staff->updateEnergy(
      static_cast<float>(ConsumableManager::Instance()->GetEnergyItemAmountRecovered(type, staff->InHospitalId)));
  // One of these two calls acts, depending on where the member is: the first for a member in a
  // room, the second for an idle one. For a busy member neither does anything.
  StaffMoreInfoSceneController::checkDepartmentStateAfterTrainingStatChange(staff->StaffID);
  StaffMoreInfoSceneController::checkStaffStateAfterEnergyRecovery(staff);
  // Only the display depends on the panel. The energy, the notices above and the achievement below
  // go ahead without it.
  if (panel) {
    panel->checkForEnergyInfoUpdate();
    panel->StartRoutine(panel->PlayEnergyEffect());
  }
  SocialManager::Instance()->OnAchievement(SocialManager::c_achRechargeID);
}

Routine TrainingCanvasLogic::PlayEnergyEffect() {
  // As with training, x is the delay before the effect and y the time it stays on.
  co_await WaitSeconds(_energyConsumeEventParticlesWaitTimes.x);
  _energyConsumableEventParticles->SetActive(true);
  co_await WaitSeconds(_energyConsumeEventParticlesWaitTimes.y);
  _energyConsumableEventParticles->SetActive(false);
}

void TrainingCanvasLogic::onNotEnoughEnergyConsumable(ConsumableType type) {
  _controller->onNotEnoughEnergyConsumable(type);
}

void TrainingCanvasLogic::onButtonSendToRoom() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  onSendToRoom();
  AnalyticsManager::UIElementClicked("TRAI_006");
}

void TrainingCanvasLogic::onSendToRoom() {
  if (!_profileStaffData || StaffHelper::IsBusy(*_profileStaffData)) return;
  auto rooms = Profile().GetDepartmentsbyHospital(_profileStaffData->InHospitalId);
  // Only break rooms are kept, and the list is tested again below to choose the pop-up. With two
  // full break rooms it is not empty, so the text says they are full.
  std::erase_if(
      rooms, [](const auto& room) { return !DepartmentsHelper::IsLikeType(room->Type, DepartmentType::BREAK_ROOM); });
  const auto free =
      std::ranges::find_if(rooms, [](const auto& room) { return Profile().canAddStaffToDepartment(room); });
  if (free == rooms.end()) return showUnavailableRoomPopUp(!rooms.empty());

  // The member leaves the old room only once a free break room has been found. When there is none,
  // the return above leaves them where they are.
  StaffHelper::RemoveFromDepartment(_profileStaffData->StaffID);
  if (!StaffMoreInfoSceneController::addStaffToDepartment((*free)->HospitalId, (*free)->RoomNumber,
                                                          _profileStaffData->StaffID)) {
    return GameLog::LogError("[TrainingCanvasLogic] There was an error when trying to reassign a staff to break room.");
  }
  // The new room changes the task text, and the energy buttons are redrawn with it.
  updateStaffAssignmentInfo();
  updateEnergyButtonsState();
}

void TrainingCanvasLogic::updateStaffAssignmentInfo() {
  // This flag blocks training, both on the buttons and in canApplyTrainingCards. The room button
  // below asks StaffHelper::IsBusy instead, the same test that onSendToRoom makes.
  _isAssignedToPassiveMission = UsedStaffManager::Instance()->IsBusy(_profileStaffData->StaffID);
  _taskAssignedTo->SetText(TaskText(*_profileStaffData));
  _sendToRoomButton->interactable = !StaffHelper::IsBusy(*_profileStaffData);
}

void TrainingCanvasLogic::onButtonGetMoreTrainingCards() {
  PlaySound(AudioEventsType::ButtonAccept_E);
  _controller->onGetMoreTrainingCards();
}

void TrainingCanvasLogic::onButtonGetMoreCash() {
  PlaySound(AudioEventsType::ButtonAccept_E);
  _controller->onGetMoreCash();
}

void TrainingCanvasLogic::OnBackButton() {
  _controller->OnBackTransition();
  AnalyticsManager::UIElementClicked("TRAI_001");
}

}  // namespace game
