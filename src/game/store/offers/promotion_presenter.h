#pragma once

#include "engine/base/date_time.h"
#include "engine/scene/template.h"
#include "engine/ui/measures.h"
#include "game/maker_sdk/data/promotions.h"
#include "game/prelude.h"

namespace engine {
class CanvasGroup;
class Image;
class RectTransform;
class Text;
}  // namespace engine

namespace game {

NAMED_ENUM(GenericStickerType, Border, ExtraValue, Promotion, Discount, PriceOverride, Ribbon, Timer);

// Where a promotion puts a free element. These records are read from the JSON that it carries.
struct PromotionBasePosition {
  void Describe(Fields& fields) { FIELDS(fields, position, size, zRotation); }
  void SetTransform(RectTransform& rect) const;

  Vec2 position{0};
  Vec2 size{0};
  float zRotation = 0;
};

struct PromotionImage : PromotionBasePosition {
  void Describe(Fields& fields);
  void SetImage(Image& image) const;

  Color color;
  bool preserveAspect = true;
};

struct PromotionText : PromotionBasePosition {
  NAMED_MEMBER_ENUM(Style, Normal, Bold, Italic, BoldAndItalic);
  NAMED_MEMBER_ENUM(Anchor, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft,
                    LowerCenter, LowerRight);
  NAMED_MEMBER_ENUM(HorizontalMode, Wrap, Overflow);
  NAMED_MEMBER_ENUM(VerticalMode, Truncate, Overflow);

  void Describe(Fields& fields);
  void SetText(Text& text) const;

  std::string font = "Oswald-Medium";
  Style fontStyle = Style::Normal;
  float fontSize = 8;
  Color color;
  float lineSpacing = 1;
  Anchor alignment = Anchor::MiddleCenter;
  HorizontalMode horizontalOverflow = HorizontalMode::Wrap;
  VerticalMode verticalOverflow = VerticalMode::Truncate;
};

// A picture or a text that a promotion places freely. Each stays hidden until it has been set up.
class PromotionElementPresenter : public Component {
 public:
  void Describe(Fields& fields) override;
  void SetupImage(const std::optional<PromotionImage>& settings, const GameAsset& asset);
  void SetupText(const std::optional<PromotionText>& settings, const GameAsset& asset);

 private:
  void OnCreate() override;
  Routine Download(PromotionImage settings, std::string url);

  Ref<Image> _image;
  Ref<Text> _text;
};

// A sticker that needs more than a text or a colour.
class CustomSticker : public Component {
 public:
  virtual void Setup(const Promotion& /*promotion*/, const GameAsset& /*asset*/) {}
};

// The listed price beside the promotion's.
class PriceOverrideSticker : public CustomSticker {
 public:
  void Describe(Fields& fields) override;
  void Setup(const Promotion& promotion, const GameAsset& asset) override;

 private:
  Ref<Object> _basePriceContainer;
  Ref<Image> _baseImage, _newBaseImage, _overrideImage;
  Ref<Text> _basetext, _newBaseText, _overrideText;
};

// The time left. The asset's value, if any, says for how many of the last minutes it shows.
class TimerSticker : public CustomSticker {
 public:
  void Setup(const Promotion& promotion, const GameAsset& asset) override;

 private:
  Routine ShowFrom(DateTime moment);

  RoutineHandle _waiting;
};

// One of a cell's fixed stickers, which the asset of its type's name fills.
struct GenericSticker {
  void Describe(Fields& fields);
  void Setup(const Promotion& promotion, const GameAsset& asset) const;

  GenericStickerType _type = GenericStickerType::Border;
  Ref<Object> _container;
  Ref<Image> _image;
  Ref<Text> _text;
};

// Dresses an offer's cell for a promotion, and fades away as that ends.
class PromotionPresenter : public Component {
 public:
  void Describe(Fields& fields) override;
  void SetForPromotion(std::shared_ptr<const Promotion> promotion);
  // Shows itself exactly while the promotion is valid, and answers whether it is.
  bool EnsureDisplay(const std::shared_ptr<const Promotion>& promotion);

 private:
  void SetupFreeElement(const GameAsset& asset);
  Routine HideWhenPromotionEnds(TimeSpan timeLeft);

  Template _promotionElementPresenterPrefab;
  Ref<Object> _promotionElementsPivot;
  std::vector<GenericSticker> _genericStickers;
  Ref<CanvasGroup> _canvasGroup;
  // The ordinary price, which a sticker may cover.
  Ref<Object> _basePriceContainer;
  int _dissapearOnSecondsLeft = 5;
  OrderedMap<std::string, Ref<PromotionElementPresenter>> _parametrizedPresenters;
};

}  // namespace game
