#pragma once

#include "game/app_core/singleton.h"

namespace game {

// Opens the intro once the SDK is up, and can later restart the whole game with fresh managers.
class GameInitializer : public Singleton<GameInitializer> {
 public:
  // Receives a download without keeping any of it.
  struct DownloadHandlerObb {
    // Answers whether the download may go on.
    bool ReceiveData(std::string_view chunk) const { return !chunk.empty(); }
    std::string_view GetData() const { return {}; }
  };

  void Describe(Fields& fields) override;

  // Ignored while a restart runs.
  void RestartGame(bool deleteLocalSave);
  // Destroys the manager object and forgets the loaded hospitals.
  static void DestroySingletonsPreparingForReset();

  std::string IntroScene = "Intro";
  bool LoadedGameDependencies = false;

 protected:
  void OnAwake() override { KeepAcrossLoads(object); }
  void OnStart() override;

 private:
  Routine StartGame();
  Routine WaitForInitializationDependencies();
  Routine RestartGameCoroutine(bool deleteLocalSave);

  bool _onRestart = false;
};

// The root of the manager scene, which keeps the managers across scene loads.
class SingletonManagerSceneLogic : public Singleton<SingletonManagerSceneLogic> {
 public:
  void Describe(Fields& fields) override;

  // Adds the manager scene to the loaded ones.
  static Routine LoadSingletonScene();

  Ref<Object> SingletonManagerObject;

 protected:
  void OnCreate() override { KeepAcrossLoads(SingletonManagerObject); }
};

}  // namespace game
