/*
 * Shows one of two objects according to the advert consent. The choice is made each time the
 * component is enabled, so a later change shows only after re-enabling.
 */
#include "game/services/adverts/advert_consent_switch.h"

#include "game/app_core/widgets/optional_parts.h"
#include "game/services/adverts/applovin_sdk_controller.h"

namespace game {

void AdvertConsentSwitch::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _withConsent);
  OPTIONAL_FIELDS(fields, _withoutConsent);
}

void AdvertConsentSwitch::OnEnable() {
  const bool consented = ApplovinSdkController::Instance()->HasUserConsent();
  _withConsent->SetActive(consented);
  ShowPart(_withoutConsent, !consented);
}

}  // namespace game
