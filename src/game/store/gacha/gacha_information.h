#pragma once

#include "engine/scene/template.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/content_data/rows/rows_fwd.h"

namespace engine {
class CanvasGroup;
class Image;
class Text;
class TextGradient;
}  // namespace engine

namespace game {

struct StoreGachaTooltipItem;

// Opens the odds of a box: on the plain screen for one group of prizes, and on the scrolling one for more.
struct StoreGachaScrolleableInformationModel : SceneModel {
  StoreGachaScrolleableInformationModel(std::shared_ptr<const StoreOfferGachaTooltip> tooltip, std::string hospitalId);

  std::shared_ptr<const StoreOfferGachaTooltip> GachaTooltipData;
  std::string HospitalID;
};

// The chance of one group of prizes. The gold-staff perk moves chance from the other groups to the golden ones.
struct GachaChance {
  static GachaChance Of(const StoreGachaTooltipItem& group, const StoreOfferGachaTooltip& tooltip);
  std::string Text(float perkBonus) const;

  float percentage = 0;
  bool isGolden = false;
  int goldenAmount = 0;
  int othersAmount = 0;
};

// One prize with its amount, and its chance unless that is negative.
class TooltipItemPresenter : public Component {
 public:
  void Describe(Fields& fields) override;
  void Initialize(int amount, const GachaChance& chance);

  Ref<Image> ImagePresenter;

 private:
  Ref<Text> _amountPresenter;
  Ref<Text> _percentagePresenter;
};

// One staff member with a badge of rank.
class TooltipStaffPresenter : public Component {
 public:
  NAMED_MEMBER_ENUM(CustomStaffRank, GOLD_SMALL, GOLD_BIG, SILVER_SMALL, SILVER_BIG, NORMAL_SMALL, NORMAL_BIG,
                    DIAMOND_SMALL, DIAMOND_BIG, NONE);

  void Describe(Fields& fields) override;
  // Throws for NONE.
  void Initialize(CustomStaffRank rank);

  Ref<Image> ImagePresenter;

 private:
  Ref<Object> _goldenRank, _silverRank, _normalRank;
};

// One group of prizes with its chance.
class TooltipItemCollectionPresenter : public Component {
 public:
  void Describe(Fields& fields) override;
  void Initialize(const std::string& collectionID, const GachaChance& chance);

 private:
  Ref<Text> _percentageText;
  Ref<TextGradient> _percentageGradient;
  Ref<Object> _itemPresenterParent;
  Template _itemPresenterPrefab;
  Template _staffPresenterPrefab;
};

// Lists the prizes of a box, each with its chance.
class StoreGachaInformationController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;

 protected:
  virtual void FillGachaContent(const StoreOfferGachaTooltip& tooltip);

  Ref<Object> _contentParent;
  Template _presenterPrefab;

 private:
  void OnCreate() override;

  Ref<Text> _title, _description, _ratesTitle;
  Ref<CanvasGroup> _containerPanel;
};

// Lists the prizes of a box group by group.
class StoreGachaScrolleableInformationController : public StoreGachaInformationController {
 public:
  void OnBackTransition() override;

 private:
  void FillGachaContent(const StoreOfferGachaTooltip& tooltip) override;
};

}  // namespace game
