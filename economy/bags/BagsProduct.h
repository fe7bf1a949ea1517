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
    int duplicateId = 0;               // above 0: an owned item, which the card shows before it turns into `id`
    std::shared_ptr<HeldMoney> money;  // not in the shown balance until the card shows it

    static BagsProduct From(const vazizo::item_won& item);  // also sets the type
    // Keeps money that is paid already out of the shown balance, until its card has turned over or is gone.
    static void HoldMoney(std::vector<BagsProduct>& cards);

    void setproductTypeById();
    BagsProductType GetDuplicateIdType() const;
    std::string ToString() const;

    bool operator==(const BagsProduct&) const = default;
};
