#include <gtest/gtest.h>

#include "core/events/ListenerList.h"

namespace {

struct Listener {
    explicit Listener(char name, int priority = 0) : name(name), priority(priority) {}
    virtual ~Listener() = default;
    int GetPriority() const { return priority; }
    void OnChange(ListenerList<Listener>* list, std::string* told) {
        *told += name;
        if (priority == 0) list->Remove(this);
        if (follower) list->Add(follower);
    }
    char name;
    int priority;
    Listener* follower = nullptr;
};

}  // namespace

TEST(ListenerList, TellsAllByPriorityWhileSomeComeAndLeave) {
    Listener last('d', 100), first('a'), second('b'), third('c', 1), late('e', 100);
    second.follower = &late;
    ListenerList<Listener> list;
    for (Listener* listener : {&last, &third, &first, &second, &first}) list.Add(listener);
    std::string told;
    for (int i = 0; i < 2; ++i) list.Tell(&Listener::OnChange, &list, &told);
    EXPECT_EQ(told, "abcdecde");
}
