#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/localization/localization_constants.h"

namespace game {

// Holds the keys of the common texts. Texts themselves come from Translate().
class Localization : public Singleton<Localization> {
 public:
  void Describe(Fields& fields) override;

  // The default keys serve until the manager exists.
  static const LocalizationConstants& Constants();

 protected:
  void OnAwake() override;

 private:
  LocalizationConstants _constants;
};

}  // namespace game
