#pragma once
// A text that shows the translation of its key, between a prefix and a suffix, with values in place of the
// translation's placeholders:
//     levels->SetLocalizationId("achi_reach_level_desc", "$", ToText(level), false);
// For a plain translation an RtlTextEx with a `key` will do.
#include <string>
#include <string_view>
#include <vector>

#include "ui/text/RtlTextEx.h"

struct ReplacementConfiguration {
    std::string oldValue;
    std::string newValue;     // pass text that isn't ours through engine::NeutraliseTags
    bool isLocaleId = false;  // newValue is a key itself
};

class LocalizedRtlText : public RtlTextEx {
public:
    std::string localizationId, prefix, suffix;
    bool emptyIfMissingLocalization = false;

    void SetLocalizationId(const std::string& id, bool clearReplaceConfs, bool forceLocalizeNow);
    void SetLocalizationId(const std::string& id, const std::string& replaceOldValue,
                           const std::string& replaceNewValue, bool isLocaleId);
    void AddReplacementConfiguration(const std::string& oldValue, const std::string& newValue, bool isLocaleId);
    void ClearReplacementConfigurations() { replacementConfs_.clear(); }
    void SetText(std::string_view newText);  // replaces the translation until Localize(), which OnEnable() calls
    void Localize();

    void OnEnable() override;
    void FollowLanguage();

private:
    std::string Filled(const std::string& text) const;

    std::string oldLocalizationId_;
    std::vector<ReplacementConfiguration> replacementConfs_;
};
using LocalizedText = LocalizedRtlText;
