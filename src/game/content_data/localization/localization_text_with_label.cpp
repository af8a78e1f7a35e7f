/*
 * Translates the label, fills in the arguments and shows the result in a text component, which is
 * looked up at the first use if none was set.
 */
#include "game/content_data/localization/localization_text_with_label.h"

#include "engine/assets/localization.h"
#include "engine/ui/text.h"

namespace game {

void LocalizationTextWithLabel::Describe(Fields& fields) {
  OPTIONAL_FIELDS(fields, text);
  FIELDS(fields, label);
}

void LocalizationTextWithLabel::Localize(const std::vector<FormatArg>& strings) {
  if (!text) text = GetComponent<Text>();
  text->SetText(FormatList(Translate(label), strings));
}

}  // namespace game
