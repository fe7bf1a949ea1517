#pragma once
// Features that a build can go without.
#include "engine/scene/PerRun.h"

class GameFeatureFlags {
public:
    static inline engine::PerRun<bool> friendsNavButtonDisabled;
    static inline engine::PerRun<bool> facebookInviteLoginPanelDisabled;

    static bool FriendsNavButtonDisabled() { return *friendsNavButtonDisabled; }
    static bool FacebookInviteLoginPanelDisabled() { return *facebookInviteLoginPanelDisabled; }
};
