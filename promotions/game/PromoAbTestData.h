#pragma once
#include <algorithm>

#include "promotions/game/types.h"

namespace Brum_PromotionSystem {

// The player's A/B groups whose promotion events are still to be raised.
class PromoAbTestData {
public:
    static std::string BuildEventKey(const std::string& testId, const std::string& group) {
        return testId + "#" + group;
    }

    void AddAbTest(const std::string& testId, const std::string& group) { currentAbTests_.Set(testId, group); }
    void ClearAbTests() {
        currentAbTests_.clear();
        sentEvents_.clear();
    }
    std::string GetGroupForAbTest(const std::string& testId) const {
        const std::string* group = currentAbTests_.Find(testId);
        return group ? *group : "";
    }
    bool WasEventSent(const std::string& testId, const std::string& group) const {
        return std::ranges::count(sentEvents_, BuildEventKey(testId, group));
    }
    void OnAbTestEventSent(const std::string& testId, const std::string& group) {
        if (!WasEventSent(testId, group)) sentEvents_.push_back(BuildEventKey(testId, group));
    }
    const TextMap& GetCurrentAbTests() const { return currentAbTests_; }
    const TextList& GetSentEvents() const { return sentEvents_; }

private:
    TextMap currentAbTests_;
    TextList sentEvents_;
};

}  // namespace Brum_PromotionSystem
