#pragma once

#include "game/prelude.h"

namespace game {

class HospitalMainViewController;

NAMED_ENUM(SkinStoreTabsType, Hospital, Patient, CashGenerator, CashLimiter, Max);

// Opens the world map.
struct WorldMapSceneModel : SceneModel {
  WorldMapSceneModel() { sceneIndex = SceneIndexEnum::WorldMap; }

  Action OnBackTransitionAction;
  Action OnPostInitAction;
};

// Opens the in-game achievements.
struct AchievementsInGameSceneModel : SceneModel {
  AchievementsInGameSceneModel() { sceneIndex = SceneIndexEnum::AchievementsInGameScene; }
};

// Opens the skins screen.
struct SkinSceneModel : SceneModel {
  SkinSceneModel() { sceneIndex = SceneIndexEnum::SkinScene; }

  SkinStoreTabsType storeInitTab = SkinStoreTabsType::Hospital;
};

// Opens the social hub.
struct SocialHubSceneModel : SceneModel {
  SocialHubSceneModel() { sceneIndex = SceneIndexEnum::SocialHubScene; }

  // When set, replaces the hub's own adjustment of the top bar.
  Action OnLoadAction;
};

// Opens the episode collection.
struct EpisodeCollectionSceneModel : SceneModel {
  EpisodeCollectionSceneModel() { sceneIndex = SceneIndexEnum::EpisodeCollectionScene; }

  // The active hospital when null.
  Ref<HospitalMainViewController> HospitalController;
};

// Plays an episode or a snippet.
struct VideoSceneModel : SceneModel {
  VideoSceneModel() { sceneIndex = SceneIndexEnum::VideoScene; }

  bool IsFullEpisodeVideo = true;
  bool FromWorldMap = false;
  Action OnSnippetFinished;
  std::string VideoToPlay;
  std::string episodePartID;
  std::string episodeSnippetID;
  Ref<HospitalMainViewController> HospitalController;
};

// A newly won piece of an episode.
struct EpisodeRewardPopUpModel : PopUpModel {
  EpisodeRewardPopUpModel() { popUpSceneIndex = PopUpSceneIndex::EpisodeRewardPopUp; }

  std::string EpisodePartId;
  bool EnabledFromDebugMenu = false;
};

// The summary of what happened while the player was away.
struct PositiveLoginPopUpModel : PopUpModel {
  PositiveLoginPopUpModel() { popUpSceneIndex = PopUpSceneIndex::PositiveLoginPopUp; }

  bool isError = false;
};

}  // namespace game
