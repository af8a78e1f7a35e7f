#pragma once

#include "engine/ui/widgets.h"
#include "game/tutorial/steps/vod_odo_element.h"

namespace game {

class DepartmentContainerLogic;
class HospitalSelectorForStaffBehaviour;
class StaffInfoCard;
class StaffSlotController;
struct ProfileStaffData;
struct StaffDataEntry;

// Brings a room into view, for a step that points at one of its staff slots.
class AssignStaffToDeparmentClickStaffSlotVodOdoElement : public VodOdoElement {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnStart() override { ZoooutToRomByType(_departmentType); }

  DepartmentType _departmentType = DepartmentType::NONE;
};

// Shows the picture and energy of the member that the step was requested with.
class StaffCardVodOdoElement : public VodOdoElement {
 public:
  void Describe(Fields& fields) override;
  void Initialize(Ref<VodOdoSceneController> sceneController) override;

 protected:
  void ShowEnergy(const ProfileStaffData& member) const;
  void ShowIcon(const StaffDataEntry& row) const;

 private:
  Ref<Text> _staffEnergy;
  Ref<Image> _staffEnergySliderImage, _staffIcon;
};

// Finds the first member who works in a room of some type.
class StaffMemberFinderForVodOdo : public Component {
 public:
  void Describe(Fields& fields) override;
  std::shared_ptr<ProfileStaffData> FindStaffInDepartment() const;
  // Tires that member out and answers the staff type; empty if there is nobody.
  std::string FindAndDrainStamina() const;

 private:
  DepartmentType _departmentType = DepartmentType::NONE;
  int targetStamina = 0;
};

// A copy of a slot of the staff tray, drawn over the real one. A tap on the copy taps the real slot.
class StaffTraySlotVodOdoElement : public StaffCardVodOdoElement {
 public:
  void Describe(Fields& fields) override;
  void Initialize(Ref<VodOdoSceneController> sceneController) override;
  void OnInteraction() override;

 private:
  void OnLateUpdate() override;
  void FindSlot();
  void ShowRarity(const StaffDataEntry& row) const;

  Ref<Object> _fakeSlotContainer;
  Ref<Text> _staffName;
  // A staff type id.
  std::string _staffId;
  Ref<StaffMemberFinderForVodOdo> _staffFinder;
  bool drainStaffStamina = false;
  Ref<Image> _rarity, _rarityBackground, _raritySpecial, _rarityBackgroundSpecial;
  Ref<StaffSlotController> _slot;
};

// Points at one member's card, which it moves to the front of the staff collection.
class VodOdoClickStaffInStaffScreenElement : public VodOdoElement {
 public:
  // The collection's card, for the step's follow-up.
  static Ref<StaffInfoCard>& originalIcon();

  void Describe(Fields& fields) override;
  void Initialize(Ref<VodOdoSceneController> sceneController) override;
  void OnClick() { OnInteraction(); }

 private:
  Ref<StaffInfoCard> staffInfo;
};

// Takes the tired member of the energy lesson out of the room where they work.
class EnergyConsumableRemoveStaffFromSlotVodOdoElement : public VodOdoElement {
 public:
  void Describe(Fields& fields) override;
  void OnInteraction() override;

 private:
  void OnStart() override;

  Ref<StaffInfoCard> icon;
  Ref<DepartmentContainerLogic> department;
  int staffId = -1;
};

// Shows how many energy items the player holds.
class UseConsumableVodOdoElement : public VodOdoElement {
 public:
  void Describe(Fields& fields) override;
  void Initialize(Ref<VodOdoSceneController> sceneController) override;

 private:
  Ref<Object> _disabledGameobject;
  Ref<Text> _energyAmount;
};

// Lets the player choose a new member's hospital, and accepts only the active one.
class HospitalSelectorForStaffVodOdoElement : public VodOdoElement {
 public:
  void Describe(Fields& fields) override;
  void Initialize(Ref<VodOdoSceneController> sceneController) override;
  void OnInteraction() override;

 private:
  Ref<HospitalSelectorForStaffBehaviour> HospitalSelector;
  std::vector<Ref<HospitalSelectorForStaffBehaviour>> _hospitalSelectors;
};

// Shows a number of CVs.
class CVVodOdoElement : public VodOdoElement {
 public:
  void Describe(Fields& fields) override;
  void Initialize(Ref<VodOdoSceneController> sceneController) override;

 private:
  Ref<Text> _cvText;
};

// Shows a copy of an applicant's card.
class HRStaffVodOdoElement : public VodOdoElement {
 public:
  void Describe(Fields& fields) override;
  void Initialize(Ref<VodOdoSceneController> sceneController) override;

 private:
  Ref<Object> _content;
};

}  // namespace game
