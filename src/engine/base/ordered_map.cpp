/*
 * Keeps each node in a vector for order and in a chain of its hash bucket for lookup. The nodes
 * are owned here, and Append, Erase and Clear must change both structures together.
 */
#include "engine/base/ordered_map.h"

namespace engine {

OrderedNodes::OrderedNodes(OrderedNodes&& other) noexcept
    : _order(std::exchange(other._order, {})), _buckets(std::exchange(other._buckets, {})) {}

OrderedNodes& OrderedNodes::operator=(OrderedNodes&& other) noexcept {
  // The old nodes end up in `taken`, which deletes them on return.
  OrderedNodes taken(std::move(other));
  _order.swap(taken._order);
  _buckets.swap(taken._buckets);
  return *this;
}

OrderedNodes::~OrderedNodes() { Clear(); }

// Integers and pointers hash to themselves, so their bits are spread first.
size_t OrderedNodes::BucketIndex(size_t hash) const {
  // The mask needs a power of two, which Append keeps by starting at 8 and doubling.
  return (hash * 0x9E3779B97F4A7C15u >> 32) & (_buckets.size() - 1);
}

OrderedNodes::Node* OrderedNodes::Bucket(size_t hash) const {
  return _buckets.empty() ? nullptr : _buckets[BucketIndex(hash)];
}

void OrderedNodes::Append(Node* owned, size_t hash) {
  const auto link = [this](Node* node) { node->nextInBucket = std::exchange(_buckets[BucketIndex(node->hash)], node); };
  owned->hash = hash;
  _order.push_back(owned);
  // The ninth node finds 8 buckets, so 16 are made and all nodes, the new one included, are linked
  // afresh.
  if (_order.size() <= _buckets.size()) return link(owned);
  _buckets.assign(std::max<size_t>(8, _buckets.size() * 2), nullptr);
  for (Node* node : _order) link(node);
}

void OrderedNodes::Erase(Node* node) {
  Node** link = &_buckets[BucketIndex(node->hash)];
  while (*link != node) link = &(*link)->nextInBucket;
  *link = node->nextInBucket;
  // Closes the gap in the order, which takes time in proportion to the size.
  _order.erase(std::ranges::find(_order, node));
  delete node;
}

void OrderedNodes::Clear() {
  _buckets.clear();
  for (Node* node : std::exchange(_order, {})) delete node;
}

void OrderedNodes::ThrowMissingKey(std::string_view key) {
  throw std::out_of_range(key.empty() ? "A map lacks a key" : fmt::format("A map lacks the key \"{}\"", key));
}

}  // namespace engine
