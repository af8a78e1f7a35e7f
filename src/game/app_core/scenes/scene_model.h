#pragma once

#include "engine/base/enum_names.h"

namespace game {

// The screens. Each is the scene of its name; Max means none.
NAMED_ENUM(SceneIndexEnum, VorluSDKInitializer, SceneLoader, Intro, InitializationIdle, IntroVideo, OperationScene,
           HospitalMainView, TimeManagementMinigameScene, SingletonManagerScene, StoreScene, GachaScene,
           PrerequisitesScene, FloorExpansionPrerequisitesScene, MissionMainScene, MissionNarrativeScene,
           StaffCollectionScene, EpisodeCollectionScene, EpisodeTitleScene, VideoScene, StaffInfoScene, TutorialScene,
           TutorialListScene, VodOdoesScene, WelcomeOffer, MedicalResearchScene, MedicalResearchTreeDetailScene,
           MedicalResearchTreeScene, EventStart, EventEnd, EventMissionScene, EventHospital, StoreRoomInformation,
           StoreGachaInformationNoScroll, StoreGachaInformationVerticalScroll, SocialHubScene,
           FacebookInviteFriendsPopup, SkinScene, DisasterMainPanel, PerkScene, WorldMap, StaffTransferScene, HRScene,
           AchievementsInGameScene, StaffTrainingEventMainScene, StaffTrainingEventMissionScene, DebugMenuScreen,
           WeeklyChallengeRewardPopUpScene, Max);

// What a screen is opened with. A screen's own model adds the opener's arguments.
class SceneModel {
 public:
  SceneModel() = default;
  explicit SceneModel(SceneIndexEnum index) : sceneIndex(index) {}
  virtual ~SceneModel() = default;

  SceneIndexEnum sceneIndex = SceneIndexEnum::Max;
};

}  // namespace game
