#pragma once

#include <any>

#include "game/content_data/rows/vod_odo_id.h"

namespace game {

// Shows a screen's guided steps one after another.
class VodOdoChainedBehaviour : public Component {
 public:
  void Describe(Fields& fields) override {
    Component::Describe(fields);
    FIELDS(fields, _vodOdoesChain);
  }

  void ShowVododoChain(Action onAllChainFinished = {}, Action onEachClose = {},
                       std::function<std::any()> customDataGetter = {});
  VodOdoID CurrentVodOdoId() const {
    return currentIndex < _vodOdoesChain.size() ? _vodOdoesChain[currentIndex] : VodOdoID::None;
  }

 private:
  std::vector<VodOdoID> _vodOdoesChain;
  size_t currentIndex = 0;
};

}  // namespace game
