#pragma once

#include <any>

#include "game/staff/collection/staff_collection_general_controller.h"

namespace game {

class HRStaffCollectionController;
class VodOdoChainedBehaviour;
struct PlayerDataUpdatedData;

// Shows the hiring store's recruitment offers, and takes a member won from them off the list.
class HRGachasController : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(Ref<HRStaffCollectionController> collectionController);
  void HandleOnGachaResolve(const PlayerDataUpdatedData& update);

 private:
  Template _gachaPrefab;
  Ref<Object> _contentAnchor;
  Ref<HRStaffCollectionController> _collectionController;
};

// The hiring screen: a card for each staff type that can be hired with CVs.
class HRStaffCollectionController : public StaffCollectionGeneralController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  void OnBackTransition() override;
  void OnFocus() override;

 private:
  Routine initializeAllStaff();
  void initializeStaffCard(const RowPtr<StaffDataEntry>& row);
  void StartTutorial();
  Routine CloseAfterTutorial();
  std::any TutorialData() const;

  // By rank.
  std::vector<Template> _staffCardsPrefab;
  Ref<VodOdoChainedBehaviour> _vodOdoChain;
  Ref<HRGachasController> _hrGachasController;
  // The staff types that are never offered here.
  std::vector<std::string> _listExcludeIds;
};

}  // namespace game
