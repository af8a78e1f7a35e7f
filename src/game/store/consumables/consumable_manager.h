#pragma once

#include "engine/base/date_time.h"
#include "game/app_core/singleton.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/content_data/rows/item_enums.h"

namespace engine {
class Text;
}  // namespace engine

namespace game {

enum class MissionRewardType;
struct ConsumableDescriptor;
struct StoreOfferPopUpModel;

// Grants and uses the consumables, and times those with a lasting effect. Its callers save the profile.
class ConsumableManager : public Singleton<ConsumableManager> {
 public:
  void Describe(Fields& fields) override;

  void Init();
  // An effect amount or duration that is not given comes from the backend item.
  void OnConsumableReceived(ConsumableType type, int amount, std::optional<float> effectAmount = {},
                            std::optional<int> duration = {}, bool triggerBoughtEvent = true);
  // Uses one unit of a one-shot consumable and answers how many are left; -1 for any other kind.
  int SetConsumableUse(ConsumableType type, const std::string& location, Action onResolve = {});
  int GetHypothermyItemAmount();
  int GetEnergyItemAmount(ConsumableType type);
  int GetEnergyItemAmount(MissionRewardType type);
  int GetEnergyItemAmountRecovered(ConsumableType type, const std::string& hospitalId);
  // In minutes.
  static int GetConsumableRewardDuration(ConsumableType type);
  static float GetConsumableRewardEffectAmount(ConsumableType type);
  // Finds the hospital stores' offers of exactly this consumable, in the tabs with that focus id.
  static bool HasStoreOffer(ConsumableType type, std::vector<std::shared_ptr<StoreOffer>>& offers,
                            std::string_view filterByParentTab);

  static bool IsConsumableOfTypeActivableDuringTime(ConsumableType type);
  TimeSpan GetRemainingTimeForActivableDuringTimeConsumable(ConsumableType type) const;
  bool IsInsuranceEffectActive() const { return _endInsuranceEffect > 0; }
  bool IsCampaignEffectActive() const { return _endCampaignEffect > 0; }
  float GetCampaignEffectAmount();

  bool IsBuilderEffectActive() const { return isBuilderActive; }
  int GetActiveBuilderEffectAmount() const { return isBuilderActive ? builderEffectAmount : 0; }
  int GetRawBuilderEffectAmount() const { return builderEffectAmount; }
  std::shared_ptr<ConsumableDescriptor> GetBuilderConsumableDescriptor();
  // Takes the number of constructions and upgrades under way, for the builder's label.
  void GetConstructedAmountAndSetStatus(int amount);
  void DisableBuilderTab();

  // A timer's label is shown and hidden through its parent, and the builder's through its grandparent.
  void RegisterUILabels(Ref<Text> insuranceLabel, Action insuranceEndAction, Ref<Text> campaignLabel,
                        Action onCampaignEnd, Ref<Text> builderLabel, Action builderEndAction);
  void UnregisterUILabels() { RegisterUILabels(nullptr, {}, nullptr, {}, nullptr, {}); }

  // The colour of a reputation reward that a campaign has raised.
  Color reputationBoostTextColor{1, 0.93f, 0.05f, 1};
  // How many more constructions may run at once while the builder is active.
  int builderEffectAmount = 1;
  // Above 0, asks for the builder display to be refreshed in the next frame.
  int64_t endBuilderEffect = -1;
  bool isBuilderActive = false;
  Event<> campaignEndAction;
  Event<ConsumableType> OnEffectConsumableBought;

 private:
  void OnUpdate() override;
  void HandleConsumableReceived(ConsumableType type, int amount, float effectAmount, int duration,
                                bool triggerBoughtEvent);
  void CheckConsumableState(ConsumableType type);
  // Whether the effect still runs. One that is over uses up the items.
  static bool CheckConsumableCycle(ConsumableType type, int64_t end);
  static void InitializeEffectAmount(ConsumableType type);
  // Answers whether the timer was just brought back into view.
  static bool ShowTimer(const Ref<Text>& label, int64_t end);
  void UpdateBuilder();
  void CheckBuilderAnimation();
  Ref<Object> BuilderTab() const;

  Ref<Text> _insuranceLabel;
  Ref<Text> _campaignLabel;
  Ref<Text> _builderLabel;
  Action _insuranceEndAction;
  // File times; -1 while no effect runs.
  int64_t _endInsuranceEffect = -1;
  int64_t _endCampaignEffect = -1;
  int _constructedAmount = 0;
  std::string _availableTranslatedText;
  std::string _busyTranslatedText;
};

struct ConsumablesHelper {
  // Adds the staff-details store's entries of one consumable to an offer pop-up.
  static void InsertConsumableOffers(StoreOfferPopUpModel& model, ConsumableType type);
};

}  // namespace game
