#pragma once
#include <string>
#include <utility>
#include <vector>

struct VazizoPomPromoItem {
    std::string promoId;
    int buttonIndex = 0;  // its place in the offer, and the popup action that buys it
    int itemId = 0;
    int numRequiredItems = 0;
    int multiplierValue = 0;
};

// A progressive offer: who has collected all its items may claim the prize.
struct VazizoPomPromo {
    std::string promoId;
    std::vector<VazizoPomPromoItem> items;
    int rewardItemId = 0;
    std::string bagCategory;
    int numCardsForPrize = 0;
    std::string rewardPage;
    std::string rewardTable;  // the section of the configuration that lists the rewards to choose from

    void AddItem(int itemId, int numRequiredItems, int multiplierValue) {
        items.push_back({promoId, static_cast<int>(items.size()), itemId, numRequiredItems, multiplierValue});
    }
};
