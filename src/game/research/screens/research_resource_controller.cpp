/*
 * Shows the research items that a node needs and offers the missing ones for sale. The row creates
 * an item for each amount above zero. Each item compares its need with the balance at setup and on
 * every balance change, and the result decides both its look and whether a tap opens the offer
 * pop-up.
 */
#include "game/research/screens/research_resource_controller.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/naming.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/research/screens/research_details_main_canvas_logic.h"
#include "game/research/screens/research_helper.h"
#include "game/store/pop_ups/store_pop_up_models.h"

namespace game {

void ResearchResourceItemController::Describe(Fields& fields) {
  FIELDS(fields, _itemQuantity, _itemIcon, _resourceIcons, _resourceStateAnimator);
  METHODS(fields, OnButtonClick);
}

void ResearchResourceItemController::Init(Ref<ResearchDetailsMainCanvasLogic> canvasLogic, ResearchResourceType type,
                                          int quantityNeeded) {
  _canvasLogic = canvasLogic;
  _resourceType = type;
  _quantityNeeded = quantityNeeded;
  object->name = Conventions::ResearchItemId(type);
  _itemIcon->SetPicture(PictureFor(_resourceIcons, type));
  _itemQuantity->SetText(Constants::GetCultureLocalizedAmount(quantityNeeded));
  // The canvas, type and need must be set by now, because the refresh reads all three. This first
  // call sets the look before any balance change arrives.
  RefreshQuantity();
  ResearchHelper::Item(type)->OnBalanceChanged.Add(this, &ResearchResourceItemController::RefreshQuantity);
}

void ResearchResourceItemController::RefreshQuantity() {
  // A running or completed study no longer depends on the balance. With a need of 5 and a balance
  // of 1, the item still counts as available.
  const bool isPaid = _canvasLogic->IsCurrentResearchInProgress() || _canvasLogic->IsCurrentResearchCompleted();
  _hasEnoughQuantity = isPaid || ResearchHelper::Item(_resourceType)->FetchCurrentBalance() >= _quantityNeeded;
  _resourceStateAnimator->SetBool("Unavailable", !_hasEnoughQuantity);
}

void ResearchResourceItemController::OnButtonClick() {
  if (_hasEnoughQuantity) return;
  PlaySound(AudioEventsType::ButtonSelectHospital);
  const auto model = std::make_shared<ResourcesOfferPopUpModel>();
  model->titleTextKey = ResourcesOfferPopUpTitle;
  ResearchHelper::InsertResearchOffers(*model);
  model->onForceCloseAction = {_canvasLogic, &ResearchDetailsMainCanvasLogic::UpdateResearchNodeRequirementStatus};
  // Declining does what a forced close does, refreshing the requirements, and then also closes the
  // current pop-up.
  model->onDeclineAction = model->onForceCloseAction;
  model->onDeclineAction.Add(PopUpManager::CloseCurrentAction());
  PopUps().ShowPopUp(model);
}

void ResearchResourceController::Describe(Fields& fields) { FIELDS(fields, _resourceGrid, _resourceItemPrefab); }

void ResearchResourceController::Init(Ref<ResearchDetailsMainCanvasLogic> canvasLogic,
                                      const std::vector<int>& resourceAmount) {
  // Items are added and none are removed, so a second call on the same grid would show them twice.
  for (const auto& [type, amount] : ResearchHelper::ByResourceType(resourceAmount)) {
    Instantiate<ResearchResourceItemController>(_resourceItemPrefab, _resourceGrid)->Init(canvasLogic, type, amount);
  }
}

}  // namespace game
