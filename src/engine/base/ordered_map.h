/*
 * Provides a hash map that is walked in insertion order. The typed OrderedMap wraps each key and
 * value in a node and does the hashing and key comparison, while the untyped OrderedNodes owns the
 * nodes, orders them and chains them into buckets. Lookups go through FindNode; insertions check
 * for the key first and then go through Append. Because nodes are allocated one by one, growing
 * the vectors moves only pointers and never an entry.
 */
#pragma once

namespace engine {

// The untyped half of OrderedMap: nodes in insertion order with a hash index over them.
class OrderedNodes {
 public:
  struct Node {
    // Virtual because OrderedNodes deletes typed nodes, with their keys and values, through this
    // base.
    virtual ~Node() = default;
    size_t hash = 0;
    Node* nextInBucket = nullptr;
  };

  OrderedNodes() = default;
  OrderedNodes(OrderedNodes&& other) noexcept;
  OrderedNodes& operator=(OrderedNodes&& other) noexcept;
  ~OrderedNodes();

  // The head of a chain that may also hold nodes with other hashes, so the caller must compare;
  // null if there is none.
  Node* Bucket(size_t hash) const;
  Node* At(size_t index) const { return _order[index]; }
  size_t Size() const { return _order.size(); }
  void Append(Node* owned, size_t hash);
  // The node must belong to this map: the search along its chain has no other end.
  void Erase(Node* node);
  void Clear();
  [[noreturn]] static void ThrowMissingKey(std::string_view key);

 private:
  size_t BucketIndex(size_t hash) const;

  std::vector<Node*> _order;
  std::vector<Node*> _buckets;
};

// A map that enumerates in insertion order. Reading never inserts, a replaced value keeps its place, and an entry
// keeps its address until it is removed.
template <class Key, class Value>
class OrderedMap {
 public:
  using Entry = std::pair<const Key, Value>;
  using value_type = Entry;
  using KeyView = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, const Key&>;

  OrderedMap() = default;
  // With a repeated key the last value wins, in the place of the first.
  OrderedMap(std::initializer_list<Entry> entries) {
    for (const Entry& entry : entries) Set(entry.first, entry.second);
  }
  OrderedMap(const OrderedMap& other) {
    // Makes new nodes, so the copy shares no entry with the original.
    for (const Entry& entry : other) Set(entry.first, entry.second);
  }
  OrderedMap(OrderedMap&&) noexcept = default;
  OrderedMap& operator=(const OrderedMap& other) { return *this = OrderedMap(other); }
  OrderedMap& operator=(OrderedMap&&) noexcept = default;

  // The value, or null.
  Value* Find(KeyView key) {
    Node* node = FindNode(key);
    return node ? &node->entry.second : nullptr;
  }
  const Value* Find(KeyView key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  bool Contains(KeyView key) const { return FindNode(key) != nullptr; }
  // A copy of the value, or the fallback.
  Value Get(KeyView key, Value fallback = Value()) const {
    const Value* found = Find(key);
    return found ? *found : fallback;
  }
  // The value; throws if the key is missing.
  Value& At(KeyView key) {
    if (Value* found = Find(key)) return *found;
    // Only a string key can be quoted in the message; other types get the general text. Neither
    // call returns, so no value is needed after them.
    if constexpr (std::is_same_v<Key, std::string>) OrderedNodes::ThrowMissingKey(key);
    OrderedNodes::ThrowMissingKey("");
  }
  const Value& At(KeyView key) const { return const_cast<OrderedMap*>(this)->At(key); }

  // Inserts or replaces.
  Value& Set(KeyView key, Value value) {
    if (Value* found = Find(key)) return *found = std::move(value);
    return Append(key, std::move(value));
  }
  // Inserts unless the key is there; answers whether it did.
  bool Add(KeyView key, Value value) {
    if (Contains(key)) return false;
    Append(key, std::move(value));
    return true;
  }
  Value& GetOrAdd(KeyView key) {
    Value* found = Find(key);
    return found ? *found : Append(key, Value());
  }
  bool Remove(KeyView key) {
    Node* node = FindNode(key);
    if (node) _nodes.Erase(node);
    return node != nullptr;
  }
  // Removes the entries for which `predicate(key, value)` holds.
  template <class Predicate>
  void RemoveIf(Predicate predicate) {
    // Goes from last to first, because erasing an entry shifts only those after it, which have
    // been tested already. The predicate must not change the map, since the index is used again
    // after it answers.
    for (size_t i = size(); i-- > 0;) {
      if (predicate(EntryAt(i).first, EntryAt(i).second)) _nodes.Erase(_nodes.At(i));
    }
  }
  void Clear() { _nodes.Clear(); }

  // Copies, safe to walk while the map changes.
  std::vector<Key> Keys() const {
    std::vector<Key> keys;
    for (const Entry& entry : *this) keys.push_back(entry.first);
    return keys;
  }
  std::vector<Value> Values() const {
    std::vector<Value> values;
    for (const Entry& entry : *this) values.push_back(entry.second);
    return values;
  }

  template <class E>
  struct Iterator {
    using iterator_category = std::forward_iterator_tag;
    using value_type = Entry;
    using difference_type = std::ptrdiff_t;
    using pointer = E*;
    using reference = E&;

    // Looks the entry up by index each time, so a walk survives the vector growing.
    E& operator*() const { return map->EntryAt(index); }
    E* operator->() const { return &**this; }
    Iterator& operator++() {
      ++index;
      return *this;
    }
    Iterator operator++(int) { return {map, index++}; }
    bool operator==(const Iterator& other) const {
      // Lets a walk end when the map shrinks under it: with 5 entries the end is 5, and after one
      // removal index 4 already counts as equal to it. Entries added during a range-for are not
      // visited, as its end stays at the old size.
      return index == other.index || (index >= map->size() && other.index >= map->size());
    }

    const OrderedMap* map = nullptr;
    size_t index = 0;
  };
  Iterator<Entry> begin() { return {this, 0}; }
  Iterator<Entry> end() { return {this, size()}; }
  Iterator<const Entry> begin() const { return {this, 0}; }
  Iterator<const Entry> end() const { return {this, size()}; }
  size_t size() const { return _nodes.Size(); }
  bool empty() const { return size() == 0; }

 private:
  struct Node final : OrderedNodes::Node {
    Node(KeyView key, Value&& value) : entry(Key(key), std::move(value)) {}
    Entry entry;
  };

  static size_t HashOf(KeyView key) {
    // A key type with its own Hash() uses that; any other needs a std::hash.
    if constexpr (requires { key.Hash(); }) {
      return key.Hash();
    } else {
      return std::hash<std::remove_cvref_t<KeyView>>()(key);
    }
  }
  Node* FindNode(KeyView key) const {
    const size_t hash = HashOf(key);
    for (auto* node = _nodes.Bucket(hash); node; node = node->nextInBucket) {
      // Comparing the stored hashes first spares most key comparisons within a shared bucket.
      if (node->hash == hash && static_cast<Node*>(node)->entry.first == key) return static_cast<Node*>(node);
    }
    return nullptr;
  }
  // The caller must have made sure that the key is absent; nothing here looks for a duplicate.
  Value& Append(KeyView key, Value&& value) {
    auto* node = new Node(key, std::move(value));
    _nodes.Append(node, HashOf(node->entry.first));
    return node->entry.second;
  }
  Entry& EntryAt(size_t index) const { return static_cast<Node*>(_nodes.At(index))->entry; }

  OrderedNodes _nodes;
};

}  // namespace engine
