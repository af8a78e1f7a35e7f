/*
 * Shows the slider's value as text and delivers the accepted age through a shared task. The task
 * is finished either by the accept button or by the window's destruction, so a waiting routine is
 * released both ways.
 */
#include "game/services/consent/custom_age_window.h"

#include "engine/base/numbers.h"
#include "engine/ui/widgets.h"

namespace game {

// 7 gives "07", and 100 stays "100".
std::string CustomAgeWindow::AddLeadingZero(int value) { return fmt::format("{:02}", value); }

void CustomAgeWindow::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, ageSlider, sliderValue, acceptButton);
}

void CustomAgeWindow::OnCreate() {
  acceptButton->onClick.Add(this, &CustomAgeWindow::OnAcceptButtonClicked);
  ageSlider->onValueChanged.Add(this, &CustomAgeWindow::UpdateAgeValue);
}

void CustomAgeWindow::OnDestroy() {
  if (_answer) _answer->Finish(std::nullopt);
}

std::shared_ptr<CustomAgeWindow::Answer> CustomAgeWindow::WaitForUserSelection(int ageStartValue) {
  ageSlider->SetValue(static_cast<float>(ageStartValue));
  // Sets the text directly, so it is right even if the slider reports no change.
  UpdateAgeValue(ageSlider->Value());
  return _answer = std::make_shared<Answer>();
}

void CustomAgeWindow::OnAcceptButtonClicked() {
  // Until someone waits for an answer, a click does nothing.
  if (!_answer) return;
  // Clears the member first, so that OnDestroy does not finish the task again without an age.
  std::exchange(_answer, nullptr)->Finish(TruncateToInt(ageSlider->Value()));
  Destroy(object);
}

void CustomAgeWindow::UpdateAgeValue(float value) { sliderValue->SetText(AddLeadingZero(TruncateToInt(value))); }

}  // namespace game
