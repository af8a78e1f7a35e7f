#pragma once

#include "engine/base/ordered_map.h"
#include "game/prelude.h"

namespace game {

// The purchases that the backend has yet to answer, so that a second tap cannot pay again. A purchase stops waiting
// when it is answered, when the backend reports an error, or when the request has timed out.
class PendingPurchases : public Tracked {
 public:
  static bool IsWaiting(const std::string& key);
  static void Begin(const std::string& key);
  static void End(const std::string& key);

 private:
  void OnBackendError() { _startTimes.Clear(); }

  OrderedMap<std::string, float> _startTimes;
};

}  // namespace game
