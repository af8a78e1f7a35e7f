/*
 * Checks how described types become JSON and come back, and how OrderedMap and Event behave while
 * they are changed. Card lists its fields once, in Describe, and both ToJson and FromJson work
 * from that list. Writing is exact, reading is lenient, and a value that cannot be read throws a
 * FormatError that tells where it stood.
 */
#include "engine/base/fields.h"

#include "engine/base/log.h"
#include "engine/base/slot.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

// The values are 0, 4, 5 and 20, so names cannot be matched to values by counting.
NAMED_ENUM(Rank, Gold, Silver = 1 << 2, Diamond, Both = Silver | 1 << 4);

struct Card {
  void Describe(Fields& fields) { FIELDS(fields, rank, energy, ticks, note, counts, next); }

  Rank rank = Rank::Gold;
  float energy = 1;
  int64_t ticks = 0;
  std::optional<std::string> note;
  OrderedMap<Rank, int> counts;
  std::shared_ptr<const Card> next;
};

TEST(Fields, WritesExactCompactText) {
  // The ticks lie beyond 2^53, where a double would lose the last digit. An enum is written as its
  // number when it is a value, but by name when it is a key.
  const Card card{Rank::Diamond, 0.1f, 638'000'000'000'000'001, "é\"\n", {{Rank::Both, 2}, {Rank::Gold, 1}}};
  EXPECT_EQ(ToJson(card).Dump(), R"({"rank":5,"energy":0.1,"ticks":638000000000000001,"note":"é\"\n",)"
                                 R"("counts":{"Both":2,"Gold":1},"next":null})");
  EXPECT_EQ(ToJson(FromJson<Card>(Json::Parse(ToJson(card).Dump()))).Dump(), ToJson(card).Dump());
  // Keeps the point, so that the text still shows a floating-point number.
  EXPECT_EQ(Json(2.0f).Dump(), "2.0");
}

TEST(Fields, ReadsLenientlyAndKeepsDefaults) {
  // Names of fields and enum values match in any case, and unknown fields are skipped. The key
  // "20" is the number of Both, and the quoted 3 is read as an int.
  const auto card = FromJson<Card>(Json::Parse(R"({"RANK":"silver","extra":[1],"counts":{"20":"3"},"next":{}})"));
  EXPECT_EQ(card.rank, Rank::Silver);
  EXPECT_EQ(card.energy, 1);
  EXPECT_EQ(card.note, std::nullopt);
  EXPECT_EQ(card.counts.At(Rank::Both), 3);
  EXPECT_NE(card.next, nullptr);
}

TEST(Fields, BadInputNamesItsPlace) {
  EXPECT_THAT([] { FromJson<Card>(Json::Parse(R"({"next":{"rank":"Tin"}})")); },
              ThrowsMessage<FormatError>(HasSubstr("next: rank: \"Tin\" is not a Rank")));
  EXPECT_THAT([] { Json::Parse("{\n\"a\":}"); }, ThrowsMessage<FormatError>(HasSubstr("line 2")));
  // Nesting this deep has to be refused before recursion uses up the stack.
  EXPECT_EQ(Json::TryParse(std::string(100'000, '[')), std::nullopt);
}

TEST(OrderedMap, KeepsOrderAndAddresses) {
  OrderedMap<int, int> map;
  // The address must stay valid while 49 further entries are added and most are removed.
  const int* first = &map.Set(50, 0);
  for (int key = 49; key > 0; --key) map.Set(key, key);
  map.RemoveIf([](int key, int) { return key > 2 && key < 49; });
  // Setting a key that is present changes its value and keeps its place.
  map.Set(49, 7);
  EXPECT_EQ(map.Get(30, -1), -1);
  EXPECT_THAT(map.Keys(), ElementsAre(50, 49, 2, 1));
  EXPECT_EQ(map.Find(50), first);
}

struct Listener : Tracked {
  void Hear(int value) { heard.push_back(value); }
  std::vector<int> heard;
};

TEST(Event, RunsTheHandlersPresentWhenTheRaiseBegan) {
  Slots slots;
  Slot<LogSink>().write = [](LogLevel, std::string_view) {};
  Listener removed, added;
  auto destroyed = std::make_unique<Listener>();
  Event<int> event;
  // Changes the event while it runs. The removed handler still hears 1, the added one begins with
  // 2, and the one whose owner is destroyed is skipped at once. This handler throws at both
  // raises, hence two logged exceptions.
  event.Add(kNoOwner, [&] {
    event.Remove(&removed, &Listener::Hear);
    event.AddUnique(&added, &Listener::Hear);
    destroyed.reset();
    throw std::runtime_error("ends only this handler");
  });
  event.Add(&removed, &Listener::Hear);
  event.Add(destroyed.get(), [] { FAIL() << "Its owner is gone"; });
  event(1);
  event(2);
  EXPECT_THAT(removed.heard, ElementsAre(1));
  EXPECT_THAT(added.heard, ElementsAre(2));
  EXPECT_EQ(Slot<LogSink>().exceptionCount, 2);
}

}  // namespace
}  // namespace engine
