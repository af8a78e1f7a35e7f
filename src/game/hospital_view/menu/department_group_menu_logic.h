/*
 * Declares the context menu of a selected room and the button component it is built from. Each
 * button knows its type and the room states it appears in, and passes its taps to the menu, which
 * holds the selection and decides what happens. Init links the two and has to come first;
 * OnShowDepartmentGroup then sets the selection that the private methods rely on. The static
 * functions need no selection, so other code can ask for rush prices or open the upgrade pop-up
 * without the menu being shown.
 */
#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/hospital_sim/departments/department_state.h"
#include "game/hospital_view/view_support.h"

namespace engine {
class Text;
}

namespace game {

class DepartmentGroupMenuLogic;
class DepartmentObjectLogic;
class DepartmentSkinsGroupMenuLogic;
class ProportionalCostLogic;
class RoomBehaviourBase;
struct ProfileDepartmentData;

// The order matters: the value of a button is its index in the table of analytics ids in the
// source file, where MAX takes the last entry.
NAMED_ENUM(DepartmentGroupMenuButtons, INFO, CANCEL, FINISH, UPGRADE, BEDS, DISCHARGE, THEMES, PERKS, MAX);

// One button of the room menu.
class DepartmentGroupMenuButtonLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  void OnButtonClick();

  DepartmentGroupMenuButtons buttonType = DepartmentGroupMenuButtons::INFO;
  // Compared with the state of the room whenever the buttons are refreshed. DISCHARGE and THEMES
  // do not use it.
  std::vector<DepartmentState> statesToShowButton;
  // Set by DepartmentGroupMenuLogic::Init; taps are forwarded to it.
  Ref<DepartmentGroupMenuLogic> controller;
};

// The context menu of the selected room.
class DepartmentGroupMenuLogic : public Singleton<DepartmentGroupMenuLogic> {
 public:
  // The values index _callToActionImageGroup, so reordering them without reordering the pictures
  // would show the wrong icons.
  enum class RushType { None, PatientGeneration, RushPatientDischarge, RushPatientToWard, SecondaryCashRush };
  // The hourly price of ending a work cycle now.
  struct RushCost {
    // Below zero means that no rush is offered; zero is a valid price.
    int price = -1;
    // A placeholder until a bundle fills it in, and not used while price is negative.
    CurrencyTypes dischargeCostType = CurrencyTypes::Max;
  };
  // The picture of each rush type.
  struct DepartmentRushIconConfig {
    void Describe(Fields& fields);
    std::shared_ptr<Picture> GetSprite(RushType type) const;

    // One picture per RushType in the order of the enum, including an entry for None at index 0.
    hospital_ui::Pictures _callToActionImageGroup;
  };

  void Describe(Fields& fields) override;

  void Init();
  // Replaces the selection and moves the subscription from the old room to the new one. The row is
  // required; the room may be null, and then only the title is updated.
  void OnShowDepartmentGroup(Ref<DepartmentObjectLogic> department, std::shared_ptr<ProfileDepartmentData> record,
                             RowPtr<DepartmentDataEntry> row, int level, DepartmentState state);
  void UpdateDepartmentGroupInfo(int level);
  // Does nothing while no room is selected.
  void UpdateDepartmentGroupButtons(DepartmentState state);
  void OnHideDepartmentGroup();
  void ToggleDepartmentGroup(bool enable) { _menu->SetActive(enable); }
  bool IsShown() const { return _menu->IsActiveSelf(); }
  // Acts on the room held in _selectedDepartmentBehaviour, so it has to be called before that
  // member changes.
  void UnsubscribeEvents();
  void OnButtonClick(DepartmentGroupMenuButtons button);
  void CancelDepartmentSkinsSubMenu();
  // Null if there is none.
  Ref<DepartmentGroupMenuButtonLogic> GetDepartmentButtonOfType(DepartmentGroupMenuButtons type) const;
  // The buttons of the menu that was last shown; empty before the first.
  static std::vector<Ref<DepartmentGroupMenuButtonLogic>> CurrentButtonsList();

  static RushType GetRushTypeForDepartmentLogic(DepartmentLogicType kind);
  static RushCost GetDischargeBundlePrice(DepartmentLogicType kind);
  static std::string GetDischargeLabelKey(DepartmentLogicType kind);
  // Opens the upgrade pop-up if the active hospital has a free builder, and answers whether it did.
  static bool TryShowUpgradePopUp(Ref<DepartmentObjectLogic> department);

 private:
  // Decides on one button from the given state, the player level and the selected room.
  void UpdateButton(DepartmentGroupMenuButtonLogic& button, DepartmentState state);
  bool CanShowDischargeButton() const;
  // Only the mission condition; CanShowDischargeButton adds those of the room.
  bool canShowDischarge() const;
  bool CanShowThemesButton() const;
  bool CanShowBedButton() const;
  bool DoesRoomHavePerkUpgrades() const;
  void SetBedsInfo();
  void SetUpcomingPatientsInfo();
  void SetGenerateCashInfo();
  bool HasRoomToShow(std::string_view what) const;
  // Needs _selectedDepartmentBehaviour and _selectedDepartmentEntryData to be set.
  void ResetDischargeCost();
  void UpdateDischargeCost(int price, CurrencyTypes currency);
  void checkForDischargeFlow();
  void ShowDepartmentInfoMenu();
  void ShowUpgradeDepartmentMenu();
  void ShowDepartmentBedsMenu();
  void ShowDepartmentSkinsSubMenu();
  void ShowPerkUpgradeDepartmentMenu();

  Ref<Object> _menu;
  Ref<Text> DepartmentInformation;
  std::vector<Ref<DepartmentGroupMenuButtonLogic>> buttons;
  Ref<Text> _bedsLabel;
  Ref<Text> _dischargeCostLabel;
  Ref<Text> _dischargeTextLabel;
  Ref<Image> _discargeIcon;
  std::vector<Ref<Image>> _costImage;
  hospital_ui::Pictures _currencySprite;
  Ref<ProportionalCostLogic> _dischargeCostCalculator;
  // Inactive while the themes are open, which is how OnHideDepartmentGroup recognises them.
  Ref<Object> _buttonsContainer;
  Ref<DepartmentSkinsGroupMenuLogic> _departmentSkinsGroupMenuLogic;
  DepartmentRushIconConfig _rushIconConfig;
  std::shared_ptr<ProfileDepartmentData> _selectedDepartmentProfileData;
  // Null until a room is first shown, and kept after the menu is hidden.
  RowPtr<DepartmentDataEntry> _selectedDepartmentEntryData;
  Ref<DepartmentObjectLogic> _selectedDepartmentLogic;
  // Only for the kinds of room that can be rushed.
  Ref<RoomBehaviourBase> _selectedDepartmentBehaviour;
  // The price last displayed, which is also the one that a tap on DISCHARGE charges.
  int _dischargeCost = 0;
  CurrencyTypes _dischargeCostType{};
  // While this is empty the rush needs no mission.
  std::string _missionToUnlockDischargeRush;
  // At -1 the level does not hold back the UPGRADE and PERKS buttons.
  int _levelToUnlockUpgrade = -1;
};

}  // namespace game
