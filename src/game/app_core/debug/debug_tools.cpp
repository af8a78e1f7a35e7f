/*
 * Provides the on-screen development tools: a menu button, a version and frame rate display, a log
 * viewer, a quality switch and a viewer of recorded analytics events. Several components check the
 * run mode as they are created and hide, remove or leave themselves idle outside development. The
 * log viewer reads from a listener hooked into the log sink, and its toggle waits for the viewer's
 * Initialized flag before restoring the saved state. The analytics rows share one slot that tells
 * which event kind has its log open, and the list resets that slot when it is destroyed.
 */
#include "game/app_core/debug/debug_tools.h"

#include "engine/animation/animator.h"
#include "engine/base/device.h"
#include "engine/base/text.h"
#include "engine/storage/preferences.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "game/app_core/debug/debug_menu_controller.h"
#include "game/app_core/run_mode.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/services/analytics/analytics_recorder.h"

namespace game {
namespace {

constexpr const char* kReporterKey = "Enable_Reporter";
constexpr int kFramesBetweenRateUpdates = 30;

bool IsDevelopment() { return Slot<RunMode>().development; }

// Listens to the log from its first use on.
struct RecentLog {
  static constexpr size_t kLines = 10;
  static constexpr size_t kLineLength = 120;

  RecentLog() {
    auto& write = Slot<LogSink>().write;
    // The new sink captures the previous one as next and calls it after storing the line, so the
    // earlier output keeps working. It also shares ownership of lines, which therefore live as
    // long as the sink does. Plain messages are passed on but not stored.
    write = [lines = lines, next = write](LogLevel level, std::string_view text) {
      if (level != LogLevel::Message) lines->push_back(Utf8Substring(text, 0, kLineLength));
      // A call adds at most one line, so removing one is enough: the eleventh line pushes out the
      // oldest.
      if (lines->size() > kLines) lines->erase(lines->begin());
      if (next) next(level, text);
    };
  }

  std::shared_ptr<std::vector<std::string>> lines = std::make_shared<std::vector<std::string>>();
};

// Shared by all rows, since the log panel is common to them. The tag is empty whenever the panel
// is closed.
struct AnalyticsPanel {
  bool logCanvasIsOpen = false;
  std::string currentOpenTag;
};

Ref<DebugAnalyticTag> AddRowLike(const Ref<DebugAnalyticTag>& model) {
  const auto row = Instantiate<DebugAnalyticTag>(model->object, model->object->Parent());
  // The model may be inactive, as the log's model row is, so the new row is switched on
  // explicitly.
  row->SetActive(true);
  return row;
}

}  // namespace

void DestroyOnProduction::OnCreate() {
  if (IsDevelopment()) return;
  SetActive(false);
  Destroy(object);
}

void DebugScreenButtonLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _orderOverGodBox);
  METHODS(fields, OnButtonPressed);
}

void DebugScreenButtonLogic::OnCreate() {
  SetActive(IsDevelopment());
  if (!IsDevelopment()) return;
  // Remembered before OnUpdate starts to overwrite it, so that the canvas can return to it once no
  // step is shown.
  _usualOrder = GetComponentInParent<Canvas>()->sortingOrder;
  // For the menu's list of events.
  AnalyticsRecorder::Recording() = true;
}

void DebugScreenButtonLogic::OnUpdate() {
  const auto scenes = SceneTransitionManager::Instance();
  const bool isOverStep = scenes && scenes->IsSceneIndexOnAdditiveStack(SceneIndexEnum::VodOdoesScene);
  GetComponentInParent<Canvas>()->sortingOrder = isOverStep ? _orderOverGodBox : _usualOrder;
}

// Does nothing before initialization is ready, or while the menu is already on the stack, so
// repeated presses don't stack a second menu.
void DebugScreenButtonLogic::OnButtonPressed() {
  if (!IsDevelopment() || !InitializationManager::Instance()->IsInitializationReady) return;
  if (!Scenes().IsSceneIndexOnAdditiveStack(SceneIndexEnum::DebugMenuScreen)) {
    Scenes().AddSceneAsync(std::make_shared<DebugMenuModel>());
  }
}

void DebugHudManager::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _gameVersionObject, _fpsObject);
}

void DebugHudManager::OnCreate() {
  SetActive(IsDevelopment());
  _gameVersionObject->SetText("v" + InitializationManager::GameVersion());
}

void DebugHudManager::OnUpdate() {
  // The figure is the rate of a single frame, not an average over the 30. A delta of 0.02 shows 50
  // fps; the check for 0 prevents a division by zero.
  if (Time().frame % kFramesBetweenRateUpdates != 0 || Time().unscaledDelta <= 0) return;
  _fpsObject->SetText(fmt::format("{:.0f} fps", 1 / Time().unscaledDelta));
}

void Reporter::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _logText);
}

void Reporter::OnCreate() {
  if (!IsDevelopment()) return;
  // The first access constructs the listener. It has to come before Initialized is set, because
  // OnUpdate reads the lines once the flag is true.
  Slot<RecentLog>();
  Initialized = true;
}

void Reporter::OnUpdate() {
  if (Initialized && _logText->IsActiveInHierarchy()) _logText->SetText(Join(*Slot<RecentLog>().lines, "\n"));
}

void ReporterToggle::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _toggle);
}

void ReporterToggle::OnCreate() {
  KeepAcrossLoads(object);
  // Inactive objects are searched too, so the viewer is found even while it is switched off.
  StartRoutine(RestoreWhenReady(GetComponentInChildren<Reporter>(Search::IncludeInactive)));
}

Routine ReporterToggle::RestoreWhenReady(Ref<Reporter> reporter) {
  while (!reporter->Initialized) co_await NextFrame();
  // Only a stored 1 switches the viewer on, which matches the 1 or 0 that OnAppQuit writes.
  _toggle->SetIsOn(Preferences::GetInt(kReporterKey) == 1);
}

void ReporterToggle::OnAppQuit() { Preferences::SetInt(kReporterKey, _toggle->IsOn()); }

void QualityLevelToggle::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _toggle, _highQualityMemoryThreshold);
  METHODS(fields, ToggleQualitySettings, ChangeQualitySettings);
}

void QualityLevelToggle::OnStart() {
  // The memory must exceed the threshold: with the default of 1024, a device with 1024 MB starts
  // at 0 and one with 1025 MB at 1.
  _currentQuality = Slot<Device>().memoryMegabytes > _highQualityMemoryThreshold ? 1 : 0;
  _toggle->SetIsOnWithoutNotify(_currentQuality > 0);
}

void QualityLevelToggle::ChangeQualitySettings(int newQuality) {
  Slot<Device>().qualityLevel = _currentQuality = newQuality;
  // Set without notifying, so that a handler attached to the toggle isn't triggered by this change
  // and can't switch the quality again.
  _toggle->SetIsOnWithoutNotify(newQuality > 0);
}

void DebugAnalyticTag::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _analyticTag, _analyticTagContent);
  OPTIONAL_FIELDS(fields, _timestamp, _analyticTagButton, _parentAnimator, _analyticLogTag);
}

void DebugAnalyticTag::Init(const std::string& tag, const std::string& content, const std::string& timestamp) {
  // The full tag is kept for looking up records and for comparing with the open tag, since the
  // label shows it without its prefix.
  _completeTag = tag;
  _analyticTag->SetText(Replace(tag, "AnalyticsManager+", ""));
  _analyticTagContent->SetText(content);
  if (_timestamp && !timestamp.empty()) _timestamp->SetText(timestamp);
  if (_analyticTagButton) _analyticTagButton->onClick.AddUnique(this, &DebugAnalyticTag::ShowTagLog);
}

// Pressing A with the panel closed opens it with A as the open tag. Pressing B then sends no
// trigger: the panel stays open and B becomes the open tag. Pressing B again closes the panel and
// empties the tag.
void DebugAnalyticTag::ToggleLogPanel() {
  AnalyticsPanel& panel = Slot<AnalyticsPanel>();
  if (panel.currentOpenTag.empty() || panel.currentOpenTag == _completeTag) {
    _parentAnimator->SetTrigger("ToggleLog");
    panel.logCanvasIsOpen = !panel.logCanvasIsOpen;
  }
  panel.currentOpenTag = panel.logCanvasIsOpen ? _completeTag : "";
}

void DebugAnalyticTag::ShowTagLog() {
  if (!_parentAnimator) return;
  ToggleLogPanel();

  _analyticLogTag->SetActive(false);
  // The model row is hidden but spared, because the new rows are copied from it.
  for (const Ref<Object>& row : _analyticLogTag->object->Parent()->Children()) {
    if (row != _analyticLogTag->object) Destroy(row);
  }
  for (const auto& record : AnalyticsRecorder::GetRecords(_completeTag)) {
    Json content = record.arguments;
    std::erase_if(content.Members(), [](const Json::Member& member) { return member.value.IsNull(); });
    AddRowLike(_analyticLogTag)
        ->Init(_analyticTag->GetText(), content.Dump(), record.Timestamp.ToUniversalTime().ToString());
  }
}

void DebugAnalyticsList::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _kindRow);
}

void DebugAnalyticsList::OnStart() {
  for (const auto& [kind, records] : AnalyticsRecorder::AllRecords()) {
    AddRowLike(_kindRow)->Init(kind, std::to_string(records.size()));
  }
}

// The slot outlives the list. A tag left over from an open panel would keep the first press on
// another kind from sending the trigger the next time.
void DebugAnalyticsList::OnDestroy() { Slot<AnalyticsPanel>() = {}; }

}  // namespace game
