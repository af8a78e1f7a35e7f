/*
 * Finds the title of the mission that comes next in the active hospital and writes it on the text
 * of the label's own object. Missions of the main group are tried first, then passive ones, and a
 * general hint stands in when neither list gives a title.
 */
#include "game/mission_screens/main/next_mission_label.h"

#include "engine/assets/localization.h"
#include "engine/base/format.h"
#include "engine/ui/text.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"

namespace game {

namespace {

// The key of its title, or nothing when the story waits elsewhere.
std::string NextTitle() {
  const std::string hospital = ActiveHospitalId();
  for (const auto& record : MissionManager::Instance()->GetInListMissions(hospital)) {
    const auto row = Design().MissionDataMap.Get(record->id);
    // A record without a row, or with a row of another group, is passed over, and the first match
    // in list order wins.
    if (row && row->grouptype == GroupType::Main) return row->missiontitle;
  }
  for (const auto& record : PassiveMissionManager::Instance()->GetInListMissions(hospital)) {
    if (const auto row = Design().PassiveMissionDataMap.Get(record->id)) return row->title;
  }
  return {};
}

}  // namespace

void NextMissionLabel::Describe(Fields& fields) { METHODS(fields, ShowNextMission); }

void NextMissionLabel::ShowNextMission() {
  const std::string title = NextTitle();
  // NextTitle gives a localization key, so it is translated before it goes into the sentence.
  GetComponent<Text>()->SetText(title.empty() ? Translate("Hud/Story_Hint")
                                              : Format(Translate("Hud/Story_Next"), Translate(title)));
}

}  // namespace game
