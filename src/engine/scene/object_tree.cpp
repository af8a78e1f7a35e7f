/*
 * Holds scenes, objects and components in one tree and decides when each component step runs.
 * MakeObject and MakeComponent link new things in without running steps; Wake then sets the
 * activity flags of whole subtrees, and Refresh turns the differences into OnCreate, OnEnable or
 * OnDisable. Enabling a component that has not started queues it in _starting, from where
 * RunStarts passes it to both update lists. Doom queues destruction for RunDestruction, while
 * RemoveScenes destroys at once. Steps are game code that may change the tree, so state is set
 * before a step runs and lists hold Refs.
 */
#include "engine/scene/object_tree.h"

#include "engine/base/log.h"

namespace engine {
namespace {

// An exception from a step ends here in the log, so one failing component does not keep the others
// from their steps.
template <class Step>
void RunStep(Component& component, const char* name, Step step) {
  try {
    std::invoke(step, component);
  } catch (...) {
    LogCurrentException(fmt::format("{}::{} of {}", TypeName(typeid(component)), name, component.object->Path()));
  }
}

void NoteChange() { ++Slot<World>().structureVersion; }

}  // namespace

ObjectTree::ObjectTree() {
  AddScene("Kept");
  active = &AddScene("");
}

// Goes straight to Free, without the OnDisable and OnDestroy steps that DestroyNow runs.
ObjectTree::~ObjectTree() {
  for (const auto& scene : scenes) {
    for (Object* root : std::exchange(scene->_roots, {})) Free(root);
  }
}

Scene& ObjectTree::AddScene(std::string name) { return *scenes.emplace_back(std::make_unique<Scene>(std::move(name))); }

// The scene at index 0 is never erased, though its objects go if it is listed. If the active scene
// goes, the last one left takes over, or a new unnamed one when only the first remains.
void ObjectTree::RemoveScenes(const std::vector<Scene*>& removed) {
  // A destruction step may make new objects; they go too.
  while (true) {
    std::vector<Handle> roots;
    for (const Scene* scene : removed) roots.insert(roots.end(), scene->_roots.begin(), scene->_roots.end());
    if (roots.empty()) break;
    DestroyNow(roots);
  }
  const auto isRemoved = [&](const Scene* scene) { return std::ranges::find(removed, scene) != removed.end(); };
  const bool activeGoes = isRemoved(active);
  scenes.erase(
      std::remove_if(scenes.begin() + 1, scenes.end(), [&](const auto& scene) { return isRemoved(scene.get()); }),
      scenes.end());
  if (activeGoes) active = scenes.size() > 1 ? scenes.back().get() : &AddScene("");
}

std::vector<Object*>& ObjectTree::SiblingsOf(const Object& object) {
  return object._parent ? object._parent->_children : object._scene->_roots;
}

// Meant for an object without a parent. SiblingsOf finds its list through _scene, so the object
// must leave the old list before _scene changes.
void ObjectTree::MoveToScene(Object& root, Scene& scene) {
  std::erase(SiblingsOf(root), &root);
  root._scene = &scene;
  scene._roots.push_back(&root);
  NoteChange();
}

Object& ObjectTree::MakeObject(Object* parent, Scene& scene, bool isActive) {
  auto* object = new Object();
  object->_parent = parent;
  object->_scene = &scene;
  object->_activeSelf = isActive;
  if (parent) object->layer = parent->layer;
  SiblingsOf(*object).push_back(object);
  return *object;
}

// Takes ownership of the bare pointer. A routine locks _self to keep the component's memory beyond
// its removal from the object.
Component& ObjectTree::MakeComponent(Object& object, Component* owned) {
  owned->_self = object._components.emplace_back(owned);
  owned->object = &object;
  NoteChange();
  return *owned;
}

void ObjectTree::FinishClone(Component& copy, const Component& original) {
  RunStep(copy, "OnCloned", [&](Component& each) { each.OnCloned(original); });
}

// The flags of all roots are settled before a parent is notified or a component refreshed. The
// list holds Refs because an early step may end the life of a later component.
void ObjectTree::Wake(std::span<Object* const> roots) {
  std::vector<Ref<Component>> changed;
  for (Object* root : roots) UpdateActivity(*root, changed);
  NoteChange();
  for (Object* root : roots) NotifyChildrenChanged(root->_parent);
  Settle(changed);
}

void ObjectTree::Discard(Object& root) {
  std::erase(SiblingsOf(root), &root);
  Free(&root);
}

// Children go before their parent. Unlinking from the siblings is left to the caller, as Discard
// does.
void ObjectTree::Free(Object* object) {
  for (Object* child : std::exchange(object->_children, {})) Free(child);
  for (const auto& component : object->_components) component->EndLife();
  delete object;
}

// Sets the flags of a whole subtree before any step runs, so that each step sees the final state.
void ObjectTree::UpdateActivity(Object& object, std::vector<Ref<Component>>& changed) {
  const bool isActive = object._activeSelf && !object._dying && (!object._parent || object._parent->_activeInHierarchy);
  // The children's flags hang on this one, so an unchanged flag ends the descent. Switching on an
  // object under an inactive parent therefore refreshes no component.
  if (isActive == object._activeInHierarchy) return;
  object._activeInHierarchy = isActive;
  for (const auto& component : object._components) changed.emplace_back(component.get());
  for (Object* child : object._children) UpdateActivity(*child, changed);
}

void ObjectTree::Settle(const std::vector<Ref<Component>>& components) {
  // Routines of the whole changed set stop before the first OnDisable runs.
  for (const Ref<Component>& component : components) {
    if (component && !component->object->_activeInHierarchy) component->StopAllRoutines();
  }
  for (const Ref<Component>& component : components) {
    if (component) Refresh(*component);
  }
}

void ObjectTree::Create(Component& component) {
  if (component._created) return;
  // Set before the step, so that a nested call from inside OnCreate does not run it twice.
  component._created = true;
  RunStep(component, "OnCreate", &Component::OnCreate);
}

// Compares what the component should be doing with _running and runs OnEnable or OnDisable only on
// a difference, so repeated calls are harmless. In an active object even a disabled component gets
// its OnCreate.
void ObjectTree::Refresh(Component& component) {
  const auto isLive = [&] { return component.object->_activeInHierarchy && !component._destroyed; };
  if (isLive()) Create(component);
  // Asked again because OnCreate may have switched off or destroyed its own object.
  const bool shouldRun = isLive() && component._enabled && component._created;
  if (shouldRun == component._running) return;
  // Updated before the step, so that a nested Refresh compares against the new state.
  component._running = shouldRun;
  NoteChange();
  if (!shouldRun) return RunStep(component, "OnDisable", &Component::OnDisable);
  // Switching off and on again before the start queues it twice; RunStarts passes over the second
  // entry because _started is set by then.
  if (!component._started) _starting.emplace_back(&component);
  RunStep(component, "OnEnable", &Component::OnEnable);
}

void ObjectTree::NotifyChildrenChanged(Object* parent) {
  if (!parent || parent->_dying) return;
  // Goes by index, since a step may add components and so move the array.
  for (size_t i = 0; i < parent->_components.size(); ++i) {
    RunStep(*parent->_components[i], "OnChildrenChanged", &Component::OnChildrenChanged);
  }
}

void ObjectTree::SetActive(Object& object, bool isActive) {
  if (object._activeSelf == isActive) return;
  object._activeSelf = isActive;
  Object* const roots[] = {&object};
  Wake(roots);
}

void ObjectTree::SetParent(Object& object, Object* parent, Keep keep) {
  if (parent == object._parent || object._dying) return;
  if (parent && parent->IsWithin(object)) throw std::logic_error(object.Path() + " cannot be put inside itself");
  const Vec3 worldPosition = object.WorldPosition();
  const Quat worldRotation = object.WorldRotation();
  const Vec3 worldScale = object.WorldScale();

  Object* const oldParent = object._parent;
  std::erase(SiblingsOf(object), &object);
  // Must be asked while the old parent is still set. MoveToScene updates the root's _scene alone,
  // so a child's own may be stale, and SiblingsOf relies on it once the object has no parent.
  object._scene = object.GetScene().Get();
  object._parent = parent;
  SiblingsOf(object).push_back(&object);

  if (keep == Keep::World) {
    object.SetWorldPosition(worldPosition);
    object.SetWorldRotation(worldRotation);
    const Vec3 parentScale = parent ? parent->WorldScale() : Vec3(1);
    for (int axis = 0; axis < 3; ++axis) {
      // A world scale of 6 under a parent scale of 2 becomes a local 3. On an axis where the
      // parent is flat, the old local scale stays.
      if (parentScale[axis] != 0) object.scale[axis] = worldScale[axis] / parentScale[axis];
    }
  }
  NotifyChildrenChanged(oldParent);
  for (size_t i = 0; i < object._components.size(); ++i) {
    RunStep(*object._components[i], "OnParentChanged", [keep](Component& each) { each.OnParentChanged(keep); });
  }
  Object* const roots[] = {&object};
  Wake(roots);
}

void ObjectTree::SetSiblingIndex(Object& object, int index) {
  std::vector<Object*>& siblings = SiblingsOf(object);
  // The index is the final position: moving A to 2 in A, B, C first leaves B, C and then gives B,
  // C, A. The list holds at least the object itself, so the upper bound is never below 0.
  index = std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  if (siblings[index] == &object) return;
  std::erase(siblings, &object);
  siblings.insert(siblings.begin() + index, &object);
  NoteChange();
  NotifyChildrenChanged(object._parent);
}

void ObjectTree::RunStarts() {
  // What a start step enables starts in the same pass.
  for (size_t i = 0; i < _starting.size(); ++i) {
    Component* component = _starting[i].Get();
    // One that was switched off before its start is dropped here; Refresh queues it anew when it
    // is next enabled.
    if (!component || !component->_running || component->_started) continue;
    component->_started = true;
    _updating.emplace_back(component);
    _lateUpdating.emplace_back(component);
    RunStep(*component, "OnStart", &Component::OnStart);
  }
  _starting.clear();
}

void ObjectTree::RunList(std::vector<Ref<Component>>& list, bool Component::* wanted, void (Component::*step)(),
                         const char* name) {
  // Dropping is final, since RunStarts adds a component just once. One that is merely switched off
  // stays in the list and is passed over below.
  std::erase_if(list, [wanted](const Ref<Component>& each) { return !each || !((*each).*wanted); });
  for (const Ref<Component>& component : list) {
    if (component->_running) RunStep(*component, name, step);
  }
}

void ObjectTree::RunUpdates() { RunList(_updating, &Component::_updates, &Component::OnUpdate, "OnUpdate"); }

void ObjectTree::RunLateUpdates() {
  RunList(_lateUpdating, &Component::_lateUpdates, &Component::OnLateUpdate, "OnLateUpdate");
}

void ObjectTree::MarkDying(Object& object, std::vector<Ref<Component>>& components) {
  object._dying = true;
  object._activeInHierarchy = false;
  for (const auto& component : object._components) components.emplace_back(component.get());
  for (Object* child : object._children) MarkDying(*child, components);
}

void ObjectTree::DestroyNow(const std::vector<Handle>& targets) {
  std::vector<Ref<Component>> components;
  for (const Handle& target : targets) {
    if (const auto object = Ref<Object>::From(target.Target())) MarkDying(*object, components);
    if (const auto component = Ref<Component>::From(target.Target())) components.push_back(component);
  }
  // Leaves each component in once. If an object and its own component are both doomed, the second
  // entry finds _destroyed already true and goes.
  std::erase_if(components, [](const Ref<Component>& each) { return std::exchange(each->_destroyed, true); });

  // Each stage covers all the doomed before the next begins, so no OnDestroy runs until the whole
  // set has been disabled, and nothing is freed until the last OnDestroy is over.
  for (const Ref<Component>& component : components) component->StopAllRoutines();
  for (const Ref<Component>& component : components) Refresh(*component);
  for (const Ref<Component>& component : components) RunStep(*component, "OnDestroy", &Component::OnDestroy);
  for (const Ref<Component>& component : components) component->CancelDelayedCalls();

  // A target may have been freed as the child of an earlier one; its handle then matches neither
  // cast.
  for (const Handle& target : targets) {
    if (Object* object = dynamic_cast<Object*>(target.Target())) {
      Object* const parent = object->_parent;
      Discard(*object);
      NotifyChildrenChanged(parent);
    } else if (Component* component = dynamic_cast<Component*>(target.Target())) {
      // Ended explicitly, because a routine may still hold the memory after the object lets go of
      // it.
      component->EndLife();
      std::erase_if(component->object->_components, [component](const auto& each) { return each.get() == component; });
    }
  }
  NoteChange();
}

// What a step dooms meanwhile lands in the emptied list and is taken in the next round.
void ObjectTree::RunDestruction() {
  while (!_doomed.empty()) DestroyNow(std::exchange(_doomed, {}));
}

void ObjectTree::SendPause(bool paused) {
  for (const Ref<Component>& component : FindObjectsOfType<Component>()) {
    RunStep(*component, "OnAppPause", [paused](Component& each) { each.OnAppPause(paused); });
  }
}

void ObjectTree::SendFocus(bool focused) {
  for (const Ref<Component>& component : FindObjectsOfType<Component>()) {
    RunStep(*component, "OnAppFocus", [focused](Component& each) { each.OnAppFocus(focused); });
  }
}

void ObjectTree::SendQuit() {
  for (const Ref<Component>& component : FindObjectsOfType<Component>()) {
    RunStep(*component, "OnAppQuit", &Component::OnAppQuit);
  }
}

}  // namespace engine
