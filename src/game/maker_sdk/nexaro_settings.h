#pragma once

#include "game/prelude.h"

namespace game {

NAMED_ENUM(NexaroEnvironment, Production, Staging);

// Who shows the age gate or the privacy policy, and from which templates if it is the engine.
struct NexaroWindowSettings {
  void Describe(Fields& fields) { FIELDS(fields, isEngineSide, landscape, portrait); }

  bool isEngineSide = false;
  Template landscape;
  Template portrait;
};

// The SDK's settings asset.
struct NexaroSettings {
  static constexpr std::string_view kFile = "settings/nexaro.json";

  // Nothing if the game has no such file.
  static std::optional<NexaroSettings> Load();
  void Describe(Fields& fields) {
    FIELDS(fields, Environment, COPPAEnabled, ATTAccepted, CheckAgeGate, ShouldBlock, MinimumAgeRequirement, ageWindow,
           CheckPrivacyPolicy, privacyWindow, AndroidStore, CustomPackageName, RemoteConfigModuleEnabled);
  }

  NexaroEnvironment Environment = NexaroEnvironment::Production;
  bool COPPAEnabled = false;
  bool ATTAccepted = false;
  bool CheckAgeGate = false;
  bool ShouldBlock = false;
  int MinimumAgeRequirement = 0;
  NexaroWindowSettings ageWindow;
  bool CheckPrivacyPolicy = false;
  NexaroWindowSettings privacyWindow;
  std::string AndroidStore;
  std::string CustomPackageName;
  bool RemoteConfigModuleEnabled = false;
};

}  // namespace game
