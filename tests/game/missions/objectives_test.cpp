/*
 * These tests check how a mission objective is measured and judged. They change the profile
 * directly and then ask MissionManager or StatisticManager for a number, a verdict, the fitness of
 * a staff slot or the screen behind a mission button. A verdict builds on earlier ones, because
 * the running state of an objective is handed back in with the next call; a plain reading takes
 * only a family, an id, a hospital and, for some, extra parameters. Several tests are tables whose
 * expected numbers rest on the chosen StartingPoint, so a change to that starting state shifts
 * them.
 */
#include "game/missions/statistics/statistic_manager.h"
#include "game/missions/statistics/statistics.h"
#include "missions_fixture.h"

namespace game {
namespace {

using Family = ObjectiveFamily;

// One objective of the mission "M", with its running state.
struct Objective {
  // Asking is a step and not a pure question: checkCompletition writes baseline, progress and
  // askedForSave back into this object. The number and order of the calls therefore matter.
  bool IsMet() {
    return MissionManager::Instance()->checkCompletition("M", kMain, family, id, type, direction, amount, baseline,
                                                         progress, askedForSave);
  }

  // Tests name only the fields that they change. Designated initializers must follow the order of
  // declaration, so moving a field here can stop the tests from compiling.
  Family family = Family::Statistics;
  std::string id = "PatientsDischarged";
  ObjectiveAmountType type = ObjectiveAmountType::Local;
  ObjectiveAmountDirection direction = ObjectiveAmountDirection::Up;
  int amount = 1;
  // A local objective counts from this value, so 12 discharged patients over a baseline of 10 are
  // a progress of 2.
  int baseline = 0;
  int progress = 0;
  bool askedForSave = false;
};

TEST(Objectives, ALocalObjectiveKeepsItsProgressWhenTheValueFallsBack) {
  Journey player(StartingPoint::TutorialDone);
  Objective objective{.amount = 5, .baseline = 10};
  Profile().PatientsDischarged = 12;
  EXPECT_FALSE(objective.IsMet());
  EXPECT_FALSE(objective.askedForSave);
  // The value falls below the baseline of 10. The 2 already earned are kept, the baseline moves to
  // 8 - 2 = 6, and a save is asked for because that shift would otherwise be lost.
  Profile().PatientsDischarged = 8;
  EXPECT_FALSE(objective.IsMet());
  EXPECT_EQ(std::tuple(objective.progress, objective.baseline, objective.askedForSave), std::tuple(2, 6, true));
  // Counted from the new baseline, 11 - 6 = 5 reaches the amount. From the old one it would be
  // only 1.
  Profile().PatientsDischarged = 11;
  EXPECT_TRUE(objective.IsMet());

  // With the baseline at 0, a global objective that points down is met at or below its amount: 4
  // is still too many, while 3 itself is enough.
  Objective downwards{.type = ObjectiveAmountType::Global, .direction = ObjectiveAmountDirection::Down, .amount = 3};
  for (const auto& [value, met] : {std::pair(4, false), {3, true}, {2, true}}) {
    Profile().PatientsDischarged = value;
    EXPECT_EQ(downwards.IsMet(), met) << value;
  }
}

TEST(Objectives, OnlyASurgeryWonForTheMissionCounts) {
  Journey player(StartingPoint::TutorialDone);
  Objective objective{.family = Family::SurgeriesSucceed, .id = "Polyp"};
  // A win for another mission raises the baseline from 0 to 1, so it is absorbed there and does
  // not become progress. The failed surgery for "M" then adds nothing, and the first win for "M"
  // meets the amount of 1.
  Operate("Another", "Polyp", false);
  EXPECT_FALSE(objective.IsMet());
  EXPECT_EQ(objective.baseline, 1);
  Operate("M", "Polyp", true);
  EXPECT_FALSE(objective.IsMet());
  Operate("M", "Polyp", false);
  EXPECT_TRUE(objective.IsMet());
}

TEST(Objectives, ReadersMeasureTheHospitalsAndTheStory) {
  Journey player(StartingPoint::LateGame);
  struct Case {
    Family family;
    const char* id;
    int expected;
  };
  // The meaning of the id depends on the family: a room type, a staff role, a mission state or the
  // name of a special check. A reading can also be -1, as for CLEAN_ROOM, so callers can't take 0
  // as the lowest result.
  const Case cases[] = {
      {Family::Departments, "WARD", 3},  // The beach twin counts.
      {Family::Departments, "EXPANSION_FLOOR", Profile().GetExtraFloorsAmount(kMain)},
      {Family::DepartmentsLogic, "CashLimiter", 3},
      {Family::DepartmentsUpgraded, "EXAMINATION_ROOM", 3},
      {Family::DepartmentsUpgraded, "CLEAN_ROOM", -1},
      {Family::DepartmentsFilled, "BREAK_ROOM", 0},
      {Family::HospitalStatistics, "totalbeds", 4 + 6},
      {Family::Staff, "PARAMEDIC", 2},
      {Family::Special, "ParaJamesInAmbRoom", 1},
      {Family::Special, "DocSironaInOpRoom", 0},
      {Family::Conditions, "SucceedLastOperation", 0},
      {Family::Statistics, "SeasonsCompleted", 1},
      {Family::Statistics, "PassiveMissionsCompleted", 3},
      {Family::MissionStates, "InList", 1},        // The missions beside the story are ignored.
      {Family::AllMissionStates, "Completed", 0},  // Passive missions have no such state.
      {Family::Donation, "SoftCurrency", 0},
  };
  for (const Case& each : cases) {
    EXPECT_EQ(MissionManager::getDataValue(each.family, each.id, kMain), each.expected)
        << EnumName(each.family) << " " << each.id;
  }
  // The same question gives 1 for the main hospital and 0 when no hospital is named.
  EXPECT_EQ(MissionManager::getDataValue(Family::MissionStates, "InList", ""), 0);
  EXPECT_EQ(MissionManager::getDataValue(Family::Multiparameter, "StaffInRoom", kMain, {"DOCTOR", "MRI"}), 1);

  // Locking the beach hospital removes its ward, so the count drops from 3 to 2 although the
  // question names the main hospital.
  Profile().FindHospital("BEACH_HOSPITAL")->HospitalLocked = true;
  EXPECT_EQ(MissionManager::getDataValue(Family::Departments, "WARD", kMain), 2);

  // A parameter that can't be read gives 0 together with an error, which has to be allowed before
  // the call.
  player.AllowError("bad configuration");
  EXPECT_EQ(MissionManager::getDataValue(Family::Multiparameter, "StaffLevelReached", kMain, {"Skill", "1", "?"}), 0);
}

// Each change is judged by comparing a snapshot of all statistics before it with one after it, so
// a statistic that moves without being expected fails the test too. The cases share one profile
// and their effects add up, so their order matters to the checks after the loop.
TEST(Objectives, EachStatisticFollowsWhatItCountsAndNothingElse) {
  Journey player(StartingPoint::LateGame);
  using enum StatisticValues;
  // Walking the whole enum means that a newly added statistic is watched without touching this
  // test.
  const auto readAll = [] {
    std::map<StatisticValues, int> values;
    for (const auto type : EnumValues<StatisticValues>()) values[type] = StatisticManager::getIdValue(type, "");
    return values;
  };
  LocalProfileData& profile = Profile();
  // The explicit reference makes these helpers return the stored object, so the cases change the
  // profile itself. A lambda without it would return a copy.
  const auto item = [&](ConsumableType type) -> auto& { return *profile.GetConsumableDescriptor(type); };
  const auto room = [&](int number) -> auto& { return *profile.FindDepartment(kMain, number); };
  const auto operate = [&](bool failed, bool fromGrinding) {
    profile.addSurgeryData(std::make_shared<ProfileSurgeryData>(
        ProfileSurgeryData{.type = OperationTypes::Polyp, .failed = failed, .fromGrinding = fromGrinding}));
  };
  // Felix is filled up before the first snapshot. The later loss of 1 energy then takes exactly
  // one member out of StaffAtFullEnergy.
  const auto rest = profile.GetStaffProfileDataByType("Doctor_Felix");
  rest->updateEnergy(1000);
  // What happens, and how much each statistic then gains.
  const std::pair<std::function<void()>, std::map<StatisticValues, int>> cases[] = {
      {[&] { profile.SoftCurrencyData.currency_spent += 7; }, {{SoftCurrencySpent, 7}}},
      {[&] { ++profile.RushConstructions; }, {{RushConstructions, 1}}},
      {[&] { ++profile.RushUpgrades; }, {{RushUpgrades, 1}}},
      {[&] { ++profile.CashFromDepartments; }, {{CashFromDepartments, 1}}},
      {[&] { ++profile.RecruitPurchased; }, {{RecruitPurchased, 1}}},
      {[&] { ++profile.StaffRegenerated; }, {{RegenerateStaffFullEnergy, 1}}},
      {[&] { ++profile.StaffTransferedAmount; }, {{StaffTransfer, 1}}},
      {[&] { ++profile.TrainingUsed; }, {{TrainingUsed, 1}}},
      {[&] { ++profile.GrindMissionsCompleted; }, {{GrindMissionsCompleted, 1}, {TotalMissionsCompleted, 1}}},
      {[&] { ++profile.SecondaryMissionsCompleted; }, {{SecondaryMissionsCompleted, 1}, {TotalMissionsCompleted, 1}}},
      {[&] { Story().missionStatus.At("MI050")->missionState = MissionStates::Killed; },
       {{MissionsCompleted, 1}, {TotalMissionsCompleted, 1}}},
      {[&] { item(ConsumableType::EnergyGold).collected += 3; },
       {{ItemEnergyGoldCollected, 3}, {EnergyItemsCollected, 3}}},
      {[&] { ++item(ConsumableType::EnergyGold).spent; }, {{ItemEnergyGoldSpent, 1}, {EnergyItemsSpent, 1}}},
      {[&] { ++item(ConsumableType::Hypothermy).collected; }, {{ItemHypothermyCollected, 1}}},
      {[&] { operate(false, true); }, {{TotalOperations, 1}, {TotalOperationsGrind, 1}, {TotalOperationsSucceed, 1}}},
      {[&] { operate(true, false); }, {{TotalOperations, 1}, {TotalOperationsNotGrind, 1}, {FailedOperations, 1}}},
      {[&] { ++room(203).InternalNumber; }, {{UsedBeds, 1}}},
      {[&] { ++room(203).Level; }, {{TotalUpgrades, 1}, {TotalBeds, 2}}},
      {[&] { room(301).Efficiency += 2 * static_cast<int>(profile.DepartmentsOwned.size()); },
       {{AverageEfficiency, 2}}},
      {[&] { room(301).StaffData.clear(); }, {{TotalDepartmentsFilled, -1}, {EmptyDepartments, 1}}},
      {[&] { room(302).ConstructionStartTime = 1; }, {{TotalDepartments, -1}, {TotalConstructionDepartments, 1}}},
      {[&] { rest->updateEnergy(-1); }, {{StaffAtFullEnergy, -1}}},
      {[&] { profile.AddNewStaff("Doctor_Elias", 0, 0, 0, kMain); }, {{TotalStaff, 1}, {StaffAtFullEnergy, 1}}},
  };
  // The efficiency case adds twice the number of owned departments to a single room, which raises
  // the average over all of them by exactly 2.
  for (const auto& [happen, expected] : cases) {
    const auto before = readAll();
    happen();
    std::map<StatisticValues, int> gains;
    for (const auto& [type, value] : readAll()) {
      // Only what moved is kept, so comparing the maps checks the size of the gains and the
      // absence of others at once.
      if (value != before.at(type)) gains[type] = value - before.at(type);
    }
    EXPECT_EQ(gains, expected) << EnumName(expected.begin()->first);
  }

  const auto values = readAll();
  // The snapshot was taken before this line, so two more items must show as a difference of 2.
  SetBalance(player, "Hypothermy", player.Amount("Hypothermy") + 2);
  EXPECT_EQ(StatisticManager::getIdValue(TotalItems, ""), values.at(TotalItems) + 2);
  EXPECT_EQ(values.at(SoftCurrencyAcquired), player.Amount(kCash));
  EXPECT_EQ(values.at(TotalWings), std::ssize(profile.HospitalsOwned));
  EXPECT_EQ(values.at(TotalDepartmentsBought), std::ssize(profile.DepartmentsOwned));
  EXPECT_EQ(values.at(EpisodesCompleted), profile.GetCurrentMissionContainerEpisode(kMain));
  // These numbers are left over from the cases above. One Polyp surgery was won while grinding and
  // a second one failed outside it, which gives 2 in total, 1 not from grinding, 1 won, and a last
  // operation that failed.
  const std::tuple<Family, const char*, int> byKind[] = {
      {Family::Surgeries, "Polyp", 2},         {Family::Surgeries, "Stitch", 0},
      {Family::SurgeriesNotGrind, "Polyp", 1}, {Family::SurgeriesSucceed, "Polyp", 1},
      {Family::DepartmentsBought, "MRI", 1},   {Family::Departments, "MRI", 0},
      {Family::StaffInBreakRoom, "NURSE", 0},  {Family::Conditions, "FailedLastOperation", 1},
      {Family::StaffTransfer, "", 1},          {Family::Narratives, "MI050", 0},
      {Family::ResearchTreeLevel, "008", 1},   {Family::ResearchPercent, "008", 0}};
  for (const auto& [family, id, expected] : byKind) {
    EXPECT_EQ(MissionManager::getDataValue(family, id, kMain), expected) << EnumName(family) << " " << id;
  }
}

TEST(Objectives, ASlotNeedsAMemberWithTheEnergyAndTheTraining) {
  Journey player(StartingPoint::TutorialDone);
  const auto nurse = Profile().GetStaffProfileDataByType("Nurse_Daksha");
  // Just the first slot is varied. The lists for energy, stat and level have one entry each, and
  // the DOCTOR slot stays empty even in the call that passes.
  const auto fits = [](int staffId, const std::string& stat, int level) {
    return MissionManager::hasStaffAndEnergy({staffId, kNoStaff, kNoStaff}, {"NURSE", "NONE", "DOCTOR"}, {4}, {stat},
                                             {level});
  };
  // The cost is 4, so exactly 4 is enough and 3.9 is not.
  nurse->EnergyCurrentFloat = 4;
  // With the stat "NONE" the level is ignored, which is why 9 does not matter here.
  EXPECT_TRUE(fits(nurse->StaffID, "NONE", 9));
  EXPECT_FALSE(fits(nurse->StaffID, "Skill", 3));
  // A slot that asks for a role can't be left empty, even without any demand on training.
  EXPECT_FALSE(fits(kNoStaff, "NONE", 0));
  nurse->EnergyCurrentFloat = 3.9f;
  EXPECT_FALSE(fits(nurse->StaffID, "NONE", 0));
}

TEST(Objectives, EachLeadsToWhereItIsWorkedOn) {
  Slots slots;
  using Call = CallToActionType;
  // The family alone does not decide the target: rows of Statistics lead to the operation, the
  // item shop or the mission list, depending on the id. Max is also a possible answer, so a caller
  // has to expect it.
  const std::tuple<Family, const char*, Call> cases[] = {
      {Family::Items, "EnergyNormal", Call::ItemShop},
      {Family::Special, "HasParaJames", Call::RecluitmentShop},
      {Family::Special, "Max", Call::Max},
      {Family::Statistics, "TotalOperationsGrind", Call::OperateScreen},
      {Family::Statistics, "ItemCampaignCollected", Call::ItemShop},
      {Family::HospitalStatistics, "ItemCampaignSpent", Call::Manage},
      {Family::Statistics, "SecondaryMissionsCompleted", Call::MissionStates},
      {Family::Statistics, "EnergyItemsCollected", Call::Max},
      {Family::DepartmentsFinish, "WARD", Call::Manage},
      {Family::Conditions, "FailedLastOperation", Call::Max},
  };
  for (const auto& [family, id, call] : cases) {
    EXPECT_EQ(MissionManager::getCallToActionType(family, id, ObjectiveAmountDirection::Up), call) << id;
  }
  // The direction counts as well. Collecting an item leads to the shop, while the same item with
  // the direction Down leads to the staff.
  EXPECT_EQ(MissionManager::getCallToActionType(Family::Items, "EnergyNormal", ObjectiveAmountDirection::Down),
            Call::StaffCollection);
}

}  // namespace
}  // namespace game
