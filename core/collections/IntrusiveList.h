#pragma once
// A list whose links lie in its elements, which are components: adding and removing need no memory, and an element is
// found in its list at once. An element is in one list at most.
#include <span>

#include "engine/scene/Component.h"

namespace Vosk::Core {

template <class T>
class IntrusiveListNode : public engine::Component {
public:
    engine::Ref<T> previous, next;
};

// A destroyed element reads as none, so a walk ends there: elements leave their list when they are disabled.
template <class T>
class IntrusiveList {
public:
    int Count() const { return size_; }
    T* Head() const { return head_; }
    T* Tail() const { return tail_; }

    void Add(T* item) {
        T* last = tail_;
        if (!last)  // empty, or the tail was destroyed
            for (T* other : *this) last = other;
        if (last)
            last->next = item;
        else
            head_ = item;
        item->previous = last;
        item->next = nullptr;
        tail_ = item;
        ++size_;
    }

    bool Remove(T* item) {  // false when it is in no list
        T* before = item->previous;
        T* after = item->next;
        bool first = item == head_, last = item == tail_;
        if (!first && !last && !before && !after) return false;
        if (first)
            head_ = after;
        else if (before)
            before->next = after;
        if (last)
            tail_ = before;
        else if (after)
            after->previous = before;
        item->previous = item->next = nullptr;
        --size_;
        return true;
    }

    void Clear() {
        for (T* item : *this) item->previous = item->next = nullptr;
        head_ = tail_ = nullptr;
        size_ = 0;
    }

    bool Contains(const T* wanted) const {
        for (T* item : *this)
            if (item == wanted) return true;
        return false;
    }

    void CopyTo(std::span<T*> array, int position) const {
        for (T* item : *this) array[position++] = item;
    }

    template <class Action>
    void ForEach(const Action& action) const {
        for (T* item : *this) action(item);
    }

    // Takes the next link before the element is used, so that the element may leave the list meanwhile.
    class Enumerator {
    public:
        explicit Enumerator(T* node) : node_(node), next_(node ? node->next : nullptr) {}
        T* operator*() const { return node_; }
        Enumerator& operator++() { return *this = Enumerator(next_); }
        bool operator!=(const Enumerator& other) const { return node_ != other.node_; }

    private:
        T* node_;
        engine::Ref<T> next_;
    };
    Enumerator begin() const { return Enumerator(head_); }
    Enumerator end() const { return Enumerator(nullptr); }

private:
    engine::Ref<T> head_, tail_;
    int size_ = 0;
};

}  // namespace Vosk::Core
