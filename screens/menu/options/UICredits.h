#pragma once
// Who made the game. Tells the page when it covers the options, and when it begins to close.

#include "ui/UIWindow.h"

namespace engine {
class RectTransform;
class Text;
}  // namespace engine

class UICredits : public UIWindow {
public:
    engine::Ref<engine::Text> tfCredits;
    engine::Ref<engine::RectTransform> scrollerContentRectTransform;

    void OnShow() override;
    void Signal_OnBackRelease();
    void OnBackButtonAction() override { Signal_OnBackRelease(); }
    void OnDisable() override { TellOfLeaving(); }

private:
    void OnEntered() override { TellPage("OnCreditsPanelAppeared"); }
    void TellOfLeaving();

    bool startRemoveMsgSent_ = true;
};
