/*
 * Walks through a configured list of guided steps by requesting one and letting its close handler
 * request the next.
 */
#include "game/tutorial/steps/vod_odo_chained_behaviour.h"

#include "game/app_core/util/game_log.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

void VodOdoChainedBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _vodOdoesChain, _showOnEnable);
}

void VodOdoChainedBehaviour::OnEnable() {
  if (_showOnEnable) ShowVododoChain();
}

void VodOdoChainedBehaviour::ShowVododoChain(Action onAllChainFinished, Action onEachClose,
                                             std::function<std::any()> customDataGetter) {
  if (_vodOdoesChain.empty()) {
    return GameLog::LogError(
        "No vodOdoes configured for VodOdoChainedBehaviour. Make sure to configure something before calling this "
        "method.");
  }
  // The callbacks are captured by value because the handler runs after this call has returned. The
  // closed step's data is cleared before the next request. With three steps, MoveNext answers
  // true, true and false, so onAllChainFinished runs after the third close.
  const Action onClose(this, [=, this] {
    VodOdoManager::Instance()->CleanCurrentVodOdoData();
    onEachClose();
    const bool hasNext = MoveNext();
    if (!hasNext) return onAllChainFinished();
    ShowVododoChain(onAllChainFinished, onEachClose, customDataGetter);
  });
  VodOdoManager::Instance()->RequestVodOdoDisplay(CurrentVodOdoId(), {}, onClose, {},
                                                  customDataGetter ? customDataGetter() : std::any());
}

// With the list emptied, a later ShowVododoChain logs an error and shows nothing.
void VodOdoChainedBehaviour::Dispose() {
  _vodOdoesChain.clear();
  Reset();
}

}  // namespace game
