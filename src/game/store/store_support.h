#pragma once

#include "engine/base/date_time.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/item_enums.h"
#include "game/prelude.h"

namespace engine {
class CanvasGroup;
class Image;
class Text;
}  // namespace engine

namespace game {

class HospitalMainViewController;
class SceneModel;

// Small steps that the store's screens and flows share.
namespace store {

// The length of the fade with which an information panel appears.
inline constexpr float kPanelFadeSeconds = 0.15f;

struct Price {
  int amount = 0;
  CurrencyTypes currency = CurrencyTypes::Max;
};

// A valid promotion's price, otherwise the first listed one.
Price PriceOf(const GameBundle& bundle);
int BalanceOf(CurrencyTypes currency);
// Each is null for an offer that sells the other kind.
std::shared_ptr<GameBundle> BundleOf(const StoreOffer& offer);
std::shared_ptr<const Package> PackageOf(const StoreOffer& offer);
// The first item that an update granted, boxes aside; null if there is none.
std::shared_ptr<GameItem> FirstPrizeOf(const PlayerDataUpdatedData& update);
// The moment at which the day of that date begins in the game.
std::optional<DateTime> DayChangeOn(const std::string& date);
// Empty while no hospital is active.
std::string ActiveHospitalId();

// The analytics id of a step of buying an offer, such as "STDP_002"; empty for a kind that has none.
std::string ElementId(const StoreOffer& offer, std::string_view step);
// Reports a click unless its id is empty.
void ReportClick(const std::string& elementId);
void Play(AudioEventsType sound);
void SaveProfile();
void Stack(std::shared_ptr<SceneModel> model);
// Opens the store on the tab that sells a currency; without a hospital, for the active one.
void OpenStoreFor(CurrencyTypes currency, Ref<HospitalMainViewController> hospital = nullptr, Action onBack = {});

// These do nothing for a part that the scene left out.
template <class T>
void Show(const Ref<T>& part, bool shown = true) {
  if (part) part->SetActive(shown);
}
void Write(const Ref<Text>& label, std::string text);
void WriteTerm(const Ref<Text>& label, const std::string& term);
void LoadPicture(const Ref<Image>& image, const std::string& name, const std::string& bundle);
Routine FadeIn(Ref<CanvasGroup> panel);

// An amount behind a small multiplication sign.
std::string Quantity(int amount);
std::string MinutesText(int minutes, bool showSeconds = false);

}  // namespace store

}  // namespace game
