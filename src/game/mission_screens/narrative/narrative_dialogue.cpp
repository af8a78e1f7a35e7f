// The stage and the dialogue box of the narrative scene.

#include "engine/assets/localization.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/custom_tweener_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/narrative_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/mission_screens/narrative/narrative_scene.h"
#include "game/mission_screens/panel/mission_looks.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/tutorial/steps/button_vod_odo_controller.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {
namespace {

// There the button's steps, which point at the hospital, would have nothing to show.
bool LeadsToMiniGame(const MissionNarrativeSceneModel& dialogue) {
  // The kind counts only together with useCallToAction, so Operate with the flag off still answers
  // false.
  constexpr std::array kMiniGames{CallToActionType::Operate, CallToActionType::TimeManagement};
  return dialogue.useCallToAction && Holds(kMiniGames, dialogue.callToActionType);
}

struct CharacterPictures {
  std::string body;
  std::string face;  // Laid over the body; may be empty.
};

// Happy, Sad, Angry, Surprised and Depressed lay a face over the normal body, while Normal and
// Dark are a body alone. A mood not listed gives two empty names, and ShowCharacter then hides
// both images.
CharacterPictures PicturesFor(const NarrativeCharactersAssetsEntry& assets, NarrativeCharacterMood mood) {
  switch (mood) {
    case NarrativeCharacterMood::Happy: return {assets.normalmoodasset, assets.happymoodasset};
    case NarrativeCharacterMood::Normal: return {assets.normalmoodasset, ""};
    case NarrativeCharacterMood::Sad: return {assets.normalmoodasset, assets.sadmoodasset};
    case NarrativeCharacterMood::Angry: return {assets.normalmoodasset, assets.angrymoodasset};
    case NarrativeCharacterMood::Surprised: return {assets.normalmoodasset, assets.surprisedmoodasset};
    case NarrativeCharacterMood::Dark: return {assets.darkmoodasset, ""};
    case NarrativeCharacterMood::Depressed: return {assets.normalmoodasset, assets.depressedmoodasset};
    default: return {};
  }
}

// An empty name hides the image and loads nothing, so the same call serves the side that speaks
// and the side that does not. The name is taken by value because the routine still needs it after
// the caller's temporary has gone.
Routine ShowCharacter(Ref<Image> image, std::string name) {
  using Loader = AssetLoaderAsyncOperation;
  image->SetActive(!name.empty());
  if (!name.empty())
    co_await Loader::LoadAssetOntoImage(image, NarrativeCharactersAssetsEntry::kPictureFolder + name,
                                        Loader::NULL_AB_NAME);
}

}  // namespace

void NarrativeObjectLogic::Describe(Fields& fields) {
  FIELDS(fields, _animController, _leftCharImage, _rightCharImage, _leftFaceImage, _rightFaceImage);
}

// Has to run before LoadCharacter, PlayAnimation and Data, which read the row without a check. A
// row without lines is reported but kept, and the dialogue box then gets an empty key from it.
void NarrativeObjectLogic::SetData(RowPtr<NarrativeDataEntry> row) {
  _currentData = std::move(row);
  _localizationKeysArray = _currentData->screentext;
  if (!_localizationKeysArray.empty()) return;
  GameLog::LogError("[NarrativeObjectLogic] SetData(): Invalid screentext for narrative entryId: " +
                    _currentData->entryid + ". Remember to check the commas!");
}

// Besides loading the pictures, this stores the key of the speaker's name, which the dialogue box
// shows with each line. A character without an entry in the map leaves the name empty and all four
// images hidden.
Routine NarrativeObjectLogic::LoadCharacter() {
  CharacterPictures pictures;
  if (const auto assets = Design().NarrativeCharacterAssetMap.Get(_currentData->narrativecharacters)) {
    pictures = PicturesFor(*assets, _currentData->narrativecharactermood);
    _characterNameLocKey = assets->namelocalizedkey;
  }
  const bool isLeft = _currentData->narrativescenedirection == NarrativeSceneDirection::Left;
  const bool isRight = _currentData->narrativescenedirection == NarrativeSceneDirection::Right;
  if (!isLeft && !isRight) GameLog::LogError("Narrative direction not set!");
  // The four images are set one after another, and the side that is not speaking gets empty names.
  // With Left, the two right images are hidden; with neither direction, all four are.
  co_await ShowCharacter(_leftCharImage, isLeft ? pictures.body : "");
  co_await ShowCharacter(_leftFaceImage, isLeft ? pictures.face : "");
  co_await ShowCharacter(_rightCharImage, isRight ? pictures.body : "");
  co_await ShowCharacter(_rightFaceImage, isRight ? pictures.face : "");
}

void NarrativeObjectLogic::PlayAnimation() {
  _animController->SetTrigger(EnumName(_currentData->narrativescenedirection));
  _animController->SetTrigger("Play");
}

// Hands out the line at the index and then steps past it, so the index counts the lines already
// given. After the only line of a row has been given, IsAnyDialogLeft is false.
std::string NarrativeObjectLogic::GetNextLocalizationKey() {
  return IsAnyDialogLeft() ? _localizationKeysArray[_currentLocKeyIndex++] : "";
}

std::string NarrativeObjectLogic::GetLastLocalizationKey() {
  // Jumps over the unread lines between. With four lines and the index at 1, it moves to 3, the
  // fourth line is returned and the index ends at 4.
  if (IsAnyDialogLeft()) _currentLocKeyIndex = _localizationKeysArray.size() - 1;
  return GetNextLocalizationKey();
}

void NarrativeUiLogic::Describe(Fields& fields) {
  FIELDS(fields, _dialogContentObj, _nextDialogButton, _callToActionButton, _loadingObject, _fadeInObject, _skipButton,
         _dialogLabelText, _characterNameText, _callToActionImage, _callToActionImageGroup, _vodOdoButton,
         _animatedTextDuration, _confirmationTime);
  // May be left unset, and TriggerSkipConfirmation then does nothing.
  OPTIONAL_FIELDS(fields, _confirmButtonAnimator);
  METHODS(fields, OnNextNarrativeButton, OnRequestTextSkip, OnCallToActionButton, TriggerSkipConfirmation);
}

// Runs before the rows are loaded. Both buttons stay hidden until RefreshButtons picks one of
// them, and the loading object stays up until LoadingScreenOff.
void NarrativeUiLogic::Init(Ref<MissionNarrrativeSceneController> controller,
                            std::shared_ptr<MissionNarrativeSceneModel> model) {
  _sceneController = controller;
  _model = std::move(model);
  _nextDialogButton->SetActive(false);
  _callToActionButton->SetActive(false);
  _loadingObject->SetActive(true);
}

void NarrativeUiLogic::LoadingScreenOff() {
  _dialogContentObj->SetActive(true);
  _fadeInObject->SetActive(true);
  _loadingObject->SetActive(false);
}

void NarrativeUiLogic::ChangeDialogText(const std::string& key, const std::string& nameKey) {
  if (key.empty()) return GameLog::LogError("Invalid key for narrative!!");
  // Kept because CompleteLine compares the label with the whole line, and OnRequestTextSkip needs
  // it to finish the writing.
  _latestLabelContent = Constants::ParsePlayerAndHospitalName(ActiveHospitalId(), Translate(key));
  CustomTweenerManager::Instance()->ExecuteTextAnimation(_dialogLabelText, _latestLabelContent, _animatedTextDuration);
  _characterNameText->SetText(Translate(nameKey));
}

// Call it after a line has been taken from its row. Once the last line is taken nothing is left,
// so the final button appears while that line is still on show.
void NarrativeUiLogic::RefreshButtons() {
  const bool isAnyLeft = _sceneController->IsAnyNarrativeLeft();
  _nextDialogButton->SetActive(isAnyLeft);
  _callToActionButton->SetActive(!isAnyLeft);
  _callToActionImage->SetPicture(_callToActionImageGroup->GetSprite(_model->callToActionType));
}

// Gives one button two uses: a press during the writing only finishes the line, and the callers
// move on when this answers false.
bool NarrativeUiLogic::CompleteLine() {
  // The tweener also answers for other labels, such as the counters after a reward.
  const bool isWhole = _dialogLabelText->GetText() == _latestLabelContent;
  if (isWhole || !CustomTweenerManager::Instance()->HasAnimationInExecution(_dialogLabelText)) return false;
  OnRequestTextSkip();
  return true;
}

void NarrativeUiLogic::OnRequestTextSkip() {
  CustomTweenerManager::Instance()->ExecuteTextSkip(_dialogLabelText, _latestLabelContent);
}

void NarrativeUiLogic::OnNextNarrativeButton() {
  if (CompleteLine()) return;
  PlaySound(AudioEventsType::ButtonAccept_A);
  _sceneController->ActivateNextNarrativeElement();
}

void NarrativeUiLogic::TriggerSkipConfirmation() {
  if (!_confirmButtonAnimator) return;
  // The delayed call takes a copy, since this local has gone by the time the wait is over.
  const auto ask = [this](bool isAsking) {
    _confirmButtonAnimator->SetBool("Active", isAsking);
    _skipButton->SetActive(!isAsking);
  };
  ask(true);
  CallLater(_confirmationTime, [ask] { ask(false); });
}

// After the controller has ended, a further press does nothing, so the follow-ups are not started
// twice. A skip goes to the last row first, because CallToActionLogic reads the row on stage to
// decide whether a name must be asked for.
void NarrativeUiLogic::OnCallToActionButton(bool fromSkip) {
  if (_sceneController->HasEnded()) return;
  if (fromSkip) {
    _sceneController->ForwardToLastNarrative();
  } else if (CompleteLine()) {
    return;
  }
  _sceneController->CallToActionLogic();
  AnalyticsManager::UIElementClicked("MENU_001");
  // At most one of these follow-ups runs, in this order: the caller's own action, the requested
  // hospital step, then the steps of the mission.
  if (_model->OnFinish) {
    _model->OnFinish();
  } else if (_model->vodOdoOnFinish != VodOdoID::None) {
    // It points at a button of the hospital, and the dialogue may lie over another screen.
    VodOdoManager::Instance()->RequestVodOdoInHospital(_model->vodOdoOnFinish);
  } else if (!_model->missionId.empty() && !LeadsToMiniGame(*_model)) {
    // These steps follow a mission's dialogue to its screen. After any other they would point at nothing.
    _vodOdoButton->RequestVodOdoDisplay(_model->missionId);
  }
}

}  // namespace game
