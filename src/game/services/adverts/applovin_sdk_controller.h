#pragma once

#include "game/prelude.h"
#include "providers/ad_mediation.h"

namespace game {

// The game's only contact with the ad mediation. Keeps one advert of each kind loaded; does nothing without consent.
class ApplovinSdkController : public Component {
 public:
  static Ref<ApplovinSdkController> Instance();

  void Describe(Fields& fields) override;

  void Initialize(bool consent);
  bool HasUserConsent() const { return hasUserConsent; }
  void RequestRewardedAd();
  bool IsRewardAdAvailable() const;
  void ShowRewardedAd();
  void ShowInterstitialAd();

  Event<> OnInterstitialAdClosed;
  // Listeners give the advert's reward here, whether or not it was watched to its end.
  Event<> OnRewardedAdClosed;
  Event<> OnRewardedAdOpened;
  Event<> OnRewardedAdLoaded;
  Event<> OnRewardedAdFailedToLoad;

 private:
  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;

  void OnSdkInitialized();
  void OnAdEvent(providers::AdFormat format, providers::AdEvent event, const providers::AdInfo& info);
  void Load(providers::AdFormat format);
  void Show(providers::AdFormat format);
  bool IsAvailable(providers::AdFormat format) const;
  const std::string& UnitOf(providers::AdFormat format) const;

  std::string _interstitialAdUnitId;
  std::string _rewardedAdUnitId;
  bool hasUserConsent = false;
  // Failed loads since the last successful one, of either kind.
  int retryAttempt = 0;
};

}  // namespace game
