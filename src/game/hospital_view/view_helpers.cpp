/*
 * Gathers short calls that the hospital's screens would otherwise repeat: sounds, click reports,
 * pop-ups, balances, currency icons and the store. They are free functions without state of their
 * own, and pass the work on to the game's managers, the player's profile or the backend's
 * currencies. To open the store, a caller builds a model with StoreModel and hands it to
 * OpenStore.
 */
#include "game/hospital_view/view_helpers.h"

#include "engine/ui/image.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/scene/store_scene_model.h"

namespace game::ViewHelpers {

void PlaySound(AudioEventsType sound) { AudioManager::Instance()->PlaySFX(sound); }

void ReportClick(const std::string& element) { AnalyticsManager::UIElementClicked(element); }

void CloseTopPopUp() { PopUpManager::Instance()->CloseCurrentPopUp(); }

void Show(const Ref<Node>& part, bool shown) {
  if (part) part->SetActive(shown);
}

int PlayerLevel() { return Profile().PlayerRankAndLevel->Level; }

int BalanceOf(CurrencyTypes currency) {
  const auto account = GameData::Currencies()->Find(currency);
  return account ? account->CurrentAmount() : 0;
}

void PayForRush(CurrencyTypes currency, int price, const std::string& location, const std::string& reasonDetails) {
  if (const auto account = GameData::Currencies()->Item(currency)) {
    // The price is given as a positive number and negated here, so 30 changes the balance by -30.
    // Without an account nothing is charged, and the caller isn't told.
    account->Balance(-price, PlayerDataUpdateReasons::Rush, location, reasonDetails);
  }
}

void ShowCurrency(const Ref<Image>& icon, const Pictures& pictures, CurrencyTypes currency) {
  // The list needs two pictures, since at() throws when the index is out of range. With only one,
  // the hard currency would still work and any other would fail.
  icon->SetPicture(pictures.at(currency == CurrencyTypes::HardCurrency ? 0 : 1));
}

void ShowCurrency(const std::vector<Ref<Image>>& icons, const Pictures& pictures, CurrencyTypes currency) {
  for (const Ref<Image>& icon : icons) ShowCurrency(icon, pictures, currency);
}

std::shared_ptr<StoreSceneModel> StoreModel(Ref<HospitalMainViewController> hospital,
                                            std::optional<CurrencyTypes> currency) {
  auto model = std::make_shared<StoreSceneModel>();
  model->hospitalController = hospital;
  // Without a currency the model keeps the tab it starts with.
  if (currency) model->SetStoreTabForCurrencyType(*currency);
  return model;
}

void OpenStore(std::shared_ptr<StoreSceneModel> model, bool closeLastAdditiveScene) {
  // The model is moved because this function has no further use for its share of it.
  SceneTransitionManager::Instance()->AddSceneAsync(SceneIndexEnum::StoreScene, std::move(model), closeLastAdditiveScene);
}

}  // namespace game::ViewHelpers
