#pragma once
#include <string>

#include "social/gifts/GiftData.h"

// An entry of the inbox.
struct UIGiftData {
    enum class GiftType { FREE, GIFT_TO_ACCEPT, GIFT_TO_ACCEPT_AND_RETURN, GIFT_TO_SEND };

    GiftData giftData;
    GiftType giftType = GiftType::FREE;

    std::string ToString() const {
        constexpr const char* kNames[] = {"FREE", "GIFT_TO_ACCEPT", "GIFT_TO_ACCEPT_AND_RETURN", "GIFT_TO_SEND"};
        return "GiftData: " + giftData.ToString() + ", GiftType: " + kNames[static_cast<int>(giftType)];
    }
};
