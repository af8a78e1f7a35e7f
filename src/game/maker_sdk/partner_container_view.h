#pragma once

#include "engine/ui/widgets.h"
#include "game/prelude.h"

namespace game {

// One partner's line in the privacy window.
class PartnerContainerView : public Component {
 public:
  void Setup(const std::string& title, const std::string& url);
  void OpenLink();
  void Describe(Fields& fields) override;

 private:
  Ref<Text> _title;
  Ref<Text> _link;
  std::string _url;
};

}  // namespace game
