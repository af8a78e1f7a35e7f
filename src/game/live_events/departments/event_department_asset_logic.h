#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/prelude.h"

namespace game {

// Shows the art of an event department at its evolution level.
class EventDepartmentAssetLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(const std::string& id);
  // Without rows it shows the placeholder.
  void SetEvo(int evoNumber);

  bool IsLoaded = false;
  // Its asset was not found, so a load root stops waiting for it.
  bool HasFailed = false;

 private:
  void Load(const std::string& assetName, const std::string& bundleId);
  Routine LoadRoutine(std::string assetName, std::string bundleId);

  Ref<Object> assetContainer;
  std::string notDefinedAssetName;
  std::string notDefinedBundleId;
  std::vector<RowPtr<EventDepartmentDataEntry>> evoDataByDepartment;
  std::string departmentId;
  int selectedEvo = -1;
  RoutineHandle _loading;
};

}  // namespace game
