#pragma once

#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/scenes/scene_model.h"

namespace game {

class HospitalMainViewController;

NAMED_ENUM(SkinStoreTabsType, Hospital, Patient, CashGenerator, CashLimiter, Max);

// Opens the world map.
struct WorldMapSceneModel : SceneModel {
  WorldMapSceneModel() : SceneModel(SceneIndexEnum::WorldMap) {}

  Action OnBackTransitionAction;
  Action OnPostInitAction;
};

// Announces that the world map is open.
struct WorldMapUnlockedPopUpModel : PopUpModel {
  WorldMapUnlockedPopUpModel() : PopUpModel(PopUpSceneIndex::WorldMapUnlockedPopUp) {}
};

// Announces that another hospital is open.
struct NewSecondHospitalPopUpModel : PopUpModel {
  NewSecondHospitalPopUpModel() : PopUpModel(PopUpSceneIndex::NewSecondHospital) {}

  Action OnAcceptButtonAction;
};

// Opens the in-game achievements.
struct AchievementsInGameSceneModel : SceneModel {
  AchievementsInGameSceneModel() : SceneModel(SceneIndexEnum::AchievementsInGameScene) {}
};

// Opens the skins screen.
struct SkinSceneModel : SceneModel {
  SkinSceneModel() : SceneModel(SceneIndexEnum::SkinScene) {}

  SkinStoreTabsType storeInitTab = SkinStoreTabsType::Hospital;
};

// Opens the social hub.
struct SocialHubSceneModel : SceneModel {
  SocialHubSceneModel() : SceneModel(SceneIndexEnum::SocialHubScene) {}

  // When set, replaces the hub's own adjustment of the top bar.
  Action OnLoadAction;
};

// Opens the episode collection.
struct EpisodeCollectionSceneModel : SceneModel {
  EpisodeCollectionSceneModel() : SceneModel(SceneIndexEnum::EpisodeCollectionScene) {}

  // The active hospital when null.
  Ref<HospitalMainViewController> HospitalController;
};

// Plays an episode or a snippet.
struct VideoSceneModel : SceneModel {
  VideoSceneModel() : SceneModel(SceneIndexEnum::VideoScene) {}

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
  EpisodeRewardPopUpModel() : PopUpModel(PopUpSceneIndex::EpisodeRewardPopUp) {}

  std::string EpisodePartId;
  bool EnabledFromDebugMenu = false;
};

// The summary of what happened while the player was away.
struct PositiveLoginPopUpModel : PopUpModel {
  PositiveLoginPopUpModel() : PopUpModel(PopUpSceneIndex::PositiveLoginPopUp) {}

  bool isError = false;
};

}  // namespace game
