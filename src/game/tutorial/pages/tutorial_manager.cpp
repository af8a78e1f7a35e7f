#include "game/tutorial/pages/tutorial_manager.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/singleton.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/localization/localization_constants.h"
#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {
void TutorialManager::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, EnableDisplayTutorial);
}

bool TutorialManager::RequestTutorialOnScreenLoad(TutorialId screenEnum) {
  if (!Profile().CanDisplayTutorials || Profile().HasTutorialBeenSeen(EnumName(screenEnum))) return false;
  _latestTutorialRequestedID = screenEnum;
  if (!EnableDisplayTutorial || !Design().TutorialDataMap.Get(screenEnum)) return false;
  // A guided step closes the top screen, which must be its own. The pages wait for the next visit.
  if (VodOdoManager::Instance()->IsThereAVododoRequested()) return false;
  DisplayTutorial(screenEnum);
  return true;
}

void TutorialManager::RequestLatestRequestedTutorial() {
  if (_latestTutorialRequestedID == TutorialId::None) return GameLog::Log("There is no tutorial to display");
  DisplayTutorial(_latestTutorialRequestedID);
}

void TutorialManager::DisplayTutorial(TutorialId viewEnum) {
  const auto model = std::make_shared<TutorialSceneModel>();
  model->ScreenID = viewEnum;
  OnTutorialDisplay(EnumName(viewEnum), model);
}

void TutorialManager::OnTutorialDisplay(const std::string& viewEnum, std::shared_ptr<TutorialSceneModel> model) {
  GameLog::Log("Displaying Tutorial for: " + viewEnum);
  Scenes().AddSceneAsync(std::move(model), {.showServerLoadingOverlay = true});
}

void TutorialManager::FinishTutorial(TutorialId viewEnum) { Profile().SaveTutorialSeenData(EnumName(viewEnum)); }

void TutorialManager::displayTutorialConfirmationPopUp() {
  const LocalizationConstants& keys = Localization::Constants();
  const auto model = std::make_shared<PopUpModel>(PopUpSceneIndex::TutorialConfirmationPopUp);
  model->titleTextKey = keys.TutorialConfirmationPopUpTitle;
  model->descriptionTextKey = keys.TutorialConfirmationPopUpDescription;
  model->buttonAcceptTextKey = keys.ConfirmKey;
  model->buttonDeniedTextKey = keys.SkipKey;
  model->onAcceptAction = {this, [this] { OnConfirmation(true); }};
  model->onDeclineAction = {this, [this] { OnConfirmation(false); }};
  PopUps().ShowPopUp(model);
}

void TutorialManager::OnConfirmation(bool accepted) {
  PlaySound(accepted ? AudioEventsType::ButtonSelectHospital : AudioEventsType::ButtonCancel);
  Profile().CanDisplayTutorials = accepted;
  if (accepted) RequestLatestRequestedTutorial();
  AnalyticsManager::UIElementClicked(accepted ? "TUPU_001" : "TUPU_002");
  PopUps().CloseCurrentPopUp();
}

void TutorialButton::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, TutorialID);
  METHODS(fields, OnTutorialRequest, OnLatestTutorialRequest);
}

}  // namespace game
