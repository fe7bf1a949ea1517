#pragma once
// Small types of the match. They are here so that headers needn't include a whole class for them. Some classes have
// aliases, such as PlayerShots::ShotData.
#include <vector>

#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"

enum class GameType { Targets, PenaltyKicks, MiniGame };  // a shooting race or practice; free kicks; a mini-game
enum class MiniGameType { TargetShoting, Crossbar, Goalkeeper, BoxTakedown, LuckyShot };

enum class AISkillLevel { very_easy, easy, medium, hard, very_hard, ultra_hard };

enum class TargetType {
    Bullseye,
    HalfBullseyeTop,
    HalfBullseyeBottom,
    TopLeftAngle,
    TopRightAngle,
    AnimatedBullseye,
    MovableBullseye
};
enum class TargetPart { Inner, Outer };
enum class TargetClass { Static, Placeable, Movable, Animated };

enum class ShotDistance { Near, Mid, Far, Count };  // PlayerShots::Distance
enum class PositioningType { Normal, Left, Right, MiddleLeft, MiddleRight };
enum class WallPosition { Left, Center, Right, Count };

enum class SkillTypes { POWER, ACCURACY, CURVE, GLOVES, TOTAL_SKILLS };

// All that defines one shot's flight (PlayerShots::ShotData). Metres, seconds and degrees. All zero: no shot yet.
struct ShotData {
    ShotDistance distance = ShotDistance::Near;
    int positionIndex = 0;         // of the shooting spot within its distance
    engine::Vector3 start;         // the ball's middle
    engine::Vector3 target;        // it is launched towards this point; the curve then bends it to `finalTarget`
    engine::Vector3 lateralForce;  // sideways acceleration during the whole flight
    float flyingTime = 0;          // from the kick to the goal plane
    float exitAngle = 0;
    float strength = 0;                       // 0: the slowest shot possible, 1: the fastest
    bool directShot = false;                  // a low shot, which flies without a curve
    int speed = 0;                            // km/h, as shown
    engine::Vector3 ballInterpolationOffset;  // opponent in a race: from `start` to where he is shown
    engine::Vector3 finalTarget;              // where it arrives on the goal plane, without the aim assistance
    int willHitWall = 0;                      // 1: it will, -1: it will pass the wall, 0: not computed
    bool isSpecial = false;                   // a trick

    bool operator==(const ShotData&) const = default;
};

// A defensive wall to set up (Wall::WallData).
struct WallData {
    std::vector<int> configuration;  // 1 where a player stands, else 0; fewer than five entries: a random pattern
    WallPosition position = WallPosition::Left;
    float spawnTime = 0;
    engine::Vector2 goalStartPosition, goalEndPosition;
    float speed = 0;         // metres a second, to and fro
    float displacement = 0;  // length of its path, in metres
    bool isMoving = false;
    bool allowDelimiters = false;  // marks at both ends of its path
};

// How a tier's wall comes and goes: `on` turns with a wall, then `off` turns without one.
struct WallPattern {
    int on = 0;
    int off = 0;
    bool active() const { return on != 0 && off != 0; }
};

template <>
struct engine::EnumNames<GameType> {
    static constexpr EnumName<GameType> names[] = {
        {"Targets", GameType::Targets}, {"PenaltyKicks", GameType::PenaltyKicks}, {"MiniGame", GameType::MiniGame}};
};
template <>
struct engine::EnumNames<AISkillLevel> {
    static constexpr EnumName<AISkillLevel> names[] = {
        {"very_easy", AISkillLevel::very_easy}, {"easy", AISkillLevel::easy},
        {"medium", AISkillLevel::medium},       {"hard", AISkillLevel::hard},
        {"very_hard", AISkillLevel::very_hard}, {"ultra_hard", AISkillLevel::ultra_hard}};
};
template <>
struct engine::EnumNames<TargetType> {
    static constexpr EnumName<TargetType> names[] = {{"Bullseye", TargetType::Bullseye},
                                                     {"HalfBullseyeTop", TargetType::HalfBullseyeTop},
                                                     {"HalfBullseyeBottom", TargetType::HalfBullseyeBottom},
                                                     {"TopLeftAngle", TargetType::TopLeftAngle},
                                                     {"TopRightAngle", TargetType::TopRightAngle},
                                                     {"AnimatedBullseye", TargetType::AnimatedBullseye},
                                                     {"MovableBullseye", TargetType::MovableBullseye}};
};
template <>
struct engine::EnumNames<ShotDistance> {
    static constexpr EnumName<ShotDistance> names[] = {
        {"Near", ShotDistance::Near}, {"Mid", ShotDistance::Mid}, {"Far", ShotDistance::Far}};
};
template <>
struct engine::EnumNames<PositioningType> {
    static constexpr EnumName<PositioningType> names[] = {{"Normal", PositioningType::Normal},
                                                          {"Left", PositioningType::Left},
                                                          {"Right", PositioningType::Right},
                                                          {"MiddleLeft", PositioningType::MiddleLeft},
                                                          {"MiddleRight", PositioningType::MiddleRight}};
};
template <>
struct engine::EnumNames<WallPosition> {
    static constexpr EnumName<WallPosition> names[] = {
        {"Left", WallPosition::Left}, {"Center", WallPosition::Center}, {"Right", WallPosition::Right}};
};
template <>
struct engine::EnumNames<SkillTypes> {
    static constexpr EnumName<SkillTypes> names[] = {{"POWER", SkillTypes::POWER},
                                                     {"ACCURACY", SkillTypes::ACCURACY},
                                                     {"CURVE", SkillTypes::CURVE},
                                                     {"GLOVES", SkillTypes::GLOVES},
                                                     {"TOTAL_SKILLS", SkillTypes::TOTAL_SKILLS}};
};
