#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/vfx/vfx_id.h"

namespace engine {
class Camera;
}

namespace game {

class VFX;

// Hands out the effect objects that are the children of the current scene's pool object, and takes them back.
class VFXPoolManager : public Singleton<VFXPoolManager> {
 public:
  void InitForScene(Ref<Object> sceneVfxPool);
  // Stores whatever is handed out, then forgets the pools.
  void poolReset();
  // Switches an effect on; one is cloned if the pool is empty. Null if the scene has none of that kind.
  Ref<Object> spawn(VFXId id);
  Ref<Object> createInstance(VFXId id);
  void store(Ref<Object> go);
  void StoreAll();

 private:
  Ref<Object> _root;
  std::vector<Ref<Object>> activePool;
  OrderedMap<VFXId, std::vector<Ref<Object>>> inactivePool;
  OrderedMap<VFXId, Ref<Object>> VFXDefinitions;
};

// Plays pooled particle effects. With `forceSingleInstance` a running effect of the same kind is moved instead.
class VFXManager : public Singleton<VFXManager> {
 public:
  using UIVfXAttractor = game::UIVfXAttractor;

  void Describe(Fields& fields) override;

  void InitForScene(Ref<Object> sceneVfxPool);
  // Under a parent, `effectPos` is local to it.
  void PlayWorldVFX(VFXId vfxToPlay, Vec3 effectPos, Ref<Object> effectParent = nullptr, bool useParentRotation = false,
                    bool forceSingleInstance = true, bool fromOperation = false);
  // Flies from an object of the world to the top bar. The camera and the last and fixed-position arguments are unused.
  void PlayWorldUIVfx(VFXId vfxToPlay, Ref<Object> originTransform, Ref<Object> attractorUiTransform = nullptr,
                      Ref<Camera> uiCamera = nullptr, bool fixedAttractorPosition = true,
                      bool forceSingleInstance = true, float normalizedZoomFactor = -1);
  // Flies from one object of the interface to another.
  void PlayUIVfx(VFXId vfxToPlay, Ref<Object> originTransform, Ref<Object> attractorUiTransform = nullptr,
                 bool forceSingleInstance = true, bool activeVFXManagerCamera = true);

  void StopVFX(Ref<VFX> vfx);
  void StopVFX(VFXId vfxToStop);
  // The stopped effects count as running until the next InitForScene.
  void StopAllActiveVFX();
  bool IsAnyVFXParticleAlive() const;

 protected:
  void OnUpdate() override;

 private:
  // Null if nothing new is to be played.
  Ref<VFX> Spawn(VFXId id, Vec3 position, bool forceSingleInstance);
  void Track(const Ref<VFX>& vfx);
  Ref<Object> TargetOf(VFXId id) const;
  Routine FollowPath(Ref<VFX> vfx, Ref<Object> origin, Ref<Object> target);
  Routine UpdateVfxCamera(Ref<VFX> vfx);
  void AlignCameras();

  Ref<Camera> _VfxCameraForScene;
  std::vector<Ref<VFX>> _currentActiveVfx;
  std::string VfxLayer = "VFX";
  std::string UIVfxLayer = "UIVFX";
  Ref<Object> _softCurrencyTarget;
  Ref<Object> _hardCurrencyTarget;
  Ref<Object> _reputationTarget;
};

}  // namespace game
