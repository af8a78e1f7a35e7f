/*
 * Lays out the hospital's floors with their surroundings, and moves drifting objects.
 */
#include "game/hospital_view/main_view/building_layout.h"

#include "engine/graphics/camera.h"

namespace game {

void FloorStack::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, floorHeight, floorsInView, _grounds, sinkPerFloor, _camera, fieldOfView, widenPerFloor);
}

void FloorStack::Restack() {
  // Counts down to 0: by default three children stand at 7, 3.5 and 0.
  int floorsBelow = object->ChildCount();
  for (const Ref<Object>& floor : object->Children())
    floor->position.y = floorHeight * static_cast<float>(--floorsBelow);

  const int floors = object->ChildCount() - 1;  // The roof is one of them.
  // By default eight children make seven floors, two of them extra: the grounds drop 1.8 and the
  // view widens to 56.
  const auto extraFloors = static_cast<float>(std::max(floors - floorsInView, 0));
  _grounds->position.y = -sinkPerFloor * extraFloors;
  _camera->fieldOfView = fieldOfView + widenPerFloor * extraFloors;
}

void Drift::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, speed, reach);
}

// The remainder wraps: with a reach of 30, x = 31 becomes -29.
void Drift::OnUpdate() { object->position.x = std::remainder(object->position.x + speed * Time().delta, 2 * reach); }

}  // namespace game
