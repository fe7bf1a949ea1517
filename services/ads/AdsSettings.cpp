#include "services/ads/AdsSettings.h"

#include <algorithm>

#include "engine/scene/Type.h"

namespace Nool::Ads {

DESCRIBE_RECORD(AdsProviderUnitId) {
    FIELDS(Provider, UnitId);
}
DESCRIBE_RECORD(AdsPlacement) {
    FIELDS(Id, Type, Active, BannerSize, ProviderUnitIds);
}
DESCRIBE_RECORD(AdsAnyOfConditions) {
    FIELDS(Conditions);
}
DESCRIBE_RECORD(AdsEnableRules) {
    FIELDS(RequireAll, RequireAny);
}
DESCRIBE_RECORD(AdsProviderPriorityEntry) {
    FIELDS(Provider, Enabled, Priority, EnableRules);
}
DESCRIBE_RECORD(AdsGoogleConfigData) {
    FIELDS(AppId);
}
DESCRIBE_RECORD(AdsPellaroConfigData) {
    FIELDS(GameId);
}
DESCRIBE_RECORD(AdsAdiveryConfigData) {
    FIELDS(AppId, EnableMintegral);
}
DESCRIBE_RECORD(AdsTapsellConfigData) {
    FIELDS(AppKey);
}
DESCRIBE(AdsPlacementsConfig) {
    FIELDS(Placements);
}
DESCRIBE(AdsSettingsConfig) {
    FIELDS(Providers, InterstitialIntervalCount);
}
DESCRIBE(AdsAvailableInBuild) {
    FIELDS(Providers);
}
DESCRIBE(AdsProvidersConfig) {
    FIELDS(Google, Pellaro, Adivery, Tapsell);
}

std::string AdsPlacement::GetUnitId(AdsProvider provider) const {
    auto entry = std::ranges::find(ProviderUnitIds, provider, &AdsProviderUnitId::Provider);
    return entry == ProviderUnitIds.end() ? "" : entry->UnitId;
}

AdsPlacement* AdsPlacementsConfig::Find(std::string_view id) {
    auto found = std::ranges::find(Placements, id, &AdsPlacement::Id);
    return id.empty() || found == Placements.end() ? nullptr : &*found;
}

AdsPlacement* AdsPlacementsConfig::FindFirstOfType(AdsPlacementType type) {
    for (AdsPlacement& placement : Placements)
        if (placement.Type == type && !placement.Id.empty()) return &placement;
    return nullptr;
}

std::shared_ptr<AdsCondition> AdsCondition::Find(std::string_view name) {
    if (name == "AlwaysTrue") return std::make_shared<AdsCondition_AlwaysTrue>();
    if (name == "NotInEditor") return std::make_shared<AdsCondition_NotInEditor>();
    return nullptr;
}

static bool Holds(const std::shared_ptr<AdsCondition>& condition) {
    return condition && condition->Evaluate();
}

bool AdsAnyOfConditions::Evaluate() const {
    return std::ranges::any_of(Conditions, Holds);
}

bool AdsEnableRules::Evaluate() const {
    return std::ranges::all_of(RequireAll, Holds) && std::ranges::all_of(RequireAny, &AdsAnyOfConditions::Evaluate);
}

bool AdsAvailableInBuild::Contains(AdsProvider provider) const {
    return std::ranges::find(Providers, provider) != Providers.end();
}

void AdsAvailableInBuild::Add(AdsProvider provider) {
    if (!Contains(provider)) Providers.push_back(provider);
}

}  // namespace Nool::Ads
