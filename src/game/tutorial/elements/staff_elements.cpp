/*
 * Drives the tutorial steps about staff: cards, energy, tray slots, hospital choice and
 * applicants. A step gets its subject either from the custom data of its request, read in
 * Initialize(), or by searching the active hospital, the profile or the staff tray. Initialize()
 * calls the base class first and fills the widgets afterwards; a step that finds nothing to show
 * leaves its widgets alone, logs, or asks to be closed. Where a tap has an effect in the game,
 * OnInteraction() carries it out first and then hands over to the base class.
 */
#include "game/tutorial/elements/staff_elements.h"

#include "engine/assets/localization.h"
#include "engine/scene/world.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/records/staff_records.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/staff/cards/staff_info_config_manager.h"
#include "game/staff/collection/staff_collection_controller.h"
#include "game/staff/hiring/hr_staff_info_card.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/staff/selectors/hospital_selector_behaviour.h"
#include "game/staff/tray/staff_tray_manager.h"
#include "game/tutorial/steps/scripted_actions.h"
#include "game/tutorial/steps/vod_odo_element.h"
#include "game/tutorial/steps/vod_odo_pointer.h"
#include "game/tutorial/steps/vod_odo_scene_controller.h"
#include "game/tutorial/tutorial_support.h"

namespace game {
namespace {

using Member = std::shared_ptr<ProfileStaffData>;

// Gives the card a type of its own, by which originalIcon() asks for its storage.
struct CardToOpen {
  Ref<StaffInfoCard> card;
};

// Without a picture the image keeps the one it has and only changes colour.
void Paint(Image& image, Color color, const PicturePtr& picture) {
  image.color = color;
  if (picture) image.SetPicture(picture);
}

}  // namespace

void AssignStaffToDeparmentClickStaffSlotVodOdoElement::Describe(Fields& fields) {
  VodOdoElement::Describe(fields);
  FIELDS(fields, _departmentType);
}

void StaffCardVodOdoElement::Describe(Fields& fields) {
  VodOdoElement::Describe(fields);
  FIELDS(fields, _staffEnergy, _staffEnergySliderImage, _staffIcon);
}

// The request may carry no member at all, or a null one; either way the widgets stay as they are.
// Energy comes from the profile alone, so it is shown even when the staff type has no row and the
// icon is skipped.
void StaffCardVodOdoElement::Initialize(Ref<VodOdoSceneController> sceneController) {
  VodOdoElement::Initialize(sceneController);
  const auto* member = CustomData<Member>();
  if (!member || !*member) return;
  if (const auto row = StaffHelper::GetStaffData((*member)->StaffTypeID)) ShowIcon(*row);
  ShowEnergy(**member);
}

// The text drops fractions while the bar keeps them: 37.9 of 50 reads "37/50", and the bar is
// filled to 0.758.
void StaffCardVodOdoElement::ShowEnergy(const ProfileStaffData& member) const {
  _staffEnergy->SetText(
      fmt::format("{}/{}", TruncateToInt(member.EnergyCurrentFloat), TruncateToInt(member.EnergyMaximumFloat)));
  // A maximum of zero would make the division meaningless, so it counts as an empty bar. The same
  // share then picks the colour, which keeps bar and colour in step.
  const float share = member.EnergyMaximumFloat > 0 ? member.EnergyCurrentFloat / member.EnergyMaximumFloat : 0;
  _staffEnergySliderImage->fillAmount = share;
  _staffEnergySliderImage->color = StaffInfoCard::GetColorForCurrentEnergy(share);
}

void StaffCardVodOdoElement::ShowIcon(const StaffDataEntry& row) const {
  // A tint left on the image would colour the loaded picture too, so it is reset to white.
  _staffIcon->color = Color::White();
  object->GetOrAddComponent<AssetLoaderAsyncOperation>()->LoadAssetIntoImage(_staffIcon, row.staffcollectioniconname,
                                                                             row.staffcollectioniconabpackage);
}

void StaffMemberFinderForVodOdo::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _departmentType, targetStamina);
}

// Walks from the active hospital to its grid, to the first department of the type, and to the
// first id assigned there. A missing hospital, grid or department gives an empty list, so these
// cases and an unstaffed room all end in the same null.
Member StaffMemberFinderForVodOdo::FindStaffInDepartment() const {
  const auto hospital = tutorial::RequireHospital("Any hospital is not active.");
  const auto place =
      hospital && hospital->gridLogic ? hospital->gridLogic->GetFirstDepartmentOfType(_departmentType, false) : nullptr;
  const std::vector<int> staff = place ? place->GetStaffAssignedToSelectedRoom() : std::vector<int>();
  return staff.empty() ? nullptr : Profile().GetStaffProfileDataByID(staff.front());
}

// Although const, this changes the member it finds, since const covers only the component. It
// returns the staff type and not the member's own id, because the tray looks its slots up by type.
std::string StaffMemberFinderForVodOdo::FindAndDrainStamina() const {
  const Member member = FindStaffInDepartment();
  if (!member) {
    GameLog::LogWarning("No staff memebers in department");
    return {};
  }
  member->SetEnergyCurrent(targetStamina);
  return member->StaffTypeID;
}

void StaffTraySlotVodOdoElement::Describe(Fields& fields) {
  StaffCardVodOdoElement::Describe(fields);
  FIELDS(fields, _fakeSlotContainer, _staffName, _staffId, drainStaffStamina, _rarity, _rarityBackground,
         _raritySpecial, _rarityBackgroundSpecial);
  // The finder may be left out, which is why Initialize() tests it before use.
  OPTIONAL_FIELDS(fields, _staffFinder);
}

// The order matters: the finder may supply the _staffId that FindSlot() searches with, and
// everything after FindSlot() reads the _slot it leaves behind.
void StaffTraySlotVodOdoElement::Initialize(Ref<VodOdoSceneController> sceneController) {
  // NOLINTNEXTLINE(bugprone-parent-virtual-call): the member to show comes from the tray, not from the request.
  VodOdoElement::Initialize(sceneController);
  // FindSlot() uses the tray manager without a test of its own, so it must not be reached without
  // one.
  if (!StaffTrayManager::Instance()) return GameLog::LogError("Staff tray manager is not available.");
  // An id that is already set wins, and then nobody is tired out. As the found id is stored, a
  // second Initialize() does not drain again either.
  if (_staffFinder && _staffId.empty() && drainStaffStamina) _staffId = _staffFinder->FindAndDrainStamina();
  FindSlot();
  if (!_slot) return;

  if (const auto pointer = GetComponentInChildren<VodOdoPointer>()) pointer->PointAt(_slot->object);
  const auto row = _slot->currentStaffConfigData;
  // The slot's member and its row are tested apart. A member without a row shows energy only, a
  // row without a member shows name and icon only, and rarity needs both.
  if (const Member member = _slot->currentStaffData) {
    ShowEnergy(*member);
    if (row) ShowRarity(*row);
  }
  if (!row) return;
  _staffName->SetText(Translate(row->namelocalizedkey));
  ShowIcon(*row);
}

// Looks for the slot of _staffId and falls back to the first available one, so that the lesson can
// go on with another member. _slot stays null only if the tray has neither, and Initialize() then
// stops.
void StaffTraySlotVodOdoElement::FindSlot() {
  const auto tray = StaffTrayManager::Instance();
  // OnInteraction() passes the tap on only to a slot that is active, so a found slot is switched
  // on here.
  if (tray->TryGetStaffSlot(_staffId, _slot)) return _slot->SetActive(true);
  GameLog::LogWarning("Can't find staff slot for " + _staffId);
  _slot = tray->GetFirstAvailableSlot();
  if (!_slot) GameLog::LogError("Can't find any available slot in staff tray.'");
}

// A rank is special if it has a config of its own. Exactly one of the two borders is active, but
// the backgrounds may be active together: a special rank other than NONE shows both, a plain one
// only _rarityBackground, and NONE without a config neither.
void StaffTraySlotVodOdoElement::ShowRarity(const StaffDataEntry& row) const {
  const auto looks = StaffInfoConfigManager::Instance();
  const StaffRank rank = row.staffrank;
  const bool isSpecial = looks->GetConfigForStaff(rank) != nullptr;
  _rarity->SetActive(!isSpecial);
  _rarity->color = looks->GetCircleBorderColorForStaff(rank);
  _raritySpecial->SetActive(isSpecial);
  Paint(*_raritySpecial, looks->GetCircleBorderColorForStaff(rank), looks->GetBorderCircleSpriteForRank(rank));
  _rarityBackground->SetActive(rank != StaffRank::NONE);
  _rarityBackgroundSpecial->SetActive(isSpecial);
  for (const auto& background : {_rarityBackground, _rarityBackgroundSpecial}) {
    Paint(*background, looks->GetBackgroundColorForStaff(rank), looks->GetBackgroundSpriteForRank(rank));
  }
}

// The real slot can move while the step is open, so the copy is centred on it again at each late
// update. This ends once OnInteraction() has emptied _slot.
void StaffTraySlotVodOdoElement::OnLateUpdate() {
  if (_slot && _fakeSlotContainer->IsActiveInHierarchy())
    RectOf(_fakeSlotContainer)->CenterOnScreenPoint(RectOf(_slot)->ScreenRect().Center());
}

void StaffTraySlotVodOdoElement::OnInteraction() {
  _fakeSlotContainer->SetActive(false);
  // _slot is emptied before the click runs, so a second call, even one set off by the click
  // itself, cannot tap the slot twice. If the slot has been hidden meanwhile the tap is left out,
  // but the step still moves on.
  if (const auto slot = std::exchange(_slot, nullptr); slot && slot->IsActiveInHierarchy()) slot->onClickSlot();
  VodOdoElement::OnInteraction();
}

// Static, so the follow-up can reach the card without holding this step. Initialize() writes
// through the returned reference.
Ref<StaffInfoCard>& VodOdoClickStaffInStaffScreenElement::originalIcon() { return Slot<CardToOpen>().card; }

void VodOdoClickStaffInStaffScreenElement::Describe(Fields& fields) {
  VodOdoElement::Describe(fields);
  FIELDS(fields, staffInfo);
  METHODS(fields, OnClick);
}

void VodOdoClickStaffInStaffScreenElement::Initialize(Ref<VodOdoSceneController> sceneController) {
  VodOdoElement::Initialize(sceneController);
  // The card is shared between runs. Without this reset, one from an earlier run would pass the
  // test below and the pointer would aim at it.
  originalIcon() = nullptr;
  const auto collection = tutorial::OnScreen<StaffCollectionController>(SceneIndexEnum::StaffCollectionScene);
  if (const auto* member = CustomData<Member>(); member && *member && collection) {
    staffInfo->SetStaffInfo((*member)->StaffID, StaffHelper::GetStaffData((*member)->StaffTypeID), true);
    // SetAsFirst() both moves the card and returns it. A null result counts like a missing member
    // or collection: there is nothing to point at, and the step closes.
    originalIcon() = collection->SetAsFirst((*member)->StaffID);
  }
  if (!originalIcon()) return CloseWhenPossible();
  if (const auto pointer = GetComponentInChildren<VodOdoPointer>()) pointer->PointAt(originalIcon()->object);
}

void EnergyConsumableRemoveStaffFromSlotVodOdoElement::Describe(Fields& fields) {
  VodOdoElement::Describe(fields);
  FIELDS(fields, icon);
}

// Looks for the first owned member flagged as the target of this lesson, then for the room where
// they work. Success returns from inside the loop, so the error at the end covers three cases: no
// active hospital, no flagged member, and a flagged member who works nowhere.
void EnergyConsumableRemoveStaffFromSlotVodOdoElement::OnStart() {
  const auto& staff = Profile().StaffOwned;
  // The flag is read through each shared pointer, so the list must not hold a null entry.
  const auto tired = std::ranges::find(staff, true, &ProfileStaffData::energyConsumableTutorialTarget);
  if (const auto hospital = ActiveHospital(); hospital && tired != staff.end()) {
    staffId = (*tired)->StaffID;
    if (const auto row = StaffHelper::GetStaffData((*tired)->StaffTypeID)) icon->SetStaffInfo(staffId, row, true, true);
    for (const auto& place : hospital->gridLogic->departmentContainerList) {
      // A container may have no department, or one without profile data. Both are passed over
      // before the container is asked about its staff.
      if (!place->currentDepartment || !place->currentDepartment->profileDepartmentData ||
          !place->IsStaffAssignedToDepartment(staffId))
        continue;
      // Kept for OnInteraction(), which takes the member out of this same room.
      department = place;
      return ZoooutToRomByType(place->GetCurrentRoomType());
    }
  }
  GameLog::LogError("IntroductionToEnergyConsumable tutorial error - no deprtment found for tutorial staff!");
  CloseWhenPossible();
}

void EnergyConsumableRemoveStaffFromSlotVodOdoElement::OnInteraction() {
  // The assignment may have changed since OnStart(), so it is checked again before the removal.
  // The step goes on even if there is nothing to remove.
  if (department && department->IsStaffAssignedToDepartment(staffId)) department->RemoveStaffToDepartment(staffId);
  VodOdoElement::OnInteraction();
}

void UseConsumableVodOdoElement::Describe(Fields& fields) {
  VodOdoElement::Describe(fields);
  FIELDS(fields, _disabledGameobject, _energyAmount);
}

// With 0 items the disabled look is on and the text reads "0"; with 3 it is off and the text reads
// "3". A request without a number changes neither.
void UseConsumableVodOdoElement::Initialize(Ref<VodOdoSceneController> sceneController) {
  VodOdoElement::Initialize(sceneController);
  const int* held = CustomData<int>();
  if (!held) return;
  _disabledGameobject->SetActive(*held <= 0);
  _energyAmount->SetText(std::to_string(*held));
}

void HospitalSelectorForStaffVodOdoElement::Describe(Fields& fields) {
  VodOdoElement::Describe(fields);
  FIELDS(fields, HospitalSelector);
}

void HospitalSelectorForStaffVodOdoElement::Initialize(Ref<VodOdoSceneController> sceneController) {
  VodOdoElement::Initialize(sceneController);
  const auto* staffType = CustomData<std::string>();
  if (!staffType) return CloseWhenPossible();
  // A choice in the selector comes back through OnInteraction(), which decides whether it counts.
  HospitalSelector->Init(*staffType, {}, {this, &HospitalSelectorForStaffVodOdoElement::OnInteraction});
  if (ActiveHospital()) HospitalSelector->HighlightOnly(true, {ActiveHospitalId()});
}

// Returning before the base call is what refuses a choice: with another hospital selected the step
// stays open. If no hospital is active there is nothing to compare with, and the choice is
// accepted.
void HospitalSelectorForStaffVodOdoElement::OnInteraction() {
  // The search runs only while the list is empty, and its result is kept for later calls.
  // Selectors can vanish in between, hence the test of each one below.
  if (_hospitalSelectors.empty()) _hospitalSelectors = FindObjectsOfType<HospitalSelectorForStaffBehaviour>();
  if (ActiveHospital()) {
    const std::string active = ActiveHospitalId();
    if (HospitalSelector->GetSelectedHospitalId() != active) return;
    for (const auto& selector : _hospitalSelectors) {
      if (selector) selector->EnableOnly({active});
    }
  }
  VodOdoElement::OnInteraction();
}

void CVVodOdoElement::Describe(Fields& fields) {
  VodOdoElement::Describe(fields);
  FIELDS(fields, _cvText);
}

void CVVodOdoElement::Initialize(Ref<VodOdoSceneController> sceneController) {
  VodOdoElement::Initialize(sceneController);
  const auto* amount = CustomData<std::string>();
  // The amount arrives as finished text and is written unchanged. Without one the text is cleared,
  // so no old number stays visible.
  _cvText->SetText(amount ? *amount : "");
}

void HRStaffVodOdoElement::Describe(Fields& fields) {
  VodOdoElement::Describe(fields);
  FIELDS(fields, _content);
}

void HRStaffVodOdoElement::Initialize(Ref<VodOdoSceneController> sceneController) {
  VodOdoElement::Initialize(sceneController);
  const auto* card = CustomData<Ref<Object>>();
  if (!card || !*card) return;
  // The original may be on another tab, or scrolled out of view.
  const auto copy = Instantiate<HRStaffInfoCard>(*card, _content);
  // The copy takes over the state of the original, which may be switched off, so both the object
  // and its canvas are turned on before the card is centred.
  copy->SetActive(true);
  copy->GetComponent<Canvas>()->SetEnabled(true);
  copy->CenterCard();
}

}  // namespace game
