/*
 * Declares a consent platform that answers the game through events posted for a later frame.
 * Initialize must have succeeded before either view opens, and both share the single dialog of
 * LocalService, so opening one replaces the other.
 */
#pragma once

#include "providers/consent_platform.h"
#include "providers/local/services/local_service.h"

namespace providers {

// The embedded consent platform: a notice, and a preferences view with one switch for each purpose.
class LocalConsent : public ConsentPlatform, public LocalService {
 public:
  LocalConsent() : LocalService("consent") {}

  void Initialize(const std::string& apiKey, const std::string& languageCode, const std::string& noticeId) override;
  bool IsReady() const override { return _ready; }
  void SetupUI() override;
  void ShowPreferences() override;
  bool IsNoticeVisible() const override;
  bool IsPreferencesVisible() const override;
  bool IsAnyPurposeEnabled() const override;
  void SetUserAgreeToAll() override { SetAllPurposes(true); }
  void SetUserDisagreeToAll() override { SetAllPurposes(false); }

 private:
  void OpenPreferences(bool fromNotice);
  void SaveSwitches();
  void SetAllPurposes(bool enabled);
  void Answer(ConsentEvent event);
  void Hide();
  void Raise(ConsentEvent event);

  // Set by the step that Initialize posts, so it does not change during that call.
  bool _ready = false;
};

}  // namespace providers
