/*
 * Fills a screen with one item per listed achievement, lets the player claim a finished one and
 * then brings the list up to date. InitSequence creates the items and sorts them. A tap claims
 * through the helper and raises an event, on which the scene starts a routine that locks input,
 * waits for the reward animation and redraws the item and its dependants. The helper's achievement
 * states are shared by both classes: an item recalculates its state when drawn, and the sort reads
 * it without recalculating, so items must be initialised or refreshed before SortDisplayedList
 * runs.
 */
#include "game/meta_screens/achievements/achievements_in_game_scene_controller.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/rows/skin_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/meta_screens/achievements/achievements_in_game_helper.h"
#include "game/mission_screens/rewards/mission_reward_config.h"
#include "game/mission_screens/rewards/mission_reward_helper.h"
#include "game/missions/story/mission_manager.h"

namespace game {

namespace {

using Helper = AchievementsInGameHelper;

// What stands in place of the amount of a skin; empty for other rewards.
std::string RewardLabel(const AchievementsInGameEntry& row) {
  if (row.missionrewardtype == MissionRewardType::HospitalSkin)
    return Translate(Localization::Constants().HospitalSkin);
  if (row.missionrewardtype != MissionRewardType::DepartmentSkin) return {};
  // For a department skin missionrewardamount holds the key of a skin, not a quantity. The label
  // is the name of the skin's first department type.
  const auto skin = Design().SkinDepartmentDataMap.Get(row.missionrewardamount);
  // The emptiness check must come before front() below, which is undefined on an empty list. An
  // unknown skin simply gets no label.
  if (!skin || skin->departmenttype.empty()) return {};
  const auto department =
      Design().RoomsTypeDataMap.Get(Constants::ParseEnum<DepartmentType>(skin->departmenttype.front()));
  return department ? Translate(department->namelocalizedkey) : "";
}

}  // namespace

// Linear search in which the first entry for a state wins, so a duplicate further down has no
// effect. The pointer leads into colorsPerState and is valid only until that vector changes.
auto AchievementInGameColorsConfig::GetIconConfig(AchievementState state) const -> const ColorConfig* {
  const auto found = std::ranges::find(colorsPerState, state, &ColorConfig::state);
  return found == colorsPerState.end() ? nullptr : &*found;
}

// A name that matches no state gives null, just like a state without an entry, so callers need
// only one check.
auto AchievementInGameColorsConfig::GetIconConfig(std::string_view stateName) const -> const ColorConfig* {
  const auto state = EnumFromName<AchievementState>(stateName, true);
  return state ? GetIconConfig(*state) : nullptr;
}

void AchievementInGameItemController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _achievementTitle, _achievementDescription, _backgroundTitleImage, _backgroundDescriptionImage,
         _backgroundBorderImage, _colorsConfig, rewardHelper, _claimButton, _achievementIcon, _defaultRewardIcons,
         _achievementIconBackground, _rankConfig, _achievementProgressSlider, _achievementProgressText,
         _unclaimedCanvases, _readyToClaimCanvases, _claimedCanvases);
  METHODS(fields, OnAchievementTap);
}

// Must run once the item is instantiated and before its other methods, since they all read
// AchievementData. It ends by drawing the state, so the caller has nothing more to refresh.
void AchievementInGameItemController::Init(RowPtr<AchievementsInGameEntry> achievementData,
                                           Event<const std::string&> onClaimed, int rewardIconAlternativeAssetIndex) {
  AchievementData = achievementData;
  _onClaimedAction = onClaimed;
  _rewardIconAlternativeAssetIndex = rewardIconAlternativeAssetIndex;
  object->name = AchievementData->achievementid;

  _achievementTitle->SetTerm(AchievementData->namekey);
  std::string description;
  Constants::TryParseHospitalNameWithNumberedIdentifier(Translate(AchievementData->desckey), description);
  _achievementDescription->SetText(description);
  SetupAchievementIcon();
  const int current = Helper::GetAchievementCurrentProgress(AchievementData->achievementid, true);
  // Slider and text use the same reading of the progress, so they cannot disagree: with 3 of 10
  // done the text is "3/10" and the slider gets Fraction(3, 10).
  _achievementProgressSlider->SetValue(Fraction(current, AchievementData->objectiveamount));
  _achievementProgressText->SetText(Format("{0}/{1}", current, AchievementData->objectiveamount));
  UpdateVisualState(true);
}

// The icon belongs to the whole chain of achievements and is looked up under the id of its first
// member, while the background depends on the rank of this very achievement. A missing icon or
// background is logged and leaves that image as it was.
void AchievementInGameItemController::SetupAchievementIcon() {
  // The chain runs from this achievement towards its prerequisites, so the last element is the
  // base. The chain must hold at least one element for back() to be valid.
  const auto first = Helper::GetChainUpFrom(AchievementData).back();
  // A last element that still has a prerequisite means the chain broke off early. That is logged,
  // and the icon is then looked up under the element that was reached.
  if (Helper::HasPrerequisite(*first))
    GameLog::LogErrorFormat("Couldn't find base achievement for {0}", AchievementData->achievementid);
  if (const auto icon = Design().AchievementsInGameIconsDataMap.Get(first->achievementid)) {
    LoadPicture(_achievementIcon, icon->iconpath, icon->iconbundle);
  } else {
    GameLog::LogErrorFormat("No icons configured for achievements in game with ObjectiveId {0}. Check icon config.",
                            first->achievementid);
  }
  if (const auto background = _rankConfig.Get(AchievementData->achievementrank)) {
    _achievementIconBackground->SetPicture(background);
  } else {
    GameLog::LogErrorFormat("No graphics configured for achievements in game with Rank {0}. Check rank config.",
                            AchievementData->achievementrank);
  }
}

// Draws the item for its current state; pass true when the progress or a claim may have changed
// that state.
void AchievementInGameItemController::UpdateVisualState(bool shouldRecalculateState) {
  const AchievementState state = Helper::GetAchievementState(AchievementData->achievementid, shouldRecalculateState);
  const bool ready = state == AchievementState::ReadyToClaim;
  const bool claimed = state == AchievementState::Claimed;
  // Set before the colours are looked up, so the button follows the state even when the colour
  // entry is missing and the method returns early.
  _claimButton->interactable = ready;
  GameLog::LogFormat("Achievement {0} has state {1}", AchievementData->achievementid, state);
  const auto* colors = _colorsConfig.GetIconConfig(state);
  if (!colors)
    return GameLog::LogErrorFormat("No colors configured for achievements in state {0}. Check colors config.", state);

  _backgroundTitleImage->color = colors->titleColor;
  _backgroundDescriptionImage->color = colors->descriptionColor;
  _backgroundBorderImage->color = colors->borderColor;
  // An achievement ready to claim counts as unclaimed too, so both of those groups are shown. An
  // object listed in several groups ends up as the last loop sets it.
  for (const auto& part : _claimedCanvases) part->SetActive(claimed);
  for (const auto& part : _unclaimedCanvases) part->SetActive(!claimed);
  for (const auto& part : _readyToClaimCanvases) part->SetActive(ready);
  // A claimed item keeps its reward view untouched, so a refresh after the claim does not show the
  // reward anew.
  if (!claimed) ShowReward();
}

void AchievementInGameItemController::ShowReward() {
  const MissionRewardType type = AchievementData->missionrewardtype;
  const std::string& reward = AchievementData->missionrewardamount;
  // The default icon of the reward type takes precedence; only a type without one is resolved from
  // the reward itself and the alternative index.
  PicturePtr picture = _defaultRewardIcons.Get(type);
  if (!picture) picture = MissionRewardConfig::GetSpriteForRewardType(type, reward, _rewardIconAlternativeAssetIndex);
  rewardHelper->showReward(picture, MissionManager::ParseRewardAmount(type, reward), false, false,
                           RewardLabel(*AchievementData), MissionRewardType::None);
}

void AchievementInGameItemController::OnAchievementTap() {
  // The claim itself decides: if the helper refuses it, neither the button nor the reward view
  // changes and the scene is not told.
  if (!Helper::ClaimAchievementReward(AchievementData->achievementid)) return;
  // Disabled at once, because the scene redraws this item only after the animation wait and the
  // button would otherwise accept another tap until then.
  _claimButton->interactable = false;
  rewardHelper->claimReward();
  _onClaimedAction(AchievementData->achievementid);
}

void AchievementsInGameSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _achievementsListContainer, _achievementItemPrefab, _rewardAnimWaitTime,
         _rewardIconAlternativeAssetIndex);
  // The canvas group may be absent from the scene, which is why its uses below test it first.
  OPTIONAL_FIELDS(fields, _mainCanvasGroup);
}

Routine AchievementsInGameSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  // A second call leaves the existing list alone instead of building it again.
  if (IsInitialized) co_return;
  sceneModel = model;
  _achievementsListContainer->DestroyChildren();
  // Cleared together with the children, so that the map keeps no references to items of an earlier
  // list.
  _achievementItemInstances.Clear();
  for (const auto& row : Helper::GetAchievementsInGameToList()) AddItem(row, _rewardIconAlternativeAssetIndex);
  SortDisplayedList();
  IsInitialized = true;
}

void AchievementsInGameSceneController::AddItem(const RowPtr<AchievementsInGameEntry>& row,
                                                int rewardIconAlternativeAssetIndex) {
  const auto item = Instantiate<AchievementInGameItemController>(_achievementItemPrefab, _achievementsListContainer);
  // Initialised before it enters the map, so the sort and the refresh find only items whose state
  // has been calculated.
  item->Init(row, {this, &AchievementsInGameSceneController::OnAchievementClaimed}, rewardIconAlternativeAssetIndex);
  _achievementItemInstances.Set(row->achievementid, item);
}

// Orders the children in two passes: running achievements go to the front by falling progress,
// then those ready to claim move ahead of them and claimed ones to the end. An item in another
// state would stay between the running and the claimed ones.
void AchievementsInGameSceneController::SortDisplayedList() {
  // Reading the progress changes the records, so it is read once, before the sort.
  std::vector<std::pair<float, Ref<Object>>> active;
  for (const auto& [id, item] : _achievementItemInstances) {
    if (Helper::GetAchievementState(id, false) == AchievementState::Active)
      active.emplace_back(Helper::GetAchievementProgressPercentage(id), item->object);
  }
  // Progress of 0.2, 0.9 and 0.5 becomes 0.9, 0.5, 0.2 at positions 0, 1 and 2. The stable sort
  // keeps equal progress in map order.
  std::ranges::stable_sort(active, std::greater(), [](const auto& entry) { return entry.first; });
  for (int position = 0; const auto& [progress, item] : active) item->SetSiblingIndex(position++);

  for (const auto& [id, item] : _achievementItemInstances) {
    const AchievementState state = Helper::GetAchievementState(id, false);
    // Each call puts its item before the previous one, so items ready to claim end in reverse map
    // order: A then B shows as B, A. Claimed items are appended and keep map order.
    if (state == AchievementState::ReadyToClaim) item->object->SetAsFirstSibling();
    if (state == AchievementState::Claimed) item->object->SetAsLastSibling();
  }
}

void AchievementsInGameSceneController::OnAchievementClaimed(const std::string& achievementId) {
  StartRoutine(ClaimAnimationThenRefresh(achievementId));
}

// The id is taken by value because the routine goes on after the caller's reference may have
// ended.
Routine AchievementsInGameSceneController::ClaimAnimationThenRefresh(std::string achievementId) {
  // The canvas group stays non-interactive until the last line. OnDestroy relies on this to tell
  // that a claim was interrupted.
  SetInteractive(false);
  InputManager::Instance()->DeactivateInput();
  co_await WaitSeconds(_rewardAnimWaitTime);
  // Input comes back before the queued recruitment scene is checked, while this screen's own
  // canvas stays locked until the list is sorted.
  InputManager::Instance()->ActivateInput();
  MissionManager::Instance()->checkForQueuedRecruitmentScene(false);

  // At needs an existing entry; the id comes from an item that AddItem put into the map.
  _achievementItemInstances.At(achievementId)->UpdateVisualState(true);
  // The claim can change achievements that depend on this one. Those already shown are redrawn,
  // and those not yet shown are added only if the helper now allows them in the list.
  for (const auto& next : Helper::GetDependantAchievements(achievementId)) {
    if (const auto item = _achievementItemInstances.Get(next->achievementid)) {
      item->UpdateVisualState(true);
    } else if (Helper::IsAchievementInGameGoodToBeListed(next->achievementid)) {
      AddItem(next, -1);
    }
  }
  SortDisplayedList();
  SetInteractive(true);
}

void AchievementsInGameSceneController::SetInteractive(bool interactive) {
  // Blocks both the controls and the raycasts of the group; without a group this does nothing.
  if (_mainCanvasGroup) _mainCanvasGroup->interactable = _mainCanvasGroup->blocksRaycasts = interactive;
}

// A destroyed screen may never reach the end of its claim routine, which would leave the global
// input deactivated. The non-interactive group marks that case, and the input manager is tested
// because it may be null here.
void AchievementsInGameSceneController::OnDestroy() {
  // The back key can close the screen in the middle of a claim.
  if (_mainCanvasGroup && !_mainCanvasGroup->interactable && InputManager::Instance())
    InputManager::Instance()->ActivateInput();
}

}  // namespace game
