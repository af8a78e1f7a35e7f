#pragma once

#include "game/prelude.h"

namespace game {

// Stands its children on one another, the last at the bottom, so that a new floor lifts the roof.
class FloorStack : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnCreate() override { Restack(); }
  void OnChildrenChanged() override { Restack(); }
  void Restack();

  float floorHeight = 3.5f;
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
