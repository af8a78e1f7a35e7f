// Assigning, training, hiring and transferring staff, played in a grown hospital.

#include "engine/graphics/screen.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/staffing/department_edit_staff_logic.h"
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"
#include "game/hospital_sim/staffing/used_staff_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/rooms/department_ui_config.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/hospital_records.h"
#include "game/profile/records/staff_records.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/staff/collection/staff_collection_scene_model.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/staff/slots/staff_slot_controller.h"
#include "game/staff/transfers/staff_transfer_helper.h"
#include "game/staff/tray/staff_tray_manager.h"
#include "game/tutorial/highlights/button_highlight_controller.h"
#include "game/tutorial/highlights/highlight_manager.h"
#include "providers/local/backend/local_backend.h"
#include "support/journey.h"
#include "support/navigator.h"
#include "support/shortcuts.h"

namespace game {
namespace {

using testing::ElementsAre;
using namespace testing_support;

std::shared_ptr<ProfileStaffData> Staff(const char* type) { return StaffHelper::GetProfileStaffData(type); }

int RoomOf(const char* type) {
  const auto room = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(Staff(type)->StaffID);
  return room ? room->RoomNumber : 0;
}

// The staff types of the cards that a list shows, in its order.
std::vector<std::string> Listed(const char* screen) {
  std::vector<std::string> types;
  for (const auto& entry : FindObject(screen)->FindDescendant("_contentAnchor")->Children()) {
    if (entry->IsActiveSelf() && StaffHelper::GetStaffData(entry->name)) types.push_back(entry->name);
  }
  return types;
}

bool Glows(const ReachableButton& button) {
  return std::ranges::any_of(button.object->GetComponentsInChildren<ButtonHighlightController>(),
                             [](const auto& each) { return each->highlightObject->IsActiveInHierarchy(); });
}

class StaffJourney : public testing::Test {
 protected:
  void TapFreeSlotOf(DepartmentType department) {
    for (const auto& slot : FindObjectsOfType<StaffSlotController>()) {
      const bool isFree = slot->State == StaffSlotController::SlotState::Available;
      if (!isFree || !slot->EditLogic || slot->EditLogic->departmentObjectLogic->departmentType != department) continue;
      player.Tap(player.PointOf(slot->object));
      return player.Wait(1);
    }
    FAIL() << "No free slot";
  }

  void OpenHiring() {
    screens.Open("HudMap", "WorldMap");
    screens.Open("MapHiring", "HRScene");
  }

  void OpenDetails(const char* type) {
    screens.GoHome();
    screens.Press("HudMenu");
    screens.Open("HudStaff", "StaffCollectionScene");
    if (Staff(type)->InHospitalId != "MAIN_HOSPITAL") screens.Open("NextHospital", "StaffCollectionScene");
    screens.Press(type);
    screens.Await("StaffInfoScene");
  }

  void OpenTransferPanel() {
    player.Tap("TransferStaff");
    player.Until("StaffTransferPanelScene");
    player.Wait(0.5f);
  }

  void StartTransfer(std::vector<std::string> names) {
    player.Tap("NewTransfer");
    player.Until("StaffTransferScene");
    for (const std::string& name : names) {
      player.Tap("Add");
      player.Wait(0.5f);
      player.Tap(name + "/SlotButton");
    }
    player.ExpectTidyScreen();
    player.Tap("ConfirmTransfer");
    player.Until("WorldMap");
  }

  testing_support::Journey player{StartingPoint::LateGame};
  testing_support::Navigator screens{player};
};

TEST_F(StaffJourney, TheTrayOffersThoseWhoFitAndRefusesTheTired) {
  Staff("Doctor_Felix")->updateEnergy(-1000);
  player.Tap("HudEdit");
  player.Wait(1);
  TapFreeSlotOf(DepartmentType::EXAMINATION_ROOM);
  // The idle doctor comes before the working ones, however tired.
  EXPECT_THAT(Listed("StaffTray"), ElementsAre("Doctor_Felix", "Doctor_Noor", "Doctor_Amara"));

  player.Tap("Doctor_Felix/SlotButton");
  player.Until("NotEnoughStaminaPopUpScene");
  player.Wait(0.5f);
  player.ExpectTidyScreen();
  player.Tap("Accept");
  player.Until("HospitalMainView");
  EXPECT_EQ(RoomOf("Doctor_Felix"), 0);

  player.Back();
  EXPECT_FALSE(StaffTrayManager::Instance()->IsTrayShown());
  Staff("Doctor_Felix")->updateEnergy(1000);
  TapFreeSlotOf(DepartmentType::EXAMINATION_ROOM);
  player.Tap("Doctor_Felix/SlotButton");
  EXPECT_EQ(RoomOf("Doctor_Felix"), 204);

  player.Tap(player.PointOf(Room(204)->uiConfig->editStaffLogic->staffSlots[1]->object));
  player.Wait(0.5f);
  player.Tap("RemoveStaff");
  EXPECT_EQ(RoomOf("Doctor_Felix"), 0);

  for (const char* doctor : {"Doctor_Felix", "Doctor_Noor", "Doctor_Amara"})
    UsedStaffManager::Instance()->Add(Staff(doctor)->StaffID, StaffAssignationType::PassiveMission, "task");
  TapFreeSlotOf(DepartmentType::EXAMINATION_ROOM);
  EXPECT_TRUE(player.Sees("Claim a finished job"));
}

TEST_F(StaffJourney, SomebodyWhoTiresWhileTheTrayIsOpenLeavesTheirRoomAndIsRefused) {
  Room(301)->profileDepartmentData->Level = Room(301)->currentLevel = 3;
  player.Tap("HudEdit");
  player.Wait(1);
  TapFreeSlotOf(DepartmentType::PHARMACY);
  Staff("Nurse_Ingrid")->EnergyCurrentFloat = 0.1f;
  player.WaitFor([] { return RoomOf("Nurse_Ingrid") == 0; }, "the end of her strength", 60);
  EXPECT_EQ(Room(301)->uiConfig->editStaffLogic->staffSlots[0]->State, StaffSlotController::SlotState::Available);
  player.Tap("Nurse_Ingrid/SlotButton");
  player.Until("NotEnoughStaminaPopUpScene");
}

TEST_F(StaffJourney, TheTrayAndTheCollectionOpenWithTheEnergyRegainedMeanwhile) {
  const auto felix = Staff("Doctor_Felix");
  const auto tireAndRest = [&] {
    felix->updateEnergy(-1000);
    ActiveHospital()->staffEnergyRegenerator->onStaffUnassignedFromTask(felix);
    player.Skip(3600);
    screens.GoHome();
  };
  tireAndRest();
  player.Tap("HudEdit");
  player.Wait(1);
  TapFreeSlotOf(DepartmentType::EXAMINATION_ROOM);
  EXPECT_TRUE(felix->isAtFullEnergy());
  screens.GoHome();

  tireAndRest();
  player.Tap("HudMenu");
  player.Tap("HudStaff");
  player.Until("StaffCollectionScene");
  EXPECT_TRUE(felix->isAtFullEnergy());
}

TEST_F(StaffJourney, EveryGlowThatLeadsToASlotCanBeFollowed) {
  for (const char* type : {"Auxiliary_Tess", "Paramedic_James", "Doctor_Amara", "Nurse_Ingrid"})
    StaffHelper::RemoveFromDepartment(Staff(type)->StaffID);
  Staff("Nurse_Barry")->updateEnergy(-50);
  const auto highlights = HighlightManager::Instance();
  for (const auto& [mission, row] : Design().HighlightDataMap) {
    if (!row->highlightsequence.front().starts_with("StaffSlot")) continue;
    MissionManager::Instance()->missionStatus.At(mission)->missionState = MissionStates::InList;
    highlights->RequestHighlightSequence(mission, 0);
    player.Tap("HudEdit");
    for (size_t taps = 0; taps < row->highlightsequence.size(); ++taps) {
      player.Wait(1);
      const auto glowing = Where(InspectInterface().buttons, Glows);
      ASSERT_FALSE(glowing.empty()) << mission << " waits for " << highlights->NextHighlightID();
      player.Tap(Vec2(glowing[0].tapPoint.x, Screen::Size().y - glowing[0].tapPoint.y));
    }
    EXPECT_EQ(highlights->NextHighlightID(), "") << mission;
    player.Tap("HudEdit");
    player.Wait(1);
  }
}

TEST_F(StaffJourney, ASlotOfIntensiveCareWarnsOfAMemberWhoIsTooTired) {
  player.Tap("HudEdit");
  player.Wait(1);
  const auto card = Room(401)->uiConfig->editStaffLogic->staffSlots[0]->GetStaffInfoCard();
  EXPECT_TRUE(card->HasEnoughEnergyToBeAssigned());
  Staff("Nurse_Grace")->updateEnergy(-1000);
  player.Wait(1.5f);
  EXPECT_FALSE(card->HasEnoughEnergyToBeAssigned());
}

TEST_F(StaffJourney, TheRoofIsBackInSightWhenTheTrayCloses) {
  Room(101)->RemoveStaff();
  player.Tap("HudEdit");
  player.Wait(1);
  const auto sign = ActiveHospital()->object->FindDescendant("Sign");
  const float height = player.PointOf(sign).y;
  TapFreeSlotOf(DepartmentType::EXAMINATION_ROOM);
  EXPECT_EQ(player.PointOf(sign).y, height) << "The view stays where the slot can be seen";
  player.Tap("CloseTray");
  player.Wait(1);
  TapFreeSlotOf(DepartmentType::AMBULANCE_DEPT);
  player.Wait(1);
  EXPECT_LT(player.PointOf(sign).y, 0) << "The camera has brought the slot above the tray";
  player.Tap("CloseTray");
  player.Wait(2);
  EXPECT_GT(player.PointOf(sign).y, 56) << "It must not stay behind the counters";
}

TEST_F(StaffJourney, TheTrayWaitsBeneathTheRevealOfARecruitBoughtFromIt) {
  player.Tap("HudEdit");
  player.Wait(1);
  TapFreeSlotOf(DepartmentType::EXAMINATION_ROOM);
  const auto owned = Profile().StaffOwned.size();
  for (int boxes = 0; boxes < 20 && Profile().StaffOwned.size() == owned; ++boxes) {
    player.Tap("1,000");
    player.Tap("AcceptButton");
    player.Until("GachaScene");
    player.Tap("OpenBox");
    player.Wait(5);
    EXPECT_FALSE(player.CanTap("CloseTray"));
    player.Back();
    player.Until("HospitalMainView");
    player.Wait(0.5f);
  }
  Ref<StaffSlotController> recruit;
  ASSERT_GT(Profile().StaffOwned.size(), owned);
  EXPECT_TRUE(StaffTrayManager::Instance()->TryGetStaffSlot(Profile().StaffOwned.back()->StaffTypeID, recruit));
  player.Tap("Doctor_Felix/SlotButton");
  EXPECT_EQ(RoomOf("Doctor_Felix"), 204);

  TapFreeSlotOf(DepartmentType::BREAK_ROOM);
  EXPECT_TRUE(player.Sees("who are tired"));
  player.Tap("TrayRecruit");
  player.Until("StoreScene");
  player.Wait(1);
  EXPECT_FALSE(StaffTrayManager::Instance()->IsTrayShown());
  player.Back();
  player.Until("HospitalMainView");
  player.Tap("HudEdit");
}

TEST_F(StaffJourney, TheCollectionFiltersSortsAndKeepsBothForAnotherHospital) {
  player.Tap("HudMenu");
  player.Tap("HudStaff");
  player.Until("StaffCollectionScene");
  player.Tap("TabSurgeon");
  player.Tap("SortButton");
  player.Tap("SortByEnergy");
  player.Wait(0.5f);
  // The specialist is in every tab, and comes last for not being owned.
  EXPECT_THAT(Listed("StaffCollectionScene"),
              ElementsAre("Surgeon_Sirona", "Surgeon_DrMiles", "Surgeon_Hugo", "Specialist_Alder"));
  player.Tap("SortByEnergy");
  EXPECT_THAT(Listed("StaffCollectionScene"),
              ElementsAre("Specialist_Alder", "Surgeon_Hugo", "Surgeon_DrMiles", "Surgeon_Sirona"));

  Staff("Surgeon_Sirona")->updateEnergy(-130);
  player.Wait(3.5f);
  EXPECT_THAT(Listed("StaffCollectionScene"),
              ElementsAre("Surgeon_Sirona", "Specialist_Alder", "Surgeon_Hugo", "Surgeon_DrMiles"));

  for (const char* sort : {"SortByRarity", "SortByStats"}) {
    player.Tap(sort);
    EXPECT_THAT(Listed("StaffCollectionScene"),
                ElementsAre("Specialist_Alder", "Surgeon_Sirona", "Surgeon_DrMiles", "Surgeon_Hugo"));
  }
  player.Tap("SortByOwned");
  EXPECT_THAT(Listed("StaffCollectionScene"),
              ElementsAre("Surgeon_DrMiles", "Surgeon_Hugo", "Surgeon_Sirona", "Specialist_Alder"));
  player.Tap("SortByRarity");

  player.Tap("SortButton");
  player.Tap("NextHospital");
  player.Wait(0.5f);
  player.ExpectTidyScreen();
  EXPECT_THAT(Listed("StaffCollectionScene"), ElementsAre("Specialist_Alder", "Surgeon_Marlow"));
  player.Tap("PreviousHospital");
  player.Tap("TabNurse");
  player.Wait(0.5f);
  player.Tap("Nurse_Barry/StaffDetailsButton");
  player.Until("StaffInfoScene");
}

TEST_F(StaffJourney, TheDetailsTakeNoTapBeforeTheyAreShown) {
  for (int frames = 0; frames < 4; ++frames) {
    screens.GoHome();
    screens.Press("HudMenu");
    screens.Open("HudStaff", "StaffCollectionScene");
    const Vec2 back = player.PointOf(FindObject("StaffCollectionScene")->FindDescendant("BackButton"));
    player.Tap("TabNurse");
    player.Wait(0.5f);
    for (const Vec2& point :
         {player.PointOf(FindObject("StaffCollectionScene")->FindDescendant("Nurse_Barry")), back}) {
      player.Press(point);
      player.Release();
      player.Frames(frames);
    }
    player.Wait(1);
  }
}

TEST_F(StaffJourney, TrainingIsPaidForOnceALevelUpToTheTop) {
  SetBalance(player, "Dedication", 125);
  OpenDetails("Nurse_Daksha");
  player.ExpectTidyScreen();
  EXPECT_FALSE(player.CanTap("TrainSkill"));
  const auto staff = Staff("Nurse_Daksha");
  const int cash = player.Amount("SoftCurrency");

  player.Tap("TrainDedication");
  player.Wait(0.3f);
  EXPECT_EQ(player.Amount("SoftCurrency"), cash - 200);
  EXPECT_EQ(player.Amount("Dedication"), 110);
  EXPECT_EQ(staff->EnergyMaximumFloat, 110);
  EXPECT_EQ(staff->EnergyCurrentFloat, 100);

  for (int level = 2; level <= 5; ++level) player.Tap("TrainDedication");
  player.Wait(1.5f);
  player.ExpectTidyScreen();
  EXPECT_EQ(staff->Dedication, 120);
  EXPECT_FALSE(player.CanTap("TrainDedication"));
  EXPECT_EQ(Profile().TrainingUsed, 5);
}

TEST_F(StaffJourney, NoSecondLevelIsTrainedBeforeTheFirstIsAnswered) {
  SetBalance(player, "Skill", 100);
  OpenDetails("Nurse_Daksha");
  player.Service("backend", "silent");
  player.Tap("TrainSkill");
  player.Tap("TrainSkill");
  EXPECT_EQ(Staff("Nurse_Daksha")->getCurrentLevelForTrainingStat(TrainingItemTypes::Skill), 1);
}

TEST_F(StaffJourney, WithCashShortTrainingLeadsToTheTopUp) {
  SetBalance(player, "Skill", 100);
  SetBalance(player, "Empathy", 0);
  SetBalance(player, "SoftCurrency", 50);
  OpenDetails("Nurse_Daksha");
  player.Tap("TrainSkill");
  player.Until("TopUpPopUp");
  EXPECT_EQ(Staff("Nurse_Daksha")->getCurrentLevelForTrainingStat(TrainingItemTypes::Skill), 0);
  // The other stats know of the new cash too.
  EXPECT_FALSE(player.CanTap("GetEmpathyPoints"));
  player.Tap("AcceptButton");
  player.Wait(1);
  EXPECT_TRUE(player.CanTap("GetEmpathyPoints"));
}

TEST_F(StaffJourney, NoCashIsOfferedForALevelWhosePointsAreShort) {
  SetBalance(player, "Skill", 20);
  SetBalance(player, "SoftCurrency", 300);
  OpenDetails("Nurse_Daksha");
  player.Tap("TrainSkill");
  player.Wait(3);
  EXPECT_FALSE(player.CanTap("TrainSkill"));
  player.ExpectTidyScreen();
  OpenDetails("Nurse_Daksha");
  EXPECT_FALSE(player.CanTap("TrainSkill"));
}

TEST_F(StaffJourney, PointsBoughtWithTheLastCashLeaveTheTrainButton) {
  SetBalance(player, "Skill", 0);
  OpenDetails("Nurse_Daksha");
  player.Tap("GetSkillPoints");
  player.Until("StoreScene");
  SetBalance(player, "Skill", 100);
  SetBalance(player, "SoftCurrency", 50);
  player.Back();
  player.Until("StaffInfoScene");
  player.Tap("TrainSkill");
  player.Until("TopUpPopUp");
}

TEST_F(StaffJourney, AScreenBeneathKnowsWhatWasTrainedOverIt) {
  SetBalance(player, "Skill", 100);
  OpenDetails("Nurse_Daksha");
  Scenes().AddSceneAsync(std::make_shared<StaffMoreInfoSceneModel>(Staff("Nurse_Daksha")->StaffID, ActiveHospital()));
  player.Wait(2);
  player.Tap("TrainSkill");
  player.Wait(2);
  player.Back();
  player.Wait(2);
  const int cash = player.Amount("SoftCurrency");
  player.Tap("TrainSkill");
  player.Wait(1);
  EXPECT_EQ(player.Amount("SoftCurrency"), cash - 600);
}

TEST_F(StaffJourney, AnEnergyItemIsUsedUpAndThenOffered) {
  SetBalance(player, "EnergySilver", 1);
  const auto staff = Staff("Nurse_Daksha");
  staff->updateEnergy(-80);
  OpenDetails("Nurse_Daksha");
  player.Tap("UseEnergySilver");
  player.Wait(0.4f);
  EXPECT_EQ(staff->EnergyCurrentFloat, 70);
  EXPECT_EQ(player.Amount("EnergySilver"), 0);
  SetBalance(player, "EnergyGold", 1);
  player.Tap("UseEnergyGold");
  player.Wait(0.4f);
  EXPECT_TRUE(staff->isAtFullEnergy());
  EXPECT_EQ(player.Amount("EnergyGold"), 0);
  player.Tap("BuyEnergySilver");
  player.Until("StoreOfferPopUp");
  player.Wait(0.5f);
}

TEST_F(StaffJourney, ABreakIsTakenInTheMembersOwnHospital) {
  // Reception is room 201 in both hospitals.
  ASSERT_EQ(RoomOf("Nurse_Kai"), 201);
  Staff("Nurse_Kai")->updateEnergy(-50);
  OpenDetails("Nurse_Kai");
  player.Tap("SendToBreakRoom");
  EXPECT_EQ(RoomOf("Nurse_Kai"), 401);
  EXPECT_EQ(RoomOf("Nurse_Barry"), 201);
  EXPECT_TRUE(player.Sees("Break"));
}

TEST_F(StaffJourney, AFullBreakRoomTakesNobodyOffDuty) {
  for (const char* type : {"Doctor_Felix", "Paramedic_Rosa", "Surgeon_DrMiles", "Nurse_Barry"}) {
    Staff(type)->updateEnergy(-50);
    OpenDetails(type);
    player.Tap("SendToBreakRoom");
    player.Wait(0.5f);
    if (player.Top() == "StaffInfoScene") continue;
    player.ExpectTidyScreen();
    player.Tap("AcceptButton");
    player.Until("StaffInfoScene");
  }
  EXPECT_EQ(RoomOf("Nurse_Barry"), 201);
}

TEST_F(StaffJourney, AnApplicantWonFromABoxLeavesTheList) {
  OpenHiring();
  player.Tap("TabAll");
  player.Wait(0.3f);
  const auto applicants = Listed("HRScene").size();
  const auto owned = Profile().StaffOwned.size();
  for (int boxes = 0; boxes < 10 && Profile().StaffOwned.size() == owned; ++boxes) {
    player.Tap("HiringOffer");
    player.Tap("ConfirmPurchase");
    player.Until("GachaScene");
    player.Tap("OpenBox");
    player.Wait(6);
    player.Back();
    player.Until("HRScene");
  }
  EXPECT_EQ(Listed("HRScene").size(), applicants - 1);
  EXPECT_TRUE(player.Sees(std::to_string(player.Amount("CvCurrency"))));
}

TEST_F(StaffJourney, ATransferThatIsTooDearIsConfirmedAfterTheStore) {
  SetBalance(player, "SoftCurrency", 10);
  player.Tap("HudMap");
  player.Until("WorldMap");
  OpenTransferPanel();
  player.Tap("NewTransfer");
  player.Until("StaffTransferScene");
  player.Tap("Add");
  player.Wait(0.5f);
  player.Tap("Surgeon_Sirona/SlotButton");
  EXPECT_FALSE(player.CanTap("ConfirmTransfer"));
  player.Tap("GetMoreCash");
  player.Until("StoreScene");
  player.Wait(0.5f);
  EXPECT_TRUE(player.CanTap("BarCash"));
  SetBalance(player, "SoftCurrency", 5000);
  player.Back();
  player.Until("StaffTransferScene");
  player.Tap("ConfirmTransfer");
  player.Until("WorldMap");
  EXPECT_TRUE(StaffHelper::IsBusy(*Staff("Surgeon_Sirona")));
}

TEST_F(StaffJourney, AHireJoinsTheChosenHospital) {
  OpenHiring();
  player.ExpectTidyScreen();
  EXPECT_THAT(Listed("HRScene"), ElementsAre("Doctor_Ewan", "Doctor_Elias"));
  player.Tap("TabAll");
  player.Wait(0.3f);
  player.Tap("Doctor_Elias/HireCard");
  player.Until("HR_HiringPopUp");
  player.Tap("CloseButton");
  player.Until("HRScene");
  EXPECT_FALSE(player.CanTap("BarBeds"));
  player.Tap("Doctor_Elias/HireCard");
  player.Until("HR_HiringPopUp");
  player.Tap("BEACH_HOSPITAL");
  player.Wait(0.5f);
  player.ExpectTidyScreen();
  player.Tap("Hire");
  player.Until("GachaScene");
  player.Wait(4);
  EXPECT_EQ(player.Amount("CvCurrency"), 160);
  EXPECT_EQ(Staff("Doctor_Elias")->InHospitalId, "BEACH_HOSPITAL");
  EXPECT_THAT(Listed("HRScene"), testing::Not(testing::Contains("Doctor_Elias")));
}

TEST_F(StaffJourney, TransferredStaffArriveByWaitingOrByRushing) {
  player.Tap("HudMap");
  player.Until("WorldMap");
  const int cash = player.Amount("SoftCurrency");
  OpenTransferPanel();
  StartTransfer({"Surgeon_Sirona", "Nurse_Daksha"});
  EXPECT_EQ(player.Amount("SoftCurrency"), cash - 1200) << "Everyday staff fly free";
  EXPECT_TRUE(FindObject("AirplaneMainToSecond"));
  EXPECT_FALSE(FindObject("AirplaneSecondToMain"));

  player.Skip(20 * 60);
  player.WaitFor([] { return bool(FindObject("TransferArrived")); }, "the badge");
  EXPECT_TRUE(StaffHelper::IsBusy(*Staff("Surgeon_Sirona")));
  OpenTransferPanel();
  StartTransfer({"Surgeon_DrMiles"});

  OpenTransferPanel();
  player.ExpectTidyScreen();
  player.Tap("ClaimTransfer");
  EXPECT_EQ(Staff("Surgeon_Sirona")->InHospitalId, "BEACH_HOSPITAL");
  EXPECT_FALSE(StaffHelper::IsBusy(*Staff("Surgeon_Sirona")));
  EXPECT_TRUE(FindObject("AirplaneMainToSecond"));

  const int gems = player.Amount("HardCurrency");
  player.Tap("RushTransfer");
  player.Until("RushStaffTransferPopUp");
  player.Wait(0.5f);
  player.ExpectTidyScreen();
  player.Tap("Accept");
  player.Until("StaffTransferPanelScene");
  EXPECT_EQ(player.Amount("HardCurrency"), gems - 1);
  EXPECT_EQ(Staff("Surgeon_DrMiles")->InHospitalId, "BEACH_HOSPITAL");
  EXPECT_FALSE(FindObject("AirplaneMainToSecond"));
  EXPECT_EQ(Profile().StaffTransferedAmount, 2);

  // The map leads back to the hospital, not to the transfer screen.
  player.Tap("CloseButton");
  player.Until("WorldMap");
  player.Back();
  player.Until("HospitalMainView");
}

TEST_F(StaffJourney, AStudyIsOpenToBothHospitalsButToNobodyInTheAir) {
  SetBalance(player, "Research_Stethoscope", 10);
  const auto openStudy = [&] {
    screens.Open("HudResearch", "MedicalResearchScene");
    screens.Open("Topic008", "MedicalResearchTreeScene");
    screens.Open("008.001", "MedicalResearchTreeDetailScene");
  };
  openStudy();
  player.Tap("Add");
  player.Wait(0.6f);
  EXPECT_THAT(Listed("StaffTray"), testing::Contains("Nurse_Kai"));
  EXPECT_FALSE(player.CanTap("TrayBuy"));
  player.Tap("Nurse_Daksha/SlotButton");
  EXPECT_TRUE(player.CanTap("ResearchStart"));
  screens.GoHome();

  player.Tap("HudMap");
  player.Until("WorldMap");
  OpenTransferPanel();
  StartTransfer({"Nurse_Daksha"});
  screens.GoHome();
  openStudy();
  EXPECT_FALSE(player.CanTap("ResearchStart"));
}

TEST_F(StaffJourney, ARushIsFreeInTheFrameInWhichTheStaffArrive) {
  player.Tap("HudMap");
  player.Until("WorldMap");
  OpenTransferPanel();
  StartTransfer({"Nurse_Daksha"});
  OpenTransferPanel();
  player.Tap("RushTransfer");
  player.Until("RushStaffTransferPopUp");
  player.Wait(1);

  const int gems = player.Amount("HardCurrency");
  const DateTime arrival = StaffTransferHelper::GetActiveStaffTransfers(true).front()->GetArrivalTime();
  TapAt(player, arrival, "Accept");
  player.Wait(1);
  EXPECT_EQ(player.Amount("HardCurrency"), gems);
  player.Tap("ClaimTransfer");
  EXPECT_EQ(Staff("Nurse_Daksha")->InHospitalId, "BEACH_HOSPITAL");
}

TEST_F(StaffJourney, ARushThatIsTooDearOpensTheStore) {
  SetBalance(player, "HardCurrency", 0);
  player.Tap("HudMap");
  player.Until("WorldMap");
  OpenTransferPanel();
  StartTransfer({"Surgeon_Sirona"});
  OpenTransferPanel();
  player.Tap("RushTransfer");
  player.Tap("GetMore");
  player.Until("StoreScene");
  EXPECT_EQ(player.Amount("HardCurrency"), 0);
  EXPECT_TRUE(StaffHelper::IsBusy(*Staff("Surgeon_Sirona")));
}

}  // namespace
}  // namespace game
