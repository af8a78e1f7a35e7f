/*
 * Fills and runs one page of the perk screen. Initialize works out from the department record
 * whether the page is locked, open to buy or obtained, then fills price, buttons, requirement and
 * bonus, and loads the pictures last. The price and currency are kept in members that the buttons
 * and both click handlers read later, so they have to be set first. A click either starts the
 * upgrade, asks for a top-up or opens the store, and coming back from the store refreshes the
 * buttons.
 */
#include "game/hospital_view/perks/perk_common_item_handler.h"

#include "engine/assets/localization.h"
#include "engine/base/format.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/perks/perk_scene_controller.h"
#include "game/hospital_view/perks/perk_scene_model.h"
#include "game/profile/local_profile_data.h"
#include "game/store/economy/top_up_manager.h"
#include "game/store/scene/store_scene_model.h"

namespace game {

using namespace hospital_ui;

void PerkCommonItemHandler::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, PerkPreviousPercentageText, PerkPreviousPercentageIcon, PerkNextPercentageText, PerkNextPercentageIcon,
         PerkUpgradeCost, PerkUpgradeTime, DepartmentLevelRequirementText, DepartmentLevelRequirementSlider,
         DepartmentLevelMetIcon, DepartmentIcon);
  FIELDS(fields, _perkTitleText, _perkTittleIcon, _perkDescriptionText, _perkLockedButton, _perkUpgradeCostGradient,
         _costImage, _currencySprite, _perkUpgradeButton, _perkInProgressButton, _perkObtained, _perkLockedText,
         _perkInProgressText, _needMoreCurrencyButton, _needMoreCurrencyText);
  // The time gradient may be missing, which is why ShowPriceAndDuration tests it before use.
  OPTIONAL_FIELDS(fields, _perkUpgradeTimeGradient);
  METHODS(fields, OnRequestUpgrade, OnRequestCurrency);
}

// All texts and buttons are set before the first co_await, so the page can be read while its
// pictures are still loading. PerkLevel counts the levels already obtained. With PerkLevel 2,
// pages 0 and 1 are obtained, page 2 can be bought once the room level is high enough, and page 3
// stays locked.
Routine PerkCommonItemHandler::Initialize(RowPtr<PerkEntry> perk, std::shared_ptr<PerkSceneModel> model, int perkIndex,
                                          Ref<AssetLoaderAsyncOperation> loader, Ref<PerkSceneController> controller) {
  const auto record = model->DepartmentData;
  _controller = controller;
  _perkSceneModel = model;
  // A level beyond the end of the requirement list needs only room level 1. With two entries,
  // index 2 takes that default.
  _levelRequirement =
      perkIndex < std::ssize(perk->departmentlevelrequirement) ? perk->departmentlevelrequirement[perkIndex] : 1;
  // True just for the next level to buy, not for levels obtained earlier. RefreshButtons reads it
  // only for a locked page, where it tells the two reasons apart.
  _previousPerkObtained = perkIndex == record->PerkLevel;
  if (perkIndex < record->PerkLevel) _perkState = PerkState::Obtained;
  // If neither condition holds, the state keeps its initial value, Locked.
  if (_previousPerkObtained && record->Level >= _levelRequirement) _perkState = PerkState::Unlocked;

  // Has to come before RefreshButtons, which compares the balance with _upgradePrice. That member
  // starts at -1, which an empty balance would already cover.
  ShowPriceAndDuration(perkIndex);
  RefreshButtons();
  RefreshDepartmentRequirement();
  _perkTitleText->SetText(Translate(perk->namelocalizedkey));
  ShowBonus(*perk, perkIndex);
  // Without a store offer for this room type the department icon is left as it was.
  if (const auto offer = StoreOfferFor(record->Type, record->HospitalId)) {
    co_await loader->LoadAssetIntoImageCoroutine(DepartmentIcon, offer->IconName, IconBundleOf(*offer));
  }
  co_await loader->LoadAssetIntoImageCoroutine(_perkTittleIcon, perk->iconassetpath, perk->iconassetbundle);
  // Both bonus icons reuse the picture just loaded, so these lines must stay after the co_await.
  PerkPreviousPercentageIcon->SetPicture(_perkTittleIcon->GetPicture());
  PerkNextPercentageIcon->SetPicture(_perkTittleIcon->GetPicture());
}

// GetUpgradePrice hands back the price and its currency through the last two arguments. Both stay
// in members because the buttons and the click handlers need them after this call.
void PerkCommonItemHandler::ShowPriceAndDuration(int perkIndex) {
  const auto record = _perkSceneModel->DepartmentData;
  DepartmentsHelper::GetUpgradePrice(record->Type, Profile().GetDepartmentInstanceNumber(record), record->HospitalId,
                                     perkIndex, true, _upgradePrice, _upgradeCurrencyType);
  PerkUpgradeCost->SetText(Constants::GetCultureLocalizedAmount(_upgradePrice));
  ShowCurrency(_costImage, _currencySprite, _upgradeCurrencyType);
  // The gradient marks a price in a currency for which this hospital has a cost-lowering perk
  // value above zero.
  _perkUpgradeCostGradient->SetEnabled(
      DepartmentsHelper::GetCurrentLowerCostPerkValue(_upgradeCurrencyType, record->HospitalId) > 0);

  const float seconds = DepartmentObjectLogic::getPerkUpgradeDelay(*_perkSceneModel->DepartmentLogic->departmentData,
                                                                   perkIndex, record->HospitalId);
  PerkUpgradeTime->SetText(Constants::formatTime(TimeSpan::FromSeconds(seconds)));
  if (_perkUpgradeTimeGradient) _perkUpgradeTimeGradient->SetEnabled(BuildsFaster(record->HospitalId));
}

// The small error is taken off before rounding up, so 0.15 as a percentage gives just over 15,
// then just under 15, and shows 15. A real fraction still rounds up: 0.125 gives 12.5 and shows
// 13. Zero becomes -0.001 and still shows 0.
int PerkCommonItemHandler::ShownBonus(float bonus, bool asPercentage) {
  // In single precision 0.15 times 100 is a hair above 15.
  constexpr float kFloatError = 1e-3f;
  return CeilToInt((asPercentage ? bonus * 100 : bonus) - kFloatError);
}

// The unit is chosen from this level's own value and used for both figures: below 1 it is a
// fraction, from 1 upwards a plain number. Values of 0.05 and 0.1 at index 1 read 5% and 10%. The
// index must lie inside perkvalues, which holds for LoadPerks because it loops over that list.
void PerkCommonItemHandler::ShowBonus(const PerkEntry& perk, int perkIndex) {
  const bool asPercentage = perk.perkvalues[perkIndex] < 1;
  // The first level has no predecessor, so its bonus before the upgrade is 0.
  const int current = ShownBonus(perkIndex == 0 ? 0 : perk.perkvalues[perkIndex - 1], asPercentage);
  const int next = ShownBonus(perk.perkvalues[perkIndex], asPercentage);
  const char* sign = asPercentage ? "%" : "";
  PerkPreviousPercentageText->SetText(std::to_string(current) + sign);
  PerkNextPercentageText->SetText(std::to_string(next) + sign);
  // The description receives the bare number, so a per cent sign has to come from the translated
  // text.
  _perkDescriptionText->SetText(Format(Translate(perk.descriptionlocalizedkey), next));
}

// Also runs when the player returns from the store, as the balance may have changed. It does not
// work out _perkState again; only Initialize does that.
void PerkCommonItemHandler::RefreshButtons() {
  // Both buying buttons are switched off first, because DisplayBuyUpgradeButton only ever switches
  // one on.
  _perkUpgradeButton->SetActive(false);
  _needMoreCurrencyButton->SetActive(false);
  _perkLockedButton->SetActive(_perkState == PerkState::Locked);
  _perkInProgressButton->SetActive(_perkState == PerkState::InProgress);
  _perkObtained->SetActive(_perkState == PerkState::Obtained);
  // Follows the page's state and not the room level alone.
  DepartmentLevelMetIcon->SetActive(_perkState != PerkState::Locked);

  if (_perkState == PerkState::Unlocked) DisplayBuyUpgradeButton();
  if (_perkState == PerkState::InProgress) UpdateProgress();
  if (_perkState == PerkState::Locked) {
    const LocalizationConstants& keys = Localization::Constants();
    // If the previous level is obtained, only the room level is missing, so the text names it.
    // Otherwise the previous perk level has to come first.
    _perkLockedText->SetText(_previousPerkObtained ? Format(Translate(keys.PerkUnlocksAtLevel), _levelRequirement)
                                                   : Translate(keys.PerkLockedDueNotPreviousPerk));
  }
}

void PerkCommonItemHandler::UpdateProgress() {
  const auto room = _perkSceneModel->DepartmentLogic;
  if (room->state == DepartmentState::Upgrading) {
    _perkInProgressText->SetText(Constants::formatTime(room->container->GetCurrentProcessRemainingTime()));
  }
}

void PerkCommonItemHandler::RefreshDepartmentRequirement() {
  const int level = _perkSceneModel->DepartmentData->Level;
  DepartmentLevelRequirementSlider->SetValue(Fraction(level, _levelRequirement));
  // The level is not capped here: a room at level 7 with a requirement of 5 reads 7/5.
  DepartmentLevelRequirementText->SetText(fmt::format("{}/{}", level, _levelRequirement));
}

// Missing cash can be topped up, so it keeps the upgrade button.
void PerkCommonItemHandler::DisplayBuyUpgradeButton() {
  // With a price of 100 and a balance of 40, soft currency still shows the upgrade button, and
  // hard currency shows the one that leads to the store. A balance equal to the price is enough.
  if (BalanceOf(_upgradeCurrencyType) >= _upgradePrice || _upgradeCurrencyType == CurrencyTypes::SoftCurrency) {
    _perkUpgradeButton->SetActive(true);
  } else if (_upgradeCurrencyType == CurrencyTypes::HardCurrency) {
    _needMoreCurrencyButton->SetActive(true);
    _needMoreCurrencyText->SetText(Translate(Localization::Constants().NotEnoughHCTitleKey));
  }
}

// The balance is read again here, because the button is also shown when soft currency is short. In
// that case the top-up gets the price and the balance, and the upgrade is not started.
void PerkCommonItemHandler::OnRequestUpgrade() {
  if (const int balance = BalanceOf(_upgradeCurrencyType); balance < _upgradePrice) {
    TopUpManager::Instance()->ShowTopUp(_upgradePrice, balance, nullptr, false);
    return;
  }
  PlaySound(AudioEventsType::ButtonAccept_A);
  if (const auto hospital = ActiveHospital(); hospital->IsUpgradingAvailable()) {
    // The flag marks an upgrade of the perk, as opposed to one of the room's level.
    _perkSceneModel->DepartmentLogic->container->UpgradeRoom(true);
  } else {
    hospital->ShowUpgradeLimitPopup();
  }
  _controller->OnBackTransition();
}

// The store is opened for the currency of this price. RefreshButtons is hooked to its way back so
// that the page swaps its button if the balance now suffices.
void PerkCommonItemHandler::OnRequestCurrency() {
  const auto store = StoreModel(ActiveHospital(), _upgradeCurrencyType);
  store->OnBackTransitionAction = {this, &PerkCommonItemHandler::RefreshButtons};
  OpenStore(store);
}

}  // namespace game
