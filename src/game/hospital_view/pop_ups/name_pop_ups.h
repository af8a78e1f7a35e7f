#pragma once

#include "game/app_core/popups/pop_up_controller.h"
#include "game/hospital_view/view_support.h"

namespace engine {
class Button;
class InputField;
class Toggle;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;
struct ChooseHospitalSettingPopUpModel;
struct HospitalNamePopUpModel;
struct ProfileHospitalData;

// What the player may call a person or a hospital.
struct NameRules {
  // Keeps the word characters of any script, and the spaces.
  static std::string Clean(std::string_view typed);
  static bool IsAcceptable(std::string_view name, int requiredLength);
};

// Asks for the player's name. The opener saves the profile.
class PlayerNamePopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnAcceptButton() override;

  void OnPlayerNameChange(std::string text);

 private:
  Ref<InputField> PlayerNameInput;
  Ref<Text> PlaceholderName;
  int RequiredPlayerNameLength = 1;
};

// Asks for a hospital's name and logo: free the first time, and for a price later.
class HospitalNamePopUpController : public PopUpController {
 public:
  struct Logo {
    void Describe(Fields& fields);

    Ref<Toggle> HospitalLogosToggle;
    std::string ID;
  };

  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnAcceptButton() override;
  void OnPassButton() override;

  void OnPlayerNameChange(std::string text);
  void onLogoSelectionChange();
  void OnHospitalInfoChangeRequestButton();
  void OnRequestMoreChashButton();

 private:
  enum ButtonIndex : size_t { kAccept, kDecline, kPay, kGetMore };

  void DisableOccupiedLogos(const std::string& currentLogoId);
  void AssignCurrentLogo(const std::string& logoId);
  std::string GetCurrentLogo() const;
  void SetProperTransactionButton();
  void OnPaymentRefused();
  bool HasNameChanged() const;
  bool HasLogoChanged() const;
  bool canAcceptLogoOrNameChange() const;
  void AllowButton(ButtonIndex index, bool allowed);

  Ref<InputField> HospitalNameInput;
  Ref<Text> PlaceholderName;
  Ref<Text> ChangeCostText;
  Ref<Image> changeCostImage;
  hospital_ui::Pictures currencySprite;
  int RequiredHospitalNameLength = 1;
  std::vector<Logo> HospitalLogos;
  std::shared_ptr<HospitalNamePopUpModel> _hospitalPopUpModel;
  int _transactionCost = 0;
  CurrencyTypes _transactionCurrency{};
  bool _isInitialized = false;
  bool _purchaseRequested = false;
};

// Asks which hospital to rename.
class ChooseHospitalSettingPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;

  void RequestHospitalInfoChange(const std::string& hospitalId);

 private:
  std::shared_ptr<ChooseHospitalSettingPopUpModel> _popUpModel;
  Ref<Object> _itemParent;
  Template _hospitalItemPrefab;
};

// One hospital in that list.
class ChooseHospitalSettingItem : public Component {
 public:
  void Describe(Fields& fields) override;

  void Initialize(Ref<ChooseHospitalSettingPopUpController> controller, std::shared_ptr<ProfileHospitalData> hospital);
  void OnChangeRequest();

 private:
  Ref<Text> _hospitalName;
  Ref<Image> _currentLogo;
  Ref<AssetLoaderAsyncOperation> _loader;
  Ref<ChooseHospitalSettingPopUpController> _controller;
  std::shared_ptr<ProfileHospitalData> _hospitalData;
};

}  // namespace game
