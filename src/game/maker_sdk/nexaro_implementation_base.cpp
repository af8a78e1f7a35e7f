/*
 * Turns typed SDK requests into named native calls with JSON arguments, and the text answers back
 * into typed values. Everything goes through the virtual Call, which the platform class
 * implements. Arguments are matched by position, so their order and the nulls that hold a place
 * are part of the contract with the native side. Records, lists and maps travel as JSON text
 * inside a string argument. Missing or unreadable answers become nullopt or a default instead of
 * an exception.
 */
#include "game/maker_sdk/nexaro_implementation_base.h"

#include "engine/base/text.h"
#include "game/maker_sdk/json_helper.h"
#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

// Lets the native side tell "none" from a text while the argument keeps its place.
Json NullIfEmpty(std::string_view text) { return text.empty() ? Json() : Json(text); }

// The result is a string, so a record passed to Call arrives as text to be parsed again, not as a
// nested object.
template <class Value>
std::string TextOf(const Value& value) {
  return JsonHelper::getJSONFromObject(value);
}

template <class Record>
std::optional<Record> ReadAnswer(const std::string& text) {
  // An empty answer is an ordinary case and is not logged; only text that fails to parse or fit
  // the record is.
  if (text.empty()) return std::nullopt;
  try {
    return JsonHelper::getObjectFromJson<Record>(text);
  } catch (const FormatError& error) {
    LogError(fmt::format("[Nexaro] Unreadable {}: {}", TypeName(typeid(Record)), error.what()));
    return std::nullopt;
  }
}

}  // namespace

NexaroImplementationBase::~NexaroImplementationBase() = default;

void NexaroImplementationBase::NexaroInit(bool withPrivacyPolicy, bool coppaEnabled,
                                          const std::optional<TextMap>& externalIds) {
  // The ids are left out entirely when absent, so "init" is called with either two or three
  // arguments.
  if (externalIds) {
    Call("init", {withPrivacyPolicy, coppaEnabled, TextOf(*externalIds)});
  } else {
    Call("init", {withPrivacyPolicy, coppaEnabled});
  }
  // Registration follows "init" and is skipped while no receiver is known; HasReceiver only looks
  // and does not make one.
  if (Nexaro::HasReceiver()) RegisterDevice();
}

// A missing or non-numeric answer gives 0, which cannot be told from a real 0.
int NexaroImplementationBase::GetPrivValue() { return ParseInt(Call("getPrivValue")).value_or(0); }

void NexaroImplementationBase::SendCustomEventInternal(Text eventName, Json eventParams) {
  if (eventName == "updatePlayerData") {
    for (const Text key : {"inventory", "wallet"}) {
      // These two objects are sent as strings with their quotes already escaped. A wallet {"a":1}
      // becomes the text {\"a\":1}, and the Dump below escapes that once more, so one level of
      // escapes remains after the event is parsed. Values that are not objects stay as they are.
      if (eventParams[key].IsObject()) eventParams.Set(key, Replace(eventParams[key].Dump(), "\"", "\\\""));
    }
  }
  // Absent parameters go as a JSON null, not as the text "null".
  Call("trackEvent", {eventName, eventParams.IsNull() ? Json() : Json(eventParams.Dump())});
}

// The shared path of the four wallet and inventory changes, which keeps their argument order
// identical. The id is a currency's or an item's depending on the method, and the amount's sign is
// not altered. Reason and location are sent even if empty; only the details and transaction id
// turn into null.
void NexaroImplementationBase::ChangeBalance(Text method, int id, int amount, Text reason, Text location,
                                             Text reasonDetails, Text transactionId, CallbackId customCallbackId) {
  Call(method, {id, amount, reason, location, NullIfEmpty(reasonDetails), NullIfEmpty(transactionId),
                ToJson(customCallbackId)});
}

void NexaroImplementationBase::AddCurrencyToWallet(int currencyId, int amount, Text reason, Text location,
                                                   Text reasonDetails, Text transactionId,
                                                   CallbackId customCallbackId) {
  ChangeBalance("addCurrencyToWallet", currencyId, amount, reason, location, reasonDetails, transactionId,
                customCallbackId);
}

void NexaroImplementationBase::SubtractCurrencyFromWallet(int currencyId, int amount, Text reason, Text location,
                                                          Text reasonDetails, Text transactionId,
                                                          CallbackId customCallbackId) {
  ChangeBalance("subtractCurrencyFromWallet", currencyId, amount, reason, location, reasonDetails, transactionId,
                customCallbackId);
}

void NexaroImplementationBase::AddItemToInventory(int itemId, int amount, Text reason, Text location,
                                                  Text reasonDetails, Text transactionId, CallbackId customCallbackId) {
  ChangeBalance("addItemToInventory", itemId, amount, reason, location, reasonDetails, transactionId, customCallbackId);
}

void NexaroImplementationBase::SubtractItemFromInventory(int itemId, int amount, Text reason, Text location,
                                                         Text reasonDetails, Text transactionId,
                                                         CallbackId customCallbackId) {
  ChangeBalance("subtractItemFromInventory", itemId, amount, reason, location, reasonDetails, transactionId,
                customCallbackId);
}

void NexaroImplementationBase::BuyBundle(int bundleId, Text reason, Text location, Text reasonDetails,
                                         Text transactionId, const std::vector<PerkItem>& perkItems,
                                         CallbackId customCallbackId) {
  // The perks come sixth, between transaction id and callback id. An empty list is still sent as a
  // list, not as null.
  Call("buyBundle", {bundleId, reason, location, NullIfEmpty(reasonDetails), NullIfEmpty(transactionId),
                     TextOf(perkItems), ToJson(customCallbackId)});
}

// There is no transaction id here, so the perks are the fifth argument and the callback id the
// sixth, one place earlier than in BuyBundle.
void NexaroImplementationBase::OpenGacha(int gachaId, Text reason, Text location, Text reasonDetails,
                                         const std::vector<PerkItem>& perkItems, CallbackId customCallbackId) {
  Call("openGacha",
       {gachaId, reason, location, NullIfEmpty(reasonDetails), TextOf(perkItems), ToJson(customCallbackId)});
}

// Nullopt covers both no answer and an unreadable one, so check the result before handing it to
// AddUniquePlayerItemToInventory.
std::optional<UniquePlayerItem> NexaroImplementationBase::CreateUniquePlayerItem(int itemId, Text uniqueId) {
  return ReadAnswer<UniquePlayerItem>(Call("createUniqueItem", {itemId, uniqueId}));
}

void NexaroImplementationBase::AddUniquePlayerItemToInventory(const UniquePlayerItem& item, Text reason,
                                                              Text location) {
  // The whole item is sent, not just its uniqueId; updating and removing do the same.
  Call("addUniqueItemToInventory", {TextOf(item), reason, location});
}

void NexaroImplementationBase::UpdateUniquePlayerItemFromInventory(const UniquePlayerItem& item, Text reason,
                                                                   Text location) {
  Call("updateUniqueItemFromInventory", {TextOf(item), reason, location});
}

void NexaroImplementationBase::RemoveUniquePlayerItemFromInventory(const UniquePlayerItem& item, Text reason,
                                                                   Text location) {
  Call("removeUniqueItemFromInventory", {TextOf(item), reason, location});
}

void NexaroImplementationBase::UserLogin(Text socialId, Text socialProvider, Text socialToken,
                                         const std::optional<TextMap>& socialValidationData) {
  // Absent validation data becomes null and holds the fourth place, whereas NexaroInit drops its
  // absent ids.
  Call("userLogin",
       {socialId, socialProvider, socialToken, socialValidationData ? Json(TextOf(*socialValidationData)) : Json()});
}

// Without a readable answer the player counts as logged out.
bool NexaroImplementationBase::IsLoggedIn() { return ParseBool(Call("isLoggedIn")).value_or(false); }

void NexaroImplementationBase::ShowDailyBonus() {
  // The comparison is exact and case-sensitive. Any other type, including the default one after a
  // missing or unreadable answer, leads to the native display.
  if (GetDailyBonusConfig().type == "assetBundle") {
    DailyBonusHelper();
  } else {
    ShowDailyBonusNative();
  }
}

DailyBonusConfig NexaroImplementationBase::GetDailyBonusConfig() {
  return ReadAnswer<DailyBonusConfig>(Call("getDailyBonusConfig")).value_or(DailyBonusConfig());
}

void NexaroImplementationBase::ShowHelpCenterWebview(Text url, const std::vector<std::string>& tags) {
  Call("showZendeskWebViewHelpCenter", {url, TextOf(tags)});
}

// Takes its arguments by position, the overload below by name, and each has its own native method.
// The fallback is handed over, not applied here, so a call without an answer gives an empty text.
std::string NexaroImplementationBase::GetLocalization(Text key, Text fallback,
                                                      const std::vector<std::string>& arguments) {
  return Call("getLocalizationArgs", {key, fallback, TextOf(arguments)});
}

std::string NexaroImplementationBase::GetLocalization(Text key, Text fallback, const TextMap& arguments) {
  return Call("getLocalizationMap", {key, fallback, TextOf(arguments)});
}

bool NexaroImplementationBase::GetRemoteConfigBoolean(Text key, Text space) {
  // A missing or unreadable setting looks the same as one set to false; the numeric getters
  // likewise give 0.
  return ParseBool(Call("getRemoteConfigBoolean", {key, space})).value_or(false);
}

double NexaroImplementationBase::GetRemoteConfigDouble(Text key, Text space) {
  return ParseDouble(Call("getRemoteConfigDouble", {key, space})).value_or(0);
}

int64_t NexaroImplementationBase::GetRemoteConfigLong(Text key, Text space) {
  // Parsing as a 64-bit integer keeps whole numbers above 2^53 exact, which a double could not.
  return ParseInt64(Call("getRemoteConfigLong", {key, space})).value_or(0);
}

}  // namespace game
