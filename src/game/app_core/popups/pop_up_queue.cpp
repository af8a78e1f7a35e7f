/*
 * Holds models until the owner asks for the next, then hands the one with the lowest priority
 * number to the pop-up manager.
 */
#include "game/app_core/popups/pop_up_queue.h"

#include "game/app_core/popups/pop_up_manager.h"

namespace game {

void PopUpQueue::Add(std::shared_ptr<PopUpModel> model, int priority) {
  _queue.push_back({std::move(model), priority});
}

bool PopUpQueue::Remove(const std::shared_ptr<PopUpModel>& model) {
  const int index = FindIndex([&](const auto& each) { return each == model; });
  if (index >= 0) RemoveAt(index);
  return index >= 0;
}

void PopUpQueue::RemoveAt(int index) {
  if (index < 0 || index >= Count()) throw std::out_of_range("No queued pop-up at that position");
  _queue.erase(_queue.begin() + index);
}

int PopUpQueue::FindIndex(const Predicate& match) const {
  for (int i = 0; i < Count(); ++i) {
    if (match(_queue[i].model)) return i;
  }
  return -1;
}

bool PopUpQueue::ProcessNext(const Action& onComplete) {
  if (_queue.empty()) return false;
  // Equal priorities keep the order they were added in: A with 2, B with 1 and C with 1 come out
  // as B, C, A.
  std::ranges::stable_sort(_queue, {}, &Entry::priority);
  const std::shared_ptr<PopUpModel> model = _queue.front().model;
  RemoveAt(0);
  // Added before showing, because the controller takes its actions from the model.
  model->onForceCloseAction.Add(onComplete);
  PopUps().ShowPopUp(model);
  return true;
}

}  // namespace game
