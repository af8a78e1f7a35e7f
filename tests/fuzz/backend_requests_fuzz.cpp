// Sends the embedded backend any sequence of changes. Each must get one reply, whose deltas must account for every
// balance, and no balance may fall below 0.

#include <fuzzer/FuzzedDataProvider.h>

#include "engine/base/random.h"
#include "engine/base/slot.h"
#include "providers/local/backend/local_backend.h"

namespace {

using namespace engine;

// All ids here are 1 or 2, so of the ids 0 to 3 that the fuzzer picks, 0 and 3 name nothing.
// Buying Change twice gives 4000000000 Cash, more than a signed 32-bit integer holds.
constexpr const char* kContent = R"({
  "currencies": {"Cash": {"id": 1, "initialValue": 100}, "Gems": {"id": 2, "limit": 50}},
  "items": {"Tea": {"id": 1, "limit": 3}},
  "gachas": {"Box": {"id": 2, "draws": [["Tea", 2, 1], ["Gems", 30, 2]]}},
  "bundles": {"Crate": {"id": 1, "price": {"Cash": 60}, "gives": {"Box": 1}},
              "Change": {"id": 2, "price": {"Gems": 5}, "gives": {"Cash": 2000000000, "Gems": 1}}}
})";

constexpr const char* kChanges[] = {"addCurrencyToWallet", "subtractCurrencyFromWallet",
                                    "addItemToInventory",  "subtractItemFromInventory",
                                    "buyBundle",           "openGacha"};

// Gives either raw text, which may not even parse, or a well-formed list with one line. That line
// carries its id under two names and its value under three, so it fits whichever list name is
// picked.
std::string PerksFrom(FuzzedDataProvider& input) {
  if (input.ConsumeBool()) return input.ConsumeRandomLengthString(64);
  const int id = input.ConsumeIntegralInRange(0, 3);
  const int value = input.ConsumeIntegral<int>();
  const Json line = Json::Object({{"id", id},
                                  {"currencyId", id},
                                  {"type", input.ConsumeBool() ? "CURRENCY" : "ITEM"},
                                  {"discountValue", value},
                                  {"additionValue", value},
                                  {"weight", value}});
  return Json::Array({Json::Object({{input.PickValueInArray({"priceReductions", "additions", "gachaWeights"}),
                                     Json::Array({line})}})})
      .Dump();
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  FuzzedDataProvider input(data, size);
  Slots slots;
  // The seed depends on the input alone, so running an input again repeats its draws.
  Slot<Random>().Seed(size);
  providers::LocalBackend backend(Json::Parse(kContent));
  // The balances as a client would know them from the replies: the starting values from kContent
  // plus the deltas told since. They are 64 bits wide, so the sum itself does not overflow at 32
  // bits.
  OrderedMap<std::string, int64_t> told = {{"Cash", 100}, {"Gems", 0}, {"Tea", 0}, {"Box", 0}};
  // Ends because PerksFrom takes at least one byte in each pass. If the input runs out within a
  // pass, the remaining picks fall back to default values.
  while (input.remaining_bytes() > 0) {
    const std::string perks = PerksFrom(input);
    // A braced list is evaluated from left to right, so the id is taken from the input before the
    // amount.
    const Json arguments[] = {input.ConsumeIntegralInRange(0, 3), input.ConsumeIntegral<int>(), "", "", perks, perks};
    backend.Call(input.PickValueInArray(kChanges), arguments);

    const auto replies = backend.TakeReplies();
    if (replies.size() != 1) std::abort();
    const Json reply = Json::Parse(replies.front().payload);
    for (const char* list : {"currencies", "items"}) {
      for (const Json& line : reply[list].Items()) told.At(line["name"].Text()) += line["delta"].AsInt();
    }
    // Compared after each call, so the run stops at the first change whose reply and stored
    // balance disagree.
    for (const auto& [good, balance] : told) {
      if (balance < 0 || balance != backend.BalanceOf(good)) std::abort();
    }
  }
  return 0;
}
