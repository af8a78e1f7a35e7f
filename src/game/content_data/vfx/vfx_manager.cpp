/*
 * Lends out pooled effect objects, tracks the ones that play and keeps the effect camera in line
 * with the main one. A Play method gets an object through Spawn, places it, may start FollowPath
 * to lead its particles to a target, and hands it to Track. StopVFX takes an effect off the
 * tracked list and ends its emission; the effect itself then sees to its return to the pool.
 * InitForScene has to run before anything can be played, since spawn returns null without a pool
 * root.
 */
#include "game/content_data/vfx/vfx_manager.h"

#include "engine/graphics/camera.h"
#include "engine/ui/canvas.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/vfx/vfx.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/missions/story/mission_manager.h"

namespace game {
namespace {

// Where an object of the world or of the interface is seen.
Vec3 ScreenPointOf(const Object& object) {
  const auto canvas = object.GetComponentInParent<Canvas>();
  const auto camera = Camera::Main();
  // Under a screen-space root canvas the world position already is a screen point, so projecting
  // it again would misplace it. Without a main camera there is nothing to project with, and the
  // position is taken as it is.
  const bool onScreen = !camera || (canvas && canvas->RootCanvas()->IsScreenSpace());
  const Vec3 point = onScreen ? object.WorldPosition() : camera->WorldToScreenPoint(object.WorldPosition());
  return {point.x, point.y, 0};
}

void CopyView(const Camera& from, const Ref<Camera>& to) {
  if (!to) return;
  to->object->SetWorldPosition(from.object->WorldPosition());
  to->object->SetWorldRotation(from.object->WorldRotation());
  to->orthographic = from.orthographic;
  to->fieldOfView = from.fieldOfView;
  to->orthographicSize = from.orthographicSize;
}

// The camera of the interface that flying effects arrive on, if that has one.
Ref<Camera> InterfaceCamera() {
  // The hospital is asked first; while its controller exists, the store is not considered. Null is
  // a valid answer, as CopyView skips an empty target.
  if (const auto missions = MissionManager::Instance(); missions && missions->hospitalController) {
    const auto topBar = PlayerTopBarLogic::Instance();
    return topBar ? topBar->GetComponentInChildren<Camera>() : nullptr;
  }
  const auto transitions = SceneTransitionManager::Instance();
  if (!transitions || transitions->GetLastSceneIndexOnScreen() != SceneIndexEnum::StoreScene) return nullptr;
  const auto store = transitions->GetLastSceneControllerOnScreen();
  return store ? store->UICameraForScene : nullptr;
}

}  // namespace

void VFXPoolManager::InitForScene(Ref<Object> sceneVfxPool) {
  // Each kind gets an empty list, even one the scene has no object for.
  for (const VFXId id : EnumValues<VFXId>()) {
    if (id != VFXId::Max) inactivePool.Set(id, {});
  }
  _root = sceneVfxPool;
  if (!_root) return;
  for (const Ref<Object>& child : _root->Children()) {
    // Each child of the pool object must carry a VFX component, as its id decides the list.
    const VFXId id = child->GetComponent<VFX>()->vfxId;
    inactivePool.At(id).push_back(child);
    VFXDefinitions.Add(id, child);
  }
  activePool.clear();
}

void VFXPoolManager::poolReset() {
  StoreAll();
  activePool.clear();
  inactivePool.Clear();
  VFXDefinitions.Clear();
}

Ref<Object> VFXPoolManager::spawn(VFXId id) {
  // A pool goes with its scene, and the next may have none.
  if (inactivePool.empty() || !_root) return nullptr;
  std::vector<Ref<Object>>& stored = inactivePool.GetOrAdd(id);
  while (!stored.empty()) {
    const Ref<Object> effect = stored.back();
    stored.pop_back();
    // A destroyed object leaves an empty reference behind, which is dropped here for good.
    if (!effect) continue;
    activePool.push_back(effect);
    effect->SetActive(true);
    return effect;
  }
  GameLog::LogWarning("VFXPoolManager: Not enough instances of " + EnumName(id) + ", cloning a new instance.");
  return createInstance(id);
}

Ref<Object> VFXPoolManager::createInstance(VFXId id) {
  const Ref<Object> original = VFXDefinitions.Get(id);
  if (!original) {
    GameLog::LogError("couldnt create instance of " + EnumName(id));
    return nullptr;
  }
  const Ref<Object> clone = Instantiate(original, _root);
  clone->SetActive(true);
  // The clone counts as handed out like any other; once stored it joins the list of its kind, so
  // that pool grows by one.
  activePool.push_back(clone);
  return clone;
}

void VFXPoolManager::store(Ref<Object> go) {
  go->SetActive(false);
  std::erase(activePool, go);
  inactivePool.GetOrAdd(go->GetComponent<VFX>()->vfxId).push_back(go);
  // PlayWorldVFX may have hung the effect under another object. Back under the root, it is no
  // longer destroyed with that parent.
  go->SetParent(_root);
}

void VFXPoolManager::StoreAll() {
  // A copy is needed because store erases from activePool. The reverse order keeps the reuse
  // order: if A and then B were handed out, B is stored first, and spawn, which takes from the
  // back, hands out A next.
  const std::vector<Ref<Object>> lastFirst(activePool.rbegin(), activePool.rend());
  for (const Ref<Object>& effect : lastFirst) {
    if (effect && effect->GetComponent<VFX>()) store(effect);
  }
}

void VFXManager::Describe(Fields& fields) {
  FIELDS(fields, _VfxCameraForScene, VfxLayer, UIVfxLayer, _softCurrencyTarget, _hardCurrencyTarget, _reputationTarget);
}

void VFXManager::InitForScene(Ref<Object> sceneVfxPool) {
  _currentActiveVfx.clear();
  // The reset comes first because it stores the old effects under the old root, which InitForScene
  // then replaces.
  VFXPoolManager::Instance()->poolReset();
  VFXPoolManager::Instance()->InitForScene(sceneVfxPool);
}

// Null means either that a running effect was moved or that the pool had none. The callers stop at
// null, so a moved effect keeps its timer, layer and path.
Ref<VFX> VFXManager::Spawn(VFXId id, Vec3 position, bool forceSingleInstance) {
  if (id == VFXId::Unassigned) return nullptr;
  if (forceSingleInstance) {
    for (const Ref<VFX>& running : _currentActiveVfx) {
      if (!running || running->vfxId != id) continue;
      running->object->SetWorldPosition(position);
      return nullptr;
    }
  }
  const Ref<Object> effect = VFXPoolManager::Instance()->spawn(id);
  return effect ? effect->GetComponent<VFX>() : nullptr;
}

// StopVFX acts only on effects in this list, so an effect that is played without being tracked
// would not be stopped by its timer.
void VFXManager::Track(const Ref<VFX>& vfx) {
  _currentActiveVfx.push_back(vfx);
  StartRoutine(UpdateVfxCamera(vfx));
}

void VFXManager::PlayWorldVFX(VFXId vfxToPlay, Vec3 effectPos, Ref<Object> effectParent, bool useParentRotation,
                              bool forceSingleInstance, bool fromOperation) {
  const Ref<VFX> vfx = Spawn(vfxToPlay, effectPos, forceSingleInstance);
  if (!vfx) return;
  if (effectParent) {
    vfx->object->SetParent(effectParent);
    vfx->object->position = effectPos;
    if (useParentRotation) vfx->object->SetWorldRotation(effectParent->WorldRotation());
  } else {
    vfx->object->SetWorldPosition(effectPos);
  }
  if (!fromOperation) _VfxCameraForScene->SetEnabled(true);
  Track(vfx);
}

void VFXManager::PlayWorldUIVfx(VFXId vfxToPlay, Ref<Object> originTransform, Ref<Object> attractorUiTransform,
                                Ref<Camera>, bool, bool forceSingleInstance, float) {
  const Ref<VFX> vfx =
      originTransform ? Spawn(vfxToPlay, originTransform->WorldPosition(), forceSingleInstance) : nullptr;
  if (!vfx) return;
  vfx->object->SetLayerRecursively(Layer(VfxLayer));
  // FollowPath gives the path in screen points, so the emitter's own object goes to the origin,
  // wherever the effect was spawned.
  if (vfx->particlesPP) vfx->particlesPP->object->SetWorldPosition(Vec3(0));
  if (attractorUiTransform) {
    const Ref<Object> target = TargetOf(vfxToPlay);
    // The top bar moves with the window's size, so the target is first put where its counter is.
    if (target) target->SetWorldPosition(ScreenPointOf(*attractorUiTransform));
    // The path leads to the manager's own target, placed once above, so later moves of the counter
    // are not followed. If the kind has no target, FollowPath gets null and ends the emission in
    // its first round.
    StartRoutine(FollowPath(vfx, originTransform, target));
  }
  _VfxCameraForScene->SetEnabled(true);
  Track(vfx);
}

void VFXManager::PlayUIVfx(VFXId vfxToPlay, Ref<Object> originTransform, Ref<Object> attractorUiTransform,
                           bool forceSingleInstance, bool activeVFXManagerCamera) {
  const Ref<VFX> vfx =
      originTransform ? Spawn(vfxToPlay, originTransform->WorldPosition(), forceSingleInstance) : nullptr;
  if (!vfx) return;
  vfx->object->SetLayerRecursively(Layer(UIVfxLayer));
  if (vfx->particlesPP) vfx->particlesPP->object->SetWorldPosition(Vec3(0));
  // Here the attractor itself is the target, and its position is read anew every frame.
  if (attractorUiTransform) StartRoutine(FollowPath(vfx, originTransform, attractorUiTransform));
  // Unlike in the two world methods, false switches the camera off rather than leaving it as it
  // was.
  _VfxCameraForScene->SetEnabled(activeVFXManagerCamera);
  Track(vfx);
}

Ref<Object> VFXManager::TargetOf(VFXId id) const {
  if (id == VFXId::SoftCurrency) return _softCurrencyTarget;
  if (id == VFXId::HardCurrency) return _hardCurrencyTarget;
  if (id == VFXId::Reputation) return _reputationTarget;
  GameLog::LogError(EnumName(id) + " doesn't have an UI target defined");
  return nullptr;
}

Routine VFXManager::FollowPath(Ref<VFX> vfx, Ref<Object> origin, Ref<Object> target) {
  const Ref<PathEmitter> emitter = vfx->particlesPP;
  AlignCameras();
  // Storing the effect deactivates its object, which also ends this loop.
  while (emitter && emitter->IsActiveInHierarchy()) {
    if (!origin || !target) {
      // With one end gone the particles have nowhere to fly, so they are cleared at once instead
      // of living out their time.
      emitter->clearOnStop = true;
      emitter->SetEmitting(false);
      co_return;
    }
    const Vec3 from = ScreenPointOf(*origin);
    const Vec3 to = ScreenPointOf(*target);
    // Either end may move, so the path is set each frame. All four points lie on the straight line
    // between the ends.
    emitter->SetPath({from, from, to, to});
    co_await NextFrame();
  }
}

// Runs once for each tracked effect, until its particles have died or the effect is destroyed.
Routine VFXManager::UpdateVfxCamera(Ref<VFX> vfx) {
  while (vfx && vfx->isAlive()) {
    AlignCameras();
    co_await NextFrame();
  }
}

void VFXManager::AlignCameras() {
  // The order matters: the interface camera copies the effect camera, so that one must have this
  // frame's view first. Without a main camera the last view is passed on.
  if (const auto main = Camera::Main()) CopyView(*main, _VfxCameraForScene);
  CopyView(*_VfxCameraForScene, InterfaceCamera());
}

void VFXManager::OnUpdate() {
  // An effect under another parent is destroyed with it.
  std::erase_if(_currentActiveVfx, [](const Ref<VFX>& vfx) { return !vfx; });
  if (_VfxCameraForScene->IsEnabled() && !IsAnyVFXParticleAlive()) _VfxCameraForScene->SetEnabled(false);
}

void VFXManager::StopVFX(Ref<VFX> vfx) {
  // The erase count makes a second stop of the same effect do nothing.
  if (vfx && std::erase(_currentActiveVfx, vfx) > 0) vfx->StopParticles();
}

void VFXManager::StopVFX(VFXId vfxToStop) {
  if (vfxToStop == VFXId::Unassigned) return;
  // The loop runs over a copy, because StopVFX erases from the tracked list.
  for (const Ref<VFX>& vfx : std::vector(_currentActiveVfx)) {
    if (vfx && vfx->vfxId == vfxToStop) StopVFX(vfx);
  }
}

void VFXManager::StopAllActiveVFX() {
  // No copy is needed here, as StopParticles leaves the list alone.
  for (const Ref<VFX>& vfx : _currentActiveVfx) {
    if (vfx) vfx->StopParticles();
  }
}

bool VFXManager::IsAnyVFXParticleAlive() const {
  return std::ranges::any_of(_currentActiveVfx, [](const Ref<VFX>& vfx) { return vfx && vfx->isAlive(); });
}

}  // namespace game
