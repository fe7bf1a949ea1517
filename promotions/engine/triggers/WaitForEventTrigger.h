#pragma once
#include "promotions/engine/triggers/TriggerEventVO.h"

namespace tessaron::promotionsystem {

class WaitForEventTriggerParameters : public TriggerParametersVO {
public:
    std::shared_ptr<PromotionMultiEventVO> activationEvent;
    int count = 1;  // completions needed for the first activation; each further one activates again

    void reset(bool soft) override;
};

// Activates when its condition is complete. The number of completions so far is not saved.
class WaitForEventTrigger : public TriggerEventVO {
public:
    void SetEnabled(bool value) override;
    void reset(bool soft = false) override;
    bool trigger() override;

    PromotionMultiEventVO* ActivationEvent() const;  // or nullptr
    TextList getActivationEvents() const;

protected:
    std::shared_ptr<TriggerParametersVO> BuildParameters(const Value& configuration) const override;
    void initialize() override;

private:
    int64_t nCount_ = 0;
};

}  // namespace tessaron::promotionsystem
