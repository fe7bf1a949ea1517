#pragma once
#include <string>

// A pass for an event's VIP prizes. The VIP panel lists the prizes of the active event and of coming events whose
// passes are in the same group.
struct VipPassData {
    std::string vipId;
    std::string purchase_id;
    int vipProduct = 0;
    std::string descriptionId;
    std::string group;
};
