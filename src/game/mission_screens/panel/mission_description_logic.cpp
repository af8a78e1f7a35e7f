/*
 * Drives the panel that describes a mission: its texts, requirement marks, donation line, pictures
 * and main button. The panel serves one mission button at a time, which setDescriptionButton
 * stores, clicks are passed on to, and removeDescription lets go of as it hides the panel. Static
 * checks on owned staff and running research decide whether missing staff is reported and whether
 * the main button can be pressed. The donation line takes its colours from the panel and writes
 * the panel's button text, so it needs the panel as its parent.
 */
#include "game/mission_screens/panel/mission_description_logic.h"

#include "engine/assets/localization.h"
#include "game/app_core/events/global_event_dispatcher.h"
#include "game/app_core/time/time_label_logic.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/mission_screens/buttons/mission_entry_button_base.h"
#include "game/mission_screens/panel/mission_staff_controller.h"
#include "game/mission_screens/rewards/input_pause.h"
#include "game/mission_screens/rewards/mission_reward_config.h"
#include "game/missions/statistics/statistic_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/screens/research_helper.h"
#include "game/research/topics/research_topic_manager.h"
#include "game/staff/slots/staff_boost_hud_handler.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"
#include "game/tutorial/steps/button_vod_odo_controller.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {
namespace {

constexpr float kSecondsAfterRewards = 0.35f;
constexpr float kSpentEnergySeconds = 0.5f;

// The name of what an objective counts, for the families whose texts use one.
std::string ObjectiveName(ObjectiveFamily family, const std::string& id, int amount) {
  switch (family) {
    case ObjectiveFamily::Statistics:
    case ObjectiveFamily::HospitalStatistics: {
      // Max here means that the statistic counts no consumable, and the text then gets an empty
      // name.
      const ConsumableType kind =
          StatisticManager::getConsumableTypeForStatisticValue(Constants::ParseEnum<StatisticValues>(id));
      return kind == ConsumableType::Max ? "" : Constants::GetConsumableLocalizedNameByCategory(kind, amount);
    }
    case ObjectiveFamily::CyclesPerDepartment:
      return Constants::GetDepartmentLocalizedNameByCategory(Constants::ParseEnum<DepartmentType>(id));
    case ObjectiveFamily::StaffInBreakRoom:
      // The staff name is in the singular whatever the amount, whereas the consumable's name above
      // is chosen with the amount.
      return Translate(ProfileStaffData::GetLocalizationKeyForStaffCategory(Constants::ParseEnum<StaffCategory>(id),
                                                                            Pluralization::One));
    default: return "";
  }
}

// Types are matched by the name of the enumerator, currencies first and research resources second.
// The inner call takes a CurrencyTypes value, so it is another overload and not a recursion. No
// value means that the type is neither, which is different from a balance of 0.
std::optional<int> BalanceOf(DonationTypes type) {
  if (const auto currency = EnumFromName<CurrencyTypes>(EnumName(type))) return BalanceOf(*currency);
  if (const auto item = EnumFromName<ResearchResourceType>(EnumName(type)))
    return ResearchHelper::Item(*item)->CurrentAmount();
  return std::nullopt;
}

}  // namespace

void MissionCanvasBgColorsConfig::Describe(Fields& fields) {
  // Each look is one pair in the code but two separate fields by name. The names are plain
  // strings, so data stored under a name, "pasive" included, is found only while the spelling
  // stays the same.
  const auto add = [&fields](std::string_view bgName, std::string_view borderName, Look& look) {
    fields.Add(bgName, look.bgColor);
    fields.Add(borderName, look.borderColor);
  };
  add("completeBgColor", "completeBorderColor", complete);
  add("pasiveBgColor", "pasiveBorderColor", pasive);
  add("activeBgColor", "activeBorderColor", active);
  add("objectiveBgColor", "objectiveBorderColor", objective);
  add("episodePieceBgColor", "episodePieceBorderColor", episodePiece);
  add("failGrindBgColor", "failGrindBorderColor", failGrind);
  add("socialBgColor", "socialBorderColor", social);
  add("progressiveActiveBgColor", "progressiveActiveBorderColor", progressiveActive);
  add("progressiveCompletedBgColor", "progressiveCompletedBorderColor", progressiveCompleted);
  add("progressiveFailedBgColor", "progressiveFailedBorderColor", progressiveFailed);
  FIELDS(fields, textNormalColor, textWarningColor);
}

// The names of player and hospital are filled in first, and the amount and the objective's name
// last. For CyclesPerDepartment with an amount of 3, Format gets 3 and then the department's name.
std::string MissionDescriptionHelper::getDescriptionInfo(ObjectiveFamily objectiveFamily,
                                                         const std::string& objectiveId, int objectiveAmount,
                                                         const std::string& descriptionLocKey,
                                                         const std::string& hospitalId) {
  std::string text = Constants::ParsePlayerAndHospitalName(hospitalId, Translate(descriptionLocKey));
  // The result goes to its own string and replaces the text only on success, so a failed parse
  // leaves the text as it was.
  if (std::string named; objectiveFamily == ObjectiveFamily::StaffTransfer &&
                         Constants::TryParseHospitalNameWithNumberedIdentifier(text, named)) {
    text = named;
  }
  return Format(text, objectiveAmount, ObjectiveName(objectiveFamily, objectiveId, objectiveAmount));
}

void MissionRequirementsController::Describe(Fields& fields) {
  FIELDS(fields, _staffRequirementSuccess, _departmentRequirementSuccess, _staffRequirementFailed,
         _departmentRequirementFailed, _departmentIcon);
}

// One of the two staff marks is always shown. For the department one mark is shown as well, unless
// useDepartment is false, which hides both marks and the icon.
void MissionRequirementsController::Initialize(bool staffFulfilled, bool departmentFulfilled, bool useDepartment) {
  _staffRequirementSuccess->SetActive(staffFulfilled);
  _staffRequirementFailed->SetActive(!staffFulfilled);
  _departmentRequirementSuccess->SetActive(useDepartment && departmentFulfilled);
  _departmentRequirementFailed->SetActive(useDepartment && !departmentFulfilled);
  _departmentIcon->SetActive(useDepartment);
}

// Looks for at least one owned member for each slot. Slots are judged one by one, so the same
// member may answer for several of them, and an empty list of categories gives true.
bool MissionDescriptionLogic::HasStaffMatchingRequirements(const std::vector<StaffCategory>& staffCategory,
                                                           const std::vector<int>& staffRequiredEnergy,
                                                           const std::vector<TrainingItemTypes>& staffStatType,
                                                           const std::vector<int>& staffStatLevel) {
  // With no profile manager there is no staff to look at, and true keeps the caller from reporting
  // any as missing.
  if (!ProfileManager::Instance()) return true;
  for (size_t slot = 0; slot < staffCategory.size(); ++slot) {
    // The other lists may be shorter than the categories, and a missing entry means no demand.
    // With energies for two slots, the third asks for 0.
    const int energy = slot < staffRequiredEnergy.size() ? staffRequiredEnergy[slot] : 0;
    // A stat is demanded only if both its type and its level are given, and Max as the type means
    // none.
    const bool needsStat =
        slot < staffStatType.size() && slot < staffStatLevel.size() && staffStatType[slot] != TrainingItemTypes::Max;
    // One member has to meet the category, the energy and the stat together; a rested one and a
    // skilled one do not add up.
    const auto fits = [&](const std::shared_ptr<ProfileStaffData>& member) {
      const auto row = member->DesignRow();
      return row && row->staffcategory == staffCategory[slot] &&
             member->EnergyCurrentFloat >= static_cast<float>(energy) &&
             (!needsStat || member->getCurrentLevelForTrainingStat(staffStatType[slot]) >= staffStatLevel[slot]);
    };
    if (std::ranges::none_of(Profile().StaffOwned, fits)) return false;
  }
  return true;
}

// Only research missions can be held back, and only while some topic is active. Then the mission's
// own topic must be the active one and its data value must be 1.
bool MissionDescriptionLogic::CanTriggerMissionCallToAction(ObjectiveFamily objectiveFamily,
                                                            const std::string& objectiveId,
                                                            const std::string& hospitalId) {
  const auto topics = ResearchTopicManager::Instance();
  if (!MissionManager::isResearchMission(objectiveFamily) || !topics->IsAnyResearchTopicActive()) return true;
  const auto topic = topics->researchTopicStatus.Get(objectiveId);
  // A topic that has been reset passes even while another is active, provided the trees are not
  // replayable.
  if (!topics->AreTreesReplayable && topic && topic->HasBeenReset()) return true;
  return topics->IsResearchTopicActive(objectiveId) &&
         MissionManager::getDataValue(objectiveFamily, objectiveId, hospitalId) == 1;
}

void MissionDescriptionLogic::Describe(Fields& fields) {
  FIELDS(fields, background, titleIcon, rewardBackground, rewardTitleBackground, titleText, descriptionText, roomName,
         timeText, grindText, progressionText, buttonText, rewardText, difficultyText, reputationText,
         missionLockedText, roomGroup, timeGroup, grindTimer, progressionTimer, difficultyGroup, reputationGroup,
         rewardBox, missionLockedContainer, button, closeButton, missionStaffController, requirementsGroup,
         donationContainer, secondaryTimer, operationDifficultyBackgrounds, missionRewards, rewardAnimWaitTime,
         shouldShowRewardBox, staffBoostRewardHandler, staffBoostTimeHandler, MissionBgColorsConfig,
         CallToActionImageGroup, MissionLockedImage, _scenery, _host, _illustrations, onNurseryMission, onOtherMission);
  METHODS(fields, onCloseClick, onButtonClick, debugFinishMission);
}

// The former button is told that it is no longer described before the new one takes its place;
// setting the same button again tells it nothing. The new button must not be null, as its mission
// id may be read here.
void MissionDescriptionLogic::setDescriptionButton(Ref<MissionEntryButtonBase> describedButton) {
  if (_buttonBase && _buttonBase != describedButton) _buttonBase->descriptionRemoved();
  _buttonBase = describedButton;
  if (const auto tutorial = button->GetComponent<MissionButtonVodOdoController>())
    tutorial->Refresh(describedButton->MissionId());
  OverrideButtonsConfigurationForFTUE();
}

void MissionDescriptionLogic::removeDescription() {
  // The field is emptied before the button is told, so a call back into the panel from there finds
  // no button and cannot tell it twice.
  if (const auto described = std::exchange(_buttonBase, nullptr)) described->descriptionRemoved();
  SetActive(false);
}

std::string MissionDescriptionLogic::getSelectedMissionId() const {
  return _buttonBase ? _buttonBase->MissionId() : "";
}

void MissionDescriptionLogic::onCloseClick() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  removeDescription();
}

void MissionDescriptionLogic::onButtonClick() {
  // The click is passed to the stored button, so without one there is nothing to start and no
  // sound is played.
  if (!_buttonBase) return;
  PlaySound(AudioEventsType::ButtonAccept_A);
  _buttonBase->onDescriptionClick();
  missionStaffController->OnMissionStart();
  if (titleText->GetText() == "Well-deserved rest") {
    VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::IntroductionToWellDeservedMissionA);
  }
}

void MissionDescriptionLogic::debugFinishMission() {
  if (_buttonBase) _buttonBase->debugFinishMission();
}

void MissionDescriptionLogic::OverrideButtonsConfigurationForFTUE() { ApplyStoryGating(*this); }

void MissionDescriptionLogic::SetMissionRequirementStatus(bool staffFulfilled, bool departmentFulfilled,
                                                          bool missionInProgress, bool missionFinished,
                                                          const StaffRequirementFields& needs,
                                                          const std::string& hospitalId) {
  missionStaffController->RefreshStaffRequirements(missionInProgress, missionFinished, needs.staffenergyrequired,
                                                   needs.staffskillrequired, needs.staffskilllevelrequired, hospitalId);
  // A finished mission shows its requirements as met, whatever the staff and department are now.
  requirementsGroup->Initialize(staffFulfilled || missionFinished, departmentFulfilled || missionFinished, true);
  // The event below is for a panel that is on screen, describes a mission and still lacks staff.
  if (missionFinished || staffFulfilled || !_buttonBase || !IsActiveInHierarchy()) return;
  // Owned staff that could meet the needs but is not yet assigned is no reason for the event. It
  // is sent only when some slot has no fitting member at all.
  if (HasStaffMatchingRequirements(_buttonBase->StaffCategoryNeeded, needs.staffenergyrequired,
                                   _buttonBase->StaffStatNeeded, needs.staffskilllevelrequired)) {
    return;
  }
  if (const auto events = GlobalEventDispatcher::Instance()) {
    events->Dispatch(MissionInfoEvent(MissionInfoEvent::MissingRequiredStaff, getSelectedMissionId()));
  }
}

void MissionDescriptionLogic::HandleResearchStartedStatus(ObjectiveFamily objectiveFamily,
                                                          const std::string& objectiveId,
                                                          const std::string& hospitalId) {
  // For other families the button keeps the state it had, so this does not undo what was set
  // elsewhere.
  if (!MissionManager::isResearchMission(objectiveFamily)) return;
  button->interactable = CanTriggerMissionCallToAction(objectiveFamily, objectiveId, hospitalId);
}

// The first entry that lists the kind wins, and an entry with no kinds fits all. Such an entry
// therefore belongs at the end, since those after it would never be reached. If nothing fits, the
// pictures stay as they were.
void MissionDescriptionLogic::Illustrate(CallToActionType kind) const {
  if (kind == CallToActionType::TimeManagement) {
    onNurseryMission();
  } else {
    onOtherMission();
  }
  for (const auto& [kinds, scenery, host] : _illustrations) {
    if (!kinds.empty() && !Holds(kinds, kind)) continue;
    _scenery->SetPicture(scenery);
    _host->SetPicture(host);
    return;
  }
}

void MissionDescriptionLogic::setReputationAmount(const std::string& text) {
  reputationGroup->SetActive(true);
  reputationText->SetText(text);
}

void MissionDescriptionLogic::setLockedInformation(bool isBlocked, int levelRequiredToUnlock) {
  missionLockedContainer->SetActive(isBlocked);
  // The level is written only while the lock is shown; otherwise the container that holds the old
  // text is hidden.
  if (isBlocked)
    missionLockedText->SetText(
        Format(Translate(Localization::Constants().LockedRequirementDescKey), levelRequiredToUnlock));
}

Routine MissionDescriptionLogic::animateRewards() {
  // Disabled before the first wait, so the button cannot be pressed while the rewards are claimed.
  // This routine does not enable it again.
  button->interactable = false;
  co_await MissionRewardHelper::ClaimAll(missionRewards, rewardAnimWaitTime, kSecondsAfterRewards);
}

// Updates the slots and then holds the screen for half a second so that the change can be seen.
// _isStarting is true for just that time.
Routine MissionDescriptionLogic::ShowSpentEnergy() {
  missionStaffController->slotsUpdate();
  missionStaffController->deactiveCollisions();
  _isStarting = true;
  {
    // The pause lasts until the end of this block, across the wait. Input is turned off again
    // right after it, so the end of the pause does not open input to the player, and it is still
    // off when the routine returns.
    const InputPause pause;
    co_await WaitSeconds(kSpentEnergySeconds);
  }
  InputManager::Instance()->DeactivateInput(true);
  _isStarting = false;
}

void MissionDonationLogic::Describe(Fields& fields) { FIELDS(fields, currencyIcon, currencyAmount); }

void MissionDonationLogic::init(Ref<MissionDescriptionLogic> descriptionParent, DonationTypes type, int donationValue) {
  _descriptionParent = descriptionParent;
  const MissionCanvasBgColorsConfig& colors = *descriptionParent->MissionBgColorsConfig;
  const std::optional<int> balance = BalanceOf(type);
  currencyIcon->SetPicture(MissionRewardConfig::GetSpriteForDonationType(type));
  currencyAmount->SetText(Constants::GetCultureLocalizedAmount(donationValue));
  // A balance equal to the donation is enough: for 50, a balance of 50 gives the normal colour and
  // 49 the warning. An unknown balance also gives the warning.
  currencyAmount->color = balance && *balance >= donationValue ? colors.textNormalColor : colors.textWarningColor;
  descriptionParent->buttonText->SetText(Translate(Localization::Constants().DonateKey));
  // init may run again for another donation. The first registration is kept, so the handler is not
  // added twice.
  if (_eventRegistry || !GlobalEventDispatcher::Instance()) return;
  _eventRegistry.emplace(GlobalEventDispatcher::Instance()->EventDispatcher);
  _eventRegistry->Register("TOP_UP_ACCEPTED", {this, &MissionDonationLogic::OnRestoreCurrencyColor});
}

void MissionDonationLogic::OnRestoreCurrencyColor() {
  // The colours belong to the panel, so they can be read only while it is there.
  if (_descriptionParent) currencyAmount->color = _descriptionParent->MissionBgColorsConfig->textNormalColor;
}

}  // namespace game
