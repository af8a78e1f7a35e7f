/*
 * Exercises objects, components, routines, scene loads, markup templates and the content check.
 * Probe components write what happens to them into one shared Trace, and a test takes that trace
 * after an action to compare the exact order of steps. Each fixture has its own folder, log and
 * slots; tests write markup into that folder and run the world with Frames.
 */
#include "engine/base/content.h"
#include "engine/base/log.h"
#include "engine/scene/component_registry.h"
#include "engine/scene/object_builder.h"
#include "engine/scene/template.h"
#include "support/temp_folder.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct Trace : std::vector<std::string> {};

// Taking the trace empties it, so an expectation covers just what happened since the last one.
std::vector<std::string> TakeTrace() { return std::exchange(Slot<Trace>(), {}); }

class Probe : public Component {
 public:
  void Note(std::string what) { Slot<Trace>().push_back(object->name + "." + what); }

  // With 0 steps the routine ends without ever waiting, which Nest uses.
  Routine Count(int steps) {
    for (int i = 0; i < steps; ++i) {
      Note(std::to_string(i));
      co_await NextFrame();
    }
  }
  Routine After(RoutineHandle other) {
    co_await other;
    Note("after");
  }
  Routine Nest() {
    co_await Count(0);
    Note("empty");
    co_await Count(1);
    Note("done");
  }
  // Switching the object off ends its routines, but this one runs on until its next co_await, so
  // the last note is never written.
  Routine SwitchSelfOff() {
    SetActive(false);
    Note("same step");
    co_await NextFrame();
    Note("next step");
  }
  Routine Remember(std::shared_ptr<int> seen) {
    co_await WaitSeconds(0.05f);
    *seen = ++_memory.at(0);
  }

 private:
  std::vector<int> _memory{41};
};

class Steps : public Probe {
  void OnCreate() override { Note("create"); }
  void OnEnable() override { Note("enable"); }
  void OnStart() override { Note("start"); }
  void OnUpdate() override { Note("update"); }
  void OnLateUpdate() override { Note("late"); }
  void OnDisable() override { Note("disable"); }
  void OnDestroy() override { Note("destroy"); }
};

struct Label : Component {
  void Describe(Fields& fields) override { FIELDS(fields, text, size, onTap); }
  std::string text;
  int size = 0;
  Event<int> onTap;
};

struct Panel : Probe {
  struct Tab {
    void Describe(Fields& fields) { FIELDS(fields, key, label); }
    int key = 0;
    Ref<Label> label;
  };
  void Describe(Fields& fields) override {
    // A field that stays unbound is a fault the check reports, as for _title, unless it is listed
    // as optional like outside.
    FIELDS(fields, _title, tabs);
    OPTIONAL_FIELDS(fields, outside);
    // Lets markup call Note by name, as the tap and onTap attributes below do.
    METHODS(fields, Note);
  }
  Ref<Label> _title;
  Ref<Object> outside;
  std::vector<Tab> tabs;
};

class SceneTest : public testing::Test {
 protected:
  SceneTest() {
    Provide(std::make_shared<Content>(folder.Path()));
    Slot<LogSink>().write = [this](LogLevel, std::string_view text) { log.emplace_back(text); };
    Slot<ComponentRegistry>().AddAll<Steps, Panel>();
    Slot<ComponentRegistry>().Add<Label>().AsElement();
  }
  void Frames(int count) {
    while (count-- > 0) Slot<World>().RunFrame(1.0f / 60);
  }
  template <class T>
  Ref<T> Make(std::string name) {
    return Object::Create(std::move(name))->AddComponent<T>();
  }

  testing_support::TempFolder folder;
  std::vector<std::string> log;
  // Declared last and so destroyed first, while the log that the LogSink function writes into
  // still exists.
  Slots slots;
};

TEST_F(SceneTest, StepsRunInOrderAndDestructionWaitsForTheEndOfTheFrame) {
  const Ref<Steps> steps = Make<Steps>("a");
  EXPECT_THAT(TakeTrace(), ElementsAre("a.create", "a.enable"));
  // The component stays usable and still gets its start, update and late steps; it is disabled and
  // destroyed at the end of the frame.
  Destroy(steps->object);
  EXPECT_TRUE(steps);
  Frames(1);
  EXPECT_THAT(TakeTrace(), ElementsAre("a.start", "a.update", "a.late", "a.disable", "a.destroy"));
  EXPECT_FALSE(steps);
  EXPECT_THROW(steps->Note(""), std::logic_error);
}

TEST_F(SceneTest, RoutinesEndWithTheirHostButReachTheirNextWait) {
  const Ref<Probe> a = Make<Probe>("a"), b = Make<Probe>("b");
  // b waits for a routine of a that never finishes its nine steps; when a is switched off that
  // routine ends, and the wait with it.
  b->StartRoutine(b->After(a->StartRoutine(a->Count(9))));
  a->StartRoutine(a->SwitchSelfOff());
  EXPECT_THAT(TakeTrace(), ElementsAre("a.0", "a.same step"));
  Frames(1);
  EXPECT_THAT(TakeTrace(), ElementsAre("b.after"));
}

TEST_F(SceneTest, AnAwaitedRoutineCostsAFrameOnlyIfItNeverWaited) {
  const Ref<Probe> a = Make<Probe>("a");
  // Count(0) never waits, so the awaiting routine resumes a frame later. Count(1) has waited
  // itself, and Nest goes on in the same frame in which it ends.
  a->StartRoutine(a->Nest());
  EXPECT_THAT(TakeTrace(), IsEmpty());
  Frames(1);
  EXPECT_THAT(TakeTrace(), ElementsAre("a.empty", "a.0"));
  Frames(1);
  EXPECT_THAT(TakeTrace(), ElementsAre("a.done"));
}

TEST_F(SceneTest, ARoutineHostedElsewhereKeepsItsComponentsMemory) {
  const Ref<Probe> host = Make<Probe>("host"), owner = Make<Probe>("owner");
  const auto seen = std::make_shared<int>();
  host->StartRoutine(owner->Remember(seen));
  // At its next step after the owner is gone, this routine names a destroyed object, which ends it
  // with one log entry. Remember touches only its component's own memory and still turns 41 into
  // 42.
  host->StartRoutine(owner->Count(3));
  Destroy(owner->object);
  Frames(4);
  EXPECT_EQ(*seen, 42);
  EXPECT_THAT(log, ElementsAre(HasSubstr("Use of a destroyed engine::Object")));
}

TEST_F(SceneTest, ASingleLoadTakesAFrameAndSparesKeptObjects) {
  folder.Write("scenes/Next.xml", R"(<Scene><Object name="new"><Steps enabled="false"/></Object></Scene>)");
  const Ref<Probe> kept = Make<Probe>("kept"), dropped = Make<Probe>("dropped");
  KeepAcrossLoads(kept->object);
  const auto load = Slot<World>().LoadScene("Next");
  EXPECT_FALSE(load->IsDone());
  Frames(1);
  EXPECT_TRUE(load->IsDone() && kept && !dropped);
  EXPECT_EQ(Slot<World>().ActiveScene()->name, "Next");
  // A disabled component is created but gets no enable step.
  EXPECT_THAT(TakeTrace(), ElementsAre("new.create"));
}

TEST_F(SceneTest, TemplatesBindAndClonesTurnReferencesTowardTheCopy) {
  folder.Write("theme/t.xml", R"(<Theme><Style name="Label" size="1"/><Style name="big" size="9"/></Theme>)");
  folder.Write("templates/Frame.xml", R"xml(<Template title="" tap="">
      <Object><Label id="title" text="${title}" onTap="${tap}"/><Object name="body"><Slot/></Object></Object></Template>)xml");
  folder.Write("scenes/Main.xml", R"xml(<Scene><Object id="outside"/>
      <Frame id="frame" title="Hello" tap="Note(tapped); #outside:SetActive(false)">
        <Panel><Field name="tabs"><Item key="3" label="#tab1"/></Field></Panel>
        <Repeat count="2"><Label id="tab${i}" style="big" onTap="#frame:Note"/></Repeat>
      </Frame></Scene>)xml");
  InstallScenes();
  EXPECT_THAT(Slot<ContentCheck>().Run(), IsEmpty());
  Slot<World>().LoadScene("Main");
  Frames(1);
  const Ref<Panel> panel = FindObjectOfType<Panel>();
  EXPECT_EQ(panel->_title->size, 1);
  EXPECT_EQ(panel->tabs.at(0).label->object->Path(), "Main/frame/body/tab1");

  panel->_title->text += " again";
  // References to objects inside the copied tree lead to their copies, while outside, which is not
  // part of it, stays the same object.
  const Ref<Panel> copy = Instantiate<Panel>(panel);
  copy->object->name = "copy";
  EXPECT_EQ(copy->_title->text, "Hello again");
  EXPECT_EQ(copy->tabs.at(0).label->size, 9);
  EXPECT_EQ(copy->outside, panel->outside);
  copy->_title->onTap(0);
  // Without an argument in the markup, Note receives the event's value, here 7.
  copy->tabs[0].label->onTap(7);
  EXPECT_THAT(TakeTrace(), ElementsAre("copy.tapped", "copy.7"));
  EXPECT_FALSE(panel->outside->IsActiveSelf());
  EXPECT_THAT(log, IsEmpty());
}

TEST_F(SceneTest, TheCheckNamesFileLineAndReason) {
  const std::pair<const char*, const char*> cases[] = {
      {"<Object>", "A.xml:3: Start-end tags mismatch"},
      {"<Lable/>", "B.xml:2: unknown element <Lable>"},
      {R"(<Label colour="red"/>)", "C.xml:2: <Label> has no attribute \"colour\""},
      {"<Object><Panel/></Object>", "D.xml:2: Panel: _title is not bound"},
      {R"(<Label onTap="Missing"/>)", "E.xml:2: Label: no method \"Missing\""},
      {R"(<Label size="large"/>)", "F.xml:2: Label: size: \"large\" is not an integer"},
      // A parameter is the fault of whoever passes it, through any number of templates.
      {R"(<Outer size="huge"/>)", "G.xml:2: Label: size: \"huge\" is not an integer"},
      {R"(<Inner look="odd"/>)", "H.xml:2: unknown style \"odd\""},
      {R"(<Inner shown="maybe"/>)", "I.xml:2: \"maybe\""},
      // A template's own fault is named once, however often it is used.
      {"<Wrong/>\n<Wrong/>", "Wrong.xml:1: Label: size: \"tiny\""},
  };
  folder.Write("templates/Inner.xml", R"(<Template size="" look="" shown="">
      <Object><Label size="${size}" style="${look}" active="${shown}"/></Object></Template>)");
  folder.Write("templates/Outer.xml", R"(<Template size=""><Object><Inner size="${size}"/></Object></Template>)");
  folder.Write("templates/Wrong.xml", R"(<Template><Label size="tiny"/></Template>)");
  for (const auto& [xml, problem] : cases) {
    folder.Write(fmt::format("scenes/{}.xml", problem[0]), fmt::format("<Scene>\n{}\n</Scene>", xml));
  }
  InstallScenes();
  const std::vector<std::string> problems = Slot<ContentCheck>().Run();
  // Wrong is used twice but reported once, so the numbers agree; this must hold before cases is
  // indexed below.
  ASSERT_EQ(problems.size(), std::size(cases));
  for (size_t i = 0; i < problems.size(); ++i) EXPECT_THAT(problems[i], HasSubstr(cases[i].second));
}

}  // namespace
}  // namespace engine
