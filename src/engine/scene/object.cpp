/*
 * Searches, places, rewires and ends the objects of a scene and the components on them. Every
 * search passes a callback through one recursive walk, which stops as soon as the callback answers
 * false. Parent, sibling order and SetActive go through ObjectTree, while layers and places are
 * written here directly. World values are not stored: each call climbs the parents and applies
 * every object's pose on top of its own position, rotation and scale. A component keeps its
 * routines and its delayed calls in two separate lists, which its destructor stops.
 */
#include "engine/scene/object.h"

#include "engine/base/fields.h"
#include "engine/base/log.h"
#include "engine/scene/component_cast.h"
#include "engine/scene/component_registry.h"
#include "engine/scene/object_tree.h"
#include "engine/scene/routine_scheduler.h"

namespace engine {
namespace {

// A deque, because appending a name leaves references to the earlier ones valid, and Layer::Name
// hands out such references.
struct LayerNames {
  std::deque<std::string> names{"Default"};
};

// Calls `found` for each match until it answers false; answers whether the walk reached its end.
template <class Found>
bool Visit(const Object& object, Caster caster, bool descend, Search search, Found& found) {
  for (const auto& component : object.RawComponents()) {
    if (Accepts(caster, *component) && !found(component.get())) return false;
  }
  if (!descend) return true;
  for (const Object* child : object.RawChildren()) {
    if (search == Search::ActiveOnly && !child->IsActiveSelf()) continue;
    if (!Visit(*child, caster, descend, search, found)) return false;
  }
  return true;
}

// With seconds 2 and interval 0.5 the action runs after about 2, 2.5 and 3 seconds, and so on
// until the routine is stopped. An interval of 0 or less ends it after the first call. The
// parameters are taken by value because the coroutine outlives the call that starts it.
Routine CallAfter(float seconds, std::function<void()> action, float interval) {
  co_await WaitSeconds(seconds);
  while (true) {
    Guarded("a delayed call", action);
    if (interval <= 0) co_return;
    co_await WaitSeconds(interval);
  }
}

void StopEach(std::vector<RoutineHandle>& routines) {
  // The list is emptied before the first stop, so anything a stop sets off cannot change the
  // vector being walked.
  for (const RoutineHandle& routine : std::exchange(routines, {})) routine.Stop();
}

}  // namespace

Layer::Layer(std::string_view name) {
  std::deque<std::string>& names = Slot<LayerNames>().names;
  // A new name gets the index one past the end: with two names known, the third gets 2 and so the
  // bit value 4. The limit is tested before the name is added, so a refused name is not stored.
  _index = static_cast<int>(std::ranges::find(names, name) - names.begin());
  if (_index >= 64) throw std::length_error("There are too many layers");
  if (_index == std::ssize(names)) names.emplace_back(name);
}

const std::string& Layer::Name() const { return Slot<LayerNames>().names[_index]; }

Tracked* Node::FindFirst(Caster caster, Scope scope, Search search) const {
  Tracked* first = nullptr;
  // Answering false ends the walk at the first match and also ends the climb in the loop below.
  // For Own and Children that loop runs once; for Parents it visits one object at a time, without
  // descending.
  auto found = [&](Tracked* each) { return first = each, false; };
  const Object* object = &OwnObject();
  while (object && Visit(*object, caster, scope == Scope::Children, search, found) && scope == Scope::Parents) {
    object = object->_parent;
  }
  return first;
}

std::vector<Tracked*> Node::FindEvery(Caster caster, Scope scope, Search search) const {
  std::vector<Tracked*> all;
  auto found = [&](Tracked* each) { return all.push_back(each), true; };
  Visit(OwnObject(), caster, scope == Scope::Children, search, found);
  return all;
}

std::vector<Tracked*> FindComponents(Caster caster, Search search, size_t most) {
  std::vector<Tracked*> all;
  // The match is stored before the count is tested, so with `most` 3 the third match ends the walk
  // over all scenes.
  auto found = [&](Tracked* each) { return all.push_back(each), all.size() < most; };
  for (const auto& scene : Slot<ObjectTree>().scenes) {
    for (const Object* root : scene->RawRoots()) {
      if (search == Search::ActiveOnly && !root->IsActiveSelf()) continue;
      if (!Visit(*root, caster, true, search, found)) return all;
    }
  }
  return all;
}

void Node::SetActive(bool active) { Slot<ObjectTree>().SetActive(OwnObject(), active); }
bool Node::IsActiveSelf() const { return OwnObject()._activeSelf; }
bool Node::IsActiveInHierarchy() const { return OwnObject()._activeInHierarchy; }

Ref<Object> Object::Create(std::string name, Ref<Object> parent) {
  ObjectTree& tree = Slot<ObjectTree>();
  // Wake takes a list of objects, hence the array of one. The name is set before Wake, so whatever
  // that sets off already sees it.
  Object* const made[] = {&tree.MakeObject(parent.Get(), *tree.active, true)};
  made[0]->name = std::move(name);
  tree.Wake(made);
  return made[0];
}

Object::~Object() { EndLife(); }

Component* Object::Attach(Component* owned) {
  ObjectTree& tree = Slot<ObjectTree>();
  // Holds the new component while the ones it needs are made, so it is freed if one of them
  // throws. Ownership passes on only at MakeComponent.
  std::unique_ptr<Component> waiting(owned);
  const ComponentRegistry& registry = Slot<ComponentRegistry>();
  if (const ComponentRegistry::Type* type = registry.Find(typeid(*owned))) {
    for (const auto& need : type->needs) {
      // Tested afresh for each need, since attaching one may bring in another: if A needs B and C,
      // and B needs C, then C is already there when its turn comes. The caster decides, so a
      // derived type can satisfy a need.
      const bool present = std::ranges::any_of(_components, [&](const auto& each) { return need.caster(each.get()); });
      if (!present) Attach(registry.Find(*need.type)->make());
    }
  }
  tree.Refresh(tree.MakeComponent(*this, waiting.release()));
  return owned;
}

Ref<Object> Object::Root() { return _parent ? _parent->Root() : this; }

void Object::SetParent(Ref<Object> parent, Keep keep) { Slot<ObjectTree>().SetParent(*this, parent.Get(), keep); }

std::vector<Ref<Object>> Object::Children() const { return {_children.begin(), _children.end()}; }

Ref<Object> Object::Child(int index) const { return index >= 0 && index < ChildCount() ? _children[index] : nullptr; }

// For "a/b/c" the first child named "a" is asked for "b/c". Only that first match is followed,
// even if a later sibling has the same name.
Ref<Object> Object::FindChild(std::string_view path) const {
  const size_t slash = path.find('/');
  for (Object* child : _children) {
    if (child->name == path.substr(0, slash))
      return slash == path.npos ? child : child->FindChild(path.substr(slash + 1));
  }
  return nullptr;
}

// Depth first: everything below a child is searched before its next sibling.
Ref<Object> Object::FindDescendant(std::string_view wanted) const {
  for (Object* child : _children) {
    if (child->name == wanted) return child;
    if (Ref<Object> found = child->FindDescendant(wanted)) return found;
  }
  return nullptr;
}

bool Object::IsWithin(const Object& ancestor) const {
  return this == &ancestor || (_parent && _parent->IsWithin(ancestor));
}

int Object::SiblingIndex() const {
  const std::vector<Object*>& siblings = ObjectTree::SiblingsOf(*this);
  return static_cast<int>(std::ranges::find(siblings, this) - siblings.begin());
}

void Object::SetSiblingIndex(int index) { Slot<ObjectTree>().SetSiblingIndex(*this, index); }

void Object::DestroyChildren() {
  for (const Ref<Object>& child : Children()) {
    // Out of its parent the child would show for the rest of the frame, or even wake up.
    child->hidden = true;
    // The flag is written directly, before the move, because a child kept inactive only by its
    // parent would count as active at the top of the scene.
    if (!child->_activeInHierarchy) child->_activeSelf = false;
    child->SetParent(nullptr);
    Destroy(child);
  }
}

// Only an object at the top holds its scene, so the others must climb to it.
Ref<Scene> Object::GetScene() const { return _parent ? _parent->GetScene() : _scene; }

std::string Object::Path() const { return (_parent ? _parent->Path() : _scene->name) + "/" + name; }

void Object::SetLayerRecursively(Layer newLayer) {
  layer = newLayer;
  for (Object* child : _children) child->SetLayerRecursively(newLayer);
  // Assigning the public layer field directly does not raise this version; going through here
  // does, once for each object reached.
  ++Slot<World>().structureVersion;
}

bool Object::IsShown() const { return !hidden && (!_parent || _parent->IsShown()); }

// The pose stands on the right of the product, so it turns the object about its own axes before
// the base rotation applies.
static Quat PosedRotation(const Object& object) {
  return object.pose.angles == Vec3(0) ? object.rotation : object.rotation * FromEuler(object.pose.angles);
}

Mat4 Object::LocalMatrix() const {
  const Quat turn = PosedRotation(*this);
  Mat4 matrix = turn == kNoRotation ? Mat4(1) : glm::mat4_cast(turn);
  // Scaling the columns of the rotation means that size applies before turning. Scale 2 with
  // stretch 1.5 gives an axis of length 3. LocalToWorld must keep this same order.
  for (int axis = 0; axis < 3; ++axis) matrix[axis] *= scale[axis] * pose.stretch[axis];
  matrix[3] = Vec4(position + pose.offset, 1);
  return matrix;
}

Mat4 Object::WorldMatrix() const { return _parent ? _parent->WorldMatrix() * LocalMatrix() : LocalMatrix(); }

Vec3 Object::WorldPosition() const {
  const Vec3 posed = position + pose.offset;
  return _parent ? _parent->LocalToWorld(posed) : posed;
}

// Takes the pose offset out again, so that WorldPosition gives back the requested point. At the
// top, with offset (0,5,0), asking for (0,12,0) stores (0,7,0).
void Object::SetWorldPosition(Vec3 world) { position = (_parent ? _parent->WorldToLocal(world) : world) - pose.offset; }

Quat Object::WorldRotation() const {
  return _parent ? _parent->WorldRotation() * PosedRotation(*this) : PosedRotation(*this);
}

void Object::SetWorldRotation(Quat world) {
  rotation = _parent ? glm::inverse(_parent->WorldRotation()) * world : world;
  // WorldRotation multiplies the pose in last, so its inverse goes on the right here to cancel it.
  if (pose.angles != Vec3(0)) rotation *= glm::inverse(FromEuler(pose.angles));
}

// Multiplies axis by axis and ignores rotation: under a parent of scale (2,1,1), an unscaled child
// turned by 90 degrees still answers (2,1,1).
Vec3 Object::WorldScale() const { return (_parent ? _parent->WorldScale() * scale : scale) * pose.stretch; }

Vec3 Object::LocalToWorld(Vec3 point) const {
  const Vec3 inParent = position + pose.offset + PosedRotation(*this) * (point * scale * pose.stretch);
  return _parent ? _parent->LocalToWorld(inParent) : inParent;
}

// Undoes LocalToWorld in reverse order, the topmost parent first. An axis of size 0 has no inverse
// and yields 0 instead of a division by zero.
Vec3 Object::WorldToLocal(Vec3 point) const {
  const Vec3 inParent = _parent ? _parent->WorldToLocal(point) : point;
  const Vec3 size = scale * pose.stretch;
  Vec3 local = glm::inverse(PosedRotation(*this)) * (inParent - position - pose.offset);
  for (int axis = 0; axis < 3; ++axis) local[axis] = size[axis] != 0 ? local[axis] / size[axis] : 0;
  return local;
}

void Object::EnsureCreated() {
  // The list is complete before the first creation step runs, so components added by such a step
  // are not visited here.
  for (const Ref<Component>& component : GetComponentsInChildren<Component>(Search::IncludeInactive)) {
    Slot<ObjectTree>().Create(*component);
  }
}

// Each component describes itself anew on each call, so the bound method belongs to that very
// instance. The search goes on after a match: several components may answer one call.
bool Object::CallMethod(std::string_view method, const Json& argument) {
  bool called = false;
  for (const Ref<Component>& component : GetComponents<Component>()) {
    Fields fields(Fields::Wanted::Methods);
    component->Describe(fields);
    if (const Fields::BoundMethod* bound = fields.FindMethod(method)) {
      bound->call(argument);
      called = true;
    }
  }
  return called;
}

Component::Component() = default;

Component::~Component() {
  StopEach(_routines);
  StopEach(_delayedCalls);
}

void Component::Describe(Fields&) {}

void Component::SetEnabled(bool enabled) {
  _enabled = enabled;
  // Before creation only the flag is stored, which lets a builder disable a component ahead of its
  // first step.
  if (_created && IsAlive()) Slot<ObjectTree>().Refresh(*this);
}

RoutineHandle Component::StartRoutine(Routine routine, std::string_view name) {
  const std::string host = TypeName(typeid(*this));
  if (!IsAlive() || _destroyed || !IsActiveInHierarchy()) {
    LogWarning(fmt::format("A routine cannot start on the inactive {}", host));
    return nullptr;
  }
  const std::shared_ptr<RoutineRun> run = Slot<RoutineScheduler>().Add(std::move(routine), name, host);
  std::erase_if(_routines, [](const RoutineHandle& each) { return !each.IsRunning(); });
  // Listed before its first step, so that code in that step can already stop it by name or with
  // StopAllRoutines.
  _routines.emplace_back(run);
  run->Step();
  return RoutineHandle(run);
}

void Component::StopRoutine(std::string_view name) {
  // Walks a copy, since a stop may lead to changes in the list. Every routine of that name is
  // stopped, not just the first.
  for (const RoutineHandle& routine : std::vector(_routines)) {
    if (routine._run->name == name) routine.Stop();
  }
}

void Component::StopAllRoutines() { StopEach(_routines); }

// Unlike StartRoutine this also works on an inactive object. The call goes into its own list, so
// StopAllRoutines leaves it running.
RoutineHandle Component::CallLater(float seconds, std::function<void()> action, float interval) {
  if (!IsAlive()) return nullptr;
  std::erase_if(_delayedCalls, [](const RoutineHandle& each) { return !each.IsRunning(); });
  return _delayedCalls.emplace_back(StartDetached(CallAfter(seconds, std::move(action), interval)));
}

void Component::CancelDelayedCalls() { StopEach(_delayedCalls); }

void Destroy(const Handle& target, float afterSeconds) {
  if (!target.Target()) return;
  if (afterSeconds <= 0) return Slot<ObjectTree>().Doom(target);
  // Detached from any component, so the countdown depends on none. When it ends, Destroy tests the
  // target again.
  StartDetached(CallAfter(afterSeconds, [target] { Destroy(target); }, 0));
}

ComponentRegistry::Type& ComponentRegistry::Type::AsElement() {
  isElement = true;
  return *this;
}

ComponentRegistry::Type& ComponentRegistry::AddType(std::string_view name, const std::type_info& type,
                                                    Component* (*make)(), Caster caster) {
  const std::string fullName = name.empty() ? TypeName(type) : std::string(name);
  Type& added = _byName.GetOrAdd(fullName);
  // Registering the same name with the same maker again is allowed and refreshes the entry; a
  // different maker is refused before anything is overwritten.
  if (added.make && added.make != make) throw std::logic_error("Two component types are named " + fullName);
  added.name = fullName;
  added.make = make;
  added.caster = caster;
  // Points at the entry inside _byName, so that entry must keep its address as more types are
  // added.
  _byType.Add(type, &added);
  return added;
}

}  // namespace engine
