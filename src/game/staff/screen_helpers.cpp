#include "game/staff/screen_helpers.h"

#include "engine/assets/localization.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/profile/records/staff_records.h"
#include "game/store/scene/store_scene_model.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"

namespace game {

namespace staff_ui {

void Write(const Ref<Text>& label, std::string text) {
  if (label) label->SetText(std::move(text));
}

void PlaySound(AudioEventsType sound) { AudioManager::Instance()->PlaySFX(sound); }

void ApplyStoryGating(const Component& root) {
  for (const auto& gate : root.GetComponentsInChildren<ElementsToDeactivateByMainThread>(Search::IncludeInactive)) {
    gate->TryToDeactivate();
  }
}

std::string CategoryName(StaffCategory category, Pluralization form) {
  return Translate(ProfileStaffData::GetLocalizationKeyForStaffCategory(category, form));
}

std::string LevelText(int level) {
  return fmt::format("{} {}", TrimEnd(Translate(Localization::Constants().LevelLabel)), level);
}

std::string PercentText(float fraction) { return FormatNumber(fraction * 100) + "%"; }

int BalanceOf(CurrencyTypes currency) {
  const auto wallet = GameData::Currencies()->Item(currency);
  return wallet ? wallet->CurrentAmount() : 0;
}

PicturePtr CurrencyPicture(const std::array<PicturePtr, 2>& pictures, CurrencyTypes currency) {
  return pictures[currency == CurrencyTypes::HardCurrency ? 0 : 1];
}

void OpenStoreForCurrency(CurrencyTypes currency, Action onBack) {
  const auto model = std::make_shared<StoreSceneModel>();
  model->hospitalController = HospitalPresenter::GetActiveHospital();
  model->SetStoreTabForCurrencyType(currency);
  model->OnBackTransitionAction = onBack;
  SceneTransitionManager::Instance()->AddSceneAsync(model);
}

std::string ActiveHospitalId() {
  const auto hospital = HospitalPresenter::GetActiveHospital();
  return hospital ? hospital->hospitalId : "";
}

bool IsEventWorldShown() {
  const auto events = MissionEventManager::Instance();
  return events && events->IsInEventWorld && events->IsAnyEventActive();
}

void UpdateIdleEnergy(const Ref<HospitalMainViewController>& hospital) {
  if (hospital && hospital->staffEnergyRegenerator) hospital->staffEnergyRegenerator->doUpdateStaffEnergy();
}

}  // namespace staff_ui

}  // namespace game
