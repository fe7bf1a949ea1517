#include "ui/layout/MaxContainingItems.h"

#include "engine/scene/Type.h"

DESCRIBE(MaxContainingItems) {
    type.Needs<engine::RectTransform>();
    FIELDS(itemSize, onChangeEvent);
}

void MaxContainingItems::OnSizeChanged() {
    auto fitting = [](float room, float item) { return item == 0 ? 0 : std::floor(room / item); };
    const engine::Vector2 room = engine::RectTransform::Of(Owner())->Size();
    const engine::Vector2 count(fitting(room.x, itemSize.x), fitting(room.y, itemSize.y));
    if (count == oldMaxItems_) return;
    oldMaxItems_ = count;
    onChangeEvent.Invoke(count);
}
