#include "game/tutorial/steps/button_vod_odo_controller.h"

#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/narrative_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "game/tutorial/tutorial_support.h"

namespace game {

void ButtonVodOdoController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _missionVodOdoes);
  fields.Method("RequestVodOdoDisplay", this,
                static_cast<void (ButtonVodOdoController::*)()>(&ButtonVodOdoController::RequestVodOdoDisplay));
}

bool ButtonVodOdoController::HasActiveVodOdo() {
  return std::ranges::any_of(_missionVodOdoes,
                             [](VodOdoID step) { return VodOdoManager::Instance()->CanExecuteVodOdo(step); });
}

void ButtonVodOdoController::RequestVodOdoDisplay(const std::string& entryMission) {
  for (const VodOdoID step : _missionVodOdoes) {
    if (VodOdoManager::Instance()->RequestVodOdoDisplay(step, entryMission)) return;
  }
}

void ButtonVodOdoController::RequestVodOdoDisplay(VodOdoID step) {
  VodOdoManager::Instance()->RequestVodOdoDisplay(step);
}

void MissionButtonVodOdoController::RequestVodOdoDisplay() {
  // On a screen that is closing, the step would come up over whatever lies below.
  StartRoutine(tutorial::AfterTransitions([this] { RequestStepOfMission(); }));
}

void MissionButtonVodOdoController::RequestStepOfMission() {
  for (const VodOdoID step : _missionVodOdoes) {
    const auto row = Design().VododoDataMap.Get(step);
    if (!row) {
      GameLog::LogErrorFormat("The guided step {0} has no row", step);
      continue;
    }
    if (row->missionrequriementid.empty() || row->missionrequriementid[0] != _currentButtonMissionID) continue;
    return ButtonVodOdoController::RequestVodOdoDisplay(step);
  }
}

}  // namespace game
