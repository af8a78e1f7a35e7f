/*
 * Plays pretend adverts in a dialog and reports their course as posted events, which the game
 * hears in the order they were raised. Load marks a format as loaded and Show takes the mark away,
 * so one load serves one showing. The earliest time for the next interstitial is remembered
 * between runs as Unix milliseconds.
 */
#include "providers/local/services/local_adverts.h"

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/scene/world.h"
#include "engine/ui/widgets.h"

namespace providers {

using namespace engine;

namespace {

constexpr float kAdvertSeconds = 5;
constexpr double kHoursBeforeFirstInterstitial = 1;
constexpr double kHoursBetweenInterstitials = 24;
constexpr const char* kNextInterstitial = "nextInterstitial";

}  // namespace

void LocalAdverts::Start(bool /*hasUserConsent*/, bool /*doNotSell*/) {
  // Only a start without a remembered time begins the first wait, so restarting the game does not
  // prolong it.
  if (Recall(kNextInterstitial).empty()) RestInterstitials(kHoursBeforeFirstInterstitial);
  if (!IsSilent()) Post([this] { onInitialized(); });
}

void LocalAdverts::Load(AdFormat format, const std::string& adUnitId) {
  if (IsSilent()) return;
  if (Fails() || adUnitId.empty()) return Raise(format, AdEvent::LoadFailed);
  // Posted ahead of the Loaded event, so the format is already marked when the game hears of it.
  Post([this, format] { _loaded.insert(format); });
  Raise(format, AdEvent::Loaded);
}

bool LocalAdverts::IsReady(AdFormat format, const std::string& /*adUnitId*/) const {
  if (!_loaded.contains(format)) return false;
  // A rewarded advert has no waiting time. For an interstitial, an unreadable time counts as 0 and
  // has therefore passed.
  return format == AdFormat::Rewarded ||
         Slot<Clock>().UtcNow().ToUnixMilliseconds() >= ParseInt64(Recall(kNextInterstitial)).value_or(0);
}

void LocalAdverts::RestInterstitials(double hours) {
  const DateTime next = Slot<Clock>().UtcNow() + TimeSpan::FromHours(hours);
  Remember(kNextInterstitial, std::to_string(next.ToUnixMilliseconds()));
}

void LocalAdverts::Show(AdFormat format, const std::string& /*adUnitId*/) {
  // The load is used up even if the showing then fails or stays silent.
  const bool wasLoaded = _loaded.erase(format) > 0;
  if (!wasLoaded || IsSilent()) return;
  if (Fails() || IsShowing("RewardedAdvert") || IsShowing("InterstitialAdvert"))
    return Raise(format, AdEvent::DisplayFailed);
  if (format == AdFormat::Interstitial) RestInterstitials(kHoursBetweenInterstitials);
  OpenDialog(format == AdFormat::Rewarded ? "RewardedAdvert" : "InterstitialAdvert");
  OnTap("AdvertLink", [this, format] { Raise(format, AdEvent::Clicked); });
  OnTap("AdvertClose", [this, format] {
    // Stopping the routine first means that closing after 3 of the 5 seconds brings Hidden but no
    // reward.
    _playing.Stop();
    CloseDialog();
    Raise(format, AdEvent::Hidden);
  });
  Raise(format, AdEvent::Displayed);
  Raise(format, AdEvent::RevenuePaid);
  _playing = StartDetached(Play(format));
}

Routine LocalAdverts::Play(AdFormat format) {
  const Ref<Slider> progress = Find("AdvertProgress")->GetComponentInChildren<Slider>();
  // After 2 of the 5 seconds the bar stands at 0.4. The loop also ends when the slider is gone,
  // and then no reward is given.
  for (float played = 0; played < kAdvertSeconds && progress; played += Time().unscaledDelta) {
    progress->SetNormalizedValue(played / kAdvertSeconds);
    co_await NextFrame();
  }
  if (!progress) co_return;
  progress->SetNormalizedValue(1);
  if (format == AdFormat::Rewarded) Raise(format, AdEvent::RewardReceived);
}

void LocalAdverts::Raise(AdFormat format, AdEvent event) {
  const AdInfo info{.networkName = "House adverts",
                    .networkPlacement = "house",
                    .creativeIdentifier = format == AdFormat::Rewarded ? "cloud-socks" : "moon-tea",
                    .dspName = "house",
                    .revenue = 0.01,
                    .revenuePrecision = "exact",
                    .latencyMilliseconds = 16};
  Post([this, format, event, info] { onAdEvent(format, event, info); });
}

}  // namespace providers
