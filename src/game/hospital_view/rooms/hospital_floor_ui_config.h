#pragma once

#include "game/hospital_view/rooms/department_ui_config.h"

namespace engine {
class Button;
}

namespace game {

// The interface of a floor that is on offer: a build button, whose inner marks show once the floor can be bought.
class HospitalFloorUiConfig : public DepartmentUiConfig {
 public:
  void Describe(Fields& fields) override;

  // Only the first call counts.
  void Init(const std::string& hospitalId);
  void UpdateStaticValues();
  void CheckDynamicRequirements();

 private:
  void OnEnable() override;
  void OnDisable() override;

  Ref<Text> _buildFloorText;
  Ref<Text> _floorPriceText;
  Ref<Image> _currencyIcon;
  PicturePtr _softCurrencyIcon;
  PicturePtr _hardCurrencyIcon;
  Ref<Button> _buildButton;
  std::string _hospitalId;
  bool _isInitialized = false;
};

}  // namespace game
