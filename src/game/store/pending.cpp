// Operations that are declared but not built yet. Each leaves this file when it gets its real body.

#include "game/store/offers/staff_tray_gacha_handler.h"
#include "game/store/offers/store_offer_display.h"
#include "game/store/purchases/purchase_store_entry.h"
#include "game/store/adverts/remove_ads_logic.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/economy/top_up_manager.h"
#include "game/store/gacha/recruitment_reward_flow_handler.h"
#include "game/store/purchases/iap_manager.h"
#include "game/store/purchases/reason_details_handler.h"
#include "game/store/scene/store_controller.h"
#include "game/store/scene/store_scene_model.h"

namespace game {

// Supplies placeholder bodies for store operations, so that code calling them can be compiled and
// linked. A placeholder passes its own qualified name to Pending and does nothing with its
// arguments; one with a result then returns a fixed neutral value, such as false, zero or an empty
// object. No state is kept between calls, so no order of calls matters among them. Callers get the
// same answer however often they ask, and callbacks handed in are not run.
void ConsumableManager::Init() { Pending("ConsumableManager::Init"); }

// The type and amounts are not recorded, so the item getters below still answer 0 afterwards.
void ConsumableManager::OnConsumableReceived(ConsumableType type, int amount, std::optional<float> effectAmount,
                                             std::optional<int> duration, bool triggerBoughtEvent) {
  Pending("ConsumableManager::OnConsumableReceived");
}

// Returns 0 and drops onResolve without calling it, so a caller must not rely on that callback to
// continue.
int ConsumableManager::SetConsumableUse(ConsumableType type, const std::string& location, Action onResolve) {
  Pending("ConsumableManager::SetConsumableUse");
  return 0;
}

int ConsumableManager::GetHypothermyItemAmount() {
  Pending("ConsumableManager::GetHypothermyItemAmount");
  return 0;
}

int ConsumableManager::GetEnergyItemAmount(ConsumableType type) {
  Pending("ConsumableManager::GetEnergyItemAmount");
  return 0;
}

// The answer is 0 for every consumable type and hospital id.
int ConsumableManager::GetEnergyItemAmountRecovered(ConsumableType type, const std::string& hospitalId) {
  Pending("ConsumableManager::GetEnergyItemAmountRecovered");
  return 0;
}

// Together with the false from IsCampaignEffectActive, this makes
// StoreOfferConsumableInfoDisplay::CheckIfActiveEffect call SetActiveEffect with false, which
// hides the countdown whatever time remains.
bool ConsumableManager::IsInsuranceEffectActive() {
  Pending("ConsumableManager::IsInsuranceEffectActive");
  return false;
}

bool ConsumableManager::IsCampaignEffectActive() {
  Pending("ConsumableManager::IsCampaignEffectActive");
  return false;
}

// Returns 1 where the other numeric placeholders return 0. Used as a factor, 1 leaves a value as
// it was: 250 * 1 is 250, while 0 would wipe it out.
float ConsumableManager::GetCampaignEffectAmount() {
  Pending("ConsumableManager::GetCampaignEffectAmount");
  return 1;
}

// With this false, StoreOfferDisplay::SetOfferDescription shows a builder offer as purchased only
// when its caller passes overrideBuilderActive as true.
bool ConsumableManager::IsBuilderEffectActive() {
  Pending("ConsumableManager::IsBuilderEffectActive");
  return false;
}

int ConsumableManager::GetActiveBuilderEffectAmount() {
  Pending("ConsumableManager::GetActiveBuilderEffectAmount");
  return 0;
}

// The result is an empty pointer, so callers have to test it before reading the descriptor.
std::shared_ptr<ConsumableDescriptor> ConsumableManager::GetBuilderConsumableDescriptor() {
  Pending("ConsumableManager::GetBuilderConsumableDescriptor");
  return {};
}

void ConsumableManager::GetConstructedAmountAndSetStatus(int amount) {
  Pending("ConsumableManager::GetConstructedAmountAndSetStatus");
}

void ConsumableManager::DisableBuilderTab() { Pending("ConsumableManager::DisableBuilderTab"); }

void IAPManager::onGameInitializationReady() { Pending("IAPManager::onGameInitializationReady"); }

// A caller that waits for true before offering purchases stays on its not-ready path.
bool IAPManager::IsInitialized() {
  Pending("IAPManager::IsInitialized");
  return false;
}

// Neither reason nor detail is stored, so a later PurchaseProductByID has nothing to pick up from
// here.
void IAPManager::UpdateCurrentIAPReason(const std::string& reason, const std::string& detail) {
  Pending("IAPManager::UpdateCurrentIAPReason");
}

void IAPManager::PurchaseProductByID(const std::string& productId) { Pending("IAPManager::PurchaseProductByID"); }

// The empty string is the same for every bundle, so it cannot tell one purchase from another.
std::string ReasonDetailsHandler::Fetch(const GameBundle& bundle) {
  Pending("ReasonDetailsHandler::Fetch");
  return {};
}

// Answers false whatever the price and balance are; a price of 100 against a balance of 40 gives
// the same result as one that is covered.
bool TopUpManager::ShowTopUp(int price, int currentBalance, std::shared_ptr<PopUpModel> prevPopupModel, bool isStore) {
  Pending("TopUpManager::ShowTopUp");
  return false;
}

void RemoveAdsLogic::Init() { Pending("RemoveAdsLogic::Init"); }

void RemoveAdsLogic::Dispose() { Pending("RemoveAdsLogic::Dispose"); }

void StoreSceneModel::SetFocusID(StoreOfferType type) { Pending("StoreSceneModel::SetFocusID"); }

void StoreSceneModel::SetStoreTabForCurrencyType(CurrencyTypes currency) {
  Pending("StoreSceneModel::SetStoreTabForCurrencyType");
}

// Returns a default RowPtr without looking at the entry, so a duplicate among the rewards is not
// reported.
RowPtr<StaffDataEntry> RecruitmentRewardFlowHandler::DuplicatedStaffInRewards(const RewardInstancesEntry& entry) {
  Pending("RecruitmentRewardFlowHandler::DuplicatedStaffInRewards");
  return {};
}

// itemGivenIdx is passed by reference but left unchanged: a caller that comes in with 2 still has
// 2 afterwards.
void RecruitmentRewardFlowHandler::UpdateProfileWithRewards(const RewardInstancesEntry& entry, int& itemGivenIdx) {
  Pending("RecruitmentRewardFlowHandler::UpdateProfileWithRewards");
}

void RecruitmentRewardFlowHandler::UpdateProfileWithStaffReward(const std::string& itemId,
                                                                Ref<HospitalMainViewController> hospitalController,
                                                                int& itemGivenIdx) {
  Pending("RecruitmentRewardFlowHandler::UpdateProfileWithStaffReward");
}

// Neither onItemResolve nor onCurrencyResolve is called, so steps that a caller placed in them do
// not happen.
void RecruitmentRewardFlowHandler::HandleBalanceForRewards(const RewardInstancesEntry& rewardEntry,
                                                           const std::string& reason, const std::string& location,
                                                           const std::string& reasonDetails, Action onItemResolve,
                                                           Action onCurrencyResolve) {
  Pending("RecruitmentRewardFlowHandler::HandleBalanceForRewards");
}

void RecruitmentRewardFlowHandler::RewardStaffDuplication(const StaffDataEntry& staffData, const std::string& reason,
                                                          const std::string& location, const std::string& reasonDetails,
                                                          OnResolve onDuplicationBundleResolved) {
  Pending("RecruitmentRewardFlowHandler::RewardStaffDuplication");
}

// The labels and end actions are not kept, which leaves UnregisterUILabels nothing to release.
void ConsumableManager::RegisterUILabels(Ref<Text> insuranceLabel, Action insuranceEndAction, Ref<Text> campaignLabel,
                                         Action campaignEndAction, Ref<Text> builderLabel, Action builderEndAction) {
  Pending("ConsumableManager::RegisterUILabels");
}

void ConsumableManager::UnregisterUILabels() { Pending("ConsumableManager::UnregisterUILabels"); }

void StoreContentLogic::SetStoreTabFromType(StoreOfferType type) { Pending("StoreContentLogic::SetStoreTabFromType"); }

// Reports the same name as the StoreOfferType overload above, so the text given to Pending does
// not show which of the two was called.
void StoreContentLogic::SetStoreTabFromType(CurrencyTypes type) { Pending("StoreContentLogic::SetStoreTabFromType"); }

// The object is left in place for every offer, whether or not it is a recruitment.
void StaffTrayGachaHandler::Initialize(std::shared_ptr<StoreOffer> storeOffer) {
  Pending("StaffTrayGachaHandler::Initialize");
}

void StaffTrayGachaHandler::UpdateIcon() {
  Pending("StaffTrayGachaHandler::UpdateIcon");
}

void StaffTrayGachaHandler::UpdateCost() {
  Pending("StaffTrayGachaHandler::UpdateCost");
}

void StoreOfferDisplay::Initialize(std::shared_ptr<StoreOffer> offer, GamePerks perk) {
  Pending("StoreOfferDisplay::Initialize");
}

// Has no call to Pending: the method returns a reference, so it needs a real event object to refer
// to, and it takes that from Slot by the event's type.
Event<const PlayerDataUpdatedData&, const std::shared_ptr<GameGacha>&>& PurchaseStoreEntry::OnGachaResolve() {
  return Slot<Event<const PlayerDataUpdatedData&, const std::shared_ptr<GameGacha>&>>();
}

}  // namespace game
