#pragma once
// The bot as a keeper. At the player's kick it decides whether it will save, by its skill and the effort that the shot
// needs; and if not, how it will miss.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "match/types.h"

class StateData;

class GoalkeeperAI : public engine::Component {
public:
    AISkillLevel skillLevel = AISkillLevel::very_easy;  // set before the match

    // The values of a skill level. The effort of a shot is how hard it is to save, in points up to about 20.
    struct Skill {
        int maxConsecutiveSaves = 0;
        int maxUnEffortGoals = 0;     // after this many goals from easy shots, it saves the next easy one
        float minEffortRequired = 0;  // shots with less effort than this are easy
        float maxEffortHeCanSave = 100;
        float minEffortToScore = 0;
        int maxLuckySaves = 0;      // after this many lucky saves, it must let one in
        float luckySaveEffort = 0;  // saves of shots with this effort or more are lucky
        float LateGkReactionTimeMin = 0.95f, LateGKReactionTimeMax = 1.3f;  // seconds from the run-up's start
        float tooEarlyChanceOnSlowShot = 90;                                // percent
    };
    Skill skill;
    float baseSaveChance = 0;  // percent
    int currentLuckySaves = 0;

    // The bot can have a shot replayed, as happens with a remote keeper. It dives after the last replay.
    int replaysToShow = 0, replayShowCount = 0;
    int matchReplaysShown = 0, matchMaxReplays = 0;

    bool shouldCatch = false, prepared = false;
    double plungeTime = 0;  // game time

    void InitGoalkeeperAI();
    void PreparePlunge(StateData& data);          // call its keeper's OnShot() first
    void AwaitBall(const StateData& data) const;  // for a replay: keeps the decision
    bool ShouldPlunge(const StateData& data);
    void EndPlunge(const StateData& /*data*/) { prepared = false; }
    void OnReplay(float offset) { plungeTime += offset; }
    float GetFakeInputLag() const { return 0; }

private:
    struct Mistake {
        bool isEarly = false, isFooled = false;  // he dives too early; the curve deceives him
        bool side = false, height = false;       // true: he gets this wrong
    };
    float SaveChance(const StateData& data, float effort) const;
    bool IsOutOfLuck(const ShotData& shot, float effort);
    Mistake DrawMistake(const StateData& data);
    void FallForTrick(const StateData& data, Mistake& mistake);
    engine::Vector3 Miss(const StateData& data);
    double LateTime(double ballETA) const;
    void DrawReplays();
};
