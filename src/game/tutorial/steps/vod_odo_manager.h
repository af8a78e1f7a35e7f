#pragma once

#include <any>

#include "game/app_core/singleton.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/vod_odo_id.h"

namespace game {

// Decides when a guided-tutorial step may show, and shows it.
class VodOdoManager : public Singleton<VodOdoManager> {
 public:
  // True when the step is shown, and also when it has no design row.
  bool RequestVodOdoDisplay(VodOdoID id, const std::string& entryMission = {}, Action onCloseAction = {},
                            Action onOpenAction = {}, std::any customData = {}, bool checkCompleted = false);
  bool RequestVodOdoDisplayUntilShown(VodOdoID id);
  void RequestVodOdoRefresh();
  bool CanExecuteVodOdo(VodOdoID id, const std::string& entryMission = {}, RowPtr<VodOdoDataEntry> vodOdoData = nullptr,
                        bool checkCompleted = false);
  // Shows a step without any test.
  void DisplayVodOdo(RowPtr<VodOdoDataEntry> row, Action onCloseAction = {}, Action onOpenAction = {},
                     std::any customData = {}, bool doNotSetSeenFlag = false);
  bool IsThereAVododoRequested() const { return CurrentVodOdoID != VodOdoID::None; }

  VodOdoID CurrentVodOdoID = VodOdoID::None;
};

}  // namespace game
