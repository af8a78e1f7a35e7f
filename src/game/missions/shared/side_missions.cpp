/*
 * Opens the surgeries of side missions, decides whether such missions may be offered, and leads
 * the player to the social login. OpenSurgery turns a SideSurgery into the model that the
 * operation scene is loaded with. The offer checks combine design values with the state of the
 * story missions in MissionManager. For the login, TryShowSocialLoginTutorial first tests the
 * mission and the step, then hands VodOdoManager two callbacks, which open the menu and close the
 * mission screen.
 */
#include "game/missions/shared/side_missions.h"

#include "engine/base/random.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/extensions.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/top_bars/hospital_top_bar_buttons.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/missions/shared/mission_support.h"
#include "game/missions/story/mission_manager.h"
#include "game/surgery/flow/operation_main_view_model.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game::mission_support {
namespace {

void CloseMissionScreen() {
  if (const auto screen = Scenes().GetLastSceneControllerOnScreenOfType(SceneIndexEnum::MissionMainScene)) {
    Scenes().CloseAdditiveScene(screen);
  }
}

void OpenMenuOnSocialButton() {
  GameLog::Log("Social login: trying to open hamburger button as it was clicked");
  // Both are looked up when the callback runs, not when the tutorial was requested, since the
  // hospital may have gone in between.
  const View view = ActiveHospital();
  const auto bar = HospitalTopBarLogic::Instance();
  if (!view || !bar) return;
  bar->HamburguerButton->avoidToCancelOnFocus = true;
  bar->HamburguerButton->OnButtonClick();
  view->TriggerSocialHudButtonVodOdo();
}

}  // namespace

void OpenSurgery(const SideSurgery& surgery, bool fromNarrative) {
  const auto model = std::make_shared<OperationMainViewModel>();
  model->operationEntryId = surgery.missionId;
  model->missionTypeIdentifier = surgery.kind;
  model->operationType = Constants::ParseEnum<OperationTypes>(surgery.operationType);
  model->difficulty = surgery.difficulty;
  model->reputation = surgery.reputation;
  model->requiredOperationsID = surgery.operations;
  model->requiredOperationsDescriptions = surgery.descriptions;
  model->needsStaffEnergy = surgery.needsStaffEnergy;
  // One list serves both fields of each pair, so images and bundles, like descriptions and content
  // types, keep the same length of one.
  model->unlockedRewardsImgPath = model->unlockedRewardsImgBundles = {"None"};
  model->unlockedRewardsDescLocKey = model->unlockedContentType = {"None"};

  // Set on the scene manager before the load starts, as the model does not carry where the player
  // came from.
  Scenes().menuBeforeOperation = fromNarrative ? MenuBeforeOperationEnum::Narrative : MenuBeforeOperationEnum::Missions;
  Scenes().LoadSceneAsync(SceneIndexEnum::OperationScene, model);
}

int RandomIndex(size_t size) { return Slot<Random>().Range(0, static_cast<int>(size)); }

bool IsUnlockMissionDone() {
  const auto value = Design().GeneralDataMap.Get(GeneralDataEntriesId::MissionNeededToShowSecondaryMissions);
  // An empty or "None" value means that no story mission is required. A missing entry is
  // different: it falls through to the warning and keeps the missions locked.
  if (value && Extensions::IsNullOrEmptyOrNone(value->stringvalue)) return true;
  const auto missions = MissionManager::Instance();
  // The test for a missing value has to come first, because the lookup after it dereferences the
  // value.
  if (!value || !missions->missionStatus.Contains(value->stringvalue)) {
    GameLog::LogWarning("MissionNeededToShowSecondaryMissions names no story mission");
    return false;
  }
  return missions->MissionHasBeenClaimed(value->stringvalue);
}

std::optional<float> MinutesBetweenOperations() {
  if (const auto value = Design().GeneralDataMap.Get(GeneralDataEntriesId::MinToNextOperationSecondaryMission)) {
    return value->floatvalue;
  }
  GameLog::LogError("Couldn't load time between operations for secondary missions");
  // No value is returned instead of 0, so the caller can tell a missing setting from a wait of
  // zero minutes.
  return std::nullopt;
}

bool IsSurgeryTypeTaken(const std::string& operationType, const std::string& hospitalId) {
  // This check ignores the hospital: the last type is kept once for the whole profile.
  if (Profile().LastOperationTypeSecondaryMission == operationType) return true;
  const auto missions = MissionManager::Instance();
  return std::ranges::any_of(missions->GetInListMissions(hospitalId), [&](const auto& record) {
    // Every listed story record needs an entry in missionStatus with its row set, as both are
    // dereferenced unchecked.
    const MissionDataEntry& row = *missions->missionStatus.At(record->id)->missionData;
    // The objective id is compared for surgery objectives only; in another family the same text
    // would not name a type of surgery.
    return MissionManager::isOperationMission(row.objectivefamily) && row.objectiveid == operationType;
  });
}

bool IsSocialLoginCandidate(VodOdoID step, const std::string& missionId) {
  const auto value = Design().GeneralDataMap.Get(GeneralDataEntriesId::SecondaryMissionIdForSocialLoginVododo);
  const auto row = Design().VododoDataMap.Get(step);
  // Missions other than the configured one stop here, before the tutorial manager is asked and
  // anything is logged.
  if (!value || value->stringvalue != missionId || !row) return false;
  const bool mayRun = VodOdoManager::Instance()->CanExecuteVodOdo(step, missionId, row);
  GameLog::LogFormat("SOCIAL LOGIN: CAN EXECUTE VODODO? {0}", mayRun);
  return mayRun;
}

bool TryShowSocialLoginTutorial(const std::string& missionId) {
  constexpr VodOdoID kStep = VodOdoID::SocialLoginHamburgerButton;
  // The display is requested only for a candidate, so for other missions the answer is false and
  // neither callback is handed over.
  return IsSocialLoginCandidate(kStep, missionId) &&
         VodOdoManager::Instance()->RequestVodOdoDisplay(
             kStep, missionId, [] { OpenMenuOnSocialButton(); }, [] { CloseMissionScreen(); });
}

}  // namespace game::mission_support
