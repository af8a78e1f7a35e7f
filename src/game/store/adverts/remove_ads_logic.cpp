/*
 * Shows a pop-up after an interstitial advert, telling that a purchase removes adverts and leading
 * to the store when accepted. RemoveAdsLogic listens to two advert sources and opens the same
 * pop-up for either.
 */
#include "game/store/adverts/remove_ads_logic.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/maker_sdk/nexaro.h"
#include "game/services/adverts/applovin_sdk_controller.h"
#include "game/store/scene/store_scene_model.h"

namespace game {

void RemoveAdsPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  // Set first, so the action is in the model when the base class receives it.
  model->onAcceptAction = [] { OpenStoreFor(CurrencyTypes::HardCurrency); };
  SmallPopUpController::Init(model);
  WriteLabel(_titleText, TryTranslate("RemoveAds_PopUp_Title").value_or("Remove ads"));
  WriteLabel(_descriptionText, TryTranslate("RemoveAds_PopUp_Description")
                                   .value_or("Making any purchase will remove all ads!\n\nDo you want to remove ads?"));
  SetButtonLabel(PopUpButtonIndexes::ACCEPT, TryTranslate("RemoveAds_PopUp_acceptText").value_or("OK"));
}

void RemoveAdsLogic::Init() {
  // Subscribing twice would show two pop-ups for one advert.
  if (_isInitialized) return;
  _isInitialized = true;
  ApplovinSdkController::Instance()->OnInterstitialAdClosed.Add(this, &RemoveAdsLogic::ShowPopUp);
  Nexaro::Instance()->AdvertisementCallbacks.OnAdFinished.Add(this, [this](const NexaroAdFinishedResponse& response) {
    // This event reports the advert's type, and only interstitials lead to the pop-up.
    if (response.GetType() == EnumAdType::Interstitial) ShowPopUp();
  });
}

void RemoveAdsLogic::Dispose() {
  _isInitialized = false;
  // Either source may be gone by now, so each is checked.
  if (const auto adverts = ApplovinSdkController::Instance()) adverts->OnInterstitialAdClosed.RemoveAll(this);
  if (const auto sdk = Nexaro::Instance()) sdk->AdvertisementCallbacks.OnAdFinished.RemoveAll(this);
}

void RemoveAdsLogic::ShowPopUp() { PopUps().ShowPopUp(std::make_shared<RemoveAdsPopUpModel>()); }

}  // namespace game
