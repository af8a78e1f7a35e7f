#include "game/hospital_sim/departments/department_object_logic.h"

#include "engine/animation/animator.h"
#include "engine/graphics/mesh_renderer.h"
#include "engine/ui/widgets.h"
#include "game/app_core/input/input_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/rooms/expansion_floor_room.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/rooms/department_population_logic.h"
#include "game/hospital_view/rooms/hospital_floor_ui_config.h"
#include "game/hospital_view/skins/skin_loaders.h"

namespace game {
namespace {

constexpr float kBackgroundPulseSeconds = 1;
const Color kClear{1, 1, 1, 0};

}  // namespace

// ---- The interface

void DepartmentObjectLogic::PrepareVisuals() {
  _selectionColor.a = _selectionInitialAlpha;
  if (!_meshesToUpdateOnSelection.empty())
    _departmentDefaultTexture = _meshesToUpdateOnSelection.front()->SharedMaterial()->mainTexture;
  for (const auto& loader : _skinCompositeLoaders) {
    loader->OnPreLoadSkin.Add(this, &DepartmentObjectLogic::BeforeCompositeSkinLoads);
    loader->OnPostInstantiateSkin.Add(this, &DepartmentObjectLogic::AfterCompositeSkinLoads);
    loader->Initialize(getSceneController());
    if (!loader->loadOnAwake) loader->ShowCurrentSkinComposite(HospitalId());
  }
  ShowConstructionMark(false);
  if (_selectionBorder) _selectionBorder->SetActive(false);
}

void DepartmentObjectLogic::CreateInterface() {
  if (!_uiPrefab || !_uiParent) return;
  uiConfig = Instantiate<DepartmentUiConfig>(_uiPrefab, _uiParent->object);
  uiConfig->departmentObjectLogic = this;
  uiConfig->SubscribeToDepartmentSkinEvents();
  ShowGroup(&DepartmentUiConfig::roomUiActiveGroup, !_isNewRoom);
  ShowGroup(&DepartmentUiConfig::roomUiBuildingGroup, _isNewRoom);
  ShowGroup(&DepartmentUiConfig::roomUiWarningGroup, false);
  ShowGroup(&DepartmentUiConfig::roomUiStatusGroup, false);
  ShowGroup(&DepartmentUiConfig::roomUiCycleGroup, false);

  if (const auto floorUiConfig = uiConfig.As<HospitalFloorUiConfig>()) {
    floorUiConfig->Init(HospitalId());
    floorUiConfig->UpdateStaticValues();
    const auto button = uiConfig->roomUiActiveGroup->GetComponentInChildren<Button>(Search::IncludeInactive);
    button->onClick.Add(roomBehaviour.As<ExpansionFloorRoom>(), &ExpansionFloorRoom::ShowFloorPrerequisitesScene);
    return;
  }
  if (uiConfig->roomPassiveMissionGroup) uiConfig->roomPassiveMissionGroup->SetActive(false);
  ShowGroup(&DepartmentUiConfig::roomEditGroup, false);
  ShowGroup(&DepartmentUiConfig::roomUiActiveCollectedGroup, false);
  SetCycleIcon();
}

void DepartmentObjectLogic::EnableAllUI(bool shouldEnable) {
  if (departmentImageButton) departmentImageButton->raycastTarget = shouldEnable;
  if (!_uiParent) return;
  _uiParent->alpha = shouldEnable ? 1 : 0;
  _uiParent->interactable = shouldEnable;
  _uiParent->blocksRaycasts = shouldEnable;
}

// ---- Offering a slot for building

void DepartmentObjectLogic::ToggleSelectionForConstructionLogic(bool activate) {
  if (activate == _selectionModeEnabled) return;
  _selectionModeEnabled = activate;
  ShowConstructionMark(activate);
  for (const auto& mesh : _meshesToUpdateOnSelection) {
    mesh->GetMaterial()->mainTexture = activate ? _selectionTexture : _departmentDefaultTexture;
  }
}

void DepartmentObjectLogic::ShowConstructionMark(bool show) {
  for (const auto& each : _selectionObjectsToEnable) each->SetActive(show);
  _selectionPulse.Cancel();
  _selectionBackgroundPulse.Cancel();
  const auto pulse = [](const Ref<Image>& image, Color from, Color to, float seconds) {
    image->color = from;
    return Tween::Tint(image->object, to, seconds).SetEase(Ease::InOutSine).SetLoop(LoopType::PingPong);
  };

  if (departmentImageButton) {
    Color brightest = _selectionColor;
    brightest.a = _selectionEndingAlpha;
    departmentImageButton->color = kClear;
    if (show) _selectionPulse = pulse(departmentImageButton, _selectionColor, brightest, _selectionPulseCycle);
  }
  if (const auto& background = _departmentImageButtonBackground) {
    background->SetActive(show);
    background->color = kClear;
    if (show) {
      _selectionBackgroundPulse =
          pulse(background, _selectionBackgroundStartColor, _selectionBackgroundEndColor, kBackgroundPulseSeconds);
    }
  }
}

void DepartmentObjectLogic::SetRoomAsSelectedForConstruction() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  if (_selectionModeEnabled && InputManager::Instance()->NativeInputIsActive) container->SetCurrentRoomAsSelected();
  container->gridLogic->DeselectLastRoom();
}

void DepartmentObjectLogic::ToggleConstructionSelectConfirmation(bool enable) {
  if (_deptConstructionConfirmSelection) _deptConstructionConfirmSelection->ToggleConfirmationButtons(enable);
}

// ---- Figures and skins

Ref<DepartmentPopulationLogic> DepartmentObjectLogic::PopulationLogicHandler() {
  if (!_populationLogicHandler && departmentRoomObj) {
    _populationLogicHandler =
        departmentRoomObj->GetComponentInChildren<DepartmentPopulationLogic>(Search::IncludeInactive);
  }
  return _populationLogicHandler;
}

void DepartmentObjectLogic::InitializePopulation() {
  const auto figures = IsRealRoom() ? PopulationLogicHandler() : nullptr;
  if (figures) figures->ShowAllCurrentStaff(CurrentCharacterNumber(), departmentData);
}

void DepartmentObjectLogic::HookSkinLoader() {
  if (!skinDepartmentLoader) return;
  skinDepartmentLoader->OnPreLoadSkin.Add(this, &DepartmentObjectLogic::BeforeDepartmentSkinLoads);
  skinDepartmentLoader->OnPostInstantiateSkin.Add(this, &DepartmentObjectLogic::AfterDepartmentSkinLoads);
}

void DepartmentObjectLogic::BeforeDepartmentSkinLoads() {
  if (departmentRoomObj) _roomObjName = departmentRoomObj->name;
}

void DepartmentObjectLogic::AfterDepartmentSkinLoads() {
  if (!departmentRoomObj || !departmentRoomObj->IsWithin(*object)) {
    departmentRoomObj = skinDepartmentLoader->object->FindChild(_roomObjName);
  }
  _roomObjName.clear();
  _populationLogicHandler =
      skinDepartmentLoader->GetComponentInChildren<DepartmentPopulationLogic>(Search::IncludeInactive);
  ShowLevel();
  if (!_populationLogicHandler) return;
  _populationLogicHandler->Init(getSceneController());
  InitializePopulation();
  if (roomBehaviour) roomBehaviour->RedrawPatients();
}

void DepartmentObjectLogic::ShowLevel() {
  if (!skinDepartmentLoader) return;
  for (const auto& look : skinDepartmentLoader->GetComponentsInChildren<Animator>(Search::IncludeInactive))
    look->SetInteger("Level", currentLevel);
}

void DepartmentObjectLogic::BeforeCompositeSkinLoads() {
  _selectionMeshNames.clear();
  for (const auto& mesh : _meshesToUpdateOnSelection) _selectionMeshNames.push_back(mesh->object->name);
}

void DepartmentObjectLogic::AfterCompositeSkinLoads() {
  if (_selectionMeshNames.empty()) return;
  _meshesToUpdateOnSelection.clear();
  for (const std::string& name : std::exchange(_selectionMeshNames, {})) {
    for (const auto& loader : _skinCompositeLoaders) {
      const auto meshes = loader->GetComponentsInChildren<MeshRenderer>(Search::IncludeInactive);
      const auto found = std::ranges::find_if(meshes, [&](const auto& mesh) { return mesh->object->name == name; });
      if (found != meshes.end()) _meshesToUpdateOnSelection.push_back(*found);
    }
  }
}

}  // namespace game
