#pragma once
// The deals of the day.
#include <string_view>

#include "engine/scene/Component.h"

class RididizaDailyDealsManager : public engine::Component {
public:
    static RididizaDailyDealsManager* GetInstance();  // none where there are no deals

    bool AreOffersAvaiableAndBuyable() const;
    static bool isDealNew(std::string_view userId);  // the player hasn't seen it
    void RequestAllDealUpdate();                     // all cards are drawn anew
};
