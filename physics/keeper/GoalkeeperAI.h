#pragma once
// The bot as a keeper. At the player's kick it decides whether it saves, by its skill against the effort of the shot,
// and if not, how it comes to miss.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "match/types.h"

class StateData;

class GoalkeeperAI : public engine::Component {
public:
    AISkillLevel skillLevel = AISkillLevel::very_easy;  // set before the match

    // What a skill level makes of it. Efforts are points for how hard a shot is to hold, up to about 20.
    struct Skill {
        int maxConsecutiveSaves = 0;
        int maxUnEffortGoals = 0;     // after so many, it saves the next shot
        float minEffortRequired = 0;  // that has less than this
        float maxEffortHeCanSave = 100;
        float minEffortToScore = 0;
        int maxLuckySaves = 0;                                              // in a row,
        float luckySaveEffort = 0;                                          // of shots with this much
        float LateGkReactionTimeMin = 0.95f, LateGKReactionTimeMax = 1.3f;  // seconds from the run-up's start
        float tooEarlyChanceOnSlowShot = 90;                                // percent
    };
    Skill skill;
    float baseSaveChance = 0;  // percent
    int currentLuckySaves = 0;

    // It may ask for a shot to be shown again, as happens with an opponent far away. It dives when all were.
    int replaysToShow = 0, replayShowCount = 0;
    int matchReplaysShown = 0, matchMaxReplays = 0;

    bool shouldCatch = false, prepared = false;
    double plungeTime = 0;  // game time

    void InitGoalkeeperAI();
    void PreparePlunge(StateData& data);          // after its keeper was informed of the shot
    void AwaitBall(const StateData& data) const;  // the same for a replay: the decision stands
    bool ShouldPlunge(const StateData& data);
    void EndPlunge(const StateData& /*data*/) { prepared = false; }
    void OnReplay(float offset) { plungeTime += offset; }
    float GetFakeInputLag() const { return 0; }

private:
    struct Mistake {
        bool isEarly = false, isFooled = false;  // by the curve
        bool side = false, height = false;       // that are wrong
    };
    float SaveChance(const StateData& data, float effort) const;
    bool IsOutOfLuck(const ShotData& shot, float effort);
    Mistake DrawMistake(const StateData& data);
    void FallForTrick(const StateData& data, Mistake& mistake);
    engine::Vector3 Miss(const StateData& data);
    double LateTime(double ballETA) const;
    void DrawReplays();
};
