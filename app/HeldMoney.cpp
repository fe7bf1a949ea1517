#include "app/HeldMoney.h"

#include <algorithm>
#include <utility>

#include "app/PlayerData.h"

HeldMoney::HeldMoney(bool isCash, int amount, bool isInBalance)
    : player_(PlayerData::Instance()), isCash_(isCash), amount_(std::max(amount, 0)) {
    if (!player_) return;
    session_ = player_->SessionCount();
    if (isInBalance) Add(-amount_);
    player_->OnCareerServerRewardReceived(isCash_, amount_);
}

void HeldMoney::HandOver() {
    const int amount = std::exchange(amount_, 0);
    if (amount <= 0 || !player_ || player_->SessionCount() != session_) return;
    player_->OnCareerClientRewardCollected(isCash_, amount);
    Add(amount);
}

void HeldMoney::Add(int amount) const {
    isCash_ ? player_->AddHardCurrency(amount) : player_->AddSoftCurrency(amount);
}
