#pragma once
#include <optional>

#include "promotions/game/types.h"

namespace Brum_PromotionSystem {

// What the game knows of one promotion.
class PromoDefinition {
public:
    using StringGetter = std::function<std::string()>;
    using StringListGetter = std::function<TextList()>;

    class Badge {
    public:
        Badge(int priority, float cycleCooldown, bool hasVisibleTimer)
            : priority_(priority), cycleCooldown_(cycleCooldown), hasVisibleTimer_(hasVisibleTimer) {}
        static Badge NullBadge() { return {0, 0, false}; }

        int Priority() const { return priority_; }
        float CycleCooldown() const { return cycleCooldown_; }
        bool HasVisibleTimer() const { return hasVisibleTimer_; }

    private:
        int priority_;
        float cycleCooldown_;
        bool hasVisibleTimer_;
    };

    // The events that an action raises when it has succeeded or failed.
    class ActionEvents {
    public:
        TextList SuccessEvents() const { return success_ ? success_() : TextList(); }
        TextList FailureEvents() const { return failure_ ? failure_() : TextList(); }
        void SetSuccessEventsGetter(StringListGetter getter) { success_ = std::move(getter); }
        void SetFailureEventsGetter(StringListGetter getter) { failure_ = std::move(getter); }

    private:
        StringListGetter success_, failure_;
    };

    // A button of the popup. It asks its source each time, since what it sells may depend on the player.
    class PopupAction {
    public:
        PopupAction(std::string promoId, std::string actionId, StringGetter typeGetter, StringGetter parameterGetter);
        static PopupAction NullAction() { return {"", "", nullptr, nullptr}; }
        static PopupAction Fixed(std::string promoId, std::string actionId, std::string type, std::string parameter,
                                 TextList successEvents, TextList failureEvents);

        const std::string& Id() const { return actionId_; }
        const std::string& PromoId() const { return promoId_; }
        std::string Type() const { return type_ ? type_() : ""; }  // one of ActionTypes
        std::string Parameter() const { return parameter_ ? parameter_() : ""; }
        TextList SuccessEvents() const { return events_.SuccessEvents(); }
        TextList FailureEvents() const { return events_.FailureEvents(); }
        void SetSuccessEventsGetter(StringListGetter getter) { events_.SetSuccessEventsGetter(std::move(getter)); }
        void SetFailureEventsGetter(StringListGetter getter) { events_.SetFailureEventsGetter(std::move(getter)); }
        bool EventsIsNull() const { return false; }  // every action has event lists, maybe empty ones

        bool IsNull() const { return actionId_.empty(); }
        PopupAction Snapshot() const;  // a copy with the current values

    private:
        std::string actionId_, promoId_;
        StringGetter type_, parameter_;
        ActionEvents events_;
    };

    PromoDefinition(std::string promoId, const std::string& bundleId);
    static const PromoDefinition& NullObjectPromoDefinition();

    const std::string& PromoId() const { return promoId_; }
    const std::string& BundleId() const { return bundleId_; }  // lower case; empty when it has none
    bool HasBadge() const { return badge_.has_value(); }
    Badge GetBadge() const { return badge_.value_or(Badge::NullBadge()); }
    bool PopupIsVisible() const { return popupIsVisible_; }
    bool UseCustomPopupGfx() const { return useCustomPopupGfx_; }
    const std::string& PopupDismissEvent() const { return popupDismissEvent_; }
    const TextList& ProductsThatKill() const { return productsThatKill_; }  // owning them ends the promotion
    bool NeedsAllProductsToKill() const { return needsAllProductsToKill_; }
    const TextMap& StoreReplacements() const { return storeReplacements_; }  // replaced product: its replacement

    PopupAction GetPopupAction(int actionIndex) const;  // "<id>_action", "<id>_action_1", ...; else a null action
    std::vector<PopupAction> GetOrderedActions() const;

    void SetBadgeProperties(int priority, float cycleCooldown, bool hasVisibleTimer);
    void SetPopupVisibility(bool visible) { popupIsVisible_ = visible; }
    void SetUseCustomGfxPopup(bool use) { useCustomPopupGfx_ = use; }
    void SetPopupDismissEvent(std::string eventName) { popupDismissEvent_ = std::move(eventName); }
    // Ignored if there is an action with this id already.
    void SetPopupAction(const std::string& actionId, StringGetter actionTypeGetter, StringGetter actionParameterGetter,
                        StringListGetter successEventsGetter, StringListGetter failureEventsGetter);
    void SetProductsThatKill(TextList products, bool needsAll);
    void SetStoreReplacements(TextMap replacements) { storeReplacements_ = std::move(replacements); }

private:
    std::string promoId_, bundleId_;
    std::optional<Badge> badge_;
    bool popupIsVisible_ = false;
    bool useCustomPopupGfx_ = false;
    std::vector<PopupAction> popupActions_;
    std::string popupDismissEvent_;
    TextList productsThatKill_;
    bool needsAllProductsToKill_ = false;
    TextMap storeReplacements_;
};

using PopupAction = PromoDefinition::PopupAction;

struct PromoActionFactory {
    static PromoAction From(const PopupAction* action, int index);
};

// The parameter of a "url" action holds two addresses: "<iOS>#<Android>".
class ActionParametersHelper {
public:
    static std::string CreateUrlParameter(const std::string& iosUrl, const std::string& androidUrl);
    static std::string GetIosUrl(const std::string& parameter) { return GetUrlAtIndex(parameter, 0); }
    static std::string GetAndroidUrl(const std::string& parameter) { return GetUrlAtIndex(parameter, 1); }

private:
    static std::string GetUrlAtIndex(const std::string& parameter, size_t index);
};

}  // namespace Brum_PromotionSystem
