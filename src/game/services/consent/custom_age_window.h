#pragma once

#include "game/services/consent/task.h"

namespace engine {
class Button;
class Slider;
class Text;
}  // namespace engine

namespace game {

// The slider on which the player gives their age.
class CustomAgeWindow : public Component {
 public:
  using Answer = Task<std::optional<int>>;

  static std::string AddLeadingZero(int value);

  void Describe(Fields& fields) override;

  // Closes the window once the player has accepted. There is no age if the window goes away first.
  std::shared_ptr<Answer> WaitForUserSelection(int ageStartValue);

 private:
  void OnCreate() override;
  void OnDestroy() override;
  void OnAcceptButtonClicked();
  void UpdateAgeValue(float value);

  Ref<Slider> ageSlider;
  Ref<Text> sliderValue;
  Ref<Button> acceptButton;
  std::shared_ptr<Answer> _answer;
};

}  // namespace game
