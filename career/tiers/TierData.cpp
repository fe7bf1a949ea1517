#include "career/tiers/TierData.h"

#include <algorithm>

#include "app/packages/AssetBundleDownloadSettings.h"
#include "app/packages/AssetBundleManager2.h"
#include "app/PlayerData.h"
#include "app/settings/GameFeatureFlags.h"
#include "career/tiers/TiersAndStadiumsDownloadsManager.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "engine/base/Random.h"
#include "net/ServerConnection.h"
#include "stage/personalization/StadiumConfiguration.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "ui/shell/UIData.h"

using namespace engine;

std::string TierData::ToString() const {
    return Str("Id=", id, ", TierId=", TierId, ", stageName=", stageName, ", displayName=", displayName,
               ", entryFee=", entryFee, ", prize=", prize, ", taxes=", taxes, ", pointsToWin=", pointsToWin,
               ", gameplayType=", NameOf(gameplayType), ", gameplayRuleType=", NameOf(gameplayRuleType),
               ", miniGameType=", miniGameType, ", miniGameData=", miniGameData ? "set" : "none",
               ", turnTimeout=", turnTimeout, ", rewardXpWin=", rewardXpWin, ", rewardXpLoss=", rewardXpLoss,
               ", matchDuration=", matchDuration, ", stadiumId=", stadiumId);
}

// ---- Whether it can be played

bool TierData::IsComingSoonBlocked() const {
    return isComingSoon && !GameFeatureFlags::UnlockComingSoonTiers();
}

bool TierData::IsOptionalPackReady(const std::string& name) {
    if (name.empty() || SameIgnoringCase(name, "none")) return true;
    const auto* downloads = TiersAndStadiumsDownloadsManager::Get();
    return !downloads || !downloads->IsPackRegistered(name) || downloads->GetIsPackLoaded(name);
}

bool TierData::IsTierRedyOnDevice() const {
    if (*AssetBundleDownloadSettings::SkipAllDownloads || *ServerConnection::UseOfflineBackend) return true;
    const auto* looks = StadiumPersonalization::Get();
    auto stadium = looks && stadiumId > 0 ? looks->GetStadiumConfiguration(stadiumId) : nullptr;
    return IsOptionalPackReady(packageName) && (!stadium || IsOptionalPackReady(stadium->packageName));
}

// ---- Number of players shown

static int InflatedPopulation(const TierData& tier, int real) {
    Random& random = Random::Shared();
    size_t steps = std::min(tier.populationThresholds.size(), tier.populationMultipliers.size());
    if (steps == 0) {
        int least = std::max(15, real / 2);
        return random.Range(least, std::max(10 * tier.id + 2 * real, least + 1) + 1);
    }

    size_t step = 0;
    while (step + 1 < steps && tier.populationThresholds[step] < real) ++step;
    int base = step == 0 ? tier.populationThresholds[0] : real;
    int players = ToInt(tier.populationMultipliers[step] * static_cast<float>(base));
    int mostPercent = step < tier.populationRandomPlusPerc.size() ? tier.populationRandomPlusPerc[step] : 0;
    return mostPercent > 0 ? players + players * random.Range(0, mostPercent) / 100 : players;
}

int TierData::GetTierDisplayPopulation() const {
    static constexpr float kKeptSeconds = 30;

    int real = PlayerData::Instance()->GetTierInfo(id).population;
    if (ConfigurationManager::Instance()->IsRealPopulationForced()) return real;
    if (lastPopulationTime >= 0 && TimeManager::time() - lastPopulationTime < kKeptSeconds) return lastPopulationValue;

    int players = InflatedPopulation(*this, real), jitter = std::max(5, players / 6);
    lastPopulationTime = TimeManager::time();
    return lastPopulationValue = std::max(players + Random::Shared().Range(-jitter, jitter + 1), 1);
}

void TierData::ResetAllDisplayPopulationCaches(const ConfigTable<int, TierData>& tiers) {
    for (const auto& [id, tier] : tiers) tier->ResetDisplayPopulationCache();
}

// ---- Pictures

void TierData::BeginDownloadImages() {
    using namespace AssetBundles2;
    if (!imagesDownload)
        imagesDownload = AssetBundleManager2::PreLoadAssetBundle(Utility::GetPlatformName(), imagesBundleName);
}

bool TierData::DownloadedImages() const {
    return imagesDownload && imagesDownload->IsDone();
}

bool TierData::UpdateImagesDownload() {
    if (!DownloadedImages()) return false;
    FinishDownloadImages(imagesDownload->assetBundle.get());
    return true;
}

void TierData::FinishDownloadImages(const ContentPackage* bundle) {
    if (!bundle) return;
    auto picture = [&](const char* name) {
        auto asset = bundle->LoadAsset(name);
        return asset ? asset->sprite : nullptr;
    };
    UIData::Get()->AddDownloadedTierImages(imagesBundleName, picture("logo"), picture("snap"));
    ResetDownloadImages();
}
