#include "ui/text/LocalizedRtlText.h"

#include <utility>

#include "app/LocalizationManager.h"
#include "engine/scene/Type.h"

DESCRIBE(LocalizedRtlText, RtlTextEx) {
    FIELDS(localizationId, prefix, suffix, emptyIfMissingLocalization);
    type.Method("SyncLanguageLayout", &Self::FollowLanguage);
}

void LocalizedRtlText::OnEnable() {
    RtlTextEx::OnEnable();
    Localize();
}

void LocalizedRtlText::FollowLanguage() {
    SyncLanguageLayout();
    if (!localizationId.empty()) Localize();
}

void LocalizedRtlText::SetLocalizationId(const std::string& id, bool clearReplaceConfs, bool forceLocalizeNow) {
    if (id != localizationId) {
        if (clearReplaceConfs) ClearReplacementConfigurations();
        oldLocalizationId_ = std::exchange(localizationId, id);
        Localize();
    } else if (forceLocalizeNow) {
        Localize();
    }
}

void LocalizedRtlText::SetLocalizationId(const std::string& id, const std::string& replaceOldValue,
                                         const std::string& replaceNewValue, bool isLocaleId) {
    replacementConfs_ = {{replaceOldValue, replaceNewValue, isLocaleId}};
    oldLocalizationId_ = std::exchange(localizationId, id);
    Localize();
}

void LocalizedRtlText::AddReplacementConfiguration(const std::string& oldValue, const std::string& newValue,
                                                   bool isLocaleId) {
    replacementConfs_.push_back({oldValue, newValue, isLocaleId});
}

void LocalizedRtlText::SetText(std::string_view newText) {
    oldLocalizationId_ = std::exchange(localizationId, "");
    RtlTextEx::SetText(newText);
}

void LocalizedRtlText::Localize() {
    if (localizationId.empty()) localizationId = oldLocalizationId_;
    const LocalizationManager* texts = LocalizationManager::Instance();
    if (!texts || localizationId.empty()) return;
    std::string text;
    if (texts->TryGetLocaleString(localizationId, text) || !emptyIfMissingLocalization)
        text = prefix + Filled(texts->GetLocaleString(localizationId)) + suffix;
    RtlTextEx::SetText(text);
}

// Replaces in one pass, so that a placeholder inside a value stays as it is.
std::string LocalizedRtlText::Filled(const std::string& text) const {
    std::string filled;
    for (size_t at = 0; at < text.size();) {
        const ReplacementConfiguration* found = nullptr;
        for (const ReplacementConfiguration& replacement : replacementConfs_)
            if (!found && !replacement.oldValue.empty() &&
                text.compare(at, replacement.oldValue.size(), replacement.oldValue) == 0)
                found = &replacement;
        if (!found) {
            filled += text[at++];
            continue;
        }
        const LocalizationManager* texts = LocalizationManager::Instance();
        filled += found->isLocaleId ? texts->GetLocaleString(found->newValue) : found->newValue;
        at += found->oldValue.size();
    }
    return filled;
}
