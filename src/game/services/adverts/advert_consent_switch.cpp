#include "game/services/adverts/advert_consent_switch.h"

#include "game/services/adverts/applovin_sdk_controller.h"

namespace game {

void AdvertConsentSwitch::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _withConsent, _withoutConsent);
}

void AdvertConsentSwitch::OnEnable() {
  const bool consented = ApplovinSdkController::Instance()->HasUserConsent();
  _withConsent->SetActive(consented);
  _withoutConsent->SetActive(!consented);
}

}  // namespace game
