/*
 * Carries the rows to play, the mission they belong to and what follows the last line.
 */
#pragma once

#include "game/app_core/scenes/scene_model.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/missions/objectives/call_to_action_type.h"

namespace game {

// Opens the scene that plays story dialogue.
struct MissionNarrativeSceneModel : SceneModel {
  MissionNarrativeSceneModel() : SceneModel(SceneIndexEnum::MissionNarrativeScene) {}

  std::vector<RowPtr<NarrativeDataEntry>> narrativeDataArray;
  CallToActionType callToActionType{};
  RowPtr<MissionDataEntry> missionEntryData;
  RowPtr<PassiveMissionEntry> passiveMissionEntryData;
  std::string missionId;
  bool isStartNarrative = false;
  bool useCallToAction = false;
  VodOdoID vodOdoOnFinish = VodOdoID::None;
  // Tried first at the final button. When it is set, vodOdoOnFinish and the mission's own button
  // steps are left out.
  Action OnFinish;
  // Empty or "NONE" means that no video follows.
  std::string episodeSnippetId;
};

}  // namespace game
