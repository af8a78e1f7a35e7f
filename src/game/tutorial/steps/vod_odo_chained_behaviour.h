#pragma once

#include <any>

#include "game/content_data/rows/vod_odo_id.h"

namespace game {

// Shows a screen's guided steps one after another. A step that is refused stops the chain where it is.
class VodOdoChainedBehaviour : public Component {
 public:
  void Describe(Fields& fields) override;

  void ShowVododoChain(Action onAllChainFinished = {}, Action onEachClose = {},
                       std::function<std::any()> customDataGetter = {});
  // None past the end.
  VodOdoID At(size_t index) const { return index < _vodOdoesChain.size() ? _vodOdoesChain[index] : VodOdoID::None; }
  VodOdoID CurrentVodOdoId() const { return At(currentIndex); }
  // Answers whether a step is left.
  bool MoveNext() { return ++currentIndex < _vodOdoesChain.size(); }
  void Reset() { currentIndex = 0; }
  void Dispose();

 private:
  void OnEnable() override;

  std::vector<VodOdoID> _vodOdoesChain;
  bool _showOnEnable = false;
  size_t currentIndex = 0;
};

}  // namespace game
