#include "engine/graphics/mesh_renderer.h"
#include "engine/graphics/screen.h"
#include "engine/input/input.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/surgery/flow/operation_main_view_model.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/operation_hud_logic.h"
#include "game/surgery/hud/wound_helpers_logic.h"
#include "game/surgery/wounds/bone_fracture.h"
#include "game/surgery/wounds/glass_removal.h"
#include "game/surgery/wounds/polyp_removal.h"
#include "support/journey.h"
#include "support/surgeon.h"

namespace game {
namespace {

using namespace testing_support;
using Tool = OperationToolEntries;
using State = EnterWound::EnterWoundState;

class WoundsJourney : public testing::Test {
 protected:
  // Starts a surgery of this one block.
  void Begin(const std::string& block, const std::string& cameraMove = "ZoomInStart") {
    auto& operations = Design().OperationsMainDataMap;
    auto operation = std::make_shared<OperationsMainDataEntry>(*operations.Get("OP01"));
    operation->opblocks = {block};
    operation->entercameratype = {cameraMove};
    operation->exitcameratype = {"ZoomOutEnd"};
    operation->time = 300;
    operations.Set("OP01", operation);

    const auto model = std::make_shared<OperationMainViewModel>();
    model->operationEntryId = "OP01";
    model->difficulty = 1;
    model->requiredOperationsID = {"OP01"};
    model->requiredOperationsDescriptions = {operation->briefdescription};
    Scenes().LoadSceneAsync(SceneIndexEnum::OperationScene, model);
    player.Until("OperationScene");
    StartNextPart(player);
    hud = RunningStage()->getHudLogic();
    fullLife = hud->GetRemainingLifePoints();
  }

  template <class Kind>
  static Ref<Kind> Wound() {
    return RunningStage()->ActiveWound()->GetComponent<Kind>();
  }
  int LifeLost() const { return fullLife - hud->GetRemainingLifePoints(); }
  // Mistakes are free for a while after each change of state.
  void OutwaitGrace() { player.Wait(3.1f); }

  void PlayUntil(State state) {
    OperateUntil(player, [state] { return Wound<EnterWound>()->CurrentState() == state; });
  }
  Vec2 OnCut(float along, float across = 0) const {
    return player.PointOf(Wound<EnterWound>()->myMeshFilter->object, Wound<EnterWound>()->PointOnWound(along, across));
  }
  // How far apart the walls of the cut are, this far along it.
  static float GapAt(float along) {
    const Ref<MeshFilter> skin = Wound<EnterWound>()->myMeshFilter;
    const Vec3 place = skin->object->WorldToLocal(Wound<EnterWound>()->PointOnWound(along));
    float gap = 0;
    for (size_t i = 0; i < skin->sharedMesh->vertices.size(); ++i) {
      if (glm::distance(skin->RestMesh()->vertices[i], place) < 0.001f)
        gap += std::abs(skin->sharedMesh->vertices[i].y);
    }
    return gap;
  }
  static Color Shown(int material, Vec2 uv) {
    const auto renderer = Wound<WoundBase>()->myMeshFilter->GetComponent<MeshRenderer>();
    const TexturePtr texture = Texture::CopyOf(*renderer->SharedMaterial(material)->mainTexture);
    const Vec2i pixel = uv * texture->Size();
    return texture->GetPixel(pixel.x, pixel.y);
  }

  Journey player{StartingPoint::TutorialDone};
  Ref<OperationHudLogic> hud;
  int fullLife = 0;
};

class EveryWound : public WoundsJourney, public testing::WithParamInterface<std::string> {};

TEST_P(EveryWound, IsWonWithoutAMistake) {
  Begin(GetParam());
  OperateUntilScore(player);
  EXPECT_EQ(LifeLost(), 0);
}

TEST_P(EveryWound, CanStillBeWonAfterWildStrokes) {
  Begin(GetParam());
  Random random(7);
  int strokes = 0;
  OperateUntil(player, [&] {
    for (int i = 0; i < 2 && StageTakesTouches() && !RunningStage()->CurrentNeededTool.empty(); ++i, ++strokes) {
      SelectTool(player, RunningStage()->CurrentNeededTool.front());
      const Vec2 from{random.Range(420.0f, 860.0f), random.Range(260.0f, 460.0f)};
      const Vec2 to{random.Range(300.0f, 980.0f), random.Range(-200.0f, 900.0f)};
      player.Drag({from, from, {-300, 1000}, to}, 0.4f);
    }
    return strokes >= 8 || !StageTakesTouches();
  });
  OperateUntilScore(player);
  EXPECT_GT(hud->GetRemainingLifePoints(), 0);
}

INSTANTIATE_TEST_SUITE_P(Blocks, EveryWound,
                         testing::Values("BLOCK_GLASS_QTE", "BLOCK_METAL", "BLOCK_WOOD", "BLOCK_POLYPS", "BLOCK_TUMOR",
                                         "BLOCK_BONE_QTE", "BLOCK_OLD_TUMOR"),
                         [](const auto& info) { return info.param; });

// Between them, these blocks hold every kind of wound and of tool action.
class EveryKind : public EveryWound {
 protected:
  static constexpr std::array<Vec2i, 5> kWindows{{{1920, 1200}, {2560, 1080}, {960, 1080}, {1024, 768}, {1280, 720}}};

  void TakeNextShape() {
    const Vec2i window = kWindows[shapesTaken++ % kWindows.size()];
    Screen::Resize(window.x, window.y);
  }
  // Counts them even within the time in which they cost nothing.
  void ExpectNoMistakeUntilScore(const std::function<void()>& betweenGestures) {
    OperateUntil(player, [&] {
      EXPECT_FALSE(player.Sees("Careful!"));
      if (StageTakesTouches()) betweenGestures();
      return player.CanTap("ScoreContinue") || HasFailure();
    });
    EXPECT_TRUE(player.Sees("Surgery successful"));
    EXPECT_EQ(LifeLost(), 0);
  }

  size_t shapesTaken = 0;
};

TEST_P(EveryKind, IsWonInAWindowThatKeepsChangingShape) {
  Begin(GetParam());
  ExpectNoMistakeUntilScore([this] {
    TakeNextShape();
    player.Frames(2);
  });
}

TEST_P(EveryKind, ForgivesAGestureThatIsCutShort) {
  Begin(GetParam());
  const std::array<std::function<void()>, 3> interruptions{
      [] { Slot<Input>().KeyDown(Key::Back); }, [] { Slot<Input>().PointerCancel(); }, [this] { TakeNextShape(); }};
  Random random(7);
  int framesHeld = 0;
  size_t made = 0;
  player.afterFrame = [&] {
    framesHeld = Slot<Input>().TouchCount() > 0 ? framesHeld + 1 : 0;
    if (framesHeld == 5 && StageTakesTouches() && random.Value() < 0.55f) interruptions[made++ % 3]();
  };
  ExpectNoMistakeUntilScore([] {});
  player.afterFrame = nullptr;
  EXPECT_GT(made, 0);
}

INSTANTIATE_TEST_SUITE_P(Blocks, EveryKind,
                         testing::Values("BLOCK_CUT", "BLOCK_GLASS", "BLOCK_POLYPS", "BLOCK_TUMOR", "BLOCK_RIB",
                                         "BLOCK_OLD_TUMOR", "BLOCK_DRAIN", "BLOCK_TOY", "BLOCK_SPLINT"),
                         [](const auto& info) { return info.param; });

class EveryLoosePiece : public EveryWound {};

TEST_P(EveryLoosePiece, StaysInSightAndUnderItsGuideWhenTheWindowNarrows) {
  Begin(GetParam());
  OperateUntil(player, [this] {
    return hud->woundHelperLogic->CurrentHelperType() == WoundHelpersLogic::HelperType::Drag && StageTakesTouches();
  });
  const auto guide = [this] { return CentreOf(hud->woundHelperLogic->object->FindDescendant("drag0")); };
  SelectTool(player, Tool::FORCEPS);
  player.Resize("2560x1080");
  const Vec2 farRight{1500, 220};
  player.Drag({guide(), guide() - Vec2(0, 130), farRight, farRight}, 2);
  player.Wait(1.5f);
  ASSERT_GT(guide().x, 1400);

  player.Resize("960x1080");
  player.Wait(1.5f);
  ASSERT_LE(guide().x, Screen::Size().x);
  const Vec2 middle = Screen::Size() / 2.0f;
  player.Drag({guide(), middle, middle}, 2);
  player.Wait(1.5f);
  EXPECT_NEAR(guide().x, middle.x, 30);
}

INSTANTIATE_TEST_SUITE_P(Blocks, EveryLoosePiece,
                         testing::Values("BLOCK_GLASS", "BLOCK_TUMOR", "BLOCK_RIB", "BLOCK_OLD_TUMOR", "BLOCK_TOY"),
                         [](const auto& info) { return info.param; });

TEST_F(WoundsJourney, TheSkinStainsOpensAndCloses) {
  Begin("BLOCK_CUT", "None");
  constexpr Vec2 kBesideCut{0.5f, 0.35f};
  const Color clean = Shown(0, kBesideCut);
  PlayUntil(State::Cut);
  EXPECT_LT(Shown(0, kBesideCut).b, clean.b - 0.1f);

  // A cut cannot begin in the middle, and opens from the end that it begins at.
  SelectTool(player, Tool::SCALPEL);
  player.Drag({OnCut(0.25f), OnCut(0.35f)}, 0.3f);
  EXPECT_EQ(GapAt(0.3f), 0);
  player.Drag({OnCut(0.6f), OnCut(0.3f)}, 0.5f);
  EXPECT_GT(GapAt(0.45f), 0.02f);
  EXPECT_EQ(GapAt(0.15f), 0);
  player.Drag({OnCut(0.3f), OnCut(-0.03f)}, 0.5f);
  ASSERT_EQ(Wound<EnterWound>()->CurrentState(), State::Stitch);

  // A stitch closes its own stretch.
  SelectTool(player, Tool::NEEDLE_THREAD);
  player.Drag({OnCut(0.15f, 0.07f), OnCut(0.15f, -0.07f)}, 0.2f);
  player.Frames();
  EXPECT_EQ(GapAt(0.09f), 0);
  EXPECT_GT(GapAt(0.51f), 0.01f);

  PlayUntil(State::Antiseptic);
  EXPECT_EQ(GapAt(0.51f), 0);
  OperateUntilScore(player);
  EXPECT_EQ(LifeLost(), 0);
}

TEST_F(WoundsJourney, RubbingOnForAWhileAfterAStepHasEndedCostsNothing) {
  Begin("BLOCK_CUT");
  PlayUntil(State::Cut);
  player.Drag({OnCut(0), OnCut(0.6f), OnCut(0)}, 2.5f);
  EXPECT_EQ(LifeLost(), 0);
}

TEST_F(WoundsJourney, EachBadStitchCostsALife) {
  Begin("BLOCK_GLASS");
  PlayUntil(State::Stitch);
  SelectTool(player, Tool::NEEDLE_THREAD);
  const std::vector<std::vector<Vec2>> stitches{{OnCut(0.3f, 0.24f), OnCut(0.3f, -0.05f)},  // from too far
                                                {OnCut(0.1f, 0.02f), OnCut(0.5f, -0.02f)},  // along the wound
                                                {OnCut(0.3f, 0.12f), OnCut(0.3f, 0.03f)}};  // not across it
  for (int tried = 0; const auto& stitch : stitches) {
    OutwaitGrace();
    player.Drag(stitch, 1);
    EXPECT_EQ(LifeLost(), ++tried);
  }
  EXPECT_THAT(Wound<EnterWound>()->StitchSegments(), testing::SizeIs(2));
}

TEST_F(WoundsJourney, GlassPushedInBreaksIntoShards) {
  Begin("BLOCK_GLASS");
  SelectTool(player, Tool::FORCEPS);
  OutwaitGrace();
  const Vec2 grip = player.PointOf(Wound<GlassRemoval>()->Pieces().at(0).partTransform);
  player.Drag({grip, grip + Vec2(40, 0)}, 0.2f);
  player.Drag({grip, grip + Vec2(0, 4)}, 0.2f);
  player.Press(grip);
  player.Back();
  player.Release();
  player.Back();
  player.Drag({grip + Vec2(0, 200), grip + Vec2(0, 240)}, 0.2f);
  EXPECT_EQ(LifeLost(), 0) << "Nor is it still held after a pause";
  player.Drag({grip, grip + Vec2(0, 40)}, 0.2f);
  EXPECT_EQ(LifeLost(), 1);
  EXPECT_THAT(Wound<GlassRemoval>()->Pieces(), testing::SizeIs(3));
  OperateUntilScore(player);
  EXPECT_EQ(LifeLost(), 1);
}

TEST_F(WoundsJourney, BurningOnePolypLeavesTheOthersAlone) {
  Begin("BLOCK_POLYPS");
  const Ref<PolypRemoval> wound = Wound<PolypRemoval>();
  const Color untreated = Shown(2, Vec2(0.5f));
  OperateUntil(player, [&] { return wound->Polyps()[0].area.ptState == PaintTextureState::Burn; });
  EXPECT_NE(Shown(1, Vec2(0.5f)), untreated);
  EXPECT_EQ(Shown(2, Vec2(0.5f)), untreated);

  const Ref<Object> lining = wound->myMeshFilter->object;
  player.Tap(player.PointOf(lining, lining->LocalToWorld(wound->Polyps()[1].centre)));
  EXPECT_NE(Shown(2, Vec2(0.5f)), untreated);
}

TEST_F(WoundsJourney, AFragmentSnapsOnlyNearItsOwnPlace) {
  Begin("BLOCK_RIB");
  const Ref<BoneFracture> wound = Wound<BoneFracture>();
  OperateUntil(player, [&] { return wound->CurrentState() == FactureState::FixingBones; });
  player.Wait(1);
  const WoundBase::ScatterPiece& fragment = *wound->PiecesToMove().at(0);
  const Vec2 place = player.PointOf(fragment.partTransform, fragment.originalPos);
  for (const auto& [miss, snaps] : {std::pair(133.0f, false), {100.0f, true}}) {
    player.Drag({player.PointOf(fragment.partTransform), place + Vec2(miss, 0)}, 0.3f);
    EXPECT_EQ(fragment.fixedPart, snaps) << miss;
  }
}

}  // namespace
}  // namespace game
