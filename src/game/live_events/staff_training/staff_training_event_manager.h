#pragma once

#include "engine/base/date_time.h"
#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/singleton.h"

namespace game {

struct StaffTrainingEventProfileData;

// One scheduled staff training event with the player's progress in it.
struct StaffTrainingEventStatus {
  TimeSpan EventRemainingTime() const;

  std::shared_ptr<StaffTrainingEventProfileData> profileData;
};

// Opens the main screen of a staff training event.
struct StaffTrainingEventMainSceneModel : SceneModel {
  explicit StaffTrainingEventMainSceneModel(std::shared_ptr<StaffTrainingEventStatus> status)
      : SceneModel(SceneIndexEnum::StaffTrainingEventMainScene), eventStatus(std::move(status)) {}

  std::shared_ptr<StaffTrainingEventStatus> eventStatus;
};

// Introduces a staff training event.
struct StaffTrainingEventIntroductionPopUpModel : PopUpModel {
  StaffTrainingEventIntroductionPopUpModel() : PopUpModel(PopUpSceneIndex::StaffTrainingEventIntroductionPopUp) {}
};

// Schedules the staff training events.
class StaffTrainingEventManager : public Singleton<StaffTrainingEventManager> {
 public:
  bool IsAnyEventActive();

  std::shared_ptr<StaffTrainingEventStatus> currentEvent;
};

}  // namespace game
