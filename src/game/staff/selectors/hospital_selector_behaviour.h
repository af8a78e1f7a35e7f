#pragma once

#include "engine/base/ordered_map.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/prelude.h"

namespace engine {
class Toggle;
class ToggleGroup;
}  // namespace engine

namespace game {

class HospitalLogoSlotController;

// A row of the unlocked hospitals' logos, of which one is chosen.
class HospitalSelectorBehaviour : public Component {
 public:
  void Describe(Fields& fields) override;

  // Rebuilds the row without calling back. An empty default id means the default hospital.
  void Init(Event<const std::string&> onHospitalSelected, const std::string& defaultHospitalId = {},
            const std::vector<std::string>& excluded = {});
  Ref<Toggle> GetActiveToggle() const;
  // The active hospital while nothing is selected.
  std::string GetSelectedHospitalId() const;
  void OnSelectionChanged();
  void SelectHospital(const std::string& hospitalId);
  // Both do nothing for an empty list.
  void EnableOnly(const std::vector<std::string>& hospitalIds);
  void HighlightOnly(bool highlight, const std::vector<std::string>& hospitalIds);

 private:
  Ref<ToggleGroup> _logosToggleGroup;
  Template _logoPrefab;
  Ref<Object> _logoGridContainer;
  OrderedMap<std::string, Ref<HospitalLogoSlotController>> _hospitalLogoInstances;
  Event<const std::string&> _onHospitalSelected;
  bool _building = false;
};

// The selector of where one staff type works. An owned member moves as soon as a hospital is chosen.
class HospitalSelectorForStaffBehaviour : public HospitalSelectorBehaviour {
 public:
  void Describe(Fields& fields) override;

  void Init(const std::string& staffConfigurationId, Action onFinish, Action onSelectionChange = {},
            const std::string& defaultHospitalId = {});
  void Init(RowPtr<StaffDataEntry> staffDataEntry, Action onFinish, Action onSelectionChange = {},
            const std::string& defaultHospitalId = {});
  void HireStaffInHospital(const std::string& hospitalId);
  void OnHireButtonPressed();

 private:
  RowPtr<StaffDataEntry> _staffDataEntry;
  Action _onFinish;
  Action _onSelectionChange;
};

}  // namespace game
