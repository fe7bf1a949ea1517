#pragma once
// Money that the player owns already, but that a screen has still to show him. Until HandOver(), the balance is shown
// without it. The destructor hands it over, too: no money stays hidden when its screen is gone.
// After a new session has begun, HandOver() does nothing: the new balances include the money.
#include "engine/scene/Component.h"

class PlayerData;

class HeldMoney {
public:
    // `isInBalance`: the shown balance includes the amount, as after the start of a session, and is lowered by it now.
    HeldMoney(bool isCash, int amount, bool isInBalance = false);
    HeldMoney(const HeldMoney&) = delete;
    HeldMoney& operator=(const HeldMoney&) = delete;
    ~HeldMoney() { HandOver(); }

    bool IsCash() const { return isCash_; }
    int Amount() const { return amount_; }  // what is left to hand over
    void HandOver();                        // adds it to the shown balance; does nothing when called again

private:
    void Add(int amount) const;

    engine::Ref<PlayerData> player_;
    int session_ = 0;
    bool isCash_;
    int amount_;
};
