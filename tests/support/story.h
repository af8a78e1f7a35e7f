#pragma once

// Shortcuts through the story. They edit the save and pay no rewards, so restart the game afterwards.
namespace testing_support {

// Marks one story or passive mission as claimed.
void FinishMission(const std::string& id);

// The same for the main story up to and including this mission, with the passive missions on the way.
void FinishStoryThrough(const std::string& lastId);
// The listed assignments that belong to an episode.
std::vector<std::string> ListedStoryAssignments();

}  // namespace testing_support
