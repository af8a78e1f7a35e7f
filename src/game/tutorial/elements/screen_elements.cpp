/*
 * Connects tutorial steps with the screens beneath them. The elements run their base's Initialize
 * first and then read the live screen or the profile; where their data is missing, they ask to be
 * closed or leave their extras undone. The components that show an object by a step, and the one
 * that copies the room's name, instead look again in every frame, so they follow changes without
 * being told. Nothing here changes the profile; it is only read.
 */
#include "game/tutorial/elements/screen_elements.h"

#include "engine/base/text.h"
#include "engine/ui/widgets.h"
#include "game/app_core/input/input_camera.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/skin_rows.h"
#include "game/content_data/rows/tutorial_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"
#include "game/hospital_view/perks/perk_common_item_handler.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/skins/skin_scene_controller.h"
#include "game/meta_screens/top_bars/hospital_top_bar_buttons.h"
#include "game/meta_screens/world_map/hospital_panels.h"
#include "game/meta_screens/world_map/world_map_scene_controller.h"
#include "game/mission_screens/main/mission_main_canvas_logic.h"
#include "game/mission_screens/panel/mission_description_logic.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/mission_records.h"
#include "game/tutorial/steps/vod_odo_element.h"
#include "game/tutorial/steps/vod_odo_pointer.h"
#include "game/tutorial/steps/vod_odo_scene_controller.h"
#include "game/tutorial/tutorial_support.h"

namespace game {
namespace {

// "First" means first in the order of the skin table, not the one the player got first. Ids that
// contain "default", in upper or lower case, are passed over. Empty if the player owns no other
// skin.
std::optional<DepartmentSkinCategory> CategoryOfFirstCustomSkin() {
  for (const RowPtr<SkinDepartmentEntry>& skin : Design().SkinDepartmentDataMap.Values()) {
    const std::string& id = skin->departmentskinid;
    if (!Contains(ToLower(id), "default") && Profile().GetOwnedDepartmentSkinAmount(id) > 0)
      return skin->departmentskincategory;
  }
  return std::nullopt;
}

}  // namespace

void HospitalCameraPan::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, OnPanComplete);
}

void HospitalCameraPan::OnStart() {
  HideLoadingScreen();
  // The end of the pan only starts a routine, and OnPanComplete is called from that, once
  // AfterTransitions lets it through.
  ActiveHospital()->inputCameraLogic->PanOverHospital(
      {this, [this] { StartRoutine(tutorial::AfterTransitions([this] { OnPanComplete(); })); }});
}

void PerkVodOdoElement::Describe(Fields& fields) {
  VodOdoElement::Describe(fields);
  FIELDS(fields, _previousPercentage, _previousPercentageIcon, _nextPercentage, _nextPercentageIcon, _costText,
         _upgradeDuration, _departmentLevelRequirementText, _departmentLevelRequirementSlider, _departmentLevelMetIcon,
         _departmentIcon);
}

// Copies texts and pictures that the perk page already displays instead of working them out, so
// the page must be filled in before this runs. The copy is made once and does not follow later
// changes of the page.
void PerkVodOdoElement::Initialize(Ref<VodOdoSceneController> sceneController) {
  VodOdoElement::Initialize(sceneController);
  const auto* pages = CustomData<std::vector<Ref<PerkCommonItemHandler>>>();
  // No list, an empty list and an empty first entry all end the step, since there would be nothing
  // to show.
  if (!pages || pages->empty() || !pages->front()) {
    GameLog::LogError("Couldn't get perk list to display!");
    return CloseWhenPossible();
  }
  const PerkCommonItemHandler& page = *pages->front();
  _previousPercentage->SetText(page.PerkPreviousPercentageText->GetText());
  _previousPercentageIcon->SetPicture(page.PerkPreviousPercentageIcon->GetPicture());
  _nextPercentage->SetText(page.PerkNextPercentageText->GetText());
  _nextPercentageIcon->SetPicture(page.PerkNextPercentageIcon->GetPicture());
  _costText->SetText(page.PerkUpgradeCost->GetText());
  _upgradeDuration->SetText(page.PerkUpgradeTime->GetText());
  _departmentLevelRequirementText->SetText(page.DepartmentLevelRequirementText->GetText());
  _departmentLevelRequirementSlider->SetValue(page.DepartmentLevelRequirementSlider->NormalizedValue());
  // Counts the page's icon as shown only if its parents are shown too.
  _departmentLevelMetIcon->SetActive(page.DepartmentLevelMetIcon->IsActiveInHierarchy());
  _departmentIcon->SetPicture(page.DepartmentIcon->GetPicture());
}

void UpgradeMissionVodOdoElement::Describe(Fields& fields) {
  VodOdoElement::Describe(fields);
  FIELDS(fields, threeButtonsConfig, fourButtonsConfig, fiveButtonsConfig);
}

void UpgradeMissionVodOdoElement::Initialize(Ref<VodOdoSceneController> sceneController) {
  VodOdoElement::Initialize(sceneController);
  // Skips empty entries and buttons that are hidden, themselves or through a parent.
  const auto count = CountIf(DepartmentGroupMenuLogic::CurrentButtonsList(),
                             [](const auto& button) { return button && button->IsActiveInHierarchy(); });
  GameLog::LogFormat("VODODO: amount of active buttons are {0}", count);
  // Exactly one layout is shown for any count: 2 buttons still take the one for three, and 6 take
  // the one for five.
  threeButtonsConfig->SetActive(count < 4);
  fourButtonsConfig->SetActive(count == 4);
  fiveButtonsConfig->SetActive(count > 4);
}

void WorldMapButtonVodOdoElement::Describe(Fields& fields) {
  VodOdoElement::Describe(fields);
  FIELDS(fields, _worldMapButton);
}

void WorldMapButtonVodOdoElement::OnInteraction() {
  VodOdoElement::OnInteraction();
  _worldMapButton->OnWorldMapButtonPressed();
}

void WorldMapSecondHospitalVodOdoElement::Describe(Fields& fields) {
  VodOdoElement::Describe(fields);
  FIELDS(fields, _hospitalId);
  OPTIONAL_FIELDS(fields, _requirementsController);
}

void WorldMapSecondHospitalVodOdoElement::Initialize(Ref<VodOdoSceneController> sceneController) {
  VodOdoElement::Initialize(sceneController);
  const auto map = tutorial::OnScreen<WorldMapSceneController>(SceneIndexEnum::WorldMap);
  const auto icon = map ? map->GetHospitalIconControllerById(_hospitalId) : nullptr;
  // Without the map on screen or an icon for this hospital, the step stays as the base set it up.
  // SnapMapToPivot is then not subscribed either, so it does not run without a pivot.
  if (!icon) return;
  _pivot = icon->object;
  _mapScrollRect = icon->GetComponentInParent<ScrollView>();
  // The map is moved when the step opens, not here.
  sceneController->VodOdoModel->OnOpenAction.Add(this, &WorldMapSecondHospitalVodOdoElement::SnapMapToPivot);
  if (const auto pointer = GetComponentInChildren<VodOdoPointer>()) pointer->PointAt(_pivot);
  if (_requirementsController) _requirementsController->ToggleDisplay(_hospitalId, _pivot);
}

void WorldMapSecondHospitalVodOdoElement::SnapMapToPivot() const {
  if (!_mapScrollRect) return;
  // How far the icon's center lies from the center of the visible map, measured on the screen.
  const Vec2 away = RectOf(_pivot)->ScreenRect().Center() - RectOf(_mapScrollRect)->ScreenRect().Center();
  // The vertical offset runs against the screen's y. An icon at (600, 400) in a map centered on
  // (500, 300) is away by (100, 100), so the offset changes by (100, -100).
  _mapScrollRect->SetOffset(_mapScrollRect->Offset() + Vec2(away.x, -away.y));
}

void VodOdoDepartmentSkinTabController::Describe(Fields& fields) {
  VodOdoElement::Describe(fields);
  FIELDS(fields, patientsArrow, cashGeneratorArrow, cashLimiterArrow, patientsButton, cashGeneratorButton,
         cashLimiterButton);
  METHODS(fields, OnTabSelected);
}

void VodOdoDepartmentSkinTabController::Initialize(Ref<VodOdoSceneController> sceneController) {
  VodOdoElement::Initialize(sceneController);
  const auto owned = CategoryOfFirstCustomSkin();
  // Shows the arrow and enables the button only for the category that was found, and answers
  // whether it was this one. An empty `owned` equals no category, so all three tabs are then
  // switched off.
  const auto offer = [&](DepartmentSkinCategory category, Object& arrow, Button& button) {
    arrow.SetActive(owned == category);
    return button.interactable = owned == category;
  };
  bool hasTab = offer(DepartmentSkinCategory::PATIENTS, *patientsArrow, *patientsButton);
  // The |= matters: it calls offer even when a tab was already found, whereas || would skip the
  // call and leave the other arrows and buttons as they were.
  hasTab |= offer(DepartmentSkinCategory::CASH_GENERATOR, *cashGeneratorArrow, *cashGeneratorButton);
  hasTab |= offer(DepartmentSkinCategory::CASH_LIMITER, *cashLimiterArrow, *cashLimiterButton);
  // Also reached when the skin found belongs to a category without a tab here.
  if (!hasTab) CloseWhenPossible();
}

// The number comes from a scene's event and is cast unchecked, so it must be a value of
// SkinStoreTabsType. The step is told of the interaction even if the skins screen is not there.
void VodOdoDepartmentSkinTabController::OnTabSelected(int storeTab) {
  OnInteraction();
  if (const auto skins = tutorial::OnScreen<SkinSceneController>(SceneIndexEnum::SkinScene))
    skins->SetStoreTab(static_cast<SkinStoreTabsType>(storeTab), true);
}

void ShowByVododo::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, missionVododoID);
  OPTIONAL_FIELDS(fields, target);
}

// Derived types call this from OnEnable. Without a target the component controls its own object,
// which gets no updates once it is switched off and so cannot bring itself back; hence the
// warning.
void ShowByVododo::Bind(std::string_view componentName) {
  if (!target) target = object;
  if (target == object) {
    GameLog::LogWarning(fmt::format(
        "{} target is self - this will not allow instant auto refresh when requirement is fullfiled", componentName));
  }
  // Sets the target at once instead of leaving it in its old state until the next frame.
  OnUpdate();
}

void ShowByVododo::OnUpdate() {
  const auto data = DataManager::Instance();
  const auto row = data ? data->VododoDataMap.Get(missionVododoID) : nullptr;
  const auto profiles = ProfileManager::Instance();
  // Until the data and the profile are loaded, or if the id has no row, the target keeps the state
  // it has.
  if (row && target && profiles && profiles->IsInitialized) target->SetActive(ShouldShow(*row));
}

void ShowIfVododoIsSeen::Describe(Fields& fields) {
  ShowByVododo::Describe(fields);
  FIELDS(fields, safeUnlockLevel);
}

// Either condition is enough: with safeUnlockLevel 10, a player at level 10 sees the target even
// if the step was never seen.
bool ShowIfVododoIsSeen::ShouldShow(const VodOdoDataEntry& row) const {
  return Profile().HasVodOdoBeenSeen(row.godboxid) || (safeUnlockLevel != -1 && PlayerLevel() >= safeUnlockLevel);
}

// Killed missions count as over, just like completed ones, and an id of "None" asks for nothing.
// An empty list also passes, as all_of is true for no elements.
bool ShowIfVododoRequirementFullfilled::ShouldShow(const VodOdoDataEntry& row) const {
  return std::ranges::all_of(row.missionrequriementid, [](const std::string& id) {
    const auto state = tutorial::MissionStateName(id);
    return id == "None" || state == EnumName(MissionStates::Completed) || state == EnumName(MissionStates::Killed);
  });
}

void CopyMissionLockReasonText::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _roomName);
}

void CopyMissionLockReasonText::OnUpdate() {
  const auto screen = tutorial::OnScreen<MissionMainSceneController>(SceneIndexEnum::MissionMainScene);
  // Each link of the chain may be missing while the screen is being built or is not open; the
  // label then keeps its last text.
  if (!screen || !screen->UILogic || !screen->UILogic->missionDescriptionLogic) return;
  _roomName->SetText(screen->UILogic->missionDescriptionLogic->roomName->GetText());
}

}  // namespace game
