// Operations whose own sources are still to come: until those are linked, which then win, they do nothing. This file
// goes when nothing is missing any more.
#include "physics/net/GoalNetPhysics.h"

#define MISSING [[gnu::weak]]

MISSING bool GoalNetPhysics::SphereCast(const engine::Vector3&, float, const engine::Vector3&, float, Hit&, bool) {
    return {};
}
MISSING bool GoalNetPhysics::IsOnPositiveSide(int, const engine::Vector3&) {
    return {};
}
MISSING engine::Vector3 GoalNetPhysics::FixPenetrationError(int, bool, const engine::Vector3&) {
    return {};
}
