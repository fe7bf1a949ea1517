#pragma once
// Keeps what fills the screen away from the parts that the phone's screen is cut by.
#include "engine/scene/Component.h"

class UIRatioAdapter : public engine::Component {
public:
    // Of the screen's height, where the phone's own bar lies at the bottom.
    static constexpr float ANDROID_PERMANENT_BOTTOM_MARGIN_HEIGHT_PERCENT = 0.6f;

    float TopMargin() const { return topMargin_; }
    float BottomMargin() const { return bottomMargin_; }
    void Fit();

    void OnCreate() override { Fit(); }

private:
    float topMargin_ = 0, bottomMargin_ = 0;  // units of the canvas
};
