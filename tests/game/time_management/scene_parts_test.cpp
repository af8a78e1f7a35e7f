// The parts of a level that can be tried without one.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/install.h"
#include "engine/ui/widgets.h"
#include "game/time_management/character/pathfinding.h"
#include "game/time_management/components.h"
#include "game/time_management/requests/bubble_commands.h"
#include "support/graphics_fixture.h"

namespace game::nursery {
namespace {

class NurseryParts : public GraphicsFixture {
 protected:
  NurseryParts() {
    InstallUi();
    RegisterTimeManagementComponents(Slot<ComponentRegistry>());
  }
};

TEST_F(NurseryParts, ASectorHoldsThePointsOfItsCollider) {
  Load(
      R"(<Object id="left" position="-2 0 0"><BoxCollider2D size="4 2"/><LevelSector neighbouringSectors="#right"/></Object>
          <Object id="right" position="2 0 0"><BoxCollider2D size="4 2"/><LevelSector/></Object>)");
  const auto left = Named<LevelSector>("left");
  EXPECT_TRUE(left->ContainsPosition({-3, 0.5f}));
  EXPECT_FALSE(left->ContainsPosition({1, 0.5f}));
  EXPECT_TRUE(left->neighbouringSectors.at(0)->ContainsPosition({1, 0.5f}));
}

TEST_F(NurseryParts, AnEventCanMoveTheStartScreensPanels) {
  Load(R"(<Canvas>
            <TimeManagementLevelStartController rewardsPositionY="40" staffPositionY="-60"/>
            <Box id="rewardsPanel" anchor="center" x="10" size="20"/>
            <Box id="staffPanel" anchor="center" x="30" size="20"/>
            <TapArea id="button" onClick="AdjustPosition"/>
          </Canvas>)");
  Named<Button>("button")->onClick();
  EXPECT_EQ(Named<RectTransform>("rewardsPanel")->AnchoredPosition(), Vec2(10, 40));
  EXPECT_EQ(Named<RectTransform>("staffPanel")->AnchoredPosition(), Vec2(30, -60));
}

TEST_F(NurseryParts, AnImageFadesOutAndIsSwitchedOff) {
  Load(R"(<Canvas><Image id="picture" active="false"/></Canvas>)");
  const auto picture = Named<Image>("picture");
  CommandQueue queue;
  queue.Push<FadeOutCommand>(picture, 0.5f);
  queue.startProccessing();
  for (int frame = 0; frame < 15; ++frame) queue.Update();
  EXPECT_TRUE(picture->IsActiveSelf());
  EXPECT_NEAR(picture->color.a, 0.5, 0.01);
  for (int frame = 0; frame < 16; ++frame) queue.Update();
  EXPECT_FALSE(picture->IsActiveSelf() || queue.isProccessing());
}

}  // namespace
}  // namespace game::nursery
