/*
 * Tests curves, tweens, clips, animators and rigs, mostly on whole objects whose world is stepped
 * by hand. The fixture sets up a temporary content folder and the engine's modules; Make writes a
 * template and instantiates it, and Run advances the frames. Tests then read the object's
 * properties, or the Trace slot, where Listener and Watcher note their calls in order. TakeTrace
 * empties that slot, so each check sees what was noted since the one before.
 */
#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/curve.h"
#include "engine/animation/cutout_rig.h"
#include "engine/animation/install.h"
#include "engine/animation/playback.h"
#include "engine/animation/tween.h"
#include "engine/base/content.h"
#include "engine/base/log.h"
#include "engine/graphics/install.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/scene/component_registry.h"
#include "engine/scene/object_builder.h"
#include "engine/scene/template.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/install.h"
#include "support/temp_folder.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct Trace : std::vector<std::string> {};

std::vector<std::string> TakeTrace() { return std::exchange(Slot<Trace>(), {}); }

struct Listener : Component {
  void Describe(Fields& fields) override { METHODS(fields, Note, SwitchOff); }
  void Note(std::string what) { Slot<Trace>().push_back(what); }
  void SwitchOff() { SetActive(false); }
};

struct Watcher : StateBehaviour {
  void Describe(Fields& fields) override { FIELDS(fields, label); }
  void OnStateEnter(Animator&, const AnimatorStateInfo& state) override {
    Slot<Trace>().push_back(fmt::format("{} enters {} s", label, state.length));
  }
  void OnStateUpdate(Animator&, const AnimatorStateInfo& state) override {
    if (state.normalizedTime >= 0.9f) Slot<Trace>().push_back(label + " nearly ends");
  }
  void OnStateExit(Animator&, const AnimatorStateInfo&) override { Slot<Trace>().push_back(label + " exits"); }
  std::string label;
};

class AnimationTest : public testing::Test {
 protected:
  AnimationTest() {
    folder.Write("animations/stock.xml", Content().Read("animations/stock.xml").value());
    // Templates are listed at the start, and read when first used.
    folder.Write("templates/Thing.xml", "");
    Provide(std::make_shared<Content>(folder.Path()));
    // Set before the installs, so that what they log also counts against the test.
    Slot<LogSink>().write = [this](LogLevel, std::string_view text) { log.emplace_back(text); };
    InstallScenes();
    InstallGraphics();
    InstallUi();
    InstallAnimation();
    Slot<ComponentRegistry>().Add<Listener>();
    StateBehaviours::Add<Watcher>();
  }
  ~AnimationTest() override {
    // Makes a logged line fail the test that caused it. The check comes before Quit, so what
    // quitting logs is not counted.
    EXPECT_THAT(log, IsEmpty());
    Slot<World>().Quit();
  }

  template <class T = Animator>
  Ref<T> Make(std::string_view contents) {
    // Must be written before Instantiate, which reads the template on its first use. The Listener
    // is there to take the Note and SwitchOff calls of the contents.
    folder.Write("templates/Thing.xml", fmt::format("<Template><Object><Listener/>{}</Object></Template>", contents));
    root = Instantiate("Thing");
    return root->GetComponentInChildren<T>();
  }
  // Steps of an eighth of a second add up exactly.
  static void Run(float seconds = 0.125f) {
    // A time between two steps is rounded up: 0.3 runs three frames.
    for (; seconds > 0; seconds -= 0.125f) Slot<World>().RunFrame(0.125f);
  }

  testing_support::TempFolder folder;
  std::vector<std::string> log;
  Slots slots;
  Ref<Object> root;
};

TEST_F(AnimationTest, CurvesAndEasesAreExactAtTheirKeys) {
  for (Ease ease : EnumValues<Ease>()) {
    const Curve curve(EnumName(ease));
    EXPECT_EQ(curve.Evaluate(-1), 0);
    EXPECT_EQ(curve.Evaluate(1), 1);
    if (ease != Ease::Step) EXPECT_NEAR(curve.Evaluate(0.9999f), 1, 0.005f) << EnumName(ease);
  }
  // Values without times are spread evenly, so 0.75 lies midway between 4 and 2.
  EXPECT_EQ(Curve("0 4 2").Evaluate(0.75f), 3);
  // Time 2 is halfway from 1 to 3, and InQuad makes that a quarter of 8.
  EXPECT_EQ(Curve("1:0 InQuad 3:8").Evaluate(2), 2);
  for (const char* faulty : {"", "0 Wobble 1", "0:0 1", "1:0 0:1"}) EXPECT_THROW(Curve{faulty}, FormatError) << faulty;
}

TEST_F(AnimationTest, ATweenWaitsLandsExactlyAndCompletesOnceEvenWhileHidden) {
  const auto listener = Make<Listener>("");
  Tween::MoveLocal(root, {0.3f, 0, 0}, 0.5f).SetDelay(0.25f).OnComplete(listener, [=] { listener->Note("done"); });
  root->position.x = 0.1f;
  root->SetActive(false);
  Run(0.5f);
  // After the delay, 0.25 of the 0.5 seconds have passed: half the way from 0.1 to 0.3. So the
  // start is read when the delay ends; from the 0 at creation, x would be 0.15.
  EXPECT_FLOAT_EQ(root->position.x, 0.2f);
  Run(1);
  EXPECT_EQ(root->position.x, 0.3f);
  EXPECT_THAT(TakeTrace(), ElementsAre("done"));
}

TEST_F(AnimationTest, AClipThatFailsToStartIsStopped) {
  const auto state = std::make_shared<AnimationState>();
  state->clip.tracks.emplace_back().target = "arm";
  const Ref<Object> gone;
  Playback playback;
  // The null object makes Start throw. The playback must then hold no state, so that Advance has
  // nothing half started to move.
  EXPECT_ANY_THROW(playback.Start(gone, state, false));
  playback.Advance(1);
  EXPECT_FALSE(playback.State());
}

TEST_F(AnimationTest, TweensLoopUntilCancelledOrTheirOwnerGoes) {
  const auto listener = Make<Listener>("");
  std::vector<float> values;
  Tween::Value(listener, 0, 2, 0.25f, [&](float value) { values.push_back(value); }).SetLoop(LoopType::PingPong);
  Tween::RotateBy(root, {0, 0, -360}, 0.5f).SetLoop(LoopType::Loop);
  Run(0.625f);
  // At 0.625 the second turn is a quarter done: -90 degrees, read as 270.
  EXPECT_NEAR(root->Angles().z, 270, 0.01f);
  Tween::CancelAll(root);
  Run();
  // One value for each eighth: up to 2, back to 0 and up again. There is no sixth, so CancelAll on
  // the object also stopped the tween owned by its component.
  EXPECT_THAT(values, ElementsAre(1, 2, 1, 0, 1));

  root->SetAngles({0, 0, 350});
  const Tween turn = Tween::Rotate(root, {0, 0, 30}, 0.25f).OnComplete([] { ADD_FAILURE(); });
  Run();
  // Halfway along the short way of 40 degrees: 350 + 20 is 10. The long way would give 190.
  EXPECT_NEAR(root->Angles().z, 10, 0.01f);
  Destroy(root);
  Slot<World>().RunFrame(0);
  Run(1);
  EXPECT_FALSE(turn.IsRunning());
}

TEST_F(AnimationTest, TriggersAndBoolsReachTheStatesOfTheirNames) {
  const auto animator = Make(R"(<Animator states="Idle Bump=punch>Idle Glow=pulse Hide=shrink"/>)");
  const auto stateAfter = [&](float seconds) {
    Run(seconds);
    return animator->CurrentState().name;
  };
  animator->SetTrigger("Unheard");
  animator->SetTrigger("Hide");
  animator->SetTrigger("Bump");
  EXPECT_EQ(stateAfter(0.125f), "Bump");
  EXPECT_GT(root->WorldScale().x, 1.1f);
  // The clip shows in the world scale and leaves the object's own scale untouched.
  EXPECT_EQ(root->scale.x, 1);
  EXPECT_EQ(stateAfter(0.25f), "Idle");

  animator->SetBool("Glow", true);
  EXPECT_TRUE(animator->IsInTransition());
  EXPECT_EQ(stateAfter(2.5f), "Glow");
  animator->SetBool("Glow", false);
  EXPECT_EQ(stateAfter(0.125f), "Idle");
  EXPECT_EQ(root->WorldScale().x, 1);

  animator->SetTrigger("Hide");
  EXPECT_EQ(stateAfter(1), "Hide");
  EXPECT_EQ(root->WorldScale().x, 0);
  root->SetActive(false);
  root->SetActive(true);
  EXPECT_EQ(stateAfter(0.125f), "Idle");
  EXPECT_EQ(root->WorldScale().x, 1);

  root->SetActive(false);
  // A trigger set while the object is off is kept, and acts in the first frame after it comes
  // back.
  animator->SetTrigger("Hide");
  root->SetActive(true);
  EXPECT_EQ(stateAfter(0.125f), "Hide");
}

TEST_F(AnimationTest, ConditionsLayersEventsAndBehaviours) {
  const auto animator = Make(R"xml(<Animator>
    <State name="Locked"/>
    <State name="Unlock" on="Level=2 !Busy" length="0.5" speed="Rate" next="Open" onEnd="Note(end)">
      <Event time="0" call="Note(start)"/>
      <Behaviour type="Watcher" label="right"/>
    </State>
    <State name="Open" onEnter="Note(open)"><Transition to="Locked" when="Shut"/></State>
    <State name="Tick" layer="1" length="1" loop="true" x="0 Linear 8"/>
  </Animator>)xml");
  animator->SetTrigger("Shut");
  // A Shut left standing would send Open on to Locked, and the checks below expect Open to last.
  animator->ResetTrigger("Shut");
  animator->SetInteger("Level", 2);
  animator->SetFloat("Rate", 2);
  Run();
  // The length is reported unscaled, although a Rate of 2 ends the state after 0.25 seconds.
  EXPECT_THAT(TakeTrace(), ElementsAre("right enters 0.5 s", "start"));
  Run(1.125f);
  EXPECT_THAT(TakeTrace(), ElementsAre("end", "right nearly ends", "right exits", "open"));
  // Tick loops on its own layer: after 1.25 seconds it is a quarter into its second pass, and a
  // quarter of 8 is 2.
  EXPECT_EQ(root->WorldPosition().x, 2);

  animator->SetTrigger("Shut");
  animator->SetEnabled(false);
  Run();
  EXPECT_EQ(animator->CurrentState().name, "Open");
  animator->SetEnabled(true);
  animator->speed = 0;
  animator->PlayAt("Tick", 0.5f);
  Run();
  // Speed 0 stops time but not transitions: the Shut set while disabled is now obeyed, and Tick
  // stays at half of 8.
  EXPECT_EQ(animator->CurrentState().name, "Locked");
  EXPECT_EQ(root->WorldPosition().x, 4);
}

TEST_F(AnimationTest, ALoopCallsItsEventsEachPassAndOneMaySwitchTheAnimatorOff) {
  const auto animator = Make(R"xml(<Animator>
    <State name="Fast" length="0.0625" loop="true" onEnd="Note(pass)"/>
    <State name="Close" next="Fast" onEnd="Note(late)"><Event call="SwitchOff"/></State>
  </Animator>)xml");
  Run(0.25f);
  // Two frames of 0.125 hold two passes of 0.0625 each, and none may be skipped.
  EXPECT_THAT(TakeTrace(), ElementsAre("pass", "pass", "pass", "pass"));
  animator->Play("Close");
  Run(1);
  EXPECT_FALSE(root->IsActiveSelf());
  // Close's own event switched the object off, so neither its onEnd nor a pass of Fast may follow.
  EXPECT_THAT(TakeTrace(), IsEmpty());
}

TEST_F(AnimationTest, KeysMoveWidgetsInTurnAndACloneKeepsItsStates) {
  const auto original = Make(R"(<Canvas><Row><Image name="A" color="#fff"/><Image name="B" color="#fff"/></Row>
    <Animator controller="Panel"><State name="Reveal" ease="Linear">
      <Key target="A B" clip="fade-in" length="0.5" stagger="0.5"/>
      <Key target="B" start="0.5" length="0.5" ease="Linear" Image.fillAmount="0 1" color="#000 #fff"/>
      <Key target="A" start="1" length="0.25" alpha="0.75 0.25" active="true false"/>
    </State></Animator></Canvas>)");
  // The stagger starts B's fade 0.5 after A's, so it ends at 1; A's last key then runs from 1 to
  // 1.25.
  EXPECT_EQ(original->ClipLength("Reveal"), 1.25f);
  const auto animator = Instantiate<Animator>(root);
  const Ref<Object> a = animator->object->FindDescendant("A");
  const auto b = animator->object->FindDescendant("B")->GetComponent<Image>();
  animator->SetTrigger("Reveal");
  Run(0.25f);
  EXPECT_FLOAT_EQ(a->GetComponent<CanvasGroup>()->alpha, 0.5f);
  EXPECT_EQ(b->GetComponent<CanvasGroup>()->alpha, 0);
  Run(0.5f);
  EXPECT_EQ(a->GetComponent<CanvasGroup>()->alpha, 1);
  // 0.75 is halfway through B's keys, which run from 0.5 to 1.
  EXPECT_FLOAT_EQ(b->fillAmount, 0.5f);
  EXPECT_FLOAT_EQ(b->color.r, 0.5f);
  Run(0.5f);
  EXPECT_EQ(a->GetComponent<CanvasGroup>()->alpha, 0.25f);
  EXPECT_FALSE(a->IsActiveSelf());
  animator->SetTrigger("Show");
  Run();
  // What Reveal did to A does not outlast it: once Show is triggered, the active flag and the
  // alpha are back.
  EXPECT_TRUE(a->IsActiveSelf());
  EXPECT_EQ(a->GetComponent<CanvasGroup>()->alpha, 1);
}

TEST_F(AnimationTest, AClipPlayerPlaysOnRequest) {
  const auto player = Make<ClipPlayer>(R"(<ClipPlayer states="grow"/>)");
  Run();
  EXPECT_FALSE(player->IsPlaying());
  player->Play();
  EXPECT_EQ(root->WorldScale().x, 0);
  Run(0.25f);
  EXPECT_TRUE(player->IsPlaying());
  Run();
  EXPECT_FALSE(player->IsPlaying());
}

TEST_F(AnimationTest, ARigQueuesAnimationsAndChangesItsLook) {
  folder.Write("art/arm.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"/>)");
  const auto rig = Make<CutoutRig>(R"(<Sprite name="Arm" sprite="arm" color="#ff0000"/>
    <CutoutRig><State name="Idle" clip="sway" target="Arm"/><State name="Wave" clip="wiggle" target="Arm"/></CutoutRig>)");
  Run();
  EXPECT_EQ(rig->SetAnimation("Wave", false), 0.5f);
  rig->AddAnimation("Idle", true);
  rig->speed = 0.5f;
  Run(0.875f);
  // At half speed the 0.5 seconds of Wave last a whole one, so 0.875 is still Wave and the next
  // eighth brings the queued Idle.
  EXPECT_EQ(rig->CurrentAnimation(), "Wave");
  Run();
  EXPECT_EQ(rig->CurrentAnimation(), "Idle");

  const auto arm = root->GetComponentInChildren<SpriteRenderer>();
  rig->SetTint({1, 1, 1, 0.5f});
  EXPECT_EQ(arm->color, (Color{1, 0, 0, 0.5f}));
  rig->SetLook("skin=#000");
  rig->SetLook("skin=#fff");
  // The second look replaces the first; they do not add up.
  EXPECT_EQ(arm->sprite, Picture::Find("arm?skin=#fff"));
}

TEST_F(AnimationTest, TheCheckPassesTheStockAndNamesEachFaultyDefinition) {
  folder.Write("animations/bad.xml", R"(<Animations>
    <Clip name="typo" scael="1 2"/>
    <Clip name="circle" clip="circle"/>
    <Controller name="Lost"><State name="A" behaviour="Nobody"/></Controller>
    </Animations>)");
  folder.Write("templates/Thing.xml", R"(<Template><Object><Animator states="Show=plop"/></Object></Template>)");
  // The matcher wants exactly these four messages, so a complaint about the stock file fails too.
  // They must be returned and not logged, or the fixture's destructor would fail the test.
  EXPECT_THAT(Slot<ContentCheck>().Run(),
              testing::UnorderedElementsAre(HasSubstr("bad.xml:2: unknown attribute \"scael\""),
                                            HasSubstr("bad.xml:3: the clip \"circle\" contains itself"),
                                            HasSubstr("no state behaviour \"Nobody\""), HasSubstr("no clip \"plop\"")));
}

}  // namespace
}  // namespace engine
