/*
 * Passes the SDK's splash-screen and daily-bonus callbacks on to events that the game can
 * subscribe to at any time. The events live in slots, apart from the components, so a subscriber
 * needs neither a component nor a started SDK. Once the SDK initializer reports ready, each
 * component's Attach connects the SDK's callbacks to those events. Requests go the other way,
 * straight to the SDK.
 */
#include "game/backend_bridge/splash/sdk_relays.h"

#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/startup/vorlu_sdk_initializer.h"
#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

struct SplashEvents {
  Event<> closed, error, notAvailable, available, open, openShop;
  Event<const std::string&> data;
};

struct DailyBonusEvents {
  Event<> closed, available, notAvailable, error;
  Event<const std::string&> reward;
};

// Removes this component's earlier handlers first, so attaching again does not deliver an event
// twice. The target is captured by reference and has to outlive the subscription, which the slots'
// events are there to do.
template <class... Args>
void Relay(const Component* relay, Event<Args...>& from, Event<Args...>& to) {
  from.RemoveAll(relay);
  from.Add(relay, [&to](Args... arguments) { to(arguments...); });
}

// The error's details end up in the log only; the game's event carries no arguments. The trace
// text is kept as a pointer, so pass a literal.
void RelayError(const Component* relay, SdkErrorEvent& from, Event<>& to, const char* trace) {
  from.RemoveAll(relay);
  from.Add(relay, [&to, trace](const NexaroErrorMessage& error) {
    GameTrace::Log(trace, error.id, error.message, error.name);
    to();
  });
}

}  // namespace

Event<>& SplashScreen::OnClosed() { return Slot<SplashEvents>().closed; }
Event<>& SplashScreen::OnError() { return Slot<SplashEvents>().error; }
Event<const std::string&>& SplashScreen::OnData() { return Slot<SplashEvents>().data; }
Event<>& SplashScreen::OnNotAvailabe() { return Slot<SplashEvents>().notAvailable; }
Event<>& SplashScreen::OnAvailabe() { return Slot<SplashEvents>().available; }
Event<>& SplashScreen::OnOpen() { return Slot<SplashEvents>().open; }
Event<>& SplashScreen::OnOpenShop() { return Slot<SplashEvents>().openShop; }

void SplashScreen::ShowSplashOnDemand() { Nexaro::Instance()->ShowSplashScreen(); }

Routine SplashScreen::Attach() {
  // An SDK event raised before this wait ends is not passed on, because no handler is attached
  // yet.
  co_await WaitUntil(VorluSDKInitializer::IsReady);
  SplashScreenCallbacks& sdk = Nexaro::Instance()->SplashScreenCallbacks;
  Relay(this, sdk.OnSplashScreenClosed, OnClosed());
  RelayError(this, sdk.OnSplashScreenError, OnError(), "Splash Screen error");
  Relay(this, sdk.OnSplashScreenData, OnData());
  Relay(this, sdk.OnSplashScreenNotAvailable, OnNotAvailabe());
  Relay(this, sdk.OnSplashScreenAvailable, OnAvailabe());
  Relay(this, sdk.OnSplashScreenOpen, OnOpen());
  Relay(this, sdk.OnSplashScreenOpenShop, OnOpenShop());
}

Event<>& DailyBonus::OnClosed() { return Slot<DailyBonusEvents>().closed; }
Event<>& DailyBonus::OnAvailable() { return Slot<DailyBonusEvents>().available; }
Event<>& DailyBonus::OnNotAvailabe() { return Slot<DailyBonusEvents>().notAvailable; }
Event<>& DailyBonus::OnError() { return Slot<DailyBonusEvents>().error; }
Event<const std::string&>& DailyBonus::OnReward() { return Slot<DailyBonusEvents>().reward; }

// Has no result of its own: the answer arrives through the relayed events, so subscribe to them
// before calling.
void DailyBonus::Request() { Nexaro::Instance()->RequestDailyBonus(); }

Routine DailyBonus::Attach() {
  co_await WaitUntil(VorluSDKInitializer::IsReady);
  DailyBonusCallbacks& sdk = Nexaro::Instance()->DailyBonusCallbacks;
  Relay(this, sdk.OnDailyBonusClosed, OnClosed());
  Relay(this, sdk.OnDailyBonusAvailable, OnAvailable());
  Relay(this, sdk.OnDailyBonusNotAvailable, OnNotAvailabe());
  // Daily-bonus errors lose their details here too, so a listener to OnError learns only that the
  // flow failed.
  RelayError(this, sdk.OnDailyBonusError, OnError(), "Daily Bonus error");
  Relay(this, sdk.OnDailyBonusReward, OnReward());
}

}  // namespace game
