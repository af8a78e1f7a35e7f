#pragma once

#include "game/prelude.h"

namespace game {

// Base of the settings that must be found without a scene. An asset counts as loaded for as long as it exists.
template <class T>
class SingletonConfigAsset : public Tracked {
 public:
  // The oldest asset of T that is still loaded; null when there is none.
  static Ref<T> Instance() {
    auto& assets = Slot<Loaded>().assets;
    std::erase_if(assets, [](const Handle& asset) { return !asset.Target(); });
    return assets.empty() ? nullptr : static_cast<T*>(assets.front().Target());
  }

 protected:
  SingletonConfigAsset() { Slot<Loaded>().assets.push_back(this); }

 private:
  struct Loaded {
    std::vector<Handle> assets;
  };
};

}  // namespace game
