/*
 * An abstract interface for loading and showing adverts by format and ad unit. Load and Show
 * return nothing; what becomes of an advert is reported through onAdEvent, together with its
 * details.
 */
#pragma once

#include "engine/base/event.h"

namespace providers {

enum class AdFormat { Interstitial, Rewarded };

enum class AdEvent { Loaded, LoadFailed, Displayed, DisplayFailed, Clicked, Hidden, RewardReceived, RevenuePaid };

// What the mediation reports about one advert.
struct AdInfo {
  std::string networkName;
  std::string placement;
  std::string networkPlacement;
  std::string creativeIdentifier;
  std::string dspName;
  double revenue = 0;
  std::string revenuePrecision;
  int64_t latencyMilliseconds = 0;
};

// The ad-mediation service.
class AdMediation {
 public:
  virtual ~AdMediation() = default;

  // Answered by `onInitialized`.
  virtual void Start(bool hasUserConsent, bool doNotSell) = 0;
  virtual void Load(AdFormat format, const std::string& adUnitId) = 0;
  virtual bool IsReady(AdFormat format, const std::string& adUnitId) const = 0;
  virtual void Show(AdFormat format, const std::string& adUnitId) = 0;

  engine::Event<> onInitialized;
  // The details are passed by reference, so a handler that needs them after it returns must copy
  // them.
  engine::Event<AdFormat, AdEvent, const AdInfo&> onAdEvent;
};

}  // namespace providers
