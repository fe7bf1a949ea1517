#pragma once
// Opens the free coins. It glows, and hops more often, while there is something to collect.

#include "engine/scene/Component.h"

class UIPlayAnimWithFrequence;
namespace engine {
class Button;
class ClipPlayer;
}  // namespace engine

class UIFreeCashButton : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::Button> button;
    engine::Ref<engine::SceneObject> raysRoot, tfCollect;
    engine::Ref<engine::SceneObject> parentUiElement;  // the screen on which it stands; may be nullptr
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<UIPlayAnimWithFrequence> playAnimWithFrequence;

    void Setup(engine::SceneObject* /*host*/) {}  // the scene has set parentUiElement
    void Signal_OnFreeCoinsRelease();
    void Signal_onNormal() { SetLively(true); }
    void Signal_onOver() { SetLively(true); }
    void Signal_onDisabled() { SetLively(false); }

    void OnEnable() override { forceUpdateStatus_ = true; }
    void OnFrame() override;

private:
    void SetupGfx();
    void SetBounceRhythm();
    void SetLively(bool lively);

    size_t activePanelsCount_ = 0;
    bool isBonusReady_ = false, forceUpdateStatus_ = true;
};
