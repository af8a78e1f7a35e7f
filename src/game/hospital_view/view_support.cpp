/*
 * Small helpers for the hospital's screens: declining a pop-up, paying for a rush, showing
 * currency icons, opening the store and finding pictures. They keep no state of their own; each
 * passes its arguments on to the managers or helpers it names. The two ways into the store meet in
 * OpenStore(), which adds the store scene, and OpenStoreAndReturnTo() first gives the model an
 * action for the way back.
 */
#include "game/hospital_view/view_support.h"

#include "engine/ui/image.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/hospital_sim/boosts/perks_helper.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/scene/store_scene_model.h"

namespace game::hospital_ui {

void Decline(const std::string& element) {
  PlaySound(AudioEventsType::ButtonCancel);
  ReportClick(element);
  PopUps().CloseCurrentPopUp();
}

std::string InColourOf(DepartmentLogicType kind, const std::string& text) {
  return Constants::GetColorForDepartmentVariableInfo(kind) + text + Constants::COLOR_TEXT_SUFFIX;
}

// `price` is given as a positive number and negated here: a price of 30 changes the balance by
// -30. Without an account for the currency nothing is charged, and the caller isn't told.
void PayForRush(CurrencyTypes currency, int price, const std::string& location, const std::string& reasonDetails) {
  if (const auto account = GameData::Currencies()->Item(currency)) {
    account->Balance(-price, PlayerDataUpdateReasons::Rush, location, reasonDetails);
  }
}

void ShowCurrency(const Ref<Image>& icon, const Pictures& pictures, CurrencyTypes currency) {
  icon->SetPicture(CurrencyPicture(pictures, currency));
}

void ShowCurrency(const std::vector<Ref<Image>>& icons, const Pictures& pictures, CurrencyTypes currency) {
  for (const Ref<Image>& icon : icons) ShowCurrency(icon, pictures, currency);
}

void OpenStore(std::shared_ptr<StoreSceneModel> model, bool closeLastAdditiveScene) {
  Scenes().AddSceneAsync(SceneIndexEnum::StoreScene, std::move(model),
                         {.closeLastAdditiveScene = closeLastAdditiveScene});
}

void OpenStoreAndReturnTo(std::shared_ptr<PopUpModel> popUp, Ref<HospitalMainViewController> hospital,
                          CurrencyTypes currency) {
  const auto store = StoreModel(hospital, currency);
  // The action has to be on the model before the scene opens with it. The lambda holds its own
  // shared pointer, so the pop-up's model outlives this call.
  store->OnBackTransitionAction = {kNoOwner, [popUp] { PopUps().ShowPopUp(popUp); }};
  OpenStore(store);
}

std::shared_ptr<StoreOffer> StoreOfferFor(DepartmentType type, const std::string& hospitalId) {
  std::vector<std::shared_ptr<StoreOffer>> offers;
  // HasStoreOffer() fills `offers`, and front() is read only when it returns true, since front()
  // of an empty vector is undefined.
  return DepartmentsHelper::HasStoreOffer(type, hospitalId, 1, offers, Constants::ZELT_DEPARTMENTS) ? offers.front()
                                                                                                    : nullptr;
}

std::string IconBundleOf(const StoreOffer& offer) {
  return offer.IconBundle.empty() ? AssetLoaderAsyncOperation::NULL_AB_NAME : offer.IconBundle;
}

PicturePtr PictureOf(DepartmentType type) {
  constexpr std::string_view kBeach = "BEACH_";
  const std::string name = EnumName(type);
  // A type named "BEACH_XRAY" gives "staffed/XRAY?view=beach", and plain "XRAY" gives
  // "staffed/XRAY".
  return Picture::Find(name.starts_with(kBeach) ? fmt::format("staffed/{}?view=beach", name.substr(kBeach.size()))
                                                : "staffed/" + name);
}

bool BuildsFaster(const std::string& hospitalId) {
  // The builder effect is asked for without a hospital, so it counts for whichever id is passed;
  // the perk bonus is looked up for this one.
  return ConsumableManager::Instance()->IsBuilderEffectActive() ||
         PerksHelper::GetPerkBonus(GamePerks::LowerDepartmentBuildTime, hospitalId) > 0;
}

}  // namespace game::hospital_ui
