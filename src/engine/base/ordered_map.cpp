#include "engine/base/ordered_map.h"

namespace engine {

OrderedNodes::OrderedNodes(OrderedNodes&& other) noexcept
    : order_(std::exchange(other.order_, {})), buckets_(std::exchange(other.buckets_, {})) {}

OrderedNodes& OrderedNodes::operator=(OrderedNodes&& other) noexcept {
  OrderedNodes taken(std::move(other));
  order_.swap(taken.order_);
  buckets_.swap(taken.buckets_);
  return *this;
}

OrderedNodes::~OrderedNodes() { Clear(); }

// Integers and pointers hash to themselves, so their bits are spread first.
size_t OrderedNodes::BucketIndex(size_t hash) const {
  return (hash * 0x9E3779B97F4A7C15u >> 32) & (buckets_.size() - 1);
}

OrderedNodes::Node* OrderedNodes::Bucket(size_t hash) const {
  return buckets_.empty() ? nullptr : buckets_[BucketIndex(hash)];
}

void OrderedNodes::Append(Node* owned, size_t hash) {
  const auto link = [this](Node* node) { node->nextInBucket = std::exchange(buckets_[BucketIndex(node->hash)], node); };
  owned->hash = hash;
  order_.push_back(owned);
  if (order_.size() <= buckets_.size()) return link(owned);
  buckets_.assign(std::max<size_t>(8, buckets_.size() * 2), nullptr);
  for (Node* node : order_) link(node);
}

void OrderedNodes::Erase(Node* node) {
  Node** link = &buckets_[BucketIndex(node->hash)];
  while (*link != node) link = &(*link)->nextInBucket;
  *link = node->nextInBucket;
  order_.erase(std::ranges::find(order_, node));
  delete node;
}

void OrderedNodes::Clear() {
  buckets_.clear();
  for (Node* node : std::exchange(order_, {})) delete node;
}

void OrderedNodes::ThrowMissingKey(std::string_view key) {
  throw std::out_of_range(key.empty() ? "A map lacks a key" : fmt::format("A map lacks the key \"{}\"", key));
}

}  // namespace engine
