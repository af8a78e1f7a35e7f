/*
 * Draws small scenes and hand-made draw lists, captures the screen and compares single points with
 * expected hues. The flag written by the fixture has its own colour in the left half, the right
 * half and the top left corner, so a few points show how it was turned, mirrored or cut. The calls
 * of a draw list reach the screen through an Overlay, which runs the test's function when a frame
 * is drawn.
 */
#include "engine/graphics/camera.h"
#include "engine/graphics/mesh_renderer.h"
#include "engine/graphics/particle_system.h"
#include "engine/scene/component_registry.h"
#include "support/graphics_fixture.h"

namespace engine {
namespace {

using testing::ElementsAre;

// Stands in for a screen canvas.
struct Overlay : Renderer {
  void Draw(DrawList& list) override { draw(list); }
  bool IsScreenSpace() const override { return true; }
  bool IsContainer() const override { return true; }

  std::function<void(DrawList&)> draw = [](DrawList&) {};
};

class DrawingTest : public GraphicsFixture {
 protected:
  DrawingTest() {
    Slot<ComponentRegistry>().Add<Overlay>().AsElement();
    folder.Write("art/flag.svg", R"(<svg viewBox="0 0 20 20" data-slice="5"><path d="M0 0H10V20H0" fill="#f00"/>
        <path d="M10 0H20V20H10" fill="#00f"/><path d="M0 0H5V5H0" fill="#fff"/></svg>)");
  }

  static std::vector<std::string> Order(bool containersOnly = false) {
    std::vector<std::string> names;
    for (const DrawStep& step : DrawOrder(containersOnly)) {
      if (step.renderer) names.push_back(step.renderer->object->name);
    }
    return names;
  }
  static std::vector<std::string> HuesAt(std::initializer_list<Vec2i> points) {
    const Bitmap screen = CaptureScreen();
    std::vector<std::string> hues;
    for (const Vec2i& point : points) hues.push_back(HueAt(screen, point.x, point.y));
    return hues;
  }
  // The function is stored and runs later, when HuesAt captures the screen, so whatever it
  // captures by reference has to live until then.
  static void Draw(std::function<void(DrawList&)> draw) {
    Object::Create("")->AddComponent<Overlay>()->draw = std::move(draw);
  }
};

// The raised shape is the farthest away, yet its sortingOrder draws it last among its camera's. A
// Shape inside a canvas is not listed by itself, nor are the hidden and the disabled one.
TEST_F(DrawingTest, CamerasAndCanvasesShareOneOrder) {
  folder.Write("scenes/Stacked.xml", R"(<Scene><Overlay name="stacked" sortingOrder="20"/></Scene>)");
  Load(R"(<Overlay name="popUp" sortingOrder="20"><Shape name="inside"/></Overlay>
          <Camera depth="10" cullingMask="Effects"/><Shape name="spark" layer="Effects"/>
          <Overlay name="hud"/><Camera name="world" position="0 0 -10" cullingMask="all -Effects"/>
          <Shape name="raised" position="0 0 9" sortingOrder="1"/>
          <Shape name="near" position="0 5 0"/><Shape name="far" position="0 0 1"/>
          <Object hidden="true"><Shape name="hidden"/></Object><Shape name="off" enabled="false"/>)");
  EXPECT_THAT(Order(), ElementsAre("far", "near", "raised", "hud", "spark", "popUp"));
  // Along this axis near counts 5 * 1 = 5 and far 1 * 0.5 = 0.5; the larger value is drawn first,
  // so the two change places.
  Named<Camera>("world")->sortAxis = {0, 1, 0.5f};
  Named<Renderer>("hud")->SetEnabled(false);
  EXPECT_THAT(Order(), ElementsAre("near", "far", "raised", "spark", "popUp"));

  Slot<World>().LoadScene("Stacked", LoadMode::Additive);
  Frames(2);
  EXPECT_THAT(Order(true), ElementsAre("popUp", "stacked"));
}

// A size of 0 follows from the picture's proportions, so the first flag covers 100 to 300 both
// ways, with y counted upward. A rotation of 90 is counterclockwise and takes the white corner to
// the bottom left; the negative scale takes it to the top right.
TEST_F(DrawingTest, SpritesStandUprightMirrorAndTurn) {
  Load(R"(<Camera screenSpace="true" backgroundColor="#00ff00"/>
          <Sprite sprite="flag" size="200 0" position="200 200 0"/>
          <Sprite sprite="flag" size="200 0" position="200 500 0" rotation="90"/>
          <Object position="500 200 0" scale="-1 1 1"><SortingGroup/>
            <Shape size="20 20" color="#000000" sortingOrder="1"/><Sprite sprite="flag" size="0 200"/></Object>)");
  EXPECT_THAT(HuesAt({{120, 280}, {120, 120}, {280, 200}, {320, 200}}), ElementsAre("#fff", "#f00", "#00f", "#0f0"));
  EXPECT_THAT(HuesAt({{120, 420}, {280, 420}, {200, 580}}), ElementsAre("#fff", "#f00", "#00f"));
  EXPECT_THAT(HuesAt({{580, 280}, {420, 200}, {505, 200}}), ElementsAre("#fff", "#00f", "#000"));
}

TEST_F(DrawingTest, ClipsFillsSlicesAndRepeatsCutWhatTheyShould) {
  const PicturePtr flag = Picture::Load("flag");
  Draw([&](DrawList& list) {
    list.PushClip({0, 0, 100, 200});
    // Nested clips intersect, which leaves the square from 0 to 100.
    list.PushClip({0, 0, 200, 100});
    list.DrawBox({0, 0, 200, 200}, {.radius = Vec4(40)});
    list.PopClip();
    list.PopClip();
    // The sweep starts at the top and covers 0.625 * 360 = 225 degrees. The point (380, 20) lies
    // at about 194 degrees and is filled, (320, 80) at about 256 and is empty.
    list.DrawBox({300, 0, 200, 200}, {.fill = {Fill::Method::Clockwise, 0.625f}});
    // Left keeps 0.75 * 200 = 150 units, so 740 shows and 760 does not. Unsliced, the white square
    // would be 50 wide and cover (620, 180).
    list.DrawPicture(*flag, {600, 0, 200, 200}, {.sliced = true, .fill = {Fill::Method::Left, 0.75f}});
    // Across the width u runs from -0.5 to 1.5 and wraps: x = 925 gives 0.125 * 2 - 0.5 = -0.25,
    // which is 0.75 and blue.
    list.DrawPicture(*flag, {900, 0, 200, 200}, {.uvOffset = {-0.5f, 0}, .uvScale = {2, 1}});
    list.grey = true;
    list.DrawPicture(*flag, {0, 300, 200, 200});
  });
  EXPECT_THAT(HuesAt({{50, 50}, {3, 3}, {150, 50}, {50, 150}}), ElementsAre("#fff", "#000", "#000", "#000"));
  EXPECT_THAT(HuesAt({{450, 150}, {380, 20}, {320, 80}, {350, 150}}), ElementsAre("#fff", "#fff", "#000", "#000"));
  EXPECT_THAT(HuesAt({{602, 197}, {620, 180}, {740, 99}, {760, 99}}), ElementsAre("#fff", "#f00", "#00f", "#000"));
  EXPECT_THAT(HuesAt({{925, 50}, {975, 50}, {1025, 50}, {1075, 50}, {50, 350}}),
              ElementsAre("#00f", "#f00", "#00f", "#f00", "#888"));
}

TEST_F(DrawingTest, AWoundShowsItsPaintItsThreadAndItsDents) {
  Load(
      R"(<Camera screenSpace="true"/><Mesh name="skin" mesh="grid 5 5 400 400" materials="lit" position="300 300 0"/>)");
  const auto texture = std::make_shared<Texture>(Bitmap(8, 8, {255, 255, 255, 255}));
  Named<MeshRenderer>("skin")->GetMaterial()->mainTexture = texture;
  // Eight pixels span 400 units, so pixel (7, 0) covers x from 450 to 500 and y from 100 to 150.
  texture->SetPixel(7, 0, {1, 0, 0, 1});
  EXPECT_THAT(HuesAt({{475, 125}, {478, 478}, {205, 300}}), ElementsAre("#f00", "#fff", "#fff"));
  const Ref<LineRenderer> thread = Object::Create("thread")->AddComponent<LineRenderer>();
  thread->width = 6;
  thread->SetPosition(0, {600, 100, 0});
  thread->SetPosition(1, {800, 300, 0});
  EXPECT_THAT(HuesAt({{700, 200}, {700, 210}}), ElementsAre("#fff", "#000"));
  // Vertex 12 is the middle of the 5 by 5 grid; moving it along z tilts the triangles around it,
  // and the left slope turns darker.
  Named<MeshFilter>("skin")->GetMesh()->vertices[12].z = 400;
  EXPECT_THAT(HuesAt({{205, 300}, {395, 300}}), ElementsAre("#888", "#fff"));
}

TEST_F(DrawingTest, SenselessNumbersDrawNothing) {
  const PicturePtr flag = Picture::Load("flag");
  Draw([&](DrawList& list) {
    for (const float bad : {0.0f, -5.0f, std::nanf(""), std::numeric_limits<float>::infinity()}) {
      list.DrawBox({0, 0, bad, 50}, {.radius = Vec4(8)});
      // With bad as the first argument std::min passes NaN through, while infinity becomes 0.
      list.DrawBox({0, 0, 50, 50}, {.fill = {.amount = std::min(bad, 0.0f)}});
      list.DrawPicture(*flag, {0, 0, bad, 50});
      list.DrawText("text", {}, {bad, 200, bad, bad}, true);
      list.DrawTriangles(std::array{Vertex{Vec3(bad)}, Vertex{}}, std::array{0, 1, 0, 0, 1, -7}, flag.get());
    }
  });
  EXPECT_THAT(HuesAt({{10, 10}}), ElementsAre("#000"));
}

TEST_F(DrawingTest, ParticlesLiveFromTheirFirstFrameUntilTheLastChildDies) {
  Load(R"(<Particles name="puff" active="false" burst="5" duration="0" lifetime="0.5">
            <Particles name="smoke" loop="true" rate="60" maxParticles="20" lifetime="1"/></Particles>)");
  const auto puff = Named<ParticleSystem>("puff"), smoke = Named<ParticleSystem>("smoke");
  EXPECT_FALSE(puff->IsAlive());
  puff->SetActive(true);
  EXPECT_TRUE(puff->IsAlive());
  Frames(25);
  EXPECT_EQ(puff->ParticleCount(), 5);
  EXPECT_EQ(smoke->ParticleCount(), 20);
  puff->Stop();
  // With 60 frames a second, 40 frames outlast puff's 0.5 seconds, but smoke's last particle, born
  // near frame 20, lives until about frame 80.
  Frames(15);
  EXPECT_EQ(puff->ParticleCount(), 0);
  EXPECT_TRUE(puff->IsAlive());
  Frames(45);
  EXPECT_FALSE(puff->IsAlive());
  puff->Play();
  Frames(1);
  EXPECT_EQ(puff->ParticleCount(), 5);
}

TEST_F(DrawingTest, PathParticlesArriveWhereThePathEndsNow) {
  Load(R"(<Camera screenSpace="true"/>
          <PathEmitter name="coins" burst="1" speed="200" startSize="40" fadeOut="0" colors="#ff0000" clearOnStop="true"/>)");
  const auto coins = Named<PathEmitter>("coins");
  const Vec3 from{100, 100, 0}, to{1000, 600, 0};
  coins->SetPath({from, from, from, from});
  Frames(58);
  // The coin is already under way on a path of no length; it is placed by the path as it is now.
  coins->SetPath({from, from, to, to});
  EXPECT_THAT(HuesAt({{100, 100}, {990, 595}}), ElementsAre("#000", "#f00"));
  coins->SetEmitting(false);
  EXPECT_FALSE(coins->IsAlive());
}

}  // namespace
}  // namespace engine
