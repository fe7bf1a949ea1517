#include "physics/keeper/GoalkeeperUtils.h"

#include <climits>

#include "engine/scene/SceneObject.h"

using engine::Vector2;
using engine::Vector3;

Vector2 GoalkeeperUtils::ToCells(Vector2 local) {
    return Vector2((Vazizo::kGoalWidth / 2) - local.x, local.y) * kToCellIndex;
}

GoalkeeperUtils::GridPlace GoalkeeperUtils::WorldToGrid(const engine::SceneObject& goalkeeper,
                                                        const Vector3& worldPosition) {
    const Vector2 cells = ToCells(static_cast<Vector2>(goalkeeper.ToLocal(worldPosition)));
    const int column = engine::FloorToInt(cells.x), row = engine::FloorToInt(cells.y);
    GridPlace place;
    place.column = engine::Clamp(column, 0, kColumns - 1);
    place.row = engine::Clamp(row, 0, kRows - 1);
    place.offset = cells - Vector2(static_cast<float>(place.column), static_cast<float>(place.row));
    place.isOut = place.column != column || place.row != row;
    return place;
}

Vector3 GoalkeeperUtils::GridToWorld(const GridPlace& place, const Vector3& position,
                                     const engine::Quaternion& rotation) {
    const Vector2 cells = place.offset + Vector2(static_cast<float>(place.column), static_cast<float>(place.row));
    return position + rotation * Vector3((Vazizo::kGoalWidth / 2) - cells.x * kGKCellWidth, cells.y * kGKCellHeight, 0);
}

int64_t GoalkeeperUtils::Points(float points) {
    return std::isfinite(points) ? engine::ToInt(points) : INT_MIN;
}
