#include "engine/scene/object_tree.h"

#include "engine/base/log.h"

namespace engine {
namespace {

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

ObjectTree::~ObjectTree() {
  for (const auto& scene : scenes) {
    for (Object* root : std::exchange(scene->roots_, {})) Free(root);
  }
}

Scene& ObjectTree::AddScene(std::string name) { return *scenes.emplace_back(std::make_unique<Scene>(std::move(name))); }

void ObjectTree::RemoveScenes(const std::vector<Scene*>& removed) {
  // A destruction step may make new objects; they go too.
  while (true) {
    std::vector<Handle> roots;
    for (const Scene* scene : removed) roots.insert(roots.end(), scene->roots_.begin(), scene->roots_.end());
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
  return object.parent_ ? object.parent_->children_ : object.scene_->roots_;
}

void ObjectTree::MoveToScene(Object& root, Scene& scene) {
  std::erase(SiblingsOf(root), &root);
  root.scene_ = &scene;
  scene.roots_.push_back(&root);
  NoteChange();
}

Object& ObjectTree::MakeObject(Object* parent, Scene& scene, bool isActive) {
  auto* object = new Object();
  object->parent_ = parent;
  object->scene_ = &scene;
  object->activeSelf_ = isActive;
  if (parent) object->layer = parent->layer;
  SiblingsOf(*object).push_back(object);
  return *object;
}

Component& ObjectTree::MakeComponent(Object& object, Component* owned) {
  owned->self_ = object.components_.emplace_back(owned);
  owned->object = &object;
  NoteChange();
  return *owned;
}

void ObjectTree::FinishClone(Component& copy, const Component& original) {
  RunStep(copy, "OnCloned", [&](Component& each) { each.OnCloned(original); });
}

void ObjectTree::Wake(std::span<Object* const> roots) {
  std::vector<Ref<Component>> changed;
  for (Object* root : roots) UpdateActivity(*root, changed);
  NoteChange();
  for (Object* root : roots) NotifyChildrenChanged(root->parent_);
  Settle(changed);
}

void ObjectTree::Discard(Object& root) {
  std::erase(SiblingsOf(root), &root);
  Free(&root);
}

void ObjectTree::Free(Object* object) {
  for (Object* child : std::exchange(object->children_, {})) Free(child);
  for (const auto& component : object->components_) component->EndLife();
  delete object;
}

// Sets the flags of a whole subtree before any step runs, so that each step sees the final state.
void ObjectTree::UpdateActivity(Object& object, std::vector<Ref<Component>>& changed) {
  const bool isActive = object.activeSelf_ && !object.dying_ && (!object.parent_ || object.parent_->activeInHierarchy_);
  if (isActive == object.activeInHierarchy_) return;
  object.activeInHierarchy_ = isActive;
  for (const auto& component : object.components_) changed.emplace_back(component.get());
  for (Object* child : object.children_) UpdateActivity(*child, changed);
}

void ObjectTree::Settle(const std::vector<Ref<Component>>& components) {
  for (const Ref<Component>& component : components) {
    if (component && !component->object->activeInHierarchy_) component->StopAllRoutines();
  }
  for (const Ref<Component>& component : components) {
    if (component) Refresh(*component);
  }
}

void ObjectTree::Create(Component& component) {
  if (!std::exchange(component.created_, true)) RunStep(component, "OnCreate", &Component::OnCreate);
}

void ObjectTree::Refresh(Component& component) {
  const auto isLive = [&] { return component.object->activeInHierarchy_ && !component.destroyed_; };
  if (isLive()) Create(component);
  const bool shouldRun = isLive() && component.enabled_ && component.created_;
  if (shouldRun == component.running_) return;
  component.running_ = shouldRun;
  NoteChange();
  if (!shouldRun) return RunStep(component, "OnDisable", &Component::OnDisable);
  if (!component.started_) starting_.emplace_back(&component);
  RunStep(component, "OnEnable", &Component::OnEnable);
}

void ObjectTree::NotifyChildrenChanged(Object* parent) {
  if (!parent || parent->dying_) return;
  for (size_t i = 0; i < parent->components_.size(); ++i) {
    RunStep(*parent->components_[i], "OnChildrenChanged", &Component::OnChildrenChanged);
  }
}

void ObjectTree::SetActive(Object& object, bool isActive) {
  if (object.activeSelf_ == isActive) return;
  object.activeSelf_ = isActive;
  Object* const roots[] = {&object};
  Wake(roots);
}

void ObjectTree::SetParent(Object& object, Object* parent, Keep keep) {
  if (parent == object.parent_ || object.dying_) return;
  if (parent && parent->IsWithin(object)) throw std::logic_error(object.Path() + " cannot be put inside itself");
  const Vec3 worldPosition = object.WorldPosition();
  const Quat worldRotation = object.WorldRotation();
  const Vec3 worldScale = object.WorldScale();

  Object* const oldParent = object.parent_;
  std::erase(SiblingsOf(object), &object);
  object.scene_ = object.GetScene().Get();
  object.parent_ = parent;
  SiblingsOf(object).push_back(&object);

  if (keep == Keep::World) {
    object.SetWorldPosition(worldPosition);
    object.SetWorldRotation(worldRotation);
    const Vec3 parentScale = parent ? parent->WorldScale() : Vec3(1);
    for (int axis = 0; axis < 3; ++axis) {
      if (parentScale[axis] != 0) object.scale[axis] = worldScale[axis] / parentScale[axis];
    }
  }
  NotifyChildrenChanged(oldParent);
  for (size_t i = 0; i < object.components_.size(); ++i) {
    RunStep(*object.components_[i], "OnParentChanged", [keep](Component& each) { each.OnParentChanged(keep); });
  }
  Object* const roots[] = {&object};
  Wake(roots);
}

void ObjectTree::SetSiblingIndex(Object& object, int index) {
  std::vector<Object*>& siblings = SiblingsOf(object);
  index = std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  if (siblings[index] == &object) return;
  std::erase(siblings, &object);
  siblings.insert(siblings.begin() + index, &object);
  NoteChange();
  NotifyChildrenChanged(object.parent_);
}

void ObjectTree::RunStarts() {
  // What a start step enables starts in the same pass.
  for (size_t i = 0; i < starting_.size(); ++i) {
    Component* component = starting_[i].Get();
    if (!component || !component->running_ || std::exchange(component->started_, true)) continue;
    updating_.emplace_back(component);
    lateUpdating_.emplace_back(component);
    RunStep(*component, "OnStart", &Component::OnStart);
  }
  starting_.clear();
}

void ObjectTree::RunList(std::vector<Ref<Component>>& list, bool Component::* wanted, void (Component::*step)(),
                         const char* name) {
  std::erase_if(list, [wanted](const Ref<Component>& each) { return !each || !((*each).*wanted); });
  for (const Ref<Component>& component : list) {
    if (component->running_) RunStep(*component, name, step);
  }
}

void ObjectTree::RunUpdates() { RunList(updating_, &Component::updates_, &Component::OnUpdate, "OnUpdate"); }

void ObjectTree::RunLateUpdates() {
  RunList(lateUpdating_, &Component::lateUpdates_, &Component::OnLateUpdate, "OnLateUpdate");
}

void ObjectTree::MarkDying(Object& object, std::vector<Ref<Component>>& components) {
  object.dying_ = true;
  object.activeInHierarchy_ = false;
  for (const auto& component : object.components_) components.emplace_back(component.get());
  for (Object* child : object.children_) MarkDying(*child, components);
}

void ObjectTree::DestroyNow(const std::vector<Handle>& targets) {
  std::vector<Ref<Component>> components;
  for (const Handle& target : targets) {
    if (const auto object = Ref<Object>::From(target.Target())) MarkDying(*object, components);
    if (const auto component = Ref<Component>::From(target.Target())) components.push_back(component);
  }
  std::erase_if(components, [](const Ref<Component>& each) { return std::exchange(each->destroyed_, true); });

  for (const Ref<Component>& component : components) component->StopAllRoutines();
  for (const Ref<Component>& component : components) Refresh(*component);
  for (const Ref<Component>& component : components) RunStep(*component, "OnDestroy", &Component::OnDestroy);
  for (const Ref<Component>& component : components) component->CancelDelayedCalls();

  for (const Handle& target : targets) {
    if (Object* object = dynamic_cast<Object*>(target.Target())) {
      Object* const parent = object->parent_;
      Discard(*object);
      NotifyChildrenChanged(parent);
    } else if (Component* component = dynamic_cast<Component*>(target.Target())) {
      component->EndLife();
      std::erase_if(component->object->components_, [component](const auto& each) { return each.get() == component; });
    }
  }
  NoteChange();
}

void ObjectTree::RunDestruction() {
  while (!doomed_.empty()) DestroyNow(std::exchange(doomed_, {}));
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
