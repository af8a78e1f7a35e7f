/*
 * Grants consumables, spends them and runs the effects that last for a time. Balances live in the
 * backend items, while the profile's descriptors hold effect amounts, end times and the collected
 * and spent counts. A timed grant extends the descriptor's end time, which CheckConsumableState
 * copies into a running field that OnUpdate polls until it expires. The builder has no such
 * countdown: a positive endBuilderEffect is a request that UpdateBuilder answers once and clears.
 * Init needs the profile and the backend items in place, as it resumes effects from them.
 */
#include "game/store/consumables/consumable_manager.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/names/parser.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/hospital_sim/boosts/perks_helper.h"
#include "game/profile/local_profile_data.h"
#include "game/store/pop_ups/store_pop_up_models.h"

namespace game {

namespace {

// The builder's label turns to busy at this count: 2 constructions still read as available, 3 as
// busy.
constexpr int kConstructionsOfBusyBuilder = 3;

bool IsEnergy(ConsumableType type) {
  return type == ConsumableType::EnergyNormal || type == ConsumableType::EnergySilver ||
         type == ConsumableType::EnergyGold;
}

// These are spent one unit at a time and have no end time.
bool IsOneShot(ConsumableType type) { return type == ConsumableType::Hypothermy || IsEnergy(type); }

// Null when the backend has no such item, so callers test the result before reading it.
std::shared_ptr<ConsumableInfo> InfoOf(ConsumableType type) {
  const auto item = GameData::Items()->Find(type);
  return item ? GameItemExtensions::ConsumableInfo(*item) : nullptr;
}

// A missing item counts as 0, and a negative balance is raised to 0, so callers can treat the
// result as a plain stock.
int AmountOf(ConsumableType type) {
  const auto item = GameData::Items()->Find(type);
  return item ? std::max(item->FetchCurrentBalance(), 0) : 0;
}

// Negative once the moment has passed, which is how CheckConsumableCycle detects the end of an
// effect.
TimeSpan TimeUntil(int64_t fileTime) { return DateTime::FromFileTimeUtc(fileTime) - TimeManager::Now(); }

}  // namespace

void ConsumableManager::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, reputationBoostTextColor, builderEffectAmount);
}

void ConsumableManager::Init() {
  _busyTranslatedText = TryTranslate("General/Busy").value_or("Busy");
  _availableTranslatedText = TryTranslate("General/Available").value_or("Available");
  for (const ConsumableType type : EnumValues<ConsumableType>()) {
    if (IsEnergy(type)) {
      InitializeEffectAmount(type);
    } else if (type != ConsumableType::ActivableDuringTime && IsConsumableOfTypeActivableDuringTime(type)) {
      CheckConsumableState(type);
    }
  }
}

// Copies the backend's current amount over the one stored in the profile. A missing item is
// skipped quietly, while an item without consumable information is logged.
void ConsumableManager::InitializeEffectAmount(ConsumableType type) {
  const auto item = GameData::Items()->Find(type);
  if (!item) return;
  if (const auto info = InfoOf(type)) {
    Profile().GetConsumableDescriptor(type)->effectAmountFloat = info->EffectAmount;
  } else {
    GameLog::LogErrorFormat("Couldn't get consumable info. ConsumableType {0}, consumable item {1}", type,
                            item->Name());
  }
}

void ConsumableManager::OnConsumableReceived(ConsumableType type, int amount, std::optional<float> effectAmount,
                                             std::optional<int> duration, bool triggerBoughtEvent) {
  HandleConsumableReceived(type, amount, effectAmount.value_or(GetConsumableRewardEffectAmount(type)),
                           duration.value_or(GetConsumableRewardDuration(type)), triggerBoughtEvent);
}

// Records a grant in the profile but does not raise the backend balance. For timed types that
// balance must already be above 0, or CheckConsumableState returns before the timer starts.
void ConsumableManager::HandleConsumableReceived(ConsumableType type, int amount, float effectAmount, int duration,
                                                 bool triggerBoughtEvent) {
  const bool isTimed = type == ConsumableType::Insurance || type == ConsumableType::Campaign;
  // Any kind that is not timed, one-shot or the builder leaves here with the profile unchanged.
  if (!isTimed && !IsOneShot(type) && type != ConsumableType::BuilderConsumable) return;

  const auto descriptor = Profile().GetConsumableDescriptor(type);
  descriptor->effectAmountFloat = effectAmount;
  // Stops at the limit of the type instead of wrapping round on a very large total.
  descriptor->collected = SaturatingAdd(descriptor->collected, amount);
  if (IsOneShot(type)) return GameLog::Log(fmt::format("Adding item amount: {}, {}", type, descriptor->Amount()));
  if (!isTimed) {
    // Not a time: any value above 0 asks UpdateBuilder for a refresh.
    endBuilderEffect = 1;
    return;
  }

  // A running effect is extended and an expired one starts from now. With 30 minutes left, 2 units
  // of 60 minutes end 150 minutes from now; with none left, they end after 120. The last-used time
  // changes only when a new run starts.
  DateTime end = DateTime::FromFileTimeUtc(descriptor->effectEndFileTime);
  if (TimeManager::Now() > end) {
    end = TimeManager::Now();
    descriptor->lastUsedFileTime = end.ToFileTimeUtc();
  }
  // The cast comes before the product, so a large amount times the duration cannot overflow an
  // int.
  end = end.AddMinutes(static_cast<double>(amount) * duration);
  descriptor->effectEndFileTime = end.ToFileTimeUtc();
  GameLog::Log(fmt::format("Setting consumable effect: {}, endTime: {}", type, end.ToString()));
  CheckConsumableState(type);
  // Raised after the running field is set, so a listener that asks whether the effect is active
  // gets the new answer.
  if (triggerBoughtEvent) OnEffectConsumableBought(type);
}

void ConsumableManager::CheckConsumableState(ConsumableType type) {
  // Without stock the running field keeps its value; it is not reset to -1.
  if (AmountOf(type) <= 0) return;
  const int64_t end = Profile().GetConsumableDescriptor(type)->effectEndFileTime;
  // A reference, so the assignment below writes straight to the chosen field. Types other than
  // insurance and campaign share the builder's field.
  int64_t& running = type == ConsumableType::Insurance  ? _endInsuranceEffect
                     : type == ConsumableType::Campaign ? _endCampaignEffect
                                                        : endBuilderEffect;
  running = CheckConsumableCycle(type, end) ? end : -1;
}

bool ConsumableManager::CheckConsumableCycle(ConsumableType type, int64_t end) {
  // An effect that ends at this very instant still counts as running.
  if (TimeUntil(end) >= TimeSpan::Zero()) return true;
  if (const auto item = GameData::Items()->Item(type)) {
    const auto descriptor = Profile().GetConsumableDescriptor(type);
    // Expiry removes the whole stock, not one unit. The counts are levelled in the callback, which
    // holds its own reference to the descriptor.
    item->ForceBalance(0, Constants::ZELT_CONSUMABLEUSE, Constants::ZELT_ITEMUSE, Constants::REASON_CONSUMABLE, {},
                       {kNoOwner, [descriptor] { descriptor->spent = descriptor->collected; }});
  }
  return false;
}

// Answers -1 for a kind that is not one-shot. A 0 can mean that there was nothing to use or that
// the last unit was just used, so onResolve is what tells the two apart.
int ConsumableManager::SetConsumableUse(ConsumableType type, const std::string& location, Action onResolve) {
  if (!IsOneShot(type)) {
    GameLog::LogError(fmt::format("Trying to use a non one shot consumable! Type: {}", type));
    return -1;
  }
  const int amount = AmountOf(type);
  if (amount <= 0) return 0;
  const auto onUsed = [onResolve, descriptor = Profile().GetConsumableDescriptor(type)] {
    // The caller's action runs before the spent count rises, so it still sees the old count.
    onResolve();
    descriptor->spent = SaturatingAdd(descriptor->spent, 1);
  };
  GameData::Items()->Item(type)->Balance(-1, Constants::ZELT_ITEMUSE, location, Constants::REASON_CONSUMABLE, {},
                                         {kNoOwner, onUsed});
  // Worked out from the stock read before the change, so 3 units give 2 whether or not the backend
  // has already applied it.
  return amount - 1;
}

int ConsumableManager::GetHypothermyItemAmount() { return AmountOf(ConsumableType::Hypothermy); }

int ConsumableManager::GetEnergyItemAmount(ConsumableType type) { return AmountOf(type); }

int ConsumableManager::GetEnergyItemAmount(MissionRewardType type) {
  if (type == MissionRewardType::ConsumableEnergySilver) return AmountOf(ConsumableType::EnergySilver);
  if (type == MissionRewardType::ConsumableEnergyGold) return AmountOf(ConsumableType::EnergyGold);
  // Mission rewards other than silver and gold fall back to normal energy.
  return AmountOf(ConsumableType::EnergyNormal);
}

int ConsumableManager::GetEnergyItemAmountRecovered(ConsumableType type, const std::string& hospitalId) {
  const auto descriptor = Profile().GetConsumableDescriptor(type);
  if (!descriptor) return 0;
  // The perk is added before rounding, and halves go to the even number: 10.5 gives 10, while 11.5
  // gives 12.
  return RoundHalfEvenToInt(descriptor->effectAmountFloat +
                            PerksHelper::GetPerkBonus(GamePerks::AdditionalEnergyOnSupplies, hospitalId));
}

int ConsumableManager::GetConsumableRewardDuration(ConsumableType type) {
  const auto info = InfoOf(type);
  return info ? info->Duration : 0;
}

float ConsumableManager::GetConsumableRewardEffectAmount(ConsumableType type) {
  const auto info = InfoOf(type);
  return info ? info->EffectAmount : 0;
}

bool ConsumableManager::HasStoreOffer(ConsumableType type, std::vector<std::shared_ptr<StoreOffer>>& offers,
                                      std::string_view filterByParentTab) {
  // The parsed type must equal the wanted one exactly; sharing a flag is not enough. The caller's
  // list is replaced, not extended.
  offers = GameStore::FindItemOffers(filterByParentTab, [type](const std::string& name) {
    ConsumableType sold{};
    return Parser::MatchesConsumableInfo(name, sold) && sold == type;
  });
  return !offers.empty();
}

bool ConsumableManager::IsConsumableOfTypeActivableDuringTime(ConsumableType type) {
  // True when no bit remains outside the timed mask, so one timed flag, several of them or the
  // mask itself all pass.
  return EnumExtensions::ClearFlags(type, ConsumableType::ActivableDuringTime) == ConsumableType{};
}

// Zero for types without a countdown and for effects that are not running. Between the end time
// and the next OnUpdate the result can be just below zero.
TimeSpan ConsumableManager::GetRemainingTimeForActivableDuringTimeConsumable(ConsumableType type) const {
  if (type == ConsumableType::Insurance && IsInsuranceEffectActive()) return TimeUntil(_endInsuranceEffect);
  if (type == ConsumableType::Campaign && IsCampaignEffectActive()) return TimeUntil(_endCampaignEffect);
  return TimeSpan::Zero();
}

float ConsumableManager::GetCampaignEffectAmount() {
  const auto descriptor = Profile().GetConsumableDescriptor(ConsumableType::Campaign);
  return descriptor ? descriptor->effectAmountFloat : 1;
}

std::shared_ptr<ConsumableDescriptor> ConsumableManager::GetBuilderConsumableDescriptor() {
  auto descriptor = Profile().GetConsumableDescriptor(ConsumableType::BuilderConsumable);
  // Asking for the descriptor also refreshes its effect amount in the profile, as long as the
  // backend item has information.
  if (const auto info = InfoOf(ConsumableType::BuilderConsumable)) descriptor->effectAmountFloat = info->EffectAmount;
  return descriptor;
}

void ConsumableManager::GetConstructedAmountAndSetStatus(int amount) {
  _constructedAmount = amount;
  // The label depends on the count, so a refresh is requested. UpdateBuilder also switches the
  // builder on, so this call leads to that too.
  endBuilderEffect = 1;
}

// Hides the tab without touching isBuilderActive, so the builder's effect continues.
void ConsumableManager::DisableBuilderTab() { ShowPart(BuilderTab(), false); }

void ConsumableManager::RegisterUILabels(Ref<Text> insuranceLabel, Action insuranceEndAction, Ref<Text> campaignLabel,
                                         Action onCampaignEnd, Ref<Text> builderLabel, Action /*builderEndAction*/) {
  _insuranceLabel = insuranceLabel;
  _insuranceEndAction = insuranceEndAction;
  _campaignLabel = campaignLabel;
  campaignEndAction = onCampaignEnd;
  _builderLabel = builderLabel;  // The builder stays for good, so its end action never runs.
}

void ConsumableManager::OnUpdate() {
  if (IsInsuranceEffectActive()) {
    if (CheckConsumableCycle(ConsumableType::Insurance, _endInsuranceEffect)) {
      ShowTimer(_insuranceLabel, _endInsuranceEffect);
    } else {
      GameLog::Log("Insurance effect is over!");
      // Reset before the action runs, so the action finds the insurance inactive and this branch
      // is not entered again in the next frame.
      _endInsuranceEffect = -1;
      _insuranceEndAction();
    }
  }
  if (IsCampaignEffectActive()) {
    if (!CheckConsumableCycle(ConsumableType::Campaign, _endCampaignEffect)) {
      GameLog::Log("Campaign effect is over!");
      _endCampaignEffect = -1;
      // Comes after the reset because the animation depends on whether a campaign is active.
      CheckBuilderAnimation();
      campaignEndAction();
    } else if (ShowTimer(_campaignLabel, _endCampaignEffect)) {
      CheckBuilderAnimation();
    }
  }
  UpdateBuilder();
}

bool ConsumableManager::ShowTimer(const Ref<Text>& label, int64_t end) {
  // Without a label the effect still runs and expires in OnUpdate; it is just not drawn.
  if (!label) return false;
  const Ref<Object> timer = label->object->Parent();
  // Read before SetActive, so the result is true only in the frame where the timer goes from
  // hidden to shown. On the mission scene it stays hidden, though its text is still updated.
  const bool wasShown = timer->IsActiveSelf();
  timer->SetActive(Scenes().GetLastSceneIndexOnScreen() != SceneIndexEnum::MissionMainScene);
  Constants::formatTimeAndSetText(label, TimeUntil(end));
  return timer->IsActiveSelf() && !wasShown;
}

void ConsumableManager::UpdateBuilder() {
  // A request made before the label is registered stays pending and is answered once there is one.
  if (endBuilderEffect <= 0 || !_builderLabel) return;
  // The countdowns under way restart with the shorter time.
  const bool wasActive = std::exchange(isBuilderActive, true);
  // Raised on the first activation alone; later refreshes just change the label. A listener may
  // set a new construction count here, and the text chosen below will already use it.
  if (!wasActive) OnEffectConsumableBought(ConsumableType::BuilderConsumable);
  endBuilderEffect = -1;
  ShowPart(BuilderTab());
  _builderLabel->SetText(_constructedAmount >= kConstructionsOfBusyBuilder ? _busyTranslatedText
                                                                           : _availableTranslatedText);
}

void ConsumableManager::CheckBuilderAnimation() {
  if (!isBuilderActive || !BuilderTab()) return;
  Extensions::PlayAnimation(BuilderTab(), IsCampaignEffectActive() ? "BuildConsumable_In" : "BuildConsumablePR");
}

// The tab is found through the label, so it is null until the labels are registered and again
// after they are removed.
Ref<Object> ConsumableManager::BuilderTab() const {
  return _builderLabel ? _builderLabel->object->Parent()->Parent() : nullptr;
}

// Appends to the entries already in the model, so calling it twice with one type lists them twice.
// Entries without a consumable offer are passed over.
void ConsumablesHelper::InsertConsumableOffers(StoreOfferPopUpModel& model, ConsumableType type) {
  for (const auto& tab : GameStore::GetStoreTabs(AvailableStores::STAFF_DETAILS_STORE)) {
    for (const auto& entry : tab->ExtendedEntries) {
      const auto info = entry->Offer ? entry->Offer->ConsumableOffer : nullptr;
      if (info && info->ConsumableType == type) model.storeEntries.push_back(entry);
    }
  }
}

}  // namespace game
