/*
 * Runs the game frame by frame and manages which scenes are loaded. RunFrame advances the clock,
 * then calls the phase listeners and the steps of the object tree and the routine scheduler in a
 * fixed order. LoadScene merely queues a request; FinishLoads, called once a frame, hands it to
 * Activate in a later frame. The tree's first scene holds the kept objects, so single loads and
 * FindScene start at index 1.
 */
#include "engine/scene/world.h"

#include "engine/base/log.h"
#include "engine/scene/blueprint.h"
#include "engine/scene/object_builder.h"
#include "engine/scene/object_tree.h"
#include "engine/scene/routine_scheduler.h"

namespace engine {
namespace {

constexpr float kLongestStep = 1.0f / 3;

template <class Predicate>
void Collect(const std::vector<Object*>& objects, Search search, Predicate& matches, std::vector<Ref<Object>>& found) {
  for (Object* object : objects) {
    // Skipping an inactive object skips everything below it, so its own flag is enough here.
    if (search == Search::ActiveOnly && !object->IsActiveSelf()) continue;
    if (matches(*object)) found.emplace_back(object);
    Collect(object->RawChildren(), search, matches, found);
  }
}

template <class Predicate>
std::vector<Ref<Object>> FindObjects(Search search, Predicate matches) {
  std::vector<Ref<Object>> found;
  for (const auto& scene : Slot<ObjectTree>().scenes) Collect(scene->RawRoots(), search, matches, found);
  return found;
}

Ref<Object> FirstOf(const std::vector<Ref<Object>>& objects) { return objects.empty() ? nullptr : objects.front(); }

// The value of first must not exceed the number of scenes, as subspan requires.
std::vector<Scene*> ScenesFrom(size_t first) {
  std::vector<Scene*> scenes;
  for (const auto& scene : std::span(Slot<ObjectTree>().scenes).subspan(first)) scenes.push_back(scene.get());
  return scenes;
}

}  // namespace

// A load, or with no name the unloading of `operation->scene`.
struct World::PendingLoad {
  std::string name;
  LoadMode mode;
  std::shared_ptr<SceneLoad> operation;
  int frame;
};

void AsyncOperation::Finish() {
  done = true;
  progress = 1;
  // The event is emptied before its listeners run, so a second Finish does not call them again.
  std::exchange(completed, nullptr)();
}

// Defined here because the vector of loads needs the complete PendingLoad, which the header only
// declares.
World::World() = default;
World::~World() = default;

void World::AdvanceTime(float seconds) {
  ++time.frame;
  time.unscaledDelta = seconds;
  // A stall of 2 seconds at scale 0.5 gives a delta of about 0.167, while the unscaled times take
  // the full 2.
  time.delta = std::min(seconds, kLongestStep) * time.scale;
  // Moves a fifth of the way to the new delta, so 0.010 followed by 0.020 gives 0.012. The first
  // frame has no earlier value to start from.
  time.smoothDelta = time.frame == 1 ? time.delta : time.smoothDelta + (time.delta - time.smoothDelta) * 0.2f;
  time.now = static_cast<float>(_now += time.delta);
  time.unscaledNow = static_cast<float>(_unscaledNow += seconds);
  time.sinceSceneLoad = static_cast<float>(_now - _sceneLoadedAt);
}

void World::RunFrame(float seconds) {
  ObjectTree& tree = Slot<ObjectTree>();
  RoutineScheduler& routines = Slot<RoutineScheduler>();
  AdvanceTime(seconds);
  On(Phase::Input)();
  On(Phase::Services)();
  FinishLoads();
  On(Phase::Pointer)();
  tree.RunStarts();
  tree.RunUpdates();
  routines.ResumeDue();
  On(Phase::Animation)();
  tree.RunLateUpdates();
  On(Phase::Layout)();
  On(Phase::Draw)();
  routines.ResumeEndOfFrame();
  tree.RunDestruction();
  On(Phase::Commit)();
}

std::shared_ptr<SceneLoad> World::LoadScene(std::string_view name, LoadMode mode) {
  if (!SceneExists(name)) {
    LogError(fmt::format("There is no scene \"{}\"", name));
    return nullptr;
  }
  _loads.push_back({std::string(name), mode, std::make_shared<SceneLoad>(), time.frame});
  return _loads.back().operation;
}

void World::FinishLoads() {
  // A load asked for in frame 10 is due in frame 11 at the earliest, even if another load's
  // activation asked for it.
  while (!_loads.empty() && _loads.front().frame < time.frame) {
    _loads.front().operation->progress = 0.9f;
    // Loads keep their order, so one that may not activate yet holds back those behind it.
    if (!_loads.front().operation->allowActivation) return;
    // Taken out of the queue first, because code run by the activation may call LoadScene and make
    // the vector move its entries.
    const PendingLoad load = std::move(_loads.front());
    _loads.erase(_loads.begin());
    Guarded("loading " + load.name, [&] { Activate(load); });
    load.operation->Finish();
  }
}

void World::Activate(const PendingLoad& load) {
  ObjectTree& tree = Slot<ObjectTree>();
  // Read first, so that a faulty file leaves the old scene standing.
  const Blueprint& blueprint = Slot<Blueprints>().OfScene(load.name);
  // A copy, because a single load destroys the scene that owns the name before the event is
  // raised.
  const std::string previous = tree.active->name;
  if (load.mode == LoadMode::Single) tree.RemoveScenes(ScenesFrom(1));

  Scene& scene = tree.AddScene(load.name);
  load.operation->scene = &scene;
  if (load.mode == LoadMode::Single) {
    tree.RemoveScenes({tree.active});
    _sceneLoadedAt = _now;
    // AdvanceTime has already set this for the current frame, counting from the previous single
    // load.
    time.sinceSceneLoad = 0;
  }
  tree.Wake(BuildObjects(blueprint, nullptr, scene));
  if (load.mode == LoadMode::Single) activeSceneChanged(previous, load.name);
  sceneLoaded(load.operation->scene, load.mode);
}

bool World::SceneExists(std::string_view name) const { return Slot<Blueprints>().HasScene(name); }

bool World::IsLoading() const { return !_loads.empty(); }

Ref<Scene> World::ActiveScene() const { return Slot<ObjectTree>().active; }

Ref<Scene> World::FindScene(std::string_view name) const {
  Ref<Scene> found;
  for (Scene* scene : ScenesFrom(1)) {
    if (scene->name == name) found = scene;
  }
  return found;
}

std::vector<Ref<Scene>> World::Scenes() const {
  const std::vector<Scene*> scenes = ScenesFrom(0);
  return {scenes.begin(), scenes.end()};
}

void World::MergeScenes(Ref<Scene> source, Ref<Scene> destination) {
  if (source == destination) return;
  ObjectTree& tree = Slot<ObjectTree>();
  // Roots returns a copy of the list, so the moves do not disturb the loop.
  for (const Ref<Object>& root : source->Roots()) tree.MoveToScene(*root, *destination);
  tree.RemoveScenes({source.Get()});
}

void World::SetPaused(bool paused) {
  if (_paused == paused) return;
  _paused = paused;
  Slot<ObjectTree>().SendPause(paused);
  pauseChanged(paused);
}

void World::SetFocused(bool focused) {
  if (_focused == focused) return;
  _focused = focused;
  Slot<ObjectTree>().SendFocus(focused);
}

void World::Quit() {
  if (_quitting) return;
  Slot<ObjectTree>().SendQuit();
  _quitting = true;
  quitting();
  Slot<RoutineScheduler>().StopAll();
  Slot<ObjectTree>().RemoveScenes(ScenesFrom(0));
  // Stops again whatever routines were started while the scenes were being removed.
  Slot<RoutineScheduler>().StopAll();
  _loads.clear();
}

void KeepAcrossLoads(Ref<Object> object) {
  ObjectTree& tree = Slot<ObjectTree>();
  if (!object->Parent()) tree.MoveToScene(*object, *tree.scenes.front());
}

Ref<Object> FindObject(std::string_view name, Search search) {
  return FirstOf(FindObjects(search, [name](const Object& object) { return object.name == name; }));
}

Ref<Object> FindWithTag(std::string_view tag, Search search) { return FirstOf(FindAllWithTag(tag, search)); }

std::vector<Ref<Object>> FindAllWithTag(std::string_view tag, Search search) {
  return FindObjects(search, [tag](const Object& object) { return object.tag == tag; });
}

}  // namespace engine
