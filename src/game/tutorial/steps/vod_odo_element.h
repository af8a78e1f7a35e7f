#pragma once

#include <any>

#include "game/content_data/rows/department_enums.h"
#include "game/prelude.h"

namespace game {

class VodOdoSceneController;

// The content of one guided-tutorial step, which decides when the step is done.
class VodOdoElement : public Component {
 public:
  void Describe(Fields& fields) override;
  virtual void Initialize(Ref<VodOdoSceneController> sceneController);
  virtual void OnPostLoading() {}
  virtual void SceneShown() {}
  // The interaction that the step waits for. Bindable.
  virtual void OnInteraction();

 protected:
  // What the step was requested with; null if that is not a T.
  template <class T>
  const T* CustomData() const {
    return std::any_cast<T>(&AnyCustomData());
  }
  static void ZoooutToRomByType(DepartmentType type);
  // For a step that has nothing to show: closes it as soon as its scene has loaded.
  void CloseWhenPossible();

  Ref<VodOdoSceneController> _sceneController;

 private:
  const std::any& AnyCustomData() const;
};

// A step that any tap closes, once it has been shown for a moment. It may frame some rooms first.
class TapToContinueVodOdoElement : public VodOdoElement {
 public:
  void Describe(Fields& fields) override;
  void OnPostLoading() override;
  void OnInteraction() override;

 private:
  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override { StopAllRoutines(); }

  void SetInteractable(bool interactable);
  void TryStartLogic();
  Routine AcceptTapsSoon();
  void UpdateCamera() const;

  Ref<Object> _textContainer;
  bool _zoomOutToWholeHospitalView = false;
  bool _zoomOutToListedDepartments = false;
  bool _zoomOutToOneDepartment = false;
  DepartmentType _targetDepartmentType = DepartmentType::NONE;
  std::vector<DepartmentType> _targetDepartmentTypes;
  float _minShowTime = 1.25f;
  bool _interactable = false;
  bool _started = false;
  bool _loaded = false;
};

}  // namespace game
