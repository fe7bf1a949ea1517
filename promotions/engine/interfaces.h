#pragma once
// The interfaces between the engine and its host, and between the engine's parts. An offer's id is its `offerName`.
#include "promotions/engine/types.h"

namespace tessaron::promotionsystem {

class PopupActionParametersVO;
class PopupCustomData;
class PromotionOffer;
class ReplaceProductVO;
class StoreChangeVO;
struct AssetDefinition;
struct BadgeInfo;
struct PromotionPopupInfo;

using OfferList = std::vector<PromotionOffer*>;
using AssetList = std::vector<AssetDefinition>;

// ==== What the host provides

class IPromotionSystemDelegate {
public:
    virtual ~IPromotionSystemDelegate() = default;
    virtual void offerWasActivated(const std::string& offerId) = 0;
    virtual void offerWasDeactivated(const std::string& offerId) = 0;
    virtual void offerPopUpAddedToQueue(const std::string& offerId) = 0;
    virtual void offerPopUpRemovedFromQueue(const std::string& offerId) = 0;
};

// The events that report an action's outcome later.
struct OutcomeEvents {
    ValueList events;           // each a list of the parts of its name
    bool onFirstEvent = false;  // else all of them must come
};

class IPromotionActionDelegate {
public:
    virtual ~IPromotionActionDelegate() = default;
    virtual PromotionActionDelegateReturnType executeAction(const std::string& type,
                                                            const PopupActionParametersVO& parameters,
                                                            const OutcomeEvents& success,
                                                            const OutcomeEvents& failure) = 0;
    virtual void getActionType(const std::string& /*type*/, const PopupActionParametersVO& /*parameters*/,
                               const OutcomeEvents& /*success*/, const OutcomeEvents& /*failure*/) {}
};

class IPromotionPersistanceDelegate {
public:
    virtual ~IPromotionPersistanceDelegate() = default;
    virtual void saveData(const std::string& data) = 0;  // empty: delete it
    virtual std::string loadData() = 0;
};

// What a configuration can ask about the player, to choose values for him.
class IPromotionDataAccessProtocol {
public:
    virtual ~IPromotionDataAccessProtocol() = default;
    virtual std::string getGroupForTest(const std::string& testId) = 0;
    virtual std::string getClientLanguage() = 0;
    virtual std::string currentPlatformType() = 0;
    virtual std::string getPropertyType(const std::string& propertyType, const ValueMap* propertyInfo) = 0;
    virtual double getNumberPropertyType(const std::string& propertyType) = 0;
};

// ==== What the host calls

// Queries return false, nullptr, empty or -1 for an unknown offer, and before the system is initialised.
class IPromotionSystemBase {
public:
    virtual ~IPromotionSystemBase() = default;

    virtual const std::string& PromoSystemId() const = 0;
    virtual void SetPromoSystemId(std::string id) = 0;
    virtual double CurrentTimestamp() const = 0;
    virtual double SetCurrentTimestamp(double time) = 0;  // updates all offers, and saves if anything has changed
    virtual IPromotionSystemDelegate* Delegate() const = 0;
    virtual void SetDelegate(IPromotionSystemDelegate* delegate) = 0;
    virtual const std::string& DefaultSaveDataKey() const = 0;
    virtual void SetDefaultSaveDataKey(std::string key) = 0;
    virtual const OptionalText& CurrentSaveDataKey() const = 0;
    virtual void SetCurrentSaveDataKey(OptionalText key) = 0;

    virtual void loadData() = 0;
    virtual void saveData() = 0;
    virtual void resetData() = 0;  // deletes only the saved state
    virtual void markDirty() = 0;  // the next update saves
    virtual std::string getSaveDataKeyForUser(const std::string& userId) const = 0;
    virtual void reset() = 0;
    virtual bool loadOffersConfiguration(const ValueList& offers) = 0;  // replaces all offers

    virtual std::string getProductReplacement(const std::string& product) const = 0;
    virtual std::string getReplacedProduct(const std::string& replacement) const = 0;
    virtual ByName<std::string> getProductReplacements() const = 0;
    virtual bool isProductActivated(const std::string& product) const = 0;
    virtual bool isProductDeactivated(const std::string& product) const = 0;
    virtual TextList getActivatedProducts() const = 0;
    virtual TextList getDeactivatedProducts() const = 0;

    virtual OfferList getOffers() const = 0;
    virtual const OfferList& getActiveOffers() const = 0;  // best first
    virtual PromotionOffer* getOfferFromId(const std::string& offerId) const = 0;
    virtual PromotionOffer* getTopActiveOffer() const = 0;
    virtual bool isOfferActive(const std::string& offerId) const = 0;
    virtual bool isOfferKilled(const std::string& offerId) const = 0;
    virtual bool isOfferHidden(const std::string& offerId) const = 0;
    virtual void activateOffer(const std::string& offerId) = 0;  // without waiting for its triggers

    virtual std::optional<BadgeInfo> getBadgeInfoForOffer(const std::string& offerId) const = 0;
    virtual double getRemainingBadgeTimeForOffer(const std::string& offerId) const = 0;

    virtual void setOfferPopUpState(const std::string& offerId, bool isActive) = 0;
    virtual bool isOfferPopUpActive(const std::string& offerId) const = 0;
    virtual const OfferList& getEnqueuedOfferPopUps() const = 0;  // the prioritized queue
    virtual PromotionOffer* getTopOfferPopUp() const = 0;
    virtual std::optional<PromotionPopupInfo> getPopUpInfoForOffer(const std::string& offerId) const = 0;
    virtual void runPopUpAction(const std::string& actionKey, const std::string& offerId,
                                IPromotionActionDelegate* delegate) = 0;  // nullptr: the default one

    virtual void registerForEvent(const std::string& eventName, const void* caller, EventCallback callback) = 0;
    virtual void unregisterForEvent(const std::string& eventName, EventCallback callback) = 0;
    virtual void postEvent(const std::string& eventName, const Value& data) = 0;  // delivered before it returns

    // Reserved: these throw.
    virtual void saveDataAndSynchronize(bool /*shouldSynchronize*/) { throw PromoError::NotImplemented(); }
    virtual ReplaceProductVO* getProductReplacementsForOffer(const std::string&) { throw PromoError::NotImplemented(); }
    virtual TextList getActivatedProductsForOffer(const std::string&) { throw PromoError::NotImplemented(); }
    virtual TextList getDeactivatedProductsForOffer(const std::string&) { throw PromoError::NotImplemented(); }
    virtual void getPopupActionDataForOffer(const std::string&, IPromotionActionDelegate*) {
        throw PromoError::NotImplemented();
    }
};

class IPromotionPopupInfo {
public:
    virtual ~IPromotionPopupInfo() = default;
    virtual void initWithImage(std::string image, std::string buttonText, std::string dismissEvent,
                               std::string killEvent, std::shared_ptr<PopupCustomData> customData) = 0;
};

class IListableResources {
public:
    virtual ~IListableResources() = default;
    virtual AssetList& getResourceList(AssetList& outputList) const = 0;  // appends the assets that it needs
};

// ==== Used only between the engine's own parts

class IPromotionOfferDelegate {
public:
    virtual ~IPromotionOfferDelegate() = default;
    virtual void showOfferPopUp(PromotionOffer* offer, bool prioritize) = 0;
    virtual void hideOfferPopUp(PromotionOffer* offer) = 0;
    virtual void offerActivated(PromotionOffer* offer) = 0;
    virtual void offerDeactivated(PromotionOffer* offer) = 0;
    virtual void activateStoreChanges(PromotionOffer* offer, const Objects<StoreChangeVO>& storeChanges) = 0;
    virtual void deactivateStoreChanges(PromotionOffer* offer, const Objects<StoreChangeVO>& storeChanges) = 0;
};

class IPromotionDataAccess {
public:
    virtual ~IPromotionDataAccess() = default;
    virtual bool initWithConfiguration(const Value& configuration) = 0;
    virtual Value execute(const std::string& key) = 0;
};

class ITriggerEvent {
public:
    virtual ~ITriggerEvent() = default;
    virtual void SetEnabled(bool enabled) = 0;
    virtual std::string description() const = 0;
    virtual void activate() = 0;
    virtual void reset() = 0;
};

class IMultiTriggerEvent {
public:
    virtual ~IMultiTriggerEvent() = default;
    virtual void activate() = 0;
    virtual void reset() = 0;
};

class IPromotionAction {
public:
    virtual ~IPromotionAction() = default;
    virtual void reset() = 0;
    virtual Value getState() const = 0;
    virtual void setState(const Value& state) = 0;
    virtual void run(IPromotionActionDelegate* delegate) = 0;

    // Reserved: these throw.
    virtual IPromotionAction* getActionFromConfiguration(const Value&) { throw PromoError::NotImplemented(); }
    virtual void initWithConfiguration(const Value&) { throw PromoError::NotImplemented(); }
    virtual void getData(IPromotionActionDelegate*) { throw PromoError::NotImplemented(); }
};

}  // namespace tessaron::promotionsystem
