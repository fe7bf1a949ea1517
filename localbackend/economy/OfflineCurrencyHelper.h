#pragma once
// The player's coins and cash, the messages about them, and the waiting times of free coins and of the wheel.
#include <string_view>

#include "protocol/user_info_update.h"

enum class BallBonusType;
struct OfflineBackendState;

struct OfflineCurrencyHelper {
    using UpdateType = vazizo::user_info_update::type_enum;

    static constexpr int StartingSoftCurrency = 1000, StartingHardCurrency = 20;
    static constexpr int FreeCoinsCooldownSecs = 14'400;
    static constexpr int FreeCoinsAmount = 500;  // unless another is configured
    static constexpr int DailySpinProductId = 99'990;
    static constexpr int FreeBonusSpinCooldownSecs = 86'400;
    static constexpr int SpinPrizeAmount = 250;  // coins, when the wheel has nothing else to give

    // "cash" and "hard_currency" are cash, every other currency is coins.
    static bool TryDebitCurrency(OfflineBackendState& state, std::string_view currency, int amount);
    static vazizo::user_info_update BuildCurrencyUpdate(const OfflineBackendState& state, std::string_view currency,
                                                        int spent);
    static vazizo::user_info_update Credit(OfflineBackendState& state, bool isCash, int amount);
    static vazizo::user_info_update DescribeChange(const OfflineBackendState& state, bool isCash, int delta);

    static void DispatchUserInfoUpdate(UpdateType type, int deltaAmount, int finalAmount);
    static void DispatchLevelUpdates(const OfflineBackendState& state, int levelsGained);  // cash, coins, level
    static void RefreshCurrencyUpdate(const OfflineBackendState& state, vazizo::user_info_update& update);

    // Sets the player's money to the saved balances, less what screens still hold back. Returns whether it has changed.
    static bool SynchronizeBalances(const OfflineBackendState& state);
    static bool CanSynchronizeOnPage(std::string_view pageName);  // not on pages that count money up or down

    static float GetBallBonus(BallBonusType type);  // what the player's collection adds
    static int GetDailyBonusAmount();
    static int GetFreeCoinsAmount();
    static int GetFreeCoinsSecsSinceLast(const OfflineBackendState& state);
    static vazizo::free_coins_bonus BuildFreeCoinsBonus(const OfflineBackendState& state);

    static int CalculateLossRefund(int entryFee, float lossBonusPercent);  // -25 gives a quarter back
    static int ApplyLossRefund(OfflineBackendState& state, int entryFee, bool isFriendChallenge);

    static int GetDailySpinsOwned(const OfflineBackendState& state);
    static int GetRemainingSpinCooldownSeconds(const OfflineBackendState& state);
    static int GetSecsUntilNextFreeBonusSpin(const OfflineBackendState& state);
    static bool CanSpin(const OfflineBackendState& state);
    static bool TryBeginSpin(OfflineBackendState& state, bool& usedInventorySpin);  // owned spins go first
    static void CompleteSpin(OfflineBackendState& state, bool usedInventorySpin);
};
