#include "game/hospital_view/pop_ups/name_pop_ups.h"

#include "engine/assets/localization.h"
#include "engine/base/text.h"
#include "engine/ui/input_field.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/extensions.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_logo_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/pop_ups/name_pop_up_models.h"
#include "game/maker_sdk/nexaro.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/meta_screens/settings/hospital_info_logic.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/scene/store_scene_model.h"

namespace game {

using namespace hospital_ui;

namespace {

constexpr const char* kChangeBundle = "ChangeHospitalNameLogo";
// Has the character before it drawn as an emoji, and shows nothing itself.
constexpr char32_t kEmojiStyle = 0xFE0F;

void ApplyNameAndLogo(const std::string& hospitalId, const std::string& name, const std::string& logoId) {
  if (name != HospitalHelper::GetHospitalName(hospitalId) || logoId != HospitalHelper::GetLogoId(hospitalId)) {
    AnalyticsManager::HospitalNameOrLogoUpdate(name, logoId);
  }
  Profile().UpdateHospitalName(hospitalId, name);
  Profile().UpdateHospitalLogoID(hospitalId, logoId);
  HospitalLogoController::RefreshLogoOf(hospitalId);
  HospitalHelper::TriggerOnHospitalInfoChanged(hospitalId);
}

}  // namespace

std::string NameRules::Clean(std::string_view typed) {
  std::u32string kept;
  for (const char32_t each : DecodeUtf8(typed)) {
    // A mark stays with its letter. One that an emoji leaves behind would be a name that nobody sees.
    const bool stays = IsCombiningMark(each) ? each != kEmojiStyle && !kept.empty() && kept.back() != ' '
                                             : IsLetterOrDigit(each) || each == '_' || each == ' ';
    if (stays) kept += each;
  }
  return EncodeUtf8(kept);
}

bool NameRules::IsAcceptable(std::string_view name, int requiredLength) {
  return !name.empty() && !name.ends_with(' ') && std::cmp_greater_equal(Utf8Length(name), requiredLength);
}

void PlayerNamePopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, PlayerNameInput, PlaceholderName, RequiredPlayerNameLength);
  METHODS(fields, OnPlayerNameChange);
}

void PlayerNamePopUpController::Init(std::shared_ptr<PopUpModel> model) {
  const std::string proposed = Translate(std::dynamic_pointer_cast<PlayerNamePopUpModel>(model)->DefaultPlayerName);
  _titleText->SetText(Translate(model->titleTextKey));
  PlaceholderName->SetText(proposed);
  SetButtonLabel(0, Translate(model->buttonAcceptTextKey));
  _onAcceptAction = model->onAcceptAction;
  OnPlayerNameChange(proposed);
}

void PlayerNamePopUpController::OnPlayerNameChange(std::string text) {
  PlayerNameInput->SetTextWithoutNotify(NameRules::Clean(text));
  _buttonObjects[0]->GetComponent<Button>()->interactable =
      NameRules::IsAcceptable(PlayerNameInput->GetText(), RequiredPlayerNameLength);
}

void PlayerNamePopUpController::OnAcceptButton() {
  const std::string name = PlayerNameInput->GetText();
  if (Profile().PlayerName != name) AnalyticsManager::PlayerNewUserName(name);
  Profile().UpdatePlayerName(name);
  PopUpController::OnAcceptButton();
}

void HospitalNamePopUpController::Logo::Describe(Fields& fields) { FIELDS(fields, HospitalLogosToggle, ID); }

void HospitalNamePopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, HospitalNameInput, PlaceholderName, ChangeCostText, changeCostImage, currencySprite,
         RequiredHospitalNameLength, HospitalLogos);
  METHODS(fields, OnPlayerNameChange, onLogoSelectionChange, OnHospitalInfoChangeRequestButton,
          OnRequestMoreChashButton);
}

void HospitalNamePopUpController::Init(std::shared_ptr<PopUpModel> model) {
  _hospitalPopUpModel = std::dynamic_pointer_cast<HospitalNamePopUpModel>(model);
  const std::string name = HospitalHelper::GetHospitalName(_hospitalPopUpModel->HospitalId);
  const std::string logoId = HospitalHelper::GetLogoId(_hospitalPopUpModel->HospitalId);
  PlaceholderName->SetText(_hospitalPopUpModel->DefaultHospitalName);
  _titleText->SetText(Translate(model->titleTextKey));
  for (const Ref<Object>& button : _buttonObjects) button->SetActive(false);
  DisableOccupiedLogos(logoId);
  AssignCurrentLogo(logoId);

  if (_hospitalPopUpModel->EnableNameChange) {
    SetProperTransactionButton();
    SetButtonLabel(kPay, Translate(model->buttonAcceptTextKey));
    SetButtonLabel(kDecline, Translate(model->buttonDeniedTextKey));
  } else {
    _buttonObjects[kAccept]->SetActive(true);
    SetButtonLabel(kAccept, Translate(model->buttonAcceptTextKey));
  }
  _onAcceptAction = model->onAcceptAction;
  OnPlayerNameChange(name.empty() ? _hospitalPopUpModel->DefaultHospitalName : name);
  _isInitialized = true;
}

void HospitalNamePopUpController::SetProperTransactionButton() {
  _buttonObjects[kDecline]->SetActive(true);
  const auto bundle = GameData::Bundles()->Item(kChangeBundle);
  if (!bundle) return;
  bundle->BundlePrice(_transactionCost, _transactionCurrency);
  _buttonObjects[BalanceOf(_transactionCurrency) < _transactionCost ? kGetMore : kPay]->SetActive(true);
  ChangeCostText->SetText(std::to_string(_transactionCost));
  ShowCurrency(changeCostImage, currencySprite, _transactionCurrency);
}

void HospitalNamePopUpController::DisableOccupiedLogos(const std::string& currentLogoId) {
  const std::vector<std::string> occupied = HospitalHelper::GetOccupiedLogoIds();
  const auto first = std::ranges::find_if(
      HospitalLogos, [&](const Logo& logo) { return logo.ID != currentLogoId && Holds(occupied, logo.ID); });
  if (first != HospitalLogos.end()) first->HospitalLogosToggle->interactable = false;
}

void HospitalNamePopUpController::AssignCurrentLogo(const std::string& logoId) {
  const auto logo = std::ranges::find(HospitalLogos, logoId, &Logo::ID);
  if (logo != HospitalLogos.end()) logo->HospitalLogosToggle->SetIsOn(true);
}

std::string HospitalNamePopUpController::GetCurrentLogo() const {
  const auto chosen =
      std::ranges::find_if(HospitalLogos, [](const Logo& logo) { return logo.HospitalLogosToggle->IsOn(); });
  return chosen == HospitalLogos.end() ? "" : chosen->ID;
}

bool HospitalNamePopUpController::HasNameChanged() const {
  return HospitalNameInput->GetText() != HospitalHelper::GetHospitalName(_hospitalPopUpModel->HospitalId);
}

bool HospitalNamePopUpController::HasLogoChanged() const {
  return GetCurrentLogo() != HospitalHelper::GetLogoId(_hospitalPopUpModel->HospitalId);
}

bool HospitalNamePopUpController::canAcceptLogoOrNameChange() const {
  if (_purchaseRequested || !NameRules::IsAcceptable(HospitalNameInput->GetText(), RequiredHospitalNameLength))
    return false;
  return !_hospitalPopUpModel->EnableNameChange || HasLogoChanged() || HasNameChanged();
}

void HospitalNamePopUpController::AllowButton(ButtonIndex index, bool allowed) {
  _buttonObjects[index]->GetComponent<Button>()->interactable = allowed;
}

void HospitalNamePopUpController::OnPlayerNameChange(std::string text) {
  HospitalNameInput->SetTextWithoutNotify(NameRules::Clean(text));
  AllowButton(kAccept, canAcceptLogoOrNameChange());
  AllowButton(kPay, canAcceptLogoOrNameChange());
}

void HospitalNamePopUpController::onLogoSelectionChange() {
  if (!_isInitialized) return;
  PlaySound(AudioEventsType::ButtonSelectHospital);
  AllowButton(kPay, canAcceptLogoOrNameChange());
}

// What was paid for is applied whether or not the pop-up is still open when the backend answers.
void HospitalNamePopUpController::OnHospitalInfoChangeRequestButton() {
  if (_purchaseRequested) return;
  _purchaseRequested = true;
  AllowButton(kPay, false);
  Nexaro::Instance()->UserDataCallbacks.OnUserDataError.AddUnique(this, &HospitalNamePopUpController::OnPaymentRefused);
  PlaySound(AudioEventsType::ButtonSelectHospital);
  const char* details =
      HasNameChanged() ? (HasLogoChanged() ? Constants::REASON_LOGO_AND_NAME_CHANGE : Constants::REASON_NAME_CHANGE)
                       : (HasLogoChanged() ? Constants::REASON_LOGO__CHANGE : "");
  const auto apply = [self = Ref(this), model = _hospitalPopUpModel, name = HospitalNameInput->GetText(),
                      logoId = GetCurrentLogo()] {
    ApplyNameAndLogo(model->HospitalId, name, logoId);
    model->onAcceptAction();
    if (self) self->CloseSelf();
    SaveProfile();
  };
  GameData::Bundles()
      ->Item(kChangeBundle)
      ->Buy(Constants::REASON_HOSPITAL_LOGO_UPDATE, Constants::ZELT_INFOSCREEN, details, {}, nullptr,
            {kNoOwner, apply});
}

void HospitalNamePopUpController::OnPaymentRefused() {
  _purchaseRequested = false;
  AllowButton(kPay, canAcceptLogoOrNameChange());
}

void HospitalNamePopUpController::OnRequestMoreChashButton() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  const auto information = PopUps().GetPopupControllerOfType(PopUpSceneIndex::HospitalInfo);
  const auto store = StoreModel(HospitalPresenter::GetHospital(_hospitalPopUpModel->HospitalId), _transactionCurrency);
  store->postDisplayHospitalPopup = !information;
  OpenStore(store);
  ReportClick("FIPU_002");
  CloseSelf();
  if (information) information->CloseSelf();
}

void HospitalNamePopUpController::OnAcceptButton() {
  ApplyNameAndLogo(_hospitalPopUpModel->HospitalId, HospitalNameInput->GetText(), GetCurrentLogo());
  PopUpController::OnAcceptButton();
}

void HospitalNamePopUpController::OnPassButton() {
  PlaySound(AudioEventsType::ButtonCancel);
  PopUps().CloseCurrentPopUp();
}

void ChooseHospitalSettingPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _itemParent, _hospitalItemPrefab);
}

void ChooseHospitalSettingPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  _popUpModel = std::dynamic_pointer_cast<ChooseHospitalSettingPopUpModel>(model);
  for (const auto& hospital : Profile().HospitalsOwned)
    Instantiate<ChooseHospitalSettingItem>(_hospitalItemPrefab, _itemParent)->Initialize(this, hospital);
}

void ChooseHospitalSettingPopUpController::RequestHospitalInfoChange(const std::string& hospitalId) {
  _popUpModel->HospitalInfo->DisplayHospitalNameChange(hospitalId);
  OnOutsideTap();
}

void ChooseHospitalSettingItem::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _hospitalName, _currentLogo, _loader);
  METHODS(fields, OnChangeRequest);
}

void ChooseHospitalSettingItem::Initialize(Ref<ChooseHospitalSettingPopUpController> controller,
                                           std::shared_ptr<ProfileHospitalData> hospital) {
  _controller = controller;
  _hospitalData = hospital;
  _hospitalName->SetText(hospital->HospitalName);
  if (const auto logo = Design().HospitalLogoDataMap.Get(hospital->LogoId)) {
    _loader->LoadAssetIntoImage(_currentLogo, logo->stringvalue, AssetLoaderAsyncOperation::NULL_AB_NAME);
  }
}

void ChooseHospitalSettingItem::OnChangeRequest() { _controller->RequestHospitalInfoChange(_hospitalData->HospitalId); }

}  // namespace game
