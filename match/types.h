#pragma once
// The match's small types, which others need by name. The classes that they belong to have them as aliases.
#include "engine/base/EnumNames.h"

enum class GameType { Targets, PenaltyKicks, MiniGame };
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

enum class ShotDistance { Near, Mid, Far, Count };  // PlayerShots::Distance
enum class PositioningType { Normal, Left, Right, MiddleLeft, MiddleRight };
enum class WallPosition { Left, Center, Right, Count };

enum class SkillTypes { POWER, ACCURACY, CURVE, GLOVES, TOTAL_SKILLS };

// The rhythm of a tier's wall: so many turns with it, then so many without.
struct WallPattern {
    int on = 0;
    int off = 0;
    bool active() const { return on != 0 && off != 0; }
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
