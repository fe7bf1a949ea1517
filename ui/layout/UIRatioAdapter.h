#pragma once
// Keeps a full-screen rectangle clear of the notches at the top and bottom of a phone's screen.
#include "engine/scene/Component.h"

class UIRatioAdapter : public engine::Component {
public:
    // Margin for the phone's own bar at the bottom, in percent of the screen's height.
    static constexpr float ANDROID_PERMANENT_BOTTOM_MARGIN_HEIGHT_PERCENT = 0.6f;

    float TopMargin() const { return topMargin_; }
    float BottomMargin() const { return bottomMargin_; }
    void Fit();

    void OnCreate() override { Fit(); }

private:
    float topMargin_ = 0, bottomMargin_ = 0;  // units of the canvas
};
