#pragma once
// A map that keeps the order in which its keys were first set. Functions named as in the standard containers do the
// same as there, but references to values are valid only until the next insertion or removal.
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <utility>
#include <vector>

namespace engine {

template <class K, class V>
class OrderedMap {
public:
    using Entry = std::pair<K, V>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries) {
        for (const Entry& entry : entries) Set(entry.first, entry.second);
    }

    // The value of the key, or nullptr. A std::string key is also found by a string_view or a literal.
    template <class Key>
    const V* Find(const Key& key) const {
        size_t place = PlaceOf(key);
        return IsAt(place, key) ? &entries_[sorted_[place]].second : nullptr;
    }
    template <class Key>
    V* Find(const Key& key) {
        return const_cast<V*>(std::as_const(*this).Find(key));
    }
    template <class Key>
    bool contains(const Key& key) const {
        return Find(key) != nullptr;
    }

    // A key that is already there keeps its place in the order.
    V& Set(K key, V value) { return (*this)[std::move(key)] = std::move(value); }
    V& operator[](K key) {
        size_t place = PlaceOf(key);
        if (!IsAt(place, key)) {
            sorted_.insert(sorted_.begin() + place, static_cast<uint32_t>(entries_.size()));
            entries_.emplace_back(std::move(key), V());
        }
        return entries_[sorted_[place]].second;
    }

    template <class Key>
    bool erase(const Key& key) {
        size_t place = PlaceOf(key);
        if (!IsAt(place, key)) return false;
        uint32_t position = sorted_[place];
        sorted_.erase(sorted_.begin() + place);
        for (uint32_t& other : sorted_) other -= other > position;
        entries_.erase(entries_.begin() + position);
        return true;
    }
    void clear() { entries_.clear(), sorted_.clear(); }
    void reserve(size_t count) { entries_.reserve(count), sorted_.reserve(count); }

    size_t size() const { return entries_.size(); }
    bool empty() const { return entries_.empty(); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }
    auto begin() { return entries_.begin(); }  // change values only, never keys
    auto end() { return entries_.end(); }
    const Entry& At(size_t position) const { return entries_[position]; }
    bool operator==(const OrderedMap& other) const { return entries_ == other.entries_; }

private:
    // Where in `sorted_` the key is, or would be.
    template <class Key>
    size_t PlaceOf(const Key& key) const {
        size_t from = 0, below = sorted_.size();
        while (from < below) {
            size_t middle = (from + below) / 2;
            if (entries_[sorted_[middle]].first < key)
                from = middle + 1;
            else
                below = middle;
        }
        return from;
    }
    template <class Key>
    bool IsAt(size_t place, const Key& key) const {
        return place < sorted_.size() && !(key < entries_[sorted_[place]].first);
    }

    std::vector<Entry> entries_;
    std::vector<uint32_t> sorted_;  // positions in `entries_`, by key
};

}  // namespace engine
