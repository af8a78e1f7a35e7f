/*
 * Operates toggles, sliders, text fields, dropdowns, lists, pages and tables as a player would,
 * and compares what they report with what they show. A test loads the widget gallery or a small
 * inline screen, attaches handlers that record events, sends taps, drags, keys or text through the
 * input, and runs frames so that the controls respond. The recorded events are compared as whole
 * sequences, so a superfluous or misordered notification fails as surely as a missing one.
 */
#include "engine/ui/dropdown.h"
#include "engine/ui/input_field.h"
#include "engine/ui/page_view.h"
#include "engine/ui/table_view.h"
#include "ui_fixture.h"

namespace engine {
namespace {

using testing::ElementsAre;

using ControlsTest = UiTest;

TEST_F(ControlsTest, AGroupSwitchesOneToggleOffBeforeTheOtherGoesOn) {
  LoadScene("WidgetGallery");
  std::vector<std::string> heard;
  // The name is copied into the handler because the loop variable is gone by the time a toggle
  // changes.
  for (const std::string name : {"all", "doctors"}) {
    Get<Toggle>(name)->onValueChanged.Add(this, [&heard, name](bool on) { heard.push_back(name + (on ? "+" : "-")); });
  }
  // The first tap gives "all-" and then "doctors+". The second tap and SetIsOn(true) add nothing,
  // since the toggle that is on can't be tapped off and setting the same value is no change.
  Tap("doctors");
  Tap("doctors");
  Get<Toggle>("doctors")->SetIsOn(true);
  EXPECT_THAT(heard, ElementsAre("all-", "doctors+"));

  // The silent call still switches "doctors" off, and neither toggle reports it.
  Get<Toggle>("all")->SetIsOnWithoutNotify(true);
  EXPECT_FALSE(Get<Toggle>("doctors")->IsOn());
  // Code may leave the group with no toggle on, though a tap may not.
  Get<Toggle>("all")->SetIsOn(false);
  EXPECT_FALSE(Get<Toggle>("all")->Group()->AnyTogglesOn());
  EXPECT_THAT(heard, ElementsAre("all-", "doctors+", "all-"));
}

TEST_F(ControlsTest, ASliderClampsAndFollowsThePointer) {
  LoadScene("WidgetGallery");
  const Ref<Slider> slider = Get<Slider>("volume");
  std::vector<float> heard;
  slider->onValueChanged.Add(this, [&](float value) { heard.push_back(value); });
  // 7 is clamped to 1 and reported; 1 is then no change and stays silent; NaN becomes 0, which is
  // reported.
  for (float value : {7.0f, 1.0f, std::nanf("")}) slider->SetValue(value);
  EXPECT_THAT(heard, ElementsAre(1, 0));

  slider->SetMaxValue(15);
  // The value is 0, so the handle rests at the low end. Dragging it to the middle of the track
  // gives half of 15, which is 7.5, and a half-filled bar.
  const Vec2 knob = slider->handle->ScreenRect().Center();
  Drag(knob, Bounds("volume").Center() - knob, 5);
  EXPECT_NEAR(slider->Value(), 7.5f, 0.01f);
  EXPECT_NEAR(slider->fill->fillAmount, 0.5f, 0.01f);
}

TEST_F(ControlsTest, TypingGoesToTheFocusedFieldAndAHandlerMayRewriteIt) {
  LoadScene("WidgetGallery");
  const Ref<InputField> field = Get<InputField>("name");
  // Calls SetText from within the field's own change handler, which must neither recurse without
  // end nor disturb later typing.
  field->onValueChanged.Add(this, [field](std::string text) {
    std::erase(text, '!');
    field->SetText(text);
  });
  const auto type = [](std::string_view text) {
    Slot<Input>().TypeText(text);
    Run(1);
  };
  // Nothing has the focus yet, so this text must go nowhere.
  type("unheard");
  Tap("name");
  type("Saint! Zoé");
  // Removes the whole é, although it is two bytes long, and leaves "Saint Zo". The next text would
  // make "Saint Zoe General", but the field stops at 12 characters, "Saint Zoe Ge". The final "\b"
  // follows a tap elsewhere and must change nothing.
  Slot<Input>().KeyDown(Key::Backspace);
  type("e General");
  Tap("music");
  type("\b");
  EXPECT_EQ(field->GetText(), "Saint Zoe Ge");
}

TEST_F(ControlsTest, KeysAndTapsMoveTheCaretOfATextField) {
  using enum Key;
  LoadScene("WidgetGallery");
  const Ref<InputField> field = Get<InputField>("name");
  const struct {
    std::vector<Key> keys;
    const char* result;  // After the keys, and then an "x".
  } cases[] = {
      {{Left, Left}, "Zoxés"},
      {{Home, Left, Right}, "Zxoés"},
      {{Home, End, Right, Delete}, "Zoésx"},
      {{Left, Backspace}, "Zoxs"},
      {{Home, Backspace, Delete}, "xoés"},
      {{SelectAll}, "x"},
      {{SelectAll, Delete}, "x"},
      {{Home, SelectAll, Backspace}, "x"},
      {{SelectAll, Left}, "xZoés"},
      {{Home, SelectAll, Right}, "Zoésx"},
  };
  // The tap puts the caret at the end. Left twice then stands before é, so "x" gives "Zoxés". Keys
  // that run past either end do nothing, and an arrow pressed on a selection collapses it to that
  // side: SelectAll and Left give "xZoés".
  for (const auto& [keys, result] : cases) {
    field->SetText("Zoés");
    Tap("name");
    for (const Key key : keys) Slot<Input>().KeyDown(key);
    Slot<Input>().TypeText("x");
    Run(1);
    EXPECT_EQ(field->GetText(), result);
  }

  // A tap on the caret leaves it where it is, and a full field keeps its end.
  field->SetText("Ward");
  for (const Key key : {Home, Right}) Slot<Input>().KeyDown(key);
  Run(2);
  const Vec2 afterFirstLetter = field->caret->ScreenRect().Center();
  Tap("name");
  EXPECT_GT(field->caret->ScreenRect().Center().x, afterFirstLetter.x + 10);
  TapAt(afterFirstLetter);
  // "Ward" has four characters, so of "-+" only the "-" fits. The "+" is dropped instead of
  // pushing out the "d".
  field->characterLimit = 5;
  Slot<Input>().TypeText("-+");
  Run(1);
  EXPECT_EQ(field->GetText(), "W-ard");

  // What a field proposes stays selected under any taps, until a key touches it.
  field->focusOnEnable = true;
  // Switching the field off and on again is what makes focusOnEnable take effect.
  field->SetActive(false);
  field->SetActive(true);
  for (int taps = 0; taps < 2; ++taps) Tap("name");
  // Even a loss of focus must not end the proposal: after the next tap, "x" still replaces all of
  // "W-ard".
  field->Unfocus();
  Tap("name");
  Slot<Input>().TypeText("x");
  Run(1);
  EXPECT_EQ(field->GetText(), "x");
}

TEST_F(ControlsTest, ADropdownOffersItsOptionsAndCloses) {
  LoadScene("WidgetGallery");
  Tap("order");
  // Taken while the list is open, so the options are among the buttons. Choosing one must set the
  // value and the label and remove the list.
  const std::vector<ReachableButton> buttons = InspectInterface().buttons;
  ASSERT_EQ(buttons.size(), 5u);
  TapAt(std::ranges::find(buttons, "Energy", &ReachableButton::text)->tapPoint);
  EXPECT_EQ(Get<Dropdown>("order")->Value(), 2);
  EXPECT_EQ(Get<Dropdown>("order")->label->GetText(), "Energy");
  EXPECT_FALSE(Named("SelectList"));
}

TEST_F(ControlsTest, AListGlidesSpringsBackAndClipsItsButtons) {
  LoadScene("WidgetGallery");
  const Ref<ScrollView> list = Get<ScrollView>("list");
  const auto first = CountClicks("Ward1");
  const auto last = CountClicks("Ward9");
  EXPECT_EQ(list->VerticalNormalizedPosition(), 1);
  // y grows upwards, so Ward9 lies below the visible part of the list, and a tap at its place must
  // not reach it.
  ASSERT_LT(Bounds("Ward9").Center().y, Bounds("list").y);
  Tap("Ward9");
  EXPECT_EQ(*last, 0);

  // The list is at its top already, so this pulls it past the end, and it has to spring back to 0.
  Drag(Bounds("Ward1").Center(), {0, -100}, 10);
  EXPECT_LT(list->Offset().y, -10);
  Run(60);
  EXPECT_NEAR(list->Offset().y, 0, 0.01f);
  EXPECT_EQ(*first, 0) << "a drag is no tap";

  // Within its range the list keeps gliding after the release, here by more than 50 further units.
  Drag(Bounds("list").Center(), {0, 60}, 6);
  const float released = list->Offset().y;
  Run(120);
  EXPECT_GT(list->Offset().y, released + 50);

  // Far more than the list can scroll, so it stops at the bottom, where Ward9 is in sight and can
  // be tapped.
  Slot<Input>().Wheel(-100);
  Run(1);
  EXPECT_NEAR(list->VerticalNormalizedPosition(), 0, 0.001f);
  EXPECT_EQ(Slot<Input>().TouchCount(), 0) << "the list took the wheel, so it is no pinch";
  Tap("Ward9");
  EXPECT_EQ(*last, 1);
}

TEST_F(ControlsTest, PagesTurnByButtonOrDragAndComeToRest) {
  Load(R"(<Canvas><Column anchor="center" width="400">
    <Pages id="pages" height="200" nextButton="#next"><Box/><Box id="second"/><Box/></Pages><Button id="next"/>
    </Column></Canvas>)");
  std::vector<int> heard;
  Get<PageView>("pages")->onPageChange.Add(this, [&](int page) { heard.push_back(page); });
  // There are three pages, so the third tap has nowhere to go and must not be reported.
  for (int i = 0; i < 3; ++i) Tap("next");
  Run(60);
  EXPECT_TRUE(Named("next")->hidden) << "it leads nowhere";
  // A short, slow drag falls back to the same page without an event. The longer, quicker one below
  // turns back from page 2 to page 1.
  Drag(Bounds("pages").Center(), {30, 0}, 30);
  Run(60);
  Drag(Bounds("pages").Center(), {120, 0}, 10);
  Run(60);
  EXPECT_THAT(heard, ElementsAre(1, 2, 1));
  // At rest the page fills the column, whose left edge is at (1280 - 400) / 2 = 440.
  EXPECT_NEAR(Bounds("second").x, 440, 0.01f);
}

// Supplies 50 cells of size 100, named by index so that tests can find them. Asking for the size
// of the cell at `faulty` throws; -1 matches no cell.
struct NumberedCells : Tracked, TableViewDataSource {
  int CellCount() override { return 50; }
  float CellSize(int index) override { return index == faulty ? throw std::runtime_error("No such row") : 100; }
  Ref<TableViewCell> CellAt(TableView& table, int index) override {
    // Creates a cell only if the table has none to give back, and renames it either way, since a
    // reused one still bears its old index.
    Ref<TableViewCell> cell = table.ReusableCell();
    if (!cell) cell = Object::Create("")->AddComponent<TableViewCell>();
    cell->object->name = fmt::format("cell{}", index);
    return cell;
  }
  int faulty = -1;
};

TEST_F(ControlsTest, ATableHoldsOnlyTheCellsInSight) {
  Load(R"(<Canvas><TableView id="table" anchor="bottom-left" size="250 80" horizontal="true" vertical="false">
    <Box id="content"/></TableView></Canvas>)");
  NumberedCells cells;
  Get<TableView>("table")->SetDataSource(&cells);
  EXPECT_THAT(Bounds("cell2"), IsRect(200, 0, 100, 80));
  // The cells take 5000 in all and 250 are in sight, so the end is at offset 4750. Cell 49 begins
  // at 4900 and appears at 150; only cells 47 to 49 are in sight, hence three children.
  Get<TableView>("table")->SetHorizontalNormalizedPosition(1);
  Run(1);
  EXPECT_THAT(Bounds("cell49"), IsRect(150, 0, 100, 80));
  EXPECT_EQ(Named("content")->ChildCount(), 3);

  // A source that fails half way leaves the table empty.
  cells.faulty = 1;
  EXPECT_THROW(Get<TableView>("table")->ReloadData(), std::runtime_error);
  Run(1);
  EXPECT_FALSE(Named("content")->GetComponentInChildren<TableViewCell>());
}

}  // namespace
}  // namespace engine
