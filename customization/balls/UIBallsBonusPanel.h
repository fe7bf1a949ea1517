#pragma once
// Explains what the balls of each category earn.
#include "ui/UIWindow.h"

namespace engine {
class Text;
}

class UIBallsBonusPanel : public UIWindow {
public:
    // Set by the scene. A row has the children "Icon", "Value", "Title" and "Description".
    engine::Ref<engine::Text> tfTitle;
    engine::Ref<engine::SceneObject> standard, premium, vip;

    void OnShow() override;
    void Hide();
    void Signal_OnCloseRelease() override { Hide(); }

private:
    void OnLeft() override;
};
