// The screens that the backend shows by itself: offers, the daily bonus and plain pages.

#include "providers/local/backend/local_backend.h"
#include "providers/local/services/local_platform_store.h"

namespace providers {

using namespace engine;

namespace {

constexpr int64_t kMillisecondsPerHour = kTicksPerHour / kTicksPerMillisecond;
constexpr int64_t kMillisecondsPerDay = kTicksPerDay / kTicksPerMillisecond;
// The gap between two different offers. Before the same offer returns, its own restHours count
// instead.
constexpr int kHoursBetweenOffers = 20;
constexpr int64_t kPeaceAfterDailyBonus = kMillisecondsPerHour / 4;

using Card = BackendScreen::Card;

void AddCards(std::vector<Card>& cards, const Amounts& amounts, bool isExtra = false) {
  for (const auto& [good, amount] : amounts) {
    cards.push_back({isExtra ? "Bonus" : good->displayName, good->icon, amount,
                     isExtra ? Card::Look::Highlighted : Card::Look::Plain});
  }
}

std::string PriceText(const Amount& price) { return fmt::format("{} {}", price.amount, price.good->displayName); }

// Compares first prices only, as BuyBundle charges only the first. If either side has no price
// there is nothing to compare, so the text speaks of the extra.
std::string SaleText(const Sale& sale) {
  const Product& product = *sale.product;
  if (sale.price.empty() || product.price.empty())
    return product.displayName + ", with something extra while the offer lasts.";
  return fmt::format("{} for {} instead of {}.", product.displayName, PriceText(sale.price.front()),
                     PriceText(product.price.front()));
}

}  // namespace

// An offer that rests is one that comes unasked. It also gives way to any other of its kind.
bool LocalBackend::IsResting(const std::string& trigger) {
  // The trigger must be a known splash. RequestSplashScreen looks it up first, and
  // ShowSplashScreen passes only what was announced after that check.
  const int restHours = Content().splashes.At(trigger).restHours;
  if (restHours == 0) return false;
  // One offer at a time: another may be waiting to open, or may have been announced and not yet
  // shown.
  if (_isOfferWaiting || (!_announcedSplash.empty() && _announcedSplash != trigger)) return true;
  for (const auto& [shown, time] : _users.Current().splashShownAt) {
    const Page* other = Content().splashes.Find(shown);
    // Splashes without rest hours neither rest nor make others rest, and those no longer in the
    // content are ignored.
    if (!other || other->restHours == 0) continue;
    // An offer with 48 rest hours that was shown 30 hours ago still rests itself, but no longer
    // holds back a different one, which needs only 20. The absolute value lets a stored time
    // slightly ahead of now count as recent, while one far ahead does not block offers until it is
    // reached.
    if (std::abs(Now() - time) < (shown == trigger ? restHours : kHoursBetweenOffers) * kMillisecondsPerHour)
      return true;
  }
  return false;
}

void LocalBackend::RequestSplashScreen(Arguments arguments) {
  const std::string& trigger = arguments.Text(0);
  const Page* splash = Content().splashes.Find(trigger);
  if (!splash || IsResting(trigger)) return Send("SplashScreenNotAvailable");
  // The game asks as soon as the daily bonus has closed, which would be one greeting too many.
  if (splash->restHours > 0 && std::abs(Now() - _dailyBonusShownAt) < kPeaceAfterDailyBonus)
    return Send("SplashScreenNotAvailable");
  // Only splashes on demand are announced and then wait for ShowSplashScreen. The others open
  // without a further request.
  if (!splash->onDemand) return ShowSplash(trigger);
  _announcedSplash = trigger;
  Send("SplashScreenAvailable");
}

void LocalBackend::ShowSplashScreen(Arguments) {
  // Taking the announcement away makes it good for one showing. The rest is checked again because
  // another offer may have opened in the meantime.
  const std::string trigger = std::exchange(_announcedSplash, "");
  if (trigger.empty() || IsResting(trigger)) return Send("SplashScreenNotAvailable");
  ShowSplash(trigger);
}

void LocalBackend::ShowSplash(const std::string& trigger) {
  const Page& splash = Content().splashes.At(trigger);
  BackendScreen::Contents contents{splash.title, splash.icon, splash.text};
  contents.waitsForQuiet = splash.restHours > 0;
  if (contents.waitsForQuiet) {
    _isOfferWaiting = true;
    // The rest starts when the screen opens, not when it is queued; until then the waiting flag
    // holds other offers back. The trigger is captured by value because the handler runs after
    // this call has returned.
    contents.onOpened.Add(this, [this, trigger] {
      _isOfferWaiting = false;
      _users.Current().splashShownAt.Set(trigger, Now());
      _users.Save(_users.Current());
    });
  }
  if (splash.package) AddCards(contents.cards, splash.package->gives);
  if (const Sale* sale = RunningPromotion(splash.package)) AddCards(contents.cards, sale->extra, true);
  ShowOffer(std::move(contents), splash.package, trigger);
}

void LocalBackend::ShowPromotionScreen(Arguments arguments) {
  const auto sale = std::ranges::find(Content().promotions, arguments.Int(0), &Sale::id);
  if (sale == Content().promotions.end()) return Send("SplashScreenNotAvailable");
  BackendScreen::Contents contents{sale->label, "icons/tag", "This offer has ended."};
  // The sale must be the very one that RunningPromotion picks for the product, so that the screen
  // does not advertise a price that BuyBundle would not charge.
  const bool isRunning = RunningPromotion(sale->product) == &*sale;
  if (isRunning) {
    contents.text = SaleText(*sale) + (sale->isPackage ? "" : "\nFind it in the store.");
    AddCards(contents.cards, sale->product->gives);
    AddCards(contents.cards, sale->extra, true);
  }
  // Only a running package gets a button to buy. For other running sales the text points to the
  // store.
  ShowOffer(std::move(contents), isRunning && sale->isPackage ? sale->product : nullptr, sale->name);
}

void LocalBackend::ShowOffer(BackendScreen::Contents contents, const Product* package, const std::string& campaign) {
  // Added rather than assigned, since ShowSplash may have put a handler of its own there.
  contents.onOpened.Add(this, [this] { Send("SplashScreenOpen"); });
  contents.onClosed = {this, [this] { Send("SplashScreenClosed"); }};
  if (package) {
    const std::string request = Json::Object({{"skuId", package->name}, {"campaignName", campaign}}).Dump();
    const std::string price = LocalPlatformStore::PriceTag(package->name);
    contents.actionLabel = price.empty() ? "Buy" : "Buy for " + price;
    // The button grants nothing by itself; it asks for the purchase with a message. The request is
    // prepared above and captured by value, so it does not depend on the product later.
    contents.onAction = {this, [this, request] { Send("IAPRequestPurchase", request); }};
  }
  _screens.Show(std::move(contents));
}

// Counts calendar days, not spans of 24 hours: a bonus collected late on one day is available
// again early on the next.
int64_t LocalBackend::Today() { return Now() / kMillisecondsPerDay; }

bool LocalBackend::IsDailyBonusAvailable() {
  return !Content().dailyRewards.empty() && _users.Current().dailyBonusDay < Today();
}

// A missed day starts the streak again.
int LocalBackend::DailyBonusStreak() {
  // After a collection on day 100 that made the streak 3, the answer is 3 on days 100 and 101 and
  // 0 from day 102. A negative stored streak counts as 0, because callers use the result to index
  // the rewards.
  const User& user = _users.Current();
  return user.dailyBonusDay >= Today() - 1 ? std::max(user.dailyBonusStreak, 0) : 0;
}

void LocalBackend::RequestDailyBonus(Arguments) {
  Send(IsDailyBonusAvailable() ? "DailyBonusAvailable" : "DailyBonusNotAvailable");
}

void LocalBackend::ShowDailyBonus(Arguments) {
  if (!IsDailyBonusAvailable()) return Send("DailyBonusNotAvailable");
  const std::vector<Amounts>& days = Content().dailyRewards;
  // The rewards repeat once the streak passes their end: with 7 days, a streak of 9 gives index 2,
  // shown between two finished days and "Day 4". The list is not empty here, as the check above
  // has made sure.
  const size_t today = DailyBonusStreak() % days.size();
  BackendScreen::Contents contents{"Daily bonus", "icons/sun", "Come back every day for a better gift."};
  for (size_t day = 0; day < days.size(); ++day) {
    // A day without a reward gets no card but keeps its place in the count. The other cards show
    // only the first good, though collecting gives them all.
    if (days[day].empty()) continue;
    const auto& [good, amount] = days[day].front();
    const Card::Look look = day < today ? Card::Look::Done : day == today ? Card::Look::Highlighted : Card::Look::Plain;
    contents.cards.push_back({day == today ? "Today" : fmt::format("Day {}", day + 1), good->icon, amount, look});
  }
  contents.actionLabel = "Collect";
  // The game's greeting answers the news that there is a bonus; at any other time the player has asked for it.
  contents.waitsForQuiet = _replyInHand == "DailyBonusAvailable";
  // RequestSplashScreen measures its quiet time from here, so resting offers stay away right after
  // the bonus.
  _dailyBonusShownAt = Now();
  contents.onOpened = {this, [this] { Send("DailyBonusOpen"); }};
  contents.onAction = {this, [this] { CollectDailyBonus({}); }};
  contents.onClosed = {this, [this] { Send("DailyBonusClosed"); }};
  _screens.Show(std::move(contents));
}

void LocalBackend::CollectDailyBonus(Arguments) {
  // Checked again, since the bonus may have been collected after the screen was built.
  if (!IsDailyBonusAvailable()) return Send("DailyBonusError", SdkError::DailyBonusServerError);
  // Must be read before the day is set below, because DailyBonusStreak judges by that day.
  const int streak = DailyBonusStreak();
  const Amounts& reward = Content().dailyRewards[streak % Content().dailyRewards.size()];
  _users.Current().dailyBonusStreak = SaturatingAdd(streak, 1);
  _users.Current().dailyBonusDay = Today();
  // Streak and day are already set, so the save within Credit stores them together with the
  // reward.
  Credit(reward, "Daily Bonus From Client");
  Send("DailyBonusReward", ToLines(reward).Dump());
}

void LocalBackend::RequestMoreApps(Arguments) {
  Send(Content().pages.Contains("moreApps") ? "AdAvailable" : "AdNotAvailable", "moreApps");
}

// An unknown name shows nothing and sends no message.
void LocalBackend::ShowPage(std::string_view name) {
  if (const Page* page = Content().pages.Find(name)) _screens.Show({page->title, page->icon, page->text});
}

}  // namespace providers
