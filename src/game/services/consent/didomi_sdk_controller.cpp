/*
 * Asks the player for an age and then for consent, and reports whether the privacy policy was
 * accepted. AskAgeAndConsent runs the steps in order and skips those already answered in the data
 * storage. The platform's clicks arrive apart from it in OnPlatformEvent, which stores the answer
 * and sets isUserCompleteChoose, the flag that ShowNotice waits for. The routine does not start
 * the platform itself; that is done by InitDidomi.
 */
#include "game/services/consent/didomi_sdk_controller.h"

#include "engine/base/device.h"
#include "game/services/analytics/game_analytics.h"
#include "game/services/consent/custom_age_window.h"
#include "game/services/consent/didomi_data_storage.h"

namespace game {

namespace {

using providers::ConsentEvent;
using providers::ConsentPlatform;

constexpr const char* DefaultLanguageCode = "en";
constexpr std::string_view languageCodes[] = {"en", "fr", "de", "it", "ru", "es", "pt"};

}  // namespace

void DidomiOpenerFromMainThread::OnStart() { Slot<ConsentPlatform>().SetupUI(); }

Ref<DidomiSdkController> DidomiSdkController::Instance() { return Slot<Ref<DidomiSdkController>>(); }

std::string DidomiSdkController::SystemLanguageCode() {
  const std::string language = Slot<Device>().language;
  // A device set to "ja" gets "en", since only the listed languages are passed on.
  return Holds(languageCodes, language) ? language : DefaultLanguageCode;
}

void DidomiSdkController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, dataStorage, ageWindowPrefab, ageGateValue, ageStartValue, API_KEY, NOTICE_ID, readyTimeLimit);
}

void DidomiSdkController::OnCreate() {
  // The first controller stays; a later one removes its own object and leaves the slot alone.
  if (Instance()) return Destroy(object);
  Slot<Ref<DidomiSdkController>>() = this;
  KeepAcrossLoads(object);
}

void DidomiSdkController::OnStart() {
  Slot<ConsentPlatform>().onEvent.Add(this, &DidomiSdkController::OnPlatformEvent);
}

void DidomiSdkController::InitDidomi() {
  // Forgets an earlier failure, which would otherwise end the next wait for the platform at once.
  platformFailed = false;
  ConsentPlatform& platform = Slot<ConsentPlatform>();
  // Added before Initialize so that an error raised during it is heard, and only once, so that
  // repeated calls do not report an error twice.
  platform.onError.AddUnique(this, &DidomiSdkController::OnPlatformError);
  platform.Initialize(API_KEY, SystemLanguageCode(), NOTICE_ID);
}

void DidomiSdkController::ShowPreferences() { Slot<ConsentPlatform>().ShowPreferences(); }

std::shared_ptr<Task<bool>> DidomiSdkController::ShowAndWaitForUserSelection() {
  auto answer = std::make_shared<Task<bool>>();
  StartRoutine(AskAgeAndConsent(answer));
  return answer;
}

Routine DidomiSdkController::AskAgeAndConsent(std::shared_ptr<Task<bool>> answer) {
  // An earlier run leaves this true, and ShowNotice would then end without waiting.
  isUserCompleteChoose = false;
  if (!dataStorage->GetAgeGateStatus()) co_await AskAge();
  // With a limit of 16, an age of 15 ends here with false and 16 goes on. No policy answer is
  // stored for the younger player.
  if (dataStorage->GetUserSelectedAge() < ageGateValue) co_return answer->Finish(false);
  if (!dataStorage->GetPrivacyPolicyStatus()) {
    // Uses unscaled time, so a paused game still reaches the deadline.
    const float deadline = Time().unscaledNow + readyTimeLimit;
    co_await WaitUntil(
        [&] { return Slot<ConsentPlatform>().IsReady() || platformFailed || Time().unscaledNow >= deadline; });
    // The wait can also end by failure or timeout. Nothing is stored then, so a later call asks
    // again.
    if (!Slot<ConsentPlatform>().IsReady()) co_return answer->Finish(false);
    co_await ShowNotice();
  }
  // The answers are only queued so far; reading them before they are written would give the old
  // value.
  co_await dataStorage->WaitForFullSave();
  answer->Finish(dataStorage->GetPrivacyPolicyAccepted());
}

// A window that goes away unanswered leaves nothing stored, so the next start asks again.
Routine DidomiSdkController::AskAge() {
  const auto age = Instantiate<CustomAgeWindow>(ageWindowPrefab)->WaitForUserSelection(ageStartValue);
  co_await age;
  if (!age->result) co_return;
  dataStorage->SetUserSelectedAge(*age->result);
  dataStorage->SetAgeGateStatus(true);
  // The caller compares the stored age right after this, so it must be written first.
  co_await dataStorage->WaitForFullSave();
}

Routine DidomiSdkController::ShowNotice() {
  const Ref<Object> didomiUIOpener = OpenDidomiUI();
  // Runs alongside the wait below, which would never end if the player closed the notice without
  // answering.
  StartRoutine(CheckIsClosedDidomi());
  co_await WaitUntil([this] { return isUserCompleteChoose; });
  Destroy(didomiUIOpener);
}

Ref<Object> DidomiSdkController::OpenDidomiUI() {
  const Ref<Object> opener = Object::Create("DidomiUIOpener");
  opener->AddComponent<DidomiOpenerFromMainThread>();
  return opener;
}

// Ends a showing that the player left without an answer.
Routine DidomiSdkController::CheckIsClosedDidomi() {
  const ConsentPlatform& platform = Slot<ConsentPlatform>();
  // Gives the notice time to appear; otherwise the loop could take it for closed already.
  co_await WaitRealSeconds(0.5f);
  while (!isUserCompleteChoose && (platform.IsNoticeVisible() || platform.IsPreferencesVisible())) {
    co_await WaitRealSeconds(1);
  }
  if (isUserCompleteChoose) co_return;
  // Leaves time for an answer that arrives after the window has gone. If none comes, the flag is
  // set but nothing is stored, so the question returns next time.
  co_await WaitRealSeconds(5);
  isUserCompleteChoose = true;
}

void DidomiSdkController::OnPlatformError() {
  // Ends the wait for readiness without running to the time limit.
  platformFailed = true;
  GameAnalytics::NewErrorEvent(GAErrorSeverity::Critical, "Error: Didomi not initialized");
}

void DidomiSdkController::OnPlatformEvent(ConsentEvent event) {
  ConsentPlatform& platform = Slot<ConsentPlatform>();
  switch (event) {
    case ConsentEvent::NoticeClickAgree:
    case ConsentEvent::PreferencesClickAgreeToAll: platform.SetUserAgreeToAll(); return RecordAnswer(true);
    case ConsentEvent::PreferencesClickDisagreeToAll: platform.SetUserDisagreeToAll(); return RecordAnswer(false);
    // Saved choices count as acceptance if at least one purpose is enabled.
    case ConsentEvent::PreferencesClickSaveChoices: return RecordAnswer(platform.IsAnyPurposeEnabled());
    default: return;
  }
}

void DidomiSdkController::RecordAnswer(bool accepted) {
  // Both values are queued before the flag is set, because the waiting routine goes on from the
  // flag to WaitForFullSave and then reads them.
  dataStorage->SetPrivacyPolicyStatus(true);
  dataStorage->SetPrivacyPolicyAccepted(accepted);
  isUserCompleteChoose = true;
}

}  // namespace game
