#pragma once

#include "engine/base/date_time.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/profile/records/hospital_records.h"

namespace game {

struct ResearchNodeStatus;

// A game boost that is running, has ended, or is only shown as an offer.
struct GameBoostStatus : ProfileGameBoostStatus {
  // In minutes.
  float localTimeSpan() const;
  float localEffectMultiplier() const;
  DateTime startTimeDt() const;
  DateTime endTime() const;
  TimeSpan timeRemaining() const;
  int64_t timeRemainingSecs() const;
  bool HasStarted() const;
  bool HasExpired() const;
  bool IsValid() const;
  bool IsTempInstance() const;
  std::shared_ptr<ResearchNodeStatus> linkedNode() const;

  RowPtr<GameBoostsDataEntry> boostData;
};

}  // namespace game
