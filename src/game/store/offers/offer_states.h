#pragma once

#include "game/prelude.h"

namespace engine {
class Image;
}  // namespace engine

namespace game {

NAMED_ENUM(StoreOfferState, Buyable, NotCashEnough, NotReputationEnough, StockCapReached, NotAvailable, Max);
NAMED_ENUM(ObjectStateAction, Inactive, Active);
NAMED_ENUM(ComponentStateAction, Disable, Enable);

// Objects that follow a state or, when the action is Inactive, its opposite.
struct ObjectToggleStateAction {
  void Describe(Fields& fields) { FIELDS(fields, _action, _object); }
  void Execute(bool state) const { Toggle(state == (_action == ObjectStateAction::Active)); }
  void Toggle(bool active) const;

  ObjectStateAction _action = ObjectStateAction::Active;
  std::vector<Ref<Object>> _object;
};

// Components that follow a state or, when the action is Disable, its opposite.
struct BehaviourToggleStateAction {
  void Describe(Fields& fields) { FIELDS(fields, _action, _behaviour); }
  void Execute(bool state) const { Toggle(state == (_action == ComponentStateAction::Enable)); }
  void Toggle(bool enabled) const;

  ComponentStateAction _action = ComponentStateAction::Enable;
  std::vector<Ref<Component>> _behaviour;
};

// All that a scene switches with one state.
struct ToggleStateActions {
  void Describe(Fields& fields) { FIELDS(fields, _objects, _behaviours); }
  void Execute(bool state) const;

  std::vector<ObjectToggleStateAction> _objects;
  std::vector<BehaviourToggleStateAction> _behaviours;
};

// The look of an offer that cannot be bought.
class LockDisplay : public Component {
 public:
  void Describe(Fields& fields) override;
  void ToggleLock(bool locked);
  bool IsLocked() const { return _lockToggle; }

 private:
  ToggleStateActions _actions;
  Color _lockedColor;
  std::vector<Ref<Image>> _offerImages;
  OrderedMap<Ref<Image>, Color> _backupColors;
  bool _lockToggle = false;
};

// The look of an offer whose timed effect is running.
class ActivableDuringTimeDisplay : public Component {
 public:
  void Describe(Fields& fields) override;
  void ToggleActiveEffect(bool active);
  bool IsActiveEffect() const { return _activeToggle; }

 private:
  ToggleStateActions _actions;
  bool _activeToggle = false;
};

}  // namespace game
