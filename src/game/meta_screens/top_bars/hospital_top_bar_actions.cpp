/*
 * Carries out what a tap on a hospital top bar button asks for. OnButtonClick picks the action by
 * button type, which for many types means building a scene model and passing it to the scene
 * manager, and then reports the tap to analytics. Narratives, the staff training event and splash
 * purchases take several steps, linked by routines and callbacks. Staff training goes from the
 * download to an intro narrative, an introduction pop-up and the event's main scene, and skips the
 * middle two once the intro has been seen.
 */
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/loading_screen_logic.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/splash/requests.h"
#include "game/content_data/bundles/ab_packages_manager.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/live_events/staff_training/staff_training_event_manager.h"
#include "game/maker_sdk/nexaro.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/top_bars/hospital_top_bar_buttons.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/mission_screens/disasters/disaster_models.h"
#include "game/mission_screens/main/mission_main_scene_model.h"
#include "game/mission_screens/narrative/mission_narrative_scene_model.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/story/mission_status.h"
#include "game/profile/local_profile_data.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/screens/research_scene_models.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/collection/staff_collection_scene_model.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/store/adverts/advert_pop_up_models.h"
#include "game/store/pop_ups/store_pop_up_models.h"
#include "game/store/purchases/iap_manager.h"
#include "game/store/scene/store_scene_model.h"
#include "game/store/spin/spin_pop_up_model.h"
#include "game/tutorial/steps/button_vod_odo_controller.h"

namespace game {

using enum HospitalTopBarButtons;

namespace {

// A button without an entry here, such as SOCIAL, reports nothing when tapped.
constexpr std::pair<HospitalTopBarButtons, const char*> kAnalyticsIds[] = {
    {DEPARTMENTS, "MENU_002"},      {NARRATIVE, "MENU_003"}, {OPERATIONS, "MENU_004"},
    {MISSIONS, "MENU_005"},         {INFO, "MENU_006"},      {SHOP, "MENU_007"},
    {DISASTER, "MENU_008"},         {CANCEL, "STDP_005"},    {STAFFCOLLECTION, "INFO_003"},
    {EPISODECOLLECTION, "INFO_004"}};

// A screen's model, with the active hospital in the given member.
template <class Model>
std::shared_ptr<Model> ForActiveHospital(Ref<HospitalMainViewController> Model::* hospital) {
  // The member pointer lets one helper serve models that name their hospital differently, such as
  // hospitalController in the store and sceneController in the missions screen.
  auto model = std::make_shared<Model>();
  (*model).*hospital = ActiveHospital();
  return model;
}

// Asks for the last additive scene to be closed, so that going from one bar screen to the next
// does not pile them up.
void ReplaceTopScreen(std::shared_ptr<SceneModel> model, bool showServerOverlay = false) {
  Scenes().AddSceneAsync(std::move(model),
                         {.closeLastAdditiveScene = true, .showServerLoadingOverlay = showServerOverlay});
}

// Does not ask for the last additive scene to be closed, unlike ReplaceTopScreen.
void StackBehindServerOverlay(std::shared_ptr<SceneModel> model) {
  Scenes().AddSceneAsync(std::move(model), {.showServerLoadingOverlay = true});
}

void OpenStore() {
  const auto model = ForActiveHospital(&StoreSceneModel::hospitalController);
  // In the event world the store gets a focus id, made of the START_TAB prefix and the name of the
  // EVENT_HOSPITAL store. Elsewhere the model keeps its default focus.
  if (InEventWorld()) model->SetFocusID(Constants::START_TAB + EnumName(AvailableStores::EVENT_HOSPITAL));
  ReplaceTopScreen(model, true);
}

// Goes straight to the details of the first node that is running or waiting to be claimed. With no
// such node, the window of research topics is added instead.
void OpenResearch() {
  if (const auto node = ResearchNodeManager::Instance()->GetFirstRunningOrWaitingForClaimResearchNode()) {
    const auto model = ForActiveHospital(&ResearchDetailSceneModel::sceneController);
    model->nodeId = node->id;
    ReplaceTopScreen(model);
  } else {
    Scenes().AddSceneAsync(ForActiveHospital(&ResearchTopicsWindowSceneModel::hospitalMainView));
  }
}

// The null check has to come first, because the later branches read the mission. isEnd picks which
// of the two narrative lists must have content. A narrative marked to show once is refused only
// when it has also been shown already, so a repeatable one passes however often it was seen.
bool CanPlayNarrative(const std::shared_ptr<MissionStatus>& data, bool isEnd) {
  if (!data) {
    GameLog::Log("No narrative mission to show at the start");
  } else if ((isEnd ? data->missionEndNarratives : data->missionNarratives).empty()) {
    GameLog::LogError("Mission with forceNarrative flag doesn't have narrative");
  } else if (data->missionData->shownarrativeonce && data->hasShowNarrative) {
    GameLog::Log("Narrative already show this session");
  } else {
    return true;
  }
  return false;
}

}  // namespace

void HospitalTopBarLogic::OnButtonClick(HospitalTopBarButtons button) {
  const auto hospital = ActiveHospital();
  switch (button) {
    case DEPARTMENTS:
      // The room is deselected whether or not a screen is open; the scene manager is asked to
      // close one only if there is one.
      hospital->DeselectLastRoom();
      if (Scenes().IsAnyAdditiveSceneActive()) Scenes().CloseCurrentAdditiveScene();
      break;
    case NARRATIVE: ShowBestNarrative(); break;
    // Opens nothing here; it just returns the container button to its normal look, without a
    // transition.
    case OPERATIONS: HamburguerButton->CancelHighlightedState(false); break;
    case SOCIAL: ReplaceTopScreen(std::make_shared<SocialHubSceneModel>()); break;
    case MISSIONS: ReplaceTopScreen(ForActiveHospital(&MissionMainSceneModel::sceneController)); break;
    case SHOP: OpenStore(); break;
    case CANCEL: hospital->CancelConstructionState(false); break;
    case INFO:
      hospital->ShowHospitalInfoMenu();
      hospital->IsHospitalView = false;
      HamburguerButton->CancelHighlightedState(false);
      break;
    case STAFFCOLLECTION:
      // These two collections are stacked on the current screen, where most other cases replace
      // it.
      StackBehindServerOverlay(ForActiveHospital(&StaffCollectionSceneModel::hospitalController));
      break;
    case EPISODECOLLECTION:
      StackBehindServerOverlay(ForActiveHospital(&EpisodeCollectionSceneModel::HospitalController));
      break;
    case EDITMODE: ToggleEditMode(); break;
    case SPECIALOFFERIAP: Nexaro::Instance()->RequestSplashScreen("requestSplashscreenStarterPack"); break;
    case RESEARCH: OpenResearch(); break;
    case SKINS: ReplaceTopScreen(std::make_shared<SkinSceneModel>()); break;
    case DISASTER: ReplaceTopScreen(ForActiveHospital(&DisasterSceneModel::sceneController)); break;
    case DAILYBONUS: Requests::DailyBonusScreen(); break;
    case HR: ReplaceTopScreen(std::make_shared<HRStaffCollectionSceneModel>(), true); break;
    case ACHIEVEMENTS: ReplaceTopScreen(std::make_shared<AchievementsInGameSceneModel>()); break;
    case STOREPOPUPOFFER: Nexaro::Instance()->ShowPromotionScreen(GamePromotions::GetNextPromotionId()); break;
    case SPIN: TryShowSinglePopup(std::make_shared<SpinPopUpModel>()); break;
    case REWARD_ADS: TryShowSinglePopup(std::make_shared<RewardAdsPopupModel>()); break;
    case STAFF_TRAINING_EVENT:
      // The event's screens need two asset bundles, so nothing is opened here. The flow goes on in
      // OnStaffTrainingEventDownloaded.
      CoroutineUtils::Start(ABPackagesManager::Instance()->AskForDownloadAssetBundlePackage(
          ABPackagesManager::Packages{"StaffTrainingEventMainCanvasAB", "StaffTrainingEventMissionCanvasAB"},
          "StaffTraining/DownloadAdditionalAssetBundlesDescription",
          {this, &HospitalTopBarLogic::OnStaffTrainingEventDownloaded}, {}));
      break;
    case WORLDMAP:  // That button has a component of its own.
    case MAX: break;
  }
  // Runs after the switch whatever the action came to. A NARRATIVE tap that finds nothing to show
  // still reports MENU_003.
  for (const auto& [type, id] : kAnalyticsIds) {
    if (type == button) AnalyticsManager::UIElementClicked(id);
  }
}

// A request is dropped, not queued, while another pop-up is open or being loaded. A quick second
// tap on the spin button therefore does not stack a second pop-up.
void HospitalTopBarLogic::TryShowSinglePopup(std::shared_ptr<PopUpModel> model) {
  if (!PopUps().IsAnyPopUpRequestedForLoadingNow() && !PopUps().IsAnyActivePopUp())
    PopUps().ShowPopUp(std::move(model));
}

void HospitalTopBarLogic::ToggleEditMode() {
  const auto hospital = ActiveHospital();
  // When the hospital's toggle returns false, neither the tutorial step nor the zoom follows.
  if (!hospital->ToggleEditMode()) return;
  const auto steps = EditModeButton->GetComponent<ButtonVodOdoController>();
  // A pending tutorial step takes the place of the zoom; the two do not happen together.
  if (steps && steps->HasActiveVodOdo()) {
    steps->RequestVodOdoDisplay();
  } else {
    hospital->gridLogic->ZoomOut();
  }
}

void HospitalTopBarLogic::ShowBestNarrative() {
  // Completion is checked before the choice below, so that the choice works on up-to-date mission
  // states.
  MissionManager::Instance()->checkMissionsCompletion(false);
  std::shared_ptr<MissionStatus> mission;
  std::shared_ptr<ProfileActiveMissionData> record;
  bool isEnd = false;
  if (hasBestNarrative(mission, record, isEnd)) StartRoutine(DisplayNarrativeScreen(mission, record, false));
}

// Applies the same conditions as hasBestNarrative, but gives back just the answer and looks the
// mission up through FindBestNarrativeMission.
bool HospitalTopBarLogic::IsNarrativeDue() const {
  std::shared_ptr<ProfileActiveMissionData> record;
  bool isEnd = false;
  const auto mission = MissionManager::Instance()->FindBestNarrativeMission(record, isEnd);
  return CanPlayNarrative(mission, isEnd);
}

// The three output arguments are handed to the lookup before the checks, so they may have changed
// even when the result is false. Use data only after a true result, since it can be null
// otherwise.
bool HospitalTopBarLogic::hasBestNarrative(std::shared_ptr<MissionStatus>& data,
                                           std::shared_ptr<ProfileActiveMissionData>& activeMissionDataBN,
                                           bool& isEnd) {
  data = MissionManager::Instance()->getBestNarrativeMission(activeMissionDataBN, isEnd);
  return CanPlayNarrative(data, isEnd);
}

// The shared pointers are taken by value because the routine suspends. Its own copies keep the
// mission alive until it ends, and with it the row that is referred to below.
Routine HospitalTopBarLogic::DisplayNarrativeScreen(std::shared_ptr<MissionStatus> data,
                                                    std::shared_ptr<ProfileActiveMissionData> activeMissionDataBN,
                                                    bool isEndNarrative) {
  const MissionDataEntry& row = *data->missionData;
  const auto model = std::make_shared<MissionNarrativeSceneModel>();
  model->missionEntryData = data->missionData;
  model->missionId = row.entryid;
  // A start narrative sets both flags and an end narrative clears both, so the call to action
  // appears with start narratives only.
  model->isStartNarrative = model->useCallToAction = !isEndNarrative;
  if (isEndNarrative) {
    model->narrativeDataArray = data->missionEndNarratives;
    model->callToActionType = CallToActionType::Manage;
    model->episodeSnippetId = row.endnarrativesnippetid;
  } else {
    model->narrativeDataArray = data->missionNarratives;
    // For a start narrative the action depends on the mission's objective; an end narrative has
    // Manage as its fixed action.
    model->callToActionType =
        MissionManager::getCallToActionType(row.objectivefamily, row.objectiveid, row.objectiveamountdirection);
    // Just start narratives are counted, and only when the mission has a profile record to count
    // on.
    if (activeMissionDataBN) MissionManager::Instance()->countNarrativeShow(activeMissionDataBN);
  }
  // Switched on before the pop-ups close, so that the loading loop is already running while the
  // routine waits below.
  LoadingScreen()->ActivateLoadingLoop(true);
  // Closes one pop-up per frame. The wait gives a close time to take effect before the next check,
  // and the loop also handles pop-ups that appear meanwhile.
  while (PopUps().IsAnyActivePopUp()) {
    PopUps().CloseCurrentPopUp();
    co_await NextFrame();
  }
  co_await Scenes().AddSceneAsync(model, {.closeAllAdditiveScenes = true});
}

void HospitalTopBarLogic::OnStaffTrainingEventDownloaded() {
  const auto event = StaffTrainingEventManager::Instance()->currentEvent;
  // The download takes time, so the event may be gone by now; then there is nothing to open.
  if (!event) return;
  if (event->profileData->hasSeenIntroNarrative) return GoToStaffTrainingEvent();

  const auto model = std::make_shared<MissionNarrativeSceneModel>();
  model->narrativeDataArray = event->profileData->introNarratives;
  model->callToActionType = CallToActionType::Manage;
  // This narrative belongs to no mission, so the model gets a blank entry and not a null one.
  model->missionEntryData = std::make_shared<MissionDataEntry>();
  model->isStartNarrative = true;
  // The narrative is a full scene load, so its end must first bring back the previous scene. The
  // introduction pop-up follows in the routine.
  model->OnFinish = {this, [this] { StartRoutine(ReturnToTrainingIntroduction()); }};
  Scenes().LoadSceneAsync(SceneIndexEnum::MissionNarrativeScene, model);
  // From here on a further tap goes directly to GoToStaffTrainingEvent. The flag also makes the
  // next SetStaffTrainingHUDInfo turn the glow off and show the time left.
  event->profileData->hasSeenIntroNarrative = true;
}

// The pop-up waits for the load, which would otherwise take it away with the narrative.
Routine HospitalTopBarLogic::ReturnToTrainingIntroduction() {
  co_await Scenes().BackToLastScene();
  FireStaffTrainingEventIntroductionPopUp();
}

void HospitalTopBarLogic::FireStaffTrainingEventIntroductionPopUp() {
  const auto model = std::make_shared<StaffTrainingEventIntroductionPopUpModel>();
  // Accepting and closing lead to the same place, so the player reaches the event either way.
  model->onAcceptAction = model->onCloseAction = {this, &HospitalTopBarLogic::GoToStaffTrainingEvent};
  PopUps().ShowPopUp(model);
}

void HospitalTopBarLogic::GoToStaffTrainingEvent() {
  SetStaffTrainingHUDInfo();
  // Read again because the event may have ended while the narrative or the pop-up was open. The
  // bar has been refreshed by then in either case.
  if (const auto event = StaffTrainingEventManager::Instance()->currentEvent) {
    Scenes().AddSceneAsync(std::make_shared<StaffTrainingEventMainSceneModel>(event));
  }
}

void HospitalTopBarLogic::SetStaffTrainingHUDInfo() {
  const auto event = StaffTrainingEventManager::Instance()->currentEvent;
  // An event counts as new until its intro narrative has been seen. A new one shows the glow and
  // hides the time text; afterwards the glow goes and the remaining time appears.
  const bool isNew = event && !event->profileData->hasSeenIntroNarrative;
  if (event && trainingEventTimeLeftText) {
    trainingEventTimeLeftText->SetText(isNew ? "" : Constants::formatTime(event->EventRemainingTime(), true, false));
  }
  ShowPart(trainingEventButtonGlow, isNew);
  ShowPart(trainingEventTimeLeftText, !isNew);
}

void HospitalTopBarLogic::OnVorluIAPRequestPurchase(const std::string& skuId, const std::string& campaignName) {
  // The bar outlives its scene, and a surgery answers the request itself.
  if (Scenes().IsCurrentSceneIndex(SceneIndexEnum::OperationScene)) return;
  GameLog::Log("IAP Request skuId:" + skuId);
  const auto purchases = IAPManager::Instance();
  // The handler must be in place before PurchaseProductByID, or an early success would not reach
  // it. The SKU is captured by value because the parameter is a reference that may be gone when
  // the purchase completes. The string passed to the handler is ignored in favour of that copy.
  purchases->OnProcessPurchaseSuccess = {this,
                                         [this, skuId](const std::string&, const std::vector<PackageEntity>& items) {
                                           OnIAPPackageSuccess(skuId, items);
                                         }};
  // Set ahead of the purchase, so that the reason and campaign are known by the time it starts.
  purchases->UpdateCurrentIAPReason(Constants::REASON_SPLASH_IAP, campaignName);
  purchases->PurchaseProductByID(skuId);
}

void HospitalTopBarLogic::OnIAPPackageSuccess(const std::string& skuId,
                                              const std::vector<PackageEntity>& packageItems) {
  // The flag has to be set before the refresh on the next line, which reads it to hide the offer
  // button. In the other order the button would stay up after the pack was bought.
  if (skuId == _starterPackProductId) Profile().StarterPackPurchase = true;
  refreshSpecialOfferButtonState();
  const auto model = std::make_shared<PurchaseRewardPopUpModel>(skuId, packageItems);
  model->titleTextKey = "Store/StarterPack_PopUp_Title";
  // The rewards are granted before the pop-up is requested, so they do not depend on the player
  // closing it.
  MissionManager::Instance()->GiveIAPPackageRewards(packageItems);
  PopUps().ShowPopUp(model);
}

}  // namespace game
