#pragma once

#include "game/prelude.h"

namespace engine {
class Animator;
class Canvas;
class Image;
class Text;
}  // namespace engine

namespace game {

// One department or operation that a surgery has unlocked.
class UnlockRewardItem : public Component {
 public:
  void Describe(Fields& fields) override;

  // It stays hidden until its intro.
  Routine Init(std::string picturePath, std::string pictureBundle, std::string locKey, std::string contentType);
  void PlayIntroAnimation();

 private:
  Ref<Animator> unlockedContentAnimator;
  Ref<Image> unlockedDepartmentImg;
  Ref<Image> unlockedOperationImg;
  Ref<Text> unlockedContentTypeTitle;
  Ref<Text> unlockedContentDescription;
};

// Presents what the surgery has unlocked, after the score.
class UnlockRewardScreenLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  // The four lists are parallel.
  void Init(const std::vector<std::string>& rewardImgsPath, const std::vector<std::string>& rewardImgBundleNames,
            const std::vector<std::string>& rewardsLocKey, const std::vector<std::string>& unlockedContentType);
  bool HasUnlockedContent() const { return !_availableRewards.empty(); }
  void ShowUnlockedRewardScreen();
  void OnContinueButton();
  bool IsShown() const;

 private:
  void Toggle(bool on);

  Ref<Canvas> _unlockRewardCanvas;
  Ref<Animator> _unlockRewardAnimator;
  Ref<Object> _unlockedContentContainer;
  Template _unlockedContentPrefab;
  Ref<Object> _lineParticle;
  Ref<Object> _extraParticle;
  std::vector<Ref<UnlockRewardItem>> _availableRewards;
};

}  // namespace game
