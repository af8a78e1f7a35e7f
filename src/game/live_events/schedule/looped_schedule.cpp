/*
 * Works out which event a moment falls in. While the loop is active, a season that includes today
 * wins; otherwise the loop is walked cycle by cycle from its first day, with events 1 to 3 taking
 * turns. A result whose `applies` is false still names a cycle, but the schedule must not take its
 * dates.
 */
#include "game/live_events/schedule/looped_schedule.h"

#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/remote_config_rows.h"

namespace game {

namespace {

constexpr int kLoopedEvents = 3;
constexpr int kHalloweenEvent = 4;
constexpr int kWinterEvent = 5;
constexpr int kDaysLookedAhead = 100;

std::optional<DateTime> ReadDate(const std::string& text) {
  const auto date = DateTime::Parse(text);
  if (!date) GameLog::LogErrorFormat("The looped event configuration has the unreadable date [{0}]", text);
  return date;
}

}  // namespace

std::optional<LoopedCycle> LoopedCycle::At(const LoopedEventSystemData& loop, DateTime now) {
  const auto firstDay = ReadDate(loop.startDate);
  if (!firstDay) return std::nullopt;
  LoopedCycle cycle{.start = *firstDay, .end = firstDay->AddDays(loop.eventDays)};
  if (!loop.isActive) return cycle;

  const DateTime today = now.Date();
  int daysToSeason = kDaysLookedAhead;
  for (const ConstantEvent& season : loop.constantEvents) {
    const auto start = ReadDate(season.startDate);
    const auto end = ReadDate(season.endDate);
    if (!start || !end || *end < today) continue;
    if (*start <= today) {
      const int number = season.eventVariant == "halloween" ? kHalloweenEvent
                         : season.eventVariant == "winter"  ? kWinterEvent
                                                            : 1;
      return LoopedCycle{number, *start, *end, true};
    }
    daysToSeason = std::min(daysToSeason, (*start - today).Days());
  }

  // With a step of zero or less, the walk below would never get to today.
  if (int64_t{loop.eventDays} + loop.downtimeDays <= 0) {
    GameLog::LogError("The event loop has no length, so it is off");
    return cycle;
  }
  // With 7 event days and 3 of downtime from 1 March, event 1 ends on 8 March and event 2 starts
  // on 11 March. On 9 March the walk stops at event 2, which does not apply yet.
  while (now <= cycle.start || now >= cycle.end) {
    if (today < cycle.start) return cycle;
    cycle.number = cycle.number % kLoopedEvents + 1;
    cycle.start = cycle.start.AddDays(static_cast<double>(loop.eventDays) + loop.downtimeDays);
    cycle.end = cycle.start.AddDays(loop.eventDays);
  }
  // With a season 10 days away, a cycle has to end within 9 days.
  cycle.applies = cycle.end < today.AddDays(daysToSeason);
  return cycle;
}

}  // namespace game
