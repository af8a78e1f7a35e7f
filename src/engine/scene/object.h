#pragma once

#include "engine/base/event.h"
#include "engine/base/geometry.h"
#include "engine/scene/routine.h"

namespace engine {

class Component;
class Fields;
class Json;
class Object;
class Scene;

// A named drawing and picking layer. Names need no declaration; a run can use 64.
class Layer {
 public:
  Layer() = default;  // "Default"
  Layer(std::string_view name);
  Layer(const char* name) : Layer(std::string_view(name)) {}
  const std::string& Name() const;
  uint64_t Bit() const { return uint64_t{1} << _index; }
  bool operator==(const Layer&) const = default;

 private:
  int _index = 0;
};

// Whether a search also looks at inactive objects.
enum class Search { ActiveOnly, IncludeInactive };
// Whether an object that changes parent keeps its local values or its place in the world.
enum class Keep { Local, World };

// What an animation puts on top of an object's position, rotation and scale, which stay the layout's and the game's.
struct Pose {
  Vec3 offset{0};
  Vec3 angles{0};
  Vec3 stretch{1};
};

// The searches that objects and components share. T may be a base class or an interface.
class Node : public Tracked {
 public:
  Node() = default;
  Node(const Node&) = delete;
  Node& operator=(const Node&) = delete;

  template <class T>
  Ref<T> GetComponent() const {
    return Ref<T>::From(FindFirst(&CastTo<T>, Scope::Own, Search::IncludeInactive));
  }
  // Depth first, beginning with this object.
  template <class T>
  Ref<T> GetComponentInChildren(Search search = Search::ActiveOnly) const {
    return Ref<T>::From(FindFirst(&CastTo<T>, Scope::Children, search));
  }
  // Upward, beginning with this object, active or not.
  template <class T>
  Ref<T> GetComponentInParent() const {
    return Ref<T>::From(FindFirst(&CastTo<T>, Scope::Parents, Search::IncludeInactive));
  }
  template <class T>
  std::vector<Ref<T>> GetComponents() const {
    return RefsTo<T>(FindEvery(&CastTo<T>, Scope::Own, Search::IncludeInactive));
  }
  template <class T>
  std::vector<Ref<T>> GetComponentsInChildren(Search search = Search::ActiveOnly) const {
    return RefsTo<T>(FindEvery(&CastTo<T>, Scope::Children, search));
  }

  // These act on the object, also when called on one of its components.
  void SetActive(bool active);
  bool IsActiveSelf() const;
  bool IsActiveInHierarchy() const;

  template <class T>
  static std::vector<Ref<T>> RefsTo(const std::vector<Tracked*>& found) {
    std::vector<Ref<T>> refs;
    for (Tracked* each : found) refs.push_back(Ref<T>::From(each));
    return refs;
  }

 protected:
  virtual Object& OwnObject() const = 0;

 private:
  enum class Scope { Own, Children, Parents };
  Tracked* FindFirst(Caster caster, Scope scope, Search search) const;
  std::vector<Tracked*> FindEvery(Caster caster, Scope scope, Search search) const;
};

// A node of a scene's tree: a place in the world, and the components that give it looks and behaviour.
class Object final : public Node {
 public:
  // A new empty object under `parent`, or at the top of the active scene.
  static Ref<Object> Create(std::string name, Ref<Object> parent = nullptr);
  ~Object() override;

  // Makes a component; on an active object its creation and enable steps run at once.
  template <class T>
  Ref<T> AddComponent() {
    return Ref<T>::From(Attach(new T()));
  }
  template <class T>
  Ref<T> GetOrAddComponent() {
    Ref<T> found = GetComponent<T>();
    return found ? found : AddComponent<T>();
  }

  Ref<Object> Parent() const { return _parent; }
  Ref<Object> Root();
  // Takes effect at once. A null parent puts the object at the top of its scene.
  void SetParent(Ref<Object> parent, Keep keep = Keep::Local);
  // A copy, safe to walk while the tree changes.
  std::vector<Ref<Object>> Children() const;
  int ChildCount() const { return static_cast<int>(_children.size()); }
  // Null if there is no such child.
  Ref<Object> Child(int index) const;
  // A child by name, or a deeper object by "a/b/c".
  Ref<Object> FindChild(std::string_view path) const;
  // The first object of this name anywhere below, active or not.
  Ref<Object> FindDescendant(std::string_view name) const;
  // True for the object itself too.
  bool IsWithin(const Object& ancestor) const;
  int SiblingIndex() const;
  // Clamps the index.
  void SetSiblingIndex(int index);
  void SetAsFirstSibling() { SetSiblingIndex(0); }
  void SetAsLastSibling() { SetSiblingIndex(std::numeric_limits<int>::max()); }
  // Detaches the children at once and destroys them at the end of the frame.
  void DestroyChildren();
  Ref<Scene> GetScene() const;
  // "Scene/Parent/Name", for messages.
  std::string Path() const;

  void SetLayerRecursively(Layer newLayer);
  // Whether neither this object nor one above it is hidden.
  bool IsShown() const;

  Mat4 LocalMatrix() const;
  Mat4 WorldMatrix() const;
  Vec3 WorldPosition() const;
  void SetWorldPosition(Vec3 world);
  Quat WorldRotation() const;
  void SetWorldRotation(Quat world);
  Vec3 WorldScale() const;
  // The local rotation in degrees.
  Vec3 Angles() const { return ToEuler(rotation); }
  void SetAngles(Vec3 degrees) { rotation = FromEuler(degrees); }
  Vec3 LocalToWorld(Vec3 point) const;
  Vec3 WorldToLocal(Vec3 point) const;

  // Runs the creation steps of this object and all below it that have not had them, though they are inactive.
  void EnsureCreated();
  // Calls the bindable method of this name on each component that has it; answers whether any had.
  bool CallMethod(std::string_view method, const Json& argument);

  // For the engine's own walks, during which the tree does not change.
  Object* RawParent() const { return _parent; }
  const std::vector<Object*>& RawChildren() const { return _children; }
  const std::vector<std::shared_ptr<Component>>& RawComponents() const { return _components; }
  bool ActiveFlag() const { return _activeInHierarchy; }

  std::string name;
  std::string tag;
  Layer layer;
  // A hidden object and all below it are neither drawn nor picked, but keep running.
  bool hidden = false;
  // Relative to the parent.
  Vec3 position{0};
  Quat rotation = kNoRotation;
  Vec3 scale{1};
  Pose pose;

 private:
  friend class Component;
  friend class Node;
  friend class ObjectTree;

  Object() = default;
  Object& OwnObject() const override { return const_cast<Object&>(*this); }
  Component* Attach(Component* owned);

  Object* _parent = nullptr;
  Scene* _scene = nullptr;  // Of an object at the top only.
  std::vector<Object*> _children;
  std::vector<std::shared_ptr<Component>> _components;
  bool _activeSelf = true;
  bool _activeInHierarchy = false;
  bool _dying = false;
};

// A behaviour or a look attached to an object. An exception in one of its steps ends only that step.
class Component : public Node {
 public:
  Component();
  ~Component() override;

  // Lists the fields that scenes set and the methods that they bind. An override calls its base first.
  virtual void Describe(Fields& fields);

  bool IsEnabled() const { return _enabled; }
  void SetEnabled(bool enabled);
  // Enabled, on an object that is active all the way up.
  bool IsActiveAndEnabled() const { return _running; }

  // Runs the routine to its first wait. It ends when this component's object is deactivated or destroyed, but not when
  // the component is disabled. On an inactive object it does not start.
  RoutineHandle StartRoutine(Routine routine, std::string_view name = "");
  void StopRoutine(const RoutineHandle& routine) { routine.Stop(); }
  void StopRoutine(std::string_view name);
  void StopAllRoutines();

  // Calls `action` after scaled seconds, and then at each `interval` if that is above 0. A delayed call ends when the
  // component is destroyed, and not before.
  RoutineHandle CallLater(float seconds, std::function<void()> action, float interval = 0);
  void CancelDelayedCalls();

  // The object that the component is attached to; set before any step runs.
  Ref<Object> object;

 protected:
  // Once, when the object is first active. All of the scene's objects exist by then, and the fields are set.
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  // Once, before the first update.
  virtual void OnStart() {}
  // OnUpdate and OnLateUpdate, declared below, are overridden like the rest.
  virtual void OnDisable() {}
  // At the end of the frame of destruction, also if the object was never active. Whatever is destroyed in the same
  // frame can still be reached.
  virtual void OnDestroy() {}
  // These three reach the created components of active objects.
  virtual void OnAppPause(bool /*paused*/) {}
  virtual void OnAppFocus(bool /*focused*/) {}
  virtual void OnAppQuit() {}
  // A child was added, removed, moved among its siblings, or switched on or off.
  virtual void OnChildrenChanged() {}
  virtual void OnParentChanged(Keep /*kept*/) {}
  // On a clone, after its fields were copied and before its creation step: for state that no field describes.
  virtual void OnCloned(const Component& /*original*/) {}

 private:
  friend class Object;
  friend class ObjectTree;
  friend class Routine::Promise;

  // Reaching one of these takes the component off that step's list, so an override must not call them.
  virtual void OnUpdate() { _updates = false; }
  virtual void OnLateUpdate() { _lateUpdates = false; }

  Object& OwnObject() const override { return *object; }

  std::weak_ptr<Component> _self;
  std::vector<RoutineHandle> _routines;
  std::vector<RoutineHandle> _delayedCalls;
  bool _enabled = true;
  bool _created = false;
  bool _started = false;
  bool _running = false;
  bool _destroyed = false;
  bool _updates = true;
  bool _lateUpdates = true;
};

// Destroys an object with everything below it, or one component, at the end of the frame. Null is allowed.
void Destroy(const Handle& objectOrComponent, float afterSeconds = 0);

}  // namespace engine
