#pragma once

#include "game/prelude.h"

namespace engine {
class Canvas;
class Image;
class Text;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;
class BriefSceneController;
struct OperationsMainDataEntry;

// The banner after a part. The scene has one for a part won and one for a part lost.
class EndOperationScreenLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  void Init(Ref<BriefSceneController> controller);
  // It continues by itself after a delay.
  void ShowEndOperationScreen(const OperationsMainDataEntry& operationData, bool playerWon, bool wasSurgeryCompleted);
  void OnContinueButton();
  void ToggleScreen(bool on);
  Routine SetOpImage(Ref<AssetLoaderAsyncOperation> loader, Ref<Image> image, std::string path, std::string bundle);
  bool IsShown() const { return EndOperationScreenGO->IsActiveSelf(); }

 private:
  void Continue();

  Ref<Canvas> endOperationScreenCanvas;
  Ref<Object> EndOperationScreenGO;
  Ref<Text> operationTitle;
  Ref<Text> _screenTitle;
  std::string _screenTitleReward;
  float _nextScreenDelay = 3;
  Ref<BriefSceneController> _sceneController;
  bool _playerWon = false;
};

}  // namespace game
