/*
 * Swaps the look of hospital parts and rooms for skins loaded from asset bundles. The two derived
 * loaders decide which skin applies, look up its asset and bundle names in the design data, and
 * pass them to Load. The base class then waits for the asset and replaces the object's children.
 * Composite loaders react to changes and previews for their hospital, while department loaders
 * first wait until their room has a record and is built. An empty or unknown skin id is logged and
 * starts no load.
 */
#include "game/hospital_view/skins/skin_loaders.h"

#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/skins/skin_notifiers.h"
#include "game/profile/local_profile_data.h"

namespace game {

void SkinLoader::Load(const std::string& assetName, const std::string& bundleName) {
  CoroutineUtils::Start(DoInstantiateAsset(assetName, bundleName));
}

void SkinLoader::RemoveSkin() {
  // Listeners are told first, while the old children still exist.
  OnPreLoadSkin();
  object->DestroyChildren();
}

// The names are taken by value because the coroutine goes on after Load has returned, when
// references to the caller's strings might no longer be valid.
Routine SkinLoader::DoInstantiateAsset(std::string assetName, std::string bundleName) {
  // Numbers the attempts so that an older one can tell it was overtaken. If loads 1 and 2 overlap,
  // the counter stands at 2, so load 1 wakes, finds 1 != 2 and stops without touching the children
  // or calling either action.
  const int request = ++_latestRequest;
  const auto loader = object->GetOrAddComponent<AssetLoaderAsyncOperation>();
  loader->Init(assetName, bundleName, true, AssetType::Template);
  // The shared runner keeps going if this object is destroyed, so a vanished loader must end the
  // wait too.
  co_await WaitUntil([loader] { return !loader || loader->IsDone; });
  // The loader is tested first because it lives on the same object as this component. Once it is
  // gone, _latestRequest must not be read.
  if (!loader || request != _latestRequest) co_return;

  if (const auto skin = loader->LoadedObject.As<Template>()) {
    // The old children go only once the new template is at hand, and before it is instantiated,
    // since DestroyChildren would otherwise remove the new skin as well.
    RemoveSkin();
    Instantiate(*skin, object);
  } else {
    GameLog::LogError("Missing asset: " + assetName + ", bundleName: " + bundleName);
  }
  OnPostInstantiateSkin();
}

void SkinCompositeLoader::Describe(Fields& fields) {
  SkinLoader::Describe(fields);
  FIELDS(fields, CompositeType, loadOnAwake);
}

void SkinCompositeLoader::OnStart() {
  // A change names only the hospital, so the skin is read from the profile. The profile must
  // therefore be updated before the event fires. A preview brings its own skin id and leaves the
  // profile out of it.
  SkinComponentsNotifier::OnSkinChanged().Add(this, &SkinCompositeLoader::ShowCurrentSkinComposite);
  SkinComponentsNotifier::OnSkinPreview().Add(this, &SkinCompositeLoader::ShowSkinComposite);
}

void SkinCompositeLoader::Initialize(Ref<HospitalMainViewController> hospital) {
  // Stored before anything is shown, because ShowSkinComposite compares hospital ids with it.
  _controllerHospital = hospital;
  if (loadOnAwake) ShowCurrentSkinComposite(hospital->hospitalId);
}

void SkinCompositeLoader::ShowCurrentSkinComposite(const std::string& hospitalId) {
  ShowSkinComposite(Profile().GetHospitalSkinId(hospitalId), hospitalId);
}

void SkinCompositeLoader::ShowSkinComposite(const std::string& skinId, const std::string& hospitalId) {
  // The events reach the loaders of every hospital, so each one drops ids that are not its own.
  // Before Initialize there is nothing to compare with, and any id passes.
  if (_controllerHospital && _controllerHospital->hospitalId != hospitalId) return;
  if (skinId.empty()) {
    return GameLog::LogError("A skinId is needed to load a skin composite. Assuming default skin, so loading nothing.");
  }
  const auto row = Design().GetSkinCompositeBySkinIdAndType(skinId, CompositeType);
  if (!row) {
    return GameLog::LogErrorFormat("A skin composite was not found with skinId {0} and type {1}. Aborting.", skinId,
                                   CompositeType);
  }
  Load(row->assetname, row->assetbundlename);
}

void SkinDepartmentLoader::Describe(Fields& fields) {
  SkinLoader::Describe(fields);
  // Optional, as ShowOnceBuilt copes with a missing reference by logging it and stopping.
  OPTIONAL_FIELDS(fields, departmentObjectLogic);
}

Routine SkinDepartmentLoader::ShowOnceBuilt() {
  const Ref<DepartmentObjectLogic> department = departmentObjectLogic;
  if (!department) {
    GameLog::LogError(
        "SkinDepartmentLoader needs a DepartmentObjectLogic to retrieve specific department data. Ensure it's hooked "
        "up through the editor.");
    co_return;
  }
  // The record may arrive after this component starts, and everything below reads it.
  co_await WaitUntil([department] { return department->profileDepartmentData != nullptr; });
  if (department->state == DepartmentState::OnConstruction) {
    GameLog::LogFormat("Department {0} is in construction. Destroying default skin.", department->departmentType);
    // Clears the room while it is being built. Its skin is loaded after construction ends.
    RemoveSkin();
    co_await WaitWhile([department] { return department->state == DepartmentState::OnConstruction; });
  }
  ShowCurrentDepartmentSkin();
  // Subscribed last, so no skin appears during construction. A change made in the meantime isn't
  // lost, because the line above reads the current id from the record.
  SkinDepartmentsNotifier::OnDepartmentSkinChanged().Add(this, &SkinDepartmentLoader::OnDepartmentSkinChanged);
}

void SkinDepartmentLoader::OnDepartmentSkinChanged(std::shared_ptr<ProfileDepartmentData> record) {
  const auto own = departmentObjectLogic ? departmentObjectLogic->profileDepartmentData : nullptr;
  // All three values must agree. Two rooms of the same type in one hospital differ only in their
  // room number, and would otherwise both take the new skin.
  if (own && record->HospitalId == own->HospitalId && record->RoomNumber == own->RoomNumber &&
      record->Type == own->Type) {
    ShowDepartmentSkin(record->CurrentDepartmentSkinId);
  }
}

void SkinDepartmentLoader::ShowCurrentDepartmentSkin() {
  // Needs the room's record to be present. ShowOnceBuilt waits for it before calling.
  ShowDepartmentSkin(departmentObjectLogic->profileDepartmentData->CurrentDepartmentSkinId);
}

void SkinDepartmentLoader::ShowDepartmentSkin(const std::string& departmentSkinId) {
  if (departmentSkinId.empty()) {
    return GameLog::LogError(
        "A departmentSkinId is needed to load a department skin. Assuming default skin, so loading nothing.");
  }
  const auto row = Design().SkinDepartmentDataMap.Get(departmentSkinId);
  if (!row) {
    return GameLog::LogErrorFormat("A department skin was not found with departmentSkinId {0}. Aborting.",
                                   departmentSkinId);
  }
  Load(row->assetname, row->assetbundlename);
}

}  // namespace game
