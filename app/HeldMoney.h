#pragma once
// Money that is the player's already, and that a screen has still to hand over. Balances show without it meanwhile.
// Whoever drops it has handed it over. A new session's balances show everything: then it has nothing left to give.
#include "engine/scene/Component.h"

class PlayerData;

class HeldMoney {
public:
    // `isHeldBack`: the profile counts it already, since the session began or the career gave it.
    HeldMoney(bool isCash, int amount, bool isHeldBack = false);
    HeldMoney(const HeldMoney&) = delete;
    HeldMoney& operator=(const HeldMoney&) = delete;
    ~HeldMoney() { HandOver(); }

    void HandOver();  // once

private:
    engine::Ref<PlayerData> player_;
    int session_ = 0;
    bool isCash_;
    int amount_;
};
