#pragma once
// How the game treats an offer, in addition to the offer's own settings.

struct PromoExtraDataInfo {
    bool hasBubble = true;
    bool blocksTierPromo = true;  // holds back tier packs while it is active
    bool isTimeframePromo = false;
    bool isPomPromo = false;
};
