#pragma once

#include "support/player.h"

// Plays the nursery.
namespace testing_support {

// Opens a story level as its mission would, whether or not the mission is listed yet, and waits for the scene.
void OpenNurseryLevel(Player& player, const std::string& missionId);

// Makes one move, if there is a good one: answers a pop-up, follows the tutorial, or sends the nurse somewhere.
void TakeNurseryTurn(Player& player);

// Plays the open level by taps, tutorials included, until its results have been counted.
void PlayNurseryToResults(Player& player);

// The same, and then closes the results. It returns as the scene goes, so follow it with ReachHospital or Until.
void PlayNursery(Player& player);

}  // namespace testing_support
