/*
 * Switches one weather object on or off at each update, from the state of missions, disasters and
 * the active hospital. Preview mode and the lull mission both overrule the list in _during.
 */
#include "game/hospital_view/decorations/story_weather.h"

#include "game/app_core/time/time_manager.h"
#include "game/content_data/rows/disaster_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/story/mission_manager.h"

namespace game {
namespace {

// A disaster may stay for days, but its weather passes.
constexpr double kDisasterWeatherMinutes = 30;

// Looks at the default hospital's disaster only. One in preparation counts as new; an active one
// does for 30 minutes from its start, worked out backwards: ending at 18:00 with a duration of 6
// hours, it began at 12:00 and is new until 12:30.
bool IsDisasterNew(const std::string& id) {
  const auto disaster = DisasterManager::Instance()->currentHospitalDisasters.Get(Design().getDefaultHospitalId());
  if (!disaster || disaster->id != id) return false;
  if (disaster->status != DisasterState::Active) return disaster->status == DisasterState::InPreparation;
  const auto row = Design().DisasterConfigDataMap.Get(id);
  // Without a row the duration is taken as 0, so the start falls on the ending time.
  const DateTime began = disaster->disasterTimeEnding.AddHours(row ? -row->duration : 0);
  return TimeManager::Now() < began.AddMinutes(kDisasterWeatherMinutes);
}

}  // namespace

void StoryWeather::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _during, _lullDuring, _weather);
}

// A style is previewed in its own weather.
void StoryWeather::OnUpdate() {
  const auto hospital = ActiveHospital();
  const bool isPreview = hospital && hospital->isInPreviewMode;
  const auto story = MissionManager::Instance();
  const bool isLull = story->isMissionActive(_lullDuring);
  _weather->SetActive(!isPreview && !isLull && std::ranges::any_of(_during, [&](const std::string& id) {
    return story->isMissionActive(id) || IsDisasterNew(id);
  }));
}

}  // namespace game
