#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/item_enums.h"

namespace engine {
class Text;
}

namespace game {

struct ConsumableDescriptor;

// Grants and uses the consumables, and times those with a lasting effect.
class ConsumableManager : public Singleton<ConsumableManager> {
 public:
  void Init();
  // An effect amount or duration that is not given comes from the backend item.
  void OnConsumableReceived(ConsumableType type, int amount, std::optional<float> effectAmount = {},
                            std::optional<int> duration = {}, bool triggerBoughtEvent = true);
  // Uses one unit of a one-shot consumable and answers how many are left.
  int SetConsumableUse(ConsumableType type, const std::string& location, Action onResolve = {});
  int GetHypothermyItemAmount();
  int GetEnergyItemAmount(ConsumableType type);
  int GetEnergyItemAmountRecovered(ConsumableType type, const std::string& hospitalId);

  bool IsInsuranceEffectActive();
  bool IsCampaignEffectActive();
  float GetCampaignEffectAmount();

  bool IsBuilderEffectActive();
  int GetActiveBuilderEffectAmount();
  std::shared_ptr<ConsumableDescriptor> GetBuilderConsumableDescriptor();
  void GetConstructedAmountAndSetStatus(int amount);
  void DisableBuilderTab();
  void RegisterUILabels(Ref<Text> insuranceLabel, Action insuranceEndAction, Ref<Text> campaignLabel,
                        Action campaignEndAction, Ref<Text> builderLabel, Action builderEndAction);
  void UnregisterUILabels();

  int builderEffectAmount = 0;
  // 1 asks for the builder display to be refreshed in the next frame.
  int endBuilderEffect = 0;
  bool isBuilderActive = false;
  Color reputationBoostTextColor{1, 0.93f, 0.05f, 1};
  Event<> campaignEndAction;
  Event<ConsumableType> OnEffectConsumableBought;
};

}  // namespace game
