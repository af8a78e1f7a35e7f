// The surgery scene's start: choosing and loading the parts, and what it listens to.

#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/mesh_renderer.h"
#include "engine/ui/widgets.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/safe_area.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/store/data_manager.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/hospital_sim/boosts/perks_helper.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/maker_sdk/nexaro.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/pop_ups/store_pop_up_models.h"
#include "game/store/purchases/iap_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/operation_main_view_model.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/hud/operation_hud_logic.h"
#include "game/surgery/hud/operation_qte_hud_logic.h"
#include "game/surgery/hud/surgery_message_system_logic.h"
#include "game/surgery/screens/brief_screen_logic.h"
#include "game/surgery/screens/end_operation_screen_logic.h"
#include "game/surgery/screens/pause_screen_logic.h"
#include "game/surgery/screens/score_screen_logic.h"
#include "game/surgery/screens/unlock_reward_screen_logic.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"
#include "game/tutorial/pages/tutorial_manager.h"

namespace game {
namespace {

// Free-play difficulties run from 1 to this number and then start again at 1.
constexpr int kFreePlayDifficulties = 10;

// Which of the left, middle and right buttons that many parts use.
std::vector<int> ButtonsFor(size_t parts) {
  // One part takes the middle button and two take the outer ones. Four or more still get three
  // buttons, and ChooseParts cuts its list to match.
  if (parts == 0) return {};
  if (parts == 1) return {1};
  return parts == 2 ? std::vector{0, 2} : std::vector{0, 1, 2};
}

}  // namespace

void BriefSceneController::OperationScreens::Describe(Fields& fields) {
  FIELDS(fields, operationButton, buttonsSelectionObject, buttonTitle, buttonImage, buttonsFinish, buttonsHighlight);
}

// Lists the scene's settings and references. What a surgery builds up while it runs, such as the
// model, the chosen parts and the sums of their times, is left out.
void BriefSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, HudLogic, QteHud, QteContainer, SurgeryMessageLogic, operationCamera, linesCamera, QteAlertTime,
         QteFadeTime, QteMusic, FinishedSurgeryMusic, FailedSurgeryMusic, _briefScreen, _pauseScreen, _endScreen,
         _failScreen, _scoreScreen, _unlockRewardScreen, _loader, lineHelper, _operationScreens, _buttonsAnimator,
         _briefTitle, _descriptionDialogue, _descriptionText, _lifeText, _timeText, _difficultyText, _difficultyImages,
         _countdownCanvas, _countdownTime, _briefMusic, _warningMusic, _audioAreas, _closeAppTitleKey,
         _closeAppSecondaryTitleKey, _closeAppDescriptionKey, _closeAppConfirmKey, _closeAppDenyKey,
         _elementsToDeactivate);
}

// Runs the whole start in order: difficulty, parts, their objects, the screens, the sounds and
// effects, and then the parts' contents. The order matters, since BuildParts needs the rows from
// ChooseParts, and loadOperations fills the controllers that BuildParts made.
Routine BriefSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  sceneModel = model;
  _model = std::dynamic_pointer_cast<OperationMainViewModel>(model);
  // A null model or one of another type is replaced by a default one, which names no operations
  // and so leads to a free-play surgery if its difficulty can be found.
  if (!_model) _model = std::make_shared<OperationMainViewModel>();
  // These two come first, so that the back button works even if nothing else can be built.
  _briefScreen->Init(this, _model->needsStaffEnergy);
  _scoreScreen->Init(this);
  // Without a difficulty row there are no life points to start from, so nothing more is built. The
  // scene still counts as initialized, and DifficultyData stays null.
  if (!FindDifficulty()) {
    IsInitialized = true;
    co_return;
  }

  HudLogic->Init(this);
  PlayerTopBarLogic::Instance()->Init();
  _unlockRewardScreen->Init(_model->unlockedRewardsImgPath, _model->unlockedRewardsImgBundles,
                            _model->unlockedRewardsDescLocKey, _model->unlockedContentType);
  QteHud->SetActive(false);
  _countdownCanvas->SetActive(false);
  ManageTopBarHud(false);
  // Undone in OnDispose.
  TimeManager::Instance()->onConnectionErrorMessageShown.Add(this, &BriefSceneController::OnConnectionError);

  ChooseParts();
  co_await BuildParts();
  ShowDescription(0);
  _endScreen->Init(this);
  _failScreen->Init(this);
  _pauseScreen->Init(this);
  _briefScreen->SetConsumableButtonsActivation(true);
  for (const auto& elements : _elementsToDeactivate) elements->TryToDeactivate();
  co_await AudioManager::Instance()->LoadSFXForScene(_audioAreas);

  VFXManager::Instance()->InitForScene(VfxPoolForScene);
  co_await loadOperations();
  FinishSetUp();
}

// Fills in a difficulty below 1 from the first required operation and writes it back to the model,
// from which the score record later takes it. A difficulty of 1 or more is kept as it is. Returns
// false if the table has no row for the result.
bool BriefSceneController::FindDifficulty() {
  if (_model->difficulty < 1 && !_model->requiredOperationsID.empty()) {
    if (const auto first = Design().OperationsMainDataMap.Get(_model->requiredOperationsID[0]))
      _model->difficulty = first->difficulty;
  }
  DifficultyData = Design().DifficultyDataMap.Get(_model->difficulty);
  if (!DifficultyData) GameLog::LogErrorFormat("Couldn't load difficulty data for difficulty: {0}", _model->difficulty);
  return DifficultyData != nullptr;
}

// Settles which operations are played, with their descriptions and buttons. The model's own list
// wins, and a free-play surgery is looked for only if that list is empty.
void BriefSceneController::ChooseParts() {
  std::vector<std::string> ids = _model->requiredOperationsID;
  _descriptions = _model->requiredOperationsDescriptions;
  // Read before a free-play choice fills the list, since the score record uses it to tell the two
  // kinds of surgery apart.
  _requiresSpecificOperations = !ids.empty();
  if (const auto freePlay = ids.empty() ? ChooseFreePlaySurgery() : nullptr) {
    ids = freePlay->opentriesid;
    _descriptions = freePlay->briefdescription;
  }
  for (const std::string& id : ids) {
    // An id without a row is skipped, so there can be fewer parts than ids.
    if (const auto row = Design().OperationsMainDataMap.Get(id)) _operations.push_back(row);
  }
  // Keeps one button for each part. Five rows get three buttons, so the list below is cut to
  // three; no rows give no buttons and no parts.
  _operationScreensOrdered = ButtonsFor(_operations.size());
  if (_operations.size() > _operationScreensOrdered.size()) {
    GameLog::LogError("A surgery has at most three parts; the others are left out: " + _model->operationEntryId);
    _operations.resize(_operationScreensOrdered.size());
  }
}

// Walks through the difficulties from where the profile's cursor stands and picks a random surgery
// from the first one that has candidates. Also writes the chosen id into the model, since the
// result is saved and reported under it. Returns null if none of the ten difficulties has a row.
RowPtr<OperationsGrindingDataEntry> BriefSceneController::ChooseFreePlaySurgery() {
  const auto all = Design().OperationsGrindingDataMap.Values();
  auto candidates = all;
  std::erase_if(candidates, [this](const auto& row) { return row->operationtypes != _model->operationType; });
  // With no type asked for, or none of that type in the table, any surgery will do.
  if (_model->operationType == OperationTypes::NONE || candidates.empty()) candidates = all;

  const int cursor = Profile().GrindSurgeryDifficultyLevel;
  for (int level = cursor; level < cursor + kFreePlayDifficulties; ++level) {
    auto picks = candidates;
    // Maps the growing cursor to 1 to 10: level 9 gives 10 and level 10 gives 1. From a cursor of
    // 12 the loop tries 3 to 10, then 1 and 2, so each difficulty is tried once.
    std::erase_if(picks, [level](const auto& row) { return row->difficulty != level % kFreePlayDifficulties + 1; });
    if (picks.empty()) continue;
    // Passes on the level after the one found, not the one after the cursor. If the cursor is 12
    // and the first surgery turns up at level 13, the next value is 14.
    Profile().selectNextGrindSurgeryDifficulty(level + 1);
    // The size can be the upper bound because Range leaves that bound out.
    const auto pick = picks[Slot<Random>().Range(0, static_cast<int>(picks.size()))];
    _model->operationEntryId = pick->entryid;
    GameLog::Log("selectedSurgery: " + pick->entryid);
    return pick;
  }
  GameLog::LogErrorFormat("There is no free-play surgery for {0}", _model->operationType);
  return nullptr;
}

// Makes a child object with its own controller for each part and dresses the button that belongs
// to it. The controllers are added in the order of _operations, so one index serves both lists.
Routine BriefSceneController::BuildParts() {
  // The buttons stay hidden until loadOperations has loaded every part, so that no part can be
  // chosen before it is ready.
  for (const OperationScreens& button : _operationScreens) button.operationButton->SetActive(false);
  for (size_t i = 0; i < _operations.size(); ++i) {
    const Ref<Object> holder = Object::Create(fmt::format("Operation{}", i + 1), object);
    const auto controller = holder->AddComponent<SurgeryController>();
    holder->AddComponent<ContainerSafeAreaUpdater>();
    // Each part gets its own copy of the line, which starts inactive.
    controller->stitchLine = InstantiateInactive(lineHelper, holder)->GetComponent<LineRenderer>();
    _surgeryControlers.push_back(controller);

    // The part's index is not the button's: with two parts, the second uses button 2, the right
    // one.
    const OperationScreens& button = ButtonOfPart(i);
    button.buttonsSelectionObject->SetActive(false);
    button.buttonsFinish->SetActive(false);
    button.buttonTitle->SetTerm(_operations[i]->brieftitle);
    // A beginner is pointed to the first part only. For others the highlight is left as it is.
    if (IsBeginner()) button.buttonsHighlight->SetActive(i == 0);
    // A sum over the parts, kept for the analytics at the end of the surgery.
    _surgeryDifficulty += _operations[i]->difficulty;
    co_await _loader->DoLoadAssetIntoImage(button.buttonImage, _operations[i]->briefimagepath,
                                           _operations[i]->briefimageassetbundle);
  }
}

// Loads the parts one after another and adds up their times, since a single countdown serves them
// all: parts of 120 and 90 seconds give 210. A controller's times are read only after its loading
// has finished.
Routine BriefSceneController::loadOperations() {
  for (size_t i = 0; i < _operations.size(); ++i) {
    co_await _surgeryControlers[i]->loadOpblocksRoutine(_operations[i], this);
    GameLog::LogFormat("Operation {0} loaded", i + 1);
    operationTime += _surgeryControlers[i]->operationTime;
    parTime += _surgeryControlers[i]->parTime;
  }
  const float perk = PerksHelper::GetPerkBonus(GamePerks::HigherPatientHealth, Design().getDefaultHospitalId());
  // The perk's fraction is dropped: 3 starting points and a bonus of 2.7 give 5.
  SurgeryLifePoints = DifficultyData->startlifepoints + TruncateToInt(perk);
  for (size_t i = 0; i < _operations.size(); ++i) ButtonOfPart(i).operationButton->SetActive(true);
  _buttonsAnimator->SetInteger("BriefInSelected", static_cast<int>(_operations.size()));
  // Comes after SurgeryLifePoints has its final value.
  HudLogic->InitLife(this);
}

// Needs the sums and life points from loadOperations, and the difficulty row, which InitSequence
// has already checked.
void BriefSceneController::FinishSetUp() {
  ShowLifeAndTime(SurgeryLifePoints, operationTime);
  _difficultyText->SetTerm(DifficultyData->difficultynamekey);
  for (const DifficultyImage& image : _difficultyImages) {
    image.target->SetActive(Holds(image.targetDifficulties, DifficultyData->difficultylevel));
  }
  ReadConsumableEffects();
  AudioManager::Instance()->StopCurrentMusic(true);
  PlayBriefSceneMusic();
  InputManager::Instance()->SetDragThresholdForOperations();

  const auto hospital = ActiveHospital();
  // The hospital's camera is remembered only if it was on, so that OnDispose does not switch on
  // one that was already off.
  if (hospital && hospital->UICameraForScene && hospital->UICameraForScene->IsEnabled()) {
    _switchedOffHospitalCamera = hospital->UICameraForScene;
    _switchedOffHospitalCamera->SetEnabled(false);
  }
  IsInitialized = true;
  Nexaro::Instance()->IAPValidationCallbacks.OnIAPRequestPurchase.Add(this,
                                                                      &BriefSceneController::OnVorluIAPRequestPurchase);
}

// Runs at the end of the setup and again on each focus, so that the flags follow a consumable
// activated in between. The score reads these flags, not the manager's state.
void BriefSceneController::ReadConsumableEffects() {
  _insuranceActive = ConsumableManager::Instance()->IsInsuranceEffectActive();
  _campaignActive = ConsumableManager::Instance()->IsCampaignEffectActive();
  GameLog::LogFormat("Consumable effects: Insurance? {0}, Campaign? {1}", _insuranceActive, _campaignActive);
  _briefScreen->UpdateConsumablesAmount();
  if (IsHypothermicActive) _briefScreen->LockHypothermyState();
}

Routine BriefSceneController::OnPostLoading() {
  TutorialManager::Instance()->RequestTutorialOnScreenLoad(TutorialId::Surgery);
  co_return;
}

// Gives the hospital its camera back, if the setup switched one off, and stops listening for
// connection errors.
Routine BriefSceneController::OnDispose() {
  if (_switchedOffHospitalCamera) _switchedOffHospitalCamera->SetEnabled(true);
  TimeManager::Instance()->onConnectionErrorMessageShown.RemoveAll(this);
  co_return;
}

// The input may have been switched off while something else had the focus, so it is switched on
// again if needed.
void BriefSceneController::OnFocus() {
  GameLog::Log("Operation scene on focus");
  if (!InputManager::Instance()->IsInputActive()) InputManager::Instance()->ActivateInput();
  ReadConsumableEffects();
  _briefScreen->SetConsumableButtonsActivation(true);
}

// Starts a purchase asked for by a campaign. The handler and the reason are set before the
// purchase begins, so that both are in place when its result comes in.
void BriefSceneController::OnVorluIAPRequestPurchase(const std::string& skuId, const std::string& campaignName) {
  GameLog::Log("IAP Request skuId:" + skuId);
  const auto purchases = IAPManager::Instance();
  // The manager owns the handler: what was paid for must arrive even if the scene has gone.
  purchases->OnProcessPurchaseSuccess = {
      purchases,
      [](const std::string& sku, const std::vector<PackageEntity>& items) { OnIAPPurcharseSuccess(sku, items); }};
  purchases->UpdateCurrentIAPReason(Constants::REASON_SPLASH_IAP, campaignName);
  purchases->PurchaseProductByID(skuId);
}

// Static, and reached through a lambda that captures nothing, so it must not use any state of the
// scene.
void BriefSceneController::OnIAPPurcharseSuccess(const std::string& skuId,
                                                 const std::vector<PackageEntity>& packageItems) {
  // An id that is not in the collection of purchases gives neither rewards nor a pop-up.
  if (!GameData::IAPs()->Find(skuId)) return;
  const auto model = std::make_shared<PurchaseRewardPopUpModel>(skuId, packageItems);
  model->titleTextKey = "Store/StarterPack_PopUp_Title";
  // The rewards are given before the pop-up is shown, so they do not depend on how the player
  // closes it.
  MissionManager::Instance()->GiveIAPPackageRewards(packageItems);
  PopUps().ShowPopUp(model);
}

}  // namespace game
