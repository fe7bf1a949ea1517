#pragma once
// Converts between the match's own types and the types in its network messages.
#include "engine/base/Math.h"
#include "match/types.h"
#include "protocol/position.h"
#include "protocol/shot_outcome.h"
#include "protocol/shot_taken.h"
#include "protocol/target.h"
#include "protocol/vector.h"

class TargetBase;

engine::Vector3 ToVector3(const vazizo::vector& vector);
engine::Vector2 ToVector2(const vazizo::vector& vector);
engine::Vector2 ToVector2(const vazizo::position& position);
// Zero when the message leaves the field out.
inline engine::Vector3 ToVector3(const vazizo::Nested<vazizo::vector>& vector) {
    return vector ? ToVector3(*vector) : engine::Vector3();
}
inline engine::Vector2 ToVector2(const vazizo::Nested<vazizo::vector>& vector) {
    return vector ? ToVector2(*vector) : engine::Vector2();
}

ShotDistance ConvertDistance(vazizo::shot_taken::distance_enum distance);
vazizo::shot_taken::distance_enum ConvertServerDistance(ShotDistance distance);

// In messages, a target's class tells whether it moves; its type doesn't.
TargetType ConvertTargetType(vazizo::target::type_enum type);
TargetType ConvertTargetType(vazizo::shot_outcome::target_type_enum type);
vazizo::target::type_enum ConvertServerTargetType(TargetType type);
vazizo::target::class_enum ConvertServerTargetClass(const TargetBase& target);
TargetPart ConvertTargetPart(vazizo::shot_outcome::target_part_enum part);
