#include "game/store/offers/promotion_presenter.h"

#include "engine/assets/web_request.h"
#include "engine/base/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/time/time_label_logic.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/app_core/widgets/text_options.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/store/economy/store_pictures.h"
#include "game/store/store_support.h"

namespace game {

namespace {

constexpr float kTimerCheckSeconds = 3;

template <class Settings>
std::optional<Settings> ReadPlacement(const GameAsset& asset) {
  try {
    const Json placement = Json::Parse(asset.position);
    return placement.IsObject() ? std::optional(FromJson<Settings>(placement)) : std::nullopt;
  } catch (const FormatError&) {
    return std::nullopt;
  }
}

void LogNoSettings(std::string_view type) {
  GameLog::LogErrorFormat(
      "Null {0} settings found, there was probably an error parsing the position parameter for the game asset", type);
}

void ShowPrice(Image& image, Text& text, int currencyId, int amount) {
  const auto currency = GameData::Currencies()->Find(currencyId);
  if (!currency) return;
  image.SetPicture(CurrencySpriteConfig::Get().GetSprite(currency->CurrencyType()));
  text.SetText(std::to_string(amount));
}

}  // namespace

void PromotionBasePosition::SetTransform(RectTransform& rect) const {
  rect.SetAnchoredPosition(position);
  rect.SetSize(size);
  rect.object->SetAngles({0, 0, zRotation});
}

void PromotionImage::Describe(Fields& fields) {
  PromotionBasePosition::Describe(fields);
  FIELDS(fields, color, preserveAspect);
}

void PromotionImage::SetImage(Image& image) const {
  image.color = color;
  image.fit = preserveAspect ? ImageFit::Contain : ImageFit::Stretch;
  SetTransform(*image.GetRect());
}

void PromotionText::Describe(Fields& fields) {
  PromotionBasePosition::Describe(fields);
  FIELDS(fields, font, fontStyle, fontSize, color, lineSpacing, alignment, horizontalOverflow, verticalOverflow);
}

void PromotionText::SetText(Text& text) const {
  constexpr std::array kPlaces{Align::Start, Align::Center, Align::End};
  const size_t anchor = static_cast<size_t>(alignment);
  text.font.font = FontsKeeper::AvailableFonts().Get(font, text.font.font);
  text.font.bold = fontStyle == Style::Bold || fontStyle == Style::BoldAndItalic;
  text.font.italic = fontStyle == Style::Italic || fontStyle == Style::BoldAndItalic;
  text.font.lineSpacing = lineSpacing;
  text.SetFontSize(fontSize);
  text.color = color;
  text.align = kPlaces[anchor % 3];
  text.valign = kPlaces[anchor / 3 % 3];
  text.wrap = horizontalOverflow == HorizontalMode::Wrap;
  text.shrink = verticalOverflow == VerticalMode::Truncate;
  text.Invalidate();
  SetTransform(*text.GetRect());
}

void PromotionElementPresenter::Describe(Fields& fields) {
  Component::Describe(fields);
  OPTIONAL_FIELDS(fields, _image, _text);
}

void PromotionElementPresenter::OnCreate() {
  ShowPart(_image, false);
  ShowPart(_text, false);
}

void PromotionElementPresenter::SetupImage(const std::optional<PromotionImage>& settings, const GameAsset& asset) {
  if (!_image) return GameLog::LogError("Trying to set image settings for a null image component");
  if (!settings) return LogNoSettings("PromotionImage");
  StartRoutine(Download(*settings, asset.value));
}

Routine PromotionElementPresenter::Download(PromotionImage settings, std::string url) {
  const auto request = WebRequest::Get(url);
  co_await request;
  const PicturePtr picture = request->HasError() ? nullptr : Picture::FromBytes(request->Body());
  if (!picture) {
    GameLog::LogWarning("A promotion's picture could not be downloaded: " + url);
    co_return;
  }
  _image->SetPicture(picture);
  _image->SetActive(true);
  settings.SetImage(*_image);
}

void PromotionElementPresenter::SetupText(const std::optional<PromotionText>& settings, const GameAsset& asset) {
  if (!_text) return GameLog::LogError("Trying to set text settings for a null text component");
  if (!settings) return LogNoSettings("PromotionText");
  store::WriteTerm(_text, asset.value);
  _text->SetActive(true);
  settings->SetText(*_text);
}

void PriceOverrideSticker::Describe(Fields& fields) {
  CustomSticker::Describe(fields);
  FIELDS(fields, _basePriceContainer, _baseImage, _basetext, _newBaseImage, _newBaseText, _overrideImage,
         _overrideText);
}

void PriceOverrideSticker::Setup(const Promotion& promotion, const GameAsset& /*asset*/) {
  _newBaseImage->SetPicture(_baseImage->GetPicture());
  _newBaseText->SetText(_basetext->GetText());
  const auto& affected = promotion.AffectedEntities;
  const auto bundle = affected.empty() ? nullptr : GameData::Bundles()->Find(affected.front().id);
  if (bundle && !bundle->Prices.empty()) {
    ShowPrice(*_newBaseImage, *_newBaseText, bundle->Prices.front().CurrencyId, bundle->Prices.front().Value);
  }
  _basePriceContainer->SetActive(false);
  if (promotion.PriceOverride.empty()) return;
  ShowPrice(*_overrideImage, *_overrideText, promotion.PriceOverride.front().id,
            promotion.PriceOverride.front().amount);
}

void TimerSticker::Setup(const Promotion& promotion, const GameAsset& asset) {
  const auto countdown = GetComponent<TimeLabelLogic>();
  if (!countdown) return;
  const DateTime end = DateTime::FromUnixMilliseconds(promotion.endDate);
  _waiting.Stop();
  if (const auto minutes = ParseDouble(asset.value)) {
    _waiting = CoroutineUtils::Start(ShowFrom(end.AddMinutes(-*minutes)));
  } else if (!asset.value.empty()) {
    GameLog::LogError("A promotion's timer is not given in minutes: " + asset.value);
  }
  countdown->Init(DateTime::FromUnixMilliseconds(promotion.startDate), end);
}

Routine TimerSticker::ShowFrom(DateTime moment) {
  while (IsAlive()) {
    SetActive(TimeManager::Now() >= moment);
    if (IsActiveSelf()) break;
    co_await WaitRealSeconds(kTimerCheckSeconds);
  }
}

void GenericSticker::Describe(Fields& fields) {
  FIELDS(fields, _type, _container);
  OPTIONAL_FIELDS(fields, _image, _text);
}

void GenericSticker::Setup(const Promotion& promotion, const GameAsset& asset) const {
  _container->SetActive(true);
  if (_type == GenericStickerType::Border) {
    if (const auto color = Color::Parse(asset.value); color && _image) _image->color = *color;
  } else if (_type == GenericStickerType::PriceOverride || _type == GenericStickerType::Timer) {
    if (const auto custom = _container->GetComponent<CustomSticker>()) custom->Setup(promotion, asset);
  } else {
    store::WriteTerm(_text, asset.value);
  }
}

void PromotionPresenter::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _promotionElementPresenterPrefab, _promotionElementsPivot, _genericStickers, _canvasGroup,
         _dissapearOnSecondsLeft);
  OPTIONAL_FIELDS(fields, _basePriceContainer);
}

bool PromotionPresenter::EnsureDisplay(const std::shared_ptr<const Promotion>& promotion) {
  const bool valid = promotion && GamePromotions::IsValid(promotion);
  SetActive(valid);
  if (!valid) ShowPart(_basePriceContainer);
  return valid;
}

void PromotionPresenter::SetForPromotion(std::shared_ptr<const Promotion> promotion) {
  if (!EnsureDisplay(promotion)) return;
  StopAllRoutines();
  StartRoutine(HideWhenPromotionEnds(DateTime::FromUnixMilliseconds(promotion->endDate) - TimeManager::Now()));
  for (const GameAsset& asset : promotion->GameAssets) {
    const auto sticker =
        std::ranges::find_if(_genericStickers, [&](const auto& each) { return EnumName(each._type) == asset.name; });
    if (sticker != _genericStickers.end()) {
      sticker->Setup(*promotion, asset);
    } else if (!asset.position.empty()) {  // An asset without a place is a setting, such as the splash screen's.
      SetupFreeElement(asset);
    }
  }
}

void PromotionPresenter::SetupFreeElement(const GameAsset& asset) {
  Ref<PromotionElementPresenter>& element = _parametrizedPresenters.GetOrAdd(asset.name);
  if (!element) {
    element = Instantiate<PromotionElementPresenter>(_promotionElementPresenterPrefab, _promotionElementsPivot);
    element->object->name = asset.name;
  }
  if (asset.type == "IMAGE") element->SetupImage(ReadPlacement<PromotionImage>(asset), asset);
  if (asset.type == "TEXT") element->SetupText(ReadPlacement<PromotionText>(asset), asset);
}

Routine PromotionPresenter::HideWhenPromotionEnds(TimeSpan timeLeft) {
  const float fadeSeconds = static_cast<float>(_dissapearOnSecondsLeft);
  co_await WaitRealSeconds(static_cast<float>(timeLeft.TotalSeconds()) - fadeSeconds);
  for (float timer = 0; timer < fadeSeconds;) {
    timer += Time().delta;
    _canvasGroup->alpha = 1 - Clamp01(timer / fadeSeconds);
    co_await NextFrame();
  }
  _promotionElementsPivot->SetActive(false);
  ShowPart(_basePriceContainer);
}

}  // namespace game
