#pragma once
#include <string>
#include <vector>

#include "match/types.h"

// A set-up of the lucky shot.
struct LuckyShotData {
    enum class WindDirection { Left, Right };

    int id = 0;
    float windPower = 0;
    WindDirection windDirection = WindDirection::Left;
    float targetPosX = 0, targetPosY = 0;
    ShotDistance distance = ShotDistance::Near;
    PositioningType position = PositioningType::Normal;
    float wallSpeed = 0;
    float wallDisplacement = 0;
    std::vector<int> wallConfiguration;
    WallPosition wallPosition = WallPosition::Left;
    int clientMinVersion = 0;
    std::vector<float> radiuses;  // of the target's rings, the inner one first
    int stadiumId = 1;

    std::string ToString() const;
};

template <>
struct engine::EnumNames<LuckyShotData::WindDirection> {
    using Direction = LuckyShotData::WindDirection;
    static constexpr EnumName<Direction> names[] = {{"Left", Direction::Left}, {"Right", Direction::Right}};
};
