#pragma once
// Children in cells of one size, row by row.
#include "engine/ui/layout/LayoutGroup.h"

namespace engine {

class GridLayout final : public LayoutGroup {
public:
    Vector2 CellSize() const { return cell_; }
    void SetCellSize(Vector2 size) { Set(cell_, size); }
    Vector2 Spacing() const { return spacing_; }
    void SetSpacing(Vector2 spacing) { Set(spacing_, spacing); }
    int Columns() const { return columns_; }  // 0: as many as fit
    void SetColumns(int columns) { Set(columns_, columns); }

    void Arrange(Axis axis) override;

protected:
    LayoutWish Measure(Axis axis, const std::vector<RectTransform*>& children) override;

private:
    int ColumnsThatFit(int children) const;
    float Length(Axis axis, int cells) const;

    Vector2 cell_{100, 100}, spacing_;
    int columns_ = 0;
};

}  // namespace engine
