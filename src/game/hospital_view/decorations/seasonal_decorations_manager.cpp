/*
 * Finds the season that is running and loads its decorations into a hospital's anchors. Init
 * chooses the season through FindRunningSeason and hands the anchors to Decorate, which sends the
 * assets through PlaceAll and Place and swaps materials on named meshes. The loads are
 * asynchronous, so the objects may appear some time after Init returns. currentActiveEvent is the
 * shared state: the public checks for covers and tiles read it and do nothing before a season has
 * been found.
 */
#include "game/hospital_view/decorations/seasonal_decorations_manager.h"

#include "engine/base/text.h"
#include "engine/graphics/mesh_renderer.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"

namespace game {
namespace {

using Status = SeasonalDecorationsManager::RuntimeEventStatus;

// Both dates get the same time of day appended, and Trim removes the space left over when that
// time is empty. If either fails to parse, the row is logged and yields nothing, so the search
// passes over it.
std::optional<Status> StatusOf(const RowPtr<SeasonalDecorationsEntry>& row, const std::string& changeDayTime) {
  const auto start = DateTime::Parse(Trim(row->eventstartdate + " " + changeDayTime));
  const auto end = DateTime::Parse(Trim(row->eventenddate + " " + changeDayTime));
  if (start && end) return Status{row->eventdecorationid, *start, *end, row};
  GameLog::LogErrorFormat("The seasonal decoration {0} has an invalid date", row->eventdecorationid);
  return std::nullopt;
}

}  // namespace

void SeasonalDecorationAnchors::MaterialChangeConfig::Describe(Fields& fields) {
  FIELDS(fields, MaterialChangeTargetIds, MeshToChange);
}

void SeasonalDecorationAnchors::Describe(Fields& fields) {
  Component::Describe(fields);
  // decoratedFor is left out because Decorate fills it in at run time.
  FIELDS(fields, _anchorForCameraVFX, _anchorForEnvironmentDecorations, _anchorForHospitalTileDecorations,
         _anchorForRoofDecorations, _materialsChangeConfiguration);
}

// This comparison and the one in HasExpired are strict, so a season is not yet active at exactly
// StartTime but still is at exactly EndTime.
bool Status::HasStarted() const { return StartTime < TimeManager::Now(); }

bool Status::HasExpired() const { return EndTime < TimeManager::Now(); }

// Negative before the start and MaxValue after the end. CurrentDay counts from 0 on this: 36 hours
// in, it gives 1.
TimeSpan Status::ElapsedTime() const { return HasExpired() ? TimeSpan::MaxValue() : TimeManager::Now() - StartTime; }

TimeSpan Status::RemainingTime() const { return HasStarted() ? EndTime - TimeManager::Now() : TimeSpan::MinValue(); }

void SeasonalDecorationsManager::Init(Ref<HospitalMainViewController> sceneController) {
  if (Design().SeasonalDecorationsDataMap.empty()) {
    return GameLog::LogWarning(
        "There are no seasonal decorations in list. Unable to initialize SeasonalDecorationsManager");
  }
  if (!FindRunningSeason()) return;
  if (const auto anchors = sceneController->GetComponent<SeasonalDecorationAnchors>()) Decorate(*anchors);
}

bool SeasonalDecorationsManager::FindRunningSeason() {
  // The first active row in the map's order wins when seasons overlap. If none is active,
  // currentActiveEvent keeps its earlier value.
  for (const auto& [id, row] : Design().SeasonalDecorationsDataMap) {
    const auto status = StatusOf(row, Design().GeneralValue(GeneralDataEntriesId::ChangeDayTime).stringvalue);
    if (!status || !status->IsActive()) continue;
    currentActiveEvent = status;
    return true;
  }
  return false;
}

void SeasonalDecorationsManager::Decorate(SeasonalDecorationAnchors& anchors) {
  if (anchors.decoratedFor == currentActiveEvent->Id) return;
  // Set before the loads finish, so a second Init in the meantime does not place everything twice.
  anchors.decoratedFor = currentActiveEvent->Id;
  const SeasonalDecorationsEntry& row = *currentActiveEvent->seasonalDecorationConfig;
  if (row.cameraeffectsnameassetname != Constants::TARGET_NONE) {
    Place(row.cameraeffectsnameassetname, row.cameraeffectsassetbundle, anchors._anchorForCameraVFX);
  }
  PlaceAll(row.environmentdecorationassetnames, row.environmentdecorationassetbundles,
           anchors._anchorForEnvironmentDecorations);
  checkForHospitalTileDecorations(anchors._anchorForHospitalTileDecorations);
  PlaceAll(row.roofdecorationassetnames, row.roofdecorationassetbundles, anchors._anchorForRoofDecorations);

  // The three lists are matched by index, so the shortest sets the count: sizes 3, 3 and 2 give
  // two changes.
  const size_t changes = std::min(
      {row.materialchangesourceids.size(), row.materialchangesourcebundle.size(), row.materialchangetargetids.size()});
  for (size_t i = 0; i < changes; ++i) {
    const auto target = std::ranges::find(anchors._materialsChangeConfiguration, row.materialchangetargetids[i],
                                          &SeasonalDecorationAnchors::MaterialChangeConfig::MaterialChangeTargetIds);
    // A hospital without this target is passed over, and the remaining changes still apply.
    if (target == anchors._materialsChangeConfiguration.end()) continue;
    // Copied for the callback, which may run after target has gone out of scope.
    const Ref<MeshRenderer> mesh = target->MeshToChange;
    const std::string& bundle = row.materialchangesourcebundle[i];
    StartRoutine(
        AssetLoaderAsyncOperation::LoadAsset<Material>(AssetName(row.materialchangesourceids[i], bundle), bundle, true,
                                                       {mesh, [mesh](const std::shared_ptr<Material>& material) {
                                                          if (material) mesh->SetMaterial(material);
                                                        }}));
  }
}

void SeasonalDecorationsManager::checkForDepartmentCoverDecoration(Ref<Object> anchor) {
  if (!currentActiveEvent) return;
  const SeasonalDecorationsEntry& row = *currentActiveEvent->seasonalDecorationConfig;
  PlaceAll(row.departmentcoverdecorationassetname, row.departmentcoverdecorationassetbundle, anchor);
}

void SeasonalDecorationsManager::checkForHospitalTileDecorations(Ref<Object> anchor) {
  if (currentActiveEvent) setHospitalTileDecorations(currentActiveEvent->seasonalDecorationConfig, anchor);
}

void SeasonalDecorationsManager::setHospitalTileDecorations(RowPtr<SeasonalDecorationsEntry> config,
                                                            Ref<Object> anchor) {
  PlaceAll(config->hospitaltiledecorationassetnames, config->hospitaltiledecorationassetbundles, anchor);
}

void SeasonalDecorationsManager::PlaceAll(const std::vector<std::string>& names,
                                          const std::vector<std::string>& bundles, Ref<Object> anchor) {
  // Names and bundles pair up by index; a name without a bundle is left out.
  for (size_t i = 0; i < std::min(names.size(), bundles.size()); ++i) Place(names[i], bundles[i], anchor);
}

void SeasonalDecorationsManager::Place(const std::string& name, const std::string& bundle, Ref<Object> anchor) {
  // With no anchor set, nothing is loaded at all.
  if (!anchor) return;
  StartRoutine(AssetLoaderAsyncOperation::LoadAsset<Template>(
      AssetName(name, bundle), bundle, true, {anchor, [anchor](const std::shared_ptr<Template>& decoration) {
                                                if (decoration) Instantiate(*decoration, anchor);
                                              }}));
}

// Assets of the built-in bundle are found by path, the others by bare name. No separator is added:
// a path of "Decor/" and a name of "Tree" give "Decor/Tree".
std::string SeasonalDecorationsManager::AssetName(const std::string& name, const std::string& bundle) const {
  const bool isBuiltIn = bundle == AssetLoaderAsyncOperation::NULL_AB_NAME;
  return isBuiltIn && currentActiveEvent ? currentActiveEvent->seasonalDecorationConfig->pathtoresourceassets + name
                                         : name;
}

}  // namespace game
