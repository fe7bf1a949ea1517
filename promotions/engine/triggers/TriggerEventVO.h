#pragma once
#include "promotions/engine/config/PromoVO.h"

namespace tessaron::promotionsystem {

class PromotionMultiEventVO;

class TriggerParametersVO : public PromoVO {
public:
    int maxActivations = 0;        // until a hard reset; 0: no limit
    ValueList onActivationEvents;  // posted before the trigger's listeners are called
    std::shared_ptr<PromotionMultiEventVO> resetEvent, enableEvent, disableEvent;  // they listen while it is enabled

    void dispatchEvents();
    virtual void reset(bool soft);
};

// Decides when something happens. Its owner enables it, gives it the time and listens; a listener may reset or disable
// the trigger that is calling it. Late-resolved values are resolved once, when the trigger is built.
class TriggerEventVO : public PromoVO {
public:
    static constexpr const char* TRIGGER_WaitForEventTrigger = "JUSKPromoWaitForEventTrigger";
    static constexpr const char* TRIGGER_WaitForTimeTrigger = "JUSKPromoWaitForTimeTrigger";
    static constexpr const char* TRIGGER_WaitForMultiTimeTrigger = "JUSKPromoWaitForMultiTimeTrigger";
    static constexpr const char* TRIGGER_WaitForDeltaTimeTrigger = "JUSKPromoWaitForDeltaTimeTrigger";
    static constexpr const char* TRIGGER_WaitForNestedTriggersTrigger = "JUSKPromoWaitForNestedTriggersTrigger";
    static constexpr const char* TRIGGER_WaitForSequenceNestedTriggersTrigger =
        "JUSKPromoWaitForSequencedNestedTriggersTrigger";

    static constexpr const char* RESET_EVENT_STATE = "resetEventState";
    static constexpr const char* ENABLE_EVENT_STATE = "enableEventState";
    static constexpr const char* DISABLE_EVENT_STATE = "disableEventState";
    static constexpr const char* RESET_ON_DISABLE_STATE = "resetOnDisableState";
    static constexpr const char* NUM_ACTIVATIONS_STATE = "numActivationsState";
    static constexpr const char* ENABLED_STATE = "enabledState";

    bool enabled = false;  // as configured; see Enabled()
    bool resetOnDisable = false;
    int numActivations = 0;  // counted only if there is a limit
    std::string triggerName, triggerType;
    std::shared_ptr<TriggerParametersVO> parameters;  // each trigger class has a parameter class of its own
    ValueList eventLevels;
    bool receivedEvent = false;  // as a child: it has fired
    double currentTimestamp = kNoTime;
    Signal<const std::string&> S_TriggerActivated;  // with its name

    bool Enabled() const { return listening_; }
    virtual void SetEnabled(bool value);
    virtual void SetCurrentTimestamp(double value);
    virtual void reset(bool soft = false);  // a soft one keeps the count of activations
    virtual bool trigger();                 // true when it has activated
    bool CanActivate() const { return listening_ && !reachedMaxActivations(); }
    virtual bool reachedMaxActivations() const;
    std::string description() const;

    virtual ValueMap getState() const;
    virtual void setState(const Value& state);

    void resolve(bool, int) override {}  // resolved only once, when it is built

protected:
    virtual std::shared_ptr<TriggerParametersVO> BuildParameters(const Value& configuration) const;
    virtual void initialize() {}  // for subclasses; called if there are parameters

    template <class T>
    T* Parameters() const {
        return static_cast<T*>(parameters.get());
    }

private:
    bool handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) final;
    void OnMapped(const Value& obj) final;
    template <class Visit>
    void ForEachCondition(Visit visit) const;  // with the key of its saved state

    bool listening_ = false;
};

}  // namespace tessaron::promotionsystem
