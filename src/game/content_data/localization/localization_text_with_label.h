#pragma once

#include "engine/base/format.h"
#include "game/prelude.h"

namespace engine {
class Text;
}

namespace game {

// Shows the translation of its own key, with arguments in place of {0}, {1} and so on.
class LocalizationTextWithLabel : public Component {
 public:
  void Describe(Fields& fields) override;
  void Localize(const std::vector<FormatArg>& strings);

  // The text on the same object, unless another is given.
  Ref<Text> text;
  std::string label;
};

}  // namespace game
