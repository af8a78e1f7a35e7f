/*
 * Connects the three buttons of the age gate helper to handlers, each of which passes a fixed age
 * band to CheckAgeGate.
 */
#include "game/services/consent/age_gate_window.h"

#include "engine/ui/button.h"
#include "game/maker_sdk/age_gate_helper.h"

namespace game {

void AgeGateWindow::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, gateHelper);
}

void AgeGateWindow::OnCreate() {
  // The helper and its buttons have to be set by the time this runs.
  gateHelper->ageGateFirstChoiceButton->onClick.Add(this, &AgeGateWindow::FistButtonClicked);
  gateHelper->ageGateSecondChoiceButton->onClick.Add(this, &AgeGateWindow::SecondButtonClicked);
  gateHelper->ageGateThirdChoiceButton->onClick.Add(this, &AgeGateWindow::ThirdButtonClicked);
}

// The bands leave no gap: 12 is in the first, 13 in the second.
void AgeGateWindow::FistButtonClicked() { gateHelper->CheckAgeGate("0-12"); }

void AgeGateWindow::SecondButtonClicked() { gateHelper->CheckAgeGate("13-15"); }

void AgeGateWindow::ThirdButtonClicked() { gateHelper->CheckAgeGate("16+"); }

}  // namespace game
