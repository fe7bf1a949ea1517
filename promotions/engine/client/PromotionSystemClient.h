#pragma once
#include "promotions/engine/client/interfaces.h"

namespace tessaron::promotionsystem {

class CSTimer;

// Chooses one promotion system's next popup and badge, ends offers whose products the player owns already, and passes
// actions on to the host.
class PromotionSystemClient : public IPromotionSystemClient, public IPromotionActionDelegate {
public:
    static constexpr int BadgeCyclingTimerPeriod = 1000;  // milliseconds

    PromotionSystemClient();
    ~PromotionSystemClient() override;

    // Builds a promotion system of its own. Throws when the configuration is not a list.
    void getClientWithConfiguration(const Value& configuration, const std::string& systemId, const std::string& userId,
                                    IPromotionSystemClientDelegate* clientDelegate,
                                    IPromotionSystemDelegate* systemDelegate,
                                    IPromotionPersistanceDelegate* persistanceDelegate);
    void initClientForSystem(std::shared_ptr<IPromotionSystemBase> promoSystem,
                             IPromotionSystemClientDelegate* delegate) override;
    IPromotionSystemBase* PromoSystem() const override { return promoSystem_.get(); }
    IPromotionSystemClientDelegate* GameDelegate() const override { return gameDelegate_; }
    void reset() override;
    void setCurrentTimestamp(double timestamp) override;
    void checkIfOffersShouldBeKilled();

    std::string getNextShowablePopupOfferIdIsAuto(bool isAuto) override;
    std::shared_ptr<IPromotionPopup> getNextShowablePopupIsAuto(bool isAuto) override;
    std::shared_ptr<IPromotionPopup> getPopupForOffer(const std::string& offerId, bool isAuto = false) override;
    void addOfferIdToShownPopups(const std::string& offerId);

    void activateBadgeCycling() override;
    void deactivateBadgeCycling() override;
    void updatePromotionBadge();  // at each tick
    std::string getNextShowableBadgeOfferId();
    std::shared_ptr<IPromotionButton> getBadgeForOffer(const std::string& offerId) override;
    bool offerHasBadgeConfiguration(const std::string& offerId) const;
    double getBadgeCycleCooldownTime();  // -1: the current badge stays
    void addOfferIdToShownBadges(const std::string& offerId);
    void resetShownBadges();
    void loadPreviouslyShownOffers();  // begins a new round: rounds are not saved

    PromotionActionDelegateReturnType executeAction(const std::string& type, const PopupActionParametersVO& parameters,
                                                    const OutcomeEvents& success,
                                                    const OutcomeEvents& failure) override;

private:
    std::string CurrentBadge() const { return shownBadgeForOfferIds_.empty() ? "" : shownBadgeForOfferIds_.back(); }
    bool IsBadgeChangeDue();

    std::shared_ptr<IPromotionSystemBase> promoSystem_;
    IPromotionSystemClientDelegate* gameDelegate_ = nullptr;
    TextList shownPopupForOfferIds_;  // the latest last
    TextList shownBadgeForOfferIds_;  // in this round
    double lastBadgeChange_ = kNoTime;
    bool badgeCyclingActive_ = false;
    std::unique_ptr<CSTimer> updateBadgeTimer_;
    std::shared_ptr<IPromotionButton> oldBadge_;
};

}  // namespace tessaron::promotionsystem
