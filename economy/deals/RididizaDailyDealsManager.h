#pragma once
// The deals of the day.
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "protocol/forward.h"

class RididizaDailyDealsManager : public engine::Component {
public:
    static RididizaDailyDealsManager* GetInstance();  // none where there are no deals

    bool AreOffersAvaiableAndBuyable() const;
    static bool isDealNew(std::string_view userId);  // the player hasn't seen it
    void RequestAllDealUpdate();                     // all cards are drawn anew

    void ReceivedDataFromServer(const vazizo::shop_deal_status* status);  // a session may have none
    bool IsDailyDeal(const std::string& purchaseId) const;
    void ProcessResult(const std::string& offerID, const std::vector<vazizo::user_info_update>& updates);
    void BoughtResult(const std::string& offerID);
};
