/*
 * Shows an applicant with the values of a new member, and carries a hire through from the tap to
 * the reveal. The tap opens a pop-up whose model points back at this card; the pop-up shows a copy
 * of it, and the chosen hospital arrives at OnBuyStaff here. That marks the purchase as pending,
 * sends it and closes the pop-up. The member enters the profile when the answer comes, and the
 * list and the reveal follow if the screen still exists.
 */
#include "game/staff/hiring/hr_staff_info_card.h"

#include "engine/animation/animator.h"
#include "engine/assets/localization.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/maker_sdk/nexaro.h"
#include "game/profile/local_profile_data.h"
#include "game/staff/hiring/hr_hiring_popup_controller.h"
#include "game/staff/hiring/hr_staff_collection_controller.h"
#include "game/staff/lookup/pending_purchases.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/staff/staff_support.h"
#include "game/store/gacha/store_recruitment_scene_model.h"
#include "game/store/purchases/reason_details_handler.h"

namespace game {

using namespace staff_ui;

void HRStaffInfoCard::Describe(Fields& fields) {
  IStaffInfoShower::Describe(fields);
  FIELDS(fields, Name, Profession, SkillLevel, SkillBonusValue, EmpathyLevel, EmpathyBonusValue, EnergyTextValue, Cost,
         Animator);
  METHODS(fields, onStaffHiringPopUp);
}

void HRStaffInfoCard::OnCreate() { RenderCanvas = object->GetOrAddComponent<Canvas>(); }

void HRStaffInfoCard::SetStaffInfo(int, RowPtr<StaffDataEntry> staffData, bool, bool, Ref<Canvas>, bool) {
  _staffDataEntry = staffData;
  const StaffDataEntry& row = *staffData;
  Name->SetText(Translate(row.namelocalizedkey));
  Profession->SetText(CategoryName(row.staffcategory));
  // An applicant is shown with full energy, so one number fills both places: 87.6 becomes 87/87.
  EnergyTextValue->SetText(fmt::format("{0}/{0}", FloorToInt(StaffHelper::BaseEnergy(row))));
  SkillLevel->SetText(LevelText(StaffHelper::BaseLevel(row, TrainingItemTypes::Skill)));
  SkillBonusValue->SetText(PercentText(StaffHelper::BaseBoost(row, TrainingItemTypes::Skill)));
  EmpathyLevel->SetText(LevelText(StaffHelper::BaseLevel(row, TrainingItemTypes::Empathy)));
  EmpathyBonusValue->SetText(PercentText(StaffHelper::BaseBoost(row, TrainingItemTypes::Empathy)));
  Cost->SetText(std::to_string(Price()));
  LoadPicture(Color::White());
}

// Gives 0 when the staff type has no bundle.
int HRStaffInfoCard::Price() const {
  int price = 0;
  CurrencyTypes currency{};
  if (const auto bundle = GameData::Bundles()->Item(_staffDataEntry->stafftypeid)) bundle->BundlePrice(price, currency);
  return price;
}

void HRStaffInfoCard::onStaffHiringPopUp() {
  // While an earlier purchase of this type is unanswered, the tap does nothing.
  if (PendingPurchases::IsWaiting(_staffDataEntry->stafftypeid)) return;
  const auto model = std::make_shared<HRHiringPopupModel>();
  model->titleTextKey = "HR/HiringPopUp";
  // The pop-up instantiates a copy of this object, while the event below stays bound to this
  // original, which knows the row and the screen.
  model->cardReference = object;
  model->cardData = _staffDataEntry;
  model->cost = Price();
  model->OnBuyStaff = {this, &HRStaffInfoCard::OnBuyStaff};
  PopUps().ShowPopUp(model);
  PlaySound(AudioEventsType::ButtonAccept_D);
}

void HRStaffInfoCard::ShowHiringPopupCard() {
  Animator->SetBool("selected", true);
  CenterCard();
}

void HRStaffInfoCard::CenterCard() {
  // The original of this copy may be on another tab, or scrolled out of view.
  SetActive(true);
  RenderCanvas->SetEnabled(true);
  // The copy is for show: a tap on it must not open a second pop-up.
  GetComponentInChildren<Button>(Search::IncludeInactive)->interactable = false;
  RectOf(object)->SetAnchors(Vec2(0.5f), Vec2(0.5f));
  RectOf(object)->SetAnchoredPosition(Vec2(0));
  object->SetLayerRecursively("PopUp");
}

void HRStaffInfoCard::OnBuyStaff(const std::string& hospitalID) {
  const RowPtr<StaffDataEntry> row = _staffDataEntry;
  // Checked again, as the state may have changed while the pop-up was open.
  if (PendingPurchases::IsWaiting(row->stafftypeid) || StaffHelper::IsStaffOwned(row->stafftypeid)) return;
  const auto bundle = GameData::Bundles()->Item(row->stafftypeid);
  if (!bundle) return;
  PlaySound(AudioEventsType::ButtonAccept_D);

  // The callback captures the row, the hospital and the screen but not the card, and has no owner,
  // so the member still joins after the card is destroyed.
  const auto onHired = [row, hospitalID, screen = _collectionController] {
    PendingPurchases::End(row->stafftypeid);
    Profile().AddNewStaff(row->stafftypeid, row->skill, row->empathy, row->dedication, hospitalID);
    if (!screen) return;
    screen->RemoveCard(row);
    ShowStaffHiredPopUp(*row);
  };
  // Begin precedes Buy so that a callback that runs at once finds its entry to remove; the other
  // way round, the type would stay blocked until the time limit or an error.
  PendingPurchases::Begin(row->stafftypeid);
  bundle->Buy(PlayerDataUpdateReasons::ItemBought, Constants::ZELT_HR_SCREEN, ReasonDetailsHandler::Fetch(*bundle), {},
              nullptr, {kNoOwner, onHired});
  PopUps().CloseCurrentPopUp();
}

void HRStaffInfoCard::ShowStaffHiredPopUp(const StaffDataEntry& row) {
  const auto reward = std::make_shared<RewardInstancesEntry>();
  reward->rewardid = "ShowStaffHiredPopUp";
  // The three arrays run in parallel: index 0 holds the id, the type and the amount of the one
  // reward.
  reward->itemidarray = {row.stafftypeid};
  reward->itemtypeenumarray = {EnumName(ItemTypeEnum::StaffCard)};
  reward->amountarray = {1};

  const auto model = std::make_shared<StoreRecruitmentSceneModel>();
  model->gachaBoxRank = StaffHelper::StaffRankToGachaRank(row.staffrank);
  model->hospitalController = ActiveHospital();
  model->RewardInstanceEntry = reward;
  model->FromScoreScreen = true;
  model->FromHRScreen = true;
  Scenes().AddSceneAsync(model);
}

}  // namespace game
