#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/item_enums.h"
#include "game/tutorial/hints/god_voice_controler_logic.h"

namespace game {

class PlayerRankView;

NAMED_ENUM(PlayerTopBarButtons, PATIENTS, BEDS, REPUTATION, SOFT_CURRENCY, HARD_CURRENCY, RESOURCE_VACCINE,
           RESOURCE_STETHOSCOPE, RESOURCE_BLOODBAG, NEXT_RANK, HR_CVS, EVENT_TOKENS, MAX);

// The player's counters: currencies, reputation, patients and beds.
class PlayerTopBarLogic : public Singleton<PlayerTopBarLogic> {
 public:
  void Init();
  void ConsumablesRegistration(bool registration);
  void onPostLoadingCurrentScene();
  void UpdatePatients();
  void UpdateBeds(bool rushed = false);

  void ToggleTopBar(bool toggle);
  void ToggleHospitalInfo(bool enable);
  void ToggleReputationInfo(bool enable);
  void toggleTrainingCardsInfo(bool enable);
  void ToggleResourceItemsInfo(bool enable);
  void ShowResourceItemStatus(ResearchResourceType type);
  void ToggleTopBarObject(PlayerTopBarButtons type, bool enable);
  void ToggleButtons(bool toggle);
  void ShowButtons(bool show);
  void ButtonOverrideForMainThread();
  void StopSpentSequence();
  Vec2 getMenuPos(GodVoiceMenus type);

  bool buttonsToggle = true;
  Ref<PlayerRankView> playerRank;
};

}  // namespace game
