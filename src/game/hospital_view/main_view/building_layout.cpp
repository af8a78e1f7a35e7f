#include "game/hospital_view/main_view/building_layout.h"

namespace game {

void FloorStack::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, floorHeight);
}

void FloorStack::Restack() {
  int floorsBelow = object->ChildCount();
  for (const Ref<Object>& floor : object->Children())
    floor->position.y = floorHeight * static_cast<float>(--floorsBelow);
}

void Drift::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, speed, reach);
}

void Drift::OnUpdate() { object->position.x = std::remainder(object->position.x + speed * Time().delta, 2 * reach); }

}  // namespace game
