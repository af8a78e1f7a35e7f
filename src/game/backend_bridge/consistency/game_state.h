#pragma once

namespace game {

// The copy of the saved profile that the backend keeps as the player's private game state.
struct GameState {
  static void SaveProfile(std::string_view serializedData);
  // Empty when there is no copy. A text left in the preference "_profileToLoad" is taken instead, once.
  static std::string LoadProfile();

  // Undoes backslash escapes as regular expressions write them.
  static std::string Unescape(std::string_view text);
};

}  // namespace game
