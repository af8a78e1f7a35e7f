/*
 * Plays narrative rows line by line and then starts what the story leads to. InitSequence puts the
 * hospital's bars away, builds a hidden stage object for each usable row and shows the first line;
 * after that the dialogue box calls in to step on, jump to the end or finish. CallToActionLogic
 * may ask for a name first, and OnPlayerAdvanceNarrative then plays a snippet or goes straight to
 * the follow-up. The follow-up works on the shared model and not on the controller, since it can
 * outlast the scene. OnDestroy gives the hospital its bars back.
 */
#include "game/mission_screens/narrative/narrative_scene.h"

#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/loading_screen_logic.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/episode_rows.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/narrative_rows.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/grid/hospital_floor_manager.h"
#include "game/hospital_view/main_view/hospital_logo_controller.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"
#include "game/hospital_view/pop_ups/name_pop_up_models.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/tutorial/hints/god_voice_controler_logic.h"
#include "game/tutorial/pages/tutorial_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {
namespace {

using Model = std::shared_ptr<MissionNarrativeSceneModel>;

// Does nothing if the scene has gone by then, as after a snippet or a call to action that closes it.
Routine CloseWhenFree(Ref<SceneController> narrative) {
  while (!Scenes().IsAvailableForTransition()) co_await NextFrame();
  if (narrative && Scenes().IsSceneIndexOnAdditiveStack(narrative->SceneIndex()))
    Scenes().CloseAdditiveScene(narrative);
}

// Looks the scene up at once but closes it only when no transition is in the way, so the caller
// may go on while the dialogue is still on screen.
void CloseNarrative() {
  Scenes().StartRoutine(
      CloseWhenFree(Scenes().GetLastSceneControllerOnScreenOfType(SceneIndexEnum::MissionNarrativeScene)));
}

// The two lists run in parallel: the amount at the place of the episode piece is the key of its
// reward row. With the piece second in the types, the second amount is looked up. They are taken
// by value because the routine goes on after its caller has returned.
Routine ShowEpisodePiece(std::vector<std::string> types, std::vector<std::string> amounts) {
  const auto index =
      static_cast<size_t>(std::ranges::find(types, EnumName(MissionRewardType::EpisodePiece)) - types.begin());
  // If the type is not found, the index equals the size of the types, so this one test covers both
  // a missing piece and a list of amounts that is too short. Two types with one amount give index
  // 1, and 1 >= 1 ends the routine.
  if (index >= std::min(types.size(), amounts.size())) co_return;
  const auto piece = Design().MovieEpisodesRewardsDataMap.Get(amounts[index]);
  if (!piece) co_return;
  co_await EndOfFrame();
  const auto popUp = std::make_shared<EpisodeRewardPopUpModel>();
  popUp->EpisodePartId = piece->movieepisodeid;
  PopUps().ShowPopUp(popUp);
}

// What the story leads to. It may run long after the scene has gone.
void triggerCalltoActionMethod(const Model& model) {
  const auto missions = MissionManager::Instance();
  const auto& mission = model->missionEntryData;
  const auto& passive = model->passiveMissionEntryData;
  // A mission with a call to action ends here. The action is triggered before the close is
  // requested, and no reward pop-up is considered.
  if (mission && model->useCallToAction) {
    missions->TriggerCallToActionMethod(model->callToActionType, true, mission->objectiveid, mission, false);
    return CloseNarrative();
  }
  CloseNarrative();
  // A start narrative, or a mission without an award, has nothing more to show. A model with
  // neither kind of mission passes this test but matches no branch below.
  if (model->isStartNarrative || (mission && !mission->hasaward)) return;
  if (mission && MissionManager::isHospitalExpansionMission(mission)) {
    // The expansion tutorial needs a floor under construction in the active hospital; without one,
    // nothing follows.
    if (HospitalFloorManager::ExistsAFloorInConstruction(ActiveHospitalId()))
      missions->StartRoutine(missions->ShowHospitalExpansionTutorialCoroutine());
  } else if (mission) {
    // The story mission is tested before the passive one, so a model that holds both shows the
    // piece of the story mission only.
    missions->StartRoutine(ShowEpisodePiece(mission->missionrewardtype, mission->missionrewardamount));
  } else if (passive && PassiveMissionManager::isEpisodePieceMission(passive)) {
    missions->StartRoutine(ShowEpisodePiece(passive->rewardstype, passive->rewardsamount));
  }
}

// The video reports its end as the way back begins, and a pop-up opened then would go with it.
Routine EndOnceBack(Model model) {
  co_await TransitionsOver();
  triggerCalltoActionMethod(model);
}

// Loading the video also closes the narrative.
void PlaySnippet(const Model& model) {
  const auto video = std::make_shared<VideoSceneModel>();
  video->episodeSnippetID = model->episodeSnippetId;
  video->VideoToPlay = Design().GetVideofilenameFromMovieEpisodeSnippetId(model->episodeSnippetId);
  video->IsFullEpisodeVideo = false;
  // The callback has no owner and holds the model itself, because the narrative scene is closed by
  // the time the video ends. The routine runs on the mission manager for the same reason.
  video->OnSnippetFinished = {kNoOwner, [model] { MissionManager::Instance()->StartRoutine(EndOnceBack(model)); }};
  LoadingScreen()->ActivateLoadingLoop(false);
  Scenes().LoadSceneAsync(SceneIndexEnum::VideoScene, video);
}

// Stands in when the scene is opened without a narrative model: it plays every row of the design
// data in map order. It names no mission, so nothing follows the last line except the closing of
// the scene.
Model EveryNarrative() {
  const auto model = std::make_shared<MissionNarrativeSceneModel>();
  for (const auto& [id, row] : Design().NarrativeDataMap) model->narrativeDataArray.push_back(row);
  model->callToActionType = CallToActionType::Watch;
  return model;
}

}  // namespace

void MissionNarrrativeSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _narrativeContainer, _uiLogic, _timePerSlideNoRush, _timePerSlideIdle, _playerNameTitleText,
         _playerNameAcceptText, _defaultPlayerNameText, _playerHospitalTitleText, _playerHospitalAcceptText);
  OPTIONAL_FIELDS(fields, _speakerSide);
}

Routine MissionNarrrativeSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  // The flag is set at the very end, so it is true only once the rows are built and the first line
  // is up.
  if (IsInitialized) co_return;
  Scenes().ToggleLastSceneCamera(this, false);
  _narrativeModel = std::dynamic_pointer_cast<MissionNarrativeSceneModel>(model);
  if (!_narrativeModel) _narrativeModel = EveryNarrative();
  sceneModel = _narrativeModel;
  _uiLogic->Init(this, _narrativeModel);
  // Without a hospital the dialogue still plays. The steps for its bars and grid are skipped here,
  // and OnDestroy skips restoring them.
  _hospitalController = ActiveHospital();
  if (_hospitalController) {
    PutHospitalAway();
  } else {
    GameLog::LogWarning("Cannot retrieve the hospital scene controller!! UI logic will not be available");
  }

  // The objects must exist before the first line is asked for. With none built,
  // ActivateNextNarrativeElement shows no line and only refreshes the buttons.
  co_await BuildRows();
  co_await EndOfFrame();
  // Taken after the loading, so that the wait for pictures and music does not count as reading
  // time.
  _narrativeStartTime = TimeManager::Now();
  ActivateNextNarrativeElement();

  if (_hospitalController) {
    // The call is a toggle, so it is made only in edit mode; otherwise it would switch that mode
    // on.
    if (_hospitalController->isInEditMode) _hospitalController->ToggleEditMode();
    HospitalTopBarLogic::Instance()->SetButtonGroupActivation(false, false, false, false);
    HospitalTopBarLogic::Instance()->SwitchNarrativeButton(true);
    Scenes().ToggleLastSceneCamera(this, false);
  }
  // The loading object goes only now, when the first line is chosen and the bars are set.
  _uiLogic->LoadingScreenOff();
  if (_hospitalController && _hospitalController->gridLogic &&
      !MissionManager::Instance()->CheckInListMissionsForCameraFocus()) {
    _hospitalController->gridLogic->ZoomOutInstantly();
  }
  // From here SendTutorialStep measures the first step. CallToActionLogic restarts the clock when
  // it asks for a name.
  if (AnalyticsManager::canCheckForTutorialStepVorlu()) _tutorialStepStartTime = TimeManager::Now();
  IsInitialized = true;
}

// OnDestroy reverses this, so an element hidden here must be shown again there.
void MissionNarrrativeSceneController::PutHospitalAway() {
  PlayerTopBarLogic::Instance()->ToggleTopBar(false);
  DepartmentGroupMenuLogic::Instance()->ToggleDepartmentGroup(false);
  HospitalTopBarLogic::Instance()->SetButtonGroupActivation(false, false, false, false);
  if (const auto hints = GodVoiceControlerLogic::Instance()) hints->showGodVoices(false);
}

Routine MissionNarrrativeSceneController::BuildRows() {
  std::string ids;
  // A missing row is written as a fixed text, since the list may hold null rows.
  for (const auto& row : _narrativeModel->narrativeDataArray) ids += (row ? row->entryid : "EntryId NOT FOUND") + ", ";
  GameLog::Log("Narratives to show: " + ids);

  // Rows that cannot be staged are left out, so there may be fewer objects than rows. Of three
  // rows with a broken second one, two objects remain, and _narrativeCurrentIdx counts these
  // objects.
  for (const auto& row : _narrativeModel->narrativeDataArray) {
    Template stage;
    if (row) {
      // The callback writes to the local by reference. That holds because the routine waits here,
      // which keeps the local alive until the load is done.
      co_await AssetLoaderAsyncOperation::LoadAsset<Template>(
          fmt::format("Narrative/Narrative{}Obj", EnumName(row->narrativebackgoundtype)),
          AssetLoaderAsyncOperation::NULL_AB_NAME, true,
          {this, [&stage](const std::shared_ptr<Template>& loaded) { stage = loaded ? *loaded : Template(); }});
    }
    // Reached both for a missing row and for a background that did not load. The loop goes on, so
    // one bad row does not stop the rest of the dialogue.
    if (!stage) {
      GameLog::LogError(
          "NarrativeDataEntry has an error in the configuration. Please check the narratives for mission " +
          _narrativeModel->missionId);
      continue;
    }
    const auto element = Instantiate<NarrativeObjectLogic>(stage, _narrativeContainer);
    // Hidden until ShowElement brings it on, so that the stages do not lie over one another.
    // SetData must come before LoadCharacter, which reads the row.
    element->SetActive(false);
    element->SetData(row);
    co_await element->LoadCharacter();
    _narrativeDataObjects.push_back(element);
    co_await AudioManager::Instance()->LoadMusicForNarrative(row->audioeventstype);
  }
}

Routine MissionNarrrativeSceneController::OnPostLoading() {
  TutorialManager::Instance()->RequestTutorialOnScreenLoad(TutorialId::NarrativeScreen);
  // Paired with ActivateInput in OnDispose; without that call, input would stay off after the
  // scene.
  InputManager::Instance()->DeactivateInput(true);
  co_return;
}

Routine MissionNarrrativeSceneController::OnDispose() {
  InputManager::Instance()->ActivateInput();
  co_await SceneController::OnDispose();
}

void MissionNarrrativeSceneController::OnDestroy() {
  SceneController::OnDestroy();
  // Comes before the early return, so the music also stops when there was no hospital. The
  // instances are tested because they may already be gone when the scene is destroyed.
  if (const auto audio = AudioManager::Instance()) audio->StopMusicForNarrative();
  const auto bar = HospitalTopBarLogic::Instance();
  if (!_hospitalController || !bar || !PlayerTopBarLogic::Instance()) return;
  PlayerTopBarLogic::Instance()->ToggleTopBar(true);
  bar->SetButtonGroupActivation(true, true, true, true);
  bar->SwitchNarrativeButton(false);
  if (const auto hints = GodVoiceControlerLogic::Instance()) {
    hints->showGodVoices(true);
    VodOdoManager::Instance()->RequestVodOdoInHospital(VodOdoID::AssignStaffToWardClickStaffButton, {},
                                                       _narrativeModel->missionId);
  }
}

// The way back depends on the bar's narrative button. While it is active the scene is left as
// usual; otherwise an open pop-up is closed first, and with none open the player is asked about
// leaving the game.
void MissionNarrrativeSceneController::OnBackTransition() {
  const auto bar = HospitalTopBarLogic::Instance();
  if (bar && bar->NarrativeButton->IsActiveSelf()) {
    SceneController::OnBackTransition();
  } else if (PopUps().IsAnyActivePopUp()) {
    PopUps().CloseCurrentPopUp(true);
  } else {
    InitializationManager::DisplayExitGamePopUp();
  }
}

bool MissionNarrrativeSceneController::IsAnyNarrativeLeft() const {
  // The index starts at -1, so with one object -1 < 0 and the first row still counts as left,
  // while with none -1 < -1 is false. The signed size matters: compared with an unsigned one, -1
  // would become a huge number.
  return _narrativeCurrentIdx < std::ssize(_narrativeDataObjects) - 1 ||
         (_currentNarrativeLogic && _currentNarrativeLogic->IsAnyDialogLeft());
}

void MissionNarrrativeSceneController::ActivateNextNarrativeElement() {
  if (IsAnyNarrativeLeft()) {
    ++_totalSlides;
    // Stays on the present object while it has lines and otherwise goes to the next. A row of two
    // lines followed by another row gives the indexes 0, 0, 1.
    const bool goesOn = _currentNarrativeLogic && _currentNarrativeLogic->IsAnyDialogLeft();
    ShowElement(_narrativeCurrentIdx + (goesOn ? 0 : 1), false);
  }
  _uiLogic->RefreshButtons();
}

void MissionNarrrativeSceneController::ForwardToLastNarrative() {
  if (!IsAnyNarrativeLeft()) return;
  const int last = static_cast<int>(_narrativeDataObjects.size()) - 1;
  // A jump counts the rows moved, not the lines passed over. From index 1 with five objects it
  // adds 3; within the last row it adds nothing.
  _totalSlides += last - _narrativeCurrentIdx;
  ShowElement(last, true);
  _uiLogic->RefreshButtons();
}

// The stage changes only when the index does, so the second line of a row changes the text without
// playing the entrance again. An index must be in range, which both callers ensure by asking
// IsAnyNarrativeLeft first.
void MissionNarrrativeSceneController::ShowElement(int index, bool atLastLine) {
  if (_narrativeCurrentIdx != index) {
    _narrativeCurrentIdx = index;
    if (_currentNarrativeLogic) _currentNarrativeLogic->SetActive(false);
    _currentNarrativeLogic = _narrativeDataObjects[static_cast<size_t>(index)];
    _currentNarrativeLogic->SetActive(true);
    _currentNarrativeLogic->PlayAnimation();
    if (_speakerSide) _speakerSide->SetTrigger(EnumName(_currentNarrativeLogic->Data().narrativescenedirection));
  }
  NarrativeObjectLogic& element = *_currentNarrativeLogic;
  _uiLogic->ChangeDialogText(atLastLine ? element.GetLastLocalizationKey() : element.GetNextLocalizationKey(),
                             element.GetCharacterLocKeyName());
}

void MissionNarrrativeSceneController::SendNarrativeTime() const {
  // With no objects _totalSlides is still 0 and would be the divisor below.
  if (_narrativeDataObjects.empty()) return;
  const auto seconds = static_cast<float>((TimeManager::Now() - _narrativeStartTime).TotalSeconds());
  const float perSlide = seconds / static_cast<float>(_totalSlides);
  // With the default limits of 2 and 60 seconds, 15 seconds over 10 slides is 1.5 each and gives
  // 0, 90 seconds gives 9 each and 1, and 700 seconds gives 70 each and 2. A value equal to a
  // limit falls in the lower class.
  const int pace = perSlide > _timePerSlideIdle ? 2 : perSlide > _timePerSlideNoRush ? 1 : 0;
  AnalyticsManager::narrativeTime(_narrativeModel->missionId, _narrativeModel->isStartNarrative, seconds, _totalSlides,
                                  pace, _narrativeDataObjects.front()->Data().entryid);
}

void MissionNarrrativeSceneController::SendTutorialStep(const char* stepIdx, const char* stepName,
                                                        const char* previousIdx, const char* previousName) const {
  AnalyticsManager::GeneralTutorialStepVorlu(stepIdx, stepName, previousIdx, previousName,
                                             TimeManager::Now() - _tutorialStepStartTime);
}

void MissionNarrrativeSceneController::CallToActionLogic() {
  using enum GeneralDataEntriesId;
  PlaySound(AudioEventsType::ButtonAccept_A);
  // Sent before a name is asked for, so the time spent typing is not counted as reading.
  SendNarrativeTime();
  // Compares the row on stage with an id from the general data. It is false when nothing is on
  // stage.
  const auto endsWith = [this](GeneralDataEntriesId row) {
    return _currentNarrativeLogic && Design().GeneralValue(row).stringvalue == _currentNarrativeLogic->Data().entryid;
  };
  // The player's name is asked for only while it is empty, so a replay of this dialogue does not
  // ask again.
  if (endsWith(FTUECharacterNameNarrativeIDx) && Profile().PlayerName.empty()) {
    SendTutorialStep("030", "IntroductionNarrative", "020", "IntroScreen");
    AskForPlayerName();
  } else if (endsWith(FTUEHospitalNameNarrativeIDx) || endsWith(FTUESecondHospitalNameNarrativeIDx)) {
    AskForHospitalName();
    if (endsWith(FTUEHospitalNameNarrativeIDx)) SendTutorialStep("050", "SecondNarrative", "040", "FirstSurgery");
  } else {
    if (endsWith(NextNarrative)) SendTutorialStep("110", "NextNarrative", "100", "ClaimRewardSecondSurgery");
    return OnPlayerAdvanceNarrative();
  }
  // Reached only when a name was asked for. The step sent when the hospital's name is accepted is
  // measured from here.
  _tutorialStepStartTime = TimeManager::Now();
}

void MissionNarrrativeSceneController::AskForPlayerName() {
  SendTutorialStep("031", "NameSelectStart", "030", "IntroductionNarrative");
  const auto popUp = std::make_shared<PlayerNamePopUpModel>();
  popUp->titleTextKey = _playerNameTitleText;
  popUp->buttonAcceptTextKey = _playerNameAcceptText;
  popUp->DefaultPlayerName = _defaultPlayerNameText;
  // The story goes on only from this action. Until then HasEnded stays false.
  popUp->onAcceptAction = {this, &MissionNarrrativeSceneController::OnPlayerAdvanceNarrative};
  PopUps().ShowPopUp(popUp);
}

void MissionNarrrativeSceneController::AskForHospitalName() {
  const auto popUp = std::make_shared<HospitalNamePopUpModel>();
  popUp->HospitalId = ActiveHospitalId();
  popUp->titleTextKey = _playerHospitalTitleText;
  popUp->buttonAcceptTextKey = _playerHospitalAcceptText;
  popUp->DefaultHospitalName = HospitalHelper::GetDefaultHospitalName(popUp->HospitalId);
  // The id is copied out of the pop-up's model. Capturing the model itself would make it hold a
  // callback that holds the model, and neither would be freed.
  popUp->onAcceptAction = {this, [this, hospitalId = popUp->HospitalId] {
                             SendTutorialStep("060", "HospitalNameSelect", "050", "SecondNarrative");
                             HospitalLogoController::RefreshLogoOf(hospitalId);
                             OnPlayerAdvanceNarrative();
                           }};
  PopUps().ShowPopUp(popUp);
}

void MissionNarrrativeSceneController::OnPlayerAdvanceNarrative() {
  // Set first, so that further presses of the final button are ignored while the scene waits to
  // close.
  _hasEnded = true;
  // The mark is cleared only by the end dialogue of the very mission it names. The start dialogue
  // of the same mission leaves it.
  if (!_narrativeModel->isStartNarrative && _narrativeModel->missionId == Profile().UnseenEndNarrative)
    Profile().UnseenEndNarrative.clear();
  const std::string& snippet = _narrativeModel->episodeSnippetId;
  if (snippet.empty() || snippet == "NONE") return triggerCalltoActionMethod(_narrativeModel);
  PlaySnippet(_narrativeModel);
}

}  // namespace game
