/*
 * Shows the consent notice and the preferences, and posts an event for each step the player takes.
 * Once Initialize has succeeded, SetupUI opens the notice, from which the preferences can take its
 * place. Agreeing or refusing everything in a dialog only raises events; the stored purposes
 * change when the switches are saved or the game calls SetAllPurposes through its public callers.
 */
#include "providers/local/services/local_consent.h"

#include "engine/ui/widgets.h"

namespace providers {

using namespace engine;

namespace {

constexpr const char* kNotice = "ConsentNotice";
constexpr const char* kPreferences = "ConsentPreferences";
// The names of the switches, and the keys under which their states are kept.
constexpr const char* kPurposes[] = {"PurposeAdverts", "PurposeMeasurement", "PurposeImprovement"};

}  // namespace

void LocalConsent::Initialize(const std::string& apiKey, const std::string& /*languageCode*/,
                              const std::string& noticeId) {
  if (IsSilent()) return;
  // The outcome is settled at the call, so switching the behaviour before the step runs does not
  // alter it.
  Post([this, works = !Fails() && !apiKey.empty() && !noticeId.empty()] {
    _ready = works;
    if (!works) return onError();
    onReady();
  });
}

void LocalConsent::SetupUI() {
  if (!_ready) return;
  OpenDialog(kNotice);
  OnTap("ConsentAgree", [this] { Answer(ConsentEvent::NoticeClickAgree); });
  // The game hears of a refusal only as a choice among the preferences.
  OnTap("ConsentRefuse", [this] { Answer(ConsentEvent::PreferencesClickDisagreeToAll); });
  OnTap("ConsentLearnMore", [this] {
    Raise(ConsentEvent::NoticeClickMoreInfo);
    OpenPreferences(/*fromNotice=*/true);
  });
  Raise(ConsentEvent::ShowNotice);
}

void LocalConsent::ShowPreferences() {
  if (_ready) OpenPreferences(/*fromNotice=*/false);
}

void LocalConsent::OpenPreferences(bool fromNotice) {
  OpenDialog(kPreferences);
  // A purpose that was never answered is recalled as empty, so its switch starts off.
  for (const char* purpose : kPurposes)
    Find(purpose)->GetComponentInChildren<Toggle>()->SetIsOn(Recall(purpose) == "1");
  OnTap("ConsentAgreeToAll", [this] { Answer(ConsentEvent::PreferencesClickAgreeToAll); });
  OnTap("ConsentDisagreeToAll", [this] { Answer(ConsentEvent::PreferencesClickDisagreeToAll); });
  OnTap("ConsentSave", [this] {
    // The switches are read while their dialog is still open, since Answer closes it.
    SaveSwitches();
    Answer(ConsentEvent::PreferencesClickSaveChoices);
  });
  OnTap("ConsentBack", [this, fromNotice] {
    Hide();
    // Back returns to the notice only if the player came from there; otherwise the view just
    // closes.
    if (fromNotice) SetupUI();
  });
  DismissWith("ConsentBack");
  Raise(ConsentEvent::ShowPreferences);
}

bool LocalConsent::IsNoticeVisible() const { return IsShowing(kNotice); }

bool LocalConsent::IsPreferencesVisible() const { return IsShowing(kPreferences); }

bool LocalConsent::IsAnyPurposeEnabled() const {
  return std::ranges::any_of(kPurposes, [this](const char* purpose) { return Recall(purpose) == "1"; });
}

void LocalConsent::SaveSwitches() {
  for (const char* purpose : kPurposes)
    Remember(purpose, Find(purpose)->GetComponentInChildren<Toggle>()->IsOn() ? "1" : "0");
  Raise(ConsentEvent::ConsentChanged);
}

void LocalConsent::SetAllPurposes(bool enabled) {
  for (const char* purpose : kPurposes) Remember(purpose, enabled ? "1" : "0");
  Raise(ConsentEvent::ConsentChanged);
}

void LocalConsent::Answer(ConsentEvent event) {
  // The choice is heard before the closing: agreeing on the notice gives NoticeClickAgree, then
  // HideNotice.
  Raise(event);
  Hide();
}

void LocalConsent::Hide() {
  // This must be asked before CloseDialog, after which neither view counts as visible.
  Raise(IsNoticeVisible() ? ConsentEvent::HideNotice : ConsentEvent::HidePreferences);
  CloseDialog();
}

void LocalConsent::Raise(ConsentEvent event) {
  Post([this, event] { onEvent(event); });
}

}  // namespace providers
