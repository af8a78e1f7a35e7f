#pragma once

#include "engine/graphics/layer_mask.h"
#include "game/time_management/stations/station.h"

namespace game::nursery {

// Turns taps and swipes on the stations into events. The tutorials switch taps off by name or by station.
class TimeManagementTouchManager : public Component {
 public:
  void Describe(Fields& fields) override;
  bool Interactable() const { return _interactable; }
  // A change drops this frame's input, and turns a touch under way into a swipe.
  void SetInteractable(bool value);
  void CancelAllInputs();

  bool IsDisabled(const Ref<Station>& station) const;
  bool IsDisabled(StationNames stationName) const { return disabledMachineMap.Get(stationName); }
  void SetDisable(StationNames stationName, bool value) { disabledMachineMap.Set(stationName, value); }
  void SetDisable(const Ref<Station>& station, bool value);
  void SetDisableAll(bool value);

  Event<Ref<Station>> onStationTouched, onStationSwiped;

 private:
  void OnUpdate() override;

  LayerMask layerMask;
  OrderedMap<StationNames, bool> disabledMachineMap;
  std::vector<Ref<Station>> disabledInstances;
  Ref<Station> beganSwipeStation;
  bool _interactable = true;
  int _ignoreInputsForFrame = -1;
};

}  // namespace game::nursery
