#pragma once
// There is no video without consent. Whoever waited for one hears of it when the panel goes.

#include "ui/UIWindow.h"

class UITargetAdsNegativeFeedbackPanel : public UIWindow {
public:
    void OnShow() override;
    void OnHide() override;
    void OnEndRemoveCallback();

private:
    void OnLeft() override { OnEndRemoveCallback(); }
};
