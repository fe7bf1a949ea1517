#pragma once
// A cup that was won, and the cards that come out of it.
#include <vector>

#include "engine/scene/Component.h"

class EquipToken;
enum class CurrencyType;

class UISpecialEventCupRewardPage : public engine::Component {
public:
    std::vector<EquipToken*> EquipTokens() const;
    void OnEquipItem(EquipToken& equipToken);
    void OnEquipTokenShown(EquipToken& equipToken);
    void EnableCurrencyBar(CurrencyType costType);
    void OnBackFromShop();
};
