#pragma once
#include <memory>
#include <string>
#include <vector>

#include "protocol/forward.h"

class HeldMoney;

enum class BagsProductType { none, skill, ball, hardCurr, softCurr, xp, customization, eventTicket };

// One card out of a bag.
struct BagsProduct {
    int id = 0;  // the product that the player is given
    int quantity = 0;
    BagsProductType type = BagsProductType::none;
    int duplicateId = 0;  // above 0: what he has already, which the card shows before it turns into the product
    std::shared_ptr<HeldMoney> money;  // until its card pays

    static BagsProduct From(const vazizo::item_won& item);  // with its type
    // What is won is paid at once. Its money shows when its card has turned over, or when nobody has the card any more.
    static void HoldMoney(std::vector<BagsProduct>& cards);

    void setproductTypeById();
    BagsProductType GetDuplicateIdType() const;
    std::string ToString() const;

    bool operator==(const BagsProduct&) const = default;
};
