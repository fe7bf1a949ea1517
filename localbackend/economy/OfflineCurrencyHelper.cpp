#include "localbackend/economy/OfflineCurrencyHelper.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "economy/balls/BallsBonuses.h"
#include "localbackend/OfflineBackendState.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "protocol/free_coins_bonus.h"

using namespace vazizo;

static_assert(OfflineCurrencyHelper::StartingSoftCurrency == OfflineBackendState::kStartingCoins &&
              OfflineCurrencyHelper::StartingHardCurrency == OfflineBackendState::kStartingCash);

static bool NamesCash(std::string_view currency) {
    return currency == "cash" || currency == "hard_currency";
}

bool OfflineCurrencyHelper::TryDebitCurrency(OfflineBackendState& state, std::string_view currency, int amount) {
    uint64_t& balance = NamesCash(currency) ? state.hardCurrency : state.softCurrency;
    uint64_t price = std::max(amount, 0);
    if (balance < price) return false;
    balance -= price;
    return true;
}

user_info_update OfflineCurrencyHelper::Credit(OfflineBackendState& state, bool isCash, int amount) {
    isCash ? state.AddCash(amount) : state.AddCoins(amount);
    return DescribeChange(state, isCash, amount);
}

// ---- Messages

user_info_update OfflineCurrencyHelper::DescribeChange(const OfflineBackendState& state, bool isCash, int delta) {
    user_info_update update{.type = isCash ? UpdateType::cash : UpdateType::coins, .delta_amount = delta};
    RefreshCurrencyUpdate(state, update);
    return update;
}

user_info_update OfflineCurrencyHelper::BuildCurrencyUpdate(const OfflineBackendState& state, std::string_view currency,
                                                            int spent) {
    return DescribeChange(state, NamesCash(currency), -spent);
}

void OfflineCurrencyHelper::RefreshCurrencyUpdate(const OfflineBackendState& state, user_info_update& update) {
    if (update.type == UpdateType::cash) update.final_amount = state.ReportedCash();
    if (update.type == UpdateType::coins) update.final_amount = state.ReportedCoins();
}

void OfflineCurrencyHelper::DispatchUserInfoUpdate(UpdateType type, int deltaAmount, int finalAmount) {
    OfflineProtobufBuilders::Reply(
        req::type_enum::user_info_update, &req::user_info_update_data,
        user_info_update{.type = type, .delta_amount = deltaAmount, .final_amount = finalAmount});
}

void OfflineCurrencyHelper::DispatchLevelUpdates(const OfflineBackendState& state, int levelsGained) {
    DispatchUserInfoUpdate(UpdateType::cash, 0, state.ReportedCash());
    DispatchUserInfoUpdate(UpdateType::coins, 0, state.ReportedCoins());
    DispatchUserInfoUpdate(UpdateType::level, levelsGained, state.level);
}

// ---- The balances on the screen

bool OfflineCurrencyHelper::SynchronizeBalances(const OfflineBackendState& state) {
    PlayerData* player = PlayerData::Instance();
    if (!player || state.userId.empty() || player->userData.id != state.userId) return false;
    const uint64_t coins = player->WithoutHeld(false, state.softCurrency);
    const uint64_t cash = player->WithoutHeld(true, state.hardCurrency);
    const bool haveChanged = player->userData.softCurrency != coins || player->userData.hardCurrency != cash;
    player->userData.softCurrency = coins;
    player->userData.hardCurrency = cash;
    return haveChanged;
}

bool OfflineCurrencyHelper::CanSynchronizeOnPage(std::string_view pageName) {
    return !pageName.empty() && pageName != "IngamePage" && pageName != "RewardPage" && pageName != "MatchMakingPage";
}

// ---- Bonuses

static int ConfiguredBonus(const char* parameter, int otherwise) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    return configuration ? configuration->GetGeneralParameter(parameter, otherwise) : otherwise;
}

float OfflineCurrencyHelper::GetBallBonus(BallBonusType type) {
    BallsBonuses* bonuses = BallsBonuses::Get();
    return bonuses ? bonuses->GetBallBonusValueByType(type) : 0;
}

int OfflineCurrencyHelper::GetDailyBonusAmount() {
    return ConfiguredBonus("dailyBonus", 100);
}

int OfflineCurrencyHelper::GetFreeCoinsAmount() {
    return ConfiguredBonus("freeCoinsBonus", FreeCoinsAmount) + engine::ToInt(GetBallBonus(BallBonusType::coins));
}

int OfflineCurrencyHelper::GetFreeCoinsSecsSinceLast(const OfflineBackendState& state) {
    if (state.lastFreeCoinsUnixMs <= 0) return FreeCoinsCooldownSecs;
    return std::max(0, SaturatedInt(OfflineProtobufBuilders::CurrentServerSeconds() - state.lastFreeCoinsUnixMs));
}

free_coins_bonus OfflineCurrencyHelper::BuildFreeCoinsBonus(const OfflineBackendState& state) {
    return {.secs_since_last = GetFreeCoinsSecsSinceLast(state),
            .interval_in_secs = FreeCoinsCooldownSecs,
            .delta_amount = GetFreeCoinsAmount()};
}

int OfflineCurrencyHelper::CalculateLossRefund(int entryFee, float lossBonusPercent) {
    if (entryFee < 1) return 0;
    return std::max(0, engine::RoundToInt(static_cast<float>(entryFee) / 100 * -lossBonusPercent));
}

int OfflineCurrencyHelper::ApplyLossRefund(OfflineBackendState& state, int entryFee, bool isFriendChallenge) {
    int refund = isFriendChallenge ? 0 : CalculateLossRefund(entryFee, GetBallBonus(BallBonusType::loss));
    state.AddCoins(refund);
    return refund;
}

// ---- Spins

int OfflineCurrencyHelper::GetDailySpinsOwned(const OfflineBackendState& state) {
    return std::max(0, state.GetProductQuantity(DailySpinProductId));
}

int OfflineCurrencyHelper::GetRemainingSpinCooldownSeconds(const OfflineBackendState& state) {
    int64_t left = state.nextFreeBonusSpinAtUnixMs - OfflineProtobufBuilders::CurrentServerTimestampMs();
    return left <= 0 ? 0 : SaturatedInt((left + 999) / 1000);
}

int OfflineCurrencyHelper::GetSecsUntilNextFreeBonusSpin(const OfflineBackendState& state) {
    return GetRemainingSpinCooldownSeconds(state);
}

bool OfflineCurrencyHelper::CanSpin(const OfflineBackendState& state) {
    return GetDailySpinsOwned(state) > 0 || GetRemainingSpinCooldownSeconds(state) < 1;
}

bool OfflineCurrencyHelper::TryBeginSpin(OfflineBackendState& state, bool& usedInventorySpin) {
    usedInventorySpin = GetDailySpinsOwned(state) > 0;
    if (usedInventorySpin) state.AddProductQuantity(DailySpinProductId, -1);
    return usedInventorySpin || CanSpin(state);
}

void OfflineCurrencyHelper::CompleteSpin(OfflineBackendState& state, bool usedInventorySpin) {
    if (!usedInventorySpin)
        state.nextFreeBonusSpinAtUnixMs =
            OfflineProtobufBuilders::CurrentServerTimestampMs() + FreeBonusSpinCooldownSecs * 1000;
}
