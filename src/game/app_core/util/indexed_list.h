#pragma once

#include "engine/base/ordered_map.h"

namespace game {

// A list whose items are also found by a text key. Items are shared pointers or other cheap values.
template <class T>
class IndexedList {
 public:
  // Throws if the key is taken.
  void Add(const std::string& key, T item) {
    if (ContainsKey(key)) throw std::invalid_argument("Item with the same key has already been added. Key: " + key);
    Set(key, std::move(item));
  }

  // Appends the item, or puts it in the place of the key's old one.
  void Set(const std::string& key, T item) {
    if (const T* old = _dictionary.Find(key)) {
      _list[IndexOf(*old)] = item;
    } else {
      _list.push_back(item);
    }
    _dictionary.Set(key, std::move(item));
  }

  // The key of the replaced item passes to the new one.
  void SetAt(int position, T item) {
    _dictionary.Set(*KeyOf(_list.at(position)), item);
    _list[position] = std::move(item);
  }

  bool Remove(const std::string& key) {
    const T* item = _dictionary.Find(key);
    if (!item) return false;
    _list.erase(_list.begin() + IndexOf(*item));
    return _dictionary.Remove(key);
  }

  // Answers the key that the item had. An item under the empty key stays.
  std::optional<std::string> RemoveItem(const T& item) {
    const std::optional<std::string> key = KeyOf(item);
    if (!key || key->empty()) return std::nullopt;
    Remove(*key);
    return key;
  }

  void Clear() {
    _list.clear();
    _dictionary.Clear();
  }

  // The first match, or a default T.
  template <class Predicate>
  T Find(Predicate match) const {
    const auto found = std::find_if(_list.begin(), _list.end(), match);
    return found == _list.end() ? T() : *found;
  }

  // -1 if the item is not there.
  int IndexOf(const T& item) const {
    const auto found = std::find(_list.begin(), _list.end(), item);
    return found == _list.end() ? -1 : static_cast<int>(found - _list.begin());
  }

  bool ContainsKey(std::string_view key) const { return _dictionary.Contains(key); }
  bool TryGetValue(std::string_view key, T& item) const {
    item = _dictionary.Get(key);
    return ContainsKey(key);
  }
  T TryGetValueWithDefaultReturn(std::string_view key, T defaultReturn = T()) const {
    return _dictionary.Get(key, std::move(defaultReturn));
  }

  // Both throw if there is no such item.
  const T& operator[](std::string_view key) const { return _dictionary.At(key); }
  const T& operator[](int position) const { return _list.at(position); }

  // `less(a, b)` tells whether a comes before b.
  template <class Less>
  void Sort(Less less) {
    std::stable_sort(_list.begin(), _list.end(), less);
  }

  int Count() const { return static_cast<int>(_list.size()); }
  // Copy this to walk the list while changing it.
  const std::vector<T>& Items() const { return _list; }
  auto begin() const { return _list.begin(); }
  auto end() const { return _list.end(); }

 private:
  std::optional<std::string> KeyOf(const T& item) const {
    for (const auto& [key, stored] : _dictionary) {
      if (stored == item) return key;
    }
    return std::nullopt;
  }

  std::vector<T> _list;
  engine::OrderedMap<std::string, T> _dictionary;
};

}  // namespace game
