#include "game/hospital_view/decorations/story_weather.h"

#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/story/mission_manager.h"

namespace game {
namespace {

bool IsDisasterUnderWay(const std::string& id) {
  const auto disaster = DisasterManager::Instance()->currentHospitalDisasters.Get(Design().getDefaultHospitalId());
  return disaster && disaster->id == id &&
         (disaster->status == DisasterState::InPreparation || disaster->status == DisasterState::Active);
}

}  // namespace

void StoryWeather::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _during, _weather);
}

// A style is previewed in its own weather.
void StoryWeather::OnUpdate() {
  const auto hospital = ActiveHospital();
  const bool isPreview = hospital && hospital->isInPreviewMode;
  _weather->SetActive(!isPreview && std::ranges::any_of(_during, [](const std::string& id) {
    return MissionManager::Instance()->isMissionActive(id) || IsDisasterUnderWay(id);
  }));
}

}  // namespace game
