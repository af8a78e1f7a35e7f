/*
 * These tests cover work that returns with time: side tasks, daily missions, grind alerts, the
 * progressive chain and disasters. They move the clock with PassMinutes, which runs no frame, so a
 * test must then call the manager's own check or run a frame before the new time has any effect.
 * Rewards are claimed through the managers, often twice in a row, to prove that a second press
 * pays nothing. Balances are read after a few frames where the payment needs them.
 */
#include "game/app_core/time/time_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/rooms/daily_grind_room.h"
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"
#include "game/missions/daily/daily_mission_manager.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/grind/grind_mission_manager.h"
#include "game/missions/progressive/progressive_mission_manager.h"
#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/store/economy/reputation_handler.h"
#include "missions_fixture.h"
#include "support/shortcuts.h"

namespace game {
namespace {

constexpr const char* kBeach = "BEACH_HOSPITAL";

// Moves the game's clock without running a frame.
void PassMinutes(double minutes) { TimeManager::Instance()->setTimeFromServer(TimeManager::Now().AddMinutes(minutes)); }

TEST(SideTasks, TheyOpenWithTheStoryFillUpByLevelAndExpire) {
  {
    // The inner block ends this Journey before the next one starts.
    Journey beginner(StartingPoint::TutorialDone);
    // The level alone is not enough: with the story only just past the tutorial, the side tasks
    // stay closed.
    Profile().PlayerRankAndLevel->Level = 6;
    EXPECT_FALSE(SecondaryMissionManager::Instance()->canShowSecondaryMissions());
  }
  Journey player(StartingPoint::LateGame);
  const auto tasks = SecondaryMissionManager::Instance();
  tasks->checkNewMissionsActivation();
  ASSERT_EQ(tasks->GetInListMissions(kMain).size(), 4u);

  // A claimed surgery is replaced only after the pause, and by another type.
  const auto surgery = tasks->GetInListMissions(kMain).front();
  // For a surgery task the objectiveid is the name of the operation type, which Operate parses.
  // The first listed task therefore has to be a surgery.
  const std::string type = Design().SecondaryMissionDataMap.At(surgery->id)->objectiveid;
  Operate(surgery->id, type);
  EXPECT_TRUE(tasks->checkMissionsCompletion());
  EXPECT_EQ(tasks->getProgressText(*surgery), "1/1");
  tasks->giveListMissionReward(surgery);
  EXPECT_EQ(tasks->GetInListMissions(kMain).size(), 3u);
  // Eleven minutes outlast the pause, and the check after them fills the list from 3 back to 4.
  // The newcomer is at the end.
  PassMinutes(11);
  tasks->checkMissionsCompletion();
  ASSERT_EQ(tasks->GetInListMissions(kMain).size(), 4u);
  const auto newest = tasks->GetInListMissions(kMain).back();
  EXPECT_NE(Design().SecondaryMissionDataMap.At(newest->id)->objectiveid, type);

  // The timer follows the server's clock, not the device's.
  newest->runningTimer = true;
  // The date is kept as a file time, so the moment one minute ago has to be converted before it is
  // stored.
  newest->endDate = TimeManager::Now().AddMinutes(-1).ToFileTimeUtc();
  tasks->checkMissionsCompletion();
  EXPECT_THAT(tasks->GetInListMissions(kMain), testing::Not(testing::Contains(newest)));

  // One that can't be repeated comes once, however many others are claimed.
  int receptions = 0;
  // Each round claims whatever stands first. Expecting exactly 1 also proves that the reception
  // task came up at all, which a limit of "at most once" would not.
  for (int claims = 0; claims < 60; ++claims) {
    const auto task = tasks->GetInListMissions(kMain).front();
    receptions += task->id == "SM_Reception";
    tasks->giveListMissionReward(task);
  }
  EXPECT_EQ(receptions, 1);
}

TEST(DailyMissions, TheyReturnAfterTwelveHoursAndTheFifthClaimUnlocksAWeeklyStepOnce) {
  Journey player(StartingPoint::LateGame);
  const auto daily = DailyMissionManager::Instance();
  // The lambda returns the list by value, so the loop that claims each record below walks a copy
  // while the manager changes its own list.
  const auto listed = [&] { return daily->GetInListMissions(kMain); };
  daily->checkNewMissionsActivation();
  ASSERT_EQ(listed().size(), 4u);
  EXPECT_EQ(daily->WeeklyEventRemainingTime(), TimeSpan::FromDays(7));
  // Completing a mission does not remove it from the list; only the claim does.
  daily->forceCompleteListMission(listed().front()->id);
  EXPECT_EQ(listed().size(), 4u);

  for (const auto& record : listed()) daily->giveListMissionReward(record);
  // Four claims have been made so far, one short of what the first weekly step needs.
  daily->CheckNeedToReceiveWeeklyChallengeReward(1);
  EXPECT_FALSE(daily->IsWeeklyChallengeStepPassed(1));
  // The wait has to be exceeded: after exactly 720 minutes the list is still empty, and one minute
  // later four missions are back.
  PassMinutes(720);
  daily->checkNewMissionsActivation();
  EXPECT_TRUE(listed().empty());
  PassMinutes(1);
  daily->checkNewMissionsActivation();
  ASSERT_EQ(listed().size(), 4u);
  daily->giveListMissionReward(listed().front());

  const int cash = Profile().EarnedCurrenciesByRewards.Get(CurrencyTypes::SoftCurrency);
  // Step 1 is asked for twice and step 2 has not been reached, so the three calls together pay a
  // single 5000.
  for (const int step : {1, 1, 2}) daily->CheckNeedToReceiveWeeklyChallengeReward(step);
  EXPECT_EQ(Profile().EarnedCurrenciesByRewards.Get(CurrencyTypes::SoftCurrency), cash + 5000);

  // Seven days are 10080 minutes. Starting the challenge after them clears both the count of
  // claims and the passed steps.
  PassMinutes(7 * 24 * 60);
  daily->StartWeeklyChallenge();
  EXPECT_EQ(daily->CompletedMissions, 0);
  EXPECT_FALSE(daily->IsWeeklyChallengeStepPassed(1));
}

TEST(DailyMissions, TheButtonLeadsToTheSurgeryOrBackToTheHospital) {
  for (const auto& [id, scene] : {std::pair("DM_OP03", "OperationScene"), {"DM_Spend", "HospitalMainView"}}) {
    Journey player(StartingPoint::LateGame);
    // The button is pressed from the missions screen, so the second case proves a real return to
    // the hospital and not just that nothing happened.
    player.Tap("HudMissions");
    player.Until("MissionMainScene");
    const auto row = Design().DailyMissionDataMap.At(id);
    // A record with only an id is enough here, so the mission does not have to be among those
    // listed today.
    const auto record = std::make_shared<ProfileActiveDailyMissionData>();
    record->id = id;
    const auto call =
        MissionManager::getCallToActionType(row->objectiveFamily, row->objectiveId, ObjectiveAmountDirection::Up);
    DailyMissionManager::Instance()->TriggerCallToActionMethod(call, record, false, row->objectiveId);
    player.Until(scene);
  }
}

TEST(GrindMissions, ARoomRaisesOneAndEndingItLeavesAnotherOfTheSameRow) {
  Journey player(StartingPoint::LateGame);
  const auto grind = GrindMissionManager::Instance();
  const auto room = grind->GetGrindRoom(kMain, "401");
  ASSERT_TRUE(room);
  // The room may already have raised a mission by itself. Only an empty list calls for forcing
  // one.
  if (grind->GetInListMissions(kMain).empty()) room->ChangeRoomStatus(GrindRoomState::GenerateMission);
  player.WaitFor([&] { return grind->InListRoomByMissionData.Contains("401"); }, "the alert");
  const auto first = grind->InListRoomByMissionData.At("401");
  EXPECT_EQ(first->grindMaxTimeWaiting - first->startTime, TimeSpan::FromMinutes(30));
  // The copy shares the id of the row and differs only in its room. If dismissal went by id, both
  // would disappear.
  const auto twin = std::make_shared<ProfileActiveGrindMissionData>(*first);
  twin->roomNumber = 403;
  Profile().ListGrindMissions.push_back(twin);
  // The twin was put straight into the profile, so the manager has to restore its data to connect
  // it with room 403.
  grind->onTryRestoreData();

  grind->onMissionDismissed(first);
  EXPECT_THAT(grind->GetInListMissions(kMain), testing::ElementsAre(twin));
  EXPECT_THAT(grind->InListRoomByMissionData.Keys(), testing::ElementsAre("403"));

  const int hugo = twin->staffIds[0] = StaffId("Surgeon_Hugo");
  const auto row = Design().GrindMissionDataMap.At(twin->id);
  Operate(twin->id, row->objectiveid);
  EXPECT_TRUE(grind->checkMissionsCompletion());
  EXPECT_TRUE(grind->isStaffAssignedToGrindMission(hugo));
  const int cash = player.Amount(kCash);
  // The second press must find nothing left to pay, so the balance grows by the reward once. The
  // amount is stored as text in the row and is converted for the comparison.
  for (int press = 0; press < 2; ++press) grind->giveListMissionReward(twin);
  player.Frames(2);
  EXPECT_EQ(player.Amount(kCash), cash + std::stoi(row->missionrewardamount[0]));
  EXPECT_FALSE(grind->isStaffAssignedToGrindMission(hugo));
}

TEST(GrindMissions, ASurgeonWhoWentBackToWorkDoesNotRestAfterTheClaim) {
  Journey player(StartingPoint::LateGame);
  const auto alerts = GrindMissionManager::Instance();
  if (!alerts->InListRoomByMissionData.Contains("401"))
    alerts->GetGrindRoom(kMain, "401")->ChangeRoomStatus(GrindRoomState::GenerateMission);
  player.WaitFor([&] { return alerts->InListRoomByMissionData.Contains("401"); }, "the alert");
  const auto alert = alerts->InListRoomByMissionData.At("401");
  const auto hugo = Profile().GetStaffProfileDataByType("Surgeon_Hugo");
  ASSERT_TRUE(ProfileManager::Instance()->IsStaffAssignedToAnyDepartment(hugo->StaffID));
  // He must be short of energy, or the absence of resting at the end would prove nothing.
  hugo->updateEnergy(-20);
  // He is put on the alert while still assigned to a department, which is the state of someone who
  // has returned to work.
  alert->staffIds[0] = hugo->StaffID;
  alerts->giveListMissionReward(alert);
  EXPECT_FALSE(StaffEnergyRegeneratorManager::IsRegenerating(hugo));
}

TEST(ProgressiveMissions, TheChainGoesOnAfterAClaimOrADismissalAndNeverSkipsAhead) {
  Journey player(StartingPoint::LateGame);
  // The chain is tested in the beach hospital, which becomes the current one when the game is
  // reopened.
  Profile().SaveLatestHospitalOpened(kBeach);
  ReopenHospital(player);
  const auto chain = ProgressiveMissionManager::Instance();
  // Asking for the next mission also activates it, so each call moves the chain. An empty string
  // means that nothing new was activated.
  const auto next = [&] {
    return chain->CheckNewMissionsActivation() ? chain->GetInListMissions(kBeach).at(0)->id : "";
  };
  ASSERT_TRUE(chain->IsMissionActive("PG001"));
  EXPECT_EQ(next(), "");

  // The patients are added to the beach hospital's own count and not to the one of the profile.
  Profile().FindHospital(kBeach)->PatientsDischarged += 10;
  EXPECT_TRUE(chain->CheckMissionsCompletion(false));
  const int cash = player.Amount(kCash);
  for (int press = 0; press < 2; ++press) chain->CompleteMissionClaim("PG001");
  player.Frames(2);
  EXPECT_EQ(player.Amount(kCash), cash + 2000);

  // Each mission is left to run out of time, after 240 and 480 minutes. It then waits in a failed
  // state, and the dismissal is what lets the next one in.
  for (const auto& [id, minutes] : {std::pair("PG002", 240), {"PG003", 480}}) {
    ASSERT_EQ(next(), id);
    PassMinutes(minutes);
    chain->CheckMissionsCompletion(false);
    EXPECT_TRUE(chain->IsMissionInState(id, ProgressiveMissionStates::FailedWaitDismiss));
    chain->FailMissionClaim(id);
  }
  // PG004 is known as the upcoming mission but is not activated yet, so the chain stops here and
  // does not jump over it.
  EXPECT_EQ(next(), "");
  EXPECT_EQ(chain->GetNextUpcomingProgressMissionId(kBeach), "PG004");
}

class Disasters : public testing::Test {
 protected:
  // Both helpers look up the current object at each call, because a restart in the middle of a
  // test can replace the manager.
  static DisasterManager& Manager() { return *DisasterManager::Instance(); }
  static DisasterState State() { return Profile().GetDisasterState(kMain, "D001")->status; }

  void Begin() {
    ASSERT_EQ(State(), DisasterState::WaitingForReputation);
    // Equal sums leave a balance of 0. The one point added next brings the collected total to
    // 3400, and that starts the disaster although the balance is only 1: what was earned counts,
    // not what is left.
    Profile().ReputationData.currency_collected = Profile().ReputationData.currency_spent = 3399;
    ReputationHandler::UpdateReputation(1, true, "Test", "Test");
    player.WaitFor([] { return State() == DisasterState::InPreparation; }, "the reputation to count", 1);
    EXPECT_TRUE(Manager().HasDisasterPopUpInQueue());
    // Two minutes outlast the preparation, but the state changes only when a frame runs.
    PassMinutes(2);
    player.Frames(1);
    ASSERT_EQ(State(), DisasterState::Active);
  }

  Journey player{StartingPoint::LateGame};
};

TEST_F(Disasters, ClaimingEveryMissionWinsItAndStartsTheCooldown) {
  Begin();
  // The check has to come first, since it is what turns the work done into a progress of 1 that
  // can be claimed.
  const auto claim = [] {
    Manager().CheckDisasterMissionCompletion();
    EXPECT_EQ(Manager().GetCurrentDisasterMissionProgress(kMain), 1);
    // A second press must not claim the next mission.
    for (int press = 0; press < 2; ++press) Manager().FinishCurrentDisasterMission(kMain);
  };
  Profile().PatientsDischarged += 10;
  claim();
  // As if a newer version asked for more reputation.
  Profile().ReputationData.currency_collected = 3399;
  // A disaster that is already active stays so, even when the reputation is below what started it.
  Manager().RefreshDisasterState(kMain);
  ASSERT_EQ(State(), DisasterState::Active);
  const auto donation = Manager().GetCurrentDisasterMission(kMain)->GetMissionDataEntriesData();
  Story().TriggerCallToActionMethod(CallToActionType::Donation, false, donation->objectiveid, donation, true);
  claim();
  // The surgery counts because it carries the id of the disaster's third mission.
  Operate("D001_3", "BoneFix");
  claim();
  EXPECT_EQ(State(), DisasterState::WaitingForReward);

  Manager().FinishCurrentDisaster(kMain);
  // Refreshing another hospital must leave the result of this one untouched.
  Manager().RefreshDisasterState(kBeach);
  EXPECT_EQ(State(), DisasterState::CompletedSuccesfully);
  Manager().RefreshDisasterState(kMain);
  player.Frames(1);
  EXPECT_FALSE(Profile().GetDisasterState(kMain, "D002"));
  // The next disaster has no state at all until the cooldown of 120 minutes is over and a frame
  // has run.
  PassMinutes(120);
  player.Frames(1);
  EXPECT_TRUE(Profile().GetDisasterState(kMain, "D002"));
}

TEST_F(Disasters, ALostOneAsksForItsPopUpAgainAfterARestart) {
  Begin();
  // The duration is given in hours, hence the factor of 60.
  PassMinutes(60 * Design().DisasterConfigDataMap.At("D001")->duration);
  player.Frames(1);
  ASSERT_EQ(State(), DisasterState::WaitingForFailureConfirmation);
  player.Restart();
  // The manager can be absent for a while during the restart, so the condition checks for it
  // before asking it anything.
  player.WaitFor([] { return DisasterManager::Instance() && Manager().HasDisasterPopUpInQueue(); }, "the queue", 90);
  player.WaitFor([this] { return !player.IsBusy(); }, "the hospital");
  Manager().CheckForDisasterInQueuePopUp(kMain);
  player.WaitFor([this] { return std::ranges::count(player.PopUps(), "DisasterFailPopUp") == 1; }, "the pop-up");
  // Once the pop-up has been shown, a refresh must not queue it a second time. Finishing then
  // confirms the failure.
  Manager().RefreshDisasterState(kMain);
  EXPECT_FALSE(Manager().HasDisasterPopUpInQueue());
  Manager().FinishCurrentDisaster(kMain);
  EXPECT_EQ(State(), DisasterState::CompletedWithFailure);
}

}  // namespace
}  // namespace game
