#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/tutorial_rows.h"

namespace engine {
class Animator;
class RectTransform;
class Text;
}  // namespace engine

namespace game {

class GodVoiceControlerLogic;
class HospitalMainViewController;

NAMED_ENUM(GodVoiceMenus, MinTopBar, Narrative, Operations, Missions, Info, Store, MaxTopBar, MinPlayerTopBar, Pacients,
           Beds, Reputation, Cash, HardCurrency, MaxPlayerTopBar);

// One hint bubble. Over a room it follows the camera.
class GodVoiceLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  // False, with an error logged, if the row cannot be placed.
  bool initGodVoice(Ref<GodVoiceControlerLogic> controler, Ref<HospitalMainViewController> sceneController,
                    RowPtr<GodVoiceDataEntry> data);
  void closeGodVoice(bool fastClose);
  void closeButtonClick();

  const RowPtr<GodVoiceDataEntry>& Data() const { return _godVoicedata; }

 private:
  void OnLateUpdate() override;
  void ShowArrow();
  void Place();

  // For the directions Down, Left, Up and Right.
  std::array<Ref<Object>, 4> arrows;
  Ref<Object> closeButton;
  Ref<Text> text;
  int verticalOffset = 0;
  int horizontalOffset = 0;
  Ref<Animator> animator;
  Ref<RectTransform> myRect, containerRect;
  float departmentsHeightOffset = 3.84f;

  Ref<GodVoiceControlerLogic> _controler;
  Ref<HospitalMainViewController> _sceneController;
  RowPtr<GodVoiceDataEntry> _godVoicedata;
  std::optional<Vec2> _baseSize;
  // From the centre of the screen.
  Vec2 _screenPosition{0};
  // Of a bubble over a room.
  std::optional<Vec3> _worldPosition;
  Vec2 _offset{0};
  bool _isactive = false;
};

// The hint bubbles over rooms and top-bar buttons. Missions queue their hints, which show when the hospital view has
// the focus again.
class GodVoiceControlerLogic : public Singleton<GodVoiceControlerLogic> {
 public:
  void Describe(Fields& fields) override;
  // Until this is called no bubble is free.
  void Init(Ref<HospitalMainViewController> controller);
  void addGodVoices(const std::vector<RowPtr<GodVoiceDataEntry>>& rows);
  // Also removes the hints that would follow these.
  void removeGodVoices(const std::vector<RowPtr<GodVoiceDataEntry>>& rows);
  void resetGodVoices();
  void onHospitalFocus();
  void showGodVoices(bool show);
  // Closes the hints that wait for this.
  void checkForceChange(ForceCloseCondition condition);
  // Closes a hint as the player would, and shows the one that follows it.
  void forceCloseGodVoice(const std::string& voiceId);

 private:
  void OnLateUpdate() override;
  void activeGodVoice(const RowPtr<GodVoiceDataEntry>& row);
  void closeGodVoice(const std::string& voiceId);
  void removeGodVoice(RowPtr<GodVoiceDataEntry> row);

  std::vector<Ref<GodVoiceLogic>> godVoices;
  std::vector<Ref<GodVoiceLogic>> _freeGodVoices;
  std::vector<RowPtr<GodVoiceDataEntry>> _queuedGodVoices;
  OrderedMap<std::string, Ref<GodVoiceLogic>> _activeGodVoices;
  Ref<HospitalMainViewController> _sceneController;
};

}  // namespace game
