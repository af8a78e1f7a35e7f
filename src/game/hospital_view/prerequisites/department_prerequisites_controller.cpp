#include "game/hospital_view/prerequisites/department_prerequisites_controller.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/rooms/expansion_floor_room.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/prerequisites/department_prerequisite_validation_logic.h"
#include "game/hospital_view/prerequisites/department_prerequisites_scene_model.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/records/staff_records.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/lookup/staff_display_config.h"
#include "game/store/economy/top_up_manager.h"
#include "game/store/scene/store_scene_model.h"

namespace game {

using namespace hospital_ui;

namespace {

using Validator = DepartmentPrerequisiteValidationLogic;

RowPtr<PlayerRankEntry> RankAtLevel(int level) {
  const auto& ranks = Design().PlayerRankDataMap;
  RowPtr<PlayerRankEntry> reached = ranks.Get(1);
  for (const auto& [id, rank] : ranks) {
    if (rank->ranklevelrequirement > level) break;
    reached = rank;
  }
  return reached;
}

// Runs the action once the screen that is closing has gone.
Routine AfterTransition(Action action) {
  co_await NextFrame();
  co_await TransitionsOver();
  action();
}

}  // namespace

void DepartmentPrerequisiteDataLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, PrerequisiteTitle, PrerequisiteProgress, PrerequisiteIsCompletedCheck, PrerequisiteRequiredAmount,
         PrerequisiteIcon);
}

void DepartmentPrerequisiteDataLogic::Initialize(int current, int total, const std::string& name, PicturePtr sprite,
                                                 const std::string& assetName, const std::string& bundleName) {
  const bool isDone = current >= total;
  PrerequisiteTitle->SetText(name);
  PrerequisiteProgress->SetValue(isDone ? 1 : Fraction(current, total));
  PrerequisiteIsCompletedCheck->SetActive(isDone);
  PrerequisiteRequiredAmount->SetText(Constants::GetCultureLocalizedAmount(std::min(current, total)) + "/" +
                                      Constants::GetCultureLocalizedAmount(total));
  if (sprite) {
    PrerequisiteIcon->SetPicture(sprite);
  } else if (!assetName.empty()) {
    AsyncLoader = object->GetOrAddComponent<AssetLoaderAsyncOperation>();
    AsyncLoader->LoadAssetIntoImage(PrerequisiteIcon, assetName, bundleName);
  }
}

bool DepartmentPrerequisiteDataLogic::IsInitialized() const { return !AsyncLoader || AsyncLoader->ImageIsLoaded; }

void DepartmentPrerequisitesController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _departmentTitleText, _departmentInstanceText, _departmentCostText, _departmentCostImage,
         _currencySprite, _prerequisitesAnchor, _prerequisiteReputation, _prerequisiteStaff, _prerequisiteDepartment,
         _prerequisiteDepartmentLevel, _backButtonObj);
}

Routine DepartmentPrerequisitesController::InitSequence(std::shared_ptr<SceneModel> model) {
  if (IsInitialized) co_return;
  sceneModel = model;
  _prerequisitesModel = std::dynamic_pointer_cast<DepartmentPrerequisitesSceneModel>(model);
  InitializeGeneralData();
  co_await InitializePrerequisitesData();
  IsInitialized = true;
}

void DepartmentPrerequisitesController::InitializeGeneralData() {
  const DepartmentDataEntry& row = *_prerequisitesModel->CurrentDepartmentConfigData;
  const int instance = _prerequisitesModel->DepartmentInstanceToCheck;
  _departmentTitleText->SetText(Translate(row.namelocalizedkey));
  _departmentInstanceText->SetText(fmt::format("{}/{}", instance, row.reputationlimits.size()));
  DepartmentsHelper::GetDepartmentCost(row.departmenttype, instance - 1, ActiveHospitalId(), _price, _currencyType);
  _departmentCostText->SetText(Constants::GetCultureLocalizedAmount(_price));
  ShowCurrency(_departmentCostImage, _currencySprite, _currencyType);
}

Routine DepartmentPrerequisitesController::InitializePrerequisitesData() {
  const auto validator = _prerequisitesModel->PrerequisiteValidator;
  const auto row = Design().DepartmentPrerequisitesDataMap.Get(validator->PrerequisiteID);
  if (!row) {
    GameLog::LogError("Prerequisites missing: " + validator->PrerequisiteID);
    _prerequisiteReputation->SetActive(false);
    co_return;
  }
  ShowPlayerLevelItem();
  if (validator->IsStaffRequired) AddStaffItems(*row);
  if (validator->IsDeptAmountRequired || validator->IsDeptLevelRequired) AddDepartmentItems(*row);
  for (const auto& item : GetComponentsInChildren<DepartmentPrerequisiteDataLogic>()) {
    if (!item->IsInitialized()) co_await NextFrame();
  }
}

void DepartmentPrerequisitesController::ShowPlayerLevelItem() {
  const auto level = Validator::RequiredPlayerLevel(*_prerequisitesModel->CurrentDepartmentConfigData,
                                                    _prerequisitesModel->DepartmentInstanceToCheck);
  if (!level) return _prerequisiteReputation->SetActive(false);
  const auto rank = RankAtLevel(*level);
  _prerequisiteReputation->Initialize(PlayerLevel(), *level, Translate(Localization::Constants().ReputationLabel),
                                      nullptr, rank ? rank->rankassetpath : "",
                                      AssetLoaderAsyncOperation::NULL_AB_NAME);
}

void DepartmentPrerequisitesController::AddStaffItems(const DepartmentPrerequisitesEntry& row) {
  for (const Validator::StaffNeed& need : Validator::StaffNeeds(row)) {
    const std::string name =
        Translate(ProfileStaffData::GetLocalizationKeyForStaffCategory(need.category, Pluralization::One));
    InstantiatePrerequisite(_prerequisiteStaff)
        ->Initialize(need.current, need.total, name, StaffDisplayConfig::Common().GetStaffIcon(need.category));
  }
}

void DepartmentPrerequisitesController::AddDepartmentItems(const DepartmentPrerequisitesEntry& row) {
  for (const Validator::DepartmentNeed& need : Validator::DepartmentNeeds(row, ActiveHospitalId())) {
    std::string name = Constants::GetDepartmentLocalizedNameByCategory(need.type);
    if (need.isLevel) name = Format(Translate("Store/PopUp_Prerequisites_Label_Level"), name);
    const auto offer = StoreOfferFor(need.type, ActiveHospitalId());
    InstantiatePrerequisite(need.isLevel ? _prerequisiteDepartmentLevel : _prerequisiteDepartment)
        ->Initialize(need.current, need.total, name, nullptr, offer ? offer->IconName : "",
                     offer ? IconBundleOf(*offer) : "");
  }
}

Ref<DepartmentPrerequisiteDataLogic> DepartmentPrerequisitesController::InstantiatePrerequisite(const Template& item) {
  return Instantiate<DepartmentPrerequisiteDataLogic>(item, _prerequisitesAnchor);
}

void DepartmentPrerequisitesController::OnBackTransition() {
  if (_backButtonObj->IsActiveSelf()) {
    PlaySound(AudioEventsType::ButtonAccept_A);
  } else if (!PopUps().IsAnyActivePopUp()) {
    return InitializationManager::DisplayExitGamePopUp();
  }
  SceneController::OnBackTransition();
}

void HospitalFloorPrerequisitesController::Describe(Fields& fields) {
  DepartmentPrerequisitesController::Describe(fields);
  FIELDS(fields, _acceptButton);
  METHODS(fields, OnBackButtonPressed, OnGoToShop);
}

Ref<ExpansionFloorRoom> HospitalFloorPrerequisitesController::FloorRoom() const {
  return std::dynamic_pointer_cast<HospitalFloorPrerequisitesSceneModel>(_prerequisitesModel)->RoomBehavior;
}

void HospitalFloorPrerequisitesController::InitializeGeneralData() {
  DepartmentPrerequisitesController::InitializeGeneralData();
  _acceptButton->SetActive(true);
  _acceptButton->interactable = _prerequisitesModel->PrerequisiteValidator->AreAllPrerequisitesDone();
  _acceptButton->onClick.Add(this, &HospitalFloorPrerequisitesController::OnAccept);
}

void HospitalFloorPrerequisitesController::OnAccept() {
  if (const int balance = BalanceOf(_currencyType); balance < _price) {
    TopUpManager::Instance()->ShowTopUp(_price, balance, nullptr, false);
  } else if (ActiveHospital()->SetSelectionState(DepartmentType::EXPANSION_FLOOR)) {
    FloorRoom()->OnAcceptBuildingExpansionFloor();
  }
  OnBackTransition();
}

void HospitalFloorPrerequisitesController::OnBackTransition() {
  ActiveHospital()->DeactivateSelectionState();
  DepartmentPrerequisitesController::OnBackTransition();
}

void HospitalFloorPrerequisitesController::OnBackButtonPressed() {
  ReportClick("STDP_011");
  OnBackTransition();
}

void HospitalFloorPrerequisitesController::OnGoToShop() {
  OnBackTransition();
  PlaySound(AudioEventsType::ButtonSelectHospital);
  const auto store = StoreModel(ActiveHospital(), _currencyType);
  store->OnBackTransitionAction = {
      FloorRoom(), [room = FloorRoom()] {
        CoroutineUtils::Start(AfterTransition({room, &ExpansionFloorRoom::ShowFloorPrerequisitesScene}));
      }};
  CoroutineUtils::Start(AfterTransition({kNoOwner, [store] { OpenStore(store); }}));
  ReportClick("UPPU_003");
}

}  // namespace game
