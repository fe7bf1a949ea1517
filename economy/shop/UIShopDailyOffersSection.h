#pragma once
// The shop's offers of the day.
#include "ui/scrollers/UIScrollableArea.h"

class UIShopDailyOffersSection : public UIScrollableUpdateableArea {
public:
    void OnFreeCoinsResponse();
    void OnFreeRewardResponse(bool success);
    void FreeRewardItemUpdate();
};
