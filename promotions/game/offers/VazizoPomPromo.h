#pragma once
#include <string>
#include <vector>

// One thing to collect in a progressive offer.
struct VazizoPomPromoItem {
    std::string promoId;
    int buttonIndex = 0;  // its index in the offer, and among the offer's popup actions
    int itemId = 0;
    int numRequiredItems = 0;
    int multiplierValue = 0;  // how many times its price the purchase is worth

    int NumOwnedItems() const;
    bool OwnsAllRequired() const { return NumOwnedItems() >= numRequiredItems; }
    std::string ProductId() const;  // the purchase that brings it
};

// A progressive offer: a player who has collected all its items may claim the prize.
struct VazizoPomPromo {
    std::string promoId;
    std::vector<VazizoPomPromoItem> items;
    int rewardItemId = 0;  // a player who owns it has claimed the prize
    std::string bagCategory;
    int numCardsForPrize = 0;
    std::string rewardPage;
    std::string rewardTable;  // the section of the configuration that lists the rewards to choose from

    void AddItem(int itemId, int numRequiredItems, int multiplierValue) {
        items.push_back({promoId, GetItemsCount(), itemId, numRequiredItems, multiplierValue});
    }
    int GetItemsCount() const { return static_cast<int>(items.size()); }
    bool IsUnlocked() const;
    bool OwnsAllItems() const;

    // An index without an item gives nullptr, 0 or the empty text.
    const VazizoPomPromoItem* GetPromoItem(int index) const;
    int GetNumOwnedItems(int index) const;
    int GetNumRequiredItems(int index) const;
    std::string GetPurchaseProductIdForItem(int index) const;
};
