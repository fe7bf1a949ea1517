#pragma once
// Base of the pages that hand out the prize of a progressive offer.
#include <string>

#include "ui/UIMenuPage.h"

class UICustomRewardPage : public UIMenuPage {
public:
    bool fromPOM = false;  // it was opened from an offer
    std::string pomId;     // that offer's id

    virtual void ParseData(const std::string& /*rewardTable*/) {}  // called before the page is shown
    void Signal_OnHide() override { fromPOM = false; }
};
