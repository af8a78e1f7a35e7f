/*
 * Runs the button that serves the waiting babies at once for hard currency. Init collects the
 * purchasable bundles in order, and the front one gives the price shown. A press passes the checks
 * in OnBuyoff, then a purchase whose answer arrives in OnPurchased, then TryDoBuyoff, which starts
 * the flight and finishes requests and machines; a free use skips the purchase. A paid use removes
 * the front bundle, and with none left the button turns grey.
 */
#include "game/time_management/level/buyoff.h"

#include "engine/graphics/particle_system.h"
#include "engine/ui/text.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/time_management/effects/flights.h"
#include "game/time_management/effects/particles.h"
#include "game/time_management/pop_ups/hard_currency.h"
#include "game/time_management/requests/time_management_requests.h"
#include "game/time_management/stations/station.h"

namespace game::nursery {

void TMBuyoff::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, priceText, background, icon, starAnchor, tmRequests, machines, buyoffAnimationManager,
         tmVFXParticleManager);
  METHODS(fields, OnBuyoff);
}

void TMBuyoff::Init(const TimeManagementConfig& config, std::shared_ptr<const MissionData> level) {
  currentMission = std::move(level);
  rushesUsed = 0;
  buyOffValid = true;
  // A negative override means that the global number applies; 0 is a real override and allows
  // none.
  maxRushes =
      currentMission->overwriteMaxRushes < 0 ? config.globalSettings.maxRushes : currentMission->overwriteMaxRushes;
  tmVFXParticleManager->SetParticleAtObjectPosition(tmVFXParticleManager->achieveStarVFXPrefab, starAnchor, false,
                                                    false);
  for (int number = 1; number <= maxRushes; ++number) {
    const std::string name = fmt::format("TimeManagement_BuyOff_{}", number);
    // Items() is null in a direct scene, so that test must come first. Stopping at the first gap
    // keeps the numbers unbroken: with 1 and 2 present and 3 missing, the list holds two names.
    if (IsDirectScene() || !GameData::Items()->Exists(name)) {
      GameLog::LogErrorFormat("Max number of buyoffs is grater than buyoff in ZELT Inventory ({0})", number);
      break;
    }
    buyOffList.push_back(name);
  }
  UpdatePrice();
  // Clears the flag after a refusal, since it would otherwise keep OnBuyoff from starting another
  // purchase.
  ListenToRefusals({this, [this] { buyOffPurchaseInProgress = false; }});
}

void TMBuyoff::UpdatePrice() {
  if (freeUse) return SetPrice(0);
  if (buyOffList.empty()) return SetBuyoffNotAvaiable();
  if (const auto bundle = GameData::Bundles()->Item(buyOffList.front())) {
    for (const GameBundlePrice& price : bundle->Prices) {
      if (price.Currency() == HardCurrency()) return SetPrice(price.Value);
    }
  }
  GameLog::LogError("Price for buy of not in hard currency!");
  SetBuyoffNotAvaiable();
}

void TMBuyoff::SetPrice(int gems) {
  buyoffPrice = gems;
  priceText->SetText(std::to_string(gems));
}

bool TMBuyoff::IsDirectScene() { return !GameData::Items(); }

void TMBuyoff::UpdateDirectScenePrice() {
  constexpr int kPriceStep = 50;
  if (rushesUsed >= maxRushes) return SetBuyoffNotAvaiable();
  SetPrice(kPriceStep + kPriceStep * rushesUsed);
}

void TMBuyoff::SetGrey(bool grey) {
  background->grey = icon->grey = priceText->grey = grey;
  starAnchor->hidden = grey;
}

void TMBuyoff::SetBlockClicks(bool value) {
  blockClicks = value;
  // An unavailable button stays grey when the block is lifted.
  if (buyOffValid) SetGrey(value);
}

void TMBuyoff::SetFreeUse() {
  if (!buyOffValid) SetGrey(false);
  freeUse = buyOffValid = true;
  UpdatePrice();
}

void TMBuyoff::SetBuyoffNotAvaiable() {
  buyOffValid = false;
  SetGrey(true);
  priceText->SetText("");
}

bool TMBuyoff::IsBuyOffInProgress() const { return buyoffAnimationManager->animationActive(); }

bool TMBuyoff::CanServe() const {
  return tmRequests->isActive && tmRequests->GetActiveRequestsCount() > 0 && !IsBuyOffInProgress();
}

void TMBuyoff::OnBuyoff() {
  if ((tmRequests->paused && !waitingForBuyoff) || blockClicks) return;
  // A free use needs no balance check; TryDoBuyoff still tests CanServe, so the use isn't spent
  // when there is nobody to serve.
  if (freeUse) return TryDoBuyoff();
  if (!buyOffValid || !CanServe() || buyOffPurchaseInProgress) return;
  if (HardCurrencyBalance() < buyoffPrice) return NotEnoughCurrency();
  Purchase();
}

void TMBuyoff::Purchase() {
  const auto bundle = GameData::Bundles()->Item(buyOffList.front());
  if (!bundle) return;
  buyOffPurchaseInProgress = true;
  bundle->Buy(PlayerDataUpdateReasons::Rush, currentMission->id, Constants::REASON_DETAIL_TIME_MANAGEMENT,
              tmRequests->GenerateUniqueRushID(), nullptr, {this, &TMBuyoff::OnPurchased});
}

void TMBuyoff::OnPurchased() {
  buyOffPurchaseInProgress = false;
  if (CanServe()) return TryDoBuyoff();
  // The last baby left while the answer was on its way: the player keeps what was paid for.
  CountPaidUse();
  // The use is already counted, so TryDoBuyoff doesn't count it again when the free one is spent.
  SetFreeUse();
}

void TMBuyoff::TryDoBuyoff() {
  if (!CanServe()) return;
  waitingForBuyoff = false;
  // The route takes in only incubators that hold a request, so it is planned before the requests
  // are finished.
  buyoffAnimationManager->StartBuyoffRoutine();
  tmRequests->FinishAllRequestsWithRush();
  for (const auto& machine : machines) {
    if (!machine->usedByPlayer && !machine->IsLocked()) machine->InstantFinishWorking();
  }
  if (!freeUse) CountPaidUse();
  freeUse = false;
  // After a paid use the front bundle is the next one, so its price appears, or the button turns
  // grey if none is left.
  UpdatePrice();
  onBuyOff();
}

void TMBuyoff::CountPaidUse() {
  ++rushesUsed;
  if (!buyOffList.empty()) buyOffList.pop_front();
}

}  // namespace game::nursery
