/*
 * Checks a chosen age band against the age that the SDK requires, then either shows a refusal or
 * saves the band, reports it and closes the window.
 */
#include "game/maker_sdk/age_gate_helper.h"

#include "engine/base/text.h"
#include "engine/storage/preferences.h"
#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

struct AgeBand {
  std::string_view name;
  std::optional<int> firstAgeAbove;
};

// A band is refused once the required age reaches the number beside it. With 13 required, "0-12"
// is refused (13 >= 13) and "13-15" is not (13 < 16). "16+" has no number, so it is never refused.
constexpr AgeBand kAgeBands[] = {{"0-12", 13}, {"13-15", 16}, {"16+", std::nullopt}};

}  // namespace

void AgeGateHelper::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, ageGateFirstChoiceButton, ageGateSecondChoiceButton, ageGateThirdChoiceButton);
  OPTIONAL_FIELDS(fields, refusalText);
}

void AgeGateHelper::CheckAgeGate(const std::string& ageRange) {
  const AgeBand* band = std::ranges::find(kAgeBands, ageRange, &AgeBand::name);
  // Text that matches no band is ignored.
  if (band == std::end(kAgeBands)) return;
  const NexaroImplementationBase& sdk = *Nexaro::Instance();
  const bool isRestricted = sdk.shouldBlock && band->firstAgeAbove;
  if (isRestricted && sdk.requiredAge >= *band->firstAgeAbove) {
    ++retryCount;
    if (!refusalText) return;
    refusalText->SetActive(true);
    refusalText->SetText(Replace(refusalText->GetText(), "#", std::to_string(sdk.requiredAge)));
    return;
  }
  Preferences::SetString(Nexaro::kAgeBandKey, ageRange);
  // The last argument is false for a band that has an age above it while blocking is on, even
  // though the band passed.
  sdk.AgeGateCallbacks.fireAgeGateStatus(true, ageRange, !isRestricted);
  Nexaro::Receiver()->CloseAgeWindow();
}

}  // namespace game
