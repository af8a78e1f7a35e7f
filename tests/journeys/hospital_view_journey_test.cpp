#include "engine/assets/localization.h"
#include "engine/audio/audio_source.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/ui/image.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/localization/localization_constants.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/grid/hospital_floor.h"
#include "game/hospital_sim/grid/hospital_floor_manager.h"
#include "game/hospital_sim/rooms/cash_limiter_room.h"
#include "game/hospital_view/adverts/billboard_ui_config.h"
#include "game/hospital_view/adverts/vending_machine_ui_config.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/perks/perk_scene_model.h"
#include "game/hospital_view/pop_ups/name_pop_ups.h"
#include "game/hospital_view/rooms/department_population_logic.h"
#include "game/hospital_view/rooms/department_ui_config.h"
#include "game/hospital_view/skins/skin_notifiers.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/store/consumables/consumable_manager.h"
#include "providers/local/backend/local_backend.h"
#include "support/journey.h"
#include "support/navigator.h"
#include "support/shortcuts.h"
#include "support/story.h"

namespace game {
namespace {

using namespace testing_support;

const std::string kMain = "MAIN_HOSPITAL";
const std::string kBeach = "BEACH_HOSPITAL";
constexpr int kOperatingRoom = 202;
constexpr int kWard = 203;

size_t Figures(int room) { return Room(room)->GetComponentsInChildren<StaffPopulationConfig>().size(); }

PicturePtr Picture(int room) {
  return Room(room)->PopulationLogicHandler()->GetComponentInChildren<SpriteRenderer>()->sprite;
}

void TapRoom(Player& player, int room) {
  player.Tap(SideOf(player, *Room(room)));
  player.Wait(0.5f);
}

void Expect(Journey& player, std::string_view screen) {
  player.Until(screen, 5);
  player.Wait(0.4f);
  // The backend may greet a return to the hospital with an offer.
  if (player.CanTap("BackendAction")) player.Tap("CloseButton");
  player.ExpectTidyScreen();
}

void Open(Journey& player, std::string_view button, std::string_view screen) {
  player.Tap(button);
  Expect(player, screen);
}

void Accept(Journey& player) { Open(player, "AcceptButton", "HospitalMainView"); }

void Rush(Journey& player) {
  Open(player, "RoomFinish", "RushConfirmationPopUp");
  Accept(player);
}

void Build(Journey& player, DepartmentType type, int room) {
  ASSERT_TRUE(ActiveHospital()->SetSelectionState(type));
  player.Wait(0.8f);
  TapRoom(player, room);
  Open(player, "BuildAccept", "HospitalMainView");
  player.Wait(1);
}

void ZoomOut(Player& player) {
  ActiveHospital()->gridLogic->ZoomToWholeHospital();
  player.Wait(1);
}

TEST(HospitalView, BuildsOneRoomAtATimeAndRushesIt) {
  Journey player(StartingPoint::TutorialDone);
  ASSERT_TRUE(ActiveHospital()->SetSelectionState(DepartmentType::WARD));
  player.Wait(0.8f);
  EXPECT_FALSE(ActiveHospital()->ToggleEditMode());
  TapRoom(player, 204);
  Open(player, "BuildAccept", "HospitalMainView");
  player.Wait(1);
  EXPECT_EQ(Room(204)->state, DepartmentState::OnConstruction);
  EXPECT_FALSE(Room(204)->GetComponentInChildren<DepartmentPopulationLogic>());

  EXPECT_FALSE(ActiveHospital()->SetSelectionState(DepartmentType::RECEPTION));
  Expect(player, "BaseSmallPopUp");
  player.Back();
  Expect(player, "HospitalMainView");

  const int gems = player.Amount("HardCurrency");
  Rush(player);
  EXPECT_EQ(player.Amount("HardCurrency"), gems - 2);
  EXPECT_TRUE(Room(204)->GetComponentInChildren<DepartmentPopulationLogic>());
  EXPECT_TRUE(ActiveHospital()->IsConstructionAvailable(true));
}

TEST(HospitalView, UpgradesARoomAndThenItsPerk) {
  Journey player(StartingPoint::TutorialDone);
  EXPECT_EQ(Figures(kOperatingRoom), 3u);
  const PicturePtr plain = Picture(kOperatingRoom);
  TapRoom(player, kOperatingRoom);
  Open(player, "RoomPerks", "PerkScene");
  EXPECT_FALSE(player.CanTap("BuyPerk"));
  Open(player, "CloseButton", "HospitalMainView");

  Open(player, "RoomUpgrade", "UpgradeConfirmationPopUp");
  Accept(player);
  EXPECT_EQ(Figures(kOperatingRoom), 0u);
  Open(player, "RoomInfo", "RoomInfo");
  EXPECT_TRUE(player.Sees("being upgraded"));
  Accept(player);
  Rush(player);
  EXPECT_TRUE(player.Sees("Level 2"));
  EXPECT_NE(Picture(kOperatingRoom), plain);

  Open(player, "RoomPerks", "PerkScene");
  Open(player, "NextPage", "PerkScene");
  player.Wait(0.5f);
  EXPECT_TRUE(player.Sees(Format(Translate(Localization::Constants().PerkLevelTitle), 2)));
  EXPECT_FALSE(player.CanTap("BuyPerk")) << "The levels are bought in turn";
  Open(player, "PreviousPage", "PerkScene");
  player.Wait(0.5f);
  Open(player, "BuyPerk", "HospitalMainView");
  Rush(player);
  Open(player, "RoomInfo", "RoomInfo");
  EXPECT_TRUE(player.Sees("Steady Hands"));
}

TEST(HospitalView, AFreeSeatLeadsToTheStaffEvenInAFullWard) {
  Journey player(StartingPoint::LateGame);
  const auto fillSeat = [&](int room, const char* seat, std::string member) {
    player.Tap(player.PointOf(Room(room)->object->FindDescendant(seat)));
    player.Wait(1);
    player.Tap(member + "/SlotButton");
    player.Wait(1);
    EXPECT_FALSE(Room(room)->object->FindDescendant(seat)->IsActiveSelf());
    player.Tap("HudEdit");
    player.Wait(1);
    ZoomOut(player);
  };
  const auto ward = Room(kWard);
  const int auxiliary = ward->profileDepartmentData->StaffData.at(0);
  while (ward->GetComponentInChildren<CashLimiterRoom>()->tryAddPacient()) {
  }
  StaffHelper::RemoveFromDepartment(auxiliary);
  player.Wait(2);
  fillSeat(kWard, "FreeSeat0", Profile().GetStaffProfileDataByID(auxiliary)->StaffTypeID);
  EXPECT_EQ(ward->CurrentCharacterNumber(), 1);
  fillSeat(204, "FreeSeat1", "Doctor_Felix");
  EXPECT_EQ(Room(204)->CurrentCharacterNumber(), 2);
}

TEST(HospitalView, AQuestionAboutWorksEndsWithThem) {
  Journey player(StartingPoint::LateGame);
  const int gems = player.Amount("HardCurrency");
  for (const auto& [room, button] : {std::pair(kWard, "RoomFinish"), {kOperatingRoom, "RoomCancel"}}) {
    Room(room)->container->UpgradeRoom(false);
    player.Tap(button);
    player.Wait(1);
    ASSERT_THAT(player.PopUps(), testing::SizeIs(1));
    player.Skip(Room(room)->container->GetCurrentProcessRemainingTime().TotalSeconds() - 2);
    player.WaitFor([&] { return Room(room)->currentLevel == 2; }, "the end of the works");
    EXPECT_THAT(player.PopUps(), testing::IsEmpty()) << button;
    ReachHospital(player);
  }
  EXPECT_EQ(player.Amount("HardCurrency"), gems);
}

TEST(HospitalView, ARushIsFreeInTheFrameInWhichTheWorksEnd) {
  Journey player(StartingPoint::LateGame);
  const int gems = player.Amount("HardCurrency");
  const auto ward = Room(kWard)->container;
  ward->UpgradeRoom(false);
  player.Tap("RoomFinish");
  player.Wait(1);
  TapAt(player, TimeManager::Now() + ward->GetCurrentProcessRemainingTime(), "AcceptButton");
  player.Wait(1);
  EXPECT_EQ(player.Amount("HardCurrency"), gems);
  EXPECT_EQ(Room(kWard)->currentLevel, 2);
}

TEST(HospitalView, TopsUpTheCashThatAnUpgradeLacks) {
  Journey player(StartingPoint::TutorialDone);
  SetBalance(player, "SoftCurrency", 1);
  const int gems = player.Amount("HardCurrency");
  TapRoom(player, kWard);
  Open(player, "RoomUpgrade", "UpgradeConfirmationPopUp");
  Open(player, "AcceptButton", "TopUpPopUp");
  Open(player, "AcceptButton", "UpgradeConfirmationPopUp");
  Accept(player);
  player.Wait(1);
  EXPECT_TRUE(ActiveHospital()->IsAnyRoomUpgrading());
  EXPECT_LT(player.Amount("HardCurrency"), gems);
}

TEST(HospitalView, MissingGemsLeadToTheStoreAndBack) {
  Journey player(StartingPoint::LateGame);
  SetBalance(player, "HardCurrency", 0);
  const auto visitStore = [&](std::string_view returnsTo) {
    Open(player, "GetMoreButton", "StoreScene");
    Open(player, "BackButton", returnsTo);
  };

  const auto ward = Room(kWard)->roomBehaviour.As<CashLimiterRoom>();
  player.WaitFor([&] { return ward->patientsInTreatment > 0; }, "a patient", 90);
  TapRoom(player, kWard);
  Open(player, "RoomBeds", "RoomBeds");
  visitStore("RoomBeds");
  Open(player, "CloseButton", "HospitalMainView");

  auto& costs = Design().DepartmentUpgradeCosts;
  for (const std::string& item : std::vector(costs.Keys())) {
    const auto inGems = std::make_shared<DepartmentCosts>();
    inGems->Upgrades = inGems->Perks = std::vector<PriceAmount>(3, {"HardCurrency", 40});
    costs.Set(item, inGems);
  }
  if (!player.CanTap("RoomUpgrade")) TapRoom(player, kWard);
  Open(player, "RoomUpgrade", "UpgradeConfirmationPopUp");
  visitStore("UpgradeConfirmationPopUp");
  Open(player, "CloseButton", "HospitalMainView");

  Room(kWard)->profileDepartmentData->Level = 2;
  if (!player.CanTap("RoomPerks")) TapRoom(player, kWard);
  Open(player, "RoomPerks", "PerkScene");
  visitStore("PerkScene");
  Open(player, "GetMoreButton", "StoreScene");
  SetBalance(player, "HardCurrency", 40);
  Open(player, "BackButton", "PerkScene");
  Open(player, "BuyPerk", "HospitalMainView");
  EXPECT_EQ(player.Amount("HardCurrency"), 0);

  ActiveHospital()->ShowHospitalInfoMenu();
  Open(player, "RenameHospital", "ChooseHospitalSettingPopUp");
  Open(player, "HospitalChoice", "HospitalNamePopUp");
  player.Tap("NameInput");
  player.Type(" Two");
  visitStore("ChooseHospitalSettingPopUp");
}

TEST(HospitalView, DescribesEveryKindOfRoom) {
  Journey player(StartingPoint::LateGame);
  const std::pair<int, const char*> kFigures[] = {
      {201, "Patients waiting"}, {204, "Earns"},    {301, "before it is full"},    {304, "goes home"},
      {401, "Energy used"},      {402, "Improves"}, {303, "Upgrade for this slot"}};
  for (const auto& [room, figure] : kFigures) {
    TapRoom(player, room);
    Open(player, "RoomInfo", room == 303 ? "RoomInfoRegenerator" : "RoomInfo");
    EXPECT_TRUE(player.Sees(figure)) << room;
    Accept(player);
  }
}

TEST(HospitalView, AnUnstaffedRoomHasNoCycleToShow) {
  Journey player(StartingPoint::TutorialDone);
  Room(kOperatingRoom)->RemoveStaff();
  TapRoom(player, kOperatingRoom);
  Open(player, "RoomInfo", "RoomInfo");
  EXPECT_FALSE(player.Sees("0s"));
}

TEST(HospitalView, AnAlertRoomTellsWhetherItsStaffCanWork) {
  Journey player(StartingPoint::LateGame);
  constexpr int kIntensiveCare = 401;
  const auto expectStatus = [&](const char* status) {
    player.Wait(1);
    Open(player, "RoomInfo", "RoomInfo");
    EXPECT_TRUE(player.Sees(status));
    Accept(player);
  };
  TapRoom(player, kIntensiveCare);
  Profile().GetStaffProfileDataByType("Nurse_Grace")->updateEnergy(-1000);
  expectStatus("too tired");
  Profile().RefillAllStaffEnergy();
  expectStatus("no complaints");
  Room(kIntensiveCare)->RemoveStaff();
  expectStatus("needs staff");
}

TEST(HospitalView, DischargesAPatientAndExplainsABlockedRoom) {
  Journey player(StartingPoint::TutorialDone);
  const auto ward = Room(kWard)->roomBehaviour.As<CashLimiterRoom>();
  player.WaitFor([&] { return ward->patientsInTreatment > 0; }, "a patient", 90);
  TapRoom(player, kWard);
  Open(player, "RoomBeds", "RoomBeds");
  const int gems = player.Amount("HardCurrency");
  const int patients = ward->patientsInTreatment;
  Accept(player);
  EXPECT_EQ(ward->patientsInTreatment, patients - 1);
  EXPECT_EQ(player.Amount("HardCurrency"), gems - 1);

  ActiveHospital()->RemoveStaffFromDepartment(kWard, Room(kWard)->profileDepartmentData->StaffData.at(0));
  player.Skip(400);
  player.Wait(1);
  ASSERT_EQ(Room(kOperatingRoom)->GetLastDiagnosticWarning(), RoomDiagnosticWarning::Capacity);
  player.Tap(player.PointOf(Room(kOperatingRoom)->uiConfig->roomUiWarningIcon->object));
  Expect(player, "DiagnosticWindow");
  EXPECT_TRUE(player.Sees("no bed"));
  Open(player, "AcceptButton", "StoreScene");
  player.Wait(1);
  EXPECT_TRUE(player.Sees("Ward")) << "The room that the advice names is in view";
}

TEST(HospitalView, ABlockedRoomIsHeardOnlyWhileNothingLiesOverTheHospital) {
  Journey player(StartingPoint::TutorialDone);
  const auto effects = AudioManager::Instance()->object->FindDescendant("_sfxAudioSource")->GetComponent<AudioSource>();
  const auto isHeard = [&] {
    player.Wait(2);  // The last tap's sound ends.
    Room(kWard)->SetBlockedState(RoomDiagnosticWarning::StaffEmpty);
    player.Frames(2);
    return effects->IsPlaying();
  };
  EXPECT_TRUE(isHeard());
  Open(player, "HudStore", "StoreScene");
  EXPECT_FALSE(isHeard());
}

TEST(HospitalView, TwoPatientsWhoGoHomeAtOnceLeaveTwoBeds) {
  Journey player(StartingPoint::TutorialDone);
  const auto perkId = Design().GetPerkIDforDepartmentType(DepartmentType::WARD);
  const auto certain = std::make_shared<PerkEntry>(*Design().PerkEntriesDataMap.At(perkId));
  certain->perkvalues = {1};
  Design().PerkEntriesDataMap.Set(perkId, certain);
  Room(kWard)->profileDepartmentData->PerkLevel = 1;
  const auto ward = Room(kWard)->roomBehaviour.As<CashLimiterRoom>();
  const auto inBed = [] {
    return CountIf(std::array{"patient1", "patient2"},
                   [](const char* each) { return Room(kWard)->object->FindDescendant(each)->IsActiveSelf(); });
  };
  Room(kWard)->RemoveStaff();
  player.WaitFor([&] { return ward->patientsInTreatment == 2; }, "two patients", 90);
  EXPECT_EQ(inBed(), 2);
  ward->OnFinishedState(true);
  EXPECT_EQ(ward->patientsInTreatment, 0);
  EXPECT_EQ(inBed(), 0);
}

TEST(HospitalView, PaysOnceForANewNameEvenIfThePopUpCloses) {
  Journey player(StartingPoint::LateGame);
  const int gems = player.Amount("HardCurrency");
  ActiveHospital()->ShowHospitalInfoMenu();
  Open(player, "RenameHospital", "ChooseHospitalSettingPopUp");
  Open(player, "HospitalChoice", "HospitalNamePopUp");
  EXPECT_FALSE(player.CanTap("PayButton"));
  player.Type("Curavale General Zwölf!.");
  Open(player, "Logo3", "HospitalNamePopUp");

  // Two taps and a cancel, all before the backend answers.
  const auto popUp = FindObjectOfType<HospitalNamePopUpController>();
  popUp->OnHospitalInfoChangeRequestButton();
  popUp->OnHospitalInfoChangeRequestButton();
  popUp->OnPassButton();
  player.Wait(1);
  ReopenHospital(player);
  EXPECT_TRUE(player.Sees("Curavale General Zwölf"));
  EXPECT_EQ(Profile().GetProfileHospitalData(kMain)->LogoId, "L03");
  EXPECT_EQ(player.Amount("HardCurrency"), gems - 10);
}

TEST(HospitalView, ARefusedPaymentForANewNameCanBeTriedAgain) {
  Journey player(StartingPoint::LateGame);
  for (const char* button : {"HudMap", "Map_MAIN_HOSPITAL", "MapInfo"}) player.Tap(button);
  Expect(player, "HospitalInfo");
  Open(player, "RenameHospital", "HospitalNamePopUp");
  player.Tap("NameInput");
  player.Type("Harbour House");
  providers::LocalBackend::Current().SetBalance("HardCurrency", 0);
  player.AllowError("Not enough balance");
  Open(player, "PayButton", "BaseSmallPopUp");
  player.Back();
  SetBalance(player, "HardCurrency", 10);
  Open(player, "PayButton", "HospitalInfo");
  EXPECT_TRUE(player.Sees("Harbour House"));
  EXPECT_EQ(player.Amount("HardCurrency"), 0);
}

TEST(HospitalView, ALockedOfferListsItsPrerequisites) {
  Journey player(StartingPoint::TutorialDone);
  Open(player, "HudStore", "StoreScene");
  Navigator(player).Press("Offer_MAIN_EMERGENCY_ROOM_1");
  Expect(player, "PrerequisitesScene");
  EXPECT_TRUE(player.Sees("3/12"));
  Open(player, "AcceptButton", "StoreScene");
  Open(player, "BackButton", "HospitalMainView");

  // A perk screen without a department closes by itself.
  Scenes().AddSceneAsync(std::make_shared<PerkSceneModel>());
  player.Wait(1);
  EXPECT_EQ(player.Top(), "HospitalMainView");
}

TEST(HospitalView, BuildsAFloorAndKeepsCountOfTheWorkBelowIt) {
  Journey player(StartingPoint::LateGame);
  Room(kWard)->container->UpgradeRoom(false);
  ASSERT_TRUE(HospitalFloorManager::Instance()->AddExpansionFloor(true, true));
  player.Wait(0.5f);
  Room(kWard)->StopRoomUpgrading();
  EXPECT_FALSE(ActiveHospital()->IsAnyRoomUpgrading());

  ActiveHospital()->gridLogic->ZoomToWholeHospital();
  Expect(player, "HospitalMainView");
  player.Wait(0.5f);
  Open(player, "BuildFloor", "FloorExpansionPrerequisitesScene");
  Open(player, "GetMoreButton", "StoreScene");
  Open(player, "BackButton", "FloorExpansionPrerequisitesScene");
  const int cash = player.Amount("SoftCurrency");
  Accept(player);
  EXPECT_LT(player.Amount("SoftCurrency"), cash);
  TapRoom(player, 501);
  Rush(player);
  EXPECT_EQ(Room(504)->departmentType, DepartmentType::COVERED);
  EXPECT_TRUE(ActiveHospital()->IsConstructionAvailable(true));

  // With the sixth floor, too, both views of the whole hospital reach from the ground floor to the sign.
  ASSERT_TRUE(HospitalFloorManager::Instance()->AddExpansionFloor(true, true));
  const auto expectWholeHospital = [&] {
    player.Wait(1);
    EXPECT_GT(player.PointOf(ActiveHospital()->object->FindDescendant("Sign")).y, 0);
    EXPECT_LT(player.PointOf(Room(101)->container->object).y, engine::Screen::Size().y);
  };
  ActiveHospital()->gridLogic->ZoomToWholeHospital();
  expectWholeHospital();
  ActiveHospital()->gridLogic->ZoomOutInstantly();
  expectWholeHospital();
}

TEST(HospitalView, ItStormsWhileTheStoryOrADisasterSaysSo) {
  Journey player(StartingPoint::LateGame);
  const auto storms = [] { return ActiveHospital()->object->FindDescendant("storm")->IsActiveSelf(); };
  EXPECT_FALSE(storms());
  const auto flood = std::make_shared<DisasterStatus>();
  flood->id = "D002";
  flood->status = DisasterState::Active;
  flood->disasterTimeEnding = TimeManager::Now().AddHours(48);
  DisasterManager::Instance()->currentHospitalDisasters.Set(kMain, flood);
  player.Frames(1);
  EXPECT_TRUE(storms());
  player.Skip(3600);
  player.Wait(1);
  EXPECT_FALSE(storms()) << "though the flood stays";
  FinishStoryThrough("MI044");
  ReopenHospital(player);
  EXPECT_TRUE(storms());
  ActiveHospital()->isInPreviewMode = true;
  player.Frames(1);
  EXPECT_FALSE(storms()) << "while a style is previewed";
  FinishStoryThrough("MI045");
  for (const char* mission : {"MI046", "MI047"}) FinishMission(mission);
  ReopenHospital(player);
  EXPECT_TRUE(MissionManager::Instance()->isMissionActive("MI052"));
  EXPECT_FALSE(storms()) << "in its eye";
}

TEST(HospitalView, ShowsOnlyTheActiveHospitalAndOpensItAgain) {
  Journey player(StartingPoint::LateGame);
  HospitalMainViewController::GoToHospital();
  HospitalPresenter::ActivateHospital(kBeach, true);
  ReachHospital(player);
  Expect(player, "HospitalMainView");
  EXPECT_TRUE(player.Sees("Gullhaven Bay"));
  EXPECT_FALSE(player.Sees("Curavale General"));
  EXPECT_TRUE(VendingMachineUiConfig::Instance()->object->IsShown());

  // One press of the back key takes one step, though two hospitals are running.
  ActiveHospital()->ToggleEditMode();
  HospitalPresenter::GetHospital(kMain)->isInEditMode = true;
  player.Back();
  EXPECT_FALSE(ActiveHospital()->isInEditMode);
  EXPECT_TRUE(HospitalPresenter::GetHospital(kMain)->isInEditMode);

  ReopenHospital(player);
  EXPECT_EQ(ActiveHospital()->hospitalId, kBeach);
  player.AllowError("DEMOLISHED");
  Profile().LatestHospitalOpened = "DEMOLISHED";
  ReopenHospital(player);
  EXPECT_EQ(ActiveHospital()->hospitalId, kMain);
}

TEST(HospitalView, ChangesTheSkinOfOneRoomAndOfTheBuilding) {
  Journey player(StartingPoint::LateGame);
  const PicturePtr plain = Picture(kWard);
  const PicturePtr otherWard = Picture(304);
  ActiveHospital()->ToggleChooseDepartmentSkinMechanic();
  SkinDepartmentsNotifier::TriggerChooseMechanic(DepartmentType::WARD, "DEFAULT_BEACH_WARD");
  player.Wait(0.8f);
  TapRoom(player, kWard);
  Expect(player, "HospitalMainView");
  Open(player, "ConfirmSkin", "HospitalMainView");
  EXPECT_FALSE(ActiveHospital()->isInChooseDepartmentSkinMechanic);
  EXPECT_NE(Picture(kWard), plain);
  EXPECT_EQ(Picture(304), otherWard);
  EXPECT_EQ(Figures(kWard), 2u);

  const auto oldBillboard = ActiveHospital()->billboardUiConfig;
  SkinComponentsNotifier::TriggerSkinPreview("BEACH_HOSPITAL_DEFAULT", kMain);
  player.Wait(1.5f);
  EXPECT_FALSE(oldBillboard);
  ASSERT_TRUE(ActiveHospital()->billboardUiConfig);
  EXPECT_TRUE(player.Sees("A free gift"));
  ActiveHospital()->TogglePreviewMode();
  Expect(player, "HospitalMainView");
  EXPECT_FALSE(player.CanTap("BillboardButton"));
  Open(player, "ClosePreview", "HospitalMainView");
  EXPECT_TRUE(player.CanTap("BillboardButton"));
}

TEST(HospitalView, RewardsTheAdvertsOfTheBillboardAndTheVendingMachine) {
  Journey player(StartingPoint::LateGame);
  const auto watch = [&] {
    player.Tap("WatchAdvert");
    player.WaitFor([&] { return player.CanTap("AdvertClose"); }, "the end of the advert", 60);
    player.Tap("AdvertClose");
  };
  Open(player, "BillboardButton", "RewardVideoPopUp");
  watch();
  player.Until("GachaScene");
  player.Wait(3);
  player.Tap("OpenBox");
  player.Wait(4);
  Open(player, "BackButton", "HospitalMainView");
  EXPECT_FALSE(player.Sees("A free gift"));

  Open(player, "VendingMachineButton", "VideoAdRewardedGameBoostPopUp");
  watch();
  Expect(player, "HospitalMainView");
  EXPECT_TRUE(GameBoostsManager::Instance()->IsBoostActive("BRK01"));

  ReopenHospital(player, 9 * 3600);
  EXPECT_FALSE(GameBoostsManager::Instance()->IsBoostActive("BRK01"));
  EXPECT_TRUE(player.Sees("A free gift"));
}

TEST(HospitalView, ALockedHospitalKeepsItsStaffFresh) {
  Journey player(StartingPoint::TutorialDone);
  player.Skip(3600);
  player.Wait(0.3f);
  EXPECT_EQ(Profile().FindHospital(kBeach)->PatientsDischarged, 0);
  EXPECT_TRUE(Profile().GetStaffProfileDataByType("Nurse_Kai")->isAtFullEnergy());
}

TEST(HospitalView, RushesTheFirstAmbulanceForFree) {
  Journey player(StartingPoint::TutorialDone);
  Build(player, DepartmentType::AMBULANCE_DEPT, 101);
  const int gems = player.Amount("HardCurrency");
  Open(player, "RoomFinish", "RushConfirmationPopUp");
  Accept(player);
  EXPECT_EQ(player.Amount("HardCurrency"), gems);
  EXPECT_EQ(Room(101)->GetLastDiagnosticWarning(), RoomDiagnosticWarning::StaffEmpty);
}

TEST(HospitalView, AHiredBuilderShortensTheWorkAndTakesOnMore) {
  Journey player(StartingPoint::LateGame);
  Build(player, DepartmentType::MRI, 403);
  EXPECT_TRUE(player.Sees("14m"));
  ZoomOut(player);
  TapRoom(player, kWard);
  Open(player, "RoomUpgrade", "BaseSmallPopUp");
  Open(player, "AcceptButton", "StoreScene");
  ConsumableManager::Instance()->OnConsumableReceived(ConsumableType::BuilderConsumable, 1);
  Open(player, "BackButton", "HospitalMainView");
  EXPECT_TRUE(player.Sees("11m"));
  EXPECT_TRUE(player.Sees("2 crews"));
  if (!player.CanTap("RoomUpgrade")) TapRoom(player, kWard);
  Open(player, "RoomUpgrade", "UpgradeConfirmationPopUp");
  Accept(player);
  EXPECT_EQ(ActiveHospital()->GetConstructedAmountAndUpdateState(true), 2);
  TapRoom(player, 204);
  Open(player, "RoomUpgrade", "BaseSmallPopUp");
  Accept(player);

  player.Restart();
  ReachHospital(player);
  EXPECT_TRUE(player.Sees("11m"));
}

TEST(HospitalView, TheThemesMenuDressesOneRoom) {
  Journey player(StartingPoint::LateGame);
  Profile().AddDepartmentSkinToThePlayer("GARDEN_RECEPTION");
  SetBalance(player, "GARDEN_RECEPTION", 1);
  TapRoom(player, 201);
  Open(player, "RoomThemes", "HospitalMainView");
  Open(player, "GARDEN_RECEPTION", "HospitalMainView");
  EXPECT_TRUE(player.CanTap("RoomThemes"));
  ReopenHospital(player);
  EXPECT_EQ(Room(201)->profileDepartmentData->CurrentDepartmentSkinId, "GARDEN_RECEPTION");
  EXPECT_EQ(Figures(201), 2u);
}

TEST(HospitalView, ABreakRoomsBarTakesTheColourOfTheAdvertsBoost) {
  Journey player(StartingPoint::LateGame);
  const auto staff = Profile().GetStaffProfileDataByType("Doctor_Felix");
  staff->updateEnergy(-90);
  ASSERT_TRUE(ActiveHospital()->addStaffToRoom(kMain, 303, staff->StaffID));
  const auto colour = [] {
    return Room(303)->uiConfig->cycleTimeSlider->GetComponentsInChildren<Image>().back()->color;
  };
  const Color plain = colour();
  GameBoostsManager::Instance()->StartGameBoost("BRK01", 1);
  player.Wait(2.5f);
  EXPECT_NE(colour(), plain);
  TapRoom(player, 303);
  Open(player, "RoomInfo", "RoomInfoRegenerator");
  Accept(player);
  ReopenHospital(player);
  EXPECT_NE(colour(), plain);
  player.Skip(4 * 3600);
  player.Wait(1);
  EXPECT_EQ(colour(), plain);
}

TEST(HospitalView, ARoomShowsItsPassiveMissionUntilItIsReady) {
  Journey player(StartingPoint::TutorialDone);
  FinishStoryThrough("MI005");
  Profile().PlayerRankAndLevel->Level = 5;
  ReopenHospital(player);
  const auto missions = PassiveMissionManager::Instance();
  missions->checkForActivation();
  const auto record = missions->GetInListMissions(kMain).at(0);
  record->staffIds[0] = Profile().GetStaffProfileDataByType("Nurse_Daksha")->StaffID;
  missions->startPassiveMission(record);
  ASSERT_NE(record->roomNumber, 0);
  ReopenHospital(player);
  EXPECT_TRUE(player.CanTap("RoomPassiveMission"));
  EXPECT_TRUE(player.Sees("1m 5"));
  player.Skip(120);
  player.Wait(1);
  EXPECT_EQ(PassiveMissionManager::Instance()->missionsReadyToClaim(kMain), 1);
}

TEST(HospitalView, RushesTheCycleOfATreatmentRoom) {
  Journey player(StartingPoint::LateGame);
  player.WaitFor([] { return Room(204)->roomBehaviour->CanBeRushed(); }, "a treatment", 90);
  TapRoom(player, 204);
  const int gems = player.Amount("HardCurrency");
  Open(player, "RoomDischarge", "HospitalMainView");
  EXPECT_EQ(player.Amount("HardCurrency"), gems) << "It asks first";
  Open(player, "PayNow", "HospitalMainView");
  EXPECT_EQ(player.Amount("HardCurrency"), gems - 1);
  EXPECT_GT(Room(204)->GetCurrentResourceGenerated(), 0);
  EXPECT_EQ(player.CanTap("RoomDischarge"), Room(204)->roomBehaviour->CanBeRushed());
}

TEST(HospitalView, TheLabsSignSelectsTheLabUntilTheStoryLeadsToResearch) {
  Journey player(StartingPoint::LateGame);
  Profile().StartedResearchTutorialMission = false;
  player.Tap(player.PointOf(Room(402)->uiConfig->roomUiWarningIcon->object));
  player.Wait(0.5f);
  EXPECT_TRUE(player.CanTap("RoomInfo"));
}

TEST(HospitalView, EachRushOfTheSameRoomAsksBeforeItTakesGems) {
  Journey player(StartingPoint::LateGame);
  player.WaitFor([] { return Room(301)->roomBehaviour->CanBeRushed(); }, "a sale at the pharmacy", 90);
  TapRoom(player, 301);
  for (int rush = 0; rush < 2; ++rush) {
    EXPECT_FALSE(player.CanTap("PayNow"));
    player.Tap("RoomDischarge");
    player.Wait(0.5f);
    player.Tap("PayNow");
    player.Wait(0.5f);
  }
}

TEST(HospitalView, AnUpgradeFromTheTopBarCanBeRushedFromTheMenu) {
  Journey player(StartingPoint::TutorialDone);
  Open(player, "BarBeds", "RoomBeds");
  Open(player, "Upgrade", "UpgradeConfirmationPopUp");
  Accept(player);
  Rush(player);
  EXPECT_EQ(Room(kWard)->currentLevel, 2);
}

TEST(HospitalView, APreviewOfARoomSkinGivesTheCameraBack) {
  Journey player(StartingPoint::TutorialDone);
  const auto depth = [] { return ActiveHospital()->mainCameraForScene->object->WorldPosition().z; };
  const float before = depth();
  ActiveHospital()->TogglePreviewMode();
  SkinDepartmentsNotifier::ToggleSkinPreview(true, "STARRY_OPERATING_ROOM", kMain);
  player.Wait(1);
  EXPECT_GT(depth(), before);
  Open(player, "ClosePreview", "HospitalMainView");
  player.Wait(1);
  EXPECT_FLOAT_EQ(depth(), before);
}

TEST(HospitalView, AFigureMovesForthAndBackOrRoundAndRound) {
  Journey player(StartingPoint::LateGame);
  for (const auto& [room, turnsBack] : {std::pair(kWard, true), {402, false}}) {
    const auto figures = Room(room)->PopulationLogicHandler();
    figures->OnStaffAdded(1, Room(room)->departmentData);
    player.Wait(0.5f);
    const auto staff = figures->GetComponentsInChildren<StaffPopulationConfig>();
    const auto figure = std::ranges::find(staff, turnsBack, &StaffPopulationConfig::isPingPongAnimation);
    ASSERT_NE(figure, staff.end());
    player.WaitFor([&] { return (*figure)->AnimationTimer >= (*figure)->MaxAnimIndex; }, "the last frame");
    player.WaitFor([&] { return (*figure)->AnimationTimer < (*figure)->MaxAnimIndex - 2; }, "the next run");
    EXPECT_EQ((*figure)->AnimDirection, turnsBack ? -1 : 1);
  }
}

TEST(HospitalView, PutsUpTheWinterDecorationsOnce) {
  Journey player({.from = StartingPoint::TutorialDone, .time = DateTime(2026, 12, 20, 12, 0, 0, DateTimeKind::Utc)});
  HospitalMainViewController::GoToHospital();
  ReachHospital(player);
  player.Wait(6);
  Expect(player, "HospitalMainView");
  EXPECT_EQ(ActiveHospital()->object->FindDescendant("_anchorForRoofDecorations")->ChildCount(), 1);
  for (const auto& floor : ActiveHospital()->GetComponentsInChildren<HospitalFloor>())
    EXPECT_EQ(floor->object->FindDescendant("_anchorForSeasonalDecorations")->ChildCount(), 1);
  EXPECT_TRUE(Room(301)->object->FindDescendant("Wreath"));
}

}  // namespace
}  // namespace game
