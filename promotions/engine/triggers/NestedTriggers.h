#pragma once
// Triggers that wait for other triggers, their children. A time trigger never fires as a child.
#include "promotions/engine/triggers/TriggerEventVO.h"

namespace tessaron::promotionsystem {

class WaitForSequencedNestedTriggersTriggerParameters : public TriggerParametersVO {
public:
    Objects<TriggerEventVO> activationTriggers;  // each needs a different name
    bool activateOnFirstTrigger = false;

    void reset(bool soft) override;

protected:
    bool handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) override;
};

class WaitForNestedTriggersTriggerParameters : public WaitForSequencedNestedTriggersTriggerParameters {};

// Activates when its children have fired in their order. If one fires before its predecessor, all must fire again.
class WaitForSequencedNestedTriggersTrigger : public TriggerEventVO {
public:
    static constexpr const char* TRIGGERS_MAP = "triggersMapState";

    void SetEnabled(bool value) override;
    void SetCurrentTimestamp(double value) override;
    bool trigger() override;
    ValueMap getState() const override;
    void setState(const Value& state) override;

protected:
    std::shared_ptr<TriggerParametersVO> BuildParameters(const Value& configuration) const override;
    void initialize() override;
    virtual void onTriggerActivated(const std::string& name);

    const Objects<TriggerEventVO>& Children() const;
    size_t MarkFired(const std::string& name);  // returns the child's index
    bool ActivatesOnFirst() const;

private:
    void StartOver();

    ByName<size_t> triggersMap_;
};

// Activates when all its children have fired, in any order.
class WaitForNestedTriggersTrigger : public WaitForSequencedNestedTriggersTrigger {
protected:
    std::shared_ptr<TriggerParametersVO> BuildParameters(const Value& configuration) const override;
    void onTriggerActivated(const std::string& name) override;
};

}  // namespace tessaron::promotionsystem
