#pragma once

#include "game/app_core/popups/pop_up_model.h"

namespace game {

// Pop-ups waiting to be shown, lowest priority number first. The owner asks for each in turn.
class PopUpQueue {
 public:
  using Predicate = std::function<bool(const std::shared_ptr<PopUpModel>&)>;

  int Count() const { return static_cast<int>(_queue.size()); }
  void Add(std::shared_ptr<PopUpModel> model, int priority);
  bool Remove(const std::shared_ptr<PopUpModel>& model);
  void RemoveAt(int index);
  bool Exists(const Predicate& match) const { return FindIndex(match) >= 0; }
  // -1 if nothing matches.
  int FindIndex(const Predicate& match) const;
  // Shows the next pop-up, if there is one; `onComplete` runs when it is asked to close.
  bool ProcessNext(const Action& onComplete = {});

 private:
  struct Entry {
    std::shared_ptr<PopUpModel> model;
    int priority;
  };
  std::vector<Entry> _queue;
};

}  // namespace game
