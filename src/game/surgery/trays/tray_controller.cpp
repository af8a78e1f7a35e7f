/*
 * Finds the tray layout with exactly as many places as there are pieces and deals the pieces over
 * it in random order. The equal sizes let one index serve both lists.
 */
#include "game/surgery/trays/tray_controller.h"

#include "engine/base/random.h"
#include "game/app_core/util/game_log.h"

namespace game {

void TrayConfiguration::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, TrayPositions);
}

void TrayController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, TrayHighlight, _trayConfigurations);
}

Ref<TrayConfiguration> TrayController::GetProperConfiguration(size_t maxAmount) const {
  for (const auto& layout : _trayConfigurations) {
    if (layout->TrayPositions.size() == maxAmount) return layout;
  }
  return nullptr;
}

void TrayController::RandomizeTransformsInTray(const std::vector<Ref<Object>>& piecesTransforms) {
  const Ref<TrayConfiguration> layout = GetProperConfiguration(piecesTransforms.size());
  // Without a fitting layout the pieces stay where they are.
  if (!layout) {
    GameLog::LogErrorFormat("There is no tray configuration for transform amount: {0}", piecesTransforms.size());
    return;
  }
  // A reference, so the shuffle reorders the layout's own list and the next call starts from that
  // order.
  std::vector<Ref<Object>>& places = layout->TrayPositions;
  const int count = static_cast<int>(places.size());
  // Step i swaps in a place from i or later, so the places already dealt are not touched again and
  // no two pieces share one.
  for (int i = 0; i < count; ++i) std::swap(places[i], places[Slot<Random>().Range(i, count)]);
  for (int i = 0; i < count; ++i) piecesTransforms[i]->SetWorldPosition(places[i]->WorldPosition());
}

}  // namespace game
