#pragma once

#include "game/content_data/rows/skin_rows.h"
#include "game/prelude.h"

namespace game {

class DepartmentObjectLogic;
class HospitalMainViewController;
struct ProfileDepartmentData;

// Replaces its object's children by a skin. The old look stays until the new one has loaded, and after a failure.
class SkinLoader : public Component {
 public:
  // Just before the old look is removed.
  Action OnPreLoadSkin;
  // After each attempt, whether or not it succeeded.
  Action OnPostInstantiateSkin;

 protected:
  // Runs on the shared runner, so that it also works while this object is switched off.
  void Load(const std::string& assetName, const std::string& bundleName);
  void RemoveSkin();

 private:
  Routine DoInstantiateAsset(std::string assetName, std::string bundleName);

  // Of several loads that overlap, only the last is shown.
  int _latestRequest = 0;
};

// Shows one part of a hospital's skin.
class SkinCompositeLoader : public SkinLoader {
 public:
  void Describe(Fields& fields) override;

  void Initialize(Ref<HospitalMainViewController> hospital);
  void ShowCurrentSkinComposite(const std::string& hospitalId);
  void ShowSkinComposite(const std::string& skinId, const std::string& hospitalId);

  SkinCompositeType CompositeType = SkinCompositeType::ROOF;
  bool loadOnAwake = true;

 private:
  void OnStart() override;

  Ref<HospitalMainViewController> _controllerHospital;
};

// Shows the skin of one department.
class SkinDepartmentLoader : public SkinLoader {
 public:
  void Describe(Fields& fields) override;

  void OnDepartmentSkinChanged(std::shared_ptr<ProfileDepartmentData> record);
  void ShowDepartmentSkin(const std::string& departmentSkinId);
  void ShowCurrentDepartmentSkin();

  Ref<DepartmentObjectLogic> departmentObjectLogic;

 private:
  void OnStart() override { StartRoutine(ShowOnceBuilt()); }
  Routine ShowOnceBuilt();
};

}  // namespace game
