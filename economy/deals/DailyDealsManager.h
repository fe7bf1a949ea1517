#pragma once
// Offers that are valid for a limited time, and which of them a player has seen.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/events/ListenerList.h"
#include "core/Manager.h"
#include "economy/deals/DailyOffer.h"

class DailyDealsManager : public Manager<DailyDealsManager> {
public:
    using Offer = std::shared_ptr<DailyOffer>;

    // Set by the scene. Index 0: template of the big box, 1: of the medium one.
    std::vector<engine::Ref<engine::SceneObject>> DailyDealsOfferPrefab;

    static DailyDealsManager* Instance() { return Get(); }

    void SetupDeals(const DailyOffers& status);
    void Subscribe(IDealsListener* listener) { listeners_.Add(listener); }
    void Unsubscribe(IDealsListener* listener) { listeners_.Remove(listener); }

    bool isAvailable() const { return false; }
    float GetThisDealRemainingTime() const;  // real seconds; -1 before the first offers
    bool GetThisDealIsEndingIn5Secs() const { return installed_ && GetThisDealRemainingTime() < 5; }
    bool HaveDealsEnded() const;  // with a server, true 5 seconds early
    Offer GetCurrentOfferById(std::string_view offerID) const;
    int GetThisDealNumberOfCards() const { return static_cast<int>(offers_.size()); }
    Offer GetThisDealCard(int n) const;
    bool AreSpecialOffersAvailable() const { return offers_.size() > 1; }
    const std::vector<Offer>& GetSpecialOffers();

    // Tell the listeners to redraw these offers.
    void RequestDealUpdate(const std::string& offerID) const;
    void RequestAllDealUpdate() const;

    // ==== Saved for each user: the timestamps of the deals that he saw last, and of the deals withdrawn last

    int64_t GetDealsGenerationTimestamp() const { return generation_; }
    static int64_t GetSavedDealsGenerationTimestamp(std::string_view user);
    static int64_t GetSavedDealsAsKilledTimestamp(std::string_view user);
    void SaveCurrentDealsGenerationTimestamp(std::string_view user) const;
    void SaveCurrentDealsAsKilled(std::string_view user) const { SaveCurrentDealsAsKilled(user, generation_); }
    static void SaveCurrentDealsAsKilled(std::string_view user, int64_t timestamp);
    bool isDealNew(std::string_view user) const { return GetSavedDealsGenerationTimestamp(user) != generation_; }
    bool IsDealKilled(std::string_view user) const { return GetSavedDealsAsKilledTimestamp(user) == generation_; }

    // ==== Buying

    virtual bool TryBuyDeal(const std::string& offerID);
    virtual bool BuyDealCardRequest(const std::string& offerID);
    virtual bool BoughtResult(const std::string& purchaseId);
    virtual Offer GetOldItem() { return nullptr; }
    void CardBoughtUpdate(const std::string& offerID);
    void SimulateDealSuccesful(const std::string& purchaseId) { BoughtResult(purchaseId); }

    void OnFrame() override;

protected:
    void DropOffers();  // without notifying listeners

    std::vector<Offer> offers_;

private:
    ListenerList<IDealsListener> listeners_;
    bool installed_ = false, endingSignalled_ = false;
    double endsAt_ = 0;  // in Time::SinceBoot, which goes on while the device sleeps
    int64_t generation_ = 0;
};
