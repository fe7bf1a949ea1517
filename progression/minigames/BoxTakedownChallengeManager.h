#pragma once
// The mini-game in which stacks of boxes are shot down.
#include "engine/scene/Component.h"

struct MiniGameData;

class BoxTakedownChallengeManager : public engine::Component {
public:
    static BoxTakedownChallengeManager* Instance();  // or none
    static BoxTakedownChallengeManager* Running() {
        BoxTakedownChallengeManager* manager = Instance();
        return manager && manager->challengeOngoing ? manager : nullptr;
    }

    bool challengeOngoing = false;

    void Configure(const MiniGameData& gameData);
    void StartChallenge();
    void EndChallenge();
    void CheckSpawnCondition();  // before each shot: new boxes, when they are needed

    // Told by the ball.
    void OnShotStart();
    void OnShotMiss();
    void OnTryAgain();  // the player has paid for another chance
};
