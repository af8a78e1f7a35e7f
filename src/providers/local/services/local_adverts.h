#pragma once

#include "providers/ad_mediation.h"
#include "providers/local/services/local_service.h"

namespace providers {

// The embedded ad mediation, whose adverts are for things that do not exist. It has no interstitial for a new
// player's first hour, and then one a day.
class LocalAdverts : public AdMediation, public LocalService {
 public:
  LocalAdverts() : LocalService("adverts") {}

  void Start(bool hasUserConsent, bool doNotSell) override;
  void Load(AdFormat format, const std::string& adUnitId) override;
  bool IsReady(AdFormat format, const std::string& adUnitId) const override;
  void Show(AdFormat format, const std::string& adUnitId) override;

 private:
  void RestInterstitials(double hours);
  engine::Routine Play(AdFormat format);
  void Raise(AdFormat format, AdEvent event);

  std::set<AdFormat> _loaded;
  engine::RoutineHandle _playing;
};

}  // namespace providers
