#pragma once

#include "game/prelude.h"

namespace game {

// Shows the weather that the story speaks of, while any of its missions is under way, and as a disaster begins.
class StoryWeather : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnUpdate() override;

  std::vector<std::string> _during;  // Ids of story missions and disasters.
  std::string _lullDuring;           // The id of a story mission in which it lets up.
  Ref<Object> _weather;
};

}  // namespace game
