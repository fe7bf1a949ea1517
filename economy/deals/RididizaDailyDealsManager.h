#pragma once
// The deals of the day in this game: they come from the server, cost coins or cash, and bring goods.
#include <map>
#include <string>
#include <vector>

#include "economy/deals/DailyDealsManager.h"
#include "economy/goods/FakeProductData.h"
#include "engine/scene/Event.h"
#include "protocol/forward.h"

class RididizaDailyDealsManager : public DailyDealsManager {
public:
    static constexpr const char* BallDealId = "deal_daily";  // the others are the special offers

    engine::Event<const std::string&> OnDealBought;  // before the offer's card is updated

    static RididizaDailyDealsManager* GetInstance();  // nullptr before the menus are loaded

    void ReceivedDataFromServer(const vazizo::shop_deal_status* status);  // nullptr: the session has no deals
    bool AreOffersAvaiableAndBuyable() const;
    bool IsDailyDeal(const std::string& purchaseId) const;

    // A deal of one bag is confirmed on the bag's panel.
    void SetWaitingForConfirmDeal(const std::string& offerID) { waitingForConfirmDeal_ = offerID; }
    Offer GetWaitingDeal() const { return GetCurrentOfferById(waitingForConfirmDeal_); }
    void OnWaitingDealConfirmed(int productId);

    bool TryBuyDeal(const std::string& offerID) override;  // opens the shop's packs if the money doesn't suffice
    bool BuyDealCardRequest(const std::string& offerID) override;
    void ProcessResult(const std::string& offerID, const std::vector<vazizo::user_info_update>& updates);
    bool BoughtResult(const std::string& purchaseId) override;
    void OnPurchaseFailed();

    // The product that a random card of the last purchase turned into. Each is returned once; -1: none is left.
    int GetReceivedItemFromRandom(const FakeProductData& kind);

    void OnFrame() override;

private:
    void EndWait();
    void TakeBallCards(const vazizo::user_info_update& update);
    void TakeSkillCards(const vazizo::user_info_update& update);
    void TakeItem(const vazizo::user_info_update& update);
    static void TakeBag(int productId);
    bool ProductIsExpected(int productId);  // each item of the offer matches once
    void AddRandomItem(const FakeProductData& received) { receivedRandomItems_.push_back(received); }

    std::string waitingForConfirmDeal_;
    std::map<std::string, DailyOffer> purchases_;  // the requested offers: new deals may replace them before the answer
    bool waitingForResponse_ = false;
    float waitingTime_ = 0;
    std::vector<FakeProductData> receivedRandomItems_;
    std::vector<OfferItemData> expectedItems_;
};
