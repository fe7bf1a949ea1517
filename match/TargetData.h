#pragma once
#include "match/types.h"

// What a hit on a kind of target is worth.
struct TargetData {
    TargetType type = TargetType::Bullseye;
    int innerPoints = 0;
    int outerPoints = 0;
};
