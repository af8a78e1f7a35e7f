#pragma once

#include "game/prelude.h"

namespace game {

// Keeps everything on the world map in step about which hospital is selected.
class WorldMapHospitalsNotifier {
 public:
  // Carries the hospital's id and the object of its icon.
  static Event<const std::string&, Ref<Object>>& OnHospitalSelected() { return Slot<Events>().selected; }
  static Event<>& OnHospitalsUnselected() { return Slot<Events>().unselected; }

  // Every selection is preceded by a general unselection.
  static void TriggerHospitalSelected(const std::string& hospitalId, Ref<Object> icon) {
    TriggerAllHospitalsUnselect();
    OnHospitalSelected()(hospitalId, icon);
  }
  static void TriggerAllHospitalsUnselect() { OnHospitalsUnselected()(); }

 private:
  struct Events {
    Event<const std::string&, Ref<Object>> selected;
    Event<> unselected;
  };
};

}  // namespace game
