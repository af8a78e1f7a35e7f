#pragma once

#include "game/app_core/scenes/scene_controller.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/hospital_view/view_support.h"

namespace engine {
class Button;
class Slider;
class Text;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;
class ExpansionFloorRoom;
struct DepartmentPrerequisitesSceneModel;

// One prerequisite with its progress.
class DepartmentPrerequisiteDataLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  // The picture is `sprite`, or else the named asset.
  void Initialize(int current, int total, const std::string& name, std::shared_ptr<Picture> sprite,
                  const std::string& assetName = {}, const std::string& bundleName = {});
  // False while its picture loads.
  bool IsInitialized() const;

 private:
  Ref<Text> PrerequisiteTitle;
  Ref<Slider> PrerequisiteProgress;
  Ref<Object> PrerequisiteIsCompletedCheck;
  Ref<Text> PrerequisiteRequiredAmount;
  Ref<Image> PrerequisiteIcon;
  Ref<AssetLoaderAsyncOperation> AsyncLoader;
};

// Lists what is needed before the next department of a kind may be built.
class DepartmentPrerequisitesController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  void OnBackTransition() override;

 protected:
  virtual void InitializeGeneralData();

  std::shared_ptr<DepartmentPrerequisitesSceneModel> _prerequisitesModel;
  int _price = 0;
  CurrencyTypes _currencyType{};

 private:
  Routine InitializePrerequisitesData();
  void ShowPlayerLevelItem();
  void AddStaffItems(const DepartmentPrerequisitesEntry& row);
  void AddDepartmentItems(const DepartmentPrerequisitesEntry& row);
  Ref<DepartmentPrerequisiteDataLogic> InstantiatePrerequisite(const Template& item);

  Ref<Text> _departmentTitleText;
  Ref<Text> _departmentInstanceText;
  Ref<Text> _departmentCostText;
  Ref<Image> _departmentCostImage;
  hospital_ui::Pictures _currencySprite;
  Ref<Object> _prerequisitesAnchor;
  Ref<DepartmentPrerequisiteDataLogic> _prerequisiteReputation;
  Template _prerequisiteStaff;
  Template _prerequisiteDepartment;
  Template _prerequisiteDepartmentLevel;
  Ref<Object> _backButtonObj;
};

// The same for a new floor, which is also bought here.
class HospitalFloorPrerequisitesController : public DepartmentPrerequisitesController {
 public:
  void Describe(Fields& fields) override;
  void OnBackTransition() override;

  void OnBackButtonPressed();
  void OnGoToShop();

 private:
  void InitializeGeneralData() override;
  void OnAccept();
  Ref<ExpansionFloorRoom> FloorRoom() const;

  Ref<Button> _acceptButton;
};

}  // namespace game
