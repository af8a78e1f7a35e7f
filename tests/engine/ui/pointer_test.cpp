/*
 * Checks which buttons a tap reaches, and that InspectInterface agrees about what a player can see
 * and press. Tests build screens with covers, locked groups, exclusive canvases or a camera, then
 * tap and count clicks, list the reachable buttons, or do both. Later tests read the problems that
 * the inspection finds on the running screen, and those that ContentCheck finds in the content
 * itself.
 */
#include "engine/graphics/camera.h"
#include "ui_fixture.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class PointerTest : public UiTest {
 protected:
  // Keeps the order in which the inspection lists the buttons, which ElementsAre compares as well.
  static std::vector<std::string> ButtonNames() {
    std::vector<std::string> names;
    for (const ReachableButton& button : InspectInterface().buttons) names.push_back(button.name);
    return names;
  }
};

TEST_F(PointerTest, OnlyAnUncoveredInteractableButtonTakesATap) {
  Load(R"(<Object id="events"><EventSystem/></Object>
    <Canvas id="canvas"><Box id="holder" alpha="1"><Button id="go" anchor="center" text="Go"/></Box></Canvas>
    <Canvas id="cover" order="5" active="false"><Image color="ink/0"/></Canvas>)");
  const auto clicks = CountClicks("go");
  const Ref<CanvasGroup> group = Get<CanvasGroup>("holder");
  // Each entry puts its obstacle up when called with true and takes it away when called with
  // false.
  const std::vector<std::pair<std::string, std::function<void(bool)>>> obstacles = {
      {"a transparent image", [](bool on) { Named("cover")->SetActive(on); }},
      {"no event system", [](bool on) { Named("events")->SetActive(!on); }},
      {"a disabled canvas", [](bool on) { Get<Canvas>("canvas")->SetEnabled(!on); }},
      {"a hidden parent", [](bool on) { Named("holder")->hidden = on; }},
      {"a locked group", [&](bool on) { group->interactable = !on; }},
      {"a group that lets taps through", [&](bool on) { group->blocksRaycasts = !on; }},
      {"a disabled button", [](bool on) { Get<Button>("go")->interactable = !on; }}};
  for (const auto& [name, set] : obstacles) {
    // The obstacles come one at a time, and each is removed again before the next, so every one is
    // shown to block the button by itself. The click after the removal proves that nothing else
    // was in the way.
    SCOPED_TRACE(name);
    *clicks = 0;
    set(true);
    Tap("go");
    EXPECT_EQ(*clicks, 0);
    EXPECT_THAT(ButtonNames(), IsEmpty());
    set(false);
    Tap("go");
    EXPECT_EQ(*clicks, 1);
    EXPECT_THAT(ButtonNames(), ElementsAre("go"));
  }

  // The press begins on the button but ends 300 units beside it, so the count stays at the 1 left
  // by the loop.
  Drag(Bounds("go").Center(), {300, 0}, 5);
  EXPECT_EQ(*clicks, 1) << "released elsewhere";
  // A scale of 0 in z makes the transform impossible to invert, which mustn't keep the button from
  // being hit in x and y.
  Named("go")->scale = {1, 1, 0};
  Tap("go");
  EXPECT_EQ(*clicks, 2) << "flat in z";
}

TEST_F(PointerTest, AnExclusiveCanvasHasTheInputToItself) {
  Load(R"(<Object id="events"><EventSystem/></Object>
    <Canvas><Button id="game" anchor="left"/></Canvas>
    <Canvas id="overlay" order="99" exclusive="true"><Button id="close" anchor="right"/></Canvas>)");
  const auto game = CountClicks("game");
  const auto close = CountClicks("close");
  // Nothing covers this button, yet the exclusive canvas shuts it out.
  Tap("game");
  // The exclusive canvas has to work without the event system that ordinary buttons need.
  Named("events")->SetActive(false);
  Tap("close");
  EXPECT_EQ(*game, 0);
  EXPECT_EQ(*close, 1);

  for (const bool showing : {true, false}) {
    Named("overlay")->SetActive(showing);
    Slot<Input>().KeyDown(Key::Back);
    Run(1);
    // While the overlay shows, it keeps the Back key from the game; once it is hidden, the game
    // gets the key again.
    EXPECT_EQ(Slot<Input>().KeyWentDown(Key::Back), !showing);
  }
}

TEST_F(PointerTest, AWorldCanvasIsTappedThroughItsCamera) {
  Load(R"(<Camera id="camera" orthographic="false" position="0 0 -10"/>
    <WorldCanvas position="3 1 0"><Button id="room" text="Collect"/></WorldCanvas>)");
  const auto clicks = CountClicks("room");
  // The middle of the screen shows the world's origin, so a tap there misses the canvas at (3, 1,
  // 0). The projected point of that position hits it.
  TapAt({640, 360});
  EXPECT_EQ(*clicks, 0);
  TapAt(Get<Camera>("camera")->WorldToScreenPoint({3, 1, 0}));
  EXPECT_EQ(*clicks, 1);
  EXPECT_THAT(ButtonNames(), ElementsAre("room"));
}

TEST_F(PointerTest, InspectionNamesWhatAPlayerShouldNeverSee) {
  Load(R"(<Canvas>
    <Text anchor="top" term="Store/No_Such_Term"/>
    <Text anchor="left" text="Hello {0}"/>
    <Text anchor="right" x="60" text="Off the edge"/>
    <Text anchor="bottom" text="One on top"/><Text anchor="bottom" text="of another"/>
    <Text anchor="center" text="Behind/A_Panel"/><Panel anchor="center" size="300"><Text text="3 / 4"/></Panel></Canvas>)");
  const InterfaceView view = InspectInterface();
  // One problem each for the first three texts and one for the overlapping pair, in the order of
  // the screen. "3 / 4" must not be taken for a raw term because of its slash.
  EXPECT_THAT(view.problems, ElementsAre(HasSubstr("raw term"), HasSubstr("placeholder"), HasSubstr("cut off"),
                                         HasSubstr("overlaps")));
  // Seven texts are loaded, but the one behind the panel can't be seen, so it is neither counted
  // nor reported.
  EXPECT_EQ(view.texts.size(), 6u);
}

TEST_F(PointerTest, InspectionLeavesOutAButtonHiddenByAScreenThatTakesNoTaps) {
  Load(R"(<Canvas><Button name="hidden" anchor="center"/><Button name="seen" anchor="top"/></Canvas>
    <Canvas order="1" takesTaps="false"><Image anchor="center" size="400" color="#000000"/></Canvas>)");
  // The image lets taps through but hides what is behind it, and a button that can't be seen must
  // not be listed.
  EXPECT_THAT(ButtonNames(), ElementsAre("seen"));
}

TEST_F(PointerTest, AClearImageOverAButtonIsNamedByTheInspectionAndTheContentCheck) {
  Load(R"(<Canvas><Button name="dead" anchor="center"/><Image name="cover" color="ink/0"/></Canvas>
    <Canvas><Image anchor="top" size="9" color="ink/0" raycastTarget="true"/></Canvas>)");
  EXPECT_THAT(InspectInterface().problems, ElementsAre(HasSubstr("dead")));
  // Only the cover on the first line is reported. The clear image on the second line asks for taps
  // explicitly with raycastTarget and is accepted.
  EXPECT_THAT(Slot<ContentCheck>().Run(), ElementsAre(HasSubstr("Test.xml:1: Image: it is invisible")));
}

TEST_F(PointerTest, ATextKeyInAnyFieldMustExist) {
  Load(R"(<Canvas><Button name="Gallery/Lost" text="Gallery/Title"/><Text text="Gallery/Lost"/></Canvas>)");
  // "Gallery/Lost" occurs both as a name and as a text, yet exactly one problem is expected, and
  // "Gallery/Title" passes.
  EXPECT_THAT(Slot<ContentCheck>().Run(), ElementsAre(HasSubstr("no text \"Gallery/Lost\"")));
}

TEST_F(PointerTest, TheGalleryIsSoundAndItsDialogShutsOutTheScreen) {
  LoadScene("WidgetGallery");
  EXPECT_THAT(Slot<ContentCheck>().Run(), IsEmpty());
  EXPECT_THAT(InspectInterface().problems, IsEmpty());
  Tap("open");
  EXPECT_THAT(InspectInterface().problems, IsEmpty());
  // Just the dialog's own buttons remain; "open", which was tapped a moment ago, is out of reach
  // behind it.
  EXPECT_THAT(ButtonNames(), ElementsAre("Outside", "CloseButton", "Button", "PriceButton"));
  Tap("CloseButton");
  EXPECT_FALSE(Named("sample")->IsActiveSelf());
}

}  // namespace
}  // namespace engine
