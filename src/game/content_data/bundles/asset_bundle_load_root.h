#pragma once

#include "game/prelude.h"

namespace game {

// Sits above a group of asset loaders, which a scene transition has it load before the scene is shown.
class AssetBundleLoadRoot : public Component {
 public:
  void Describe(Fields& fields) override;

  // Keeps the object inactive for as long as the transition waits for bundles.
  Routine ForceInactiveABs();
  // Runs the chosen passes, then switches the listed objects and components.
  Routine LoadAllRootABs(bool setLoadingScreenLogic);

  bool WaitForPrefabsABLoad = true;
  bool WaitForImagesABLoad = true;
  bool WaitForEventDepartmentABLoad = false;

 private:
  Routine LoadAllChildImageABs(bool setLoadingScreenLogic);
  Routine LoadAllChildPrefabABs(bool setLoadingScreenLogic);
  Routine LoadAllChildEventDepartmentABs(bool setLoadingScreenLogic);

  bool _saveInactive = true;  // The image pass needs it too.
  std::vector<Ref<Object>> _activateAfterABLoad;
  std::vector<Ref<Component>> _enableAfterABLoad;
  std::vector<Ref<Object>> _desactivateAfterABLoad;
  std::vector<Ref<Component>> _disableAfterABLoad;
};

}  // namespace game
