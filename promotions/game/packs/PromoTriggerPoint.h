#pragma once
// Opens a pack's window after some visits to a page, at random.
#include <string>
#include <string_view>

class PromoTriggerPoint {
public:
    PromoTriggerPoint(std::string promoId, std::string pageName, int counterRandomMin, int counterRandomMax,
                      int probability);

    const std::string& GetPromoId() const { return promoId_; }
    void SetEnabled(bool enabled) { enabled_ = enabled; }
    bool OnTrigger(std::string_view page);  // true: the window should open
    void Reset();                           // chooses a new random number of visits

private:
    std::string promoId_, pageName_;
    int counter_ = 0;  // visits
    int counterRandomMin_, counterRandomMax_, counterRandom_ = 0;
    int probability_;  // percent
    bool enabled_ = true;
};
