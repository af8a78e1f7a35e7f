#pragma once

#include "game/app_core/singleton.h"

namespace game {

// Finds out whether the backend can be reached by asking it for the time, and sets the clock from the answer.
class WebRequestManager : public Singleton<WebRequestManager> {
 public:
  void Describe(Fields& fields) override;

  // `co_await` it, then read ServerIsOffline.
  Routine connectionTest();
  // In milliseconds since 1970.
  void SetServerTime(int64_t milliseconds);
  std::string ServerTimeStamp() const;
  // Tells the player that the game must be started again, and quits.
  void ShowResponseErrorPopUp();

  // Whether the last test failed.
  bool ServerIsOffline = true;
  // How many seconds a test waits for its answer.
  float PingErrorTime = 4;
  int64_t ServerTime = -1;

 protected:
  void OnCreate() override;
  void OnUpdate() override;

 private:
  bool _serverTimeRequestFailed = false;
  int64_t _vorluSDKServerTime = -1;
  // Lets each of several tests tell whether an answer came after its own request.
  int _answersReceived = 0;
};

}  // namespace game
