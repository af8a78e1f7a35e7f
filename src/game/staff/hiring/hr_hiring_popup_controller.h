#pragma once

#include "game/app_core/popups/pop_up_controller.h"
#include "game/app_core/popups/pop_up_model.h"
#include "game/content_data/rows/rows_fwd.h"

namespace engine {
class Button;
}  // namespace engine

namespace game {

class HospitalSelectorForStaffBehaviour;

struct HRHiringPopupModel : PopUpModel {
  HRHiringPopupModel() : PopUpModel(PopUpSceneIndex::HR_HiringPopUp) {}

  Ref<Object> cardReference;
  RowPtr<StaffDataEntry> cardData;
  int cost = 0;
  // Receives the id of the hospital that hires.
  Event<const std::string&> OnBuyStaff;
};

// Shows an applicant's card with its price, and asks which hospital hires.
class HRHiringPopupController : public PopUpController {
 public:
  // Puts the top bar back as the hiring screen has it.
  static void TurnBackCurrencies();

  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnOutsideTap() override;

  bool CanBuy() const;
  void OnTryToBuy();

 private:
  std::shared_ptr<HRHiringPopupModel> _hrHiringPopUpModel;
  Ref<Text> _costText;
  Ref<Object> _cardContainer;
  Ref<HospitalSelectorForStaffBehaviour> _hospitalSelector;
  Ref<Button> _buyButton;
};

}  // namespace game
