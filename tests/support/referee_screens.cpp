// The rules of what is in front: one thing at a time.

#include "engine/base/text.h"
#include "engine/graphics/screen.h"
#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_walk.h"
#include "engine/ui/image.h"
#include "engine/ui/pointer_router.h"
#include "game/app_core/input/input_camera.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/meta_screens/settings/hospital_info_logic.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "game/tutorial/steps/vod_odo_pointer.h"
#include "support/hospital_facts.h"
#include "support/referee.h"

namespace testing_support {
namespace {

using namespace game;
using Entry = WidgetMap::Entry;

// A mini-game's pages, its store with what that opens, its questions, and the loss of the connection.
constexpr std::string_view kOverAMiniGame[] = {"TutorialScene",
                                               "StoreScene",
                                               "GachaScene",
                                               "StoreGachaInformationNoScroll",
                                               "StoreGachaInformationVerticalScroll",
                                               "StoreRewardPopUpScene",
                                               "PurchaseRewardPopUp",
                                               "TopUpPopUp",
                                               "BasePopUp",
                                               "BaseSmallPopUp",
                                               "InternetNotDetectedPopUp",
                                               "EndPointRetryPopUp"};

void CheckMiniGame(const Player& player, const std::set<std::string>& buttons, Breaches& breaches) {
  std::vector<std::string> screens = player.Scenes();
  if (screens.front() != "OperationScene" && screens.front() != "TimeManagementMinigameScene") return;
  std::ranges::copy(player.PopUps(), std::back_inserter(screens));
  for (size_t index = 1; index < screens.size(); ++index) {
    const bool isTheStoresLesson = screens[index] == "VodOdoesScene" && Holds(screens, "StoreScene") &&
                                   VodOdoManager::Instance()->CurrentVodOdoID == VodOdoID::StoreCloseButton;
    if (!Holds(kOverAMiniGame, screens[index]) && !isTheStoresLesson)
      breaches.insert(screens[index] + " lies over a mini-game");
  }
  for (const std::string& button : buttons) {
    if (button.starts_with("Room") || button.starts_with("Hud")) breaches.insert(button + " lies over a mini-game");
  }
}

int ModesOf(const HospitalMainViewController& hospital) {
  return hospital.isInEditMode + hospital.isInPreviewMode + hospital.isInChooseDepartmentSkinMechanic +
         hospital.IsInSelectionState();
}

void CheckModes(const Player& player, const std::vector<ReachableButton>& buttons, Breaches& breaches) {
  const auto require = [&](bool holds, std::string_view otherwise) {
    if (!holds) breaches.emplace(otherwise);
  };
  const auto active = ActiveHospital();
  for (const auto& [id, hospital] : HospitalPresenter::RunningHospitals()) {
    require(ModesOf(*hospital) <= 1, "Two modes are on");
    require(ModesOf(*hospital) == 0 || hospital == active, "A mode is on in a hospital that is not the active one");
  }
  if (player.Top() != "HospitalMainView" || Slot<Input>().captures > 0) return;
  // These two menus fill the screen without being scenes.
  if (HospitalInfoLogic::Instance()->IsActive() || HospitalTopBarLogic::Instance()->IsSurgeryMenuOpen()) return;
  const auto canTap = [&](std::string_view name) { return Holds(buttons, name, &ReachableButton::name); };
  require(canTap("HudCancel") == active->IsInSelectionState(), "Cancel does not go with placing a room");
  // The staff tray lies over the button.
  if (!canTap("CloseTray")) {
    const auto edit = std::ranges::find(buttons, "HudEdit", &ReachableButton::name);
    require((edit != buttons.end() && Contains(edit->text, "Done")) == active->isInEditMode,
            "Done does not go with assigning staff");
  }
  if (ModesOf(*active) > 0) return;
  require(canTap("HudStore") || canTap("HudMissions") || canTap("HudStory"), "The main buttons cannot be tapped");
  require(active->IsSceneCameraEnabled() && active->inputCameraLogic->IsEnabled(), "The hospital's camera is off");
}

Ref<Canvas> CanvasOf(const Ref<Object>& object) {
  const auto canvas = object->GetComponentInParent<Canvas>();
  return canvas ? canvas->RootCanvas() : nullptr;
}

// A picture that covers the point and most of the screen, from this entry upwards, on any canvas but `own`.
Ref<Object> CoverOf(Vec2 point, const Entry* from, const WidgetMap& widgets, const Ref<Canvas>& own) {
  const Vec2 screen = engine::Screen::Size();
  for (const Entry* above = from; above != std::to_address(widgets.Entries().end()); ++above) {
    const auto* image = dynamic_cast<const Image*>(above->widget);
    if (!image || !image->IsOpaque() || above->place.look.alpha < 0.97f || !above->Contains(point)) continue;
    const Rect bounds = above->Bounds();
    if (2 * bounds.width * bounds.height > screen.x * screen.y && CanvasOf(image->object) != own) return image->object;
  }
  return nullptr;
}

void CheckTapsGoToWhatIsSeen(const WidgetMap& widgets, Breaches& breaches) {
  for (const Entry& entry : widgets.Entries()) {
    const Ref<Object> button = entry.widget->object;
    if (!entry.catchesTaps || PointerRouter::PressTarget(button) != button) continue;
    const Vec2 point = entry.Bounds().Center();
    if (PointerRouter::PressTarget(Slot<PointerRouter>().Hit(widgets, point)) != button) continue;
    if (const Ref<Object> cover = CoverOf(point, &entry, widgets, CanvasOf(button)))
      breaches.insert(fmt::format("{} takes taps behind {}", button->Root()->name, cover->Root()->name));
  }
}

void CheckLesson(const WidgetMap& widgets, Breaches& breaches) {
  for (const Ref<VodOdoPointer>& pointer : FindObjectsOfType<VodOdoPointer>()) {
    const std::string lesson = "The lesson " + EnumName(VodOdoManager::Instance()->CurrentVodOdoID);
    const Ref<Object> target = pointer->FindTarget();
    const auto entry = std::ranges::find_if(
        widgets.Entries(), [&](const Entry& each) { return target && each.widget->object->IsWithin(*target); });
    const Vec2 point = target ? RectOf(target)->ScreenRect().Center() : Vec2(0);
    if (entry == widgets.Entries().end() || !RectOf(pointer->object)->ScreenRect().Contains(point)) {
      breaches.insert(lesson + " points at nothing");
    } else if (const Ref<Object> cover = CoverOf(point, &*entry, widgets, CanvasOf(target))) {
      // Of two stores, one over the other, it may find the lower one's button, in the same place.
      if (cover->Root()->name != target->Root()->name)
        breaches.insert(fmt::format("{} points behind {}", lesson, cover->Root()->name));
    }
  }
}

}  // namespace

void CheckScreens(const Player& player, Breaches& breaches) {
  const std::vector<ReachableButton> buttons = InspectInterface().buttons;
  std::set<std::string> names;
  for (const ReachableButton& button : buttons) names.insert(button.name);
  CheckMiniGame(player, names, breaches);
  CheckModes(player, buttons, breaches);
  const WidgetMap widgets;
  CheckTapsGoToWhatIsSeen(widgets, breaches);
  CheckLesson(widgets, breaches);
}

}  // namespace testing_support
