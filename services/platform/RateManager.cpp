#include "services/platform/RateManager.h"

#include "engine/storage/Settings.h"

static constexpr const char* kRatePromptsKey = "rate_num_shown_version_";
static constexpr const char* kRateEverSeenKey = "rate_ever_seen_one";

int RateManager::Stored(const std::string& key, int otherwise) const {
    return engine::Settings::Shared().GetInt(key + GetVersionString(), otherwise);
}

void RateManager::Store(const std::string& key, int value) const {
    engine::Settings::Shared().SetInt(key + GetVersionString(), value);
    engine::Settings::Shared().Save();
}

int RateManager::numPopupsShownInCurrentVersion() const {
    return Stored(kRatePromptsKey);
}

bool RateManager::hasEverSeenOnePopup() {
    return engine::Settings::Shared().GetInt(kRateEverSeenKey) == 1;
}

void RateManager::SetPopupWasSeenFlag() {
    if (hasEverSeenOnePopup()) return;
    engine::Settings::Shared().SetInt(kRateEverSeenKey, 1);
    engine::Settings::Shared().Save();
}

void RateManager::ShowPopupOnConditions() {
    if (!RateIsEnabled() || uiFlowLocksRate || !ConditionsAreMet() || !service->CanShowPopup() || isShowingPopup)
        return;
    ShouldTriggerIntermediatePopup() ? TriggerIntermediatePopup() : TriggerRatePopup();
}

void RateManager::TriggerRatePopup() {
    if (service->CanShowPopup()) isShowingPopup = true;
    service->ShowPopup();
}

void RateManager::PopupWillAppearBehaviour() {
    isShowingPopup = true;
    Store(kRatePromptsKey, numPopupsShownInCurrentVersion() + 1);
    SetPopupWasSeenFlag();
    OnPopupShown();
}

void RateManager::PopupWillDisappearBehaviour() {
    isShowingPopup = false;
    OnPopupDismissed();
}
