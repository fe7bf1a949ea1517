#pragma once
#include "promotions/engine/config/PromoVO.h"
#include "promotions/engine/interfaces.h"

namespace tessaron::promotionsystem {

class TriggerEventVO;

// A condition: it is complete when all of its events have come, in any order, or else at the first of them.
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
    void reset() override;  // clears which events have come, as a restart does

    Value getState() const;
    void setState(const Value& state);

    void resolve(bool, int) override {}  // it is fixed once built

protected:
    void OnMapped(const Value& obj) override;

private:
    void enableEvents();
    void disableEvents();

    ByName<std::shared_ptr<TriggerEventVO>> triggerEvents_;
    bool listening_ = false;
};

}  // namespace tessaron::promotionsystem
