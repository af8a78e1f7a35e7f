#pragma once

#include "game/prelude.h"

namespace engine {
class Image;
class Text;
class Toggle;
class ToggleGroup;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;
class HospitalMainViewController;

// Shows a hospital's logo and name on its building.
class HospitalLogoController : public Component {
 public:
  struct Logo {
    void Describe(Fields& fields) { FIELDS(fields, ID, HospitalLogoPrefab); }

    std::string ID;
    Template HospitalLogoPrefab;
  };

  void Describe(Fields& fields) override;

  // Null for a hospital that has none.
  static Ref<HospitalLogoController> GetLogo(const std::string& hospitalId);
  static void RefreshLogoOf(const std::string& hospitalId);
  void RefreshLogo();

 private:
  void OnStart() override;

  std::vector<Logo> HospitalLogos;
  Ref<Text> _hospitalName;
  Ref<Object> _currentLogo;
  Ref<HospitalMainViewController> _controller;
};

// A hospital's logo and name in the interface, which may be one choice among several.
class HospitalLogoSlotController : public Component {
 public:
  void Describe(Fields& fields) override;

  void Init(const std::string& logoId, bool isSelected, Ref<ToggleGroup> toggleGroup, Action onSelected,
            const std::string& hospitalId);
  void LoadLogo(const std::string& logoId);
  void DisplayHospitalName(const std::string& hospitalId);
  void OnSelectionChange();
  void ToggleHighlight(bool highlighted);

  Ref<Toggle> ToggleComponent;
  std::string HospitalId;
  bool LoadOnStart = false;

 private:
  void OnStart() override;
  void OnEnable() override { ShowEnabled(true); }
  void OnDisable() override { ShowEnabled(false); }
  void ShowEnabled(bool enabled);

  Ref<Image> _logoImage;
  Ref<Text> _hospitalName;
  Ref<AssetLoaderAsyncOperation> _logoLoader;
  Ref<Object> _highlightObject;
  Color _normalColor{1, 1, 1, 1};
  Color _disabledColor{1, 1, 1, 0.4f};
  Action _onSelected;
};

}  // namespace game
