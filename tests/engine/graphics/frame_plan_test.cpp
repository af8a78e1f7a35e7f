/*
 * Compares painting a draw list directly with painting the frame plan made from it. The first test
 * does so for thirty random lists, which must give the same pixels; the second shows what the plan
 * leaves out. Shapes are placed in screen points of 1280 by 720 while the bitmaps have half as
 * many pixels each way, so 400 points become pixel 200.
 */
#include "engine/graphics/frame_plan.h"

#include "engine/base/random.h"
#include "engine/graphics/image_cache.h"
#include "engine/graphics/software_painter.h"
#include "support/graphics_fixture.h"

namespace engine {
namespace {

class FramePlanTest : public GraphicsFixture {
 protected:
  // Half the screen's points, to paint quickly.
  static constexpr int kWidth = 640, kHeight = 360;

  FramePlanTest() {
    // The wall is opaque all over and can hide what is behind it, while the house has a margin and
    // a window that let it show through.
    folder.Write("art/wall.svg",
                 R"(<svg viewBox="0 0 20 20"><path d="M0 0H20V20H0" fill="#f80"/><circle r="15"/></svg>)");
    folder.Write("art/house.svg", R"(<svg viewBox="0 0 20 20" data-slice="6">
        <path d="M2 19V7L9 1l8 6v12zM11 9v4h3V9z" fill="#fff" fill-rule="evenodd"/></svg>)");
  }

  ImageCache images{/*alwaysExact=*/true};
};

TEST_F(FramePlanTest, APlanGivesThePictureOfItsList) {
  const PicturePtr pictures[] = {Picture::Load("wall"), Picture::Load("house"),
                                 Texture::CopyOf(*Picture::Load("house"))};
  Random& random = Slot<Random>();
  const auto oneIn = [&](int count) { return random.Range(0, count) == 0; };
  const auto anyRect = [&] {
    return Rect{random.Range(-200.0f, 1000.0f), random.Range(-200.0f, 500.0f), random.Range(10.0f, 800.0f),
                random.Range(10.0f, 600.0f)};
  };
  const auto anyColor = [&] { return Color{random.Value(), random.Value(), 1, oneIn(4) ? 0.5f : 1}; };
  for (int seed = 0; seed < 30; ++seed) {
    // Seeding each round anew lets a failing list be repeated from the number in the message.
    random.Seed(seed);
    DrawList list(images, kWidth, kHeight);
    for (int shape = 0; shape < 8; ++shape) {
      list.SetScreenView();
      if (oneIn(5)) list.PushClip(anyRect());
      if (oneIn(8)) list.SetTransform(glm::rotate(Mat4(1), 0.3f, Vec3(0, 0, 1)));
      const Picture& picture = *pictures[random.Range(0, 3)];
      // A third of the shapes are boxes, 2/3 * 1/4 = 1/6 are meshes and the remaining half are
      // pictures.
      if (oneIn(3)) {
        list.DrawBox(anyRect(), {.color = anyColor(),
                                 .gradientTo = anyColor(),
                                 .radius = Vec4(oneIn(2) ? 0 : 24),
                                 .shadowColor = {0, 0, 0, oneIn(2) ? 0 : 0.5f}});
      } else if (oneIn(4)) {
        // Unlike a picture, a mesh does not land on whole pixels.
        const Rect at = anyRect();
        const Vertex corners[] = {{{at.x, at.y, 0}, {0, 0}},
                                  {{at.Max().x, at.y, 0}, {1, 0}},
                                  {{at.Max(), 0}, {1, 1}},
                                  {{at.x, at.Max().y, 0}, {0, 1}}};
        list.DrawTriangles(corners, kQuadIndices, &picture);
      } else {
        list.DrawPicture(picture, anyRect(),
                         {.color = anyColor(),
                          .sliced = oneIn(4),
                          .flipX = oneIn(2),
                          .uvScale = Vec2(oneIn(5) ? 1.5f : 1),
                          .blend = oneIn(4) ? static_cast<BlendMode>(random.Range(1, 3)) : BlendMode::Normal});
      }
    }
    // The backgrounds differ, so a pixel the plan leaves unpainted stays magenta and shows up as a
    // difference. The plan therefore has to cover what the list leaves black as well.
    Bitmap plain(kWidth, kHeight, {0, 0, 0, 255}), planned(kWidth, kHeight, {255, 0, 255, 255});
    PaintInSoftware(list, plain);
    PaintInSoftware(PlanFrame(list, kWidth, kHeight), planned);
    const auto differsByRounding = [](Pixel a, Pixel b) {
      return std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)}) <= 1;
    };
    EXPECT_TRUE(std::ranges::equal(plain.pixels, planned.pixels, differsByRounding)) << "seed " << seed;
  }
}

TEST_F(FramePlanTest, WhatIsHiddenIsNotPainted) {
  DrawList list(images, kWidth, kHeight);
  list.Clear({0, 0, 1, 1});
  list.DrawPicture(*Picture::Load("house"), {100, 100, 1000, 500});
  // In pixels the box covers x from 0 to 320 and the wall 200 to 640, both at full height.
  // Together they hide the clear and the house, and the box keeps only its 200 columns left of the
  // wall.
  list.DrawBox({0, 0, 640, 720}, {});
  list.DrawPicture(*Picture::Load("wall"), {400, 0, 880, 720});

  const FramePlan plan = PlanFrame(list, kWidth, kHeight);
  ASSERT_EQ(plan.size(), 2u);
  EXPECT_EQ(plan[0].clip, (DrawList::PixelRect{0, 0, 200, kHeight}));
  EXPECT_TRUE(!plan[0].blend && !plan[1].blend && plan[1].pixelForPixel);
}

}  // namespace
}  // namespace engine
