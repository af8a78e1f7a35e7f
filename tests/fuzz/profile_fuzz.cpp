// Any text either reads as a profile or is refused, and a profile that was read survives being saved and read again.

#include "game/app_core/run_mode.h"
#include "game/app_core/time/time_manager.h"
#include "game/profile/local_profile_data.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  using namespace game;
  Slots slots;
  Slot<RunMode>().logging = false;
  Object::Create("Managers")->AddComponent<TimeManager>();

  const auto profile = LocalProfileData::FromJson({reinterpret_cast<const char*>(data), size});
  if (profile && !LocalProfileData::FromJson(profile->ToJson())) std::abort();
  return 0;
}
