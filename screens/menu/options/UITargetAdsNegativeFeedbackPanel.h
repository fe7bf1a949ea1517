#pragma once
// Says that there is no video without consent. Callers that wait for one are notified when the panel closes.

#include "ui/UIWindow.h"

class UITargetAdsNegativeFeedbackPanel : public UIWindow {
public:
    void OnShow() override;
    void OnHide() override;
    void OnEndRemoveCallback();

private:
    void OnLeft() override { OnEndRemoveCallback(); }
};
