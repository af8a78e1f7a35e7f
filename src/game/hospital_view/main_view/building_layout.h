#pragma once

#include "game/prelude.h"

namespace engine {
class Camera;
}

namespace game {

// Stands its children on one another, the last at the bottom, so that a new floor lifts the roof. Once it is taller
// than the views of the whole hospital allow for, the grounds sink a little and the camera's view widens.
class FloorStack : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnCreate() override { Restack(); }
  void OnChildrenChanged() override { Restack(); }
  void Restack();

  float floorHeight = 3.5f;
  int floorsInView = 5;
  Ref<Object> _grounds;
  float sinkPerFloor = 0.9f;
  Ref<Camera> _camera;
  float fieldOfView = 50;
  float widenPerFloor = 3;
};

// Carries its object sideways for ever, and brings it in again at the other end: clouds, cars and boats.
class Drift : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnUpdate() override;

  float speed = 0.2f;
  // How far from the middle it gets.
  float reach = 30;
};

}  // namespace game
