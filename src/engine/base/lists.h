#pragma once

#include <algorithm>
#include <functional>
#include <iterator>
#include <memory>
#include <vector>

// Short forms of the questions that are asked of lists.
namespace engine {

// Whether an element, or with a projection such as `&Record::id` its member, equals the value.
template <class Range, class Value, class Projection = std::identity>
bool Holds(const Range& values, const Value& value, Projection projection = {}) {
  for (const auto& each : values) {
    if (std::invoke(projection, each) == value) return true;
  }
  return false;
}

// The element, or the fallback if the index is out of range.
template <class T>
T ItemOr(const std::vector<T>& values, std::ptrdiff_t index, std::type_identity_t<T> fallback = {}) {
  return index >= 0 && index < std::ssize(values) ? values[index] : fallback;
}

// The first record whose member has the value, or null.
template <class Record, class Member, class Value>
std::shared_ptr<Record> FindBy(const std::vector<std::shared_ptr<Record>>& records, Member member, const Value& value) {
  for (const auto& record : records) {
    if ((*record).*member == value) return record;
  }
  return nullptr;
}

template <class T, class Test>
std::vector<T> Where(std::vector<T> values, Test test) {
  std::erase_if(values, std::not_fn(test));
  return values;
}

template <class Range, class Test>
int CountIf(const Range& values, Test test) {
  return static_cast<int>(std::count_if(values.begin(), values.end(), std::ref(test)));
}

// A copy, last first, that stays whole while the list changes.
template <class T>
std::vector<T> Reversed(const std::vector<T>& values) {
  return {values.rbegin(), values.rend()};
}

}  // namespace engine
