#include "engine/graphics/camera.h"
#include "game/content_data/content_fixture.h"
#include "game/content_data/vfx/vfx.h"
#include "game/content_data/vfx/vfx_manager.h"

namespace game {
namespace {

class EffectsTest : public ContentFixture {
 protected:
  EffectsTest() : ContentFixture(Files::Shipped) {
    Start();
    pool = Instantiate("SurgeryVfxPool");
    Effects().InitForScene(pool);
  }

  static VFXManager& Effects() { return *VFXManager::Instance(); }
  static std::vector<Ref<VFX>> Running() { return FindObjectsOfType<VFX>(); }

  Ref<Object> pool;
};

TEST_F(EffectsTest, EveryEffectIsPooledAndReturnsWhenStopped) {
  for (const VFXId id : EnumValues<VFXId>()) {
    if (id == VFXId::Unassigned || id == VFXId::Max) continue;
    Effects().PlayWorldVFX(id, Vec3(0));
    Frames(10);
    EXPECT_TRUE(Effects().IsAnyVFXParticleAlive()) << EnumName(id);
    Effects().StopVFX(id);
    Seconds(1.5f);
    EXPECT_THAT(Running(), IsEmpty()) << EnumName(id);
  }
  EXPECT_THAT(log, Not(Contains(HasSubstr("Not enough instances"))));
}

TEST_F(EffectsTest, ASingleInstanceIsMovedAndAnEmptyPoolGrows) {
  Effects().PlayWorldVFX(VFXId::ToolSuction, Vec3(0));
  Effects().PlayWorldVFX(VFXId::ToolSuction, Vec3(1, 2, 0));
  ASSERT_EQ(Running().size(), 1u);
  EXPECT_EQ(Running()[0]->object->WorldPosition(), Vec3(1, 2, 0));

  const int size = pool->ChildCount();
  for (int i = 0; i < 2; ++i) Effects().PlayWorldVFX(VFXId::ToolSuction, Vec3(0), nullptr, false, false);
  Seconds(5);
  EXPECT_EQ(Running().size(), 3u);
  EXPECT_EQ(pool->ChildCount(), size + 1);
}

TEST_F(EffectsTest, FlyingEffectsEndByThemselvesAndAreReused) {
  const int size = pool->ChildCount();
  const auto camera = FindObject("_VfxCameraForScene")->GetComponent<Camera>();
  for (int i = 0; i < 10; ++i) {
    Effects().PlayWorldUIVfx(VFXId::SoftCurrency, Object::Create("Room"), Object::Create("Counter"), nullptr, true,
                             false);
    Frames(5);
    EXPECT_TRUE(camera->IsEnabled());
    Seconds(2.2f);
    EXPECT_FALSE(camera->IsEnabled());
  }
  EXPECT_THAT(Running(), IsEmpty());
  EXPECT_EQ(pool->ChildCount(), size);
}

TEST_F(EffectsTest, AnEffectDestroyedWithItsParentIsForgotten) {
  const Ref<Object> parent = Object::Create("Wound");
  Effects().PlayWorldVFX(VFXId::ToolSuction, Vec3(0), parent);
  Destroy(parent);
  Frames(3);
  EXPECT_FALSE(Effects().IsAnyVFXParticleAlive());
  Effects().PlayWorldVFX(VFXId::ToolSuction, Vec3(0));
  EXPECT_EQ(Running().size(), 1u);
}

TEST_F(EffectsTest, ASceneWithoutAPoolShowsNothing) {
  Effects().InitForScene(nullptr);
  Effects().PlayWorldVFX(VFXId::Blood, Vec3(0));
  EXPECT_THAT(Running(), IsEmpty());
  EXPECT_THAT(log, testing::Not(Contains("couldnt create instance of Blood")));
}

}  // namespace
}  // namespace game
