#pragma once
// How the game treats an offer, beside what the offer itself says.

struct PromoExtraDataInfo {
    bool hasBubble = true;
    bool blocksTierPromo = true;  // holds back tier packs while it is active
    bool isTimeframePromo = false;
    bool isPomPromo = false;
};
