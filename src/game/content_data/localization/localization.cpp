/*
 * Keeps one replaceable set of text keys alive across scene loads.
 */
#include "game/content_data/localization/localization.h"

namespace game {

void Localization::Describe(Fields& fields) { FIELDS(fields, _constants); }

void Localization::OnAwake() { KeepAcrossLoads(object); }

const LocalizationConstants& Localization::Constants() {
  static const LocalizationConstants kDefaults;
  // With a manager, the returned reference points into it, so it should not be kept beyond the
  // manager's life.
  const Ref<Localization> manager = Instance();
  return manager ? manager->_constants : kDefaults;
}

}  // namespace game
