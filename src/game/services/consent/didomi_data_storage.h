#pragma once

#include "game/prelude.h"

namespace game {

// Keeps the age and consent answers in the preferences. A value that is set can be read from the next frame on.
class DidomiDataStorage : public Component {
 public:
  static constexpr const char* PrivacyPolicyStatus = "privacyPolicyStatus";
  static constexpr const char* PrivacyPolicyAccepted = "privacyPolicyAccepted";
  static constexpr const char* AgeGateStatus = "ageGateStatus";
  static constexpr const char* UserSelectedAge = "userSelectedAge";

  void SetPrivacyPolicyStatus(bool answered) { toSetQueue.push_back({PrivacyPolicyStatus, answered}); }
  void SetPrivacyPolicyAccepted(bool accepted) { toSetQueue.push_back({PrivacyPolicyAccepted, accepted}); }
  void SetAgeGateStatus(bool answered) { toSetQueue.push_back({AgeGateStatus, answered}); }
  void SetUserSelectedAge(int age) { toSetQueue.push_back({UserSelectedAge, age}); }

  bool GetPrivacyPolicyStatus() const;
  bool GetPrivacyPolicyAccepted() const;
  bool GetAgeGateStatus() const;
  int GetUserSelectedAge() const;

  // Ends once everything that was set has been written.
  Wait WaitForFullSave();

 private:
  struct PPValueToSet {
    std::string Name;
    int Value = 0;
  };

  void OnUpdate() override;

  std::vector<PPValueToSet> toSetQueue;
};

}  // namespace game
