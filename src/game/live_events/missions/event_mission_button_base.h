#pragma once

#include "game/live_events/missions/event_mission_status.h"
#include "game/mission_screens/buttons/mission_entry_button_base.h"

namespace game {

struct RushPassiveMissionPopUpModel;

// The row of the one mission that an event's mission screen shows. Its action follows the mission: start, rush, claim.
class EventMissionButtonBase : public MissionEntryButtonBase {
 public:
  // Null when there is too little time left to rush.
  static std::shared_ptr<RushPassiveMissionPopUpModel> RushOffer(
      std::shared_ptr<ProfileProcessingPassiveMissionData> record, TimeSpan timePassed, TimeSpan timeTotal,
      Ref<HospitalMainViewController> hospital);
  // Leaves the player top bar with the counters that matter to a mission.
  static void HandleTopBarIcons(const ObjectiveFields& objective);

  // Fills the panel anew, also when it has it already.
  void OnSelect() override;
  void onDescriptionClick() override;
  void setRewardsAndTimesWithBonuses() override;
  void UpdateMissionRequirementStatus(bool updateDescription) override;
  void debugFinishMission() override {}
  bool IsAnimationRewards() const { return _animatingRewards; }

 protected:
  virtual float Progress() const = 0;
  // Finishes a passive mission whose time is over.
  virtual void ReadTimes(TimeSpan& passed, TimeSpan& total) = 0;
  // The hospital whose perks apply.
  virtual std::string PerkHospitalId() const = 0;
  virtual Routine Claim() = 0;
  virtual void Rush(TimeSpan passed, TimeSpan total) = 0;
  virtual bool UseEnergy() = 0;
  virtual void StartMission(CallToActionType type) = 0;

  void SetUp(std::shared_ptr<EventMissionStatusBase> status, ListedMission mission, const MissionRowPlace& place,
             CallToActionType type);
  Routine AnimateRewards();

  bool IsOpen() const override { return _status->IsInList(); }
  bool IsWaitingForClaim() const override { return _status->IsCompletedWaitPrize(); }
  bool GetCurrentMissionFinished() const override { return _status->IsFinished(); }
  void Refresh() override;
  void ShowProgress() override;
  void DescribeAction() override;

 private:
  Routine OnEventMissionButtonClick(CallToActionType type);

  std::shared_ptr<EventMissionStatusBase> _status;
  bool _ignoreButtonClick = false;
  bool _animatingRewards = false;
};

}  // namespace game
