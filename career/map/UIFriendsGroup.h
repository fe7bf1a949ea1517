#pragma once
// The friends who stand on one stage of the map.
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "protocol/friend_progress.h"

class UIFriendsGroup : public engine::Component {
public:
    static inline engine::PerRun<int> currentOpened{-1};  // the stage whose group is open
    static inline engine::PerRun<bool> willClose;         // when the finger lifts

    // The side on which it makes room for the player: 1 left, -1 right, 0 by its place on the screen, 2 as before.
    void Setup(const std::vector<vazizo::friend_progress>& friends, int id, int outsideLeft);
    void MoveOutside(bool value);
    void ForceCollapse();
    void CollapseImediate();
};
