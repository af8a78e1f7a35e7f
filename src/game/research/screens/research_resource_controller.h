/*
 * Declares the row of research items and the single item in it. The row passes the canvas, type
 * and amount to each item's Init, and the item keeps them for later refreshes and taps.
 */
#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/content_data/rows/item_enums.h"

namespace game {

class ResearchDetailsMainCanvasLogic;

// One research item that a node needs; tapping a missing one offers it.
class ResearchResourceItemController : public Component {
 public:
  static constexpr const char* ResourcesOfferPopUpTitle = "Research/Resources_Offer_Title";

  void Describe(Fields& fields) override;
  void Init(Ref<ResearchDetailsMainCanvasLogic> canvasLogic, ResearchResourceType type, int quantityNeeded);
  void RefreshQuantity();
  void OnButtonClick();

 private:
  Ref<Text> _itemQuantity;
  Ref<Image> _itemIcon;
  // Indexed by ResearchResourceType, so the order has to match the enumeration; a type past the
  // end gets no picture.
  std::vector<PicturePtr> _resourceIcons;
  Ref<Animator> _resourceStateAnimator;

  Ref<ResearchDetailsMainCanvasLogic> _canvasLogic;
  ResearchResourceType _resourceType = ResearchResourceType::MAX;
  int _quantityNeeded = 0;
  // Set by RefreshQuantity; OnButtonClick opens the offer while it is false.
  bool _hasEnoughQuantity = false;
};

// The row of a node's research items.
class ResearchResourceController : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(Ref<ResearchDetailsMainCanvasLogic> canvasLogic, const std::vector<int>& resourceAmount);

 private:
  Ref<Object> _resourceGrid;
  Template _resourceItemPrefab;
};

}  // namespace game
