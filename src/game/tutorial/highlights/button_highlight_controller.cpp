/*
 * Drives two kinds of highlight marker. Those of a sequence listen to HighlightManager's
 * broadcasts, show when the current step's id occurs in their own, and report taps back, which
 * moves the sequence on and causes the next broadcast. The automatic ones take no part in
 * sequences: they test the profile's record of highlights already shown, some of them after a
 * condition of the game, and go out when their button is pressed.
 */
#include "game/tutorial/highlights/button_highlight_controller.h"

#include "engine/base/text.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/meta_screens/achievements/achievements_in_game_helper.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/tutorial/highlights/highlight_manager.h"

namespace game {

void ButtonHighlightController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _highlightID);
  fields.Optional("_highlightObject", highlightObject);
  METHODS(fields, RequestHighlightInteraction);
}

void ButtonHighlightController::OnCreate() {
  // The subscription comes first so that this marker receives the broadcast it then asks for.
  HighlightManager::onHighlightStatusRefresh().Add(this, &ButtonHighlightController::RefreshHighlight);
  if (const auto highlights = HighlightManager::Instance()) highlights->RequestHighlightRefresh();
}

// The first id is kept as the base, so repeated calls do not pile up: "Slot" with "A" and then "B"
// gives "SlotB", not "SlotAB".
void ButtonHighlightController::Initialize(const std::string& specialTargetID) {
  if (!_originalHighlightID) _originalHighlightID = _highlightID;
  _highlightID = *_originalHighlightID + specialTargetID;
}

void ButtonHighlightController::RefreshHighlight(const std::string& stepId, bool preconditionsMet) {
  // An empty step id is refused because it would be found in any marker's id and light them all.
  ShowMarker(!stepId.empty() && _toggleHighlight && preconditionsMet && Contains(_highlightID, stepId));
}

void ButtonHighlightController::ShowMarker(bool shown) {
  // Taps are judged by this flag and not by the object, which is optional.
  _highlightEnabled = shown;
  ShowPart(highlightObject, shown);
}

void ButtonHighlightController::RequestHighlightInteraction() {
  if (_highlightID.empty())
    return GameLog::LogError("Highlight Element: " + object->name + " requires a highlight ID!");
  // A tap counts only while the marker shows. The manager compares the id again, so a marker shown
  // outside a sequence moves nothing on unless its step is the current one.
  if (_highlightEnabled && _toggleHighlight) HighlightManager::Instance()->RequestHighlightInteraction(_highlightID);
}

void ButtonHighlightController::DisableHighlightNoStep() {
  if (_highlightEnabled && _toggleHighlight) ShowMarker(false);
}

void ButtonHighlightAutomaticController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _highlightObject, _highlightID);
  METHODS(fields, ExecuteInteraction);
}

void ButtonHighlightAutomaticController::CheckForHighlight() {
  _highlightObject->SetActive(!Profile().HasShownCustomHighlight(_highlightID));
}

void ButtonHighlightAutomaticController::ExecuteInteraction() {
  if (!_highlightObject->IsActiveInHierarchy()) return;
  _highlightObject->SetActive(false);
  // ShowOnce may have recorded the highlight already, when it showed the marker.
  if (!Profile().HasShownCustomHighlight(_highlightID)) Profile().AddShownHighlight(_highlightID);
}

void ButtonHighlightAutomaticController::ShowOnce(bool isDue, Button& button) {
  if (isDue) {
    // The qualified call skips the overrides, which would call ShowOnce again without end.
    ButtonHighlightAutomaticController::CheckForHighlight();
  } else {
    _highlightObject->SetActive(false);
  }
  if (!_highlightObject->IsActiveSelf()) return;
  button.onClick.AddUnique(this, &ButtonHighlightAutomaticController::ExecuteInteraction);
  // Recorded on showing, so that a later run finds it shown even if the button was never pressed.
  Profile().AddShownHighlight(_highlightID);
}

void AchievementsInGameHighlightAutomaticController::Describe(Fields& fields) {
  ButtonHighlightAutomaticController::Describe(fields);
  FIELDS(fields, _button);
}

void AchievementsInGameHighlightAutomaticController::OnStart() {
  // Unlike the base, this makes no check at the start: the marker is first decided when the
  // achievements' state is updated.
  AchievementsInGameHelper::OnAchievementsStateUpdated().Add(
      this, &AchievementsInGameHighlightAutomaticController::CheckForHighlight);
}

void AchievementsInGameHighlightAutomaticController::CheckForHighlight() {
  if (AchievementsInGameHelper::IsThereAnyReadyToClaimAchievement()) {
    ButtonHighlightAutomaticController::CheckForHighlight();
  } else {
    _highlightObject->SetActive(false);
  }
  // Each update comes through here, hence AddUnique. Pressing the button while the marker is
  // hidden has no effect, as ExecuteInteraction returns early.
  _button->onClick.AddUnique(this, &ButtonHighlightAutomaticController::ExecuteInteraction);
}

void EventStoreHighlightAutomaticController::Describe(Fields& fields) {
  ButtonHighlightAutomaticController::Describe(fields);
  FIELDS(fields, _storeButton);
}

void EventStoreHighlightAutomaticController::OnStart() {
  MissionManager::OnGrantedReward().Add(this, [this](MissionRewardType reward) {
    if (reward == MissionRewardType::EventTokens) CheckForHighlight();
  });
}

void EventStoreHighlightAutomaticController::CheckForHighlight() {
  ShowOnce(Profile().HasEarnedCurrencyInLifetime(CurrencyTypes::EventTokens), *_storeButton);
}

void PlasticSurgeryHighlightAutomaticController::Describe(Fields& fields) {
  ButtonHighlightAutomaticController::Describe(fields);
  FIELDS(fields, _storeButton);
}

void PlasticSurgeryHighlightAutomaticController::OnStart() {
  HospitalPresenter::OnHospitalActivated().Add(this, &PlasticSurgeryHighlightAutomaticController::CheckForHighlight);
}

void PlasticSurgeryHighlightAutomaticController::CheckForHighlight() {
  // The event world counts as elsewhere, whatever the active hospital id. The department's lock is
  // looked up only at the beach.
  const bool isAtBeach = !InEventWorld() && ActiveHospitalId() == Constants::BEACH_HOSPITAL_ID;
  ShowOnce(isAtBeach && !Profile().IsDepartmentLocked(DepartmentType::BEACH_PLASTIC_SURGERY_ROOM), *_storeButton);
}

}  // namespace game
