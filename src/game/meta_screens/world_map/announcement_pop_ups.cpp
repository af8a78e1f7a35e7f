/*
 * Leads the player to the world map after an announcement is accepted. Two things are set up: a
 * pointer at the map button, and a listener that starts the map's guided steps once that scene
 * loads. The listener lives in a slot outside the pop-up, because the pop-up closes first.
 */
#include "game/meta_screens/world_map/announcement_pop_ups.h"

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/top_bars/hospital_top_bar_buttons.h"
#include "game/meta_screens/world_map/world_map_scene_controller.h"
#include "game/profile/local_profile_data.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

namespace {

// Starts the map's guided steps the next time that it is on screen, long after the pop-up is gone.
class WorldMapGuide : public Tracked {
 public:
  void WaitForMap() { Scenes().OnCurrentSceneChange.AddUnique(this, &WorldMapGuide::OnWorldMapSceneLoaded); }

 private:
  void OnWorldMapSceneLoaded(Ref<SceneController> currentScene) {
    const auto map = currentScene.As<WorldMapSceneController>();
    // Other scenes may load first; the subscription stays until the map arrives.
    if (!map) return;
    Scenes().OnCurrentSceneChange.Remove(this, &WorldMapGuide::OnWorldMapSceneLoaded);
    map->HandleVododo();
  }
};

void PointAtMapButton() {
  VodOdoManager::Instance()->RequestVodOdoInHospital(VodOdoID::WorldMapButton,
                                                     [] { WorldMapButtonLogic::OpenWorldMap(); });
}

}  // namespace

void WorldMapUnlockedController::OnAcceptButton() {
  Slot<WorldMapGuide>().WaitForMap();
  PointAtMapButton();
  PopUpController::OnAcceptButton();
}

void NewSecondHospitalController::Init(std::shared_ptr<PopUpModel> model) {
  _myModel = std::dynamic_pointer_cast<NewSecondHospitalPopUpModel>(model);
  PopUpController::Init(model);
}

void NewSecondHospitalController::OnAcceptButton() {
  // The model is null if Init was given another type, and then there is no extra action to run.
  if (_myModel) _myModel->OnAcceptButtonAction();
  Slot<WorldMapGuide>().WaitForMap();
  if (!Scenes().IsCurrentSceneIndex(SceneIndexEnum::WorldMap)) {
    // The unlock announcement requests the same step, so any record of that showing is removed
    // before asking again.
    Profile().RemoveVodOdoSeenData(VodOdoID::WorldMapButton);
    PointAtMapButton();
  }
  PopUpController::OnAcceptButton();
}

}  // namespace game
