/*
 * Presents rewards that have already been paid, one at a time, and fills in the view of a
 * department unlock. Init shows the first reward; the continue button and a forced close then step
 * through the rest before the pop-up closes. SetNextReward chooses the look, and a routine turns a
 * staff card over and may add a training card for a duplicate. Both views rely on
 * WasOwnedBeforeClaiming, which is set by the claim, so claiming has to come first.
 */
#include "game/live_events/rewards/event_rewards_pop_up.h"

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/live_events/event_support.h"
#include "game/mission_screens/rewards/mission_reward_config.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/store/gacha/store_recruitment_controller.h"

namespace game {

using namespace live;

namespace {

constexpr float kSecondsBeforeTrainingCard = 2.25f;
constexpr float kSecondsBeforeDuplicateNotice = 0.65f;

}  // namespace

void EventRewardsPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _missionCompleteScreenLogic, _staffCardsByRank, _trainingCard);
}

void EventRewardsPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  PopUpController::Init(model);
  _popUpModel = std::dynamic_pointer_cast<EventRewardsPopUpModel>(model);
  SetNextReward();
}

// While rewards are left, an attempt to close shows the next one instead, so none is skipped.
bool EventRewardsPopUpController::OnForcedClose() {
  if (!HasRewardsLeft()) return PopUpController::OnForcedClose();
  SetNextReward();
  return true;
}

void EventRewardsPopUpController::OnContinueAction() {
  if (HasRewardsLeft()) return SetNextReward();
  CloseSelf();
}

void EventRewardsPopUpController::SetNextReward() {
  if (!HasRewardsLeft()) return GameLog::LogError("No more rewards for event rewards screen!");
  const RuntimeEventReward& reward = *_popUpModel->rewardsToGive[_rewardIdx++];
  const bool isDescribed = reward.descriptionid != "NONE" && !reward.WasOwnedBeforeClaiming;
  Prize prize{.title = reward.titleid,
              .description = isDescribed ? reward.descriptionid : "",
              .amount = reward.Amount(),
              .buttonAction = {this, &EventRewardsPopUpController::OnContinueAction}};

  // The looks are tried in order: the reward's own prefab, the compensation, a staff card, and
  // last a plain picture. A compensation is shown by its first entry, so amounts of 50 and 10
  // appear as 50.
  const auto compensation = reward.WasOwnedBeforeClaiming ? reward.Compensation() : nullptr;
  if (const Template ownLook = MissionRewardConfig::GetPrefabForEventRewardId(reward.id)) {
    _missionCompleteScreenLogic->ShowPrize(prize, ownLook);
  } else if (compensation && !compensation->itemidarray.empty() && !compensation->amountarray.empty()) {
    prize.amount = compensation->amountarray.front();
    ShowPicture(prize, Constants::ParseEnum<MissionRewardType>(compensation->itemidarray.front()), reward);
  } else if (reward.Type() != MissionRewardType::Staff || !ShowStaffCard(prize, reward)) {
    ShowPicture(prize, reward.Type(), reward);
  }
}

void EventRewardsPopUpController::ShowPicture(Prize prize, MissionRewardType type, const RuntimeEventReward& reward) {
  prize.showAmount = type != MissionRewardType::DepartmentUnlock;
  _missionCompleteScreenLogic->ShowPrize(prize,
                                         MissionRewardConfig::GetSpriteForRewardType(type, reward.missionrewardamount));
}

bool EventRewardsPopUpController::ShowStaffCard(const Prize& prize, const RuntimeEventReward& reward) {
  const auto row = Design().StaffConfigurationDataMap.Get(reward.missionrewardamount);
  // Without a row, or a card for its rank, there is no template, and the answer false sends
  // SetNextReward on to the plain picture.
  const Template look = row ? CardByRarityConfig::For(row->staffrank, _staffCardsByRank) : Template();
  if (!look) {
    GameLog::LogWarningFormat("Staff card not found for staffId: {0} Using sprite for staff representation",
                              reward.missionrewardamount);
    return false;
  }
  const auto card = _missionCompleteScreenLogic->ShowPrize(prize, look)
                        ->GetComponentInChildren<StaffInfoCard>(Search::IncludeInactive);
  const auto owned = Profile().hasStaffProfileDataByType(row->stafftypeid)
                         ? Profile().GetStaffProfileDataByType(row->stafftypeid)
                         : nullptr;
  card->SetStaffInfo(owned ? owned->StaffID : -1, row, true);
  // A staff member hired by this very reward may be in the profile by now, so being owned is not
  // enough: the place for the training card is opened just for one who was owned before the claim.
  StartRoutine(TurnStaffCard(card, owned && reward.WasOwnedBeforeClaiming ? card->ActivataDuplicatedGroup() : nullptr,
                             row->staffrank));
  return true;
}

Routine EventRewardsPopUpController::TurnStaffCard(Ref<StaffInfoCard> card, Ref<Object> compensationPlace,
                                                   StaffRank rank) {
  // The card may start out inactive, so the flip waits until it is visible, and the routine ends
  // if the card is destroyed first.
  co_await WaitUntil([card] { return !card || card->IsActiveInHierarchy(); });
  if (!card) co_return;
  card->ToggleAnimation(true);
  card->SetCardFlip();

  co_await WaitSeconds(kSecondsBeforeTrainingCard);
  // Looked at after the wait, since the draw fills it in through a callback. Without a place, a
  // drawn item or a matching training type, the staff card is left on its own.
  const auto& drawn = _popUpModel->duplicatedItem;
  if (!compensationPlace || !drawn || !EnumFromName<TrainingItemTypes>(drawn->name)) co_return;
  // A copy, so that the rank set next belongs to this card alone.
  const auto points = std::make_shared<TrainingCardEntry>(
      *StoreRecruitmentController::GetDummyTrainingCardData(drawn->name, drawn->amount));
  points->staffrank = rank;
  const auto trainingCard = Instantiate(_trainingCard, compensationPlace)->GetComponent<GachaSkillCardLogic>();
  trainingCard->ConfigureCard(points);
  trainingCard->ToggleAnimation(true);
  trainingCard->SetCardFlip();
}

void EventDepartmentUnlockReward::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _departmentTitle, _departmentCost, _priceIcon, _departmentType, _hardCurrencySprite,
         _softCurrencySprite, _animator, _duplicatedRewardAmount, _eventRewardId);
}

void EventDepartmentUnlockReward::OnStart() {
  const auto row = Design().RoomsTypeDataMap.Get(_departmentType);
  const auto event = Events().LatestEvent();
  if (!row || !event) return;
  _departmentTitle->SetText(Translate(row->namelocalizedkey));
  int price = 0;
  CurrencyTypes currency{};
  // The price depends on how many rooms of this type the player owns in the event's hospital, but
  // it is looked up for the default hospital.
  const int owned = Profile().GetOwnedRoomAmount(_departmentType, Design().getEventHospitalId(event->status->Id));
  DepartmentsHelper::GetDepartmentCost(_departmentType, owned, Design().getDefaultHospitalId(), price, currency);
  _departmentCost->SetText(Constants::GetCultureLocalizedAmount(price));
  _priceIcon->SetPicture(currency == CurrencyTypes::HardCurrency ? _hardCurrencySprite : _softCurrencySprite);

  if (!event->rewardsManager->WasRewardOwnedBeforeClaiming(_eventRewardId)) return;
  // The lookup finds its reward, because the check above answers false for an unknown id.
  const auto compensation = event->rewardsManager->EventRewards[_eventRewardId]->Compensation();
  if (!compensation) return;
  // Adds up the amounts of all entries, so 100 and 50 are shown as 150.
  _duplicatedRewardAmount->SetText(Constants::GetCultureLocalizedAmount(
      std::accumulate(compensation->amountarray.begin(), compensation->amountarray.end(), 0)));
  CallLater(kSecondsBeforeDuplicateNotice, [this] { _animator->SetTrigger("PlayDuplicated"); });
}

}  // namespace game
