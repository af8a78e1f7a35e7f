/*
 * Plays a surgery with taps and drags, reading the game's state to choose the next one.
 * OperateUntil is the loop behind it all: it tests its condition, then has MakeOneMove clear the
 * way, answer a quick-time event, work on a wound or tool action, or press the button that leads
 * on. The scene and the stage are looked up again for each move, because they change as the parts
 * go by.
 */
#include "support/surgeon.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "engine/ui/widgets.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/qte/qte_elements.h"
#include "game/surgery/wounds/wound_base.h"

namespace testing_support {
namespace {

using namespace game;

constexpr const char* kScene = "OperationScene";
// Measured on the game's clock and counted anew by each OperateUntil.
constexpr float kLongestSurgery = 600;

Ref<BriefSceneController> SurgeryScene() { return FindObjectOfType<BriefSceneController>(); }

bool TapAny(Player& player, std::initializer_list<const char*> buttons) {
  for (const char* button : buttons) {
    if (!player.CanTap(button)) continue;
    player.Tap(button);
    return true;
  }
  return false;
}

// Dismisses a tutorial page, a lesson or a pop-up that lies over the surgery.
bool ClearTheWay(Player& player) {
  // True means that time was spent here, so the caller has to look at the surgery afresh before it
  // acts.
  if (player.IsBusy()) {
    player.Frames();
    return true;
  }
  if (player.Top() == kScene) return false;
  const std::string top = player.Top();
  player.Wait(1);
  // A page that went away by itself during the wait is not tapped, as the tap would land on
  // whatever came after it.
  if (player.Top() == top && !TapAny(player, {"CloseButton", "Continue"})) player.Tap(Vec2(640, 336));
  return true;
}

void PlayQte(Player& player) {
  if (const auto button = FindObjectOfType<QteButton>(); button && button->State == QteButtonStates::ClickTime) {
    return player.Tap("QteTap");
  }
  if (const auto slide = FindObjectOfType<QteSlider>(); slide && slide->State == QteSliderStates::SlideTime) {
    const Vec2 knob = CentreOf(slide->slider->handle->object);
    return player.Drag({knob, knob + Vec2(400, 0)}, 0.4f);
  }
  // Neither control is in its time yet, or there is none, so a few frames pass before the next
  // look.
  player.Frames(3);
}

void MakeOneMove(Player& player) {
  if (ClearTheWay(player)) return;
  // Quick-time events come first, because the stage takes no touches while one runs and the
  // branches below would only wait.
  const auto part = SurgeryScene()->operationController;
  if (part && part->IsPlayingQte && !SurgeryScene()->IsPaused && !SurgeryScene()->inEndScreens())
    return PlayQte(player);
  if (StageTakesTouches()) {
    const Ref<OperationStage> stage = RunningStage();
    // An open wound goes before the running action.
    if (stage->ActiveWound()) return WorkOnWound(player, stage->ActiveWound());
    if (const auto action = stage->ActiveActionController()->RunningAction()) return WorkOnAction(player, action);
  } else if (TapAny(player, {"ResumeButton", "PartEndContinue", "Part1", "Part2", "Part3"})) {
    return;
  }
  player.Frames(5);
}

}  // namespace

Vec2 CentreOf(Ref<Object> widget) {
  const Vec2 centre = RectOf(widget)->ScreenRect().Center();
  // The rectangle counts y from the opposite edge to the player's points: on a screen 720 high,
  // 200 becomes 520.
  return {centre.x, Screen::Size().y - centre.y};
}

Vec2 OverTray(Vec2 grip) {
  const Rect view = RunningStage()->MainCamera->PixelRect();
  const float middle = view.Center().x;
  // The grip keeps its x unless that is too far from the middle. In a view of 1280 by 720 at the
  // origin, x stays within 424 to 856 and y is 72, so a grip at x 900 is let go at 856.
  return {Clamp(grip.x, middle - view.height * 0.3f, middle + view.height * 0.3f), view.y + view.height * 0.1f};
}

float PointsPerUnit() {
  const Ref<Camera> camera = RunningStage()->MainCamera;
  // An orthographic size is half the view's height in world units. With 720 pixels, a size of 5
  // and a scale of 2, a unit measures 720 / 10 * 2 = 144.
  return camera->PixelHeight() / (2 * camera->orthographicSize) * RunningStage()->object->WorldScale().x;
}

Ref<OperationStage> RunningStage() { return FindObjectOfType<OperationStage>(); }

bool StageTakesTouches() {
  const auto stage = RunningStage();
  return stage && stage->TakesTouches();
}

void SelectTool(Player& player, OperationToolEntries tool) {
  if (!StageTakesTouches() || RunningStage()->getCurrentSelectedTool() == tool) return;
  player.Tap("Tool_" + EnumName(tool));
  // The buttons ignore a second tap that comes too soon.
  player.Wait(0.16f);
}

void OperateUntil(Player& player, const std::function<bool()>& condition) {
  const float deadline = Time().now + kLongestSurgery;
  while (!condition()) {
    // The condition has just been tested, so reaching the score here means it can no longer come
    // true. A scene that is gone or a spent deadline ends the attempt as well.
    if (!SurgeryScene() || Time().now > deadline ||
        (SurgeryScene()->inEndScreens() && player.CanTap("ScoreContinue"))) {
      throw PlayError("The surgery did not get as far as wanted: " + player.Screen().Dump());
    }
    MakeOneMove(player);
  }
}

void StartNextPart(Player& player) { OperateUntil(player, StageTakesTouches); }

void OperateUntilScore(Player& player) {
  OperateUntil(player, [&] { return SurgeryScene()->inEndScreens() && player.CanTap("ScoreContinue"); });
}

void LeaveScore(Player& player) {
  const Ref<BriefSceneController> scene = SurgeryScene();
  // The reference turns false once the scene is gone, and that ends the loop. The limit of 200
  // tries is for a score that does not go away.
  for (int tries = 0; scene && tries < 200; ++tries) {
    if (!ClearTheWay(player)) TapAny(player, {"ScoreContinue", "UnlockContinue"});
    player.Frames(10);
  }
  if (scene) throw PlayError("The score was not left: " + player.Screen().Dump());
  SitThroughAdvert(player);
}

void SitThroughAdvert(Player& player) {
  if (!FindObject("AdvertProgress")) return;
  player.WaitFor([&] { return player.CanTap("AdvertClose"); }, "the advert's end");
  player.Tap("AdvertClose");
}

void PlaySurgery(Player& player) {
  player.WaitFor([] { return SurgeryScene() && SurgeryScene()->IsInitialized; }, "a surgery");
  OperateUntilScore(player);
  // Asked before LeaveScore, since the scene that knows the result is gone afterwards.
  if (!SurgeryScene()->OperationWon) throw PlayError("The surgery was lost: " + SurgeryScene()->GetOperationEntryId());
  LeaveScore(player);
}

}  // namespace testing_support
