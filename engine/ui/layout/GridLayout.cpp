#include "engine/ui/layout/GridLayout.h"

#include <algorithm>

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(GridLayout, LayoutGroup) {
    type.Field("cell", &Self::CellSize, &Self::SetCellSize);
    PROPERTIES(Spacing, Columns);
}

float GridLayout::Length(Axis axis, int cells) const {
    float spaces = static_cast<float>(std::max(cells - 1, 0));
    return Along(cell_, axis) * static_cast<float>(cells) + Along(spacing_, axis) * spaces;
}

int GridLayout::ColumnsThatFit(int children) const {
    if (columns_ > 0) return columns_;
    float step = cell_.x + spacing_.x, room = OwnRect().Size().x - PaddingAlong(Axis::Horizontal) + spacing_.x;
    return step > 0 ? Clamp(FloorToInt(room / step + 0.001f), 1, std::max(children, 1)) : 1;
}

LayoutWish GridLayout::Measure(Axis axis, const std::vector<RectTransform*>& children) {
    int count = static_cast<int>(children.size()), least, preferred;
    if (axis == Axis::Horizontal) {
        least = columns_ > 0 ? columns_ : std::min(count, 1);
        preferred = columns_ > 0 ? columns_ : CeilToInt(std::sqrt(static_cast<float>(count)));
    } else {
        int columns = ColumnsThatFit(count);
        least = preferred = (count + columns - 1) / columns;
    }
    float around = PaddingAlong(axis);
    return {Length(axis, least) + around, Length(axis, preferred) + around, 0};
}

void GridLayout::Arrange(Axis axis) {
    std::vector<RectTransform*> children = Children();
    int count = static_cast<int>(children.size()), columns = ColumnsThatFit(count);
    int cells = axis == Axis::Horizontal ? std::min(columns, count) : (count + columns - 1) / columns;
    float room = Along(OwnRect().Size(), axis) - PaddingAlong(axis);
    bool reversed = axis == Axis::Horizontal && RightToLeft();
    float align = reversed ? 1 - AlignAlong(axis) : AlignAlong(axis);
    float start = PaddingBefore(axis) + (room - Length(axis, cells)) * align;
    float size = Along(cell_, axis), step = size + Along(spacing_, axis);
    for (int i = 0; i < count; ++i) {
        int cell = axis == Axis::Horizontal ? i % columns : i / columns;
        if (reversed) cell = cells - 1 - cell;
        children[static_cast<size_t>(i)]->PlaceAlong(axis, start + step * static_cast<float>(cell), size);
    }
}

}  // namespace engine
