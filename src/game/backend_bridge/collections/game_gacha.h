#pragma once

#include "game/backend_bridge/collections/game_item.h"

namespace game {

NAMED_ENUM(GachaContentType, CURRENCY, ITEM, GACHA, BUNDLE, NONE);

// One thing that a gacha can yield.
class GameGachaContent : public BaseGameData<GachaEntity, PlayerDataUpdatedData> {
 public:
  GachaContentType ContentType() const { return _contentType; }
  int Amount() const { return Data->amount; }
  // Whether the update touched this content's currency or item.
  bool IsIn(const PlayerDataUpdatedData& update) const;

 private:
  void ReadRecord() override;

  GachaContentType _contentType = GachaContentType::NONE;
};

// Gets an opening's update and the content that was won.
using GachaResolveAction = Event<const PlayerDataUpdatedData&, const GameGachaContent&>;

// An item that the backend turns into one of its contents when it is opened.
class GameGacha : public GameItem {
 public:
  const std::vector<std::shared_ptr<GameGachaContent>>& Content() const { return _content; }

  // Each opening gets its own result, in order.
  void Open(Text reason, Text location, Text reasonDetails = {}, const std::vector<PerkItem>& perkItems = {},
            const GachaResolveAction& OnGachaResolve = {});

  using GameItem::Task;
  // Runs the action once, at the next result.
  void Task(const GachaResolveAction& action) { _resolveContentActions.Add(action); }

  // Waits for one result more, or one fewer.
  void StartListening();
  void StopListening();
  void OnGachaContentReceived(const std::string& reason, const PlayerDataUpdatedData& updatedData);

  Event<const GameGachaContent&> OnGachaContent;

 private:
  void ReadRecord() override;

  std::vector<std::shared_ptr<GameGachaContent>> _content;
  GachaResolveAction _resolveContentActions;
  // The action of each opening that has no result yet, oldest first.
  std::vector<GachaResolveAction> _openings;
};

struct PlayerDataUpdatedDataExtensions {
  static constexpr const char* ReasonSeparatorToken = "|";

  // Opens one of every gacha that the update touched.
  static void OpenGachaItems(const PlayerDataUpdatedData& updatedData, std::string_view reason,
                             std::string_view location, std::string_view reasonDetails,
                             const std::vector<PerkItem>& perkItems, const GachaResolveAction& OnGachaResolve);
  // One update with the reasons, items and currencies of both.
  static PlayerDataUpdatedData Concat(const PlayerDataUpdatedData& first, const PlayerDataUpdatedData& second);
};

}  // namespace game
