#pragma once
#include <string>

// A pass for an event's VIP prizes. Passes of one group serve each other's events.
struct VipPassData {
    std::string vipId;
    std::string purchase_id;
    int vipProduct = 0;
    std::string descriptionId;
    std::string group;
};
