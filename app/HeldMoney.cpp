#include "app/HeldMoney.h"

#include <utility>

#include "app/PlayerData.h"

HeldMoney::HeldMoney(bool isCash, int amount, bool isHeldBack)
    : player_(PlayerData::Instance()), isCash_(isCash), amount_(amount) {
    if (!player_) return;
    session_ = player_->SessionCount();
    if (!isHeldBack) player_->OnCareerServerRewardReceived(isCash, amount);
}

void HeldMoney::HandOver() {
    const int amount = std::exchange(amount_, 0);
    if (amount > 0 && player_ && player_->SessionCount() == session_) player_->HandOver(isCash_, amount);
}
