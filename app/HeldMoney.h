#pragma once
// Money that is the player's already, and that a screen has still to hand over. Balances show without it meanwhile.
// Whoever drops it has handed it over: so nothing is held unless a screen has it, or something waits to show it.
// A new session's balances show everything: then it has nothing left to give.
#include "engine/scene/Component.h"

class PlayerData;

class HeldMoney {
public:
    // `isInBalance`: the player's balance shows it already, as a new session's does.
    HeldMoney(bool isCash, int amount, bool isInBalance = false);
    HeldMoney(const HeldMoney&) = delete;
    HeldMoney& operator=(const HeldMoney&) = delete;
    ~HeldMoney() { HandOver(); }

    bool IsCash() const { return isCash_; }
    int Amount() const { return amount_; }  // what is left to hand over
    void HandOver();                        // once

private:
    void Add(int amount) const;

    engine::Ref<PlayerData> player_;
    int session_ = 0;
    bool isCash_;
    int amount_;
};
