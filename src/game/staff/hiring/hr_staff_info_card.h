#pragma once

#include "game/staff/cards/staff_info_shower.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

namespace game {

class HRStaffCollectionController;

// An applicant's card, with the price of hiring.
class HRStaffInfoCard : public IStaffInfoShower {
 public:
  void Describe(Fields& fields) override;

  // Only the row is used.
  void SetStaffInfo(int staffId, RowPtr<StaffDataEntry> staffData, bool isStaffOwned,
                    bool useEditModeHUDForEnergy = false, Ref<Canvas> mainCanvas = nullptr,
                    bool setHighlightID = false) override;
  void setStaffCollectionController(Ref<HRStaffCollectionController> controller) { _collectionController = controller; }
  void onStaffHiringPopUp();
  // Turns a copy of a card into the one that the hiring pop-up shows.
  void ShowHiringPopupCard();
  void CenterCard();
  // The member joins when the backend confirms, whether or not the screen is still open.
  void OnBuyStaff(const std::string& hospitalID);

 private:
  static void ShowStaffHiredPopUp(const StaffDataEntry& row);

  void OnCreate() override;
  int Price() const;

  Ref<Text> Name, Profession, SkillLevel, SkillBonusValue, EmpathyLevel, EmpathyBonusValue, EnergyTextValue, Cost;
  Ref<engine::Animator> Animator;
  Ref<HRStaffCollectionController> _collectionController;
};

}  // namespace game
