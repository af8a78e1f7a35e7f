#pragma once

#include "game/app_core/singleton.h"

namespace engine {
class Animator;
class Canvas;
class Image;
class Text;
class Toggle;
}  // namespace engine

namespace game {

class HospitalMainViewController;
enum class EnumAdType;

// The settings side menu, with the figures of the hospital that was set up last.
class HospitalInfoLogic : public Singleton<HospitalInfoLogic> {
 public:
  // The story mission that counts as completed once the player has logged in to the social network.
  static constexpr const char* c_facebookActiveMissionKey = "FB001";

  // Carries whether the menu is now open.
  static Event<bool>& OnHospitalInfoCanvasToggled();

  void Describe(Fields& fields) override;
  void Init(Ref<HospitalMainViewController> controller);
  void showMenu();
  bool IsActive() const;
  // Closes the credits if they are showing, otherwise the menu.
  void OnBackButton();
  void OnHospitalNameChangeButton();
  void DisplayHospitalNameChange(const std::string& targetHospitalId);
  void OnAdAvailable(EnumAdType adType);
  void OnAdNotAvailable(EnumAdType adType);

 private:
  void OnAwake() override;
  void ToggleMenu(bool enable);
  void InitializeSettings();
  void InitializeData();
  void RefreshHospitalCustomInfo();
  Routine RequestMoreAppsIfOnline();

  void OnToggleMusic();
  void OnToggleSfx();
  void ToggleCredits(bool toggle);
  void OnContactUsButton();
  void OnMoreAppsButtonOnClick();
  void OnFacebookClick();
  void OnTermsOfUseButton();
  void OnPrivacyPolicyButton();
  void OnAchievementButton();
  void OnTutorialListButton();
  void OnCopyDeviceID();
  void OnCopyPlayerID();

  Ref<Canvas> HospitalInfoCanvas;
  Ref<Animator> HospitalInfoAnimator;
  Ref<Text> ReputationRankValue;
  Ref<Text> HospitalNameValueText;
  Ref<Image> HospitalLogoValue;
  Ref<Text> TotalCashValue;
  Ref<Text> NumberOfRoomsValue;
  Ref<Text> NumberOfStaffValue;
  Ref<Text> NumberOfPatientDischargedValue;
  Ref<Text> NumberOfPatientLostValue;
  Ref<Object> NumberOfCurrentPatientsContainer;
  Ref<Text> NumberOfCurrentPatientsValue;
  Ref<Object> NumberOfCurrentBedsContainer;
  Ref<Text> NumberOfCurrentBedsValue;
  std::string _playerHospitalTitleText;
  std::string _defaultHospitalNameText;
  std::string _playerHospitalChangeText;
  std::string _playerHospitalCancelText;
  std::string _contactUsUrl;
  std::string _termsOfUseUrl;
  Ref<Object> _creditsGroup;
  Ref<Text> _playerIdLabel;
  Ref<Text> _deviceIdLabel;
  Ref<Text> _DMLabel;
  Ref<Text> _gameVersionLabel;
  Ref<Toggle> ToggleMusic;
  Ref<Toggle> ToggleSfx;
  Ref<Object> _tutorialButton;

  Ref<HospitalMainViewController> _sceneController;
  // False while the switches are being set from the profile.
  bool _isInitialized = false;
  RoutineHandle _connectionCheck;
};

// Shows the player's id once it is known, and copies it on a tap.
class PlayerIdTappableBehaviour : public Component {
 public:
  void Describe(Fields& fields) override;
  void OnCopyPlayerID();

 private:
  void OnStart() override;
  Routine ShowWhenKnown();

  Ref<Text> _playerIdLabel;
  std::string _playerId;
};

}  // namespace game
