#include "physics/targets/TargetLine.h"

#include <cmath>

#include "engine/scene/Type.h"

DESCRIBE(TargetLine) {
    FIELDS(Center, Right, Left);
}

void TargetLine::Stretch(const engine::Vector3& from, const engine::Vector3& to) {
    constexpr float thickness = 0.2f, end = 0.1f;
    const engine::Vector3 way = to - from;
    const float length = way.Length();
    Owner().SetPosition(from + way * 0.5f);
    Owner().SetAngles({0, 0, std::atan2(way.y, way.x) * engine::kRadToDeg});
    Center->SetLocalScale({length, thickness, 1});
    for (auto [piece, side] : {std::pair(Right, -0.5f), {Left, 0.5f}}) {
        piece->SetLocalScale({end, thickness, 1});
        piece->SetLocalPosition({side * (length + end), 0, 0});
    }
}
