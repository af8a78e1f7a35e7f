/*
 * Shows the local and the remote save side by side, so that the player can choose which to keep.
 * The controller takes both sides of the conflict from SocialUserManager, has each summed up from
 * its wallet and inventory, and passes the results to two cards. Each card only writes what it is
 * given; the controller decides whether amounts are shown and which card is marked as the latest.
 */
#include "game/profile/cross_device/cross_device_warning_pop_up.h"

#include "engine/assets/localization.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/ui/widgets.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/maker_sdk/data/responses.h"
#include "game/services/social/social_user_manager.h"

namespace game {
namespace {

// What the names of staff items contain: "Nurse_", "Plastic_Surgeon_" and so on.
std::vector<std::string> StaffNamePrefixes() {
  std::vector<std::string> prefixes;
  for (const StaffCategory category : EnumValues<StaffCategory>()) {
    if (category == StaffCategory::NONE) continue;
    std::string& prefix = prefixes.emplace_back();
    // Keeps the first letter of each word and lowers the rest, so PLASTIC_SURGEON would become
    // "Plastic_Surgeon_". The closing underscore is part of what must match.
    for (const std::string& word : Split(EnumName(category), '_')) prefix += word[0] + ToLower(word.substr(1)) + "_";
  }
  // Added by hand, next to the prefixes built from StaffCategory.
  prefixes.push_back("Alcalde_");
  return prefixes;
}

// Gives -1 when the wallet has no such currency, which keeps that apart from a real balance of 0.
int BalanceOf(const Wallet& wallet, CurrencyTypes type) {
  const auto currency = std::ranges::find(wallet.Currencies, EnumName(type), &PlayerCurrency::name);
  return currency == wallet.Currencies.end() ? -1 : currency->currentBalance;
}

}  // namespace

CrossDeviceWarningPopUpModel::CrossDeviceWarningPopUpModel() : PopUpModel(PopUpSceneIndex::CrossDeviceSyncPopUp) {
  titleTextKey = "CrossDevice/Choice_Title";
  descriptionTextKey = "CrossDevice/Choice_Description";
  // Accepting stands for the local save and denying for the remote one, so the texts and the
  // handling of the two buttons must change together.
  buttonAcceptTextKey = "CrossDevice/Keep_Local";
  buttonDeniedTextKey = "CrossDevice/Keep_Remote";
}

CrossDeviceSaveCard::Summary CrossDeviceSaveCard::Summary::Of(const MergeConflictData& side) {
  const Wallet& wallet = side.playerData.Wallet;
  Summary summary{.hardCurrency = BalanceOf(wallet, CurrencyTypes::HardCurrency),
                  .softCurrency = BalanceOf(wallet, CurrencyTypes::SoftCurrency),
                  .reputation = BalanceOf(wallet, CurrencyTypes::Reputation)};
  const auto prefixes = StaffNamePrefixes();
  for (const PlayerItem& item : side.playerData.Inventory.Items) {
    // An item adds 1 at most, even if its name contains several prefixes.
    summary.staffOwned +=
        std::ranges::any_of(prefixes, [&](const auto& prefix) { return Contains(item.name, prefix); });
  }
  return summary;
}

void CrossDeviceSaveCard::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _titleBackground, _background, _gameInfoPanel, _dateHighlight);
  OPTIONAL_FIELDS(fields, _dateText, _deviceText, _hardCurrencyText, _softCurrencyText, _staffText, _reputationText);
}

// Switches the highlight off, so MarkAsLatest has to be called after this. The save's time arrives
// in Unix milliseconds and is shown in the device's local time.
void CrossDeviceSaveCard::ShowOrigin(const MergeConflictData& side) {
  const DateTime saved = DateTime::FromUnixMilliseconds(side.metaData.clientTime).ToLocalTime();
  WriteLabel(_dateText, saved.ToString("yyyy-MM-dd hh:mm"));
  WriteLabel(_deviceText, side.metaData.deviceModel);
  _dateHighlight->SetActive(false);
}

void CrossDeviceSaveCard::ShowAmounts(const Summary& summary) {
  // The two currencies are grouped in the way of the player's language, while staff and reputation
  // are written as plain numbers.
  const Culture culture = Culture::FromName(Translate(Localization::Constants().CurrencyLocalizationFormat));
  WriteLabel(_hardCurrencyText, FormatNumber(summary.hardCurrency, "#,##0", culture));
  WriteLabel(_softCurrencyText, FormatNumber(summary.softCurrency, "#,##0", culture));
  WriteLabel(_staffText, std::to_string(summary.staffOwned));
  WriteLabel(_reputationText, std::to_string(summary.reputation));
}

void CrossDeviceSaveCard::HideAmounts() { _gameInfoPanel->SetActive(false); }

void CrossDeviceSaveCard::MarkAsLatest(Color titleColor, Color backgroundColor) {
  _dateHighlight->SetActive(true);
  _titleBackground->color = titleColor;
  _background->color = backgroundColor;
}

void CrossDeviceWarningPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _lastestSaveTitleColor, _latestSaveBackgroundColor, _local, _remote);
}

void CrossDeviceWarningPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  PopUpController::Init(std::move(model));
  const auto accounts = SocialUserManager::Instance();
  // Without an active merge and both of its sides there is nothing to compare, and the cards are
  // left as they are.
  if (!accounts || !accounts->MergeActive || !accounts->LocalMergeData || !accounts->RemoteMergeData) return;
  const MergeConflictData& local = *accounts->LocalMergeData;
  const MergeConflictData& remote = *accounts->RemoteMergeData;

  const auto localSummary = CrossDeviceSaveCard::Summary::Of(local);
  const auto remoteSummary = CrossDeviceSaveCard::Summary::Of(remote);
  // The amounts are hidden only if both sides are all zero; if one has something to show, both
  // cards show theirs for comparison.
  if (localSummary.IsAllZero() && remoteSummary.IsAllZero()) {
    _local->HideAmounts();
    _remote->HideAmounts();
  } else {
    _local->ShowAmounts(localSummary);
    _remote->ShowAmounts(remoteSummary);
  }

  _local->ShowOrigin(local);
  _remote->ShowOrigin(remote);
  // Local is the latest only when strictly newer: 2000 against a remote 1000 marks local, while
  // equal times mark remote.
  const auto& latest = remote.metaData.clientTime < local.metaData.clientTime ? _local : _remote;
  latest->MarkAsLatest(_lastestSaveTitleColor, _latestSaveBackgroundColor);
}

}  // namespace game
