#include "engine/audio/audio_source.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/backend_bridge/collections/game_item.h"
#include "game/content_data/rows/research_rows.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/content_data/store/data_manager.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/profile/local_profile_data.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/screens/research_helper.h"
#include "game/research/screens/research_resource_controller.h"
#include "game/research/screens/research_topics_window_scene_controller.h"
#include "game/research/screens/research_tree_window_scene_controller.h"
#include "game/research/topics/research_topic_manager.h"
#include "game/store/economy/reputation_handler.h"
#include "providers/local/backend/local_backend.h"
#include "support/dialogue.h"
#include "support/journey.h"
#include "support/shortcuts.h"

namespace game {
namespace {

using namespace testing_support;

class ResearchJourney : public testing::Test {
 protected:
  static ResearchNodeStates StateOf(size_t node) {
    return ResearchTopicManager::Instance()->TopicNodeList.At("008").at(node)->researchNodeState;
  }
  void Give(std::string_view good, int amount) {
    SetBalance(player, good, amount);
    ReopenHospital(player);
  }
  void OpenTree() {
    player.Tap("HudResearch");
    player.Until("MedicalResearchScene");
    player.Wait(1);
    player.ExpectTidyScreen();
    player.Tap("Topic008");
    player.Until("MedicalResearchTreeScene");
    player.Wait(1);
  }
  void OpenRoot() {
    OpenTree();
    player.Tap("Fresh Linen");
    player.Until("MedicalResearchTreeDetailScene");
    player.Wait(1);
    player.ExpectTidyScreen();
  }

  // Runs the open study to its end and claims it, which leads back to the tree.
  void Study(std::initializer_list<const char*> staff) {
    for (const char* member : staff) AddStaff(player, member);
    player.Tap("ResearchStart");
    ReachHospital(player);
    ReopenHospital(player, 24 * 3600);
    player.Tap("HudResearch");
    player.Until("MedicalResearchTreeDetailScene");
    player.Tap("ResearchStart");
    player.Until("MedicalResearchTreeScene");
    player.Wait(3);
  }
  void OpenNode(const std::string& id) {
    player.Tap(id + "/Card");
    player.Until("MedicalResearchTreeDetailScene");
    player.Wait(1);
    player.ExpectTidyScreen();
  }

  Journey player{StartingPoint::LateGame};
};

TEST_F(ResearchJourney, AStudyTakesItsCostsRunsWhileAwayAndUnlocksItsChildren) {
  const auto row = Design().ResearchNodesDataMap.At("008.001");
  providers::LocalBackend::Current().SetBalance("SoftCurrency", row->currencycost);
  Give("Research_Stethoscope", row->resourceamountrequired[0]);
  Profile().SeenResearchDetailsHighlightSequence = 1;
  OpenRoot();
  AddStaff(player, "Nurse_Daksha");
  const auto nurse = Profile().GetStaffProfileDataByType("Nurse_Daksha");
  player.Tap("Daksha Rao");
  player.Wait(0.6f);
  const float energy = nurse->EnergyCurrentFloat;
  player.Tap("ResearchStart");
  EXPECT_FALSE(player.CanTap("RemoveStaff"));
  player.Until("HospitalMainView");
  player.Wait(2);
  EXPECT_EQ(StateOf(0), ResearchNodeStates::Processing);
  EXPECT_EQ(Profile().SeenResearchDetailsHighlightSequence, 3) << "The staff and Start were pointed out and pressed";
  EXPECT_EQ(player.Amount("SoftCurrency"), 0);
  EXPECT_EQ(player.Amount("Research_Stethoscope"), 0);
  EXPECT_EQ(nurse->EnergyCurrentFloat, energy - row->staffenergyrequired[0]);

  ReopenHospital(player, 9 * 60);
  EXPECT_EQ(StateOf(0), ResearchNodeStates::CompletedWaitPrize);
  player.Tap("HudResearch");
  player.Until("MedicalResearchTreeDetailScene");
  player.Wait(1);
  player.Tap("ResearchStart");
  player.Until("MedicalResearchTreeScene");
  player.Wait(3);
  EXPECT_EQ(StateOf(0), ResearchNodeStates::Completed);
  EXPECT_EQ(StateOf(1), ResearchNodeStates::InList);
}

TEST_F(ResearchJourney, TheBaysStaffAreOfferedOnceItsClinicIsOpen) {
  Profile().GetStaffProfileDataByType("Nurse_Grace")->InHospitalId = "BEACH_HOSPITAL";
  OpenRoot();
  for (const bool isLocked : {false, true}) {
    HospitalHelper::GetHospitalProfileData("BEACH_HOSPITAL")->HospitalLocked = isLocked;
    player.Tap("Add");
    player.Wait(0.6f);
    EXPECT_EQ(!FindObject("Nurse_Grace"), isLocked);
    player.Tap("CloseTray");
    player.Wait(0.6f);
  }
}

TEST_F(ResearchJourney, TheLessonOfARunningStudyWaitsForANewLevelsWindow) {
  Give("Research_Stethoscope", 10);
  ReputationHandler::UpdateReputation(ReputationHandler::GetReputationNeededForRankUp() - 1, true, "Gift", "Test");
  Profile().RemoveVodOdoSeenData(VodOdoID::ResearchRunning);
  OpenRoot();
  AddStaff(player, "Nurse_Daksha");
  player.Tap("ResearchStart");
  player.Until("RankUpPopUpScene");
  player.Wait(3);
  player.Tap("AcceptButton");
  player.Until("VodOdoesScene");
}

TEST_F(ResearchJourney, TheTreeCanBeBroughtUpToDateAndTheTopicsTellOfTheirFocus) {
  OpenTree();
  ResearchTopicManager::Instance()->TopicNodeList.At("008").at(0)->researchNodeState = ResearchNodeStates::Completed;
  FindObjectOfType<ResearchTreeWindowSceneController>()->TriggerUpdateAllResearchTree();
  EXPECT_EQ(StateOf(1), ResearchNodeStates::InList);

  const auto focuses = std::make_shared<int>();
  ResearchTopicsWindowSceneController::OnResearchTopicWindowFocus().Add(kNoOwner, [focuses] { ++*focuses; });
  player.Back();
  player.Until("MedicalResearchScene");
  EXPECT_EQ(*focuses, 1);
}

TEST_F(ResearchJourney, ACardCanStandOverItsParentOrBelow) {
  for (const auto& [id, direction] : {std::pair("008.002", "Top"), {"008.003", "Bottom"}}) {
    auto& row = ResearchNodeManager::Instance()->researchNodeStatus.At(id)->researchNodeData;
    const auto changed = std::make_shared<ResearchNodesDataEntry>(*row);
    changed->nodebranchconfiguration = {direction};
    row = changed;
  }
  OpenTree();
  const Vec2 parent = player.PointOf(FindObject("008.001"));
  const Vec2 over = player.PointOf(FindObject("008.002"));
  const Vec2 below = player.PointOf(FindObject("008.003"));
  EXPECT_EQ(std::pair(over.x, below.x), std::pair(parent.x, parent.x));
  EXPECT_LT(over.y, parent.y);
  EXPECT_EQ(parent.y - over.y, below.y - parent.y);
}

TEST_F(ResearchJourney, EachScreenClicksAsItIsLeft) {
  OpenRoot();
  const auto sounding = [] {
    return CountIf(FindObjectsOfType<AudioSource>(), [](const auto& each) { return each->IsPlaying(); });
  };
  for (const char* beneath : {"MedicalResearchTreeScene", "MedicalResearchScene", "HospitalMainView"}) {
    const int before = sounding();
    Scenes().GetLastSceneControllerOnScreen()->OnBackTransition();
    EXPECT_EQ(sounding(), before + 1) << beneath;
    player.Until(beneath);
    player.Wait(2);
  }
}

TEST_F(ResearchJourney, AMissingItemKeepsTheStudyShutUntilItIsBought) {
  OpenRoot();
  AddStaff(player, "Nurse_Daksha");
  EXPECT_FALSE(player.CanTap("ResearchStart"));
  const Ref<Object> missingMark = FindObjectOfType<ResearchResourceItemController>()->object->FindDescendant("buy");
  // The bar's counter hears of a change first, and would fetch the new balance for the mark too.
  ResearchHelper::Item(ResearchResourceType::Stethoscope)->OnBalanceChanged.RemoveAll(PlayerTopBarLogic::Instance());
  for (const int amount : {10, 0}) {
    providers::LocalBackend::Current().SetBalance("Research_Stethoscope", amount);
    player.Frames(3);
    EXPECT_EQ(missingMark->IsActiveSelf(), amount == 0);
  }
  player.Tap("Research_Stethoscope");
  player.Until("ResourcesOfferPopUp");
  player.Wait(1);
  player.Tap("BuyOffer");
  player.WaitFor([&] { return player.Amount("Research_Stethoscope") > 0; }, "the stethoscopes");
  player.Wait(1);
  while (!player.PopUps().empty()) {
    player.Back();
    player.Wait(1);
  }
  EXPECT_TRUE(player.CanTap("ResearchStart"));
}

TEST_F(ResearchJourney, ShortCashOpensTheTopUpAndStartsNothing) {
  providers::LocalBackend::Current().SetBalance("SoftCurrency", 5);
  Give("Research_Stethoscope", 10);
  OpenRoot();
  AddStaff(player, "Nurse_Daksha");
  player.Tap("ResearchStart");
  player.Until("TopUpPopUp");
  player.Wait(1);
  EXPECT_EQ(StateOf(0), ResearchNodeStates::InList);
  player.Tap("AcceptButton");
  player.Until("MedicalResearchTreeDetailScene");
  player.Wait(1);
  EXPECT_TRUE(player.CanTap("BarStethoscopes"));
  player.Tap("ResearchStart");
  player.Until("HospitalMainView");
  player.Wait(1);
  EXPECT_EQ(StateOf(0), ResearchNodeStates::Processing);
  EXPECT_TRUE(player.CanTap("HudResearch"));
}

TEST_F(ResearchJourney, OneBranchShutsTheOtherAndItsRewardRaisesTheTopicsLevel) {
  for (const char* item : {"Research_Bloodbag", "Research_Vaccine"})
    providers::LocalBackend::Current().SetBalance(item, 10);
  Give("Research_Stethoscope", 10);
  OpenRoot();
  Study({"Nurse_Daksha"});
  OpenNode("008.003");
  Study({});
  EXPECT_EQ(StateOf(1), ResearchNodeStates::LockedByPath);
  OpenNode("008.002");
  EXPECT_FALSE(player.CanTap("ResearchStart"));
  player.Back();
  OpenNode("008.004");
  Study({"Nurse_Daksha", "Doctor_Felix"});
  OpenNode("008.005");
  player.Tap("Add");
  player.Wait(0.6f);
  for (const auto& [nurse, isUntrained] : {std::pair("Nurse_Daksha", true), {"Nurse_Grace", false}})
    EXPECT_EQ(FindObject(nurse)->FindDescendant("_statTooLow")->IsActiveSelf(), isUntrained) << nurse;
  player.Tap("CloseTray");
  player.Back();
  OpenNode("008.006");
  Study({"Nurse_Daksha", "Doctor_Felix", "Auxiliary_Tess"});

  const int cash = player.Amount("SoftCurrency");
  for (int taps = 0; taps < 2; ++taps) player.Tap("008.006_price/Card");
  // The tree leaves by itself, but not from under a screen that was opened meanwhile.
  player.Tap("BarCash");
  player.Wait(3);
  EXPECT_EQ(player.Top(), "StoreScene");
  player.Back();
  player.Until("MedicalResearchScene");
  player.Wait(2);
  EXPECT_EQ(player.Amount("SoftCurrency"), cash + 4000);
  EXPECT_TRUE(player.Sees("Level 2"));
  player.Tap("Topic008");
  player.Until("MedicalResearchTreeScene");
  OpenNode("008.001");
  EXPECT_TRUE(player.Sees("450"));
}

}  // namespace
}  // namespace game
