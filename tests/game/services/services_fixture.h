#pragma once

#include "engine/ui/widgets.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/backend_bridge/startup/vorlu_sdk_initializer.h"
#include "providers/local/services/local_analytics.h"
#include "support/journey.h"
#include "support/shortcuts.h"

namespace game {

using testing_support::Journey;
using testing_support::Player;

inline void GiveAge(Player& player, int age) {
  player.WaitFor([&] { return player.CanTap("AgeAccept"); }, "the age window");
  FindObject("AgeSlider")->GetComponent<Slider>()->SetValue(static_cast<float>(age));
  player.Tap("AgeAccept");
}

inline void WaitForSdk(Player& player, float limit = 10) {
  player.WaitFor(VorluSDKInitializer::IsReady, "the SDK", limit);
}

// Takes a new game as far as the end of the SDK's start.
inline void StartWithConsent(Player& player) {
  GiveAge(player, 30);
  player.Tap("ConsentAgree");
  player.Tap("GamesSignInAccept");
  WaitForSdk(player);
}

// Empties a sink and answers what it held, each event as its name and its JSON.
inline std::vector<std::string> Drain(providers::EventSink& sink) {
  std::vector<std::string> lines;
  for (const auto& [name, values] : std::exchange(sink.events, {})) lines.push_back(name + " " + values.Dump());
  return lines;
}

}  // namespace game
