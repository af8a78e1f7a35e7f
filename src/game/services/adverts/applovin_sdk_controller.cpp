/*
 * Passes requests for adverts on to the mediation and turns its events into analytics reports and
 * this class's own events. Initialize stores the consent and starts the mediation; once that
 * reports ready, both kinds are loaded. From then on OnAdEvent keeps the cycle going by loading
 * again after an advert closes, fails to load or fails to show. Loading and showing both depend on
 * the stored consent.
 */
#include "game/services/adverts/applovin_sdk_controller.h"

#include "game/services/analytics/game_analytics.h"

namespace game {

namespace {

using providers::AdEvent;
using providers::AdFormat;
using providers::AdInfo;
using providers::AdMediation;

constexpr int kMaxRetryExponent = 6;

GAAdType AdTypeOf(AdFormat format) {
  return format == AdFormat::Rewarded ? GAAdType::RewardedVideo : GAAdType::Interstitial;
}

void ReportRevenue(AdFormat format, const AdInfo& info) {
  const Json fields = Json::Object({{"NetworkName", info.networkName},
                                    {"CreativeIdentifier", info.creativeIdentifier},
                                    {"DspName", info.dspName},
                                    {"NetworkPlacement", info.networkPlacement},
                                    {"Revenue", info.revenue},
                                    {"RevenuePrecision", info.revenuePrecision}});
  GameAnalytics::NewAdEvent(GAAdAction::RewardReceived, AdTypeOf(format), "Applovin", info.placement,
                            info.latencyMilliseconds, fields);
}

}  // namespace

Ref<ApplovinSdkController> ApplovinSdkController::Instance() { return Slot<Ref<ApplovinSdkController>>(); }

void ApplovinSdkController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _interstitialAdUnitId, _rewardedAdUnitId);
}

void ApplovinSdkController::OnCreate() {
  // The first instance keeps the slot and lives on across scene loads; a later one destroys itself
  // before it can replace it.
  if (Instance()) return Destroy(this);
  Slot<Ref<ApplovinSdkController>>() = this;
  KeepAcrossLoads(object);
}

void ApplovinSdkController::OnEnable() {
  Slot<AdMediation>().onInitialized.Add(this, &ApplovinSdkController::OnSdkInitialized);
}

void ApplovinSdkController::OnStart() { GameAnalytics::ListenToAdImpressions(); }

void ApplovinSdkController::OnDisable() {
  Slot<AdMediation>().onInitialized.Remove(this, &ApplovinSdkController::OnSdkInitialized);
}

void ApplovinSdkController::Initialize(bool consent) {
  hasUserConsent = consent;
  // The mediation is started even without consent and is told so; Load and IsAvailable then hold
  // adverts back.
  Slot<AdMediation>().Start(consent, /*doNotSell=*/!consent);
}

void ApplovinSdkController::RequestRewardedAd() { Load(AdFormat::Rewarded); }

bool ApplovinSdkController::IsRewardAdAvailable() const { return IsAvailable(AdFormat::Rewarded); }

void ApplovinSdkController::ShowRewardedAd() { Show(AdFormat::Rewarded); }

void ApplovinSdkController::ShowInterstitialAd() { Show(AdFormat::Interstitial); }

void ApplovinSdkController::OnSdkInitialized() {
  // AddUnique keeps a repeated initialization from handling each event twice.
  Slot<AdMediation>().onAdEvent.AddUnique(this, &ApplovinSdkController::OnAdEvent);
  Load(AdFormat::Interstitial);
  Load(AdFormat::Rewarded);
}

void ApplovinSdkController::OnAdEvent(AdFormat format, AdEvent event, const AdInfo& info) {
  const bool rewarded = format == AdFormat::Rewarded;
  const auto report = [&](GAAdAction action) {
    GameAnalytics::NewAdEvent(action, AdTypeOf(format), info.networkName, info.placement);
  };
  switch (event) {
    case AdEvent::Loaded:
      report(GAAdAction::Loaded);
      if (rewarded) OnRewardedAdLoaded();
      retryAttempt = 0;
      break;
    case AdEvent::LoadFailed:
      // Only rewarded adverts announce a failure to listeners; a failed interstitial is just
      // retried.
      if (rewarded) OnRewardedAdFailedToLoad();
      ++retryAttempt;
      // The count is raised first, so the delay is 2 after one failure, 4 after two, and 64 from
      // the sixth on. Capping the exponent keeps the wait bounded and the shift within range.
      CallLater(static_cast<float>(1 << std::min(kMaxRetryExponent, retryAttempt)), [this, format] { Load(format); });
      break;
    case AdEvent::Displayed:
      report(GAAdAction::Show);
      if (rewarded) OnRewardedAdOpened();
      break;
    case AdEvent::DisplayFailed:
      report(GAAdAction::FailedShow);
      // The advert couldn't be shown, so another is requested at once.
      Load(format);
      break;
    case AdEvent::Clicked: report(GAAdAction::Clicked); break;
    case AdEvent::Hidden:
      report(GAAdAction::Request);
      if (rewarded) {
        OnRewardedAdClosed();
      } else {
        OnInterstitialAdClosed();
      }
      // Listeners hear of the closing first, then the next advert of the same kind is requested.
      Load(format);
      break;
    case AdEvent::RewardReceived: report(GAAdAction::RewardReceived); break;
    case AdEvent::RevenuePaid: ReportRevenue(format, info); break;
  }
}

void ApplovinSdkController::Load(AdFormat format) {
  // Every load passes through here, retries included, so this one check covers them all.
  if (hasUserConsent) Slot<AdMediation>().Load(format, UnitOf(format));
}

void ApplovinSdkController::Show(AdFormat format) {
  // Does nothing when no advert is ready, so a caller that needs to know must ask
  // IsRewardAdAvailable first.
  if (IsAvailable(format)) Slot<AdMediation>().Show(format, UnitOf(format));
}

bool ApplovinSdkController::IsAvailable(AdFormat format) const {
  return hasUserConsent && Slot<AdMediation>().IsReady(format, UnitOf(format));
}

const std::string& ApplovinSdkController::UnitOf(AdFormat format) const {
  return format == AdFormat::Rewarded ? _rewardedAdUnitId : _interstitialAdUnitId;
}

}  // namespace game
