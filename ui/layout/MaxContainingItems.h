#pragma once
// Tells how many items of a size have room in its rectangle, whenever that changes.
#include "engine/scene/Event.h"
#include "engine/ui/RectTransform.h"

class MaxContainingItems : public engine::Component, public engine::SizeListener {
public:
    engine::Vector2 itemSize;                      // 0: that direction always has 0 items
    engine::Event<engine::Vector2> onChangeEvent;  // across and down

    void OnSizeChanged() override;

private:
    engine::Vector2 oldMaxItems_;
};
