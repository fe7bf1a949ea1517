#pragma once
// A picture in the world that can be made larger without stretching its corners.
#include "engine/draw/SpriteRenderer.h"

class UINineSlice : public engine::SpriteRenderer {
public:
    engine::Rect coreRect;        // what may be stretched, in pixels of the picture; empty: as the picture says
    float width = 1, height = 1;  // metres
    engine::Vector2 pivot;        // the point at the object's position, from the lower left corner

    void ApplyParameters();  // after code has changed its picture or core
    void UpdateSlices();     // once a frame: applies a new size or pivot
    bool SizeHasNotChanged() const;
    engine::Rect LocalRect() const { return {-pivot.x, -pivot.y, width, height}; }
    engine::Vector2 SmallestSize() const;  // of its corners alone, in metres

    engine::Bounds GetBounds() const { return WorldBounds(); }

    engine::Bounds WorldBounds() const override;
    void OnCreate() override { ApplyParameters(); }
    void OnEnable() override;
    void OnDisable() override;
    void OnFieldsChanged() override { ApplyParameters(); }

private:
    std::shared_ptr<const engine::Sprite> source_, cut_;  // as given, and a copy with these borders and this pivot
    engine::Vector2 prevPivot_;
};
