#pragma once

#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/item_enums.h"
#include "game/prelude.h"

namespace engine {
class Image;
class Picture;
}  // namespace engine

namespace game {

class HospitalMainViewController;
struct StoreSceneModel;

// The small steps that the hospital's screens share.
namespace ViewHelpers {

using Pictures = std::vector<std::shared_ptr<Picture>>;

void PlaySound(AudioEventsType sound);
// Tells the analytics that an element of the interface was used.
void ReportClick(const std::string& element);
void CloseTopPopUp();
// Does nothing for a part that the scene left out.
void Show(const Ref<Node>& part, bool shown);

int PlayerLevel();
// 0 for a currency that the backend does not know.
int BalanceOf(CurrencyTypes currency);
void PayForRush(CurrencyTypes currency, int price, const std::string& location, const std::string& reasonDetails);
// `pictures` holds the hard currency's picture, then that of any other.
void ShowCurrency(const Ref<Image>& icon, const Pictures& pictures, CurrencyTypes currency);
void ShowCurrency(const std::vector<Ref<Image>>& icons, const Pictures& pictures, CurrencyTypes currency);

// A model that opens a hospital's store, perhaps on the tab that sells a currency.
std::shared_ptr<StoreSceneModel> StoreModel(Ref<HospitalMainViewController> hospital,
                                            std::optional<CurrencyTypes> currency = {});
void OpenStore(std::shared_ptr<StoreSceneModel> model, bool closeLastAdditiveScene = false);

}  // namespace ViewHelpers
}  // namespace game
