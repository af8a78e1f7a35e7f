#pragma once

#include "game/prelude.h"

namespace game {

// The application's one video player.
class MediaPlayer : public Component {
 public:
  static Ref<MediaPlayer> Instance();
  void PlayNew(const std::string& url, Action callback = {});

  Event<const std::string&> ErrorReceived;
  Event<> EndReached;
};

}  // namespace game
