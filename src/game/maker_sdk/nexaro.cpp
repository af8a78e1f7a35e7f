/*
 * Starts the SDK and runs the single component that receives native messages and reports frame
 * rates and exceptions. Requests go out through the object behind Instance(), while the component
 * keeps the settings and incoming side. InitializeWith first passes on the configuration, then
 * StartSDK takes one of three ways: age gate, privacy check or direct start. Each frame adds to
 * the frame-rate samples, and a timer sends their mean.
 */
#include "game/maker_sdk/nexaro.h"

#include "engine/base/content.h"
#include "engine/graphics/screen.h"
#include "game/maker_sdk/sdk_messages.h"

namespace game {
namespace {

constexpr float kFrameRateReportSeconds = 10;

struct ReceiverInstance {
  Ref<Nexaro> receiver;
};

Ref<Nexaro>& KnownReceiver() { return Slot<ReceiverInstance>().receiver; }

// For example, 59.96 becomes 599.6, then 600, then 60.0.
double ToOneDecimal(double value) { return std::nearbyint(value * 10) / 10; }

}  // namespace

std::string NexaroAndroidImplementation::Call(Text method, std::initializer_list<Json> arguments) {
  auto* native = FindSlot<providers::SdkNative>();
  // No native side and no answer both give an empty text, which callers must treat as a missing
  // value.
  return native ? native->Call(method, {arguments.begin(), arguments.end()}).value_or("") : "";
}

std::optional<NexaroSettings> NexaroSettings::Load() {
  if (!Slot<Content>().Exists(kFile)) return std::nullopt;
  return FromJson<NexaroSettings>(Slot<Content>().ReadJson(kFile));
}

NexaroAndroidImplementation* Nexaro::Instance() { return &Slot<NexaroAndroidImplementation>(); }

bool Nexaro::HasReceiver() { return static_cast<bool>(KnownReceiver()); }

Ref<Nexaro> Nexaro::Receiver() {
  // A receiver already present in the scene is adopted before a new one is made.
  if (!HasReceiver()) KnownReceiver() = FindObjectOfType<Nexaro>();
  if (!HasReceiver()) KnownReceiver() = Object::Create(std::string(kObjectName))->AddComponent<Nexaro>();
  return KnownReceiver();
}

void Nexaro::OnCreate() {
  // A surplus receiver leaves before the timer is set, so frame rates are not reported twice.
  if (HasReceiver() && KnownReceiver() != this) return Destroy(object);
  KnownReceiver() = this;
  KeepAcrossLoads(object);
  CallLater(kFrameRateReportSeconds, [this] { ReportFrameRate(); }, kFrameRateReportSeconds);
}

void Nexaro::Initialize(const ExternalIds& externalIds) { InitializeWith(Load(), externalIds); }

void Nexaro::InitializeWith(const std::optional<NexaroSettings>& settings, const ExternalIds& externalIds) {
  NexaroImplementationBase& sdk = *Instance();
  // Without settings the component keeps the values it has and selects no environment.
  if (settings) {
    static_cast<NexaroSettings&>(*this) = *settings;
    if (Environment == NexaroEnvironment::Staging) {
      sdk.SetStagingEnvironment();
    } else {
      sdk.SetProductionEnvironment();
    }
  }
  // Must be set before StartSDK, which may open a window whose layout depends on it. Later
  // rotation does not change it.
  const ScreenOrientation orientation = Screen::Orientation();
  _portrait = orientation == ScreenOrientation::Portrait || orientation == ScreenOrientation::PortraitUpsideDown;
  sdk.SetPluginInformation(sdk.PluginName, sdk.PluginVersion);
  if (!CustomPackageName.empty()) sdk.SetCustomBundleId(CustomPackageName);
  StartSDK(externalIds);
}

void Nexaro::StartSDK(const ExternalIds& externalIds) {
  // Stored because the age gate and privacy branches do not pass the ids on.
  if (externalIds) Instance()->ExternalIds = *externalIds;
  if (CheckAgeGate) {
    StartAgeGate();
  } else if (CheckPrivacyPolicy) {
    StartPrivacyCheck();
  } else {
    Instance()->NexaroInit(false, COPPAEnabled, externalIds);
  }
  // Gives a receiver found in a scene the same name as one made by Receiver().
  object->name = kObjectName;
}

void Nexaro::StartAgeGate() {
  if (!ageWindow.isEngineSide) return Instance()->CheckAgeGate(ShouldBlock, MinimumAgeRequirement);
  // The engine-side window gets no arguments, so its limits are stored before it opens.
  Instance()->shouldBlock = ShouldBlock;
  Instance()->requiredAge = MinimumAgeRequirement;
  _ageWindow = OpenWindow(ageWindow);
}

void Nexaro::StartPrivacyCheck() {
  if (privacyWindow.isEngineSide) {
    OpenWindow(privacyWindow);
  } else {
    Instance()->CheckPrivacyPolicy();
  }
}

Ref<Object> Nexaro::OpenWindow(const NexaroWindowSettings& window) const {
  return Instantiate(_portrait ? window.portrait : window.landscape);
}

// The reference is emptied in the same step, so it does not keep pointing at a destroyed window.
void Nexaro::CloseAgeWindow() { Destroy(std::exchange(_ageWindow, nullptr)); }

void Nexaro::Receive(std::string_view message, const std::string& payload) {
  DispatchSdkMessage(*Instance(), message, payload);
}

void Nexaro::OnUpdate() {
  SampleFrameRate();
  ReportExceptions();
}

void Nexaro::SampleFrameRate() {
  ++_frames;
  // Unscaled time keeps slowed or paused game time from distorting the rate.
  _accumulatedTime += Time().unscaledDelta;
  // The window is 1 / 4 = 0.25 seconds. With frames of 0.02 seconds, the thirteenth brings the
  // time to 0.26: the sample is 13 / 0.26 = 50.0 and 0.01 seconds carry over.
  if (_accumulatedTime <= 1 / updateRateSeconds) return;
  _samples.push_back(ToOneDecimal(static_cast<float>(_frames) / _accumulatedTime));
  _frames = 0;
  _accumulatedTime -= 1 / updateRateSeconds;
}

void Nexaro::ReportFrameRate() {
  // Also keeps the mean below from dividing by zero.
  if (_samples.empty()) return;
  double sum = 0;
  for (const double sample : _samples) sum += sample;
  Instance()->RecordFPSValue(ToOneDecimal(sum / static_cast<double>(_samples.size())));
  _samples.clear();
}

// Counting starts at the present total, so earlier exceptions are not reported.
void Nexaro::RegisterCrashReporting() { _reportedExceptions = Slot<LogSink>().exceptionCount; }

void Nexaro::ReportExceptions() {
  if (!_reportedExceptions) return;
  // The reference advances the stored count itself. Registered at 5 with the sink now at 7, this
  // sends two reports and the next frame sends none.
  for (int& reported = *_reportedExceptions; reported < Slot<LogSink>().exceptionCount; ++reported) {
    Instance()->RecordCustomException("Exception", "Caught by the engine", "");
  }
}

}  // namespace game
