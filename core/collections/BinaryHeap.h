#pragma once
// A queue whose smallest element comes first. Elements may also be changed, put in and taken out at any position of the
// heap; the order is then restored by the next Push, Pop or Peek.
#include <algorithm>
#include <functional>
#include <vector>

namespace Vosk::Core {

template <class T, class Less = std::less<T>>
class BinaryHeap {
public:
    explicit BinaryHeap(int capacity = 1, Less less = {}) : later_{std::move(less)} { array_.reserve(capacity); }

    int Count() const { return static_cast<int>(array_.size()); }
    const T& operator[](int position) const { return array_[position]; }  // the heap's own order, not a sorted one
    void SetItem(int position, T value) {
        array_[position] = std::move(value);
        forceHeapify_ = true;
    }
    void Insert(T element, int position) {
        array_.insert(array_.begin() + position, std::move(element));
        forceHeapify_ = true;
    }
    void RemoveAt(int position) {
        std::swap(array_[position], array_.back());
        array_.pop_back();
        forceHeapify_ = true;
    }

    void Push(T element) {
        Heapify();
        array_.push_back(std::move(element));
        std::push_heap(array_.begin(), array_.end(), later_);
    }
    T Pop() {  // there must be one
        Heapify();
        std::pop_heap(array_.begin(), array_.end(), later_);
        T smallest = std::move(array_.back());
        array_.pop_back();
        return smallest;
    }
    const T& Peek() {  // there must be one
        Heapify();
        return array_.front();
    }
    void Heapify() {
        if (forceHeapify_) std::make_heap(array_.begin(), array_.end(), later_);
        forceHeapify_ = false;
    }

private:
    struct Later {
        Less less;
        bool operator()(const T& a, const T& b) const { return less(b, a); }
    } later_;
    std::vector<T> array_;
    bool forceHeapify_ = false;
};

}  // namespace Vosk::Core
