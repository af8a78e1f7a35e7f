// Placing, editing, previewing and choosing a room for a style, while the player wanders off.

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/top_bars/hospital_top_bar_buttons.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "support/hospital_facts.h"
#include "support/journey.h"
#include "support/navigator.h"
#include "support/shortcuts.h"

namespace game {
namespace {

using namespace testing_support;

constexpr const char* kHospital = "HospitalMainView";
constexpr const char* kTheatreOffer = "Offer_MAIN_OPERATING_ROOM_2";
constexpr const char* kBreakRoomOffer = "Offer_MAIN_BREAK_ROOM_2";
constexpr int kFreeSlot = 403;

class HospitalModes : public testing::Test {
 protected:
  void Open(std::string_view button, std::string_view screen) {
    player.Tap(button);
    player.Until(screen);
    player.Wait(0.6f);
  }

  // The cash counter opens the store over any screen.
  void Order(const char* offer) {
    Open("BarCash", "StoreScene");
    for (const char* button : {"Tab_Departments", offer, "ConfirmPurchase"}) screens.Press(button);
    player.Until(kHospital);
    player.Wait(1);
  }

  void PlaceAt(int room) {
    ActiveHospital()->gridLogic->ZoomToTargetRoom(Room(room)->TapAreaPosition());
    player.Wait(0.8f);
    player.Tap(SideOf(player, *Room(room)));
    player.Tap("BuildAccept");
    player.Wait(1.5f);
  }

  void ChooseAStyle() {
    MissionManager::Instance()->giveReward(1, MissionRewardType::DepartmentSkin, "GARDEN_RECEPTION", "Test");
    player.Tap("HudMenu");
    Open("HudSkins", "SkinScene");
    for (const char* button : {"SkinTab1", "GARDEN_RECEPTION/Select", "Apply"}) player.Tap(button);
    player.Wait(1);
  }

  void ExpectNoMode() {
    const auto hospital = ActiveHospital();
    EXPECT_FALSE(hospital->IsInSelectionState() || hospital->isInEditMode || hospital->isInPreviewMode ||
                 hospital->isInChooseDepartmentSkinMechanic);
    for (const char* button : {"HudStore", "HudMenu", "HudMissions", "HudEdit", "BarCash"})
      EXPECT_TRUE(player.CanTap(button)) << button;
    EXPECT_FALSE(player.CanTap("HudCancel"));
  }

  Journey player{StartingPoint::LateGame};
  Navigator screens{player};
};

TEST_F(HospitalModes, APlacingCanBeCancelledWhereverTheRoomWasOrdered) {
  const int cash = player.Amount("SoftCurrency");
  using enum HospitalTopBarButtons;
  for (const HospitalTopBarButtons screen : {MAX, RESEARCH, DISASTER, STAFFCOLLECTION}) {
    SCOPED_TRACE(EnumName(screen));
    HospitalTopBarLogic::Instance()->OnButtonClick(screen);
    player.Wait(2);
    Order(kTheatreOffer);
    EXPECT_FALSE(player.CanTap("HudEdit"));
    player.Tap("HudCancel");
    screens.GoHome();
    ExpectNoMode();
  }
  EXPECT_EQ(player.Amount("SoftCurrency"), cash);
}

TEST_F(HospitalModes, APlacingOutlastsAScreenButNotAnEpisode) {
  for (const char* piece : {"EP01_1", "EP01_2", "EP01_3"})
    MissionManager::Instance()->giveReward(1, MissionRewardType::EpisodePiece, piece, "Test");
  Order(kTheatreOffer);
  player.Tap("HudMenu");
  Open("HudEpisodes", "EpisodeCollectionScene");
  Open("BackButton", kHospital);
  EXPECT_TRUE(player.CanTap("HudCancel"));

  if (!player.CanTap("HudEpisodes")) player.Tap("HudMenu");
  Open("HudEpisodes", "EpisodeCollectionScene");
  Open("Watch", "VideoScene");
  screens.GoHome();
  ExpectNoMode();
}

TEST_F(HospitalModes, TheRoomOrderedLastIsTheOneBuiltAndPaidFor) {
  const int cash = player.Amount("SoftCurrency");
  Order(kTheatreOffer);
  Order(kBreakRoomOffer);
  PlaceAt(kFreeSlot);
  EXPECT_EQ(Room(kFreeSlot)->departmentType, DepartmentType::BREAK_ROOM);
  EXPECT_EQ(player.Amount("SoftCurrency"), cash - PriceOf("MAIN_BREAK_ROOM_2"));
}

TEST_F(HospitalModes, ARoomIsNotBuiltIfItsCashOrItsBuilderHasGoneMeanwhile) {
  const int price = PriceOf("MAIN_OPERATING_ROOM_2");
  Order(kTheatreOffer);
  SetBalance(player, "SoftCurrency", price - 1);
  PlaceAt(kFreeSlot);
  EXPECT_EQ(Room(kFreeSlot)->departmentType, DepartmentType::COVERED);
  ASSERT_EQ(player.Top(), "TopUpPopUp");
  Open("AcceptButton", kHospital);
  PlaceAt(kFreeSlot);
  EXPECT_EQ(Room(kFreeSlot)->departmentType, DepartmentType::OPERATING_ROOM);
  EXPECT_EQ(player.Amount("SoftCurrency"), 0);
  Room(kFreeSlot)->StopRoomConstruction();

  SetBalance(player, "SoftCurrency", 100'000);
  Order(kBreakRoomOffer);
  player.Tap(SideOf(player, *Room(404)));
  Room(203)->container->UpgradeRoom(false);
  Open("BuildAccept", "BaseSmallPopUp");
  EXPECT_EQ(Room(404)->departmentType, DepartmentType::COVERED);
}

TEST_F(HospitalModes, ANewRoomOfAlertsIsSelectedLikeAnyOther) {
  ASSERT_TRUE(ActiveHospital()->SetSelectionState(DepartmentType::CLEAN_ROOM));
  player.Wait(1);
  PlaceAt(kFreeSlot);
  ExpectNoMode();
  EXPECT_TRUE(player.CanTap("RoomFinish"));
}

TEST_F(HospitalModes, OneModeEndsAnother) {
  const auto hospital = ActiveHospital();
  player.Tap("HudEdit");
  ASSERT_TRUE(hospital->SetSelectionState(DepartmentType::WARD));
  player.Wait(1);
  EXPECT_FALSE(hospital->isInEditMode);
  EXPECT_TRUE(player.CanTap("HudCancel"));

  ChooseAStyle();
  EXPECT_FALSE(hospital->IsInSelectionState());
  EXPECT_FALSE(hospital->ToggleEditMode());
  player.Tap("CancelSkinChoice");
  for (const char* button : {"SkinTab0", "MAIN_HOSPITAL_BRICK/Select", "Preview", "ClosePreview"}) player.Tap(button);
  Open("BackButton", kHospital);
  ExpectNoMode();
}

TEST_F(HospitalModes, ARoomHasNoMenuWhileAStyleIsPlacedOrPreviewed) {
  const auto expectNoMenu = [&] {
    for (const int room : {201, 202, 203}) {
      player.Tap(SideOf(player, *Room(room)));
      player.Wait(0.5f);
      EXPECT_FALSE(DepartmentGroupMenuLogic::Instance()->IsShown()) << room;
    }
  };
  ChooseAStyle();
  expectNoMenu();
  for (const char* button : {"CancelSkinChoice", "GARDEN_RECEPTION/Select", "Preview"}) player.Tap(button);
  player.Wait(2);
  ASSERT_TRUE(ActiveHospital()->isInPreviewMode);
  expectNoMenu();
}

TEST_F(HospitalModes, NothingLeadsAwayFromTheChoiceOfARoomAndBackEndsIt) {
  ASSERT_TRUE(player.CanTap("EventIcon"));
  ChooseAStyle();
  EXPECT_FALSE(player.CanTap("EventIcon"));
  player.Back();
  player.Wait(0.5f);
  EXPECT_FALSE(ActiveHospital()->isInChooseDepartmentSkinMechanic);
  ASSERT_EQ(player.Top(), "SkinScene");
  Open("BackButton", kHospital);
  ExpectNoMode();
  EXPECT_TRUE(player.CanTap("EventIcon"));

  // A recruitment's prize starts the choice without the skins screen.
  ActiveHospital()->ToggleChooseDepartmentSkinMechanic();
  player.Wait(1);
  player.Back();
  player.Wait(0.5f);
  ExpectNoMode();
}

TEST_F(HospitalModes, AnUpgradeOrderedOverTheMapBringsNoMenu) {
  Open("HudMap", "WorldMap");
  Open("BarCash", "StoreScene");
  Open("BarBeds", "RoomBeds");
  Open("UpgradeButton", "UpgradeConfirmationPopUp");
  Open("AcceptButton", "StoreScene");
  ASSERT_TRUE(ActiveHospital()->IsAnyRoomUpgrading());
  EXPECT_FALSE(DepartmentGroupMenuLogic::Instance()->IsShown());
}

TEST_F(HospitalModes, TheEndOfAnUpgradeBringsNoMenuOverAnotherScreen) {
  Room(203)->container->UpgradeRoom(false);
  player.Wait(0.5f);
  ASSERT_TRUE(player.CanTap("RoomFinish"));
  Open("HudStore", "StoreScene");
  player.Skip(600);
  player.Wait(1);
  ASSERT_EQ(Room(203)->currentLevel, 2);
  EXPECT_FALSE(DepartmentGroupMenuLogic::Instance()->IsShown());
}

TEST_F(HospitalModes, ARoomsMenuStaysInItsHospital) {
  Room(203)->container->UpgradeRoom(false);
  player.Wait(0.5f);
  ASSERT_TRUE(player.CanTap("RoomFinish"));
  player.Tap("HudSurgery");
  player.Wait(0.5f);
  EXPECT_FALSE(DepartmentGroupMenuLogic::Instance()->IsShown());
  Open("CategoryStitch", "OperationScene");
  player.Skip(600);
  player.Wait(2);
  ASSERT_EQ(Room(203)->currentLevel, 2);
  EXPECT_FALSE(DepartmentGroupMenuLogic::Instance()->IsShown());
}

}  // namespace
}  // namespace game
