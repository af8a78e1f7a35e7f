#pragma once

#include "engine/base/slot.h"
#include "engine/scene/object.h"

namespace engine {

// The objects loaded from one scene file, and those made later beside them.
class Scene : public Tracked {
 public:
  explicit Scene(std::string sceneName) : name(std::move(sceneName)) {}
  std::vector<Ref<Object>> Roots() const { return {_roots.begin(), _roots.end()}; }
  const std::vector<Object*>& RawRoots() const { return _roots; }

  const std::string name;

 private:
  friend class Object;
  friend class ObjectTree;
  std::vector<Object*> _roots;
};

// Work that ends in a later frame. A routine can await a shared pointer to it.
struct AsyncOperation {
  virtual ~AsyncOperation() = default;
  bool IsDone() const { return done; }
  // Marks it done and raises `completed`.
  void Finish();

  bool done = false;
  float progress = 0;
  Event<> completed;
};

struct SceneLoad : AsyncOperation {
  // While false, the load waits at a progress of 0.9.
  bool allowActivation = true;
  // Null if the file was faulty.
  Ref<Scene> scene;
};

enum class LoadMode { Single, Additive };

// The times of the current frame, in seconds.
struct FrameTime {
  float delta = 0;  // Scaled, and at most a third of a second.
  float smoothDelta = 0;
  float unscaledDelta = 0;
  float now = 0;
  float unscaledNow = 0;
  float sinceSceneLoad = 0;
  float scale = 1;
  int frame = 0;
};

// Where the engine's other modules and the application join the frame, in order. Scene loads finish after Services;
// start steps and updates follow Pointer, then routines; late updates follow Animation; end-of-frame waits and
// destruction follow Draw.
enum class Phase { Input, Services, Pointer, Animation, Layout, Draw, Commit };

// The scenes and the frame loop, reached as Slot<World>().
class World {
 public:
  World();
  ~World();

  void RunFrame(float seconds);
  Event<>& On(Phase phase) { return _phases[static_cast<size_t>(phase)]; }

  // Loads in a later frame, in order of asking, and is done once the creation steps have run. A single load first
  // destroys every object that is not kept. Null, with an error logged, if there is no such scene.
  std::shared_ptr<SceneLoad> LoadScene(std::string_view name, LoadMode mode = LoadMode::Single);
  bool SceneExists(std::string_view name) const;
  bool IsLoading() const;
  Ref<Scene> ActiveScene() const;
  // The last loaded scene of this name.
  Ref<Scene> FindScene(std::string_view name) const;
  // The kept objects' scene first, then the others in order of loading.
  std::vector<Ref<Scene>> Scenes() const;
  // Moves the objects of one scene into another and drops the emptied one.
  void MergeScenes(Ref<Scene> source, Ref<Scene> destination);

  void SetPaused(bool paused);
  void SetFocused(bool focused);
  bool IsPaused() const { return _paused; }
  bool IsFocused() const { return _focused; }
  // Asks the application to end after this frame.
  void RequestQuit() { _quitRequested = true; }
  bool IsQuitRequested() const { return _quitRequested; }
  // Sends the quit notice, then `quitting`, then destroys every object.
  void Quit();
  bool IsQuitting() const { return _quitting; }

  FrameTime time;
  // Rises whenever an object or a component is made, destroyed, moved in the tree, or switched on or off.
  uint64_t structureVersion = 0;
  Event<Ref<Scene>, LoadMode> sceneLoaded;
  // After a single load, with the names of the scene before and the scene now.
  Event<const std::string&, const std::string&> activeSceneChanged;
  // After the components have had the notice.
  Event<bool> pauseChanged;
  Event<> quitting;

 private:
  struct PendingLoad;
  void AdvanceTime(float seconds);
  void FinishLoads();
  void Activate(const PendingLoad& load);

  std::array<Event<>, 7> _phases;
  std::vector<PendingLoad> _loads;
  double _now = 0;
  double _unscaledNow = 0;
  double _sceneLoadedAt = 0;
  bool _paused = false;
  bool _focused = true;
  bool _quitRequested = false;
  bool _quitting = false;
};

inline const FrameTime& Time() { return Slot<World>().time; }

// Lets an object at the top of a scene survive single loads. Below another object it stays where it is.
void KeepAcrossLoads(Ref<Object> object);

std::vector<Tracked*> FindComponents(Caster caster, Search search, size_t most);

// The first T of any loaded object.
template <class T>
Ref<T> FindObjectOfType(Search search = Search::ActiveOnly) {
  const std::vector<Tracked*> found = FindComponents(&CastTo<T>, search, 1);
  return found.empty() ? nullptr : Ref<T>::From(found[0]);
}

template <class T>
std::vector<Ref<T>> FindObjectsOfType(Search search = Search::ActiveOnly) {
  return Node::RefsTo<T>(FindComponents(&CastTo<T>, search, std::numeric_limits<size_t>::max()));
}

Ref<Object> FindObject(std::string_view name, Search search = Search::ActiveOnly);
Ref<Object> FindWithTag(std::string_view tag, Search search = Search::ActiveOnly);
std::vector<Ref<Object>> FindAllWithTag(std::string_view tag, Search search = Search::ActiveOnly);

}  // namespace engine
