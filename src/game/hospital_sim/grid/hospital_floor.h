#pragma once

#include "game/prelude.h"

namespace engine {
class Animator;
}

namespace game {

class DepartmentContainerLogic;

// One floor of a hospital.
class HospitalFloor : public Component {
 public:
  void Describe(Fields& fields) override;
  // Claims its slots and puts up the season's decorations, once.
  void Init();
  void PlayCompletedConstructionFloorVFX();

  // From left to right; "_deparments" in a scene.
  std::vector<Ref<DepartmentContainerLogic>> Departments;

 private:
  Ref<Animator> _floorAnimator;
  Ref<Object> _anchorForSeasonalDecorations;
  bool _isDecorated = false;
};

}  // namespace game
