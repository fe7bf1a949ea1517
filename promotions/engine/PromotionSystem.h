#pragma once
#include "promotions/engine/interfaces.h"
#include "promotions/engine/PromoEventDispatcher.h"

namespace tessaron::promotionsystem {

// The offers of one configuration, and what they do together: which are active, whose popups are queued, and how the
// store looks. It has no loop of its own: all happens inside the host's calls.
class PromotionSystem : public IPromotionSystemBase, public IPromotionOfferDelegate {
public:
    static constexpr const char* CURRENT_TIMESTAMP_STATE = "currentTimestampState";
    static constexpr const char* OFFERS_STATE = "offersState";
    static constexpr const char* ACTIVE_OFFERS_STATE = "activeOffersState";
    // In saved states the keys of these two queues are swapped.
    static constexpr const char* OFFER_POP_UP_QUEUE_STATE = "OfferPopUpQueueState";
    static constexpr const char* OFFER_POP_UP_PRIORITTIZED_QUEUE_STATE = "OfferPopUpPrioritizedQueueState";

    bool dirtyFlag = false;  // something has changed since the last save

    PromotionSystem() = default;
    PromotionSystem(const PromotionSystem&) = delete;
    ~PromotionSystem() override { clearOffers(); }

    // Builds the offers and restores their saved state. A broken offer is logged and left out. The host keeps ownership
    // of the delegates; each may be nullptr.
    void initWithOffersConfiguration(const std::optional<ValueList>& offersConfiguration,
                                     IPromotionPersistanceDelegate* persistanceDelegate,
                                     IPromotionActionDelegate* defaultActionDelegate, const std::string& userId);
    bool loadOffersConfiguration(const ValueList& offers) override;
    void addOffer(std::shared_ptr<PromotionOffer> promo);  // replaces an offer of the same name
    void addOffers(const Objects<PromotionOffer>& offers);
    void clearOffers();
    void reset() override;

    const std::string& PromoSystemId() const override { return promoSystemId_; }
    void SetPromoSystemId(std::string id) override { promoSystemId_ = std::move(id); }
    double CurrentTimestamp() const override { return currentTimestamp_; }
    double SetCurrentTimestamp(double time) override;
    IPromotionSystemDelegate* Delegate() const override { return delegate_; }
    void SetDelegate(IPromotionSystemDelegate* delegate) override { delegate_ = delegate; }
    const std::string& DefaultSaveDataKey() const override { return defaultSaveDataKey_; }
    void SetDefaultSaveDataKey(std::string key) override { defaultSaveDataKey_ = std::move(key); }
    const OptionalText& CurrentSaveDataKey() const override { return currentSaveDataKey_; }
    void SetCurrentSaveDataKey(OptionalText key) override { currentSaveDataKey_ = std::move(key); }

    // ==== Offers
    bool hasPromotions() const { return true; }
    bool hasActivePromotions() const { return !activeOffers_.empty(); }
    OfferList getOffers() const override;  // in the configuration's order
    OfferList GetOffersArray() const { return getOffers(); }
    const OfferList& getActiveOffers() const override { return activeOffers_; }
    PromotionOffer* getOfferFromId(const std::string& offerId) const override;
    PromotionOffer* getTopActiveOffer() const override { return activeOffers_.empty() ? nullptr : activeOffers_[0]; }
    bool isOfferActive(const std::string& offerId) const override;
    bool isOfferKilled(const std::string& offerId) const override;
    bool isOfferHidden(const std::string& offerId) const override;
    void activateOffer(const std::string& offerId) override;
    void offerActivated(PromotionOffer* offer) override;
    void offerDeactivated(PromotionOffer* offer) override;

    // Negative: `offer1` comes first. Sorted by higher priority, earlier end, later activation, and name.
    static int sortPromotions(const PromotionOffer& offer1, const PromotionOffer& offer2);
    static int sortString(const std::string& a, const std::string& b) { return (a > b) - (a < b); }

    // ==== Badges and notifications
    std::optional<BadgeInfo> getBadgeInfoForOffer(const std::string& offerId) const override;
    double getRemainingBadgeTimeForOffer(const std::string& offerId) const override;
    bool isOfferCloseToBegin(const std::string& offerId) const;
    bool isOfferCloseToEnd(const std::string& offerId) const;
    double getDeltaToDisplayCloseToBeginNotificationForOffer(const std::string& offerId) const;
    double getDeltaToDisplayActiveNotificationForOffer(const std::string& offerId) const;
    double getDeltaToDisplayCloseToEndNotificationForOffer(const std::string& offerId) const;

    // ==== Popups
    void showOfferPopUp(PromotionOffer* offer, bool prioritize) override;
    void hideOfferPopUp(PromotionOffer* offer) override;
    void setOfferPopUpState(const std::string& offerId, bool isActive) override;
    bool isOfferPopUpActive(const std::string& offerId) const override;
    const OfferList& getEnqueuedOfferPopUps() const override { return offerPopupPrioritizedQueue_; }
    PromotionOffer* getTopOfferPopUp() const override;
    std::optional<PromotionPopupInfo> getPopUpInfoForOffer(const std::string& offerId) const override;
    void runPopUpAction(const std::string& actionKey, const std::string& offerId,
                        IPromotionActionDelegate* delegate) override;

    // ==== The three lists themselves; the delegate isn't called. An index is -1 if the offer is not in the list.
    int getActivePromotionIndex(const PromotionOffer* offer) const { return IndexIn(activeOffers_, offer); }
    int getPrioritizedQueueIndex(const PromotionOffer* offer) const {
        return IndexIn(offerPopupPrioritizedQueue_, offer);
    }
    int getQueueIndex(const PromotionOffer* offer) const { return IndexIn(offerPopupQueue_, offer); }
    void addActivePromotion(PromotionOffer* offer) { AddSorted(activeOffers_, offer); }
    void addToPrioritizedQueue(PromotionOffer* offer) { AddSorted(offerPopupPrioritizedQueue_, offer); }
    void addToQueue(PromotionOffer* offer) { offerPopupQueue_.push_back(offer); }
    bool removeActivePromotion(int index) { return RemoveAt(activeOffers_, index); }  // false: there is no such entry
    bool removeFromPrioritizedQueue(int index) { return RemoveAt(offerPopupPrioritizedQueue_, index); }
    bool removeFromQueue(int index) { return RemoveAt(offerPopupQueue_, index); }

    // ==== The store. The latest change of a product counts. When it is withdrawn, the one before it counts again.
    void activateStoreChanges(PromotionOffer* offer, const Objects<StoreChangeVO>& storeChanges) override;
    void deactivateStoreChanges(PromotionOffer* offer, const Objects<StoreChangeVO>& storeChanges) override;
    void addStoreChange(const StoreChangeVO& storeChange);
    void removeStoreChange(const StoreChangeVO& storeChange);
    void removeAllStoreChanges();
    std::string getProductReplacement(const std::string& product) const override;
    std::string getReplacedProduct(const std::string& replacement) const override;
    ByName<std::string> getProductReplacements() const override;
    bool isProductActivated(const std::string& product) const override;
    bool isProductDeactivated(const std::string& product) const override;
    TextList getActivatedProducts() const override { return ProductsThatAre(true); }
    TextList getDeactivatedProducts() const override { return ProductsThatAre(false); }

    // ==== Events
    void registerForEvent(const std::string& eventName, const void* caller, EventCallback callback) override {
        dispatcher_.registerForEvent(eventName, caller, callback);
    }
    void unregisterForEvent(const std::string& eventName, EventCallback callback) override {
        dispatcher_.unregisterForEvent(eventName, callback);
    }
    void postEvent(const std::string& eventName, const Value& data) override { dispatcher_.postEvent(eventName, data); }

    // ==== The saved state. If it is damaged, only the unreadable parts are lost.
    Value getState() const;
    void setState(const Value& state);
    void loadData() override;
    void saveData() override;
    void resetData() override;
    void markDirty() override { dirtyFlag = true; }
    std::string getSaveDataKeyForUser(const std::string& /*userId*/) const override { return ""; }

    // ==== Reserved: these throw
    TextList getActiveOffersTokens() { throw PromoError::NotImplemented(); }
    std::string getTokenForOffer(const std::string&, bool /*onlyActive*/) { throw PromoError::NotImplemented(); }
    OfferList getAllOffersPrioritized() { throw PromoError::NotImplemented(); }
    void runPopUpActionForOffer(const std::string&, IPromotionActionDelegate*) { throw PromoError::NotImplemented(); }

private:
    std::shared_ptr<PromotionOffer> BuildOffer(const Value& record);
    void ClearLists();
    static int IndexIn(const OfferList& offers, const PromotionOffer* offer);
    static void AddSorted(OfferList& offers, PromotionOffer* offer);
    static bool RemoveAt(OfferList& offers, int index);
    static void Sort(OfferList& offers);
    TextList ProductsThatAre(bool activated) const;
    OfferList RestoreList(const Value& state, const char* key) const;
    Value SalvageState(const std::string& text) const;
    template <class Answer>
    Answer Ask(const std::string& offerId, Answer (PromotionOffer::*question)() const,
               std::type_identity_t<Answer> unknown) const;

    std::string promoSystemId_;
    double currentTimestamp_ = 0;
    IPromotionSystemDelegate* delegate_ = nullptr;
    std::string defaultSaveDataKey_;
    OptionalText currentSaveDataKey_;
    bool initialized_ = false;
    IPromotionActionDelegate* defaultActionDelegate_ = nullptr;
    IPromotionPersistanceDelegate* persistanceDelegate_ = nullptr;
    PromoEventDispatcher dispatcher_;

    ByName<std::shared_ptr<PromotionOffer>> offers_;
    OfferList activeOffers_, offerPopupPrioritizedQueue_;           // both sorted
    OfferList offerPopupQueue_;                                     // first come, first shown
    ByName<std::vector<bool>> storeChangesProductActivationState_;  // by product: a stack, never empty
    ByName<TextList> storeChangesReplacedProducts_;

    // While the configuration is broken, the saved states of missing offers are kept: the offers may come back.
    bool configurationIsBroken_ = false;
    ValueMap statesOfMissingOffers_;
};

}  // namespace tessaron::promotionsystem
