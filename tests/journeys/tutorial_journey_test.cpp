#include "game/content_data/rows/vod_odo_id.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "support/journey.h"
#include "support/story.h"
#include "support/surgeon.h"

namespace {

using namespace game;
using namespace testing_support;
using enum VodOdoID;

VodOdoID OpenStep() { return VodOdoManager::Instance()->CurrentVodOdoID; }

bool TapFirstOf(Player& player, std::initializer_list<const char*> names) {
  const auto found = std::ranges::find_if(names, [&](const char* name) { return player.CanTap(name); });
  if (found != names.end()) player.Tap(*found);
  return found != names.end();
}

// A new player, who does what the screen asks and nothing else.
class Newcomer {
 public:
  explicit Newcomer(Journey& player) : player_(player) {
    player.afterFrame = [this] {
      const auto steps = VodOdoManager::Instance();
      if (steps && steps->IsThereAVododoRequested() && (shown.empty() || shown.back() != OpenStep()))
        shown.push_back(OpenStep());
    };
  }
  ~Newcomer() { player_.afterFrame = nullptr; }

  void FollowUntil(const std::function<bool()>& done, std::string_view what) {
    for (int turns = 0; !done(); ++turns) {
      if (turns == 400)
        throw PlayError(fmt::format("Never reached {}: {}", what,
                                    player_.Screen()["scenes"].Dump() + player_.Screen()["texts"].Dump()));
      TakeTurn();
      player_.Wait(0.3f);
    }
  }
  void FollowUntilStep(VodOdoID step) {
    FollowUntil([&] { return OpenStep() == step && player_.Top() == "VodOdoesScene" && !player_.IsBusy(); },
                EnumName(step));
  }
  // Until nothing has covered the hospital for a while.
  void FollowUntilFree() {
    int calm = 0;
    FollowUntil(
        [&] {
          return (calm = player_.Top() == "HospitalMainView" && !player_.IsBusy() && OpenStep() == None ? calm + 1
                                                                                                        : 0) > 8;
        },
        "the hospital");
  }

  std::vector<VodOdoID> shown;
  // The steps that found nothing to point at.
  std::vector<VodOdoID> lost;

 private:
  void TakeTurn() {
    if (player_.IsBusy()) return;
    const std::string top = player_.Top();
    if (top == "OperationScene") return PlaySurgery(player_);
    if (top == "GachaScene") {
      TapFirstOf(player_, {"OpenBox", "BackButton"});
      return;
    }
    if (top == "VodOdoesScene") {
      if (player_.CanTap("StepLost")) lost.push_back(OpenStep());
      TapFirstOf(player_, {"StepTarget", "StepLost", "Continue", "Tab_Recruitment"});
      return;
    }
    TapFirstOf(player_, {"AcceptButton", "NextLine", "EndDialogue", "Continue", "CloseButton"});
  }

  Journey& player_;
};

TEST(TutorialJourney, ANewPlayerIsLedThroughTheOpening) {
  Journey player;
  AnswerFirstQuestions(player);
  player.WaitFor([&] { return player.Scenes().front() == "HospitalMainView"; }, "the hospital", 90);
  Newcomer newcomer(player);
  newcomer.FollowUntilStep(IntroductionToBreakRoomG);
  EXPECT_THAT(newcomer.lost, testing::IsEmpty());
}

}  // namespace
