/*
 * Checks how screen points, rays and colliders find each other: camera conversions, the size of
 * the screen, mesh parsing, ray casts in space and overlap tests in the plane. Scenes come from
 * markup, objects are looked up by name, and the expected results are worked out from the
 * positions in that markup.
 */
#include "engine/graphics/mesh_renderer.h"
#include "engine/graphics/physics.h"
#include "engine/graphics/screen.h"
#include "engine/scene/template.h"
#include "support/graphics_fixture.h"

namespace engine {
namespace {

using PickingTest = GraphicsFixture;

// Starts at z = -10 and looks along positive z, so a hit at z = 1 has a distance of 11.
Ray Into(float x, float y) { return {{x, y, -10}, {0, 0, 1}}; }

TEST_F(PickingTest, CamerasConvertBothWays) {
  Load(R"(<Camera name="flat" position="1 2 -10" orthographicSize="3.6"/>
          <Camera name="deep" position="0 0 -10" orthographic="false" fieldOfView="90"/>
          <Camera name="down" position="0 5 0" orthographicSize="3.6" rect="0.5 0 0.5 1"/>
          <Camera name="screen" position="7 7 7" screenSpace="true"/>)");
  Named<Camera>("down")->LookAt({0, 0, 0});
  // Half of the 720 points show 3.6 units in the flat camera, so one unit is 100 points and (2,
  // 3), one unit from its centre each way, lands at (740, 460). At 90 degrees and distance 10 the
  // deep camera shows 10 units in 360 points, hence 5 * 36 = 180 right of 640.
  const std::tuple<const char*, Vec3, Vec3> cases[] = {{"flat", {2, 3, 0}, {740, 460, 10}},
                                                       {"deep", {5, 10, 0}, {820, 720, 10}},
                                                       {"down", {1, 0, 2}, {1060, 560, 5}},
                                                       {"screen", {30, 40, 0}, {30, 40, 100}}};
  for (const auto& [name, world, screen] : cases) {
    SCOPED_TRACE(name);
    const Ref<Camera> camera = Named<Camera>(name);
    EXPECT_THAT(camera->WorldToScreenPoint(world), IsNear(screen));
    EXPECT_THAT(camera->ScreenToWorldPoint(screen), IsNear(world));
    const Ray ray = camera->ScreenPointToRay(screen);
    EXPECT_THAT(ray.GetPoint(glm::distance(ray.origin, world)), IsNear(world));
    const Vec4 clip = camera->WorldToClip() * Vec4(world, 1);
    EXPECT_THAT(Vec2(clip) / clip.w * 0.5f + 0.5f, IsNear(Vec2(camera->WorldToViewportPoint(world))));
  }
  // A scale of 0 along z leaves a matrix that cannot be inverted; the world point (5, 10) still
  // has to become (10, 20) on the plane.
  const Mat4 flattened = glm::scale(Mat4(1), {0.5f, 0.5f, 0});
  EXPECT_THAT(Named<Camera>("deep")->ScreenPointOnPlane({820, 720}, flattened).value(), IsNear(Vec2(10, 20)));
}

TEST_F(PickingTest, TheScreenIsNeverSmallerThanTheReference) {
  // The smaller of the two ratios sets the scale: 800 / 1280 = 0.625 and 360 / 720 = 0.5 give 800
  // / 0.5 = 1600 by 720.
  const std::pair<Vec2i, Vec2> cases[] = {
      {{1920, 1080}, {1280, 720}}, {{1024, 768}, {1280, 960}}, {{800, 360}, {1600, 720}}};
  for (const auto& [pixels, points] : cases) {
    Screen::Resize(pixels.x, pixels.y);
    EXPECT_EQ(Screen::Size(), points);
  }
}

TEST_F(PickingTest, TheMainCameraIsTheLastOneSwitchedOn) {
  Load(
      R"(<Camera name="below" tag="MainCamera" cullingMask="all -Tray"/><Camera name="above" tag="MainCamera"/><Camera/>)");
  EXPECT_EQ(Camera::Main(), Named<Camera>("above"));
  Named<Camera>("above")->SetEnabled(false);
  EXPECT_EQ(Camera::Main(), Named<Camera>("below"));
  EXPECT_EQ(Instantiate<Camera>(Camera::Main())->cullingMask.bits, ~Layer("Tray").Bit());
}

TEST_F(PickingTest, AMeshHitGivesItsTriangleAndUvOnTheRestShape) {
  folder.Write("meshes/two.obj",
               "v 0 0 0 0 1 0\nv 2 0 0\nv 2 2 0\nv 0 2 0\nvt 0 0\nvt 1 0\nvt 1 1\nvt 0 1\n"
               "usemtl a\nf 1/1 2/2 3/3\nusemtl b\nf 1 3 4\n");
  Load(R"(<Mesh name="skin" mesh="two" position="10 0 1" scale="2"><MeshCollider/></Mesh>)");
  const MeshPtr own = Named<MeshFilter>("skin")->GetMesh();
  EXPECT_EQ(own->colors[0], (Color{0, 1, 0, 1}));
  // Only the renderer's own copy moves; the shared mesh stays, and the ray below still hits the
  // shape at rest.
  for (Vec3& vertex : own->vertices) vertex.x += 100;
  EXPECT_EQ(Mesh::Find("two")->vertices[0].x, 0);

  const std::optional<RaycastHit> hit = Physics::Raycast(Into(11, 3));
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit->collider, Named<Collider>("skin"));
  EXPECT_EQ(hit->triangleIndex, 1);
  // At scale 2 and offset 10 the ray passes the mesh at (0.5, 1.5), above the diagonal and so in
  // the second triangle; divided by the side of 2 this gives the uv.
  EXPECT_THAT(hit->textureCoord, IsNear(Vec2(0.25f, 0.75f)));
  EXPECT_FLOAT_EQ(hit->distance, 11);
  EXPECT_TRUE(Physics::Raycast(Into(14, 4)));
  EXPECT_FALSE(Physics::Raycast(Into(14.1f, 4)));
}

TEST_F(PickingTest, NoRaySlipsBetweenTheTrianglesOfAGrid) {
  Load(R"(<Mesh mesh="grid 41 21 1.2 0.6"><MeshCollider/></Mesh>)");
  // Rays through the vertices meet only edges and corners, where rounding could make every
  // neighbour miss.
  for (const Vec3& vertex : Mesh::Find("grid 41 21 1.2 0.6")->vertices)
    ASSERT_TRUE(Physics::Raycast(Into(vertex.x, vertex.y)));
}

TEST_F(PickingTest, MalformedMeshesAreNone) {
  for (const char* text : {"quad 1", "grid 1 5 1 1", "grid 1e9 2 1 1", "disc 1 x 2", "polygon 0 0 1 1", "cube"}) {
    EXPECT_FALSE(Mesh::Find(text)) << text;
  }
  for (const char* text : {"v 0 0", "v 0 0 0\nf 1 1 2", "v 0 0 0\nf 1 1", "v 0 0 0\nf 0 1 1"})
    EXPECT_FALSE(Mesh::FromObj(text)) << text;
  // The inner ring has 16 triangles and each of the two outer ones 32, which makes 16 * 5
  // triangles of three indices.
  EXPECT_EQ(Mesh::Find("disc 1 16 3")->Triangles().size(), 3u * 16 * 5);
}

TEST_F(PickingTest, RaysTakeTheNearestColliderThatCanBePicked) {
  Load(R"(<Object name="far" position="0 0 9"><BoxCollider/></Object>
          <Object name="near" layer="Tray" position="0 0 5"><BoxCollider/></Object>
          <Object hidden="true"><Object position="0 0 3"><BoxCollider/></Object></Object>
          <Object position="0 0 1"><BoxCollider enabled="false"/></Object>
          <Object position="0 0 -20"><BoxCollider/></Object>)");
  EXPECT_EQ(Physics::Raycast(Into(0, 0)).value().collider, Named<Collider>("near"));
  EXPECT_EQ(Physics::Raycast(Into(0, 0), 99, LayerMask::Of("Default")).value().collider, Named<Collider>("far"));
  EXPECT_FALSE(Physics::Raycast(Into(0, 0), 14));
  Destroy(FindObject("near"));
  Frames(1);
  EXPECT_EQ(Physics::RaycastAll(Into(0, 0)).size(), 1u);
}

TEST_F(PickingTest, FlatCollidersTurnAndMirrorWithTheirObjects) {
  Load(R"(<Object name="floor"><BoxCollider2D size="20 20"/></Object>
          <Object name="bed" layer="Obstacle" position="0 0 -1" rotation="90" scale="-1 1 1"><BoxCollider2D size="4 2"/></Object>)");
  const LayerMask obstacles = LayerMask::Of("Obstacle");
  // Turned by 90 degrees the bed is 2 wide and 4 high, and it lies in front of the floor.
  EXPECT_EQ(Physics2D::OverlapPoint({0.9f, 1.9f}), Named<Collider2D>("bed"));
  EXPECT_EQ(Physics2D::OverlapPoint({1.9f, 0.9f}), Named<Collider2D>("floor"));
  EXPECT_TRUE(Physics2D::OverlapCircle({1.4f, 0}, 0.5f, obstacles));
  // Each axis is only 0.4 past the corner (1, 2), but the distance to it is about 0.57.
  EXPECT_FALSE(Physics2D::OverlapCircle({1.4f, 2.4f}, 0.5f, obstacles));
  EXPECT_THAT(Named<Collider2D>("bed")->WorldBounds().Size(), IsNear(Vec3(2, 4, 0)));
}

}  // namespace
}  // namespace engine
