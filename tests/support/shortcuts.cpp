/*
 * Drives the game past what taps alone can reach, by way of Player for the waits and of the game's
 * own singletons for the rest. Those singletons, such as MissionManager and the design tables,
 * have to be loaded first, so WaitForStartUp comes before the other steps. ReopenHospital chains
 * that wait to ReachHospital, which closes the greetings.
 */
#include "support/shortcuts.h"

#include "engine/ui/button.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/missions/objectives/call_to_action_type.h"
#include "game/missions/story/mission_manager.h"
#include "providers/local/backend/local_backend.h"

namespace testing_support {

using namespace game;

namespace {

// Long enough for a start that has to give up on silent services.
constexpr float kStartSeconds = 90;

}  // namespace

void WaitForStartUp(Player& player) { player.WaitFor(IsGameReady, "the start-up", kStartSeconds); }

void WaitForHospital(Player& player) {
  // The front scene is compared and not Top(), so a pop-up over the hospital does not hold this
  // up.
  player.WaitFor([&] { return player.Scenes().front() == "HospitalMainView" && !player.IsBusy(); }, "the hospital",
                 kStartSeconds);
}

void ReopenHospital(Player& player, double away) {
  player.Restart(away);
  WaitForStartUp(player);
  // The marks go in between the two waits: the statuses are there only after the start-up, and
  // ReachHospital would already meet the dialogue.
  for (const auto& status : MissionManager::Instance()->missionStatus.Values()) {
    if (status->missionData->shownarrativeonce) status->hasShowNarrative = true;
  }
  ReachHospital(player);
}

void SetBalance(Player& player, std::string_view good, int amount) {
  providers::LocalBackend::Current().SetBalance(good, amount);
  providers::LocalBackend::Current().Call("updatePlayerData", {});
  player.Frames(3);
}

void AskBeforeDownloads(Player& player) {
  // The entry is set again after every frame, so a table that a restart loads anew gets it too.
  // Until the manager exists and its table has rows, the hook does nothing.
  player.afterFrame = [] {
    const auto data = DataManager::Instance();
    if (data && !data->GeneralDataMap.empty())
      data->GeneralDataMap.Set(GeneralDataEntriesId::MinDownloadABAsk, std::make_shared<GeneralDataEntry>());
  };
  player.Frames();
}

void TapAt(Player& player, DateTime then, std::string_view button) {
  const Ref<Button> target = FindObject(std::string(button))->GetComponent<Button>();
  // The handler stays registered after its tap, and this shared flag keeps it from tapping again.
  const auto isDue = std::make_shared<bool>(true);
  Slot<World>().On(Phase::Input).Add(target, [target, isDue, then] {
    if (!*isDue || TimeManager::Now() < then) return;
    *isDue = false;
    target->OnPointerClick({});
  });
  // The handler must be in place before the clock jumps, or the first frame at the new time would
  // pass without the tap.
  player.Skip((then - TimeManager::Now()).TotalSeconds());
}

void OpenSurgeryOf(const std::string& missionId) {
  const auto row = Design().MissionDataMap.At(missionId);
  MissionManager::Instance()->TriggerCallToActionMethod(CallToActionType::Operate, false, row->objectiveid, row);
  // Set after the trigger, so that it overrides anything the trigger stored there.
  Scenes().menuBeforeOperation = MenuBeforeOperationEnum::None;
}

Ref<DepartmentObjectLogic> Room(int number) {
  const auto grid = ActiveHospital()->gridLogic;
  return grid->DepartmentAt(grid->GetGridFromRoomNumber(number));
}

Vec2 SideOf(const Player& player, const DepartmentObjectLogic& room) {
  const Ref<Object> slot = room.container->object;
  return player.PointOf(slot, slot->WorldPosition() + Vec3(-1.9f, -0.2f, 0));
}

}  // namespace testing_support
