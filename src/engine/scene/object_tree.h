#pragma once

#include "engine/scene/world.h"

namespace engine {

// Owns the scenes and their objects, and runs the components' steps. Only the scene module uses it.
class ObjectTree {
 public:
  ObjectTree();
  ~ObjectTree();

  Scene& AddScene(std::string name);
  // Destroys the scenes with their objects, now.
  void RemoveScenes(const std::vector<Scene*>& removed);
  void MoveToScene(Object& root, Scene& scene);

  // These two run no step; Wake does, once the new objects are complete.
  Object& MakeObject(Object* parent, Scene& scene, bool active);
  Component& MakeComponent(Object& object, Component* owned);
  void Wake(std::span<Object* const> roots);
  // Frees objects that were never woken.
  void Discard(Object& root);
  static void FinishClone(Component& copy, const Component& original);

  void SetActive(Object& object, bool active);
  void SetParent(Object& object, Object* parent, Keep keep);
  void SetSiblingIndex(Object& object, int index);
  // Brings a component's steps in line with its switches.
  void Refresh(Component& component);
  void Create(Component& component);
  void Doom(const Handle& target) { _doomed.push_back(target); }

  void RunStarts();
  void RunUpdates();
  void RunLateUpdates();
  void RunDestruction();
  void SendPause(bool paused);
  void SendFocus(bool focused);
  void SendQuit();

  static std::vector<Object*>& SiblingsOf(const Object& object);

  std::vector<std::unique_ptr<Scene>> scenes;  // The first holds the kept objects.
  Scene* active = nullptr;

 private:
  static void UpdateActivity(Object& object, std::vector<Ref<Component>>& changed);
  static void MarkDying(Object& object, std::vector<Ref<Component>>& components);
  static void Free(Object* object);
  void RunList(std::vector<Ref<Component>>& list, bool Component::* wanted, void (Component::*step)(),
               const char* name);
  void NotifyChildrenChanged(Object* parent);
  void Settle(const std::vector<Ref<Component>>& components);
  void DestroyNow(const std::vector<Handle>& targets);

  std::vector<Ref<Component>> _starting;
  std::vector<Ref<Component>> _updating;
  std::vector<Ref<Component>> _lateUpdating;
  std::vector<Handle> _doomed;
};

}  // namespace engine
