#pragma once
// The row of ball cards that the server rotates, and that the shop shows in place of the daily deals.
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "core/events/ListenerList.h"
#include "core/Manager.h"
#include "economy/deals/DailyOffer.h"
#include "protocol/forward.h"
#include "protocol/shop_card.h"

struct BallObj;

class DealsManager : public Manager<DealsManager> {
public:
    // The purchase ids by position. Further cards cannot be bought.
    static constexpr std::array<const char*, 3> DEALS_NAMES{"deal_common", "deal_premium", "deal_vip"};

    struct ShopCard {
        vazizo::shop_card serverData;
        int boughtInThisSession = 0;

        int GetProductId() const { return serverData.id; }
        int GetQuantity() const { return serverData.quantity; }
        int GetRemaining() const { return serverData.remaining - boughtInThisSession; }
        bool GetCanBeBought() const { return GetRemaining() > 0; }
        int GetPrice() const { return AtPurchaseStep(serverData.prizes, Step()); }
        std::string GetCurrency() const {
            return serverData.prizes.empty() ? "" : AtPurchaseStep(serverData.currencies, Step());
        }
        int Step() const { return serverData.max_buyable - GetRemaining(); }
    };
    using Card = std::shared_ptr<ShopCard>;

    class IListener {
    public:
        virtual void OnDealsChanged() = 0;
        virtual void OnDealsAreEnding() = 0;
        virtual void OnDealCardUpdated(int index, const Card& card) = 0;

    protected:
        ~IListener() = default;
    };

    static DealsManager* Instance() { return Get(); }

    void SetupDeals(const vazizo::shop_cards& row);
    void Subscribe(IListener* listener) { listeners_.Add(listener); }
    void Unsubscribe(IListener* listener) { listeners_.Remove(listener); }

    float GetThisDealRemainingTime() const;  // real seconds; -1 before the first deals
    bool GetThisDealIsEndingIn5Secs() const { return installed_ && GetThisDealRemainingTime() < 5; }
    int GetThisDealNumberOfCards() const { return static_cast<int>(cards_.size()); }
    Card GetThisDealCard(int n) const;
    void RequestCardUpdate(const std::shared_ptr<BallObj>& ball) const;  // redraws the cards of that ball

    void BuyDealCardRequest(int index) const;
    void BuyDealCardRequest(const Card& card) const;
    bool IsDealBought(const vazizo::purchase_product_result& result) const { return PositionOf(result) >= 0; }
    bool BoughtResult(const vazizo::purchase_product_result& result);  // counts only successful purchases

    void OnFrame() override;

private:
    static int PositionOf(const vazizo::purchase_product_result& result);

    std::vector<Card> cards_;
    ListenerList<IListener> listeners_;
    bool installed_ = false, endingSignalled_ = false;
    double endsAt_ = 0;  // in Time::SinceBoot, which goes on while the device sleeps
};
