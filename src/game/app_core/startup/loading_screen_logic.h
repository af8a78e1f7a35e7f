#pragma once

#include "game/prelude.h"

namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

namespace game {

// The screen that covers start-up, downloads and scene changes, with a progress bar or a looping animation, and tips.
class LoadingScreenLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  void InitializeDownloadingScreen();
  void changeToInitializingText();
  // The text of `key` is a format, given the step and the number of steps.
  void SetStartDownloading(std::string_view key, int currentStep, int totalSteps);
  void SetDownloading(std::string_view key, int currentStep, int totalSteps);
  // From 0 to 1.
  void SetDownloadingPercentage(float fraction);

  void ActivateLoadingLoop(bool showHospitalName = false);
  void ActivateDownloadingLoop(bool showHospitalName = false);
  void DisplayHospitalName();
  bool isActive() const { return IsActiveSelf(); }
  void Hide() { SetActive(false); }

 protected:
  void OnUpdate() override;

 private:
  void Show(bool showHospitalName);
  void ShowProgressGroup();
  void ShowNextTip();
  void RestartBackground();

  Ref<Object> _loadingStatusGroup;
  Ref<Object> _loadingLoopGroup;
  Ref<Text> _loadingDescription;
  Ref<Text> _loadingPercentage;
  Ref<Text> _loadingHospitalName;
  Ref<Image> _loadingProgression;
  std::vector<std::string> _tipsArray;
  float _tipsShowTime = 5;
  float _timeBetweenTips = 1;
  Ref<Text> _tipsText;
  Ref<Animator> _backgroundAnimator;
  std::vector<float> _timesToStartAnimation;

  float _tipTimer = 0;
  size_t _nextTip = 0;
  std::vector<std::string> _tipList;
  bool _isShowingTip = false;
};

}  // namespace game
