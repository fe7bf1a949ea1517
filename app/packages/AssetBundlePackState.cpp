#include "app/packages/AssetBundlePackState.h"

#include "engine/scene/Time.h"

PackPriority AssetBundlePackState::GetPackPriority() const {
    if (state == State::LoadingFromCache || state == State::Loading) return PackPriority::Foreground;
    return state == State::Loaded ? PackPriority::NotDefined : intrinsicPriority;
}

void AssetBundlePackState::SetUsed() {
    lastUsageTime = engine::Time::Now();
}

float AssetBundlePackState::NotUsedSince() const {
    return engine::Time::Now() - lastUsageTime;
}
