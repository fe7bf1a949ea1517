#pragma once
#include "promotions/engine/config/PromoVO.h"
#include "promotions/engine/interfaces.h"

namespace tessaron::promotionsystem {

class TriggerEventVO;

// A condition: complete when all of its events have come, in any order; with activateOnFirstEvent, at the first one.
class PromotionMultiEventVO : public PromoVO, public IMultiTriggerEvent {
public:
    static constexpr const char* SEPARATOR = "_";
    static constexpr const char* ENABLED_STATE = "enabledState";
    static constexpr const char* TRIGGER_EVENTS_STATE = "triggerEventsState";

    bool activateOnFirstEvent = false;
    std::optional<ValueList> events;  // required; each a list of the parts of a name
    bool enabled = false;             // as configured; see Enabled()
    Signal<> S_TriggerActivated;

    ~PromotionMultiEventVO() override;

    bool Enabled() const { return listening_; }
    void SetEnabled(bool value);
    void addEvent(const ValueList& eventLevels);
    TextList getEvents() const;
    void eventReceived(const PromoEvent& triggerEvent);
    void activate() override;
    void reset() override;  // forgets which events have come; they aren't saved either

    Value getState() const;
    void setState(const Value& state);

    void resolve(bool, int) override {}  // resolved only once, when it is built

protected:
    void OnMapped(const Value& obj) override;

private:
    void enableEvents();
    void disableEvents();

    ByName<std::shared_ptr<TriggerEventVO>> triggerEvents_;
    bool listening_ = false;
};

}  // namespace tessaron::promotionsystem
