/*
 * Loads the art for a department's level and puts it in a container. Init() must come first, as it
 * looks up the rows from which SetEvo() picks the asset. SetEvo() goes through Load(), which keeps
 * one loading routine at a time, and the outcome is left in IsLoaded or HasFailed for others to
 * read.
 */
#include "game/live_events/departments/event_department_asset_logic.h"

#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/store/data_manager.h"
#include "game/live_events/event_support.h"

namespace game {

using namespace live;

void EventDepartmentAssetLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, assetContainer, notDefinedAssetName, notDefinedBundleId);
}

// Needs a current event, whose status is read without a test. Where the lookup fails the rows stay
// empty, which makes SetEvo() show the placeholder.
void EventDepartmentAssetLogic::Init(const std::string& id) {
  departmentId = id;
  const std::string& baseId = Events().CurrentEvent->status->baseId;
  const auto* departments = Design().EventDepartmentsDataMap.Find(baseId);
  evoDataByDepartment.clear();
  if (!departments) {
    GameLog::LogErrorFormat(
        "Unable to retrieve config for department with id [{0}]. There is no departments data for eventId [{1}]", id,
        baseId);
  } else if (!departments->Contains(id)) {
    GameLog::LogErrorFormat(
        "Unable to retrieve config for department with id [{0}]. There is no evo data for department and it [{1}]", id,
        baseId);
  } else {
    evoDataByDepartment = departments->At(id);
  }
}

void EventDepartmentAssetLogic::SetEvo(int evoNumber) {
  if (departmentId.empty() || evoDataByDepartment.empty()) return Load(notDefinedAssetName, notDefinedBundleId);
  // Asking again for the same level doesn't load it twice. The placeholder's branch above leaves
  // selectedEvo alone, so that level still loads once rows are there.
  if (selectedEvo == evoNumber) return;
  selectedEvo = evoNumber;
  const auto row = std::ranges::find(evoDataByDepartment, evoNumber, &EventDepartmentDataEntry::evonumber);
  if (row != evoDataByDepartment.end()) return Load((*row)->assetname, (*row)->assetbundlename);
  GameLog::LogErrorFormat(
      "Unable to load asset for department evo. There is no asset for department [{0}] and evo [{1}]", departmentId,
      evoNumber);
  HasFailed = true;
}

void EventDepartmentAssetLogic::Load(const std::string& assetName, const std::string& bundleId) {
  // A load still under way is stopped, or it could finish late and put its art over the newer one.
  _loading.Stop();
  _loading = StartRoutine(LoadRoutine(assetName, bundleId));
}

// The strings are taken by value because the routine runs on after Load() has returned.
Routine EventDepartmentAssetLogic::LoadRoutine(std::string assetName, std::string bundleId) {
  const auto loader = object->GetOrAddComponent<AssetLoaderAsyncOperation>();
  loader->Init(assetName, bundleId, true, AssetType::Template);
  co_await WaitUntil([loader] { return loader->IsDone; });
  const auto look = loader->LoadedObject.As<Template>();
  if (!look) {
    GameLog::LogErrorFormat("The target asset is null! AssetName: [{0}], BundleId: [{1}]", assetName, bundleId);
    HasFailed = true;
    co_return;
  }
  // The old art goes only once the new one is in hand, so a failed load leaves it standing.
  assetContainer->DestroyChildren();
  Instantiate(*look, assetContainer);
  IsLoaded = true;
}

}  // namespace game
