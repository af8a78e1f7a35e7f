#pragma once

#include "engine/base/log.h"

namespace game {

// A stack whose items can also be searched and reached by position; position 0 is the bottom.
template <class T>
class IndexedStack {
 public:
  void Push(T item) { _list.push_back(std::move(item)); }

  T Pop() {
    if (_list.empty()) {
      engine::LogError("Collection has 0 elements. Unable to retrieve and remove the last one");
      return T();
    }
    T top = std::move(_list.back());
    _list.pop_back();
    return top;
  }

  T Peek() const {
    if (!_list.empty()) return _list.back();
    engine::LogError("Collection has 0 elements. Unable to retrieve last one");
    return T();
  }

  // Removes the lowest equal item.
  bool Remove(const T& item) {
    const auto found = std::find(_list.begin(), _list.end(), item);
    if (found == _list.end()) return false;
    _list.erase(found);
    return true;
  }

  // The lowest match, or a default T.
  template <class Predicate>
  T Find(Predicate match) const {
    const auto found = std::find_if(_list.begin(), _list.end(), match);
    return found == _list.end() ? T() : *found;
  }

  int Count() const { return static_cast<int>(_list.size()); }
  T& operator[](int position) { return _list.at(position); }
  const T& operator[](int position) const { return _list.at(position); }
  auto begin() const { return _list.begin(); }
  auto end() const { return _list.end(); }

 private:
  std::vector<T> _list;
};

}  // namespace game
