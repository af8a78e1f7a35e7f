#pragma once

#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/item_enums.h"
#include "game/prelude.h"

namespace engine {
class Image;
class Picture;
}  // namespace engine

namespace game {

class HospitalMainViewController;
class PopUpModel;
class StoreOffer;
struct StoreSceneModel;

// The small steps that the hospital's screens share.
namespace hospital_ui {

using Pictures = std::vector<std::shared_ptr<Picture>>;

// Plays the cancel sound, reports the click and closes the top pop-up.
void Decline(const std::string& element);
// The text in the colour of a kind of room.
std::string InColourOf(DepartmentLogicType kind, const std::string& text);

void PayForRush(CurrencyTypes currency, int price, const std::string& location, const std::string& reasonDetails);
// `pictures` holds the hard currency's picture, then that of any other.
void ShowCurrency(const Ref<Image>& icon, const Pictures& pictures, CurrencyTypes currency);
void ShowCurrency(const std::vector<Ref<Image>>& icons, const Pictures& pictures, CurrencyTypes currency);

void OpenStore(std::shared_ptr<StoreSceneModel> model, bool closeLastAdditiveScene = false);
// Opens the store on a currency's tab, and shows the pop-up again when the player leaves it.
void OpenStoreAndReturnTo(std::shared_ptr<PopUpModel> popUp, Ref<HospitalMainViewController> hospital,
                          CurrencyTypes currency);
// The store's offer of the first department of a type; null if it has none.
std::shared_ptr<StoreOffer> StoreOfferFor(DepartmentType type, const std::string& hospitalId);
// An offer that names no bundle has its icon among the built-in pictures.
std::string IconBundleOf(const StoreOffer& offer);
// The department at work. A beach twin is its namesake with a view of the sea.
std::shared_ptr<engine::Picture> PictureOf(DepartmentType type);
// Whether an extra builder or a perk shortens the hospital's building work.
bool BuildsFaster(const std::string& hospitalId);

}  // namespace hospital_ui
}  // namespace game
