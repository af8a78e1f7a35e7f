#include "game/content_data/store/screen_check.h"

#include "engine/base/text.h"
#include "engine/scene/blueprint.h"
#include "engine/ui/widget.h"
#include "game/app_core/popups/pop_up_controller.h"
#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/app_core/scenes/scene_model.h"

namespace game {
namespace {

template <class T>
bool IsA(const Blueprint::ComponentPlan& plan) {
  return dynamic_cast<const T*>(Slot<Blueprints>().SampleOf(*plan.type).component.get());
}

// Closing a screen or a pop-up takes away its controller's object, and nothing beside that.
template <class Controller>
void CheckThatNothingStays(ContentCheck& check, const std::string& scene) {
  std::vector<int> roots;  // Of each object.
  std::set<int> controlled;
  std::map<int, std::string> seen;  // Where a root first shows something.
  for (const Blueprint::ObjectPlan& object : Slot<Blueprints>().OfScene(scene).objects) {
    roots.push_back(object.parent < 0 ? static_cast<int>(roots.size()) : roots[object.parent]);
    for (const Blueprint::ComponentPlan& component : object.components) {
      if (IsA<Controller>(component)) controlled.insert(roots.back());
      if (IsA<Widget>(component)) seen.emplace(roots.back(), component.where);
    }
  }
  for (const auto& [root, where] : seen) {
    if (!controlled.empty() && !controlled.contains(root))
      check.Report(where, fmt::format("it lies beside {}, and would stay when that closes", scene));
  }
}

// Each value of the two indexes is opened as the scene of its name.
template <class Controller, class Index>
void CheckScenesOf(ContentCheck& check, std::initializer_list<Index> neverOpened) {
  for (const Index index : EnumValues<Index>()) {
    if (index == Index::Max || Holds(neverOpened, index)) continue;
    if (!Slot<Blueprints>().HasScene(EnumName(index))) {
      check.Report(EnumTableOf(index).typeName, fmt::format("no scene \"{}\"", index));
      continue;
    }
    try {
      CheckThatNothingStays<Controller>(check, EnumName(index));
    } catch (const FormatError&) {
      // The scene itself is reported with all others.
    }
  }
}

// The names by which lessons and highlights find their targets while the game runs.
class TargetCheck {
 public:
  TargetCheck(const KnownIds& ids, ContentCheck& check) : _ids(ids), _check(check) {
    Blueprints& files = Slot<Blueprints>();
    for (const auto& [name, path] : files.scenePaths) Read([&]() -> auto& { return files.OfScene(name); });
    for (const auto& [name, path] : files.templatePaths) Read([&]() -> auto& { return files.OfTemplate(name); });
  }

  void Run(const std::vector<CheckedRow>& rows) {
    for (const auto& [where, names] : _pointers) {
      for (const std::string& name : names) {
        const std::vector<std::string> path = Split(name, '/');
        if (!std::ranges::all_of(path, [this](const std::string& part) { return Exists(part); }))
          _check.Report(where, fmt::format("nothing that it could point at has the name \"{}\"", name));
      }
    }
    for (const CheckedRow& row : rows) {
      if (row.type != "MissionsHighlightDataEntry") continue;
      for (const std::string& id : ValuesOf(row.fields["highlightsequence"])) {
        if (!NamesNothing(id) && !_highlights.contains(id))
          _check.Report(row.where, fmt::format("highlightsequence names the missing highlight \"{}\"", id));
      }
    }
  }

 private:
  void Read(const std::function<const Blueprint&()>& blueprint) {
    try {
      for (const Blueprint::ObjectPlan& object : blueprint().objects) {
        _names.insert(object.name);
        for (const Blueprint::ComponentPlan& component : object.components) {
          const std::string& type = component.type->name;
          if (type == "VodOdoPointer") {
            _pointers.emplace_back(component.places["_names"].Text(),
                                   Split(component.values["_names"].Text(), ' ', SplitOptions::RemoveEmpty));
          }
          if (type == "ButtonHighlightController") _highlights.insert(component.values["_highlightID"].Text());
        }
      }
    } catch (const FormatError&) {
      // The file itself is reported with all others.
    }
  }

  // What is made for a row is named by its id, perhaps after a word.
  bool Exists(const std::string& name) const {
    const auto endsName = [&](const std::string& id) { return name.ends_with(id); };
    return _names.contains(name) || std::ranges::any_of(kKindsInNames, [&](const char* kind) {
             return std::ranges::any_of(_ids.Get(kind), endsName);
           });
  }

  static constexpr const char* kKindsInNames[] = {"mission", "node", "topic", "item", "bundle"};

  const KnownIds& _ids;
  ContentCheck& _check;
  std::set<std::string> _names, _highlights;
  std::vector<std::pair<std::string, std::vector<std::string>>> _pointers;
};

}  // namespace

void CheckScreens(const std::vector<CheckedRow>& rows, const KnownIds& ids, ContentCheck& check) {
  CheckScenesOf<SceneController>(check, {SceneIndexEnum::EpisodeTitleScene, SceneIndexEnum::WelcomeOffer});
  CheckScenesOf<PopUpController>(check, {PopUpSceneIndex::EndPointRetryPopUp});
  TargetCheck(ids, check).Run(rows);
}

}  // namespace game
