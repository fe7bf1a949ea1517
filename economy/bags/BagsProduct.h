#pragma once
#include <string>

#include "protocol/forward.h"

enum class BagsProductType { none, skill, ball, hardCurr, softCurr, xp, customization, eventTicket };

// One card out of a bag.
struct BagsProduct {
    int id = 0;  // the product that the player is given
    int quantity = 0;
    BagsProductType type = BagsProductType::none;
    int duplicateId = 0;  // above 0: what he has already, which the card shows before it turns into the product

    static BagsProduct From(const vazizo::item_won& item);  // with its type

    void setproductTypeById();
    BagsProductType GetDuplicateIdType() const;
    std::string ToString() const;

    bool operator==(const BagsProduct&) const = default;
};
