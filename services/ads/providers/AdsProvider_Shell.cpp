#include "services/ads/providers/AdsProvider_Shell.h"

#include "engine/scene/Type.h"

namespace Nool::Ads {

DESCRIBE(AdsProvider_Google, AdsProviderBase) {}
DESCRIBE(AdsProvider_Pellaro, AdsProviderBase) {}

void AdsProvider_Shell::Init(AdsProvidersConfig* providersConfig) {
    AdsProviderBase::Init(providersConfig);
    Warn("SDK not integrated yet. Provider is a no-op shell.");
}

void AdsProvider_Shell::ShowPlacement(const ShowRequest& request) {
    Warn(engine::Str("ShowPlacement(", engine::NameOf(request.type), ", ", request.unitId,
                     ") failed — SDK not integrated."));
    if (request.type != AdsPlacementType::Banner) CallIfSet(request.onFail);
}

}  // namespace Nool::Ads
