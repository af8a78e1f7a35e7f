/*
 * Feeds pointer, wheel and key events into an Input and steps it frame by frame. Events wait until
 * BeginFrame turns them into the touches and keys of that frame.
 */
#include "engine/input/input.h"

namespace engine {
namespace {

using testing::ElementsAre;

constexpr float kFrame = 1.0f / 60;

TEST(InputTest, AQuickDragIsSpreadOverFramesAndAHeldButtonKeepsReporting) {
  Input input;
  input.PointerMove({1, 1});
  input.PointerDown({10, 10});
  input.PointerMove({20, 10});
  input.PointerMove({30, 10});
  input.PointerUp({30, 10});
  input.PointerDown({50, 50});
  std::vector<std::pair<TouchPhase, float>> seen;
  for (int frame = 0; frame < 5; ++frame) {
    input.BeginFrame(kFrame);
    for (const Touch& touch : input.Touches()) seen.emplace_back(touch.phase, touch.deltaPosition.x);
  }
  using enum TouchPhase;
  // The two moves merge into one step of 30 - 10 = 20, while each press and release gets a frame
  // of its own.
  EXPECT_THAT(seen, ElementsAre(std::pair(Began, 0), std::pair(Moved, 20), std::pair(Ended, 0), std::pair(Began, 0),
                                std::pair(Stationary, 0)));
}

TEST(InputTest, TheWheelSpreadsTwoFingersAndLiftsThem) {
  Input input;
  input.Wheel(2);
  float spread = 0;
  for (input.BeginFrame(kFrame); input.TouchCount() == 2; input.BeginFrame(kFrame)) {
    spread += input.Touches()[1].deltaPosition.x - input.Touches()[0].deltaPosition.x;
    EXPECT_FALSE(input.Pointer());
  }
  // Two wheel steps widen the gap by 80 in all, summed over the frames in which both fingers are
  // down.
  EXPECT_NEAR(spread, 80, 0.01f);
  EXPECT_TRUE(input.IsIdle());
}

TEST(InputTest, AKeyHoldsForOneFrameUnlessConsumed) {
  Input input;
  input.KeyDown(Key::Back);
  input.KeyDown(Key::Enter);
  input.BeginFrame(kFrame);
  // Consuming hides this key for the rest of the frame and leaves the others alone.
  input.ConsumeKey(Key::Enter);
  EXPECT_TRUE(input.KeyWentDown(Key::Back));
  EXPECT_FALSE(input.KeyWentDown(Key::Enter));
  input.BeginFrame(kFrame);
  EXPECT_FALSE(input.KeyWentDown(Key::Back));
}

}  // namespace
}  // namespace engine
