#pragma once
// A slot of the wheel.

#include "economy/wheel/SpinPrize.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
class Text;
class UIImage;
}  // namespace engine

class UIWheelItem : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::UIImage> bg, glow, icon;
    engine::Ref<engine::Text> tfAmountBig, tfAmountSmall;
    engine::Ref<engine::ClipPlayer> zoomAnim;
    engine::Ref<engine::SceneObject> blink, bagGlow;  // they play while they show

    void Setup(const SpinAndWinData::SpinPrize& prize, int index);
    void SetupBgColor(const engine::Color& color);
    void SetupGlowColor(const engine::Color& color);
    const SpinAndWinData::SpinPrize& GetSpinPrize() const { return spinPrize_; }
    void PlayZoomAnim();
    void PlayBlinkAnim();
    void StopBlinkAnim();

private:
    SpinAndWinData::SpinPrize spinPrize_;
};
