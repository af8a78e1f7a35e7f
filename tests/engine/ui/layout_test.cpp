/*
 * Loads small screens and compares the rectangles that layout produces with values worked out by
 * hand. The canvas measures 1280 by 720 units with its origin at the bottom left, so y grows
 * upwards. Bounds can be read straight after a change in several tests, while others run a frame
 * first to show that a result also lasts.
 */
#include "engine/graphics/screen.h"
#include "ui_fixture.h"

namespace engine {
namespace {

using LayoutTest = UiTest;

TEST_F(LayoutTest, RowsFitTheirContentAndShareSpareRoom) {
  Load(R"(<Canvas>
    <Row id="fitted" anchor="top-right" margin="20" padding="4 10" gap="6">
      <Box id="a" size="50 30"/><Box size="70" active="false"/><Box id="b" size="40 10"/>
    </Row>
    <Row anchor="bottom-left" size="400 20" gap="0" valign="stretch">
      <Box width="100"/><Box id="one" grow="1"/><Box id="two" grow="2"/><Box id="capped" grow="9" maxWidth="30"/>
    </Row></Canvas>)");
  // The width is 10 + 50 + 6 + 40 + 10 = 116 and the height 4 + 30 + 4 = 38; the inactive box
  // takes neither room nor a gap. With the margin of 20, x is 1280 - 20 - 116 = 1144.
  EXPECT_THAT(Bounds("fitted"), IsRect(1144, 662, 116, 38));
  EXPECT_THAT(Bounds("a"), IsRect(1154, 666, 50, 30));
  EXPECT_THAT(Bounds("b"), IsRect(1210, 676, 40, 10));
  // 300 units are spare. A share of 9 in 12 would give "capped" 225, but it stops at 30, and the
  // other 270 are split 1 to 2 into 90 and 180.
  EXPECT_THAT(Bounds("one"), IsRect(100, 0, 90, 20));
  EXPECT_THAT(Bounds("two"), IsRect(190, 0, 180, 20));
  EXPECT_THAT(Bounds("capped"), IsRect(370, 0, 30, 20));

  Named("b")->SetAsFirstSibling();
  EXPECT_THAT(Bounds("b"), IsRect(1154, 676, 40, 10));
  Named("a")->SetActive(false);
  // The canvas keeps its width of 1280 units and becomes 768 * 1280 / 1024 = 960 high, so the row
  // ends up at x = 1280 - 20 - 60 and y = 960 - 20 - 18.
  Screen::Resize(1024, 768);
  Run(1);
  EXPECT_THAT(Bounds("fitted"), IsRect(1200, 922, 60, 18));
}

TEST_F(LayoutTest, GridsFillByRowsOrByColumns) {
  Load(R"(<Canvas>
    <Grid anchor="bottom-left" width="210" columns="2" gap="10">
      <Box height="20"/><Box height="40"/><Box id="third" height="15"/>
    </Grid>
    <Grid id="byColumns" anchor="top-left" rows="2" cell="30" gap="0"><Box/><Box id="second"/><Box id="last"/></Grid>
    <Grid id="wrapping" anchor="center" width="100" cell="30" gap="2"><Box/><Box/><Box/><Box/></Grid></Canvas>)");
  // Two columns and a gap of 10 in 210 leave 100 for each. The third box begins the second row,
  // which is only as high as that box.
  EXPECT_THAT(Bounds("third"), IsRect(0, 0, 100, 15));
  EXPECT_THAT(Bounds("byColumns"), IsRect(0, 660, 60, 60));
  // With `rows` set, the boxes run down a column first: the second is below the first, and the
  // last starts the next column at the top.
  EXPECT_THAT(Bounds("second"), IsRect(0, 660, 30, 30));
  EXPECT_THAT(Bounds("last"), IsRect(30, 690, 30, 30));
  // Three cells need 94 of the 100 units and four would need 126, so the fourth wraps: 30 + 2 + 30
  // = 62.
  EXPECT_EQ(Bounds("wrapping").height, 62);
}

TEST_F(LayoutTest, TextWrapsThenShrinksThenIsReported) {
  Load(R"(<Canvas><Column anchor="center" width="200">
    <Text id="line" text="Short"/>
    <Text id="wrapped" text="Several words that cannot share a single line"/>
    <Text id="shrunk" text="Electroencephalography!"/>
    <Text id="hopeless" text="Far too many words for so very small a box to hold, however small they get" height="20"/>
    </Column></Canvas>)");
  EXPECT_GE(Bounds("wrapped").height, 2 * Bounds("line").height - 2);
  EXPECT_EQ(Get<Text>("wrapped")->CurrentSetting().fontSize, 20);
  // A single word can't wrap, so it gets a smaller font. Only where the smallest font doesn't help
  // either is the text marked as overflowing.
  EXPECT_LT(Get<Text>("shrunk")->CurrentSetting().fontSize, 20);
  EXPECT_FALSE(Get<Text>("shrunk")->CurrentSetting().overflows);
  EXPECT_TRUE(Get<Text>("hopeless")->CurrentSetting().overflows);
}

TEST_F(LayoutTest, ALongListScrollsRatherThanPushItsDialogOffTheScreen) {
  Load(R"(<Dialog id="dialog" onClose=""><Text id="intro" text="Choose a ward"/>
    <ScrollList id="list"><Repeat count="40"><Box height="50"/></Repeat></ScrollList><Button id="ok" text="OK"/></Dialog>)");
  // The panel stops 16 units short of the top and bottom edges: 720 - 32 = 688. The list alone
  // gives way and scrolls its 2000 units of boxes, while the button and the text keep their sizes.
  EXPECT_THAT(Bounds("panel"), IsRect(360, 16, 560, 688));
  EXPECT_EQ(Bounds("ok").height, 56);
  EXPECT_EQ(Get<Text>("intro")->CurrentSetting().fontSize, 20);
  EXPECT_GT(Get<ScrollView>("list")->Range().y, 1500);
}

TEST_F(LayoutTest, OffsetsSurviveLayoutButANewChildTakesItsPlace) {
  Load(R"(<Canvas><Row id="row" anchor="bottom-left" gap="0"><Box id="a" size="10"/><Box id="b" size="10"/></Row>
    <Box id="other" anchor="top-right" size="100"/></Canvas>)");
  RectOf(Named("b"))->SetAnchoredPosition({0, 5});
  RectOf(Named("a"))->SetWidth(30);
  // Widening "a" moves "b" along to x = 30, but its own offset of 5 in y remains.
  EXPECT_THAT(Bounds("b"), IsRect(30, 5, 10, 10));

  const Ref<Object> copy = Instantiate(Named("b"), Named("row"));
  RectOf(copy)->RebuildLayout();
  // Must not pull the copy to the row's origin. It belongs after "a" and "b", at 30 + 10 = 40, and
  // doesn't inherit the offset of "b".
  copy->position = Vec3(0);
  Run(1);
  EXPECT_THAT(RectOf(copy)->ScreenRect(), IsRect(40, 0, 10, 10));

  copy->SetParent(Named("other"), Keep::World);
  Run(1);
  EXPECT_THAT(RectOf(copy)->ScreenRect(), IsRect(40, 0, 10, 10));
  // Zero offsets make it fill its new parent, the box of 100 by 100 in the top right corner.
  RectOf(copy)->SetOffsets({}, {});
  EXPECT_THAT(RectOf(copy)->ScreenRect(), IsRect(1180, 620, 100, 100));
}

TEST_F(LayoutTest, WhatIsSwitchedOffCanBeMeasured) {
  Load(R"(<Canvas><Column anchor="center" width="300"><Row id="card" active="false" padding="10">
    <Box size="20"/></Row></Column></Canvas>)");
  // The column gives the width of 300, and the padding and the box give 10 + 20 + 10 = 40, all
  // while the row is inactive.
  EXPECT_EQ(RectOf(Named("card"))->Size(), Vec2(300, 40));
}

}  // namespace
}  // namespace engine
