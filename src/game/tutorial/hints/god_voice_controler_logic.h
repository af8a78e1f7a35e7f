#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/tutorial_rows.h"

namespace game {

class HospitalMainViewController;

NAMED_ENUM(GodVoiceMenus, MinTopBar, Narrative, Operations, Missions, Info, Store, MaxTopBar, MinPlayerTopBar, Pacients,
           Beds, Reputation, Cash, HardCurrency, MaxPlayerTopBar);

// The hint bubbles over rooms and top-bar buttons.
class GodVoiceControlerLogic : public Singleton<GodVoiceControlerLogic> {
 public:
  void Init(Ref<HospitalMainViewController> controller);
  void addGodVoices(const std::vector<RowPtr<GodVoiceDataEntry>>& godVoices);
  void removeGodVoices(const std::vector<RowPtr<GodVoiceDataEntry>>& godVoices);
  void resetGodVoices();
  void onHospitalFocus();
  void showGodVoices(bool show);
  void checkForceChange(ForceCloseCondition condition);
};

}  // namespace game
