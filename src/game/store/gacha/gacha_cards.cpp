/*
 * Fills the prize cards of the gacha with names, amounts and pictures. Each kind of card has a
 * ConfigureCard that turns its data into a text key and amount, passes them to the shared
 * Configure, and adds its own picture, description or rank colour. Configure also stops the
 * animator, which stays off until ToggleAnimation enables it; SetCardFlip then plays the reveal
 * once.
 */
#include "game/store/gacha/gacha_cards.h"

#include "engine/animation/animator.h"
#include "engine/assets/localization.h"
#include "engine/base/random.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/store/extended_entry.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/skin_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/economy/store_pictures.h"
#include "game/store/store_support.h"

namespace game {

namespace {

constexpr int kFlipVariants = 3;

// The name Vaccine becomes "Store/Vaccine", and its description "Store/Vaccine_Desc".
std::string NameKey(const std::string& name) { return "Store/" + name; }

std::string DescriptionKey(const std::string& name) { return NameKey(name) + "_Desc"; }

ConsumableType ConsumableOf(ResearchResourceType type) {
  switch (type) {
    case ResearchResourceType::Stethoscope: return ConsumableType::Research_Stethoscope;
    case ResearchResourceType::Bloodbag: return ConsumableType::Research_Bloodbag;
    case ResearchResourceType::Vaccine: return ConsumableType::Research_Vaccine;
    case ResearchResourceType::MAX: return ConsumableType::Max;
  }
  // Reached just by a value outside the enum, such as a bad cast; MAX is mapped above and does not
  // throw.
  throw std::out_of_range("Not a research resource: " + EnumName(type));
}

}  // namespace

Template CardByRarityConfig::For(StaffRank rank, const std::vector<CardByRarityConfig>& cards) {
  const auto found = std::ranges::find(cards, rank, &CardByRarityConfig::RankForCard);
  return found == cards.end() ? Template() : found->CardPrefabToUse;
}

void GachaBaseCardLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _name, _amount, _rarityImages, _rarityColors);
  OPTIONAL_FIELDS(fields, _image, _description, _currencyAnimator);
  METHODS(fields, SetCardFlip);
}

void GachaBaseCardLogic::OnCreate() {
  // The draw gives each card its own flip value, so cards side by side need not move alike.
  if (_currencyAnimator)
    _currencyAnimator->SetFloat("cardFlip", static_cast<float>(Slot<Random>().Range(0, kFlipVariants)));
}

void GachaBaseCardLogic::ToggleAnimation(bool enable) {
  if (_currencyAnimator) _currencyAnimator->SetEnabled(enable);
}

void GachaBaseCardLogic::SetCardFlip() {
  // Without an animator the call ends here, so there is no reveal sound either. The flag keeps
  // repeated calls from replaying the sound and trigger.
  if (!_currencyAnimator || _hasFlippedCard) return;
  _hasFlippedCard = true;
  PlaySound(AudioEventsType::GachaCardReveal);
  _currencyAnimator->SetTrigger("cardSelected");
}

void GachaBaseCardLogic::Configure(const std::string& nameKey, std::string amount) {
  ToggleAnimation(false);
  store::WriteTerm(_name, nameKey);
  _amount->SetText(std::move(amount));
}

void GachaBaseCardLogic::ShowRank(StaffRank rank, Color fallback) {
  for (const Ref<Image>& image : _rarityImages) image->color = _rarityColors.Get(rank, fallback);
}

void GachaConsumableCardLogic::ConfigureCard(int amount, ConsumableType type) {
  std::vector<std::shared_ptr<StoreOffer>> offers;
  const auto offer =
      ConsumableManager::HasStoreOffer(type, offers, EnumName(StoreOfferType::Consumables)) ? offers.front() : nullptr;
  const bool isTimed = ConsumableManager::IsConsumableOfTypeActivableDuringTime(type);
  Configure(offer ? offer->Entry()->Label : NameKey(EnumName(type)),
            isTimed ? store::MinutesText(amount) : std::to_string(amount));
  if (_description) {
    // This duration belongs to the consumable type and fills the placeholder in the translated
    // text; it is separate from the amount on the card.
    const std::string duration = store::MinutesText(ConsumableManager::GetConsumableRewardDuration(type));
    _description->SetText(Format(Translate(offer ? offer->DescriptionKey : DescriptionKey(EnumName(type))), duration));
  }
  // The local picture table comes first and the offer's own icon second. With neither, the card
  // keeps the picture it was created with.
  if (const PicturePtr icon = ConsumableTypeIcons::Items().GetSprite(type)) {
    _image->SetPicture(icon);
  } else if (offer) {
    LoadPicture(_image, offer->IconName, offer->IconBundle);
  }
}

void GachaCurrencyCardLogic::ConfigureCard(int amount, CurrencyTypes type) {
  const auto* config = CurrencySpriteConfig::Get().GetSpriteConfig(type);
  // Runs even for an unlisted currency, so the card still shows its amount, with an empty name
  // key, and its animator is stopped.
  Configure(config ? config->CurrencyNameKey : "", std::to_string(amount));
  if (!config) return;
  if (config->CurrencyNameKey.empty()) {
    // A missing name is logged but does not end the method, as the picture may still be usable.
    GameLog::LogErrorFormat("Could not localize name for currency type {0}. Please check CurrencySpriteConfig.", type);
  }
  if (config->CurrencySprite) return _image->SetPicture(config->CurrencySprite);
  GameLog::LogErrorFormat("Could not load sprite for currency type {0}. Please check CurrencySpriteConfig.", type);
}

void GachaCVCardLogic::ConfigureCard(int amount, StaffRank rank) {
  Configure(Localization::Constants().CvKey, std::to_string(amount));
  // White leaves the frame images untinted when the rank has no colour.
  ShowRank(rank, Color::White());
}

void GachaResearchResourceCardLogic::ConfigureCard(int amount, ResearchResourceType type) {
  // The conversion comes first, so an invalid type throws before any text on the card has changed.
  _image->SetPicture(ConsumableTypeIcons::Items().GetSprite(ConsumableOf(type)));
  Configure(NameKey(EnumName(type)), std::to_string(amount));
  store::WriteTerm(_description, DescriptionKey(EnumName(type)));
}

void GachaSkillCardLogic::Describe(Fields& fields) {
  GachaBaseCardLogic::Describe(fields);
  FIELDS(fields, _icons);
  OPTIONAL_FIELDS(fields, _currencyIcon);
}

void GachaSkillCardLogic::ConfigureCard(RowPtr<TrainingCardEntry> data) {
  // The row is kept so that getTrainingItemType can answer later; until then it answers Max.
  _cardData = data;
  Configure(NameKey("Training_" + EnumName(data->trainingitemtypes)), std::to_string(data->amount));
  LoadPicture(_image, data->imageasset, data->imagebundle);
  // Unlike the CV card, a rank without a colour makes the frame transparent here.
  ShowRank(data->staffrank, Color::Clear());
  if (_currencyIcon) _currencyIcon->SetPicture(_icons.Get(data->trainingitemtypes));
}

TrainingItemTypes GachaSkillCardLogic::getTrainingItemType() const {
  return _cardData ? _cardData->trainingitemtypes : TrainingItemTypes::Max;
}

void GachaSkinCardLogic::Describe(Fields& fields) {
  GachaBaseCardLogic::Describe(fields);
  OPTIONAL_FIELDS(fields, _duplicatedObj, _hrContainerTransform);
}

void GachaSkinCardLogic::ConfigureCard(int amount, RowPtr<SkinDepartmentEntry> data) {
  // Each overload fills just its own public row, so a reader can tell a department skin from a
  // hospital skin by which one is set.
  DepartmentSkinData = data;
  Configure(data->namelocalizedkey, std::to_string(amount));
  LoadPicture(_image, data->imageassetname, data->imageassetbundlename);
  store::WriteTerm(_description, data->descriptionlocalizedkey);
}

void GachaSkinCardLogic::ConfigureCard(RowPtr<SkinDataEntry> data) {
  HospitalSkinData = data;
  Configure(data->namelocalizedkey, "");
  // A hospital skin comes without a quantity, so the label is hidden as well as emptied.
  _amount->SetActive(false);
  LoadPicture(_image, data->iconname, data->iconbundle);
  store::WriteTerm(_description, data->descriptionlocalizedkey);
}

Ref<Object> GachaSkinCardLogic::ActivateDuplicatedGroup() {
  // The marker is optional, and so is the returned container: callers must be ready for an empty
  // reference.
  ShowPart(_duplicatedObj);
  return _hrContainerTransform;
}

}  // namespace game
