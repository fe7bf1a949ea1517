#include "match/Converters.h"

#include "physics/targets/TargetBase.h"

using engine::Vector2;
using engine::Vector3;

Vector3 ToVector3(const vazizo::vector& v) {
    return {static_cast<float>(v.x), static_cast<float>(v.y), static_cast<float>(v.z)};
}

Vector2 ToVector2(const vazizo::vector& v) {
    return {static_cast<float>(v.x), static_cast<float>(v.y)};
}

Vector2 ToVector2(const vazizo::position& p) {
    return {static_cast<float>(p.x), static_cast<float>(p.y)};
}

ShotDistance ConvertDistance(vazizo::shot_taken::distance_enum distance) {
    using Distance = vazizo::shot_taken::distance_enum;
    return distance == Distance::far   ? ShotDistance::Far
           : distance == Distance::mid ? ShotDistance::Mid
                                       : ShotDistance::Near;
}

vazizo::shot_taken::distance_enum ConvertServerDistance(ShotDistance distance) {
    using Distance = vazizo::shot_taken::distance_enum;
    return distance == ShotDistance::Far   ? Distance::far
           : distance == ShotDistance::Mid ? Distance::mid
                                           : Distance::near;
}

// These types have the same numbers in the game and in messages. All other types become a bullseye.
static int StandingOrBullseye(int number) {
    bool stands = number >= static_cast<int>(TargetType::HalfBullseyeTop) &&
                  number <= static_cast<int>(TargetType::TopRightAngle);
    return stands ? number : static_cast<int>(TargetType::Bullseye);
}

TargetType ConvertTargetType(vazizo::target::type_enum type) {
    return static_cast<TargetType>(StandingOrBullseye(static_cast<int>(type)));
}

TargetType ConvertTargetType(vazizo::shot_outcome::target_type_enum type) {
    return static_cast<TargetType>(StandingOrBullseye(static_cast<int>(type) - 1));  // it counts from 1; 0 is none
}

vazizo::target::type_enum ConvertServerTargetType(TargetType type) {
    return static_cast<vazizo::target::type_enum>(StandingOrBullseye(static_cast<int>(type)));
}

vazizo::target::class_enum ConvertServerTargetClass(const TargetBase& target) {
    using Class = vazizo::target::class_enum;
    switch (TargetBase::GetTypeData(target.targetType).classType) {
        case TargetClass::Placeable:
            return Class::placeable;
        case TargetClass::Movable:
            return target.IsMoving() ? Class::movable : Class::placeable;
        default:
            return Class::fix;
    }
}

TargetPart ConvertTargetPart(vazizo::shot_outcome::target_part_enum part) {
    return part == vazizo::shot_outcome::target_part_enum::outer ? TargetPart::Outer : TargetPart::Inner;
}
