/*
 * Builds label texts for the staff screens and offers two steps that tolerate absent objects.
 * IsEventWorldShown answers false without an event manager, and UpdateIdleEnergy does nothing
 * without a hospital or its regenerator.
 */
#include "game/staff/staff_support.h"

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

std::string CategoryName(StaffCategory category, Pluralization form) {
  return Translate(ProfileStaffData::GetLocalizationKeyForStaffCategory(category, form));
}

std::string LevelText(int level) {
  // The translated label may end in a space. Trimming it leaves exactly the one space from the
  // format before the number.
  return fmt::format("{} {}", TrimEnd(Translate(Localization::Constants().LevelLabel)), level);
}

std::string PercentText(float fraction) { return FormatNumber(fraction * 100) + "%"; }

bool IsEventWorldShown() {
  const auto events = MissionEventManager::Instance();
  // The flag for being in the event world is not enough by itself; an event must also be active.
  return events && events->IsInEventWorld && events->IsAnyEventActive();
}

void UpdateIdleEnergy(const Ref<HospitalMainViewController>& hospital) {
  // Callers may pass a null hospital, or one whose regenerator is not set.
  if (hospital && hospital->staffEnergyRegenerator) hospital->staffEnergyRegenerator->doUpdateStaffEnergy();
}

}  // namespace staff_ui

}  // namespace game
