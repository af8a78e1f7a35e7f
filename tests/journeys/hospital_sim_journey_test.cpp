#include "game/app_core/time/time_manager.h"
#include "game/content_data/rows/all_rows.h"
#include "game/hospital_sim/boosts/game_boost_status.h"
#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_sim/boosts/perks_helper.h"
#include "game/hospital_sim/clock/hospital_simulation_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/flow/hospital_flow_manager.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/grid/hospital_floor_manager.h"
#include "game/hospital_sim/rooms/cash_generator_room.h"
#include "game/hospital_sim/rooms/daily_grind_room.h"
#include "game/hospital_sim/rooms/expansion_floor_room.h"
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/rooms/department_ui_config.h"
#include "game/profile/profile_manager.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/store/consumables/consumable_manager.h"
#include "providers/local/backend/local_backend.h"
#include "support/journey.h"
#include "support/shortcuts.h"

namespace game {
namespace {

using namespace testing_support;

const std::string kMain = "MAIN_HOSPITAL";
constexpr int kReception = 201;
constexpr int kOperatingRoom = 202;
constexpr int kWard = 203;
constexpr int kBreakRoom = 303;

Ref<DepartmentGridLogic> Grid() { return ActiveHospital()->gridLogic; }
HospitalFlowParameters& Flow() { return *HospitalFlowManager::FlowManager(kMain); }
ProfileStaffData& Staff(const std::string& type) { return *Profile().GetStaffProfileDataByType(type); }
int Discharged() { return Profile().FindHospital(kMain)->PatientsDischarged; }
int Cash(const Player& player) { return player.Amount("SoftCurrency"); }

void Pass(Player& player, double seconds) {
  player.Skip(seconds);
  player.Wait(0.3f);
}

void LookAt(Player& player, int room) {
  Grid()->ZoomToTargetRoom(Room(room)->TapAreaPosition());
  player.Wait(0.8f);
}

void TapRoom(Player& player, int room) {
  LookAt(player, room);
  player.Tap(SideOf(player, *Room(room)));
  player.Wait(0.5f);
}

void Build(Player& player, DepartmentType type, int room) {
  ASSERT_TRUE(ActiveHospital()->SetSelectionState(type));
  player.Wait(0.8f);
  TapRoom(player, room);
  player.Tap("BuildAccept");
  player.Wait(1);
}

TEST(HospitalSimulation, BuildsOneRoomAndCancelsAnother) {
  Journey player(StartingPoint::TutorialDone);
  const int cash = Cash(player);
  Build(player, DepartmentType::WARD, 204);
  EXPECT_EQ(Cash(player), cash - 2000);
  EXPECT_EQ(Room(204)->state, DepartmentState::OnConstruction);
  EXPECT_EQ(Flow().TotalBeds, 4);
  Pass(player, 61);
  EXPECT_EQ(Room(204)->GetLastDiagnosticWarning(), RoomDiagnosticWarning::StaffEmpty);
  EXPECT_EQ(Flow().TotalBeds, 8);

  Room(kWard)->container->UpgradeRoom(false);
  Grid()->CancelCurrentDepartmentProcess();
  player.Tap("Stop work");
  player.Wait(1);
  EXPECT_EQ(Cash(player), cash - 2000 - 600 + 300);
  EXPECT_EQ(Room(kWard)->currentLevel, 1);
  EXPECT_EQ(Flow().TotalBeds, 8);
}

TEST(HospitalSimulation, ACancelledWideRoomGivesBackItsSlotsAndHalfItsPrice) {
  Journey player(StartingPoint::LateGame);
  const int cash = Cash(player);
  Build(player, DepartmentType::EMERGENCY_ROOM, 403);
  EXPECT_EQ(Room(404)->departmentType, DepartmentType::EMPTY);
  Grid()->CancelCurrentDepartmentProcess();
  player.Tap("Stop work");
  player.Wait(1);
  EXPECT_EQ(Cash(player), cash - 8'000);
  EXPECT_EQ(player.Amount("MAIN_EMERGENCY_ROOM_1"), 0);
  for (const int room : {403, 404}) EXPECT_EQ(Room(room)->departmentType, DepartmentType::COVERED);
  EXPECT_TRUE(ActiveHospital()->IsConstructionAvailable(true));
}

TEST(HospitalSimulation, EachOfTwoNewRoomsKeepsItsOwnTimeAndPrice) {
  Journey player(StartingPoint::TutorialDone);
  SetBalance(player, "SoftCurrency", 50'000);
  ConsumableManager::Instance()->OnConsumableReceived(ConsumableType::BuilderConsumable, 1);
  constexpr int kSecond = 204;
  constexpr int kThird = 304;
  Build(player, DepartmentType::WARD, kSecond);
  const float seconds = Room(kSecond)->GetCurrentProcessTotalTime();
  Build(player, DepartmentType::WARD, kThird);
  ReopenHospital(player);
  EXPECT_EQ(Room(kSecond)->GetCurrentProcessTotalTime(), seconds);
  EXPECT_GT(Room(kThird)->GetCurrentProcessTotalTime(), seconds);

  const auto refund = [&](int room) {
    const int cash = Cash(player);
    TapRoom(player, room);
    player.Tap("RoomCancel");
    player.Tap("Stop work");
    player.Wait(1);
    return Cash(player) - cash;
  };
  const float thirdSeconds = Room(kThird)->GetCurrentProcessTotalTime();
  EXPECT_EQ(refund(kSecond), 1000);
  EXPECT_EQ(player.Amount("MAIN_WARD_2"), 1);
  EXPECT_EQ(player.Amount("MAIN_WARD_3"), 0);
  EXPECT_EQ(Room(kThird)->GetCurrentProcessTotalTime(), thirdSeconds);
  EXPECT_EQ(refund(kThird), 3500);
  EXPECT_EQ(player.Amount("MAIN_WARD_2"), 0);
}

TEST(HospitalSimulation, PatientsBecomeCashUntilThePoolOrTheBedsAreFull) {
  Journey player(StartingPoint::TutorialDone);
  Pass(player, 1000);
  const int cash = Cash(player);
  const int discharged = Discharged();
  EXPECT_EQ(discharged, 45) << "one for each cycle that the pool holds";
  ReopenHospital(player);
  LookAt(player, kOperatingRoom);
  player.Tap("RoomCollect");
  player.Wait(0.3f);
  EXPECT_TRUE(player.Sees("+1,800"));
  EXPECT_EQ(Cash(player), cash + 1800);

  Room(kWard)->RemoveStaff();
  Pass(player, 300);
  EXPECT_EQ(Flow().OccupiedBeds, 4);
  EXPECT_EQ(Room(kOperatingRoom)->GetLastDiagnosticWarning(), RoomDiagnosticWarning::Capacity);
  EXPECT_EQ(Room(kOperatingRoom)->GetCurrentResourceGenerated(), 160);
  using enum RoomDiagnosticWarning;
  EXPECT_THAT(PatientPathHelper::GetPatientPathWarnings(kMain),
              testing::ElementsAre(Capacity, PatientCapacity, StaffEmpty));

  ASSERT_TRUE(Room(kWard)->externalAddCharacterToRoom(Staff("Auxiliary_Tess").StaffID));
  Pass(player, 17);
  EXPECT_EQ(Discharged(), discharged + 1);
  EXPECT_EQ(Room(kOperatingRoom)->GetCurrentResourceGenerated(), 200) << "the waiting patient is booked once";
  EXPECT_EQ(Room(kOperatingRoom)->state, DepartmentState::Working);
}

TEST(HospitalSimulation, CashKeepsTheBonusOfTheStaffWhoEarnedIt) {
  Journey player(StartingPoint::TutorialDone);
  const auto room = Room(kOperatingRoom);
  room->currentStaffSkillBonusFactor = 0.0625f;
  player.Skip(30);
  player.WaitFor([&] { return room->GetCurrentResourceGenerated() > 0; }, "the first treatment");
  EXPECT_EQ(room->GetCurrentResourceGenerated(), 43) << "40, and 2.5 rounded away from zero";
  room->RemoveStaff();
  room->refreshCurrentStaffStatsBonusFactor();
  EXPECT_EQ(room->GetCurrentResourceGenerated(), 43);
  const int cash = Cash(player);
  for (int taps = 0; taps < 2; ++taps) room->OnCollectCashButtonClick(false);
  player.Wait(0.3f);
  EXPECT_EQ(Cash(player), cash + 43);
  EXPECT_EQ(room->GetCurrentResourceGenerated(), 0);

  // Neither a stranger leaving nor a member who works elsewhere joining changes anything.
  player.AllowError("from a department it wasnt there");
  player.AllowError("already works in");
  Room(kReception)->RemoveStaffToDepartment(Staff("Surgeon_Hugo").StaffID);
  EXPECT_EQ(Room(kReception)->currentStaffEfficiency, 100);
  EXPECT_FALSE(room->AddCharacterToRoom(Staff("Nurse_Barry").StaffID));
  EXPECT_EQ(room->currentStaffEfficiency, 0);
}

TEST(HospitalSimulation, ACycleKeepsTheBonusOfThoseWhomItExhausts) {
  Journey player(StartingPoint::LateGame);
  const auto pharmacy = Room(301);
  pharmacy->ClearCollectedCash();
  pharmacy->currentStaffSkillBonusFactor = 0.25f;
  Staff("Nurse_Ingrid").EnergyCurrentFloat = 0.1f;
  player.WaitFor([&] { return pharmacy->CurrentCharacterNumber() == 0; }, "the end of her strength", 60);
  EXPECT_EQ(pharmacy->GetCurrentResourceGenerated(), 125);
}

TEST(HospitalSimulation, ATillReadsFullOnceItHoldsNoMoreCash) {
  Journey player(StartingPoint::TutorialDone);
  const auto theatre = Room(kOperatingRoom);
  theatre->currentStaffSkillBonusFactor = 0.5f;
  Pass(player, 700);
  EXPECT_EQ(theatre->GetCurrentResourceGenerated(), 1800);
  EXPECT_EQ(theatre->state, DepartmentState::Working);
  EXPECT_TRUE(player.Sees("Till full"));
}

TEST(HospitalSimulation, AFullTillHasRoomAgainAfterAnUpgrade) {
  Journey player(StartingPoint::TutorialDone);
  Pass(player, 1000);
  EXPECT_TRUE(player.Sees("Till full"));
  Room(kOperatingRoom)->Upgrade();
  Pass(player, 31);
  EXPECT_EQ(Room(kOperatingRoom)->currentLevel, 2);
  EXPECT_TRUE(player.CanTap("RoomCollect"));
  EXPECT_FALSE(player.Sees("Till full"));
}

TEST(HospitalSimulation, ClearingTheTillOfAnEmptiedRoomLeavesNeitherCashNorATimer) {
  Journey player(StartingPoint::TutorialDone);
  const auto room = Room(kOperatingRoom);
  player.Skip(30);
  player.WaitFor([&] { return room->GetCurrentResourceGenerated() > 0; }, "the first treatment");
  ActiveHospital()->ToggleEditMode();
  room->RemoveStaff();
  ActiveHospital()->ToggleEditMode();
  player.Wait(0.3f);
  ASSERT_GT(room->GetCurrentResourceGenerated(), 0);

  room->ClearCollectedCash();
  EXPECT_EQ(room->GetCurrentResourceGenerated(), 0);
  EXPECT_FALSE(room->roomBehaviour->canDoCollectClick());
  EXPECT_FALSE(room->uiConfig->roomUiCycleGroup->IsActiveSelf());
}

TEST(HospitalSimulation, TiredStaffRestFasterWithABoost) {
  Journey player(StartingPoint::TutorialDone);
  Room(kOperatingRoom)->ClearCollectedCash();
  ProfileStaffData& hugo = Staff("Surgeon_Hugo");
  hugo.EnergyCurrentFloat = 2;
  Pass(player, 200);
  EXPECT_EQ(Room(kOperatingRoom)->GetLastDiagnosticWarning(), RoomDiagnosticWarning::StaffEnergy);

  ASSERT_TRUE(Room(kBreakRoom)->externalAddCharacterToRoom(hugo.StaffID));
  EXPECT_EQ(Room(kOperatingRoom)->GetLastDiagnosticWarning(), RoomDiagnosticWarning::StaffEmpty);
  Pass(player, 40);
  ActiveHospital()->staffEnergyRegenerator->doUpdateStaffEnergy();
  EXPECT_EQ(hugo.EnergyCurrentFloat, 20);
  ASSERT_TRUE(GameBoostsManager::Instance()->StartGameBoost("BRK01", 1));
  Pass(player, 20);
  EXPECT_EQ(hugo.EnergyCurrentFloat, 40);

  Room(kBreakRoom)->RemoveStaff();
  Pass(player, 60);
  ActiveHospital()->staffEnergyRegenerator->doUpdateStaffEnergy();
  EXPECT_EQ(hugo.EnergyCurrentFloat, 44) << "idle staff recover slowly";
}

TEST(HospitalSimulation, ABoostOutlastsARestartAndWaitsForItsClaim) {
  Journey player(StartingPoint::TutorialDone);
  const auto offer = GameBoostsManager::Instance()->GetGameBoostById("PAT01", 1);
  EXPECT_FALSE(offer->IsValid());
  ASSERT_TRUE(GameBoostsManager::Instance()->StartGameBoost("PAT01", 1));
  EXPECT_TRUE(offer->IsValid());
  Profile().ProfileGameBoostsStatus.push_back(
      std::make_shared<ProfileGameBoostStatus>(ProfileGameBoostStatus{.boostId = "GONE"}));
  player.AllowError("Unable to fetch info from boostId[GONE]");

  ReopenHospital(player, 60);
  EXPECT_FALSE(GameBoostsManager::Instance()->IsAnyBoostCompletedButNotClaimed());
  EXPECT_FLOAT_EQ(Room(kReception)->roomBehaviour->CycleInSecsMultiplier(), 0.8f);
  EXPECT_FLOAT_EQ(Room(kWard)->roomBehaviour->CycleInSecsMultiplier(), 1);
  Pass(player, 900);
  player.Wait(0.6f);
  EXPECT_FLOAT_EQ(Room(kReception)->roomBehaviour->CycleInSecsMultiplier(), 1);
  EXPECT_TRUE(GameBoostsManager::Instance()->IsGameBoostCompleted("PAT01"));
}

TEST(HospitalSimulation, ARushedUpgradeOpensAPerkThatLowersPrices) {
  Journey player(StartingPoint::TutorialDone);
  TapRoom(player, kReception);
  Room(kReception)->container->UpgradeRoom(false);
  EXPECT_EQ(Room(kReception)->CurrentCharacterNumber(), 0);
  EXPECT_EQ(Flow().TotalPatients, 0);
  Grid()->OnFinishUpgradeConfirmed();
  EXPECT_EQ(Room(kReception)->profileDepartmentData->Level, 2);
  EXPECT_EQ(Flow().TotalPatients, 5);

  Room(kReception)->container->UpgradeRoom(true);
  Pass(player, 61);
  EXPECT_EQ(Room(kReception)->profileDepartmentData->PerkLevel, 1);
  EXPECT_EQ(Flow().TotalPatients, 5);
  int price = 0;
  CurrencyTypes currency{};
  DepartmentsHelper::GetDepartmentCost(DepartmentType::WARD, 1, kMain, price, currency);
  EXPECT_EQ(price, 1900);
  const int cash = Cash(player);
  Build(player, DepartmentType::WARD, 204);
  EXPECT_EQ(Cash(player), cash - price);
  EXPECT_EQ(PerksHelper::GetPerkBonus(GamePerks::LowerDepartmentBuildCost, "BEACH_HOSPITAL"), 0);
}

TEST(HospitalSimulation, WorksThatEndWhileTheGameIsClosedCountOnce) {
  Journey player(StartingPoint::TutorialDone);
  Room(kWard)->container->UpgradeRoom(false);
  player.Wait(0.2f);
  ReopenHospital(player, 9 * 3600);
  EXPECT_EQ(Room(kWard)->currentLevel, 2);
  EXPECT_EQ(Flow().TotalBeds, 6);
  EXPECT_EQ(Flow().OccupiedBeds, 6);
  EXPECT_TRUE(Room(kOperatingRoom)->uiConfig->roomUiActiveGroup->IsActiveSelf());

  Build(player, DepartmentType::OPERATING_ROOM, 204);
  ReopenHospital(player, 3600);
  EXPECT_EQ(Room(204)->GetLastDiagnosticWarning(), RoomDiagnosticWarning::StaffEmpty);
  EXPECT_TRUE(ActiveHospital()->IsConstructionAvailable(true));
}

TEST(HospitalSimulation, ATreatmentThatWaitsForABedGoesOnAfterANightAway) {
  Journey player(StartingPoint::TutorialDone);
  const int tess = Staff("Auxiliary_Tess").StaffID;
  Room(kWard)->RemoveStaff();
  player.WaitFor([&] { return Flow().OccupiedBeds == 4 && Room(kOperatingRoom)->roomBehaviour->CanBeRushed(); },
                 "a treatment with every bed taken", 300);
  // The treatment began before the five hours that are replayed.
  ReopenHospital(player, 8 * 3600);
  ASSERT_EQ(Room(kOperatingRoom)->GetLastDiagnosticWarning(), RoomDiagnosticWarning::Capacity);

  ASSERT_TRUE(Room(kWard)->externalAddCharacterToRoom(tess));
  Pass(player, 17);
  EXPECT_EQ(Room(kOperatingRoom)->state, DepartmentState::Working);
  EXPECT_EQ(Room(kReception)->state, DepartmentState::Working) << "It was full, too.";
}

TEST(HospitalSimulation, ARoomBeingUpgradedTakesNoStaff) {
  Journey player(StartingPoint::TutorialDone);
  Room(kBreakRoom)->container->UpgradeRoom(false);
  const ProfileStaffData& hugo = Staff("Surgeon_Hugo");
  EXPECT_FALSE(Profile().canAddStaffToDepartment(Room(kBreakRoom)->profileDepartmentData));
  player.AllowError("Can't add character");
  EXPECT_FALSE(Room(kBreakRoom)->externalAddCharacterToRoom(hugo.StaffID));
  EXPECT_EQ(Room(kBreakRoom)->state, DepartmentState::Upgrading);
  EXPECT_TRUE(Room(kOperatingRoom)->IsStaffAssignedToDepartment(hugo.StaffID));
}

TEST(HospitalSimulation, StaffWhomAnOlderSaveHasInARoomBeingUpgradedLeaveIt) {
  Journey player(StartingPoint::LateGame);
  constexpr int kExaminationRoom = 204;
  const std::vector<int> team{Staff("Doctor_Amara").StaffID, Staff("Doctor_Felix").StaffID};
  Room(kExaminationRoom)->container->UpgradeRoom(false);
  Room(kExaminationRoom)->profileDepartmentData->StaffData = team;
  ReopenHospital(player);
  EXPECT_EQ(Room(kExaminationRoom)->state, DepartmentState::Upgrading);
  for (const int id : team) EXPECT_FALSE(ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(id));
}

TEST(HospitalSimulation, TheClockReplaysAtMostFiveHoursInLongThenShortSteps) {
  Journey player(StartingPoint::TutorialDone);
  const auto clock = HospitalSimulationManager::Instance();
  const DateTime now = TimeManager::Now();
  int steps = 0;
  int fastSteps = 0;
  Tracked listener;
  HospitalSimulationManager::OnSimulationUpdateEvent().Add(&listener, [&](DateTime, bool isFast) {
    ++steps;
    fastSteps += isFast;
  });
  const std::tuple<double, int, int> cases[] = {
      {-60, 0, 0}, {0.1, 0, 0}, {0.2, 1, 0}, {2.55, 7, 7}, {90'000, 18'008, 18'008}};
  for (const auto& [secondsAway, expectedSteps, expectedFast] : cases) {
    steps = fastSteps = 0;
    Profile().SaveHospitalSimulationTime(now.AddSeconds(-secondsAway));
    clock->IsInitialized = false;
    clock->Init();
    clock->AdvanceTo(now);
    EXPECT_EQ(steps, expectedSteps) << secondsAway;
    EXPECT_EQ(fastSteps, expectedFast) << secondsAway;
  }
}

TEST(HospitalSimulation, ANewFloorKeepsItsWideRoomOverARestart) {
  Journey player(StartingPoint::LateGame);
  const int cash = Cash(player);
  ASSERT_TRUE(HospitalFloorManager::Instance()->AddExpansionFloor(true, true));
  player.Wait(0.5f);
  EXPECT_EQ(Room(501)->state, DepartmentState::WaitingApproval);
  EXPECT_EQ(Room(kWard)->departmentType, DepartmentType::WARD);
  Room(501)->roomBehaviour.As<ExpansionFloorRoom>()->OnAcceptBuildingExpansionFloor();
  Pass(player, 181);
  EXPECT_EQ(Cash(player), cash - 10'000);
  EXPECT_TRUE(ActiveHospital()->IsConstructionAvailable(true));

  Build(player, DepartmentType::EMERGENCY_ROOM, 503);
  ReopenHospital(player, 3600);
  EXPECT_EQ(Grid()->HospitalFloorCount(), 5);
  EXPECT_EQ(Room(503)->departmentType, DepartmentType::EMERGENCY_ROOM);
  EXPECT_EQ(Room(504)->departmentType, DepartmentType::EMPTY);
}

TEST(HospitalSimulation, ACompletedFloorThatStillHoldsItsSiteIsDiscarded) {
  Journey player(StartingPoint::TutorialDone);
  for (int floor = 0; floor < 2; ++floor) {
    Profile().CreateNewHospitalExpansionFloor(kMain);
    Profile().FinishHospitalFloorExpansion(kMain);
  }
  ProfileManager::Instance()->CreateNewDepartmentEntry(kMain, 602, DepartmentType::EMPTY);
  player.AllowError("Expansion floor not valid [6]");
  ReopenHospital(player);
  EXPECT_EQ(Grid()->HospitalFloorCount(), 5);
  EXPECT_EQ(Room(kWard)->departmentType, DepartmentType::WARD);
}

TEST(HospitalSimulation, AStaffedGrindRoomRaisesAMissionAndWaitsForIt) {
  Journey player(StartingPoint::LateGame);
  const auto state = [] { return Room(401)->roomBehaviour.As<DailyGrindRoom>()->State(); };
  ASSERT_EQ(state(), GrindRoomState::Cycling);
  const float energy = Staff("Nurse_Grace").EnergyCurrentFloat;
  Pass(player, 601);
  EXPECT_EQ(state(), GrindRoomState::WaitMissionToFinsh);
  EXPECT_EQ(Staff("Nurse_Grace").EnergyCurrentFloat, energy - 10);
  ReopenHospital(player);
  EXPECT_EQ(state(), GrindRoomState::WaitMissionToFinsh);
  EXPECT_EQ(Profile().ListGrindMissions.size(), 1u);

  // What the profile holds if the game is killed in the frame in which the mission comes.
  Profile().GrindState.Set("401", GrindRoomState::GenerateMission);
  ReopenHospital(player);
  EXPECT_EQ(state(), GrindRoomState::WaitMissionToFinsh);
}

TEST(HospitalSimulation, TheResearchRoomFollowsItsResearchOverARestart) {
  Journey player(StartingPoint::LateGame);
  constexpr int kLaboratory = 402;
  for (const char* good : {"Research_Bloodbag", "Research_Stethoscope", "Research_Vaccine"})
    SetBalance(player, good, 9);
  const auto node = [] { return ResearchNodeManager::Instance()->researchNodeStatus.At("008.001"); };
  const auto record = [&] { return ResearchNodeManager::ProcessingResearch().At(node()->id); };
  ResearchNodeManager::ProcessingResearch().Set(
      node()->id, std::make_shared<ProfileResearchNodeData>(node()->id, ResearchNodeStates::InList));
  record()->staffIds[0] = Staff("Nurse_Daksha").StaffID;
  ASSERT_TRUE(ResearchNodeManager::Instance()->StartResearchNode(*record()));
  GameBoostsManager::Instance()->StartGameBoost(node()->researchNodeData->boostid, node()->Level(), node());
  player.Wait(3);
  EXPECT_EQ(Room(kLaboratory)->state, DepartmentState::Working);

  // Looking at the room's information recalculates its cycle, which must not lose the research's start.
  ReopenHospital(player, 30);
  TapRoom(player, kLaboratory);
  player.Tap("RoomInfo");
  player.Wait(1);
  player.ExpectTidyScreen();
  const auto boost = GameBoostsManager::Instance()->GetFirstActiveGameBoost(true);
  EXPECT_NEAR(Room(kLaboratory)->roomBehaviour->CycleLeftTimeSecs(), boost->timeRemaining().TotalSeconds(), 1);
  player.Tap("AcceptButton");

  // The research outlasts an upgrade of its room.
  player.Tap("RoomUpgrade");
  player.Until("UpgradeConfirmationPopUp");
  player.Wait(1);
  player.Tap("AcceptButton");
  Room(kLaboratory)->StopRoomUpgrading();
  player.Wait(1);
  EXPECT_EQ(Room(kLaboratory)->currentLevel, 2);
  EXPECT_NEAR(Room(kLaboratory)->roomBehaviour->CycleLeftTimeSecs(), boost->timeRemaining().TotalSeconds(), 1);

  Pass(player, boost->timeRemaining().TotalSeconds() + 1);
  player.Wait(1);
  EXPECT_EQ(Room(kLaboratory)->GetLastDiagnosticWarning(), RoomDiagnosticWarning::RunningResearch);
  EXPECT_EQ(Room(kLaboratory)->CurrentCharacterNumber(), 1);
  ASSERT_TRUE(ResearchNodeManager::Instance()->ClaimResearchNode(*record()));
  EXPECT_EQ(Room(kLaboratory)->CurrentCharacterNumber(), 0);
}

}  // namespace
}  // namespace game
