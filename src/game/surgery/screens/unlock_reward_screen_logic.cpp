/*
 * Builds hidden reward entries from four parallel lists, reveals them together on request and then
 * leads back to the hospital. Init hides the screen, checks the lists and starts a loading routine
 * for each entry, which it gathers in _availableRewards. ShowUnlockedRewardScreen plays just those
 * entries, so it has nothing to present unless Init has filled the list. Pictures load on their
 * own, and an entry can appear before its picture does.
 */
#include "game/surgery/screens/unlock_reward_screen_logic.h"

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/meta_screens/hospitals/hospital_helper.h"

namespace game {
namespace {

// The content type is compared with these strings exactly, so another spelling or case ends in the
// error branch of UnlockRewardItem::Init.
constexpr const char* c_unlockRewardTypeDept = "Department";
constexpr const char* c_unlockRewardTypeOp = "Operation";
constexpr const char* c_unlockRewardTypeDeptTitle = "SurgeryMenus/Menu_Unlock_Reward_Dept_Title";
constexpr const char* c_unlockRewardTypeOpTitle = "SurgeryMenus/Menu_Unlock_Reward_Op_Title";

}  // namespace

void UnlockRewardItem::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, unlockedContentAnimator, unlockedDepartmentImg, unlockedOperationImg, unlockedContentTypeTitle,
         unlockedContentDescription);
}

// The strings are taken by value because this is a coroutine: its frame keeps the copies, which
// stay valid across the wait even if the caller's lists are gone.
Routine UnlockRewardItem::Init(std::string picturePath, std::string pictureBundle, std::string locKey,
                               std::string contentType) {
  SetActive(false);
  // Both pictures start switched off and only the chosen one is turned on, after its load, so the
  // entry doesn't show the wrong picture or an unfinished one.
  unlockedDepartmentImg->SetActive(false);
  unlockedOperationImg->SetActive(false);
  unlockedContentDescription->SetTerm(locKey);
  const bool department = contentType == c_unlockRewardTypeDept;
  // An unknown type ends the routine here, with the description already set but the title
  // untouched and both pictures off.
  if (!department && contentType != c_unlockRewardTypeOp)
    co_return GameLog::LogError("Unknown unlocked content type: " + contentType);

  unlockedContentTypeTitle->SetTerm(department ? c_unlockRewardTypeDeptTitle : c_unlockRewardTypeOpTitle);
  const Ref<Image> image = department ? unlockedDepartmentImg : unlockedOperationImg;
  co_await AssetLoaderAsyncOperation::LoadAssetOntoImage(image, picturePath, pictureBundle);
  image->SetActive(true);
}

void UnlockRewardItem::PlayIntroAnimation() {
  // The animator is enabled while the entry is still hidden, so it is already on when the entry
  // appears.
  unlockedContentAnimator->SetEnabled(true);
  SetActive(true);
}

void UnlockRewardScreenLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _unlockRewardCanvas, _unlockRewardAnimator, _unlockedContentContainer, _unlockedContentPrefab,
         _lineParticle, _extraParticle);
  METHODS(fields, OnContinueButton);
}

void UnlockRewardScreenLogic::Init(const std::vector<std::string>& rewardImgsPath,
                                   const std::vector<std::string>& rewardImgBundleNames,
                                   const std::vector<std::string>& rewardsLocKey,
                                   const std::vector<std::string>& unlockedContentType) {
  // Hiding comes before the checks, so the screen is off after the early returns too.
  Toggle(false);
  const size_t count = rewardImgsPath.size();
  // No pictures, or "None" as the first type, means that nothing was unlocked, which is no error.
  // The emptiness test must come first, as it guards the access to element 0.
  if (count == 0 || (!unlockedContentType.empty() && unlockedContentType[0] == "None")) return;
  // The loop below uses one index for all four lists. Two pictures with one text, for example,
  // would read past the end, so unequal lists are logged and no entry is made.
  if (rewardImgBundleNames.size() != count || rewardsLocKey.size() != count || unlockedContentType.size() != count) {
    GameLog::LogErrorFormat("The unlocked rewards have {0} pictures, {1} bundles, {2} texts and {3} types", count,
                            rewardImgBundleNames.size(), rewardsLocKey.size(), unlockedContentType.size());
    return;
  }
  for (size_t i = 0; i < count; ++i) {
    const auto item = Instantiate<UnlockRewardItem>(_unlockedContentPrefab, _unlockedContentContainer);
    // The loop doesn't wait for the picture; the entry joins the list at once, whatever its load
    // does.
    StartRoutine(item->Init(rewardImgsPath[i], rewardImgBundleNames[i], rewardsLocKey[i], unlockedContentType[i]));
    _availableRewards.push_back(item);
  }
}

void UnlockRewardScreenLogic::Toggle(bool on) {
  _unlockRewardCanvas->SetEnabled(on);
  _unlockRewardAnimator->SetEnabled(on);
  _lineParticle->SetActive(on);
  _extraParticle->SetActive(on);
}

// The canvas itself is asked, so there is no separate flag to keep in step with Toggle.
bool UnlockRewardScreenLogic::IsShown() const { return _unlockRewardCanvas->IsActiveAndEnabled(); }

void UnlockRewardScreenLogic::ShowUnlockedRewardScreen() {
  Toggle(true);
  for (const auto& item : _availableRewards) item->PlayIntroAnimation();
}

void UnlockRewardScreenLogic::OnContinueButton() {
  AudioManager::Instance()->StopCurrentMusic(true);
  PlaySound(AudioEventsType::ButtonSelectSurgery);
  HospitalHelper::GoToHospital();
}

}  // namespace game
