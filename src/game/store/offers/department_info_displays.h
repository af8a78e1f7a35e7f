#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/store/offers/store_offer_info_display.h"

namespace game {

class DepartmentCapDisplay;
class DepartmentLogicTypeDisplay;
class DepartmentPrerequisiteValidationLogic;

// The department that an offer sells.
struct OfferedDepartment {
  // None unless the offer's bundle holds just one item, named as a department.
  static std::optional<OfferedDepartment> Of(const StoreOffer& offer);

  std::string hospitalId;
  DepartmentType type{};
  int instanceNumber = 0;
  // Null if the design data lacks it.
  RowPtr<DepartmentDataEntry> row;
};

// A department to build, locked while its prerequisites are unmet or the hospital has all that it may.
class StoreOfferDepartmentInfoDisplay : public StoreOfferInfoDisplay {
 public:
  void Describe(Fields& fields) override;
  void ShowInfo() override;
  void ShowPrerequisites() override;

  Ref<LockDisplay> PrerequisitesLockDisplay;
  Ref<LockDisplay> RoomCapLockDisplay;

 private:
  void OnInitialize() override;
  void SetStaticValues() override;

  Ref<DepartmentCapDisplay> _ownedAmount;
  Ref<DepartmentLogicTypeDisplay> _departmentLogicTypeDisplay;
  std::optional<OfferedDepartment> _department;
  std::shared_ptr<DepartmentPrerequisiteValidationLogic> _prerequisitesValidator;
};

// The right to build a locked kind of department.
class StoreOfferDepartmentUnlockInfoDisplay : public StoreOfferSoldOutInfoDisplay {
 public:
  void Describe(Fields& fields) override;
  void ShowInfo() override;
  bool CheckIfSoldOut() override;

  Action OnPurchaseSuccess;

 private:
  void OnInitialize() override;
  void SetStaticValues() override;
  void OnValidEntryPurchase() override { OnPurchaseSuccess(); }

  Ref<DepartmentLogicTypeDisplay> _departmentLogicTypeDisplay;
  std::optional<OfferedDepartment> _department;
};

}  // namespace game
