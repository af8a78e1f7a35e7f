/*
 * Fills the prize display and brings it up one frame later. Both ShowPrize overloads start with
 * Begin, which sets the texts, clears the icon's children and stores the button action; they then
 * put a picture or a reward object on the icon. A continue click runs the action stored by the
 * latest Begin, so a new prize replaces the one before it, button included.
 */
#include "game/mission_screens/rewards/mission_complete_screen_logic.h"

#include "engine/animation/tween.h"
#include "engine/assets/localization.h"
#include "engine/base/format.h"
#include "game/app_core/util/constants.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"

namespace game {

void MissionCompleteScreenLogic::Describe(Fields& fields) {
  FIELDS(fields, _rewardIconImage, _rewardTitleText, _rewardAmountText, _rewardAmountPrefix, _rewardMissionNameText,
         _rewardMissionDescText, _sunburstObj, _sunburstSpinLoopTime);
  OPTIONAL_FIELDS(fields, _perkGradient);
  METHODS(fields, OnContinueClick);
}

void MissionCompleteScreenLogic::Begin(const Prize& prize) {
  const auto translate = [](const std::string& term) { return term.empty() ? term : Translate(term); };
  _buttonAction = prize.buttonAction;
  StartSunburstAnimation();
  // A reward object from an earlier prize hangs under the icon, so it has to go before the next
  // one is attached there.
  _rewardIconImage->object->DestroyChildren();

  std::string description = translate(prize.description);
  if (std::string named; Constants::TryParseHospitalNameWithNumberedIdentifier(description, named)) description = named;
  _rewardTitleText->SetText(translate(prize.title));
  _rewardMissionNameText->SetText(translate(prize.subtitle));
  // FormatList is called only when there are parameters; otherwise the description is shown as it
  // stands.
  _rewardMissionDescText->SetText(prize.descParams.empty() ? description : FormatList(description, prize.descParams));
  _rewardAmountText->SetText(prize.showAmount ? Constants::GetCultureLocalizedAmount(prize.amount) : "");
  _rewardAmountPrefix->SetActive(prize.showAmount);
  if (_perkGradient) _perkGradient->SetEnabled(prize.showAmount && prize.hasPerkBonus);
  if (prize.showAmount && prize.hasPerkBonus) _rewardAmountText->color = Color::White();
  // The screen is hidden until then, so it cannot host the routine itself.
  StartDetached(ShowNextFrame());
}

Routine MissionCompleteScreenLogic::ShowNextFrame() {
  co_await NextFrame();
  // The routine runs detached from this component, so the component may be gone once the frame has
  // passed.
  if (IsAlive()) SetActive(true);
}

void MissionCompleteScreenLogic::ShowPrize(const Prize& prize, PicturePtr rewardIcon) {
  Begin(prize);
  // Without a picture the icon is left untouched, and LoadImage can still fill and enable it.
  if (!rewardIcon) return;
  _rewardIconImage->SetEnabled(true);
  _rewardIconImage->SetPicture(std::move(rewardIcon));
}

Ref<Object> MissionCompleteScreenLogic::ShowPrize(const Prize& prize, const Template& rewardObject,
                                                  bool usePrefabAsInstance, bool keepLocalSize) {
  Begin(prize);
  if (!rewardObject) return nullptr;
  // Only the image is switched off; its object still serves as the parent of the reward object.
  _rewardIconImage->SetEnabled(false);
  // If the original is not wanted or no longer there, a copy is made instead.
  Ref<Object> shown = usePrefabAsInstance ? Ref<Object>::From(rewardObject.original.Target()) : nullptr;
  if (!shown) shown = Instantiate(rewardObject, _rewardIconImage->object);
  shown->SetParent(_rewardIconImage->object);
  shown->position = Vec3(0);
  if (!keepLocalSize) shown->scale = Vec3(1);
  return shown;
}

void MissionCompleteScreenLogic::LoadImage(const std::string& imagePath, const std::string& imageBundle) {
  _rewardIconImage->SetEnabled(true);
  object->AddComponent<AssetLoaderAsyncOperation>()->LoadAssetIntoImage(_rewardIconImage, imagePath, imageBundle);
}

void MissionCompleteScreenLogic::OnContinueClick() {
  PlaySound(AudioEventsType::ButtonClaim);
  if (_buttonAction) return _buttonAction();
  SetActive(false);
}

void MissionCompleteScreenLogic::StartSunburstAnimation() {
  // Begin comes here for each prize, and without the flag each would add another endless rotation.
  // One loop turns 180 degrees, which is 60 degrees a second at the default loop time of 3.
  if (_sunburstIsAnimated) return;
  _sunburstIsAnimated = true;
  Tween::RotateBy(_sunburstObj, {0, 0, 180}, _sunburstSpinLoopTime).SetEase(Ease::Linear).SetLoop(LoopType::Loop);
}

}  // namespace game
