#pragma once
// Pays out a prize of coins or cash: its card counts down, and the money flies to the currency bar.
#include "engine/scene/Component.h"

class UICurrencyBar;
class UICurrencyItem;

class GalleryMoney : public engine::Component {
public:
    engine::Ref<UICurrencyBar> bar;
    engine::Ref<UICurrencyItem> coins, cash;

    void PayCoins();
    void PayCash();

    void OnStart() override;
};
