#pragma once

#include "game/app_core/events/event_dispatcher.h"
#include "game/content_data/rows/mission_fields.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/mission_screens/panel/mission_looks.h"
#include "game/mission_screens/rewards/mission_reward_helper.h"

namespace game {

class ElementsToDeactivateByMainThread;
class MissionButtonVodOdoController;
class MissionDonationLogic;
class MissionEntryButtonBase;
class MissionStaffController;
class StaffBoostHUDHandler;
class TimeLabelLogic;

// Tells the tutorial why a mission cannot start.
struct MissionInfoEvent : Utilities::Event {
  static constexpr const char* MissingRequiredStaff = "MissinInfo_MissingRequiredStaff";
  static constexpr const char* MissingRequiredDepartment = "MissinInfo_MissingRequiredDepartment";
  static constexpr const char* MissingRequiredDepartmentUpgrade = "MissinInfo_MissingRequiredDepartmentUpgrade";

  MissionInfoEvent(std::string eventName, std::string missionId)
      : Utilities::Event(std::move(eventName)), relatedMissionId(std::move(missionId)) {}
  std::string relatedMissionId;
};

struct MissionDescriptionHelper {
  // The translated text, with the objective's amount as {0} and the name of what it counts as {1}.
  static std::string getDescriptionInfo(ObjectiveFamily objectiveFamily, const std::string& objectiveId,
                                        int objectiveAmount, const std::string& descriptionLocKey,
                                        const std::string& hospitalId);
};

// The small staff and department marks of a list row or of the panel.
class MissionRequirementsController : public Component {
 public:
  void Describe(Fields& fields) override;
  void Initialize(bool staffFulfilled, bool departmentFulfilled, bool useDepartment);

 private:
  Ref<Object> _staffRequirementSuccess, _departmentRequirementSuccess, _staffRequirementFailed,
      _departmentRequirementFailed;
  Ref<Object> _departmentIcon;
};

// The panel beside a mission list (template "MissionPanel"). The selected list button fills its widgets.
class MissionDescriptionLogic : public Component {
 public:
  // A picture that shows at some difficulty levels.
  struct DifficultyImage {
    void Describe(Fields& fields) { FIELDS(fields, target, targetDifficulties); }
    Ref<Object> target;
    std::vector<int> targetDifficulties;
  };

  // The scenery and the colleague that illustrate some kinds of mission. One that names no kind stands for the rest.
  struct Illustration {
    void Describe(Fields& fields) { FIELDS(fields, kinds, scenery, host); }
    std::vector<CallToActionType> kinds;
    PicturePtr scenery, host;
  };

  // Whether the player owns, for each slot, somebody who could fill it.
  static bool HasStaffMatchingRequirements(const std::vector<StaffCategory>& staffCategory,
                                           const std::vector<int>& staffRequiredEnergy,
                                           const std::vector<TrainingItemTypes>& staffStatType,
                                           const std::vector<int>& staffStatLevel);
  // False only for a research objective while other research runs.
  static bool CanTriggerMissionCallToAction(ObjectiveFamily objectiveFamily, const std::string& objectiveId,
                                            const std::string& hospitalId);

  void Describe(Fields& fields) override;
  void setDescriptionButton(Ref<MissionEntryButtonBase> describedButton);
  void removeDescription();
  std::string getSelectedMissionId() const;
  void onCloseClick();
  void onButtonClick();
  void debugFinishMission();

  void OverrideButtonsConfigurationForFTUE();
  void SetMissionRequirementStatus(bool staffFulfilled, bool departmentFulfilled, bool missionInProgress,
                                   bool missionFinished, const StaffRequirementFields& needs,
                                   const std::string& hospitalId);
  // For a research objective, makes the action button follow CanTriggerMissionCallToAction.
  void HandleResearchStartedStatus(ObjectiveFamily objectiveFamily, const std::string& objectiveId,
                                   const std::string& hospitalId);
  void Illustrate(CallToActionType kind) const;
  void setReputationAmount(const std::string& text);
  void setLockedInformation(bool isBlocked, int levelRequiredToUnlock);
  Routine animateRewards();
  // Shows for a moment what a start has cost the staff. The energy is gone, so nothing may stop the start meanwhile:
  // input is off, and the screen must ignore the back key while `IsStarting`.
  Routine ShowSpentEnergy();
  bool IsStarting() const { return _isStarting; }

  Ref<Image> background, titleIcon, rewardBackground, rewardTitleBackground;
  Ref<Text> titleText, descriptionText, roomName, timeText, grindText, progressionText, buttonText, rewardText,
      difficultyText, reputationText, missionLockedText;
  Ref<Object> roomGroup, timeGroup, grindTimer, progressionTimer, difficultyGroup, reputationGroup, rewardBox,
      missionLockedContainer;
  Ref<Button> button, closeButton;
  Ref<MissionStaffController> missionStaffController;
  Ref<MissionRequirementsController> requirementsGroup;
  Ref<MissionDonationLogic> donationContainer;
  Ref<TimeLabelLogic> secondaryTimer;
  std::vector<DifficultyImage> operationDifficultyBackgrounds;
  MissionRewardHelper::List missionRewards;
  float rewardAnimWaitTime = 0.83f;
  bool shouldShowRewardBox = true;
  // The first shows the bonus on cash.
  std::vector<Ref<StaffBoostHUDHandler>> staffBoostRewardHandler;
  Ref<StaffBoostHUDHandler> staffBoostTimeHandler;
  Ref<MissionCanvasBgColorsConfig> MissionBgColorsConfig;
  Ref<MissionCallToActionSpriteConfig> CallToActionImageGroup;
  PicturePtr MissionLockedImage;
  // One of the two runs whenever the panel is illustrated.
  Action onNurseryMission, onOtherMission;

 private:
  Ref<Image> _scenery, _host;
  std::vector<Illustration> _illustrations;
  Ref<MissionEntryButtonBase> _buttonBase;
  bool _isStarting = false;
};

// What a donation objective asks for, in the warning colour if the player has too little.
class MissionDonationLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void init(Ref<MissionDescriptionLogic> descriptionParent, DonationTypes type, int donationValue);

 private:
  void OnRestoreCurrencyColor();

  Ref<Image> currencyIcon;
  Ref<Text> currencyAmount;
  Ref<MissionDescriptionLogic> _descriptionParent;
  std::optional<Utilities::EventRegistry> _eventRegistry;
};

}  // namespace game
