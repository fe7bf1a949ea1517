#pragma once
// A cell of the reward picker: a ball, a skill or an item.
#include "engine/scene/Component.h"

class UIGenericItem : public engine::Component {
public:
    virtual void OnWillDestroy() {}  // its row is about to go: time to let go of what it holds

protected:
    UIGenericItem() = default;
};
