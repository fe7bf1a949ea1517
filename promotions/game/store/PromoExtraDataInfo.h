#pragma once

struct PromoExtraDataInfo {
    bool hasBubble = true;
    bool blocksTierPromo = true;  // holds back tier packs while it is active
    bool isTimeframePromo = false;
    bool isPomPromo = false;
};
