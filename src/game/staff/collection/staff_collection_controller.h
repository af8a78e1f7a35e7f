#pragma once

#include "game/staff/collection/staff_collection_general_controller.h"

namespace game {

class HospitalMainViewController;
class HospitalNavigatorController;
class StaffInfoCard;

// The staff collection: the staff of one hospital, and greyed, every type that the player does not own.
class StaffCollectionController : public StaffCollectionGeneralController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  void OnBackTransition() override;
  void OnFocus() override;

  // Rebuilds the cards for a hospital.
  Routine initializeAllStaff(std::string hospitalId);
  void displayStaffMoreInfoScene(int staffId);

  // These serve the tutorial and look only at owned staff. SetAsFirst answers whichever card is first afterwards.
  Ref<StaffInfoCard> GetSpecificCreatedCard(const std::string& staffTypeID) const;
  Ref<StaffInfoCard> GetStaffWithLessEnergy() const;
  Ref<StaffInfoCard> SetAsFirst(int staffId);
  Ref<StaffInfoCard> ZoomOn(int staffId);
  void CustomSpecialSorting(bool forceLowEnergyStaff) override;

 private:
  static constexpr float _updateEnergyInfoCycle = 3;

  void OnUpdate() override;
  void initializeStaffOrder() override;
  void SendTabChangeAnalytic(StaffCategory selectedCategory) override;

  void initializeStaffCard(const RowPtr<StaffDataEntry>& staffData);
  void checkForEnergyInfoUpdate();
  Ref<StaffInfoCard> CardOfStaff(int staffId) const;
  void MoveToFront(const Ref<StaffInfoCard>& card);

  Ref<Object> _contentLoading;
  Template _staffCardsPrefab;
  Ref<Toggle> _sortByUnlockedToggle;
  Ref<HospitalNavigatorController> _hospitalNavigator;
  Ref<HospitalMainViewController> _hospitalController;
  float _updateEnergyInfoElapsedTime = 0;
};

}  // namespace game
