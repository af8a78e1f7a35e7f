/*
 * Describes the JSON form of the SDK's error, response, reward, permission and merge-conflict
 * records, and interprets their type texts. Types stay stored as received; trimming and ignoring
 * case happen at each comparison.
 */
#include "game/maker_sdk/data/responses.h"

#include "engine/base/text.h"

namespace game {

// Trimming affects the ends only: " MoreApps " matches, while "more apps" gives Unknown.
EnumAdType AdTypeOf(std::string_view text) {
  return EqualsIgnoreCase(Trim(text), "moreapps") ? EnumAdType::MoreApps : EnumAdType::Unknown;
}

void NexaroErrorMessage::Context::Describe(Fields& fields) { FIELDS(fields, methodCalled, reason, data); }

NexaroErrorMessage NexaroErrorMessage::Known(providers::SdkError error) {
  // The error is read from a payload through Describe, so it is filled by the same field names as
  // any other error record.
  return FromJson<NexaroErrorMessage>(providers::ToPayload(error));
}

void NexaroErrorMessage::Describe(Fields& fields) { FIELDS(fields, id, name, message, errorContext); }

bool NexaroResponse::IsOfType(std::string_view lowerCaseType) const {
  // Only the stored type is trimmed, so the text to compare with must come without surrounding
  // spaces.
  return EqualsIgnoreCase(Trim(type), lowerCaseType);
}

void NexaroResponse::Describe(Fields& fields) { FIELDS(fields, name, type, action, message); }

void NotificationRewardData::Describe(Fields& fields) { FIELDS(fields, currencyName, currencyId, reward); }

void PushNotificationRewardResponse::Describe(Fields& fields) {
  // The response's own fields lie beside data in the same object, not nested under a key.
  NexaroResponse::Describe(fields);
  FIELDS(fields, data);
}

void NexaroAdFinishedResponse::Describe(Fields& fields) { FIELDS(fields, type, reason, reward, network); }

void PermissionResponseObject::Describe(Fields& fields) { FIELDS(fields, permission, granted, permanentlyDenied); }

void RewardObject::Describe(Fields& fields) { FIELDS(fields, id, externalId, type, amount); }

void DailyBonusConfig::Describe(Fields& fields) { FIELDS(fields, type); }

void MergeConflictData::MetaData::Describe(Fields& fields) {
  FIELDS(fields, clientTime, timezoneOffset, deviceModel, serverTime, appVersion);
}

void MergeConflictData::Describe(Fields& fields) { FIELDS(fields, playerData, gameState, missionData, metaData); }

}  // namespace game
