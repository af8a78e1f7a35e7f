/*
 * Turns a gacha opening into the content that it yielded. Open queues the caller's action and asks
 * the SDK to open the gacha; the result arrives through the SDK's OnPlayerDataUpdated event, where
 * OnGachaContentReceived compares the update with the contents and hands the match to the oldest
 * queued action. The queue also governs the subscription: the gacha stays hooked to the event just
 * while openings are waiting. Two helpers open the gachas found in an update and join two updates.
 */
#include "game/backend_bridge/collections/game_gacha.h"

#include "game/backend_bridge/collections/game_data.h"
#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

auto& PlayerDataUpdated() { return Nexaro::Instance()->UserDataCallbacks.OnPlayerDataUpdated; }

}  // namespace

void GameGachaContent::ReadRecord() {
  _id = Data->id;
  _contentType = EnumFromName<GachaContentType>(Data->type).value_or(GachaContentType::NONE);
}

bool GameGachaContent::IsIn(const PlayerDataUpdatedData& update) const {
  // Ids are compared within the content's own kind, so currency 7 does not match item 7. The kinds
  // GACHA, BUNDLE and NONE match no update.
  return (_contentType == GachaContentType::CURRENCY && Holds(update.currencies, _id, &PlayerCurrency::id)) ||
         (_contentType == GachaContentType::ITEM && Holds(update.items, _id, &PlayerItem::id));
}

void GameGacha::ReadRecord() {
  GameItem::ReadRecord();
  // Waiting actions belong to the previous record and are dropped without being run; emptying the
  // queue through StopListening also unhooks the event.
  _resolveContentActions.Clear();
  while (!_openings.empty()) StopListening();
  _content.clear();
  for (const GachaEntity& entity : Data->entities) {
    if (!EnumFromName<GachaContentType>(entity.type)) {
      GameLog::LogErrorFormat("[BACKEND] Gacha {0} has a content of unknown kind {1}", _name, entity.type);
      continue;
    }
    _content.push_back(std::make_shared<GameGachaContent>());
    // The pointer refers to the entity but shares ownership of the whole record, so a wrapper that
    // holds it keeps the record alive.
    _content.back()->Wrap({Data, &entity});
  }
}

void GameGacha::Open(Text reason, Text location, Text reasonDetails, const std::vector<PerkItem>& perkItems,
                     const GachaResolveAction& OnGachaResolve) {
  // Listening comes first, so that a result arriving during the OpenGacha call already finds its
  // action in the queue.
  StartListening();
  _openings.back() = OnGachaResolve;
  Nexaro::Instance()->OpenGacha(_id, reason, location, reasonDetails, perkItems);
}

void GameGacha::StartListening() {
  if (_openings.empty()) PlayerDataUpdated().Add(this, &GameGacha::OnGachaContentReceived);
  _openings.emplace_back();
}

void GameGacha::StopListening() {
  if (_openings.empty()) return;
  _openings.erase(_openings.begin());
  if (_openings.empty()) PlayerDataUpdated().Remove(this, &GameGacha::OnGachaContentReceived);
}

void GameGacha::OnGachaContentReceived(const std::string& reason, const PlayerDataUpdatedData& updatedData) {
  if (updatedData.gachaId != _id) return;
  std::shared_ptr<GameGachaContent> won;
  for (const auto& content : _content) {
    if (content->IsIn(updatedData)) won = content;
  }
  if (!won) {
    return GameTrace::Log("[BACKEND] Couldn't find expected gacha in PlayerDataUpdatedData", reason, updatedData,
                          _name);
  }
  GameTrace::Log("[BACKEND] Expected gacha found in PlayerDataUpdatedData", reason, updatedData, _name);
  // Taking the tasks out before running them makes them run once; a task added by one of the
  // actions waits for the next result. The front action is copied before StopListening erases it.
  GachaResolveAction actions = std::exchange(_resolveContentActions, {});
  if (!_openings.empty()) actions.Add(_openings.front());
  StopListening();
  OnGachaContent(*won);
  actions(updatedData, *won);
}

void PlayerDataUpdatedDataExtensions::OpenGachaItems(const PlayerDataUpdatedData& updatedData, std::string_view reason,
                                                     std::string_view location, std::string_view reasonDetails,
                                                     const std::vector<PerkItem>& perkItems,
                                                     const GachaResolveAction& OnGachaResolve) {
  for (const PlayerItem& item : updatedData.items) {
    if (!item.isGacha) continue;
    if (const auto gacha = GameData::Gachas()->Item(item.id))
      gacha->Open(reason, location, reasonDetails, perkItems, OnGachaResolve);
  }
}

PlayerDataUpdatedData PlayerDataUpdatedDataExtensions::Concat(const PlayerDataUpdatedData& first,
                                                              const PlayerDataUpdatedData& second) {
  // Reasons "a" and "b" become "a|b". Entries with the same id are not merged, so both stay in the
  // lists.
  PlayerDataUpdatedData both{.reason = first.reason + ReasonSeparatorToken + second.reason,
                             .items = first.items,
                             .currencies = first.currencies};
  both.items.insert(both.items.end(), second.items.begin(), second.items.end());
  both.currencies.insert(both.currencies.end(), second.currencies.begin(), second.currencies.end());
  return both;
}

}  // namespace game
