#pragma once

#include "game/prelude.h"

namespace game {

// Says why no advert is coming, in place of the search for one, to a player who has not consented.
class AdvertConsentSwitch : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnEnable() override;

  Ref<Object> _withConsent;
  Ref<Object> _withoutConsent;
};

}  // namespace game
