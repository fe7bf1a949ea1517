#pragma once
// A linked list whose links are stored in its elements, which are components: adding and removing need no memory, and
// removing needs no search. An element is in one list at most.
#include <span>

#include "engine/scene/Component.h"

namespace Vosk::Core {

template <class T>
class IntrusiveListNode : public engine::Component {
public:
    engine::Ref<T> previous, next;
};

// A loop ends early at a destroyed element: so elements must leave the list when they are disabled.
template <class T>
class IntrusiveList {
public:
    IntrusiveList() = default;
    IntrusiveList(const IntrusiveList&) = delete;

    int Count() const { return size_; }
    T* Head() const { return head_; }
    T* Tail() const { return tail_; }

    void Add(T* item) {
        T* last = head_ ? tail_.Get() : nullptr;  // elements after a destroyed head can't be reached
        if (!last)                                // empty, or the tail was destroyed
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
        bool first = head_.Get() == item, last = tail_.Get() == item;
        if (!first && !last && !before && !after) return false;
        for (Walk* walk = walks_; walk; walk = walk->outer)
            if (walk->next.Get() == item) walk->next = after;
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
        for (Walk* walk = walks_; walk; walk = walk->outer) walk->next = nullptr;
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

    // The action may add and remove any element: those removed before their turn are skipped.
    template <class Action>
    void ForEach(const Action& action) {
        struct Entered {
            explicit Entered(IntrusiveList& list) : list(list), walk{list.head_, list.walks_} { list.walks_ = &walk; }
            ~Entered() { list.walks_ = walk.outer; }
            IntrusiveList& list;
            Walk walk;
        } entered(*this);
        while (T* item = entered.walk.next) {
            entered.walk.next = item->next;
            action(item);
        }
    }

    // For loops that remove no element but the current one.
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
    struct Walk {  // one for each running ForEach
        engine::Ref<T> next;
        Walk* outer;
    };
    engine::Ref<T> head_, tail_;
    Walk* walks_ = nullptr;
    int size_ = 0;
};

}  // namespace Vosk::Core
