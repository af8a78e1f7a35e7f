#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/prelude.h"

namespace engine {
class CanvasGroup;
}

namespace game {

// A step's frame. It finds what it points at while the game runs and stays over it, so no step holds a position. If
// nothing turns up, it offers a plain way on instead: a step never waits for ever.
class VodOdoPointer : public Component {
 public:
  void Describe(Fields& fields) override;
  // Replaces the target that the scene gave.
  void PointAt(Ref<Object> target) { _found = target; }
  // Null while there is nothing to point at.
  Ref<Object> FindTarget();

 private:
  void OnLateUpdate() override;
  Ref<Object> FindRoom() const;
  Ref<Object> FindByName() const;

  // The target is the first of these names that is shown ("a/b" is a b somewhere inside an a), or else a room: the
  // first of a type, one of its staff slots, or the place on offer for building and then its site.
  std::vector<std::string> _names;
  DepartmentType _room = DepartmentType::NONE;
  int _staffSlot = -1;
  bool _buildingSlot = false;

  float _padding = 8;
  // How long a target must have stood still, and how long a missing one is waited for.
  float _settleTime = 0.15f;
  float _patience = 2.5f;
  Ref<Object> _frame, _arrowAbove, _arrowBelow, _whenLost;

  Ref<Object> _found;
  Rect _lastRect;
  float _stillFor = 0;
  float _missingFor = 0;
};

}  // namespace game
