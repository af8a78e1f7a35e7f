/*
 * Drives the loading screen, which shows either a progress bar with a description or a looping
 * animation, and rotates tips over both. The download calls set the description and the bar, while
 * the two Activate calls choose the group to show and bring the screen up if it is hidden.
 * InitializeDownloadingScreen has to run before tips can appear, because it fills the shuffled
 * list that they are taken from. OnUpdate then alternates between a tip and a pause.
 */
#include "game/app_core/startup/loading_screen_logic.h"

#include "engine/animation/animator.h"
#include "engine/assets/localization.h"
#include "engine/base/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/app_core/util/extensions.h"
#include "game/content_data/localization/localization.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/profile/profile_manager.h"

namespace game {

void LoadingScreenLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _loadingStatusGroup, _loadingLoopGroup, _loadingDescription, _loadingPercentage, _loadingHospitalName,
         _loadingProgression, _tipsArray, _tipsShowTime, _timeBetweenTips, _tipsText, _backgroundAnimator,
         _timesToStartAnimation);
}

void LoadingScreenLogic::InitializeDownloadingScreen() {
  SetActive(true);
  ShowProgressGroup();
  _loadingDescription->SetText(Translate(Localization::Constants().StepDownloadProfile));
  // Shuffles a copy, so the configured order stays as it was. The list keeps its length, so a
  // _nextTip left from an earlier run is still a valid index.
  _tipList = _tipsArray;
  MyExtensions::Shuffle(_tipList);
  RestartBackground();
  ShowNextTip();
}

void LoadingScreenLogic::changeToInitializingText() {
  _loadingDescription->SetText(Translate(Localization::Constants().InitDownloads));
}

// Empties the bar but leaves the percentage text as it was until SetDownloadingPercentage is
// called.
void LoadingScreenLogic::SetStartDownloading(std::string_view key, int currentStep, int totalSteps) {
  _loadingProgression->fillAmount = 0;
  _loadingDescription->SetText(Format(Translate(key), currentStep, totalSteps));
}

void LoadingScreenLogic::SetDownloading(std::string_view key, int currentStep, int totalSteps) {
  SetStartDownloading(key, currentStep, totalSteps);
  SetDownloadingPercentage(Fraction(currentStep, totalSteps));
}

// Only the bar is clamped. A fraction of 0.256 fills about a quarter of it and reads "25.60%".
void LoadingScreenLogic::SetDownloadingPercentage(float fraction) {
  _loadingProgression->fillAmount = Clamp01(fraction);
  _loadingPercentage->SetText(FormatNumber(fraction * 100, "F2") + "%");
}

// Clears the label when there is no active hospital or no profile manager yet, so an old name does
// not linger.
void LoadingScreenLogic::DisplayHospitalName() {
  const auto hospital = ActiveHospital();
  const bool known = hospital && ProfileManager::Instance();
  _loadingHospitalName->SetText(known ? HospitalHelper::GetHospitalName(hospital->hospitalId, true) : "");
}

void LoadingScreenLogic::ActivateLoadingLoop(bool showHospitalName) {
  Show(showHospitalName);
  _loadingStatusGroup->SetActive(false);
  _loadingLoopGroup->SetActive(true);
}

void LoadingScreenLogic::ActivateDownloadingLoop(bool showHospitalName) {
  Show(showHospitalName);
  ShowProgressGroup();
}

void LoadingScreenLogic::Show(bool showHospitalName) {
  if (showHospitalName) DisplayHospitalName();
  // A screen that is already up keeps its tip and background running, so changing between loop and
  // progress does not make them jump.
  if (isActive()) return;
  SetActive(true);
  ShowNextTip();
  RestartBackground();
}

void LoadingScreenLogic::ShowProgressGroup() {
  _loadingPercentage->SetText("");
  _loadingProgression->fillAmount = 0;
  _loadingStatusGroup->SetActive(true);
  _loadingLoopGroup->SetActive(false);
}

void LoadingScreenLogic::RestartBackground() {
  const std::string state = "LoadingNarrativeIntro";
  const float length = _backgroundAnimator->ClipLength(state);
  const float start = MyExtensions::GetRandom(_timesToStartAnimation);
  // PlayAt is given a fraction of the clip: a start of 3 seconds in a 12-second clip gives 0.25. A
  // clip without length starts at 0, which avoids dividing by zero.
  _backgroundAnimator->PlayAt(state, length > 0 ? start / length : 0);
}

// The timer is set even when there are no tips, so OnUpdate keeps its rhythm without touching the
// list.
void LoadingScreenLogic::ShowNextTip() {
  _isShowingTip = true;
  _tipTimer = _tipsShowTime;
  _tipsText->SetActive(!_tipList.empty());
  if (_tipList.empty()) return;
  _tipsText->SetText(Translate(_tipList[_nextTip]));
  // Wraps round: with four tips the index goes 0, 1, 2, 3, 0. The empty list has already returned,
  // so the remainder is never taken by zero.
  _nextTip = (_nextTip + 1) % _tipList.size();
}

void LoadingScreenLogic::OnUpdate() {
  _tipTimer -= Time().delta;
  if (_tipTimer > 0) return;
  // The timer ran out during a pause, so the next tip is due; otherwise the current tip is hidden
  // and the pause begins.
  if (!_isShowingTip) return ShowNextTip();
  _tipsText->SetActive(false);
  _isShowingTip = false;
  _tipTimer = _timeBetweenTips;
}

}  // namespace game
