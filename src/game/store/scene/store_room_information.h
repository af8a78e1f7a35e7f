#pragma once

#include "engine/scene/template.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/rows_fwd.h"

namespace engine {
class CanvasGroup;
class Image;
class Text;
}  // namespace engine

namespace game {

// Opens the explanation of a kind of department.
struct StoreRoomInformationSceneModel : SceneModel {
  StoreRoomInformationSceneModel() : SceneModel(SceneIndexEnum::StoreRoomInformation) {}

  DepartmentType departmentType{};
};

// One numbered step of how a department works.
class DepartmentStepDescriptionHandler : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(int step, const DepartmentDescriptionEntry& row);

 private:
  void OnCreate() override;
  Routine LoadStepImage(std::string assetName, std::string bundle);

  Ref<Text> _stepNumber;
  Ref<Image> _stepImage;
  Ref<Text> _stepDesc;
  Ref<Object> _loadingLoop;
  bool _missingRef = false;
};

// A department's name, description and steps.
class DepartmentExtendedDescriptionHandler : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(DepartmentType type);

 private:
  void OnCreate() override;

  Ref<Text> _departmentName;
  Ref<Text> _departmentDescription;
  Ref<Object> _stepsContainer;
  Template _stepItemPrefab;
  bool _missingRef = false;
};

// The screen that explains a department before it is bought.
class StoreRoomInformationController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  void OnBackTransition() override;

 private:
  void OnCreate() override;
  Routine InitializeData(DepartmentType type);

  Ref<DepartmentExtendedDescriptionHandler> _descriptionHandler;
  Ref<Object> _backButtonObj;
  Ref<RectTransform> _stepContainer;
  Ref<CanvasGroup> _containerPanel;
  bool _missingRef = false;
};

}  // namespace game
