// The parts of the tutorial and of the level track that no scene has a place for yet, each set up in the running game.

#include "engine/animation/animator.h"
#include "engine/base/content.h"
#include "engine/scene/blueprint.h"
#include "engine/ui/widgets.h"
#include "game/content_data/rows/player_level_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/meta_screens/rank/rank_up_slots.h"
#include "game/profile/profile_manager.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"
#include "support/hospital_facts.h"
#include "support/journey.h"

namespace game {
namespace {

using namespace testing_support;

// Makes the objects of a template that is not part of the game's content.
Ref<Object> Make(const std::string& name, std::string_view objects) {
  // The folder must outlive both the write and the template load below, so it is held in a local
  // until the function returns.
  const TempFolder folder;
  folder.Write(name + ".xml", fmt::format("<Template>{}</Template>", objects));
  // The global content slot is swapped for one that reads the temporary folder, and the game's own
  // content is kept aside to be put back before anything is instantiated.
  const Content game = std::exchange(Slot<Content>(), Content(folder.Path()));
  Slot<engine::Blueprints>().templatePaths.Set(name, name + ".xml");
  // The result is dropped. The call is made for its effect while the slot still reads the
  // temporary folder, because Instantiate runs after the game's content is back.
  Slot<engine::Blueprints>().TemplateFile(name);
  Slot<Content>() = game;
  return Instantiate(name);
}

// The part must exist under the root, since the search result is dereferenced unchecked.
bool IsOn(const Ref<Object>& root, const char* part) { return root->FindDescendant(part)->IsActiveSelf(); }

TEST(HudParts, ALevelsSlotShowsHowFarItIsFromBeingClaimed) {
  Journey player(StartingPoint::TutorialDone);
  const auto surgery = std::make_shared<PlayerLevelSurgeryEntry>();
  *surgery = {.surgeryid = "Stitches", .titlekey = "Hud/Surgery", .imagepath = "icons/surgery", .imagebundle = "None"};
  Design().PlayerLevelSurgeriesDataMap.Set(surgery->surgeryid, surgery);
  // This is a copy, so naming a surgery on it leaves the shared level table as it was. Key 4 is
  // also what the "Level 4" label below comes from.
  PlayerLevelEntry level = *Design().PlayerLevelDataMap.At(4);
  level.surgeryunlocked = surgery->surgeryid;

  using enum RankUpSlot::RankUpState;
  struct Case {
    const char* kind;
    RankUpSlot::RankUpState state;
    bool checked, selected;
    float alpha;
  };
  // Only Claimed starts with the check mark, the frame marks Claiming and NextToBeClaimed, and the
  // two states not yet reached are drawn at half alpha.
  const Case cases[] = {{"RankUpSlot", Claimed, true, false, 1},
                        {"RankUpRewardSlot", Claiming, false, true, 1},
                        {"RankUpRewardSlot", NotClaimed, false, false, 0.5f},
                        {"RankUpSurgerySlot", NextToBeClaimed, false, true, 0.5f}};
  for (const Case& each : cases) {
    SCOPED_TRACE(EnumName(each.state));
    // The kind fills both the template name and the component tag. The animator starts disabled,
    // so finding it enabled later proves that StartAnimation did it.
    const Ref<Object> root = Make(fmt::format("Test{}", each.kind), fmt::format(R"(<Canvas alpha="1">
        <{} _animator="." _canvasGroup="."/><Animator states="pop" enabled="false"/>
        <Box id="_checkReference" name="Check"/><Box id="_selected" name="Frame"/>
        <Column><Text id="_levelLabel"/><Text id="_operationName"/><Icon id="_operationIcon"/></Column></Canvas>)",
                                                                                each.kind));
    const auto slot = root->GetComponent<RankUpSlot>();
    slot->Init(each.state, level);
    player.Wait(0.2f);
    // The texts are told apart by their order in the column: index 0 is the level label, index 1
    // the operation name.
    const auto labels = root->GetComponentsInChildren<Text>();
    EXPECT_EQ(labels[0]->GetText(), "Level 4");
    // The level names a surgery in every case, yet only the surgery slot may show it; the cast is
    // null for the other kinds.
    EXPECT_EQ(labels[1]->GetText(), slot.As<RankUpSurgerySlot>() ? "Surgery" : "");
    EXPECT_EQ(IsOn(root, "Check"), each.checked);
    EXPECT_EQ(IsOn(root, "Frame"), each.selected);
    EXPECT_EQ(root->GetComponent<CanvasGroup>()->alpha, each.alpha);
    slot->StartAnimation();
    EXPECT_EQ(root->GetComponent<Animator>()->IsEnabled(), each.state == Claiming);
    // Claiming is the one state that changes here: its check mark is off after Init and on once
    // the animation starts.
    EXPECT_EQ(IsOn(root, "Check"), each.checked || each.state == Claiming);
    Destroy(root);
  }
}

TEST(HudParts, ElementsAreHighlightedAtTheirPlaceInTheStory) {
  Journey player(StartingPoint::TutorialDone);  // MI004 is listed.
  // Every box except "first" starts inactive, so "first" missing from the results shows that a
  // rule that does not match also switches its elements off. The doubled braces leave a plain
  // ${part} for Repeat to fill in.
  const Ref<Object> root = Make("TestHighlights", fmt::format(R"(<Canvas>
      <Object><ElementsToHighlightByMainThread missionIDToHighlightOn="MI004" elementsToHighlight="#listed"/></Object>
      <Object><ElementsToHighlightByMainThread missionIDToHighlightOn="MI010" elementsToHighlight="#later"/></Object>
      <Object><ElementsToHighlightByMainThread mainThreadToHighlightOn="{}" elementsToHighlight="#thread"/></Object>
      <Object><ElementsToHighlightByMainThread mainThreadToHighlightOn="0" elementsToHighlight="#first"/></Object>
      <Object><StaffSlotElementsToHighlightByMainThread missionIDToHighlightOn="MI004" highlightInEditMode="true"
                                                        elementsToHighlight="#editing"/></Object>
      <Repeat each="listed later thread editing" as="part"><Box id="${{part}}" name="${{part}}" active="false"/></Repeat>
      <Box id="first" name="first"/></Canvas>)",
                                                              ProfileManager::Instance()->GetMainNarrativeThread()));
  const auto lit = [&] {
    // Searching by the base type also finds the staff slot rule, so all five rules are run again
    // on each call.
    for (const auto& rule : root->GetComponentsInChildren<ElementsToHighlightByMainThread>()) rule->TryToHighlight();
    std::vector<std::string> parts{"listed", "later", "thread", "first", "editing"};
    std::erase_if(parts, [&](const std::string& part) { return !IsOn(root, part.c_str()); });
    return parts;
  };
  // "editing" waits for the same mission as "listed" but stays dark, because its rule also asks
  // for edit mode.
  EXPECT_THAT(lit(), testing::ElementsAre("listed", "thread"));
  player.Tap("HudEdit");
  EXPECT_THAT(lit(), testing::ElementsAre("listed", "thread", "editing"));
}

TEST(HudParts, ACanvasFollowsTheActiveHospital) {
  Journey player(StartingPoint::LateGame);
  const auto canvas =
      Make("TestBayOnly",
           R"(<Canvas><ActivateUIAtHospitalBehaviour _acceptedHospitalIds="BEACH_HOSPITAL" _canvas="."/></Canvas>)")
          ->GetComponent<Canvas>();
  player.Frames(2);
  // The main hospital is not among the accepted ids. Going there first makes the later check a
  // real change from off to on.
  HospitalPresenter::ActivateHospital("MAIN_HOSPITAL", true);
  EXPECT_FALSE(canvas->IsEnabled());
  HospitalPresenter::ActivateHospital("BEACH_HOSPITAL", true);
  EXPECT_TRUE(canvas->IsEnabled());
}

}  // namespace
}  // namespace game
