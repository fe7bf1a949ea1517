#pragma once
// A coin or a banknote that flies to the currency bar.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

enum class CoinTypes { Coin, Cash };

class UICoin : public engine::Component {
public:
    using CoinTypes = ::CoinTypes;

    void Setup(CoinTypes eType);  // it heads for where the bar's icon is now
    bool IsCash() const { return type_ == CoinTypes::Cash; }

    void OnFrame() override;

private:
    CoinTypes type_ = CoinTypes::Coin;
    float speed_ = 0;         // top speed: share of the remaining way per second
    float speedCurrent_ = 0;  // the coin waits while this is negative
    float acceleration_ = 0;
    engine::Vector3 destination_;
};
