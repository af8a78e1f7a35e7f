// The general-purpose components that any template may use.

#include "engine/animation/install.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/mesh_renderer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/ui_fixture.h"
#include "game/app_core/components.h"
#include "game/app_core/widgets/panel_switches.h"
#include "game/app_core/widgets/safe_area.h"
#include "game/app_core/widgets/text_options.h"
#include "game/content_data/components.h"

namespace game {
namespace {

class Widgets : public UiTest {
 protected:
  // The markup names these components, so they have to be registered before a test loads its
  // scene.
  Widgets() {
    InstallAnimation();
    RegisterAppCoreComponents(Slot<ComponentRegistry>());
    RegisterContentDataComponents(Slot<ComponentRegistry>());
  }
};

TEST_F(Widgets, ASlowButtonIgnoresAQuickSecondTap) {
  Load(R"(<Screen>
    <Box name="Panel" id="panel" size="100" alpha="1"/>
    <TapArea name="Toggle" anchor="top-left" size="100" color="go" onClick="ToggleState">
      <SingleSlowTouchButton/>
      <ToggleCanvasState _container="#panel"/>
    </TapArea>
  </Screen>)");
  Tap("Toggle");
  // Each Tap runs only 3 frames, 0.05 seconds, so this one comes too soon and is dropped. Had it
  // counted, the panel would be back at alpha 1.
  Tap("Toggle");
  EXPECT_EQ(Get<CanvasGroup>("Panel")->alpha, 0);
  // 40 frames are about 0.67 seconds, after which the button accepts a tap again.
  Run(40);
  Tap("Toggle");
  EXPECT_EQ(Get<CanvasGroup>("Panel")->alpha, 1);
}

TEST_F(Widgets, TakeTheirLookFromOtherWidgetsAndFromTheLanguage) {
  Load(R"(<Screen>
    <Box id="model" anchor="top-left" size="200 80"/>
    <Box name="Copy" anchor="center" size="10">
      <UIReferenceSizeComponent _referenceContainer="#model" _updateWidth="true" _sizeOffset="20 20"/>
    </Box>
    <Text name="Label" text="Ward" fontSize="20">
      <LanguageTextOptions>
        <Field name="_specificLanguageOptions"><Item _language="German" _fontSize="12"/><Item _language="English" _fontSize="30"/></Field>
      </LanguageTextOptions>
    </Text>
    <Row anchor="bottom-left">
      <Toggle name="Both" size="60" color="go" targetGraphic="#tick"><MultipleGraphicsToggle/></Toggle>
      <Box size="60"><Image id="tick" color="go"/><Image name="Glow" color="gold"/></Box>
    </Row>
  </Screen>)");
  // The width is the model's 200 plus the offset of 20. The height stays 10, since only
  // _updateWidth is set.
  EXPECT_EQ(RectOf(Named("Copy"))->Size(), Vec2(220, 10));
  // The English entry applies, over both the German one and the label's own 20.
  EXPECT_EQ(Get<Text>("Label")->font.size, 30);
  EXPECT_EQ(Get<Image>("Glow")->color.a, 0);
  Tap("Both");
  // Leaves half a second for the glow to fade in.
  Run(30);
  EXPECT_EQ(Get<Image>("Glow")->color.a, 1);
}

TEST_F(Widgets, TweensAndTextureShiftsRunByThemselves) {
  Load(R"(<Screen>
    <Box name="Star" size="50" alpha="1">
      <TweenAlphaUI targetAlpha="0.25" alphaTime="0.5"/><TweenScale scaleTo="2 2 2" scaleTime="0.5"/>
    </Box>
  </Screen>
  <Mesh name="Sky" mesh="quad 1 1" materials="#ffffff"><MoveSky meshRenderer="." speed="0.5"/></Mesh>)");
  // With the 3 frames of Load this makes 63, or 1.05 seconds. Both tweens of 0.5 seconds are over
  // and stay at their targets, and the sky has moved about 0.5 * 1.05 = 0.525, within the
  // tolerance below.
  Run(60);
  EXPECT_FLOAT_EQ(Get<CanvasGroup>("Star")->alpha, 0.25f);
  EXPECT_EQ(Named("Star")->scale.x, 2);
  EXPECT_NEAR(Get<MeshRenderer>("Sky")->GetMaterial()->mainTextureOffset.x, 0.5f, 0.05f);
}

TEST_F(Widgets, ALanguageMayTakeOverATextsSettingsAndAlignItsLettersByTheirOutline) {
  Load(R"(<Screen>
    <Text name="Model" text="ace" fontSize="40" valign="start" alignByGeometry="true" anchor="center" size="200 100"/>
    <Text name="Label" text="ace" fontSize="40" valign="start" anchor="center" size="200 100"/>
  </Screen>)");
  // The upper edge of the laid-out letters, which shows where the text really sits within its box.
  const auto top = [](const char* name) { return Get<Text>(name)->CurrentSetting().bounds.Max().y; };
  EXPECT_GT(top("Model"), top("Label") + 10) << "Small letters leave the top of their line empty";

  LanguageTextOptions::LanguageSpecifics options{._language = SystemLanguage::English};
  // Takes the settings over from Model, alignByGeometry included. Applying them to Label moves its
  // letters up to the same height.
  options.CopyFromText(*Get<Text>("Model"));
  EXPECT_TRUE(options.ApplyForLanguage(*Get<Text>("Label")));
  EXPECT_EQ(top("Model"), top("Label"));
  EXPECT_EQ(LanguageCodeOf(SystemLanguage::ChineseTraditional), "zh-Hant");
  EXPECT_EQ(LanguageCodeOf(SystemLanguage::Hindi), "");
}

TEST_F(Widgets, TexturesShiftWithTimeAndPlaceAndObjectsTurn) {
  Load(R"(<Camera name="View" tag="MainCamera"/>
  <Mesh name="Glass" position="0 0 10" mesh="quad 1 1" materials="#ffffff"><UVReflexion movementScale="2"/></Mesh>
  <Mesh name="Belt" mesh="quad 1 1" materials="#ff0000">
    <TextureUVShifting _meshRenderer="." _shiftingSpeedX="0" _shiftingSpeedY="0.5"/>
    <TweenRotation rotateTo="0 0 90" rotationTime="0.5"/>
  </Mesh>
  <Mesh name="Sign" mesh="quad 1 1" materials="#00ff00">
    <MeshMaterialPingPongOffset _meshRenderer="." _offsetDiff="0.5 0" _timeToWaitBetweenOffsets="0.75 0.75"/>
  </Mesh>)");
  const auto offsetOf = [](const char* name) { return Get<MeshRenderer>(name)->SharedMaterial()->mainTextureOffset; };
  // The sign starts at its offset, waits 0.75 seconds and returns to 0. The check after 1.05
  // seconds falls between that switch and the next at 1.5, so changing the frame count can break
  // it.
  EXPECT_EQ(offsetOf("Sign"), Vec2(0.5f, 0));
  EXPECT_NEAR(offsetOf("Glass").x, 1, 0.01f);

  // Moves the glass sideways with the camera at rest: its offset follows its place, not the time.
  Named("Glass")->position.x = 1;
  Run(60);
  EXPECT_EQ(offsetOf("Sign"), Vec2(0));
  EXPECT_GT(offsetOf("Glass").x, 1.01f);
  // About 1.05 seconds at a speed of 0.5 give 0.525. The turn beside it took 0.5 seconds and has
  // ended.
  EXPECT_NEAR(offsetOf("Belt").y, 0.5f, 0.05f);
  EXPECT_NEAR(Named("Belt")->Angles().z, 90, 0.01f);
}

TEST_F(Widgets, AClipsEventRaisesTheFirstEntryOfItsName) {
  Load(R"(<Screen>
    <Box name="Lamp" id="lamp" size="50" active="false"/>
    <Box name="Switch" size="50">
      <ToggleEnabledState _container="#lamp"/>
      <AnimationEvent><Field name="_animationEvents">
        <Item eventID="Flash" OnEventTriggered="ToggleState"/><Item eventID="Flash" OnEventTriggered="ToggleState"/>
      </Field></AnimationEvent>
    </Box>
  </Screen>)");
  // Both Flash entries toggle the same lamp, so running both would leave it off again; an active
  // lamp means that one ran. The unknown id must not log an error either, as that would fail the
  // test.
  for (const char* id : {"Flash", "Unknown"}) Get<AnimationEvent>("Switch")->TriggerEvent(id);
  EXPECT_TRUE(Named("Lamp")->IsActiveSelf());
}

TEST_F(Widgets, CamerasAndPanelsFitTheSafeAreaOfAWideScreen) {
  // Comes before Load, so the components meet the wide screen when they start. 1710 by 720 is
  // 19:8, or 2.375.
  Screen::Resize(1710, 720);
  Load(R"(<Camera name="View"><ApplySafeAreaToCamera/><AutoAspectRatioUpdater newAspectRatio="2"/></Camera>
  <Screen><Box name="Bar" anchor="center" size="10"><SafeAreaRect _adjustLeftMargin="true" _adjustTopMargin="true"/></Box></Screen>)");
  // The bar was anchored at 0.5 on both axes. Only its left and top edges are adjusted, so they
  // move to 0 and 1 while the right and bottom ones stay.
  EXPECT_EQ(RectOf(Named("Bar"))->AnchorMin(), Vec2(0, 0.5f));
  EXPECT_EQ(RectOf(Named("Bar"))->AnchorMax(), Vec2(0.5f, 1));

  const auto camera = Get<Camera>("View");
  EXPECT_EQ(camera->Aspect(), 2) << "19:8 is wider than 16:9";
  // Gives up the ratio of 2 and returns to the screen's own.
  Get<AutoAspectRatioUpdater>("View")->SetOri();
  EXPECT_FLOAT_EQ(camera->Aspect(), 19.0f / 8);

  const auto narrow = Object::Create("Narrow")->AddComponent<Camera>();
  narrow->rect = {0.25f, 0, 0.5f, 1};
  narrow->object->AddComponent<ApplySafeAreaToCamera>();
  // The narrow view is replaced as soon as the component is added; no frame runs in between.
  EXPECT_THAT(narrow->rect, IsRect(0, 0, 1, 1));
}

}  // namespace
}  // namespace game
