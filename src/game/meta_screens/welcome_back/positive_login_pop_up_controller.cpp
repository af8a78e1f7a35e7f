#include "game/meta_screens/welcome_back/positive_login_pop_up_controller.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/custom_tweener_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/localization/localization_text_with_label.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/content_data/vfx/vfx_id.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/rooms/room_behaviour_base.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/welcome_back/mission_statistics_controller.h"
#include "game/meta_screens/welcome_back/staff_statistics_controller.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/services/adverts/applovin_sdk_controller.h"
#include "game/store/adverts/store_ads_offer_logic.h"
#include "game/time_management/pop_ups/time_management_not_enough_currency_popup.h"

namespace game {

void PositiveLoginCashController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, positiveLoginPopup, closeDelay, moneyText, claimButtonText, moneyIcon, watchAdButton, claimCashButton,
         cashText, loadingText);
  METHODS(fields, WatchAdForBonusCash, CollectAllCash);
}

void PositiveLoginCashController::Init() {
  const auto hospital = ActiveHospital();
  if (!hospital || !hospital->gridLogic) return;
  _hospitalId = hospital->hospitalId;
  _gridLogic = hospital->gridLogic;
  _moneyToGet = _moneyAtOpening = GetMoneyAmountGenerated();

  const auto adverts = GetPositiveLoginDataByHospitalId(_hospitalId);
  if (!adverts)
    GameLog::LogErrorFormat("No welcome-back advert data for hospital {0}; offering no bonus.", _hospitalId);
  _bonusPercent = adverts ? adverts->bonusCashByPercents : 0;
  const int bonus = RoundHalfEvenToInt(static_cast<float>(_bonusPercent) / 100 * static_cast<float>(_moneyToGet));
  moneyText->SetText(Format("{0} <color=yellow> +{1}</color>", _moneyToGet, bonus));
  SwitchCashButtonState(false);

  if (_moneyToGet <= 0) {
    watchAdButton->interactable = false;
    claimButtonText->SetText(TryTranslate(Localization::Constants().CloseKey).value_or("CLOSE"));
  } else if (adverts && Profile().GetWatchedAdsInHospital(_hospitalId) < adverts->maxAdsPerDay) {
    OfferAdvert();
  }
  RequestAd();
}

void PositiveLoginCashController::OfferAdvert() {
  const auto adverts = ApplovinSdkController::Instance();
  watchAdButton->interactable = adverts->IsRewardAdAvailable();
  if (!watchAdButton->interactable)
    adverts->OnRewardedAdLoaded.AddUnique(this, &PositiveLoginCashController::EnableWatchAdButton);
}

std::vector<Ref<DepartmentObjectLogic>> PositiveLoginCashController::RoomsWithCash() const {
  std::vector<Ref<DepartmentObjectLogic>> rooms;
  if (!_gridLogic) return rooms;
  for (const auto& slot : _gridLogic->departmentContainerList) {
    const auto room = slot->currentDepartment;
    if (room && room->roomBehaviour && room->roomBehaviour->canDoCollectClick()) rooms.push_back(room);
  }
  return rooms;
}

int PositiveLoginCashController::GetMoneyAmountGenerated() const {
  float sum = 0;
  for (const auto& room : RoomsWithCash()) sum += static_cast<float>(room->GetCurrentResourceGenerated());
  return FloorToInt(sum);
}

RowPtr<PositiveLoginAdsData> PositiveLoginCashController::GetPositiveLoginDataByHospitalId(
    const std::string& hospitalId) {
  return Design().PositiveLoginAdsData.Get(hospitalId);
}

void PositiveLoginCashController::SwitchCashButtonState(bool loading) {
  cashText->SetActive(!loading);
  loadingText->SetActive(loading);
  if (!loading) cashText->Localize({_bonusPercent});
}

void PositiveLoginCashController::RequestAd() { ApplovinSdkController::Instance()->RequestRewardedAd(); }

void PositiveLoginCashController::EnableWatchAdButton() {
  watchAdButton->interactable = claimCashButton->interactable;
  SwitchCashButtonState(false);
  ApplovinSdkController::Instance()->OnRewardedAdLoaded.Remove(this, &PositiveLoginCashController::EnableWatchAdButton);
}

void PositiveLoginCashController::WatchAdForBonusCash() {
  const auto adverts = ApplovinSdkController::Instance();
  if (!adverts->IsRewardAdAvailable()) return OfferAdvert();
  Profile().IncrementWatchedAdsInHospital(_hospitalId);
  SaveProfile();
  watchAdButton->interactable = false;
  RewardedAdvert::Show(this);
  adverts->OnRewardedAdClosed.AddUnique(this, &PositiveLoginCashController::OnAdFinished);
}

void PositiveLoginCashController::OnAdFinished() {
  moneyText->SetText(std::to_string(_moneyToGet));
  _moneyToGet = FloorToInt((static_cast<float>(_bonusPercent) / 100 + 1) * static_cast<float>(_moneyToGet));
  CustomTweenerManager::Instance()->ExecuteNumericTextAnimation(moneyText, _moneyToGet, closeDelay);
  ApplovinSdkController::Instance()->OnRewardedAdClosed.Remove(this, &PositiveLoginCashController::OnAdFinished);
}

void PositiveLoginCashController::CollectAllCash() {
  claimCashButton->interactable = watchAdButton->interactable = false;
  // What the rooms have gathered since the pop-up opened is cleared too, so it is paid, without bonus.
  const int amount = SaturatingAdd(_moneyToGet, std::max(0, GetMoneyAmountGenerated() - _moneyAtOpening));
  Profile().addCashFromDepartments(amount);
  GameData::Currencies()
      ->Item(CurrencyTypes::SoftCurrency)
      ->Balance(amount, PlayerDataUpdateReasons::Collection, "Positive login popup", Constants::REASON_DEPARTMENT);
  if (!_gridLogic) return;
  for (const auto& room : RoomsWithCash()) room->ClearCollectedCash();
  if (amount > 0) ActiveHospital()->PlayWorldUiVfx(moneyIcon, AttractorType::SoftCurrency, false);
  StartRoutine(ClosePopupOnCountUpEnd(closeDelay));
}

// What a watched advert has added is lost with the pop-up, so it is collected first.
void PositiveLoginCashController::CollectBonus() {
  if (_moneyToGet > _moneyAtOpening && claimCashButton->interactable) CollectAllCash();
}

Routine PositiveLoginCashController::ClosePopupOnCountUpEnd(float delay) {
  co_await WaitSeconds(delay);
  positiveLoginPopup->CloseSelf();
}

void PositiveLoginPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, positiveLoginCashController, staffStatisticsController, missionStatisticsController, currencyPopup);
  fields.Add("greeting", titleText);
}

void PositiveLoginPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  titleText->Localize({Profile().PlayerName});
  OfferPackages();
  popUpIndex = model->popUpIndex;
  PopUps().SetPopUpSortOrder(dynamic_cast<PositiveLoginPopUpModel&>(*model).isError);
  model->onAcceptAction = model->onDeclineAction = PopUpManager::CloseCurrentAction();
  StartRoutine(staffStatisticsController->Initialize(currencyPopup));
  positiveLoginCashController->Init();
  missionStatisticsController->Init();
  PopUpController::Init(model);
}

bool PositiveLoginPopUpController::OnForcedClose() {
  positiveLoginCashController->CollectBonus();
  return PopUpController::OnForcedClose();
}

RowPtr<PositiveLoginShopData> PositiveLoginPopUpController::GetPositiveLoginDataByHospitalId() {
  return Design().PositiveLoginShopData;
}

void PositiveLoginPopUpController::OfferPackages() {
  constexpr size_t kOffers = 3;
  const auto shop = GetPositiveLoginDataByHospitalId();
  std::vector<std::string> ids = shop ? shop->hcPackagesIds : std::vector<std::string>();
  if (ids.size() < kOffers)
    GameLog::LogErrorFormat("The welcome-back shop lists {0} packages instead of {1}.", ids.size(), kOffers);
  ids.resize(std::min(ids.size(), kOffers));
  currencyPopup->Init(ids);
}

}  // namespace game
