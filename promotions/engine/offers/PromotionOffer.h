#pragma once
#include <span>

#include "promotions/engine/config/PromoVO.h"
#include "promotions/engine/config/PropertyList.h"
#include "promotions/engine/interfaces.h"

namespace tessaron::promotionsystem {

class ButtonConfigurationVO;
class NotificationDataVO;
class PopupActionVO;
class TriggerEventVO;

// Saved as numbers: keep the order.
enum class StateOffer { NOT_STARTED, WAIT_WAKE_UP_TRIGGER, WAIT_START_TRIGGER, ACTIVE, KILLED };
const char* getTag(StateOffer state);

// One promotion. From its start date on it repeats a cycle: it waits for its start trigger, is active until its badge
// end trigger, and sleeps until its wake-up trigger. A missing start or wake-up trigger is skipped. The end date, the
// kill trigger or a purchase can end the offer for good. Each state begins when its trigger was due, so an offer
// catches up after the game was closed. Events are delivered at once, so any call may lead to another call of the same
// offer.
class PromotionOffer : public PromoVO, public IListableResources {
public:
    using Trigger = std::shared_ptr<TriggerEventVO>;

    static constexpr const char* PROMOTION_OFFER_POP_UP_DISMISS_TRIGGER_NAME = "PROMO_OFFER_POP_UP_TRIGGER";
    // Events, each followed by the offer's name. Configurations use these spellings.
    static constexpr const char* PROMOTION_OFFER_POP_UP_DISMISS_EVENT = "PROMO_OFFER_POP_UP_DISMISS_";
    static constexpr const char* PROMOTION_OFFER_POP_UP_DISMISSED_EVENT = "PROMO_OFFER_POP_UP_DISMISSED_";
    static constexpr const char* PROMOTION_OFFER_ACTION_SUCCESS_EVENT = "PROMO_OFFER_ACTION_SUCCESS_";
    static constexpr const char* PROMOTION_OFFER_ACTION_FAILURE_EVENT = "PROMO_OFFER_ACITON_FAILURE_";

    // Keys of the saved state, spelled as they are stored.
    static constexpr const char* START_TRIGGER_STATE = "startTriggerState";
    static constexpr const char* WAKE_UP_TRIGGER_STATE = "wakeupTriggerState";
    static constexpr const char* BADGE_END_TRIGGER_STATE = "badgeEndTriggerState";
    static constexpr const char* POP_UP_TRIGGER_STATE = "popUpTriggerState";
    static constexpr const char* POP_UP_DISSMISSED_TRIGGER_STATE = "popUpDismissedTriggerState";
    static constexpr const char* KILL_TRIGGER_STATE = "killTriggerState";
    static constexpr const char* RESET_TRIGGER_STATE = "resetTriggerState";
    static constexpr const char* INTERRUPT_TRIGGER_STATE = "interruptTriggerState";
    static constexpr const char* RESUME_TRIGGER_STATE = "resumeTriggerState";
    static constexpr const char* PROMOTION_ACTIONS_STATE = "promotionActionsState";
    static constexpr const char* CURRENT_TIMESTAMP_STATE = "currentTimestampState";
    static constexpr const char* LAST_ACTIVATION_TIMESTAMP_STATE = "lastActivation";
    static constexpr const char* PROMOTION_OFFER_STATE = "promotionOfferState";
    static constexpr const char* POP_UP_ACTIVE_STATE = "popupActiveState";
    static constexpr const char* INTERRUPT_PROMOTION_STATE = "interrumptPromotionState";

    // ==== Configuration
    std::string uniqueId;    // the host's name for it
    OptionalText offerName;  // required
    bool shouldInstanceOffer = true;
    std::optional<Date> startDate, endDate;
    Trigger startTrigger, badgeEndTrigger, wakeUpTrigger, killTrigger;
    Trigger resetTrigger;                     // back to NOT_STARTED
    Trigger interruptTrigger, resumeTrigger;  // withdraw it for a while; its state stays the same
    Trigger popUpTrigger;                     // shows the popup again
    std::string promoToken;
    ValueMap promoTokenParameter;
    Objects<StoreChangeVO> storeChanges;

    double badgePriority = 0;  // higher first
    double badgeCycleCooldown = 0;
    OptionalText badgeText, badgeImage;
    std::shared_ptr<ButtonConfigurationVO> badgeConfiguration, badgeConfigurationWeb;

    bool activatePopUpOnOfferActivation = true;
    std::string popupImage, popUpButtonText;
    std::shared_ptr<PopupCustomData> popUpCustomData;
    std::shared_ptr<PopupActionVO> popUpAction;  // is also in `popUpActions`, with an empty key
    ByName<std::shared_ptr<PopupActionVO>> popUpActions;
    bool popUpActionKillsOffer = false, popUpActionDeactivatesOffer = false, popUpActionDismissesPopUp = false;

    std::shared_ptr<NotificationDataVO> beforeBeginNotification, activeNotification, beforeEndNotification;

    bool hidePromotion = false, hidePromotionWeb = false, hidePromotionTessaron = false, hidePromotionFacebook = false;
    bool hidePromotionMobile = false, hidePromotionIOS = false;  // these four hide nothing
    bool hidePromotionAmazon = false, hidePromotionAndroid = false;

    // ==== Progress
    double lastActivationTimestamp = 0;
    IPromotionOfferDelegate* delegate = nullptr;  // its promotion system

    const std::string& Name() const { return name_; }
    bool HidePromotion() const { return hidePromotion || HidePromotionWeb(); }  // a hidden offer keeps its state
    bool HidePromotionWeb() const { return hidePromotionWeb || hidePromotionTessaron || hidePromotionFacebook; }
    bool IsInterrupted() const { return interruptPromotion_; }
    double CurrentTimestamp() const { return currentTimestamp_; }  // a whole second
    void SetCurrentTimestamp(double currentTime);
    void processTime(double currentTime);
    StateOffer getOfferState() const { return state_; }
    void setOfferState(StateOffer state, double timestamp = kNoTime);
    void kill();
    void reset();

    bool isPopUpActive() const { return popUpActive_; }  // queued or showing
    void setPopupActiveState(bool active);
    std::string getPopupDismissedEvent() const;  // posting it dismisses the popup
    std::string getKillEvent() const { return ""; }
    void actionSuccess(const PopupActionVO& action);
    void actionFailure(const PopupActionVO& action);

    const Objects<StoreChangeVO>& GetStoreChangesArray() const { return storeChanges; }
    void ApplyStoreChanges();     // unless they are applied already
    void WithdrawStoreChanges();  // only the changes that it has applied

    // ==== Times, in milliseconds from now; or -1
    double BadgeRemainingTime() const;
    double getDeltaToDisplayCloseToBeginNotification() const;
    double getDeltaToDisplayActiveNotification() const;      // negative when it has passed
    double getDeltaToDisplayCloseToEndNotification() const;  // negative when it has passed
    bool isOfferCloseToBegin() const;
    bool isOfferCloseToEnd() const;

    Value getState() const;
    void setState(const Value& state);  // the promotion system restores its own lists
    AssetList& getResourceList(AssetList& outputList) const override;
    std::string toString() const;

protected:
    bool handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) override;
    void OnMapped(const Value& obj) override;

private:
    struct Slot {
        Trigger PromotionOffer::* trigger;
        const char* key;  // in the configuration, or nullptr
        const char* stateKey;
        void (PromotionOffer::*handler)();
    };
    static std::span<const Slot> Slots();

    void BuildDismissedTrigger();
    void ConnectAction(PopupActionVO& action);

    void set_offer_state_not_started();
    void set_offer_wait_start_trigger(double ts);
    void set_offer_state_active(double ts);
    void set_offer_wait_wake_up_trigger(double ts);
    void set_offer_state_killed();

    void onStartTriggerActivated();
    void onWakeUpTriggerActivated();
    void onBadgeEndTriggerActivated();
    void onPopUpTriggerActivated();
    void onPopupDismissedTriggerActivated();
    void onKillTriggerActivated();
    void onResetTriggerActivated();
    void onInterruptTriggerActivated();
    void onResumeTriggerActivated();
    void onSuccessTriggerActivated_Popup();
    void onFailureTriggerActivated_Popup() {}

    bool IsIn(StateOffer state) const { return state_ == state && !HidePromotion(); }
    bool IsUnderWay() const { return state_ != StateOffer::NOT_STARTED && state_ != StateOffer::KILLED; }
    bool WaitsFor(const Trigger& trigger) const;
    double TimeOf(const Trigger& trigger) const;
    double Consume(const Trigger& trigger);
    void EndActivePeriod(double time);
    void Deactivate();
    void ClosePopup();
    void Retire();
    void Post(const std::string& eventName);

    std::string name_;
    Trigger popUpDismissedTrigger_;
    bool isSetUp_ = false;
    StateOffer state_ = StateOffer::NOT_STARTED;
    unsigned transitions_ = 0;
    double currentTimestamp_ = 0;
    double startTimestamp_ = 0, endTimestamp_ = 0;
    double resetTimestamp_ = kNoTime;  // of the last reset by a time trigger
    bool popUpActive_ = false;
    bool closingPopup_ = false;  // because the state is about to change
    bool interruptPromotion_ = false;
    Objects<StoreChangeVO> appliedStoreChanges_;
};

}  // namespace tessaron::promotionsystem
