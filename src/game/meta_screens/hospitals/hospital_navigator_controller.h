#pragma once

#include "game/prelude.h"

namespace engine {
class Text;
}  // namespace engine

namespace game {

// A title with arrows that step through the hospitals, locked ones included.
class HospitalNavigatorController : public Component {
 public:
  void Describe(Fields& fields) override;
  // The callback hears only of later changes.
  void Init(const std::string& hospitalId, Event<const std::string&> onHospitalSelectionChange);
  // An empty id means the active hospital.
  void UpdateHospitalInfo(const std::string& hospitalId);
  void OnNextPressed();
  void OnPreviousPressed();

  std::string CurrentHospitalIdDisplayed;

 private:
  void OnStart() override { UpdateHospitalInfo({}); }

  Ref<Text> _titleText;
  std::string _titleKey = "StaffInfo/Staff_Collection_Title";
  int _currentHospitalIndex = -1;
  Event<const std::string&> _onHospitalSelectionChange;
};

}  // namespace game
