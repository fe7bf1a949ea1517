#pragma once
// Judges a remote player's shot or dive from his raw swipe, when the server asks. It answers each request once through
// the server connection, or not at all when the swipe can't be judged.
#include "match/shooting/RefereeAdditionalData.h"
#include "match/shooting/RefereeGoalkeeperData.h"
#include "match/shooting/ShotsUtils.h"
#include "protocol/forward.h"

class StateData;

// A shot to judge.
struct RefereeMessage : RefereeAdditionalData {
    int animationId = 0;
    engine::Vector2 startPostion, endPosition;  // of the swipe, in pixels of his screen
    float duration = 0, length = 0, speed = 0, lateralInput = 0;
};

// A dive to judge.
struct RefereeMessageGoalkeeper : RefereeGoalkeeperData {
    engine::Vector2 startPostion, endPosition;
    float duration = 0, length = 0;
    int glovesSkill = 1, opponentPowerSkill = 1;
};

class Referee {
public:
    static constexpr float kPlungeLengthMultiplier = 3.6f;  // metres of reach for each unit of a swipe

    static void OnRefereeRequest(const vazizo::referee_request& refereeRequestData);
    static void OnrefereeGoalkeeperRequest(const vazizo::referee_request_goalkeeper& refereeRequestData);

    // Where the shot meets the goal's plane; nothing when its height isn't known.
    static std::optional<engine::Vector3> SimulateComputeShotData(const RefereeMessage& refereeMessage,
                                                                  const StateData& stateData);
    static ShotsUtils::Aim clampDirection(const RefereeMessage& refereeMessage, const engine::SceneObject& goalCenter,
                                          const engine::Vector3& direction);
    static float GetShotHeight(const RefereeMessage& refereeMessage, ShotDistance distanceType,
                               float touchLength);  // -1: not known

    static bool simulategoalkeeper(const RefereeMessageGoalkeeper& refereeMessageGK,
                                   const StateData& localdata);  // whether it saves
    static bool ShotIsVeryOut(const engine::Vector3& finalTarget);
};
