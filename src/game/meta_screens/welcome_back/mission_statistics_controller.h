#pragma once

#include "engine/graphics/picture.h"
#include "game/mission_screens/panel/mission_looks.h"
#include "game/missions/objectives/call_to_action_type.h"

namespace engine {
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

// One mission in the welcome-back list, coloured by whether it is done.
class PositiveLoginMissionTab : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(const std::string& titleKey, PicturePtr picture, const std::string& status, float sliderValue,
            const std::string& progress);

 private:
  Ref<Text> titleText;
  Ref<Image> stateIconImage;
  Ref<Text> statusText;
  Ref<Slider> slider;
  Ref<Text> progressText;
  Ref<Image> bgImage;
  Ref<Image> buttonBg;
  Color _doneColor, _doneRimColor, _openColor, _openRimColor;
  Ref<Object> claimIcon;
  Ref<Object> magnifierIcon;
};

// Lists the active hospital's missions that wait for their reward or are worth a look.
class MissionStatisticsController : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init();

 private:
  void AddStoryMissions();
  void AddPassiveMissions();
  void AddGrindMissions();
  void AddProgressiveMissions();
  void AddSecondaryMissions();
  void AddEventMissions();
  // A progress of -1 shows as done, and the text only while it is not.
  void AddTab(const std::string& titleKey, CallToActionType action, const std::string& statusKey, float progress = 1,
              const std::string& progressText = {});

  Template missionTabPrefab;
  Ref<Object> content;
  Ref<Object> _emptyNote;
  Ref<MissionCallToActionSpriteConfig> _callToActionSpriteConfig;
  std::string _hospitalId;
};

}  // namespace game
