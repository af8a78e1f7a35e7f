// The general-purpose components that any template may use.

#include "engine/animation/install.h"
#include "engine/graphics/mesh_renderer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/ui_fixture.h"
#include "game/app_core/components.h"
#include "game/app_core/widgets/panel_switches.h"
#include "game/content_data/components.h"

namespace game {
namespace {

class Widgets : public UiTest {
 protected:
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
  Tap("Toggle");
  EXPECT_EQ(Get<CanvasGroup>("Panel")->alpha, 0);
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
  EXPECT_EQ(RectOf(Named("Copy"))->Size(), Vec2(220, 10));
  EXPECT_EQ(Get<Text>("Label")->font.size, 30);
  EXPECT_EQ(Get<Image>("Glow")->color.a, 0);
  Tap("Both");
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
  Run(60);
  EXPECT_FLOAT_EQ(Get<CanvasGroup>("Star")->alpha, 0.25f);
  EXPECT_EQ(Named("Star")->scale.x, 2);
  EXPECT_NEAR(Get<MeshRenderer>("Sky")->GetMaterial()->mainTextureOffset.x, 0.5f, 0.05f);
}

}  // namespace
}  // namespace game
