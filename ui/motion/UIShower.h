#pragma once
// Fades its object in and out; what is fully hidden is switched off.
#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
}

class UIShower : public engine::Component {
public:
    float showingAnimationSpeed = 2, hidingAnimationSpeed = 2;  // opacity a second
    engine::Ref<engine::CanvasGroup> canvasGroup;               // nullptr: the one on its own object

    void Show();
    void Hide();

    void OnFrame() override;

private:
    engine::CanvasGroup* FindGroup();
    bool showBeVisible_ = false;
};
