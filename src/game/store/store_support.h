#pragma once

#include "engine/base/date_time.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/department_enums.h"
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

// A valid promotion's price, otherwise the first listed one, less what the perk takes off.
Price PriceOf(const GameBundle& bundle, GamePerks perk = GamePerks::None);
// Each is null for an offer that sells the other kind.
std::shared_ptr<GameBundle> BundleOf(const StoreOffer& offer);
std::shared_ptr<const Package> PackageOf(const StoreOffer& offer);
// The first item that an update granted, boxes aside; null if there is none.
std::shared_ptr<GameItem> FirstPrizeOf(const PlayerDataUpdatedData& update);
// The moment at which the day of that date begins in the game.
std::optional<DateTime> DayChangeOn(const std::string& date);

// The analytics ids of an offer's cell; empty for a step that its kind does not report.
struct ElementIds {
  std::string cancel, buy, information;
};
ElementIds ElementIdsOf(const StoreOffer& offer);

// Does nothing for a label that the scene left out.
void WriteTerm(const Ref<Text>& label, const std::string& term);
// The mission checks rest while prizes are shown. They begin again only with the hospital's scene in front: elsewhere a
// mission would end unseen.
void ResumeMissionChecks();
Routine FadeIn(Ref<CanvasGroup> panel);

// An amount behind a small multiplication sign.
std::string Quantity(int amount);
std::string MinutesText(int minutes, bool showSeconds = false);

}  // namespace store

}  // namespace game
