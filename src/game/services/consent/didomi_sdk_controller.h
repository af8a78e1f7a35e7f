#pragma once

#include "game/services/consent/task.h"
#include "providers/consent_platform.h"

namespace game {

class DidomiDataStorage;

// Has the consent platform set up its interface, which shows the notice.
class DidomiOpenerFromMainThread : public Component {
 private:
  void OnStart() override;
};

// Asks the player's age once, then shows the consent notice until it has been answered once.
class DidomiSdkController : public Component {
 public:
  static Ref<DidomiSdkController> Instance();
  // The device's language as the platform knows it.
  static std::string SystemLanguageCode();

  void Describe(Fields& fields) override;

  void InitDidomi();
  // The result is whether the player is old enough and has consented. It always comes, even if the platform fails.
  std::shared_ptr<Task<bool>> ShowAndWaitForUserSelection();
  void ShowPreferences();

 private:
  void OnCreate() override;
  void OnStart() override;

  Routine AskAgeAndConsent(std::shared_ptr<Task<bool>> answer);
  Routine AskAge();
  Routine ShowNotice();
  Ref<Object> OpenDidomiUI();
  Routine CheckIsClosedDidomi();
  void OnPlatformError();
  void OnPlatformEvent(providers::ConsentEvent event);
  void RecordAnswer(bool accepted);

  Ref<DidomiDataStorage> dataStorage;
  Template ageWindowPrefab;
  int ageGateValue = 13;
  int ageStartValue = 13;
  std::string API_KEY;
  std::string NOTICE_ID;
  // Seconds after which the start-up goes on without a platform that is not ready.
  float readyTimeLimit = 10;

  bool isUserCompleteChoose = false;
  bool platformFailed = false;
};

}  // namespace game
