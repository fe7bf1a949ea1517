#pragma once
// The developers' sliders for the feel of a shot. Nothing is stored. Each slider has its value's text as the child
// "Value".

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "match/clock/TurnManager.h"

namespace engine {
class Slider;
class Toggle;
}  // namespace engine

class UICalibrationsPage : public engine::Component {
public:
    using Slider = engine::Ref<engine::Slider>;

    static constexpr float backboardDefaultValue = 0.3f, DEFAULT_DPI_MULTIPLIER = 1;
    static constexpr float DEFAULT_BLOCK_WINDOW_MIN = 0.17f, DEFAULT_BLOCK_WINDOW_MAX = 0.626f;
    static inline engine::PerRun<float> DpiMultiplier{DEFAULT_DPI_MULTIPLIER};
    static inline engine::PerRun<float> BlockWindowMin{DEFAULT_BLOCK_WINDOW_MIN},
        BlockWindowMax{DEFAULT_BLOCK_WINDOW_MAX};

    // Set by the scene
    engine::Ref<engine::Toggle> powerBarCheck, remoteServerCheck, alternatePalyers;
    Slider dpiSlider, blockSlider, blockSlider2, attackerAnimSpeedSlider, defenderAnimSpeedSlider, powerAccuracySlider;
    Slider lateralDirectionSlider, directionAccuracySlider, backboardRestitutionSlider, gaussianStrengthSlider;
    engine::Ref<engine::SceneObject> powerBar;  // may be nullptr
    float startGaussianStrength = 0.5f;

    void OnEnter();
    void Signal_BtBackRelease();
    void Signal_OnBtResetRelease();
    void OnBackButtonAction() { Signal_BtBackRelease(); }
    TurnManager::TurnSwapLogic GetTurnLogicCalibration() const;

    void Signal_TrailCheckRelease() { Click(); }
    void Signal_GaussianCheckRelease() { Click(); }
    void Signal_AlternatePlayersRelease() { Click(); }
    void Signal_UseDebugRTTRelease() { Click(); }
    void Signal_PowerBarCheckRelease();
    void Signal_UseRemoteServerRelease();

    void DpiMultiplierChange() { *DpiMultiplier = ShowValue(dpiSlider); }
    void Signal_OnBlockSliderChange() { *BlockWindowMin = ShowValue(blockSlider); }
    void Signal_OnBlockSlider2Change() { *BlockWindowMax = ShowValue(blockSlider2); }
    void Signal_OnAtkAnimSpeedSliderChange() { ShowValue(attackerAnimSpeedSlider); }
    void Signal_OnDefAnimSpeedSliderChange() { ShowValue(defenderAnimSpeedSlider); }
    void Signal_OnPowerAccuracyChange() { ShowValue(powerAccuracySlider); }
    void Signal_OnDirectionAccuracyChange() { ShowValue(directionAccuracySlider); }
    void Signal_OnLateralStrengthChange() { ShowValue(lateralDirectionSlider); }
    void Signal_OnGaussianStrengthChange() { ShowValue(gaussianStrengthSlider, true); }
    void Signal_OnBackboardRestitutionChange();

    void OnCreate() override;

private:
    static void Click();
    static float ShowValue(const Slider& slider, bool normalized = false);
    static void SetBackboardBounciness(float bounciness);
    void ShowSliders();

    float lastBackboardBouncinessValue_ = backboardDefaultValue;
    bool startTurnAlternate_ = false;
};
