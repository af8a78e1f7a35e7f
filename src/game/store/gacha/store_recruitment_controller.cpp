/*
 * Runs the reveal of an opened box, from the closed folder to the exit into the store, the
 * hospital or another screen. InitSequence reads the model and the prizes, OnUnboxRecruitmentItem
 * makes the cards, and the animator behaviours at the end report back when the folder is open and
 * when a card flips. The reveal is finished when _cardsFlipped reaches _numStaffUnboxed, and that
 * brings up the back button and the follow-up choices. OnBackTransition moves through the same
 * stages, so a press opens, flips or leaves depending on progress. Leaving can also count recruits
 * per hospital, which a flag limits to once.
 */
#include "game/store/gacha/store_recruitment_controller.h"

#include "engine/ui/widgets.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/content_data/rows/skin_rows.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_main_view_model.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/skins/skin_notifiers.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/settings/hospital_info_logic.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/staff/collection/staff_collection_scene_model.h"
#include "game/staff/selectors/hospital_selector_behaviour.h"
#include "game/store/gacha/gacha_offer_buttons.h"
#include "game/store/gacha/store_recruitment_scene_model.h"
#include "game/store/scene/store_controller.h"
#include "game/store/scene/store_scene_model.h"
#include "game/store/store_support.h"
#include "game/tutorial/hints/god_voice_controler_logic.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

namespace {

// Nothing for an animator that plays outside a reveal.
Ref<StoreRecruitmentController> RevealOf(const Animator& animator) {
  return animator.GetComponentInParent<StoreRecruitmentController>();
}

// A rank beyond the list leaves the picture already set on the image, so a short list is no error.
void ShowFolderPart(Image& image, const std::vector<PicturePtr>& byRank, GachaRank rank) {
  if (const auto index = static_cast<size_t>(rank); index < byRank.size()) image.SetPicture(byRank[index]);
}

std::vector<DepartmentType> DepartmentsOf(const SkinDepartmentEntry& skin) {
  std::vector<DepartmentType> types;
  for (const std::string& name : skin.departmenttype) types.push_back(Constants::ParseEnum<DepartmentType>(name));
  return types;
}

// Needs an active hospital. An open settings panel is closed first, then the choosing mode is
// switched on, and after that it is triggered for each department the skin fits.
void LetPlayerChooseRoomFor(const SkinDepartmentEntry& skin) {
  if (const auto settings = HospitalInfoLogic::Instance(); settings->IsActive()) settings->OnBackButton();
  ActiveHospital()->ToggleChooseDepartmentSkinMechanic();
  for (const DepartmentType type : DepartmentsOf(skin))
    SkinDepartmentsNotifier::TriggerChooseMechanic(type, skin.departmentskinid);
}

// A box also opens over the map, where no room can be chosen.
Routine ChooseRoomOnceInHospital(RowPtr<SkinDepartmentEntry> skin) {
  // The coroutine owns its copy of the row, so the skin stays valid even if the reveal is
  // destroyed during the load.
  co_await Scenes().LoadSceneAsync(SceneIndexEnum::HospitalMainView, std::make_shared<HospitalMainViewModel>());
  // The load can end on another screen, and choosing a room needs the hospital view.
  if (Scenes().IsCurrentSceneIndex(SceneIndexEnum::HospitalMainView)) LetPlayerChooseRoomFor(*skin);
}

}  // namespace

void StoreRecruitmentController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _backButton, _staffCollectionButton, _openBoxButton, _equipNowButton, _confirmSelectionButton,
         _closeButtonTutorialElements, _folderAnimator, _folderBack, _folderFront, _folderBackSprites,
         _folderFrontSprites, _staffCardsPrefab, _currencyCardPrefab, _consumableCardPrefab, _trainingCardPrefab,
         _researchResourceCardPrefab, _skinCardPrefab, _duplicatedTrainingCardPrefab, _duplicatedCVCardPrefab,
         _duplicatedCurrencyCardPrefab, _cardsPivotTransform, _hospitalSelectorContainer, _hospitalSelector,
         _hospitalSelectorFitterAnimator, _redoButton);
  METHODS(fields, OnUnboxRecruitmentItem, OnStaffCollection, OnDepartmentSkinEquip);
}

// A second call does nothing. A model of another type is replaced by an empty one, so the rest of
// the class can read the model without a check once this has run.
Routine StoreRecruitmentController::InitSequence(std::shared_ptr<SceneModel> model) {
  if (IsInitialized) co_return;
  _storeRecruitmentModel = std::dynamic_pointer_cast<StoreRecruitmentSceneModel>(model);
  if (!_storeRecruitmentModel) _storeRecruitmentModel = std::make_shared<StoreRecruitmentSceneModel>();
  sceneModel = _storeRecruitmentModel;
  const StoreRecruitmentSceneModel& reveal = *_storeRecruitmentModel;
  _backButton->SetActive(false);
  _staffCollectionButton->SetActive(false);
  _openBoxButton->SetActive(!reveal.OpenFolderAutomatically);
  ToggleHospitalSelector(false);

  ShowFolderPart(*_folderBack, _folderBackSprites, reveal.gachaBoxRank);
  ShowFolderPart(*_folderFront, _folderFrontSprites, reveal.gachaBoxRank);
  _folderAnimator->SetActive(true);
  _folderAnimator->SetEnabled(true);

  // Arrays of unequal length are logged and leave the prize list empty. The box still opens then,
  // and goes straight to its finished state because there is no card to flip.
  if (const auto& list = reveal.RewardInstanceEntry) {
    if (list->itemidarray.size() == list->itemtypeenumarray.size() &&
        list->itemidarray.size() == list->amountarray.size()) {
      _prizes = GachaPrize::ListOf(*list);
    } else {
      GameLog::LogError("Invalid daya array lenght!!! Aborting gacha, rewardId: " + list->rewardid);
    }
  }
  if (const auto topBar = PlayerTopBarLogic::Instance(); topBar && reveal.hospitalController) {
    for (const GachaPrize& prize : _prizes) ShowCountersFor(prize);
    // Remembers whether the buttons were showing, so that RestoreTopBarButtons brings them back
    // only if this reveal hid them.
    _hudButtonsToggled = topBar->buttonsToggle;
    if (_hudButtonsToggled) topBar->ToggleButtons(false);
  }
  SaveProfile();
  InitializationManager::Instance()->HideServerLoadingOverlay();
  PlaySound(AudioEventsType::FolderMovement);
  // Has to follow the filling of _prizes, since the selector depends on a staff card being among
  // them.
  _hospitalSelectorFitterAnimator->SetEnabled(CanShowHospitalSelector());
  // Must be set before the automatic opening below, because OnUnboxRecruitmentItem returns at once
  // while it is false.
  IsInitialized = true;
  _closeButtonTutorialElements.OnAwake();
  if (reveal.OpenFolderAutomatically) OnUnboxRecruitmentItem();
}

void StoreRecruitmentController::SetTutorialMode(bool highlightCloseButton) {
  _closeButtonTutorialElements.SetEnabled(highlightCloseButton);
}

// Works once; later calls return at the flag. The cards are made before the folder animation
// starts, and their own animations wait for OnFolderAnimationReady.
void StoreRecruitmentController::OnUnboxRecruitmentItem() {
  if (!IsInitialized || _isRecruitmentUnboxed) return;
  _isRecruitmentUnboxed = true;
  PlaySound(AudioEventsType::RecruitmentFolderReveal);
  _openBoxButton->SetActive(false);
  for (const GachaPrize& prize : _prizes) MakeCards(prize);
  // Pivots without a card are hidden. With two counted cards the loop starts at index 2.
  for (size_t unused = _numStaffUnboxed; unused < GACHA_ENTRIES_AMOUNT; ++unused)
    _cardsPivotTransform[unused]->SetActive(false);
  _folderAnimator->SetBool("OpenBox", true);
  // With no card, no flip would ever report back and the back button would stay hidden, so the
  // finished state is entered here.
  if (_numStaffUnboxed > 0) return;
  OnAllCardsFlipped();
  CheckVodOdoForDuplicate();
}

// Called when the animator leaves the folder's state. Staff and item cards are kept in separate
// lists, so both have to be walked.
void StoreRecruitmentController::OnFolderAnimationReady() {
  for (const auto& card : _staffCardsInScreen) card->ToggleAnimation(true);
  for (const auto& card : _itemCardsInScreen) card->ToggleAnimation(true);
  if (_storeRecruitmentModel->FlipCardAutomatically) FlipAllCards();
}

void StoreRecruitmentController::FlipAllCards() {
  for (const auto& card : _staffCardsInScreen) card->SetCardFlip();
  for (const auto& card : _itemCardsInScreen) card->SetCardFlip();
}

// Called at the start of a card's flip animation. With three counted cards, the third call
// completes the reveal.
void StoreRecruitmentController::OnCardFlipReady(Ref<Object> cardFlipped) {
  const StoreRecruitmentSceneModel& reveal = *_storeRecruitmentModel;
  ++_cardsFlipped;
  if (_cardsFlipped == _numStaffUnboxed) OnAllCardsFlipped();
  // Among several department skins, the one flipped last is the one that the equip button applies
  // to.
  if (const auto skin = cardFlipped->GetComponentInChildren<GachaSkinCardLogic>(); skin && skin->DepartmentSkinData) {
    _skinToEquip = skin->DepartmentSkinData;
    _equipNowButton->SetActive(CanEquip(*_skinToEquip));
  }
  const bool canRedo = !reveal.FromHRScreen && !reveal.FromScoreScreen && reveal.storeOfferLogic;
  // The button is switched on before Initialize, which may hide it again if the box cannot be
  // bought. The other order would show it regardless.
  _redoButton->SetActive(canRedo);
  if (canRedo)
    _redoButton->Initialize(reveal.storeOfferLogic, {this, &StoreRecruitmentController::CheckForRecruitmentIncrement});
}

// Without staff cards, the back button is all that appears. With staff, either the hospital
// selector is brought in or the collection button is shown, not both.
void StoreRecruitmentController::OnAllCardsFlipped() {
  const StoreRecruitmentSceneModel& reveal = *_storeRecruitmentModel;
  store::ResumeMissionChecks();
  _backButton->SetActive(true);
  if (_staffCardsInScreen.empty()) return;
  if (CanShowHospitalSelector()) return _hospitalSelectorFitterAnimator->SetTrigger("ShowSelector");
  _staffCollectionButton->SetActive(!reveal.FromScoreScreen);
}

// True if more finished rooms fit the skin than copies of it are in use. With 2 rooms of one
// department, 1 of another and 2 copies used, the sum is -2 + 2 + 1 = 1, so it can be equipped;
// with 3 used it is 0 and cannot.
bool StoreRecruitmentController::CanEquip(const SkinDepartmentEntry& skin) const {
  const auto& hospital = _storeRecruitmentModel->hospitalController;
  if (!hospital || InEventWorld()) return false;
  int free = -Profile().GetUsedDepartmentSkinAmount(skin.departmentskinid);
  for (const DepartmentType type : DepartmentsOf(skin))
    free += Profile().GetOwnedRoomAmountNotInConstruction(type, hospital->hospitalId);
  return free > 0;
}

// Two guide steps cover the same event. The first one that can run is shown and the other is saved
// as seen, so the player does not get both.
void StoreRecruitmentController::CheckVodOdoForDuplicate() {
  if (!_storeRecruitmentModel->isDuplicatedReward || !_storeRecruitmentModel->duplicatedStaff) return;
  const auto guide = VodOdoManager::Instance();
  for (const auto& [step, other] : {std::pair(VodOdoID::HRReceiveCV, VodOdoID::HRReceiveCVOptional),
                                    std::pair(VodOdoID::HRReceiveCVOptional, VodOdoID::HRReceiveCV)}) {
    if (!guide->CanExecuteVodOdo(step)) continue;
    guide->RequestVodOdoDisplay(step, {}, {this, &StoreRecruitmentController::OnBackTransition}, {},
                                std::to_string(_duplicateCVPayout));
    return Profile().SaveVodOdoSeenData(other);
  }
}

// A choice needs at least two unlocked hospitals and a staff card among the prizes. The null check
// allows a call before InitSequence has set the model.
bool StoreRecruitmentController::CanShowHospitalSelector() const {
  const auto& reveal = _storeRecruitmentModel;
  return reveal && !reveal->isDuplicatedReward && !reveal->FromHRScreen &&
         HospitalHelper::GetAmountOfUnlockedHospitals() >= 2 &&
         Holds(_prizes, ItemTypeEnum::StaffCard, &GachaPrize::kind);
}

void StoreRecruitmentController::ToggleHospitalSelector(bool enable) {
  _hospitalSelectorContainer->SetActive(enable);
  _hospitalSelectorFitterAnimator->SetEnabled(enable);
  _confirmSelectionButton->SetActive(enable);
  if (!enable || !CanShowHospitalSelector()) return;
  // Both exits are hidden while a hospital is being chosen. The selector was given
  // OnBackTransition in MakeNewStaffCard, which provides the way out.
  _backButton->SetActive(false);
  _staffCollectionButton->SetActive(false);
  const std::string hospitalId = ActiveHospitalId();
  // The guide points at the active hospital, and is skipped when there is none or when it is an
  // event hospital or the default one.
  if (hospitalId.empty() || HospitalHelper::IsEventHospital(hospitalId) ||
      hospitalId == HospitalHelper::GetDefaultHospitalId())
    return;
  // The id is copied into the callback, which can run after this function returns. The list has a
  // front element here, because CanShowHospitalSelector found a staff card in it.
  VodOdoManager::Instance()->RequestVodOdoDisplay(
      VodOdoID::SecondHospitalChooseHospitalButton, {},
      {this, [this, hospitalId] { _hospitalSelector->SelectHospital(hospitalId); }}, {}, _prizes.front().id);
}

void StoreRecruitmentController::CheckForRecruitmentIncrement() {
  // The flag is tested last, so it is set only when there are new recruits to count. Redo, back
  // and the staff collection can all lead here, and the first of them does the counting.
  if (_storeRecruitmentModel->isDuplicatedReward || _staffCardsInScreen.empty() ||
      std::exchange(_recruitmentsCounted, true))
    return;
  for (const auto& card : _staffCardsInScreen) {
    // The hospital is read from the profile at this moment rather than from the card, so a choice
    // made in the selector is respected.
    if (const auto staff = Profile().GetStaffProfileDataByID(card->StaffID))
      ProfileManager::Instance()->AddRecruitmentPurchase(staff->InHospitalId);
  }
}

// With three cards of which one is flipped, a press flips the cards, and a press after all have
// flipped leaves.
void StoreRecruitmentController::OnBackTransition() {
  if (!IsInitialized || !Scenes().IsAvailableForTransition()) return;
  const StoreRecruitmentSceneModel& reveal = *_storeRecruitmentModel;
  if (!_isRecruitmentUnboxed) return OnUnboxRecruitmentItem();
  if (_cardsFlipped < _numStaffUnboxed) return FlipAllCards();
  // By now the player has chosen the hospital that the recruits count for.
  if (reveal.wasIAPPurchase) CheckForRecruitmentIncrement();
  // Over the score screen just the reveal closes. The top bar buttons come back through OnDestroy
  // in that case.
  if (reveal.FromScoreScreen) return SceneController::OnBackTransition();

  PlaySound(AudioEventsType::ButtonSelectHospital);
  ReportClick("RECR_001");
  RestoreTopBarButtons();
  // Without a store to return to, or with a skin to place, everything above the base scene is
  // closed.
  if (!reveal.storeSceneModel || _needToEquipNowInMainHospitalView) {
    Scenes().CloseAllAditiveScenes();
  } else if (!reveal.storeController) {
    // The reveal knows a store model but no open store, so the store is opened at its recruitment
    // section in place of the reveal. In the last case the store is still open underneath, and
    // closing the reveal is enough.
    reveal.storeSceneModel->SetFocusID(StoreOfferType::Recruitment);
    Scenes().AddSceneAsync(reveal.storeSceneModel, {.closeLastAdditiveScene = true});
  } else {
    PlayerTopBarLogic::Instance()->ToggleResourceItemsInfo(false);
    SceneController::OnBackTransition();
  }
}

void StoreRecruitmentController::OnStaffCollection() {
  // This exit does not pass through OnBackTransition, so the count is made here too. The flag in
  // CheckForRecruitmentIncrement keeps a later back press from adding to it.
  if (_storeRecruitmentModel->wasIAPPurchase) CheckForRecruitmentIncrement();
  RestoreTopBarButtons();
  PlaySound(AudioEventsType::ButtonSelectHospital);
  const auto collection = std::make_shared<StaffCollectionSceneModel>();
  collection->hospitalController = _storeRecruitmentModel->hospitalController;
  Scenes().AddSceneAsync(collection);
  ReportClick("RECR_002");
}

// Outside the hospital view, the hospital is loaded first and the room is chosen afterwards.
// Inside it, the reveal closes and the choice starts directly.
void StoreRecruitmentController::OnDepartmentSkinEquip() {
  if (!_skinToEquip || !_storeRecruitmentModel->hospitalController) return;
  if (!Scenes().IsCurrentSceneIndex(SceneIndexEnum::HospitalMainView)) {
    RestoreTopBarButtons();
    CoroutineUtils::Start(ChooseRoomOnceInHospital(_skinToEquip));
    return;
  }
  // Has to be set before OnBackTransition, which reads it to close all additive scenes instead of
  // returning to the store.
  _needToEquipNowInMainHospitalView = true;
  // A reveal over another screen would otherwise close only itself.
  _storeRecruitmentModel->FromScoreScreen = false;
  OnBackTransition();
  LetPlayerChooseRoomFor(*_skinToEquip);
}

void StoreRecruitmentController::GoToMap() {
  const auto map = std::make_shared<WorldMapSceneModel>();
  // The back action captures nothing from the reveal, so it still works on the map after the
  // reveal is gone.
  map->OnBackTransitionAction = [] {
    Scenes().LoadSceneAsync(SceneIndexEnum::HospitalMainView, std::make_shared<HospitalMainViewModel>());
  };
  Scenes().LoadSceneAsync(SceneIndexEnum::WorldMap, map);
}

void StoreRecruitmentController::RestoreTopBarButtons() {
  if (!_hudButtonsToggled) return;
  // Cleared before the buttons are shown, so the several exits and OnDestroy can all call this and
  // the buttons are switched on once.
  _hudButtonsToggled = false;
  if (const auto topBar = PlayerTopBarLogic::Instance()) topBar->ToggleButtons(true);
}

void StoreRecruitmentController::OnDestroy() {
  // A reveal that never got its model has nothing to undo, and when the world is quitting the
  // other managers are left alone.
  if (!_storeRecruitmentModel || Slot<World>().IsQuitting()) return;
  // Covers the exits that did not restore the buttons themselves.
  RestoreTopBarButtons();
  _storeRecruitmentModel->onCloseAction();
  if (const auto voices = GodVoiceControlerLogic::Instance()) {
    voices->showGodVoices(true);
    VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::IntroductionToBreakRoomA);
  }
}

void StoreRecruitmentOnGachaFolderReady::OnStateExit(Animator& animator, const AnimatorStateInfo& /*state*/) {
  if (const auto reveal = RevealOf(animator)) reveal->OnFolderAnimationReady();
}

// The flip is counted as the animation begins, but the guide for a duplicate waits for the length
// of the state so that it does not cover the turning card.
void StoreRecruitmentCardFlip::OnStateEnter(Animator& animator, const AnimatorStateInfo& state) {
  const auto reveal = RevealOf(animator);
  if (!reveal) return;
  reveal->OnCardFlipReady(animator.object);
  reveal->CallLater(state.length, [reveal] { reveal->CheckVodOdoForDuplicate(); });
}

void StoreRecruitmentHospitalSelectorFitter::OnStateEnter(Animator& animator, const AnimatorStateInfo& state) {
  const auto reveal = RevealOf(animator);
  // Continues after a quarter of the state's length: for a state of 2 seconds that is 0.5 seconds.
  if (reveal) reveal->CallLater(state.length / 4, [reveal] { reveal->OnAnimationEndForHospitalSelectorFitter(); });
}

}  // namespace game
