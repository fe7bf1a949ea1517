#pragma once
// A ready-made layer between promotion systems and a host's screens, for hosts that have none of their own.
#include "promotions/engine/interfaces.h"

namespace tessaron::promotionsystem {

class IPromotionSystemClientDelegate;

// The host's views.
class IPromotionButton {
public:
    virtual ~IPromotionButton() = default;
    virtual std::string OfferId() const = 0;
};

class IPromotionPopup {
public:
    virtual ~IPromotionPopup() = default;
    virtual std::string getOfferId() const = 0;
};

// `isAuto`: the popup comes by itself, and not because the player has asked for it.
class IPromotionSystemClient {
public:
    virtual ~IPromotionSystemClient() = default;

    virtual IPromotionSystemBase* PromoSystem() const = 0;
    virtual IPromotionSystemClientDelegate* GameDelegate() const = 0;
    virtual void initClientForSystem(std::shared_ptr<IPromotionSystemBase> promoSystem,
                                     IPromotionSystemClientDelegate* delegate) = 0;
    virtual void reset() = 0;
    virtual void setCurrentTimestamp(double timestamp) = 0;

    virtual std::shared_ptr<IPromotionPopup> getPopupForOffer(const std::string& offerId, bool isAuto = false) = 0;
    virtual std::shared_ptr<IPromotionButton> getBadgeForOffer(const std::string& offerId) = 0;
    virtual std::string getNextShowablePopupOfferIdIsAuto(bool isAuto) = 0;
    std::string getNextShowablePopupOfferId() { return getNextShowablePopupOfferIdIsAuto(true); }
    virtual std::shared_ptr<IPromotionPopup> getNextShowablePopupIsAuto(bool isAuto) = 0;
    std::shared_ptr<IPromotionPopup> getNextShowablePopup() { return getNextShowablePopupIsAuto(true); }

    virtual void activateBadgeCycling() = 0;
    virtual void deactivateBadgeCycling() = 0;
    virtual std::string getTopShowableBadgeOfferId() { return ""; }
    virtual std::shared_ptr<IPromotionButton> getNextShowableBadge() { return nullptr; }
};

class IPromotionSystemClientDelegate {
public:
    using System = IPromotionSystemBase;
    using Outcome = PromotionActionDelegateReturnType;
    using Id = const std::string&;

    virtual ~IPromotionSystemClientDelegate() = default;

    // ==== Actions
    virtual Outcome redirectToTarget(Id target, const PopupActionParametersVO& customParams, System& system) = 0;
    virtual Outcome makePurchase(Id transactionId, Id offerId, const OutcomeEvents& success,
                                 const OutcomeEvents& failure, System& system) = 0;
    virtual Outcome openStoreWithAppId(Id appId, System& system) = 0;
    virtual Outcome openBrowserWithURL(Id url, System& system) = 0;

    // ==== Popups and badges
    virtual bool canShowOfferPopup(Id offerId, System& system, bool isAuto) = 0;
    virtual bool canShowOfferBadge(Id offerId, System& system) = 0;
    virtual std::shared_ptr<IPromotionPopup> getPopupForOffer(Id offerId, IPromotionSystemClient& client,
                                                              System& promoSystem) = 0;
    virtual std::shared_ptr<IPromotionButton> getPromoButtonForOffer(PromotionOffer* offer, const BadgeInfo* badgeInfo,
                                                                     std::function<void()> callback,
                                                                     System& promoSystem) = 0;
    virtual void showBadge(std::shared_ptr<IPromotionButton> badge, System& system) = 0;
    virtual void hideCurrentBadgeForSystem(System& system) = 0;
    virtual void badgeButtonPressed(Id offerId, System& system) = 0;
    virtual double getDefaultBadgeCycleCooldownForSystem(System& system) = 0;  // milliseconds
    virtual bool userOwnsProductsInList(const ValueList& productList, bool needAllProducts, System& system) = 0;

    // ==== For the host's own views; the layer needs none of these
    virtual std::string getCurrentUserId() { return ""; }
    virtual std::string getReferencePriceForTransaction(Id /*transactionId*/, bool /*priceMayBeOutdated*/, System&) {
        return "";
    }
    virtual std::string getPromotionalPriceForTransaction(Id /*transactionId*/, bool /*priceMayBeOutdated*/, System&) {
        return "";
    }
    virtual std::string getDescriptionForTransaction(Id /*transactionId*/, System&) { return ""; }
    virtual std::string getDescriptionForProduct(Id /*productId*/, Id /*transactionId*/, System&) { return ""; }
    virtual std::string getReferenceSumAmountForProduct(Id /*productId*/, Id /*transactionId*/, System&) { return ""; }
    virtual std::string getPromotionalSumAmountForProduct(Id /*productId*/, Id /*transactionId*/, System&) {
        return "";
    }
    virtual std::vector<int> getReferenceAmountForProduct(Id /*productId*/, Id /*transactionId*/, System&) {
        return {};
    }
    virtual std::vector<int> getPromotionalAmountForProduct(Id /*productId*/, Id /*transactionId*/, System&) {
        return {};
    }
    virtual bool canShowOffer(Id /*offerId*/, System&) { return true; }
    virtual void promoActionTriggered(Id /*actionKey*/, Id /*offerId*/, System&) {}
    virtual void promoCloseTriggeredForSystem(System&) {}
    virtual std::string getLocalizedResourceForResource(Id resource, System&) { return resource; }
    virtual std::string getLocalizedTextForTag(Id tag, System&) { return tag; }
    virtual std::string getFormatedStringForTimeStamp(double /*timestamp*/, System&) { return ""; }
    virtual std::string getValueForJSONQuery(Id /*jsonQuery*/, System&) { return ""; }
    virtual bool userHasAppsInstalled(const ValueList& /*appList*/, bool /*needAllProducts*/, System&) { return false; }
};

}  // namespace tessaron::promotionsystem
