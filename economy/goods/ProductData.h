#pragma once
#include <memory>
#include <string>
#include <vector>

// What the shop, deals, promotions and rewards sell or give.
struct ProductData {
    int amount = 0;
    std::string currency;  // of the price: "coins" or "cash"
    std::string id;        // the purchase id
    int price = 0;
    int productId = 0;
    std::string productType;   // "type_coins", "type_bag" ...
    std::string purchaseType;  // "soft_purchase": with coins or cash; "inapp_purchase": through the store
    std::string promotionType;
    std::string shopSection;  // the sectionID of the section that lists it
    int previousPrice = 0;    // crossed out on the offer; 0: none
    int previousAmount = 0;
    int freePercentage = 0;

    // Copies this record into `clone`, which is created if there is none.
    void Clone(std::shared_ptr<ProductData>& clone) const {
        if (!clone) clone = std::make_shared<ProductData>();
        *clone = *this;
    }
};

// The prices, by level, of what is upgraded with coins or cash: balls and skills.
struct OtherProductData {
    int id = 0;
    std::string type;
    int productId = 0;
    std::vector<int> priceList;
    std::vector<std::string> currencyList;
};
