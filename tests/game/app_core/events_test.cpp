/*
 * Checks the order and lifetime rules of the event dispatcher, the calendar scheduler, the service
 * registry and the indexed list. The event and scheduler tests share a fixture whose callbacks
 * append a letter each to one string, so a single comparison shows which callbacks ran, how often
 * and in what order. The other two tests need no fixture and build their containers themselves.
 */
#include "game/app_core/events/event_dispatcher.h"
#include "game/app_core/time/calendar_manager.h"
#include "game/app_core/util/indexed_list.h"

namespace game {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

// The fixture doubles as the scheduler's clock. Time counts as unknown while now has its default
// value, so a test starts the clock by setting now.
class EventsTest : public testing::Test, public Tracked, public ITimeSource {
 public:
  void A() { calls += 'a'; }
  void B() { calls += 'b'; }
  void C() { calls += 'c'; }
  bool IsTimeKnown() const override { return now != DateTime(); }
  DateTime GetCurrentTimeUTC() const override { return now; }

  Slots slots;
  std::string calls;
  DateTime now;
  std::shared_ptr<Utilities::EventDispatcher> dispatcher = std::make_shared<Utilities::EventDispatcher>();
};

// Lower numbers run first, and equal ones in order of registration: B at -1, then A and C at 5,
// give "bac". Without A the second dispatch adds "bc".
TEST_F(EventsTest, ListenersRunByPriorityThenByAge) {
  dispatcher->Register("e", {this, &EventsTest::A}, 5);
  dispatcher->Register("e", {this, &EventsTest::B}, -1);
  dispatcher->Register("e", {this, &EventsTest::C}, 5);
  dispatcher->Dispatch("e");
  dispatcher->Unregister("e", {this, &EventsTest::A});
  dispatcher->Dispatch("e");
  EXPECT_EQ(calls, "bacbc");
}

// The nested dispatch already sees the changed list and adds "bc"; its first listener returns at
// once because nested is set. The outer dispatch then goes on with the list it started with: it
// skips A, which was removed, runs B, and leaves out C, which was added meanwhile. Together that
// is "bcb".
TEST_F(EventsTest, AListenerMayChangeTheListAndDispatchAgain) {
  bool nested = false;
  dispatcher->Register("e", {this, [&] {
                               if (std::exchange(nested, true)) return;
                               dispatcher->Unregister("e", {this, &EventsTest::A});
                               dispatcher->Register("e", {this, &EventsTest::C});
                               dispatcher->Dispatch("e");
                             }});
  dispatcher->Register("e", {this, &EventsTest::A});
  dispatcher->Register("e", {this, &EventsTest::B});
  dispatcher->Dispatch("e");
  EXPECT_EQ(calls, "bcb");
}

TEST_F(EventsTest, CompletionWaitsForSlowListenersEvenAfterACancel) {
  // Marks the event as still being handled, which holds back its completion callback until
  // HandleExit.
  dispatcher->Register("e", [](Utilities::Event& event) { event.HandleEnter(); });
  dispatcher->Register("e", [](Utilities::Event& event) { event.Cancel(); });
  dispatcher->Register("e", {this, &EventsTest::A});

  Utilities::Event event("e", {this, &EventsTest::C}, true, false);
  dispatcher->Dispatch(event);
  // Neither A, which comes after the cancel, nor the completion C has run yet.
  EXPECT_EQ(calls, "");
  event.HandleExit();
  EXPECT_EQ(calls, "c");
  // An event dispatched by name alone may not be cancelled, so the second listener's Cancel now
  // throws out of Dispatch.
  EXPECT_THAT([&] { dispatcher->Dispatch("e"); }, ThrowsMessage<std::logic_error>("Event is not cancelable."));
}

TEST_F(EventsTest, ARegistryTakesItsListenersWithIt) {
  // This registry is a temporary that dies at the end of the statement and takes its listener
  // along, so the dispatch below reaches nobody.
  Utilities::EventRegistry(dispatcher).Register("e", {this, [this] { A(); }});
  dispatcher->Dispatch("e");
  EXPECT_EQ(calls, "");

  Utilities::EventRegistry registry(dispatcher);
  registry.Cleanup();
  EXPECT_THAT([&] { registry.Register("e", {this, &EventsTest::A}); }, ThrowsMessage<std::logic_error>("Cleaned up."));
}

TEST_F(EventsTest, TheSchedulerFiresDueTasksEarliestFirstAndNewOnesNextTime) {
  const DateTime noon(2027, 1, 1, 12);
  CalendarScheduler scheduler;
  scheduler.TimeSource = Ref<ITimeSource>::From(this);
  scheduler.Schedule({this, &EventsTest::B}, noon);
  scheduler.Schedule({this, &EventsTest::C}, noon);
  scheduler.Schedule({this,
                      [&] {
                        A();
                        scheduler.Unschedule({this, &EventsTest::C});
                        // Due long ago, yet it has to wait for the next Update, because it was
                        // added while this one runs.
                        scheduler.Schedule({this, &EventsTest::A}, DateTime());
                      }},
                     noon.AddHours(-1));
  scheduler.Schedule({this, &EventsTest::B}, noon.AddSeconds(1));

  // Nothing runs while the time is unknown.
  scheduler.Update();
  EXPECT_EQ(calls, "");
  now = noon;
  scheduler.Update();
  // The task of 11:00 runs first and unschedules C before its turn, which leaves B of the two noon
  // tasks. The B set for one second past noon does not become due in this test.
  EXPECT_EQ(calls, "ab");
  scheduler.Update();
  EXPECT_EQ(calls, "aba");
}

TEST_F(EventsTest, ATaskThatFailsIsReportedAndTheNextStillRuns) {
  CalendarScheduler scheduler;
  scheduler.TimeSource = Ref<ITimeSource>::From(this);
  scheduler.ExceptionLogger = [&](const std::exception& failure) { calls += failure.what(); };
  now = DateTime(2027, 1, 1);
  // Updating from within a task throws "Processing."; the scheduler passes that to ExceptionLogger
  // and goes on to B.
  scheduler.Schedule({this, [&] { scheduler.Update(); }}, now);
  scheduler.Schedule({this, &EventsTest::B}, now);
  scheduler.Update();
  EXPECT_EQ(calls, "Processing.b");
}

struct Tool : Utilities::IService {};
struct Scalpel : Tool {};

TEST(ServiceRegistryTest, ALookupIsRememberedUntilItsServiceGoes) {
  const auto parent = std::make_shared<Utilities::DIContainer>();
  Utilities::DIContainer registry(parent);
  EXPECT_THAT([&] { registry.TryGetAll<Tool>(); },
              ThrowsMessage<std::runtime_error>(HasSubstr("Component is required.")));

  const auto first = std::make_shared<Scalpel>(), second = std::make_shared<Scalpel>(),
             named = std::make_shared<Scalpel>();
  registry.Register(first);
  // Registered in the parent under a name, and found below through the child registry.
  parent->Register(named, "spare", {Utilities::ServiceType::Of<Tool>()});
  EXPECT_EQ(registry.Get<Tool>(), first);
  EXPECT_THAT(registry.TryGetAll<Tool>("spare"), testing::ElementsAre(named));
  // The Get above has tied Tool to first, so a second implementation of Tool collides with it.
  EXPECT_THAT([&] { registry.Register(second, std::vector{Utilities::ServiceType::Of<Tool>()}); },
              ThrowsMessage<std::invalid_argument>(HasSubstr("implementation collision")));
  registry.Unregister(first);
  // The refused service stayed registered all the same: once first is gone, the lookup finds
  // second.
  EXPECT_EQ(registry.Get<Tool>(), second);
}

TEST(IndexedListTest, KeysAndPositionsStayInStep) {
  IndexedList<int> list;
  list.Add("three", 3);
  list.Add("one", 1);
  list.Add("", 9);
  EXPECT_THROW(list.Add("one", 2), std::invalid_argument);
  list.Set("three", 4);
  list.Sort(std::less());
  // Sorting gave 1, 4, 9, so position 0 now belongs to "one", and writing there changes what that
  // key returns.
  list.SetAt(0, 2);
  EXPECT_THAT(list.Items(), testing::ElementsAre(2, 4, 9));
  EXPECT_EQ(list["one"], 2);
  EXPECT_EQ(list.RemoveItem(4), "three");
  // Returns no key and leaves the entry in place, so the Remove below still finds it.
  EXPECT_EQ(list.RemoveItem(9), std::nullopt);
  EXPECT_TRUE(list.Remove(""));
  EXPECT_EQ(list.Count(), 1);
}

}  // namespace
}  // namespace game
