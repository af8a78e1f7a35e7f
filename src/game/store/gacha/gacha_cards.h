#pragma once

#include "engine/graphics/picture.h"
#include "engine/scene/template.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/prelude.h"

namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

namespace game {

// The card template of one staff rank.
struct CardByRarityConfig {
  // No template if the rank is not listed.
  static Template For(StaffRank rank, const std::vector<CardByRarityConfig>& cards);
  void Describe(Fields& fields) { FIELDS(fields, RankForCard, CardPrefabToUse); }

  StaffRank RankForCard = StaffRank::NONE;
  Template CardPrefabToUse;
};

// Base of the prize cards. A card stands still from being configured until the reveal lets it move.
class GachaBaseCardLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  virtual void ToggleAnimation(bool enable);
  virtual void SetCardFlip();

 protected:
  void OnCreate() override;
  void Configure(const std::string& nameKey, std::string amount);
  // Colours the frame; a rank without a colour gets `fallback`.
  void ShowRank(StaffRank rank, Color fallback);

  Ref<Image> _image;
  Ref<Text> _name, _description, _amount;

 private:
  Ref<Animator> _currencyAnimator;
  std::vector<Ref<Image>> _rarityImages;
  OrderedMap<StaffRank, Color> _rarityColors;
  bool _hasFlippedCard = false;
};

class GachaConsumableCardLogic : public GachaBaseCardLogic {
 public:
  // The amount of a timed consumable is in minutes.
  void ConfigureCard(int amount, ConsumableType type);
};

class GachaCurrencyCardLogic : public GachaBaseCardLogic {
 public:
  void ConfigureCard(int amount, CurrencyTypes type);
};

// The CVs that make up for a staff member already hired.
class GachaCVCardLogic : public GachaBaseCardLogic {
 public:
  void ConfigureCard(int amount, StaffRank rank);
};

class GachaResearchResourceCardLogic : public GachaBaseCardLogic {
 public:
  // Throws for a value that is no resource.
  void ConfigureCard(int amount, ResearchResourceType type);
};

// Training points.
class GachaSkillCardLogic : public GachaBaseCardLogic {
 public:
  void Describe(Fields& fields) override;
  void ConfigureCard(RowPtr<TrainingCardEntry> data);
  TrainingItemTypes getTrainingItemType() const;

 private:
  Ref<Image> _currencyIcon;
  OrderedMap<TrainingItemTypes, PicturePtr> _icons;
  RowPtr<TrainingCardEntry> _cardData;
};

// A department skin or a hospital skin.
class GachaSkinCardLogic : public GachaBaseCardLogic {
 public:
  void Describe(Fields& fields) override;
  void ConfigureCard(int amount, RowPtr<SkinDepartmentEntry> data);
  void ConfigureCard(RowPtr<SkinDataEntry> data);
  // Marks it as already owned, and answers where the card of the compensation goes.
  Ref<Object> ActivateDuplicatedGroup();

  RowPtr<SkinDepartmentEntry> DepartmentSkinData;
  RowPtr<SkinDataEntry> HospitalSkinData;

 private:
  Ref<Object> _duplicatedObj;
  Ref<Object> _hrContainerTransform;
};

}  // namespace game
