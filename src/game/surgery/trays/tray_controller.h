#pragma once

#include "game/prelude.h"

namespace game {

// The places of one layout of a wound's tray.
class TrayConfiguration : public Component {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<Object>> TrayPositions;
};

// The tray of the wounds, with a layout for each number of pieces.
class TrayController : public Component {
 public:
  void Describe(Fields& fields) override;

  // Shuffles the pieces over the layout of their number.
  void RandomizeTransformsInTray(const std::vector<Ref<Object>>& piecesTransforms);
  // The first layout with exactly that many places, or none.
  Ref<TrayConfiguration> GetProperConfiguration(size_t maxAmount) const;

  Ref<Object> TrayHighlight;

 private:
  std::vector<Ref<TrayConfiguration>> _trayConfigurations;
};

}  // namespace game
