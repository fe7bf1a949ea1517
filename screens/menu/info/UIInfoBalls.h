#pragma once
// What a ball's accuracy, curve and power mean.

#include "ui/UIWindow.h"

class TextBestFitEqualizer;
namespace engine {
class Text;
}

class UIInfoBalls : public UIWindow {
public:
    engine::Ref<engine::Text> tfAccuracy, tfCurve, tfPower;
    engine::Ref<TextBestFitEqualizer> bestFitEqualizer;

    void OnShow() override;
};
