#pragma once
#include <string>

#include "economy/types.h"

// A kind of bag that opens after some time, or at once for a price.
struct TimedBagData {
    int id = 0;
    int ItemNumber = 0;
    BagCategory Category = BagCategory::common;  // a timed category, or tutorial
    int TimeMax = 0;                             // seconds
    std::string OpenPriceType;
    int OpenPricePerTime = 0;
    int TimePerPrice = 0;  // the seconds that one OpenPricePerTime buys
    int TierId = 0;
    std::string coinsPrizeDesc, cardsPrizeDesc, cashPrizeDesc;  // as shown: a number, or two joined by "-"
    bool canGetPremium = false;
    bool canGetVip = false;

    // The price while all of the time is left.
    int MaxPriceToOpen() const { return TimePerPrice == 0 ? 0 : TimeMax * OpenPricePerTime / TimePerPrice; }

    // Turns common, premium and vip into their timed categories, and keeps tutorial. Other categories are ignored.
    void setCategory(BagCategory category) {
        switch (category) {
            case BagCategory::common:
                Category = BagCategory::timedCommon;
                break;
            case BagCategory::premium:
                Category = BagCategory::timedPremium;
                break;
            case BagCategory::vip:
                Category = BagCategory::timedVip;
                break;
            case BagCategory::tutorial:
                Category = BagCategory::tutorial;
                break;
            default:
                break;
        }
    }
};
