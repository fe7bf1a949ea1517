#include "localbackend/match/OfflineProgressionHelper.h"

#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "economy/bags/BagData.h"
#include "localbackend/economy/OfflineBagConfigCatalog.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/OfflineBackendState.h"

int OfflineProgressionHelper::ApplyMatchXp(OfflineBackendState& state, int tierId, bool won) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!configuration) return 0;
    auto tier = configuration->tiersData.Get(tierId > 0 && configuration->tiersData.contains(tierId) ? tierId : 1);
    if (!tier) return 0;
    // Rounded as on the results page.
    auto plain = static_cast<float>(won ? tier->rewardXpWin : tier->rewardXpLoss);
    int amount = engine::RoundToInt(plain + OfflineCurrencyHelper::GetBallBonus(BallBonusType::xp) / 100 * plain);
    AddXp(state, amount);
    return amount;
}

void OfflineProgressionHelper::AddXp(OfflineBackendState& state, int amount) {
    state.xp = SaturatedInt(int64_t{state.xp} + amount);
    ApplyLevelUps(state);
}

static void GrantLevelBag(OfflineBackendState& state, const std::string& award) {
    std::string category = engine::Lower(award);
    if (category != OfflineBagConfigCatalog::NormalizeCardTier(category)) return;
    if (auto bag = OfflineBagConfigCatalog::TryGetShopBagByCategory(category)) state.AddProductQuantity(bag->id, 1);
}

void OfflineProgressionHelper::ApplyLevelUps(OfflineBackendState& state) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    while (configuration && configuration->progressDictionary.contains(state.level)) {
        int need = configuration->GetXPToNextLevel(state.level);
        if (need <= 0 || state.xp < need) return;
        state.AddCash(configuration->GetLevelUpGoldPrize(state.level));
        state.AddCoins(configuration->GetLevelUpCashPrize(state.level));
        GrantLevelBag(state, configuration->GetLevelUpBagPrize(state.level));
        ++state.level;
        state.xp -= need;
    }
}
