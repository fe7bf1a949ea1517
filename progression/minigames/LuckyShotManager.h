#pragma once
// The lucky shot: one kick at a target, now and then for free.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class LuckyShotManager : public engine::Component {
public:
    static inline engine::PerRun<int> LS_UNLOCK_LEVEL{3};  // of the player

    static LuckyShotManager* Instance();  // or none
    void OnLuckyShotPurchaseSuccessful();
    static inline engine::PerRun<bool> MainMoreComplexFlow{true};  // the extra button offers free plays
    static inline engine::PerRun<bool> ChallengeOnGoing;
    bool FreeShotAvailable() const;
    float GetRemainingTime() const;  // seconds until the next free shot
    void Setup();
    void QuitLuckyShot(bool goToMenu, bool keepGameplay);
};
