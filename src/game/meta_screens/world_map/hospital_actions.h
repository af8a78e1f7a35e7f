#pragma once

#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

// An action button of the selected hospital's panel.
class HospitalInfoBaseBehaviour : public Component {
 public:
  void Describe(Fields& fields) override;
  virtual void ExecuteAction() = 0;

  RowPtr<HospitalDataEntry> HospitalData;
  Ref<Object> WorldMapHospitalTransform;
};

// Shows the hospital's figures, or the live event's start screen.
class HospitalShowInfoBehaviour : public HospitalInfoBaseBehaviour {
 public:
  void ExecuteAction() override;

 private:
  Action CloseAndSelectAgain(AudioEventsType sound);
};

// Opens the perk screen.
class HospitalShowPerksBehaviour : public HospitalInfoBaseBehaviour {
 public:
  void ExecuteAction() override;
};

// Takes the player into the hospital, through its story on the first visit.
class HospitalGoToBehaviour : public HospitalInfoBaseBehaviour {
 public:
  void ExecuteAction() override;
  void ChangeToEventWorld();
  void ChangeToHospital();
  // What follows the story. By then the map and this button are gone.
  static Routine GoToHospital(std::string hospitalId);

 private:
  // A change of world is waiting for the player's answer.
  bool _changingWorld = false;
};

}  // namespace game
