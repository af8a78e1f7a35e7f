#pragma once

#include "engine/base/event.h"

namespace providers {

enum class ConsentEvent {
  ShowNotice,
  HideNotice,
  NoticeClickAgree,
  NoticeClickMoreInfo,
  ShowPreferences,
  HidePreferences,
  PreferencesClickAgreeToAll,
  PreferencesClickDisagreeToAll,
  PreferencesClickSaveChoices,
  ConsentChanged,
};

// The consent-management platform, which owns the consent notice and the preferences view.
class ConsentPlatform {
 public:
  virtual ~ConsentPlatform() = default;

  // Answered by `onReady` or `onError`.
  virtual void Initialize(const std::string& apiKey, const std::string& languageCode, const std::string& noticeId) = 0;
  virtual bool IsReady() const = 0;
  // Shows the notice if the platform still needs an answer.
  virtual void SetupUI() = 0;
  virtual void ShowPreferences() = 0;
  virtual bool IsNoticeVisible() const = 0;
  virtual bool IsPreferencesVisible() const = 0;
  virtual bool IsAnyPurposeEnabled() const = 0;
  virtual void SetUserAgreeToAll() = 0;
  virtual void SetUserDisagreeToAll() = 0;

  engine::Event<> onReady;
  engine::Event<> onError;
  engine::Event<ConsentEvent> onEvent;
};

}  // namespace providers
