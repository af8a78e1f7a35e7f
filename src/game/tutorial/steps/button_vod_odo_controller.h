#pragma once

#include "game/app_core/events/event_dispatcher.h"
#include "game/content_data/rows/vod_odo_id.h"

namespace game {

// Tells the tutorial that a button has appeared.
struct ButtonAppearEvent : Utilities::Event {
  static std::string GetEventNameForButton(const std::string& buttonName) { return "ButtonAppear_" + buttonName; }

  ButtonAppearEvent(const std::string& buttonName, std::string missionId)
      : Utilities::Event(GetEventNameForButton(buttonName)), relatedMissionId(std::move(missionId)) {}
  std::string relatedMissionId;
};

// Tells the tutorial that a button was pressed.
struct ButtonClickEvent : Utilities::Event {
  static std::string GetEventNameForButton(const std::string& buttonName) { return "ButtonClick_" + buttonName; }

  ButtonClickEvent(const std::string& buttonName, std::string missionId)
      : Utilities::Event(GetEventNameForButton(buttonName)), relatedMissionId(std::move(missionId)) {}
  std::string relatedMissionId;
};

// The guided-tutorial steps that a button can start.
class ButtonVodOdoController : public Component {
 public:
  void Describe(Fields& fields) override;
  bool HasActiveVodOdo();
  // These two request the steps in order, until one is shown.
  virtual void RequestVodOdoDisplay() { RequestVodOdoDisplay(std::string()); }
  void RequestVodOdoDisplay(const std::string& entryMission);
  void RequestVodOdoDisplay(VodOdoID step);

 protected:
  std::vector<VodOdoID> _missionVodOdoes;
};

// The same for the button of a mission: it requests only the step that belongs to that mission.
class MissionButtonVodOdoController : public ButtonVodOdoController {
 public:
  void Refresh(std::string currentMissionID) { _currentButtonMissionID = std::move(currentMissionID); }
  void RequestVodOdoDisplay() override;

 private:
  void RequestStepOfMission();

  std::string _currentButtonMissionID;
};

}  // namespace game
