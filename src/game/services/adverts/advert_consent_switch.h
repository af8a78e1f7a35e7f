#pragma once

#include "game/prelude.h"

namespace game {

// Offers adverts only to a player who has consented. Another may be told why none comes, or shown something else.
class AdvertConsentSwitch : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnEnable() override;

  Ref<Object> _withConsent;
  Ref<Object> _withoutConsent;
};

}  // namespace game
