/*
 * Checks how the profile is brought into line with the inventory the backend holds. Each case
 * plants a disagreement between the two, runs the repair from ProfileData and reads the profile
 * again. The staff list and the skins follow the balances, unless saving is off.
 */
#include "game/backend_bridge/consistency/profile_data.h"
#include "game/backend_bridge/started_game.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

using testing::ElementsAre;
using Repair = StartedGame;

TEST_F(Repair, TheInventoryDecidesTheStaffAndThoseWhoStayKeepTheirPlaces) {
  player.AllowError("Removing staff");
  const std::vector<std::string> types = Design().StaffConfigurationDataMap.Keys();
  // One type per pass fixes the numbering: types 0, 1 and 2 get StaffIDs 1, 2 and 3, one member
  // each although the balance is 2.
  for (int i = 0; i < 3; ++i) {
    SetBalance(types.at(i), 2);
    ProfileData::CheckForStaff();
  }
  auto mission = std::make_shared<ProfileActiveMissionData>();
  mission->staffIds = {2, 3};
  Profile().HiddenMissions.push_back(mission);
  auto department = std::make_shared<ProfileDepartmentData>();
  department->StaffData = {1, 2};
  Profile().DepartmentsOwned.push_back(department);

  // Type 1 loses its item, so member 2 has to go; type 3 gains one and takes the fresh id 4, not
  // the freed 2.
  SetBalance(types.at(1), 0);
  SetBalance(types.at(3), 1);
  ProfileData::CheckForStaff();
  ProfileData::CheckStaffUniqueness();
  player.Frames();

  std::vector<std::pair<int, std::string>> staff;
  for (const auto& member : Profile().StaffOwned) staff.emplace_back(member->StaffID, member->StaffTypeID);
  EXPECT_THAT(staff, ElementsAre(std::pair(1, types[0]), std::pair(3, types[2]), std::pair(4, types[3])));
  // A mission keeps its slots, so the removed id becomes kNoStaff; a department's list shrinks
  // instead.
  EXPECT_THAT(mission->staffIds, ElementsAre(kNoStaff, 3));
  EXPECT_THAT(department->StaffData, ElementsAre(1));
  EXPECT_EQ(player.Amount(types[0]), 1);
}

TEST_F(Repair, AnotherUsersInventoryIsLeftAlone) {
  const std::string type = Design().StaffConfigurationDataMap.Keys().front();
  Profile().AddNewStaff(type, 1, 1, 1, Design().getDefaultHospitalId());
  // With ProfileSave off, the repair must keep this member although the test gave its type no
  // balance.
  ProfileManager::Instance()->ProfileSave = false;
  ProfileData::HandleInconsistencies();
  EXPECT_TRUE(Profile().hasStaffProfileDataByType(type));
}

TEST_F(Repair, OldTrainingCardsBecomePointsAndSkinsComeOneAtATime) {
  Profile().TrainingItemMap = {{"OldSkillCard", 3}, {"Unknown", 9}};
  const std::vector<std::string> skins = Design().SkinDepartmentDataMap.Keys();
  Profile().OwnedDepartmentSkins = {{skins.at(0), 1}};
  SetBalance(skins.at(1), 1);
  SetBalance(skins.at(2), 1);

  ProfileData::HandleInconsistencies();
  // Skin 0 has no item and goes. Skins 1 and 2 both have one, but a pass adds a single skin.
  EXPECT_THAT(Profile().OwnedDepartmentSkins.Keys(), ElementsAre(skins[1]));
  ProfileData::HandleInconsistencies();
  EXPECT_THAT(Profile().OwnedDepartmentSkins.Keys(), ElementsAre(skins[1], skins[2]));
  player.Frames();
  EXPECT_EQ(player.Amount("Skill"), 15);
}

}  // namespace
}  // namespace game
