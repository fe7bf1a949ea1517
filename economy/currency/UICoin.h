#pragma once
// A coin or a note on its way to the currency bar.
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
    float speed_ = 0;         // that it gathers: parts of the way that is left, in a second
    float speedCurrent_ = 0;  // it waits as long as this is negative
    float acceleration_ = 0;
    engine::Vector3 destination_;
};
