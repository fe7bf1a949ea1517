#pragma once
// The grid of 7 x 4 cells that lies over the goal as a keeper sees it: columns from his right post to his left, rows
// from the ground up.
#include "engine/base/Math.h"
#include "match/Vazizo.h"

enum class GKCellColumn { _1, _2, _3, _4, _5, _6, _7, Count };
enum class GKCellRow { Low, Mid, High, Top, Count };

class GoalkeeperUtils {
public:
    static constexpr int kColumns = static_cast<int>(GKCellColumn::Count), kRows = static_cast<int>(GKCellRow::Count);
    static constexpr float kGKCellWidth = Vazizo::kGoalWidth / kColumns, kGKCellHeight = Vazizo::kGoalHeight / kRows;
    static constexpr engine::Vector2 kToCellIndex = {1 / kGKCellWidth, 1 / kGKCellHeight};

    // A point, relative to a cell.
    struct GridPlace {
        int column = 0, row = 0;
        engine::Vector2 offset;  // in cells; from 0 to 1 inside of this one
        bool isOut = false;      // outside the grid: the cell is the nearest one
    };
    static GridPlace WorldToGrid(const engine::SceneObject& goalkeeper, const engine::Vector3& worldPosition);
    static engine::Vector3 GridToWorld(const GridPlace& place, const engine::Vector3& position,
                                       const engine::Quaternion& rotation);
    static engine::Vector2 ToCells(engine::Vector2 local);  // columns and rows from the grid's corner

    // The points of a rating as an integer, without the fraction. NaN and infinity give the worst rating.
    static int64_t Points(float points);
};
