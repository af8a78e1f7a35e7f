#pragma once

#include "support/player.h"

namespace game {
class DepartmentObjectLogic;
}

// Steps that many journeys share. Unlike the Player's own, some of them reach into the game.
namespace testing_support {

// Waits until the profile and the tables can be used.
void WaitForStartUp(Player& player);
// Waits until the hospital has loaded, whatever lies over it.
void WaitForHospital(Player& player);
// Quits, starts again `away` seconds later, and closes whatever greets the player.
// The dialogue that a start would recall counts as heard.
void ReopenHospital(Player& player, double away = 0);

// Sets a currency or an item at the backend, and lets the game hear of it.
void SetBalance(Player& player, std::string_view good, int amount);

// From now on the player is asked before every download, however small. Takes the Player's afterFrame.
void AskBeforeDownloads(Player& player);

// Jumps the clock to then, and taps the button as soon as the game knows the time, before anything has ended by it.
void TapAt(Player& player, engine::DateTime then, std::string_view button);

// Starts loading a story mission's surgery, which will lead back to the hospital.
void OpenSurgeryOf(const std::string& missionId);

// The department of the hospital on screen that has this room number.
engine::Ref<game::DepartmentObjectLogic> Room(int number);
// A point at the side of a room, clear of its buttons.
Vec2 SideOf(const Player& player, const game::DepartmentObjectLogic& room);

}  // namespace testing_support
