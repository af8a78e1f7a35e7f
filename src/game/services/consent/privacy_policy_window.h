#pragma once

#include "engine/ui/widgets.h"
#include "game/services/consent/privacy_policy_configuration.h"

namespace game {

// The maker SDK's own privacy window: a main screen, a settings screen with two switches, and an information screen.
class PrivacyPolicyWindow : public Component {
 public:
  static constexpr const char* kPrivValueKey = "PrivValue";
  // With this open id, the information screen reports the rewarded advert as unavailable.
  static constexpr int kOpenedForRewardedAd = 2;

  void Describe(Fields& fields) override;

  void ShowMainScreen(int newOpenId);
  void ShowSettingsScreen();
  void ShowSettingsScreen(int newOpenId);
  void ShowInfoScreen();

  void PrivacyPolicyAccepted();
  void PrivacyPolicyRejectAll();
  void SaveSettings();
  void InfoAccepted();
  void OpenLearnMoreLink();
  void OpenPrivacyPolicyLink();

 private:
  void OnCreate() override;
  void SetupScreens();
  bool LoadPolicy();
  void ShowOnly(const Ref<Object>& screen);
  void SaveAndClose(bool accepted);
  void SavePrivValue();

  Ref<Object> MainScreen, SettingsScreen, InfoScreen;
  Ref<Button> MainAcceptButton, MainRejectButton, MainSettingsButton;
  Ref<Button> SettingsContinueButton, SettingsRejectButton, SettingsPrivacyPolicyButton, SettingsLearnMoreButton;
  Ref<Button> InfoOkButton;
  Ref<Toggle> SettingsContentToggle, SettingsAdsToggle;
  Ref<Text> SettingsContentLabel, SettingsAdsLabel;
  Ref<Text> MainDescription, SettingsTitle, SettingsDescription, InfoDescription;
  Ref<Text> SettingsRememberText, SettingsUnderstandText, SettingsSocialMediaText;
  Ref<Object> partnerList;
  Template partnerContainerPrefab;

  // The texts of the main and settings screens.
  PrivacyPolicy _policy;
  int openId = 0;
  bool openedSettings = false;
};

}  // namespace game
