/*
 * Fills a staff card from a data row and, for an owned member, the player's saved record, then
 * keeps its energy, training and rank displays current. SetStaffInfo is the entry point: it stores
 * the row and record that the other methods read, so it has to run before them. Training progress
 * is cached per stat, and the getters answer from that cache. The rank display either changes at
 * once or fades in a routine, as the flags set beforehand by SetRarityTransition decide. Image and
 * text parts may be missing, so writes to them are guarded.
 */
#include "game/staff/cards/staff_info_card.h"

#include "engine/animation/animator.h"
#include "engine/assets/localization.h"
#include "engine/base/format.h"
#include "engine/base/numbers.h"
#include "engine/base/random.h"
#include "engine/graphics/screen.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/records/staff_records.h"
#include "game/staff/cards/staff_info_config_manager.h"
#include "game/staff/collection/staff_collection_controller.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/staff/staff_support.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"
#include "game/tutorial/highlights/button_highlight_controller.h"

namespace game {

using namespace staff_ui;

namespace {

// Takes the place of the member's name on a card the player does not own.
constexpr const char* c_unavailableStaffLocKey = "StaffInfo/Staff_Collection_Unavailable";
constexpr const char* c_unassignedHospital = "StaffInfo/Staff_Hospital_Unassigned";

void Tint(const Ref<Image>& image, Color color) {
  if (image) image->color = color;
}

void Decorate(const Ref<Image>& image, const SpriteConfig& config) {
  if (!image) return;
  image->SetPicture(config.Sprite);
  image->color = config.Color;
}

}  // namespace

// The limits are inclusive and tested from the top down. With the default limits 0.66 and 0.33, a
// factor of 0.5 gives the medium colour and 0.33 still does, while 0.32 gives the low one.
Color StaffInfoCard::GetColorForCurrentEnergy(float currentEnergyFactor) {
  const auto config = StaffInfoConfigManager::Instance();
  if (currentEnergyFactor >= config->EnergyStateHighMinFactor) return config->EnergyHighColor;
  return currentEnergyFactor >= config->EnergyStateMedMinFactor ? config->EnergyMediumColor : config->EnergyLowColor;
}

void StaffInfoCard::Describe(Fields& fields) {
  IStaffInfoShower::Describe(fields);
  FIELDS(fields, CurrentTrainingStatBoostText, EnergyConsumptionNotOkColor, EnergyConsumptionNotOkOutlineColor,
         _rarityTransitionDuration, _rarityTransitionDelay, _bumpCurve, _colorTransitionCurve);
  OPTIONAL_FIELDS(fields, Rarity, RarityBackground, RaritySpecial, RarityBackgroundSpecial, Name, HospitalName,
                  Profession, SkillTextValue, SkillValue, EmpathyTextValue, EmpathyValue, DedicationTextValue,
                  DedicationValue, EnergyProgressbar, EnergyProgressbarImage, EnergyTextValue,
                  EnergyTextValueEditModeHUD, PassiveSkillContainer, Animator, ButtonStaffMoreInfoScene, _duplicatedObj,
                  _trainingCardContainerTransform, _container, _occupiedHighlightController, _circleBorderImage,
                  _circleBackgroundImage, _cardBorderImage, _rarityBumpTransform, _trainingLevels);
  // Registered by hand because its field name differs from the member's name.
  fields.Optional("_cvCardContainerTransform", CVCardContainerTransform);
  METHODS(fields, onStaffMoreInfoSceneButtonClick, SetCardFlip);
}

// The template's look is captured here, before a fill can change it. A card without a canvas above
// it gets one added to its parent; with no parent either, RenderCanvas stays null.
void StaffInfoCard::OnCreate() {
  RenderCanvas = GetComponentInParent<Canvas>();
  if (!RenderCanvas && object->Parent()) RenderCanvas = object->Parent()->AddComponent<Canvas>();
  PickFlip();
  Normal();
}

// Hides the content while the card lies wholly left or right of the screen; the vertical position
// is not tested. This happens only for cards that were given a main canvas. A card that touches
// the edge still counts as visible.
void StaffInfoCard::OnUpdate() {
  if (!_mainCanvas || !_container) return;
  const Rect place = RectOf(object)->ScreenRect();
  _container->SetActive(place.Max().x >= 0 && place.x <= Screen::Size().x);
}

// Captures the look on the first call and returns that same copy afterwards. Call it before
// changing the energy text colours or the background picture, or the changed look would be kept as
// the normal one.
const StaffInfoCard::NormalLook& StaffInfoCard::Normal() {
  if (_normalLook) return *_normalLook;
  NormalLook& look = _normalLook.emplace();
  if (EnergyTextValue) {
    look.energyText = EnergyTextValue->color;
    look.energyOutline = EnergyTextValue->font.outlineColor;
  }
  if (RarityBackground) look.background = RarityBackground->GetPicture();
  return look;
}

// A null row is logged and leaves the card as it was. ProfileData is null for a member who is not
// owned, and the steps below then fall back to base values from the row.
void StaffInfoCard::SetStaffInfo(int staffId, RowPtr<StaffDataEntry> staffData, bool isStaffOwned,
                                 bool useEditModeHUDForEnergy, Ref<Canvas> mainCanvas, bool setHighlightID) {
  if (!staffData) return GameLog::LogErrorFormat("No staff row to show for staff id {0}.", staffId);
  // Makes SetEnergyInfo choose its label again and write the numbers even if they equal those of
  // the member shown before.
  _isInitialized = false;
  _mainCanvas = mainCanvas;
  StaffID = staffId;
  ProfileData = isStaffOwned ? Profile().GetStaffProfileDataByID(staffId) : nullptr;
  _staffDataEntry = staffData;
  // Cleared on each fill, so ActivataDuplicatedGroup has to be called after SetStaffInfo.
  _isNextRecruitmentDuplicated = false;
  if (setHighlightID && _occupiedHighlightController) _occupiedHighlightController->Initialize(staffData->stafftypeid);

  WriteLabel(Name, Translate(isStaffOwned ? staffData->namelocalizedkey : c_unavailableStaffLocKey));
  WriteLabel(Profession, CategoryName(staffData->staffcategory));
  WriteLabel(HospitalName, ProfileData ? HospitalHelper::GetHospitalName(ProfileData->InHospitalId)
                                       : Translate(c_unassignedHospital));
  // Must be set before UpdateTrainingLevels, which hides the levels and stops when the member is
  // not owned.
  _isOwned = isStaffOwned;
  UpdateTrainingLevels();
  LoadPicture(isStaffOwned ? Color::White() : StaffInfoConfigManager::Instance()->UnavailableStaffColor);
  ShowRank();

  ShowPart(PassiveSkillContainer, false);
  _useEditModeHUDForEnergy = useEditModeHUDForEnergy;
  // On the recruitment scene even an owned member is shown with full base energy instead of the
  // energy in the record.
  SetEnergyInfo(Scenes().GetLastSceneIndexOnScreen() == SceneIndexEnum::GachaScene);
  ToggleAnimation(false);
  ApplyStoryGating(*this);
  _isInitialized = true;
}

void StaffInfoCard::HideEnergyText() {
  if (EnergyTextValue) EnergyTextValue->SetActive(false);
}

// A member without a record, or one just recruited, shows base energy as both current and maximum.
// For example, 12.7 of 40 sets the bar to 0.3175 and writes "12/40", since both numbers are
// rounded down.
bool StaffInfoCard::SetEnergyInfo(bool fromRecruitmentScreen, bool withProgressBarAnim) {
  if (!_staffDataEntry) return false;
  const bool asNew = !ProfileData || fromRecruitmentScreen;
  const float maximum = asNew ? StaffHelper::BaseEnergy(*_staffDataEntry) : ProfileData->EnergyMaximumFloat;
  const float current = asNew ? maximum : ProfileData->EnergyCurrentFloat;

  const bool inEditModeText = _useEditModeHUDForEnergy && EnergyTextValueEditModeHUD;
  if (!_isInitialized) {
    ShowPart(EnergyTextValueEditModeHUD, inEditModeText);
    ShowPart(EnergyTextValue, !inEditModeText);
  }
  if (EnergyProgressbar) {
    // The unrounded values are compared, so a change too small to alter the text still moves the
    // bar. This shortcut applies only to cards with a bar; others rewrite their text on each call.
    if (_isInitialized && current == _energyCurrentOnLastStep && maximum == _energyMaxOnLastStep) return false;
    // A maximum of zero gives an empty bar instead of a division by zero.
    const float fraction = maximum > 0 ? Clamp01(current / maximum) : 0;
    // A running animation has to end first, or it would go on writing its old target over the new
    // value.
    _barAnimation.Stop();
    if (withProgressBarAnim && IsActiveInHierarchy()) {
      _barAnimation = StartRoutine(AnimateEnergyBar(fraction));
    } else {
      SetEnergyBar(fraction);
    }
  }
  WriteLabel(inEditModeText ? EnergyTextValueEditModeHUD : EnergyTextValue,
             fmt::format("{}/{}", FloorToInt(current), FloorToInt(maximum)));
  _energyCurrentOnLastStep = current;
  _energyMaxOnLastStep = maximum;
  return true;
}

void StaffInfoCard::SetEnergyBar(float fraction) {
  EnergyProgressbar->SetValue(fraction);
  Tint(EnergyProgressbarImage, GetColorForCurrentEnergy(fraction));
}

Routine StaffInfoCard::AnimateEnergyBar(float target) {
  constexpr float kCloseEnough = 0.001f;
  for (float value = EnergyProgressbar->Value(); std::abs(target - value) > kCloseEnough;) {
    value = Lerp(value, target, Time().delta * 5);
    SetEnergyBar(value);
    co_await EndOfFrame();
  }
  SetEnergyBar(target);
}

void StaffInfoCard::SetStaffEnergyConsumptionRequirement(float energyRequired) {
  const bool enough = !ProfileData || ProfileData->hasEnoughEnergyToBeAssigned(energyRequired, true);
  // The optional is empty before the first check, so the first call gets past this test and sets
  // the colours whatever the answer.
  if (_hasEnoughEnergy == enough) return;
  _hasEnoughEnergy = enough;
  const NormalLook& normal = Normal();
  for (const Ref<Text>& label : {EnergyTextValue, EnergyTextValueEditModeHUD}) {
    if (!label) continue;
    label->color = enough ? normal.energyText : EnergyConsumptionNotOkColor;
    label->font.outlineColor = enough ? normal.energyOutline : EnergyConsumptionNotOkOutlineColor;
  }
}

void StaffInfoCard::UpdateTrainingLevels() {
  ShowPart(_trainingLevels, _isOwned);
  if (!_isOwned) return;
  for (const TrainingItemTypes stat : kStats) UpdateTrainingLevel(stat);
}

// Splits the collected total into a level, the points inside it and the points that level needs,
// and caches all three for the getters. With 30 points of 120 the bar stands at 0.25.
void StaffInfoCard::UpdateTrainingLevel(TrainingItemTypes stat) {
  // The stat's number indexes the cache and the arrays below, so those must keep the order skill,
  // dedication, empathy.
  const auto index = static_cast<size_t>(stat);
  const float collected = ProfileData ? ProfileData->getTotalCollectedPointsForTrainingStat(stat)
                                      : StaffHelper::BasePoints(*_staffDataEntry, stat);
  Progress& progress = _progress.at(index);
  progress.level = Design().getCurrentTrainingStatLevelByStaffType(*_staffDataEntry, stat, collected, progress.points,
                                                                   progress.pointsNeeded);

  if (const Ref<Slider> bar = std::array{SkillValue, DedicationValue, EmpathyValue}[index]) {
    // Nothing is needed at the top level, or for a rank without training rows.
    bar->SetValue(progress.pointsNeeded > 0 ? progress.points / progress.pointsNeeded : progress.level > 0 ? 1 : 0);
  }
  WriteLabel(std::array{SkillTextValue, DedicationTextValue, EmpathyTextValue}[index], LevelText(progress.level));
  // The list of boost labels may be shorter than the list of stats; the remaining stats then show
  // no boost.
  if (index >= CurrentTrainingStatBoostText.size()) return;
  const float boost = getCurrentLevelBoostForTrainingStat(stat);
  WriteLabel(CurrentTrainingStatBoostText[index],
             stat == TrainingItemTypes::Dedication ? "+" + FormatNumber(boost) : PercentText(boost));
}

float StaffInfoCard::getPointsForMaxLevelForTrainingStats(TrainingItemTypes stat) const {
  return static_cast<float>(Design().getTotalPointsForMaxStaffTrainingStat(_staffDataEntry->staffrank, stat));
}

bool StaffInfoCard::hasTrainingStatAtMaxLevel(TrainingItemTypes stat) const {
  return ProgressOf(stat).level >= Design().getMaxLevelForRankAndTrainingStat(_staffDataEntry->staffrank, stat);
}

float StaffInfoCard::getCurrentLevelBoostForTrainingStat(TrainingItemTypes stat) const {
  return Design().getTrainingStatBoostForLevel(*_staffDataEntry, stat, ProgressOf(stat).level);
}

float StaffInfoCard::getNextLevelBoostForTrainingStat(TrainingItemTypes stat) const {
  // Stops before a level above the top one is looked up.
  if (hasTrainingStatAtMaxLevel(stat)) return 0;
  return Design().getTrainingStatBoostForLevel(*_staffDataEntry, stat, ProgressOf(stat).level + 1);
}

void StaffInfoCard::TrainingStaffUpgrade(TrainingItemTypes type, float amount) {
  if (!ProfileData) return;
  // A reference into the saved record, so the assignment below changes the player's data and not a
  // copy.
  float& points =
      *std::array{&ProfileData->Skill, &ProfileData->Dedication, &ProfileData->Empathy}.at(static_cast<size_t>(type));
  // Points above the cap are dropped: with a cap of 100, adding 20 to 90 leaves 100.
  points = std::min(points + amount, getPointsForMaxLevelForTrainingStats(type));
  if (type == TrainingItemTypes::Dedication) {
    // Dedication affects the energy maximum, which has to be recomputed before SetEnergyInfo reads
    // it for the bar and text.
    ProfileData->updateStaffEnergyMax(false);
    SetEnergyInfo(false, true);
  }
  UpdateTrainingLevel(type);
}

// Has to be called before SetStaffInfo, with CachedStaffRank already set, because the fill reads
// both.
void StaffInfoCard::SetRarityTransition(bool isWithBump) {
  _isRarityTransition = true;
  _isRarityTransitionBump = isWithBump;
}

void StaffInfoCard::ShowRank() {
  const auto config = StaffInfoConfigManager::Instance();
  const StaffRank rank = _staffDataEntry->staffrank;
  const bool isSpecial = config->SpecialDisplayConfig.IsSpecialDisplay(rank);
  const auto colorsOf = [&](StaffRank of) {
    return RankColors{config->GetCircleBorderColorForStaff(of), config->GetBackgroundColorForStaff(of)};
  };
  const RankColors target = colorsOf(rank);
  // Reading the flags also clears them, so a transition serves one fill and the next changes at
  // once unless asked again.
  const bool withTransition = std::exchange(_isRarityTransition, false);
  const bool withBump = std::exchange(_isRarityTransitionBump, false);

  ShowPart(Rarity, !isSpecial);
  ShowPart(RaritySpecial, isSpecial);
  // During a transition a special rank keeps the ordinary background visible, because that is the
  // image the fade paints.
  ShowPart(RarityBackground, !isSpecial || withTransition || rank == StaffRank::NONE);
  ShowPart(RarityBackgroundSpecial, isSpecial && !withTransition);
  // With a transition the colours are left alone here, so the old ones stay until the fade starts
  // after its delay.
  if (!withTransition) {
    Tint(Rarity, target.border);
    Tint(RarityBackground, target.background);
    if (isSpecial) {
      Tint(RaritySpecial, target.border);
      Tint(RarityBackgroundSpecial, target.background);
    }
  }

  const PicturePtr border = config->GetBorderCircleSpriteForRank(rank);
  if (border && RaritySpecial) RaritySpecial->SetPicture(border);
  const PicturePtr background = config->GetBackgroundSpriteForRank(rank);
  if (background && RarityBackgroundSpecial) RarityBackgroundSpecial->SetPicture(background);
  // A card reused after a special rank still holds that rank's picture, so a rank without its own
  // gets the template's picture back.
  const PicturePtr ordinaryBackground = Normal().background;
  if (RarityBackground) RarityBackground->SetPicture(background ? background : ordinaryBackground);
  ShowFrames();

  if (withTransition) StartRoutine(RarityTransition(colorsOf(CachedStaffRank), target, isSpecial, withBump));
}

void StaffInfoCard::ShowFrames() {
  // A rank without a decoration leaves the three frame images untouched.
  const StaffDecoConfig* decoration = StaffDisplayConfig::Common().GetConfigByRank(_staffDataEntry->staffrank);
  if (!decoration) return;
  Decorate(_circleBorderImage, decoration->CircleConfig);
  Decorate(_circleBackgroundImage, decoration->BackgroundConfig);
  Decorate(_cardBorderImage, decoration->SquareConfig);
}

Routine StaffInfoCard::RarityTransition(RankColors from, RankColors to, bool isSpecial, bool withBump) {
  // The lambda holds references to the parameters, which is sound across the waits because the
  // routine keeps its own copies of both colour sets.
  const auto paint = [&](float share) {
    const Color border = Mix(from.border, to.border, share);
    Tint(Rarity, border);
    if (isSpecial) Tint(RaritySpecial, border);
    Tint(RarityBackground, Mix(from.background, to.background, share));
  };

  co_await WaitSeconds(_rarityTransitionDelay);
  if (isSpecial) Tint(RarityBackgroundSpecial, from.border);
  // A duration of zero skips the loop, and with it the division, and goes straight to the final
  // colours.
  for (float elapsed = 0; elapsed < _rarityTransitionDuration; elapsed += Time().delta) {
    const float t = Clamp01(elapsed / _rarityTransitionDuration);
    paint(Clamp01(_colorTransitionCurve.Evaluate(t)));
    if (withBump && _rarityBumpTransform) _rarityBumpTransform->scale = Vec3(_bumpCurve.Evaluate(t));
    co_await NextFrame();
  }
  // The loop ends before painting a full share, so the exact target colours are set here.
  paint(1);
  if (isSpecial) Tint(RarityBackgroundSpecial, to.background);
  if (_rarityBumpTransform) _rarityBumpTransform->scale = Vec3(1);
}

Ref<Object> StaffInfoCard::ActivataDuplicatedGroup() {
  ShowPart(_duplicatedObj, true);
  _isNextRecruitmentDuplicated = true;
  return _trainingCardContainerTransform;
}

void StaffInfoCard::PickFlip() {
  if (Animator) Animator->SetInteger("cardFlip", Slot<Random>().Range(0, 3));
}

// Works once per card: later calls neither flip nor play a sound. It does not enable the animator,
// which SetStaffInfo switches off, so ToggleAnimation has to do that.
void StaffInfoCard::SetCardFlip() {
  if (!Animator || _hasFlippedCard) return;
  _hasFlippedCard = true;
  PlaySound(_isNextRecruitmentDuplicated ? AudioEventsType::GachaCardDuplicate : AudioEventsType::GachaCardReveal);
  // The variant is chosen before the trigger is set, so that the flip starts with the new number.
  PickFlip();
  Animator->SetTrigger("cardSelected");
}

void StaffInfoCard::forceShowCardFront() {
  ToggleAnimation(true);
  if (Animator) Animator->SetTrigger("forceCardEnd");
}

void StaffInfoCard::ToggleAnimation(bool enable) {
  if (Animator) Animator->SetEnabled(enable);
}

void StaffInfoCard::setMoreStaffInfoButton(Ref<StaffCollectionController> collectionController, bool isStaffOwned) {
  _collectionController = collectionController;
  if (ButtonStaffMoreInfoScene) ButtonStaffMoreInfoScene->interactable = isStaffOwned;
}

// Needs an earlier setMoreStaffInfoButton call with a controller; otherwise the click is only
// logged.
void StaffInfoCard::onStaffMoreInfoSceneButtonClick() {
  if (!_collectionController) {
    return GameLog::LogError(
        "StaffInfoCard - onStaffMoreInfoSceneButtonClick(): trying to go to staff more info scene when the collection "
        "controller is null.");
  }
  _collectionController->displayStaffMoreInfoScene(StaffID);
}

}  // namespace game
