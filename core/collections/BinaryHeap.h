#pragma once
// A queue whose smallest element comes first. Elements may also be changed, put in and taken out at any position of the
// heap; the order is then restored by the next Push, Pop or Peek.
#include <functional>
#include <utility>
#include <vector>

namespace Vosk::Core {

template <class T, class Less = std::less<T>>
class BinaryHeap {
public:
    explicit BinaryHeap(int capacity = 1, Less less = {}) : less_(std::move(less)) { array_.reserve(capacity); }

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
        CascadeUp(Count() - 1);
    }
    T Pop() {  // must not be empty
        Heapify();
        std::swap(array_.front(), array_.back());
        T smallest = std::move(array_.back());
        array_.pop_back();
        CascadeDown();
        return smallest;
    }
    const T& Peek() {  // must not be empty
        Heapify();
        return array_.front();
    }
    void Heapify() {
        if (!forceHeapify_) return;
        for (int i = 1; i < Count(); ++i) CascadeUp(i);
        forceHeapify_ = false;
    }

private:
    // Doesn't swap equal elements.
    void CascadeUp(int child) {
        for (int parent; child > 0; child = parent) {
            parent = (child - 1) / 2;
            if (!less_(array_[child], array_[parent])) return;
            std::swap(array_[child], array_[parent]);
        }
    }
    void CascadeDown() {
        for (int parent = 0, best;; parent = best) {
            best = parent;
            for (int child : {parent * 2 + 1, parent * 2 + 2})
                if (child < Count() && less_(array_[child], array_[best])) best = child;
            if (best == parent) return;
            std::swap(array_[parent], array_[best]);
        }
    }

    std::vector<T> array_;  // the children of the element at i are at 2i + 1 and 2i + 2
    Less less_;
    bool forceHeapify_ = false;
};

}  // namespace Vosk::Core
