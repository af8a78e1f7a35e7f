/*
 * Shows the privacy texts of the SDK configuration on three screens and stores the player's two
 * personalisation choices. OnCreate puts the stored choices on the toggles and opens the main
 * screen, after which a caller may open another screen or set another open id. The main and
 * settings screens share `_policy`, which LoadPolicy refreshes before either is filled, while the
 * information screen looks up its own text. Accepting, rejecting and saving end in SaveAndClose,
 * which writes both preferences and destroys the window.
 */
#include "game/services/consent/privacy_policy_window.h"

#include "engine/base/device.h"
#include "engine/storage/preferences.h"
#include "game/app_core/util/game_log.h"
#include "game/maker_sdk/nexaro.h"
#include "game/maker_sdk/partner_container_view.h"
#include "game/services/consent/didomi_data_storage.h"

namespace game {

namespace {

// Bits of the number stored under kPrivValueKey: 0 is neither switch, 1 content, 2 adverts, 3
// both. Other values here would change the meaning of what devices have already stored.
constexpr int kPersonalisedContent = 1;
constexpr int kPersonalisedAds = 2;

// Parses the whole configuration anew on each call. The Android section wins if both are there. A
// FormatError ends as a logged warning and nullopt, and a "vorlu" entry that is no object gives
// nullopt without a warning.
std::optional<PrivacyPolicyConfiguration> GetPrivacyPolicyConfiguration() {
  try {
    const Json all = Json::Parse(Nexaro::Instance()->GetConfigAll(true));
    const Json& section = all[all.Has("androidSdkConfig") ? "androidSdkConfig" : "iosSdkConfig"];
    if (section["vorlu"].IsObject()) return FromJson<PrivacyPolicyConfiguration>(section["vorlu"]);
  } catch (const FormatError& error) {
    GameLog::LogWarning(error.what());
  }
  return std::nullopt;
}

// A listed language is its own locale, so "fr" stays "fr", while one outside the list, such as
// "fi", becomes "en".
std::string GetLocaleFromSystemLanguage() {
  static constexpr std::string_view kLocales[] = {"zh", "nl", "fr", "de", "it", "es", "tr",
                                                  "ja", "ko", "lt", "pl", "pt", "ru", "sv"};
  const std::string& language = Slot<Device>().language;
  // The configuration knows Indonesian by its old code.
  if (language == "id") return "in";
  return Holds(kLocales, language) ? language : "en";
}

// The search includes inactive objects because labels are set before ShowOnly activates the
// button's screen.
void SetLabel(const Ref<Button>& button, const std::string& label) {
  button->GetComponentInChildren<Text>(Search::IncludeInactive)->SetText(label);
}

}  // namespace

void PrivacyPolicyWindow::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, MainScreen, SettingsScreen, InfoScreen, MainAcceptButton, MainRejectButton, MainSettingsButton,
         SettingsContinueButton, SettingsRejectButton, SettingsPrivacyPolicyButton, SettingsLearnMoreButton,
         InfoOkButton, SettingsContentToggle, SettingsAdsToggle, SettingsContentLabel, SettingsAdsLabel,
         MainDescription, SettingsTitle, SettingsDescription, InfoDescription, SettingsRememberText,
         SettingsUnderstandText, SettingsSocialMediaText, partnerList, partnerContainerPrefab);
  METHODS(fields, ShowInfoScreen, PrivacyPolicyAccepted, PrivacyPolicyRejectAll, SaveSettings, InfoAccepted,
          OpenLearnMoreLink, OpenPrivacyPolicyLink);
  // The name is overloaded, so the cast picks the version without an open id.
  fields.Method("ShowSettingsScreen", this,
                static_cast<void (PrivacyPolicyWindow::*)()>(&PrivacyPolicyWindow::ShowSettingsScreen));
}

void PrivacyPolicyWindow::OnCreate() { SetupScreens(); }

void PrivacyPolicyWindow::SetupScreens() {
  const int stored = Preferences::GetInt(kPrivValueKey, -1);
  // The default of -1 and anything above 3 count as both switches off. A stored 2 turns on the
  // adverts switch alone.
  const int switches = stored >= 0 && stored <= (kPersonalisedContent | kPersonalisedAds) ? stored : 0;
  SettingsContentToggle->SetIsOn(switches & kPersonalisedContent);
  SettingsAdsToggle->SetIsOn(switches & kPersonalisedAds);
  ShowMainScreen(0);
}

// Takes the English texts whatever the device's language is. If the configuration has no English
// policy, `_policy` keeps what it held and the result is still true.
bool PrivacyPolicyWindow::LoadPolicy() {
  const auto configuration = GetPrivacyPolicyConfiguration();
  if (!configuration) {
    GameLog::Log(
        "Privacy Policy Configuration could not be retrieved. Please make sure you have configured properly the text "
        "for the privacy policy in the defaultGameConfig.json file.");
    return false;
  }
  if (const PrivacyPolicy* policy = configuration->FindOrEnglish("EN")) _policy = *policy;
  return true;
}

void PrivacyPolicyWindow::ShowMainScreen(int newOpenId) {
  openId = newOpenId;
  if (!LoadPolicy()) return;
  MainDescription->SetText(_policy.main.description);
  SetLabel(MainSettingsButton, _policy.main.settings);
  SetLabel(MainAcceptButton, _policy.main.accept);
  SetLabel(MainRejectButton, _policy.main.rejectAll);
  ShowOnly(MainScreen);
}

// Only this overload sets `openedSettings`, which makes PrivacyPolicyAccepted keep the toggles as
// the player left them.
void PrivacyPolicyWindow::ShowSettingsScreen(int newOpenId) {
  openId = newOpenId;
  openedSettings = true;
  ShowSettingsScreen();
}

void PrivacyPolicyWindow::ShowSettingsScreen() {
  if (!LoadPolicy()) return;
  const PrivacyPolicySettings& texts = _policy.settings;
  // The list is filled anew on each showing, so the rows of an earlier one must go or partners
  // would appear twice.
  partnerList->DestroyChildren();
  for (const PrivacyPolicyPartner& partner : texts.partners)
    Instantiate<PartnerContainerView>(partnerContainerPrefab, partnerList)->Setup(partner.name, partner.url);
  SettingsTitle->SetText(texts.title);
  SettingsContentLabel->SetText(texts.personalisedContent);
  SettingsAdsLabel->SetText(texts.personalisedAds);
  SettingsRememberText->SetText(texts.rememberSettings);
  SettingsUnderstandText->SetText(texts.understandHow);
  SettingsSocialMediaText->SetText(texts.socialMedia);
  SettingsDescription->SetText(texts.description);
  SetLabel(SettingsLearnMoreButton, texts.learnMore);
  SetLabel(SettingsPrivacyPolicyButton, texts.privacyPolicy);
  SetLabel(SettingsContinueButton, texts.save);
  SetLabel(SettingsRejectButton, texts.rejectAll);
  ShowOnly(SettingsScreen);
}

void PrivacyPolicyWindow::ShowInfoScreen() {
  const auto configuration = GetPrivacyPolicyConfiguration();
  // Without a configuration the screen that was active stays. A configuration without a fitting
  // policy still opens the information screen, with empty texts.
  if (!configuration) return;
  const PrivacyPolicy* policy = configuration->FindOrEnglish(GetLocaleFromSystemLanguage());
  const PrivacyPolicyInfo info = policy ? policy->info : PrivacyPolicyInfo();
  InfoDescription->SetText(info.description);
  SetLabel(InfoOkButton, info.ok);
  ShowOnly(InfoScreen);
}

void PrivacyPolicyWindow::ShowOnly(const Ref<Object>& screen) {
  for (const Ref<Object>& each : {MainScreen, SettingsScreen, InfoScreen}) each->SetActive(each == screen);
}

void PrivacyPolicyWindow::PrivacyPolicyAccepted() {
  // Accepting straight away means agreeing to everything, so both toggles go on and 3 is stored.
  if (!openedSettings) {
    SettingsContentToggle->SetIsOn(true);
    SettingsAdsToggle->SetIsOn(true);
  }
  SaveAndClose(true);
}

void PrivacyPolicyWindow::PrivacyPolicyRejectAll() {
  SettingsContentToggle->SetIsOn(false);
  SettingsAdsToggle->SetIsOn(false);
  SaveAndClose(false);
}

// Counts as accepted even with both switches off: PrivValue is then 0, but the accepted flag is 1.
void PrivacyPolicyWindow::SaveSettings() { SaveAndClose(true); }

// The toggles are read before the window that holds them is destroyed.
void PrivacyPolicyWindow::SaveAndClose(bool accepted) {
  SavePrivValue();
  Preferences::SetInt(DidomiDataStorage::PrivacyPolicyAccepted, accepted);
  Destroy(object);
}

void PrivacyPolicyWindow::SavePrivValue() {
  Preferences::SetInt(kPrivValueKey, (SettingsContentToggle->IsOn() ? kPersonalisedContent : 0) |
                                         (SettingsAdsToggle->IsOn() ? kPersonalisedAds : 0));
}

// Stores no choice. The advert callback fires only if the last screen opened with an id got
// kOpenedForRewardedAd.
void PrivacyPolicyWindow::InfoAccepted() {
  if (openId == kOpenedForRewardedAd) Nexaro::Instance()->AdvertisementCallbacks.fireAdNotAvailable("rewardVideo");
  Destroy(object);
}

void PrivacyPolicyWindow::OpenLearnMoreLink() { Slot<Device>().OpenUrl(_policy.settings.learnMoreUrl); }

void PrivacyPolicyWindow::OpenPrivacyPolicyLink() { Slot<Device>().OpenUrl(_policy.settings.privacyPolicyUrl); }

}  // namespace game
