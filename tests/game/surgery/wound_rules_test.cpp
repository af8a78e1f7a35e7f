#include "game/surgery/wounds/wound_base.h"
#include "game/surgery/wounds/wound_geometry.h"

namespace game {
namespace {

TEST(WoundRules, CoverageCountsDistinctCellsInsideTheMargin) {
  PaintTextures images;
  images.imagePartForUse = 0.9f;
  PaintTextureConfig area(PaintTextureState::Start, images, std::make_shared<Texture>(20, 10), 2, 4, 0.8f);
  EXPECT_EQ(area.CellAt({0.02f, 0.5f}), std::nullopt);
  EXPECT_EQ(area.CellAt({0.94f, 0.3f}), Vec2i(3, 0));

  EXPECT_TRUE(area.ptCheckMatrix.Mark({3, 0}));
  EXPECT_FALSE(area.ptCheckMatrix.Mark({3, 0}));
  EXPECT_FALSE(area.ptCheckMatrix.Mark({4, 0}));
  EXPECT_EQ(area.healFraction(), 0.125f);
}

TEST(WoundRules, EfficiencyIsParOverMeasureAndNeverUndefined) {
  EXPECT_EQ(WoundBase::EfficiencyOf(5, 3), 1);
  EXPECT_EQ(WoundBase::EfficiencyOf(5, 10), 0.5f);
  EXPECT_EQ(WoundBase::EfficiencyOf(0, 0), 1);
}

TEST(WoundRules, ABorderLeavesOutSharedEdges) {
  const std::vector<int> quad{0, 1, 2, 2, 3, 0};
  EXPECT_EQ(findBorders(quad), (std::vector<MeshEdge>{{0, 1}, {1, 2}, {2, 3}, {0, 3}}));
}

}  // namespace
}  // namespace game
