/*
 * Checks how a topic's research tree opens, locks, grows dearer and starts over. The tests put
 * node records into the profile, let ResearchNodeManager claim them and recompute the tree, and
 * then read the outcome through ResearchTopicManager. The switches on the topic manager decide
 * whether branches lock each other, whether a tree gains levels and whether it can be replayed. A
 * changed switch or record shows in the node states after the tree has been updated or reset.
 */
#include "game/content_data/rows/research_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/staffing/used_staff_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/records/staff_records.h"
#include "game/research/levels/leveled_research_node.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/topics/research_topic_manager.h"
#include "support/journey.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing_support::Journey;
using testing_support::StartingPoint;
using State = ResearchNodeStates;

// Topic 008 is a root (1) with two branches (2, 3) that join again (4) and end in two leaves (5, 6).
class ResearchTest : public testing::Test {
 protected:
  // Takes nodes to Completed in the order given, without running their research: number 3 becomes
  // "008.003", is stored as waiting for its prize and is then claimed. The update follows each
  // claim because it passes the change on to the neighbouring nodes. A failed claim leaves this
  // helper, not the calling test.
  void Complete(std::initializer_list<int> numbers) {
    for (const int number : numbers) {
      const std::string id = fmt::format("008.{:03}", number);
      Profile().saveResearchNodeProfileData(id,
                                            std::make_shared<ProfileResearchNodeData>(id, State::CompletedWaitPrize));
      ASSERT_TRUE(nodes->ClaimResearchNode(*Profile().ListResearchNodes.At(id)));
      nodes->UpdateTreeByTopicId("008", false);
    }
  }
  // Follows the topic's own node order, so index 0 is node 001 and index 1 is node 002.
  std::vector<State> States() const {
    std::vector<State> states;
    for (const auto& node : topics->TopicNodeList.At("008")) states.push_back(node->researchNodeState);
    return states;
  }

  // Declared first because members are built in order and destroyed in reverse: the journey exists
  // before the managers are asked for and is still there when the references go.
  Journey player{StartingPoint::LateGame};
  Ref<ResearchNodeManager> nodes = ResearchNodeManager::Instance();
  Ref<ResearchTopicManager> topics = ResearchTopicManager::Instance();
};

TEST_F(ResearchTest, TakingABranchLocksItsSiblingButNotWhereTheyJoin) {
  using enum ResearchNodeStates;
  Complete({1});
  EXPECT_THAT(States(), ElementsAre(Completed, InList, InList, Dormant, Dormant, Dormant));
  Complete({3});
  // Node 4 opens although one of its two parents is locked, so a single completed parent is
  // enough.
  EXPECT_THAT(States(), ElementsAre(Completed, LockedByPath, Completed, InList, Dormant, Dormant));
  // Two completed nodes are half of the four on a way from root to leaf. Against the whole tree of
  // six they are 33.3 percent, given as 33.
  EXPECT_EQ(topics->GetTreeCompletionPercentage("008"), 50);
  EXPECT_EQ(topics->GetTreeAbsoluteCompletionPercentage("008"), 33);

  // The lock is worked out anew at each update, so with the switch off the same tree shows node 2
  // as open again.
  topics->LockByPathEnabled = false;
  nodes->UpdateTreeByTopicId("008", false);
  EXPECT_EQ(States()[1], InList);
}

TEST_F(ResearchTest, ADepartmentConditionCanLookOneLevelAhead) {
  EXPECT_FALSE(topics->IsResearchTopicValid("015"));
  EXPECT_TRUE(topics->IsResearchTopicValid("015", true));
}

TEST_F(ResearchTest, AMemberIsSaidToWorkOnTheStudyThatRuns) {
  const int staffId = Profile().StaffOwned.front()->StaffID;
  // The member is named in both records, but one study is merely listed. The answer has to come
  // from the node's state, not from the first record that holds the id.
  for (const auto& [id, state] : {std::pair("008.001", State::Processing), {"008.002", State::InList}}) {
    const auto record = std::make_shared<ProfileResearchNodeData>(id, state);
    record->staffIds[0] = staffId;
    Profile().saveResearchNodeProfileData(id, record);
    // The manager keeps a state of its own beside the profile's record, so both are set.
    nodes->researchNodeStatus.At(id)->UpdateNodeState(state);
  }
  UsedStaffManager::Instance()->Add(staffId, StaffAssignationType::ResearchNode, "008.001");
  EXPECT_EQ(nodes->GetRunningResearchDataOfStaff(staffId)->entryid, "008.001");
}

TEST_F(ResearchTest, CostsGrowBeyondTheTableUpToTheirCaps) {
  const struct {
    int level, cost, stethoscopes, energy;
    // Levels 1 and 2 have rows of their own; above that the repeat row takes over. At level 5 the
    // cost of 900 equals 450 plus three steps of 150, and the boost 0.33 plus three steps of
    // 0.015. At level 1000 the same steps would give 150150, so the cap of 50000 applies.
    float boost;
  } cases[] = {{1, 300, 1, 10, 0.3f}, {2, 450, 2, 12, 0.33f}, {5, 900, 2, 15, 0.375f}, {1000, 50000, 10, 60, 0.6f}};
  for (const auto& expected : cases) {
    topics->researchTopicStatus.At("008")->treeLevel = expected.level;
    const LeveledResearchNode& node = *ResearchTreeLevelManager::Instance()->LeveledResearchNodes.At("008.001");
    EXPECT_EQ(node.OnInfiniteScale(), expected.level > 2);
    EXPECT_EQ(node.TreeLevelScaleMap()->treelevel,
              expected.level > 2 ? TreeLevelScaleDataEntry::LevelRepeatToken : expected.level);
    EXPECT_EQ(node.CurrencyCost(), expected.cost);
    EXPECT_THAT(node.ResourceAmountRequired(), ElementsAre(expected.stethoscopes, 0, 0));
    EXPECT_THAT(node.StaffEnergyRequired(false), ElementsAre(expected.energy));
    EXPECT_FLOAT_EQ(node.GameBoostPercent(), expected.boost);
    // The boost lasts equally long in every case; the level raises its strength but not its time.
    EXPECT_EQ(node.GameBoostTime(), 8);
  }
}

TEST_F(ResearchTest, WithLevelUpOffAFinishedTreeIsResetOnlyIfReplayable) {
  topics->TreeLevelUpEnabled = topics->LockByPathEnabled = topics->AreTreesReplayable = false;
  // Node 3 is left out, yet the tree still becomes ready for a reset. What counts is the claimed
  // last reward of both leaves, 5 and 6, and one of them is not enough.
  Complete({1, 2, 4, 5, 6});
  Profile().ListResearchNodes.At("008.005")->lastNodeRewardClaimed = true;
  EXPECT_FALSE(topics->IsReadyForReset("008"));
  Profile().ListResearchNodes.At("008.006")->lastNodeRewardClaimed = true;
  ASSERT_TRUE(topics->IsReadyForReset("008"));

  // With replay off, the reset marks the topic but leaves its nodes completed. With replay on, the
  // second call opens the root again, and the level stays at 1 because levelling up is off.
  topics->ResetCompleteTree("008");
  EXPECT_TRUE(topics->researchTopicStatus.At("008")->HasBeenReset());
  EXPECT_EQ(States()[0], State::Completed);
  topics->AreTreesReplayable = true;
  topics->ResetCompleteTree("008");
  EXPECT_EQ(States()[0], State::InList);
  EXPECT_EQ(topics->researchTopicStatus.At("008")->treeLevel, 1);
}

TEST_F(ResearchTest, ACircleOfParentsIsCutInsteadOfWalkedForEver) {
  player.AllowError("cannot follow");
  // The real nodes are removed, so the topic consists of two rows that name each other as parent
  // and has no root to start from.
  nodes->researchNodeStatus.Clear();
  for (const auto& [id, parent] : {std::pair("008.001", "loop"), {"loop", "008.001"}}) {
    const auto row = std::make_shared<ResearchNodesDataEntry>();
    row->entryid = id;
    row->topicid = "008";
    row->nodedependencyid = {parent};
    nodes->researchNodeStatus.Set(id, std::make_shared<ResearchNodeStatus>(row));
  }
  // Run again by hand because the nodes were exchanged after the first initialisation.
  nodes->OnPostInitialization();
  nodes->UpdateTreeByTopicId("008", false);
  EXPECT_EQ(topics->GetActiveMaxPathLength("008"), 1);
}

}  // namespace
}  // namespace game
