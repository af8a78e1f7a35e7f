/*
 * Hands the component types of the game's services, from adverts and consent to social features,
 * to the component registry in a single call.
 */
#include "game/services/components.h"

#include "game/services/adverts/advert_consent_switch.h"
#include "game/services/adverts/applovin_sdk_controller.h"
#include "game/services/analytics/analytics_recorder.h"
#include "game/services/consent/age_gate_window.h"
#include "game/services/consent/custom_age_window.h"
#include "game/services/consent/didomi_data_storage.h"
#include "game/services/consent/didomi_sdk_controller.h"
#include "game/services/consent/privacy_policy_window.h"
#include "game/services/platform/social_manager.h"
#include "game/services/rate_us/rate_us_manager.h"
#include "game/services/rate_us/rate_us_pop_up.h"
#include "game/services/social/facebook_like_pop_up.h"
#include "game/services/social/facebook_manager.h"
#include "game/services/social/social_user_manager.h"

namespace game {

void RegisterServicesComponents(ComponentRegistry& registry) {
  // The list is in alphabetical order. A new service component needs an entry here and its header
  // among the includes above, because the types are template arguments and are not found by
  // themselves. DidomiOpenerFromMainThread is listed too, although it is only added by code in
  // DidomiSdkController.
  registry.AddAll<AdvertConsentSwitch, AgeGateWindow, AnalyticsRecorder, ApplovinSdkController, CustomAgeWindow,
                  DidomiDataStorage, DidomiOpenerFromMainThread, DidomiSdkController, FacebookLikePopUpController,
                  FacebookManager, PrivacyPolicyWindow, RateUsManager, RateUsPopUpController, SocialManager,
                  SocialUserManager>();
}

}  // namespace game
