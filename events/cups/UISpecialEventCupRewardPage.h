#pragma once
// A cup that was won, and the cards that come out of it.
#include <vector>

#include "engine/scene/Component.h"
#include "events/ActiveEventState.h"
#include "events/types.h"

class EquipToken;
enum class CurrencyType;

class UISpecialEventCupRewardPage : public engine::Component {
public:
    void SetData(const std::vector<BagsProduct>& recivedList, SpecialEventCup cup, bool shouldShowCupAnimation,
                 const std::vector<SpecialEventReward>& eventRewards,
                 const std::vector<vazizo::user_info_update>& vipRewards);
    std::vector<EquipToken*> EquipTokens() const;
    void OnEquipItem(EquipToken& equipToken);
    void OnEquipTokenShown(EquipToken& equipToken);
    void EnableCurrencyBar(CurrencyType costType);
    void OnBackFromShop();
};
