#pragma once
// A text in the world, within a rectangle around its object's place. The button that it lies in can take its size from
// it.
#include "engine/ui/TextMesh.h"

class UITextField : public engine::TextMesh {
public:
    int size = 8;  // of the letters, with
    float scaling = 0.5f;
    bool scaleToFit = false;      // smaller where the rectangle is too small
    float width = 1, height = 1;  // metres
    engine::Vector2 pivot;        // what lies at the object's place, from the lower left corner
    bool resizeButton = false;

    void ApplyParameters();  // after code has changed any of them
    engine::Vector2 GetTextSize() const { return LocalBounds().Size(); }

    void OnCreate() override { ApplyParameters(); }
    void OnFieldsChanged() override;
    void OnLateFrame() override;  // follows its text

private:
    void ResizeButton() const;
    std::string shownText_;
};
