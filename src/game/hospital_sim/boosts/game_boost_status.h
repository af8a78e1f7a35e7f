#pragma once

#include "engine/base/date_time.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/profile/records/hospital_records.h"

namespace game {

class LeveledGameBoost;
struct ResearchNodeStatus;

// A game boost that is running, has ended, or is only shown as an offer.
struct GameBoostStatus : ProfileGameBoostStatus {
  // The start time of a placeholder.
  static constexpr int64_t kNotStarted = kMaxInt64;

  explicit GameBoostStatus(const ProfileGameBoostStatus& saved);
  // A boost that starts now.
  GameBoostStatus(std::string id, int treeLevel);

  void InitializeLevelCalculator();
  // In minutes.
  float localTimeSpan() const;
  float localEffectMultiplier() const;
  DateTime startTimeDt() const;
  DateTime endTime() const;
  int64_t endTimeTs() const { return endTime().ToFileTimeUtc(); }
  TimeSpan timeRemaining() const;
  int64_t timeRemainingSecs() const;
  bool HasStarted() const;
  bool HasExpired() const;
  bool IsValid() const { return !boostId.empty() && HasStarted() && !HasExpired(); }
  bool IsTempInstance() const { return startTime == kNotStarted; }
  bool IsOfType(GameBoostType type) const;
  std::shared_ptr<ResearchNodeStatus> linkedNode() const;
  void SetLinkedNode(const std::shared_ptr<ResearchNodeStatus>& node);

  // Null for an id without a design row; such a boost has no duration and no effect.
  RowPtr<GameBoostsDataEntry> boostData;
  std::shared_ptr<LeveledGameBoost> byLevelDataCalculator;

 private:
  bool FetchBoostData();
};

}  // namespace game
