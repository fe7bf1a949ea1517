#pragma once
// The first page of the menus.
#include "ui/UIMenuPage.h"

class UIMainPage : public UIMenuPage {
public:
    bool IsPageEnterAnimDone() const { return true; }  // before that the back key does nothing

    void Signal_OnShow() override;

private:
    std::optional<FooterBar::FooterStatus> FooterStatus() const override { return FooterBar::FooterStatus::main; }
};
