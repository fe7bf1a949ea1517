#pragma once
// The lucky shot: one kick at a target, now and then for free.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class LuckyShotManager : public engine::Component {
public:
    static inline engine::PerRun<int> LS_UNLOCK_LEVEL{3};  // of the player

    static LuckyShotManager* Instance();  // or none
    void OnLuckyShotPurchaseSuccessful();
};
