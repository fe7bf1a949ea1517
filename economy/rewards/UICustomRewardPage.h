#pragma once
// Base of the pages that hand out the prize of a progressive offer.
#include <string>

#include "ui/UIMenuPage.h"

class UICustomRewardPage : public UIMenuPage {
public:
    bool fromPOM = false;  // it was opened from an offer
    std::string pomId;     // which one

    virtual void ParseData(const std::string& /*rewardTable*/) {}  // before it is shown
    void Signal_OnHide() override { fromPOM = false; }
};
