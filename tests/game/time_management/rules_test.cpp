#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/time_management/character/pathfinding.h"
#include "game/time_management/commands/commands.h"
#include "game/time_management/requests/order_request.h"

namespace game::nursery {
namespace {

using testing::ElementsAre;

class NurseryRules : public testing::Test {
 protected:
  enum class Outcome { Succeed, Fail, Wait };

  // Writes its name into the trace when it runs, and a dash when it is cleaned up.
  struct Probe : BaseCommand {
    Probe(std::string& into, char letter, Outcome result) : trace(into), name(letter), outcome(result) {}
    void execute() override {
      trace += name;
      if (outcome == Outcome::Succeed) notifySuccess();
      if (outcome == Outcome::Fail) notifyFail();
    }
    void preNotifyClean() override { trace += '-'; }

    std::string& trace;
    char name;
    Outcome outcome;
  };

  CommandPtr Step(char name, Outcome outcome = Outcome::Succeed) {
    return std::make_shared<Probe>(trace, name, outcome);
  }
  static CommandPtr Sequence(std::vector<CommandPtr> steps) { return std::make_shared<SequenceCommand>(steps); }

  static OrderRequestPtr Request(const std::vector<ActionData>& actions) {
    const auto request = std::make_shared<OrderRequest>(actions, false, GlobalSettings(),
                                                        ScoringData{5, 10, 1, 0, 0.5f}, nullptr, 1, false);
    request->InitSignals();
    for (const auto& action : request->actions) action->NotifyOnShowed();
    return request;
  }

  Slots slots;
  std::string trace;
  CommandQueue queue;
};

TEST_F(NurseryRules, AnAlternativeFallsBackAndTheQueueGoesOnAfterAFailure) {
  queue.onFail.Add(kNoOwner, [&] { trace += '!'; });
  queue.onComplete.Add(kNoOwner, [&] { trace += '.'; });
  queue.Push<AlternativeCommand>(
      std::vector{Sequence({Step('a', Outcome::Fail), Step('b')}), Sequence({Step('c'), Step('d')})});
  queue.pushCommand(Step('e', Outcome::Fail));
  queue.pushCommand(Step('f'));
  queue.startProccessing();
  EXPECT_EQ(trace, "a-c-d-e-!f-.");
  EXPECT_FALSE(queue.isProccessing());
}

TEST_F(NurseryRules, AbortingACompositeCleansItsRunningChildAndTriesNoOther) {
  queue.onAbort.Add(kNoOwner, [&] { trace += 'x'; });
  queue.Push<AlternativeCommand>(std::vector{Sequence({Step('a', Outcome::Wait)}), Step('b')});
  queue.pushCommand(Step('c'));
  queue.startProccessing();
  queue.currentCommand()->abort();
  EXPECT_EQ(trace, "a-xc-");
}

TEST_F(NurseryRules, AnActionScoresByTheTimeLeft) {
  struct Case {
    float after;
    bool rushed;
    int score;
    bool happy;
  };
  for (const Case& each : {Case{4, false, 11, true},
                           {6, false, 9, false},
                           {7.5f, false, 8, false},
                           {8.5f, false, 6, false},
                           {9, true, 8, true}}) {
    const auto request = Request({{"Teddy", 10}});
    request->UpdateTimePassed(each.after);
    request->actions[0]->Finish(each.rushed);
    EXPECT_TRUE(request->Succeed);
    EXPECT_EQ(request->Score, each.score) << each.after;
    EXPECT_EQ(request->WasCustomerHappy, each.happy) << each.after;
  }
}

TEST_F(NurseryRules, ADeliveryRevivesAnExpiredActionAndAFailedRequestScoresNothing) {
  const auto request = Request({{"Teddy", 5}, {"Formula", 10}});
  request->UpdateTimePassed(6);
  EXPECT_FALSE(request->completed);
  request->FinishAction("Formula");
  EXPECT_EQ(request->actions[0]->RemainingTime(), 5);
  request->UpdateTimePassed(5);
  EXPECT_TRUE(request->completed);
  EXPECT_FALSE(request->Succeed);
  EXPECT_EQ(request->Score, 0);
}

TEST_F(NurseryRules, PathsGoRoundFurniture) {
  const Ref<Object> floor = Object::Create("Floor");
  const auto grid = floor->AddComponent<Grid>();
  grid->gridWorldSize = {5, 5};
  grid->CreateGrid();
  const auto finder = floor->AddComponent<Pathfinding>();
  const auto cell = [&](int x, int y) { return grid->At(x, y).Position; };
  EXPECT_THAT(finder->FindPath(cell(0, 0), cell(3, 1)), ElementsAre(cell(1, 1), cell(2, 1), cell(3, 1)));
  for (int y = 0; y < 3; ++y) grid->At(1, y).IsWall = false;
  EXPECT_THAT(finder->FindPath(cell(0, 0), cell(2, 0)),
              ElementsAre(cell(0, 1), cell(0, 2), cell(1, 3), cell(2, 2), cell(2, 1), cell(2, 0)));
  EXPECT_THAT(finder->FindPath(cell(0, 0), cell(1, 1)), ElementsAre());
}

}  // namespace
}  // namespace game::nursery
