#pragma once

#include "game/app_core/scenes/scene_controller.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/staff_enums.h"

namespace engine {
class CanvasGroup;
}  // namespace engine

namespace game {

class ExtendedEntry;
class HospitalMainViewController;
class TrainingCanvasLogic;
struct ProfileStaffData;

// The details of one owned staff member. It runs the training panel, and does for it whatever reaches outside.
class StaffMoreInfoSceneController : public SceneController {
 public:
  // These act on the hospital in which the room stands, and need no open screen.
  static bool addStaffToDepartment(const std::string& hospitalId, int roomNumber, int staffId);
  static void checkDepartmentStateAfterTrainingStatChange(int staffId);
  static void checkStaffStateAfterTrainingStatChange(const std::shared_ptr<ProfileStaffData>& staffData,
                                                     TrainingItemTypes trainingStat);
  static void checkStaffStateAfterEnergyRecovery(const std::shared_ptr<ProfileStaffData>& staffData);

  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  Routine OnDispose() override;
  void OnBackTransition() override;
  void OnFocus() override;

  // Offers the item in a pop-up.
  void onNotEnoughEnergyConsumable(ConsumableType consumableType);
  void onGetMoreTrainingCards();
  void onGetMoreCash();
  void OverrideButtonsConfigurationForFTUE();

  Ref<TrainingCanvasLogic> CanvasLogic;

 private:
  static constexpr float _updateEnergyInfoCycle = 3;

  void OnStart() override;
  void OnUpdate() override;
  void loadStoreScene(std::string storeTabToShow, std::shared_ptr<ExtendedEntry> offerToFocus);

  Ref<CanvasGroup> _mainCanvasGroup;
  float _fadeDuration = 0.65f;
  Ref<HospitalMainViewController> _hospitalController;
  float _updateEnergyInfoElapsedTime = 0;
};

}  // namespace game
