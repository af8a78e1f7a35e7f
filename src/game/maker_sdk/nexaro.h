#pragma once

#include "game/maker_sdk/nexaro_android_implementation.h"
#include "game/maker_sdk/nexaro_settings.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "providers/sdk_native.h"

namespace game {

// Starts the maker SDK, holds the settings that it was started with and receives the native side's messages.
class Nexaro : public Component, public NexaroSettings, public providers::SdkReceiver {
 public:
  using ExternalIds = std::optional<NexaroImplementationBase::TextMap>;

  // The preference that holds the age band once the age gate was passed.
  static constexpr std::string_view kAgeBandKey = "nexaroAgeBand";

  // The SDK's requests, events and data. It is never null.
  static NexaroAndroidImplementation* Instance();
  // The one receiver, found or made if need be.
  static Ref<Nexaro> Receiver();
  static bool HasReceiver();

  void Initialize(const ExternalIds& externalIds = std::nullopt);
  // The same with other settings than the game's own.
  void InitializeWith(const std::optional<NexaroSettings>& settings, const ExternalIds& externalIds = std::nullopt);
  void StartPrivacyCheck();
  // Destroys the engine-side age window, if it is open.
  void CloseAgeWindow();
  // From now on every exception that the engine catches is reported to the native side.
  void RegisterCrashReporting();

  void Receive(std::string_view message, const std::string& payload) override;
  void Describe(Fields& fields) override { Component::Describe(fields); }

 private:
  static constexpr float updateRateSeconds = 4;

  void OnCreate() override;
  void OnUpdate() override;
  void StartSDK(const ExternalIds& externalIds);
  void StartAgeGate();
  Ref<Object> OpenWindow(const NexaroWindowSettings& window) const;
  void SampleFrameRate();
  void ReportFrameRate();
  void ReportExceptions();

  bool _portrait = false;
  Ref<Object> _ageWindow;
  std::optional<int> _reportedExceptions;

  std::vector<double> _samples;
  int _frames = 0;
  float _accumulatedTime = 0;
};

}  // namespace game
