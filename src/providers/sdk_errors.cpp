/*
 * Turns an SdkError into the text and the JSON that a reply carries. MessageOf looks the error up
 * in kMessages, and ToPayload joins that text with the error's number and name. The table is
 * constant and neither function keeps state, so the order of calls does not matter.
 */
#include "providers/sdk_errors.h"

namespace providers {
namespace {

// Each row names its enumerator because the numbers have gaps, so a row's position cannot stand
// for them: PlayerDataServerError is in the 22nd row but has number 23. The rows may stand in any
// order, but an enumerator added to SdkError needs a row here, or MessageOf finds no text for it.
constexpr std::pair<SdkError, std::string_view> kMessages[] = {
    {SdkError::LoadFailed, "Data container is empty!"},
    {SdkError::ItemNotFound, "Item does not exist!"},
    {SdkError::CurrencyNotFound, "Currency does not exist!"},
    {SdkError::BundleNotFound, "Bundle does not exist!"},
    {SdkError::WalletNotFound, "No wallet data stored!"},
    {SdkError::InventoryNotFound, "No inventory data stored!"},
    {SdkError::NotEnoughCurrency, "Not enough balance for currency!"},
    {SdkError::ItemAmountToLow, "Could not remove item as amount is too low!"},
    {SdkError::CurrencyOperation, "Error updating wallet!"},
    {SdkError::ItemOperation, "Error updating item to player inventory!"},
    {SdkError::BundleOperation, "Error adding bundle to player inventory!"},
    {SdkError::UserIdMissing,
     "Error adding public game state data! A custom user id must be set in order to save public game state data"},
    {SdkError::OtherUsersGameStateError, "Error when loading provided user id's game states from the server"},
    {SdkError::DailyBonusServerError, "Error processing the reward from daily bonus"},
    {SdkError::DailyBonusLoadError, "Error loading the daily bonus page"},
    {SdkError::SplashScreenLoadError, "Error loading the splash screen"},
    {SdkError::ImageLoadFailedError, "Error loading image"},
    {SdkError::RewardServerError, ""},
    {SdkError::ConfigServerError, "Error retrieving config"},
    {SdkError::GameDataServerError, "Error retrieving game data"},
    {SdkError::GameStateServerError, "Error communicating with the server for game state"},
    {SdkError::PlayerDataServerError, "Error retrieving player data from the server"},
    {SdkError::ServerTimeRequestError, "Error retrieving server time"},
    {SdkError::GachaNotFound, "Gacha does not exist!"},
    {SdkError::GachaOperation, "Error opening gacha!"},
    {SdkError::NotEnoughGachaBoxes, "Not enough gacha boxes in the inventory!"},
    {SdkError::InvalidVorluTokenError, "Vorlu Token is invalid! Please login again!"},
    {SdkError::RequriesLoginError, "Event requires user login!"},
    {SdkError::InvalidSocialTokenError, "The provided social token could not be verified with the backend"},
    {SdkError::UserAlreadyLinkedError, "User already has a social provider account"},
    {SdkError::SocialIdAlreadyLinkedError, "The social id is already linked to another user!"},
    {SdkError::SocialLoginServerError, "Error communicating with the server!"},
    {SdkError::UserDataServerError, "Error retrieving user data from server (gameState and playerData)!"},
    {SdkError::ConfigResetError,
     "Error while resetting game config. This may be caused by loss of internet connection."},
    {SdkError::GameDataResetError,
     "Error while resetting game data. This may be caused by loss of internet connection."},
    {SdkError::UserDataResetError,
     "Error while resetting user data. This may be caused by loss of internet connection."},
    {SdkError::UniqueItemAdd,
     "Unable to add unique item to inventory because an item with the same unique id is present. Use Update or Remove "
     "methods first before trying again."},
    {SdkError::MissionConfigurationServerError, "Error retrieving mission configuration."},
    {SdkError::ContainerOperation, "Error updating container progress information!"},
    {SdkError::MissionOperation, "Error updating mission progress information."},
    {SdkError::TransactionOperation, "Error performing transaction."},
    {SdkError::OperationTooFrequent,
     "Operation triggered to frequently. Please reduce the amount of calls done for this operation: "},
};

}  // namespace

// The view points at a string literal, so it stays valid for the whole run and the caller need not
// copy it.
std::string_view MessageOf(SdkError error) {
  for (const auto& [known, message] : kMessages) {
    if (known == error) return message;
  }
  // Reached when no row matches, for instance for a number without an enumerator, such as 22, that
  // was cast to SdkError. The caller gets an empty view and no exception.
  return {};
}

engine::Json ToPayload(SdkError error) {
  // NotEnoughCurrency becomes id 7, name "NotEnoughCurrency" and message "Not enough balance for
  // currency!". The name is taken from the enumerator itself, so renaming one, even to mend its
  // spelling, changes what a receiver reads.
  return engine::Json::Object(
      {{"id", static_cast<int>(error)}, {"name", engine::EnumName(error)}, {"message", MessageOf(error)}});
}

}  // namespace providers
