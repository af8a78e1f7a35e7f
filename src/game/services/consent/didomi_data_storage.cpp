/*
 * Queues values and writes them to the preferences on update, while the getters read only what is
 * already written.
 */
#include "game/services/consent/didomi_data_storage.h"

#include "engine/storage/preferences.h"

namespace game {

bool DidomiDataStorage::GetPrivacyPolicyStatus() const { return Preferences::GetInt(PrivacyPolicyStatus) > 0; }

bool DidomiDataStorage::GetPrivacyPolicyAccepted() const { return Preferences::GetInt(PrivacyPolicyAccepted) > 0; }

bool DidomiDataStorage::GetAgeGateStatus() const { return Preferences::GetInt(AgeGateStatus) > 0; }

int DidomiDataStorage::GetUserSelectedAge() const { return Preferences::GetInt(UserSelectedAge); }

Wait DidomiDataStorage::WaitForFullSave() {
  // Holds a Ref, so the wait also ends if the component is destroyed.
  return WaitUntil([storage = Ref(this)] { return !storage || storage->toSetQueue.empty(); });
}

void DidomiDataStorage::OnUpdate() {
  // Empties the queue and writes in order, so the last value set for a name wins.
  for (const PPValueToSet& entry : std::exchange(toSetQueue, {})) Preferences::SetInt(entry.Name, entry.Value);
}

}  // namespace game
