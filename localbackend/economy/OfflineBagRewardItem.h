#pragma once
#include <vector>

// One card of an opened bag.
struct OfflineBagRewardItem {
    int productId = 0;
    int quantity = 0;
    unsigned duplicateId = 0;  // the item that the player had already, and gets this money for

    static OfflineBagRewardItem Create(int productId, int quantity, unsigned duplicateId = 0) {
        return {productId, quantity, duplicateId};
    }
    bool operator==(const OfflineBagRewardItem&) const = default;
};

using OfflineBagRewardItems = std::vector<OfflineBagRewardItem>;  // in the order in which they are shown
