/*
 * Sets up and refreshes a row of a mission list, and fills the shared description panel while the
 * row holds it. Bind stores the mission and its place first; FinishSetUp then works out the
 * completion, lock, colours and marks from them. Selecting the row claims the panel and writes the
 * staff, rewards and action to it. From then on _isShowingDescription decides whether changes to
 * the row, such as a new lock or a completed mission, are also carried to the panel. A timer
 * refreshes the progress and turns the row to its claim when the mission gets there.
 */
#include "game/mission_screens/buttons/mission_entry_button_base.h"

#include "engine/assets/localization.h"
#include "game/app_core/events/global_event_dispatcher.h"
#include "game/app_core/time/time_label_logic.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/surgery_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/mission_screens/panel/mission_staff_controller.h"
#include "game/missions/statistics/statistic_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/records/mission_records.h"
#include "game/staff/slots/staff_boost_hud_handler.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/tutorial/steps/button_vod_odo_controller.h"

namespace game {

void MissionEntryButtonBase::Describe(Fields& fields) {
  FIELDS(fields, _button, _descriptionText, _missionProgress, _missiontype, _lockedDescriptionTxt, _callToActionIcon,
         _buttonBackground, _buttonBorder, _magnifierButton, _slider, _newOverlay, _selectedGroup, _activeButtonSymbol,
         _claimButtonSymbol, _claimHighlight, _inProgress, _lockedDescriptionContainer, _requirementsGroup);
  METHODS(fields, OnClick);
}

std::string MissionEntryButtonBase::HospitalId() const { return _place.hospital ? _place.hospital->hospitalId : ""; }

bool MissionEntryButtonBase::IsOperation() const {
  return MissionManager::isOperationMission(_mission.objective.objectivefamily);
}

// Dereferences the record, which a disabled row doesn't have; UpdateMissionRequirementStatus
// returns before calling it in that case.
bool MissionEntryButtonBase::HasStaff() const {
  const StaffRequirementFields& needs = _mission.needs;
  return MissionManager::hasStaffAndEnergy(_mission.record->staffIds, needs.staff, needs.staffenergyrequired,
                                           needs.staffskillrequired, needs.staffskilllevelrequired);
}

void MissionEntryButtonBase::Bind(ListedMission mission, const MissionRowPlace& place, CallToActionType type) {
  // A row that is reused while it holds the panel gives it up first, while _mission and _place
  // still belong to the old mission. On a first binding the flag is false, so the panel isn't
  // touched before _place is set.
  if (_isShowingDescription) Panel().removeDescription();
  _mission = std::move(mission);
  _place = place;
  _isLockedByLevel = false;
  _button->interactable = true;
  _button->object->name = _mission.id;
  _descriptionText->SetText(Constants::ParsePlayerAndHospitalName(HospitalId(), Translate(_mission.title)));
  _newOverlay->SetActive(place.isNew);
  // Needs the new _place and the cleared lock flag, because the picture is taken from the panel
  // and depends on the lock.
  setCallToActionIcon(type);

  StaffCategoryNeeded.clear();
  StaffStatNeeded.clear();
  const StaffRequirementFields& needs = _mission.needs;
  // The two lists are filled in step and keep equal lengths. Staff of A, B, "NONE", C with a
  // single skill gives two entries: B gets the skill text "NONE", and C is never read because the
  // first "NONE" ends the list. Names that don't parse become NONE or Max and still keep their
  // slot.
  for (size_t slot = 0; slot < needs.staff.size() && needs.staff[slot] != "NONE"; ++slot) {
    const std::string stat = slot < needs.staffskillrequired.size() ? needs.staffskillrequired[slot] : "NONE";
    StaffCategoryNeeded.push_back(EnumFromText<StaffCategory>(needs.staff[slot]).value_or(StaffCategory::NONE));
    StaffStatNeeded.push_back(EnumFromText<TrainingItemTypes>(stat).value_or(TrainingItemTypes::Max));
  }
}

void MissionEntryButtonBase::FinishSetUp(const Look& look, const std::string& typeKey) {
  // Records what the row is about to show, so that Refresh doesn't run the completion a second
  // time for a mission that was already waiting when it was listed.
  _showsCompletion = IsWaitingForClaim();
  _missiontype->SetActive(!typeKey.empty());
  if (!typeKey.empty()) _missiontype->SetText(Translate(typeKey));
  // Comes after the type label, since a locked row replaces that text with the locked one.
  checkForLockedState();
  Paint(_showsCompletion ? Colors().complete : look);
  _selectedGroup->SetActive(false);
  _inProgress->SetActive(false);
  ShowSymbols(_showsCompletion);
  ShowProgress();
  // Comes last because it reads the lock found above, and it decides whether the slider or the
  // staff requirements are visible.
  UpdateMissionRequirementStatus(true);
}

void MissionEntryButtonBase::FinishSetUpByObjective() {
  const auto& keys = Localization::Constants();
  const ObjectiveFamily family = _mission.objective.objectivefamily;
  const bool isStatistic = family == ObjectiveFamily::Statistics || family == ObjectiveFamily::HospitalStatistics;
  if (IsOperation()) {
    FinishSetUp(Colors().active, keys.ActiveKey);
  } else if (isStatistic &&
             MissionManager::isSocialMission(Constants::ParseEnum<StatisticValues>(_mission.objective.objectiveid))) {
    FinishSetUp(Colors().social, keys.SocialKey);
  } else {
    FinishSetUp(Colors().objective, keys.ObjectiveKey);
  }
}

void MissionEntryButtonBase::DisableRow() {
  // Clearing the mission drops its record, and the missing record makes OnUpdate, OnSelect and
  // UpdateMissionRequirementStatus return early.
  _mission = {};
  _button->interactable = false;
}

void MissionEntryButtonBase::setCallToActionIcon(CallToActionType type) {
  // The type is remembered even while the locked picture covers it, so that updateLockedState can
  // bring back the right picture once the lock is gone.
  _callToActionType = type;
  _ctaIcon =
      _isLockedByLevel ? Panel().MissionLockedImage : Panel().CallToActionImageGroup->GetSprite(PicturedAs(type));
  _callToActionIcon->SetPicture(_ctaIcon);
}

void MissionEntryButtonBase::SetProgress(float share, const std::string& text) {
  _slider->SetValue(share);
  _missionProgress->SetText(text);
}

void MissionEntryButtonBase::Paint(const Look& look) {
  // Kept even when the panel belongs to another row, because PaintPanel applies it when this row
  // is selected later.
  _look = look;
  _buttonBackground->color = look.bgColor;
  _buttonBorder->color = _magnifierButton->color = look.borderColor;
  if (_isShowingDescription) PaintPanel();
}

void MissionEntryButtonBase::PaintPanel() const {
  Panel().background->color = Panel().rewardText->color = _look.bgColor;
  Panel().rewardBackground->color = Panel().rewardTitleBackground->color = _look.borderColor;
  Panel().titleIcon->SetPicture(_ctaIcon);
  Panel().Illustrate(PicturedAs(_callToActionType));
}

void MissionEntryButtonBase::ShowSymbols(bool waitsForClaim) {
  _activeButtonSymbol->SetActive(!waitsForClaim);
  _claimButtonSymbol->SetActive(waitsForClaim);
  _claimHighlight->SetActive(waitsForClaim);
}

void MissionEntryButtonBase::OnUpdate() {
  _timer += Time().delta;
  // With frames of 0.2 seconds and the default interval of 0.5, the refresh comes on the third
  // frame, at 0.6. The timer then restarts from 0 and doesn't carry the extra 0.1 over.
  if (_timer < _updateTime || !_mission.record) return;
  _timer = 0;
  Refresh();
}

void MissionEntryButtonBase::Refresh() {
  if (IsOpen()) ShowProgress();
  // ShowCompleted sets the flag, so this change happens once per set-up and not at every tick.
  if (IsWaitingForClaim() && !_showsCompletion) ShowCompleted(Colors().complete);
}

void MissionEntryButtonBase::ShowCompleted(const Look& look) {
  _showsCompletion = true;
  ShowProgress();
  // Follows ShowProgress so that the bar ends up full, whatever share the mission's own progress
  // has just set.
  _slider->SetValue(1);
  setCallToActionIcon(CallToActionType::CollectReward);
  Paint(look);
  ShowSymbols(true);
  _inProgress->SetActive(false);
  UpdateMissionRequirementStatus(true);
  if (_isShowingDescription) OfferClaim();
}

void MissionEntryButtonBase::UpdateMissionRequirementStatus(bool updateDescription) {
  if (!_mission.record) return;
  const bool isFinished = GetCurrentMissionFinished();
  // A finished mission counts as met without staff; otherwise its reward couldn't be claimed after
  // the staff has left.
  const bool isMet = isFinished || HasStaff();
  _requirementsGroup->Initialize(isMet, true, false);
  if (updateDescription && _isShowingDescription) {
    if (isFinished) Panel().roomName->color = Colors().textNormalColor;
    // Staff alone isn't enough: a level lock keeps the button off even when the requirements are
    // met.
    Panel().button->interactable = isMet && !_isLockedByLevel;
    Panel().SetMissionRequirementStatus(isMet, true, false, isFinished, _mission.needs, HospitalId());
    if (!isFinished && isMet && !_isLockedByLevel) {
      Panel().HandleResearchStartedStatus(_mission.objective.objectivefamily, _mission.objective.objectiveid,
                                          HospitalId());
    }
  }
  // The requirements and the slider take turns. An open mission that needs one staff member shows
  // the requirements; when it finishes they give way to the slider. A locked row shows neither,
  // and an operation never shows the slider here.
  const bool needsStaff = !isFinished && !StaffCategoryNeeded.empty();
  _requirementsGroup->SetActive(needsStaff && !_isLockedByLevel);
  _slider->SetActive(!needsStaff && !_isLockedByLevel && !IsOperation());
}

void MissionEntryButtonBase::updateLockedState(bool isLocked, int playerLevelRequired) {
  // Set before the icon is chosen, because setCallToActionIcon reads it.
  _isLockedByLevel = isLocked;
  setCallToActionIcon(_callToActionType);
  if (isLocked) _missiontype->SetText(Translate(Localization::Constants().LockedKey));
  const int level = isLocked ? playerLevelRequired : 0;
  setLockedInformation(isLocked, level);
  if (_isShowingDescription) Panel().setLockedInformation(isLocked, level);
}

void MissionEntryButtonBase::setLockedInformation(bool isBlocked, int levelRequiredToUnlock) {
  _lockedDescriptionContainer->SetActive(isBlocked);
  // Unlocking doesn't bring the slider back here; UpdateMissionRequirementStatus decides that.
  if (!isBlocked) return;
  _slider->SetActive(false);
  _lockedDescriptionTxt->SetText(
      Format(Translate(Localization::Constants().LockedRequirementDescKey), levelRequiredToUnlock));
}

void MissionEntryButtonBase::OnClick() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  OnSelect();
}

void MissionEntryButtonBase::OnSelect() {
  // Selecting the row that already holds the panel changes nothing, so a repeated click doesn't
  // reset the panel.
  if (_isShowingDescription || !_mission.record) return;
  MissionDescriptionLogic& panel = Panel();
  panel.SetActive(true);
  panel.button->SetActive(true);
  panel.setDescriptionButton(this);
  // Has to be set before the steps below: checkForLockedState and setRewardsAndTimesWithBonuses
  // write to the panel only when the flag is on.
  _isShowingDescription = true;
  _selectedGroup->SetActive(true);
  for (const Ref<Object>& part : {panel.grindTimer, panel.progressionTimer, panel.difficultyGroup,
                                  panel.secondaryTimer->object->Parent(), panel.donationContainer->object}) {
    part->SetActive(false);
  }
  // Reset for each selection, because updateMissionRewards hides the box when no reward is shown
  // and doesn't turn it on again.
  panel.rewardBox->SetActive(panel.shouldShowRewardBox);
  // Removed again in descriptionRemoved, so a row listens to the end of a campaign only while it
  // holds the panel.
  ConsumableManager::Instance()->campaignEndAction.AddUnique(this,
                                                             &MissionEntryButtonBase::setRewardsAndTimesWithBonuses);

  hideAllStaffBoosts();
  checkForLockedState();
  setStaticDescriptionState(_isLockedByLevel);
  setRewardsAndTimesWithBonuses();
  DescribeAction();
  // Runs last, as the steps before it enable the button and set its label, and the lock has to
  // override both.
  checkForButtonLockState(_isLockedByLevel);
}

void MissionEntryButtonBase::descriptionRemoved() {
  _isShowingDescription = false;
  _selectedGroup->SetActive(false);
  Panel().donationContainer->SetActive(false);
  ConsumableManager::Instance()->campaignEndAction.Remove(this, &MissionEntryButtonBase::setRewardsAndTimesWithBonuses);
}

void MissionEntryButtonBase::setStaticDescriptionState(bool isMissionLocked) {
  MissionDescriptionLogic& panel = Panel();
  PaintPanel();
  panel.titleText->SetText(_descriptionText->GetText());
  for (const Ref<Object>& part :
       {panel.roomGroup, panel.timeGroup, panel.reputationGroup, panel.requirementsGroup->object}) {
    part->SetActive(false);
  }
  panel.button->interactable = true;
  panel.missionStaffController->SetActive(true);
  // The staff row calls back into the rewards, so a change there recomputes the bonus and the
  // requirements without selecting the mission again.
  panel.missionStaffController->init(StaffCategoryNeeded, StaffStatNeeded, _mission.record, PassiveStatus(),
                                     _place.hospital, {this, &MissionEntryButtonBase::setRewardsAndTimesWithBonuses},
                                     IsOpen());
  // Hidden after its set-up when the mission needs no staff or is locked.
  panel.missionStaffController->SetActive(!StaffCategoryNeeded.empty() && !isMissionLocked);
}

void MissionEntryButtonBase::setRewardsAndTimesWithBonuses() {
  // This is also used as a callback, and without the test a row that has lost the panel would
  // write its rewards over those of another mission.
  if (!_isShowingDescription) return;
  updateMissionRewards(_mission.rewards);
  UpdateMissionRequirementStatus(true);
}

void MissionEntryButtonBase::updateMissionRewards(const MissionRewardFields& rewards) const {
  const float bonus = _mission.record->totalStaffSkillBonusFactor;
  MissionRewardHelper::ShowRewards(Panel().missionRewards, rewards.missionrewardtype, rewards.missionrewardamount,
                                   bonus);
  const bool paysCash = Holds(rewards.missionrewardtype, EnumName(MissionRewardType::SoftCurrency));
  // The bonus badge is set only for missions that pay soft currency, and only the first one is
  // used; hideAllStaffBoosts has hidden them all at selection.
  if (paysCash && !Panel().staffBoostRewardHandler.empty()) Panel().staffBoostRewardHandler[0]->set(bonus);
  if (std::ranges::none_of(Panel().missionRewards, [](const auto& item) { return item->IsActiveSelf(); })) {
    Panel().rewardBox->SetActive(false);
  }
}

void MissionEntryButtonBase::hideAllStaffBoosts() {
  Panel().staffBoostTimeHandler->hide();
  for (const auto& badge : Panel().staffBoostRewardHandler) badge->hide();
}

void MissionEntryButtonBase::checkForButtonLockState(bool isMissionLocked) {
  if (!isMissionLocked) return;
  Panel().button->interactable = false;
  SetActionLabel(Localization::Constants().LockedKey);
}

bool MissionEntryButtonBase::ShowDifficulty(bool isShown) {
  // Looked up even when the difficulty isn't to be shown, so a missing row makes this fail for
  // every kind of mission that calls it.
  const auto difficulty = Design().DifficultyDataMap.Get(_mission.difficulty);
  if (!difficulty) {
    GameLog::LogErrorFormat("Couldn't load difficulty data for difficulty: {0}", _mission.difficulty);
    return false;
  }
  Panel().difficultyGroup->SetActive(isShown);
  Panel().difficultyText->SetText(Translate(difficulty->difficultynamekey));
  for (const auto& [target, levels] : Panel().operationDifficultyBackgrounds) {
    // A background is on only if the difficulty's level is in its list; with isShown false they
    // all go off, which clears what an operation selected earlier has left.
    target->SetActive(isShown && Holds(levels, difficulty->difficultylevel));
  }
  return true;
}

void MissionEntryButtonBase::DescribeAction() {
  // Without difficulty data the method ends here, and neither the description nor the action label
  // is written.
  if (!ShowDifficulty(IsOperation())) return;
  if (IsWaitingForClaim()) return OfferClaim();
  OfferStart();
  ShowDescription(_mission.description);
}

void MissionEntryButtonBase::ShowDescription(const std::string& key) const {
  const ObjectiveFields& objective = _mission.objective;
  Panel().descriptionText->SetText(MissionDescriptionHelper::getDescriptionInfo(
      objective.objectivefamily, objective.objectiveid, objective.objectiveamount, key, HospitalId()));
}

void MissionEntryButtonBase::SetActionLabel(const std::string& key) const {
  Panel().buttonText->SetText(Translate(key));
}

void MissionEntryButtonBase::OfferStart() const {
  const ObjectiveFields& objective = _mission.objective;
  // A mission that can't be started gets the locked label and returns before the announcement, so
  // the tutorial isn't told of a start button that isn't offered.
  if (!MissionDescriptionLogic::CanTriggerMissionCallToAction(objective.objectivefamily, objective.objectiveid,
                                                              HospitalId())) {
    return SetActionLabel(Localization::Constants().LockedKey);
  }
  SetActionLabel(Localization::Constants().StartKey);
  Announce("TaskDescriptionStart");
}

void MissionEntryButtonBase::OfferClaim() const {
  SetActionLabel(Localization::Constants().ClaimKey);
  ShowDescription(_mission.successDescription);
  // The steps from here on undo what an open mission may have left on the panel, such as the
  // donation controls or a disabled button, since ShowCompleted can call this while the panel is
  // in use.
  Panel().donationContainer->SetActive(false);
  Panel().button->SetActive(true);
  Panel().button->interactable = true;
  Announce("TaskDescriptionClaim");
}

void MissionEntryButtonBase::OfferDonation() const {
  const ObjectiveFields& objective = _mission.objective;
  // Other objective families, and donations that are no longer open, leave the panel unchanged.
  if (objective.objectivefamily != ObjectiveFamily::Donation || !IsOpen()) return;
  Panel().donationContainer->SetActive(true);
  Panel().donationContainer->init(_place.panel,
                                  EnumFromText<DonationTypes>(objective.objectiveid).value_or(DonationTypes::Max),
                                  objective.objectiveamount);
}

bool MissionEntryButtonBase::IsObjectiveUnderConstruction() const {
  // The order of the tests matters: the id is parsed as a department only for that family, and the
  // grid is reached only when the hospital and its grid exist. Otherwise the answer is false.
  return _mission.objective.objectivefamily == ObjectiveFamily::Departments && _place.hospital &&
         _place.hospital->gridLogic &&
         _place.hospital->gridLogic->GetFirstDepartmentOfTypeInConstruction(
             Constants::ParseEnum<DepartmentType>(_mission.objective.objectiveid));
}

void MissionEntryButtonBase::Announce(const std::string& buttonName) const {
  const auto events = GlobalEventDispatcher::Instance();
  // Row and panel must both be visible in the hierarchy; otherwise the event would report a button
  // that the player can't see.
  if (events && IsActiveInHierarchy() && Panel().IsActiveInHierarchy())
    events->Dispatch(ButtonAppearEvent(buttonName, _mission.id));
}

void MissionEntryButtonBase::debugFinishMission() { GameLog::Log("Debug Finish mission "); }

}  // namespace game
