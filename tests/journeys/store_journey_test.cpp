// Buying things: in the store, from the pop-ups, with real money and with adverts.

#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_label_logic.h"
#include "game/app_core/time/time_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/content_data/rows/skin_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/maker_sdk/nexaro.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/staff/collection/staff_collection_scene_model.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/gacha/store_recruitment_scene_model.h"
#include "game/store/offers/offer_parts.h"
#include "game/store/offers/promotion_presenter.h"
#include "game/store/purchases/iap_manager.h"
#include "game/store/scene/store_scene_model.h"
#include "game/store/spin/spin_manager.h"
#include "game/store/spin/spin_pop_up_model.h"
#include "game/store/spin/spin_reel.h"
#include "game/store/spin/ui_particles.h"
#include "providers/local/backend/local_backend.h"
#include "providers/local/services/local_platform_store.h"

#include "support/journey.h"
#include "support/shortcuts.h"
#include "support/surgeon.h"

namespace game {

namespace {

using namespace testing_support;

constexpr const char* kHospital = "HospitalMainView";
constexpr const char* kStore = "StoreScene";
constexpr const char* kReveal = "GachaScene";
constexpr const char* kPrize = "StoreRewardPopUpScene";
constexpr const char* kCash = "SoftCurrency";
constexpr const char* kGems = "HardCurrency";
constexpr double kDay = 24 * 60 * 60;

// Checks the screen in front, and keeps a picture of it in the folder that CURAVALE_SHOTS names.
void Look(Journey& player, const std::string& name) {
  player.Wait(0.5f);
  player.ExpectTidyScreen();
  if (const char* folder = std::getenv("CURAVALE_SHOTS")) player.Shot(fmt::format("{}/{}.png", folder, name));
}

// Gets past whatever greets the player.
void Settle(Journey& player) {
  WaitForHospital(player);
  for (int calm = 0, turns = 0; calm < 6 && turns < 60; ++turns) {
    player.Wait(0.5f);
    if (player.CanTap("HudStore")) {
      ++calm;
      continue;
    }
    calm = 0;
    if (player.CanTap("CloseButton")) {
      player.Tap("CloseButton");
    } else {
      player.Back();
    }
  }
}

void Press(Journey& player, const std::string& button) {
  const auto isReady = [&] { return player.CanTap(button) && !player.IsBusy(); };
  player.WaitFor([&] { return isReady() || player.CanTap("BackendAction"); }, button);
  // The backend's own offers lie over whatever the game shows.
  if (player.CanTap("BackendAction")) player.Tap("CloseButton");
  player.WaitFor(isReady, button);
  player.Tap(button);
  player.Wait(0.2f);
}

// Swipes the shelf until the offer is in its middle, or the shelf ends.
void ScrollTo(Journey& player, const Ref<Object>& offer) {
  const Vec2 middle = testing_support::CentreOf(offer->GetComponentInParent<ScrollView>()->object);
  for (int swipes = 0; swipes < 8; ++swipes) {
    const Vec2 way(std::clamp(middle.x - testing_support::CentreOf(offer).x, -400.f, 400.f), 0);
    if (std::abs(way.x) < 400) break;
    player.Drag({middle, middle + way, middle + way}, 0.5f);
    player.Wait(0.5f);
  }
}

void OpenStoreAt(Journey& player, const std::string& tab, const std::string& sold) {
  Press(player, "HudStore");
  player.Until(kStore);
  Press(player, "Tab_" + tab);
  player.Wait(0.5f);
  const Ref<Object> offer = FindObject("Offer_" + sold);
  ASSERT_TRUE(offer) << sold;
  ScrollTo(player, offer);
}

void Buy(Journey& player, const std::string& bundle) {
  Press(player, "Offer_" + bundle);
  Press(player, "ConfirmPurchase");
}

// The button next to a prize asks first, as the store does.
void BuyAgain(Journey& player) {
  const int cash = player.Amount(kCash);
  Press(player, "BuyAgain");
  EXPECT_EQ(player.Amount(kCash), cash);
  Press(player, "PayNow");
}

void OpenFolder(Journey& player) {
  Press(player, "OpenBox");
  player.Wait(2.5f);
}

TEST(Store, TopsUpMissingCashAndStartsPlacingARoom) {
  Journey player(StartingPoint::TutorialDone);
  Profile().PlayerRankAndLevel->Level = 5;
  SetBalance(player, kCash, 200);
  const int gems = player.Amount(kGems);
  Press(player, "HudStore");
  player.Until(kStore);
  Look(player, "rooms");
  Press(player, "OfferInfo");
  player.Until("StoreRoomInformation");
  Look(player, "room_information");
  Press(player, "CloseButton");

  EXPECT_EQ(ExtendedEntryExtensions::StoreEntryForDepartmentType(DepartmentType::AMBULANCE_DEPT, 1)->Id, 101340);
  Buy(player, "MAIN_AMBULANCE_DEPT_1");
  player.Until("TopUpPopUp");
  Look(player, "top_up");
  Press(player, "AcceptButton");
  EXPECT_EQ(player.Amount(kCash), 800);
  EXPECT_EQ(player.Amount(kGems), gems - 1);

  Buy(player, "MAIN_AMBULANCE_DEPT_1");
  player.Until(kHospital);
  EXPECT_TRUE(ActiveHospital()->IsInSelectionState());
  EXPECT_EQ(player.Amount(kCash), 800) << "a room is paid for when it is placed";
}

TEST(Store, ATopUpThatIsTooDearLeadsToTheGems) {
  Journey player(StartingPoint::LateGame);
  SetBalance(player, kCash, 0);
  SetBalance(player, kGems, 0);
  for (const char* button : {"HudEdit", "Add", "TrayBuy"}) Press(player, button);
  player.Until("TopUpPopUp");
  Look(player, "top_up_short");
  Press(player, "AcceptButton");
  player.Until(kStore);
  player.Wait(1);
  EXPECT_TRUE(player.CanTap("Offer_curavale.gems.pouch"));
  EXPECT_EQ(player.Amount(kCash), 0);

  for (const char* button : {"Tab_Recruitment", "Offer_SilverApplicants", "GetMoreCurrency"}) Press(player, button);
  player.Wait(1);
  EXPECT_TRUE(player.CanTap("Offer_curavale.gems.pouch"));
}

TEST(Store, ARoomBoughtAwayFromTheHospitalIsPlacedInIt) {
  const std::vector<const char*> detours[] = {{"HudMap"}, {"HudMenu", "HudSkins"}, {"HudMenu", "HudSettings"}};
  Journey player(StartingPoint::LateGame);
  for (const auto& detour : detours) {
    for (const char* button : detour) Press(player, button);
    Press(player, "BarCash");
    Press(player, "Tab_Departments");
    Buy(player, "MAIN_OPERATING_ROOM_2");
    player.Until(kHospital);
    player.Wait(1);
    EXPECT_TRUE(ActiveHospital()->IsInSelectionState()) << detour.back();
    EXPECT_FALSE(player.CanTap("SettingsBack"));
    Settle(player);
  }
}

TEST(Store, TheTheatresStoreLeavesCountersAndMissionsToTheHospital) {
  Journey player(StartingPoint::LateGame);
  for (const char* button : {"HudSurgery", "CategoryStitch", "StoreButton"}) Press(player, button);
  Buy(player, "Insurance");
  Press(player, "Continue");
  Press(player, "BackButton");
  player.Until("OperationScene");
  player.Wait(1);
  EXPECT_FALSE(ActiveHospital()->checkMissionsFlag);
  EXPECT_FALSE(player.CanTap("BarCash"));
}

TEST(Store, AScreenGetsItsOwnCountersBackFromTheStore) {
  Journey player(StartingPoint::LateGame);
  SetBalance(player, "CvCurrency", 321);
  SetBalance(player, "Skill", 654);
  Press(player, "HudMap");
  for (const auto& [screen, counter] : {std::pair{"MapHiring", "321"}, {"MapStaff", "654"}}) {
    for (const char* button : {screen, "BarGems", "BackButton"}) Press(player, button);
    player.Wait(1);
    EXPECT_TRUE(player.Sees(counter)) << screen;
    if (player.CanTap("BarLevel")) {
      for (const char* button : {"BarLevel", "AcceptButton"}) Press(player, button);
      player.Wait(1);
      EXPECT_TRUE(player.Sees(counter)) << "after a pop-up";
    }
    Press(player, "BackButton");
    player.Until("WorldMap");
    EXPECT_FALSE(player.Sees(counter)) << screen;
  }
  Press(player, "BackButton");
  for (const char* button : {"HudResearch", "BarCash"}) Press(player, button);
  player.Until(kStore);
  EXPECT_FALSE(player.CanTap("BarStethoscopes"));
  Press(player, "BackButton");
  player.Wait(1);
  EXPECT_TRUE(player.CanTap("BarStethoscopes"));
}

TEST(Store, APerkLowersWhatABoxCostsAsWellAsWhatItShows) {
  Journey player(StartingPoint::LateGame);
  for (const auto& room : Profile().DepartmentsOwned) {
    if (room->Type == DepartmentType::PHARMACY) room->PerkLevel = 2;
  }
  SetBalance(player, kCash, 1800);
  OpenStoreAt(player, "Recruitment", "LocalApplicants");
  EXPECT_TRUE(player.Sees("850"));
  Buy(player, "LocalApplicants");
  OpenFolder(player);
  EXPECT_EQ(player.Amount(kCash), 950);
  BuyAgain(player);
  OpenFolder(player);
  EXPECT_EQ(player.Amount(kCash), 100);
  EXPECT_FALSE(player.CanTap("BuyAgain"));

  player.Back();
  Buy(player, "LocalApplicants");
  player.Until("TopUpPopUp");
  EXPECT_TRUE(player.Sees("750"));
}

TEST(Store, PurchasesThatWereNeverAnsweredAreNotCarriedOutWithTheNext) {
  Journey player(StartingPoint::LateGame);
  const auto buyAtTheThirdTry = [&](const std::string& bundle) {
    player.Service("backend", "silent");
    for (int i = 0; i < 2; ++i) Buy(player, bundle);
    player.Service("backend", "ok");
    Buy(player, bundle);
  };
  const int gems = player.Amount(kGems);
  OpenStoreAt(player, "Supplies", "Campaign");
  buyAtTheThirdTry("Campaign");
  player.Until(kPrize);
  const TimeSpan left =
      ConsumableManager::Instance()->GetRemainingTimeForActivableDuringTimeConsumable(ConsumableType::Campaign);
  EXPECT_NEAR(left.TotalMinutes(), 60, 1);
  EXPECT_EQ(player.Amount(kGems), gems - 20);
  Settle(player);

  const int cash = player.Amount(kCash);
  const int CVs = player.Amount("CvCurrency");
  const size_t staff = Profile().StaffOwned.size();
  OpenStoreAt(player, "Recruitment", "LocalApplicants");
  buyAtTheThirdTry("LocalApplicants");
  OpenFolder(player);
  EXPECT_EQ(player.Amount(kCash), cash - 1000);
  EXPECT_NE(Profile().StaffOwned.size() > staff, player.Amount("CvCurrency") > CVs);
}

TEST(Store, CashIsSoldOverAScreenWithoutEffects) {
  Journey player(StartingPoint::LateGame);
  const int cash = player.Amount(kCash);
  for (const char* button : {"HudMap", "TransferStaff", "NewTransfer"}) Press(player, button);
  player.Until("StaffTransferScene");
  Press(player, "BarCash");
  Buy(player, "CashBundle");
  EXPECT_EQ(player.Amount(kCash), cash + 6000);
}

TEST(Store, WhatTheRevealOpensLiesInFrontOfIt) {
  Journey player(StartingPoint::TutorialDone);
  SetBalance(player, kCash, 1000);
  OpenStoreAt(player, "Recruitment", "LocalApplicants");
  Buy(player, "LocalApplicants");
  OpenFolder(player);
  Press(player, "StaffCollection");
  player.Until("StaffCollectionScene");
  Look(player, "collection");
  EXPECT_FALSE(player.Sees("Special delivery"));
  EXPECT_TRUE(player.CanTap("StaffDetailsButton"));
  player.Back();
  player.Until(kReveal);
  EXPECT_TRUE(player.Sees("Special delivery"));
  Press(player, "BarGems");
  player.Until(kStore);
  EXPECT_TRUE(player.CanTap("Offer_curavale.gems.pouch"));
}

TEST(Store, ABoxHiresOnceAndADuplicatePaysCVsAndPoints) {
  Journey player(StartingPoint::TutorialDone);
  SetBalance(player, kCash, 100000);
  const size_t staff = Profile().StaffOwned.size();
  OpenStoreAt(player, "Recruitment", "LocalApplicants");
  Press(player, "OfferInfo");
  player.Until("StoreGachaInformationVerticalScroll");
  Look(player, "odds");
  Press(player, "CloseButton");

  Buy(player, "LocalApplicants");
  player.Until(kReveal);
  Look(player, "folder");
  player.Back();
  Look(player, "opening");
  player.Wait(2);
  Look(player, "recruit");
  EXPECT_EQ(Profile().StaffOwned.size(), staff + 1);

  int boxes = 1;
  for (; player.Amount("CvCurrency") == 0 && boxes < 10; ++boxes) {
    BuyAgain(player);
    OpenFolder(player);
  }
  Look(player, "duplicate");
  EXPECT_GT(player.Amount("CvCurrency"), 0);
  EXPECT_EQ(player.Amount("Skill") + player.Amount("Dedication") + player.Amount("Empathy"), 10);
  EXPECT_EQ(Profile().StaffOwned.size(), staff + boxes - 1);
  EXPECT_EQ(player.Amount(kCash), 100000 - 1000 * boxes);
  Press(player, "BackButton");
  player.Until(kStore);
  EXPECT_EQ(Profile().RecruitPurchased, boxes);
}

TEST(Store, ARecruitIsGivenAHospitalAndASkinCanBeUsedAtOnce) {
  Journey player(StartingPoint::TutorialDone);
  Profile().PlayerRankAndLevel->Level = 8;
  Profile().UnlockHospital("BEACH_HOSPITAL");
  Profile().HaveSeenSecondHospitalPopup = true;
  SetBalance(player, kGems, 500);
  OpenStoreAt(player, "Recruitment", "HireGrace");
  Look(player, "recruitment");
  Buy(player, "HireGrace");
  OpenFolder(player);
  Look(player, "selector");
  Press(player, "ConfirmHospital");
  player.Until(kStore);
  EXPECT_TRUE(Profile().GetStaffProfileDataByType("Nurse_Grace"));
  EXPECT_TRUE(player.Sees("Already hired"));

  ScrollTo(player, FindObject("Offer_DecoratorsBox"));
  Press(player, "Offer_DecoratorsBox/OfferInfo");
  player.Until("StoreGachaInformationNoScroll");
  Look(player, "skin_odds");
  Press(player, "CloseButton");

  // Some skins are for rooms that this hospital lacks.
  Buy(player, "DecoratorsBox");
  for (OpenFolder(player); !player.CanTap("EquipNow"); OpenFolder(player)) BuyAgain(player);
  Look(player, "skin");
  Press(player, "EquipNow");
  player.Until(kHospital);
  EXPECT_TRUE(ActiveHospital()->isInChooseDepartmentSkinMechanic);
}

TEST(Store, ASkinWonAwayFromTheHospitalIsUsedInIt) {
  const std::vector<const char*> detours[] = {{"HudMap"}, {"HudMenu", "HudSettings"}};
  Journey player(StartingPoint::LateGame);
  SetBalance(player, kGems, 1000);
  for (const auto& detour : detours) {
    for (const char* button : detour) Press(player, button);
    Press(player, "BarCash");
    Press(player, "Tab_Recruitment");
    player.Wait(0.5f);
    ScrollTo(player, FindObject("Offer_DecoratorsBox"));
    Buy(player, "DecoratorsBox");
    for (OpenFolder(player); !player.CanTap("EquipNow"); OpenFolder(player)) BuyAgain(player);
    Press(player, "EquipNow");
    player.Until(kHospital);
    player.Wait(1);
    Look(player, "equip_from_" + std::string(detour.back()));
    EXPECT_TRUE(ActiveHospital()->isInChooseDepartmentSkinMechanic) << detour.back();
    EXPECT_FALSE(player.CanTap("SettingsBack"));
    Settle(player);
  }
}

TEST(Store, TheRevealShowsThreePrizesAtMostAndRunsItsCloseActionOnce) {
  Journey player(StartingPoint::TutorialDone);
  player.AllowError("more than 3 prizes");
  int closed = 0;
  const auto model = std::make_shared<StoreRecruitmentSceneModel>();
  model->RewardInstanceEntry = std::make_shared<RewardInstancesEntry>(
      RewardInstancesEntry{"Test",
                           {"EnergyGold", kCash, "Skill", "Vaccine"},
                           {"ConsumableItem", "CurrencyType", "DirectTrainingCardItem", "ResearchResourceType"},
                           {2, 750, 5, 1}});
  model->FlipCardAutomatically = false;
  model->onCloseAction = {kNoOwner, [&closed] { ++closed; }};
  Scenes().AddSceneAsync(model);
  OpenFolder(player);
  EXPECT_FALSE(player.Sees("Hot lunch"));
  EXPECT_FALSE(player.CanTap("BackButton"));
  player.Back();
  player.Wait(1);
  Look(player, "prizes");
  EXPECT_TRUE(player.Sees("Hot lunch") && player.Sees("750") && player.Sees("Skill points"));
  EXPECT_FALSE(player.Sees("Vaccine"));
  player.Back();
  player.Until(kHospital);
  player.Wait(0.5f);
  EXPECT_EQ(closed, 1);
}

TEST(Store, TheShelvesHaveTwoRowsInATallWindow) {
  Journey player({.from = StartingPoint::LateGame, .window = "1024x768"});
  OpenStoreAt(player, "Supplies", "EnergyNormal");
  Look(player, "tall");
  const auto heightOf = [](const char* offer) { return CentreOf(FindObject(offer)).y; };
  EXPECT_NEAR(heightOf("Offer_EnergyNormal"), heightOf("Offer_EnergySilver"), 1);
}

TEST(Store, InsuranceAddsUpSurvivesARestartAndExpires) {
  Journey player(StartingPoint::TutorialDone);
  OpenStoreAt(player, "Supplies", "Insurance");
  for (int i = 0; i < 2; ++i) {
    Buy(player, "Insurance");
    player.Until(kPrize);
    Look(player, "insurance");
    player.Back();
    player.Until(kStore);
  }
  Look(player, "supplies");
  const auto countsDown = [](const char* offer) {
    return FindObject(offer)->FindDescendant("Countdown")->GetComponent<TimeLabelLogic>()->IsEnabled();
  };
  EXPECT_TRUE(countsDown("Offer_Insurance"));
  player.Restart();
  Settle(player);
  const auto left = [] {
    return ConsumableManager::Instance()->GetRemainingTimeForActivableDuringTimeConsumable(ConsumableType::Insurance);
  };
  EXPECT_NEAR(left().TotalMinutes(), 119, 1);
  EXPECT_TRUE(player.Sees("1h 59m"));
  player.Restart(2 * 3600);
  Settle(player);
  EXPECT_FALSE(ConsumableManager::Instance()->IsInsuranceEffectActive());
  EXPECT_EQ(player.Amount("Insurance"), 0);
  OpenStoreAt(player, "Supplies", "Insurance");
  EXPECT_FALSE(countsDown("Offer_Insurance"));
}

TEST(Store, APackageIsGrantedOnceAndOnlyWhenPaidFor) {
  Journey player(StartingPoint::TutorialDone);
  const int gems = player.Amount(kGems);
  OpenStoreAt(player, "Gems", "curavale.gems.case");
  Press(player, "Offer_curavale.gems.case");
  Look(player, "platform_store");
  Press(player, "PurchaseCancel");
  EXPECT_EQ(player.Top(), kStore);
  Press(player, "Offer_curavale.gems.case");
  Press(player, "PurchaseDecline");
  player.Until("BaseSmallPopUp");
  Press(player, "AcceptButton");
  EXPECT_EQ(player.Amount(kGems), gems);

  Press(player, "Offer_curavale.gems.case");
  Press(player, "PurchaseAccept");
  EXPECT_EQ(player.Amount(kGems), gems + 550) << "with the promotion's extra";

  // The game dies between the payment and its report.
  Press(player, "Offer_curavale.gems.case");
  player.Service("store", "silent");
  Press(player, "PurchaseAccept");
  EXPECT_EQ(player.Amount(kGems), gems + 550);
  for (int start = 0; start < 2; ++start) {
    player.KillAndRestart();
    Settle(player);
    EXPECT_EQ(player.Amount(kGems), gems + 1100);
  }
}

TEST(Store, APackagesRecruitArrivesThoughTheGameDiedAfterThePayment) {
  Journey player(StartingPoint::TutorialDone);
  IAPManager::Instance()->PurchaseProductByID("curavale.specialist");
  player.Wait(1);
  player.Service("store", "silent");
  player.Tap("PurchaseAccept");
  player.KillAndRestart();
  Settle(player);
  EXPECT_EQ(player.Amount("Plastic_Surgeon_Lucian"), 1);
  EXPECT_TRUE(Profile().GetStaffProfileDataByType("Plastic_Surgeon_Lucian"));
}

TEST(Store, ACancelledPurchaseDoesNotAnswerForTheNext) {
  Journey player(StartingPoint::TutorialDone);
  const int gems = player.Amount(kGems);
  Nexaro::Instance()->IAPValidationCallbacks.OnIAPRequestPurchase("curavale.starter", "Splash");
  Press(player, "PurchaseCancel");
  // As the nursery does.
  IAPManager::Instance()->PurchaseProductByID("curavale.gems.pouch");
  Press(player, "PurchaseAccept");
  player.Wait(1);
  EXPECT_EQ(player.Amount(kGems), gems + 100);
  EXPECT_EQ(player.Top(), kHospital);
  EXPECT_FALSE(Profile().StarterPackPurchase);
}

TEST(Store, APackageThatTheBackendDidNotAnswerForComesAtTheNextStart) {
  Journey player(StartingPoint::TutorialDone);
  const int gems = player.Amount(kGems);
  OpenStoreAt(player, "Gems", "curavale.gems.pouch");
  player.Service("backend", "silent");
  Press(player, "Offer_curavale.gems.pouch");
  player.Tap("PurchaseAccept");
  player.Until("BaseSmallPopUp");
  Look(player, "late_purchase");
  Press(player, "AcceptButton");
  EXPECT_TRUE(player.CanTap("Offer_curavale.gems.pouch"));

  // Another gain of that size is no answer.
  player.Service("backend", "ok");
  GameData::Currencies()->Item(CurrencyTypes::HardCurrency)->Balance(100, "Gift", "Test");
  player.Wait(1);
  for (int start = 0; start < 2; ++start) {
    player.Restart();
    Settle(player);
    EXPECT_EQ(player.Amount(kGems), gems + 200);
  }
}

TEST(Store, APaymentThatIsNeverReportedLetsThePlayerGoOn) {
  Journey player(StartingPoint::TutorialDone);
  const int gems = player.Amount(kGems);
  OpenStoreAt(player, "Gems", "curavale.gems.pouch");
  Press(player, "Offer_curavale.gems.pouch");
  player.Wait(60);
  EXPECT_TRUE(player.CanTap("PurchaseAccept")) << "whoever thinks it over may";
  player.Service("store", "silent");
  player.Tap("PurchaseAccept");
  player.Until("BaseSmallPopUp");
  Press(player, "AcceptButton");
  player.Back();
  player.Until(kHospital);
  player.Restart();
  Settle(player);
  EXPECT_EQ(player.Amount(kGems), gems + 100);
}

TEST(Store, APackageMakesUpForANurseAlreadyHiredWhicheverWayItComes) {
  Journey player(StartingPoint::LateGame);
  MissionManager::Instance()->giveReward(1, MissionRewardType::Staff, "Nurse_Grace", {}, {}, {}, {}, false);
  player.Wait(1);
  const int CVs = player.Amount("CvCurrency");
  const auto points = [&] { return player.Amount("Skill") + player.Amount("Dedication") + player.Amount("Empathy"); };
  const int pointsBefore = points();
  const size_t staff = Profile().StaffOwned.size();
  OpenStoreAt(player, "Gems", "curavale.starter");
  Press(player, "Offer_curavale.starter");
  Press(player, "PurchaseAccept");
  player.Until("PurchaseRewardPopUp");
  EXPECT_TRUE(player.Sees("Already hired"));
  EXPECT_EQ(player.Amount("CvCurrency"), CVs + 8);
  EXPECT_EQ(points(), pointsBefore + 30);
  Press(player, "AcceptButton");

  player.Service("store", "silent");
  IAPManager::Instance()->PurchaseProductByID("curavale.starter");
  player.Tap("PurchaseAccept");
  player.KillAndRestart();
  Settle(player);
  EXPECT_EQ(player.Amount("CvCurrency"), CVs + 16);
  EXPECT_EQ(points(), pointsBefore + 60);
  EXPECT_EQ(Profile().StaffOwned.size(), staff);
}

TEST(Store, AColleagueWhoHasJoinedMeanwhileIsNoLongerForSale) {
  Journey player(StartingPoint::TutorialDone);
  Profile().PlayerRankAndLevel->Level = 8;
  SetBalance(player, kGems, 100);
  const int gems = player.Amount(kGems);
  OpenStoreAt(player, "Recruitment", "HireGrace");
  Press(player, "Offer_HireGrace");
  SetBalance(player, "Nurse_Grace", 1);
  Profile().AddNewStaff("Nurse_Grace", 1, 1, 1, ActiveHospitalId());
  Press(player, "ConfirmPurchase");
  player.Wait(1);
  EXPECT_EQ(player.Amount(kGems), gems);

  Press(player, "BarLevel");
  Press(player, "AcceptButton");
  player.Wait(1);
  EXPECT_TRUE(FindObject("Offer_HireGrace")->FindDescendant("SoldOut")->IsActiveSelf());
}

TEST(Store, AnOfferCutByTheEdgeComesIntoViewWithItsQuestion) {
  Journey player(StartingPoint::LateGame);
  Press(player, "HudStore");
  player.Until(kStore);
  Press(player, "Tab_Supplies");
  player.Wait(0.5f);
  Press(player, "Offer_Insurance");
  EXPECT_FALSE(player.CanTap("ConfirmPurchase"));  // A double tap buys nothing.
  player.Wait(0.5f);
  EXPECT_TRUE(player.CanTap("ConfirmPurchase"));
}

TEST(Store, BackOverAPrizeClosesOnlyThePrize) {
  Journey player(StartingPoint::LateGame);
  const auto model = std::make_shared<StoreSceneModel>();
  model->hospitalController = ActiveHospital();
  model->SetFocusID(StoreOfferType::Consumables);
  bool hasLeft = false;
  model->OnBackTransitionAction = {kNoOwner, [&] { hasLeft = true; }};
  Scenes().AddSceneAsync(model);
  player.Until(kStore);
  ScrollTo(player, FindObject("Offer_Insurance"));
  Buy(player, "Insurance");
  player.Until(kPrize);
  player.Back();
  player.Until(kStore);
  EXPECT_FALSE(hasLeft);
  player.Back();
  player.Until(kHospital);
  EXPECT_TRUE(hasLeft);
}

TEST(Store, LimitedOffersAreCountedOnceAndStaySoldOut) {
  Journey player(StartingPoint::LateGame);
  const int gems = player.Amount(kGems);
  OpenStoreAt(player, "Gems", "curavale.specialist");
  Press(player, "Offer_curavale.specialist");
  Press(player, "PurchaseAccept");
  player.Until("PurchaseRewardPopUp");
  Look(player, "package");
  Press(player, "AcceptButton");
  EXPECT_EQ(player.Amount(kGems), gems + 200);
  EXPECT_EQ(player.Amount("Plastic_Surgeon_Lucian"), 1);
  EXPECT_EQ(Profile().StockOffers.Get("SpecialistPack"), 1);
  player.Back();
  Settle(player);

  Profile().UpdateEarnedCurrencyByReward(CurrencyTypes::EventTokens, 500);
  SetBalance(player, "EventTokens", 500);
  OpenStoreAt(player, "EventStore", "EventGems");
  for (int i = 0; i < 6; ++i) Buy(player, "EventGems");
  Look(player, "event_store");
  EXPECT_EQ(player.Amount(kGems), gems + 290) << "for whoever has the tokens";
  player.Restart();
  Settle(player);
  OpenStoreAt(player, "Gems", "curavale.specialist");
  EXPECT_TRUE(FindObject("Offer_curavale.specialist")->FindDescendant("SoldOut")->IsActiveSelf());
}

TEST(Store, AnUnlockOpensItsRoomAndTheBuilderIsBoughtForGood) {
  Journey player(StartingPoint::LateGame);
  Profile().DepartmentLock(DepartmentType::BEACH_PLASTIC_SURGERY_ROOM, true);
  Profile().UpdateEarnedCurrencyByReward(CurrencyTypes::EventTokens, 500);
  SetBalance(player, "EventTokens", 500);
  OpenStoreAt(player, "EventStore", "EventUnlockPlasticSurgery");
  Buy(player, "EventUnlockPlasticSurgery");
  player.Until(kPrize);
  Look(player, "unlock");
  player.Back();
  EXPECT_FALSE(Profile().IsDepartmentLocked(DepartmentType::BEACH_PLASTIC_SURGERY_ROOM));
  EXPECT_EQ(player.Amount("EventTokens"), 380);

  Press(player, "Tab_Departments");
  Buy(player, "BuilderConsumable");
  player.Until(kPrize);
  player.Back();
  Look(player, "builder");
  EXPECT_TRUE(player.Sees("Purchased"));
  player.Restart(4 * kDay);
  Settle(player);
  EXPECT_TRUE(ConsumableManager::Instance()->IsBuilderEffectActive());
  Press(player, "HudStore");
  Look(player, "builder_later");
  EXPECT_TRUE(player.Sees("Purchased"));
  EXPECT_FALSE(player.CanTap("Offer_BuilderConsumable"));
}

TEST(Store, TheDealsTakeTurnsAndRefillWithEachTurn) {
  Journey player(StartingPoint::LateGame);
  const auto isSoldOut = [] { return FindObject("Offer_LunchDeal")->FindDescendant("SoldOut")->IsActiveSelf(); };
  const int lunches = player.Amount("EnergyGold");
  OpenStoreAt(player, "Supplies", "EnergyNormal");
  Look(player, "deal");
  Buy(player, "LunchDeal");
  Press(player, "Continue");
  EXPECT_EQ(player.Amount("EnergyGold"), lunches + 4);
  EXPECT_TRUE(isSoldOut());
  for (const char* next : {"Four blankets", "Four hot lunches"}) {
    player.Skip(3 * kDay);
    player.Wait(2);
    EXPECT_TRUE(player.Sees(next));
  }
  EXPECT_FALSE(isSoldOut());
  ASSERT_TRUE(player.Sees("2d 11h"));
  FindObject("Offer_LunchDeal")->GetComponentInChildren<LimitedTimeDisplay>()->InstantlyTurnOff();
  EXPECT_FALSE(player.Sees("2d 11h"));
}

TEST(Store, AnOfferSaysWhatItIsAndWhatItWaitsFor) {
  Journey player(StartingPoint::TutorialDone);
  OpenStoreAt(player, "Supplies", "EnergyNormalPack");
  const std::string description = "Puts a little spring";
  for (const bool shown : {true, false}) {
    Press(player, "Offer_EnergyNormalPack/OfferInfo");
    Look(player, shown ? "offer_info" : "offer");
    EXPECT_EQ(player.Sees(description), shown);
  }
  Press(player, "Offer_EnergyNormalPack");
  Look(player, "question");
  EXPECT_TRUE(player.Sees("Coffee") && player.CanTap("ConfirmPurchase"));
  Press(player, "CancelPurchase");
  EXPECT_FALSE(player.CanTap("ConfirmPurchase"));

  Press(player, "Tab_Departments");
  Press(player, "Prerequisites");
  player.Until("PrerequisitesScene");
  Look(player, "prerequisites");
  EXPECT_TRUE(player.Sees("level"));
}

TEST(Store, TheStarterPackNamesItsPriceAndMakesUpForANurseAlreadyHired) {
  Journey player(StartingPoint::LateGame);
  MissionManager::Instance()->giveReward(1, MissionRewardType::Staff, "Nurse_Grace", {}, {}, {}, {}, false);
  player.Wait(1);
  const int CVs = player.Amount("CvCurrency");
  const size_t staff = Profile().StaffOwned.size();
  player.Tap("HudStarterPack");
  Look(player, "starter_pack");
  player.Tap("Buy for £1.99");
  player.Tap("PurchaseAccept");
  player.Until("PurchaseRewardPopUp");
  Look(player, "package_duplicate");
  EXPECT_TRUE(player.Sees("Already hired"));
  EXPECT_EQ(player.Amount("CvCurrency"), CVs + 8);
  EXPECT_EQ(Profile().StaffOwned.size(), staff);
}

TEST(Store, AnAdvertPaysOnlyItsOwnOfferUpToTheLimit) {
  Journey player(StartingPoint::TutorialDone);
  const int gems = player.Amount(kGems);
  const int cash = player.Amount(kCash);
  OpenStoreAt(player, "Cash", "AdvertCash");
  Look(player, "cash");
  Press(player, "Tab_Gems");
  for (int i = 0; i < 5; ++i) {
    player.Wait(0.5f);
    Press(player, "Offer_AdvertGems");
    Press(player, "AdvertClose");
  }
  Look(player, "advert_limit");
  EXPECT_EQ(player.Amount(kGems), gems + 10);
  EXPECT_EQ(player.Amount(kCash), cash);
  EXPECT_TRUE(player.Sees("More adverts in"));
  Press(player, "Offer_AdvertGems");
  player.Wait(1);
  EXPECT_FALSE(player.CanTap("AdvertClose"));
}

TEST(Store, TheAdvertAfterASurgeryIsFollowedByTheOfferToRemoveThem) {
  Journey player(StartingPoint::TutorialDone);
  player.Restart(2 * 3600);
  Settle(player);
  for (const char* button : {"HudSurgery", "CategoryStitch"}) Press(player, button);
  player.Until("OperationScene");
  testing_support::OperateUntilScore(player);
  player.Wait(6);
  for (const char* button : {"ScoreContinue", "AdvertClose"}) Press(player, button);
  player.Until("RemoveAdsPopUp");
  Look(player, "remove_adverts");
  Press(player, "AcceptButton");
  player.Until(kStore);
  Press(player, "Offer_curavale.gems.pouch");
  Press(player, "PurchaseAccept");
  EXPECT_TRUE(Profile().PurchasedIAP);
}

TEST(Store, TheAdvertMenuLeadsToAParcelAndToABoost) {
  Journey player(StartingPoint::LateGame);
  const auto choose = [&](const char* button, const char* popUp) {
    Press(player, "HudRewardAds");
    player.Until("RewardAdsPopUp");
    Look(player, "advert_menu");
    Press(player, button);
    player.Until(popUp);
    Look(player, popUp);
  };
  choose("AdvertForParcel", "RewardVideoPopUp");
  Press(player, "WatchAdvert");
  Press(player, "AdvertClose");
  player.Until(kReveal);
  Settle(player);
  choose("AdvertForParcel", "RewardVideoPopUp");
  EXPECT_TRUE(player.Sees("Next advert in"));
  Press(player, "CloseButton");

  choose("AdvertForBoost", "VideoAdRewardedGameBoostPopUp");
  Press(player, "WatchAdvert");
  Press(player, "AdvertClose");
  Settle(player);
  choose("AdvertForBoost", "VideoAdRewardedGameBoostPopUp");
  EXPECT_FALSE(player.CanTap("WatchAdvert"));
  EXPECT_TRUE(player.Sees("The snacks are working"));
}

TEST(Store, AnOfferPopUpLeadsToTheStoreWhenGemsAreShortAndComesBack) {
  Journey player(StartingPoint::TutorialDone);
  SetBalance(player, kGems, 0);
  for (const auto& staff : Profile().StaffOwned) staff->updateEnergy(-60);
  for (const char* button : {"HudMenu", "HudStaff", "StaffDetailsButton", "BuyEnergySilver"}) Press(player, button);
  player.Until("StoreOfferPopUp");
  Look(player, "energy_offers");
  Press(player, "BuyOffer");
  player.Until(kStore);
  SetBalance(player, kGems, 5);
  Press(player, "BackButton");
  Press(player, "BuyOffer");
  player.Until(kPrize);
  EXPECT_EQ(player.Amount("EnergySilver"), 1);
}

TEST(Store, TheResearchCountersSellWhatTheyCount) {
  Journey player(StartingPoint::LateGame);
  const auto owned = [&] {
    return player.Amount("Research_Stethoscope") + player.Amount("Research_Bloodbag") +
           player.Amount("Research_Vaccine");
  };
  const int before = owned();
  Press(player, "HudResearch");
  Press(player, "BarStethoscopes");
  player.Until("ResourcesOfferPopUp");
  Look(player, "research_offers");
  Press(player, "Offer_ResearchCrate/BuyOffer");
  OpenFolder(player);
  Look(player, "research_prize");
  EXPECT_EQ(owned(), before + 5);
}

TEST(Store, ABoxBoughtFromTheHiringScreenIsGrantedOnceThoughAStoreLiesBeneath) {
  Journey player(StartingPoint::LateGame);
  const size_t staff = Profile().StaffOwned.size();
  OpenStoreAt(player, "Recruitment", "GoldApplicants");
  Scenes().AddSceneAsync(std::make_shared<HRStaffCollectionSceneModel>());
  player.Until("HRScene");
  const Ref<Object> offer = FindObject("HiringOffer");
  if (const auto shelf = offer->GetComponentInParent<ScrollView>()) shelf->ScrollTo(RectOf(offer));
  Look(player, "hiring");
  Press(player, "HiringOffer");
  Press(player, "ConfirmPurchase");
  OpenFolder(player);
  EXPECT_EQ(std::ranges::count(player.Scenes(), kReveal), 1);
  EXPECT_EQ(Profile().StaffOwned.size(), staff + (player.Sees("Already hired") ? 0 : 1));
  player.Back();
  player.Until("HRScene");
}

TEST(Store, AStoreKeepsItsOffersWhenAnotherHasOpenedOverIt) {
  Journey player(StartingPoint::TutorialDone);
  OpenStoreAt(player, "Recruitment", "LocalApplicants");
  const auto second = std::make_shared<StoreSceneModel>();
  second->hospitalController = ActiveHospital();
  second->SetFocusID(kCash);
  Scenes().AddSceneAsync(second);
  player.Wait(1);
  EXPECT_TRUE(player.CanTap("Offer_CashBundle"));
  player.Back();
  player.Wait(1);
  EXPECT_TRUE(player.CanTap("Offer_LocalApplicants"));
}

TEST(Store, APromotionShowsBothPricesUntilItIsUsedUp) {
  Journey player(StartingPoint::TutorialDone);
  const int gems = player.Amount(kGems);
  OpenStoreAt(player, "Supplies", "EnergyNormalPack");
  EXPECT_TRUE(player.Sees("Coffee deal") && player.Sees("10") && player.Sees("-40%"));
  for (int i = 0; i < 2; ++i) {
    Buy(player, "EnergyNormalPack");
    player.Until(kPrize);
    player.Back();
    player.Until(kStore);
  }
  EXPECT_EQ(player.Amount(kGems), gems - 12);
  EXPECT_FALSE(player.Sees("Coffee deal"));
}

TEST(Store, TheOfferButtonShowsThePromotionsInTurn) {
  Journey player(StartingPoint::LateGame);
  std::set<std::string> shown;
  for (int i = 0; i < 2; ++i) {
    Press(player, "HudOffer");
    Look(player, fmt::format("promotion_{}", i));
    for (const char* promotion : {"Coffee for the whole shift", "A heavier case of gems"}) {
      if (player.Sees(promotion)) shown.insert(promotion);
    }
    player.Tap("CloseButton");
    player.Wait(0.5f);
  }
  EXPECT_EQ(shown.size(), 2);
}

TEST(Store, AStyleThatIsOwnedAlreadyPaysCVsInstead) {
  Journey player(StartingPoint::LateGame);
  const auto skin = Design().SkinDataDataMap.Get("MAIN_HOSPITAL_BRICK");
  SetBalance(player, skin->skinid, 1);
  Profile().OwnedSkins.Set(skin->skinid, 1);
  const int CVs = player.Amount("CvCurrency");
  MissionManager::Instance()->giveReward(1, MissionRewardType::HospitalSkin, skin->skinid, "Test");
  MissionManager::Instance()->checkForQueuedRecruitmentScene(false);
  OpenFolder(player);
  Look(player, "owned_style");
  EXPECT_TRUE(player.Sees("Already yours"));
  EXPECT_EQ(player.Amount("CvCurrency"), CVs + skin->cvduplicationreward);
}

TEST(Store, AnOfferPopUpsPriceFollowsItsPromotion) {
  Journey player(StartingPoint::TutorialDone);
  SetBalance(player, "EnergyNormal", 0);
  for (const auto& staff : Profile().StaffOwned) staff->updateEnergy(-60);
  for (const char* button : {"HudMenu", "HudStaff", "StaffDetailsButton", "BuyEnergyNormal"}) Press(player, button);
  player.Until("StoreOfferPopUp");
  for (int bought = 0; bought < 2; ++bought) {
    EXPECT_TRUE(player.CanTap("6"));
    for (const char* button : {"Offer_EnergyNormalPack/BuyOffer", "Continue"}) Press(player, button);
    player.Until("StoreOfferPopUp");
  }
  EXPECT_FALSE(player.CanTap("6"));
  EXPECT_TRUE(player.CanTap("10"));
}

TEST(Store, APromotionWearsItsStickersAndTakesItsPriceWithItWhenItEnds) {
  Journey player(StartingPoint::TutorialDone);
  SetBalance(player, kGems, 100);
  player.Restart((DateTime(2027, 4, 1, 0, 0, 0, DateTimeKind::Utc) - TimeManager::Now()).TotalSeconds() - 3600);
  Settle(player);
  OpenStoreAt(player, "Cash", "CashSafe");
  Look(player, "extra_value");
  EXPECT_TRUE(player.Sees("+4,000 free"));
  Press(player, "Tab_Supplies");
  ScrollTo(player, FindObject("Offer_Campaign"));
  Look(player, "stickers");
  EXPECT_TRUE(player.Sees("Spring offer") && player.Sees("-25%") && player.Sees("59m"));
  // A timer meant for the last minute hides until then; a sticker of the plain kind leaves its look to the scene.
  const auto timer = FindObject("Offer_Campaign")->GetComponentInChildren<TimerSticker>();
  const auto promotion = GameData::Promotions()->Item("SpringCampaign");
  timer->object->AddComponent<CustomSticker>()->Setup(*promotion, {.value = "1"});
  EXPECT_TRUE(timer->IsActiveSelf());
  timer->Setup(*promotion, {.value = "1"});
  EXPECT_FALSE(timer->IsActiveSelf());

  player.Skip(3600);
  player.Wait(6);
  EXPECT_FALSE(player.Sees("Spring offer"));
  EXPECT_EQ(FindObject("Offer_Campaign")->GetComponent<OfferPriceDisplay>()->Cost, 20);
  Buy(player, "Campaign");
  EXPECT_EQ(player.Amount(kGems), 80);
}

TEST(Wheel, CountsThingsButNotCashOrReputation) {
  using enum MissionRewardType;
  for (const auto type : {SoftCurrency, Reputation, EventReputation})
    EXPECT_EQ(SpinReelSymbolRewardSlot::AmountText({.type = type, .amount = 2}), "2");
  for (const auto type : {ConsumableHypothermy, HardCurrency, DepartmentUnlock})
    EXPECT_EQ(SpinReelSymbolRewardSlot::AmountText({.type = type, .amount = 2}), "2x");
}

TEST(Wheel, SpinsBrieflyWithoutAnimationSettings) {
  Journey player(StartingPoint::LateGame);
  Profile().SpinHistory = {};
  const auto config = std::make_shared<SpinConfig>(*SpinManager::Instance()->Config);
  config->animationConfig = {};
  SpinManager::Instance()->Config = nullptr;
  EXPECT_FALSE(SpinManager::Instance()->CooldownIsKnown());
  SpinManager::Instance()->Config = config;
  EXPECT_TRUE(SpinManager::Instance()->CooldownIsKnown());
  for (const char* button : {"HudSpin", "Spin"}) Press(player, button);
  player.WaitFor([] { return Profile().SpinHistory.lastSpinNumber == 1; }, "the reel to stop", 5);
}

TEST(Wheel, StopsOnWhatItPaysGivesOneMoreSpinForAnAdvertAndThenCountsDown) {
  Journey player(StartingPoint::LateGame);
  Profile().SpinHistory = {};
  Press(player, "HudSpin");
  player.Until("SpinPopUp");
  Look(player, "wheel");
  const SpinReward drawn = SpinManager::Instance()->GetNextSpinData()->RewardSet().rewards.front();
  Press(player, "Spin");
  EXPECT_FALSE(player.CanTap("CloseButton"));
  player.WaitFor([] { return Profile().SpinHistory.lastSpinNumber == 1; }, "the reel to stop");
  Look(player, "wheel_prize");
  EXPECT_EQ(FindObject("Prize")->GetComponentInChildren<Text>()->GetText(),
            SpinReelSymbolRewardSlot::AmountText(drawn));
  EXPECT_EQ(FindObject("Prize")->GetComponentInChildren<Image>()->GetPicture(), RewardIconsMap::Get(drawn));
  const auto burst = FindObjectOfType<UIParticles>();
  EXPECT_FALSE(burst->object->Children().empty());
  burst->Clear();
  player.Frames();
  EXPECT_TRUE(burst->object->Children().empty());

  Press(player, "SpinAgain");
  Press(player, "AdvertClose");
  player.Until(kHospital);
  EXPECT_EQ(Profile().SpinHistory.lastSpinNumber, 2);
  Look(player, "wheel_timer");
  EXPECT_TRUE(player.Sees("7h 59m"));
  EXPECT_FALSE(player.CanTap("HudSpin"));
}

TEST(Wheel, LeftOpenUntilTheNextSpinPaysThatToo) {
  Journey player(StartingPoint::LateGame);
  Profile().SpinHistory = {};
  for (const char* button : {"HudSpin", "Spin"}) Press(player, button);
  player.WaitFor([&] { return player.CanTap("CloseButton"); }, "the prize");
  player.Skip(8 * 3600 + 1);
  player.Wait(1);
  Look(player, "wheel_again");
  Press(player, "Spin");
  player.WaitFor([] { return Profile().SpinHistory.lastSpinNumber == 2; }, "the second prize");
}

}  // namespace

}  // namespace game
