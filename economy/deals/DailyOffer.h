#pragma once
// The deals of the day as they are received, and what the player has bought of them.
#include <memory>
#include <string>
#include <vector>

enum class DailyDealType { SMALL, BIG, MEDIUM };

// A deal's lists have one entry for each purchase of it in turn. The last entry is also valid for all later ones.
template <class T>
T AtPurchaseStep(const std::vector<T>& list, int step) {
    if (list.empty()) return {};
    const size_t index = step < 0 ? 0 : static_cast<size_t>(step);
    return index < list.size() ? list[index] : list.back();
}

struct OfferItemData {
    int productId = 0;  // may stand for a random one
    int productQuantity = 0;
    std::string customDescription;  // text key
};

struct DailyOfferData {
    std::vector<int> prizes;  // prices
    std::vector<std::string> currencies;
    std::vector<int> discounts;  // former prices
    int remaining = 0, max_buyable = 0;
    int quantity = 0;  // bought before the offer was received
    std::string offerID;
    std::string titleTag, descriptionTag;  // text keys
    std::vector<OfferItemData> items;
    DailyDealType OfferType = DailyDealType::SMALL;
    bool IsInappPurchase = false;  // the phone's store sells it, as InappPurchaseId
    std::string InappPurchaseId;
};

struct DailyOffers {
    std::vector<DailyOfferData> offers;
    float seconds_remaining = 0;
    int64_t generation_timestamp = 0;
};

struct DailyOffer {
    int boughtInThisSession = 0;
    DailyOfferData offerData;
    int index = -1;  // among the offers

    int GetQuantity() const { return offerData.quantity; }
    int GetRemaining() const { return offerData.remaining - boughtInThisSession; }
    bool GetCanBeBought() const { return GetRemaining() > 0; }
    int GetPrice() const { return AtPurchaseStep(offerData.prizes, Step()); }
    std::string GetCurrency() const { return AtPurchaseStep(offerData.currencies, Step()); }
    int GetDiscount() const { return AtPurchaseStep(offerData.discounts, Step()); }
    int FirstProductId() const { return offerData.items.empty() ? 0 : offerData.items.front().productId; }
    int Step() const { return offerData.max_buyable - GetRemaining(); }
};

class IDealsListener {
public:
    virtual void OnDealsChanged() {}
    virtual void OnDealsAreEnding() {}
    virtual void OnDealCardUpdated(const std::string& /*offerID*/, const std::shared_ptr<DailyOffer>& /*offer*/) {}

protected:
    ~IDealsListener() = default;
};
