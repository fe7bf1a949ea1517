#pragma once
// A cell of the reward picker: a ball, a skill or an item.
#include <string>

#include "engine/scene/Component.h"

class UIGenericItem : public engine::Component {
public:
    virtual void OnWillDestroy() {}  // its row is about to go: time to let go of what it holds

    int itemId = 0;
    // The hub's panel that shows it, and its entry there or -1.
    virtual std::string GetWantedNextPage() const { return ""; }
    virtual int GetWantedNextItem() const { return -1; }

protected:
    UIGenericItem() = default;
};
