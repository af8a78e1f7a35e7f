#pragma once

#include "game/surgery/surgery_types.h"
#include "support/player.h"

namespace game {
class OperationActionBase;
class OperationStage;
class WoundBase;
}  // namespace game

namespace testing_support {

// Wins the surgery that is open, by input alone: from wherever it stands, through the score, until the scene is left.
void PlaySurgery(Player& player);

// The same in pieces.

// Presses the next part's button on the brief, and waits until its first block takes touches.
void StartNextPart(Player& player);
// Plays on faultlessly, looking at the condition between gestures.
void OperateUntil(Player& player, const std::function<bool()>& condition);
void OperateUntilScore(Player& player);
// Taps through the score and what follows it.
void LeaveScore(Player& player);
// Closes the advert that may follow a surgery.
void SitThroughAdvert(Player& player);
// Where a widget is seen.
Vec2 CentreOf(engine::Ref<engine::Object> widget);
// Where to let go of a piece that is taken up here, so that it lands on the tray.
Vec2 OverTray(Vec2 grip);
// How many points a unit of the running block measures on the screen.
float PointsPerUnit();

// The block being played, if any.
engine::Ref<game::OperationStage> RunningStage();
// Whether that block is waiting for the player: no camera move, quick-time event, pause or end screen.
bool StageTakesTouches();
// Taps a tool's button, unless the tool is in hand.
void SelectTool(Player& player, game::OperationToolEntries tool);
// Each makes one gesture towards finishing its subject, or waits a frame; the finger is up afterwards.
void WorkOnWound(Player& player, engine::Ref<game::WoundBase> wound);
void WorkOnAction(Player& player, engine::Ref<game::OperationActionBase> action);
void WorkOnOldTumorPick(Player& player, engine::Ref<game::OperationActionBase> action);

}  // namespace testing_support
