#pragma once

#include "game/mission_screens/panel/mission_description_logic.h"

namespace game {

class HospitalMainViewController;
class MissionMainCanvasLogic;
struct PassiveMissionStatus;
struct ProfileMissionDataBase;

// What a list row shows of a mission, whatever its kind.
struct ListedMission {
  // For the design rows that have these columns.
  template <class Row>
  static ListedMission From(const Row& row, std::shared_ptr<ProfileMissionDataBase> record) {
    ListedMission mission{.id = row.entryid, .record = std::move(record)};
    if constexpr (std::is_base_of_v<ObjectiveFields, Row>) mission.objective = row;
    if constexpr (std::is_base_of_v<StaffRequirementFields, Row>) mission.needs = row;
    if constexpr (std::is_base_of_v<MissionRewardFields, Row>) mission.rewards = row;
    if constexpr (requires { row.difficulty; }) mission.difficulty = row.difficulty;
    if constexpr (requires { row.missiontitle.c_str(); }) {
      mission.title = row.missiontitle;
      mission.description = row.missiondescription;
      mission.successDescription = row.successdescription;
    }
    return mission;
  }

  std::string id;
  std::shared_ptr<ProfileMissionDataBase> record;
  std::string title, description, successDescription;  // Localization terms.
  ObjectiveFields objective;
  StaffRequirementFields needs;
  MissionRewardFields rewards;
  int difficulty = 0;
};

// Where a row stands.
struct MissionRowPlace {
  Ref<MissionDescriptionLogic> panel;
  Ref<HospitalMainViewController> hospital;
  Ref<MissionMainCanvasLogic> screen;  // Null outside the mission screen.
  int listIdx = 0;
  bool isNew = false;
};

// A row of a mission list (template "MissionRow"). Selected, it fills the description panel, whose action button calls
// it back. A kind of mission supplies its state, its action and what differs in its look.
class MissionEntryButtonBase : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void OnClick();
  // Takes over the panel and fills it, unless it has it already.
  virtual void OnSelect();
  virtual void onDescriptionClick() {}
  virtual void descriptionRemoved();
  virtual void checkForLockedState() { updateLockedState(false, 0); }
  // True puts the row last in its list.
  virtual bool mustForceToLastPosInList() const { return false; }
  // Also runs when the staff changes, and when a reputation campaign ends.
  virtual void setRewardsAndTimesWithBonuses();
  // The row's marks and, if it has the panel and `updateDescription` is set, the panel's.
  virtual void UpdateMissionRequirementStatus(bool updateDescription);
  virtual void debugFinishMission();

  const std::string& MissionId() const { return _mission.id; }
  const std::shared_ptr<ProfileMissionDataBase>& MissionData() const { return _mission.record; }
  int ListIdx() const { return _place.listIdx; }

  std::vector<StaffCategory> StaffCategoryNeeded;
  std::vector<TrainingItemTypes> StaffStatNeeded;

 protected:
  using Look = MissionCanvasBgColorsConfig::Look;

  // The mission's state: listed and not finished; waiting for its claim; that, or over in some other way.
  virtual bool IsOpen() const = 0;
  virtual bool IsWaitingForClaim() const = 0;
  virtual bool GetCurrentMissionFinished() const { return IsWaitingForClaim(); }
  // Runs every `_updateTime` seconds. By default it shows the progress, and the completion once it happens.
  virtual void Refresh();
  virtual void ShowProgress() {}
  // The panel's colours, title and staff row.
  virtual void setStaticDescriptionState(bool isMissionLocked);
  // The panel's description and action label.
  virtual void DescribeAction();
  virtual void checkForButtonLockState(bool isMissionLocked);
  virtual void hideAllStaffBoosts();
  virtual void updateLockedState(bool isLocked, int playerLevelRequired);
  virtual void setLockedInformation(bool isBlocked, int levelRequiredToUnlock);
  virtual std::shared_ptr<PassiveMissionStatus> PassiveStatus() const { return nullptr; }
  // The call to action whose picture the row shows.
  virtual CallToActionType PicturedAs(CallToActionType type) const { return type; }

  // The first and the last step of every kind's set-up. The look is that of the open mission; `typeKey` may be empty.
  void Bind(ListedMission mission, const MissionRowPlace& place, CallToActionType type);
  void FinishSetUp(const Look& look, const std::string& typeKey);
  // The same, with the look and type label that go with the objective.
  void FinishSetUpByObjective();
  void DisableRow();

  void setCallToActionIcon(CallToActionType type);
  void SetProgress(float share, const std::string& text);
  void Paint(const Look& look);
  void ShowSymbols(bool waitsForClaim);
  // Turns the row, and the panel if it has it, to the claim.
  void ShowCompleted(const Look& look);
  // Answers false, with an error logged, if the difficulty has no row.
  bool ShowDifficulty(bool isShown);
  void ShowDescription(const std::string& key) const;
  void SetActionLabel(const std::string& key) const;
  // The start label, or the locked one while other research keeps the mission from starting.
  void OfferStart() const;
  virtual void OfferClaim() const;
  void OfferDonation() const;
  // Whether a department that the objective asks for is being built.
  bool IsObjectiveUnderConstruction() const;
  // Tells the tutorial that the panel's button has become "TaskDescriptionStart", "...Claim" or "...Rush".
  void Announce(const std::string& buttonName) const;
  void updateMissionRewards(const MissionRewardFields& rewards) const;

  bool IsOperation() const;
  bool HasStaff() const;
  std::string HospitalId() const;
  const MissionCanvasBgColorsConfig& Colors() const { return *_place.panel->MissionBgColorsConfig; }
  MissionDescriptionLogic& Panel() const { return *_place.panel; }
  void OnUpdate() override;

  Ref<Button> _button;
  Ref<Text> _descriptionText, _missionProgress, _missiontype, _lockedDescriptionTxt;
  Ref<Image> _callToActionIcon, _buttonBackground, _buttonBorder, _magnifierButton;
  Ref<Slider> _slider;
  Ref<Object> _newOverlay, _selectedGroup, _activeButtonSymbol, _claimButtonSymbol, _claimHighlight, _inProgress,
      _lockedDescriptionContainer;
  Ref<MissionRequirementsController> _requirementsGroup;

  ListedMission _mission;
  MissionRowPlace _place;
  CallToActionType _callToActionType = CallToActionType::Max;
  PicturePtr _ctaIcon;
  Look _look;
  bool _isShowingDescription = false;
  bool _isLockedByLevel = false;
  bool _showsCompletion = false;
  float _timer = 0;
  float _updateTime = 0.5f;

 private:
  void PaintPanel() const;
};

}  // namespace game
