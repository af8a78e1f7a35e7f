#pragma once

#include "game/app_core/singleton.h"
#include "game/maker_sdk/data/responses.h"

namespace game {

// Remembers whether the maker SDK last reported an advert, of any type, as available.
class AdHandler : public Singleton<AdHandler> {
 public:
  bool AdAvailable = false;

 private:
  void OnAwake() override;
};

// Turns the SDK's request to show an advert into an event.
class InterstitialRequestListener : public Tracked {
 public:
  InterstitialRequestListener();

  Event<> Requested;

 private:
  void OnNexaroEvent(const NexaroResponse& response);
};

// Takes the SDK's requests for an interstitial, which the ad-mediation service has made needless.
class NexaroInterstitialAdRequestListener : public Component {
 public:
  void PlayInterstitial(EnumAdType /*adType*/) {}

 private:
  void OnCreate() override { KeepAcrossLoads(object); }
};

}  // namespace game
