#pragma once
// A hash table that can hold several values for one 64-bit key. Every value also has a position from 0 to Count() - 1;
// when it is removed, the last value takes its position. An iterator is valid until the table is changed.
//
//     Hash<Edge>::Iterator it;
//     for (bool found = edges.GetFirst(key, it); found; found = edges.GetNext(it))
//         if (Connects(it.GetValue(), a, b)) …    // check the value: GetNext may reach other keys
#include <cstdint>
#include <utility>
#include <vector>

namespace Vosk::Core {

template <class T>
class Hash {
public:
    class Iterator {
    public:
        uint64_t Key() const { return key_; }
        bool IsValid() const { return index_ != kNullIndex; }
        const T& GetValue() const { return hash_->values_[index_]; }
        void SetValue(T value) { hash_->values_[index_] = std::move(value); }

    private:
        friend class Hash;
        uint64_t key_ = 0;
        int index_ = kNullIndex;
        Hash* hash_ = nullptr;
    };

    int Count() const { return static_cast<int>(elements_.size()); }
    T& operator[](int position) { return values_[position]; }
    const T& operator[](int position) const { return values_[position]; }

    void Add(uint64_t key, T value) {  // also when the key is there already
        if (IsHashFull()) Rehash(hashMap_.size() * 2 + 8);
        elements_.push_back({key});
        values_.push_back(std::move(value));
        Link(Count() - 1);
    }

    void Set(uint64_t key, T value) {  // replaces the key's latest value, or adds one
        int found = Find(key);
        if (found == kNullIndex)
            Add(key, std::move(value));
        else
            values_[found] = std::move(value);
    }

    bool Has(uint64_t key) const { return Find(key) != kNullIndex; }

    bool GetFirst(uint64_t key, Iterator& iterator) {
        iterator.key_ = key;
        iterator.index_ = Find(key);
        iterator.hash_ = this;
        return iterator.IsValid();
    }
    bool GetNext(Iterator& iterator) const {  // false at the end, where the iterator stays
        int next = elements_[iterator.index_].next;
        if (next == kNullIndex) return false;
        iterator.index_ = next;
        return true;
    }

    void Remove(Iterator& iterator) {
        RemoveAt(iterator.index_);
        iterator.index_ = kNullIndex;
    }
    void RemoveAll(uint64_t key) {
        for (int found = Find(key); found != kNullIndex; found = Find(key)) RemoveAt(found);
    }

private:
    static constexpr int kNullIndex = -1;
    static constexpr float kMaxLoadFactor = 0.7f;

    struct Element {
        uint64_t key = 0;
        int prev = kNullIndex, next = kNullIndex;  // in the chain of its bucket
    };

    int& Bucket(uint64_t key) { return hashMap_[key % hashMap_.size()]; }
    bool IsHashFull() const {
        return static_cast<float>(hashMap_.size()) * kMaxLoadFactor <= static_cast<float>(Count() + 1);
    }

    int Find(uint64_t key) const {
        int at = hashMap_[key % hashMap_.size()];
        while (at != kNullIndex && elements_[at].key != key) at = elements_[at].next;
        return at;
    }

    void Link(int position) {  // as the first of its chain
        Element& element = elements_[position];
        int& first = Bucket(element.key);
        element.prev = kNullIndex;
        element.next = first;
        if (first != kNullIndex) elements_[first].prev = position;
        first = position;
    }

    void Rehash(size_t newSize) {
        hashMap_.assign(newSize, kNullIndex);
        for (int i = 0; i < Count(); ++i) Link(i);
    }

    // Changes the positions that an element's neighbours in the chain point to.
    void Redirect(const Element& element, int before, int after) {
        (element.prev == kNullIndex ? Bucket(element.key) : elements_[element.prev].next) = after;
        if (element.next != kNullIndex) elements_[element.next].prev = before;
    }

    void RemoveAt(int position) {
        Redirect(elements_[position], elements_[position].prev, elements_[position].next);
        int last = Count() - 1;
        if (position != last) {
            elements_[position] = elements_[last];
            values_[position] = std::move(values_[last]);
            Redirect(elements_[position], position, position);
        }
        elements_.pop_back();
        values_.pop_back();
    }

    std::vector<int> hashMap_{kNullIndex};
    std::vector<Element> elements_;
    std::vector<T> values_;
};

}  // namespace Vosk::Core
