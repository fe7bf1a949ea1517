#include "services/ads/AdsProviderBase.h"

#include "engine/base/Log.h"
#include "engine/scene/Type.h"
#include "services/ads/AdsSettings.h"

namespace Nool::Ads {

DESCRIBE(AdsProviderBase) {}

void AdsProviderBase::Init(AdsProvidersConfig* providersConfig) {
    ProvidersConfig = providersConfig;
    Initialized = true;
}

bool AdsProviderBase::IsPlacementReady(AdsPlacementType type, const std::string& unitId) const {
    return IsReady() && !unitId.empty() && type != AdsPlacementType::Native;
}

void AdsProviderBase::Note(std::string_view line) const {
    engine::Log::Info(engine::Str("[Nool Ads/", engine::NameOf(ProviderType()), "] ", line));
}

void AdsProviderBase::Warn(std::string_view line) const {
    engine::Log::Warning(engine::Str("[Nool Ads/", engine::NameOf(ProviderType()), "] ", line));
}

}  // namespace Nool::Ads
